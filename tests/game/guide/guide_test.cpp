/*
 * Walks through the tutorial as a player would and checks that it can be finished from each saved
 * step, after restarts, defeats and refusals. The helpers follow the hand on screen until the
 * player is no longer guided, and gnew holds the step, which tests set back to begin where they
 * like. Other tests look at the holes, the parts of the screen where taps reach what lies below,
 * and at the hints for new features, which use the same rows with a guide number from 10000 on.
 */
#include "conf/guide.h"
#include "client.h"
#include "game/city/city.h"
#include "game/guide/guide.h"
#include "game/home/home.h"
#include "game/newFuncOpen/newFuncOpen.h"
#include "game/package/package.h"
#include "game/player/player.h"
#include "sornmvc/config.h"
#include "sornmvc/stage.h"
#include "sornmvc/tall_screen.h"

using namespace game;

// Touches the place itself, whatever lies there, and leaves the next screen 0.6 seconds to come.
static void tapAt(Client& client, Point place) {
    process().touches.begin(place);
    process().touches.end(place);
    client.wait(0.6);
}

/// He taps where the hand points, skips stories, and taps on nothing while there is no hand. True: at the hand.
static bool tapOnce(Client& client) {
    // Asked before the tap, which may take the hand away.
    const bool isPointed = client.canTap("fingertip");
    // The corner is measured on the stage, so the hand is judged by where it really lies.
    for (const Node& hand : walk::Sight().find({"hand"}))
        EXPECT_LE(hand.toStage({hand.size().w, 0}).x, screenSize.w) << "it points from where there is room";
    if (isPointed) client.tap("fingertip");
    else if (client.canTap("skipBtn")) client.tap("skipBtn");
    else tapAt(client, {375, 668});
    return isPointed;
}

/// To the end of the tutorial. The taps at the hand.
static int followTheHand(Client& client) {
    int taps = 0;
    // The 70 tries end a tutorial that is stuck, and the checks below then report it. Skipped
    // stories and taps without a hand use up a try but are not counted as taps.
    for (int tries = 0; proxy<player::PlayerProxy>().isGuided() && tries < 70; ++tries) taps += tapOnce(client);
    EXPECT_EQ(sc::user().guide.gnew, 8) << walk::Sight().tell();
    EXPECT_FALSE(proxy<guide::GuideProxy>().isGuiding);
    return taps;
}

TEST(Tutorial, GoesOnFromEverySavePointAndCanBeRepeated) {
    Client client(Client::beginner);
    EXPECT_EQ(followTheHand(client), 18);
    EXPECT_EQ(sc::user().user.level, 1);
    EXPECT_EQ(sc::user().user.smap, 1) << "his first fight";
    // Needs an entry for each step up to totalStep. The first is never read, as saved begins at 1.
    // Steps 1 and 2 lead through the same 18 taps, and after step 7 one is left.
    const int taps[] = {0, 18, 18, 17, 16, 13, 8, 1};  // by the steps that were saved
    for (Id saved = 1; saved <= guide::totalStep; ++saved) {
        // The army is filled up so that the fight is won again. A lost one leads along another way
        // with other taps.
        client.play("home\nskip 1h\ngiven user.user.army 20000\ngiven user.guide.gnew " + toText(saved) +
                    "\ndo showHomePage 1");
        EXPECT_EQ(followTheHand(client), taps[saved]) << saved;
    }
}

TEST(Tutorial, GoesOnAfterARestartInTheEstateAndInTheFight) {
    for (int taps : {2, 14}) {
        Client client(Client::standIn);
        client.play("tap 快速注册\ntap 注册并登录\ntap 确定\ntap 进入游戏\ntap 踏入仕途");
        // Only taps at the hand bring him nearer to the place of the restart, 2 for the estate and
        // 14 for the fight.
        for (int tries = 0; taps > 0 && tries < 70; ++tries) taps -= tapOnce(client);
        // What the client held is gone, and the tutorial has to find its place from what was
        // saved.
        session().restart();
        client.play("wait 2\ntap 进入游戏");
        EXPECT_GT(followTheHand(client), 0);
    }
}

TEST(Tutorial, AfterALostFightTheHandLeadsHimHome) {
    Client client(Client::newcomer);
    // Ten soldiers are too few for the fight that follows step 6.
    client.play(R"(given user.user.army 10
        given user.guide.gnew 6
        do showHomePage 1
        tap fingertip
        tap fingertip
        tap txtNotice
        tap fingertip
        tap fingertip
        wait 7
        tap 点击任意位置继续
        tap fingertip
        tap fingertip
        sees *点这里便是家门*
        tap fingertip
        sees *前程似锦*)");
}

TEST(Tutorial, TheNextHandPointsOnceTheLastScreenHasFaded) {
    Client client(Client::newcomer);
    client.play("given user.guide.gnew 6\ndo showHomePage 1\nsees hand");
    // The touch is made by hand, as tapAt would wait for 0.6 seconds and miss the moment: after
    // 0.1 the city is on top, but its hand must not be out yet.
    const Point place = walk::middleOf(walk::Sight().find({"fingertip"}).at(0));
    process().touches.begin(place);
    process().touches.end(place);
    client.wait(0.1);
    EXPECT_EQ(walk::topView(), "game.city.CityView");
    EXPECT_FALSE(client.sees("hand"));
    client.play("sees hand");
}

TEST(Tutorial, ARefusedPromotionDoesNotStopHim) {
    Client client(Client::beginner);
    // The promotion is refused by an answer laid ready before the request. He leaves by outImg,
    // and the hand must still take him to the end. The taps are not compared, since this way
    // differs from the usual one.
    client.play(R"(answer guide.guideUpguan {"s":2}
        tap skipBtn
        sees not skipBtn
        tap outImg
        home
        tap outImg)");
    followTheHand(client);
}

TEST(Tutorial, FitsAVeryTallScreen) {
    Client client(Client::beginner);
    proxy<TallScreen>().addUpAndDown(0.85);
    // The same number as on the usual screen, so hands and holes have moved together with what
    // they point at.
    EXPECT_EQ(followTheHand(client), 18);
}

// An arrow counts as a square that reaches 32 from its middle to each side. Squares that only
// touch do not count: with the middle at x 100, a hole from 132 on is free of it, one from 131 on
// covers it. In a covered place a tap would go to the arrow and not to the building.
static bool coversAnArrow(const row::GuideStep& step) {
    constexpr Id reach = 32;  // from the middle of an arrow
    const auto isIn = [&](const Node& arrow) {
        const Point at = walk::middleOf(arrow);
        return at.x + reach > step.x && at.x - reach < step.x + step.width && at.y + reach > step.y &&
               at.y - reach < step.y + step.height;
    };
    const auto left = walk::Sight().find({"leftImg"}), right = walk::Sight().find({"rightImg"});
    return std::ranges::any_of(left, isIn) || std::ranges::any_of(right, isIn);
}

TEST(Tutorial, NothingButTheEstateLiesInItsHoles) {
    for (const Id version : {1, 2})
        for (const Id guide : {1, 2}) {
            // A new client for each pair, as the taps below change what the last one holds.
            Client client(Client::newcomer);
            client.play("given user.changjing.ver " + toText(version) + "\ndo showHomePage 1");
            const auto& steps = conf().guideStep.rows();
            // Each guide needs a row with say 3, since the result is used without asking whether
            // one was found.
            const auto& hole =
                *std::ranges::find_if(steps, [&](auto& step) { return step.guide == guide && step.say == 3; });
            EXPECT_FALSE(coversAnArrow(hole));
            // Both edges, one point inside, and the middle, each followed downwards in steps of
            // 64.
            for (const Id x : {hole.x + 1, hole.x + hole.width / 2, hole.x + hole.width - 1})
                for (Id y = hole.y + 1; y < hole.y + hole.height; y += 64) {
                    tapAt(client, {static_cast<float>(x), static_cast<float>(y)});
                    // A tap that opens nothing is harmless. If a screen has opened, it must be the
                    // estate.
                    if (walk::isHome()) continue;
                    EXPECT_EQ(walk::topView(), "game.huaan.HuaanView") << version << ": " << x << ", " << y;
                    client.play("home");
                }
        }
}

TEST(Tutorial, OnlyTapsInTheHolePassUntilTheyProveToBeInVain) {
    Client client(Client::newcomer);
    client.play("given user.guide.gnew 2\ndo showHomePage 1");
    EXPECT_FALSE(client.canTap("outImg"));
    const Point house = walk::middleOf(walk::Sight().find({"b1"}).at(0));
    // The drag begins in the hole but must not move the city beneath, so the house stays where it
    // was. It already counts as the first try in vain.
    client.play("answer user.refjingying {\"s\":2}\ndrag fingertip 100 0");
    EXPECT_EQ(walk::middleOf(walk::Sight().find({"b1"}).at(0)), house);
    // The answer is laid ready again for each tap, so that it is refused, too. The way out stays
    // shut up to the fourth try and opens after the fifth.
    for (int tap = 2; tap <= 5; ++tap) {
        EXPECT_FALSE(client.canTap("outImg")) << tap;
        client.play("answer user.refjingying {\"s\":2}\ntap fingertip");
    }
    EXPECT_TRUE(client.canTap("outImg"));
}

TEST(Tutorial, EscapeLeadsOutOnceTheHandPointsThere) {
    Client client(Client::newcomer);
    // While the hand points at something inside the screen, Escape must not lead past it. After
    // the next tap it points at the way out, and Escape may do the same as a tap there.
    client.play("given user.guide.gnew 4\ndo showHomePage 1\ntap fingertip\nsees hand\npress Escape\nwait 1");
    EXPECT_EQ(walk::topView(), "game.huaan.HuaanView") << "it points at a board";
    client.play("tap fingertip\nsees hand\npress Escape\nwait 1");
    EXPECT_EQ(walk::topView(), "game.home.HomeView");
    client.play("given user.guide.gnew 6\ndo showHomePage 1\ntap fingertip\nsees hand\npress Escape\nwait 1");
    EXPECT_EQ(walk::topView(), "game.city.CityView") << "it points at the campaign";
    // Goes on to the words that send him home, in nine steps at most, so that a story without them
    // ends in a failed check and not in an endless loop.
    for (int steps = 0; steps < 9 && !client.sees("*点这里便是家门*"); ++steps)
        client.play("do GuideCommand.goStep\nwait 0.1");
    client.play("press Escape\nsees *前程似锦*");
}

TEST(Tutorial, SavesDoNotWaitForTheirReplies) {
    Client client;
    client.show(guide::guideView);
    // No reply is given in between. Both saves have to be on their way, each with its own step,
    // and the second must not wait for the first.
    client.play("do showGuide 3\ndo GuideCommand.goStep\ndo GuideCommand.goStep\ndo GuideCommand.goStep");
    EXPECT_EQ(client.unanswered(), (Texts{R"({"guide":{"guide":{"gnew":3}}})", R"({"guide":{"guide":{"gnew":4}}})"}));
}

TEST(Tutorial, LeavesAloneWhoIsPastItAndReviewers) {
    Client client(Client::veteran);
    client.play("do showGuide 6\ndo GuideCommand.goStep\nsees not fingertip");
    // With appHide set no guide may start, whatever its number.
    config().appHide = "1";
    client.play("do showGuide 101\nsees not fingertip");
    // Has to be taken back first, or the last check would pass because of appHide and prove
    // nothing about the steps.
    config().appHide = "";
    client.play("given user.guide.gnew 0\ndo showGuide 6\nsees not fingertip");  // none follows the wife's
}

/// All that it is called by is lit, too.
static bool isWholeIn(const row::GuideStep& step, const Node& board) {
    // Two opposite corners are enough, as both the hole and the board are upright rectangles.
    const Rect hole{static_cast<float>(step.x), static_cast<float>(step.y), static_cast<float>(step.width),
                    static_cast<float>(step.height)};
    return hole.holds(board.toStage({0, 0})) && hole.holds(board.toStage({board.size().w, board.size().h}));
}

TEST(Hints, EachHoleLiesOnItsBuildingWhoseScreenTakesTheHintAway) {
    Client client(Client::veteran);
    for (const auto& step : conf().guideStep.rows()) {
        // Rows below 10000 belong to the tutorial. Above it the rest is the row of the feature:
        // 10011 is the hint for 11.
        if (step.guide < 10000) continue;
        const auto& feature = conf().iconOpen[step.guide - 10000];
        session().event([&] { newFuncOpen::goCmd({.row = feature}); });
        client.wait(3);
        const Node house = stage().root.find("box1").find("b" + toText(feature.ui));
        // Taken while the hint is still shown, because the tap removes it.
        const Point tip = walk::middleOf(walk::Sight().find({"fingertip"}).at(0));
        // The touch is held down so that its followers can be read. The house must be among them
        // once: missing, it would not open, and twice, it would open two times.
        process().touches.begin(tip);
        EXPECT_EQ(std::ranges::count(process().touches.followers(), house), 1) << step.guide;
        EXPECT_FALSE(coversAnArrow(step)) << step.guide;
        EXPECT_TRUE(isWholeIn(step, house.parent().find("n" + toText(feature.ui)))) << step.guide;
        EXPECT_TRUE(tip.x > 0 && tip.x < screenSize.w) << step.guide << " has no hand";
        // Only the lifted finger completes the tap, which opens the screen and has to clear the
        // hint's id.
        process().touches.end(tip);
        client.wait(1);
        EXPECT_FALSE(walk::isHome()) << step.guide;
        EXPECT_FALSE(proxy<guide::GuideProxy>().newFuncGuidId) << step.guide;
        // The next hint needs the home screen again.
        client.play("home");
    }
}

TEST(Hints, ThatOfVisitsGoesAtAnyTouchAndOneWithoutARowDrawsNothing) {
    Client client(Client::veteran);
    auto& guides = proxy<guide::GuideProxy>();
    client.play("do showNewFuncGuide 10011");
    // The touch misses the building, yet it has to end the hint, and he stays at home.
    tapAt(client, {560, 252});  // the way out
    EXPECT_TRUE(walk::isHome() && home::homeView.isShown() && !guides.newFuncGuidId);
    client.play("do showNewFuncGuide 10020\nsees not fingertip");
    // The id is kept although there is no row to draw, so the id alone does not mean that a hint
    // is on screen.
    EXPECT_EQ(guides.newFuncGuidId, 10020);
}
