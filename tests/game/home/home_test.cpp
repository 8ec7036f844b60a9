/*
 * Plays the two main screens, the residence and the capital, against prepared replies: moving
 * between them, starting or skipping the tutorial, the bubbles, signs and task bar that follow the
 * player's data, and the running message that passes from one screen to the next. Several tests
 * load the shared state first and then send small replies that change single fields of it, so the
 * order of the replies matters. Commands are replaced on client.package to count or forbid what a
 * screen would start.
 */
#include "game/home/home.h"
#include "client.h"
#include "engine/scene.h"
#include "game/boss/boss.h"
#include "game/city/city.h"
#include "game/guide/guide.h"
#include "game/huaan/huaan.h"
#include "game/player/player.h"
#include "game/set/set.h"
#include "game/universe/universe.h"
#include "sornmvc/config.h"

using namespace game;

/// A player who has been here for a while.
static constexpr const char* state = R"({"a":{
    "derail":{"list":{"switch":"openHomeSkin:1;funcPreview:1;crossChat:1;friendSys:1"}},
    "user":{"user":{"uid":1000001,"name":"沈砚秋","step":1,"level":3,"cash":88,"coin":12345678,"food":7},
            "ep":{"e1":10,"e2":20},"guide":{"gnew":8}},
    "xunfang":{"xfInfo":{"num":2}},
    "chat":{"sev":[{"id":1,"user":{"name":"王二"},"msg":"早"}],
            "kuafu":[{"id":1,"user":{"uid":27000005,"name":"杏花客"},"msg":"来喝酒"}]},
    "task":{"tmain":{"id":2,"num":1,"max":3}}}})";

TEST(MainScreens, TheResidenceAndTheCapitalTakeTurns) {
    Client client;
    client.reply(state);
    int steps = 0;
    client.package.command(guide::goStep, [&] { ++steps; });
    // The state has gnew 8, which means a finished tutorial, so any start of it is an error.
    client.package.command(guide::showGuide, [](Id) { FAIL() << "the tutorial is over"; });
    player::showHomePage(player::current);
    EXPECT_FALSE(home::homeView.isShown()) << "no screen was shown before";
    player::showHomePage(player::residence);
    client.wait(0.1);
    EXPECT_EQ(client.read("txtNickName"), "沈砚秋");
    // The sum of the two values in ep, 10 + 20.
    EXPECT_EQ(client.read("slVal"), "30");
    // Food comes first and silver third, with cash last; the state holds nothing for the second
    // value, so it is 0. Silver is cut and not rounded: 12345678 becomes 1234万 although 1235万
    // would be nearer.
    EXPECT_EQ(client.read("txtValue"), "7, 0, 1234万, 88");
    EXPECT_FALSE(client.sees("msg")) << "other servers are heard in the capital only";

    client.tap("outImg");
    EXPECT_TRUE(city::cityView.isShown());
    EXPECT_FALSE(home::homeView.isShown());
    EXPECT_EQ(steps, 1);
    // The 27 is the number of whole millions in the uid 27000005.
    EXPECT_EQ(client.read("area"), "杏花客(27区)");
    client.tap("b8");
    EXPECT_TRUE(client.sees("通过第2章后，牢房开放"));

    player::hideHomePage();
    EXPECT_FALSE(city::cityView.isShown());
    player::showHomePage(player::current);
    EXPECT_TRUE(city::cityView.isShown()) << "a feature that closes brings back the last main screen";
    client.tap("outImg");
    EXPECT_TRUE(home::homeView.isShown());
}

TEST(MainScreens, ATutorialGoesOnWhereItWasLeft) {
    Client client;
    client.reply(R"({"a":{"user":{"guide":{"gnew":3}}}})");
    Id step = 0;
    client.package.command(guide::showGuide, [&](Id begins) { step = begins; });
    player::showHomePage(player::residence);
    // gnew is the last step that was finished, so 3 makes the tutorial go on with step 4.
    EXPECT_EQ(step, 4);
}

TEST(MainScreens, AStoreThatReviewsSeesLess) {
    Client client;
    client.reply(R"({"a":{"user":{"guide":{"gnew":3}}}})");
    client.package.command(guide::showGuide, [](Id) { FAIL() << "there is no tutorial"; });
    // The player has the same unfinished tutorial as in the test before; appHide alone keeps it
    // from starting and hides the three items below.
    config().appHide = "1";
    player::showHomePage(player::residence);
    for (const char* hidden : {"gBtn5", "mainTaskBg", "fprev"}) EXPECT_FALSE(client.sees(hidden)) << hidden;
}

TEST(MainScreens, AFeatureThatIsMissingLeavesThemThere) {
    Client client;
    player::showHomePage(player::capital);
    // No view has this name. The main screen must not be closed before the feature is known to
    // open, or the player would be left with nothing on the screen.
    player::enterFeature(View<>{"test.missing"});
    EXPECT_TRUE(city::cityView.isShown());
    EXPECT_EQ(client.complaints().size(), 1u);
}

TEST(Home, WhatWaitsIsSeenAtItsBuilding) {
    Client client;
    client.reply(state);
    client.show(home::homeView);
    const std::pair<const char*, const char*> bubbles[] = {
        {"huaan", "dlgImg1"}, {"shiye", "dlgImg2"}, {"laoshi", "dlgImg6"}};
    for (const auto& [building, bubble] : bubbles) {
        EXPECT_TRUE(client.sees(bubble)) << building;
        // The view stays open, so clearing the flag has to reach a bubble that is already drawn.
        home::setIsCan(building, false);
        EXPECT_FALSE(client.sees(bubble)) << building;
    }
    EXPECT_TRUE(client.sees("dlgImg7")) << "there are visits left";
    client.reply(R"({"u":{"user":{"user":{"level":2}}}})");
    // The flag is set again after the level has dropped to 2, so a hidden bubble can only be due
    // to the rank.
    home::setIsCan("xunfang", true);
    EXPECT_FALSE(client.sees("dlgImg7")) << "visits begin at rank 3";

    EXPECT_FALSE(client.sees("b4"));
    home::setIsShowYard(true);
    client.reply(R"({"u":{"user":{"user":{"level":4}}}})");
    EXPECT_TRUE(client.sees("b4"));
}

TEST(Home, TheSignOfAClosedHouseIsGrey) {
    Client client;
    client.reply(R"({"a":{"user":{"user":{"uid":1000001,"level":1},"guide":{"gnew":8}}}})");
    universe::allDataLoaded();
    client.show(home::homeView);
    // Reads the grey flag from the item in the scene and not from the player's data, so the test
    // sees what is really drawn.
    const auto isGrey = [](const char* sign) { return engine::Scene::item(walk::Sight().find({sign}).at(0))->grey; };
    EXPECT_TRUE(isGrey("n5")) << "the academy waits for a second servant";
    EXPECT_FALSE(isGrey("n1"));
    client.reply(R"({"a":{"hero":{"heroList":[{"id":1},{"id":2}]}}})");
    EXPECT_FALSE(isGrey("n5"));
    home::setIsShowYard(true);
    // The level is still 1 here; hero 3 takes the grey from n4 without any rise in rank.
    client.reply(R"({"a":{"hero":{"heroList":[{"id":3}]}}})");
    EXPECT_FALSE(isGrey("n4")) << "the first lady has come before the rank that opens the court";
}

TEST(Home, TheTaskBarLeadsOn) {
    Client client;
    client.reply(state);
    client.show(home::homeView);
    EXPECT_TRUE(client.sees("Image_3"));
    // Only num is sent; id and max stay as they were in the state. With 3 of 3 reached, the bar
    // changes from Image_3 to Image_5.
    client.reply(R"({"u":{"task":{"tmain":{"num":3}}}})");
    EXPECT_TRUE(client.sees("Image_5"));
    EXPECT_FALSE(client.sees("Image_3"));
    // For task 416 a tap on the bar gives a message instead of leading to a screen.
    client.reply(R"({"a":{"task":{"tmain":{"id":416}}}})");
    client.tap("mainTaskBg");
    EXPECT_TRUE(client.sees(lang("maintask.maxshow")));
}

TEST(Home, WhatOpensNextIsToldAfterTheTutorial) {
    Client client;
    client.reply(state);
    // Puts the tutorial one step before its end. The reply with 8 then arrives while the view is
    // open, which has to show the preview without being opened again.
    client.reply(R"({"u":{"user":{"guide":{"gnew":7}}}})");
    client.show(home::homeView);
    EXPECT_FALSE(client.sees("fprev"));
    client.reply(R"({"u":{"user":{"guide":{"gnew":8}}}})");
    EXPECT_TRUE(client.sees("fprev"));
}

TEST(Home, ReviewersFindPlainButtons) {
    Client client;
    // Has to be set before the view is shown, because the setting decides which buttons it is
    // built with.
    config().checkSkin = "2";
    client.reply(state);
    client.show(home::homeView);
    EXPECT_EQ(client.read("playername") + client.read("txtGold"), "沈砚秋88");
    client.tap("战场");
    EXPECT_TRUE(boss::lBossReadyView.isShown());
    client.reply("{}");
    client.tap("closeBtn");
    client.tap("设置");
    EXPECT_TRUE(set::setView.isShown());
}

TEST(Home, ADragIsNoVisit) {
    Client client;
    client.reply(state);
    int visits = 0;
    client.package.command(huaan::showHuaanView, [&] { ++visits; });
    client.show(home::homeView);
    // The finger goes down on b1 and moves 200 to the left, which must scroll and not open the
    // building. The tap afterwards proves that b1 does answer, so the count of 0 means something.
    client.drag("b1", {-200, 0});
    EXPECT_EQ(visits, 0);
    client.tap("b1");
    EXPECT_EQ(visits, 1);
}

/// The chosen look decides which layers there are; none of them may complain.
TEST(Home, EveryLookCanBeLivedIn) {
    // Two kinds with ten skins each make 20 combinations, and each gets a new Client so that no
    // layer of the last look remains.
    for (const int kind : {1, 2})
        for (int skin = 0; skin <= 9; ++skin) {
            Client client;
            client.reply(state);
            client.reply(R"({"a":{"user":{"changjing":{"ver":)" + toText(kind) + R"(,"set":)" + toText(skin) + "}}}}");
            client.show(home::homeView);
            EXPECT_TRUE(client.sees("b3")) << kind << " " << skin;
        }
}

TEST(TownCrier, AMessageGoesOnInTheNextScreen) {
    Client client;
    client.reply(state);
    // The first message has an effect, and its ef of 2 is what appears as particle2 after the
    // change of screens.
    client.reply(R"({"a":{"user":{"paomadeng":[{"id":1,"msg":"圣旨到","ef":2},{"id":2,"msg":"开仓放粮"}]}}})");
    player::showHomePage(player::residence);
    // Long enough for the message to be running when the screen changes, and short enough that it
    // has not ended.
    client.wait(2);
    EXPECT_TRUE(client.sees("racePanel"));
    player::showHomePage(player::capital);
    client.wait(0.1);
    EXPECT_TRUE(client.sees("particle2")) << "it brings its effect into the streets";
    const auto& player = proxy<player::PlayerProxy>();
    // runningText holds a message that waits for a screen to take it over, so it must be empty
    // once the capital shows it.
    EXPECT_FALSE(player.runningText) << "somebody shows it";
    // Both messages have run through by now, and the panel has to leave with the last one.
    client.wait(30);
    EXPECT_FALSE(client.sees("racePanel"));
}
