// The battlefield, where all players fight the same enemy.
#pragma once
#include "sornmvc/keys.h"

namespace game::boss {

inline constexpr Command<> inBossView{"game.boss.BossCommand.inBossView"};
inline constexpr Command<> change{"game.boss.BossCommand.change"};  // the exchange of its points

}  // namespace game::boss
