// Servants against a boss. `states` is the boss's list of those who have hit it.
#pragma once
#include "server/kit.h"

namespace server::fighters {

Id powerOf(const Spot& servant);
/// The servant of the request strikes, and is spent. Returns the damage, with a bonus in percent.
Id strike(Player& player, const Spot& states, Id bonus = 0);
/// For an order of battle he may strike a second time.
void revive(Player& player, const Spot& states);
/// Of those who have hurt a boss: he so much, and the others together the rest.
Ranking hurters(const Player& player, Id own, Id byOthers, Id size);

}  // namespace server::fighters
