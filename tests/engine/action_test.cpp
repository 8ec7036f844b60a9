/*
 * Checks the actions that move, tint, fade and call, on a stage whose clock the tests advance by
 * hand, sixty steps to a second. A table first holds positions against chosen steps; the later
 * tests cover exact ends, overlapping moves, calls, errors and nodes that leave the tree. Handlers
 * made by note() add their word to a shared text, and takeCalls() hands it over and empties it, so
 * a comparison sees just what came since the last one.
 */
#include "engine/action.h"
#include <cmath>
#include "stage.h"

namespace engine {

struct ActionTest : StageTest {
    Node node = stage.add(group());
};

/// An action, and the value of a property after given steps.
struct OverTime {
    const char* what;
    Action action;
    std::vector<std::pair<int, float>> values;
};

static const float x = 100;  // where the node stands at the start
static const auto right = [](double seconds, float way) { return moveBy(seconds, {way, 0}); };

TEST_F(ActionTest, MovesOverTime) {
    const double tenth = 0.1;  // six steps
    // With easeIn(2) the share of time is squared: one step of six makes 1/36 of the way of 36, so
    // 1, and three steps make a quarter, so 9. An action without length takes no step of its own,
    // which is why the row with placeAt has moved by 1 after step 1.
    const OverTime rows[] = {
        {"by", right(tenth, 60), {{1, x + 10}, {6, x + 60}, {9, x + 60}}},
        {"to", moveTo(tenth, {40, 0}), {{3, 70}, {6, 40}}},
        {"one after the other",
         inTurn({right(tenth, 60), wait(tenth), right(tenth, -60)}),
         {{6, x + 60}, {12, x + 60}, {15, x + 30}, {18, x}}},
        {"at once in a row", inTurn({placeAt({0, 0}), right(tenth, 6)}), {{1, 1}, {6, 6}}},
        {"together, the shorter one waits",
         together({right(tenth, 60), right(2 * tenth, 12)}),
         {{6, x + 66}, {12, x + 72}}},
        {"again", repeat(3, right(tenth, 6)), {{6, x + 6}, {9, x + 9}, {18, x + 18}, {30, x + 18}}},
        {"for ever", forever(inTurn({right(tenth, 6), right(tenth, -6)})), {{6, x + 6}, {12, x}, {600, x}}},
        {"a curve", moveAlong(tenth, {0, 0}, {60, 0}, {60, 0}), {{3, x + 30}, {6, x + 60}}},
        {"power", easeIn(2, right(tenth, 36)), {{1, x + 1}, {3, x + 9}, {6, x + 36}}},
        {"power, out", easeOut(2, right(tenth, 36)), {{6, x + 36}}},
        {"power, both", easeInOut(2, right(tenth, 36)), {{1, x + 2}, {3, x + 18}, {5, x + 34}, {6, x + 36}}},
        {"back goes past the end", ease(Curve::backOut, right(tenth, 100)), {{4, x + 108.9f}, {6, x + 100}}},
        {"nothing", inTurn({}), {{2, x}}},
    };
    for (const auto& [what, action, values] : rows) {
        const Node mover = stage.add(group()).place(x, 0);
        mover.run(action);
        int now = 0;
        for (const auto& [step, value] : values) {
            steps(step - std::exchange(now, step));
            EXPECT_NEAR(mover.place().x, value, 0.1) << what << ", step " << step;
        }
    }
}

TEST_F(ActionTest, EveryValueComesToItsExactEnd) {
    node.scale(0.5f).turn(10).tint(200, 100, 0).opacity(100);
    // Green goes from 100 to -70 here and back by 170 below. Held at 0 on the way, it would end at
    // 170 instead of 100.
    node.run(together({scaleTo(0.3, 1.5f), turnBy(0.3, 33.3f), tintBy(0.3, -70, -170, 90), fadeOut(0.3)}));
    steps(18);
    EXPECT_FLOAT_EQ(node.scale().x, 1.5f);
    EXPECT_FLOAT_EQ(node.turn(), 43.3f);
    EXPECT_EQ(node.opacity(), 0);
    node.run(together({tintBy(0.3, 70, 170, -90), fadeIn(0.3), scaleTo(0.3, 2, 1)}));
    steps(18);
    const Item& item = *Scene::item(node);
    EXPECT_EQ(std::tuple(item.r, item.g, item.b), std::tuple(200, 100, 0)) << "never clamped on the way";
    EXPECT_EQ(node.scale(), Point(2, 1));
    EXPECT_EQ(node.opacity(), 255);
}

TEST_F(ActionTest, MovesThatOverlapAddUpExactly) {
    const auto shake = inTurn({right(0.1, 10.3f), right(0.1, -20.6f), right(0.1, 20.6f), right(0.1, -10.3f)});
    node.place(123.4f, 5).run(forever(inTurn({moveBy(1.2, {0, 15.7f}), moveBy(1.2, {0, -15.7f})})));
    // A shake lasts 24 steps and sums up to nothing; a new one starts every 6, so up to four
    // overlap, and rounding must not leave the node beside its place.
    for (int i = 0; i < 100; ++i, steps(6)) node.run(shake);
    // 216,000 steps at sixty a second, and 1500 whole rounds of the climb and descent, so y must
    // be back at 5.
    until(144 * 1500);  // an hour
    EXPECT_NEAR(node.place().x, 123.4f, 0.001);
    EXPECT_NEAR(node.place().y, 5, 0.001);
}

TEST_F(ActionTest, CallsRunOnceEachAndInOrder) {
    node.run(ease(Curve::backInOut, inTurn({call(note("a")), wait(0.1), call(note("b")), wait(0.1), call(note("c"))})));
    steps(20);
    EXPECT_EQ(takeCalls(), "a b c ") << "though the easing runs past both ends";
    node.run(repeat(3, call(note("again"))));
    steps(2);
    EXPECT_EQ(takeCalls(), "again again ") << "once a step";
    steps(5);
    EXPECT_EQ(takeCalls(), "again ");
}

TEST_F(ActionTest, WhatAHandlerEndsIsOverAtOnce) {
    const struct {
        const char* what;
        std::function<void(const Node&, const Running&)> end;
    } rows[] = {
        {"stops itself", [](const Node&, const Running& running) { running.stop(); }},
        {"stops all", [](const Node& mover, const Running&) { mover.stopActions(); }},
        {"removes its node", [](const Node& mover, const Running&) { mover.remove(); }},
        {"removes the parent", [](const Node& mover, const Running&) { mover.parent().remove(); }},
    };
    for (const auto& [what, end] : rows) {
        const Node mover = stage.add(group()).add(group());
        // Declared ahead of the action because the call captures it by reference; the call comes
        // with the first step, when the handle has been assigned.
        Running running;
        running =
            mover.run(inTurn({call([&] { end(mover, running); }), tintTo(1, 0, 0, 0), right(0, 50), call(note(what))}));
        mover.run(inTurn({wait(1), call(note("later"))})).stop();
        steps(3);
        EXPECT_EQ(mover.place().x, 0) << what;
        EXPECT_FALSE(running) << what;
        EXPECT_EQ(takeCalls(), "");
    }
}

TEST_F(ActionTest, WhatAnActionHeldOnToMayStartNewOnesWhenItGoes) {
    const auto last = [this](const void*) {
        for (int i = 0; i < 100; ++i) node.run(call(note(i == 0 ? "new" : "")));
    };
    // The pointer owns nothing. Its deleter is last, which runs when the engine lets go of the
    // finished action and then starts a hundred new ones in the middle of that.
    stage.add(group()).run(call([held = std::shared_ptr<void>(this, last)] {}));
    steps(2);
    EXPECT_TRUE(takeCalls().starts_with("new "));
}

TEST_F(ActionTest, AnErrorEndsOneCall) {
    node.run(inTurn({call([] { throw std::runtime_error("oh"); }), call(note("next"))}));
    steps(1);
    EXPECT_EQ(takeCalls(), "next ");
    EXPECT_EQ(std::exchange(complaints, ""), "error: oh\n");
}

TEST_F(ActionTest, RestsWhileItsNodeIsOutOfTheTree) {
    node.run(inTurn({right(0.1, 6), call(note("end"))}));
    // One unit a step: 2 before the node leaves, nothing during the 100 steps outside, then 5
    // after three more and 6 with the sixth, which also brings the call.
    steps(2);
    Kept kept = node.detach();
    steps(100);
    EXPECT_EQ(node.place().x, 2);
    stage.add(std::move(kept));
    steps(3);
    EXPECT_EQ(takeCalls(), "");
    steps(1);
    EXPECT_EQ(node.place().x, 6);
    EXPECT_EQ(takeCalls(), "end ");
}

}  // namespace engine
