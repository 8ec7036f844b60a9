// The expedition against the rebels.
#pragma once
#include "sornmvc/keys.h"

namespace game::taofa {

inline constexpr Command<> showTaoFa{"game.taofa.TaoFaCommand.showTaoFa"};

}  // namespace game::taofa
