// "Go there": from a daily task to the place where it is done, and back.
#pragma once
#include "conf/conf.h"
#include "sornmvc/package.h"

namespace game::task {

/// False when the place is still closed to the player; a tip has told him why. An unknown one is the last main screen.
bool jumpTo(const row::DailyTask& task);
void addWayBack(Package& package);  // when that place has closed, the tasks open again

}  // namespace game::task
