/*
 * Checks the seasonal events, above all what happens when time passes or money is short while a
 * screen is open. The first tests feed single answers to an empty client and set the server clock
 * by hand. The later ones let a veteran play scripts, in which given changes his data and skip
 * moves the time on. Several of these cross midnight or the end of an event between opening a
 * screen and tapping in it.
 */
#include "game/midAutumn/midAutumn.h"
#include "game/nationalDay/nationalDay.h"
#include "game/qixi/qixi.h"
#include "sc/events.h"
#include "tests/client.h"

using namespace game;

TEST(Qixi, AChangedBlessingGoesOutOnlyAfterItsPriceIsAgreedTo) {
    Client client;
    client.reply(R"({"a":{"qxhuodong":{"cfg":{"change_bless_use":300},"user":{"bless":"岁岁有今朝"}}}})");
    client.show(qixi::qiXiView);
    // The input starts with the present blessing, so confirming it unchanged is refused before any
    // price is named.
    client.play("tap closeStoryBtn\ntap zhufuBtn\ntap okBtn\nsees 请填写不同的祝福语");
    // Two characters are too short; the 吗 typed next makes three, which pass and lead to the
    // price.
    client.play("clear input\ntype input 你好\ntap okBtn\nsees 长度为*");
    client.play("type input 吗\ntap okBtn");
    EXPECT_EQ(client.read("goldTxt"), "*300");
    client.play("tap cancelBtn\ntap cancel");
    EXPECT_TRUE(client.unanswered().empty());

    // The first okBtn confirms the text and the second the price; only then does the request
    // leave.
    client.play("tap zhufuBtn\nclear input\ntype input 你好吗\ntap okBtn\ntap okBtn");
    EXPECT_EQ(client.sent(), R"({"huodong":{"hd343AddBless":{"bless":"你好吗","type":0}}})");
}

TEST(Qixi, AReleaseThatCannotBePaidDoesNotSilenceTheQuestion) {
    Client client;
    // With 99 gold the release cannot be paid. The box was ticked in that attempt, yet the next
    // tap must ask about the price again.
    client.reply(R"({"a":{"user":{"user":{"cash":99}},"qxhuodong":{"user":{"bless":"岁岁有今朝"}}}})");
    client.show(qixi::qiXiView);
    client.play("tap closeStoryBtn\ntap place1\ntap CheckBox1\ntap okBtn\ntap place1\nsees goldTxt");
    EXPECT_TRUE(client.unanswered().empty());
}

TEST(Qixi, PickingOpensFiveSecondsAfterItsTime) {
    Client client;
    proxy<ServerClock>().second = 1000;
    // Two seconds are left until 1002 and five are added, which makes the 7 in the text. When they
    // are over the view asks for news by itself.
    client.reply(R"({"a":{"qxhuodong":{"cfg":{"cd":{"next":1002}},"user":{"num":-1}}}})");
    client.show(qixi::pickFeslanternView);
    EXPECT_EQ(client.read("pickText"), "距离功能开启：0:0:7");
    EXPECT_FALSE(client.canTap("pickBtn"));
    client.wait(7);
    EXPECT_EQ(client.sent(), R"({"huodong":{"hd343Info":[]}})");
    EXPECT_EQ(client.read("pickText"), "剩余免费次数：5");
}

TEST(MidAutumn, TheRedDotFollowsTheCheapestOfferThatIsLeft) {
    Client client;
    const auto& autumn = proxy<midAutumn::MidAutumnProxy>();
    EXPECT_FALSE(autumn.minScore());
    // Before this answer there are no offers and so no least score at all.
    client.reply(
        R"({"a":{"zqhuodong":{"cfg":{"exchange":[{"id":1,"need":10,"limit":1},{"id":2,"need":30,"limit":0}]}}}})");
    EXPECT_EQ(autumn.minScore(), 10);
    // Offer 1 has reached its limit of one exchange, so the 30 of offer 2 becomes the least.
    client.reply(R"({"a":{"zqhuodong":{"user":{"exchange":[{"id":1,"num":1}]}}}})");
    EXPECT_EQ(autumn.minScore(), 30);
    client.reply(R"({"a":{"zqhuodong":{"user":{"exchange":[{"id":1,"num":1},{"id":2,"num":0}]}}}})");
    EXPECT_EQ(autumn.minScore(), 10);
}

TEST(NationalDay, TheHubListsWhatRunsAndAsksForTheGifts) {
    Client client;
    proxy<ServerClock>().second = 100;
    // Times come as texts, and the end itself still counts. At second 100 event 1 has not begun, 2
    // is in its last second, and 4 runs although it names no end.
    client.reply(R"({"a":{"gqhuodong":{"info":[{"id":1,"sTime":"101","eTime":"200"},{"id":2,"sTime":"1","eTime":"100"},
        {"id":3,"sTime":"","eTime":""},{"id":4,"sTime":"0"},{"id":9,"sTime":"0"}]}}})");
    // The request follows the news of the events at once, before the view is opened.
    EXPECT_EQ(client.sent(), R"({"huodong":{"hd465Info":[]}})");
    client.reply(R"({"s":1})");
    client.show(nationalDay::nationalDayView);
    for (const char* shown : {"entry2", "entry4", "page2"}) EXPECT_TRUE(client.sees(shown)) << shown;
    for (const char* hidden : {"entry1", "entry3", "entry5", "page1"}) EXPECT_FALSE(client.sees(hidden)) << hidden;
}

TEST(NationalDay, AWinThatWasNeverShownDoesNotFreezeTheAltar) {
    Client client;
    client.reply(R"({"a":{"gqjthuodong":{"cfg":{"boss":80},"bossinfo":{"hp":30}}}})");
    // The mark of a win is left over from before the view opened. The bar must still follow the
    // life, 30 of 80.
    proxy<nationalDay::NationalDayProxy>().isWin = true;
    client.show(nationalDay::feteView, false);
    EXPECT_EQ(client.read("progressText"), "37.5%");
}

TEST(NationalDay, ARefusedServantLeavesTheDispatchUsable) {
    Client client(Client::veteran);
    // The answer line makes the server refuse the dispatch, after which the button must take a tap
    // again.
    client.play(R"(do openActView 57 471
tap frward
tap name #1
tap name #2
answer huodong.hd471Paiqian {"s":0}
tap okBtn)");
    EXPECT_TRUE(client.canTap("okBtn"));
}

TEST(NationalDay, TheParadeFetchesTheNewDay) {
    Client client(Client::veteran);
    // The parade is left open overnight: the face of the one sent out must go without the screen
    // being opened anew.
    client.play("do openActView 57 471\ntap frward\ntap name #1\ntap okBtn\nwait 2\nsees face");
    client.play("skip 24h\nwait 10\nsees not face\nsees 派遣期");
}

TEST(Seasons, WhatIsFreeSinceMidnightIsNotPaidFor) {
    Client client(Client::veteran);
    // With no free turn left the tap on the box leads to a question. Midnight passes before it is
    // answered, and the 2 turns left show that a free one was taken.
    client.play("do openActView 41 346\ntap closeStoryBtn\ngiven zqhuodong.user.num 0\ntap findBtn\ntap box1");
    client.play("skip 24h\ntap 确定\nwait 3\nsees 剩余免费次数：2\nhome");
    client.play("do openActView 41 343\ntap closeStoryBtn\ntap zhufuBtn\ntap okBtn\ngiven qxhuodong.user.num 0");
    // The same for the lanterns: of the five free turns of a new day four are left.
    client.play("tap pickBtn\ntap 拾取花灯 in pickBtn\nskip 24h\ntap okBtn\nsees 剩余免费次数：4");
}

TEST(Seasons, NobodyPlaysInTheLastDay) {
    Client client(Client::veteran);
    // The end is moved into the past while the screen is open. The tap is answered with a message,
    // and the 12 read below must not have been spent.
    client.play("do openActView 18 297\ngiven huodonglist.all.297.eTime 1\ntap oneBtn\nsees 活动已结束");
    EXPECT_EQ(sc::lovehuodong().love.lovequan, 12);
}

TEST(Seasons, TheButtonsAreGreyOnTheLastDay) {
    const auto areGrey = [](const char* button, bool expected) {
        // With no such button in sight the loop checks nothing and passes. That is why the scripts
        // below first demand to see it, except after the last tap, when something may cover it.
        for (const Node& node : walk::Sight().find({button}))
            EXPECT_EQ(engine::Scene::item(node)->grey, expected) << button;
    };
    // Each pair holds the way to an event's screen, to which "do " is added, and the button that
    // plays there.
    for (const auto& [way, button] : {std::pair{"ActivityCommand.getActInfo 280 7\ntap mesTxt", "useBt"},
                                      {"openActView 56 459\ntap 活动缘起", "oneBtn"},
                                      {"openActView 27 333", "onebtn"},
                                      {"openActView 17 296", "digBtn"},
                                      {"openActView 18 297", "oneBtn"},
                                      {"openActView 19 298", "useBt"},
                                      {"openActView 36 422\ntap 点击任意位置继续", "useBt"},
                                      {"openActView 41 343\ntap closeStoryBtn", "place1"}}) {
        Client client(Client::veteran);
        client.play("do " + std::string(way));
        client.play("sees " + std::string(button));
        areGrey(button, false);
        // Seven days on, the screen still stands open, so the button must turn grey without a new
        // visit.
        client.play("skip 7d\nsees " + std::string(button));
        areGrey(button, true);
        client.play("tap once " + std::string(button) + "\nwait 1");
        areGrey(button, true);  // or something covers it
    }
}

TEST(Seasons, OfTwoFestivalsOfATypeNoneVanishesWhileHePlays) {
    Client client(Client::veteran);
    const std::string comeBack = "start veteran\ntap btn_act\nwait 1\n";
    // Both events are in the list today and, after a new start, tomorrow as well.
    for (const char* day : {"", "skip 24h\n"}) client.play(day + comeBack + "sees act343\nsees act332");
    // Ten days on, the event he is in is not exchanged under his hands but says that it has not
    // begun. After a new start the list offers the other two, 346 and 336.
    client.play("tap act332/btn\nskip 240h\nsees 活动尚未开始*\n" + comeBack + "sees act346\nsees act336");
}
