#include "engine/engine.h"

namespace engine {

static Engine* current = nullptr;

Engine::Engine(const Settings& settings) : settings(settings) {
    current = this;
    loop.onError = settings.onError;
}

Engine::~Engine() = default;

Engine& theEngine() { return *current; }

}  // namespace engine
