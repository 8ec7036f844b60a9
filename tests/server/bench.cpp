// What a request costs the stand-in.
#include "ratio.h"
#include "server/player.h"
#include "server/stand_in.h"

namespace {

/// A long-time player who looks in for an hour each day.
struct Life {
    explicit Life(int days) {
        game.now = [this] { return second; };
        uid = game.enter("veteran").uid;
        for (int visit = 0; visit < 3 * days; ++visit) {
            second += visit % 3 == 0 ? server::day - server::hour : server::hour / 2;
            ask();
        }
    }
    void ask() { game.ask(uid, "user.adok"); }

    server::StandIn game;
    server::Id second = 1800000000;
    std::string uid;
};

void requestAfterAYear(benchmark::State& state) {
#ifdef __OPTIMIZE__  // elsewhere the figures don't count
    constexpr int year = 365;
#else
    constexpr int year = 2;
#endif
    Life old(year), young(1);
    ratio(
        state, 1.5, [&] { old.ask(); }, [&] { young.ask(); });
}
BENCHMARK(requestAfterAYear)->Iterations(9);

}  // namespace
