// The court hall across servers.
#pragma once
#include "sornmvc/keys.h"

namespace game::crossyamen {

inline constexpr Command<> enterCrossYamen{"game.crossyamen.CrossYamenCommand.enterCrossYamen"};

}  // namespace game::crossyamen
