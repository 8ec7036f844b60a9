// The game as a library: what a shell brings and what it calls. docs/phone.md says more.
#pragma once
#include <optional>
#include "engine/folders.h"
#include "platform/native.h"
#include "start/startup.h"

/// What the game needs of a phone or a desktop. All that is left out is as on a desktop.
struct Shell {
    std::string title{};  // of the window; without one nothing is opened, heard or kept on the device
    std::filesystem::path packaged = engine::packagedFolder();            // the one that has res/
    std::filesystem::path painted = engine::programFolder() / "painted";  // what the build has made of art/
    std::filesystem::path writable{};                                     // the player's notes
    std::string certificates{};                      // the file by which servers are believed; empty: the system's
    int keptMemory = engine::Settings().keptMemory;  // megabytes that stay with the game when they are free
    std::vector<std::pair<std::string, std::string>> settings{};  // in place of those of res/muta/settings

    std::unique_ptr<NativeBridge> native{};  // the way to the channel's SDK; without one it has none
    std::unique_ptr<engine::Vault> vault{};  // for accounts and passwords
};

/// One a process. It is called on one thread only, and so are the callbacks that the bridge gets.
class Velk {
public:
    explicit Velk(Shell shell);

    void start(const std::function<void()>& first = nullptr);  // the title screen, unless another shall be the first
    bool frame();                                              // time after time; false: the game is over
    void background();                                         // the player has gone
    void foreground();                                         // and is back

private:
    Process process_;
    std::optional<GameCore> core_;
};
