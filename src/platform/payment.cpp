#include "platform/payment.h"
#include "platform/platform.h"
#include "platform/server_info.h"
#include "sornmvc/timers.h"

static constexpr double apart = 2;  // seconds between two questions

void askWhileConnected(const OrderCommand& question, const ChannelAdapter::Order& order) {
    if (!serverinfo().url.empty()) question(order);
}

void ChannelAdapter::rushPayBack() {
    poll_.stop();
    poll_ = session().timers.every(apart, [this] {
        if (needRushPay_) askWhileConnected(orderBack2, followed_);
    });
}

bool ChannelAdapter::endPoll() {
    const bool ran = poll_.running();
    if (ran || !isGuarded_) needRushPay_ = false;
    poll_.stop();
    return ran;
}

void ChannelAdapter::removeRushPay() {
    if (endPoll()) askWhileConnected(orderBack2, followed_);
}

void ChannelAdapter::followPayment(const Order& order) {
    constexpr int times = 60;
    followed_ = order;
    followUp_.stop();
    followUp_ = session().timers.every(apart, [this, left = times]() mutable {
        if (poll_.running()) left = times;
        else if (left-- > 0) askWhileConnected(orderBack2, followed_);
        else followUp_.stop();
    });
}

OrderPoll::OrderPoll() {
    if (!channel().notSdkPayBack) return;
    channel().rushPayBack();
    beat_ = channel().poll_;
}

OrderPoll::~OrderPoll() {
    if (!beat_.running()) return;  // it has been ended, or a newer screen has the poll
    channel().endPoll();
    delayCall([order = channel().followed_] { askWhileConnected(orderBack2, order); });  // not if its session goes, too
}
