// What the games of chance pay.
#pragma once
#include "server/kit.h"

namespace server::prizes {

/// So many rows with `items` and `tip`, numbered from 1 under that name.
List pool(Id count, const char* key = "id", Id first = 0);
/// Grants as many of them as the request's `num` says, 1 or 10, and gives their places from 1.
std::vector<Id> draw(Player& player, const Spot& pool);
Id times(const Player& player);                                  // that `num`
List slotsOf(const std::vector<Id>& places);                     // as rows with an `id`
List thingsOf(const Spot& pool, const std::vector<Id>& places);  // as things with a `tip`
List winners();                                                  // of other players, for the news that pass by

/// The rule for "Info": the section is filled once, and sent with the event's dates at that path.
void opens(Rules& rules, const Activity& event, const char* section, const char* info, Rule fill);
/// The row that the request names pays if its `isGet` is `ready`, and becomes 2.
void claim(Player& player, const Spot& rows, Id ready = 1);
/// Rows whose need is reached go from `locked` to `ready`; true if one is ready.
bool unlock(const Spot& rows, const char* need, Id progress, Id locked = 0, Id ready = 1);

}  // namespace server::prizes
