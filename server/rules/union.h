// What the rules of the union share, also with those of other features.
#pragma once
#include "server/kit.h"

namespace server::union_ {

inline constexpr Id leader = 1, deputy = 2, elite = 3, member = 4;

/// The player's union. Refuses when he has none, or holds a lower post than this.
Spot ownUnion(Player& player, Id post = member);
Rule sends(const char* part, Id post = member);  // of the section, to such a one

Spot membership(Player& player);
Spot ownRow(Player& player);    // among the members
List comrades(Player& player);  // the others there, without the leader: he has people for everything

/// What each member has done of a common work, as `num`, the busiest first: he has done `own`.
List shares(Player& player, Id own, Id byOthers);

/// Somebody wants to join, as long as the player decides about it. Where anybody may, he walks in.
void knock(Player& player);

/// When he changes his union: these parts are as he has left them there today. Else they are empty, and it says no.
/// "union.changed" tells which one he has left; 0: he joins one. They are saved by their places: a new one comes last.
bool bringBack(Player& player, Id left, const std::string& name, const std::vector<Spot>& parts);

void contribute(Player& player, Id contribution);
void addExp(Player& player, Id exp);  // the union may rise by it

/// To the front of one of the logs, with the time and, unless it has one, the player's name.
void addLog(Player& player, const Value& entry, const char* log = "club.clubLog");

}  // namespace server::union_
