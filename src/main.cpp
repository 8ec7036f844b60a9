// velk: reads the arguments, starts the game and keeps it running.
#include <csignal>
#include <filesystem>
#include <iostream>
#include "gameui/preview.h"
#include "packages.h"
#include "sornmvc/config.h"
#include "sornmvc/console.h"
#include "start/arguments.h"

namespace {

struct Options {
    bool headless = false;
    std::string writable = "build/notes", shot, preview;
    std::vector<std::string> lines;  // for the console, once the title screen stands
    std::vector<std::pair<std::string, std::string>> settings;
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
        {"--do", "LINE", "a line for the console, also more than one",
         [&](const auto& line) { options.lines.push_back(line); }},
        {"--preview", "LAYOUT", "shows a layout and the names of its nodes in place of the game",
         [&](const auto& layout) { options.preview = layout; }},
        {"--shot", "FILE", "writes a picture of the screen and ends", [&](const auto& file) { options.shot = file; }},
    };
}

/// As many steps as it takes until the screen stands still and the servers have answered.
void settle(Process& process) {
    for (int tenths = 0; tenths < 30; ++tenths) {
        static_cast<engine::Network&>(*process.http).wait(0.1);
        for (int step = 0; step < 6; ++step) process.loop.step();
    }
}

}  // namespace

int main(int count, char** words) {
    Options options;
    if (!readArguments(argumentsOf(options), {words + 1, words + count})) return 2;
    const bool hasWindow = !options.headless && options.shot.empty();
    const auto painted = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "painted";
    Process process(gameSettings(hasWindow ? "velk" : "", options.writable, painted));
    for (const auto& [name, value] : options.settings) overrideSetting(name, value);
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, SIG_DFL);  // only the window's own button asks first

    GameCore game(allPackages());
    game.init();
    if (options.preview.empty()) game.getServer();
    else session().event([&] { previewLayout(options.preview); });
    if (isDev) process.loop.at(engine::Stage::input, [] { proxy<Console>().read(); });
    if (options.shot.empty() && options.lines.empty()) {
        process.system.run();
        return 0;
    }
    settle(process);
    for (const auto& line : options.lines) proxy<Console>().run(line);
    settle(process);
    if (options.shot.empty()) process.system.run();
    else process.shot(options.shot, 750, 1336);
    return 0;
}
