// Portraits, which are things until they are used.
#pragma once
#include "server/kit.h"

namespace server::bag {

inline constexpr Id firstPortrait = 3001;
/// He looks as the portrait shows, and may choose it again from now on.
void changeFace(Player& player, Id portrait);

}  // namespace server::bag
