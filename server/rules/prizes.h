// What the games of chance pay.
#pragma once
#include "server/kit.h"

namespace server::prizes {

/// So many rows with `items` and `tip`, numbered from 1 under that name.
List pool(Id count, const char* key = "id", Id first = 0);
/// Grants as many of them as the request's `num` says, 1 or 10, and gives their places from 1.
/// Of ten at least one is rare.
std::vector<Id> draw(Player& player, const Spot& pool);
Id times(const Player& player);                                  // that `num`
List slotsOf(const std::vector<Id>& places);                     // as rows with an `id`
List thingsOf(const Spot& pool, const std::vector<Id>& places);  // as things with a `tip`
/// One of them, by their chances in percent.
Item oneOf(Player& player, const Items& things, const std::vector<Id>& chances);
/// The things that come from there, as their table says: "关卡", "书院".
Items thingsFrom(const std::string& source);
/// Now and then one of them.
Items findAt(Player& player, const std::string& source, Id percent);

/// Another player who has won what that place of the pool holds, for the news that pass by.
Value winner(Id place, const Spot& pool);
List winners(const Spot& pool);  // of its first places

/// The row that the request names pays if its `isGet` is `ready`, and becomes 2.
void claim(Player& player, const Spot& rows, Id ready = 1);
/// Rows whose need is reached go from `locked` to `ready`.
void unlock(const Spot& rows, const char* need, Id progress, Id locked = 0, Id ready = 1);
bool isReady(const Spot& rows, Id ready = 1);  // one of them
Items unclaimed(const Spot& rows, Id ready = 1);

}  // namespace server::prizes
