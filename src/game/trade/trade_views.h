// What opens over the map: the encounter, the sweep, their results and the ranking.
#pragma once
#include "game/trade/trade.h"
#include "gameui/parts/rank_list.h"
#include "gameui/parts/result_popup.h"
#include "gameui/parts/sweep.h"

namespace game::trade {

Reach getBoNumData();  // how far the player's silver goes

class TradeFightView : public Screen {
public:
    TradeFightView();
    void close() override;

private:
    void refill();
    void showSilverLeft() const;

    const Node ownSilver_ = at("bottom/Sprite_43/Text_31"), rivalSilver_ = at("bottom/Sprite_43_0/Text_30");
};

struct TradeYiJianView : SweepPicker {
    TradeYiJianView();
};

struct TradeYJResultView : ResultPopup {
    explicit TradeYJResultView(std::function<void()> closed = {});
};

struct TradeResultView : TradeYJResultView {
    TradeResultView() : TradeYJResultView(hideTradeFight) {}
};

struct TradeRankView : RankScreen<Screen> {
    TradeRankView();
};

}  // namespace game::trade
