#include "gameui/parts/event_shop.h"

EventShop::EventShop(EventShopSpec spec) : Dialog(spec.layout), spec_(std::move(spec)) {
    tabs_.addBtn(at("btnShop"), at("box1"));
    tabs_.addBtn(at("btnPoints"), at("box2"));
    tabs_.cut(1);
    draws([this] { showPurses(); });
}

void EventShop::showPurses() const {
    at("box1/goldBox/txtGold").text(spec_.gold());
    at("box2/pointsBox/txtPoints").text(spec_.points());
}
