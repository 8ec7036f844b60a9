/*
 * Checks the choice of payment methods: which buttons appear, where they stand and that the chosen
 * callback runs once.
 */
#include "game/pay/pay.h"
#include "client.h"
#include "platform/platform.h"

static float placeOf(const std::string& button) { return process().scene.stage().find(button).place().x; }

TEST(Pay, OnlyMethodsThatWorkAreOfferedAndOneTapPaysOnce) {
    Client client;
    std::string paid;
    // Each callback adds its letter, so paid tells which method ran and how often; the third
    // method has no callback and gets no button.
    const PayChoice two{"30", "300元宝", [&] { paid += "A"; }, [&] { paid += "W"; }};
    client.show(game::pay::payView, two);
    EXPECT_TRUE(client.sees("30") && client.sees("Image_alipay"));
    EXPECT_FALSE(client.sees("Image_other"));
    EXPECT_NEAR(placeOf("Image_alipay"), -placeOf("Image_weixin"), 5) << "two stand around the middle";
    client.tap("Image_weixin");
    EXPECT_FALSE(client.canTap("Image_weixin"));
    client.wait(1);
    EXPECT_EQ(paid, "W");

    channel().isNotShowWeixinCharge = true;
    client.show(game::pay::payView, two);
    EXPECT_FALSE(client.sees("Image_weixin"));
    // A single button moves to the middle.
    EXPECT_EQ(placeOf("Image_alipay"), 0);
    client.play("tap closeBtn");
    EXPECT_EQ(paid, "W");
}
