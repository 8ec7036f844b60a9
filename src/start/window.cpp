#include "start/window.h"
#include "platform/platform.h"
#include "sornmvc/app_active.h"
#include "sornmvc/debug.h"
#include "sornmvc/keys.h"
#include "sornmvc/process.h"

static void releaseKey(std::string_view key) {
    if (key == "Escape") command("game.baner.BanerCommand.exitGame");  // also the phone's back key
    proxy<DebugConsole>().release(key);
}

static void changeFocus(bool active) {
    auto& app = proxy<AppActiveProxy>();
    if (active) app.applicationOnActive();
    else app.applicationOnDeactive();
}

namespace {
struct Farewell : Proxy {
    bool isAsked = false;
};
}  // namespace

/// Asks first. Whoever insists while the question is open gets his way, also when the game can't be reached just now.
static void closeWindow() {
    bool& isAsked = proxy<Farewell>().isAsked;
    const auto leave = [] { platform().doExitApplication(); };
    if (std::exchange(isAsked, true)) return leave();
    popup(lang("login.isExit"), {{lang("fight.sure"), leave}, {lang("marry.cancle"), [&isAsked] { isAsked = false; }}});
}

void connectWindow() {
    auto& system = process().system;
    system.onKey = releaseKey;
    system.onFocus = changeFocus;
    system.onClose = closeWindow;
}
