// The road of an order: `platform().buyItem`, `getOrder`, `platform().pay`, and `orderBack` when the channel has taken
// the money.
#pragma once
#include "platform/adapter.h"
#include "sornmvc/keys.h"

using OrderCommand = Command<ChannelAdapter::Order>;
inline constexpr OrderCommand getOrder{
    "game.charge.ChargeCommand.getOrder"};  // asks the server for its id, and pays it
// Neither is asked for while no server is chosen, nor while somebody else plays.
inline constexpr OrderCommand orderBack{"game.charge.ChargeCommand.orderBack"};    // tells the server, until it agrees
inline constexpr OrderCommand orderBack2{"game.charge.ChargeCommand.orderBack2"};  // asks it once
void askWhileConnected(const OrderCommand& question, const ChannelAdapter::Order& order);
bool mayAsk(std::int64_t buyer);  // it is he who plays, or nobody knows who he is

/// Some channels let the player choose how he pays. A method without an action has its hide flag set in the adapter.
struct PayChoice {
    std::string money, product;
    std::function<void()> alipay{}, weixinPay{}, otherPay{};
};
inline constexpr Command<PayChoice> showPay{"game.pay.PayCommand.showPay"};

/// A member of the charge screen, at whose entry the server is asked whether gold has come. As long as one lives, it is
/// asked about a payment that the channel doesn't report; and a last time when the screen goes.
class OrderPoll {
public:
    OrderPoll();
    OrderPoll(const OrderPoll&) = delete;
    ~OrderPoll();

private:
    static void ask();
};
