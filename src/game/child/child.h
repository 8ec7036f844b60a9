// The player's children.
#pragma once
#include "sornmvc/keys.h"

namespace game::child {

inline constexpr View<> childView{"game.child.ChildView"};
inline constexpr View<Id> reNameView{"game.child.ReNameView"};  // whose name: 3 is the player's own

}  // namespace game::child
