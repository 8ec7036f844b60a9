/*
 * Stores what a command asks for and only then signals it, so whoever listens finds the new
 * message. Waiting signs are counted, and their signal goes out only when the first one comes or
 * the last one goes.
 */
#include "sornmvc/popup.h"
#include <optional>
#include <utility>

void PopupProxy::count(int more) {
    const bool was = isWaiting();
    signs_ += more;
    if (isWaiting() != was) upWaiting();
}

WaitingSign::WaitingSign() { popups_.count(1); }

void WaitingSign::end() {
    // Emptying life_ makes a second call do nothing, as when the destructor follows an early end.
    // If the proxy has gone first, popups_ must not be touched.
    if (!std::exchange(life_, {}).expired()) popups_.count(-1);
}

void initPopup(Package& package) {
    package.command(tip, [](const std::string& message) {
        auto& popups = proxy<PopupProxy>();
        popups.tipMessage = message;
        popups.upTip();
    });
    package.command(popup, [](const std::string& message, const Buttons& buttons) {
        auto& popups = proxy<PopupProxy>();
        popups.popupMessage = message;
        popups.popupVos = buttons;
        popups.upPopup();
    });
    package.command(newPopup, [](const std::string& message, const Buttons& buttons) {
        auto& popups = proxy<PopupProxy>();
        popups.newPopupMessage = message;
        popups.newPopupVos = buttons;
        popups.upNewPopup();
    });
    package.command(waiting, [shared = std::make_shared<std::optional<WaitingSign>>()](bool on) {
        if (!on) shared->reset();
        else if (!*shared) shared->emplace();
    });
}
