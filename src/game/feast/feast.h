// The tavern, where players give banquets.
#pragma once
#include "sornmvc/keys.h"

namespace game::feast {

inline constexpr Command<std::function<void()>> showFeastView{
    "game.feast.FeastCommand.showFeastView"};  // and calls when it is open
inline constexpr Command<> showExchangeView{"game.feast.FeastCommand.showExchangeView"};
inline constexpr Command<Id> goto_{"game.feast.FeastCommand.goto"};  // to the banquet of the player with this uid

}  // namespace game::feast
