/*
 * Checks what lies above the screens: questions, tips, floating rewards, the waiting wheel,
 * battles and previews. Much of this depends on time, so the tests advance the clock in steps and
 * look before and after a change. Questions stack, and the front one takes the taps; a block of
 * input holds ordinary ones but not urgent ones. Replies fill the award proxy, whose rewards rise
 * when somebody calls for them, while battles, miracles and error messages appear on their own.
 */
#include "game/popups/popups.h"
#include "client.h"
#include "game/government/government.h"
#include "game/taofa/taofa.h"
#include "gameui/twilight.h"
#include "sornmvc/stage.h"

using namespace game::popups;

TEST(Popups, TipsShowTogetherAndGoByThemselves) {
    Client client;
    for (int i = 0; i < 10; ++i) tip("慢走");
    // At 1 second all ten still stand, at 1.6 the last is gone: tips neither replace nor delay
    // each other.
    client.wait(1);
    EXPECT_EQ(client.count("慢走"), 10);
    client.wait(0.6);
    EXPECT_FALSE(client.sees("慢走"));
}

TEST(Popups, TheUpperOneIsAnsweredFirst) {
    Client client;
    std::string answers;
    // word is copied because the inner function runs after this call has ended; by reference it
    // would dangle.
    const auto answer = [&](const char* word) { return [&, word] { answers += word; }; };
    popup("lower", {{"yes", answer("lower ")}});
    newPopup("#Hupper", {{"yes", answer("upper ")}, {"no", answer("never ")}});
    EXPECT_TRUE(client.sees("upper"));
    client.tap("yes");
    EXPECT_FALSE(client.sees("upper"));
    client.tap("yes");
    popup("choice", {{"yes", answer("never ")}, {"no", answer("no ")}});
    client.tap("no");
    popup("without buttons", {});
    // An empty list of buttons still gets one to close with.
    client.tap(lang("common.sure"));
    EXPECT_EQ(answers, "upper lower no ");
    EXPECT_FALSE(client.sees("without buttons"));
}

TEST(Popups, WhatFloatsMakesWayForAQuestion) {
    Client client;
    const auto heightOf = [](const char* what) { return walk::middleOf(walk::Sight().find({what}).at(0)).y; };
    const std::function<void()> questions[] = {[] {
                                                   popup("question", {{"确定"}, {"no"}});
                                               },
                                               [] { game::government::showGovernmentMessageView("question", [] {}); }};
    for (const auto& ask : questions) {
        // A tip and a reward are already afloat when the question comes, and another reward starts
        // after it; all three have to end up above its text.
        tip("早");
        floatThese({{.kind = 10, .id = 1, .count = 3}});
        ask();
        client.wait(0.35);
        floatThese({{.kind = 10, .id = 1, .count = 4}});
        client.wait(0.05);
        const float edge = heightOf("question") + 100;
        for (const char* what : {"早", "+3", "+4"}) EXPECT_GT(heightOf(what), edge) << what;
        client.tap("确定");
        client.wait(2);
        tip("晚");
        EXPECT_LT(heightOf("晚"), edge) << "nobody asks any longer";
        client.wait(2);
    }
}

TEST(Popups, OfAnAnsweredQuestionNothingLiesOverTheNextScreen) {
    Client client;
    const auto isLeft = [&](const std::function<void()>& answer) {
        popup("question", {{"yes", answer}});
        client.wait(0.5);
        // Taken before the tap, because btnName can't be relied on once the question is answered;
        // four parents up is the node under which the twilight is looked for.
        const Node layer = stage().top.find("btnName").parent().parent().parent().parent();
        const Point yes = walk::middleOf(walk::Sight().find({"yes", walk::Sign::front}).at(0));
        process().touches.begin(yes);
        process().touches.end(yes);
        return layer.find(twilight);
    };
    EXPECT_TRUE(isLeft({})) << "it fades";
    EXPECT_FALSE(isLeft([] { changeScreen(); })) << "the last screen fades with all that has been seen, and so with it";
}

TEST(Popups, NobodyTapsWhileTheServerIsAtWorkOrInputIsBlocked) {
    Client client;
    int taps = 0;
    popup("question", {{"yes", [&] { ++taps; }}});
    waiting(true);
    client.wait(0.15);
    EXPECT_FALSE(client.sees("wheel")) << "short waits do not flicker";
    client.wait(0.1);
    EXPECT_TRUE(client.sees("wheel"));
    EXPECT_FALSE(client.canTap("yes"));
    waiting(false);
    EXPECT_FALSE(client.sees("wheel"));
    ka(5);
    EXPECT_FALSE(client.canTap("yes"));
    client.wait(0.5);
    // After 0.4 of this second taps are still blocked, after 1.1 they are free; the first block
    // would have lasted another 4.5.
    ka(1);  // takes the place of the rest
    client.wait(0.4);
    EXPECT_FALSE(client.canTap("yes"));
    EXPECT_EQ(taps, 0);
    client.wait(0.7);
    client.tap("yes");
    EXPECT_EQ(taps, 1);

    ka(99);
    urgentPopup("the line is broken", {{"again", [&] { ++taps; }}});
    client.tap("again");
    EXPECT_EQ(taps, 2);
    ka(0);
}

TEST(Popups, TheSecondHalfOfADoubleTapMeetsNothingNew) {
    Client client;
    Texts taps;
    const auto open = [&](const char* name, double seconds) {
        popup(name, {{"yes", [&, name] { taps.push_back(name); }}, {"no"}});
        client.wait(seconds);
    };
    const auto touch = [](Point place) {
        process().touches.begin(place);
        process().touches.end(place);
    };
    open("lowest", 0);
    open("lower", 0);
    open("upper", 0.5);
    // The questions stand in the same place, so this point hits the yes of whichever is in front.
    const Point yes = walk::middleOf(walk::Sight().find({"yes", walk::Sign::front}).at(0));
    touch(yes);
    client.wait(0.3);
    touch(yes);
    EXPECT_EQ(taps, Texts{"upper"}) << "it has only just closed";
    // 0.3 seconds after the closing a touch is dropped, 0.4 after it counts; the dropped one has
    // not started the pause anew.
    client.wait(0.1);
    touch(yes);
    EXPECT_EQ(taps, (Texts{"upper", "lower"}));
    open("new", 0.2);
    touch(yes);
    EXPECT_EQ(taps.size(), 2u) << "he hasn't seen it yet";
    open("newest", 0.2);
    touch(walk::middleOf(walk::Sight().find({"no", walk::Sign::front}).at(0)));
    client.wait(0.2);
    EXPECT_FALSE(client.sees("newest")) << "in another place a touch is meant";
    // The last touch fell on no, so this one on yes counts though newest closed only 0.2 seconds
    // ago.
    touch(yes);
    EXPECT_EQ(taps.back(), "new");
}

TEST(Popups, RewardsRiseOneAfterAnother) {
    Client client;
    int sounds = 0;
    client.package.onCommand("game.all.getsomething", [&] { ++sounds; });
    // With nothing stored this call shows nothing, and it doesn't make the next reply show by
    // itself.
    floatAwards();
    client.reply(R"({"a":{"msgwin":{"items":[{"kind":10,"id":1,"count":3},{"kind":2,"id":1,"count":-5}]}}})");
    EXPECT_EQ(sounds, 0) << "they wait until somebody shows them";
    floatAwards();
    // These join the queue behind the two from the server, and one after another rises roughly
    // every 0.3 seconds. The unknown kind 99 costs a complaint, but the 8 behind it still comes.
    floatThese({{.kind = 3, .id = 1, .count = 0}, {.kind = 99, .id = 7, .count = 4}, {.kind = 1, .id = 2, .count = 8}});
    EXPECT_TRUE(client.sees("+3"));
    EXPECT_FALSE(client.sees("-5"));
    client.wait(0.35);
    EXPECT_TRUE(client.sees("-5"));
    client.wait(0.3);
    EXPECT_TRUE(client.sees(getSomeByKindAndId(3, 1).name + "  0"));
    client.wait(0.6);
    EXPECT_TRUE(client.sees("+8")) << "an unknown reward holds nobody up";
    EXPECT_EQ(sounds, 5);
    EXPECT_EQ(client.complaints().size(), 1);
    client.wait(1);
    EXPECT_FALSE(client.sees("+8"));
}

TEST(Popups, GainedPeopleWaitForTheirStories) {
    Client client;
    int news = 0;
    auto& awards = proxy<AwardProxy>();
    client.package.onCommand("game.welfare.WelfareCommand.isGetGuanqun", [&] { ++news; });
    client.reply(R"({"a":{"msgwin":{"items":[{"kind":7,"id":44},{"kind":8,"id":2},{"id":1}]}}})");
    // Kinds 7 and 8 are set aside for their stories, while the entry without a kind stays with the
    // common awards.
    EXPECT_EQ(awards.newHeroWife.size(), 2);
    EXPECT_EQ(awards.awards.size(), 1);
    EXPECT_EQ(awards.newHero(), std::set<Id>{44});
    EXPECT_EQ(awards.newWife(), std::set<Id>{2});
    EXPECT_EQ(news, 1);
}

TEST(Popups, MiraclesAndRefusalsOfTheServerAreSeen) {
    Client client;
    int seals = 0;
    client.package.onCommand("game.all.sealsomething", [&] { ++seals; });
    client.reply(
        R"({"a":{"fuli":{"win":{"shenji":[{"id":1},{"id":2}]}},"system":{"errror":{"msg":"国库空了","type":4}}}})");
    EXPECT_TRUE(client.sees("国库空了"));
    client.wait(0.3);
    EXPECT_TRUE(client.sees(lang("popup.miracle1")));
    client.wait(1.2);
    EXPECT_TRUE(client.sees(lang("popup.miracle2")));
    client.wait(3);
    EXPECT_FALSE(client.sees(lang("popup.miracle2")));
    EXPECT_EQ(seals, 4);
}

TEST(Popups, WhoseAccountHasEnteredElsewhereIsLedToTheTitleScreen) {
    Client client(Client::veteran);
    for (int clock = 0; clock < 3; ++clock)
        client.reply(R"({"s":0,"a":{"system":{"errror":{"msg":"elsewhere","type":401}}}})");
    EXPECT_EQ(client.count("elsewhere"), 1);
    client.play("tap 确定\nsees 快速注册");
}

TEST(Popups, AFullDiskIsToldOnce) {
    Client client;
    for (int reply = 0; reply < 3; ++reply) client.reply(R"({"a":{"system":{"errror":{"type":507}}}})");
    EXPECT_EQ(client.count(lang("popup.fullDisk")), 1);
    client.tap("确定");
    client.reply(R"({"a":{"system":{"errror":{"type":507}}}})");
    // Even with the first notice answered, the same error stays silent.
    EXPECT_FALSE(client.sees(lang("popup.fullDisk")));
}

TEST(Popups, EachFormAsksBeforeAnItemIsSpent) {
    using namespace game::popups;
    Client client;
    for (const auto& ask : {thingSure, newThingSure, newBlackThingSure}) {
        SCOPED_TRACE(ask.key.text);
        int spent = 0;
        // Refusing comes first, so spent is still 0 there and 1 after consent; the other order
        // would break the comparison.
        for (const auto answer : {"取消", "确定"}) {
            ask({.name = "丹"}, "用<1>？\n真的用<1>", 3, [&] { ++spent; });
            EXPECT_TRUE(client.sees("用丹×3？"));
            EXPECT_TRUE(client.sees("真的用丹×3"));
            client.tap(answer);
            EXPECT_EQ(spent, answer == std::string("确定"));
        }
        // Nothing to name, no text and no action: consent still has to close the form.
        ask({}, "", 0, {});
        client.tap("确定");
        EXPECT_FALSE(client.sees("确定"));
    }
}

// Own losses are fixed at 4500 of 5000, so 500 are left, while the enemies lose all they have.
static std::string battle(const std::string& title, int win, int enemies) {
    return R"({"a":{"msgwin":{"fight":{"win":)" + toText(win) + R"(,"map":{"title":")" + title +
           R"("},"items":[{"id":1,"count":9}],"members":[{"name":"foe","itype":2,"army":)" + toText(enemies) +
           R"(,"die":)" + toText(enemies) + R"(},{"name":"own","army":5000,"die":4500}]}}}})";
}

TEST(Popups, APushedBattleIsPlayedToItsEnd) {
    Client client;
    std::string told;
    // A count of 9 plus pass 1 gives "won 10", so one number checks both arguments.
    client.package.command(game::taofa::showTaoFaWin,
                           [&](const auto& items, Id pass) { told += "won " + toText(items.at(0).count + pass); });
    client.package.command(game::taofa::showTaoFaFail, [&] { told += "lost"; });
    const struct {
        const char* title;
        int win, enemies;
        const char* told;
    } cases[] = {{"围剿", 1, 2000, "won 10"}, {"围剿", 0, 0, "lost"}, {"", 1, 2000, ""}};
    for (const auto& test : cases) {
        client.reply(battle(test.title, test.win, test.enemies));
        client.reply(battle("围剿", 1, 7));  // not shown while the first one plays
        EXPECT_EQ(client.sees("taofaTitle"), *test.title != 0);
        const Bar own = process().scene.stage().find("userLoadingBar").as<Bar>();
        float least = 100;
        // Steps of 0.02 seconds for at most 24 seconds; the loop ends early when the bar leaves
        // the scene, and least keeps the last reading.
        for (int step = 0; own && step < 1200; ++step, client.wait(0.02)) least = own.percent();
        // 500 left against 2000 enemies are 25 percent; against the own 5000 it would be 10.
        EXPECT_EQ(least, test.enemies > 0 ? 25 : 0) << "measured against the opponent's soldiers";
        EXPECT_FALSE(game::popups::fightViewPopup.isShown());
        // Emptied for the next case; a second battle played afterwards would have added its own
        // words.
        EXPECT_EQ(std::exchange(told, ""), test.told);
    }
    client.reply(R"({"a":{"msgwin":{"fight":{"members":[{"name":"alone"}]}}}})");
    EXPECT_FALSE(game::popups::fightViewPopup.isShown());
}

TEST(Popups, APreviewFillsItsLastLine) {
    Client client;
    game::popups::showRewardPreview(
        {"one", "two", {{.id = 1}, {.id = 2}, {.id = 3}, {.id = 4}, {.id = 5, .count = 77}}});
    client.wait(0.5);
    EXPECT_TRUE(client.sees("one\ntwo"));
    EXPECT_TRUE(client.sees("77"));
    // Five rewards and three blanks make eight places.
    EXPECT_EQ(client.count("blank"), 3);
}
