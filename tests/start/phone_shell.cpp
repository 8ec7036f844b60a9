// A phone's shell in small. It links the client alone, so it sees that the game needs neither console nor stand-in
// server.
#include <gtest/gtest.h>
#include <fstream>
#include <sstream>
#include "drawer.h"
#include "sornmvc/app_active.h"
#include "velk.h"

namespace {

struct Sdk : NativeBridge {
    explicit Sdk(Texts& heard) : calls(heard) {}
    System system() const override { return System::android; }
    std::optional<std::string> call(const NativeCall& call) override {
        // Only the names are noted, not the arguments, so a test can compare the whole list.
        calls.push_back(call.className + "." + call.method);
        return "";
    }
    // Belongs to the test: the bridge itself is handed over to the game, and the list is how the
    // test still sees what was called.
    Texts& calls;
};

TEST(PhoneShell, TheClientAsksTheSdkToLogInAndHearsWhetherThePlayerLooks) {
    // SDL picks its drivers when it is initialised, so both variables have to be set before the
    // game exists.
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    const auto folder = std::filesystem::temp_directory_path() / ("velk_shell_" + toText(getpid()));
    create_directories(folder / "auc/Resources/res/muta");
    std::ofstream(folder / "auc/Resources/res/muta/gateway");  // an update without a gateway: the title comes at once
    {
        // Declared before the game, whose bridge refers to it, so that it is destroyed after the
        // game.
        Texts calls;
        Velk game({.title = "velk",
                   .packaged = ".",
                   .painted = "build/painted",
                   .writable = folder,
                   .keptMemory = 0,
                   .settings = {{"channel", "rovguv"}, {"server", "http://127.0.0.1:1"}},
                   .native = std::make_unique<Sdk>(calls),
                   .vault = std::make_unique<Drawer>()});
        game.start();
        EXPECT_EQ(calls, (Texts{"com/game/platform/PlatformRovguv.login"}));
        EXPECT_TRUE(process().secrets.lasting());
        EXPECT_TRUE(game.frame());
        process().store.set("soundType", "off");
        game.background();
        EXPECT_FALSE(proxy<AppActiveProxy>().isActive);
        std::ostringstream kept;  // the system may end the game now
        // Read while the game is still alive: the setting must have been written by background(),
        // not by some later tidying up.
        kept << std::ifstream(folder / "store.tsv").rdbuf();
        EXPECT_NE(kept.str().find("soundType\toff"), std::string::npos);
        game.foreground();
        EXPECT_TRUE(proxy<AppActiveProxy>().isActive);
        process().system.quit();
        EXPECT_FALSE(game.frame());
    }
    // Comes after the inner block, at whose end the game that uses this folder is destroyed.
    remove_all(folder);
}

TEST(PhoneShell, WhatGoesWrongBeforeTheStartIsReported) {
    Texts calls;
    Velk velk({.settings = {{"channel", "nonsense"}}, .native = std::make_unique<Sdk>(calls)});
    // Called before start() on purpose: neither this nor the start with an unusable channel may
    // throw out of the test or reach the SDK.
    velk.background();
    velk.start();
    EXPECT_TRUE(calls.empty());
}

}  // namespace
