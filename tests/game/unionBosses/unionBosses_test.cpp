/*
 * Checks the rules for the union's bosses, namely which are in reach, when one may be opened again
 * and what that costs, and then the fight screen. The fight tests give the player one servant and
 * an open boss first, and let replies change the boss while the screen is shown.
 */
#include "game/union/club.h"
#include "game/unionBosses/unionBosses_views.h"

using namespace game::unionBosses;

namespace {

TEST(UnionBosses, TheBossListEndsBeforeTheEliteBoss) {
    Client client;
    client.reply(club(R"("clubInfo":{"id":12,"level":2})"));
    // Level 2 gives three bosses and level 12 gives thirteen, one more than the level in both
    // cases.
    EXPECT_EQ(bossesInReach().size(), 3);
    client.reply(club(R"("clubInfo":{"id":12,"level":12})"));
    EXPECT_EQ(bossesInReach().size(), 13);
    // One point of health out of 400 million would round to nothing. A boss who still lives shows
    // at least 0.01.
    EXPECT_EQ(healthLeft(1, 400'000'000), 0.01);
    EXPECT_EQ(healthLeft(10'800'000'000, 28'800'000'000), 37.5);
}

TEST(UnionBosses, AKilledBossOpensAgainWithinItsCounts) {
    Client client;
    switchOn("clubBoss:1;clubBossNum:3");
    // The switches alone are not enough: nothing may be reopened before the boss list has come.
    EXPECT_FALSE(mayReopen(1));
    client.reply(club(R"("bossInfoList":{"num":2,"list":[{"gid":1,"count":2},{"gid":2,"count":3}]})"));
    // clubBossNum sets the limit to 3. Boss 1 with a count of 2 is below it, boss 2 has reached
    // it, and boss 3, who isn't in the list, counts as never opened.
    EXPECT_TRUE(mayReopen(1) && !mayReopen(2) && mayReopen(3));
    client.reply(club(R"("bossInfoList":{"num":1})"));
    EXPECT_FALSE(mayReopen(1));
}

TEST(UnionBosses, TheDailyCapLowersThePriceInGold) {
    Client client;
    switchOn("isClubLimitLowNo:1");
    client.reply(club(R"("clubInfo":{"id":12,"level":1,"money":950})"));
    client.show(unionCopyOpenView, 4);
    // With the switch on and money at 950, the price in gold falls to 50, and a tap on btnFund
    // sends nothing.
    EXPECT_EQ(client.read("payMoney"), "50");
    client.tap("btnFund");
    EXPECT_EQ(client.unanswered(), Texts());
}

TEST(UnionBosses, ThePriceOfABossThatOthersHaveKilledIsTold) {
    Client client;
    client.show(unionCopyOpenView, 4);
    // The record comes after the screen was shown, so the open screen has to take up the new
    // price.
    client.reply(club(R"("bossInfo":[{"id":4,"money":777}])"));
    EXPECT_EQ(client.read("payMoney"), "777");
}

TEST(UnionBosses, AHitWithoutAResultLeavesTheFightUsable) {
    Client client;
    client.reply(R"({"a":{"hero":{"heroList":[{"id":1,"level":1,"senior":1}]}}})");
    client.reply(club(R"("bossInfo":[{"id":1,"type":1}])"));
    client.show(unionFightMenu, 1, 200'000'000);
    // None of the three replies holds a hit. After each the button must be back, or the next tap
    // couldn't start.
    for (const char* reply : {R"({"s":0})", R"({"s":2})", "{}"}) {
        client.tap("btn_fight");
        client.reply(reply);
        EXPECT_TRUE(client.sees("btn_fight")) << reply;
    }
    client.tap("btn_fight");
    client.reply(club(R"("win":{"cbosspkwin":{"id":1,"hit":100000000}})"));
    client.wait(1.2);
    // He had 200 million left; the hit of 100 million leaves 100 of 400 million, which is 25%. The
    // reward opens only after the blow has been shown.
    EXPECT_EQ(client.read("txt_blood"), "剩余：25%");
    client.wait(1);
    EXPECT_TRUE(unionkillReward.isShown());
}

TEST(UnionBosses, ABossMayGoWhileThePlayerStandsBeforeHim) {
    Client client;
    client.reply(R"({"a":{"hero":{"heroList":[{"id":1,"level":1,"senior":1}]}}})");
    client.reply(club(R"("bossInfo":[{"id":1,"type":1}])"));
    client.show(unionFightMenu, 1, 200'000'000);
    // Both ends reach the same open screen, which has to change its text and take the button away
    // without being shown anew.
    for (const auto& [type, end] : {std::pair{2, "union.killed"}, {3, "union.scaped"}}) {
        client.reply(club(R"("bossInfo":[{"id":1,"type":)" + toText(type) + "}]"));
        client.wait(0.1);
        EXPECT_TRUE(client.sees(lang(end)));
        EXPECT_FALSE(client.sees("btn_fight"));
    }
}

}  // namespace
