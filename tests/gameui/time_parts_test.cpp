// The screen parts that have to do with time: countdowns, steps, resting controls, marks for a day.
#include "engine/action.h"
#include "gameui/parts/ask_gold.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/float_text.h"
#include "gameui/parts/free_button.h"
#include "gameui/parts/steps.h"
#include "shown.h"
#include "sornmvc/keys.h"
#include "sornmvc/process.h"
#include "sornmvc/stage.h"

namespace {

// A small view under a server clock that the test moves by hand. The base class makes the client
// first, then the members below take hold of its clock and show the view, and the constructor sets
// the clock to 1000 last.
struct TimeParts : Shown {
    TimeParts() { now = 1000; }
    void windTo(std::int64_t second) {
        // Moving the clock alone does nothing; the short wait lets the screen parts look at it.
        now = second;
        client.wait(0.05);
    }
    std::function<void()> tell(const char* what) {
        return [this, what] { note(what); };
    }
    void closeView() {
        session().event([] { session().hide(key); });
    }

    // A reference into the proxy, so assigning to it sets the time that the whole game sees.
    std::int64_t& now = proxy<ServerClock>().second;
    Screen& view = showLayout("gallery.small");
};

}  // namespace

TEST_F(TimeParts, CountdownsInTheirForms) {
    // What is left is the end minus now, plus an extra that is 1 by default: 94788 - 1000 + 1 =
    // 93789 seconds, or 26:03:09. An extra of 0 turns 1299 into 299 seconds, 04:59. An end of 1000
    // thus still has one second, and 999 is over. An empty "over" text keeps the key's text with
    // zeros.
    const struct {
        std::int64_t end;
        CountdownSpec spec;
        const char* text;
    } cases[] = {{94788, {}, "26:03:09"},
                 {94788, {.key = "activity.endtime"}, "剩余时间：26:03:09"},
                 {184600, {.form = TimeForm::twoUnits}, "2天3小时"},
                 {1299, {.form = TimeForm::minutes, .extra = 0}, "04:59"},
                 {1000, {}, "00:00:01"},
                 {999, {}, "活动已结束"},
                 {5, {.key = "activity.endtime", .over = ""}, "剩余时间：00:00:00"}};
    for (auto [end, spec, text] : cases) {
        spec.end = [end] { return end; };
        countDown(view.at("time"), spec);
        EXPECT_EQ(client.read("time"), text);
    }
    // No end means no countdown: the label keeps the last case's text and atEnd isn't called.
    countDown(view.at("time"), {.end = [] { return std::nullopt; }, .atEnd = tell("end")});
    windTo(2000);
    EXPECT_EQ(client.read("time") + notes(), "剩余时间：00:00:00") << "without an end the text stays";
}

TEST_F(TimeParts, ACountdownFollowsItsEndAndGoesWithItsView) {
    std::int64_t end = 1001;
    countDown(view.at("time"),
              {.end = [&] { return end; }, .look = [&](auto left) { note("left", left); }, .atEnd = tell("end")});
    for (const int second : {1001, 1002, 1003}) windTo(second);
    // Starting looks at once, with 1001 - 1000 + 1 = 2 left. At 1002 nothing is left and the end
    // is told; at 1003 it isn't told again.
    EXPECT_EQ(notes(), "left 2, left 1, left 0, end, left 0");
    // The end is asked for at each look, so a later one starts the same countdown anew: 1004 -
    // 1003 + 1 = 2.
    end = 1004;
    client.wait(0.05);
    EXPECT_EQ(notes(), "left 2");
    closeView();
    windTo(2000);
    EXPECT_EQ(notes(), "");
}

// If atEnd leads to a new countdown with the same past end, telling it each time at once would go
// round without a pause. So the first is told at once, and each further one waits twice as long as
// the last, from 1 second up to 30. With late set to false, an end that had passed before the
// start isn't told at all.
TEST_F(TimeParts, AnEndThatStaysInThePastIsToldEverMoreRarely) {
    const CountdownSpec spec{.end = [] { return 5; }, .atEnd = tell("end")};
    countDown(view.at("time"), spec);
    client.wait(5);
    EXPECT_EQ(notes(), "end");
    for (const int pause : {1, 2, 4, 8, 16, 30, 30}) {
        countDown(view.at("time"), spec);
        client.wait(pause - 0.1);
        EXPECT_EQ(notes(), "") << pause;
        client.wait(0.2);
        EXPECT_EQ(notes(), "end") << pause;
    }
    countDown(view.at("freeTime"), {.end = [] { return 5; }, .atEnd = tell("end"), .late = false});
    client.wait(5);
    EXPECT_EQ(notes(), "");
}

TEST_F(TimeParts, StepsOfAViewThatGoesHalfWay) {
    // The view closes after 1 second. By then the step at 0 has run within play and the one at 0.5
    // in its turn. Of the rest, a plain step is dropped, atOnce runs at the closing although its
    // time is 3, and onTime still waits for its 2 seconds.
    play(view, {{0, tell("first")},
                {0.5, tell("early"), Keep::atOnce},
                {2, tell("dropped")},
                {2, tell("onTime"), Keep::onTime},
                {3, tell("atOnce"), Keep::atOnce}});
    EXPECT_EQ(notes(), "first");
    client.wait(1);
    closeView();
    client.wait(0.05);
    EXPECT_EQ(notes(), "early, atOnce");
    client.wait(5);
    EXPECT_EQ(notes(), "onTime");
}

TEST_F(TimeParts, FromHalfASecondOnATapEndsTheWaiting) {
    const Node button = view.at("getBtn").onTap(tell("tap"));
    const Point home = button.place();
    const auto move = [&] { button.run(engine::moveBy(9, {0, 1})); };
    play(view, {{0.2, move}, {1, tell("late")}, {2, tell("later"), Keep::onTime}});
    // Keeps input from the view for up to 9 seconds, but a tap may end this after the first half
    // second.
    hold(view, 9);
    const auto tapAnywhere = [&] {
        process().touches.begin({5, 5});
        process().touches.end({5, 5});
        client.wait(0.05);
    };
    client.wait(0.3);
    // About 0.3 seconds in, this tap is too early and changes nothing.
    tapAnywhere();
    EXPECT_EQ(notes(), "");
    client.wait(0.3);
    // Now past half a second: the steps still due run in their order, onTime included, and the
    // move under way jumps to its end instead of taking its 9 seconds.
    tapAnywhere();
    EXPECT_EQ(notes(), "late, later");
    EXPECT_EQ(button.place(), home + Point(0, 1));
    client.tap("getBtn");  // there is input again
    // Long enough for the skipped steps to come due, which shows that they don't run twice.
    client.wait(5);
    EXPECT_EQ(notes(), "tap");
}

TEST_F(TimeParts, ATapEndsNeitherWhatComesNextNorTheWaitOfOthers) {
    const Node button = view.at("getBtn");
    const Point home = button.place();
    // Covers the whole stage from outside the view and notes any tap that gets through. It doesn't
    // go with the view, so the test removes it at the end.
    const Node other = stage().root.add(group(screenSize)).place(375, 667).onTap(tell("tap"));
    play(view, {{1, [&] { button.run(engine::moveBy(1, {0, 60})); }}});
    const auto tapAnywhere = [&] {
        process().touches.begin({5, 5});
        process().touches.end({5, 5});
        client.wait(0.05);
    };
    client.wait(0.3);
    ka(9);
    client.wait(0.3);
    tapAnywhere();
    // The step is due at 1 second, and the tap must not bring it forward; the button still stands
    // at home and moves later by itself.
    EXPECT_LT(button.place().y, home.y + 10);
    client.wait(0.5);
    EXPECT_GT(button.place().y, home.y + 10);
    tapAnywhere();
    hold(view, 9);
    client.wait(0.6);
    // The view goes while its hold is running, and the taps after it must still not reach the node
    // beneath.
    closeView();
    ka(9);
    tapAnywhere();
    tapAnywhere();
    EXPECT_EQ(notes(), "");
    other.remove();
}

TEST_F(TimeParts, ControlsRestUntilARequestHasEnded) {
    Busy busy(view, {"getBtn"});
    // start() puts the controls to rest and returns the function that ends this, handed to the
    // request as its end.
    view.at("getBtn").onTap([&] { view.request("mail.redMails").end(busy.start()).send(); });
    client.tap("getBtn");
    EXPECT_TRUE(busy);
    // A refusal ends the request as well, or the button would be dead after it; the second tap
    // proves that it works again.
    client.reply(R"({"s":0})");
    client.tap("getBtn");  // it was refused
    client.reply("");
    EXPECT_TRUE(busy) << "a lost connection is no end";
    client.reply(R"({"s":1})");
    EXPECT_FALSE(busy);
}

TEST_F(TimeParts, OfRestsThatOverlapTheLastCounts) {
    for (const bool blocksTouches : {false, true}) {
        Busy busy(view, {"getBtn"}, blocksTouches);
        // Each start has its own end, and the controls wake when none is open. Calling the first
        // end twice must not count for the second.
        const auto first = busy.start(), second = busy.start();
        first();
        first();
        EXPECT_FALSE(client.canTap("getBtn"));
        // The close button isn't among the resting controls, so it is out of reach just where the
        // whole view is blocked.
        EXPECT_EQ(client.canTap("closeBtn"), !blocksTouches);
        second();
        EXPECT_TRUE(client.canTap("getBtn") && client.canTap("closeBtn"));
    }
}

TEST_F(TimeParts, AFreeButtonTurnsFreeWhenItsTimeIsUp) {
    const FreeButton button(view, "freeBtn",
                            {.next = [] { return 4908; },
                             .paidText = "摇一次",
                             .time = "freeTime",
                             .tap = [&](bool isFree) { note(isFree ? "free" : "paid"); },
                             .atEnd = tell("end")});
    // 4908 - 1000 + 1 = 3909 seconds, or 01:05:09.
    EXPECT_EQ(client.read("freeTime"), "01:05:09后免费");
    client.tap("摇一次");
    // One second past the end: the button changes to free, its time label goes, and atEnd is told
    // before any tap.
    windTo(4909);
    client.tap("免费");
    EXPECT_EQ(notes(), "paid, end, free");
    EXPECT_FALSE(client.sees("freeTime"));
}

TEST_F(TimeParts, GainsRiseOneAfterTheOther) {
    FloatText gains(view, "gains");
    gains.add("+1");
    // The second gain waits until the first has gone, and both remove their nodes when done.
    gains.add("+2", "assetsRes/res/main/gold.png");
    EXPECT_TRUE(client.sees("+1") && !client.sees("+2"));
    client.wait(1.2);
    EXPECT_TRUE(!client.sees("+1") && client.sees("+2"));
    client.wait(0.5);
    EXPECT_TRUE(view.at("gains").children().empty());
}

TEST_F(TimeParts, GoldIsAskedForUntilTheBoxIsTicked) {
    // Asks once, taps what is given and returns the notes. The price must be gone at the end,
    // either because a tap closed the box or because it never opened.
    const auto ask = [&](std::optional<Mark> mark, const Texts& taps) {
        session().event([&] { askGold({.price = always(1200), .mark = mark, .go = tell("go")}); });
        client.wait(0.5);
        for (const auto& what : taps) client.tap(what);
        EXPECT_FALSE(client.sees("*1200"));
        return notes();
    };
    now = 1800000000;
    // A tick followed by cancel isn't kept, so the next call asks again. Ticked and confirmed it
    // holds, and the last of these calls goes ahead without a box.
    EXPECT_EQ(ask(dayMark(346), {"CheckBox1", "cancelBtn"}), "");
    EXPECT_EQ(ask(dayMark(346), {"okBtn"}), "go");
    EXPECT_EQ(ask(dayMark(346), {"CheckBox1", "okBtn"}), "go");
    EXPECT_EQ(ask(dayMark(346), {}), "go");

    // This mark is never set, so the box opens each time. Normally the final state is kept once,
    // on OK; with atEachTick every change is told as it happens, and OK adds nothing.
    Mark onServer{[] { return false; }, [&](bool ticked) { note(ticked ? "ticked" : "cleared"); }};
    EXPECT_EQ(ask(onServer, {"CheckBox1", "CheckBox1", "okBtn"}), "cleared, go");
    onServer.atEachTick = true;
    EXPECT_EQ(ask(onServer, {"CheckBox1", "CheckBox1", "okBtn"}), "ticked, cleared, go");
    // Without a mark there is nothing to remember, so no tick box is offered.
    askGold({.price = always(5)});
    EXPECT_FALSE(client.sees("CheckBox1"));
}

TEST_F(TimeParts, AMarkHoldsForOneDayOnePlayerAndOneEvent) {
    // 1800000000 is 16:00 in UTC+8 and 08:00 in UTC, so the local day ends 8 hours later and the
    // UTC day 16 hours later.
    constexpr std::int64_t midnight = 1800000000 + 8 * 3600, utcMidnight = midnight + 8 * 3600;
    // Sets both clocks, the server's in seconds and the device's in milliseconds, so that they
    // agree on the day.
    const auto at = [&](std::int64_t second) { process().clock.pretend((now = second) * 1000); };
    const Mark local = dayMark(346), utc = utcDayMark("time", "uid");
    at(midnight - 600);
    local.keep(true);
    utc.keep(true);
    at(midnight - 300);
    EXPECT_TRUE(local.isSet());
    EXPECT_FALSE(dayMark(464).isSet());
    at(midnight);
    EXPECT_FALSE(local.isSet());
    // The local mark lapses at midnight itself, the UTC mark one second after its own.
    at(utcMidnight);
    EXPECT_TRUE(utc.isSet());
    at(utcMidnight + 1);
    EXPECT_FALSE(utc.isSet());
    // Back on the day when both were set, so a change of player alone must clear them.
    at(midnight - 300);
    client.reply(R"({"a":{"user":{"user":{"uid":77}}}})");
    EXPECT_FALSE(local.isSet() || utc.isSet());
}
