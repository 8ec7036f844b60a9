// Tasks from the emperor's cabinet.
#pragma once
#include "sornmvc/keys.h"

namespace game::imperialTask {

inline constexpr Command<bool> getTaskList{
    "game.imperialTask.ImperialTaskCommand.getTaskList"};  // and opens them, unless told not to

}  // namespace game::imperialTask
