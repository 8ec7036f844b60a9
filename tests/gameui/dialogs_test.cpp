// How dialogs and screens come and go, in the light and under a finger.
#include "gameui/colours.h"
#include "gameui/parts/part.h"
#include "kit.h"
#include "sornmvc/stage.h"

TEST_F(Kit, ADialogTakesAllTouchesAndNoneOnceItCloses) {
    ListView& view = showList(1);
    touch({{10, 10}});
    EXPECT_EQ(view.hits, 1) << "beside the dialog";
    // The point lies within the dialog, 380 above the middle of the screen, and still counts as a
    // touch of the dialog itself.
    touch({{375, 668 + 380}});
    EXPECT_EQ(view.hits, 2) << "on a picture that takes no touches";
    // From here the dialog still counts as shown but is deaf: the tap on a row picks nothing, and
    // the one beside it adds no hit.
    view.close();
    touch({view.rows.boxOf(0).at("info").toStage({10, 10})});
    touch({{10, 10}});
    EXPECT_EQ(view.picked, 0);
    EXPECT_EQ(view.hits, 2);
    EXPECT_TRUE(listView.isShown());
    client.wait(0.3);
    EXPECT_FALSE(listView.isShown());
}

TEST_F(Kit, ATapDuringTheCloseReachesWhatLiesBehindOnceThatIsFree) {
    constexpr Point closing{375, 1250}, elsewhere{200, 300};
    int taps = 0;
    // Covers the whole screen and is added before the dialogs, so it lies behind them and counts
    // the taps that get through.
    const Node scene = stage().root.add(group(screenSize)).anchor(0, 0).place(0, 0).onTap([&] { ++taps; });
    const struct {
        const char* what;
        Point tap;
        bool isFollowed;
        int counts;
    } cases[] = {{"a tap on the scene", elsewhere, false, 1},
                 {"the second half of a double tap", closing, false, 0},
                 {"another dialog has come", elsewhere, true, 0}};
    for (const auto& one : cases) {
        ListView& view = showList(1);
        if (one.isFollowed) view.whenGone([] { showPart<Dialog>("test.next", std::string_view("gallery.list")); });
        // The first tap of a possible double tap. The second case taps the same spot again right
        // after the close, and that one must never reach the scene.
        touch({closing});
        view.close();
        touch({one.tap});
        // Nothing may arrive while the dialog is closing. A tap that counts is kept and delivered
        // when the dialog has gone, unless another one has come by then.
        EXPECT_EQ(taps, 0) << one.what;
        client.wait(0.3);
        EXPECT_EQ(std::exchange(taps, 0), one.counts) << one.what;
    }
    scene.remove();
}

/// Of the scene behind the dialogs, 0 to 1.
static double darkness() {
    // Layers multiply the light they let through: two that each take half leave a quarter, so the
    // darkness is 0.75 and not 1. Two darks on top of each other therefore show up in the result.
    double light = 1;
    const auto look = [&](const auto& self, const Node& node, int depth) -> void {
        // A dark counts by its current opacity, so one that is half faded takes half as much
        // light. The search ends there and goes no deeper than two levels below the root.
        if (node.name() == twilight) light *= 1 - node.opacity() / 255 * dimmed.a / 255;
        else if (depth > 0)
            for (const Node& child : node.children()) self(self, child, depth - 1);
    };
    look(look, stage().root, 2);
    return 1 - light;
}

TEST_F(Kit, DialogsInARowLieOnOneDark) {
    constexpr double full = dimmed.a / 255.0;
    // The next dialog comes in the same event as the close, at the moment the first has gone, or
    // only 18 steps later, which is 0.3 seconds.
    enum { before, inTime, late };
    for (const int next : {before, inTime, late}) {
        ListView& first = showList(1);
        EXPECT_NEAR(darkness(), full, 0.01);
        const auto follow = [] { showPart<Dialog>("test.next", std::string_view("gallery.list")); };
        if (next == inTime) first.whenGone(follow);
        session().event([&] {
            first.close();
            if (next == before) follow();
        });
        for (int step = 0; step < 40; ++step) {
            if (step == 18 && next == late) session().event(follow);
            client.wait(1.0 / 60);
            // Bounded on both sides: a gap would be too light, and a second dark on the first too
            // dark. Only the late dialog may find the dark partly faded.
            EXPECT_NEAR(darkness(), full, next == late ? 0.5 : 0.02) << next << " at " << step;
        }
        session().event([] { session().hide("test.next"); });
        client.wait(0.3);
        EXPECT_EQ(darkness(), 0);
    }
}

TEST_F(Kit, TheSceneStaysDarkWhereAViewGivesWayToADialog) {
    constexpr double full = dimmed.a / 255.0;
    constexpr Key first = "test.first", next = "test.next";
    constexpr std::string_view layout = "gallery.list";
    bool isDue = false;
    // Asked by the kit when a dialog goes: while this says true, another is expected and the dark
    // is to stay for it.
    expectDialog([&] { return isDue; });
    const auto follow = [&] { showPart<Dialog>(next, layout); };
    const std::tuple<const char*, bool, std::function<void()>> cases[] = {
        {"it comes before a dialog goes", false, [&] { follow(), session().hide(first); }},
        {"it comes before a screen goes", true, [&] { follow(), session().hide(first); }},
        {"it comes after a screen", true, [&] { session().hide(first), follow(); }},
        {"it is due after a dialog", false, [&] {
             isDue = true;
             // The view shown last is the one opened for this case. The cast to a reference throws
             // if it is no Dialog, so this step fits only the cases that do not open a screen.
             auto& closing = dynamic_cast<Dialog&>(*session().shown().back().view);
             // The next dialog comes 0.1 seconds after the first has gone, a gap that only the
             // announcement through isDue can bridge.
             closing.whenGone([&] { session().timers.after(0.1, follow); });
             closing.close();
         }}};
    for (const auto& [what, isScreen, change] : cases) {
        if (isScreen) showPart<Screen>(first, layout);
        else showPart<Dialog>(first, layout);
        client.wait(0.5);
        session().event(change);
        for (int step = 0; step < 40; ++step) {
            EXPECT_GT(darkness(), full - 0.02) << what << " at " << step;
            client.wait(1.0 / 60);
        }
        EXPECT_NEAR(darkness(), full, 0.01) << what;
        // Taken back before the last dialog is hidden. Otherwise one more would be expected, and
        // the dark would not have to go.
        isDue = false;
        session().event([&] { session().hide(next); });
        client.wait(0.5);
        EXPECT_EQ(darkness(), 0) << what;
    }
}

TEST_F(Kit, OfAHiddenDialogOnlyItsPictureFades) {
    int taps = 0, ticks = 0;
    const Node scene = stage().root.add(group(screenSize)).anchor(0, 0).place(0, 0).onTap([&] { ++taps; });
    const Node row = showList(1).rows.boxOf(0);
    row.every(0.01, [&] { ++ticks; });
    // Hiding, unlike close(), takes the view away at once. Its nodes are dead right after the
    // event, and only a picture of it is left to fade.
    session().event([] { listView.hide(); });
    // Set back after the hiding, so that any tick counted from here would come from a row that no
    // longer exists.
    ticks = 0;
    const Node dark = stage().root.children().back();
    EXPECT_TRUE(!row && !stage().root.find("info") && !client.sees("info")) << "it is gone";
    client.wait(0.1);
    EXPECT_EQ(dark.children().size(), 1u) << "and still looks as it did";
    EXPECT_TRUE(dark.opacity() > 50 && dark.opacity() < 200) << dark.opacity();
    // The fading picture takes no touches, so the scene gets this tap at once, in the middle of
    // the fade.
    touch({{375, 668}});
    EXPECT_EQ(taps, 1);
    client.wait(0.3);
    EXPECT_FALSE(dark);
    EXPECT_EQ(ticks, 0);
    scene.remove();
}

TEST_F(Kit, WhatGivesWayToADialogFadesBehindIt) {
    constexpr Key next = "test.next";
    const auto follow = [&] { showPart<Dialog>(next, std::string_view("gallery.list")); };
    for (const bool isBefore : {false, true}) {
        showList(1);
        session().event([&] {
            if (isBefore) follow();
            listView.hide();
            if (!isBefore) follow();
        });
        client.wait(0.1);
        // The picture of the old dialog lies inside the dark of the new one and thus behind its
        // panel. It has to be there whichever of the two steps came first.
        const auto looks = stage().root.children().back().find(twilight).children();
        ASSERT_EQ(looks.size(), 1u) << isBefore;
        EXPECT_TRUE(looks[0].opacity() > 50 && looks[0].opacity() < 200) << looks[0].opacity();
        client.wait(0.3);
        EXPECT_FALSE(looks[0]);
        session().event([&] { session().hide(next); });
        client.wait(0.3);
    }
}

TEST_F(Kit, AScreenFadesWithTheDialogThatTakesItAlong) {
    constexpr Key behind = "test.behind";
    showPart<Screen>(behind, std::string_view("gallery.list"));
    ListView& view = showList(1);
    // Both go in one event, so the screen has to fade together with the dialog instead of
    // vanishing while the dialog still closes.
    session().event([&] {
        session().hide(behind);
        view.close();
    });
    client.wait(0.1);
    const Node look = stage().root.children().back().find(twilight);
    EXPECT_TRUE(look.opacity() > 50 && look.opacity() < 200) << look.opacity();
}

TEST_F(Kit, AScreenGoesSoftlyThoughAStripLiesBesideIt) {
    showPart<Screen>("test.screen", std::string_view("gallery.list"));
    // A further child of the root, which must not keep the screen from fading when it is hidden.
    const Node strip = stage().root.add(group());
    client.wait(0.5);
    EXPECT_FALSE(stage().guide.find(twilight));
    session().event([] { session().hide("test.screen"); });
    // Checked without a wait: the fade has to be in place as soon as the event is over.
    EXPECT_TRUE(stage().guide.find(twilight));
    strip.remove();
}

TEST_F(Kit, OfTwoThatGoTheOneInTheDarkIsNotLitAgain) {
    showPart<Dialog>("test.behind", std::string_view("gallery.list"));
    showList(1);
    const Node dark = stage().root.children().back().find(twilight);
    session().event([] {
        listView.hide();
        session().hide("test.behind");
    });
    // The same node as before is still the topmost, so the second view to go has not laid a new
    // picture over the fading dark.
    EXPECT_EQ(stage().root.children().back(), dark);
    client.wait(0.3);
    EXPECT_FALSE(dark);
}

TEST_F(Kit, ADialogThatClosesMayBeShownAgain) {
    ListView& view = showList(1);
    view.close();
    client.wait(0.1);
    client.show(listView);
    // Showing it again makes a second view while the first is still closing. From here the old one
    // is only compared by address and not used, as it is gone after the wait.
    EXPECT_NE(ListView::last, &view);
    // Outlasts the close of the first view, whose end must not take the second one along.
    client.wait(1);
    EXPECT_TRUE(listView.isShown()) << "the answer of a fast server comes while the question still closes";
    touch({{10, 10}});
    EXPECT_EQ(ListView::last->hits, 1);
}
