// What the overlay has been asked for last. The feature that draws it listens.
#pragma once
#include <optional>
#include "sornmvc/package.h"

inline constexpr View<> popupView{"sornmvc.popup.PopupView"};  // the overlay itself

struct PopupProxy : Proxy {
    Signal<> upTip, upPopup, upNewPopup;
    Signal<> upWaiting;  // only when it changes

    std::string tipMessage, popupMessage, newPopupMessage;
    Buttons popupVos, newPopupVos;
    std::optional<bool> isWaiting;  // none until somebody has said so
    std::int64_t lockedAt = -1;     // the step of the last "ka"
    bool isLocked = false;          // its time is not over yet
    bool asksToReconnect = false;   // the line is lost, and the player has not answered yet
};

void initPopup(Package& package);  // answers tip, popup, newPopup and waiting
