// Which bag the player sees: the game has several.
#pragma once
#include "sornmvc/keys.h"

namespace game::package {

inline constexpr Command<Id> showBagView{"game.package.PackageCommand.showBagView"};  // a page, from 1; 0: the first

}  // namespace game::package
