// Whether the player is looking. Who owns the window calls the two functions.
#pragma once
#include <utility>
#include "sornmvc/process.h"
#include "sornmvc/session.h"

struct Attention {
    bool isActive = true;
};

struct AppActiveProxy : Proxy {
    Signal<> foreground, reForeground;  // the client has come back; it was told so again
    Signal<> background, reBackground;  // the same for going away

    bool& isActive = lasting<Attention>().isActive;  // the game may start anew behind a page of the channel
    void applicationOnActive() {
        if (std::exchange(isActive, true)) reForeground();
        else foreground();
    }
    void applicationOnDeactive() {
        if (std::exchange(isActive, false)) background();
        else reBackground();
    }
};
