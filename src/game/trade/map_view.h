// The map of the silk road. It moves under the camel, which keeps to the middle of the screen.
#pragma once
#include <map>
#include "game/trade/trade.h"
#include "gameui/dialog.h"

namespace game::trade {

class TradeView : public Screen {
public:
    TradeView();

private:
    void updateMap();
    void showCaravan() const;
    void showPurse() const;
    void moveOn();

    void follow();
    void build(Id checkpoint);
    void markUpTo(Id checkpoint);
    void mark(Id checkpoint) const;

    TradeProxy& proxy_ = proxy<TradeProxy>();
    const Node map_ = at("map"), camel_ = map_.at("camel");
    std::map<Id, Node> buildList_{};  // those that have come into sight
    Id reached_ = 0;
};

}  // namespace game::trade
