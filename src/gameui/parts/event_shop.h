// The shop of an event: one tab sells for gold, the other for the event's points.
//
// The layout is `layout centre` and `use common/eventShop points=PICTURE`. It raises "goldBuy".
#pragma once
#include "gameui/dialog.h"
#include "gameui/parts/offers.h"
#include "gameui/tabs.h"

struct EventShopSpec {
    std::string layout{};
    OffersSpec shop{}, exchange{};
    std::function<std::string()> points{};  // what their purse reads; that of the gold is the game's own
};

class EventShop : public Dialog {
public:
    explicit EventShop(EventShopSpec spec);

private:
    const EventShopSpec spec_;
    Offers shop_{*this, "box1/listView1", spec_.shop}, exchange_{*this, "box2/listView2", spec_.exchange};
    TabFM tabs_{};
};
