// The luck of a random game. The same seed plays the same game.
#pragma once
#include <iterator>
#include "engine/random.h"

namespace walk {

struct Dice : engine::Random {
    bool chance(int percent) { return between(1, 100) <= percent; }
    const auto& pick(const auto& list) { return list[between(0, std::ssize(list) - 1)]; }
};

}  // namespace walk
