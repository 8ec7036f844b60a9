/*
 * Checks the prison by three numbers from the server: the current prisoner, the hits he has had
 * and how many are open. They decide whether there is a message, an empty cell or somebody to hit.
 * A tap sends a hit, and the next reply moves the numbers on.
 */
#include "game/cell/cell.h"
#include "client.h"

using namespace game;

static std::string prison(int current, int hits, int open) {
    return R"({"a":{"laofang":{"laofang":{"da":)" + toText(current) + R"(,"hit":)" + toText(hits) + R"(,"kaifang":)" +
           toText(open) + "}}}}";
}

TEST(Prison, OpensAsThePrisonersStand) {
    struct Case {
        int current, hits, open;
        Texts seen, unseen;
    };
    // Five hits leave 75%, so each takes 5%. In the last row prisoner 4 is next but only 3 are
    // open: the count stays at 3/3 and nobody is drawn.
    const Case cases[] = {{1, 0, 0, {"牢房空空，连老鼠都搬家了"}, {"ListView"}},
                          {1, 0, 3, {"imgTitlebg"}, {"catchNode", "checkBox"}},
                          {1, 5, 4, {"checkBox", "剩余：75%", "1/4"}, {"imgTitlebg"}},
                          {4, 0, 3, {"3/3"}, {"qiuImage", "nameImage", "hpImage", "pImage", "imgTitlebg"}}};
    for (const auto& [current, hits, open, seen, unseen] : cases) {
        Client client;
        client.reply(prison(current, hits, open));
        // Goes through the function and not straight to the view, since it may answer with a
        // message instead.
        session().event(cell::showCellView);
        client.wait(0.7);
        for (const auto& sign : seen) EXPECT_TRUE(client.sees(sign)) << sign;
        for (const auto& sign : unseen) EXPECT_FALSE(client.sees(sign)) << sign;
    }
}

TEST(Prison, TheLastOfTheTableCanBeFinished) {
    Client client;
    client.reply(prison(24, 99, 24));
    client.show(cell::cellView);
    client.tap("touchLayer");
    EXPECT_EQ(client.sent(), R"({"laofang":{"bianDa":{"type":0}}})");
    // 25 lies past the end of the table. The count must stop at 24/24, and no tap may get through
    // while the last one fades.
    client.reply(prison(25, 0, 24));
    client.wait(0.3);
    EXPECT_EQ(client.read("cntText"), "24/24");
    EXPECT_TRUE(client.sees("qiuImage")) << "he fades";
    EXPECT_FALSE(client.canTap("touchLayer"));
    client.wait(0.25);
    EXPECT_FALSE(client.sees("qiuImage"));
}

TEST(Prison, RewardsFloatThoughThePlayerLeaves) {
    Client client;
    client.reply(prison(1, 1, 4));
    client.show(cell::cellView);
    client.tap("checkBox");
    client.tap("touchLayer");
    // The ticked box turns type 0 into type 1.
    EXPECT_EQ(client.sent(), R"({"laofang":{"bianDa":{"type":1}}})");
    client.reply(R"({"a":{"msgwin":{"items":[{"id":2,"count":50}]}}})");
    EXPECT_FALSE(client.sees("Image_11")) << "nobody pleads against one key";
    // The view goes before the reward has floated, so the text must not hang on it.
    session().event([] { cell::cellView.hide(); });
    client.wait(0.3);
    EXPECT_TRUE(client.sees("+50"));
}
