// The war between the unions of several servers.
#pragma once
#include "sornmvc/keys.h"

namespace game::unionWar {

inline constexpr Command<> kuaPKinfo{"game.unionWar.UnionWarComand.kuaPKinfo"};  // asks how it stands, and shows it
inline constexpr Command<> showClubRankView{"game.unionWar.UnionWarComand.showClubRankView"};

}  // namespace game::unionWar
