// The raid on the tomb.
#pragma once
#include "gameui/keys.h"

namespace game::gravekeeper {

inline constexpr View<Thing> thingInfoNewView{"game.gravekeeper.ThingInfoNewView"};

}  // namespace game::gravekeeper
