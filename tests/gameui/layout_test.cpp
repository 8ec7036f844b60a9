/*
 * Feeds short layout texts to readLayout() and checks the parts and complaints that come back. The
 * texts live in a map instead of files, so a test can supply a screen together with the pieces it
 * uses, or leave a piece out. read() starts at the text named screen, and outline() folds the
 * resulting tree into one string that is easy to compare.
 */
#include "gameui/layout.h"
#include <gtest/gtest.h>
#include <map>
#include "sornmvc/text.h"

/// Reads the layout "screen" from these texts.
static Layout read(std::map<std::string, std::string> texts) {
    return readLayout("screen", [&](const auto& name) -> std::optional<std::string> {
        // The check comes first because texts[name] would insert an empty text, and a piece that
        // is not there would look like an empty one.
        if (!texts.contains(name)) return {};
        return texts[name];
    });
}

// Parents come before their children: siblings are parted by a space and children stand in
// brackets, as in "a(b c) d".
static std::string outline(const std::vector<Part>& parts) {
    std::string text;
    for (const Part& part : parts) {
        text += (text.empty() ? "" : " ") + part.name;
        if (!part.children.empty()) text += "(" + outline(part.children) + ")";
    }
    return text;
}

TEST(Layout, ALineSaysWhatIsUnusual) {
    const Layout layout = read({{"screen", R"(layout topleft  # the root is the upper left corner
group top
  button go    20 -30 200x70 btn/red "text=a.b c" 28pt colour=#102030 on=goEvent hidden tag=45
  text   words 5  .5  300x0 left text=mail.title keep=top,width
    image - beijing/beijing177.jpg slice=4 scale=0.5,2
animation fx 1 2 frame scale=1.3
)"}});
    EXPECT_EQ(layout.complaints, Texts());
    EXPECT_EQ(layout.origin, Layout::Origin::topleft);
    // The image is written with the name -, which is read as an empty name, hence the empty
    // brackets after words.
    EXPECT_EQ(outline(layout.parts), "top(go words()) fx");
    const Part &go = layout.parts[0].children[0], &words = layout.parts[0].children[1];
    EXPECT_EQ(go.place, (engine::Point{20, -30}));
    EXPECT_EQ(go.size, (engine::Size{200, 70}));
    EXPECT_EQ(go.picture.path, "assetsRes/res/btn/red.png");
    EXPECT_EQ(go.text + "|" + go.on + "|" + toText(go.tag) + "|" + toText(go.points), "a.b c|goEvent|45|28");
    // Two hex digits make one channel: 10, 20 and 30 are 16, 32 and 48.
    EXPECT_EQ(go.colour, (engine::Colour{16, 32, 48}));
    EXPECT_TRUE(go.hidden && go.literal && words.left && !words.literal);
    EXPECT_EQ(words.up, engine::Edge::end);
    EXPECT_EQ(words.across, engine::Edge::both);
    EXPECT_EQ(words.children[0].picture.path, "assetsRes/res/beijing/beijing177.jpg");
    // A single number for slice fills all four sides.
    EXPECT_EQ(words.children[0].slice, (std::vector<float>{4, 4, 4, 4}));
    EXPECT_EQ(words.children[0].scale, (engine::Point{0.5f, 2}));
}

TEST(Layout, ASharedPieceIsMadeToMeasure) {
    const Layout layout = read({{"screen", "group gBack\n  use common/frame 600x500 \"title=two words\"\n  text after"},
                                {"common/frame", R"(layout centre 640x900
image  frame    0   0   640x900 common/frame keep=width,height
text   title    0   410 text={title}
button closeBtn 290 420 keep=right,top on={close:close})"}});
    EXPECT_EQ(layout.complaints, Texts());
    EXPECT_EQ(outline(layout.parts), "gBack(frame title closeBtn after)");
    const auto& parts = layout.parts[0].children;
    EXPECT_EQ(parts[0].size, (engine::Size{600, 500}));
    EXPECT_EQ(parts[1].text, "two words");
    EXPECT_EQ(parts[1].place, (engine::Point{0, 410})) << "it keeps no edge";
    // The piece is written for 640x900 and used at 600x500, so it loses 40 across and 400 up.
    // Measured from the centre, an edge moves by half of that: the button that keeps right and top
    // goes from 290, 420 to 290 - 20, 420 - 200.
    EXPECT_EQ(parts[2].place, (engine::Point{270, 220}));
    // The use line gives no close, so the word behind the colon in {close:close} stands in for it.
    EXPECT_EQ(parts[2].on, "close");
}

TEST(Layout, AFamilyIsWrittenOnce) {
    const Layout layout = read({{"screen", "image role2..5 10 0 role/* step=100,-50 perLine=3\n  text name_*"}});
    // The star in the picture becomes the member's number, while the star in the child's name
    // stays as it is.
    EXPECT_EQ(outline(layout.parts), "role2(name_*) role3(name_*) role4(name_*) role5(name_*)");
    // Members count from zero: role4 is number 2, so it stands at 10 + 2 * 100. With three to a
    // line, role5 begins the second line, back at 10 and one step of -50 further.
    EXPECT_EQ(layout.parts[2].place, (engine::Point{210, 0}));
    EXPECT_EQ(layout.parts[3].place, (engine::Point{10, -50}));
    EXPECT_EQ(layout.parts[3].picture.path, "assetsRes/res/role/5.png");
}

TEST(Layout, AMistakeCostsOneThingAndIsReportedWithItsLine) {
    const auto complaint = [](const std::string& line) {
        // The layout line and the empty line make the tested line the third, which is the number
        // the complaints must carry. The group behind it shows that reading goes on after the
        // mistake.
        const Layout layout = read({{"screen", "layout row\n\n" + line + "\ngroup last"}, {"self", "use self"}});
        EXPECT_EQ(layout.parts.back().name, "last") << line;
        EXPECT_FALSE(layout.complaints.empty()) << line;
        // EXPECT_FALSE does not end the function, so an empty list must not be indexed here.
        return layout.complaints.empty() ? "" : layout.complaints[0];
    };
    EXPECT_EQ(complaint("imagge a"), "res/stu/screen.stu:3: there is no kind imagge, a group takes its place");
    EXPECT_EQ(complaint("image a 5"), "res/stu/screen.stu:3: a place needs two numbers");
    EXPECT_EQ(complaint("image a 1 2 bright"), "res/stu/screen.stu:3: nobody knows the word bright");
    EXPECT_EQ(complaint("text a colour=pinkish"), "res/stu/screen.stu:3: the value does not fit in colour=pinkish");
    EXPECT_EQ(complaint("text a tag=1x"), "res/stu/screen.stu:3: the value does not fit in tag=1x");
    EXPECT_EQ(complaint("text a size=1"), "res/stu/screen.stu:3: there is no key for size=1");
    EXPECT_EQ(complaint("   text a"), "res/stu/screen.stu:3: it stands too far to the right");
    EXPECT_EQ(complaint("use common/nothing"), "res/stu/screen.stu:3: there is no piece common/nothing");
    // The complaint names the file and line of the piece, not those of the screen that asked for
    // it.
    EXPECT_EQ(complaint("use self"), "res/stu/self.stu:1: nothing to use here, or a piece that uses itself");
}

// The range asks for two billion parts; one part and one complaint must come out instead.
TEST(Layout, AFamilyHasABound) {
    const Layout layout = read({{"screen", "group seat1..2000000000"}});
    EXPECT_EQ(layout.parts.size(), 1u);
    EXPECT_EQ(layout.complaints.size(), 1u);
}
