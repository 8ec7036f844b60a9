// The residence.
#pragma once
#include "game/home/home.h"
#include "game/player/player.h"

namespace game::home {

class HomeView : public player::MainScreen {
public:
    HomeView() : MainScreen("homeView") {}
};

}  // namespace game::home
