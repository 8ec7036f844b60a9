// What a distribution channel does for the game. One build serves one channel.
#pragma once
#include "sornmvc/text.h"

/// It lives as long as the process, so the channel's login outlasts a restart of the game.
class ChannelAdapter {
public:
    using Call = std::function<void()>;
    virtual ~ChannelAdapter() = default;

    std::string platformPrefix, platformClassName;  // its short name, and the native class that it calls
    std::string loginId, loginSession;              // the channel's account and its proof; empty: not logged in
    bool isSdkExit = false;                         // the channel asks whether to quit
    bool bySdkLogout = false;                       // it reports the end of a logout, and the restart waits for that
    bool notSdkPayBack = false;                     // it reports no payments, so the charge screen has to ask
    std::string isThirdPay = "0";                   // of the order that is being paid
    bool isNotShowWeixinCharge = false, isNotShowAlipayCharge = false, isNotShowOtherCharge = false;

    struct Order {
        std::string id;
        double money = 0, diamond = 0;  // the price, and the gold for it
        std::string product{};
        int chargeIndex = 0;  // which product of the store
    };

    virtual void initSDK() = 0;
    virtual void doLogin() = 0;  // in the end it sets the account and calls Platform::onLoginSuccess
    /// Logs in at the chosen game server and then calls back. Without an account it begins with that.
    virtual void doGameLogin(const Call& entered);
    virtual void doLogout() = 0;
    virtual void doSwitchAccount() = 0;
    virtual void pay(const Order& order) = 0;

    // What only some channels have.
    virtual void gameLogin() {}                           // after each entry into the game
    virtual void doSubmitGameInfo(const std::string&) {}  // loginSuccess, createRole, levelUp
    virtual void doExitGame() {}
    virtual void floatSwitchAccount(const std::string&) {}  // the account was changed in the channel's own menu
    virtual void rushPayBack() {}                           // asks for the result of a payment, until …
    virtual void removeRushPay() {}
    virtual void userCenter() {}
    virtual bool cafeInfo() { return false; }  // false: the channel has none
    virtual bool contactUs() { return false; }

    // Its services that count players and payments. Numbers among the values are texts.
    virtual void adReyunFunc(const std::string&, const Texts&) {}
    virtual void gameReyunFunc(const std::string&, const Texts&) {}
    virtual void tdFunc(const std::string&, const Texts&) {}
    virtual void ftTongji(const std::string&, const Texts&) {}
};
