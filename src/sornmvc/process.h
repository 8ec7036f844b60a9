// Everything that outlives a restart of the game.
#pragma once
#include <string>
#include "engine/loop.h"

/// Made before the first session and gone after the last one. Tests make one each, with a clock that they wind by hand.
struct Process {
    Process();
    Process(const Process&) = delete;
    ~Process();

    engine::Clock clock;
    engine::Loop loop{clock};
    std::string language = "zh-cn";  // which texts and units the player reads; the servers hear of it, too
};

Process& process();
