// The roads that a payment may take, once the player has entered.
#include "platform/payment.h"
#include "platform/roads.h"
#include "platform/values.h"

namespace {

const ChannelRoad roads[] = {
    {"the poll asks at the entry, from the payment on, and once more when its screen goes", "rovguv",
     [](Phone& phone) {
         // An OrderPoll alone asks once while nothing has been paid: three seconds bring a single
         // "poll".
         auto screen = std::make_unique<OrderPoll>();
         phone.wait(3);
         EXPECT_EQ(phone.heard(), Texts{"poll"});
         phone.pay();
         // make_unique builds the second OrderPoll before the assignment destroys the first, so
         // for a moment both are alive. The end of the old one must not stop the asking that the
         // new one and the payment still need.
         screen = std::make_unique<OrderPoll>();  // the next screen comes before the last has gone
         phone.wait(4.1);
         EXPECT_EQ(phone.heard(), Texts(3, "poll"));
         screen = nullptr;
         phone.wait(5);
         EXPECT_EQ(phone.heard(), Texts(3, "poll")) << "the gold may still be on its way";
         // Whatever is asked in these two minutes is thrown away by the bare heard(), which hands
         // over the events so far and starts afresh. The ten seconds after it must be silent, so
         // an order without an answer is not polled for ever at this pace.
         phone.wait(120);
         phone.heard();
         phone.wait(10);
         EXPECT_EQ(phone.heard(), Texts());
     }},
    {"once the gold has come the open screen asks no longer", "rovguv",
     [](Phone& phone) {
         const OrderPoll screen;
         phone.pay();
         phone.wait(4.1);
         // Without this entry Script falls back to its default reply, 200 with {}, which no longer
         // carries the {"s":2} of gold on its way. One more poll has to go out to learn this,
         // hence exactly one in the next ten seconds although the screen stays open.
         phone.servers->answers.erase(R"("orderBack")");
         phone.heard();
         phone.wait(10);
         EXPECT_EQ(phone.heard(), Texts{"poll"});
     }},
    {"a card that is bought in its own dialog is asked for, too", "rovguv",
     [](Phone& phone) {
         // No OrderPoll exists on this road, so both polls within 4.1 seconds come from the
         // payment itself.
         phone.pay();
         phone.wait(4.1);
         EXPECT_EQ(phone.heard(), (Texts{"poll", "poll"}));
     }},
    {"a restart ends the poll without a request", "rovbev",
     [](Phone& phone) {
         phone.pay();
         auto screen = std::make_unique<OrderPoll>();
         phone.heard();
         restart(phone);
         // The screen outlives the restart, so its destructor runs in the new session. Neither
         // that nor the five seconds after it may raise a poll, since no player has logged in
         // again.
         screen = nullptr;
         phone.wait(5);
         EXPECT_EQ(phone.heard(), Texts());
     }},
    {"so is what is paid in the browser", "appstorerovvik",
     [](Phone& phone) {
         // With this address set, pay() opens the browser in place of the SDK, which then has
         // nothing to report. The polls must come at the same pace as after a payment through the
         // SDK.
         platform().settings.rechargeUrl = "https://shop/";
         phone.pay();
         phone.wait(4.1);
         EXPECT_EQ(phone.heard(), (Texts{"poll", "poll"}));
     }},
    {"what nobody has reported is asked for again when its buyer is back", "rovguv",
     [](Phone& phone) {
         phone.pay();
         // The SDK has given no answer before the restart, so the order is still open. Nothing may
         // be asked until the buyer has logged in and entered, and then the question is "paid",
         // not "poll".
         restart(phone);
         phone.wait(3);
         EXPECT_EQ(phone.heard(), Texts());
         phone.logIn(), phone.enter();
         EXPECT_EQ(phone.heard(), Texts{"paid"});
     }},
    {"what is being paid is not sold again, until the payment fails or never comes", "miui",
     [](Phone& phone) {
         phone.pay();
         // 3 is the charge index that Phone::pay puts into its orders, so each pay() here is about
         // the same article.
         EXPECT_TRUE(channel().isBeingPaid(3));
         phone.answerLast(false);
         EXPECT_FALSE(channel().isBeingPaid(3));
         phone.pay(), phone.answerLast(true);
         // Even a reported success holds the article back only for a while: after 3590 seconds it
         // is still held, after 3610 it is free.
         phone.wait(3590);
         EXPECT_TRUE(channel().isBeingPaid(3));
         phone.wait(20);
         EXPECT_FALSE(channel().isBeingPaid(3));
     }},
    {"nor what may have been paid, for five minutes", "rovguv",
     [](Phone& phone) {
         phone.pay();
         // The limit lies between the two checks: held at 290 seconds, free at 590. The polls of
         // the first stretch are dropped by heard(), so the five counted below belong to the last
         // 300 seconds alone.
         phone.wait(290);
         EXPECT_TRUE(channel().isBeingPaid(3));
         phone.heard();
         phone.wait(300);
         EXPECT_FALSE(channel().isBeingPaid(3));
         EXPECT_EQ(phone.heard(), Texts(5, "poll")) << "its gold may still come";
         phone.pay();
         // The Phone began at 1800000000000, so this puts the clock back by 100 million seconds. A
         // payment that then seems to lie in the future must not block the article until the clock
         // has caught up.
         process().clock.pretend(1700000000000);
         EXPECT_FALSE(channel().isBeingPaid(3)) << "the phone's clock was wrong";
     }},
    {"also when the phone has ended the game meanwhile", "miui",
     [](Phone& phone) {
         phone.pay();
         const auto comeBack = [&] {
             // A new RecordAdapter knows nothing of the payment, as after a fresh start of the
             // program. What is found after comeBack() must therefore have been kept elsewhere.
             platform().adapter = std::make_unique<channels::RecordAdapter>(phone.record());
             restart(phone);
             phone.logIn(), phone.heard(), phone.enter();
         };
         comeBack();
         EXPECT_TRUE(channel().isBeingPaid(3));
         EXPECT_EQ(phone.heard(), Texts{"paid"}) << "its gold may have come";
         // Two hours is longer than an article is held back, yet the order is still asked for:
         // "paid" at the entry, then two polls in 130 seconds.
         phone.wait(7200);
         comeBack();
         phone.wait(130);
         EXPECT_EQ(phone.heard(), (Texts{"paid", "poll", "poll"})) << "some banks are slow";
     }},
    {"a bank may have the money of a payment that has failed", "miui",
     [](Phone& phone) {
         phone.pay(), phone.answerLast(false);
         phone.heard();
         // After a refusal the polls are rare: two in 121 seconds, where an unanswered payment on
         // another road brings two in 4.1. After the restart the entry itself asks nothing, so the
         // list holds one "poll" and no "paid".
         phone.wait(121);
         EXPECT_EQ(phone.heard(), (Texts{"poll", "poll"}));
         restart(phone);
         phone.logIn(), phone.heard(), phone.enter();
         phone.wait(61);
         EXPECT_EQ(phone.heard(), Texts{"poll"}) << "no hurry, most have changed their minds";
     }},
    {"however many orders are open, one question tells of all", "miui",
     [](Phone& phone) {
         for (const char* order : {"1_7", "2_7", "3_7"}) {
             phone.act([=] { platform().pay({.id = order, .buyer = 7001}); });
             phone.answerLast(true);
         }
         phone.wait(10);
         // This counts requests at the scripted server for all three orders together. Polling each
         // order on its own would multiply them.
         EXPECT_LE(phone.sent(R"("orderBack")").size(), 11U);
         restart(phone);
         phone.logIn(), phone.heard(), phone.enter();
         EXPECT_EQ(phone.heard(), Texts{"paid"});
     }},
    {"a late answer leaves the sign of the next payment alone", "miui",
     [](Phone& phone) {
         phone.pay();
         phone.wait(61);
         // Two analytics calls follow the payment, so the payment is third from the end. Its
         // callback is copied now because the next pay() adds further calls behind it.
         const NativeCallback first = callbackIn(phone.native->calls.end()[-3]);
         phone.pay();
         // The first payment fails only after the second has begun. The waiting sign now belongs
         // to the second and must stay until that one is answered.
         first({textValue("failed")});
         EXPECT_TRUE(phone.isWaiting());
         phone.answerLast(true);
         EXPECT_FALSE(phone.isWaiting());
     }},
    {"a price has its place; an unknown one calls nothing; a tip needs a text", "rovkav",
     [](Phone& phone) {
         phone.heard();
         phone.pay(7);
         EXPECT_EQ(phone.count("pay"), 0);
         phone.pay(28);
         // 7 is the place of the price 28 in its list, and 2800 is that price times a hundred. "@"
         // is how written() shows the callback.
         EXPECT_TRUE(written(phone.native->calls.end()[-3]).starts_with("pay(@ #7 #2800 "));
         phone.answer("pay", {textValue("no")});
         // The events were not emptied after pay(7), so the single tip also shows that the unknown
         // price raised none.
         EXPECT_EQ(phone.heard(), Texts{"tip:支付未完成"});
     }},
    {"only one word is a failure", "rovnil",
     [](Phone& phone) {
         phone.pay();
         // Both words go to the same call, since answer() looks up the latest "pay". Only "failed"
         // brings the tip; "cancel" passes in silence.
         for (const char* word : {"cancel", "failed"}) phone.answer("pay", {textValue(word)});
         EXPECT_EQ(phone.heard(), Texts{"tip:支付未完成"});
     }},
    {"a name is cut between characters, and the analytics hear of the order", "appstorerovbal",
     [](Phone& phone) {
         phone.native->calls.clear();
         // In UTF-8 the name has 3 + 3 + 1 = 7 bytes. The end of it is kept, 宝x with 4 bytes, and
         // no character is split.
         phone.act([] { platform().pay({"order", 6, 60, "元宝x", 9}); });
         const std::string pay = written(phone.native->calls.at(0));
         EXPECT_TRUE(has(pay, " productName=宝x ") && !has(pay, "productId")) << pay;
         EXPECT_EQ(written(phone.native->calls.at(1)), "adReyunFunc(adType=startPay param1=order param2=6)");
         EXPECT_EQ(lastCall(phone),
                   "gameReyunFunc(gameType=startPay param1=order param2=6 param3=60 param4=元宝x "
                   "param5=1 param6=预留参数)");
     }},
    {"only an address of the web replaces the SDK's payment", "appstorerovvik",
     [](Phone& phone) {
         // The first address goes to the browser, the second is refused with one complaint and the
         // SDK is called after all, hence one "pay" for two payments.
         for (const char* address : {"https://shop/", "file:///shop"})
             platform().settings.rechargeUrl = address, phone.pay();
         EXPECT_EQ(process().system.browsed(), "https://shop/");
         EXPECT_EQ(phone.count("pay"), 1);
         // The complaint has to be fetched here, because the destructor of Phone fails the test if
         // one is left.
         EXPECT_EQ(phone.complaints().size(), 1U);
     }},

    {"the choice offers what the record has; a result address is fetched first", "yingyb",
     [](Phone& phone) {
         phone.pay();
         phone.answer("pay", {textValue("success|http://result")});
         EXPECT_EQ(phone.heard(), Texts());
         phone.wait(0.1);
         EXPECT_EQ(phone.heard(), (Texts{"tip:支付成功", "paid"}));
         channel().isThirdPay = "1";
         phone.pay();
         EXPECT_TRUE(channel().isNotShowWeixinCharge && !phone.waysToPay.at(1) && !channel().isNotShowOtherCharge);
         phone.act(phone.waysToPay[0]);
         EXPECT_EQ(lastCall(phone), "alipay(@ order_189_7001 #6 #60 game-product #1)");
     }},
    {"a result that can't be had is asked for again, and at last he is told", "yingyb",
     [](Phone& phone) {
         auto& answers = phone.servers->answers;
         for (const bool comesBack : {true, false}) {
             // An empty HttpAnswer stands for a fetch that failed, unlike a missing entry, which
             // would be answered with 200.
             answers["http://result"] = {};
             phone.pay();
             phone.answer("pay", {textValue("success|http://result")});
             phone.wait(15);
             EXPECT_EQ(phone.heard(), Texts{"paid"}) << "the server may know more";
             if (comesBack) answers["http://result"] = {200, "{}"};
             phone.wait(120);
             Texts heard = phone.heard();
             // How many polls fall into the two minutes is of no matter here, so only the other
             // events are compared.
             std::erase(heard, "poll");
             EXPECT_EQ(heard, comesBack ? (Texts{"tip:支付成功", "paid"}) : Texts());
             EXPECT_EQ(proxy<PopupProxy>().popupMessage, comesBack ? "" : lang("charge.unconfirmed"));
         }
     }},
    {"without a notify address there is no call", "appstorerovmud",
     [](Phone& phone) {
         channel().isThirdPay = "1";
         for (const char* edition : {"17", "16"}) {
             platform().settings.appPayState = edition;
             phone.pay(), phone.heard();
             phone.act(phone.waysToPay.at(1));
             EXPECT_EQ(phone.heard(), edition[1] == '7' ? Texts{"tip:充值失败"} : Texts());
         }
         EXPECT_EQ(phone.count("mhtPay"), 1);
         EXPECT_TRUE(has(lastCall(phone), "url=http://weixin/16"));
     }},
    {"a prepayment is checked", "rovgom",
     [](Phone& phone) {
         // A zero sent as text with empty data, data that is null, a page that is not JSON, and no
         // reply at all: none of them may lead to a "pay" call.
         const engine::HttpAnswer answers[] = {
             {200, R"({"errorCode":"0","data":{}})"}, {200, R"({"errorCode":0,"data":null})"}, {200, "<html>"}, {}};
         for (const auto& answer : answers) {
             phone.servers->answers["&package_name="] = answer;
             phone.act([] { platform().pay({"order", 6, 60, "a b"}); });
             EXPECT_TRUE(phone.isWaiting());
             phone.wait(0.1);
         }
         // The blank in "a b" is encoded as %20, while the server name "my server" of the scenario
         // loses its blank.
         EXPECT_EQ(phone.sent("biaoshi").at(0),
                   "http://back?orderid=order&productname=a%20b&money=6&openid=num1&serverid=7"
                   "&servername=myserver&uid=7001&rolename=name&package_name=id&biaoshi=1");
         // Four replies give three tips, so one of them ends the waiting without a text.
         EXPECT_EQ(phone.heard(), Texts(3, "tip:支付未完成"));
         EXPECT_TRUE(phone.count("pay") == 0 && !phone.isWaiting());
     }},
};

TEST(Payments, TakeEveryRoad) {
    for (const ChannelRoad& road : roads) road.go([](Phone& phone) { phone.play(); });
}

}  // namespace
