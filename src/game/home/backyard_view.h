// The inner court, the third main screen: the houses of wives, children and matchmaker.
#pragma once
#include "game/home/home.h"
#include "game/player/player.h"

namespace game::home {

class BackyardView : public player::MainScreen {
public:
    BackyardView();

private:
    void openDoors();
    void updateHomeUI() const;  // what is said above the houses
};

}  // namespace game::home
