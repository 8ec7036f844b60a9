// What a battle of 48 figures against 48 costs.
#include "drawn_game.h"
#include "game/battle/battle.h"
#include "ratio.h"

namespace {

using namespace game::battle;

/// The pushed battle on a phone. When it has ended the next one comes.
struct Field : DrawnGame {
    Field() {
        for (int i = 0; i < 90; ++i) frame();  // the armies have met
    }
    void frame() {
        if (!session().isShown("game.popup.FightViewPopup"))
            newCS().moni(R"({"a":{"msgwin":{"fight":{"members":[{"itype":2,"army":9000000},{"army":9000000}]}}}})");
        process.loop.step();
        draw();
    }
};

void drawsAFullBattle(benchmark::State& state) {
    Field field;
    ratio(
        state, 1.3, [&] { field.frame(); }, [&] { field.copy(); });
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
