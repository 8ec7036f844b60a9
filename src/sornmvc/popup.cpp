#include "sornmvc/popup.h"
#include <utility>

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
    package.command(waiting, [](bool on) {
        auto& popups = proxy<PopupProxy>();
        if (std::exchange(popups.isWaiting, on) != on) popups.upWaiting();
    });
}
