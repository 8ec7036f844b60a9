// The screens of the treasure dig.
#pragma once
#include "game/treasure/treasure.h"

namespace game::treasure {

void addBoard(Package& package);
void addPopups(Package& package);

}  // namespace game::treasure
