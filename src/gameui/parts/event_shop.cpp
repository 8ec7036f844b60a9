/*
 * Sets up two tabs, each with its own list of offers, and redraws the points.
 */
#include "gameui/parts/event_shop.h"

EventShop::EventShop(EventShopSpec spec) : Dialog(spec.layout), spec_(std::move(spec)) {
    tabs_.addBtn(at("btnShop"), at("box1"));
    tabs_.addBtn(at("btnPoints"), at("box2"));
    tabs_.cut(1);
    draws([this] { at("box2/pointsBox/txtPoints").text(spec_.points()); });
}
