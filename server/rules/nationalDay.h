// What the fortune stick of the day does for other features.
#pragma once
#include "server/kit.h"

namespace server::nationalDay {

/// For the campaign, the raid, the academy, the estate, banquets, the silk road and the expedition.
enum Stick : Id { career = 1, warfare, learning, wealth, romance, wit, force };

/// The amount as it is, unless he has read this stick today: the first four double it, the others add a fifth.
Id withStick(const Player& player, Stick stick, Id amount);

}  // namespace server::nationalDay
