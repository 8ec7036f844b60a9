// The player's children.
#pragma once
#include "sornmvc/keys.h"

namespace game::child {

inline constexpr View<> childView{"game.child.ChildView"};

}  // namespace game::child
