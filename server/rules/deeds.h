// What daily tasks, the main task and achievements measure. deeds.cpp has the names.
#pragma once
#include "server/kit.h"

namespace server::deeds {

Id inLife(Player& player, std::string_view what);  // also what is no deed, but how things stand: "rank", "servants"
Id sinceMidnight(Player& player, std::string_view what);

/// What the best of the server has reached since yesterday, when the long-time player's events began. He has three
/// fifths of it, whichever event counts it.
Id best(std::string_view what);
inline Id leadIn(std::string_view what) { return best(what) * 3 / 5; }

void measure(Rules& rules, const Rule& rule);  // runs at the login, and whenever a measure may have changed
void report(const Spot& spot, Id value);       // only a new value travels

}  // namespace server::deeds
