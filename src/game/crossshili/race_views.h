/*
 * Declares the function tying a race's view keys to screens.
 */
#pragma once
#include "game/crossshili/crossshili.h"

namespace game::crossshili {

void addRaceViews(RaceProxy& race);

}  // namespace game::crossshili
