// What the player has achieved.
#pragma once
#include "sornmvc/keys.h"

namespace game::achievement {

inline constexpr View<> achievementView{"game.achievement.AchievementView"};

}  // namespace game::achievement
