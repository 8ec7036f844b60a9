/*
 * Checks that the gold shown falls with the tap, before the answer, and comes back after a
 * refusal.
 */
#include "game/unionConstruction/unionConstruction.h"
#include "client.h"

using namespace game::unionConstruction;

namespace {

TEST(UnionConstruction, ARefusedBuildGivesTheGoldBack) {
    Client client;
    client.reply(R"({"a":{"user":{"user":{"cash":150}}}})");
    client.show(unionConstructionView);
    client.play("tap buildBtn near 重金翻新");
    // The build costs 100 of the 150.
    EXPECT_EQ(client.read("goldText"), "50");
    client.reply(R"({"s":0})");
    EXPECT_EQ(client.read("goldText"), "150");
}

}  // namespace
