/*
 * Checks which features the preview lists and in which order, which conditions it names, and when
 * its icon leaves the home screen. Users and switches are changed while the client runs, and the
 * proxy and the open view have to follow.
 */
#include "client.h"
#include "game/funcPreview/funcPreview.h"
#include "gameui/switches.h"

using namespace game::funcPreview;

// A space follows each id, so a search for " 6 " does not find 16. It would miss a 6 in first
// place, which has no space before it.
static std::string listed() {
    std::string ids;
    for (const auto& func : proxy<FuncPreviewProxy>().getFuncList()) ids += toText(func.row.id) + " ";
    return ids;
}

TEST(FuncPreview, ClosedFeaturesComeFirst) {
    Client client;
    EXPECT_TRUE(proxy<FuncPreviewProxy>().isAllOpen()) << "nothing is known yet";
    client.reply(R"({"a":{"user":{"user":{"level":2,"bmap":3}}}})");
    EXPECT_EQ(listed(), "11 24 15 14 16 5 6 7 8 9 19 20 23 21 22 4 13 ");
    // jiulou alone takes feature 6 out of the list, and jiulouRevision beside it brings the
    // feature back.
    proxy<GobalSwitchProxy>().setSettings("jiulou:1");
    EXPECT_EQ(listed().find(" 6 "), std::string::npos);
    proxy<GobalSwitchProxy>().setSettings("jiulou:1;jiulouRevision:1");
    EXPECT_NE(listed().find(" 6 "), std::string::npos);
}

TEST(FuncPreview, AnOpenOneFollowsTheProgress) {
    Client client;
    const auto shows = [&](const char* rank) { return client.read("t1_1").find(rank) != std::string::npos; };
    client.reply(R"({"a":{"user":{"user":{"level":1}}}})");
    client.show(funcPreviewView);
    EXPECT_TRUE(shows("从九品"));
    // The view stays open, so the text has to change by the push alone.
    client.reply(R"({"a":{"user":{"user":{"level":2}}}})");
    client.wait(0.1);
    EXPECT_TRUE(shows("正九品"));
}

TEST(FuncPreview, AServerMayOpenTheUnionAtAnotherRank) {
    Client client;
    // Level 2 is 正九品. The user stays at level 1, so the condition is still shown.
    proxy<GobalSwitchProxy>().setSettings("unionOpenLv:2");
    client.reply(R"({"a":{"user":{"user":{"level":1}}}})");
    client.show(funcPreviewView);
    client.play("sees 解锁条件：正九品解锁帮会");
}

TEST(FuncPreview, TheIconGoesOnceEverythingHasBeenSeenOpen) {
    Client client;
    const auto look = [&] {
        client.show(funcPreviewView);
        client.tap("closeBtn");
        return proxy<FuncPreviewProxy>().showHomeIcon;
    };
    client.reply(R"({"a":{"user":{"user":{"level":17}}}})");
    // Level 17 alone leaves features closed, and so the icon stays after a look.
    EXPECT_TRUE(look());

    // The same thirty rows serve as heroes and as wives. Together with bmap 3, a rank in the yamen
    // and a son of state 9 they open what the level has not.
    std::string rows = R"({"id":1})";
    for (int id = 2; id <= 30; ++id) rows += R"(,{"id":)" + toText(id) + "}";
    client.reply(R"({"a":{"user":{"user":{"level":17,"bmap":3}},"yamen":{"myrank":{"rank":1}},"hero":{"heroList":[)" +
                 rows + R"(]},"wife":{"wifeList":[)" + rows + R"(]},"son":{"sonList":[{"id":1,"state":9}]}}})");
    EXPECT_FALSE(look());
}
