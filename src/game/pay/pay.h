// The choice of a way to pay, for the channels that offer several. They ask for it with `showPay`.
#pragma once
#include "platform/payment.h"
#include "sornmvc/package.h"

namespace game::pay {

inline constexpr View<PayChoice> payView{"game.pay.PayView"};

void init(Package& package);

}  // namespace game::pay
