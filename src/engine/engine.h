// The 2D layer as a whole: one object a process.
#pragma once
#include "engine/clock.h"
#include "engine/loop.h"
#include "engine/scene.h"
#include "engine/touch.h"

namespace engine {

/// What the client hands in at its start.
struct Settings {
    Size design{750, 1336};
    bool headless = true;
    std::function<void(const std::string& error)> onError{};  // what nobody foresaw; it ended its event
};

class Engine {
public:
    explicit Engine(const Settings& settings);
    ~Engine();

    const Settings settings;
    Clock clock;
    Loop loop{clock};
    Scene scene{clock, loop, settings.design};
    Touches touches{scene};
};

Engine& theEngine();  // the last one that was made

}  // namespace engine
