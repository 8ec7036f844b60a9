#include "engine/engine.h"

namespace engine {

static Engine* current = nullptr;

Engine::Engine(Settings given)
    : settings(std::move(given)),
      store(clock, headless ? nullptr : &files),
      secrets(settings.title),
      http(std::make_unique<Network>(loop)) {
    current = this;
    loop.onError = settings.onError;
    loop.at(Stage::answers, [this] { http->receive(); });
}

Engine::~Engine() = default;

Engine& theEngine() { return *current; }

}  // namespace engine
