/*
 * Sets the client up, from the file folders and settings to a running session, and reports errors
 * on the way. The constructor of `GameCore` makes a first session and loads texts and settings;
 * `init` then replaces that session, wires the server calls to `HttpNet` and runs the packages,
 * and `getServer` follows. `reportError` is handed to the engine through `gameSettings` and asks
 * `Reports`, which limits what is posted.
 */
#include "start/startup.h"
#include <algorithm>
#include <chrono>
#include <cmath>
#include "conf/conf.h"
#include "engine/codec.h"
#include "engine/log.h"
#include "engine/reach.h"
#include "engine/text.h"
#include "gameui/colours.h"
#include "platform/platform.h"
#include "platform/server_info.h"
#include "sornmvc/config.h"
#include "sornmvc/format.h"
#include "sornmvc/numbers.h"
#include "sornmvc/stage.h"
#include "start/http_net.h"
#include "start/window.h"

std::vector<engine::Files::Path> searchOrder(const engine::Files::Path& packaged, const engine::Files::Path& writable,
                                             const engine::Files::Path& painted) {
    const auto overlay = writable / "auc/Resources";
    std::vector<engine::Files::Path> folders;
    for (const char* folder : {"skin", "src", "res", "stu", "frame"}) {
        // The folder's name weighs more than the overlay: a packaged file in `skin` comes before
        // an updated one of the same name in `src`.
        folders.push_back(overlay / folder);
        folders.push_back(packaged / folder);
    }
    folders.push_back(overlay);
    folders.push_back(painted);
    return folders;
}

engine::Settings gameSettings(const std::string& title, const engine::Files::Path& writable,
                              const engine::Files::Path& painted, const engine::Files::Path& packaged) {
    constexpr engine::Colour gold{255, 222, 110}, red{255, 84, 60}, dark{96, 40, 8};
    decltype(engine::Settings::colours) byName;
    for (const auto& known : colours) byName.emplace(known.name, known.colour);
    return {.title = title,
            .files{searchOrder(packaged, writable, painted), writable},
            .font = "assetsRes/xtzt.ttf",
            .styles{{"fonts/yellow.fnt", {44, gold, {dark, 3}}},
                    {"fonts/yellow2.fnt", {36, gold, {dark, 3}}},
                    {"fonts/hurtFnt.fnt", {44, red, {dark, 3}}}},
            .colours = byName,
            .animations{"armature"},
            .onError = reportError};
}

// ---- errors

namespace {
/// A fault that comes back in each step must not bury the log.
struct Reports {
    // True means that the caller shall post, and only then is the error remembered. So A, B, A are
    // posted three times, while a second A right after the first isn't, however much later it
    // comes. One refused for lack of room may still be posted later.
    bool take(const std::string& error) {
        constexpr std::size_t most = 10;
        constexpr std::int64_t minute = 60 * engine::stepsPerSecond;
        const auto now = process().clock.step();
        // Posts that are a minute old make room again, so the list never holds more than ten.
        std::erase_if(posted, [now](std::int64_t step) { return now - step >= minute; });
        if (error == last || posted.size() >= most) return false;
        last = error;
        posted.push_back(now);
        return true;
    }
    std::string last;
    std::vector<std::int64_t> posted;  // in these steps
};
}  // namespace

/// None when the package names a channel that this build cannot serve: that, too, has to be reported.
static std::string edition() {
    try {
        return platform().platformType;
    } catch (const std::exception&) {
        return "";
    }
}

void reportError(const std::string& error) {
    sornPrint(error);
    if (!lasting<Reports>().take(error)) return;
    const std::string report = "UID:" + serverinfo().uid + "=====platformType:" + edition() +
                               "=====DATE:" + timeStamp(process().clock.second()) + "=====ERROR:" + error;
    const std::string address = setting("errorLog") + "?frontString=" + engine::percentEncode(cs::Value(report).json);
    // Nothing happens on a failed post: reporting that in its turn could go round in circles.
    process().http->send({.address = address, .method = "POST", .patience = patience()}, [](const auto& answer) {
        if (answer.status == 200) sornPrint("保存成功");
    });
}

// ---- the start

/// The digits of the time from the last to the seventh.
static std::uint64_t freshSeed() {
    // The last digits change fastest, so they lead: 1712345678 gives 8765432, and one second later
    // it is 9765432.
    std::string digits = toText(process().clock.second());
    std::ranges::reverse(digits);
    std::uint64_t seed = 0;
    fromText(digits.substr(0, 7), seed);
    return seed;
}

/// Some texts are worked out: lang("time", 61).
static void addGameLang() {
    // Wraps a formatter of numbers as a text function: it takes the first argument, and 0 when
    // there is none.
    const auto with = [](auto format) {
        return [format](const Texts& arguments) {
            double value = 0;
            if (!arguments.empty()) fromText(arguments[0], value);
            return format(value);
        };
    };
    // The same for formatters that want whole seconds.
    const auto date = [&with](auto format) {
        return with([format](double second) { return format(wholeOf(second)); });
    };
    for (const char* language : {"zh-cn", "zh-tw", "zh-rb", "en-ww"})
        addTexts({{"time", with(timeFormatNumber)},
                  {"timeStamp", date(timeStamp)},
                  {"timeYMD", date(timeYMD)},
                  {"parseNum", with(parseNum)},
                  {"dateDiff", date(dateDiff)},
                  {"speTimeDiff", date(speTimeDiff)}},
                 language);
}

/// In development builds a corner of the window says how many of the 60 steps a second this machine manages.
static void showFrameRate() {
    if (!isDev || process().headless) return;
    using Time = std::chrono::steady_clock;
    const engine::Node rate = stage().super.add(engine::label("", 20, {255, 255, 255})).anchor(0, 0).place(8, 8);
    rate.onStep([rate, steps = 0, since = Time::now()]() mutable {
        if (++steps < 60) return;
        // 60 steps in 1.5 seconds show as 40. Time and count begin anew here, so each number
        // covers only the last 60 steps.
        const std::chrono::duration<double> passed = Time::now() - std::exchange(since, Time::now());
        rate.text(toText(std::round(std::exchange(steps, 0) / passed.count())));
    });
}

/// In development builds the console says what each touch has reached: not all that answers raises an event.
static void tellTouches() {
    if (!isDev) return;
    stage().super.add(engine::group()).onAnyTouch([](const engine::Touch& touch) {
        engine::Node reached = engine::reachedAt(touch.stage);
        // Kept before the climb to a named parent, which may leave the control that was touched.
        const std::string layout = reached.madeFrom();
        while (reached && reached.name().empty()) reached = reached.parent();
        if (touch.phase == engine::Touch::Phase::began)
            sornPrint("a touch on " + (layout.empty() ? "no control" : reached.name() + " of " + layout));
        // It only watches, so it lets the touch pass.
        return engine::Answer::pass;
    });
}

GameCore::GameCore(std::span<const PackageEntry> packages)
    : packages_(packages), session_(std::make_unique<Session>()) {  // for what goes wrong before the start
    addGameLang();
    loadTexts();
    // The setting switches development on, but a 1 in `muta/getDis` overrules it. This has to be
    // settled before `init`, whose helpers for the frame rate and the touches look at it.
    isDev = setting("isDev") == "1" && firstWord("muta/getDis") != "1";
    if (isDev) engine::hearNags();
    connectWindow();
}

void GameCore::init() {
    // Without this line the new session would be built while the old one still stood.
    session_ = nullptr;  // first the old one ends
    session_ = std::make_unique<Session>();
    session_->begin = [this] {
        init();
        getServer();
    };
    auto& net = proxy<HttpNet>();
    // Set before the packages run, so that an `init` which asks the server already finds the line.
    proxy<cs::Server>().post = [&net](const auto&... question) { net.play(question...); };
    Package package;
    for (const auto& [path, init] : packages_) {
        if (init) session_->event([&] { init(package); });  // one that fails leaves the others their place
        else sornPrint("=======不存在文件:" + std::string(path));
    }
    // Drawn from the clock in each `init`, so a restart gets a seed of its own.
    process().random.seed(freshSeed());
    showFrameRate();
    tellTouches();
}

void GameCore::getServer() {
    process().loop.event([] { platform().getServer(); });
}
