/*
 * Sets the front and back health bars together, or lets healthTo bring the back one after the
 * front.
 */
#include "gameui/parts/hp_bars.h"
#include "gameui/effects.h"

void showHp(const Node& place, double percent) {
    place.at("front").as<Bar>().percent(percent);
    place.at("back").as<Bar>().percent(percent).onStep({});
}

void hitHp(const Node& place, double percent) {
    place.at("front").as<Bar>().percent(percent);
    healthTo(place.at("back").as<Bar>(), percent);
}
