/*
 * Checks how the union's hall opens, alone or with the shop over it, which hint it gives, who may
 * go on to the war and what happens to a player who is expelled.
 */
#include "game/union/club.h"
#include "game/union/keys.h"

using namespace game::union_;

namespace {

TEST(UnionHall, OneRequestOpensTheShopOverTheHall) {
    Client client;
    join(client, post::member);
    enterUnionMenu("requestShopList");
    // Both questions travel in one request, so a single reply lets the hall and the shop open
    // together.
    EXPECT_EQ(client.sent(), R"({"club":{"clubInfo":[],"shopList":[]}})");
    client.reply(club(R"("shopList":[{"id":1,"item":{"id":71},"num":0}])"));
    client.wait(0.5);
    EXPECT_TRUE(unionMenuView.isShown() && moreView.isShown());
    // num is 0, so the exchange is refused on the spot and no request goes out.
    client.tap("exchangeBtn");
    EXPECT_TRUE(client.sees(lang("union.noCnt")));
    EXPECT_EQ(client.unanswered(), Texts());
}

TEST(UnionHall, TheHallsHintFollowsTheWar) {
    const struct {
        Id level, heroid;
        // Level 2 is too low for the war. At level 3 the hint depends on whether a servant has
        // been sent, that is, whether heroid is 0.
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

TEST(UnionHall, TheWayToTheWarLeadsThroughAnOpenHallOfLevelThree) {
    for (const Id level : {2, 3}) {
        Client client;
        switchOn("mengZhan:1");
        join(client, post::member, level);
        client.show(unionMenuView);
        enterCrossUnionFight();
        // Answers what was asked on the way, so that unanswered() holds only what follows: the
        // war's question at level 3, nothing at level 2.
        client.reply("{}");
        client.wait(1.1);
        EXPECT_EQ(client.unanswered(), level == 3 ? Texts{R"({"club":{"kuaPKinfo":[]}})"} : Texts());
    }
}

TEST(UnionHall, WhoIsExpelledDuringAFightTakesNoLogHome) {
    Client client;
    join(client, post::member);
    client.show(unionMenuView);
    changeStrip(bossLog);
    EXPECT_TRUE(moreView.isShown());
    client.reply(club(R"("memberInfo":{"cid":0})"));
    // The expulsion came while the boss's log was open. Going back to the union's log now has to
    // close the hall and the strip, as there is no union to show.
    changeStrip(unionLog);  // the fight is over
    EXPECT_FALSE(unionMenuView.isShown() || moreView.isShown());
}

}  // namespace
