/*
 * Feeds a client with server replies and checks a building site of the union: in which order
 * servants are offered, what is requested once a building is finished, and how a tap shortens the
 * sending of a servant. Order matters in the last three tests, which differ in whether the view,
 * the tap on sendBtn or the news of the finished building comes first.
 */
#include "game/unionWorks/unionWorks.h"
#include "game/union/club.h"

using namespace game::unionWorks;

namespace {

TEST(UnionWorks, ServantsWhoCanWorkComeFirst) {
    Client client;
    client.reply(R"({"a":{"hero":{"heroList":[{"id":1,"aep":{"e1":5}},{"id":2,"aep":{"e1":5}},{"id":3,"aep":{"e1":9}},
        {"id":4,"aep":{"e1":1,"e2":20}},{"id":5,"banish":1}]},"club":{"householdft":[{"id":3,"h":0,"f":1}]}}})");
    const auto order = [](const char* nature) {
        std::string ids;
        for (const Worker& worker : sortServant(nature)) ids += toText(worker.id);
        return ids;
    };
    // Servants 1 and 2 tie at 5 and keep their list order, 4 follows with 1. Servant 3 has the
    // highest e1, 9, yet stands last because of his householdft entry with h 0; banished 5 is left
    // out.
    EXPECT_EQ(order("e1"), "1243");
    // Nobody has an e5, yet 4 leads: his 1 + 20 = 21 over both attributes beats the 5 of 1 and 2.
    EXPECT_EQ(order("e5"), "4123");
    proxy<UnionWorksProxy>().isWeakestFirst = true;
    // Reversing also turns the tie round, 2 before 1, but 3 stays at the end.
    EXPECT_EQ(order("e1"), "4213");
    EXPECT_EQ(selectServant(sortServant("e1"), 4), 3);
}

TEST(UnionWorks, NobodyIsSentToABuildingThatOthersHaveFinished) {
    Client client;
    client.reply(R"({"a":{"hero":{"heroList":[{"id":1,"level":1,"senior":1}]}}})");
    client.show(houseHoldMakeView, 1);
    client.tap("sendBtn");
    client.wait(1);
    client.reply(club(R"("householdInfo":[{"id":1,"hp":50000000}])"));
    client.wait(1);
    // The loop also passes when nothing is waiting; what it rules out is any request other than
    // the one for the prize.
    for (const auto& request : client.unanswered()) EXPECT_EQ(request, R"({"club":{"householdCjInfo":[]}})");
    EXPECT_TRUE(client.sees("recordBtn"));
}

TEST(UnionWorks, WhoLooksOnWhileOthersFinishABuildingHearsOfThePrize) {
    Client client;
    client.show(houseHoldMakeView, 1);
    EXPECT_EQ(client.unanswered(), Texts());
    client.reply(club(R"("householdInfo":[{"id":1,"hp":50000000}])"));
    client.wait(1);
    EXPECT_TRUE(client.sees("recordBtn"));
    EXPECT_EQ(client.unanswered(), Texts{R"({"club":{"householdCjInfo":[]}})"});
}

TEST(UnionWorks, ATapEndsTheFlightButNotTheWaitForTheServer) {
    Client client;
    client.reply(R"({"a":{"hero":{"heroList":[{"id":1,"level":1,"senior":1}]}}})");
    client.show(houseHoldMakeView, 1);
    client.tap("sendBtn");
    client.wait(0.1);
    EXPECT_EQ(client.unanswered(), Texts());
    process().touches.begin({5, 5});
    process().touches.end({5, 5});
    client.wait(0.05);
    EXPECT_EQ(client.sent(), R"({"club":{"householdInfo":[]}})");
    EXPECT_FALSE(client.canTap("sortBtn"));
    // Long enough for a second request to show up if the shortened flight still sent one at its
    // end.
    client.wait(0.5);
    EXPECT_EQ(client.unanswered().size(), 1U) << "he is sent once";
    client.reply(R"({"s":0})");
    EXPECT_TRUE(client.canTap("sortBtn"));
}

}  // namespace
