// Advice when something is lacking. Its keys stand in universe.h.
#pragma once
#include "sornmvc/package.h"

namespace game::universe {

void addReminders(Package& package);

}  // namespace game::universe
