/*
 * Checks the treasure field: the order of its tasks, the digging, the prize for a full line and
 * the step to the next field. A dig's reply already holds the new state, but the board shows it
 * only after the find has been closed.
 */
#include "game/treasure/treasure.h"
#include "tests/client.h"

using namespace game::treasure;

TEST(Treasure, TasksToClaimComeFirstAndClaimedOnesLast) {
    Client client;
    client.reply(R"({"a":{"wbhuodong":{"wabao":{"cfg":{"chutou":[
        {"id":1,"isGet":2},{"id":2,"isGet":1},{"id":3},{"id":4,"isGet":1}]}}}}})");
    std::vector<Id> order;
    for (const auto& task : proxy<TreasureProxy>().taskInfo()) order.push_back(task.id);
    // Tasks 2 and 4 can both be claimed and keep the order of the reply; 3 is still open and 1 has
    // been claimed.
    EXPECT_EQ(order, (std::vector<Id>{2, 4, 3, 1}));
}

// Cells 1 to 3 are dug and lastCell is the isGet of cell 4, so 2 completes the row whose prize is
// entry 5, of type 2. The text has no outer braces, so a caller can add "win" beside it.
static std::string oneRow(int lastCell, int hoes) {
    return R"("wabao":{"cons":)" + toText(hoes) + R"(,"cfg":{"rwd":[{"id":1,"type":1,"isGet":2},
        {"id":2,"type":1,"isGet":2},{"id":3,"type":1,"isGet":2},{"id":4,"type":1,"isGet":)" +
           toText(lastCell) + R"(},{"id":5,"type":2,"isGet":1}]}})";
}

TEST(Treasure, TheBoardWaitsForItsFindAndLightsAFullLineOnce) {
    Client client;
    client.reply(R"({"a":{"wbhuodong":{)" + oneRow(0, 3) + "}}}");
    client.show(treasureView);
    client.tap("digBtn");
    client.reply(R"({"s":1,"a":{"wbhuodong":{)" + oneRow(2, 2) + R"(,"win":{"chid":4,"items":{"id":61}}}}})");
    EXPECT_FALSE(client.canTap("closeBtn"));
    client.wait(3);
    // The reply has brought two hoes and the full row, yet both stay hidden until 确定 closes the
    // find.
    EXPECT_EQ(client.read("hoes"), "铁锄：3");
    EXPECT_EQ(client.count("wabao2"), 0);
    client.tap("确定");
    client.wait(1);
    EXPECT_EQ(client.read("hoes"), "铁锄：2");
    EXPECT_EQ(client.count("wabao2"), 1);
    EXPECT_FALSE(proxy<TreasureProxy>().takeLineEffect(5));
    client.reply(R"({"a":{"wbhuodong":{"wabao":{"cfg":{"rwd":[{"id":1,"type":1},{"id":2,"type":1},{"id":3,"type":1},
        {"id":4,"type":1},{"id":5,"type":2}]}}}}})");
    EXPECT_EQ(client.count("wabao2"), 0) << "the field is a new one";
}

TEST(Treasure, BehindTheLastChestLiesTheNextField) {
    Client client(Client::veteran);
    client.play("tap btn_act\nwait 1\ntap act296/btn");
    // Ids 1 to 23 are set as claimed and 24 as ready. Claiming 24 finishes the field, so the dig
    // that follows takes place in the next one.
    for (int id = 1; id <= 24; ++id)
        client.play("given wbhuodong.wabao.cfg.rwd." + toText(id) + ".isGet " + (id == 24 ? "1" : "2"));
    client.play("tap entry24\ntap 确定\ntap digBtn\nwait 3\ntap 确定\nsees 铁锄：8");
}

TEST(Treasure, ADigWithoutAKnownCellGivesTheControlsBack) {
    // One reply without success, one success without a find, and one find in cell 99, which the
    // field lacks. The dig can't play to its end in any of them, so the lock has to be released
    // another way.
    for (const char* reply : {R"({"s":2})", R"({"s":1})", R"({"s":1,"a":{"wbhuodong":{"win":{"chid":99}}}})"}) {
        Client client;
        client.reply(R"({"a":{"wbhuodong":{)" + oneRow(0, 3) + "}}}");
        client.show(treasureView);
        client.tap("digBtn");
        client.reply(reply);
        client.wait(1);
        EXPECT_TRUE(client.canTap("digBtn")) << reply;
    }
}
