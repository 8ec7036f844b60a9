// The drill ground, where players sit in rooms of the academy.
#pragma once
#include "sornmvc/keys.h"

namespace game::government {

inline constexpr Command<> showGovernmentView{"game.government.GovernmentCommand.showGovernmentView"};

}  // namespace game::government
