// What looks different for some players: outfits, the layouts of a review, overseas editions.
#include <filesystem>
#include "client.h"
#include "conf/conf.h"
#include "conf/hero.h"
#include "gameui/alternate_layouts.h"
#include "gameui/dress.h"
#include "gameui/overseas.h"
#include "sornmvc/config.h"
#include "sornmvc/stage.h"

namespace {

// Checks drawing helpers on small node trees built by hand, without opening the real screens. A
// test first sends switches, level and vip through the client as a server's reply, then calls a
// helper and reads the names, texts, sizes or visibility it left on the nodes. The helpers look up
// the switches when they are called, so the same nodes can be drawn again after another reply. The
// client is declared before the root because the stage is asked for it during construction. The
// layout test needs no player and builds a bare process instead.
struct Variants : testing::Test {
    Client client;
    const Node root = stage().root;

    /// As replies bring it: the server's switches, and who plays.
    void receive(const std::string& switches, int level = 1, int vip = 0) {
        // The switches go into the JSON unescaped, so they must hold no quotation marks or
        // backslashes. The uid is always 7, which the test of union messages relies on for its own
        // player.
        client.reply(R"({"a":{"derail":{"list":{"switch":")" + switches + R"("}},"user":{"user":{"uid":7,"level":)" +
                     toText(level) + R"(,"vip":)" + toText(vip) + "}}}}");
    }
};

}  // namespace

TEST_F(Variants, FineOutfitsMove) {
    receive("");
    constexpr Id man = 29, plain = 0, simple = 2, fine = 437, finer = 602;
    // The tag under which the helpers hang the figure in front of the picture; its node name tells
    // which image or animation was chosen.
    constexpr int figure = 100;
    const Node servant = root.add(picture("")).size({200, 200});
    const auto movementOf = [&](Id dress) {
        setServantImg(servant, man, dress);
        return servant.tagged(figure).name();
    };
    EXPECT_EQ(movementOf(simple), "assetsRes/res/dress/servantfull/2") << "he only blinks";
    EXPECT_EQ(movementOf(fine), "dynamicSkin/servant/servant437");
    // A moving servant brings a size of its own, so the 200 by 200 picture grows.
    EXPECT_EQ(servant.size(), (Size{460, 494}));
    // Setting the same outfit again must keep the very same node, otherwise the movement would
    // start anew with each redraw. Another outfit replaces the node, so there is still one child
    // afterwards.
    const Node moving = servant.tagged(figure);
    movementOf(fine);
    EXPECT_EQ(servant.tagged(figure), moving) << "it goes on";
    EXPECT_EQ(movementOf(finer), "dynamicSkin/servant/servant602");
    EXPECT_EQ(servant.children().size(), 1u);
    // Outfit 0 means none, and the name then comes from the man's id, 29, instead of the outfit's.
    EXPECT_EQ(movementOf(plain), "assetsRes/res/disciple/whole/29") << "so does he";
    // With true, no figure is found under the tag any more. It is set back to false because the
    // wives below are expected to move.
    switchDressEffects(true);
    EXPECT_EQ(movementOf(fine), "");
    switchDressEffects(false);

    // Unlike the servant, the wife's picture keeps its 300 by 500, and the figure is put at a
    // place within it.
    const Node wife = root.add(picture("")).size({300, 500});
    setWifeImg(wife, 22, 401);
    EXPECT_EQ(wife.tagged(figure).name(), "dynamicSkin/wife/jiarenweituoyi401");
    EXPECT_EQ(wife.tagged(figure).place(), Point(200, -120));
    EXPECT_EQ(wife.size(), (Size{300, 500}));
    setWifeNodressImg(wife, 22, 401);
    EXPECT_EQ(wife.tagged(figure).name(), "dynamicSkin/wife/jiarentuoyi401");
    EXPECT_EQ(wife.children().size(), 1u);
}

/// From the packaged layouts and those that an update has brought.
TEST(AlternateLayouts, StandInWhereThereAreSome) {
    // The process id keeps test runs that go on at the same time out of each other's folder.
    const auto folder = std::filesystem::temp_directory_path() / ("velk_variants_" + std::to_string(getpid()));
    const Process process(gameSettings("", folder));
    for (const char* layout : {"check/homeView", "check1/3/homeView", "check1/3/achieveView"})
        process.files.save("auc/Resources/stu/" + std::string(layout) + ".stu", "layout centre\n");
    // The skin picks the folder, and a layout without a counterpart there keeps its own name. Skin
    // 3 also finds the archive view under another name, achieveView. The last rows show that a
    // skin with no set, or one that is not a plain number, such as "1.5" or "../3", changes
    // nothing and never becomes part of a path.
    const struct {
        const char *skin, *layout, *shown;
    } rows[] = {{"", "homeView", "homeView"},           {"0", "homeView", "homeView"},
                {"1", "homeView", "check/homeView"},    {"1", "sign", "check/sign"},
                {"1", "loginView", "loginView"},        {"1", "achievement/archiveView", "achievement/archiveView"},
                {"3", "homeView", "check1/3/homeView"}, {"3", "achievement/archiveView", "check1/3/achieveView"},
                {"3", "city/city", "city/city"},        {"3", "mail/mail", "mail/mail"},
                {"4", "homeView", "homeView"},          {"1.5", "homeView", "homeView"},
                {"../3", "homeView", "homeView"}};
    for (const auto& [skin, layout, shown] : rows) {
        config().checkSkin = skin;
        EXPECT_EQ(alternateLayout(layout), shown) << skin;
    }
    std::filesystem::remove_all(folder);
}

TEST_F(Variants, OverseasKeysUnlockByRankOrVip) {
    const Node screen = root.add(group()).place(320, 500), key = screen.add(group()).name("btn_oneKey");
    const Node hint = screen.add(label("as laid out")).name("txt_oneKey");
    const Node skip = screen.add(label("as laid out")).name("skipTip");
    // Rank and vip would be enough here, but the switches overseas_jingying and overseas_fight are
    // missing, so both helpers leave the texts alone.
    receive("overseas:1;btnSkip:1", 10, 5);
    changeOneKeyText(screen);
    setSkipTip(screen);
    EXPECT_EQ(hint.text() + skip.text(), "as laid outas laid out") << "each asks for its own switch, too";

    const struct {
        int level, vip;
        bool hasKey, maySkip;
    } rows[] = {{10, 0, true, false}, {1, 5, true, false},  {9, 4, false, true},
                {7, 3, false, true},  {6, 3, false, false}, {20, 2, true, false}};
    for (const auto& [level, vip, hasKey, maySkip] : rows) {
        receive("overseas:1;overseas_jingying:1;overseas_fight:1;btnSkip:1", level, vip);
        changeOneKeyText(screen);
        setSkipTip(screen);
        EXPECT_EQ(key.visible(), hasKey) << level << " " << vip;
        EXPECT_EQ(hint.visible(), !hasKey) << level << " " << vip;
        EXPECT_EQ(skip.visible(), !maySkip) << level << " " << vip;
    }
    // A reply replaces the whole list of switches, so btnSkip is off again. The last row left the
    // tip visible, so it has to be hidden actively.
    receive("overseas:1;overseas_fight:1", 1, 0);
    setSkipTip(screen);
    EXPECT_FALSE(skip.visible()) << "nobody skips here";
}

TEST_F(Variants, OverseasASkillIsReadInPercent) {
    const Node box = root.add(group()), name = box.add(label("")).name("skillName");
    box.add(picture("")).name("Image_8");
    const auto read = [&](const row::PkSkill& skill) {
        setGHSkillItem(box, skill);
        return name.text();
    };
    const row::PkSkill withHead{.name = "将门", .comm = "长文", .comm1 = "攻击+", .upgrade = 250};
    // No switches have come yet, so the helper leaves the label empty.
    EXPECT_EQ(read(withHead), "");
    receive("overseas:1;overseas_servant:1");
    // The upgrade counts in hundredths of a percent: 250 reads as 2.5%. It is added to the short
    // comm1; without that, the long text stands alone and no number follows.
    EXPECT_EQ(read(withHead), "将门:攻击+2.5%");
    EXPECT_EQ(read({.name = "将门", .comm = "长文", .upgrade = 250}), "将门:长文");
}

TEST_F(Variants, OverseasAUnionMessageIsMarkedOnce) {
    constexpr Id me = 7, other = 8;
    receive("overseas:1");
    EXPECT_FALSE(isShowUnionRedDot(4, other));
    receive("overseas:1;overseas_union:1");
    // The order of the rows matters, because the last message is remembered between calls. Message
    // 5 is marked once. His own message 6 is not marked but counts as seen, so 6 from somebody
    // else is not marked either. The 0 in between does not reset the memory.
    const struct {
        Id message, sender;
        bool isMarked;
    } rows[] = {{5, other, true}, {5, other, false}, {6, me, false},
                {0, 0, false},    {6, other, false}, {9, other, true}};
    for (const auto& [message, sender, isMarked] : rows)
        EXPECT_EQ(isShowUnionRedDot(message, sender), isMarked) << message;
}
