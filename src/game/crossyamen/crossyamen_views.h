#pragma once
#include "game/crossyamen/crossyamen.h"

namespace game::crossyamen {

void addScreens(Package& package);  // the one before the hall, and the hall's own
void addLists(Package& package);    // rankings, rewards and chat

}  // namespace game::crossyamen
