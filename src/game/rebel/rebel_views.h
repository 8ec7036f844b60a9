// What the screens of the rebel hunt share.
#pragma once
#include "game/rebel/rebel.h"
#include "gameui/pictures.h"

namespace game::rebel {

inline constexpr ArtPaths getBossIcon{"rebel/half/role*.png"};

void addMainViews(Package& package);   // the camp, and what the union has found
void addFindViews(Package& package);   // bosses and boxes
void addPrizeViews(Package& package);  // tiers, rankings, the shop

}  // namespace game::rebel
