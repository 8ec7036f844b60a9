/*
 * Declares the call that registers a race's screens.
 */
#pragma once
#include "game/crossshili/crossshili.h"
#include "gameui/parts/twins.h"

namespace game::crossshili {

void addRaceViews(RaceProxy& race);

}  // namespace game::crossshili
