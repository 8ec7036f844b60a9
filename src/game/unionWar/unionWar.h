// The war between the unions of several servers.
#pragma once
#include "sornmvc/keys.h"

namespace game::unionWar {

inline constexpr Command<> showClubRankView{"game.unionWar.UnionWarComand.showClubRankView"};

}  // namespace game::unionWar
