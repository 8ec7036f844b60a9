/*
 * Plays festival boss events on a client whose server answers are written by the tests. Most cases
 * go through one opener, which asks for an event by its id, answers with a state and passes the
 * notice, after which they tap and compare what is on screen or what was sent. The veteran cases
 * are played by script and change the state with "given" lines.
 */
#include "client.h"
#include "game/activity/activity.h"
#include "game/festivalBoss/looks.h"

using namespace game;

// The answer is given only after the request is out. A notice is tapped away if it shows, so an
// event that opens without one can be opened here as well.
static void open(Client& client, Id event, const std::string& state) {
    activity::getActInfo(event, activity::types::bossFestival);
    client.reply(R"({"a":)" + state + "}");
    client.wait(0.5);
    if (client.sees("mesTxt")) client.tap("mesTxt");
}

TEST(FestivalBoss, AStageBeginsAtItsBorder) {
    // A border belongs to the later stage: 60.01 is still 1, 60 is already 2.
    EXPECT_EQ(festivalBoss::stageOf(280, 60.01), 1);
    EXPECT_EQ(festivalBoss::stageOf(280, 60), 2);
    EXPECT_EQ(festivalBoss::stageOf(280, 30), 3);
    EXPECT_EQ(festivalBoss::stageOf(282, 50), 2);
}

TEST(FestivalBoss, AGoalIsReachedOnlyWhenItIsFull) {
    const struct {
        // 99999 of 100000 is 99.999 percent and rounds to 100.00%, so the text alone does not tell
        // that the goal is full. 150 of 100 is cut to 100%, and a goal of 0 counts as full.
        const char *goal, *made, *reads;
        bool isFinished;
    } cases[] = {{"100000", "99999", "100.00%", false}, {"100", "150", "100%", true}, {"0", "0", "100%", true}};
    for (const auto& [goal, made, reads, isFinished] : cases) {
        Client client;
        open(client, 283,
             std::string(R"({"nationalDay":{"cfg":{"boss":)") + goal + R"(},"boss":{"boss":)" + made + "}}}");
        EXPECT_EQ(client.read("progressText"), reads);
        EXPECT_EQ(client.sees("baoxiang"), isFinished) << made;
        EXPECT_EQ(client.sees("useBt"), !isFinished) << made;
    }
}

TEST(FestivalBoss, AToolShowsItsHighestCapAndOnlyWhereItIsHeld) {
    Client client;
    // The shop sells item 272 twice, once with a max of 10 and once without one. The second row
    // must not replace the 10, and the 3 comes from the bag.
    open(client, 282, R"({"penalize":{"cfg":{"boss":100},"boss":{"boss":100},"bag":[{"id":272,"count":3}],
        "shop":[{"id":1,"items":{"id":272},"max":10},{"id":2,"items":{"id":272}}]}})");
    EXPECT_EQ(client.read("num"), "3/10");
}

TEST(FestivalBoss, TheEndOfTheSaleTakesShopAndRechargeButNotThePlay) {
    Client client;
    open(client, 456, R"({"baixi":{"cfg":{"boss":100,"cd":{"next":9000000000,"label":"huodong_456_time"}}}})");
    EXPECT_TRUE(client.sees("pros") && client.sees("chargeBtn"));
    // Zero lies in the past, so both buttons have to go while the screen stays open.
    client.reply(R"({"u":{"baixi":{"cfg":{"cd":{"next":0}}}}})");
    EXPECT_FALSE(client.sees("pros") || client.sees("chargeBtn"));
    client.tap("prosImg3");
    client.tap("useBt");
    EXPECT_EQ(client.sent(), R"({"huodong":{"hd456play":{"id":363}}})");
}

TEST(FestivalBoss, WhoLeavesDuringAHitStillSeesItsPrize) {
    Client client;
    int floats = 0;
    // Counts the calls, since the boss screen is closed by the time the prize comes.
    client.package.command(
        floatAwards, [&] { ++floats; }, -1);
    open(client, 284, R"({"ThanksDay":{"cfg":{"boss":100}}})");
    client.play("tap prosImg1\ntap useBt");
    client.reply("{}");
    // The button stays locked while the hit plays. Closing now must neither lose the prize nor
    // give it a second time.
    EXPECT_FALSE(client.canTap("useBt"));
    client.tap("closeBtn");
    client.wait(2);
    EXPECT_EQ(floats, 1);
}

TEST(FestivalBoss, TheStandInKeepsItsHoursAndItsEnd) {
    Client client(Client::veteran);
    // With endTime 0 the hours of play are over while the event still runs, so the refusal speaks
    // of the hours. After 170 hours, a little more than seven days, it speaks of the end of the
    // event.
    client.play("do ActivityCommand.getActInfo 286 7\ntap mesTxt\ngiven LabaDay.cfg.play_time.endTime 0");
    client.play("tap prosImg1\ntap useBt\nsees 现在不是活动时段");
    client.play("skip 170h\ntap useBt\nsees 活动已结束");
}

TEST(FestivalBoss, TheOthersBeginOnTheFirstDayOfEachRound) {
    Client client(Client::veteran);
    client.play("skip 8d\ndo ActivityCommand.getActInfo 280 7\ntap mesTxt\nsees not 100.00%");
}

TEST(FestivalBoss, TheStandInCountsAPurchaseOnce) {
    Client client(Client::veteran);
    client.play(
        "do ActivityCommand.getActInfo 286 7\ntap mesTxt\n"
        R"(given notes.charge.bills [{"id":1,"price":6}])");
    newCS("order.orderBack").send();
    client.wait(1);
    // The bill of 6 adds 60 to 3600. Counted twice it would make 3720.
    EXPECT_EQ(activity::festival(286).leiji.total, 3600 + 60);
}
