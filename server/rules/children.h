// What the rules of nursery, marriage, visits and college know of the player's children.
#pragma once
#include "server/kit.h"

namespace server::child {

namespace State = wire::SomState;
inline constexpr Id weddingsForVisits = 10;  // between two families, before their children visit each other

Spot children(Player& player);
Spot inState(Player& player, Id id, Id first, Id last);               // refuses when he has no such child
Value attributes(Id each);                                            // a little uneven
void strengthen(Player& player, const Value& gains);                  // the player himself
void educate(Player& player, const Spot& child, const Value& gains);  // both
std::string nameFor(Id number, Id sex);
Spot addChild(Player& player, const Value& traits);  // a newborn, but for these
Id weddingsWith(Player& player, Id family);

}  // namespace server::child

namespace server::marry {

/// A grown child who has been married into that family for some time.
Spot addCouple(Player& player, const Value& family, Id number);
Value broughtBy(const Spot& couple);  // the attributes that the player has gained by the wedding

}  // namespace server::marry
