// For answers that keep nobody waiting: the player may have gone on.
#pragma once
#include "sornmvc/session.h"

/// The screen or dialog on top; none while it is in the making.
Mediator* frontView();

/// What opens a view once such an answer has come. It does nothing unless the player is still where he has asked.
template <class F> auto whileHere(F call) {
    const Mediator* const here = frontView();
    const auto life = here ? here->life() : session().life();
    return [here, life, call = std::move(call)](const auto&... values) {
        if (!life.expired() && here == frontView() && !(here && here->isClosing)) call(values...);
    };
}
