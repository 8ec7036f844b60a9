// What the overlay has been asked for last. The feature that draws it listens.
#pragma once
#include "sornmvc/package.h"

inline constexpr View<> popupView{"sornmvc.popup.PopupView"};  // the overlay itself

struct PopupProxy : Proxy {
    Signal<> upTip, upPopup, upNewPopup;
    Signal<> upWaiting;   // the sign that the server is at work comes or goes
    Signal<> upQuestion;  // a view asks: what floats makes way, for the player is to read it

    std::string tipMessage, popupMessage, newPopupMessage;
    Buttons popupVos, newPopupVos;
    std::int64_t lockedAt = -1;  // the step of the last "ka"
    bool isLocked = false;       // its time is not over yet
    int reconnects = 0;          // lost requests that the player has not answered for yet

    bool isWaiting() const { return signs_ > 0; }

private:
    friend class WaitingSign;
    void count(int more);
    int signs_ = 0;
};

/// The sign shows as long as one of these lives, so nobody takes down somebody else's. Whoever says `waiting(true)` in
/// place of it shares one with all others who do: the channel, whose answers may come twice or never.
class WaitingSign {
public:
    WaitingSign();
    WaitingSign(const WaitingSign&) = delete;
    ~WaitingSign() { end(); }
    void end();

private:
    PopupProxy& popups_ = proxy<PopupProxy>();
    std::weak_ptr<void> life_ = popups_.life();
};

void initPopup(Package& package);  // answers tip, popup, newPopup and waiting
