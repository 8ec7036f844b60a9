// Gifts for coming back, for cards and for ranks.
#pragma once
#include "sornmvc/keys.h"

namespace game::welfare {

inline constexpr View<> welfareView{"game.welfare.WelfareView"};

}  // namespace game::welfare
