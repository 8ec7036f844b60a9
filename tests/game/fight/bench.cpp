// What a battle of 48 figures against 48 costs.
#include <SDL.h>
#include "engine/painter.h"
#include "engine/pixels.h"
#include "game/battle/battle.h"
#include "packages.h"
#include "ratio.h"
#include "wire/request.h"

namespace {

using namespace game::battle;

/// The pushed battle on a phone. When it has ended the next one comes.
struct Field {
    Field() {
        process.clock.pretend(1800000000000);
        isPrinting = false;
        game.init();
        proxy<cs::Server>().post = [](const auto&, const auto&) {};
        for (int i = 0; i < 90; ++i) frame();  // the armies have met
    }
    void frame() {
        if (!session().isShown("game.popup.FightViewPopup"))
            newCS().moni(R"({"a":{"msgwin":{"fight":{"members":[{"itype":2,"army":9000000},{"army":9000000}]}}}})");
        process.loop.step();
        painter.frame(canvas->w, canvas->h);
        SDL_RenderFlush(renderer.get());
    }

    Process process{gameSettings()};
    GameCore game{allPackages()};
    const engine::Pixels canvas = engine::blank(750, 1336);
    const std::unique_ptr<SDL_Renderer, void (*)(SDL_Renderer*)> renderer{SDL_CreateSoftwareRenderer(canvas.get()),
                                                                          SDL_DestroyRenderer};
    engine::Painter painter{*renderer, process.scene, process.images};
};

void drawsAFullBattle(benchmark::State& state) {
    Field field;
    const auto copy = [&] {  // what the last frame has drawn
        SDL_SetRenderDrawColor(field.renderer.get(), 0, 0, 0, 255);
        SDL_RenderClear(field.renderer.get());
        field.painter.drawn().draw(*field.renderer);
        SDL_RenderFlush(field.renderer.get());
    };
    ratio(
        state, 1.3, [&] { field.frame(); }, copy);
}
BENCHMARK(drawsAFullBattle)->Iterations(99);

/// Whole battles, from the first step to the last. Only setting one up may allocate.
void stepsAFullBattle(benchmark::State& state) {
    engine::Random random;
    BattleWorld world(random);
    std::int64_t allocated = 0;
    for (auto _ : state) {
        world.initBattle({.left = {100, 9'000'000}, .right = {100, 9'000'000, "npc1"}, .fallen = [](double) {}});
        world.start(Side::left);
        const std::int64_t before = allocations();
        while (world.getState() != WorldState::stop) world.step();
        allocated += allocations() - before;
    }
    if (allocated != 0) state.SkipWithError("allocates");
}
BENCHMARK(stepsAFullBattle)->Iterations(9);

}  // namespace
