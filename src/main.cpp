// velk: the arguments, then the game, a step every sixtieth of a second.
#include <chrono>
#include <iostream>
#include "packages.h"
#include "sornmvc/config.h"
#include "start/arguments.h"

namespace {

struct Options {
    std::string writable = "build/velk";
    std::vector<std::pair<std::string, std::string>> settings;
};

std::vector<Argument> argumentsOf(Options& options) {
    const auto set = [&options](const std::string& name) {
        return [&options, name](const std::string& value) { options.settings.emplace_back(name, value); };
    };
    return {
        {"--server", "URL", "where all servers are", set("server")},
        {"--writable", "DIR", "where the game keeps its notes",
         [&](const std::string& value) { options.writable = value; }},
        {"--set", "NAME=VALUE", "one of the settings in muta/settings",
         [&](const std::string& value) {
             const auto equals = std::min(value.find('='), value.size());
             options.settings.emplace_back(value.substr(0, equals), value.substr(std::min(equals + 1, value.size())));
         }},
    };
}

}  // namespace

int main(int count, char** words) {
    Options options;
    if (!readArguments(argumentsOf(options), {words + 1, words + count})) return 2;
    Process process(gameSettings("velk", options.writable));
    for (const auto& [name, value] : options.settings) overrideSetting(name, value);
    GameCore game(allPackages());
    game.init();
    game.getServer();
    while (!process.isOver) process.loop.step();
    return 0;
}
