// All that a file of server/rules needs; server/README.md shows how.
#pragma once
#include <algorithm>
#include "conf/reward_kinds.h"
#include "conf/tables.h"
#include "server/rules.h"
#include "sornmvc/text.h"

namespace server {

const Conf& conf();  // the client's tables, in a copy of our own
const row::Vip& vipOf(const Player& player);

/// What he has typed there. Refuses with these words when it is nothing, or only blanks.
std::string typed(const Player& player, std::string_view field, const std::string& lack);
Id totalOf(const Spot& attributes);  // of all four
Items sumUp(const Items& items);     // each thing once
/// Pays from points that are no item. Refuses with these words when they are too few.
void spend(const Spot& points, Id price, const std::string& lack);
/// Right after midnight: he has tapped before it, or not seen the new day yet, and means what there was to do then.
void refuseForYesterday(const Player& player);
Id daysBetween(Id midnight, Id later);  // also when summer time has moved the later one
struct Date {
    Id month, day;  // the month is counted on through the years
};
Date dateOf(Id midnight);
/// Since his last day, as a new one begins.
Id daysAway(const Player& player);
Id prizeState(bool isReached, bool isClaimed);  // as most records count: 0, 1 while it waits, 2
List bestFirst(List rows, const char* score);   // each with its place as `rid`

}  // namespace server
