#include "client.h"
#include "game/mail/mail.h"
#include "gameui/colours.h"
#include "gameui/dress.h"
#include "gameui/effects.h"
#include "gameui/icons.h"
#include "gameui/list.h"
#include "gameui/parts/part.h"
#include "gameui/portraits.h"
#include "gameui/rankings.h"
#include "gameui/rich_text.h"
#include "gameui/running_texts.h"
#include "gameui/tabs.h"
#include "gameui/text_values.h"
#include "gameui/twilight.h"
#include "gameui/world.h"
#include "sornmvc/stage.h"

namespace {

inline constexpr View<> listView{"test.ListView"};

/// A dialog with a list of numbers. It counts how often a row is filled.
struct ListView : Dialog {
    ListView() : Dialog("gallery.list") {
        last = this;
        rows.on("info", [this](int number) { picked = number; });
        rows.on("hold", [this](int number) { held = number; });
        on("HIT", [this] { ++hits; });
        holdDark(behind_);
    }
    inline static ListView* last = nullptr;
    int fills = 0, picked = 0, held = 0, hits = 0;
    List<int> rows{*this, "rows", "gallery/row", [this](const Node& box, int number) {
                       ++fills;
                       box.at("name").text(toText(number));
                   }};
};

struct Kit : testing::Test {
    Client client;
    ListView& showList(int count) {
        client.package.view<ListView>(listView);
        client.show(listView);
        std::vector<int> numbers;
        for (int i = 1; i <= count; ++i) numbers.push_back(i);
        ListView::last->rows.show(numbers);
        client.wait(0.1);
        return *ListView::last;
    }
    void touch(const std::vector<Point>& way) {
        auto& touches = process().touches;
        touches.begin(way.front());
        for (const Point point : way) {
            touches.move(point);
            client.wait(1.0 / 60);
        }
        touches.end(way.back());
        client.wait(1.0 / 60);
    }
};

}  // namespace

TEST_F(Kit, AListBuildsOnlyWhatIsInView) {
    ListView& view = showList(1000);
    EXPECT_EQ(view.fills, 7) << "600 high, 100 a row: the last one begins at the edge";
    view.rows.area().to(150);
    client.wait(0.1);
    view.fills = 0;
    for (int step = 0; step < 5; ++step) {
        view.rows.area().to(view.rows.area().offset() + 100);
        client.wait(0.1);
    }
    EXPECT_EQ(view.fills, 5) << "one row a step";
    EXPECT_EQ(view.rows.boxOf(9).parent().children().size(), 8u) << "and no new box";
    view.rows.toRow(499);
    client.wait(0.1);
    EXPECT_EQ(view.rows.boxOf(499).at("name").text(), "500");
    EXPECT_FALSE(view.rows.boxOf(3));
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
    EXPECT_EQ(view.picked, 302);
}

/// News from the server may come between the two ends of a tap.
TEST_F(Kit, AListIsRefilledUnderTheFinger) {
    ListView& view = showList(20);
    for (const float offset : {150.0f, 450.0f}) {
        view.rows.area().to(offset);
        client.wait(0.1);
    }
    const auto tapDuring = [&](const std::vector<int>& news) {
        const Point finger = view.rows.boxOf(7).at("info").toStage({10, 10});
        process().touches.begin(finger);
        view.rows.show(news);
        client.wait(0.1);
        process().touches.end(finger);
    };
    std::vector<int> news = view.rows.data();
    news[7] = 80;
    tapDuring(news);
    EXPECT_EQ(view.picked, 80);
    news.erase(news.begin() + 4);
    view.picked = 0;
    tapDuring(news);
    EXPECT_EQ(view.picked, 0) << "it has moved from under the finger, and no other row is meant";
    touch({view.rows.boxOf(7).at("info").toStage({10, 10})});
    EXPECT_EQ(view.picked, 0) << "nor is one that has just come there";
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
        for (std::size_t row = 14; row < view.rows.data().size(); ++row)
            all[view.rows.boxOf(row).at("name").text()] = std::round(view.rows.boxOf(row).toStage({0, 0}).y);
        return all;
    };
    auto before = heights(), after = before;
    std::vector<int> rest = view.rows.data();
    rest.erase(rest.begin() + 16);
    before.erase("17");
    for (const char* above : {"15", "16"}) after[above] -= 100;  // the end of the list stays at its edge
    after.erase("17");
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
    rows.push_back(2);
    const Node third = view.rows.boxOf(2);
    const Point before = third.toStage({0, 0});
    view.rows.show(rows);
    EXPECT_EQ(view.rows.boxOf(1), third) << "it keeps its box, and its finger";
    EXPECT_EQ(third.toStage({0, 0}), before);
    EXPECT_EQ(view.rows.boxOf(0).at("name").text(), "1");
    client.wait(0.3);
    EXPECT_EQ(third.toStage({0, 0}), before + Point(0, 100));
}

TEST_F(Kit, WhatADrawingSaysAgainTakesThePlaceOfTheFirst) {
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
    row.at("Button").at("titelText").text("nobody reads this");
    EXPECT_EQ(client.complaints(), Texts{"node Button of mail/mail1 has no titelText"});
}

TEST_F(Kit, ADevelopmentBuildTellsWhatBecomesOfATap) {
    client.reply(R"({"a":{"mail":{"mailList":[{"id":7,"mtype":1}]}}})");
    const Node button = showList(3).rows.boxOf(1).at("info");
    testing::internal::CaptureStdout();
    isDev = true;
    touch({button.toStage({10, 10})});
    command("test.nobody");
    client.show(game::mail::mailDetailsView, 7);
    client.tap("btnBottom");
    client.reply(R"({"s":1})");
    client.reply(
        R"({"a":{"mail":{"mailList":[]},"msgwin":{"items":[{"id":1}]}},"u":{"mail":{"mailList":[{"id":8}]}}})");
    isDev = false;
    EXPECT_EQ(testing::internal::GetCapturedStdout(),
              "row 1: hold of gallery/row\n"
              "row 1: info of gallery/row\n"
              "nobody answers test.nobody\n"
              "game.mail.MailDetailsView: recEvent of mail/mail2\n"
              "the reply to mail.redMails: 1, nothing\n"
              "the reply to an empty request: 1, mail.mailList, msgwin.items\n");
}

TEST_F(Kit, ADialogTakesAllTouchesAndNoneOnceItCloses) {
    ListView& view = showList(1);
    touch({{10, 10}});
    EXPECT_EQ(view.hits, 1) << "beside the dialog";
    touch({{375, 668 + 380}});
    EXPECT_EQ(view.hits, 2) << "on a picture that takes no touches";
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
        touch({closing});
        view.close();
        touch({one.tap});
        EXPECT_EQ(taps, 0) << one.what;
        client.wait(0.3);
        EXPECT_EQ(std::exchange(taps, 0), one.counts) << one.what;
    }
    scene.remove();
}

/// Of the scene behind the dialogs, 0 to 1.
static double darkness() {
    double light = 1;
    const auto look = [&](const auto& self, const Node& node, int depth) -> void {
        if (node.name() == twilight) light *= 1 - node.opacity() / 255 * dimmed.a / 255;
        else if (depth > 0)
            for (const Node& child : node.children()) self(self, child, depth - 1);
    };
    look(look, stage().root, 2);
    return 1 - light;
}

TEST_F(Kit, DialogsInARowLieOnOneDark) {
    constexpr double full = dimmed.a / 255.0;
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
    expectDialog([&] { return isDue; });
    const auto follow = [&] { showPart<Dialog>(next, layout); };
    const std::tuple<const char*, bool, std::function<void()>> cases[] = {
        {"it comes before a dialog goes", false, [&] { follow(), session().hide(first); }},
        {"it comes before a screen goes", true, [&] { follow(), session().hide(first); }},
        {"it comes after a screen", true, [&] { session().hide(first), follow(); }},
        {"it is due after a dialog", false, [&] {
             isDue = true;
             auto& closing = dynamic_cast<Dialog&>(*session().shown().back().view);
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
    session().event([] { listView.hide(); });
    ticks = 0;
    const Node dark = stage().root.children().back();
    EXPECT_TRUE(!row && !stage().root.find("info") && !client.sees("info")) << "it is gone";
    client.wait(0.1);
    EXPECT_EQ(dark.children().size(), 1u) << "and still looks as it did";
    EXPECT_TRUE(dark.opacity() > 50 && dark.opacity() < 200) << dark.opacity();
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
    const Node strip = stage().root.add(group());
    client.wait(0.5);
    EXPECT_FALSE(stage().guide.find(twilight));
    session().event([] { session().hide("test.screen"); });
    EXPECT_TRUE(stage().guide.find(twilight));
    strip.remove();
}

TEST_F(Kit, WhoSpeaksOnLaughsOn) {
    constexpr const char *who = "assetsRes/res/disciple/whole/1.png", *laugh = "*whole/1_speak.png";
    const Node image = stage().root.add(picture(who)).place(375, 668);
    greet(image, who);
    EXPECT_FALSE(client.sees(laugh));
    client.wait(1);
    for (const double seconds : {0.0, 2.9, 0.0, 2.9}) {
        if (seconds == 0) speak(image);
        client.wait(seconds);
        EXPECT_TRUE(client.sees(laugh)) << seconds;
    }
    client.wait(0.2);
    EXPECT_FALSE(client.sees(laugh));
    image.remove();
}

TEST_F(Kit, OfTwoThatGoTheOneInTheDarkIsNotLitAgain) {
    showPart<Dialog>("test.behind", std::string_view("gallery.list"));
    showList(1);
    const Node dark = stage().root.children().back().find(twilight);
    session().event([] {
        listView.hide();
        session().hide("test.behind");
    });
    EXPECT_EQ(stage().root.children().back(), dark);
    client.wait(0.3);
    EXPECT_FALSE(dark);
}

TEST_F(Kit, ADialogThatClosesMayBeShownAgain) {
    ListView& view = showList(1);
    view.close();
    client.wait(0.1);
    client.show(listView);
    EXPECT_NE(ListView::last, &view);
    client.wait(1);
    EXPECT_TRUE(listView.isShown()) << "the answer of a fast server comes while the question still closes";
    touch({{10, 10}});
    EXPECT_EQ(ListView::last->hits, 1);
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
    tabs.onCut([&](int tab) { cuts += toText(tabs.getId()) + ">" + toText(tab) + " "; });
    for (const int tab : {2, 2, 0, 4, 3}) tabs.cut(tab);
    EXPECT_EQ(cuts, "0>2 2>3 ");
    EXPECT_FALSE(boxes[0].visible() || boxes[1].visible());
    EXPECT_TRUE(boxes[2].visible());
    EXPECT_EQ(engine::reachedAt(walk::middleOf(buttons[2])).parent(), buttons[2]) << "nothing behind it hears";
}

TEST_F(Kit, RankingsShowMedalsOrNumbers) {
    const Node row = stage().root.add(loadBox("activity/rank"));
    for (const Id place : {5, 1, 3, 4}) {  // rows are used again
        showPlace(place, row.at("rankImage"), row.at("rankbg"), {row.at("nameText")});
        EXPECT_EQ(row.at("rankImage").visible(), place <= 3) << place;
        EXPECT_EQ(row.at("rankbg").visible(), place > 3) << place;
        EXPECT_EQ(row.at("rankbg/rankText").text(), toText(place));
    }
}

TEST_F(Kit, ALineEndsInDotsWhereItsStripDoes) {
    const Node strip = stage().root.add(group()).name("strip").size({240, 40}).place(300, 300);
    showInStrip(strip, {{"王二："}, {"早"}});
    EXPECT_TRUE(client.sees("王二：早"));
    showInStrip(strip, {{"王二："}, {"诸位大人今晚同赴校场共讨贼寇，迟到者罚酒三杯。"}});
    ASSERT_EQ(strip.children().size(), 1u);
    EXPECT_TRUE(client.sees("王二：诸位大人*…"));
    EXPECT_LE(strip.children()[0].as<RichText>().textSize().w, 240);
}

TEST_F(Kit, ABannerGoesByItself) {
    showWindow8(stage().root, formatRichText("#F恭喜"));
    client.wait(3);
    EXPECT_TRUE(client.sees("box1"));
    client.wait(0.9);
    EXPECT_FALSE(client.sees("box1"));
}

TEST_F(Kit, ColourCodesBecomeRuns) {
    const auto read = [](std::string_view text) {
        std::string runs;
        for (const auto& run : formatRichText(text, 24, {1, 2, 3}))
            runs += "[" + run.text + run.picture + " " + toText(run.colour.r) + "]";
        return runs;
    };
    const std::pair<const char*, const char*> cases[] = {
        {"", ""},
        {"#D#G", ""},
        {"abc", "[abc 1]"},
        {"#Dabc#Gdef", "[abc 44][def 94]"},
        {"a#nb", "[a 1][b 1]"},
        {"abc#D", "[abc 1]"},
        {"#d##D#", "[#d##D# 1]"},
        {"#bx#ry", "[x 0][y 176]"},
        {"a\r\nb\\nc", "[a\n\nb\nc 1]"},
        {"<img src=/etc/passwd /></div>", "[<img src=/etc/passwd /></div> 1]"},
        {"[../../x][nobody][", "[[../../x][nobody][ 1]"},
    };
    for (const auto& [text, runs] : cases) EXPECT_EQ(read(text), runs) << text;
    EXPECT_EQ(read("#G" + asTyped("#Hme\\n") + "#n!"), "[＃Hme＼n 94][! 1]") << "a player's name changes nothing";

    const Runs onDark = formatRichText("#H-3#n，#F+5", 24, {255, 255, 255});
    EXPECT_EQ(onDark.front().colour, *readColour("coral"));
    EXPECT_EQ(onDark.back().colour, *readColour("jade"));
}

TEST_F(Kit, TagsBecomeWhatTheirMakersMake) {
    const TagMakers makers{{"x", [](const auto& arguments) {
                                Runs runs;
                                for (const auto& argument : arguments) runs.push_back({.text = "(" + argument + ")"});
                                return runs;
                            }}};
    const std::pair<const char*, const char*> cases[] = {{"", ""},
                                                         {"<>", ""},
                                                         {"a<x:1:2>b", "a|(1)|(2)|b|"},
                                                         {"a<y:1>b", "a|b|"},
                                                         {"a<x::>", "a|()|()|"},
                                                         {"a<b<x:1>c", "a|c|"},
                                                         {"1 > 0", "1 > 0|"},
                                                         {"a < b", "a < b|"},
                                                         {"<x:1", "<x:1|"}};
    for (const auto& [text, parts] : cases) {
        std::string made;
        for (const auto& run : taggedText(text, makers, {.text = {}})) made += run.text + "|";
        EXPECT_EQ(made, parts) << text;
    }
}

TEST_F(Kit, ALanguageMaySetNumbersAndColours) {
    addTexts({{"test.number", "2.5"}, {"test.words", "many"}, {"test.colour", "{r=300, g=7}"}});
    EXPECT_EQ(toNumber("test.number", 1), 2.5);
    EXPECT_EQ(toNumber("test.words", 1), std::nullopt);
    EXPECT_EQ(toNumber("test.none", 1), 1);
    EXPECT_EQ(toColor("test.colour"), (Colour{255, 7, 0}));
    EXPECT_EQ(toColor("test.words"), (Colour{0, 255, 0}));
    const Node text = stage().root.add(label("as laid out"));
    changeTextContent(text, "test.none");
    EXPECT_EQ(text.text(), "as laid out");
}

TEST_F(Kit, BarsRunOverTheEndAndHealthSlidesDown) {
    const struct {
        const char* what;
        void (*run)(const Node&, double, double, std::function<void()>);
        double from, to;
        int steps;     // until it is there
        double early;  // what it shows after ten of them
    } rows[] = {{"straight up", loadingTo, 20, 80, 60, 30},     {"over the end", loadingTo, 80, 20, 41, 90},
                {"once around", loadingTo, 30, 30, 62, 46.667}, {"nearly around", loadingTo, 31, 30, 62, 47.5},
                {"health falls", healthTo, 80, 20, 60, 70},     {"health comes back", healthTo, 20, 80, 1, 80}};
    for (const auto& row : rows) {
        const Node node = stage().root.add(engine::bar("bar/red.png"));
        node.as<Bar>().percent(row.from);
        int done = 0;
        row.run(node, row.to, 1, [&] { ++done; });
        double early = row.to;
        int steps = 0;
        for (; done == 0 && steps < 200; ++steps) {
            if (steps == 10) early = node.as<Bar>().percent();
            client.wait(1.0 / 60);
        }
        EXPECT_NEAR(early, row.early, 0.01) << row.what;
        EXPECT_NEAR(steps, row.steps, 2) << row.what;
        EXPECT_EQ(node.as<Bar>().percent(), row.to) << row.what;
        client.wait(1);
        EXPECT_EQ(done, 1) << row.what;
    }
}

TEST_F(Kit, TextsTypeAndCount) {
    const Node text = stage().root.add(label("")).place(320, 500);
    std::string shown;
    int done = 0;
    flashText(text, "春x花", 0.2, [&] { ++done; });
    for (int i = 0; i < 5; ++i) {
        client.wait(0.2);
        shown += text.text() + "|";
    }
    EXPECT_EQ(shown, "春|春x|春x花|春x花|春x花|");
    EXPECT_EQ(done, 1);

    const auto typing = flashText(text, "很长的一句话", 0.2, [&] { ++done; });
    client.wait(0.2);
    flashTextEd(typing);
    client.wait(0.2);
    EXPECT_EQ(text.text(), "很长的一句话");
    EXPECT_EQ(done, 2);

    addNumEffect(text, 100, 999, [&] { ADD_FAILURE() << "replaced"; });
    client.wait(0.1);
    addNumEffect(text, 100, -120, [&] { ++done; });
    client.wait(1);
    EXPECT_EQ(text.text(), "-50");
    EXPECT_EQ(done, 3);
}

TEST_F(Kit, ACountdownEndsOnce) {
    addTexts({{"test.left", "%s left"}});
    const Node text = stage().root.add(label("-")).place(320, 500);
    auto& clock = proxy<ServerClock>();
    int over = 0;
    clock.second = 100;
    startCountTime(text, 99, "test.left", [&] { ++over; });
    EXPECT_EQ(over, 1);
    EXPECT_EQ(text.text(), "-") << "it was over before";
    startCountTime(text, 101, "test.left", [&] { ++over; });
    const std::string first = text.text();
    clock.second = 101;
    client.wait(0.1);
    EXPECT_NE(text.text(), first);
    clock.second = 102;
    client.wait(1);
    EXPECT_EQ(over, 2);
}

TEST_F(Kit, ACountdownIsReplacedAndStopped) {
    addTexts({{"test.left", "%s left"}, {"test.more", "%s more"}});
    const Node text = stage().root.add(label("-")).place(320, 500);
    auto& clock = proxy<ServerClock>();
    clock.second = 100;
    startCountTime(text, 101, "test.left", [] { ADD_FAILURE() << "replaced"; });
    startCountTime(text, 110, "test.more", [] { ADD_FAILURE() << "stopped"; });
    client.wait(0.1);
    EXPECT_TRUE(text.text().ends_with(" more")) << text.text();
    stopCountTime(text);
    clock.second = 200;
    client.wait(1);
}

/// Two labels in turn, each 50 behind the other; the device remembers the next entry.
TEST_F(Kit, AMarqueeRunsForEverAndGoesOnWhereItWas) {
    const Node first = stage().root.add(label("")), second = stage().root.add(label(""));
    const auto shown = [&] { return first.text() + " " + second.text(); };
    const auto gapBehind = [](const Node& left, const Node& right) {
        return right.place().x - left.place().x - left.size().w;
    };
    runMarquee(first, second, {"one", "two", "three"}, "test.place");
    EXPECT_EQ(shown(), "one two");
    EXPECT_EQ(gapBehind(first, second), 50);
    client.wait((first.size().w + 100) / 100 + 0.1);
    EXPECT_EQ(shown(), "three two");
    EXPECT_NEAR(gapBehind(second, first), 50, 3);
    client.wait((second.size().w + 50) / 100);
    EXPECT_EQ(shown(), "three one");
    EXPECT_NEAR(gapBehind(first, second), 50, 3);

    runMarquee(first, second, {"one", "two", "three"}, "test.place");
    EXPECT_EQ(shown(), "two three");
    runMarquee(first, second, {"alone"}, "test.place");
    EXPECT_EQ(shown(), "alone alone") << "a shorter list begins anew";
    runMarquee(first, second, {}, "test.place");
    client.wait(5);
    EXPECT_EQ(shown(), " ");
}

TEST_F(Kit, AWideSceneIsDraggedAndItsHousesAreTapped) {
    LineWorld world(stage().root, {750, 1000}, 1000, 200);
    const Node front = world.addItem(1), far = world.addItem(2);
    const Node house = front.add(group({100, 100})).place(500, 500);
    int taps = 0;
    std::string presses;
    world.addBtn(
        house, [&] { ++taps; }, [&](bool isDown) { presses += isDown ? "down " : "up "; });
    client.wait(0.1);
    EXPECT_EQ(front.place().x, -200);
    touch({{300, 500}, {304, 500}, {308, 500}});
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(std::exchange(presses, ""), "down up ");
    const float before = front.place().x;
    touch({{300, 500}, {290, 500}, {280, 500}, {280, 500}});
    EXPECT_EQ(taps, 1) << "that was no tap";
    EXPECT_EQ(presses, "down up ");
    EXPECT_NEAR(front.place().x, before - 20, 6);
    EXPECT_EQ(far.place().x, front.place().x / 2);
    int arrivals = 0;
    world.moveTo(1100, [&] { ++arrivals; });
    client.wait(5);
    EXPECT_EQ(front.place().x, -1000);
    EXPECT_EQ(arrivals, 0) << "beyond the end nobody arrives";
    client.wait(world.moveTo(500, [&] { ++arrivals; }));
    EXPECT_EQ(arrivals, 1);
    world.moveTo(200, [&] { ++arrivals; });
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
    world.glides = false;
    client.wait(0.1);
    const auto tapOn = [&](const Node& arrow) {
        touch({arrow.place()});
        client.wait(2);
        return front.place().x;
    };
    touch({{300, 500}, {250, 500}, {200, 500}, {200, 500}});
    EXPECT_NEAR(front.place().x, -300, 1) << "as everywhere";
    touch({{710, 500}, {660, 500}, {610, 500}, {610, 500}});
    EXPECT_NEAR(front.place().x, -400, 1) << "it is dragged, and that is no tap";
    EXPECT_NEAR(tapOn(left), 0, 1);
    EXPECT_FALSE(left.visible());
    EXPECT_NEAR(tapOn(right), -750, 10);
    EXPECT_TRUE(left.visible() && right.visible());
    EXPECT_EQ(tapOn(right), -1000);
    EXPECT_FALSE(right.visible());
    touch({{40, 500}, {1090, 500}, {1090, 500}, {940, 500}, {940, 500}});
    EXPECT_NEAR(front.place().x, -150, 1) << "the arrow under the finger stays until it is lifted";
}
