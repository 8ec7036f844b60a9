/*
 * Plays the shop as a user would: replies are fed to a client, nodes are tapped by name or label,
 * and the screen and the last request are read back. A list opens its view once the reply grants
 * it, and later replies change the open view in place. A purchase that must not happen shows as an
 * unchanged last request.
 */
#include "game/shop/shop.h"
#include "client.h"
#include "game/player/player.h"

using namespace game::shop;

TEST(Shop, GoldIsComparedAndAllElseLeftToTheServer) {
    Client client;
    int recharges = 0;
    client.package.onCommand(game::player::goldBuy.key, [&] { ++recharges; });
    getShopList();
    client.reply(R"({"s":2})");
    EXPECT_FALSE(shopView.isShown());
    getShopList();
    // The purse holds exactly the price, so 50 against 50 goes to the server, although vip 3 is
    // not among the user's data. With 49 the same button offers a recharge instead.
    client.reply(R"({"a":{"user":{"user":{"cash":50}},
        "shop":{"list":[{"id":7,"item":{"id":71},"need":50,"vip":3,"limit":4}]}}})");
    EXPECT_EQ(client.read("vipText"), "VIP3");
    EXPECT_FALSE(client.sees("cntText")) << "a limit that does not count";
    EXPECT_FALSE(client.sees("礼包"));
    client.tap("exchangeBtn");
    EXPECT_EQ(client.sent(), R"({"shop":{"shopLimit":{"id":7}}})");
    client.reply(R"({"u":{"user":{"user":{"cash":49}}}})");
    EXPECT_EQ(client.read("txtGold"), "49");
    client.tap("exchangeBtn");
    client.tap("确定");
    EXPECT_EQ(recharges, 1);
}

TEST(Shop, AnEventLeadsToTheGiftPacks) {
    Client client;
    actGetShopList(giftTab);
    client.reply(R"({"a":{"shop":{"giftlist":{"list":[{"id":3,"islimit":1,"limit":2}]}}}})");
    EXPECT_TRUE(client.sees("imgTipBg"));
    client.tap("购买");
    EXPECT_EQ(client.sent(), R"({"shop":{"shopGift":{"id":3}}})");
    // The update names just the id and the new limit; islimit from the first reply still holds, or
    // the limit would vanish from the screen.
    client.reply(R"({"u":{"shop":{"giftlist":{"list":[{"id":3,"limit":1}]}}}})");
    EXPECT_EQ(client.read("txtLimit"), "限购：1");
    const auto isGrey = [] { return engine::Scene::item(walk::Sight().find({"购买"}).at(0))->grey; };
    EXPECT_FALSE(isGrey());
    client.reply(R"({"u":{"shop":{"giftlist":{"list":[{"id":3,"limit":0}]}}}})");
    EXPECT_TRUE(isGrey()) << "none is left";
}

/// Neither while his finger is down nor while something moves does the screen tell what has changed.
TEST(Shop, NobodyPaysAPriceOrForGoodsThatHeHasNotRead) {
    Client client;
    const auto arrive = [&](int price, Id item = 70) {
        client.reply(R"({"a":{"user":{"user":{"cash":5000}},"shop":{"giftlist":{"list":[{"id":3,"need":)" +
                     toText(price) + R"(,"items":[{"id":)" + toText(item) + "}]}]}}}}");
    };
    actGetShopList(giftTab);
    arrive(100);
    const std::string before = client.sent();
    // The hook brings a new offer in the middle of the tap, after he has read 100. The second
    // round keeps the price at 777 and changes the item from 70 to 71, which must stop the
    // purchase just as well.
    client.console.hand.touched = [&] { arrive(777); };
    client.play("tap 购买");
    EXPECT_EQ(client.sent(), before);
    EXPECT_TRUE(client.sees("777"));
    client.console.hand.touched = [&] { arrive(777, 71); };
    client.play("tap 购买");
    EXPECT_EQ(client.sent(), before);

    client.console.hand.touched = [] {};
    // While this handle is held the view counts as moving, so 888 is not yet drawn and the tap
    // buys nothing. Releasing it lets the price appear, and then a tap pays.
    auto movement = dynamic_cast<PanelUI&>(*session().shown().back().view).moves();
    arrive(888);
    client.play("tap 购买");
    EXPECT_EQ(client.sent(), before);
    movement.reset();
    client.wait(0.5);
    EXPECT_TRUE(client.sees("888"));
    client.play("tap 购买");
    EXPECT_EQ(client.sent(), R"({"shop":{"shopGift":{"id":3}}})");
}

TEST(Shop, WhatFailsToBeDrawnCanBeLeft) {
    Client client;
    client.show(shopView, giftTab);
    auto& view = dynamic_cast<PanelUI&>(*session().shown().back().view);
    // The exception comes out of the drawing that the next reply causes. It has to end as one
    // complaint and leave the close button working.
    view.listen(view.drawing, [] { throw std::runtime_error("nobody foresaw this"); });
    client.reply(R"({"a":{"shop":{"giftlist":{"list":[{"id":3,"need":777}]}}}})");
    client.play("tap closeBtn");
    EXPECT_FALSE(shopView.isShown());
    EXPECT_EQ(client.complaints().size(), 1U);
}

TEST(Shop, MoreGiftPacksThanAnybodyScrollsToCostNothing) {
    Client client;
    std::string packs = R"({"id":1})";
    for (int id = 2; id <= 1000; ++id) packs += R"(,{"id":)" + toText(id) + "}";
    actGetShopList(giftTab);
    client.reply(R"({"a":{"shop":{"giftlist":{"list":[)" + packs + "]}}}}");
    // Of 1000 packs 200 become rows, which bounds the work of drawing however long the list is.
    EXPECT_EQ(process().scene.stage().find("listView2").as<engine::List>().rows().size(), 200U);
}
