// Small services that other features lean on: what happens when the line to the server breaks.
#pragma once
#include "sornmvc/package.h"

namespace game::sys {

void init(Package& package);

}  // namespace game::sys
