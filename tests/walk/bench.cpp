// What each screen of the long-time player costs. One process plays all his walks three times over, and then once more
// to dwell on each screen. VELK_WALKS=mail plays only those whose names begin so.
#include <simdjson.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>
#include <fstream>
#include <set>
#include "drawn_game.h"
#include "engine/memory.h"
#include "ratio.h"
#include "sornmvc/bindings.h"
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

constexpr int rounds = 3, dwelling = rounds;  // the round after them

template <class F> double secondsOf(F work) {
    const double start = now();
    work();
    return now() - start;
}

/// The veteran's roads: the lines from one `start` to the next.
std::map<std::string, Texts> readRoads() {
    std::map<std::string, Texts> roads;
    for (const auto& entry : std::filesystem::directory_iterator("tests/walks")) {
        if (!entry.path().filename().string().starts_with(std::getenv("VELK_WALKS") ?: "")) continue;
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

/// Of a screen that stands.
struct Costs {
    double copy;       // seconds that SDL alone needs for its quads
    double frame;      // a step and its picture, in copies
    double redrawn;    // the same when a reply has changed the state
    double allocated;  // by what moves in a step
};

/// That which so large a share of the values does not pass.
double quantile(std::vector<double> values, double share) {
    std::ranges::sort(values);
    return values[static_cast<std::size_t>(share * static_cast<double>(values.size() - 1))];
}

struct Screen {
    std::vector<double> openings;      // its constructor, each time
    double copy = 0;                   // seconds that SDL alone needs for the quads of its first frame
    double loading = 0, decoding = 0;  // what that frame takes beyond them; SDL_image's share of that
    std::optional<Costs> costs{};
};

struct Remains {
    std::size_t nodes, timers, listeners;
    bool operator==(const Remains&) const = default;
};

struct Tour : DrawnGame {
    Tour() {
        console.shoot = [](const auto&) {};
        process.loop.at(engine::Stage::timers, [this] { beforeLoops = allocations(); });
        process.loop.at(engine::Stage::updates, [this] { byLoops = allocations() - beforeLoops; });
    }

    void restart() {
        game.init();
        session().listen(session().opening, [this](std::string_view key) { begun[std::string(key)] = now(); });
        Package().command(showView,
                          [this](const std::string& key) { screens[key].openings.push_back(now() - begun[key]); });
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
                while (engine::readyMemory()) continue;  // as the window does while he thinks
                if (!walk::Line(line).take("sees") || round % rounds == 0) console.play(line);
                look(round);
            }
        } catch (const walk::Stuck&) {
            // What the client remembers may change his way; `seen` tells how far he has come.
        }
    }

    void look(int round) {
        const std::string key(walk::topView());
        if (key.empty() || !seen[round].insert(key).second) return;
        const double before = decoding, first = secondsOf([this] { draw(); });
        if (round == dwelling) screens[key].costs = inCopy([this] { return measure(); });
        if (round > 0) return;
        Screen& screen = screens[key];
        screen.decoding = decoding - before;
        screen.copy = secondsOf([this] { copy(); });
        screen.loading = first - screen.copy;
    }

    void step() {
        process.loop.step();
        draw();
    }

    Costs measure() {
        console.hand.wait(3);                 // until only loops run
        for (int i = 0; i < 30; ++i) step();  // pictures of the right size are made for what stays
        Costs costs{1e9, 1e9, 1e9, 0};
        for (int tries = 0; tries < 5 && costs.frame > 1.2; ++tries) {  // the first frames still load pictures
            std::vector<double> ratios;
            for (int i = 0; i < 7; ++i) {
                const double frame = secondsOf([this] { step(); });
                const double bare = secondsOf([this] { copy(); });
                costs.copy = std::min(costs.copy, bare);
                ratios.push_back(frame / bare);
            }
            costs.frame = std::min(costs.frame, quantile(ratios, 0.5));
        }
        for (int i = 0; i < 7; ++i) {
            const double frame = secondsOf([this] {
                proxy<Bindings>().noteChange();
                step();
            });
            costs.redrawn = std::min(costs.redrawn, frame / secondsOf([this] { copy(); }));
        }
        std::vector<double> steps;
        for (int i = 0; i < 120; ++i) {
            process.loop.step();
            steps.push_back(static_cast<double>(byLoops));
        }
        costs.allocated = quantile(steps, 0.25);  // in the others a countdown, a marquee or a battle may write anew
        return costs;
    }

    /// In a copy of the process, so that the walk finds its screen as it left it.
    static std::optional<Costs> inCopy(const std::function<Costs()>& work) {
        int ends[2];
        Costs costs{};
        if (pipe(ends) != 0) return std::nullopt;
        if (fork() == 0) {
            costs = work();
            _exit(write(ends[1], &costs, sizeof costs) < 0);
        }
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
    std::set<std::string> seen[rounds + 1];
    std::int64_t beforeLoops = 0, byLoops = 0;  // allocations of the last step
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
    rusage usage;
    getrusage(RUSAGE_SELF, &usage);
    for (const auto& [name, road] : readRoads()) {
        tour.restart();
        tour.play(road, dwelling);
    }
    return {
        tour.screens, growing, {tour.seen[0].size(), tour.seen[1].size(), tour.seen[2].size()}, usage.ru_maxrss / 1024};
}

const Findings& findings() {
    static const Findings once = makeTour();
    return once;
}

/// The worst is named.
void overAllScreens(benchmark::State& state, double limit, double (*figure)(const Screen&)) {
    std::vector<double> figures;
    std::pair<double, std::string> worst;
    std::string beyond;
    for (auto _ : state)
        for (const auto& [key, screen] : findings().screens) {
            if (!screen.costs || screen.openings.empty()) continue;
            figures.push_back(figure(screen));
            worst = std::max(worst, {figures.back(), key});
            if (figures.back() > limit) beyond += "\n  " + key + " " + toText(figures.back());
        }
    if (figures.empty()) return state.SkipWithError("no walk has shown a screen");
    state.counters["screens"] = static_cast<double>(figures.size());
    state.counters["median"] = quantile(figures, 0.5);
    state.counters["worst"] = worst.first;
    state.counters["limit"] = limit;
    if (worst.first > 0) state.SetLabel(worst.second);
    if (!beyond.empty()) state.SkipWithError(beyond.c_str());
}

void opensEachScreen(benchmark::State& state) {
    overAllScreens(state, 1,
                   [](const Screen& screen) { return std::ranges::min(screen.openings) / (2 * screen.copy); });
}
BENCHMARK(opensEachScreen)->Iterations(1);

/// A first time can't be repeated, and whatever else loads just then, the letters or a new page of textures, is in it.
void opensEachScreenWithItsPictures(benchmark::State& state) {
    overAllScreens(state, 1.5, [](const Screen& screen) {
        return (screen.openings.front() + screen.loading) / (screen.decoding + 2 * screen.copy);
    });
}
BENCHMARK(opensEachScreenWithItsPictures)->Iterations(1);

void drawsEachScreen(benchmark::State& state) {
    overAllScreens(state, 1.3, [](const Screen& screen) { return screen.costs->frame; });
}
BENCHMARK(drawsEachScreen)->Iterations(1);

void drawsEachScreenAfterAReply(benchmark::State& state) {
    overAllScreens(state, 2, [](const Screen& screen) { return screen.costs->redrawn; });
}
BENCHMARK(drawsEachScreenAfterAReply)->Iterations(1);

/// Where only a hint, a flame or a cloud moves, that alone is drawn. By the mean, for some move now and then.
void drawsOnlyWhatMoves(benchmark::State& state) {
    const std::map<std::string, Texts> stills{
        {"title", {"tap 快速注册", "tap 注册并登录", "tap 确定", "sees 进入游戏"}},
        {"story", {R"(reply {"a":{"msgwin":{"items":[{"kind":7,"id":1,"count":1}]}}})", "do StoryCommand.check"}},
        {"residence", {}}};
    constexpr double limit = 0.15;
    constexpr int frames = 120;
    std::string beyond;
    for (auto _ : state)
        for (const auto& [name, road] : stills) {
            Tour tour;
            tour.restart();
            if (name == "title") tour.console.connect(tour.server.emplace()), tour.game.getServer();
            else tour.enter();
            for (const std::string& line : road) tour.console.play(line);
            for (int i = 0; i < 600; ++i) {  // until he has read it
                process().loop.step();
                tour.draw();
            }
            double share = 1;
            for (int round = 0; round < 2; ++round) {  // one of them may fetch a new page of textures
                double frame = 0, whole = 0;
                for (int i = 0; i < frames; ++i) {  // ten in a row, as they are played: drawing all empties the caches
                    process().loop.step();
                    frame += secondsOf([&] { tour.draw(); });
                    for (int drawn = 0; i % 10 == 9 && drawn < 10; ++drawn) whole += secondsOf([&] { tour.copy(); });
                }
                share = std::min(share, frame / whole);
            }
            state.counters[name] = share;
            if (share > limit) beyond += "\n  " + name + " " + toText(share);
        }
    state.counters["limit"] = limit;
    if (!beyond.empty()) state.SkipWithError(beyond.c_str());
}
BENCHMARK(drawsOnlyWhatMoves)->Iterations(1);

void loopsAllocateNothing(benchmark::State& state) {
    overAllScreens(state, 0, [](const Screen& screen) { return screen.costs->allocated; });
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
    session().event([] { session().hideAll(); });  // as behind the title screen
    simdjson::dom::parser parser;
    state.counters["kB"] = static_cast<double>(reply.size() / 1000);
    ratio(
        state, 8, [&] { newCS().moni(reply); }, [&] { benchmark::DoNotOptimize(parser.parse(reply).error()); });
}
BENCHMARK(takesTheLogin)->Iterations(9);

}  // namespace
