// The battlefield, where all players fight the same enemy.
#pragma once
#include "sornmvc/keys.h"

namespace game::boss {

inline constexpr Command<> inBossView{"game.boss.BossCommand.inBossView"};

}  // namespace game::boss
