// The drill ground, where players sit in rooms of the academy.
#pragma once
#include "sornmvc/keys.h"

namespace game::government {

inline constexpr Command<> showGovernmentView{"game.government.GovernmentCommand.showGovernmentView"};

Id getSkillLv(Id skill);  // the levels that the player's room adds to an aptitude skill of every servant

}  // namespace game::government
