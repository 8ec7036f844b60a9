/*
 * Checks the race between servers: its status, reward, ranking and chat. Most tests feed a
 * kuacbhuodong section through tell, open a view taken from the proxy and compare the requests
 * still unanswered, so a superfluous request fails as surely as a lacking one.
 */
#include "game/crossshili/crossshili.h"
#include "client.h"

using namespace game;

static crossshili::RaceProxy& race() { return proxy<crossshili::CrossShiliProxy>(); }

static void tell(Client& client, const std::string& section) {
    client.reply(R"({"s":1,"a":{"kuacbhuodong":)" + section + "}}");
}

TEST(Crossshili, AStatusAsksForTheRankingUnlessItCameWithIt) {
    Client client;
    const std::string status = R"("kuashili":{"type":1,"comein":0,"cd":{"next":9000000000}})";
    tell(client, "{" + status + "}");
    client.show(race().mainView);
    EXPECT_EQ(client.unanswered(), Texts{R"({"huodong":{"hd313UserRank":[]}})"});
    // The ranking stands in the same reply as the status, so nothing is left to ask. The same
    // status alone, sent below, must ask again.
    tell(client, R"({"mykuashiliRid":{"rid":4},)" + status + "}");
    EXPECT_TRUE(client.unanswered().empty());
    EXPECT_TRUE(client.sees(lang("act.baifu.nojion")));
    EXPECT_FALSE(client.sees("myPersonRank"));
    tell(client, "{" + status + "}");
    EXPECT_EQ(client.unanswered().size(), 1);
}

TEST(Crossshili, AClaimedRewardStaysClaimedWhenTheTimeRunsOut) {
    Client client;
    client.reply(R"({"a":{"system":{"sys":{"time":1000}},"kuacbhuodong":{"kuashili":{"get":1,"cd":{"next":1004}}}}})");
    client.play("do initTime\ndo CrossShiliCommand.showListReward\ntap btnGet");
    EXPECT_EQ(client.sent(), R"({"huodong":{"hd313Get":[]}})");
    // The reply brings no new value of get, so the game itself has to remember the claim when the
    // clock passes 1004, four seconds after its start at 1000.
    client.reply(R"({"s":1})");
    client.play("wait 6\nsees 已领取");
    EXPECT_FALSE(client.canTap("btnGet"));
}

TEST(Crossshili, ServersThatShareAPlaceAreAllShown) {
    Client client;
    // Places go by order in the list, not by rid: server 6 shares rid 1 but fills the second
    // button, and the fourth entry moves on to the list. Seating by rid would lose servers 6 and
    // 8.
    tell(client, R"({"qufulist":[{"rid":1,"serv":5},{"rid":1,"serv":6},{"rid":3,"serv":7},{"rid":3,"serv":8}]})");
    client.show(race().listRankView, 2);
    client.play("sees 5区 in btnRank1\nsees 6区 in btnRank2\nsees 7区 in btnRank3\nsees 8区 in listView");
}

TEST(Crossshili, APullPastTheTopAsksForWhatCameBeforeTheOldestLine) {
    Client client;
    tell(client, R"({"chat":[{"id":9,"msg":"乙"},{"id":8,"msg":"甲"}]})");
    client.show(race().chatView);
    client.play("drag listView 0 -600\nwait 1");
    EXPECT_EQ(client.unanswered(), Texts{R"({"huodong":{"hd313Log":{"id":8}}})"});
    client.reply(R"({"s":1})");
    EXPECT_TRUE(client.sees(lang("activity.sucget")));
}
