// For features that exist twice or more and are one code: their keys differ only in how they begin.
//
//     TwinKeys keys{"yamen", "YamenCommand"};
//     const View<> shopView{keys.view("ShopView")};    // "game.yamen.ShopView"
//     addTwinView<ShopView>(hall.shopView, hall);      // ShopView(HallProxy* hall)
#pragma once
#include <deque>
#include "gameui/parts/part.h"

/// It holds the texts of its keys, so it is a member of a proxy.
class TwinKeys {
public:
    TwinKeys(const std::string& package, const std::string& commands)
        : views_("game." + package + "."), commands_(views_ + commands + ".") {}
    Key view(const char* name) { return texts_.emplace_back(views_ + name); }
    Key command(const char* name) { return texts_.emplace_back(commands_ + name); }

private:
    const std::string views_, commands_;
    std::deque<std::string> texts_{};
};

/// The view's constructor takes the address of its twin's proxy, and then the arguments of the key.
template <class V, class Twin, class... A> void addTwinView(View<A...> view, Twin& twin);

// How it works

template <class V, class Twin, class... A> void addTwinView(View<A...> view, Twin& twin) {
    session().views.addForData<A...>(
        view.key, [view, owner = &twin](const A&... arguments) { showPart<V>(view.key, owner, arguments...); });
}
