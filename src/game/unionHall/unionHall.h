// The union's hall: its card, the steward with his hints, and the ways to all that a union does. It knows all of these,
// and they know it only by the keys in union.h.
#pragma once
#include "sornmvc/package.h"

namespace game::unionHall {

void init(Package& package);

}  // namespace game::unionHall
