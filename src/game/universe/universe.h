// What opens in the game, and advice when something is lacking.
#pragma once
#include "sornmvc/keys.h"

namespace game::universe {

inline constexpr Command<Id> errorCode{"game.universe.ReminderCommand.errorCode"};  // of a refusal; it may have advice

}  // namespace game::universe
