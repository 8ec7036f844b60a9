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
    tell(client, R"({"mykuashiliRid":{"rid":4},)" + status + "}");
    EXPECT_TRUE(client.unanswered().empty());
    EXPECT_TRUE(client.sees(lang("act.baifu.nojion")));
    EXPECT_FALSE(client.sees("myPersonRank"));
    tell(client, "{" + status + "}");
    EXPECT_EQ(client.unanswered().size(), 1);
}

TEST(Crossshili, ThePreselectionListsOnlyWhatItHasAskedFor) {
    Client client;
    const std::string list = R"({"s":1,"a":{"cbhuodong":{"shililist":[{"rid":1,"name":"甲"}]}}})";
    client.reply(list);
    client.show(race().preListRankView);
    EXPECT_FALSE(client.sees("甲"));
    client.reply(list);
    EXPECT_TRUE(client.sees("甲"));
}

TEST(Crossshili, AClaimedRewardStaysClaimedWhenTheTimeRunsOut) {
    Client client;
    client.reply(R"({"a":{"system":{"sys":{"time":1000}},"kuacbhuodong":{"kuashili":{"get":1,"cd":{"next":1004}}}}})");
    client.play("do initTime\ndo CrossShiliCommand.showListReward\ntap btnGet");
    EXPECT_EQ(client.sent(), R"({"huodong":{"hd313Get":[]}})");
    client.reply(R"({"s":1})");
    client.play("wait 6\nsees 已领取");
    EXPECT_FALSE(client.canTap("btnGet"));
}
