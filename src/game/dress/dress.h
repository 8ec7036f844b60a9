// Outfits of servants and wives.
#pragma once
#include "sornmvc/keys.h"

namespace game::dress {

inline constexpr Command<> showDressView{"game.dress.DressCommand.showDressView"};

// Somebody has got a new outfit, and says so.
inline constexpr Command<Id> heroDressGetSuccSound{"game.dress.DressCommand.heroDressGetSuccSound"};
inline constexpr Command<Id> wifeDressGetSuccSound{"game.dress.DressCommand.wifeDressGetSuccSound"};

}  // namespace game::dress
