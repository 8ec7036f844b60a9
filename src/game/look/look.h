// Visits in the city.
#pragma once
#include "sornmvc/keys.h"

namespace game::look {

inline constexpr Command<> enterLookView{"game.look.LookCommand.enterLookView"};

}  // namespace game::look
