// The war between the unions of several servers. The server decides it; its records are those of sc::club().
#pragma once
#include "sornmvc/package.h"

namespace game::unionWar {

inline constexpr Id fromLevel = 3;  // of the union

inline constexpr Command<> kuaPKinfo{"game.unionWar.UnionWarComand.kuaPKinfo"};  // asks how it stands, and shows it
inline constexpr Command<> showClubRankView{"game.unionWar.UnionWarComand.showClubRankView"};

struct UnionWarProxy : Proxy {
    Signal<> closeJinNangList;  // he has used a tactic
};

void init(Package& package);

}  // namespace game::unionWar
