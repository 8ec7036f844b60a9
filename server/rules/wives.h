// What the rules of other features may do with wives. Whoever is in the nunnery is not at home.
#pragma once
#include "server/kit.h"

namespace server::wife {

Spot atHome(Player& player, Id id);  // refuses when she is not
Spot anyAtHome(Player& player);      // by chance; refuses when there is none

}  // namespace server::wife
