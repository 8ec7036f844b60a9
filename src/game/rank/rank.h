// Rankings.
#pragma once
#include "sornmvc/keys.h"

namespace game::rank {

inline constexpr View<> mainRankView{"game.rank.MainRankView"};

}  // namespace game::rank
