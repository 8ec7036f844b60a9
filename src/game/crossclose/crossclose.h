// The race for intimacy across servers.
#pragma once
#include "sornmvc/keys.h"

namespace game::crossclose {

inline constexpr Command<> showView{"game.crossclose.CrossCloseCommand.showView"};

}  // namespace game::crossclose
