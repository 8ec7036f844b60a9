// The other players as their cards show them.
#pragma once
#include "server/kit.h"

namespace server::rank {

Value neighbour(Id number);            // a stranger with his titles and his residence
Value foreigner(Id number);            // the same from another server
Value cardOf(Player& player, Id uid);  // of either, or his own; refuses when there is no such player

}  // namespace server::rank
