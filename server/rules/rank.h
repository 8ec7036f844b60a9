// The other players as their cards show them.
#pragma once
#include "server/kit.h"

namespace server::rank {

Value neighbour(Id number);       // a stranger with his titles and his residence
Value foreigner(Id number);       // the same from another server
bool serves(Id servant, Id uid);  // whether he lives in this stranger's house; the best one does
Id servantAt(Id uid, Id number);  // of those who do, in turn
/// His servant of this id as the rankings show him, for 0 the best one; `score` is the sum of his attributes.
Value servantOf(Player& player, const Value& owner, Id id);
Spot warPoints(Player& player, Id club);  // what a union has won in its wars
Value cardOf(Player& player, Id uid);     // of either, or his own; refuses when there is no such player

}  // namespace server::rank
