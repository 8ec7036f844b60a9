// The palace.
#pragma once
#include "sornmvc/keys.h"

namespace game::palace {

inline constexpr View<> palaceView{"game.palace.PalaceView"};

}  // namespace game::palace
