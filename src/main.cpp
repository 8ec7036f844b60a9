// The desktop's shell: it reads the arguments and has a console and a server of its own.
#include <iostream>
#include "engine/folders.h"
#include "engine/log.h"
#include "gameui/preview.h"
#include "start/arguments.h"
#include "velk.h"
#include "walk/console.h"
#include "walk/shell.h"

namespace {

struct Options {
    bool headless = false;
    std::string writable, shot, preview, player;
    std::vector<std::string> lines;  // for the console, once the first screen stands
    decltype(Shell::settings) settings;
};

std::vector<Argument> argumentsOf(Options& options) {
    const auto set = [&options](const std::string& setting) {
        const auto equals = setting.find('=');
        if (equals == setting.npos) std::cerr << setting << " has no value and changes nothing.\n";
        else options.settings.emplace_back(setting.substr(0, equals), setting.substr(equals + 1));
    };
    return {
        {"--server", "URL", "where all servers are", [set](const auto& url) { set("server=" + url); }},
        {"--set", "NAME=VALUE", "replaces a setting of res/muta/settings", set},
        {"--writable", "DIR", "where the game keeps its notes", [&](const auto& folder) { options.writable = folder; }},
        {"--headless", "", "without a window", [&](const auto&) { options.headless = true; }},
        {"--player", "NAME",
         "veteran, newcomer or beginner: begins in his residence, with a stand-in server of its own",
         [&](const auto& name) { options.player = name; }},
        {"--do", "LINE", "a line for the console, also more than one",
         [&](const auto& line) { options.lines.push_back(line); }},
        {"--preview", "LAYOUT", "shows a layout and the names of its nodes in place of the game",
         [&](const auto& layout) { options.preview = layout; }},
        {"--shot", "FILE", "writes a picture of the screen and ends", [&](const auto& file) { options.shot = file; }},
    };
}

/// Behind a window time passes as it does for a player. Without one it flies, and stops while a server is at work.
void pass(int steps) {
    const auto& clock = process().clock;
    if (!process().headless)
        return process().system.run([&, end = clock.step() + steps] { return clock.step() >= end; });
    auto* const network = dynamic_cast<engine::Network*>(process().http.get());
    for (; steps > 0; --steps) {
        for (; network && network->isBusy(); network->receive()) network->wait(0.1);
        process().loop.step();
    }
}

/// Each once: the log says no line twice.
void tellMissingPictures() {
    for (const auto& fault : walk::Sight().missingPictures()) engine::log(fault);
}

/// False if the player is stuck.
bool play(walk::Console& console, const std::string& line) {
    try {
        console.play(line);
        return true;
    } catch (const walk::Stuck& stuck) {
        std::cerr << line << ": " << stuck.what() << '\n';
        return false;
    }
}

}  // namespace

/// Desktops bring libraries that never free all they take. For leaks of ours there are the tests.
extern "C" const char* sanitizerOptions() asm("__asan_default_options");
const char* sanitizerOptions() { return "detect_leaks=0"; }

int main(int count, char** words) {
    Options options;
    if (!readArguments(argumentsOf(options), {words + 1, words + count})) return 2;
    const bool hasWindow = !options.headless && options.shot.empty();
    if (options.writable.empty())  // a game with a server of its own leaves the player's notes alone
        options.writable = options.player.empty() ? engine::notesFolder("velk") : engine::programFolder() / "notes";
    server::StandIn standIn;
    standIn.log = sornPrint;
    walk::Console console;
    console.hand.pass = pass;
    Velk velk({.title = hasWindow ? "velk" : "", .writable = options.writable, .settings = options.settings});
    process().loop.event(channels::playSdk);
    if (!options.player.empty()) console.connect(standIn);

    bool isWell = true;
    if (!options.preview.empty()) {
        velk.start([&] { previewLayout(options.preview); });
    } else if (!options.player.empty()) {
        velk.start([] {});
        isWell = play(console, "start " + options.player);
    } else {
        velk.start();
    }

    if (!options.shot.empty() || !options.lines.empty()) console.hand.wait(1);  // until the first screen stands
    for (const auto& line : options.lines) isWell &= play(console, line);
    if (!options.shot.empty()) {
        process().shot(options.shot, 750, 1336);
        return isWell ? 0 : 1;
    }
    engine::Timers watch(process().clock);
    if (isDev) watch.every(1, tellMissingPictures);
    const bool listens = isDev || !hasWindow || !options.player.empty();
    for (walk::Typed typed; velk.frame();) {
        if (!listens) continue;
        if (typed.hasLine()) isWell &= play(console, typed.take());
        else if (!hasWindow && typed.isOver()) break;
    }
    return isWell ? 0 : 1;
}
