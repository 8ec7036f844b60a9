/*
 * Covers the two bosses, from the gate through the fight to shop and ranking. Replies put the
 * state of a raid into the game, a script taps and looks, and the request sent shows which servant
 * or ware was chosen. Several tests let a raid end or a boss fall while a window is open, because
 * the result has to be seen before the screen changes. Those that skip hours use a ready-made
 * player instead of single replies.
 */
#include "game/boss/boss.h"
#include "client.h"
#include "sornmvc/config.h"

using namespace game;

// The text has to be a whole JSON object; only the two outer levels are closed here.
static void tell(Client& client, const std::string& wordboss) {
    client.reply(R"({"s":1,"a":{"wordboss":)" + wordboss + "}}");
}

// Strengths of 800, 1200 and 5000: against a wave with 1000 left the first is too weak and the
// third is more than needed.
static void hire(Client& client) {
    client.reply(R"({"a":{"hero":{"heroList":[{"id":1,"aep":{"e1":800}},{"id":2,"aep":{"e1":1200}},
                                              {"id":3,"aep":{"e1":5000}}]}}})");
}

TEST(Boss, TheGateIsThatOfTheRaidUntilItIsOver) {
    for (const Id state : {0, 1, 2, 3}) {
        Client client;
        config().appHide = "1";
        tell(client, R"({"menggu":{"state":)" + toText(state) + "}}");
        client.play("do inBossView\nsees btnChange\nsees not btnRank");
        // Only state 3 leads on to the second boss; 0, 1 and 2 stay at the raid's gate.
        EXPECT_EQ(boss::dBossReadyView.isShown(), state == 3);
        EXPECT_EQ(client.sent(), R"({"wordboss":{"wordboss":[]}})");
    }
}

TEST(Boss, TheWeakestWhoCanFellAWaveGoesAndTheLogBeginsWithTheLatest) {
    Client client;
    hire(client);
    // The rows come as 5, 9, 7 and are shown by falling id: 乙, 丙, 甲.
    tell(client, R"({"menggu":{"state":2,"bo":1,"damage":199110},"rwdLog":[{"id":5,"name":"甲","num2":124},
                     {"id":9,"name":"乙","num2":124},{"id":7,"name":"丙","num2":124}]})");
    client.show(boss::lBossFightView);
    client.play("sees 1.乙\nsees 3.甲\nsees 剩余兵力：1000\ntap btn_fight");
    EXPECT_EQ(client.sent(), R"({"wordboss":{"hitmenggu":{"id":2}}})");

    tell(client, R"({"menggu":{"state":2,"bo":2},"win":{"mghitwin":{"bo":1,"damage":1200}}})");
    client.wait(1.2);
    // The reply already speaks of wave 2, yet the screen stays with the felled wave at 0 until the
    // player taps on. Only then does the next one appear with its 450310.
    EXPECT_EQ(client.read("txt_blood"), "剩余兵力：0");
    client.play("tap 点击任意位置继续\nsees 剩余兵力：450310\ntap btn_fight");
    client.reply(R"({"s":1})");  // the result of the first hit is not shown again
    EXPECT_TRUE(client.canTap("btn_fight"));
}

TEST(Boss, TheEndOfTheRaidWaitsForTheListOfServants) {
    Client client(Client::veteran);
    client.play(R"(given hero.heroList [{"id":1,"level":1}]
                   do inBossView
                   tap btnFight
                   tap btn_servant
                   skip 10m
                   wait 3
                   sees not 离开
                   tap 确定
                   tap 离开
                   sees 匈奴兵正在攻城)");
    // Leaving has to close both windows of the raid, or one would lie beneath the next gate.
    EXPECT_FALSE(boss::lBossFightView.isShown() || boss::lBossReadyView.isShown());
}

TEST(Boss, WhoSleepsOnTheBattlefieldUntilTheNextDayHearsThatTheRaidIsOver) {
    Client client(Client::newcomer);
    client.play(R"(skip 21h
                   do inBossView
                   tap btnFight
                   skip 20h
                   tap 离开
                   sees 预计来袭时间
                   sees not btn_fight)");
}

TEST(Boss, AKillCountsBeforeAHitInTheSameReply) {
    // The same two results in either order: the order of the keys in a reply must not decide which
    // window is shown.
    for (const std::string win :
         {R"({"g2dHit":{"damage":5},"g2dKill":{"score":1}})", R"({"g2dKill":{"score":1},"g2dHit":{"damage":5}})"}) {
        Client client;
        hire(client);
        // 20000000000 of 30000000000 are left, which is 66.666...%: the screen cuts after two
        // digits and does not round. Both numbers are too large for 32 bits.
        tell(client, R"({"ge2dan":{"state":2,"allhp":30000000000,"damage":10000000000}})");
        client.show(boss::dBossFightView);
        client.play("sees 剩余血量：66.66%\ntap btn_fight");
        tell(client, R"({"ge2dan":{"state":4,"allhp":3},"win":)" + win + "}");
        client.play("sees Image_kill");
        // The reply brings a new total and no damage, and a fallen boss has to read 0% all the
        // same.
        EXPECT_EQ(client.read("txt_blood"), "剩余血量：0%");
        EXPECT_FALSE(boss::rankRewardView.isShown());
        client.play("tap 点击任意位置继续\nsees 匈奴王见势不妙*\nsees not btn_fight");
    }
}

TEST(Boss, ThePriceGoesByThePurchasesLeft) {
    Client client;
    tell(client, R"({"shop":{"score":7,"buys":[{"id":1,"num":3},{"id":2,"num":10}]}})");
    client.show(boss::bossChangeView);
    client.play("sees 战功：400 near 剩余：7\nsees 已兑完 near 剩余：0\nsees 战功：300\ntap 兑换 #2");
    // The request goes out with a score of only 7, though prices of 300 and 400 are on show.
    EXPECT_EQ(client.sent(), R"({"wordboss":{"shopBuy":{"id":2}}})");
}

TEST(Boss, TheRankingShowsAtOnceWhatIsKnown) {
    Client client;
    tell(client, R"({"scoreRank":[{"id":1,"rid":1,"name":"甲","num":9}],"g2dkill":[{"id":1,"rid":1,"name":"乙"}]})");
    client.show(boss::bossRankView);
    // An answer without lists must not empty the two that are already there.
    client.reply(R"({"s":1})");
    client.play("sees 甲\ntap btnKill\nsees 乙");
}
