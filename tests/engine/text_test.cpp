/*
 * Measures labels and rich text, reads markup into runs and looks at how glyphs are kept. Sizes
 * can be asked for right after a text is set, with no step in between. The numbers hold for the
 * font that the fixture names, where a Chinese character is as wide as its size, so widths can be
 * reckoned as characters times points. The methods of a label change it in place, so a line may
 * rest on what the one above has set.
 */
#include "engine/text.h"
#include <SDL_surface.h>
#include <gtest/gtest.h>
#include "engine/engine.h"
#include "engine/markup.h"

using namespace engine;

struct TextTest : testing::Test {
    Engine engine{{.files = {{"/usr/share/fonts/truetype/lxgw-wenkai"}, {}}, .font = "LXGWWenKai-Regular.ttf"}};
    const Node stage = engine.scene.stage();
    Label add(std::string_view words) const { return Label(stage.add(label(words, 20))); }
};

TEST_F(TextTest, SizesAreKnownAsSoonAsTheTextIsSet) {
    const Label one = add("官"), four = add("官居一品");
    EXPECT_EQ(one.textSize().w, 20) << "a Chinese character is as wide as the size says";
    EXPECT_EQ(four.textSize().w, 80);
    EXPECT_LT(add("rank").textSize().w, 45);
    EXPECT_EQ(four.size(), four.textSize());
    EXPECT_EQ(four.fontSize(40).textSize().w, 160);
    EXPECT_EQ(four.text("官").size().w, 40);
    EXPECT_EQ(add("官\n居一").textSize(), Size(40, one.textSize().h * 2));
    // Four characters of 20 and three gaps of 5 make 95.
    EXPECT_EQ(add("官居一品").spacing(0, 5).textSize().w, 95) << "not after the last one";
    EXPECT_EQ(add("\xE5\xAE").textSize(), add("\uFFFD").textSize()) << "half a character";
}

TEST_F(TextTest, LinesBreakBetweenWordsAndNeverBeforeAComma) {
    const float line = add("官").textSize().h;
    const auto linesOf = [&](std::string_view words, float width) {
        // A height of 0 sets no limit, so the box is as high as its lines.
        return std::lround(add(words).wrap({width, 0}).size().h / line);
    };
    EXPECT_EQ(linesOf("官居一品", 80), 1);
    EXPECT_EQ(linesOf("官居一品", 79), 2);
    // 60 holds three characters. The comma may not begin a line, so 一 moves down with it: 官居, then
    // 一，品.
    EXPECT_EQ(linesOf("官居一，品", 60), 2) << "the comma takes a character with it";
    const float noon = add("before noon").textSize().w;
    EXPECT_EQ(linesOf("before noon before noon", noon + 5), 2);
    EXPECT_EQ(linesOf("beforenoonbeforenoonbeforenoon", noon), 3) << "a word that is too long breaks anywhere";
    EXPECT_EQ(add("官居一品").wrap({50, 300}).size(), Size(50, 300));
}

TEST_F(TextTest, WordsShrinkIntoTheirBoxAndGrowAgain) {
    const Label name = add("富察纳兰长风万里").wrap({120, 20});
    EXPECT_NEAR(name.textSize().w, 116, 5);
    EXPECT_LT(name.textSize().h, 20) << "in one line";
    name.text("官居一品");
    EXPECT_EQ(name.textSize().w, 80);
    // At half size a character is 10 wide, so each one gets a line of its own, although the box is
    // only one line high.
    EXPECT_NEAR(add("官居一品").wrap({10, 10}).textSize().w, 10, 0.1) << "half is the least";
    const Label longWord = add("wwwwwwwwwwwwwwwwwwww"), sameInTwoLines = add("wwwwwwwwwwwwwwwwwwww");
    const float whole = longWord.textSize().w, line = longWord.textSize().h;
    // At 0.72 of its width the word is shrunk. At 0.55 it is broken instead and keeps its full
    // size, as two such lines hold it.
    EXPECT_LT(longWord.wrap({whole * 0.72f, 2 * line}).textSize().h, line) << "a long word stays whole";
    EXPECT_EQ(sameInTwoLines.wrap({whole * 0.55f, 2 * line}).textSize().h, 2 * line) << "unless it can't be read then";
}

/// Each run as [text size], or [picture scale].
static std::string readable(std::string_view markup) {
    std::string text;
    // The colour given here has a red of 1, so a run marked red got its colour from a tag.
    for (const Run& run : runsOf(markup, 20, {1, 2, 3, 255})) {
        if (run.picture.empty()) text += "[" + run.text + " " + std::to_string(std::lround(run.points));
        else text += "[" + run.picture + " " + std::to_string(std::lround(run.scale));
        text += run.colour.r == 255 ? " red]" : "]";
    }
    return text;
}

TEST(Markup, KnowsTwoTagsAndShowsAllElse) {
    // A size of 9999 is cut to 60, while nan and a colour of two digits leave what was set before.
    // Unknown tags, a stray end tag and a picture without src are shown as text.
    const std::pair<const char*, const char*> cases[] = {
        {"plain", "[plain 20]"},
        {"<div fontcolor=#FF0000>a</div>b", "[a 20 red][b 20]"},
        {"<div fontsize=30>a<div fontcolor=#ff0000>b</div>c</div>", "[a 30][b 30 red][c 30]"},
        {"<div>a</div><img src=x.png scale=2.0 />", "[a 20][x.png 2]"},
        {"<div fontsize=9999 fontcolor=#12>a", "[a 60]"},
        {"1 < 2 <b>c</b></div>", "[1 < 2 <b>c</b></div> 20]"},
        {"<img scale=3 />", "[<img scale=3 /> 20]"},
        {"<div fontsize=nan>a<", "[a< 20]"},
        {"", ""},
    };
    for (const auto& [markup, runs] : cases) EXPECT_EQ(readable(markup), runs) << markup;
}

TEST(Markup, HostileTextsCostLittle) {
    std::string deep, open(100'000, '<'), many;
    for (int i = 0; i < 10'000; ++i) {
        deep += "<div fontsize=30>";
        many += i % 2 ? "<div fontsize=30>a</div>" : "b";
    }
    EXPECT_EQ(readable(deep + "a"), "[a 30]");
    EXPECT_EQ(runsOf(open, 20, {}).size(), 1);
    // The size changes with each of the 10'000 pieces, which would make as many runs if their
    // number had no limit.
    EXPECT_LE(runsOf(many, 20, {}).size(), 500);
}

TEST_F(TextTest, RichTextIsAsLargeAsItsContent) {
    const RichText text(stage.add(richText({{.text = "官居", .points = 20}, {.text = "一品", .points = 30}})));
    EXPECT_EQ(text.textSize().w, 100);
    EXPECT_EQ(text.wrap({60, 0}).size().w, 60);
    text.markup("<div fontsize=40>官</div><img src=missing.png />");
    EXPECT_EQ(text.textSize().w, 40);
    text.text("<div>by a player</div>");
    EXPECT_EQ(text.text(), "<div>by a player</div>");

    text.wrap({}).runs({{.text = "官居", .points = 20},
                        {.node =
                             [] {
                                 return group({30, 50});
                             }},
                        {.text = "一", .points = 20}});
    // 40 + 30 + 20, with the node behind the first two characters at 40. Centred in 200 the line
    // begins at (200 - 90) / 2 = 55, which puts the node at 95.
    EXPECT_EQ(text.textSize().w, 90);
    EXPECT_EQ(text.children().at(0).place().x, 40);
    text.wrap({200, 0}).align(Align::centre);
    EXPECT_EQ(text.children().at(0).place().x, 95) << "in the middle of its limit";
    text.align(Align::left);

    std::string tapped;
    text.wrap({}).runs({{.text = "官居"}, {.text = "一品", .onTap = [&] { tapped = "rank"; }}});
    text.anchor(0, 0).place(100, 100);
    // The order matters, as tapped is not cleared: 110 hits the first run, which has no handler,
    // and 180 the second.
    for (const float x : {110.0f, 180.0f}) {
        engine.touches.begin({x, 110});
        engine.touches.end({x, 110});
        EXPECT_EQ(tapped, x < 148 ? "" : "rank");
    }

    text.size({200, 0}).as<RichText>().runs({{.text = "官居", .points = 20}});
    EXPECT_EQ(text.size().w, 200);
    EXPECT_GT(text.size().h, 19) << "a box without a height is as high as the text";
}

TEST_F(TextTest, TheFontKeepsNoPixelsForLong) {
    const Glyph& first = engine.font.glyph(U'官', 20, 4);
    const auto bytes = [&] {
        const Pixels pixels = first.image.load();
        return std::string(static_cast<const char*>(pixels->pixels), std::size_t(pixels->pitch) * pixels->h);
    };
    const std::string before = bytes();
    for (char32_t other = 0x4E00; other < 0x4E00 + 1000; ++other) engine.font.glyph(other, 20);
    // Makes an image just to read its number. Each call uses up one, so number + 1 means that
    // loading the glyph again has made no new image.
    const auto nextNumber = [&] { return engine.images.make(1, 1, {}).id; };
    const auto number = nextNumber();
    EXPECT_EQ(first.image.load().use_count(), 1);
    EXPECT_EQ(bytes(), before);
    EXPECT_EQ(nextNumber(), number + 1) << "drawn once more it is the same image";
}

TEST(Font, WithoutItsFileTextsAreBoxes) {
    const Engine engine;
    const Label words(engine.scene.stage().add(label("官a", 20)));
    // A full box for 官 and half a one for the letter: 20 + 10.
    EXPECT_EQ(words.textSize(), Size(30, 20));
}
