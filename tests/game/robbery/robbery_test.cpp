/*
 * Checks the pursuit of the robber, from the tap on a button through the request to the answer
 * that frees the buttons again. The helper sets up the street and must run first; the tests then
 * vary the answer, from refusal and plain success to a countdown and a victory.
 */
#include "game/robbery/robbery.h"
#include "client.h"

using namespace game::robbery;

static void enter(Client& client) {
    // 50 of the boss's 200 life gives the 25% that the tests read.
    client.reply(R"({"a":{"treasure":{"cfg":{"boss":200},"bossinfo":{"hp":50},"bag":{"baozu":5}}}})");
    client.show(robberyView);
    client.tap("prosImg1");
}

TEST(Robbery, EveryOutcomeOfAPursuitGivesTheButtonsBack) {
    Client client;
    enter(client);
    EXPECT_TRUE(client.sees("25%"));
    // No answer, not even an unknown state or an empty object, may leave the buttons locked. The
    // next round proves it, as its tap must send a request again.
    for (const char* reply : {R"({"s":0})", R"({"s":2})", R"({"s":7})", "{}"}) {
        client.tap("useBt2");
        EXPECT_EQ(client.sent(), R"({"huodong":{"hd422play":{"id":1,"type":1}}})");
        EXPECT_FALSE(client.canTap("useBt"));
        client.reply(reply);
    }
    client.tap("useBt");
    EXPECT_EQ(client.sent(), R"({"huodong":{"hd422play":{"id":1,"type":2}}})");
    client.reply(R"({"s":2,"u":{"treasure":{"bossinfo":{"cd":{"next":9000000000,"label":"treasure"}}}}})");
    EXPECT_TRUE(client.sees("cdTime")) << "others have chased him off";
}

TEST(Robbery, ARefusedPursuitLeavesTheStreetAsItIs) {
    Client client;
    client.reply(R"({"a":{"system":{"sys":{"time":1800000000}}}})");
    enter(client);
    // The end of this countdown lies before the server's time set above, so no countdown may show,
    // neither now nor after the refusal.
    client.reply(R"({"u":{"treasure":{"bossinfo":{"cd":{"next":1700000000,"label":"treasure"}}}}})");  // he is back
    client.tap("useBt2");
    client.reply(R"({"s":0})");
    EXPECT_TRUE(client.sees("25%"));
    EXPECT_FALSE(client.sees("cdTime"));
}

TEST(Robbery, AVictoryShowsAfterTheChaseAndHoldsTheButtonsUntilItIsSeen) {
    Client client;
    enter(client);
    client.tap("useBt");
    client.reply(R"({"a":{"treasure":{"fight":{"state":1},"bossinfo":{"hp":0}}}})");
    // The victory waits for the chase: it is not there after 1.2 seconds but is after 2.2. Until
    // it is confirmed the buttons stay locked, so no second pursuit can start behind it.
    client.wait(1.2);
    EXPECT_FALSE(robberyWinView.isShown());
    EXPECT_FALSE(client.canTap("useBt"));
    client.wait(1);
    client.play("tap 确定");
    EXPECT_TRUE(client.canTap("useBt"));
}
