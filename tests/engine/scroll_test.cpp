/*
 * Drives scrolling areas, lists and books of pages with touches, wheel turns and calls, and checks
 * the offset and the events that follow. Time passes only through steps(), so a test decides how
 * many steps lie between touching, lifting and looking. Handlers write into the fixture's calls,
 * and takeCalls() empties it, so a second look sees only what is new. Heights count upwards from
 * the stage's lower edge, while the offset grows from the top of the content down: a finger that
 * moves up raises it.
 */
#include "engine/scroll.h"
#include "engine/list.h"
#include "engine/pages.h"
#include "stage.h"

namespace engine {

struct ScrollTest : StageTest {
    /// Areas stand at the stage's lower left corner.
    Node put(Make area) { return stage.add(std::move(area)).anchor(0, 0).place(0, 0); }
    // The event's number picks its name, so the names must stand in the order of Scroll::Event.
    void listen(const Scroll& scroll, const std::string& name = "") {
        scroll.onScroll([=, this](Scroll::Event event) {
            static const char* const names[] = {"moved", "atStart", "atEnd", "pastStart", "pastEnd", "settled"};
            calls += name + names[static_cast<int>(event)] + ' ';
        });
    }
    /// The events of many steps, each named once in a row: "moved atEnd moved settled".
    std::string takeEvents(int count) {
        // Compares whole steps, not single events. A step without events counts as well, so
        // "moved", nothing, "moved" gives "moved moved".
        std::string events, last;
        for (int i = 0; i < count; ++i) {
            steps(1);
            std::string now = takeCalls();
            if (now != last) events += now;
            last = now;
        }
        return events;
    }
    // Moves in equal parts with a step after each, so the count sets the speed: 100 in 10 moves is
    // 10 a step. No step follows the lifting; what the area does then waits for the caller.
    void drag(Point from, Point to, int count = 10) {
        engine.touches.begin(from);
        for (int i = 1; i <= count; ++i) {
            engine.touches.move(from + (to - from) * (static_cast<float>(i) / static_cast<float>(count)));
            steps(1);
        }
        engine.touches.end(to);
    }
    Kept row(float height, const std::string& name = "") {
        return Kept(stage.add(group({200, height})).name(name).detach());
    }
    static std::string names(const std::vector<Node>& rows) {
        std::string names;
        for (const Node& row : rows) names += row.name() + ' ';
        return names;
    }
};

TEST_F(ScrollTest, TellsWhatHappensToTheOffset) {
    const Scroll area = put(scroll({200, 600})).as<Scroll>().contentSize({200, 1000});
    steps(1);
    listen(area);
    EXPECT_EQ(area.range(), 400);
    EXPECT_EQ(area.content().place(), Point(0, -400)) << "the first part shows";
    const struct {
        const char* what;
        std::function<void()> act;
        const char* events;
        float offset;
    } rows[] = {
        {"by code", [&] { area.to(100); }, "moved settled ", 100},
        {"nowhere", [&] { area.to(100); }, "", 100},
        {"to the end", [&] { area.toEnd(); }, "moved atEnd settled ", 400},
        {"beyond it", [&] { area.to(900); }, "", 400},
        {"eased", [&] { area.toPercent(50, 0.5); }, "moved settled ", 200},
        {"the content shrinks to it",
         [&] {
             area.contentSize({200, 800});
         },
         "atEnd ", 200},
        {"the content fits",
         [&] {
             area.contentSize({200, 100});
         },
         "moved atStart settled ", 0},
        {"pulled and let go",
         [&] {
             drag({50, 100}, {50, 20});
             takeCalls();
         },
         "moved pastStart moved atStart atEnd settled ", 0},
    };
    // All rows act on the same area, so each starts where the one before ended. 50 percent of the
    // range 400 is 200; with 800 of content the range is 200 too, so the end comes to the offset
    // without a move. Content of 100 leaves no range, which makes 0 both start and end.
    for (const auto& [what, act, events, offset] : rows) {
        act();
        EXPECT_EQ(takeEvents(300), events) << what;
        EXPECT_NEAR(area.offset(), offset, 0.001) << what;
    }
}

TEST_F(ScrollTest, FollowsTheFingerRunsOnAndComesBack) {
    const Scroll area = put(scroll({200, 600})).as<Scroll>().contentSize({200, 2000});
    drag({50, 100}, {50, 200});
    const float lifted = area.offset();
    EXPECT_NEAR(lifted, 90, 10);
    steps(300);
    const float far = area.offset();
    EXPECT_GT(far, lifted + 50);

    drag({50, 100}, {100, 100});
    EXPECT_EQ(area.offset(), far) << "a drag across is not its own";
    area.scrollable(false);
    drag({50, 100}, {50, 200});
    EXPECT_EQ(area.offset(), far);

    area.scrollable(true).to(0);
    drag({50, 300}, {50, 100});
    EXPECT_LT(area.offset(), -50) << "half as far as the finger";
    EXPECT_GT(area.offset(), -110);
    steps(300);
    EXPECT_EQ(area.offset(), 0);
    area.bounces(false);
    drag({50, 300}, {50, 100});
    EXPECT_EQ(area.offset(), 0);
    engine.touches.wheel({50, 100}, 30);
    EXPECT_EQ(area.offset(), 30);
    stage.add(group(stage.size())).anchor(0, 0).onAnyTouch([](const Touch&) { return Answer::keep; });
    engine.touches.wheel({50, 100}, 30);
    EXPECT_EQ(area.offset(), 30) << "a popup lies over it";
}

TEST_F(ScrollTest, ATapOnARunningListOnlyStopsIt) {
    const List rows = put(list({200, 600})).as<List>();
    for (int i = 0; i < 50; ++i) rows.append(row(100)).onTap(note("row"));
    const auto tap = [&] {
        engine.touches.begin({50, 300});
        steps(2);
        engine.touches.end({50, 300});
        return takeCalls();
    };
    // 200 in five moves is 40 a step, fast enough to run on. The range is 5000 - 600 = 4400, so it
    // is the touch that stops the list, not its end.
    drag({50, 100}, {50, 300}, 5);
    steps(3);
    const float offset = rows.offset();
    EXPECT_EQ(tap(), "");
    steps(60);
    EXPECT_EQ(rows.offset(), offset);
    EXPECT_EQ(tap(), "row ");
}

/// An outer area with an inner one. Who moves?
TEST_F(ScrollTest, ADragGoesToTheInnermostThatHasRoom) {
    const struct {
        const char* what;
        Way innerWay;
        float inner, outer;  // the length of the content; the views are 200 and 600 long
        bool innerBounces;
        Point way;
        const char* moves;
    } rows[] = {
        {"a ranking inside a history row", Way::down, 500, 2000, true, {0, 50}, "inner"},
        {"a reward grid that fits", Way::down, 100, 2000, true, {0, 50}, "outer"},
        {"both fit: the inner one is pulled", Way::down, 100, 100, true, {0, 50}, "inner"},
        {"unless it does not bounce", Way::down, 100, 100, false, {0, 50}, "outer"},
        {"a strip across, dragged down", Way::across, 500, 2000, true, {10, 50}, "outer"},
        {"a strip across, dragged along", Way::across, 500, 2000, true, {-50, 10}, "inner"},
        {"nobody runs that way", Way::down, 500, 2000, true, {50, 10}, "card"},
        {"not far enough", Way::down, 500, 2000, true, {0, 9}, "card"},
    };
    for (const auto& row : rows) {
        const Scroll outer = put(scroll({200, 600})).as<Scroll>().contentSize({200, row.outer});
        const Scroll inner = outer.content().add(scroll({200, 200}, row.innerWay)).anchor(0, 0).as<Scroll>();
        // Puts the inner area at the top of the outer content. In the first row that content lies
        // at 600 - 2000 = -1400, so 1800 comes out at 400 on the stage.
        inner.place(0, row.outer - 200);
        inner.contentSize({row.inner, row.inner}).bounces(row.innerBounces);
        const Node card = inner.add(group({200, 200})).anchor(0, 0).place(0, row.inner - 200).onTap(note("card"));
        const Point at = card.toStage({100, 100});
        drag(at, at + row.way);
        // No step may come between the drag and these lines: an inner area that fits is only
        // pulled, and would spring back to 0. A tapped card shows that neither area took the drag.
        std::string moves = takeCalls();
        if (inner.offset() != 0) moves += "inner ";
        if (outer.offset() != 0) moves += "outer ";
        EXPECT_EQ(moves, row.moves + std::string(" ")) << row.what;
        outer.remove();
    }
}

TEST_F(ScrollTest, ListsKeepWhatIsInView) {
    const List rows = put(list({200, 300}, Way::down, 10)).as<List>();
    for (const char* name : {"a", "b", "c", "d", "e"}) rows.append(row(100, name));
    // Five rows of 100 and four gaps of 10 make 540, less the view of 300.
    EXPECT_EQ(rows.range(), 240);
    rows.toRow(2);
    const auto heightOf = [&](const char* name) { return rows.find(name).toStage({0, 0}).y; };
    EXPECT_EQ(heightOf("c"), 200) << "at the top";

    // The row and its gap put 50 in above the view, so the offset has to grow by 50 for c to stay.
    // The row at 4 comes in below c and must not move it.
    rows.insert(0, row(40, "new"));
    EXPECT_EQ(heightOf("c"), 200);
    rows.insert(4, row(50, "below"));
    EXPECT_EQ(heightOf("c"), 200);
    rows.removeRow(1);
    EXPECT_EQ(heightOf("c"), 200);
    EXPECT_EQ(names(rows.rows()), "new b c below d e ");
    rows.find("b").remove();
    rows.add(row(100, "f"));
    EXPECT_EQ(heightOf("c"), 200);
    EXPECT_EQ(names(rows.rows()), "new c below d e f ") << "by whatever way they come and go";
}

TEST_F(ScrollTest, WhatListsLeaveOutComesBack) {
    const List rows = put(list({200, 300})).as<List>();
    for (int i = 0; i < 100; ++i) rows.append(row(100)).onTap(note(std::to_string(i)));
    const auto tap = [&] {
        engine.touches.begin({100, 290});
        engine.touches.end({100, 290});
        return takeCalls();
    };
    EXPECT_EQ(tap(), "0 ");
    rows.toRow(50);
    EXPECT_EQ(tap(), "50 ");
    const Node first = stage.add(rows.rows()[0].detach()).place(100, 250);
    EXPECT_EQ(tap(), "0 ") << "outside of the list it is like any other node";
    first.remove();
    rows.to(0);
    EXPECT_EQ(tap(), "1 ");
}

TEST_F(ScrollTest, ARefilledListKeepsItsOffsetAndTellsOnce) {
    const List rows = put(list({200, 300})).as<List>();
    const auto fill = [&](int count) {
        // For a moment the list is empty and has no range. If it corrected its offset right then,
        // 450 would be lost.
        rows.clearRows();
        for (int i = 0; i < count; ++i) rows.append(row(100));
    };
    fill(10);
    rows.to(450);
    steps(3);
    int events = 0;
    rows.onScroll([&](Scroll::Event) {
        // Refills only at the first event, as a refill at each could call for more. The range is
        // 700 again then, yet the offset stays at 200 and the other two events still come.
        if (++events == 1) fill(10);
    });
    engine.loop.event([&] { fill(9); });
    steps(3);
    EXPECT_EQ(rows.offset(), 450);
    EXPECT_EQ(events, 0);
    engine.loop.event([&] { fill(5); });
    steps(3);
    EXPECT_EQ(rows.offset(), 200);
    EXPECT_EQ(events, 3) << "moved, at the end, settled";
}

TEST_F(ScrollTest, PagesSettleOnWholePages) {
    const Pages book = put(pages({200, 100})).as<Pages>();
    for (int i = 0; i < 3; ++i) book.addPage(row(100));
    // 40 in 40 moves is slow and less than half of a page of 200, so the book goes back. The next
    // drag is slow too, but its 130 are more than half.
    drag({150, 50}, {110, 50}, 40);
    steps(60);
    EXPECT_EQ(book.offset(), 0);
    drag({150, 50}, {20, 50}, 40);
    steps(60);
    EXPECT_EQ(book.offset(), 200);
    drag({150, 50}, {100, 50}, 3);
    steps(60);
    EXPECT_EQ(book.page(), 2) << "a flick is enough";
    book.toPage(0);
    steps(20);
    EXPECT_EQ(book.page(), 0);
}

TEST_F(ScrollTest, AHandlerMayRemoveItsArea) {
    const Scroll area = put(scroll({200, 600})).as<Scroll>().contentSize({200, 1000});
    // The parent is the stage, so clearing it takes the area away in the middle of its own event.
    // The listener added after this one must then hear nothing.
    area.onScroll([&](Scroll::Event) { area.parent().clear(); }, Scroll::Listener::kit);
    listen(area);
    area.toEnd();
    steps(3);
    EXPECT_FALSE(area);
    EXPECT_EQ(takeCalls(), "");
}

TEST_F(ScrollTest, WhatIsAddedToAnAreaLiesInItsContent) {
    const Node area = put(scroll({200, 300}));
    const Node row = area.add(group({200, 500})).name("row");
    // Adding, clearing and paths skip the content: "area/row" does not name it, and clear()
    // empties it but leaves it in place.
    EXPECT_EQ(row.parent(), Scroll(area).content());
    EXPECT_EQ(stage.find("row"), row);
    EXPECT_EQ(area.name("area").parent().at("area/row"), row);
    EXPECT_TRUE(area.clear().children().empty());
    EXPECT_TRUE(Scroll(area).content());
}

}  // namespace engine
