/*
 * Opens the seven day gifts as a veteran and expects a claimable day3 beside a closed day4.
 */
#include "client.h"

TEST(SevenDays, NoGiftIsHadBeforeItsDay) {
    Client client(Client::veteran);
    client.play("tap act287/btn");
    for (const auto& [day, isReady] : {std::pair("day3", true), {"day4", false}}) {
        client.tap(day);
        EXPECT_EQ(client.canTap("getBtn"), isReady) << day;
    }
}
