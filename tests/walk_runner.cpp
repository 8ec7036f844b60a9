/*
 * Plays written walks through the game and reports as text what goes wrong. Text is cut into
 * roads, each with a start and its lines, and every road is played line by line, keeping what can
 * be seen after each. Playing both ways repeats a road that had no failures with the server's
 * answers retold, and compares the sights. Copy forks the process, so that a trial may change or
 * crash the game while the original only reads its report. The tests are registered before main()
 * runs; their walk files are found relative to the working directory.
 */
#include "walk_runner.h"
#include <sys/wait.h>
#include <unistd.h>
#include <fstream>
#include <ranges>
#include <set>
#include <sstream>
#include "engine/log.h"
#include "engine/painter.h"
#include "game/popups/popups.h"
#include "walk/line.h"
#include "walk/otherwise.h"
#include "walk_fresh.h"

// A start with a known name opens a new road, and lines before the first one go into a road with
// the default start. A start with an unknown name is kept as an ordinary step. Skipped lines are
// counted too, so that a place such as "shop.walk:12" fits the file.
std::vector<Road> readWalk(std::istream& text, const std::string& file) {
    static const std::map<std::string, Client::Servers> starts{{"veteran", Client::veteran},
                                                               {"newcomer", Client::newcomer},
                                                               {"beginner", Client::beginner},
                                                               {"cold", Client::standIn}};
    std::vector<Road> roads;
    std::string line;
    for (int number = 1; std::getline(text, line); ++number) {
        walk::Line words(line);
        if (words.isOver()) continue;
        const auto start = words.take("start") ? starts.find(words.rest()) : starts.end();
        if (roads.empty() || start != starts.end()) roads.emplace_back();
        if (start != starts.end()) roads.back().start = start->second;
        else roads.back().steps.push_back({file + ":" + toText(number), line});
    }
    return roads;
}

// ---- copies

Copy::Copy() {
    constexpr int mostSeconds = 300;
    // Whatever is still buffered would exist in both processes after the fork, and could be
    // printed twice.
    std::fflush(nullptr);
    if (pipe(pipe_) == 0) copy_ = _Fork();  // fork() has the sanitizer walk through its tables, which are copied then
    // The alarm kills a copy that hangs, so that report() in the original doesn't wait for it
    // forever.
    if (isThis()) alarm(mostSeconds);
}

// Leaves by _exit(), without the destructors and exit handlers that are the original's business.
// The status is 0 only if the whole report went into the pipe.
void Copy::end(const std::string& report) const {
    _exit(write(pipe_[1], report.data(), report.size()) == std::ssize(report) ? 0 : 1);
}

// To be called once, by the original: it closes the pipe and collects the process. None if there
// was no fork, or if the copy crashed, was killed or ended with another status than 0.
std::optional<std::string> Copy::report() const {
    if (copy_ < 0) return std::nullopt;
    // As long as this process holds the writing end open, read() would never come to the end of
    // the pipe.
    close(pipe_[1]);
    std::string report;
    char piece[4096];
    // Read before waitpid(): a copy whose report is larger than the pipe can hold waits until
    // somebody reads, and would never end.
    for (ssize_t size; (size = read(pipe_[0], piece, sizeof piece)) > 0;) report.append(piece, size);
    close(pipe_[0]);
    int status = 0;
    waitpid(copy_, &status, 0);
    return status == 0 ? std::optional(report) : std::nullopt;
}

// ---- straight

/// Without a device nobody would notice the silence.
static void missSounds() {
    for (const std::string& wish : process().sound.asked()) {
        const std::string file = wish.substr(wish.find(' ') + 1);
        if (file.ends_with(".mp3") && !process().files.exists(file)) engine::log("there is no sound " + file);
    }
}

/// Sees the game as a window shows it: only what has changed is drawn.
class Eye {
public:
    /// False if that is not the same to the pixel as all drawn anew. Each view is held against it once.
    bool look() {
        // Static, so a view is compared once in the whole process, whatever road comes to it
        // first.
        static std::set<std::string, std::less<>> seen;
        if (!seen.emplace(walk::topView()).second) return true;
        frame();
        const Node spot = process().scene.stage().add(engine::panel({500, 900}, {255, 0, 0, 128})).place(375, 668);
        frame();
        spot.remove();  // it was drawn, and wiped away, in parts, though the view is new as a whole
        frame();
        // A copy is needed, because the full drawing below goes into the same canvas.
        kept_.assign(pixels().begin(), pixels().end());
        SDL_SetRenderDrawColor(renderer_.get(), 0, 0, 0, 255);
        SDL_RenderClear(renderer_.get());
        painter_.drawn().draw(*renderer_);
        return std::ranges::equal(kept_, pixels());
    }

private:
    std::span<const SDL_Rect> frame() { return painter_.frame(canvas_->w, canvas_->h); }
    std::span<const Uint32> pixels() const {
        // SDL collects drawing commands; without the flush the pixels could be those from before
        // them.
        SDL_RenderFlush(renderer_.get());
        return {static_cast<const Uint32*>(canvas_->pixels), std::size_t(canvas_->w) * canvas_->h};
    }

    // The order of these members matters: the renderer draws into the canvas and the painter uses
    // the renderer, and they are destroyed in reverse.
    const engine::Pixels canvas_ = engine::blank(375, 668);
    const std::unique_ptr<SDL_Renderer, void (*)(SDL_Renderer*)> renderer_{SDL_CreateSoftwareRenderer(canvas_.get()),
                                                                           SDL_DestroyRenderer};
    engine::Painter painter_{*renderer_, process().scene, process().images};
    std::vector<Uint32> kept_{};
};

/// What there is to read and to tap after a line, and the complaints. Where it stands doesn't count.
using Sights = std::multiset<std::string>;

// Cuts the text at each '|' and line end; the added "\n" closes the last piece. A piece with one
// of the signs is dropped as a whole. Being a multiset, "Buy|Gold\nBuy" keeps "Buy" twice, so one
// button fewer is a difference, another order is not.
static Sights sightsOf(const std::string& told) {
    constexpr std::string_view byChance[] = {"txtReg_", "=qe"};  // the account that the title screen makes up
    Sights sights;
    std::string piece;
    for (const char c : told + "\n")
        if (c != '|' && c != '\n') piece += c;
        else if (const std::string whole = std::exchange(piece, "");
                 std::ranges::none_of(byChance, [&](auto sign) { return whole.find(sign) != whole.npos; }))
            sights.insert(whole);
    return sights;
}

// Both are sorted, as set_difference() requires, and it counts repeats: of {a, a, b} without {a}
// there remain a and b. Only the first four are told.
static std::string onlyIn(const Sights& some, const Sights& others, const std::string& title) {
    constexpr std::size_t most = 4;
    Texts own;
    std::ranges::set_difference(some, others, std::back_inserter(own));
    std::string told;
    for (const auto& piece : own | std::views::take(most)) told += "\n    " + title + piece;
    return told;
}

// There is one entry in sights for each line played, so the same index leads to the step of the
// road. A play that ended early has fewer.
struct Play {
    Texts failures{};
    std::vector<Sights> sights{};
};

/// They would float with the next ones, anywhere in the game, though he may have seen them.
static std::string waitingAwards() {
    const auto& awards = proxy<game::popups::AwardProxy>().awards;
    if (awards.empty()) return "";
    return "\n  " + toText(awards.size()) + " rewards still wait to float, the first is " + awards[0].name;
}

/// A window that is still open may show them itself.
static std::string forgottenAwards(const walk::Hand& hand) try {
    // A reference, so that the condition below sees the list shrink while the hand waits.
    const auto& awards = proxy<game::popups::AwardProxy>().awards;
    if (hand.await([&] { return awards.empty(); })) return "";
    hand.goHome();
    return waitingAwards();
} catch (const walk::Stuck& stuck) {
    return std::string("\n  ") + stuck.what();
}

/// Whoever gains nothing must not see what was gained the last time. Where an action brings something, two copies of
/// the game hear that it has brought nothing: one outright, the other by being told less, after prizes of the past.
class BadLuck {
public:
    void overhear(const std::string& action, std::string& reply);
    /// For a copy it is the last one. Returns what the copies have found.
    std::string endLine(const walk::Hand& hand, const std::string& trouble);

private:
    // The original keeps copy_ as well after it has read the report, so having one isn't enough.
    bool isCopy() const { return copy_ && copy_->isThis(); }

    std::set<std::string> tried_{};  // views and their actions
    std::optional<Copy> copy_{};
    std::string found_{};
};

// The original stops here until each copy has reported, and then goes on with the reply unchanged.
// A copy returns with the changed reply, plays the line to its end and leaves in endLine().
void BadLuck::overhear(const std::string& action, std::string& reply) {
    std::string nothing = reply;
    if (isCopy() || !walk::bringNothing(nothing)) return;
    // An action is tried once in each view, over all roads that share this object.
    if (!tried_.insert(std::string(walk::topView()) + " " + action).second) return;
    Sights seen[2];
    for (const bool isOutright : {true, false}) {
        if (copy_.emplace().isThis()) {
            reply = nothing;
            if (!isOutright) walk::Otherwise().retell(action, reply);
            return;
        }
        // Index 1 is the copy that was told outright, index 0 the one that was told less. Both
        // start from the same moment, as the original hasn't moved between them. A crash becomes a
        // sight of its own, and so a difference.
        seen[isOutright] = sightsOf(copy_->report().value_or("the game crashes or hangs, see above"));
    }
    if (seen[0] == seen[1]) return;
    found_ += "\n  when " + action +
              " brings nothing and the server leaves that out:" + onlyIn(seen[1], seen[0], "no longer") +
              onlyIn(seen[0], seen[1], "but");
}

std::string BadLuck::endLine(const walk::Hand& hand, const std::string& trouble) {
    if (!isCopy()) return std::exchange(found_, "");
    // The screen is told twice, at once and after the wait, so that a difference that shows only
    // briefly is reported as well.
    const std::string first = trouble + walk::Sight().tell();
    hand.wait(2);  // what is opened slowly
    copy_->end(first + walk::Sight().tell());
}

// Who takes part in a play, apart from the walk itself. Those left null are skipped.
struct Manner {
    walk::Otherwise* voice = nullptr;  // of the server
    const Play* earlier = nullptr;     // this one ends as soon as it differs
    BadLuck* luck = nullptr;
    Freshness* freshness = nullptr;
    Prepare prepare = [](auto&) {};
};

/// What he only misses does not stop him, so that one run tells of several faults.
static Play playRoad(const Road& road, const Watcher& watch, const Manner& manner = {}) {
    constexpr int mostMisses = 3;
    Play play;
    Client client(road.start);
    manner.prepare(client);
    client.console.shoot = [&](const std::string& name) { watch(client, name); };
    std::string waiting;  // from before the next ones come
    // Runs while an answer is on its way to the game. The body is handed on by reference, so what
    // luck or voice writes into it replaces what the server said. Actions that begin with "/" are
    // left as they are.
    client.console.overhear = [&](const std::string& action, engine::HttpAnswer& answer) {
        if (action.starts_with("/")) return;
        if (answer.body.find("msgwin") != std::string::npos) waiting += waitingAwards();
        if (manner.luck) manner.luck->overhear(action, answer.body);
        if (manner.voice) manner.voice->retell(action, answer.body);
        if (manner.freshness) manner.freshness->overhear(action);
    };
    Eye eye;
    for (int misses = 0; const auto& [place, line] : road.steps) {
        std::string trouble;
        if (manner.freshness) manner.freshness->beginLine();
        try {
            client.console.play(line);
        } catch (const walk::Stuck& stuck) {
            trouble = std::string("\n  ") + stuck.what();
            // Two failed "sees" let the road go on and the third ends it; any other line that gets
            // stuck counts as three and ends it at once, as later lines build on it.
            misses += walk::Line(line).take("sees") ? 1 : mostMisses;
        }
        // Trouble at "shop.walk:12" asks for a picture named "stuck12". An empty name leaves it to
        // the watcher whether the view deserves one.
        watch(client, trouble.empty() ? "" : "stuck" + place.substr(place.rfind(':') + 1));
        client.inspect();
        missSounds();
        for (const auto& complaint : client.complaints()) trouble += "\n  complaint: " + complaint;
        trouble += std::exchange(waiting, "");
        // A copy made during this line ends in here and doesn't return, so nothing below is done
        // twice.
        if (manner.luck) trouble += manner.luck->endLine(client.console.hand, trouble);
        if (manner.freshness) trouble += manner.freshness->endLine(client, place, line);
        if (!trouble.empty()) play.failures.push_back(place + ": " + line + trouble);
        if (!eye.look()) play.failures.push_back(place + ": what has changed is not all that looks different");
        // The trouble is among the sights, so a complaint that comes in only one of two plays
        // counts as a difference.
        play.sights.push_back(sightsOf(walk::Sight().tell() + trouble));
        // The earlier play must have reached this line. playBothWays() sees to that: it repeats
        // only roads without failures, and those were played to the end.
        const bool isOther = manner.earlier && play.sights.back() != manner.earlier->sights[play.sights.size() - 1];
        if (misses >= mostMisses || isOther) return play;
    }
    const std::string forgotten = forgottenAwards(client.console.hand);
    // Going home may bring an answer from the server, too. A copy made then has to end here, or it
    // would go on with the roads and tests that follow.
    if (manner.luck) manner.luck->endLine(client.console.hand, "");
    if (!forgotten.empty()) {
        play.failures.push_back((road.steps.empty() ? "" : road.steps.back().place) + forgotten);
        if (!road.steps.empty()) play.sights.back().insert(forgotten);
    }
    return play;
}

Texts playStraight(const std::vector<Road>& roads, const Watcher& watch) {
    Texts failures;
    for (const Road& road : roads) std::ranges::copy(playRoad(road, watch).failures, std::back_inserter(failures));
    return failures;
}

// ---- otherwise

static void ignore(Client&, const std::string&) {}

/// The first that makes the difference, found by halving what is said otherwise.
static std::string blame(const Road& road, const Play& straight, const Texts& said, const Prepare& prepare) {
    // The first `same` changes leave the sights as they were, the first `differs` alter them; each
    // round plays the road anew with half of what lies between. Of 8 changes with the 6th to
    // blame, it tries 4, 6 and 5, and said[5] is named.
    std::size_t same = 0, differs = said.size();
    while (differs - same > 1) {
        const std::size_t middle = (same + differs) / 2;
        walk::Otherwise voice;
        voice.allowed.emplace(said.begin(), said.begin() + static_cast<std::ptrdiff_t>(middle));
        const Play play = playRoad(road, ignore, {.voice = &voice, .earlier = &straight, .prepare = prepare});
        (play.sights.back() == straight.sights[play.sights.size() - 1] ? same : differs) = middle;
    }
    // If nothing was said otherwise and the sights still differ, no change of words can be the
    // reason.
    return said.empty() ? "chance" : said[differs - 1];
}

Texts playBothWays(const std::vector<Road>& roads, const Prepare& prepare) {
    Texts failures;
    // One for all roads, so that no action is tried twice in the same view, while freshness begins
    // anew with each road.
    BadLuck luck;
    for (const Road& road : roads) {
        Freshness freshness;
        const Play straight = playRoad(road, ignore, {.luck = &luck, .freshness = &freshness, .prepare = prepare});
        std::ranges::copy(straight.failures, std::back_inserter(failures));
        // A road with failures may have ended early, and would give the second play nothing to
        // compare its later lines with.
        if (road.steps.empty() || !straight.failures.empty()) continue;
        walk::Otherwise voice;
        const Play other = playRoad(road, ignore, {.voice = &voice, .earlier = &straight, .prepare = prepare});
        // The second play ends at its first difference, so comparing the last line that it reached
        // is enough.
        const std::size_t last = other.sights.size() - 1;
        const Sights &before = straight.sights[last], &now = other.sights[last];
        if (before == now) continue;
        const auto& [place, line] = road.steps[last];
        failures.push_back(place + ": " + line +
                           "\n  the same, said otherwise: " + blame(road, straight, voice.said, prepare) +
                           onlyIn(before, now, "no longer") + onlyIn(now, before, "but"));
    }
    return failures;
}

// ---- the tests

namespace {

// Lets a function serve as a test, since GoogleTest wants an object with a TestBody().
struct Played : testing::Test {
    explicit Played(std::function<void()> body) : body(std::move(body)) {}
    void TestBody() override { body(); }
    std::function<void()> body;
};

void addTest(const char* suite, const std::string& name, const std::function<void()>& body) {
    // The factory keeps its own copy of the body, for it is called only when the test runs.
    // GoogleTest deletes the object afterwards.
    testing::RegisterTest(suite, name.c_str(), nullptr, nullptr, __FILE__, __LINE__,
                          [body] { return new Played(body); });
}

std::map<std::string, std::filesystem::path> walkFiles() {
    // With an error code, a missing folder gives no files instead of an exception, which would end
    // the program before main().
    std::error_code elsewhere;
    std::map<std::string, std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator("tests/walks", elsewhere))
        if (entry.path().extension() == ".walk") files[entry.path().stem()] = entry.path();
    return files;
}

std::vector<Road> roadsIn(const std::filesystem::path& file) {
    std::ifstream text(file);
    return readWalk(text, file);
}

/// tools/pictures asks for its own suite by naming a folder.
bool addWalks() {
    addWalkTests("Walk", [](const auto& roads) { return playBothWays(roads); });
    addWalkTests("WalkSpoiled", [](const auto& roads) { return playSpoiled(roads); });
    if (!std::getenv("VELK_PICTURES")) return true;
    std::map<std::string, std::vector<Road>> features;
    // The name up to the first '_' is the feature: "shop_buy.walk" and "shop.walk" both add their
    // roads to "shop".
    for (const auto& [name, file] : walkFiles())
        std::ranges::copy(roadsIn(file), std::back_inserter(features[name.substr(0, name.find('_'))]));
    std::istringstream asked(std::getenv("VELK_FEATURES") ?: "");
    for (std::string name; asked >> name;)  // also a walk that somebody has just written
        if (name.ends_with(".walk")) features[std::filesystem::path(name).stem()] = roadsIn(name);
    // Unset variables were ruled out above; a path can't be made from a null pointer.
    const std::filesystem::path folder = std::getenv("VELK_PICTURES");
    for (const auto& [name, roads] : features) {
        const std::filesystem::path own = folder / name;
        // The roads are copied into each test, because `features` is gone by the time they run.
        addTest("Pictures", name, [roads = roads, own] { takePictures(roads, own); });
        addTest("Empty", name, [roads = roads, own] { takeExtremePictures(roads, own, Extreme::empty); });
        addTest("Overfull", name, [roads = roads, own] { takeExtremePictures(roads, own, Extreme::overfull); });
        addTest("Strips", name,
                [roads = roads, own] { takeStrips(roads, own, std::stoi(std::getenv("EVERY") ?: "3")); });
    }
    // Registered last, as it reads the files that the suites above write; GoogleTest runs suites
    // in the order of registration unless told to shuffle them.
    addTest("Unpictured", "Views", [folder] { nameViewsWithoutPicture(folder, std::getenv("VELK_FEATURES") ?: ""); });
    return true;
}

// The initializer is what calls addWalks(), early enough for GoogleTest, which must know its tests
// before it runs them.
[[maybe_unused]] const bool areAdded = addWalks();

}  // namespace

void addWalkTests(const char* suite, const std::function<Texts(const std::vector<Road>&)>& play) {
    // The file is read when its test runs, not here. Each text that play returns becomes a failure
    // of its own, and none of them stops the test.
    for (const auto& [name, file] : walkFiles())
        addTest(suite, name, [file = file, play] {
            for (const auto& failure : play(roadsIn(file))) ADD_FAILURE() << failure;
        });
}
