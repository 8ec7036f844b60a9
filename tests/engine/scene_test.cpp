/*
 * Checks the tree of nodes without drawing it: how nodes are found, ordered, placed, timed,
 * touched and removed. The tests hold light handles to nodes that the scene owns, so a handle may
 * outlive its node and then has to be false and harmless. Time passes only when a test steps the
 * loop, and what a node does in a step or event may change the tree under it. Misuse is reported
 * in words, which the tests take out of complaints and compare.
 */
#include "stage.h"

using namespace engine;

struct SceneTest : StageTest {
    // The names from back to front, each with a space behind it, so that one comparison checks the
    // whole order.
    std::string names(const Node& node) const {
        std::string names;
        for (const Node& child : node.children()) names += child.name() + ' ';
        return names;
    }
};

static void expectNear(Point a, Point b, const char* what) {
    EXPECT_NEAR(a.x, b.x, 0.01) << what;
    EXPECT_NEAR(a.y, b.y, 0.01) << what;
}

TEST_F(SceneTest, NodesAreFoundByPathNameAndNumber) {
    const Node box = stage.add(group()).name("box");
    const Node first = box.add(group()).name("row"), second = box.add(group()).name("row");
    const Node deep = second.add(group()).name("icon", 7);
    const Node near = stage.add(group()).name("other").add(group()).name("icon", 7);

    // at() looks at direct children only, one name at a time, and takes the older of the two rows.
    EXPECT_EQ(stage.at("box/row"), first) << "the first direct child of each name";
    EXPECT_EQ(stage.find("icon"), near) << "level by level";
    // The first row has no icon, so find() must go on to the next match instead of giving up.
    EXPECT_EQ(stage.find("row/icon"), deep) << "the second row has one";
    EXPECT_EQ(stage.tagged(7), near);
    EXPECT_FALSE(stage.find("nobody"));
    EXPECT_FALSE(stage.at("box/nobody").at("more"));
    // One line for three failed searches: find() is silent, and at() on a node that isn't there
    // doesn't complain again. The gap in the text is the empty name of the stage.
    EXPECT_EQ(std::exchange(complaints, ""), "node  has no box/nobody\n");
}

TEST_F(SceneTest, ChildrenLieByOrderThenByAge) {
    const Node a = stage.add(group()).name("a"), b = stage.add(group()).name("b"), c = stage.add(group()).name("c");
    EXPECT_EQ(names(stage), "a b c ");
    a.order(1);
    c.order(-1);
    EXPECT_EQ(names(stage), "c b a ");
    a.order(0);
    // Order 0 puts it back by its age, not behind those that had 0 all along.
    EXPECT_EQ(names(stage), "c a b ") << "it is older than b";
    // Coming back counts as new: after both moves b is older than a.
    stage.add(b.detach());
    stage.add(a.detach());
    EXPECT_EQ(names(stage), "c b a ");
}

TEST_F(SceneTest, PointsGoThereAndBack) {
    const Node wheel = stage.add(group({200, 100})).place(300, 400).turn(90).scale(2, 1);
    // The corner is {-100, -50} from the middle, {-200, -50} after the scale and {-50, 200} after
    // the turn; added to {300, 400} that is {250, 600}.
    expectNear(wheel.toStage({0, 0}), {250, 600}, "a quarter clockwise: its left end is up");
    const Node icon = wheel.add(group({40, 40})).place(100, 50).anchor(0, 0).turn(30).mirror(true).scale(0.5f, 3);
    expectNear(icon.fromStage(icon.toStage({12, 34})), {12, 34}, "there and back");
    // Mirroring happens within its own box, so 40 lands on the anchor, which neither turn nor
    // scale moves.
    expectNear(icon.toStage({40, 0}), wheel.toStage({100, 50}), "mirrored: its right end is at the left");
    wheel.place(0, 0);
    expectNear(icon.toStage({40, 0}), {0, 0}, "the parent has moved");
    wheel.scale(0.5f, 1).turn(0);
    expectNear(wheel.toStage({200, 50}), {50, 0}, "half as wide");
}

TEST_F(SceneTest, ChildrenMayFollowTheEdgesOfTheirParent) {
    const Node box = stage.add(group({100, 100}));
    const Node stays = box.add(group({10, 10})).place(50, 50);
    const Node right = box.add(group({10, 10})).place(90, 50).follow(Edge::end, Edge::start);
    const Node wide = box.add(group({80, 10})).place(50, 50).follow(Edge::both, Edge::end);
    // The box grows by 100 and 50. Who follows the end moves by as much; who follows both ends
    // grows by 100 and its middle moves by half of that.
    box.size({200, 150});
    EXPECT_EQ(stays.place(), Point(50, 50));
    EXPECT_EQ(right.place(), Point(190, 50));
    EXPECT_EQ(wide.place(), Point(100, 100));
    EXPECT_EQ(wide.size(), Size(180, 10));
}

TEST_F(SceneTest, WhoIsPutWhereItIsHasNotMoved) {
    const Node node = stage.add(group()).place(1, 2).scale(3).turn(4).mirror(true);
    const std::int64_t before = engine.scene.changes();
    node.place(1, 2).scale(3).turn(4).mirror(true);
    // Setting what is already set must not count as a change.
    EXPECT_EQ(engine.scene.changes(), before);
    node.turn(5);
    EXPECT_NE(engine.scene.changes(), before);
}

TEST_F(SceneTest, ARemovedNodeIsGoneForEverybodyAndFreedAfterTheEvent) {
    const Node box = stage.add(group()).name("box"), child = box.add(group()).name("child");
    const auto owned = std::make_shared<int>(1);
    child.onTap([owned] {});
    engine.loop.event([&] {
        box.remove();
        EXPECT_FALSE(box || child || stage.find("child"));
        child.place(1, 1).text("nobody").add(group());
        // Still 2, because the handler is freed only after the event. It might be the very one
        // that is running.
        EXPECT_EQ(owned.use_count(), 2);
    });
    EXPECT_EQ(owned.use_count(), 1);
    const Node next = stage.add(group());  // in the same slot
    // The old handle must neither match the newcomer nor come back to life.
    EXPECT_FALSE(next == box || box);
}

TEST_F(SceneTest, TimeStandsStillOutOfTheTree) {
    std::string calls;
    const Node node = stage.add(group());
    node.after(3 / 60.0, [&] { calls += "timer "; });
    node.onStep([&] { calls += "step "; });
    engine.loop.step();
    Kept kept = node.detach();
    for (int i = 0; i < 9; ++i) engine.loop.step();
    EXPECT_EQ(calls, "step ");
    // Hidden but in the tree again, so time goes on. The timer of three steps had used one before
    // and fires in the second from here, ahead of the step handler.
    stage.add(std::move(kept)).visible(false);
    engine.loop.step();
    engine.loop.step();
    EXPECT_EQ(calls, "step step timer step ");
    node.onStep([&] { calls += "new "; });
    engine.loop.step();
    node.remove();
    engine.loop.step();
    EXPECT_EQ(calls, "step step timer step new ");
}

TEST_F(SceneTest, HandlersMayReplaceThemselvesAndRemoveTheirNode) {
    int last = 0;
    const Node node = stage.add(group());
    // The handler replaces itself while it runs. Its captured vector must last until it returns,
    // as it is read after the replacement.
    node.onStep([&, big = std::vector<int>(100, 5)] {
        node.onStep([&] {
            node.remove();
            throw std::runtime_error("a bad day");
        });
        last = big[99];
    });
    engine.loop.step();
    EXPECT_EQ(last, 5);
    engine.loop.step();
    engine.loop.step();
    EXPECT_FALSE(node);
    EXPECT_EQ(std::exchange(complaints, ""), "error: a bad day\n");
}

TEST_F(SceneTest, CarelessCallsDoNoHarm) {
    const Node node = stage.add(group()).name("a"), inner = node.add(group()).name("b");
    // The tree would become a circle without a way to the stage.
    inner.add(node.detach());
    EXPECT_EQ(std::exchange(complaints, ""), "node a is not added to b, which lies in it\n");
    const float none = std::numeric_limits<float>::quiet_NaN();
    // What is not a number becomes 0, with a complaint.
    EXPECT_EQ(inner.place(none, 2).place(), Point(0, 2));
    EXPECT_NE(std::exchange(complaints, ""), "");
    Node deepest = stage;
    // Deep enough that a walk calling itself for each level could use up the stack, be it in
    // asking, converting or clearing.
    for (int i = 0; i < 10'000; ++i) deepest = deepest.add(group({9, 9})).anchor(0, 0);
    deepest.onTap([] {});
    EXPECT_EQ(engine.scene.askedAt({5, 5}).at(0).node, deepest);
    EXPECT_EQ(deepest.toStage({1, 1}), Point(1, 1));
    stage.clear();
    EXPECT_FALSE(deepest);
}

TEST_F(SceneTest, ATouchAsksWhatLiesThereFromTheFront) {
    const auto button = [](const Node& in, const char* name, Point place) {
        return in.add(group({100, 100})).name(name).place(place.x, place.y).onTap([] {});
    };
    const Node back = button(stage, "back", {100, 100}), list = stage.add(group({50, 50})).place(100, 100).clip(true);
    const Node row = button(list, "row", {25, 25});
    // An order below 0 puts a child behind its own parent, so it is asked after the row.
    button(row, "behind", {50, 50}).order(-1);
    // It has no size and yet is asked wherever the touch is.
    stage.add(group()).name("far").onAnyTouch([](const Touch&) { return Answer::pass; });
    const auto asked = [&](Point point) {
        std::string names;
        for (const auto& asked : engine.scene.askedAt(point)) names += asked.node.name() + ' ';
        return names;
    };
    EXPECT_EQ(asked({100, 100}), "far row behind back ");
    EXPECT_EQ(asked({130, 100}), "far back ") << "outside of the clip";
    // The clip reached 25 from its middle and now 35.4 at the corners, so 130 lies inside.
    list.turn(45);
    EXPECT_EQ(asked({130, 100}), "far row behind back ") << "its corner is there now";
    // This concerns the row alone; its child is still asked.
    row.touchable(false);
    EXPECT_EQ(asked({100, 100}), "far behind back ");
    list.scale(0);
    EXPECT_EQ(asked({100, 100}), "far back ");
    back.visible(false);
    EXPECT_EQ(asked({100, 100}), "far ");
}
