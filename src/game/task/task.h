// What there is to do today.
#pragma once
#include "sornmvc/keys.h"

namespace game::task {

inline constexpr View<> taskView{"game.task.TaskView"};

}  // namespace game::task
