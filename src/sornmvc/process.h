// Everything that outlives a restart of the game.
#pragma once
#include "engine/http.h"
#include "engine/secrets.h"
#include "engine/store.h"

/// Made before the first session and gone after the last one. Tests make one each, with a clock that they wind by hand.
struct Process {
    /// One that does not last keeps nothing on the device: for tests and pictures.
    explicit Process(engine::Files files = {{}, {}}, bool lasting = false);
    Process(const Process&) = delete;
    ~Process();

    engine::Clock clock;
    engine::Loop loop{clock};
    const engine::Files files;
    engine::Store store;
    engine::Secrets secrets;
    std::unique_ptr<engine::Http> http;  // never none
    std::string language = "zh-cn";      // which texts and units the player reads; the servers hear of it, too
};

Process& process();
