/*
 * Checks the union's screens and texts: searching, joining, leaving, posts, the log and the
 * shortened strip. Replies are built with club(), and join() gives the player a post in union 12.
 * Several tests look at unanswered() to make sure that a screen has managed without the server.
 */
#include "game/union/club.h"
#include "game/union/keys.h"
#include "sornmvc/config.h"

using namespace game::union_;

namespace {

TEST(Union, WhatASearchFoundIsNotThePlayersUnion) {
    Client client;
    client.reply(club(R"("memberInfo":{"cid":0})"));
    client.show(unionSearchView);
    client.play("type input 0123\ntap 查找");
    // The number goes out as typed, with its leading zero, though the reply has the id 123.
    EXPECT_EQ(client.sent(), R"({"club":{"clubFind":{"cid":"0123"}}})");
    // A found union arrives in the same clubInfo field as the player's own. As memberInfo.cid is 0
    // it may be shown, but must not be handed out as his.
    client.reply(club(R"("clubInfo":{"id":123,"name":"甲","level":2,"members":[{"id":7}]})"));
    EXPECT_TRUE(client.sees("goBtn"));
    EXPECT_FALSE(proxy<UnionProxy>().unionInfo());
    EXPECT_FALSE(proxy<UnionProxy>().getMemberInfoById(7));

    client.play("clear input\ntype input 456\ntap 查找");
    client.reply(R"({"s":0})");
    EXPECT_FALSE(client.sees("goBtn"));

    // Now cid matches the union found before, so its record counts as his own and member 7 can be
    // looked up, even after the failed search in between.
    client.reply(club(R"("memberInfo":{"cid":123})"));
    EXPECT_TRUE(proxy<UnionProxy>().getMemberInfoById(7));
}

TEST(Union, TheWaitAfterLeavingRunsOutWithoutARequest) {
    Client client;
    client.reply(R"({"a":{"system":{"sys":{"time":1700000000}}}})");
    client.show(addUnionView);
    EXPECT_TRUE(client.sees(lang("union.saytip")));
    client.reply(club(R"("memberInfo":{"ltime":{"next":1700000004,"label":"clubInTime"}})"));
    // The wait ends four seconds after the server's time. One second later the countdown still
    // runs; after six more it is over, and the screen has to notice that by itself.
    client.wait(1);
    EXPECT_TRUE(client.sees("距离可再次入帮：00:00:*"));
    client.wait(6);
    EXPECT_TRUE(client.sees(lang("union.talk1")));
    EXPECT_EQ(client.unanswered(), Texts());

    // Only the membership is known, not the union's record, so entering has to ask for clubInfo.
    client.reply(club(R"("memberInfo":{"cid":123})"));
    client.play("sees 帮会已收下名帖*\nsees not 创建帮会\ntap 进入帮会");
    EXPECT_EQ(client.unanswered(), Texts{R"({"club":{"clubInfo":[]}})"});
}

TEST(Union, TheStoresReviewersSeeNoRanking) {
    Client client;
    config().appHide = "1";
    // The other buttons are looked for too, so that a screen which failed to open can't pass for
    // one without a ranking.
    client.play("show AddUnionView\nsees 查找帮会\nsees not rankBtn");
    join(client, post::member);
    client.play("show UnionMenuView\nsees copy\nsees not rank");
}

TEST(Union, APostNeedsASeatAndContribution) {
    Client client;
    switchOn("changePos:1");
    join(client, post::leader, 3);
    client.show(changePositionView, {.post = 4, .id = 7, .allGx = 2000});
    // The label shows seats taken and seats in all. Both are free here, so it is the contribution
    // of 2000 that falls short, and no request may go out.
    client.tap("副帮主(0/2)");
    EXPECT_EQ(client.unanswered(), Texts());
    client.reply(club(R"("clubInfo":{"id":12,"level":1,"members":[{"id":8,"post":2}]})"));
    // The screen is closed and shown again to be built from the new record, where level 1 has a
    // single deputy's seat and member 8 holds it.
    changePositionView.hide();
    client.show(changePositionView, {.post = 4, .id = 7, .allGx = 2000});
    EXPECT_FALSE(client.canTap("副帮主(1/1)"));
    // For this post the same 2000 is enough.
    client.tap("精英(0/2)");
    EXPECT_EQ(client.sent(), R"({"club":{"memberPost":{"fuid":7,"postid":3}}})");
}

TEST(Union, ANewMemberHasToStayForAWhile) {
    Client client;
    client.reply(R"({"a":{"system":{"sys":{"time":1700000000}}}})");
    switchOn("checkClubInOut:1");
    bool hasLeft = false;
    client.show(unionExitView, 1700000003, "?", [&] { hasLeft = true; });
    // Three seconds are left when the screen opens. The wait of five takes the clock past them,
    // and the tap then runs the callback.
    EXPECT_FALSE(client.canTap("gOk/btn"));
    client.wait(5);
    client.tap("gOk/btn");
    EXPECT_TRUE(hasLeft);
}

TEST(Union, LogsTellWhatABossHasCost) {
    Client client;
    // num1 tells how the boss was paid: 1 is gold, 2 the union's wealth, and a value like 777 is
    // the price in gold itself.
    const auto opened = [](Id payment, Id quota) {
        return getUnionLog({.num1 = payment, .type = 4, .items = {{.count = quota, .id = goldQuota}}, .num2 = 2});
    };
    EXPECT_EQ(opened(1, 50), "花费200元宝，开启了二级副本的大门");
    // The switch makes the quota count: of 200 gold a quota of 50 leaves 150 to pay, and one of
    // 200 leaves nothing. Without the switch the full 200 is named.
    switchOn("clubBigBoss:1");
    EXPECT_EQ(opened(1, 50), "花费150元宝和50元宝额度，开启了二级副本的大门");
    EXPECT_EQ(opened(1, 200), "花费200元宝额度，开启了二级副本的大门");
    EXPECT_EQ(opened(2, 200), "花费400帮会财富，开启了二级副本的大门");
    EXPECT_EQ(opened(777, 0), "花费777元宝，开启了二级副本的大门");
    // An unknown boss and an unknown type each give an empty text.
    EXPECT_EQ(getUnionLog({.type = 4, .num2 = 99}) + getUnionLog({.type = 12}), "");
}

TEST(Union, ALogOfMuchLootIsWrittenSmaller) {
    Client client;
    std::string loot;
    for (Id id = 61; id <= 80; ++id) loot += (id > 61 ? "," : "") + (R"({"count":20,"id":)" + toText(id) + "}");
    client.reply(club(R"("clubLog":[{"type":2,"time":2},{"type":3,"num1":1,"time":1,"items":[)" + loot + "]}]"));
    client.show(unionMessageView, unionLog);
    const auto rows = walk::Sight().find({"Panel"});
    ASSERT_EQ(rows.size(), 2U);
    const auto heightOf = [](const Node& row) { return row.children().front().as<RichText>().textSize().h; };
    EXPECT_GE(heightOf(rows[0]), 26);
    // Twenty items have to fit into their row, while the short log above keeps its normal text
    // height.
    EXPECT_LE(heightOf(rows[1]), rows[1].size().h);
}

TEST(Union, TheStripCutsAtWholeCharacters) {
    const auto wide = [](int count) {
        std::string text;
        while (count-- > 0) text += "帮";
        return text;
    };
    // 帮 takes three bytes in UTF-8. So wide(17) has 51 bytes and is cut to 33, and "abc" with
    // twenty of them has 63 and is cut to 3 + 36 = 39. Fifty letters stay whole but still get the
    // dots.
    EXPECT_EQ(shortened(std::string(50, 'a')), std::string(50, 'a') + "...");
    EXPECT_EQ(shortened(std::string(60, 'a')), std::string(39, 'a') + "...");
    EXPECT_EQ(shortened(wide(17)), wide(11) + "...");
    EXPECT_EQ(shortened("abc" + wide(20)), "abc" + wide(12) + "...");
}

}  // namespace
