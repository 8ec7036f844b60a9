// The unions beside the player's own, as others know them.
#pragma once
#include "server/kit.h"

namespace server::otherUnions {

inline constexpr Id firstId = 20000, ownId = firstId + unions + 1;  // that of the first is one more

Id expBelow(Id level);  // that a union of this level has at least
Id levelFor(Id exp);

Value memberOf(Player& player, Id number, Id seat);  // the stranger of that number
Spot leftUnion(Player& player, Id club);             // one that he has left, as it was then
Value otherUnion(Player& player, Id id);             // refuses when there is none
Value askedUnion(Player& player);
List everyUnion(Player& player);  // of this server, his own, too, with the power of their members as `allShiLi`

/// That union after so many days on which each of the others has built what he always does.
Value builtOn(const Player& player, const Value& club, Id days);

}  // namespace server::otherUnions
