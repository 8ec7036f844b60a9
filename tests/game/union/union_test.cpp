#include "client.h"
#include "game/union/keys.h"
#include "gameui/switches.h"
#include "sornmvc/config.h"

using namespace game::union_;

namespace {

std::string club(const std::string& fields) { return R"({"a":{"club":{)" + fields + "}}}"; }
void switchOn(const std::string& switches) { proxy<GobalSwitchProxy>().setSettings(switches); }

/// The player holds this post in union 12.
void join(Client& client, Id post, Id level = 2) {
    client.reply(club(R"("memberInfo":{"cid":12,"post":)" + toText(post) +
                      R"(},"clubInfo":{"id":12,"name":"甲","level":)" + toText(level) + "}"));
}

TEST(Union, WhatASearchFoundIsNotThePlayersUnion) {
    Client client;
    client.reply(club(R"("memberInfo":{"cid":0})"));
    client.show(unionSearchView);
    client.play("type input 0123\ntap 查找");
    EXPECT_EQ(client.sent(), R"({"club":{"clubFind":{"cid":"0123"}}})");
    client.reply(club(R"("clubInfo":{"id":123,"name":"甲","level":2,"members":[{"id":7}]})"));
    EXPECT_TRUE(client.sees("goBtn"));
    EXPECT_FALSE(proxy<UnionProxy>().unionInfo());
    EXPECT_FALSE(proxy<UnionProxy>().getMemberInfoById(7));

    client.play("type input 456\ntap 查找");
    client.reply(R"({"s":0})");
    EXPECT_FALSE(client.sees("goBtn"));

    client.reply(club(R"("memberInfo":{"cid":123})"));
    EXPECT_TRUE(proxy<UnionProxy>().getMemberInfoById(7));
}

TEST(Union, TheWaitAfterLeavingRunsOutWithoutARequest) {
    Client client;
    client.reply(R"({"a":{"system":{"sys":{"time":1700000000}}}})");
    client.show(addUnionView);
    EXPECT_TRUE(client.sees(lang("union.saytip")));
    client.reply(club(R"("memberInfo":{"ltime":{"next":1700000004,"label":"clubInTime"}})"));
    client.wait(1);
    EXPECT_TRUE(client.sees("距离可再次入帮：00:00:0*"));
    client.wait(6);
    EXPECT_TRUE(client.sees(lang("union.talk1")));
    EXPECT_EQ(client.unanswered(), Texts());
}

TEST(Union, OneRequestOpensTheShopOverTheHall) {
    Client client;
    join(client, post::member);
    enterUnionMenu("requestShopList");
    EXPECT_EQ(client.sent(), R"({"club":{"clubInfo":[],"shopList":[]}})");
    client.reply(club(R"("shopList":[{"id":1,"item":{"id":71},"num":0}])"));
    client.wait(0.5);
    EXPECT_TRUE(unionMenuView.isShown() && moreView.isShown());
    client.tap("exchangeBtn");
    EXPECT_TRUE(client.sees(lang("union.noCnt")));
    EXPECT_EQ(client.unanswered(), Texts());
}

TEST(Union, TheHallsHintFollowsTheWar) {
    const struct {
        Id level, heroid;
        const char* hint;
    } cases[] = {{2, 0, "union.dlgmes1"}, {3, 0, "union.dlgmes3"}, {3, 5, "union.dlgmes2"}};
    for (const auto& [level, heroid, hint] : cases) {
        Client client;
        switchOn("mengZhan:1");
        join(client, post::member, level);
        client.reply(
            club(R"("bossInfoList":{"num":3},"bossInfo":[{"id":1,"type":1}],"clubKuaInfo":{"tType":1,"heroid":)" +
                 toText(heroid) + "}"));
        client.show(unionMenuView);
        EXPECT_TRUE(client.sees(lang(hint))) << hint;
        EXPECT_FALSE(client.sees("manage") || client.sees("neiwu") || client.sees("arrow"));
    }
}

TEST(Union, TheWayToTheWarLeadsThroughAnOpenHallOfLevelThree) {
    for (const Id level : {2, 3}) {
        Client client;
        switchOn("mengZhan:1");
        join(client, post::member, level);
        client.show(unionMenuView);
        enterCrossUnionFight();
        client.reply("{}");
        client.wait(1.1);
        EXPECT_EQ(client.unanswered(), level == 3 ? Texts{R"({"club":{"kuaPKinfo":[]}})"} : Texts());
    }
}

TEST(Union, TheStoresReviewersSeeNoRanking) {
    Client client;
    config().appHide = "1";
    client.play("show AddUnionView\nsees 查找帮会\nsees not rankBtn");
    join(client, post::member);
    client.play("show UnionMenuView\nsees copy\nsees not rank");
}

TEST(Union, APostNeedsASeatAndContribution) {
    Client client;
    switchOn("changePos:1");
    join(client, post::leader, 3);
    client.show(changePositionView, {.post = 4, .id = 7, .allGx = 2000});
    client.tap("副帮主(0/2)");
    EXPECT_EQ(client.unanswered(), Texts());
    client.reply(club(R"("clubInfo":{"id":12,"level":1,"members":[{"id":8,"post":2}]})"));
    changePositionView.hide();
    client.show(changePositionView, {.post = 4, .id = 7, .allGx = 2000});
    EXPECT_FALSE(client.canTap("副帮主(1/1)"));
    client.tap("精英(0/2)");
    EXPECT_EQ(client.sent(), R"({"club":{"memberPost":{"fuid":7,"postid":3}}})");
}

TEST(Union, ANewMemberHasToStayForAWhile) {
    Client client;
    client.reply(R"({"a":{"system":{"sys":{"time":1700000000}}}})");
    switchOn("checkClubInOut:1");
    bool hasLeft = false;
    client.show(unionExitView, 1700000003, "?", [&] { hasLeft = true; });
    EXPECT_FALSE(client.canTap("gOk/btn"));
    client.wait(5);
    client.tap("gOk/btn");
    EXPECT_TRUE(hasLeft);
}

TEST(Union, ARefusedBuildGivesTheGoldBack) {
    Client client;
    client.reply(R"({"a":{"user":{"user":{"cash":150}}}})");
    client.show(unionConstructionView);
    client.play("tap buildBtn near 重金翻新");
    EXPECT_EQ(client.read("goldText"), "50");
    client.reply(R"({"s":0})");
    EXPECT_EQ(client.read("goldText"), "150");
}

TEST(Union, LogsTellWhatABossHasCost) {
    Client client;
    const auto opened = [](Id payment, Id quota) {
        return getUnionLog({.num1 = payment, .type = 4, .items = {{.count = quota, .id = goldQuota}}, .num2 = 2});
    };
    EXPECT_EQ(opened(1, 50), "花费200元宝，开启了二级副本的大门");
    switchOn("clubBigBoss:1");
    EXPECT_EQ(opened(1, 50), "花费150元宝和50元宝额度，开启了二级副本的大门");
    EXPECT_EQ(opened(1, 200), "花费200元宝额度，开启了二级副本的大门");
    EXPECT_EQ(opened(2, 200), "花费400帮会财富，开启了二级副本的大门");
    EXPECT_EQ(opened(777, 0), "花费777元宝，开启了二级副本的大门");
    EXPECT_EQ(getUnionLog({.type = 4, .num2 = 99}) + getUnionLog({.type = 12}), "");
}

TEST(Union, TheStripCutsAtWholeCharacters) {
    const auto wide = [](int count) {
        std::string text;
        while (count-- > 0) text += "帮";
        return text;
    };
    EXPECT_EQ(shortened(std::string(50, 'a')), std::string(50, 'a') + "...");
    EXPECT_EQ(shortened(std::string(60, 'a')), std::string(39, 'a') + "...");
    EXPECT_EQ(shortened(wide(17)), wide(11) + "...");
    EXPECT_EQ(shortened("abc" + wide(20)), "abc" + wide(12) + "...");
}

TEST(Union, TheBossListEndsBeforeTheEliteBoss) {
    Client client;
    join(client, post::leader, 2);
    EXPECT_EQ(bossesInReach().size(), 3);
    join(client, post::leader, 12);
    EXPECT_EQ(bossesInReach().size(), 13);
    EXPECT_EQ(healthLeft(1, 400'000'000), 0.01);
    EXPECT_EQ(healthLeft(10'800'000'000, 28'800'000'000), 37.5);
}

TEST(Union, AKilledBossOpensAgainWithinItsCounts) {
    Client client;
    switchOn("clubBoss:1;clubBossNum:3");
    EXPECT_FALSE(mayReopen(1));
    client.reply(club(R"("bossInfoList":{"num":2,"list":[{"gid":1,"count":2},{"gid":2,"count":3}]})"));
    EXPECT_TRUE(mayReopen(1) && !mayReopen(2) && mayReopen(3));
    client.reply(club(R"("bossInfoList":{"num":1})"));
    EXPECT_FALSE(mayReopen(1));
}

TEST(Union, TheDailyCapLowersThePriceInGold) {
    Client client;
    switchOn("isClubLimitLowNo:1");
    client.reply(club(R"("clubInfo":{"id":12,"level":1,"money":950})"));
    client.show(unionCopyOpenView, 4);
    EXPECT_EQ(client.read("payMoney"), "50");
    client.tap("btnFund");
    EXPECT_EQ(client.unanswered(), Texts());
}

TEST(Union, AHitWithoutAResultLeavesTheFightUsable) {
    Client client;
    client.reply(R"({"a":{"hero":{"heroList":[{"id":1,"level":1,"senior":1}]}}})");
    client.show(unionFightMenu, 1, 200'000'000);
    for (const char* reply : {R"({"s":0})", R"({"s":2})", "{}"}) {
        client.tap("btn_fight");
        client.reply(reply);
        EXPECT_TRUE(client.sees("btn_fight")) << reply;
    }
    client.tap("btn_fight");
    client.reply(club(R"("win":{"cbosspkwin":{"id":1,"hit":100000000}})"));
    client.wait(1.2);
    EXPECT_EQ(client.read("txt_blood"), "剩余：25%");
    client.wait(1);
    EXPECT_TRUE(unionkillReward.isShown());
}

TEST(Union, ServantsWhoCanWorkComeFirst) {
    Client client;
    client.reply(R"({"a":{"hero":{"heroList":[{"id":1,"aep":{"e1":5}},{"id":2,"aep":{"e1":5}},{"id":3,"aep":{"e1":9}},
        {"id":4,"aep":{"e1":1,"e2":20}},{"id":5,"banish":1}]},"club":{"householdft":[{"id":3,"h":0,"f":1}]}}})");
    const auto order = [](const char* nature) {
        std::string ids;
        for (const Worker& worker : sortServant(nature)) ids += toText(worker.id);
        return ids;
    };
    EXPECT_EQ(order("e1"), "1243");
    EXPECT_EQ(order("e5"), "4123");
    proxy<UnionProxy>().isWeakestFirst = true;
    EXPECT_EQ(order("e1"), "4213");
    EXPECT_EQ(selectServant(sortServant("e1"), 4), 3);
}

TEST(Union, NobodyIsSentToABuildingThatOthersHaveFinished) {
    Client client;
    client.reply(R"({"a":{"hero":{"heroList":[{"id":1,"level":1,"senior":1}]}}})");
    client.show(houseHoldMakeView, 1);
    client.tap("sendBtn");
    client.wait(1);
    client.reply(club(R"("householdInfo":[{"id":1,"hp":50000000}])"));
    client.wait(1);
    for (const auto& request : client.unanswered()) EXPECT_EQ(request, R"({"club":{"householdCjInfo":[]}})");
    EXPECT_TRUE(client.sees("recordBtn"));
}

TEST(Union, ATierOfTheRechargeEventDependsOnTheDayOfJoining) {
    Client client;
    client.reply(R"({"a":{"system":{"sys":{"time":1700000000}},"bhczhuodong":{"info":{"eTime":1700000100},
        "clubczinfo":[{"day":1,"num":9},{"day":2,"num":9},{"day":3,"num":9},{"day":4,"num":1}],
        "user":{"inday":2,"today":4,"rwd":[{"day":3,"list":[{"id":2}]}]}}}})");
    const wire::Shdrwd1 first{.need = 3, .id = 1}, second{.need = 5, .id = 2};
    EXPECT_EQ(tierState(1, first), Claim::over);
    EXPECT_EQ(tierState(2, first), Claim::over);
    EXPECT_EQ(tierState(3, first), Claim::ready);
    EXPECT_EQ(tierState(3, second), Claim::claimed);
    EXPECT_EQ(tierState(4, first), Claim::locked);
    client.reply(
        R"({"a":{"system":{"sys":{"time":1700000200}},"bhczhuodong":{"user":{"inday":2,"today":4,"cz":[{"day":2}]}}}})");
    EXPECT_EQ(tierState(2, first), Claim::ready);
    EXPECT_EQ(tierState(4, first), Claim::over);
}

}  // namespace
