// What a look of the residence promises.
#pragma once
#include "server/kit.h"

namespace server::home {

/// The amount as it is, or more for the owner of the residence that raises it.
Id withHarvest(const Player& player, Id amount);  // of the estate
Id withStudy(const Player& player, Id amount);    // of the academy

}  // namespace server::home
