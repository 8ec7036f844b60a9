// What daily tasks, the main task and achievements measure. deeds.cpp has the names.
#pragma once
#include "server/kit.h"

namespace server::deeds {

Id inLife(Player& player, std::string_view what);  // also what is no deed, but how things stand: "rank", "servants"
Id sinceMidnight(Player& player, std::string_view what);

void measure(Rules& rules, const Rule& rule);  // runs at the login, and whenever a measure may have changed
void report(const Spot& spot, Id value);       // only a new value travels

}  // namespace server::deeds
