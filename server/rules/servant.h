// What the rules of other features may do with servants.
#pragma once
#include <array>
#include "server/kit.h"

namespace server::servant {

Spot servantOf(Player& player, Id id);              // refuses when he has no such servant, or one in exile
Id wornBy(Player& player, Id id);                   // his dress; 0: the plain look
Id rankAt(Id level);                                // of nobility, the lowest that has this level
std::array<Id, 4> aptitudesOf(const List& skills);  // that they add up to
bool canLearn(const Spot& servant);                 // he has a use for experience, at his present rank

/// His aptitudes and attributes follow from his level, his skills and those of the academy and the wives, and from his
/// pills `hep`; the player's power follows them. Call it after changing any of these.
void recount(Player& player, const Spot& servant);

}  // namespace server::servant
