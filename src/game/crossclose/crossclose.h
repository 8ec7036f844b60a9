// The race of intimacy between servers.
#pragma once
#include "sornmvc/package.h"

namespace game::crossclose {

inline constexpr Command<> showView{"game.crossclose.CrossCloseCommand.showView"};

void init(Package& package);

}  // namespace game::crossclose
