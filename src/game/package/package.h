// Which bag the player sees: while a store reviews the game it is a plainer one.
#pragma once
#include "sornmvc/package.h"

namespace game::package {

inline constexpr Command<Id> showBagView{"game.package.PackageCommand.showBagView"};  // a page, from 1; 0: the first
inline constexpr View<Id> bagView{"game.package.BagView"};                            // of the first review set
inline constexpr View<Id> bagView1{"game.package.BagView1"};                          // of the numbered ones

void init(Package& package);

}  // namespace game::package
