// Slow motion: at each step all that moves is drawn anew, and with it whatever lies over or under it.
#pragma once
#include <cmath>
#include "engine/engine.h"

namespace engine {

/// False: so short a way, in the item's parent, can wait. All that goes by less than a unit of the stage moves on in
/// the same steps, every other one, by as good as a unit.
inline bool isSeen(const Item& item, float way) {
    const Matrix world = item.parent ? item.parent->world : Matrix();
    const float least = theEngine().clock.step() % 2 == 0 ? 0.75f : 1;
    return way * std::hypot(world.a, world.b) >= least;
}

}  // namespace engine
