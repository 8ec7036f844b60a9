// The settings of this build, and what the gateway changes of them at each start.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// A setting as packaged in muta/settings, unless the command line or the environment says otherwise. Empty if nobody
/// has set it.
std::string setting(std::string_view name);
void overrideSetting(std::string_view name, std::string_view value);  // from the command line
double patience();                                                    // seconds that a server has for its answer
std::string onServer(std::string address);                            // a packaged address may begin with $server

/// Of a packaged file; none when it is missing or has no word.
std::optional<std::string> firstWord(std::string_view file);

struct Config {
    std::string serverUrl = setting("serverUrl");  // gives the list of game servers
    std::string phpUrl;                            // its scheme and host, up to the "/"; the title screen sets it
    bool fitIpx = false;                           // squeeze the stage on tall screens
    double fitIpxScale = 0.85;

    // The gateway's switches for the screens. Those for the channel stand in platform/settings.h.
    std::string appHide;    // "1": the store is reviewing, hide some entries
    std::string checkSkin;  // from 1 on: other layouts for the review; see reviewSkin
};

Config& config();
std::int64_t reviewSkin();  // checkSkin as a number; anything but a whole one counts as 0
