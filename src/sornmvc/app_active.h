// Whether the player is looking. Who owns the window calls the two functions.
#pragma once
#include <utility>
#include "sornmvc/session.h"

struct AppActiveProxy : Proxy {
    Signal<> foreground, reForeground;  // the client has come back; it was told so again
    Signal<> background, reBackground;  // the same for going away

    bool isActive = true;
    void applicationOnActive() {
        if (std::exchange(isActive, true)) reForeground();
        else foreground();
    }
    void applicationOnDeactive() {
        if (std::exchange(isActive, false)) background();
        else reBackground();
    }
};
