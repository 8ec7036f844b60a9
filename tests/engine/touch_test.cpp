/*
 * Drives engine.touches with made-up fingers on a small stage and compares what the nodes report.
 * The handlers that control and listener attach append to one shared string, calls; path sends a
 * whole touch, and takeCalls hands over what has gathered since it was last asked. The order of
 * the words is thus the order in which the nodes were told. Some effects, such as the cancelling
 * after takeTouch, come only when steps lets the stage run on.
 */
#include "engine/touch.h"
#include "stage.h"

namespace engine {

/// A finger's path, and who hears of it: "card+ card. card- card!" is a touch that began on the card, moved there, was
/// lifted there and clicked. "card x" is one that was cancelled.
struct TouchTest : StageTest {
    // The phase is the index into the four signs, so began, moved, ended and cancelled must keep
    // the values 0 to 3.
    static std::string sign(Touch::Phase phase) { return {"+.-x"[static_cast<int>(phase)], ' '}; }
    Node control(const Node& parent, const std::string& name, Rect at) {
        return parent.add(group({at.w, at.h}))
            .anchor(0, 0)
            .place(at.x, at.y)
            .name(name)
            .onTouch([this, name](const Touch& touch) { calls += name + sign(touch.phase); })
            .onTap(note(name + "!"));
    }
    /// Says the same in every phase, or this in the given ones.
    Node listener(const std::string& name, Answer answer, std::map<Touch::Phase, Answer> others = {}) {
        // The group is given no size and hears the touch all the same. Being added after the card,
        // it is asked before it. The handler outlives this call, so it holds copies of the name
        // and the answers.
        return stage.add(group()).name(name).onAnyTouch([=, this](const Touch& touch) {
            calls += name + sign(touch.phase);
            const auto other = others.find(touch.phase);
            return other == others.end() ? answer : other->second;
        });
    }
    // The first point begins the touch, the last one lifts it, and only those between are moves:
    // {inside, inside} sends no move at all. The list must not be empty.
    std::string path(std::initializer_list<Point> points) {
        engine.touches.begin(*points.begin());
        for (const Point* point = points.begin() + 1; point < points.end() - 1; ++point) engine.touches.move(*point);
        engine.touches.end(*(points.end() - 1));
        return takeCalls();
    }

    const Node card = control(stage, "card", {100, 100, 100, 100});
    const Point inside{150, 150}, beside{150, 50};
};
using Phase = Touch::Phase;

TEST_F(TouchTest, AControlIsClickedWhenTheFingerIsLiftedOnIt) {
    EXPECT_EQ(path({inside, inside}), "card+ card- card! ");
    EXPECT_EQ(path({inside, beside, inside}), "card+ card. card- card! ");
    EXPECT_EQ(path({inside, beside}), "card+ cardx ");
    EXPECT_EQ(path({beside, inside}), "");
    // This control spans x from 150 to 250, so the finger at 150 is just on its left edge, which
    // counts as inside. Added later, it lies before the card and takes the touch alone.
    control(stage, "front", {150, 0, 100, 300});
    EXPECT_EQ(path({inside, inside}), "front+ front- front! ");
    stage.at("front").touchable(false);
    EXPECT_EQ(path({inside, inside}), "card+ card- card! ") << "what is switched off lets touches through";
}

TEST_F(TouchTest, ListenersSayWhoElseIsAsked) {
    // After pass the listener hears nothing more of the touch, with share both hear it, and with
    // keep the card is left out. The last two rows change one phase: a withheld move does not
    // spoil the click, while a withheld end reaches the card as a cancelling, and no click
    // follows.
    const struct {
        const char* what;
        Answer answer;
        std::map<Phase, Answer> others;
        const char* calls;
    } rows[] = {
        {"passes", Answer::pass, {}, "l+ card+ card. card- card! "},
        {"shares", Answer::share, {}, "l+ card+ l. card. l- card- card! "},
        {"keeps", Answer::keep, {}, "l+ l. l- "},
        {"withholds moves", Answer::share, {{Phase::moved, Answer::keep}}, "l+ card+ l. l- card- card! "},
        {"withholds the end", Answer::share, {{Phase::ended, Answer::keep}}, "l+ card+ l. card. l- cardx "},
    };
    for (const auto& row : rows) {
        const Node front = listener("l", row.answer, row.others);
        EXPECT_EQ(path({inside, inside, inside}), row.calls) << row.what;
        // Otherwise the listener of this row would be asked in the next one too.
        front.remove();
    }
}

TEST_F(TouchTest, WhoTakesATouchOverKeepsItAlone) {
    const Node world = listener("world", Answer::share);
    engine.touches.begin(inside);
    // The card learns of this only at the next step; from then on the world alone hears the touch.
    world.takeTouch();
    EXPECT_EQ(takeCalls(), "world+ card+ ") << "no call runs a handler before it returns";
    steps(1);
    EXPECT_EQ(takeCalls(), "cardx ");
    engine.touches.end(inside);
    EXPECT_EQ(takeCalls(), "world- ");
    world.remove();

    engine.touches.begin(inside);
    // Here the card takes over a touch that it has already. It is not cancelled and still hears
    // the end, but the click is lost. The sixty steps must outlast this timer.
    card.after(1, [&] { card.takeTouch(); });
    steps(60);
    engine.touches.end(inside);
    EXPECT_EQ(takeCalls(), "card+ card- ") << "no click follows a long press";
}

TEST_F(TouchTest, WhatGoesUnderTheFingerLosesIt) {
    const struct {
        const char* what;
        std::function<Kept(const Node&)> away;
        const char* calls;
    } rows[] = {
        {"hidden", [](const Node& node) { return node.visible(false), Kept(); }, "a+ ax "},
        {"with its parent", [](const Node& node) { return node.parent().visible(false), Kept(); }, "a+ ax "},
        {"switched off", [](const Node& node) { return node.touchable(false), Kept(); }, "a+ ax "},
        {"detached", [](const Node& node) { return node.detach(); }, "a+ ax "},
        {"removed", [](const Node& node) { return node.remove(), Kept(); }, "a+ "},
    };
    for (const auto& [what, away, heard] : rows) {
        const Node box = stage.add(group());
        engine.touches.begin(inside);
        engine.touches.end(inside);
        // The touch before this went to the card, as the box was still empty. Its words are
        // dropped, so that the comparison below sees only the touch on the new node.
        takeCalls();
        const Node node = control(box, "a", {100, 100, 100, 100});
        engine.touches.begin(inside);
        // What detach returns is held until the end of the turn, past the step in which the node
        // hears that it has lost the touch. The other rows return an empty Kept.
        const Kept kept = away(node);
        steps(1);
        // The finger is lifted over the card, yet the card hears nothing: a touch that has lost
        // its node is not handed to another.
        engine.touches.end(inside);
        EXPECT_EQ(takeCalls(), heard) << what;
        box.remove();
    }
    engine.touches.begin(inside);
    engine.touches.cancel();
    engine.touches.end(inside);
    EXPECT_EQ(takeCalls(), "card+ cardx ") << "the window has lost the focus";
}

TEST_F(TouchTest, ABlockRaisedMeanwhileStopsOnlyNewTouches) {
    engine.touches.begin(inside);
    // The block lies before the card, but the touch under way stays with those who were asked when
    // it began. Only the next one meets the block.
    listener("block", Answer::keep);
    engine.touches.end(inside);
    EXPECT_EQ(takeCalls(), "card+ card- card! ");
    EXPECT_EQ(path({inside, inside}), "block+ block- ");
}

TEST_F(TouchTest, OneFingerCounts) {
    engine.touches.begin(inside, 1);
    // The second finger comes while the first is down, so its beginning, move and end are all
    // ignored. Its lifting beside the card does not cancel the first one's click.
    engine.touches.begin(inside, 2);
    engine.touches.move(beside, 2);
    engine.touches.end(beside, 2);
    engine.touches.end(inside, 1);
    EXPECT_EQ(takeCalls(), "card+ card- card! ");
}

TEST_F(TouchTest, HandlersMayRemoveWhatTheyLikeAndThrow) {
    for (const Phase phase : {Phase::began, Phase::moved, Phase::ended}) {
        // Either the node behind goes, or the whole box with the very node whose handler is
        // running. The path has three points, so that each phase comes once.
        for (const bool all : {false, true}) {
            const Node box = stage.add(group({750, 1336})).anchor(0, 0);
            const Node behind = control(box, "behind", {0, 0, 750, 1336});
            const Node front = box.add(group());
            front.onAnyTouch([=](const Touch& touch) {
                if (touch.phase == phase) (all ? box : behind).remove();
                return Answer::share;
            });
            path({inside, inside, inside});
            EXPECT_FALSE(behind);
            // Where the box has removed itself already, this is a second call on the same node,
            // which must do no harm.
            box.remove();
        }
    }
    // This replaces the handler that kept the record, so only the click is left in calls. It
    // throws at the beginning and at the end, hence two complaints, and the click comes
    // nevertheless.
    card.onTouch([](const Touch&) { throw std::runtime_error("touch"); });
    EXPECT_EQ(path({inside, inside}), "card! ");
    EXPECT_EQ(std::exchange(complaints, ""), "error: touch\nerror: touch\n");
}

TEST_F(TouchTest, PointsArriveInTheNodesOwnCoordinates) {
    Touch last{};
    card.turn(90).scale(2).onTouch([&](const Touch& touch) { last = touch; });
    // The card is turned about its corner at (100, 100). Seen from there the finger is at (20,
    // -10), halved for the scale (10, -5), and turned back by 90 degrees (5, 10). The move leads
    // from (40, -10) to (5, 20) in the same way, while start keeps the first point.
    engine.touches.begin({120, 90});
    engine.touches.move({140, 90});
    EXPECT_NEAR(last.start.x, 5, 0.01);
    EXPECT_NEAR(last.start.y, 10, 0.01);
    EXPECT_NEAR(last.place.y, 20, 0.01);
    EXPECT_EQ(last.stage, Point(140, 90));
}

}  // namespace engine
