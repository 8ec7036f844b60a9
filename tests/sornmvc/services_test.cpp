#include <fstream>
#include "client.h"
#include "sornmvc/app_active.h"
#include "sornmvc/debug.h"
#include "sornmvc/hotup.h"
#include "sornmvc/line_time.h"
#include "sornmvc/loading.h"
#include "sornmvc/popup.h"

TEST(Popup, WaitingIsToldWhenItChanges) {
    Client client;
    auto& popups = proxy<PopupProxy>();
    int changes = 0, tips = 0;
    popups.listen(popups.upWaiting, [&] { ++changes; });
    popups.listen(popups.upTip, [&] { ++tips; });
    for (const bool on : {false, true, true, false}) waiting(on);
    tip("again");
    tip("again");
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(tips, 2);
}

TEST(AppActive, TellsAChangeFromARepetition) {
    Client client;
    auto& active = proxy<AppActiveProxy>();
    std::string log;
    active.listen(active.foreground, [&] { log += "front "; });
    active.listen(active.reForeground, [&] { log += "front again "; });
    active.listen(active.background, [&] { log += "back "; });
    active.listen(active.reBackground, [&] { log += "back again "; });
    active.applicationOnActive();
    active.applicationOnDeactive();
    active.applicationOnDeactive();
    active.applicationOnActive();
    EXPECT_EQ(log, "front again back back again front ");
}

TEST(LineTime, CountsTheSecondsOfTheSession) {
    Client client;
    process().clock.pretend(1'700'000'000'000);
    auto& time = proxy<sornmvc::TimeProxy>();
    client.wait(3);
    EXPECT_EQ(time.getTime(10), 13);
    EXPECT_EQ(time.getLineTime(), 1'700'000'003);
}

TEST(Debug, TwoQuickPressesSwitchTheLog) {
    Client client;
    isDev = true;
    initDebug(client.package);
    auto& console = proxy<DebugConsole>();
    const auto prints = [](const auto& run) {
        testing::internal::CaptureStdout();
        run();
        return testing::internal::GetCapturedStdout();
    };
    const auto press = [&] { console.release("Z"); };
    EXPECT_EQ(prints([&] {
                  press();
                  client.wait(2.1);
                  press();
                  zz("send", "{}");
              }),
              "");
    EXPECT_EQ(prints(press), "sorn debug 开启\n");
    EXPECT_NE(prints([] { zz("send", R"({"user":{"adok":[]}})"); }).find("adok"), std::string::npos);
    press();
    EXPECT_EQ(prints(press), "sorn debug 关闭\n");
    EXPECT_EQ(prints([] { zz("send", "{}"); }), "");
    isDev = false;
}

TEST(Debug, TheLogHoldsNoSecrets) {
    EXPECT_EQ(withoutSecrets(R"({"a":{"token":"x\"},y","list":[1,"b"],"Phone":[1,2]},"ug":"key","c":""})"),
              R"({
    "a":{
        "token":***,
        "list":[
            1,
            "b"
        ],
        "Phone":***
    },
    "ug":***,
    "c":""
})");
    EXPECT_EQ(withoutSecrets(R"({"authen":{"cardid":"1101","name":"沈砚秋"}})"), "{\n    \"authen\":***\n}");
    for (const char* broken : {"", "<html>", "]]", "\"", "{\"token\":", "{\"a\\"}) withoutSecrets(broken);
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
    std::ofstream(source / "manifest") << "2\nnew.txt\n../escape.txt\n";
    run();
    EXPECT_EQ(client.complaints().size(), 1u);
    std::ofstream(source / "manifest") << "2\nnew.txt\n";
    run();
    run();
    EXPECT_EQ(log, "none broken whole none ");
    EXPECT_EQ(proxy<LoadingProxy>().key, "new.txt");
    EXPECT_TRUE(exists(target / "new.txt"));
    remove_all(root);
}
