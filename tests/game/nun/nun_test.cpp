/*
 * Checks prices in the nunnery: calling a banished wife back and buying another seat.
 */
#include "game/nun/nun.h"
#include "client.h"

using namespace game;

TEST(Nunnery, ARecallCostsTenForEachDayBegun) {
    // Three days and a minute begin a fourth day, so the price is 4 * 10 = 40; with no time left
    // the recall goes out without a question and as type 0.
    for (const auto& [left, price] : {std::pair(3 * 86400 + 60, "40"), {60, "10"}, {0, ""}}) {
        Client client;
        const auto end = (proxy<ServerClock>().second = 1700000000) + left;
        client.reply(R"({"a":{"wife":{"banishList":[{"id":2,"wid":1,"cd":{"label":"banish","next":)" + toText(end) +
                     "}}]}}}");
        session().event([] { nun::recall(2); });
        if (left > 0) client.play(std::string("sees 召回*×") + price + "*\ntap 确定");
        EXPECT_EQ(client.sent(), R"({"wife":{"recall":{"type":)" + toText(left > 0 ? 1 : 0) + R"(,"did":2}}})");
    }
}

TEST(Nunnery, ASeatBeyondTheListCostsTheLastPriceAndWithoutOneNoneIsSold) {
    Client client;
    client.show(nun::nunView);
    EXPECT_FALSE(client.canTap("buyButton"));
    client.reply(R"({"a":{"wife":{"deskCashList":[{"id":1,"cash":10},{"id":2,"cash":20},{"id":3,"cash":30}]}}})");
    EXPECT_TRUE(client.canTap("buyButton"));
    // Without a seat count from the server the second entry's price holds; 7 seats lie beyond the
    // three entries and cost the last one's 30.
    EXPECT_EQ(proxy<nun::NunProxy>().getNeedCash(), 20);
    client.reply(R"({"a":{"wife":{"banishDesk":{"desk":7}}}})");
    EXPECT_EQ(proxy<nun::NunProxy>().getNeedCash(), 30);
    EXPECT_TRUE(client.sees("席位：0/7"));
}
