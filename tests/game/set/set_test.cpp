/*
 * Drives the settings view through a scripted client: a server switch hides one checkbox, and a
 * stored choice flips with each tap.
 */
#include "game/set/set.h"
#include "client.h"

using namespace game::set;

TEST(Settings, SwitchAndRemember) {
    Client client;
    client.reply(R"({"a":{"derail":{"list":{"switch":"isShowUerInfo:1"}},"user":{"fuserStatus":{"status":0}}}})");
    client.show(setView);
    const auto isTicked = [] { return process().scene.stage().find("checkBox_playerSecret").as<CheckBox>().checked(); };
    EXPECT_FALSE(client.sees("checkBox_cityScenceEff")) << "the server has switched it off";
    client.tap("checkBox_sound");
    EXPECT_EQ(storedChoice("soundType"), off);
    client.tap("checkBox_sound");
    EXPECT_EQ(storedChoice("soundType"), on);
    client.tap("checkBox_playerSecret");
    EXPECT_EQ(client.sent(), R"({"user":{"setFuserHwStatus":[]}})");
    // The box changes at the tap, before an answer, so the refusal below has to bring the tick
    // back.
    EXPECT_FALSE(isTicked());
    client.reply(R"({"s":2})");
    EXPECT_TRUE(isTicked()) << "the server has refused";

    client.tap("btnGift");
    // The quote shows that typed text is escaped on its way into the request.
    process().scene.stage().find("inputPanel").text("a\"b");
    client.tap("btnExchange");
    EXPECT_EQ(client.sent(), R"({"recode":{"exchange":{"key":"a\"b"}}})");
}
