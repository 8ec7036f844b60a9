/*
 * Plays scripted server answers and taps against the imperial task screens and checks the requests
 * and views that result. A test first feeds state in with reply, then opens something with play or
 * show, because the screens draw from what the server has already told. The events helper supplies
 * the state of a single event, and its phase and end time decide what a player may do there.
 */
#include "game/imperialTask/imperialTask.h"
#include "client.h"

namespace game::imperialTask {

// The default end lies decades ahead, so a phase runs out only in a test that passes an earlier
// end.
static std::string events(Id phase, Id end = 4000000000) {
    return R"({"a":{"cabinet":{"info":{"maxSeat":4,"list":[{"id":2,"type":"middle","nature":"e1"}],"type":)" +
           toText(phase) + R"(,"endT":)" + toText(end) + "}}}}";
}

// Heroes 1 and 2 have equal e1, so that value cannot settle their order in the request. Hero 3 is
// the strongest but already stands in ft.
TEST(ImperialTask, ServantsGoInTheOrderOfPickingEvenWithoutTheItem) {
    Client client;
    client.reply(R"({"a":{"hero":{"heroList":[{"id":1,"level":1,"aep":{"e1":5}},{"id":2,"level":1,"aep":{"e1":5}},
                                              {"id":3,"level":1,"aep":{"e1":9}}]},"cabinet":{"ft":[{"id":3}]}}})");
    client.reply(events(1));
    client.play("do getTaskInfo 2");
    client.reply(R"({"s":1})");
    client.play("sees not speech\ntap arrow #2\ntap listView/name #2\ntap listView/name #1\ntap okBtn");
    client.play("sees *公务派遣令*\ntap 确定");
    EXPECT_EQ(client.sent(), R"({"cabinet":{"dispatch":{"seat":2,"hero":[{"heroid":1},{"heroid":2}],"id":2}}})");
    // An answer of s 0 still has to lead on to the list of dispatches.
    client.reply(R"({"s":0})");
    client.wait(1);
    EXPECT_TRUE(iMyPaiQianListView.isShown());
}

TEST(ImperialTask, NothingOpensWhileTheEventsAreSettled) {
    Client client;
    client.play("do getTaskList");
    client.reply(events(5));
    client.play("sees 结算中\ntap 前往\nsees 正在论功行赏*");
    EXPECT_EQ(client.unanswered(), Texts());
}

TEST(ImperialTask, APhaseThatStaysOverIsAskedForEverMoreRarely) {
    Client client;
    client.reply(R"({"a":{"system":{"sys":{"time":1700000000}}}})");
    // The phase ended at 1600000000 while the server's clock says 1700000000, so it is over from
    // the start and each answer leaves it so.
    client.reply(events(1, 1600000000));
    client.show(imperialTaskMainView);
    int asked = 0;
    for (int step = 0; step < 100; ++step) {
        client.wait(0.1);
        // The first request gets a bare s 0 and the later ones the same expired phase, so neither
        // a failure nor stale news may end the asking or speed it up. Ten seconds then allow three
        // to five requests.
        for (; !client.unanswered().empty(); ++asked) client.reply(asked == 0 ? R"({"s":0})" : events(1, 1600000000));
    }
    EXPECT_GE(asked, 3);
    EXPECT_LE(asked, 5);
}

TEST(ImperialTask, AnAwardIsShownOnceAndOnlyWithARank) {
    Client client;
    client.reply(R"({"a":{"user":{"user":{"uid":9}},"cabinet":{"win":{"rwd":{"items":[{"id":5,"count":400}]}}}}})");
    client.play("do showPopAwardInfo");
    EXPECT_FALSE(popAwardView.isShown());
    // The entry's id equals the player's own uid 9, which gives him rank 4; the items alone opened
    // nothing.
    client.reply(R"({"a":{"cabinet":{"rwd":{"list":[{"fuidInfo":{"id":9,"rid":4}}]}}}})");
    client.play("do showPopAwardInfo\nsees 恭喜大人获得第4名\ntap 点击任意位置继续\ndo showPopAwardInfo");
    EXPECT_FALSE(popAwardView.isShown());
}

TEST(ImperialTask, ALongNameStaysOnTheLeadersPlate) {
    Client client;
    client.reply(events(2));
    client.play("do getTaskInfo 2");
    client.reply(R"({"a":{"cabinet":{"rwd":{"king":{"id":12000001,"name":"八字之名姓司马氏"}}}}})");
    client.wait(1);
    const auto found = walk::Sight().find({"leader/name"});
    ASSERT_EQ(found.size(), 1u);
    // The whole name must stand before the bracket, so the text has to shrink to fit 276 rather
    // than be cut.
    EXPECT_TRUE(found[0].text().starts_with("八字之名姓司马氏（")) << found[0].text();
    EXPECT_LE(found[0].as<Label>().textSize().w, 276);
}

}  // namespace game::imperialTask
