// From the first line of main to the title screen.
#pragma once
#include <span>
#include "engine/folders.h"
#include "sornmvc/package.h"
#include "sornmvc/process.h"

/// A feature or a service of the client. One without an `init` is named in the log and skipped.
struct PackageEntry {
    std::string_view path;
    void (*init)(Package& package) = nullptr;
};

/// Where files are looked for: each packaged folder after its twin in the overlay, which updates fill. The pictures
/// that the build has painted come last, so a file of the same name replaces them.
std::vector<engine::Files::Path> searchOrder(const engine::Files::Path& packaged, const engine::Files::Path& writable,
                                             const engine::Files::Path& painted);

/// What the 2D layer has to know of the game. Without a title it runs without a window and keeps nothing.
engine::Settings gameSettings(const std::string& title = "", const engine::Files::Path& writable = {},
                              const engine::Files::Path& painted = "build/painted",
                              const engine::Files::Path& packaged = engine::packagedFolder());

/// What nobody foresaw: printed every time, and posted unless it was the last one posted, too, or the eleventh within a
/// minute.
void reportError(const std::string& error);

/// The running game. It begins again at each restart, in the same process.
class GameCore {
public:
    explicit GameCore(std::span<const PackageEntry> packages);
    void init();       // a fresh session with all packages
    void getServer();  // ends in the title screen

private:
    const std::span<const PackageEntry> packages_;
    std::unique_ptr<Session> session_;
};
