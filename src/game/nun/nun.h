// The nunnery.
#pragma once
#include "sornmvc/keys.h"

namespace game::nun {

inline constexpr Command<> showNunView{"game.nun.NunCommand.showNunView"};

}  // namespace game::nun
