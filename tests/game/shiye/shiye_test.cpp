/*
 * Feeds affairs to the view by replies and checks what it shows, what a choice sends and when the
 * empty state returns.
 */
#include "game/shiye/shiye.h"
#include "client.h"
#include "game/home/home.h"

using namespace game;

TEST(Affairs, TwoAtOnceEndTheWait) {
    Client client;
    client.show(shiye::shiyeView);
    EXPECT_TRUE(client.sees("gNoevent"));
    client.reply(R"({"a":{"jingYing":{"exp":{"type":0,"itemid":0,"count":7,"cd":{"num":2}}}}})");
    EXPECT_EQ(client.read("num"), "待办政务：2/3");
    EXPECT_EQ(client.read("getTxt"), "元宝+7, 政绩+1");
    EXPECT_TRUE(proxy<home::HomeProxy>().shiyeCan);
}

TEST(Affairs, TheSettledOneStaysUntilItHasFaded) {
    Client client;
    client.reply(R"({"a":{"jingYing":{"exp":{"itemid":3,"count":700,"cd":{"num":1}}}}})");
    client.show(shiye::shiyeView);
    client.tap("choice1");
    EXPECT_EQ(client.sent(), R"({"user":{"zhengWu":{"act":1}}})");
    // This reply already carries the next item with 900, yet the settled one with 700 stays until
    // the half second below is over. As num is 0, the empty state follows it.
    client.reply(R"({"a":{"jingYing":{"exp":{"itemid":4,"count":900,"cd":{"num":0}}}}})");
    EXPECT_TRUE(client.sees("700") && client.sees("粮食+700"));
    EXPECT_FALSE(proxy<home::HomeProxy>().shiyeCan);
    client.wait(0.5);
    EXPECT_TRUE(client.sees("gNoevent"));
    EXPECT_FALSE(client.sees("gResImage"));
}
