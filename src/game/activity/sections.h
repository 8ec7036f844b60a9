// The sources of this package, each with its screens, commands and bindings.
#pragma once
#include "game/activity/activity.h"
#include "gameui/node.h"

namespace game::activity {

inline constexpr Id wheel = 290, moneyTree = 294, newYear = 298;  // they borrow screens from the boss festivals
inline constexpr Colour dimmed{0, 0, 0, 200};                     // behind dialogs that open without a movement

bool isNewerFestival(Id event);  // a boss festival other than the first two

void addDispatch(Package& package);
void addFestivals(Package& package);
void addShops(Package& package);
void addFestivalRanks(Package& package);
void addPopups(Package& package);

}  // namespace game::activity
