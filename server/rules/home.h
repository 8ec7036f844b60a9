// The looks of the residence, and what they promise.
#pragma once
#include "server/kit.h"

namespace server::home {

/// The amount as it is, or more for the owner of the residence that raises it.
Id withHarvest(const Player& player, Id amount);  // of the estate
Id withStudy(const Player& player, Id amount);    // of the academy

/// He gets one of those that only events bring, and its name is returned; "" when he has them all.
std::string nextOfEvents(Player& player);

}  // namespace server::home
