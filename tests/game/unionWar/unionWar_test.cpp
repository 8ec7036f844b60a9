/*
 * Checks the screens of the unions' war: the board with its phases, the choice of a servant, the
 * playback of a battle, its result and the ranking. storeBattle() and roundOf() put a finished
 * battle into the records, which the playback then shows without asking the server. The last tests
 * open screens whose records are missing or incomplete.
 */
#include "game/union/club.h"
#include "game/unionWar/keys.h"

using namespace game::unionWar;

namespace {

/// 甲 of the left union against 乙 of the right one, who loses the war.
void storeBattle(Client& client, const std::string& rounds) {
    // In clubKuaWin cid and name belong to the beaten union, 右 with 7, and fcid and fname to the
    // winner, 左 with 8. The congratulation and the request for the log depend on this order.
    client.reply(club(R"("clubKuapkzr":{"myclub":{"cname":"左","list":[{"uid":1,"post":1,"name":"甲"}]},
        "diclub":{"cname":"右","list":[{"uid":2,"post":4,"name":"乙"},{"uid":3,"post":4,"name":"丙"}]}},
        "clubKuaWin":{"cid":7,"name":"右","fcid":8,"fname":"左"},"clubKuapklog":[)" +
                      rounds + "]"));
}

// One round that 甲 wins: he enters with 999 against 400 and keeps 577. The arguments are the
// tactics' ids, 0 for none.
std::string roundOf(Id leftTactic, Id rightTactic) {
    return R"({"in":{"my":{"uid":1,"name":"甲","post":1,"hid":1,"power":999,"use":)" + toText(leftTactic) +
           R"(},"f":{"uid":2,"name":"乙","post":4,"hid":2,"power":400,"use":)" + toText(rightTactic) +
           R"(}},"pk":{"my":{"uid":1,"is_win":1,"out":1,"huihe":2,"power":577,"padd":2.5},"f":{"uid":2,"name":"乙"}}})";
}

TEST(UnionWar, ALowUnionIsTurnedAwayWithoutARequest) {
    Client client;
    client.reply(club(R"("memberInfo":{"cid":12},"clubInfo":{"id":12,"level":2})"));
    client.play("do kuaPKinfo\nsees 帮会3级可参战");
    EXPECT_EQ(client.unanswered(), Texts());
    client.reply(club(R"("clubInfo":{"id":12,"level":3})"));
    // The same call goes through as soon as the record says level 3.
    client.play("do kuaPKinfo");
    EXPECT_EQ(client.sent(), R"({"club":{"kuaPKinfo":[]}})");
}

TEST(UnionWar, ThePhaseDecidesWhatTheBoardSaysAndWhatTheDrumAsks) {
    // An empty action means that the drum sends nothing. In phase 3 the foe's name alone is not
    // enough: without mType the union counts as absent, and mytype 1 means that it has no foe this
    // time. An unknown phase such as 77 is told as a war in full swing.
    const struct {
        std::string state, text, action;
    } cases[] = {{R"("tType":1)", "报名进行中*", "kuaPKCszr"},
                 {R"("tType":2)", "正在寻找*", ""},
                 {R"("tType":2,"mName":"敌","msevid":4)", "*【4区】敌*", ""},
                 {R"("tType":3,"mName":"敌")", "本帮未能参加*", ""},
                 {R"("tType":3,"mytype":1)", "本次轮空*", ""},
                 {R"("tType":3,"mType":1,"mName":"敌")", "本次对手是*", "kuaPKzr"},
                 {R"("tType":5,"mytype":1)", "本届已战毕*", ""},
                 {R"("tType":77)", "激战正酣*", ""}};
    Client client;
    client.show(unionWarMainView);
    client.tap("resultBtn");  // he has not qualified
    for (const auto& [state, text, action] : cases) {
        client.reply(club(R"("clubKuaInfo":{)" + state + "}"));
        EXPECT_TRUE(client.sees(text)) << state;
        client.tap("startBtn");
        EXPECT_EQ(client.unanswered(), action.empty() ? Texts() : Texts{R"({"club":{")" + action + R"(":[]}})"})
            << state;
        // The refusal closes the request, so that the next case starts with nothing unanswered.
        if (!action.empty()) client.reply(R"({"s":0})");
    }
}

TEST(UnionWar, AServantWhoWasSentIsNotOfferedAgain) {
    Client client;
    client.reply(R"({"a":{"hero":{"heroList":[{"id":1,"level":1},{"id":2,"level":2},{"id":3,"level":3}]},
        "club":{"kuaHeroList":[{"id":1},{"id":2}],"clubKuaInfo":{"heroid":2}}}})");
    client.show(servantListView, false, 0);
    // Servant 2 is the one entered now and can be called back; 1 was sent before. That leaves 3 as
    // the single one to replace him, hence no second 替换.
    client.play("sees 召回\nsees 替换\nsees not 替换 #2");
    client.play("tap closeBtn");

    // With true and an id the same list chooses a servant for tactic 280. Those already sent can't
    // be tapped, and the request names both servant 3 and the tactic.
    client.show(servantListView, true, 280);
    EXPECT_FALSE(client.canTap("已派遣"));
    client.tap("使用");
    EXPECT_EQ(client.sent(), R"({"club":{"kuaPKusejn":{"heroid":3,"id":280}}})");
}

TEST(UnionWar, FlagsDelayTheAttackOfBothSides) {
    // Each side that uses a tactic waves one flag, and each flag takes a second. Two flags go one
    // after the other, so 281 against 284 attacks after two seconds more.
    const struct {
        Id left, right;
        int flags, seconds;
    } cases[] = {{0, 0, 0, 0}, {283, 0, 1, 1}, {281, 284, 2, 2}, {281, 283, 2, 2}};
    for (const auto& [left, right, flags, seconds] : cases) {
        Client client;
        int waved = 0, attacks = 0;
        // The sound commands are replaced by counters, which tell when the flags and the blows
        // come.
        client.package.command(playLqSound, [&] { ++waved; });
        client.package.command(playAttackSound, [&] { ++attacks; });
        storeBattle(client, roundOf(left, right));
        client.show(fightView);
        // The blow falls about a second after the last flag. The test looks 0.9 seconds after it,
        // when nothing may have sounded, and again at 1.15, when both sides must have struck.
        client.wait(0.9 + seconds);
        EXPECT_EQ(attacks, 0) << left << " " << right;
        client.wait(0.25);
        EXPECT_EQ(attacks, 2) << left << " " << right;
        EXPECT_EQ(waved, flags) << left << " " << right;
    }
}

TEST(UnionWar, ThePlaybackTellsEachRoundAndCanBeRepeatedWithoutARequest) {
    Client client;
    storeBattle(client, roundOf(0, 0));
    client.show(fightView);
    client.wait(3.1);
    for (const char* text : {"1.【左】帮主 甲 派遣 *，帮主加成2.5%，战力999", "2.【右】成员 乙 *",
                             "3.【左】甲获胜，剩余战力577", "4.【右】乙败下阵来", "2连胜！", "577", "参战人数：1/2"})
        EXPECT_TRUE(client.sees(text)) << text;
    // The screen is closed in the middle of the repeated playback. The eight seconds after that
    // would be enough for it to end, so a step that still ran would bring 战败 back.
    client.play("sees \"恭喜左*\"\nsees 战败\nwait 1\ntap 战斗回放\nwait 2\nsees 两军交锋\ntap closeBtn\nwait 8");
    EXPECT_FALSE(client.sees("战败"));
    EXPECT_EQ(client.unanswered(), Texts());

    // Shown by itself, the result asks for the log before it can play it, even though a battle is
    // in the records.
    client.show(resultView, false);
    client.play("wait 1\ntap 战斗回放");
    EXPECT_EQ(client.sent(), R"({"club":{"kuaPKbflog":{"cid":8}}})");  // the winner's
}

TEST(UnionWar, ScreensOpenBeforeTheirRecordsHaveCome) {
    Client client;
    // No reply has been given, so each screen has to cope with empty records, both when it is
    // drawn and when it is closed.
    for (const auto view : {unionWarRewardView, joinWarListView, memberListView, moreFightLogView, clubRankView}) {
        client.show(view);
        client.inspect();
        client.play("tap closeBtn");
    }
    client.play("do showHurtRankView\ntap 败方\ntap closeBtn\ndo UnionWarComand.showFightView\nsees 战败");
}

TEST(UnionWar, TheOwnLineOfTheScoresHasThreeForms) {
    // An empty record gives no rank and a score of 0. A cname of "0" means no union, so rid 3 is
    // not shown and the district stays a bare 5. With a real name the rank, 5区 and the score all
    // appear.
    const std::pair<std::string, Texts> cases[] = {
        {"{}", {"排名：未上榜", "积分：0"}},
        {R"({"cname":"0","servid":5,"rid":3})", {"帮会：尚未加入帮会", "排名：未上榜", "区服：5"}},
        {R"({"cname":"甲","servid":5,"rid":3,"score":40})", {"帮会：甲", "排名：3", "区服：5区", "积分：40"}}};
    Client client;
    for (const auto& [own, texts] : cases) {
        client.reply(R"({"a":{"ranking":{"clubkuajf":[{"rid":1,"score":9},{"rid":2,"score":8}],"myclubkuaRid":)" + own +
                     "}}}");
        client.show(clubRankView);
        for (const auto& text : texts) EXPECT_TRUE(client.sees(text)) << text;
        // The ranking has two entries, and his own rid of 3 must not add a third card.
        EXPECT_FALSE(client.sees("card3"));
        client.play("tap closeBtn");
    }
}

}  // namespace
