// The camp before the rebels' hills, and its dialogs.
#pragma once
#include "game/taofa/taofa.h"
#include "gameui/parts/rank_list.h"
#include "gameui/parts/result_popup.h"
#include "gameui/parts/sweep.h"

namespace game::taofa {

Reach getBoNumData();  // how far the player's soldiers go

class TaoFaView : public Screen {
public:
    TaoFaView();
    void close() override;

private:
    void draw() const;
    void showBands() const;
    void nextBo();
    Node cardAt(std::size_t place) const { return at("card" + toText(place + 1)); }
};

struct TaoFaYiJianView : SweepPicker {
    TaoFaYiJianView();
};

struct TaoFaWinView : ResultPopup {
    TaoFaWinView(const std::vector<Reward>& spoils, Id chapters);
};

struct TaoFaFailView : ResultPopup {
    TaoFaFailView();
};

struct TaoFaRankView : RankScreen<Dialog> {
    TaoFaRankView();
};

}  // namespace game::taofa
