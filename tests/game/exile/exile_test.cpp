/*
 * Checks what a further seat of exile costs and when a recall becomes free. Both follow from the
 * banish section: deskCashList and the number of desks give the price, and each exile's countdown,
 * held against the server's clock, gives the kind of recall.
 */
#include "game/exile/exile.h"
#include "client.h"

using namespace game::exile;

TEST(Exile, ASeatBeyondTheListCostsAsMuchAsTheLast) {
    Client client;
    EXPECT_FALSE(ExileProxy::getNeedCash());
    client.reply(
        R"({"a":{"banish":{"deskCashList":[{"id":1,"cash":1},{"id":2,"cash":20},{"id":3,"cash":30},{"id":9,"cash":90}]}}})");
    for (const auto& [seats, price] : {std::pair{1, 20}, {3, 30}, {8, 90}, {9, 30}}) {
        // The price is looked up under the next seat's id: 1 seat asks for id 2 and gets 20, 8 ask
        // for id 9 and get 90. Ids 4 and 10 aren't listed, and both give 30.
        client.reply(R"({"a":{"banish":{"base":{"desk":)" + toText(seats) + "}}}}");
        EXPECT_EQ(ExileProxy::getNeedCash(), price) << seats;
    }
}

TEST(Exile, TheRecallIsPaidUntilTheClockHasPassedItsEnd) {
    Client client;
    client.reply(
        R"({"a":{"system":{"sys":{"time":1000}},"hero":{"heroList":[{"id":1,"banish":1}]},"banish":{"base":{"desk":2},
        "list":[{"id":1,"hid":1,"cd":{"next":1004,"label":"banish"}},{"id":2,"hid":7},{"id":5,"hid":1}]}}})");
    client.show(exileView);
    EXPECT_EQ(client.read("name"), "1.石敢言") << "a servant who is not owned leaves his seat free";
    for (const std::string type : {"1", "0"}) {
        client.tap("1.石敢言");
        client.wait(0.5);
        client.tap("确定");
        EXPECT_EQ(client.sent(), R"({"fapei":{"recall":{"type":)" + type + R"(,"did":1}}})");
        // The answer brings no new list, so the exile stays for the second round. By then the
        // clock is past 1004 and the same taps must send type 0.
        client.reply(R"({"s":0})");
        client.wait(6);
        EXPECT_TRUE(client.sees("可免费召回"));
    }
}
