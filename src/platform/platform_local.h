// The default channel: the game's own accounts, and no payment.
#pragma once
#include "platform/adapter.h"

struct PlatformLocal : ChannelAdapter {
    PlatformLocal();
    void initSDK() override;
    void doLogin() override;
    void doLogout() override;
    void doSwitchAccount() override;
    void pay(const Order& order) override;
};
