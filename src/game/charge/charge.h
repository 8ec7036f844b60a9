// Where gold is bought.
#pragma once
#include "sornmvc/keys.h"

namespace game::charge {

inline constexpr View<> chargeView{"game.charge.ChargeView"};

}  // namespace game::charge
