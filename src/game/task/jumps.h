// "Go there": from a daily task to the place where it is done.
#pragma once
#include "conf/conf.h"

namespace game::task {

/// False when the place is still closed to the player; a tip has told him why. An unknown one is the last main screen.
bool jumpTo(const row::DailyTask& task);

}  // namespace game::task
