#include "platform/payment.h"
#include <algorithm>
#include "platform/platform.h"
#include "platform/server_info.h"
#include "sc/player.h"
#include "sornmvc/timers.h"

using Order = ChannelAdapter::Order;

bool mayAsk(std::int64_t buyer) {
    return buyer == 0 || buyer == sc::user().user.uid || toText(buyer) == serverinfo().uid;
}

void askWhileConnected(const OrderCommand& question, const Order& order) {
    if (mayAsk(order.buyer) && !serverinfo().url.empty()) question(order);
}

// ---- orders whose gold has not come yet

bool ChannelAdapter::isSettled(const Order& order) const {
    return std::ranges::find(open_, order.id, &Order::id) == open_.end();
}

void ChannelAdapter::settle(const Order& order) {
    std::erase_if(open_, [&order](const Order& open) { return open.id == order.id; });
}

void ChannelAdapter::keepOpen(const Order& order) {
    settle(order);
    open_.push_back(order);
}

void ChannelAdapter::awaitGold(const Order& order) {
    keepOpen(order);
    askWhileConnected(orderBack, order);
}

/// Once more for each: what the server doesn't know by then has not been paid.
void ChannelAdapter::gameLogin() {
    for (const Order& order : std::exchange(open_, {})) {
        if (mayAsk(order.buyer)) orderBack(order);
        else open_.push_back(order);
    }
}

// ---- payments that the channel doesn't report

void ChannelAdapter::followPayment(const Order& order) {
    constexpr double apart = 2;  // seconds
    constexpr int times = 60;
    keepOpen(order);
    followed_ = order.id;
    followUp_.stop();
    followUp_ = session().timers.every(apart, [this, order, left = times]() mutable {
        if (screens_ > 0) left = times;
        if (left-- > 0) askWhileConnected(orderBack2, order);
        else followUp_.stop();
    });
}

void ChannelAdapter::giveUpPayment(const Order& order) {
    settle(order);
    if (followed_ == order.id) followUp_.stop();
}

OrderPoll::OrderPoll() { ++channel().screens_; }

OrderPoll::~OrderPoll() {
    if (--channel().screens_ > 0 || !channel().notSdkPayBack) return;
    const Order last = channel().open_.empty() ? Order() : channel().open_.back();
    delayCall([last] { askWhileConnected(orderBack2, last); });  // not if its session goes, too
}
