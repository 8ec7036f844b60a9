// Lists, icons, portraits, tabs, bars and scenes that are dragged.
#include "kit.h"
#include "game/mail/mail.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/icons.h"
#include "gameui/portraits.h"
#include "gameui/rankings.h"
#include "gameui/rich_text.h"
#include "gameui/running_texts.h"
#include "gameui/tabs.h"
#include "gameui/world.h"
#include "sornmvc/stage.h"

TEST_F(Kit, AListBuildsOnlyWhatIsInView) {
    ListView& view = showList(1000);
    EXPECT_EQ(view.fills, 7) << "600 high, 100 a row: the last one begins at the edge";
    // The same data again still fills every row in view, so 7 becomes 14: a row may have changed
    // in ways the list cannot know.
    view.rows.show(view.rows.data());
    EXPECT_EQ(view.fills, 14) << "once more each";
    view.rows.area().to(150);
    client.wait(0.1);
    view.fills = 0;
    for (int step = 0; step < 5; ++step) {
        // Each step of 100 lets one row out and one in, and the box that leaves is used for the
        // one that comes. Five steps therefore fill five times.
        view.rows.area().to(view.rows.area().offset() + 100);
        client.wait(0.1);
    }
    EXPECT_EQ(view.fills, 5) << "one row a step";
    EXPECT_EQ(view.rows.boxOf(9).parent().children().size(), 8u) << "and no new box";
    view.rows.toRow(499);
    client.wait(0.1);
    EXPECT_EQ(view.rows.boxOf(499).at("name").text(), "500");
    // A row out of view has no box, and what boxOf returns for it tests as false.
    EXPECT_FALSE(view.rows.boxOf(3));
    // The list stood at row 499 and now has three rows, so it has to come back by itself to where
    // they are.
    view.rows.show({1, 2, 3});
    client.wait(0.1);
    EXPECT_EQ(client.read("name"), "1, 2, 3");
}

TEST_F(Kit, ARowHandsOnItsEventsWithItsData) {
    ListView& view = showList(1000);
    view.rows.toRow(299);
    client.wait(0.1);
    const Node button = view.rows.boxOf(301).at("info");
    touch({button.toStage({10, 10})});
    // Rows count from 0 and the numbers from 1, so row 301 hands on 302. The list was scrolled to
    // row 299, so the row's own place counts and not the place of its box on the screen.
    EXPECT_EQ(view.picked, 302);
}

/// News from the server may come between the two ends of a tap.
TEST_F(Kit, AListIsRefilledUnderTheFinger) {
    ListView& view = showList(20);
    // Scrolled in two steps, so that the boxes in view have already served other rows before the
    // taps begin.
    for (const float offset : {150.0f, 450.0f}) {
        view.rows.area().to(offset);
        client.wait(0.1);
    }
    const auto tapDuring = [&](const std::vector<int>& news) {
        // Taken before the news, so the finger is lifted at the spot where it was put down,
        // wherever the row has gone since.
        const Point finger = view.rows.boxOf(7).at("info").toStage({10, 10});
        process().touches.begin(finger);
        view.rows.show(news);
        client.wait(0.1);
        process().touches.end(finger);
    };
    std::vector<int> news = view.rows.data();
    // Only the content of row 7 changes, from 8 to 80. The row is still the one under the finger,
    // so the tap counts and hands on the new number.
    news[7] = 80;
    tapDuring(news);
    EXPECT_EQ(view.picked, 80);
    // Without its row 4 the list moves up: 80 goes to row 6, and row 7 now holds 9. Neither may be
    // picked, the first because it left the finger, the second because it only just came.
    news.erase(news.begin() + 4);
    view.picked = 0;
    tapDuring(news);
    EXPECT_EQ(view.picked, 0) << "it has moved from under the finger, and no other row is meant";
    touch({view.rows.boxOf(7).at("info").toStage({10, 10})});
    EXPECT_EQ(view.picked, 0) << "nor is one that has just come there";
    // Once the rows have rested for a while, row 7 can be pressed again. The press reports 9 as
    // held, and then the list is emptied before the finger is lifted.
    client.wait(0.3);
    tapDuring({});
    EXPECT_EQ(view.held, 9) << "a row that has gone says nothing more";
}

TEST_F(Kit, RowsMoveUpIntoAGap) {
    ListView& view = showList(20);
    view.rows.area().toEnd();
    client.wait(0.1);
    const auto heights = [&] {
        std::map<std::string, float> all;
        // At the end of 20 rows of 100 in a view 600 high, rows 14 to 19 are seen. Heights are
        // kept by name, so a row can be followed when its index changes.
        for (std::size_t row = 14; row < view.rows.data().size(); ++row)
            all[view.rows.boxOf(row).at("name").text()] = std::round(view.rows.boxOf(row).toStage({0, 0}).y);
        return all;
    };
    auto before = heights(), after = before;
    std::vector<int> rest = view.rows.data();
    rest.erase(rest.begin() + 16);
    before.erase("17");
    // Row 17 goes while 18 to 20 stay in place at the lower edge, so 15 and 16 close the gap from
    // above. Heights grow upwards on the stage, hence the minus.
    for (const char* above : {"15", "16"}) after[above] -= 100;  // the end of the list stays at its edge
    after.erase("17");
    // The same news a second time must neither throw the rows to their goal nor disturb the move
    // that is under way.
    for (int news = 0; news < 2; ++news) {
        view.rows.show(rest);
        EXPECT_EQ(heights(), before);
    }
    client.wait(0.3);
    EXPECT_EQ(heights(), after);
}

TEST_F(Kit, ARowThatGoesDownTheListFadesAndTheOthersMoveUp) {
    ListView& view = showList(20);
    std::vector<int> rows = view.rows.data();
    rows.erase(rows.begin() + 1);
    // The 2 leaves its place as the second row and comes back as the last, far out of view. For
    // the eye it just goes, and 3 takes its place.
    rows.push_back(2);
    const Node third = view.rows.boxOf(2);
    const Point before = third.toStage({0, 0});
    view.rows.show(rows);
    EXPECT_EQ(view.rows.boxOf(1), third) << "it keeps its box, and its finger";
    // Right after the news the row is still where it was, and only the wait lets it slide up by
    // one row.
    EXPECT_EQ(third.toStage({0, 0}), before);
    EXPECT_EQ(view.rows.boxOf(0).at("name").text(), "1");
    client.wait(0.3);
    EXPECT_EQ(third.toStage({0, 0}), before + Point(0, 100));
}

TEST_F(Kit, WhatADrawingSaysAgainTakesThePlaceOfTheFirst) {
    // All the drawings share this node, so each has to replace what another kind left there as
    // well as its own first result.
    const Node place = stage().root.add(group({200, 200}));
    const std::function<void()> drawings[] = {[&] { thingIcon(place, {}); },
                                              [&] { getRoleImg(place, {}); },
                                              [&] { showNobody(place); },
                                              [&] { addHeadImg(place, {}); },
                                              [&] { createRichText(place, formatRichText("文")); },
                                              [&] { showIcons(place, {{.kind = 1, .id = 1}}); }};
    for (std::size_t i = 0; i < std::size(drawings); ++i)
        for (int time = 0; time < 2; ++time) {
            drawings[i]();
            EXPECT_EQ(place.children().size(), 1u) << i;
        }
}

TEST_F(Kit, AMissingNodeIsReportedWithItsLayout) {
    const Node list = stage().root.add(group()), row = list.add(loadBox("mail/mail1"));
    // Button exists and titelText does not. Writing to the missing node must do no harm and leave
    // one complaint, which names the layout and the last node found.
    row.at("Button").at("titelText").text("nobody reads this");
    EXPECT_EQ(client.complaints(), Texts{"node Button of mail/mail1 has no titelText"});
}

TEST_F(Kit, ADevelopmentBuildTellsWhatBecomesOfATap) {
    client.reply(R"({"a":{"mail":{"mailList":[{"id":7,"mtype":1}]}}})");
    const Node button = showList(3).rows.boxOf(1).at("info");
    testing::internal::CaptureStdout();
    // Switched on after the list is shown and off again before the output is compared, so only the
    // steps between are logged and later tests stay quiet.
    isDev = true;
    touch({button.toStage({10, 10})});
    command("test.nobody");
    client.show(game::mail::mailDetailsView, 7);
    client.tap("btnBottom");
    client.reply(R"({"s":1})");
    client.reply(
        R"({"a":{"mail":{"mailList":[]},"msgwin":{"items":[{"id":1}]}},"u":{"mail":{"mailList":[{"id":8}]}}})");
    isDev = false;
    // A touch first tells hold and then info. The last reply answers no request and has no s, yet
    // it is logged as 1, and mail.mailList is named once though it stands under both a and u.
    EXPECT_EQ(testing::internal::GetCapturedStdout(),
              "row 1: hold of gallery/row\n"
              "row 1: info of gallery/row\n"
              "nobody answers test.nobody\n"
              "game.mail.MailDetailsView: recEvent of mail/mail2\n"
              "the reply to mail.redMails: 1, nothing\n"
              "the reply to an empty request: 1, mail.mailList, msgwin.items\n");
}

TEST_F(Kit, WhoGreetsAgainLaughsOnAndWhoSpeaksStopsLaughing) {
    constexpr const char *who = "assetsRes/res/disciple/whole/1.png", *laugh = "*whole/1_greet.png";
    const Node image = stage().root.add(picture(who)).place(375, 668);
    greet(image, who);
    // Right after the first greeting the laugh is not there yet. Later greetings find the image
    // laughing and must not interrupt it.
    EXPECT_FALSE(client.sees(laugh));
    client.wait(1);
    // Each 0.0 greets again and each 2.9 waits almost to the end of the laugh. The second greeting
    // comes 2.9 seconds after the first, so the laugh lasts through the next 2.9 only if the time
    // starts anew.
    for (const double seconds : {0.0, 2.9, 0.0, 2.9}) {
        if (seconds == 0) greet(image);
        client.wait(seconds);
        EXPECT_TRUE(client.sees(laugh)) << seconds;
    }
    client.wait(0.2);
    EXPECT_FALSE(client.sees(laugh));

    greet(image);
    client.wait(1);
    // Speaking replaces the laugh at once, and after its half second the speaking picture goes
    // too.
    speak(image, 0.5);
    EXPECT_FALSE(client.sees(laugh));
    EXPECT_TRUE(client.sees("*whole/1_speak.png"));
    client.wait(0.6);
    EXPECT_FALSE(client.sees("*whole/1_speak.png"));
    image.remove();
}

TEST_F(Kit, OneTabIsCurrent) {
    const Node root = stage().root;
    TabFM tabs;
    Node buttons[3], boxes[3];
    for (int i = 0; i < 3; ++i) {
        buttons[i] = root.add(button("btn/tab.png")).size({90, 60});
        tabs.addBtn(buttons[i], boxes[i] = root.add(group()));
    }
    std::string cuts;
    // Inside the callback getId still gives the tab that is being left, so each entry reads from
    // where to where.
    tabs.onCut([&](int tab) { cuts += toText(tabs.getId()) + ">" + toText(tab) + " "; });
    for (const int tab : {2, 2, 0, 4, 3}) tabs.cut(tab);
    // Of the five cuts two are told. The second 2 is already current, and 0 and 4 lie outside the
    // tabs 1 to 3 and change nothing.
    EXPECT_EQ(cuts, "0>2 2>3 ");
    EXPECT_FALSE(boxes[0].visible() || boxes[1].visible());
    EXPECT_TRUE(boxes[2].visible());
    // The current tab still catches touches in its middle, so a tap on it does not fall through to
    // what lies behind.
    EXPECT_EQ(engine::reachedAt(walk::middleOf(buttons[2])).parent(), buttons[2]) << "nothing behind it hears";
}

TEST_F(Kit, RankingsShowMedalsOrNumbers) {
    const Node row = stage().root.add(loadBox("activity/rank"));
    // The order goes from a number to a medal and back to a number, so whatever a row showed
    // before has to be hidden again. The number is written for medals too, only unseen.
    for (const Id place : {5, 1, 3, 4}) {  // rows are used again
        showPlace(place, row.at("rankImage"), row.at("rankbg"), {row.at("nameText")});
        EXPECT_EQ(row.at("rankImage").visible(), place <= 3) << place;
        EXPECT_EQ(row.at("rankbg").visible(), place > 3) << place;
        EXPECT_EQ(row.at("rankbg/rankText").text(), toText(place));
    }
}

TEST_F(Kit, ABannerGoesByItself) {
    showWindow8(stage().root, formatRichText("#F恭喜"));
    client.wait(3);
    EXPECT_TRUE(client.sees("box1"));
    client.wait(0.9);
    EXPECT_FALSE(client.sees("box1"));
}

TEST_F(Kit, BarsRunOverTheEndAndHealthSlidesDown) {
    const struct {
        const char* what;
        void (*run)(const Node&, double, double, std::function<void()>);
        double from, to;
        int steps;     // until it is there
        // From 80 to 20 the bar runs 20 up to the end and 20 from zero, 40 in all at 1 a step, so
        // ten steps show 90. From 30 to 30 it goes all the way round, and ten steps of 1.667 show
        // 46.667. Health falls slowly but comes back in one step.
        double early;  // what it shows after ten of them
    } rows[] = {{"straight up", loadingTo, 20, 80, 60, 30},     {"over the end", loadingTo, 80, 20, 41, 90},
                {"once around", loadingTo, 30, 30, 62, 46.667}, {"nearly around", loadingTo, 31, 30, 62, 47.5},
                {"health falls", healthTo, 80, 20, 60, 70},     {"health comes back", healthTo, 20, 80, 1, 80}};
    for (const auto& row : rows) {
        const Node node = stage().root.add(engine::bar("bar/red.png"));
        node.as<Bar>().percent(row.from);
        int done = 0;
        row.run(node, row.to, 1, [&] { ++done; });
        // Stands for bars that are done before the tenth step, such as health that comes back.
        double early = row.to;
        int steps = 0;
        // The limit of 200 steps lets a bar that never arrives fail the test instead of hanging
        // it.
        for (; done == 0 && steps < 200; ++steps) {
            if (steps == 10) early = node.as<Bar>().percent();
            client.wait(1.0 / 60);
        }
        EXPECT_NEAR(early, row.early, 0.01) << row.what;
        EXPECT_NEAR(steps, row.steps, 2) << row.what;
        EXPECT_EQ(node.as<Bar>().percent(), row.to) << row.what;
        // One more second shows that the end is told once and not again.
        client.wait(1);
        EXPECT_EQ(done, 1) << row.what;
    }
}

TEST_F(Kit, AWideSceneIsDraggedAndItsHousesAreTapped) {
    LineWorld world(stage().root, {750, 1000}, 1000, 200);
    const Node front = world.addItem(1), far = world.addItem(2);
    // The scene begins 200 along, so the house at 500 is seen at 300, which is where the finger
    // goes down.
    const Node house = front.add(group({100, 100})).place(500, 500);
    int taps = 0;
    std::string presses;
    world.addBtn(
        house, [&] { ++taps; }, [&](bool isDown) { presses += isDown ? "down " : "up "; });
    client.wait(0.1);
    EXPECT_EQ(front.place().x, -200);
    // Eight in all is still a tap, while the 20 of the next touch make a drag. That one also
    // presses the house and releases it, but does not count as a tap.
    touch({{300, 500}, {304, 500}, {308, 500}});
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(std::exchange(presses, ""), "down up ");
    const float before = front.place().x;
    touch({{300, 500}, {290, 500}, {280, 500}, {280, 500}});
    EXPECT_EQ(taps, 1) << "that was no tap";
    EXPECT_EQ(presses, "down up ");
    EXPECT_NEAR(front.place().x, before - 20, 6);
    // The item added with 2 moves half as far as the front, which makes it look farther away.
    EXPECT_EQ(far.place().x, front.place().x / 2);
    int arrivals = 0;
    // The scene ends at 1000, so it stops there, and the callback for 1100 is never called, not
    // even late.
    world.moveTo(1100, [&] { ++arrivals; });
    client.wait(5);
    EXPECT_EQ(front.place().x, -1000);
    EXPECT_EQ(arrivals, 0) << "beyond the end nobody arrives";
    // moveTo returns the seconds it will take, so this waits just until the arrival.
    client.wait(world.moveTo(500, [&] { ++arrivals; }));
    EXPECT_EQ(arrivals, 1);
    world.moveTo(200, [&] { ++arrivals; });
    // Ends the move at once, and still calls what was to happen on arrival.
    world.hurry();
    EXPECT_EQ(front.place().x, -200);
    EXPECT_EQ(arrivals, 2);
}

TEST_F(Kit, ATapOnAnArrowGlidesOneScreenOnAndADragThatBeginsThereMovesTheScene) {
    LineWorld world(stage().root, {750, 1000}, 1000, 200);
    const Node front = world.addItem(1);
    const Node left = stage().root.add(group({64, 64})).place(40, 500);
    const Node right = stage().root.add(group({64, 64})).place(710, 500);
    world.setRLNode(left, right);
    // Without the glide a released scene stays where the finger left it, so the places below can
    // be checked to within 1.
    world.glides = false;
    client.wait(0.1);
    const auto tapOn = [&](const Node& arrow) {
        touch({arrow.place()});
        client.wait(2);
        return front.place().x;
    };
    touch({{300, 500}, {250, 500}, {200, 500}, {200, 500}});
    EXPECT_NEAR(front.place().x, -300, 1) << "as everywhere";
    // It begins on the right arrow and moves 100, so the scene follows from -300 to -400 and the
    // arrow does not answer.
    touch({{710, 500}, {660, 500}, {610, 500}, {610, 500}});
    EXPECT_NEAR(front.place().x, -400, 1) << "it is dragged, and that is no tap";
    // One screen is 750 wide. From -400 a whole one back would pass the start, so the scene stops
    // at 0 and the arrow that leads nowhere is hidden.
    EXPECT_NEAR(tapOn(left), 0, 1);
    EXPECT_FALSE(left.visible());
    EXPECT_NEAR(tapOn(right), -750, 10);
    EXPECT_TRUE(left.visible() && right.visible());
    // From about -750 another screen would end near -1500, so it stops at the far end, -1000.
    EXPECT_EQ(tapOn(right), -1000);
    EXPECT_FALSE(right.visible());
    // From -1000 the finger goes 1050 to the right, 50 more than there is, and the scene stops at
    // 0. The 150 back then count from there and give -150. Were the 50 remembered, it would be
    // -100.
    touch({{40, 500}, {1090, 500}, {1090, 500}, {940, 500}, {940, 500}});
    EXPECT_NEAR(front.place().x, -150, 1) << "the arrow under the finger stays until it is lifted";
}
