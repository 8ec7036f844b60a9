// Which bag and which choice of faces the player sees: while a store reviews the game they are plainer ones.
#pragma once
#include "sornmvc/package.h"

namespace game::package {

inline constexpr Command<Id> showBagView{"game.package.PackageCommand.showBagView"};  // a page, from 1; 0: the first
inline constexpr View<Id> bagView{"game.package.BagView"};                            // of the first review set
inline constexpr View<Id> bagView1{"game.package.BagView1"};                          // of the numbered ones

// The same for the role; the argument is the mode of guide::createRoleView.
inline constexpr Command<Id> showCreateRoleView{"game.package.PackageCommand.showCreateRoleView"};
inline constexpr Command<> hideCreateRoleView{"game.package.PackageCommand.hideCreateRoleView"};
inline constexpr View<Id> createRoleView{"game.package.CreateRoleView"};
inline constexpr View<Id> createRoleView1{"game.package.CreateRoleView1"};

void init(Package& package);

}  // namespace game::package
