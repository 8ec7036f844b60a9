/*
 * The game's own login serves all three account requests: a switch calls the logout, the logout
 * calls the login, and that sends one command. Payment only shows a popup.
 */
#include "platform/platform_local.h"
#include "sornmvc/keys.h"

PlatformLocal::PlatformLocal() {
    platformPrefix = "local";
    platformClassName = "com/game/platform/PlatformLocal";
}

void PlatformLocal::initSDK() { sornPrint("PlatformLocal has no SDK to start"); }

void PlatformLocal::doLogin() { command("game.login.LoginCommand.showLogin"); }

void PlatformLocal::doLogout() { doLogin(); }

void PlatformLocal::doSwitchAccount() { doLogout(); }

void PlatformLocal::pay(const Order&) { popup(lang("charge.noOpen"), {{lang("charge.sure")}}); }
