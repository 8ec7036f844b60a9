/*
 * Tests how requests survive a bad line: an answer is lost, a popup offers to repeat the question,
 * and after a second loss also to give up. The hook called spoil sees each question with its
 * answer and can empty the answer, while the game behind the line has already acted on the
 * question. So after giving up the client must fetch the state by quiet questions of its own. The
 * last test instead settles which servers belong together.
 */
#include "game/sys/sys.h"
#include "client.h"
#include "cs/mail.h"
#include "cs/order.h"
#include "cs/shop.h"
#include "platform/server_info.h"
#include "sc/player.h"

TEST(Sys, AQuestionThatIsLostTwiceMayBeGivenUp) {
    Client client(Client::veteran);
    const auto& popups = proxy<PopupProxy>();
    std::string told;
    int lost = 0;
    client.line->spoil = [&](const auto&, auto& answer) {
        if (lost > 0) --lost, answer = {};
    };
    // With one loss the first repeat is answered. With three, the question, the repeat after the
    // touch and the one after the first tap below are lost, and then it is given up.
    for (const int losses : {1, 3}) {
        lost = losses;
        newCS(cs::mail::openMails{.mid = 1})
            .then([&] { told += "granted "; })
            .on(0, [&] { told += "refused "; })
            .send();
        client.wait(0.5);
        EXPECT_FALSE(popups.isWaiting());
        EXPECT_FALSE(client.sees("取消"));
        const auto again = walk::Sight().find({"确定", walk::Sign::front});
        ASSERT_FALSE(again.empty());
        // The touch is given directly and no time passes before the next check, which has to find
        // the repeat still under way.
        process().touches.begin(walk::middleOf(again[0]));
        process().touches.end(walk::middleOf(again[0]));
        EXPECT_TRUE(popups.isWaiting()) << "for the repeat";
        client.wait(0.5);
        if (losses > 1) client.tap("确定");
        if (losses > 1) client.tap("取消");
    }
    // Giving up runs the branch for a refusal, so the caller still gets an end, and nothing may
    // remain counted as awaited.
    EXPECT_EQ(told, "granted refused ");
    EXPECT_EQ(popups.reconnects, 0);
    EXPECT_EQ(proxy<cs::Server>().awaited, 0);
}

TEST(Sys, OnePopupAsksForAllThatIsLost) {
    Client client(Client::veteran);
    bool isBroken = true;
    client.line->spoil = [&](const auto&, auto& answer) {
        if (isBroken) answer = {};
    };
    int answers = 0;
    // All three are lost before the popup is answered. One tap must repeat them all, since
    // afterwards no second popup may be open.
    for (const Id mail : {1, 2, 3}) newCS(cs::mail::openMails{.mid = mail}).end([&] { ++answers; }).send();
    client.wait(0.5);
    isBroken = false;
    client.tap("确定");
    client.wait(0.5);
    EXPECT_EQ(answers, 3);
    EXPECT_FALSE(client.sees("确定"));
}

TEST(Sys, WhatTheServerHasDoneAllTheSameIsSeenAfterGivingUp) {
    Client client(Client::veteran);
    client.play("do getShopList");
    const Id cash = sc::user().user.cash;
    int lost = 0;
    std::string asked;
    client.line->spoil = [&](const auto& request, auto& answer) {
        asked = client.game.actionOf(server::questionOf(request));
        if (lost > 0) --lost, answer = {};
    };
    lost = 3;  // the purchase twice, then the first quiet question
    newCS(cs::shop::shopLimit{.id = 1}).send();
    client.wait(0.5);
    client.tap("确定");
    client.wait(0.5);
    client.tap("取消");
    client.wait(0.5);
    // The purchase has been made on the server, but the client cannot know it yet: the quiet
    // question that would have told it was lost as well.
    EXPECT_EQ(sc::user().user.cash, cash);
    EXPECT_FALSE(client.sees("确定")) << "nobody waits for that question";
    client.wait(6);
    EXPECT_LT(sc::user().user.cash, cash);
    EXPECT_EQ(asked, "shop.shoplist") << "the open screen may tell more of it";
}

TEST(Sys, AQuietAnswerThatIsOvertakenIsAskedForAgain) {
    Client client(Client::veteran);
    client.play("do getShopList");
    const Id cash = sc::user().user.cash;
    int lost = 2, quiet = 0;
    client.line->spoil = [&](const auto& request, auto& answer) {
        if (lost > 0) --lost, answer = {};
        // The counter rises just for guide.login, as the comparison before it ends the condition
        // otherwise. The first two such answers go on to the purchase below and the third returns
        // here.
        if (client.game.actionOf(server::questionOf(request)) != "guide.login" || quiet++ > 1) return;
        // A purchase made and answered inside the hook overtakes the quiet answer, which was
        // composed earlier and still holds the old cash. Taking that answer as it is would undo
        // the purchase on screen.
        newCS().moni(client.game.ask(serverinfo().uid, "shop.shopLimit", *Json::parse(R"({"id":1})")));
    };
    newCS(cs::order::orderBack{}).poll();
    client.wait(0.5);
    client.tap("确定");
    client.wait(0.5);
    client.tap("取消");
    client.wait(0.5);
    EXPECT_EQ(quiet, 1) << "a clock's question has news, too";
    EXPECT_LT(sc::user().user.cash, cash);
    client.wait(10);
    EXPECT_EQ(quiet, 2) << "it is a large one, so not at each turn";
    const Id left = sc::user().user.cash;
    client.wait(6);
    // The third quiet answer is not overtaken, so the cash stays as it was and the questions stop
    // at 3.
    EXPECT_EQ(std::pair(quiet, sc::user().user.cash), std::pair(3, left));
}

TEST(Sys, KnowsWhichServersPlayTogether) {
    Client client;
    const auto& sys = proxy<game::sys::SysProxy>();
    EXPECT_TRUE(sys.isSameArea(15000001)) << "as long as nobody knows better";
    // The digits above the last six name the server: 12000001 is of server 12, whose he is 3.
    // Server 15 is listed with 9 and with 3 and has to match by the 3. Server 17 is not listed and
    // counts as foreign, while 77 has no such digits and goes with 999.
    client.reply(R"({"a":{"user":{"user":{"uid":12000001}},
        "system":{"server_info":[{"id":15,"he":9},{"id":12,"he":3},{"id":15,"he":3},{"id":16,"he":4},{"id":999,"he":3}]}}})");
    EXPECT_TRUE(sys.isSameArea(15000001));
    EXPECT_TRUE(sys.isSameArea(77)) << "of server 999";
    EXPECT_FALSE(sys.isSameArea(16000001));
    EXPECT_FALSE(sys.isSameArea(17000001));
}
