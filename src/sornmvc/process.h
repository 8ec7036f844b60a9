// Everything that outlives a restart of the game.
#pragma once
#include "engine/engine.h"
#include "engine/random.h"

/// Made before the first session and gone after the last one. Tests make one each, with a clock that they wind by hand.
struct Process : engine::Engine {
    explicit Process(engine::Settings settings = {});
    ~Process();

    engine::Random random;
    std::string language = "zh-cn";  // which texts and units the player reads; the servers hear of it, too

private:
    template <class T> friend T& lasting();
    std::map<const std::type_info*, std::shared_ptr<void>> parts_;  // two nameless types may share a name
};

Process& process();  // the last one that was made, until its end: then the one before

/// What a higher storey keeps until the process ends. There is one of each class, made when somebody first asks for it.
template <class T> T& lasting();

// How it works

template <class T> T& lasting() {
    auto& known = process().parts_[&typeid(T)];
    if (!known) known = std::make_shared<T>();
    return *static_cast<T*>(known.get());
}
