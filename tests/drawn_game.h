// For the benchmarks: the whole game at the size of a phone, drawn in memory. No server answers.
#pragma once
#include <SDL.h>
#include "engine/log.h"
#include "engine/painter.h"
#include "engine/pixels.h"
#include "packages.h"
#include "sornmvc/log.h"
#include "wire/request.h"

struct DrawnGame {
    DrawnGame() {
        process.clock.pretend(1800000000000);
        isPrinting = false;
        engine::sendLogTo([](const auto&) {});  // complaints are the business of the tests
        game.init();
        proxy<cs::Server>().post = [](const auto&...) {};
    }
    void draw() {
        painter.frame(canvas->w, canvas->h);
        SDL_RenderFlush(renderer.get());
    }
    /// What the last frame has drawn, by SDL alone.
    void copy() {
        SDL_SetRenderDrawColor(renderer.get(), 0, 0, 0, 255);
        SDL_RenderClear(renderer.get());
        painter.drawn().draw(*renderer);
        SDL_RenderFlush(renderer.get());
    }

    Process process{gameSettings("", {}, engine::programFolder().parent_path() / "painted")};  // by the same build
    GameCore game{allPackages()};
    const engine::Pixels canvas = engine::blank(750, 1336);
    const std::unique_ptr<SDL_Renderer, void (*)(SDL_Renderer*)> renderer{SDL_CreateSoftwareRenderer(canvas.get()),
                                                                          SDL_DestroyRenderer};
    engine::Painter painter{*renderer, process.scene, process.images};
};
