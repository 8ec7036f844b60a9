// Servants in exile.
#pragma once
#include "sornmvc/keys.h"

namespace game::exile {

inline constexpr Command<> getExileInfo{"game.exile.ExileCommand.getExileInfo"};  // and opens it

}  // namespace game::exile
