// What a distribution channel does for the game. One build serves one channel.
#pragma once
#include "engine/clock.h"
#include "sornmvc/keys.h"
#include "sornmvc/text.h"
#include "wire/json.h"

/// It lives as long as the process, so the channel's login outlasts a restart of the game.
class ChannelAdapter {
public:
    ChannelAdapter();
    virtual ~ChannelAdapter() = default;

    std::string platformPrefix, platformClassName;  // its short name, and the native class that it calls
    bool isSdkExit = false;                         // the channel asks whether to quit
    bool bySdkLogout = false;                       // it reports the end of a logout, and the restart waits for that
    bool notSdkPayBack = false;                     // it reports no payments, so the charge screen has to ask
    std::string isThirdPay = "0";                   // of the order that is being paid
    bool isNotShowWeixinCharge = false, isNotShowAlipayCharge = false, isNotShowOtherCharge = false;

    /// A purchase from the tap to the credit. Whatever happens meanwhile, it stays his, and at this price.
    struct Order {
        std::string id{};               // once the server has made it
        double money = 0, diamond = 0;  // the price, and the gold for it
        std::string product{};
        std::int64_t chargeIndex = 0;  // which product of the store
        std::int64_t buyer = 0;        // his uid
    };

    /// What it knows of the account and the device, as the channel gave it: "id", "token" and names of its own.
    std::map<std::string, Json, std::less<>> fields;
    Json field(std::string_view name) const;  // unset if nobody has given it; an empty one is set
    std::string loginId() const;              // the channel's account; empty without one
    virtual bool hasAccount() const;
    /// The login screen has let one of the game's own accounts in.
    virtual void takeOwnAccount(const std::string& name, const std::string& token, const std::string& password);

    virtual void initSDK() = 0;
    virtual void doLogin() = 0;  // in the end it sets the account and calls Platform::onLoginSuccess
    /// Logs in at the chosen game server and then calls back. Without an account it begins with that.
    virtual void doGameLogin(const Call& entered);
    virtual void doLogout() = 0;
    virtual void doSwitchAccount() = 0;
    virtual void pay(const Order& order) = 0;

    // What only some channels have.
    virtual void gameLogin();                             // after each entry into the game
    virtual void doSubmitGameInfo(const std::string&) {}  // loginSuccess, createRole, levelUp
    virtual void doExitGame() {}
    virtual void floatSwitchAccount(const std::string&) {}  // the account was changed in the channel's own menu
    /// A publisher's page or another way to pay, by its name. No screen offers them. False: the channel has none.
    virtual bool extra(const std::string&, const Order&, const std::string& /*type*/) { return false; }
    bool cafeInfo() { return extra("cafeInfo", {}, ""); }
    bool contactUs() { return extra("contactUs", {}, ""); }
    void userCenter() { extra("userCenter", {}, ""); }

    // Its services that count players and payments. Numbers among the values are texts.
    virtual void adReyunFunc(const std::string&, const Texts&) {}
    virtual void gameReyunFunc(const std::string&, const Texts&) {}
    virtual void tdFunc(const std::string&, const Texts&) {}
    virtual void ftTongji(const std::string&) {}  // how far he has come, it reads from the state

    // An order is open from the payment to the credit. As long as its buyer plays, the server is asked about it each
    // minute, whoever else asks.
    void notePaid(const Order& order);   // but the server can't know it yet
    void awaitGold(const Order& order);  // the server is told, at once or when its buyer enters
    bool isSettled(const Order& order) const;
    void settle(const Order& order);  // the server knows that it is paid, or that it never will be
    /// The player has just paid for this, or is about to. What is sold once is not sold to him meanwhile.
    bool isBeingPaid(std::int64_t chargeIndex) const;

protected:
    void beginPayment(const Order& order);
    /// Perhaps it is paid, but nobody will say so: the server is asked each two seconds, for two minutes from now or
    /// from the end of the last recharge screen.
    void followPayment(const Order& order);
    void failPayment(const Order& order, bool isCertain);  // else the server is asked all the same

private:
    friend class OrderPoll;
    struct Open {
        Order order;
        std::int64_t heldUntil;  // the device's second
        bool hasFailed = false;  // says the channel. The bank may know better
    };
    void keepOpen(const Open& open);
    void writeOpen() const;
    void remind();
    const Open* lastOpen() const;  // of the present player

    std::vector<Open> open_;  // kept in the store, for the phone may end the game while he pays
    std::string followed_;    // the id of the last one that nobody reports
    engine::Alarm followUp_, reminder_;
    int screens_ = 0;  // that sell gold
};
