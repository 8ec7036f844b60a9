/*
 * Plays the events that run along a track, and the flower event, through a scripted client, then
 * checks the screen, the requests and the records. Tests with a Client::veteran set up their state
 * with "given" and let the answers come by themselves, unless "answer" replaces one. Tests with a
 * plain Client hand in each reply as JSON, so they decide when it arrives and what it lacks.
 */
#include "game/track/track.h"
#include "game/lover/lover.h"
#include "tests/client.h"

using namespace game;

TEST(Track, TheDamShowsItsShareAndRemembersTheGoldBox) {
    Client client(Client::veteran);
    // The screen is opened a second time after the box was ticked and agreed to. The later taps
    // don't touch checkBox again, so they rely on a choice that outlives the screen.
    client.play(
        "do openActView 27 333\nsees 46.2%\nsees 第1段堤坝\ntap checkBox\ntap 确定\nhome\ndo openActView 27 333");
    // 299 is one short of the 300 that the message names, so the next round can't be paid in gold.
    client.play("given user.user.cash 299\ntap tenbtn\nwait 4\nsees 再来需花费300元宝");  // nine of fifteen tickets do
    client.play("tap closeBtn\ntap tenbtn");
    EXPECT_TRUE(client.sees(lang("activity.nonetips")));
    // 15 - 9 = 6: the refused second tap has taken no ticket.
    EXPECT_EQ(track::stateOf(track::trackOf(track::dam)).tickets, 6);
}

TEST(Track, NobodyIsAskedToBuyStonesOnceTheDamIsOver) {
    Client client(Client::veteran);
    // Without tickets a tap could lead to an offer to buy. Seven days later the end of the event
    // has to be told instead.
    client.play("do openActView 27 333\ngiven xlhbhuodong.xiuliheba.quan 0\nskip 7d\ntap onebtn\nsees 活动已结束");
}

TEST(Track, AHalfBuiltDamLengthensTheBarToTheNextBox) {
    Client client(Client::veteran);
    client.play("do openActView 27 333");
    // One dam gives 12.5 and three give 37.5, the same step for each. At that rate 13 would make
    // 162.5, so the last pair checks that the bar stops at 100.
    for (const auto& [dams, percent] : {std::pair{1, 12.5}, {3, 37.5}, {13, 100.0}}) {
        client.play("home\ngiven xlhbhuodong.xiuliheba {\"bu\":40,\"num\":" + toText(dams) +
                    "}\ndo openActView 27 333");
        EXPECT_NEAR(process().scene.stage().find("track/loadingBar").as<Bar>().percent(), percent, 0.1) << dams;
    }
}

TEST(Track, ARefusedStepLocksNothing) {
    Client client(Client::veteran);
    client.play("do openActView 24 332\nanswer huodong.hd332Zou {\"s\":0}\ntap onebtn");
    EXPECT_TRUE(client.sees("踏青距离：6m"));
    // The first tap was answered with s 0 and left the distance at 6m. This one moves him, which
    // it couldn't if the refusal had left the button locked.
    client.tap("onebtn");
    client.play("sees not 踏青距离：6m");
}

TEST(Track, OnASlowLineTheFindsAreSeenAndNoOtherScreenIsDeaf) {
    Client client;
    const track::Track& outing = track::trackOf(track::rainyOuting);
    const std::string again = lang(outing.tenMore);
    client.reply(
        R"({"a":{"qmhuodong":{"qingming":{"quan":20,"cfg":{"set":{"ten":10,"juli":99},"info":{"sTime":1,"eTime":9000000000}}}}}})");
    session().event([&] { outing.show(outing.view); });
    // The reply comes six seconds after the tap, and the short wait after it lets the finds be
    // handled while he is still walking.
    const auto findThings = [&] {
        client.wait(6);
        client.reply(R"({"a":{"qmhuodong":{"win":[{"items":{"kind":1,"id":1,"count":5}}]}}})");
        client.wait(0.3);
    };
    client.tap("tenbtn");
    findThings();
    EXPECT_FALSE(client.canTap("closeBtn")) << "he walks";
    client.reply(R"({"a":{"qmhuodong":{"win":[]}}})");
    client.wait(3);
    EXPECT_TRUE(client.sees("5")) << "though the next round has begun on the way";
    client.tap(again);
    // The outing is hidden while the answer to the second round is under way, so its finds come in
    // without a walker. A lock that only the end of the walk releases would stay on for the other
    // screens.
    session().hide(outing.keyOf(outing.view));
    findThings();
    EXPECT_TRUE(client.canTap(again)) << "nobody walks any more";
}

TEST(Track, TheSpringOutingScrollsOnlyToABoxThatCanBeClaimed) {
    for (const bool canClaim : {false, true}) {
        Client client(Client::veteran);
        client.play("do openActView 24 336\nhome\ngiven xjhuodong.xijiao.bu 250");
        if (canClaim) client.play("given xjhuodong.xijiao.cfg.baoxiang.3.isGet 1");
        client.play("do openActView 24 336\nwait 1.5");
        // At the same 250 steps ltag depends on box 3 alone: it appears once isGet is 1. The wait
        // of 1.5 seconds gives the scrolling time to end.
        EXPECT_EQ(client.sees("ltag"), canClaim);
        EXPECT_TRUE(client.sees("rtag"));
    }
}

TEST(Track, UnusedRaisesAreRecalledOnce) {
    Client client(Client::veteran);
    // With free at 1 the first closing raises a question, which 确定 answers. The second closing
    // must raise none, as nothing is left to recall.
    client.play(R"(do openActView 24 332
given qmhuodong.qingming.free 1
tap previewBtn
tap closeBtn
tap 确定
tap previewBtn
tap closeBtn
sees not btn1
sees not 确定)");
}

TEST(Flowers, TargetsToClaimComeFirst) {
    Client client;
    client.reply(R"({"a":{"lovehuodong":{"love":{"cfg":{"send":[{"id":1,"isGet":2,"max":10},{"id":2,"max":5},
        {"id":3,"isGet":1,"max":20},{"id":4,"isGet":1,"max":3}]}}}}})");
    std::vector<Id> order;
    for (const auto& target : proxy<lover::LoverProxy>().targets(lover::sent)) order.push_back(target.id);
    // Targets 4 and 3 can both be claimed; 4 with max 3 goes before 3 with max 20, though it comes
    // later in the reply. Target 1 has been claimed and goes last.
    EXPECT_EQ(order, (std::vector<Id>{4, 3, 2, 1}));
}

TEST(Flowers, ADrawWithoutAPrizeComesToAnEnd) {
    Client client(Client::veteran);
    client.play("do openActView 18 297\nanswer huodong.hd297Yao {\"s\":1}\ntap oneBtn");
    // The answer is a success without any prize in it. The controls are locked for the draw all
    // the same, and must be freed without a prize to wait for.
    EXPECT_FALSE(client.canTap("btnGive"));
    client.wait(5);
    EXPECT_TRUE(client.canTap("btnGive"));
}

TEST(Flowers, TheyGoToThePlayerWhoIsShown) {
    Client client;
    client.reply(R"({"a":{"lovehuodong":{"love":{"cons":3}}}})");
    client.show(lover::giveView);
    client.play("type input 007\ntap findBtn");
    client.reply(R"({"s":1,"a":{"lovehuodong":{"fUInfo":{"uid":7,"name":"张三"}}}})");
    client.play("type input 8\ntap findBtn");
    client.reply(R"({"s":0})");
    client.play("tap giveBtn\ntap btnName");
    // The second search failed, so the player found first is still shown and gets the flower,
    // whatever the input says by now. fuid is the text as typed, "007", not the uid 7 of the
    // reply.
    EXPECT_EQ(client.sent(), R"({"huodong":{"hd297Send":{"num":1,"fuid":"007"}}})");
}

TEST(Flowers, TheQuestionNamesTheItemAndAnswersOnce) {
    Client client;
    int agreed = 0;
    client.show(lover::window13View,
                {.item = lover::ticket, .text = "使用<1>？", .count = 2, .yes = [&] { ++agreed; }});
    // <1> is replaced by the item's name and the count, here 花签×2.
    EXPECT_TRUE(client.sees("使用花签×2？"));
    client.tap("btn2");
    EXPECT_EQ(agreed, 1);
    EXPECT_FALSE(lover::window13View.isShown());
}

TEST(Flowers, AComradeGetsSomeAndThanksHimTheNextDay) {
    Client client(Client::veteran);
    client.play("do openActView 18 297\ntap btnGive\ntype input 2000552\ntap findBtn\ntap giveBtn\ntap btnName");
    client.play("skip 24h\ntap closeBtn\ntap btnRecord\nsees 程子昂");
}
