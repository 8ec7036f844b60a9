// Texts with colours and tags, and those that run, type and count.
#include "gameui/colours.h"
#include "gameui/effects.h"
#include "gameui/rich_text.h"
#include "gameui/running_texts.h"
#include "gameui/text_values.h"
#include "kit.h"
#include "sornmvc/stage.h"

// The strip is 240 wide and 40 high, and its content must fit both ways: text too long is cut and
// ends in dots, and a line with a picture code stays within the height. Showing a line replaces
// the one before it, hence the single child. The star in the expected text matches whatever fits
// before the dots.
TEST_F(Kit, ALineEndsInDotsWhereItsStripDoes) {
    const Node strip = stage().root.add(group()).name("strip").size({240, 40}).place(300, 300);
    showInStrip(strip, {{"王二："}, {"早"}});
    EXPECT_TRUE(client.sees("王二：早"));
    showInStrip(strip, {{"王二："}, {"诸位大人今晚同赴校场共讨贼寇，迟到者罚酒三杯。"}});
    ASSERT_EQ(strip.children().size(), 1u);
    EXPECT_TRUE(client.sees("王二：诸位大人*…"));
    EXPECT_LE(strip.children()[0].as<RichText>().textSize().w, 240);
    showInStrip(strip, formatStrForChat("早[a1]"));
    EXPECT_LE(strip.children()[0].as<RichText>().textSize().h, 40);
}

TEST_F(Kit, ColourCodesBecomeRuns) {
    // Writes each run as its text, or its picture, and the red part of its colour. The base colour
    // has red 1, so a 1 marks a run without a colour of its own.
    const auto read = [](std::string_view text) {
        std::string runs;
        for (const auto& run : formatRichText(text, 24, {1, 2, 3}))
            runs += "[" + run.text + run.picture + " " + toText(run.colour.r) + "]";
        return runs;
    };
    // A colour code holds until the next one, and #n returns to the base colour. Codes without
    // text after them leave no run. A return and a line feed each become a line break, as does a
    // backslash followed by n. Unknown codes, markup and brackets that name no picture stay as
    // plain text, so they load nothing.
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
    // asTyped swaps #, backslash and [ for their full-width forms, which start no code. The name
    // therefore keeps the colour set before it, and the real #n behind it still ends that colour.
    EXPECT_EQ(read("#G" + asTyped("#Hme\\n[a1]") + "#n!"), "[＃Hme＼n［a1] 94][! 1]")
        << "a player's name changes nothing";

    // The base colour is white here. The front run is "-3" and the back run "+5", with the plain
    // comma, set apart by #n, between them.
    const Runs onDark = formatRichText("#H-3#n，#F+5", 24, {255, 255, 255});
    EXPECT_EQ(onDark.front().colour, *readColour("coral"));
    EXPECT_EQ(onDark.back().colour, *readColour("jade"));
}

TEST_F(Kit, TagsBecomeWhatTheirMakersMake) {
    // This maker gives one run per argument, so the result shows how the arguments were split.
    const TagMakers makers{{"x", [](const auto& arguments) {
                                Runs runs;
                                for (const auto& argument : arguments) runs.push_back({.text = "(" + argument + ")"});
                                return runs;
                            }}};
    // A tag reaches from its < to the next >, and one without a maker vanishes: "<b<x:1>" is a
    // single tag of unknown name, so just a and c remain. "<x::>" has two empty arguments. A lone
    // > or an unclosed < is ordinary text.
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
    // Language texts serve as settings here. A number that can't be read gives nothing, while a
    // missing one gives the fallback. In the colour, 300 is held to 255 and the missing blue
    // counts as 0; words that are no colour give green.
    addTexts({{"test.number", "2.5"}, {"test.words", "many"}, {"test.colour", "{r=300, g=7}"}});
    EXPECT_EQ(toNumber("test.number", 1), 2.5);
    EXPECT_EQ(toNumber("test.words", 1), std::nullopt);
    EXPECT_EQ(toNumber("test.none", 1), 1);
    EXPECT_EQ(toColor("test.colour"), (Colour{255, 7, 0}));
    EXPECT_EQ(toColor("test.words"), (Colour{0, 255, 0}));
    const Node text = stage().root.add(label("as laid out"));
    // There is no text under this key, so the label keeps what the layout gave it.
    changeTextContent(text, "test.none");
    EXPECT_EQ(text.text(), "as laid out");
}

TEST_F(Kit, TextsTypeAndCount) {
    const Node text = stage().root.add(label("")).place(320, 500);
    std::string shown;
    int done = 0;
    // Types one whole character per 0.2 seconds, not one byte. The loop waits for two steps more
    // than the text needs, to see that it stays and that the callback comes once.
    flashText(text, "春x花", 0.2, [&] { ++done; });
    for (int i = 0; i < 5; ++i) {
        client.wait(0.2);
        shown += text.text() + "|";
    }
    EXPECT_EQ(shown, "春|春x|春x花|春x花|春x花|");
    EXPECT_EQ(done, 1);

    const auto typing = flashText(text, "很长的一句话", 0.2, [&] { ++done; });
    client.wait(0.2);
    // Ending the typing early shows the whole text and calls the callback, and the wait after it
    // must not call it a second time.
    flashTextEd(typing);
    client.wait(0.2);
    EXPECT_EQ(text.text(), "很长的一句话");
    EXPECT_EQ(done, 2);

    addNumEffect(text, 100, 999, [&] { ADD_FAILURE() << "replaced"; });
    client.wait(0.1);
    // A second count on the same label replaces the first together with its callback, so the 999
    // is never reported.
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
    // The end has passed already, so the callback comes within the call itself and no time is
    // written.
    startCountTime(text, 99, "test.left", [&] { ++over; });
    EXPECT_EQ(over, 1);
    EXPECT_EQ(text.text(), "-") << "it was over before";
    startCountTime(text, 101, "test.left", [&] { ++over; });
    const std::string first = text.text();
    // The end second itself still counts as running: with an end of 101 the text changes at 101,
    // and the callback waits for 102.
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
    // The later countdown on a label takes over from the earlier one, whose callback must not come
    // any more.
    startCountTime(text, 110, "test.more", [] { ADD_FAILURE() << "stopped"; });
    client.wait(0.1);
    EXPECT_TRUE(text.text().ends_with(" more")) << text.text();
    stopCountTime(text);
    // Far past both ends, so either callback would fail the test if its countdown were still
    // alive.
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
    // Time for the first label to run out on the left. It then takes the next text, "three", and
    // queues up behind the second label.
    client.wait((first.size().w + 100) / 100 + 0.1);
    EXPECT_EQ(shown(), "three two");
    // The labels have moved on by some frames since the change, hence the tolerance of 3.
    EXPECT_NEAR(gapBehind(second, first), 50, 3);
    client.wait((second.size().w + 50) / 100);
    EXPECT_EQ(shown(), "three one");
    EXPECT_NEAR(gapBehind(first, second), 50, 3);

    // "three" and "one" were shown last, so the run goes on with "two" from the place kept on the
    // device.
    runMarquee(first, second, {"one", "two", "three"}, "test.place");
    EXPECT_EQ(shown(), "two three");
    runMarquee(first, second, {"alone"}, "test.place");
    EXPECT_EQ(shown(), "alone alone") << "a shorter list begins anew";
    // An empty list clears both labels and must stay quiet for as long as it runs.
    runMarquee(first, second, {}, "test.place");
    client.wait(5);
    EXPECT_EQ(shown(), " ");
}
