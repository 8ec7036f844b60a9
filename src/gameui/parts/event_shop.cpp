#include "gameui/parts/event_shop.h"

EventShop::EventShop(EventShopSpec spec) : Dialog(spec.layout), spec_(std::move(spec)) {
    tabs_.addBtn(at("btnShop"), at("box1"));
    tabs_.addBtn(at("btnPoints"), at("box2"));
    tabs_.cut(1);
    for (Signal<>* signal : spec_.refillOn)
        listen(*signal, [this] {
            shop_.refill();
            exchange_.refill();
            showPurses();
        });
    showPurses();
}

void EventShop::showPurses() const {
    at("box1/goldBox/txtGold").text(spec_.gold());
    at("box2/pointsBox/txtPoints").text(spec_.points());
}
