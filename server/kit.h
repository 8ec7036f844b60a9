// All that a file of server/rules needs; server/README.md shows how.
#pragma once
#include <algorithm>
#include "conf/rows.h"
#include "server/rules.h"
#include "sornmvc/text.h"

namespace server {

const Conf& conf();  // the client's tables, in a copy of our own
const row::Vip& vipOf(const Player& player);

/// The kinds of rewards beside ordinary items. From `intimacy` to `wife` the id is that of the person.
namespace reward {
inline constexpr Id counter = 2, intimacy = 3, charm = 4, bookExperience = 5, skillExperience = 6, servant = 7;
inline constexpr Id wife = 8, title = 10, wifeExperience = 12;
}  // namespace reward

Id totalOf(const Spot& attributes);  // of all four
Items sumUp(const Items& items);     // each thing once
/// Pays from points that are no item. Refuses with these words when they are too few.
void spend(const Spot& points, Id price, const std::string& lack);
Id prizeState(bool isReached, bool isClaimed);  // as most records count: 0, 1 while it waits, 2
List bestFirst(List rows, const char* score);   // each with its place as `rid`

}  // namespace server
