/*
 * Tries the clock of the session and the updater that brings files from one folder into another.
 * Each run of the updater ends in one of two callbacks, and both write into the same log. The four
 * runs share their folders, so each builds on what the earlier ones left.
 */
#include <unistd.h>
#include <fstream>
#include "client.h"
#include "unused/hotup.h"
#include "unused/line_time.h"
#include "unused/loading.h"

TEST(LineTime, CountsTheSecondsOfTheSession) {
    Client client;
    process().clock.pretend(1'700'000'000'000);
    auto& time = proxy<sornmvc::TimeProxy>();
    client.wait(3);
    // The three seconds waited are added to the 10 given; the line time is the pretended moment in
    // seconds plus the same three.
    EXPECT_EQ(time.getTime(10), 13);
    EXPECT_EQ(time.getLineTime(), 1'700'000'003);
}

TEST(HotUp, TellsWhetherEveryFileHasArrived) {
    const auto root = std::filesystem::temp_directory_path() / ("velk_update_" + toText(getpid()));
    const auto source = root / "source", target = root / "target";
    create_directories(source);
    std::ofstream(source / "new.txt") << "new";
    Client client;
    initLoading(client.package);
    std::string log;
    const auto run = [&] {
        FolderUpdater updater(root / "manifest", target);
        hotUp(
            updater, [&] { log += "none "; }, [&](bool whole) { log += whole ? "whole " : "broken "; });
    };
    run();
    EXPECT_EQ(client.complaints(), Texts{"本地代码列表文件不存在"});
    std::ofstream(root / "manifest") << source.string() << "\n1\n";
    // The 2 differs from the local 1, so there is something to fetch, but with "../escape.txt" in
    // the list the run ends as "broken".
    std::ofstream(source / "manifest") << "2\nnew.txt\n../escape.txt\n";
    run();
    EXPECT_EQ(client.complaints().size(), 1u);
    std::ofstream(source / "manifest") << "2\nnew.txt\n";
    run();
    // Nothing has changed since the whole update, so this run finds none.
    run();
    EXPECT_EQ(log, "none broken whole none ");
    EXPECT_EQ(proxy<LoadingProxy>().key, "new.txt");
    EXPECT_TRUE(exists(target / "new.txt"));
    remove_all(root);
}
