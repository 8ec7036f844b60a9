// The capital: streets of official buildings, each the door to a feature.
#pragma once
#include "sornmvc/package.h"

namespace game::city {

inline constexpr View<> cityView{"game.city.CityView"};
inline constexpr Command<> enterPalace{"game.city.CityCommand.enterPalace"};  // there are two of them

struct CityProxy : Proxy {
    Signal<Id> scrollToBuildingOne;                        // shows the player a building, by its number
    Signal<> openCityScenceEffect, closeCityScenceEffect;  // the setting for the life in the streets
};

void init(Package& package);

}  // namespace game::city
