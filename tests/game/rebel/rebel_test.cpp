/*
 * Checks the hunt for rebels: the share of life left, the request that follows a find, the orders
 * of the union's lists, and how often an expired countdown may ask the server for news. Most tests
 * hand the client single answers and look at what is sent or left unanswered. Those with a veteran
 * or a newcomer play scripts of taps instead, without writing the answers out.
 */
#include "game/rebel/rebel.h"
#include "client.h"
#include "game/popups/popups.h"
#include "game/treasure/treasure.h"

using namespace game::rebel;

TEST(Rebel, SharesAreCutAndOnlyTheDeadHaveNone) {
    // Percentages cut to two decimals, with 1 as the least for anyone alive. 4 left of 1000 would
    // be 0.4 and becomes 1; one point off 90 billion gives 99.99 and not 100. Damage beyond the
    // life, 103 of 100, gives 0, and so does a life of 0.
    const struct {
        std::int64_t hp, hurt;
        double share;
    } cases[] = {{1000, 996, 1}, {100, 100, 0}, {100, 103, 0}, {0, 0, 0}, {40, 39, 2.5}, {90'000'000'000, 1, 99.99}};
    for (const auto& [hp, hurt, share] : cases) EXPECT_DOUBLE_EQ(shareLeft(hp, hurt), share) << hp << " " << hurt;
}

TEST(Rebel, AFoundBoxIsVisitedAtOnceButAnEmptyFindIsNot) {
    Client client;
    // An id of 0 stands for an empty find, so no visit may follow.
    client.reply(R"({"a":{"peacekingdom":{"probing":{"id":0}}}})");
    EXPECT_TRUE(client.unanswered().empty());
    client.reply(R"({"a":{"peacekingdom":{"probing":{"id":9,"type":0,"type_id":3}}}})");
    EXPECT_EQ(client.sent(), R"({"peacekingdom":{"goProbe":{"id":9,"type":0}}})");
}

TEST(Rebel, TheUnionsFindsHaveTheirOrders) {
    Client client;
    // Standing finds go by t with 1 first, then the lower tid, then the earlier time: 4 and 3
    // share tid 2 and differ by 5 and 8. Clearing isUpUnkill turns the whole order round. Finished
    // ones also put t 1 first, then the latest killtime, so 5 comes last in spite of its 9.
    client.reply(R"({"a":{"peacekingdom":{"enemy":[{"id":1,"t":0,"tid":1,"hp":1},{"id":2,"t":1,"tid":3,"hp":9},
        {"id":3,"t":1,"tid":2,"hp":9,"time":8},{"id":4,"t":1,"tid":2,"hp":9,"time":5},
        {"id":5,"t":0,"killtime":9},{"id":6,"t":1,"killtime":1},{"id":7,"t":1,"killtime":2}]}}})");
    const auto ids = [](const auto& finds) {
        std::string all;
        for (const auto& find : finds) all += toText(find.id);
        return all;
    };
    EXPECT_EQ(ids(standingFinds()), "4321");
    proxy<RebelProxy>().isUpUnkill = false;
    EXPECT_EQ(ids(standingFinds()), "1234");
    EXPECT_EQ(ids(finishedFinds()), "765");
}

TEST(Rebel, APreviewThatStaysOverIsNotAskedAboutInALoop) {
    Client client;
    // The countdown ended at second 5, long before the server's time, and every answer repeats it.
    // A view that asked again on each expiry would never stop.
    const std::string over = R"({"a":{"system":{"sys":{"time":1700000000}},
        "peacekingdom":{"info":{"state":0,"cd":{"next":5,"label":"tptg_start"}}}}})";
    client.reply(over);
    client.show(rebelView);
    int asked = 0;
    // Ten seconds in tenths. The pauses double, 1, 2 and 4 seconds, so the next request would come
    // at 15, outside the loop.
    for (int tenth = 0; tenth < 100; ++tenth) {
        if (!client.unanswered().empty()) ++asked, client.reply(over);
        client.wait(0.1);
    }
    EXPECT_EQ(asked, 4);  // at once, and after 1, 3 and 7 seconds
}

TEST(Rebel, WhatABoxHoldsIsListedAndDoesNotFloatLater) {
    // Either way of closing must leave the award queue empty, or the same items would float up
    // again later.
    for (const char* way : {"tap 确定", "tap closeBtn"}) {
        Client client;
        csOpenBox(4);
        client.reply(R"({"s":1,"a":{"msgwin":{"items":[{"kind":1,"id":71,"count":2}]}}})");
        EXPECT_TRUE(game::treasure::getRewardView.isShown());
        client.play(way);
        EXPECT_TRUE(proxy<game::popups::AwardProxy>().awards.empty()) << way;
    }
}

TEST(Rebel, AfterAKillHeMayStayOnTheField) {
    Client client(Client::veteran);
    client.play("do RebelCommand.CS_enter\ntap exploreBtn\ntap fightBtn\ntap btn_fight\ntap stayBtn\nwait 1");
    EXPECT_FALSE(rebelWinView.isShown());
    EXPECT_TRUE(rebelFightView.isShown());
}

TEST(Rebel, ANewDayIsAskedForOnce) {
    Client client;
    // The day ends 90 seconds from now. The request may leave only between 119 and 121 seconds,
    // about half a minute after the end.
    client.reply(R"({"a":{"system":{"sys":{"time":1700000000}},
        "peacekingdom":{"info":{"state":2,"onedaycd":{"next":1700000090,"label":"tptg_day"}}}}})");
    client.show(rebelView);
    client.wait(119);
    EXPECT_TRUE(client.unanswered().empty());
    client.wait(2);
    EXPECT_EQ(client.sent(), R"({"user":{"adok":{"label":"tptg_day"}}})");
    // The empty answer brings no new date, so the old one stays expired; another minute must still
    // not repeat the request.
    client.reply("{}");
    client.wait(61);
    EXPECT_TRUE(client.unanswered().empty());
}

TEST(Rebel, LowRanksStayOut) {
    Client client(Client::newcomer);
    // Both ways in, the command and the activity's entry, refuse level 4 with the same message; 5
    // is the first level that gets in.
    client.play("given user.user.level 4\ndo RebelCommand.CS_enter\nsees 从七品可进入活动");
    client.play("wait 5\ndo ActivityCommand.getActInfo 338 32\nsees 从七品可进入活动");
    EXPECT_FALSE(rebelView.isShown());
    client.play("given user.user.level 5\ndo RebelCommand.CS_enter");
    EXPECT_TRUE(rebelView.isShown());
}
