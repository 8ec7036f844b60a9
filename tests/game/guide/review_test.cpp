/*
 * Checks how the checkSkin and appHide settings of config() change what is shown: which role
 * creation view opens, how its panel of heads picks a portrait, and whether the start of the game
 * can still be played with other layouts. Each test builds its Client first and then sets the
 * config before the screens in question open, because the choice is made at that moment.
 */
#include "client.h"
#include "game/guide/guide.h"
#include "game/package/package.h"
#include "gameui/alternate_layouts.h"
#include "sornmvc/config.h"

using namespace game;

TEST(Review, TheSettingChoosesTheScreenForANewPortrait) {
    const std::pair<std::string, std::string> cases[] = {{"", "game.guide.CreateRoleView"},
                                                         {"1", "game.package.CreateRoleView"},
                                                         {"2", "game.package.CreateRoleView1"},
                                                         {"3", "game.package.CreateRoleView1"},
                                                         {"4", "game.guide.CreateRoleView"},
                                                         {"-1", ""},
                                                         {"0.5", ""}};
    for (const auto& [setting, view] : cases) {
        Client client;
        config().checkSkin = setting;
        client.play("do openReSetImage 1");
        client.reply("{}");
        EXPECT_EQ(walk::topView(), view) << setting;
        // The settings "-1" and "0.5" open no view, so there is no button to tap and the row ends
        // here.
        if (view.empty()) continue;
        client.reply("{}");  // the name that it has asked for
        client.tap("Button_7");
        client.reply("{}");
        EXPECT_EQ(walk::topView(), "") << setting;
    }
}

TEST(Review, AHeadOfThePanelIsChosenAndOfTheSexThatIsTicked) {
    for (const auto& [setting, view] : {std::pair{"1", package::createRoleView}, {"2", package::createRoleView1}}) {
        Client client;
        config().checkSkin = setting;
        client.show(view, 0);
        client.reply(R"({"a":{"system":{"randname":{"name":"沈砚秋"}}}})");
        // The portrait given before any tap has job 3 or more, so the job 2 sent below can only
        // come from the tap on b2.
        EXPECT_GE(proxy<guide::GuideProxy>().user.job, 3);
        client.play("tap femaleButton\ntap iconPanel/b2\nsees iconBgPanel/b2/mark\ntap Button_6");
        EXPECT_EQ(client.count("mark"), 1);
        EXPECT_EQ(client.sent(), R"({"guide":{"setUinfo":{"sex":2,"name":"沈砚秋","job":2}}})");
    }
}

TEST(Review, TheFirstRoadCanBeWalkedInEverySet) {
    for (const std::string set : {"1", "2", "3"}) {
        Client client(Client::standIn);
        client.wait(1);
        config().checkSkin = set;
        config().appHide = "1";
        // A result equal to the argument would mean that the set has no layout of its own for this
        // screen.
        for (const std::string layout : {"routeView", "sign", "homeView"}) EXPECT_NE(alternateLayout(layout), layout);
        client.play("start beginner\nsees not fingertip\ntap outImg\ntap gMail\nsees 安家费");
    }
}
