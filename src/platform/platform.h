// The distribution channel of this build, for the rest of the game.
#pragma once
#include "platform/adapter.h"
#include "platform/native.h"
#include "platform/settings.h"
#include "wire/json.h"

/// Made once a process, from the packaged channel files. The settings `channel` and `edition` replace them.
class Platform {
public:
    Platform();

    std::string platformType;  // the edition; the servers hear it with every request
    ChannelSettings settings;
    std::unique_ptr<ChannelAdapter> adapter;
    std::unique_ptr<NativeBridge> native;
    ChannelAdapter::Order lastOrder;  // that `pay` was given; for the stand-in shell

    /// From the gateway's settings to the title screen and the channel's login. At every start and restart.
    void getServer();

    void buyItem(const ChannelAdapter::Order& order);  // see payment.h
    void pay(const ChannelAdapter::Order& order);
    void setClipText(const std::string& text);
    std::string getClipText();  // nothing uses it today
    void doExitApplication();

    // For the adapters.
    bool hasNative() const { return native->system() != System::windows; }  // else calls do nothing
    std::string callNativeFunc(const NativeCall& call);  // throws; the error names only class and method
    std::optional<std::string> callNativeFuncNotError(NativeCall call);
    void onLoginSuccess() {}  // the player goes on from the title screen
    void onChargeSuccess(const ChannelAdapter::Order& order);
    void countPayment(const ChannelAdapter::Order& order);  // its half for the channel's statistics

private:
    void readSettings(const Json& answer);
    void enter();  // the title screen, the list of servers, the login

    std::string gateway_;  // empty: this build has none
};

Platform& platform();
ChannelAdapter& channel();
