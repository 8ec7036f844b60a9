// The residence: the player's house, his inner court behind it, and how they look.
#pragma once
#include "sornmvc/package.h"

namespace game::home {

inline constexpr View<> homeView{"game.home.HomeView"};
inline constexpr View<> backyardView{"game.home.BackyardView"};

void init(Package& package);

}  // namespace game::home
