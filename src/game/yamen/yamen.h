// The court hall, where servants debate.
#pragma once
#include "sornmvc/keys.h"

namespace game::yamen {

inline constexpr Command<> showMainView{"game.yamen.YamenCommand.showMainView"};

}  // namespace game::yamen
