// The campaign.
#pragma once
#include "sornmvc/keys.h"

namespace game::fight {

inline constexpr View<> fightView{"game.fight.FightView"};
inline constexpr Command<> checkGuide{"game.fight.FightCommand.checkGuide"};  // shows the beginning of a new chapter

}  // namespace game::fight
