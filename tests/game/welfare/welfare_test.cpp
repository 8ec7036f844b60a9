/*
 * Checks the welfare hub from the server's fuli data to what the player sees. Reports go in
 * through report(), the store turns them into lists, hint counts and states, and the tests read
 * these from store(), from the residence's proxy or from the screen. Later tests walk through
 * whole purchases and page links, where the store's state follows from the payment. The parser for
 * the offer's message is tested by itself, without a client.
 */
#include "sc/welfare.h"
#include "client.h"
#include "conf/vip.h"
#include "game/home/home.h"
#include "game/welfare/welfare_views.h"
#include "platform/platform.h"
#include "sc/player.h"
#include "sornmvc/config.h"
#include "walk/shell.h"

using namespace game::welfare;

namespace {

WelfareProxy& store() { return proxy<WelfareProxy>(); }
void report(Client& client, const std::string& fields) { client.reply(R"({"a":{"fuli":{)" + fields + "}}}"); }

TEST(Welfare, TheSignInShowsTheBlocksAroundToday) {
    Client client;
    // Days come in blocks of five, and the window reaches from the block before today's to the one
    // after it. Day 6 lies in 6 to 10, so 1 to 15 are listed; day 5 has no block before it and
    // gets 1 to 10.
    const Id windows[][3] = {{0, 1, 10},  {1, 1, 10},  {5, 1, 10},   {6, 1, 15},  {10, 1, 15},
                             {11, 6, 20}, {15, 6, 20}, {16, 11, 25}, {31, 26, 40}};
    for (const auto& [today, first, last] : windows) {
        store().loadQiandao(today, false);
        const auto& days = store().qiandaoList;
        EXPECT_EQ(std::pair(days.front().day, days.back().day), std::pair(first, last)) << today;
        // Today itself is not yet signed, so on day 16 the window from 11 holds 16 - 11 = 5 signed
        // days. The max covers day 0, where the difference is -1.
        EXPECT_EQ(std::ranges::count(days, true, &SignInDay::isQian), std::max<Id>(today - first, 0)) << today;
    }
    // The window for day 31 starts at 26, so index 5 is day 31, and its reward is that of entry 1
    // again.
    EXPECT_EQ(store().qiandaoList[5].rwd[1].id, conf().qiandaoReward[1].rwd[1].id) << "day 31 begins anew";
}

TEST(Welfare, TheRedDotCountsWhatTheHubItselfGives) {
    Client client;
    report(client, R"("qiandao":{"days":12,"qiandao":0})");
    EXPECT_EQ(store().isShowTip(), 2);
    // The first gift and the card are both claimable here (type 1) but add nothing to the count.
    report(client, R"("qiandao":{"days":12,"qiandao":1},"fchofuli":{"type":1},"mooncard":[{"id":1,"type":1}])");
    EXPECT_EQ(store().isShowTip(), 0);
    // Two packs are reported as claimable, yet one is counted.
    report(client, R"("vipfuli":[{"id":4,"type":1},{"id":13,"type":1}])");
    EXPECT_EQ(store().isShowTip(), 1);
}

TEST(Welfare, PacksAreSortedAfterTheScreensHaveHeardOfThem) {
    Client client;
    Id firstWhenTold = 0;
    Owner test;
    // The listener runs while the report is being taken in and still finds pack 2 in front, as the
    // server listed it. Afterwards the claimable pack 5 has moved ahead of it, so whoever reads
    // the order on this signal gets the old one.
    test.listen(store().refreshBottomList, [&] { firstWhenTold = store().getVipRedIndex(); });
    report(client, R"("vipfuli":[{"id":2,"type":2},{"id":5,"type":1}])");
    EXPECT_EQ(firstWhenTold, 2);
    EXPECT_EQ(store().getVipRedIndex(), 5);
    EXPECT_EQ(store().getFemaleVIP(), 4);
}

TEST(Welfare, TheResidenceHearsOfTheCards) {
    Client client;
    const struct {
        std::string cards;
        bool canReceive;
        Id mark;
    } cases[] = {{R"({"id":1,"type":1})", true, 0},
                 {R"({"id":1,"type":1},{"id":2,"type":2})", true, 0},
                 {R"({"id":1,"type":1},{"id":2,"type":0})", true, 0},
                 {R"({"id":1,"type":2},{"id":2,"type":1})", true, 1},
                 {R"({"id":1,"type":2},{"id":2,"type":2})", false, 2},
                 {R"({"id":1,"type":2})", false, 1}};
    // One claimable card (type 1) is enough for isReceive. The mark counts taken cards (type 2)
    // from the first on and stops at one that isn't: 1 and 2 taken give 2, but with card 1 still
    // open a taken card 2 leaves it at 0.
    for (const auto& [cards, canReceive, mark] : cases) {
        report(client, R"("mooncard":[)" + cards + "]");
        const auto& home = proxy<game::home::HomeProxy>();
        EXPECT_EQ(std::pair(home.isReceive, home.canGetType), std::pair(canReceive, mark)) << cards;
    }
}

TEST(Welfare, ACardWithoutAPriceIsNotForSale) {
    Client client;
    client.show(welfareCardView, 1);
    // No rshop has been reported, so there is no price: the button stays visible but can't be
    // tapped.
    EXPECT_TRUE(client.sees("getBt"));
    EXPECT_FALSE(client.canTap("getBt"));
}

TEST(Welfare, ACardIsNotPaidForTwice) {
    Client client;
    client.reply(R"({"a":{"order":{"rshop":[{"rmb":28,"type":2,"dc":2}]}}})");
    client.show(welfareCardView, 1);
    EXPECT_TRUE(client.canTap("购买"));
    // The charge index equals the dc of the offer above; that is how the payment is matched to the
    // card.
    session().event([] { channel().notePaid({.id = "512_7", .chargeIndex = 2}); });
    client.wait(0.1);
    EXPECT_TRUE(client.sees("付款确认中"));
    EXPECT_FALSE(client.canTap("getBt"));
    // A little over an hour. An unconfirmed payment blocks the card for a while, not for good, or
    // a lost one would make it unbuyable.
    client.wait(3700);
    EXPECT_TRUE(client.canTap("购买")) << "it has never come";
}

TEST(Welfare, TheHubOpensOnTheSignInUnlessOneOfItsPagesIsAskedFor) {
    Client client(Client::veteran);
    // Page 9 can be asked for directly and opens on the packs. Number 3 doesn't name a page of the
    // hub and falls back to the sign-in, as does the plain button.
    client.play(
        "do enterWelfare 9\nsees VIP4*礼包\nhome\ntap gBtn6\nsees 第12天\nhome\ndo enterWelfare 3\nsees 第12天");
    client.play("home\ndo getWelfare\nsees VIP8*礼包");
}

TEST(Welfare, TheGroupHasAPageWhereTheTableListsItAndTheServerAllowsIt) {
    Client client(Client::veteran);
    // The table's entry is added by hand, which isolates the server's part: the same entry is
    // still listed when status 2 hides the page below.
    store().sortList.push_back({{.id = Entry::group, .name = "加群", .img = 28, .titleImg = 39}});
    client.play("do enterWelfare 6\nsees 官方群号：100200300\nsees 喜相逢\ntap copyBtn\nhome");
    client.play("given fuli.guanqun.status 2\ndo enterWelfare 6\nsees 第12天\nsees not 加群");
}

TEST(Welfare, TheOffersMessageIsReadAsData) {
    const Runs runs = readMessage("{{'a'}, {'b', 30, {255, 0, 300}}}");
    ASSERT_EQ(runs.size(), 2u);
    // A run with just a text gets 25 points and black.
    EXPECT_EQ(std::tuple(runs[0].text, runs[0].points, runs[0].colour), std::tuple("a", 25, Colour{0, 0, 0}));
    // Colour parts are capped, 300 becoming 255.
    EXPECT_EQ(std::tuple(runs[1].text, runs[1].points, runs[1].colour), std::tuple("b", 30, Colour{255, 0, 255}));
    // Nothing, a text cut off in the middle and a call instead of a value all give no runs; a
    // message is never shown in part.
    for (const char* broken : {"", "{{'a'", "{{run()}}"}) EXPECT_TRUE(readMessage(broken).empty()) << broken;
}

TEST(Welfare, AnOfferWithoutAServantShowsTheRest) {
    Client client;
    // No servant has the id 9999, so his picture is missing while the message still appears.
    report(client, R"("wxqq":{"wx":{"msg":"{{'欢迎'}}","host":{"id":9999}}})");
    client.show(welfareWxqqView);
    EXPECT_TRUE(client.sees("欢迎"));
    EXPECT_FALSE(client.sees("roleImg"));
}

TEST(Welfare, APurchaseOpensTheCardTheFirstGiftAndAPack) {
    Client client;
    isPrinting = false;
    overrideSetting("channel", "rovkav");  // whose SDK knows all prices
    channels::playSdk();
    client.play("do reGame2\ntap 同意\ntap 进入游戏\ntap 踏入仕途");
    client.play("do openCardView 1\ntap getBt\ntap 同意\nsees 30 in leftdays");
    client.play("tap yearBt\ntap getBt\ntap 同意\nsees 365 in leftdays\nsees 领取");
    // The two cards together raise him to VIP 4, which is why pack 4 is claimable below and pack 5
    // still has to be bought.
    EXPECT_EQ(sc::user().user.vip, 4);
    for (const Id entry : {Id(Entry::firstGift), Entry::ofPack(4)}) EXPECT_EQ(store().stateOf(entry), Entry::claimable);
    EXPECT_EQ(store().stateOf(Entry::ofPack(5)), Entry::notBought);
}

}  // namespace

TEST(Welfare, MiraclesHappenAsOftenAsTheLevelAllows) {
    constexpr Id harvest = 2;
    Client client(Client::veteran);
    client.play("given jingYing.food.num 30");
    // Thirty harvests use up the thirty given above; the miracles among them must reach the
    // allowance of VIP 8 and then stop there.
    for (int i = 0; i < 30; ++i) client.play("do jyFood");
    EXPECT_EQ(findById(sc::fuli().shenji, harvest)->times, conf().vip[8].shenji);
}
