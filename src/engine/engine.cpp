/*
 * Builds the engine, ties its network to the loop and keeps the pointer behind theEngine(). Latest
 * and Alone both swap that pointer and put the old one back when they end, so they must end in the
 * reverse order of their making.
 */
#include "engine/engine.h"
#include <SDL_image.h>
#include <stdexcept>
#include <utility>
#include "engine/alone.h"
#include "engine/log.h"
#include "engine/memory.h"
#include "engine/painter.h"

namespace engine {

static Engine* current = nullptr;

Engine::Latest::Latest(Engine& engine) : before(std::exchange(current, &engine)) {}
Engine::Latest::~Latest() { current = before; }

// While an Alone lives, theEngine() throws, even if an engine exists.
Alone::Alone() : before_(std::exchange(current, nullptr)) {}
Alone::~Alone() { current = before_; }

Engine::Engine(Settings given)
    : settings(std::move(given)),
      store(clock, headless ? nullptr : &files),
      secrets(settings.title),
      http(std::make_unique<Network>(loop, settings.certificates)) {
    keepFreedMemory(settings.keptMemory);
    loop.onError = settings.onError;
    // Looks http up at each call, so another one put there later is asked as well.
    loop.at(Stage::answers, [this] { http->receive(); });
}

Engine::~Engine() = default;

void Engine::shot(const std::string& file, int w, int h) {
    const Pixels pixels = blank(w, h);
    const std::unique_ptr<SDL_Renderer, void (*)(SDL_Renderer*)> renderer(SDL_CreateSoftwareRenderer(pixels.get()),
                                                                          SDL_DestroyRenderer);
    Painter painter(*renderer, scene, images);
    // Draws again until the painter calls the picture final, but four times at most, so that this
    // ends in any case.
    for (int tries = 0; tries < 4 && !painter.isFinal(); ++tries) painter.frame(w, h);
    SDL_RenderFlush(renderer.get());
    if (IMG_SavePNG(pixels.get(), file.c_str()) != 0) log(file + " can't be written");
}

Engine& theEngine() {
    if (!current) throw std::logic_error("there is no engine");  // a server has none
    return *current;
}

}  // namespace engine
