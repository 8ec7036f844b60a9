/*
 * Checks the recharge event of a union: the state of each reward tier by day, and how the open
 * screen moves on when the dates of a new event arrive.
 */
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
    // He joined on day 2, so day 1 is lost to him. Day 2 is over as well, although the 9 recharged
    // would cover the 3 needed.
    EXPECT_EQ(tierState(1, first), Claim::over);
    EXPECT_EQ(tierState(2, first), Claim::over);
    EXPECT_EQ(tierState(3, first), Claim::ready);
    EXPECT_EQ(tierState(3, second), Claim::claimed);
    // Day 4 is today with 1 of 3, so the tier can still be reached.
    EXPECT_EQ(tierState(4, first), Claim::locked);
    client.reply(
        R"({"a":{"system":{"sys":{"time":1700000200}},"bhczhuodong":{"user":{"inday":2,"today":4,"cz":[{"day":2}]}}}})");
    // An entry for day 2 in his own cz opens the day of joining to him.
    EXPECT_EQ(tierState(2, first), Claim::ready);
    // The clock has passed eTime, so what was locked can't be reached any more.
    EXPECT_EQ(tierState(4, first), Claim::over);
}

TEST(UnionCharge, TheOpenScreenGoesOnToTheFirstDayOfTheNextEvent) {
    Client client;
    // Day 2 has no record, and the totals 11 and 33 tell which day the screen shows.
    const auto tell = [&client](const std::string& dates, Id today) {
        client.reply(R"({"a":{"bhczhuodong":{"info":{)" + dates + R"(},"cfg":[{"day":1},{"day":2},{"day":3}],
            "clubczinfo":[{"day":1,"constotal":11},{"day":3,"constotal":33}],"user":{"today":)" +
                     toText(today) + "}}}}");
        client.wait(0.1);
    };
    tell(R"("sTime":1700000000,"eTime":1700200000)", 3);
    client.show(unionChargeView);
    const std::string dates = client.read("activityTime");
    client.play("sees 33 in money");
    tell(R"("sTime":1700500000,"eTime":1700700000)", 1);
    EXPECT_NE(client.read("activityTime"), dates);
    client.play("sees 11 in money");
    client.tap("btn3");  // a day that is yet to come
    client.play("sees 11 in money");
}

}  // namespace
