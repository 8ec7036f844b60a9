// For features that exist twice or more and are one code: each has a proxy of its own, with its keys and its state.
//
//     addTwinView<ShopView>(hall.shopView, hall);  // ShopView(HallProxy* hall)
#pragma once
#include "gameui/parts/part.h"

/// The view's constructor takes the address of its twin's proxy, and then the arguments of the key.
template <class V, class Twin, class... A> void addTwinView(View<A...> view, Twin& twin);

// How it works

template <class V, class Twin, class... A> void addTwinView(View<A...> view, Twin& twin) {
    session().views.addForData<A...>(
        view.key, [view, owner = &twin](const A&... arguments) { showPart<V>(view.key, owner, arguments...); });
}
