// The hunt for the stolen treasure.
#pragma once
#include "sornmvc/keys.h"

namespace game::robbery {

inline constexpr Command<> showRobberyView{"game.robbery.RobberyCommand.showRobberyView"};

}  // namespace game::robbery
