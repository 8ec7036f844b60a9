// Where the screens of the treasure hunt stand.
#pragma once
#include "game/robbery/robbery.h"

namespace game::robbery {

void addChaseViews(Package& package);  // the street, its story and its victory
void addPrizeViews(Package& package);  // rankings, tiers, shops

}  // namespace game::robbery
