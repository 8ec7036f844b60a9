/*
 * Plays campaign and boss fights from the player's side. A test sets up the user by a pushed
 * reply, opens a fight view, taps, and then answers the request itself, so that foreign, early or
 * missing results can be put between the steps. The reply of a won fight carries the changed user
 * in its u part and the result to be played under a.user.win.
 */
#include "game/fight/fight.h"
#include "client.h"
#include "game/guide/guide.h"
#include "gameui/parts/boss_hit_screen.h"
#include "gameui/switches.h"

using namespace game;

// Switches that a test passes take the place of the default btnSkip:1 and are not added to it.
static void become(Client& client, const std::string& user, const std::string& switches = "btnSkip:1") {
    client.reply(R"({"a":{"user":{"ep":{"e1":100},"user":)" + user + "}}}");
    proxy<GobalSwitchProxy>().setSettings(switches);
}

// 360 is what remains of 1000 soldiers after a deil of 640, so the tests that use this reply begin
// with an army of 1000.
static constexpr auto won = R"({"s":1,"u":{"user":{"user":{"smap":1,"army":360}}},
                                "a":{"user":{"win":{"pvewin":{"deil":640,"kill":800}}}}})";

// The heroes differ in e1 only, where the second has more. He is the one whose id the attack
// sends.
static void meetBoss(Client& client) {
    become(client, R"({"bmap":1,"mmap":6,"smap":40})");
    client.reply(R"({"a":{"hero":{"heroList":[{"id":1,"level":1,"zz":{"e1":1}},{"id":2,"level":1,"zz":{"e1":2}}]}}})");
    client.show(fight::fightBossView);
}

TEST(Fight, ProgressHasALabel) {
    const Client client;
    EXPECT_EQ(fight::getPveString(0), "1.偷鸡的人(县衙后墙)");
    // Progress outside the range still gets a label: -5 reads like 8, and a million reads like
    // 8000.
    EXPECT_EQ(fight::getPveString(-5), fight::getPveString(8));
    EXPECT_TRUE(fight::getPveString(41).starts_with("2.米缸见底("));
    EXPECT_EQ(fight::getPveString(1'000'000), fight::getPveString(8000));
}

TEST(Fight, WhoFightsAutomatically) {
    Client client;
    // Either condition is enough alone: bmap 81 without vip, or vip 3 at bmap 1. The first case
    // stays one short of both.
    for (const auto& [user, may] : {std::pair{R"({"vip":2,"bmap":80})", false},
                                    {R"({"vip":0,"bmap":81})", true},
                                    {R"({"vip":3,"bmap":1})", true}}) {
        become(client, user, "autoFight:1");
        EXPECT_EQ(fight::FightProxy::getAutoFight(), may) << user;
    }
    // The user of the last case may fight automatically, so it is the guide alone that forbids it
    // here.
    proxy<guide::GuideProxy>().isGuiding = true;
    EXPECT_FALSE(fight::FightProxy::getAutoFight());
}

TEST(Fight, AutoFightAndATapAskOnce) {
    Client client;
    become(client, R"({"vip":3,"army":1000})", "autoFight:1");
    client.show(fight::fightEnemyView, 1);
    client.tap("btnStart");
    // Leaves the automatic start time to act after the tap. As nobody answers, a second request
    // would show up beside the first.
    client.wait(2);
    EXPECT_EQ(client.unanswered(), Texts{R"({"user":{"pve":[]}})"});
}

TEST(Fight, TheCountsFallWithTheLosersAndOthersBattlesLeaveOursAlone) {
    Client client;
    become(client, R"({"vip":2,"army":1000})");
    client.show(fight::fightEnemyView, 1);
    client.tap("btnStart");
    client.reply(won);
    // Vip 2 has no skip button although the switch is on. The next test skips with vip 3.
    EXPECT_FALSE(client.sees("btnSkip"));
    EXPECT_FALSE(client.canTap("Button_close"));
    // The reply has already set the army to 360, but the count on screen must not run ahead of the
    // battle.
    EXPECT_TRUE(client.sees("士兵：1000"));

    // A battle of others is pushed while ours is running, and its popup is closed again. Our six
    // figures must outlast both.
    client.reply(R"({"a":{"msgwin":{"fight":{"members":[{"itype":2,"army_type":"../npc1"},{}]}}}})");
    client.wait(0.2);
    session().event([] { session().hide("game.popup.FightViewPopup"); });
    EXPECT_EQ(client.count("hero1") + client.count("npc15"), 6);
    client.wait(10);
    // One side ends at 360 and the other at 0, one text each.
    EXPECT_EQ(client.count("士兵：360") + client.count("士兵：0"), 2);
    EXPECT_TRUE(fight::fightWinView.isShown());
}

TEST(Fight, AReplyWithoutAResultShowsNoOldOne) {
    Client client;
    become(client, R"({"vip":3,"army":1000})");
    client.show(fight::fightEnemyView, 1);
    client.tap("btnStart");
    client.reply(won);
    client.play("tap btnSkip\ntap 点击任意位置继续");
    // The result of the first fight is still known to the client. None of these replies brings a
    // new one, not even the one with s 1, so no battle may start and the close button has to work
    // again.
    for (const char* reply : {R"({"s":0})", R"({"s":1})", R"({"s":2})"}) {
        client.tap("btnStart");
        client.reply(reply);
        client.wait(1);
        EXPECT_FALSE(client.sees("btnSkip")) << reply;
        EXPECT_TRUE(client.canTap("Button_close")) << reply;
    }
}

TEST(Fight, ANewChapterIsAnnouncedAndKeepsItsFirstStory) {
    Client client;
    become(client, R"({"bmap":201,"mmap":1001,"smap":8000})");
    client.play("do checkGuide");
    // At this progress there is nothing to announce, so nothing is saved either.
    EXPECT_TRUE(client.unanswered().empty());

    // The guide is one behind the user in both bmap and smap.
    client.reply(R"({"a":{"user":{"user":{"bmap":2,"mmap":6,"smap":40},"guide":{"bmap":1,"mmap":6,"smap":39}}}})");
    client.play("do checkGuide\nsees 2.米缸见底");
    // The save takes over bmap 2 but leaves smap at 39, one behind the user's 40. With 40 the
    // first story of the chapter would count as told.
    EXPECT_EQ(client.sent(), R"({"guide":{"guide":{"bmap":2,"smap":39,"mmap":6}}})");
}

TEST(Fight, APrisonerBelongsToTheKillThatTookHim) {
    Client client;
    meetBoss(client);
    // This prisoner comes before the attack, so the kill that follows must not present him as its
    // own.
    client.reply(R"({"a":{"laofang":{"win":{"shouyawin":{"fid":3}}}}})");
    client.tap("btn_fight");
    EXPECT_EQ(client.sent(), R"({"user":{"pvb":{"id":2}}})");
    client.reply(R"({"s":1,"u":{"user":{"user":{"bmap":2}}},"a":{"user":{"win":{"pvbwin":{"damage":9,"bmid":1}}}}})");
    EXPECT_FALSE(client.canTap("closeBtn"));
    client.wait(2.5);
    EXPECT_FALSE(session().isShown("game.cell.PrisonerView"));
    // The name follows bmid 1 of the result, although the same reply has moved the user on to bmap
    // 2.
    EXPECT_EQ(client.read("txt_name"), "鸡毛三");
    client.play("tap 点击任意位置继续");
    EXPECT_FALSE(fight::fightBossView.isShown());
}
