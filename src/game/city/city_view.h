// The capital on the screen.
#pragma once
#include "game/city/city.h"
#include "game/city/city_ui.h"
#include "game/player/player.h"

namespace game::city {

class CityView : public player::MainScreen {
public:
    CityView();

private:
    void openBuildings();
    void followState();
    void draw();

    CityUI scene_{*this, scene(140)};
};

}  // namespace game::city
