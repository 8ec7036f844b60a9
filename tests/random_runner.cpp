/*
 * Plays roads and lets copies of the process go on from them at random. Host walks each road once;
 * before a line that shows a new view, or at the place asked for, it forks one copy per seed. In
 * the copy, Game spoils replies, makes moves and writes a diary to a file in memory, so a crash
 * costs neither the diary nor the host's state. The host waits for the copy, reads diary and
 * output, and turns faults or a bad end into a failure with the last moves. The same seed and
 * place give the same dice.
 */
#include "random_runner.h"
#include <sys/mman.h>
#include <sys/time.h>
#include <sys/wait.h>
#include <unistd.h>
#include <csignal>
#include <fstream>
#include <iostream>
#include <sstream>
#include "engine/codec.h"
#include "engine/log.h"
#include "platform/server_info.h"
#include "walk/mischief.h"
#include "walk/random_player.h"

// Weak, so that it links without a sanitizer, too; the address is then null and must be tested
// before the call.
extern "C" [[gnu::weak]] void __sanitizer_print_stack_trace();  // NOLINT

namespace {

using Path = std::filesystem::path;
using Steps = std::span<const Road::Step>;

// A file that can't be opened gives an empty text.
std::string contentOf(const Path& file) {
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

/// A file in memory. What a copy of the process has written there is still there when the copy has crashed.
struct Sheet {
    Sheet() = default;
    // A second owner would close the same descriptor again.
    Sheet(const Sheet&) = delete;
    ~Sheet() { close(file); }
    void add(std::string_view kind, std::string text) const {
        // One entry is one line. Line breaks travel as "\r", and Host::count turns them back.
        // dprintf has no buffer of its own, so an entry survives a crash right after it.
        std::ranges::replace(text, '\n', '\r');
        dprintf(file, "%s %s\n", std::string(kind).c_str(), text.c_str());
    }
    // Opening it by this path starts at the first byte; the descriptor shared with the copy stands
    // at the end of what was written.
    std::string read() const { return contentOf("/proc/self/fd/" + toText(file)); }

    const int file = memfd_create("sheet", 0);
};

// ---- one game, in a copy of the process

class Game {
public:
    Game(Client& client, const Sheet& diary, std::uint64_t seed);
    void play(Steps ahead, int moves);
    void lookForSecrets(const Sheet& output);

private:
    void overhear(const std::string& action, const std::string& reply, const std::string& harm);
    void spoilState();
    void follow(Steps steps);
    void watch(const std::function<void()>& move);
    void readNotes();

    Client& client_;
    const Sheet& diary_;
    walk::RandomPlayer player_{client_.console.hand};
    walk::Mischief* line_;
    std::string view_;
    std::set<std::string> secrets_, notes_;  // all that has ever stood in a saved file
};

// Puts a spoiling line between the game and its servers and listens to moves, replies, logs and
// errors. All dice come from the seed, so one more draw here changes what every seed plays.
Game::Game(Client& client, const Sheet& diary, std::uint64_t seed) : client_(client), diary_(diary) {
    auto line = std::make_unique<walk::Mischief>(std::move(process().http), client.game);
    line_ = line.get();
    // The new line already owns the old one. From here the process owns both, and line_ is valid
    // only as long as this stays in place.
    process().http = std::move(line);
    line_->tell = [this](const auto&... told) { overhear(told...); };
    player_.tell = [this](const std::string& move) { diary_.add("move", move); };
    player_.dice.seed(seed);
    line_->dice.seed(~seed);
    line_->percent = player_.dice.pick(std::array{0, 15, 30, 60});
    line_->saysItOtherwise = player_.dice.chance(50);

    const std::string password(walk::markedPassword);
    secrets_ = {password, engine::md5(password), std::string(walk::markedPhone), std::string(walk::markedCard)};
    secrets_.insert({serverinfo().token, serverinfo().pftoken.value_or("")});
    // Whether the line is honest is copied here, so percent must be drawn before. With 0 percent
    // no reply is to blame, and any complaint is a fault.
    const auto complain = [this, isHonest = line_->percent == 0](const std::string& line) {
        std::cout << line << std::endl;
        if (isHonest) diary_.add("fault", "a complaint, though no reply was spoiled: " + line);
    };
    engine::sendLogTo(complain, engine::Reader::strict);
    client.game.log = complain;  // the reports arrive there, too
    process().loop.onError = [this](const std::string& error) {
        diary_.add("fault", "an error: " + error);
        reportError(error);
    };
    client.console.shoot = [](const auto&) {};
    if (player_.dice.chance(20))
        for (const auto key : {"Z", "Z"}) process().system.press(key);  // the developers' log of the line
}

void Game::overhear(const std::string& action, const std::string& reply, const std::string& harm) {
    diary_.add("asked", action);
    if (!harm.empty()) diary_.add("harm", harm);
    constexpr std::string_view token = "token\":\"";
    // Also finds "pftoken", whose name ends alike. Each value runs to the next quote; in a reply
    // that is cut off, to its end.
    for (auto at = reply.find(token); at != reply.npos; at = reply.find(token, at)) {
        at += token.size();
        secrets_.insert(reply.substr(at, reply.find('"', at) - at));
    }
}

/// Most of what the screens show has come with the login, before this game began.
void Game::spoilState() {
    // Without a uid nobody has logged in, and there is no login reply to spoil.
    if (serverinfo().uid.empty()) return;
    std::string reply = client_.game.ask(serverinfo().uid, "guide.login");
    diary_.add("move", "relogin " + line_->spoilValues(reply));
    session().event([&] { newCS().moni(reply); });
}

void Game::play(Steps ahead, int moves) {
    if (line_->percent > 0 && player_.dice.chance(40)) watch([&] { spoilState(); });
    // At most the next eight lines of the walk, fewer if it ends sooner.
    if (player_.dice.chance(50)) follow(ahead.first(std::min<std::size_t>(ahead.size(), player_.dice.between(1, 8))));
    while (moves-- > 0) watch([&] { player_.move(); });
    if (player_.dice.chance(5)) watch([] { process().shot("/dev/null", 75, 134); });
    diary_.add("move", "home");
    line_->end();
    // In follow() getting stuck is no fault, as spoiled replies may block the way. Here it is one:
    // a player must be able to get home from any screen.
    try {
        watch([&] { client_.console.hand.goHome(); });
    } catch (const walk::Stuck& stuck) {
        diary_.add("fault", stuck.what());
    }
}

/// As far as the spoiled replies let him: so they also reach the screens that lie behind a long way.
void Game::follow(Steps steps) {
    // A line that can't be played soon is given up. The catch below lets the old patience come
    // back in either case.
    const double patience = std::exchange(client_.console.hand.patience, 1);
    try {
        for (const auto& step : steps) {
            // What the walk expects to see need not hold after spoiled replies.
            if (step.line.starts_with("sees")) continue;
            diary_.add("move", "walk " + step.line);
            watch([&] { client_.console.play(step.line); });
        }
    } catch (const walk::Stuck&) {
    }
    client_.console.hand.patience = patience;
}

void Game::watch(const std::function<void()>& move) {
    // Each move gets a fresh 20 seconds. Time spent asleep or waiting for other processes does not
    // count, so a busy machine does not fail a game. When they run out, SIGVTALRM calls giveUp.
    constexpr itimerval longest{.it_interval{}, .it_value{.tv_sec = 20, .tv_usec = 0}};  // of the processor's time
    setitimer(ITIMER_VIRTUAL, &longest, nullptr);
    isPrinting = true;  // whatever the gateway says
    move();
    if (std::exchange(view_, walk::topView()) != walk::topView()) diary_.add("view", view_);
    // After each move, because a later save may overwrite a secret that stood in a file for a
    // moment. The set keeps every content once.
    readNotes();
}

void Game::readNotes() {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(std::getenv("VELK_NOTES")))
        if (entry.is_regular_file()) notes_.insert(contentOf(entry.path()));
}

void Game::lookForSecrets(const Sheet& output) {
    client_.console.hand.wait(1.1);  // until the store has been written
    readNotes();
    const auto search = [&](const std::string& text, const std::string& where) {
        for (const std::string& secret : secrets_) {
            constexpr std::size_t shortest = 9, around = 60;  // a spoiled token is no secret
            // Short texts and the line's own odd values would turn up by chance and raise false
            // faults.
            const bool isOdd = secret.size() < shortest || std::ranges::count(walk::oddTexts(), secret) > 0;
            if (const auto at = text.find(secret); !isOdd && at != text.npos)
                diary_.add("fault", "a secret in " + where + ": " + text.substr(at - std::min(at, around), 2 * around));
        }
    };
    search(output.read(), "a log or a report");
    for (const std::string& note : notes_) search(note, "a saved file");
}

void giveUp(int) {
    // lastWords looks for "ERROR: ", and the exit code 1 makes the host count the game as failed.
    dprintf(STDERR_FILENO, "ERROR: the move does not end\n");
    if (__sanitizer_print_stack_trace) __sanitizer_print_stack_trace();
    _exit(1);
}

// ---- all games

class Host {
public:
    explicit Host(const RandomGames& games);
    ~Host();
    void play(const Road& road);
    RandomTally tally;

private:
    void playCopy(Client& client, const std::string& place, Steps ahead, std::int64_t seed);
    std::string count(const std::string& diary, std::deque<std::string>& lastMoves);
    void clearNotes() const;

    // Only a reference: the games must outlive the host.
    const RandomGames& games_;
    const Path notes_ = std::filesystem::temp_directory_path() / ("velk-notes-" + toText(getpid()));
    std::set<std::string> seen_;
};

// Set before any client exists; the copies inherit it, and readNotes relies on it.
Host::Host(const RandomGames& games) : games_(games) { setenv("VELK_NOTES", notes_.c_str(), 1); }

Host::~Host() {
    unsetenv("VELK_NOTES");
    std::filesystem::remove_all(notes_);
}

void Host::clearNotes() const {
    std::filesystem::remove_all(notes_);
    std::filesystem::create_directory(notes_);
}

/// The walk is played once. Wherever it shows something new, copies of the process play on at random.
void Host::play(const Road& road) {
    clearNotes();
    Client client(road.start);
    client.console.shoot = [](const auto&) {};
    for (Steps ahead = road.steps; !ahead.empty(); ahead = ahead.subspan(1)) {
        const auto& [place, line] = ahead[0];
        const std::string view(walk::topView());
        // The same view with an overlay counts as another one, marked "+". What one road has shown
        // is not new on the next.
        const bool isNew = seen_.insert(view + (walk::Sight().isOverlaid() ? "+" : "")).second;
        if (games_.place.empty() ? isNew || ahead.size() == road.steps.size() : games_.place == place) {
            tally.starts.insert(view);
            // The copies start before the line is played, and the host's own client stays where it
            // was for the next seed.
            for (auto seed = games_.firstSeed; seed <= games_.lastSeed; ++seed) playCopy(client, place, ahead, seed);
        }
        try {
            client.console.play(line);
        } catch (const walk::Stuck&) {  // the straight walk says why
        }
    }
    client.complaints();
}

/// From the first line that tells of the end of the process.
std::string lastWords(const std::string& output) {
    constexpr std::size_t longest = 3000, mostLines = 40, widest = 240;
    // "Not found" is the largest number, so the minimum is the earliest finding, or "not found" if
    // there is none. Then the last 3000 characters are taken.
    const auto finding = std::min({output.find("ERROR: "), output.find("runtime error: "), output.find("Assertion '")});
    const auto start = finding == output.npos ? output.size() - std::min(output.size(), longest) : finding;
    // Goes back to the start of that line. Without a line break before it, npos + 1 is 0, the
    // start of the text.
    std::istringstream lines(output.substr(output.rfind('\n', start) + 1));
    std::string words, line;
    for (std::size_t count = 0; count < mostLines && std::getline(lines, line);) {
        const bool isFrame = line.starts_with("    #"), isNamed = line.find(" in ") != line.npos;
        const std::string source = line.substr(line.rfind(' ') + 1);
        // Frames in headers or without a source file say little; they are left out and do not
        // count towards the 40 lines. A kept frame shrinks to "at" and its source.
        if (isFrame && isNamed && (source.find("/include/") != source.npos || source.ends_with(')'))) continue;
        words += (isFrame && isNamed ? "    at " + source : line.substr(0, widest)) + "\n";
        ++count;
    }
    return words;
}

void Host::playCopy(Client& client, const std::string& place, Steps ahead, std::int64_t seed) {
    const Sheet diary, output;
    // Whatever still sat in the buffers would be copied by the fork and written a second time.
    std::fflush(nullptr);
    const pid_t copy = fork();
    if (copy == 0) {
        for (const int stream : {STDOUT_FILENO, STDERR_FILENO}) dup2(output.file, stream);
        std::signal(SIGVTALRM, giveUp);
        // The place is part of the seed, so seed 1 plays differently at each line but repeats
        // there.
        Game game(client, diary, Key(place + " " + toText(seed)).hash);
        // After the game is set up, so that what it does is already listened to.
        games_.prepare(seed);
        game.play(ahead, games_.moves);
        game.lookForSecrets(output);
        // No destructor may run here: the host's would remove the folder of notes that the real
        // host still uses.
        _exit(0);
    }
    // Stays 1 if the fork fails, so a game that never ran is not taken for a good one.
    int status = 1;
    if (copy > 0) waitpid(copy, &status, 0);
    clearNotes();

    std::deque<std::string> lastMoves;
    std::string trouble = count(diary.read(), lastMoves);
    if (status != 0) trouble += "\n  the game ends: " + lastWords(output.read());
    if (trouble.empty()) return;
    // "tests/walks/mail.walk:12" becomes "mail:12", the form in which tools/random takes it again.
    const std::string again = Path(place).stem().string() + place.substr(place.rfind(':'));
    trouble = "tools/random " + toText(seed) + " " + again + trouble + "\n  after:";
    for (const std::string& move : lastMoves) trouble += "\n    " + move;
    tally.failures.push_back(trouble);
}

/// Returns the faults. The moves end at the first of them.
std::string Host::count(const std::string& diary, std::deque<std::string>& lastMoves) {
    constexpr std::size_t mostMoves = 40;
    std::string faults;
    std::istringstream lines(diary);
    ++tally.counts["game"];
    for (std::string kind, text; lines >> kind && std::getline(lines.ignore(), text);) {
        std::ranges::replace(text, '\r', '\n');
        // Counts by the first word: "walk shop" counts as "walk".
        if (kind == "move" || kind == "harm") ++tally.counts[text.substr(0, text.find_first_of(" :"))];
        if (kind == "view") tally.views.insert(text);
        if (kind == "asked") tally.actions.insert(text);
        if (kind == "fault") faults += "\n  " + text;
        // After the first fault the moves no longer matter, but tallies and further faults are
        // still gathered.
        if (!faults.empty()) continue;
        lastMoves.push_back(kind == "move" ? text : "  " + kind + " " + text);
        if (lastMoves.size() > mostMoves) lastMoves.pop_front();
    }
    return faults;
}

}  // namespace

RandomTally playAtRandom(const std::vector<Road>& roads, const RandomGames& games) {
    Host host(games);
    for (const Road& road : roads) host.play(road);
    return host.tally;
}
