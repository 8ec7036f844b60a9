/*
 * Sets VIP levels inside and beyond the table and reads the row used: 13 gets the 15 visits of 12,
 * and -1 the 3 of level 0.
 */
#include "conf/vip.h"
#include "client.h"
#include "game/vip/vip.h"

TEST(Vip, ALevelOutsideTheTableTakesTheNearestRow) {
    Client client;
    for (const auto& [level, visits] : {std::pair(0, 3), {5, 8}, {12, 15}, {13, 15}, {-1, 3}}) {
        client.reply(R"({"a":{"user":{"user":{"vip":)" + toText(level) + "}}}}");
        EXPECT_EQ(game::vip::getVipConf().tili, visits) << "VIP " << level;
    }
}
