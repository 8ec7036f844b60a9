// Rankings.
#pragma once
#include "sornmvc/keys.h"

namespace game::rank {

inline constexpr View<> mainRankView{"game.rank.MainRankView"};
inline constexpr Command<> showLocalView{"game.rank.RankCommand.showLocalView"};  // those of the player's own server

}  // namespace game::rank
