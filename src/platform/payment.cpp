#include "platform/payment.h"
#include "platform/platform.h"
#include "platform/server_info.h"
#include "sornmvc/timers.h"

void askWhileConnected(Command<> question) {
    if (!serverinfo().url.empty()) question();
}

void ChannelAdapter::rushPayBack() {
    constexpr double seconds = 2;
    poll_.stop();
    poll_ = session().timers.every(seconds, [this] {
        if (needRushPay_) askWhileConnected(orderBack2);
    });
}

bool ChannelAdapter::endPoll() {
    const bool ran = poll_.running();
    if (ran || !isGuarded_) needRushPay_ = false;
    poll_.stop();
    return ran;
}

void ChannelAdapter::removeRushPay() {
    if (endPoll()) askWhileConnected(orderBack2);
}

OrderPoll::OrderPoll() {
    if (!channel().notSdkPayBack) return;
    channel().rushPayBack();
    beat_ = channel().poll_;
}

OrderPoll::~OrderPoll() {
    if (!beat_.running()) return;  // it has been ended, or a newer screen has the poll
    channel().endPoll();
    delayCall([] { askWhileConnected(orderBack2); });  // not if the screen goes with its session
}
