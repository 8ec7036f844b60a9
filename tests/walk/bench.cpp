// What each screen of the long-time player costs. All his walks are played three times over, in one process.
#include <simdjson.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>
#include <fstream>
#include <iostream>
#include <set>
#include "engine/log.h"
#include "phone.h"
#include "ratio.h"
#include "walk/console.h"
#include "walk/line.h"

/// Seconds of this process's own work, so that a busy machine adds little.
static double now() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

static double decoding = 0;  // seconds, since the start
extern "C" SDL_Surface* __real_IMG_Load(const char* file);
extern "C" SDL_Surface* __wrap_IMG_Load(const char* file) {
    const double start = now();
    SDL_Surface* pixels = __real_IMG_Load(file);
    decoding += now() - start;
    return pixels;
}

namespace {

template <class F> double secondsOf(F work) {
    const double start = now();
    work();
    return now() - start;
}

/// The veteran's roads: the lines from one `start` to the next.
std::map<std::string, Texts> readRoads() {
    std::map<std::string, Texts> roads;
    for (const auto& entry : std::filesystem::directory_iterator("tests/walks")) {
        std::ifstream text(entry.path());
        const auto roadAt = [&](int line) { return &roads[entry.path().filename().string() + ":" + toText(line)]; };
        Texts* road = roadAt(1);
        std::string line;
        for (int number = 1; std::getline(text, line); ++number) {
            walk::Line words(line);
            if (words.take("start")) road = words.take("veteran") ? roadAt(number) : nullptr;
            else if (road && !words.isOver()) road->push_back(line);
        }
    }
    std::erase_if(roads, [](const auto& road) { return road.second.empty(); });
    return roads;
}

/// Seconds, but for the last.
struct Costs {
    double frame, copy;      // a step and its picture; SDL alone for the same quads
    double cold, decoding;   // a frame with no picture loaded; SDL_image's share of it
    std::int64_t allocated;  // by its loops in two seconds
};

struct Screen {
    double opening = 1e9;  // its constructor, at best
    std::optional<Costs> costs{};
};

struct Remains {
    std::size_t nodes, timers, listeners;
    bool operator==(const Remains&) const = default;
};

struct Tour : Phone {
    Tour() {
        engine::sendLogTo([](const auto&) {});  // that is the tests' business
        console.shoot = [](const auto&) {};
        process.loop.at(engine::Stage::timers, [this] { allocatedByLoops -= allocations(); });
        process.loop.at(engine::Stage::updates, [this] { allocatedByLoops += allocations(); });
    }

    void restart() {
        game.init();
        session().listen(session().opening, [this](std::string_view key) { begun[std::string(key)] = now(); });
        Package().command(showView, [this](const std::string& key) {
            screens[key].opening = std::min(screens[key].opening, now() - begun[key]);
        });
    }

    /// The server has forgotten him, the client remembers all.
    void enter() {
        console.connect(server.emplace());
        session().event([] { session().hideAll(); });
        console.play("start veteran");
    }

    void play(const Texts& road, int round) {
        try {
            enter();
            for (const std::string& line : road) {
                if (!walk::Line(line).take("sees") || round == 0) console.play(line);
                look(round);
            }
        } catch (const walk::Stuck&) {
            ++cutShort[round];  // what the client remembers may change his way
        }
    }

    void look(int round) {
        const std::string key(walk::topView());
        if (key.empty() || !seen[round].insert(key).second) return;
        draw();
        if (round == 0) screens[key].costs = inCopy([this] { return measure(); });
    }

    Costs measure() {
        console.hand.wait(3);  // until only loops run
        Costs costs{1e9, 1e9, 1e9, 0, 0};
        for (int i = 0; i < 7; ++i) {
            costs.frame = std::min(costs.frame, secondsOf([this] { process.loop.step(), draw(); }));
            costs.copy = std::min(costs.copy, secondsOf([this] { copy(); }));
        }
        for (int i = 0; i < 2; ++i) {
            engine::Painter fresh{*renderer, process.scene, process.images};
            const double before = decoding;
            const double cold = secondsOf([&] { fresh.frame(canvas->w, canvas->h), SDL_RenderFlush(renderer.get()); });
            if (cold < costs.cold) costs.cold = cold, costs.decoding = decoding - before;
        }
        allocatedByLoops = 0;
        console.hand.wait(2);
        costs.allocated = allocatedByLoops;
        return costs;
    }

    /// In a copy of the process, so that the walk finds its screen as it left it.
    static std::optional<Costs> inCopy(const std::function<Costs()>& work) {
        int ends[2];
        Costs costs{};
        if (pipe(ends) != 0) return std::nullopt;
        if (fork() == 0) _exit((costs = work(), write(ends[1], &costs, sizeof costs)) < 0);
        close(ends[1]);
        const bool isTold = read(ends[0], &costs, sizeof costs) == sizeof costs;
        close(ends[0]);
        wait(nullptr);
        return isTold ? std::optional(costs) : std::nullopt;
    }

    Remains remains() {
        enter();
        console.hand.wait(30);  // until all that floats has faded
        return {process.scene.nodeCount(), process.clock.timerCount(), Listeners::count()};
    }

    std::optional<server::StandIn> server;
    walk::Console console;
    std::map<std::string, Screen> screens;
    std::map<std::string, double> begun;
    std::set<std::string> seen[3];
    int cutShort[3]{};
    std::int64_t allocatedByLoops = 0;
};

struct Findings {
    std::map<std::string, Screen> screens;
    Texts growing;  // roads that leave more behind each time
    std::size_t seen[3];
    long megabytes;
};

Findings makeTour() {
    Tour tour;
    Texts growing;
    for (const auto& [name, road] : readRoads()) {
        if (getenv("ONLY") && !name.starts_with(getenv("ONLY"))) continue;
        tour.restart();
        Remains after[3];
        for (int round = 0; round < 3; ++round) {
            tour.play(road, round);
            after[round] = tour.remains();
        }
        if (after[0] == after[1] && after[1] == after[2]) continue;
        growing.push_back(name);
        for (const auto& [nodes, timers, listeners] : after)
            growing.back() += "  " + toText(nodes) + "/" + toText(timers) + "/" + toText(listeners);
    }
    std::cout << "cut " << tour.cutShort[0] << " " << tour.cutShort[1] << " " << tour.cutShort[2] << "\n";
    rusage usage;
    getrusage(RUSAGE_SELF, &usage);
    return {tour.screens, growing, {tour.seen[0].size(), tour.seen[1].size(), tour.seen[2].size()}, usage.ru_maxrss / 1024};
}

const Findings& findings() {
    static const Findings once = makeTour();
    return once;
}

/// Names the worst screen, and all beyond the limit.
void worstOfAll(benchmark::State& state, double limit, double (*figure)(double opening, const Costs&)) {
    std::multimap<double, std::string, std::greater<>> figures;
    for (auto _ : state)
        for (const auto& [key, screen] : findings().screens)
            if (screen.costs && screen.opening < 1e9) figures.emplace(figure(screen.opening, *screen.costs), key);
    state.counters["screens"] = static_cast<double>(figures.size());
    state.counters["worst"] = figures.begin()->first;
    state.counters["limit"] = limit;
    state.SetLabel(figures.begin()->second);
    std::string beyond;
    for (const auto& [value, key] : figures)
        if (value > limit) beyond += "\n  " + key + " " + toText(value);
    if (!beyond.empty()) state.SkipWithError(beyond.c_str());
}

void opensEachScreen(benchmark::State& state) {
    worstOfAll(state, 1, [](double opening, const Costs& costs) { return opening / (2 * costs.copy); });
}
BENCHMARK(opensEachScreen)->Iterations(1);

void opensEachScreenWithItsPictures(benchmark::State& state) {
    worstOfAll(state, 1.5, [](double opening, const Costs& costs) {
        return (opening + costs.cold - costs.copy) / (costs.decoding + 2 * costs.copy);
    });
}
BENCHMARK(opensEachScreenWithItsPictures)->Iterations(1);

void drawsEachScreen(benchmark::State& state) {
    worstOfAll(state, 1.3, [](double, const Costs& costs) { return costs.frame / costs.copy; });
}
BENCHMARK(drawsEachScreen)->Iterations(1);

void loopsAllocateNothing(benchmark::State& state) {
    worstOfAll(state, 0, [](double, const Costs& costs) { return static_cast<double>(costs.allocated); });
}
BENCHMARK(loopsAllocateNothing)->Iterations(1);

void leavesNothingBehind(benchmark::State& state) {
    constexpr long mostMegabytes = 400;
    std::string faults;
    for (auto _ : state)
        for (const auto& road : findings().growing) faults += "\n  " + road;
    if (findings().megabytes >= mostMegabytes) faults += "\n  " + toText(findings().megabytes) + " MB";
    state.counters["MB"] = static_cast<double>(findings().megabytes);
    for (int round = 0; round < 3; ++round)
        state.counters["round" + toText(round + 1)] = static_cast<double>(findings().seen[round]);
    std::cout << findings().megabytes << " MB " << findings().seen[0] << " " << findings().seen[1] << " " << findings().seen[2] << "\n";
    if (!faults.empty()) state.SkipWithError(faults.c_str());
}
BENCHMARK(leavesNothingBehind)->Iterations(1);

void takesTheLogin(benchmark::State& state) {
    Tour tour;
    std::string reply;
    tour.console.overhear = [&](const std::string& action, const engine::HttpAnswer& answer) {
        if (action == "guide.login") reply = answer.body;
    };
    tour.restart();
    tour.enter();
    simdjson::dom::parser parser;
    state.counters["kB"] = static_cast<double>(reply.size() / 1000);
    ratio(
        state, 8, [&] { newCS().moni(reply); }, [&] { benchmark::DoNotOptimize(parser.parse(reply).error()); });
}
BENCHMARK(takesTheLogin)->Iterations(9);

}  // namespace
