/*
 * Checks how events are listed, opened and shown, with replies made up as JSON and scripts played
 * on the client. Most of the tests follow one path: a reply fills the state, a function or a
 * script opens a view, and then its texts or the request sent are compared. Handlers registered
 * with onInfo stand in for screens where only the choice between them matters.
 */
#include "game/activity/activity.h"
#include "client.h"
#include "game/home/home.h"
#include "game/marks/marks.h"
#include "sornmvc/process.h"

using namespace game::activity;

// The entries are JSON objects with commas between them; an empty text makes an empty list, which
// takes all events away.
static std::string listOf(const std::string& entries) { return R"({"a":{"huodonglist":{"all":[)" + entries + "]}}}"; }

TEST(Activity, TheListLeavesOutTheHuntTheHiddenAndTheirDots) {
    Client client;
    auto& events = proxy<ActivityProxy>();
    const auto dots = [] { return proxy<game::marks::MarkProxy>().getVal("activity"); };
    const std::string list = listOf(R"({"id":110,"type":8,"news":1},{"id":464,"type":7777777,"news":1},)"
                                    R"({"id":334,"type":28,"news":1},{"id":201,"type":2,"news":1})");
    client.reply(list);
    // Four entries have news, but 110 and 464 are left out of the list, so two dots remain. Asking
    // for one that is left out gives an entry with the id 0, while getFilteredInfo still finds it.
    EXPECT_EQ(dots(), 2);
    EXPECT_EQ(entryOf(110).id + entryOf(464).id, 0);
    EXPECT_EQ(events.getFilteredInfo(464).id, 464);

    // The same list is sent again after this, and the dot of 334 is gone. The empty list then
    // clears the last dot, but not what is known of the hunt.
    events.hideList.insert(334);
    client.reply(list);
    EXPECT_EQ(dots(), 1);
    client.reply(listOf(""));
    EXPECT_EQ(dots(), 0);
    EXPECT_TRUE(events.hunt);
}

TEST(Activity, TheExactIdOpensBeforeTheTypeAndOnlyWhenGranted) {
    Client client;
    std::string opened;
    onInfo(91, [&](Id id) { opened += "type" + toText(id); });
    onInfo(91, 290, [&](Id) { opened += "exact"; });
    // 290 has a handler of its own, which goes before that of the type; 291 and 338 have only the
    // latter. The third round is refused with "s":0 and leaves no trace in opened.
    for (const auto& [id, reply] : {std::pair{290, "{}"}, {291, "{}"}, {290, R"({"s":0})"}, {338, "{}"}}) {
        openActView(91, id);
        client.reply(reply);
    }
    EXPECT_EQ(opened, "exacttype291type338");
    EXPECT_EQ(client.sent(), R"({"huodong":[]})");
}

TEST(Activity, EventsForBuyersAreAskedForTogetherOrNotAtAll) {
    Client client;
    // Nothing is asked while no event of this type is known. Later one request names both that are
    // listed, in the order of their ids, and not 260, which is not among them.
    openActView(types::recharge, 260);
    EXPECT_TRUE(client.unanswered().empty());
    client.reply(listOf(R"({"id":262,"type":4},{"id":261,"type":4})"));
    openActView(types::recharge, 260);
    EXPECT_EQ(client.sent(), R"({"huodong":{"hd261Info":[],"hd262Info":[]}})");
}

TEST(Activity, TheResidenceMakesRoomOnlyForAFestivalThatOpens) {
    Client client(Client::veteran);
    // This handler opens nothing, so the residence has to stay. The one for 432 shows a view, and
    // only then does the residence go.
    onInfo(types::bossFestival, 338, [](Id) {});
    onInfo(types::bossFestival, 432, [](Id) { actChargeView.show(281); });
    client.play("do openActView 7 338\nwait 1");
    EXPECT_TRUE(game::home::homeView.isShown());
    client.play("do openActView 7 432\nwait 1");
    EXPECT_FALSE(game::home::homeView.isShown());
}

TEST(Activity, EachShopSellsItsOwnToolsAndOnlyTheFirstTwoHaveLinks) {
    Client client;
    // Each shop is put under a section of its own and differs in its tool and limit. All three are
    // filled before one is opened, so a view that read the wrong section would be noticed. The
    // price of 37 is within the 50 that the player has.
    const auto shop = [](const std::string& section, Id tool, int isLimit) {
        return R"({"a":{"user":{"user":{"cash":50}},")" + section + R"(":{"shop":[{"id":1,"is_limit":)" +
               toText(isLimit) + R"(,"need":{"id":1,"count":37},"items":{"id":)" + toText(tool) + "}}]}}}";
    };
    client.reply(shop("xghuodong", 256, 0));
    client.reply(shop("penalize", 271, 1));
    client.reply(shop("doubleNinth", 300, 0));
    client.play("do openActShopView 280\nsees 红纸卷\nsees 前往\nsees not 37\ntap closeBtn");
    client.play("do openActShopView 281\nsees 37\ntap 购买");
    EXPECT_EQ(client.sent(), R"({"huodong":{"hd281buy":{"id":1}}})");
}

TEST(Activity, TheNewYearPaysForTheDayAndForAllDays) {
    Client client;
    openRewardView(298);
    EXPECT_EQ(client.sent(), R"({"huodong":{"hd298paihang":{"type":1}}})");
    // Both places come in one reply, so changing to the other page needs no further one: 3 turns
    // into 8 at once. The ranking is then asked for with type 2 instead of 1.
    client.reply(R"({"a":{"newyear":{"mydayRankRid":{"myScorerank":3},"mytotalRankRid":{"myScorerank":8}}}})");
    client.play("sees 我的排名：3\ntap gUnion\nsees 我的排名：8\ntap rankBt");
    EXPECT_EQ(client.sent(), R"({"huodong":{"hd298paihang":{"type":2}}})");
}

TEST(Activity, AResultMarksLuckyStrokesAndDrawsAgain) {
    Client client;
    int draws = 0;
    // Of the two rewards just one may be marked, and the tap must call again exactly once.
    showComPreRwd(
        {.rewards = {{1, 71, 1}, {1, 72, 2}}, .again = [&] { ++draws; }, .btnTxt = "再走十步", .baoji = true});
    client.wait(0.5);
    EXPECT_EQ(client.count("crit"), 1);
    client.tap("再走十步");
    EXPECT_EQ(draws, 1);
    EXPECT_FALSE(client.sees("moreBtn"));
}

TEST(ActivityColumn, TheThirteenthIconWaitsInTheDrawerAndLinksMustBeWebAddresses) {
    Client client(Client::veteran);
    std::string entries = R"({"id":335,"type":30,"link":"https://example.org/a"})";
    // Ids 280 to 290 are eleven events, twelve with 335. Although 335 is first in the list, it is
    // the one that waits in the drawer until btn_act is tapped.
    for (int id = 280; id <= 290; ++id) entries += R"(,{"type":7,"id":)" + toText(id) + "}";
    client.play("reply " + listOf(entries) +
                "\nsees not act335\ntap btn_act\nwait 1\ntap act335/btn\nsees not pnl_hidebg");
    // Alone in the list, 335 can be tapped without the drawer. Its link is no web address, so the
    // last page opened is still the earlier one.
    client.play("reply " + listOf(R"({"id":335,"type":30,"link":"file:///etc/passwd"})") + "\ntap act335/btn");
    EXPECT_EQ(process().system.browsed(), "https://example.org/a") << "and the other stays closed";

    // With the switch at 0 there is no drawer, and 335 is seen at once among all twelve.
    client.play("given switch activityManage 0\nreply " + listOf(entries) + "\nsees act335\nsees not btn_act");
}

TEST(Activity, AnOpenScreenFollowsTheDatesOfItsEvent) {
    Client client(Client::veteran);
    const std::pair<std::string, std::string> events[] = {{"10 285", "doubleEleven.cfg"},
                                                          {"11 290", "zphuodong.zhuanpan.cfg.info"},
                                                          {"19 298", "newyear.cfg.info"},
                                                          {"24 332", "qmhuodong.qingming.cfg.info"}};
    // The view is open before the dates are given, so it must take them up by itself. The sTime,
    // in seconds since 1970, falls on the seventh of February, which is the text looked for. Going
    // home clears the way for the next event.
    for (const auto& [event, dates] : events)
        client.play("do ActivityCommand.openActView " + event + "\ngiven " + dates +
                    " {\"sTime\":1802000000,\"eTime\":1802600000}\nsees *02月07日*\nhome");
}
