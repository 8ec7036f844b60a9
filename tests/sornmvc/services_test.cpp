/*
 * Drives three services through a test client and checks what their listeners hear or what is
 * printed: the popups, the app's change between foreground and background, and the debug log with
 * its filter for secrets.
 */
#include "client.h"
#include "sornmvc/app_active.h"
#include "sornmvc/debug.h"
#include "sornmvc/popup.h"

TEST(Popup, WaitingIsToldWhenItChanges) {
    Client client;
    auto& popups = proxy<PopupProxy>();
    int changes = 0, tips = 0;
    popups.listen(popups.upWaiting, [&] { ++changes; });
    popups.listen(popups.upTip, [&] { ++tips; });
    // Waiting starts off, so only the second and the fourth call change it; a tip is told each
    // time, even with the same text.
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
    // The app starts in front, so this is a repetition.
    active.applicationOnActive();
    active.applicationOnDeactive();
    active.applicationOnDeactive();
    active.applicationOnActive();
    EXPECT_EQ(log, "front again back back again front ");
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
    // The presses are 2.1 seconds apart, too far for a pair, but the later one counts as the first
    // of the pair that the next press completes.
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
    // The escaped quote within the token doesn't end it, so the bracket and the comma after it
    // aren't structure.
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
    // Only has to come to an end on text that breaks off or isn't JSON; the result isn't looked
    // at.
    for (const char* broken : {"", "<html>", "]]", "\"", "{\"token\":", "{\"a\\"}) withoutSecrets(broken);
}
