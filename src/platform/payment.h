// What the screens that sell gold need of the channel. An order goes to `platform().pay`; when the channel has taken
// the money, `orderBack` is asked for.
#pragma once
#include "sornmvc/keys.h"

// Neither is asked for while no server is chosen.
inline constexpr Command<> orderBack{"game.charge.ChargeCommand.orderBack"};    // tells the server, until it agrees
inline constexpr Command<> orderBack2{"game.charge.ChargeCommand.orderBack2"};  // asks it once
void askWhileConnected(Command<> question);

/// Some channels let the player choose how he pays. A method without an action has its hide flag set in the adapter.
struct PayChoice {
    std::string money, product;
    std::function<void()> alipay{}, weixinPay{}, otherPay{};
};
inline constexpr Command<PayChoice> showPay{"game.pay.PayCommand.showPay"};

/// A member of the charge screen. Where the channel reports no payments, it asks for `orderBack2` every two seconds
/// once a payment has begun, and a last time when the screen goes.
class OrderPoll {
public:
    OrderPoll();
    OrderPoll(const OrderPoll&) = delete;
    ~OrderPoll();

private:
    engine::Alarm beat_;
};
