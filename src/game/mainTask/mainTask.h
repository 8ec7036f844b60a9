// The task that leads through the game: one after the other.
#pragma once
#include "sc/welfare.h"
#include "sornmvc/package.h"

namespace game::mainTask {

inline constexpr View<> mainTaskDetailView{"game.mainTask.MainTaskDetailView"};
inline constexpr Command<Id> recvMainTask{"game.mainTask.MainTaskCommand.recvMainTask"};  // claims its reward

bool isOver();  // there are no more of them

void init(Package& package);

}  // namespace game::mainTask
