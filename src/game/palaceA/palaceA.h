// The palace as it has become: a hall for each title.
#pragma once
#include "sornmvc/keys.h"

namespace game::palaceA {

inline constexpr Command<> showPalaceLocationView{"game.palaceA.PalaceACommand.showPalaceLocationView"};

}  // namespace game::palaceA
