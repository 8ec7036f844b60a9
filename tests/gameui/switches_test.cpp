/*
 * Checks how a text of key:value pairs, parted by semicolons, becomes flags, numbers and lists,
 * and how picture names follow from ids, the VIP level and those pairs. Replies pass through the
 * client into global proxies, which the free functions then ask, so a test's result depends on the
 * last reply. One test hands its text straight to the proxy and needs just a process and a
 * session. A new switch text replaces the old one whole, so each call must carry every pair that
 * its checks rely on.
 */
#include "gameui/switches.h"
#include "client.h"
#include "gameui/pictures.h"

/// The server's switches and the player's VIP level, as replies bring them.
static void receive(Client& client, const std::string& switches, int vip = 0) {
    // The switch text goes into the JSON unescaped, so it must hold no quotes or backslashes. A
    // call without a VIP level sets it to 0.
    client.reply(R"({"a":{"derail":{"list":{"switch":")" + switches + R"("}},"user":{"user":{"uid":7,"vip":)" +
                 toText(vip) + "}}}}");
}

TEST(Switches, AFlagIsOnOnlyWhenItWasOne) {
    Client client;
    const auto& switches = proxy<GobalSwitchProxy>();
    EXPECT_FALSE(switches.haveArrived());
    // This one is on until a switch turns it off, unlike the plain flags.
    EXPECT_TRUE(switches.isDailyTaskJump());
    // Values are read as numbers with blanks ignored, so " 1.0 " is on and 2 is off. What follows
    // a second colon is dropped (g), the last of two equal keys wins even if it is unreadable (h,
    // i), and keys keep their case, so "Exile" doesn't switch "exile" on.
    receive(client,
            "a:1;b:2;c: 1.0 ;d:0;;e;f:x;g:1:0;h:0;h:1;i:1;i:x;Exile:1;isDailyTaskJump:0;mainTask:3;overseas_task:1");
    std::string on;
    for (const char* key : {"a", "b", "c", "d", "e", "f", "g", "h", "i", "exile"})
        if (isSwitchedOn(key)) on += key;
    EXPECT_EQ(on, "acgh");
    EXPECT_FALSE(switches.isDailyTaskJump());
    EXPECT_EQ(switches.getNumber("mainTask"), 3);
    EXPECT_FALSE(switches.isOverSeas("task")) << "it needs both switches";
    receive(client, "overseas:1;overseas_task:1");
    EXPECT_TRUE(switches.isOverSeas("task"));
    EXPECT_FALSE(isSwitchedOn("a")) << "a new text replaces the old one";
}

TEST(Switches, TheOrderOfTheEventsIsAList) {
    const Process process;
    const Session game;
    auto& switches = proxy<GobalSwitchProxy>();
    const auto read = [&](const std::string& value) {
        switches.setSettings("activityManage:" + value);
        return switches.activityManage();
    };
    EXPECT_EQ(read("{ 312, 7 ,5}"), (std::vector<Id>{312, 7, 5}));
    // One bad entry spoils the whole list: "{1,run()}" doesn't even keep its 1.
    for (const char* none : {"", "{}", "0", "{a}", "{1,run()}"}) EXPECT_TRUE(read(none).empty()) << none;
}

TEST(Pictures, SomeFollowTheSwitches) {
    Client client;
    EXPECT_FALSE(isOpenNoDress()) << "no player yet";
    const auto isOpen = [&](const std::string& switches, int vip) {
        receive(client, switches, vip);
        return isOpenNoDress();
    };
    // 0 or no switch leaves it open, 1 closes it even at VIP 12, and 3 opens it from VIP 3 on.
    EXPECT_TRUE(isOpen("", 0));
    EXPECT_TRUE(isOpen("isHideNoDress:0", 0));
    EXPECT_FALSE(isOpen("isHideNoDress:1", 12));
    EXPECT_FALSE(isOpen("isHideNoDress:3", 2));
    EXPECT_TRUE(isOpen("isHideNoDress:3", 3));
    EXPECT_EQ(getVipIconUrl(3), "assetsRes/res/vip/vip3_1.png");
    client.reply(R"({"a":{"user":{"banben":{"vipver":2}}}})");
    EXPECT_EQ(getVipIconUrl(3), "assetsRes/res/vip/vip3.png");
}

TEST(Pictures, SomeNamesFollowARule) {
    EXPECT_EQ(getActTitleUrl(5, 7), "assetsRes/res/activity/5/title7.png");
    EXPECT_EQ(getSkinImgUrl(9), "assetsRes/res/homeSkin/209.jpg");
    EXPECT_EQ(getSkinImgUrl(10), "assetsRes/res/homeSkin/210.jpg");
    EXPECT_EQ(getRewardIcon1Url(1), "assetsRes/res/imperialCollege/box/case0_default.png");
    EXPECT_EQ(getRewardIcon1Url(0, 3), "assetsRes/res/imperialCollege/box/case1_empty.png");
    EXPECT_EQ(getChildAdultIconUrl(7, 2), "assetsRes/res/child/chengnian/girl/7.png");
    EXPECT_EQ(getChildAdultIconUrl(7, 0), "");
    // Frames change after every fifth skill and stop at 4: 5 is still in frame 1, 6 to 10 are in
    // 2, and 99 stays in 4.
    for (const auto& [skill, frame] : {std::pair{5, 1}, {6, 2}, {10, 2}, {15, 3}, {16, 4}, {99, 4}})
        EXPECT_EQ(getAcademySkImgUrl(skill), "assetsRes/res/academy/box/" + toText(frame) + ".png");
}
