// Marriages between the children of two houses.
#pragma once
#include "sornmvc/keys.h"

namespace game::marry {

inline constexpr View<> marryView{"game.marry.MarryView"};

}  // namespace game::marry
