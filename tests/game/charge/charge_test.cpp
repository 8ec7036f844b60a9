/*
 * Follows a purchase from the request for an order, through the hand-over to the channel, to the
 * questions whether the server knows the payment. The platform here only remembers the last order,
 * which the tests compare with what was bought. Replies with s 2 stand for a server that knows
 * nothing yet; s 1, new gold or a card ends the waiting, depending on who asks. The rest deals
 * with hasty buyers and the shop's screens.
 */
#include "game/charge/charge.h"
#include "client.h"
#include "platform/payment.h"
#include "platform/platform.h"
#include "platform/server_info.h"
#include "sc/player.h"
#include "sornmvc/config.h"

using namespace game::charge;

namespace {

void buy(Client& client, Id tier, const std::string& reply) {
    // Cleared first, so that an empty id afterwards proves that no order was handed over.
    platform().lastOrder = {};
    client.wait(1);  // the last one's window is there
    session().event([&] { buyDiamond(30, 300, tier); });
    client.reply(reply);
    client.wait(0.1);
}

std::string orderWith(const std::string& flags) {
    return R"({"a":{"order":{"rorder":{"id":512,"servid":7,"payflag":")" + flags + R"("}}}})";
}

TEST(Charge, OnlyANewOrderReachesTheChannel) {
    Client client;
    buy(client, 3, orderWith(""));
    EXPECT_EQ(client.sent(), R"({"order":{"getOrderId":{"platform":")" + platform().platformType + R"("}}})");
    const auto order = platform().lastOrder;
    // The id joins the order's 512 and the server's 7. The price, the amount and the tier come
    // from the call, as the reply has none of them.
    EXPECT_EQ(std::tuple(order.id, order.money, order.diamond, order.product, order.chargeIndex),
              std::tuple("512_7", 30, 300, "300元宝", 3));
    client.play("tap 知道了");

    buy(client, 3, R"({"s":1})");
    // This reply has no order in it. The earlier 512 is still known and must not be paid a second
    // time.
    EXPECT_EQ(platform().lastOrder.id, "");
    EXPECT_TRUE(client.sees("支付未完成"));
}

TEST(Charge, AMethodThatAnOrderHasHiddenStaysHidden) {
    // One client for all the orders, because what is tested is the memory of the channel from one
    // to the next.
    Client client;
    // The places stand for third-party payment, Weixin, Alipay and the others. In 0-0-1-0-0 the 1
    // does not bring Alipay back, and the fifth place changes nothing. After the last row only the
    // first flag has returned to 1.
    const std::pair<std::string, std::string> orders[] = {
        {"1-1-1-1", "1 ---"}, {"1-1-0", "1 -A-"}, {"", "0 -A-"}, {"0-0-1-0-0", "0 WAO"}, {"1-1-1-1", "1 WAO"}};
    for (const auto& [flags, expected] : orders) {
        buy(client, 1, orderWith(flags));
        const ChannelAdapter& is = channel();
        EXPECT_EQ(is.isThirdPay + (is.isNotShowWeixinCharge ? " W" : " -") + (is.isNotShowAlipayCharge ? "A" : "-") +
                      (is.isNotShowOtherCharge ? "O" : "-"),
                  expected)
            << flags;
    }
}

TEST(Charge, APaymentIsReportedEverySecondUntilTheServerKnowsIt) {
    Client client;
    serverinfo().url = "http://127.0.0.1/game";
    int months = 0;
    Owner test;
    test.listen(proxy<ChargeProxy>().monthHd, [&] { ++months; });
    buy(client, 2, orderWith(""));
    const auto order = platform().lastOrder;
    session().event([&] { orderBack(order); });
    for (int round = 0; round < 2; ++round) {
        client.reply(R"({"s":2})");
        // Nothing after 0.3 seconds and exactly one question after 1.1, so the pause between two
        // lies in between.
        client.wait(0.3);
        EXPECT_TRUE(client.unanswered().empty());
        client.wait(0.8);
        EXPECT_EQ(client.unanswered(), Texts{R"({"order":{"orderBack":[]}})"});
    }
    EXPECT_EQ(months, 0);
    client.reply(R"({"s":1})");
    session().event([&] { orderBack2(order); });
    client.reply(R"({"s":2})");
    // orderBack2 asks once and does not repeat by itself, unlike orderBack above.
    client.wait(3);
    EXPECT_TRUE(client.unanswered().empty());
    session().event([&] { orderBack2(order); });
    client.reply(R"({"s":1})");
    EXPECT_EQ(months, 1) << "the hub would be drawn anew at each question";
    session().event([&] { orderBack2(order); });
    client.reply(R"({"u":{"user":{"user":{"cashbuy":280}}}})");
    EXPECT_EQ(months, 2) << "until then it was an earlier order that the server knew";
}

/// How often it is asked. It has no news.
int questionsIn(Client& client, int minutes) {
    int questions = 0;
    for (int left = 60 * minutes; left > 0; --left) {
        client.wait(0.5);
        // A question is answered in the pass that finds it, which then takes half a second only.
        // So the time is a little shorter than the minutes given.
        if (client.unanswered().empty()) client.wait(0.5);
        else ++questions, client.reply(R"({"s":2})");
    }
    return questions;
}

TEST(Charge, AServerThatNeverAgreesIsLeftInPeace) {
    Client client;
    serverinfo().url = "http://127.0.0.1/game";
    session().event([] { channel().awaitGold({.id = "512_7"}); });
    EXPECT_GT(questionsIn(client, 2), 60);
    // Not checked: it only leads out of the time of quick questions. After it there is one a
    // minute.
    questionsIn(client, 2);
    EXPECT_EQ(questionsIn(client, 30), 30) << "some banks are slow";
    client.wait(60);
    client.reply(R"({"u":{"user":{"user":{"cash":700}}}})");
    EXPECT_EQ(sc::user().user.cash, 700);
    // The gold has come, and with it the questions end for good.
    EXPECT_EQ(questionsIn(client, 5), 0);
}

TEST(Charge, ACardIsAwaitedUntilItHasCome) {
    Client client;
    serverinfo().url = "http://127.0.0.1/game";
    session().event([] { channel().awaitGold({.id = "512_7", .chargeIndex = 2}); });
    // For a package with a card, bought gold is no proof; only the card itself ends the waiting.
    client.reply(R"({"u":{"user":{"user":{"cashbuy":60}}}})");
    EXPECT_TRUE(channel().isBeingPaid(2)) << "it was another order that the server knew";
    client.wait(60);
    client.reply(R"({"a":{"fuli":{"mooncard":[{"id":1,"type":1}]}}})");
    EXPECT_FALSE(channel().isBeingPaid(2));
}

TEST(Charge, TwoOrdersThatAreMadeTogetherKeepTheirPrices) {
    Client client;
    // Both requests leave before any answer, and the replies name no price. The first reply
    // therefore has to belong to the first call.
    session().event([] { buyDiamond(6, 60, 1), buyDiamond(30, 300, 3); });
    for (const double price : {6, 30}) {
        client.reply(orderWith(""));
        client.wait(0.1);
        EXPECT_EQ(platform().lastOrder.money, price);
    }
    client.wait(1);
    session().event([] { buyDiamond(6, 60, 1), buyDiamond(30, 300, 3); });
    client.reply(orderWith(""));
    client.wait(0.1);
    // The second request gets no order. A price of 30 here would mean that the first order had
    // been used again.
    client.reply(R"({"s":1})");
    client.wait(0.1);
    EXPECT_EQ(platform().lastOrder.money, 6) << "an order is paid once";
}

/// The second finger is there before the channel's own window.
TEST(Charge, TwoFingersOnTwoPackagesBuyOne) {
    Client client(Client::veteran);
    const auto buyAnother = [&] {
        session().event([] { buyDiamond(30, 300, 3); });
        client.wait(0.3);
        // The price tells the two apart: 6 remains as long as the second purchase is ignored.
        return platform().lastOrder.money == 30;
    };
    session().event([] { buyDiamond(6, 60, 1); });
    client.wait(0.3);
    EXPECT_FALSE(buyAnother());
    client.wait(1);
    EXPECT_TRUE(buyAnother());
}

TEST(Charge, TheScreenFollowsThePackagesAndThePlayer) {
    Client client;
    client.show(chargeView);
    client.reply(R"({"a":{"user":{"user":{"cashbuy":999}},"order":{
        "vipexp":[{"level":0},{"level":1,"recharge":1000}],
        "rshop":[{"rmb":6},{"rmb":25,"type":2},{"rmb":28,"type":2},{"rmb":99,"type":4}]}}})");
    EXPECT_TRUE(client.sees("6元") && client.sees("999/1000"));
    // Only the ware without a type is a general one. Of the two with type 2 the later, at 28, is
    // kept, and type 4 is neither general nor the yearly one.
    EXPECT_EQ(proxy<ChargeProxy>().generalList.size(), 1u);
    EXPECT_EQ(proxy<ChargeProxy>().moonthObj->rmb, 28);
    EXPECT_FALSE(proxy<ChargeProxy>().yearObj);
}

TEST(Charge, TheReviewSetsSellGoldToo) {
    for (const char* set : {"1", "2"}) {
        SCOPED_TRACE(set);
        Client client(Client::veteran);
        config().checkSkin = set;
        client.play("do goldBuy\nsees not moneyTip\ntap 6元\ntap 知道了\ntap VIP特权\nsees 当前等级");
    }
}

}  // namespace
