// The packaged files and the gateway decide how a build behaves.
#include "platform/platform.h"
#include <fstream>
#include "client.h"
#include "game/baner/baner.h"
#include "platform/server_info.h"
#include "sornmvc/config.h"

namespace {

/// A package with files of the test's own.
struct Packaged : testing::Test {
    void write(const std::filesystem::path& file, const std::string& content) const {
        create_directories((folder / file).parent_path());
        // The stream is a temporary that closes at the end of the statement, so the content is on
        // disk before the next read.
        std::ofstream(folder / file) << content;
    }
    engine::Settings settings() const {
        return {.files{searchOrder(folder, folder / "writable", folder / "painted"), folder / "writable"}};
    }
    // Runs after each test. The tests of one process share the folder's name, so files left behind
    // would show up in the next one.
    void TearDown() override { remove_all(folder); }

    const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("velk_package_" + toText(getpid()));
};

TEST_F(Packaged, UpdatesAndSkinsReplaceFiles) {
    // Made before the files exist, so each read has to find what has been written since.
    const Process process(settings());
    // The places go from the weakest to the strongest. Earlier files stay where they are, so each
    // round proves that the new place wins over all those before it; a wrong order would give back
    // an older place's name.
    for (const char* place : {"painted", "writable/auc/Resources", "frame", "writable/auc/Resources/frame", "stu",
                              "writable/auc/Resources/stu", "res", "writable/auc/Resources/res", "src",
                              "writable/auc/Resources/src", "skin", "writable/auc/Resources/skin"}) {
        write(std::filesystem::path(place) / "a.txt", place);
        EXPECT_EQ(process.files.read("a.txt"), place);
    }
}

TEST_F(Packaged, NameTheChannelAndItsAdapter) {
    // Gives back either the prefix or the error's text, so that known and unknown channels can be
    // compared alike. Process and session are made after the file is written and end with the
    // call, so no channel sees the state of the one before.
    const auto adapterOf = [this](const std::string& channel) -> std::string {
        write("res/muta/OPChannel", channel);
        const Process process(settings());
        const Session session;
        try {
            return Platform().adapter->platformPrefix;
        } catch (const std::exception& error) {
            reportError(error.what());  // goes out although nobody knows the channel
            return error.what();
        }
    };
    write("res/channels/android.txt", "channel oppo");
    isPrinting = false;
    const std::string none = "muta/OPChannel: this build has no channel ";
    // Only the first word counts, without blanks and in small letters: "\t OPPO other" becomes
    // "oppo". "local" works although the list written above names only oppo, while "X" is looked
    // up as "x" and refused.
    EXPECT_EQ(adapterOf(" LOCAL\n"), "local");
    EXPECT_EQ(adapterOf("\t OPPO other"), "oppo");
    EXPECT_EQ(adapterOf("X"), none + "\"x\"");
    EXPECT_EQ(adapterOf(" "), none + "\"\"");
    // No file is not the same as a blank one: the blank was refused as channel "", but without the
    // file the build falls back to local.
    remove(folder / "res/muta/OPChannel");
    const Process process(settings());
    const Session session;
    EXPECT_EQ(Platform().adapter->platformPrefix + Platform().platformType, "locallocal");
    // The flag does not end with the process, so it has to be turned back for the tests that
    // follow.
    isPrinting = true;
}

// Starts the game with a gateway that answers the given settings. The client is a member and so
// exists before the constructor's body, which puts the settings in place before the wait lets the
// answer arrive. The destructor turns printing on again because the settings may have turned it
// off.
struct Gateway {
    explicit Gateway(const std::string& settings) {
        client.line->spoil = [settings](const auto& request, auto& answer) {
            if (request.address.ends_with("/gateway")) answer.body = settings;
        };
        client.wait(0.5);
    }
    ~Gateway() { isPrinting = true; }
    Client client{Client::Servers::standIn};
};

TEST(Gateway, WhatItLeavesOutHasADefault) {
    const Gateway gateway(R"({"haiWai":false,"other":null})");
    EXPECT_EQ(config().serverUrl, Config().serverUrl);
    const auto& settings = platform().settings;
    EXPECT_EQ(settings.cfgPriceAppstore, ChannelSettings().cfgPriceAppstore);
    // Three settings that each default to "0", joined into one text.
    EXPECT_EQ(settings.appPayState + config().checkSkin + settings.printDebug, "000");
    // A false and a null count like a name that is left out: all three read as empty.
    EXPECT_EQ(settings.haiWai + settings.other + config().appHide, "");
    EXPECT_FALSE(isPrinting);
}

TEST(Gateway, AStoresReviewSeesTheTitleScreen) {
    const Gateway gateway(R"({"checkSkin":"100","printDebug":1,"cfg":["a","b"]})");
    EXPECT_TRUE(game::baner::banerView.isShown());
    EXPECT_TRUE(proxy<game::baner::BanerProxy>().isListed);
    EXPECT_FALSE(isPrinting) << "a number turns nothing on";
    EXPECT_EQ(platform().settings.cfgPriceAppstore, (Texts{"a", "b"}));
}

TEST(Channel, ItsLoginOutlastsARestart) {
    Client client;
    channel().takeOwnAccount("lizhi", "token", "");
    serverinfo().uid = "1000001";
    session().event([] { session().restart(); });
    // One comparison for two facts: the account's name is still there after the restart, and the
    // uid is gone, or it would follow the name.
    EXPECT_EQ(channel().loginId() + serverinfo().uid, "lizhi");
    client.wait(0.5);
}

TEST(Channel, TheDefaultOneTakesNoPayments) {
    Client client;
    session().event([] { platform().pay({.id = "7", .money = 6, .diamond = 60}); });
    client.wait(0.5);
    EXPECT_TRUE(client.sees("此版本暂未开放充值"));
}

TEST(Native, CopiesButNotWhileDeveloping) {
    Client client;
    // Developing comes first, while the clipboard is still empty; after a real copy the empty text
    // could not be expected. The last round also leaves the flag off.
    for (const bool developing : {true, false}) {
        isDev = developing;
        session().event([] { platform().setClipText("大人"); });
        EXPECT_EQ(platform().getClipText(), developing ? "" : "大人");
        EXPECT_EQ(process().system.clipboard(), platform().getClipText());
        client.wait(0.2);
        EXPECT_EQ(client.sees("已复制"), !developing);
    }
}

TEST(Native, AFailedCallKeepsItsArgumentsToItself) {
    const Client client;
    try {
        platform().callNativeFunc({"Sdk", "login", NativeArguments{{"secret"}}, "(S)V"});
        FAIL();
    } catch (const std::runtime_error& error) {
        // The message holds the class and the method alone. Neither "secret" nor the signature may
        // appear in it, since error texts can end up in a report.
        EXPECT_STREQ(error.what(), "native call error:Sdk:login");
    }
}

TEST(ErrorReport, IsPostedUnlessItRepeatsTheLast) {
    Client client;
    isPrinting = false;
    // Four errors make three reports: the second equals the one just before it, while the last has
    // "C" in between and goes out again.
    for (const char* error : {"A & B", "A & B", "C", "A & B"}) reportError(error);
    client.wait(0.1);
    isPrinting = true;
    const std::string report = "a client reports \"UID:=====platformType:local=====DATE:" +
                               process().clock.format("%Y-%m-%d %H:%M:%S", 1800000000) + "=====ERROR:";
    EXPECT_EQ(client.complaints(), (Texts{report + "A & B\"", report + "C\"", report + "A & B\""}));
}

TEST(ErrorReport, TwoFaultsThatTakeTurnsDoNotFloodTheLog) {
    Client client;
    isPrinting = false;
    const auto reports = [&client] {
        // A and B alternate, so no error equals the one before and the check for repeats holds
        // nothing back. Of 600 errors only 10 may arrive.
        for (int step = 0; step < 600; ++step) reportError(step % 2 ? "A" : "B"), process().loop.step();
        return client.complaints().size();
    };
    EXPECT_EQ(reports(), 10U);
    client.wait(60);
    // After a minute another 10 get through, so the limit is renewed with time and does not
    // silence the client for good.
    EXPECT_EQ(reports(), 10U);
    isPrinting = true;
}

}  // namespace
