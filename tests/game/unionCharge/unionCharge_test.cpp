#include "game/unionCharge/unionCharge.h"
#include "client.h"

using namespace game::unionCharge;

namespace {

TEST(UnionCharge, ATierOfTheRechargeEventDependsOnTheDayOfJoining) {
    Client client;
    client.reply(R"({"a":{"system":{"sys":{"time":1700000000}},"bhczhuodong":{"info":{"eTime":1700000100},
        "clubczinfo":[{"day":1,"num":9},{"day":2,"num":9},{"day":3,"num":9},{"day":4,"num":1}],
        "user":{"inday":2,"today":4,"rwd":[{"day":3,"list":[{"id":2}]}]}}}})");
    const wire::Shdrwd1 first{.need = 3, .id = 1}, second{.need = 5, .id = 2};
    EXPECT_EQ(tierState(1, first), Claim::over);
    EXPECT_EQ(tierState(2, first), Claim::over);
    EXPECT_EQ(tierState(3, first), Claim::ready);
    EXPECT_EQ(tierState(3, second), Claim::claimed);
    EXPECT_EQ(tierState(4, first), Claim::locked);
    client.reply(
        R"({"a":{"system":{"sys":{"time":1700000200}},"bhczhuodong":{"user":{"inday":2,"today":4,"cz":[{"day":2}]}}}})");
    EXPECT_EQ(tierState(2, first), Claim::ready);
    EXPECT_EQ(tierState(4, first), Claim::over);
}

}  // namespace
