// The expedition against the rebels.
#pragma once
#include "gameui/things.h"

namespace game::taofa {

inline constexpr Command<> showTaoFa{"game.taofa.TaoFaCommand.showTaoFa"};
inline constexpr Command<std::vector<Reward>, Id> showTaoFaWin{
    "game.taofa.TaoFaCommand.showTaoFaWin"};  // the spoils, and how many were beaten
inline constexpr Command<> showTaoFaFail{"game.taofa.TaoFaCommand.showTaoFaFail"};

}  // namespace game::taofa
