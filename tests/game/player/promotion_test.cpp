/*
 * Checks the promotion screen from the lowest rank to the last, the effect shown after a
 * promotion, and the player's own screen. State comes from given lines or replies, and an update
 * that raises the level while the view is open is what counts as a promotion. One test rewrites a
 * layout in memory to see that its blanks are filled.
 */
#include "client.h"
#include "game/fight/fight.h"
#include "game/home/home.h"
#include "game/player/player.h"
#include "gameui/build.h"

using namespace game;

TEST(Promotion, TheRanksStandSideBySide) {
    // At level 5, 960 merit fills half the bar, so 1920 are needed; 9999 stops at 100 instead of
    // running beyond it, and a rank that costs nothing counts as full.
    const struct {
        Id level, exp;
        float percent;
        std::string first, next;
    } cases[] = {{5, 960, 50, "1、获得门客", "正七品"},
                 {1, 9999, 100, "1、经营商产上限3次", "正九品"},  // no servant comes with it
                 {0, 0, 100, "1、经营商产上限3次", "从九品"}};    // it needs no merit
    for (const auto& [level, exp, percent, first, next] : cases) {
        Client client(Client::newcomer);
        client.play("given user.user.level " + toText(level) + "\ngiven user.user.exp " + toText(exp));
        client.show(player::playerUpView);
        EXPECT_TRUE(client.sees("gLeft/" + first + "*")) << level;
        EXPECT_TRUE(client.sees("gRight/" + next)) << level;
        EXPECT_EQ(walk::Sight().find({"LoadingBar"}).at(0).as<Bar>().percent(), percent) << level;
    }
}

TEST(Promotion, AFeatureThatIsSwitchedOffIsNotPromised) {
    for (const bool isOn : {true, false}) {
        Client client;
        client.reply(R"({"a":{"user":{"user":{"level":8}},"derail":{"list":{"switch":"taofa:)" + toText(Id(isOn)) +
                     R"("}}}})");
        client.play("do allDataLoaded");
        client.show(player::playerUpView);
        EXPECT_EQ(client.sees("7、解锁新功能【乱党】"), isOn);
    }
}

TEST(Promotion, TheLastOneLeavesTheNextRankAsItWas) {
    Client client;
    int sounds = 0;
    client.package.command(player::statusUp, [&] { ++sounds; });
    client.reply(R"({"a":{"user":{"user":{"level":17}}}})");
    client.show(player::playerUpView);
    client.reply(R"({"u":{"user":{"user":{"level":17}}}})");
    EXPECT_EQ(sounds, 0) << "the same rank is no promotion";
    client.tap("btnUp");
    client.reply(R"({"u":{"user":{"user":{"level":18}}}})");
    client.tap("谢恩");
    // Rank 18 is the last, so the next one repeats it instead of reading beyond the table.
    EXPECT_EQ(client.read("txtLongName"), "正一品, 正一品");
    EXPECT_EQ(sounds, 1);
}

TEST(PlayerScreen, OpenedFromTheCampaignItClosesOntoTheMainScreen) {
    Client client(Client::veteran);
    client.play("show fight.FightView\ntap imgHeadBg\ngiven user.user.coin 7\ngiven user.user.coin 8\nsees 银两：8");
    // The coins changed twice while the screen was open, yet one figure stands there instead of a
    // pile.
    EXPECT_EQ(walk::Sight().find({"surfacePanel/role"}).size(), 1u);
    client.tap("closeBtn");
    EXPECT_FALSE(fight::fightView.isShown());
    EXPECT_EQ(walk::topView(), home::homeView.key.text);
}

TEST(Promotion, AnOlderLayoutHasItsBlanksFilled) {
    Client client;
    std::string layout = *process().files.read("stu/user/userUpEffect.stu"), blanks;
    for (int line = 0; const char* name : {"1", "2", "2_1", "3", "4", "5", "6"})
        blanks += "    text valText" + toText(name) + " 0 " + toText(line -= 30) + "\n";
    // Cuts exactly one line, from the start of the group to behind its line break, and puts the
    // seven texts in its place.
    const auto old = layout.find("    group txtNode");
    layout.replace(old, layout.find('\n', old) + 1 - old, blanks);
    // layoutOf hands out a const reference, so a cast is needed to exchange the layout; this has
    // to happen before the view is shown.
    const_cast<Layout&>(layoutOf("user.userUpEffect")) =
        readLayout("older", [&](const std::string&) { return layout; });

    client.reply(R"({"a":{"user":{"user":{"level":2}}}})");
    client.show(game::player::playerUpEffect);
    EXPECT_EQ(client.read("valText1"), "江不渡");
    EXPECT_EQ(client.read("valText2"), "20");
    EXPECT_EQ(client.read("valText6"), "4");
}
