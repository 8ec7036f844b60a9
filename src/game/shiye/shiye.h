// The advisor and his affairs.
#pragma once
#include "sornmvc/keys.h"

namespace game::shiye {

inline constexpr View<> shiyeView{"game.shiye.ShiyeView"};

}  // namespace game::shiye
