/*
 * Checks the tavern and its banquets in both forms, the old one under jiulou and the revised one
 * under boite. Switches are set directly in their proxy, and the section named in a request shows
 * which form was chosen. Calls made outside a tap or script run inside session().event.
 */
#include "game/feast/feast.h"
#include "client.h"
#include "gameui/switches.h"

using namespace game;

static void switches(const std::string& settings) { proxy<GobalSwitchProxy>().setSettings(settings); }

TEST(Feast, TheSwitchesChooseTheTavernAtEachAction) {
    Client client;
    switches("jiulou:1");
    client.play("do showFeastView");  // as tables say it, with nobody to call
    client.wait(0.3);
    EXPECT_TRUE(client.sees("酒楼停业修整中"));
    EXPECT_TRUE(client.unanswered().empty());

    // With jiulou at 0 the old tavern answers. With both at 1 the revised one does, although
    // jiulou:1 alone means closed, so the revision has to be asked about first.
    for (const auto& [settings, section] : {std::pair{"jiulou:0", "jiulou"}, {"jiulou:1;jiulouRevision:1", "boite"}}) {
        switches(settings);
        session().event([] { feast::showFeastView(feast::showExchangeView); });
        EXPECT_TRUE(client.sent().starts_with(R"({")" + std::string(section) + R"(":{"jlInfo")")) << client.sent();
        client.reply("{}");
        client.wait(0.5);
        EXPECT_TRUE(client.sees("宴会积分：0"));
        EXPECT_EQ(client.sees("refreshBtn"), !feast::isRevised());
        client.tap("closeBtn");
        client.wait(0.5);
    }
}

TEST(Feast, ThePublicFlagStaysAndIsShown) {
    Client client;
    switches("jyOpen:1");
    client.show(feast::holdView);
    client.tap("isOpen");
    // The view is closed between setting the flag and holding the banquet, so the flag must live
    // in the proxy and not in the checkbox.
    client.tap("closeBtn");
    client.wait(0.5);
    client.show(feast::holdView);
    client.tap("holdBtn");
    EXPECT_EQ(client.sent(), R"({"jiulou":{"yhHold":{"type":2,"isOpen":true}}})");
    client.reply(R"({"s":0})");
    client.tap("isOpen");
    EXPECT_FALSE(proxy<feast::FeastProxy>().isOpen);
}

TEST(Feast, HisOwnNumberTypedLeadsToTheResultsOnce) {
    Client client;
    client.reply(R"({"a":{"user":{"user":{"uid":123}}}})");
    session().event(feast::showFindView);
    // The typed 0123 has to be recognised as his own number 123, yet it is sent as the text he
    // typed.
    client.play("type input 0123\ntap goBtn");
    EXPECT_EQ(client.sent(), R"({"jiulou":{"yhGo":{"fuid":"0123"}}})");
    client.reply(R"({"a":{"jiulou":{"yhInfo":{"uid":123,"id":1,"list":[{"id":1}]},
        "win":{"yhnew":{"allscore":-5,"list":[{"id":1,"name":"甲"}]}}}}})");
    client.wait(0.5);
    EXPECT_FALSE(feast::findView.isShown());
    EXPECT_EQ(client.read("totalText"), "-5");
    EXPECT_TRUE(client.sees("+0"));
    client.tap("closeBtn");
    client.wait(0.5);
    EXPECT_TRUE(client.sees("noGuestText"));
    EXPECT_FALSE(client.sees("join"));

    // The results of the last banquet have been seen by now, and this reply brings no new ones, so
    // they mustn't open a second time.
    session().event([] { feast::goto_(123); });
    client.reply("{}");
    EXPECT_FALSE(feast::feastMesView.isShown());
}

TEST(Feast, SeatsCountOnOverTheTablesAndTheClockRunsOutSilently) {
    Client client;
    std::string seats;
    // Six seats are taken and the seventh has no uid. It lies beyond the first table, so xwid must
    // be the number counted over all tables, 7, not the place at its own table.
    for (int id = 1; id <= 7; ++id)
        seats += (id > 1 ? "," : "") + (R"({"id":)" + toText(id)) + (id < 7 ? R"(,"uid":5,"type":1})" : "}");
    client.reply(R"({"a":{"system":{"sys":{"time":1000}},"jiulou":{"yhType":{"type":2},
        "yhInfo":{"uid":9,"ltime":{"next":1002,"label":"yhInfoltime"},"list":[)" +
                 seats + "]}}}}");
    session().event([] { command("initTime"); });
    client.show(feast::dinnerView);
    // Three seconds after the end at 1002 the clock must stand at zero, not run below it, and must
    // not report its end to the server.
    client.wait(5);
    EXPECT_EQ(client.read("timeText"), "00:00:00");
    EXPECT_TRUE(client.unanswered().empty());
    client.play("tap join\ntap 掀桌");
    EXPECT_EQ(client.sent(), R"({"jiulou":{"yhChi":{"xwid":7,"fuid":9,"type":4}}})");
    client.reply("{}");
    EXPECT_FALSE(feast::awardView.isShown());
}

TEST(Feast, RevisedPricesRiseAndAreCheckedBeforeBuying) {
    Client client;
    switches("jiulouRevision:1");
    client.reply(
        R"({"a":{"boite":{"jlShop":{"score":171,"list":[{"id":1,"num":3},{"id":10,"num":3},{"id":2,"num":9999}]}}}})");
    const auto goods = feast::FeastProxy::shopInfo().goods;
    // Goods are found at id - 1, so index 9 is id 10. Prices grow with num, and at 9999 the price
    // must stay above a billion instead of overflowing into something small or negative.
    EXPECT_EQ(goods[9].price, 431);
    EXPECT_GT(goods[1].price, 1'000'000'000);
    client.show(feast::exchangeView);
    client.play("tap 兑换\nsees 积分不足~");
    EXPECT_TRUE(client.unanswered().empty());
    // One point decides: 171 is refused without a request and 172 is enough, so three earlier
    // purchases have brought the price of the first item to exactly 172.
    client.reply(R"({"u":{"boite":{"jlShop":{"score":172}}}})");
    client.play("tap 兑换");
    EXPECT_EQ(client.sent(), R"({"boite":{"shopChange":{"id":1}}})");
}

TEST(Feast, ABanquetThatEndsEntersTheOpenRecord) {
    Client client;
    client.show(feast::mesView);
    EXPECT_FALSE(client.sees("mesText"));
    // The record is already open and empty when this arrives, so it has to redraw itself on the
    // reply.
    client.reply(R"({"a":{"jiulou":{"yhOld":[{"id":1,"score":70,"num":3,"ctime":1700000000}]}}})");
    EXPECT_TRUE(client.sees("mesText"));
}

TEST(Feast, TheOldShopTakesNoGoldUnasked) {
    Client client(Client::veteran);
    client.play("given switch jiulou 0\ngiven switch jiulouRevision 0\ndo showFeastView\ntap exchangeButton");
    // Three refreshes come first, so that the next one has a price. It must be named and agreed to
    // before the request goes out.
    for (int times = 0; times < 3; ++times) client.play("tap refreshBtn\ntap 确定");
    client.play("tap refreshBtn\nsees 是否花费*");  // a new day may have begun, of which the game hasn't heard yet
    client.play("tap 确定\nsees 掌柜说库房都翻遍了");
}
