/*
 * Finds settings by name and fills in the server where an address asks for it. The packaged file
 * is read when Settings is built, and overrides are kept beside it, so neither replaces the other.
 * Both it and Config are reached through lasting.
 */
#include "sornmvc/config.h"
#include <cstdlib>
#include <sstream>
#include "sornmvc/process.h"
#include "sornmvc/text.h"

Config& config() { return lasting<Config>(); }

std::int64_t reviewSkin() {
    std::int64_t number = 0;
    fromText(config().checkSkin, number);
    return number;
}

namespace {

struct Settings {
    Settings();
    std::map<std::string, std::string, std::less<>> packaged, overriding;
};

Settings::Settings() {
    std::istringstream lines(process().files.read("muta/settings").value_or(""));
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        // Takes the first two words and ignores the others; a lone name is skipped, and of two
        // equal names the later one counts.
        std::string name, value;
        if (words >> name >> value && name[0] != '#') packaged[name] = value;
    }
}

// An override beats the environment, which beats the package. A variable that is set but empty
// still hides the packaged value.
std::string plainSetting(const std::string& name) {
    const auto& [packaged, overriding] = lasting<Settings>();
    if (const auto found = overriding.find(name); found != overriding.end()) return found->second;
    if (const char* value = std::getenv(("VELK_" + name).c_str())) return value;
    const auto found = packaged.find(name);
    return found == packaged.end() ? "" : found->second;
}

}  // namespace

std::string setting(std::string_view name) { return onServer(plainSetting(std::string(name))); }

std::string onServer(std::string address) {
    constexpr std::string_view server = "$server";
    // Asks plainSetting, as setting would come back here. With the server S, "$server/list"
    // becomes "S/list".
    return address.starts_with(server) ? address.replace(0, server.size(), plainSetting("server")) : address;
}

std::optional<std::string> firstWord(std::string_view file) {
    std::istringstream words(process().files.read(file).value_or(""));
    std::string word;
    return words >> word ? std::optional(word) : std::nullopt;
}

double patience() {
    double seconds = 30;
    fromText(setting("patience"), seconds);
    return seconds;
}

void overrideSetting(std::string_view name, std::string_view value) {
    lasting<Settings>().overriding[std::string(name)] = value;
}
