/*
 * Checks the rules of the hunt by direct calls, such as the grade of a shot and the reading of the
 * log, and its screens by replies from the server. What matters for the screens is that they
 * follow data that changes while they are open, even over a change of day.
 */
#include "game/hunt/hunt.h"
#include "tests/client.h"

using namespace game::hunt;

TEST(Hunt, TheNearerTheBowTheBetterTheGrade) {
    // Each limit still belongs to the better grade: 50 gives 4, 140 gives 3 and 225 gives 2.
    for (const auto& [distance, grade] : {std::pair{50.f, 4}, {50.5f, 3}, {140, 3}, {141, 2}, {225, 2}, {225.5f, 1}})
        EXPECT_EQ(gradeOf(distance), grade) << distance;
}

TEST(Hunt, ALogCursorPausesOnceAfterTheLastEntry) {
    Client client;
    client.reply(R"({"a":{"hunt":{"rwdLog":[{"num":1},{"num":2}]}}})");
    std::size_t cursor = 0;
    // getLogVo moves the cursor itself. After the second entry it returns nothing once, read here
    // as num 0, and then starts again from the first.
    for (const Id num : {1, 2, 0, 1, 2}) EXPECT_EQ(HuntProxy::getLogVo(cursor).value_or(wire::HuntLog()).num, num);
}

TEST(Hunt, AKillCountsBeforeAHitInTheSameReply) {
    Client client;
    const std::pair<std::string, Id> cases[] = {{R"("win":{"hurt":9},"fail":{"hurt":2})", 9},
                                                {R"("fail":{"hurt":3})", 3},
                                                {R"("fail":{"hurt":2},"win":{"hurt":8})", 8}};
    // All rows share one Client, so the second also shows that the 9 of an earlier kill does not
    // linger.
    for (const auto& [records, hurt] : cases) {
        client.reply(R"({"a":{"hunt":{)" + records + "}}}");
        EXPECT_EQ(proxy<HuntProxy>().hurt(), hurt) << records;
    }
}

TEST(Hunt, AShotWithoutAResultGivesTheButtonsBack) {
    Client client;
    client.show(huntShootView);
    client.tap("shootBtn");
    EXPECT_EQ(client.sent(), R"({"hunt":{"play":{"id":1}}})");
    client.reply(R"({"s":1})");
    client.wait(1);
    EXPECT_TRUE(client.canTap("closeBtn"));
}

TEST(Hunt, WhoLooksAtTheBoxesOverMidnightSeesTheNewDaysBest) {
    Client client(Client::veteran);
    client.play("do showHuntView\ndo showServerAwardView");
    const auto shared = [] { return "*" + toText(sc::hunt().allScore.score); };
    const std::string yesterday = shared();
    // The skip moves the clock past midnight and the short wait lets the open screens catch up.
    client.play("sees " + yesterday + "\nskip 1d\nwait 1");
    EXPECT_NE(shared(), yesterday);
    client.play("sees " + shared() + "\nskip 6d\nskip 8h\nwait 1");
    EXPECT_GT(sc::hunt().allScore.score, sc::hunt().scoreRank.front().num) << "also as the next hunt begins";
}

TEST(Hunt, TheNextHuntBeginsWithItsFirstAnimal) {
    Client client;
    client.reply(R"({"a":{"hunt":{"hunt":{"guanka":5}}}})");
    client.show(huntShootView);
    EXPECT_TRUE(client.sees("灰狼"));
    // The number falls from 5 to 1 on the open view, so the animal has to be taken anew from the
    // data.
    client.reply(R"({"a":{"hunt":{"hunt":{"guanka":1}}}})");
    EXPECT_TRUE(client.sees("梅花鹿"));
}
