// What the residence costs a long-time player, at the size of a phone and with all the pictures of build/painted.
#include "drawn_game.h"
#include "game/player/player.h"
#include "long_time_player.h"
#include "ratio.h"

namespace {

struct Residence : DrawnGame {
    Residence() {
        newCS().moni(R"({"a":{"user":{"guide":{"gnew":8},"user":{"name":"沈砚秋","level":9,"sex":1,"job":1}}}})");
        enter();
        for (int second = 0; second < 3; ++second) {  // what comes later has come, and all pictures are there
            for (int i = 0; i < 60; ++i) process.loop.step();
            draw();
        }
    }

    void enter() {
        newCS().moni(longTimePlayer());
        session().event([] { game::player::showHomePage(game::player::residence); });
        process.loop.step();
    }
    /// The finger goes to and fro, and the streets follow.
    void drag() {
        way = finger > 500 ? -8.0f : finger < 300 ? 8.0f : way;
        process.touches.move({finger += way, 700});
        process.loop.step();
        draw();
    }

    float finger = 400, way = 8;
};

void entersTheResidence(benchmark::State& state) {
    Residence residence;
    const auto tenFrames = [&] {
        for (int i = 0; i < 10; ++i) residence.copy();
    };
    ratio(
        state, 1, [&] { residence.enter(); }, tenFrames);
}
BENCHMARK(entersTheResidence)->Iterations(9);

void dragsTheResidence(benchmark::State& state) {
    Residence residence;
    residence.process.touches.begin({residence.finger, 700});
    for (int i = 0; i < 50; ++i) residence.drag();
    ratio(
        state, 1.3, [&] { residence.drag(); }, [&] { residence.copy(); });
}
BENCHMARK(dragsTheResidence)->Iterations(99);

}  // namespace
