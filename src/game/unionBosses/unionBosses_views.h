// What the screens of the bosses have in common.
#pragma once
#include "game/unionBosses/unionBosses.h"

namespace game::unionBosses {

double healthLeft(Id left, Id full);  // percent, raised to the next hundredth

// Each source registers what it holds.
void addListViews(Package& package);
void addFightViews(Package& package);

}  // namespace game::unionBosses
