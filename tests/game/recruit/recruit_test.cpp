/*
 * Checks when the recruiting event counts as running and when a toast may be sent, by setting its
 * end, the player's gold and the clock.
 */
#include "game/recruit/recruit.h"
#include "client.h"

TEST(Recruit, ItRunsThoughTheServerTellsOnlyItsEnd) {
    Client client;
    client.show(game::recruit::recruitView);
    EXPECT_TRUE(client.sees("notBegun"));
    client.reply(R"({"a":{"zmhuodong":{"zhaomu":{"cfg":{"info":{"eTime":5000}}}}}})");
    client.wait(0.1);
    EXPECT_FALSE(client.sees("notBegun"));
    EXPECT_TRUE(client.canTap("onebtn"));
}

TEST(Recruit, AToastNeedsItsGoldAndAnEventThatRuns) {
    // The limits themselves pass: 900 gold is just enough, and at second 5000, the end itself, the
    // event still runs. One gold less or one second more sends nothing.
    const struct {
        int gold, second;
        bool isSent;
    } cases[] = {{900, 5000, true}, {899, 5000, false}, {900, 5001, false}};
    for (const auto& [gold, second, isSent] : cases) {
        Client client;
        client.reply(R"({"a":{"zmhuodong":{"zhaomu":{"cfg":{"info":{"eTime":5000}}}},"user":{"user":{"cash":)" +
                     toText(gold) + "}}}}");
        proxy<ServerClock>().second = second;
        game::recruit::sendRecruit(10);
        EXPECT_EQ(client.unanswered().size(), isSent ? 1u : 0u) << gold << " gold at " << second;
    }
}
