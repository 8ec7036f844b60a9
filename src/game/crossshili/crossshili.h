// The race for power across servers.
#pragma once
#include "sornmvc/keys.h"

namespace game::crossshili {

inline constexpr Command<> showView{"game.crossshili.CrossShiliCommand.showView"};

}  // namespace game::crossshili
