/*
 * Checks which activity icons the home screen offers, in what order and with which pictures.
 * Server replies fill the list of activities and, in some cases, a switch that holds an order.
 * getActivityInfo then splits the icons into shown and hidden ones, while getUnorderedIcons gives
 * the list that works without an order.
 */
#include "game/home/activity_icons.h"
#include "client.h"
#include "game/home/home.h"
#include "game/welfare/welfare.h"
#include "gameui/switches.h"
#include "sornmvc/format.h"

using namespace game;

// Writes a list as one line, so that a single comparison covers order, grouping and news: "22222!
// gift shop" is a group with news, then the gift, then the shop.
static std::string names(const std::vector<home::ActivityIcon>& icons) {
    std::string all;
    for (const auto& icon : icons) {
        const std::string name = icon.isShop() ? "shop" : icon.isFirstPay ? "gift" : toText(icon.pindex);
        all += (all.empty() ? "" : " ") + name + (icon.news || icon.outNews ? "!" : "");
    }
    return all;
}

TEST(ActivityIcons, ShareAndComeInTheServersOrder) {
    struct Case {
        const char *what, *order, *events, *shown;
    };
    // In an order, 0 places the shop and 1 the gift; whichever is not listed follows at the end.
    // Activities 201 and 202 share the one icon 22222, and news on either marks it. A pindex from
    // the server replaces the usual one, so 283 appears as 5 while 280 appears as 2800. In the
    // last row 300 belongs to the group 99999, which is named at both ends of the order, and the
    // later place decides.
    const Case cases[] = {
        {"nothing is open", "{0,1}", "", "shop gift"},
        {"one icon for a group", "{22222,1}", R"({"id":201,"type":2},{"id":202,"type":2,"news":1})",
         "22222! gift shop"},
        {"two types across servers", "{99999}", R"({"id":313,"type":22},{"id":300,"type":9})", "99999 shop gift"},
        {"festivals stand alone", "{283,280}", R"({"id":280,"type":7},{"id":283,"type":7,"pindex":5})",
         "5 2800 shop gift"},
        {"unions show their own", "{1,0}", R"({"id":500,"type":44})", "gift shop"},
        {"the last place counts", "{300,1,0,99999}", R"({"id":300,"type":9})", "gift shop 99999"}};
    for (const auto& [what, order, events, shown] : cases) {
        Client client;
        client.reply(R"({"a":{"derail":{"list":{"switch":"activityManage:)" + std::string(order) +
                     R"("}},"huodonglist":{"all":[)" + events + "]}}}");
        EXPECT_EQ(names(home::getActivityInfo().shown), shown) << what;
    }
}

TEST(ActivityIcons, OnlyTwelveAreShownAtOnce) {
    Client client;
    std::string events;
    // Eleven festivals with the shop and the gift make thirteen icons for twelve places, so the
    // last one, 611, is hidden and its news has to be reported separately.
    for (int id = 601; id <= 611; ++id)
        events += (events.empty() ? "" : ",") + ("{\"type\":7,\"news\":1,\"id\":" + toText(id) + "}");
    client.reply(R"({"a":{"huodonglist":{"all":[)" + events + "]}}}");
    // This state gives the gift its news mark, hence "gift!" below.
    home::setFirstPay(home::HomeProxy::paid);
    const auto icons = home::getActivityInfo();
    EXPECT_EQ(names(icons.shown).substr(0, 10), "shop gift!");
    EXPECT_EQ(names(icons.hidden), "611!");
    EXPECT_TRUE(icons.hasHiddenNews());
}

TEST(ActivityIcons, WithoutAnOrderTheyHaveTheOlderPictures) {
    // Each activity is written as caption/picture, and the two may differ, as in 20/21 for id 285.
    // The gift stands before the shop here, and activities can come before, between or after them.
    // An id that type 7 does not know, such as 999, gets 0/0.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"id":285,"type":10})", "20/21 gift shop"},
        {R"({"id":900,"type":90})", "90/90 gift shop"},
        {R"({"id":280,"type":7},{"id":999,"type":7})", "11/12 0/0 gift shop"},
        {R"({"id":313,"type":22},{"id":300,"type":9})", "19/20 gift shop"},
        {R"({"id":297,"type":18,"pindex":2972},{"id":336,"type":24})", "32_2/32 42/38 gift shop"},
        {R"({"id":342,"type":38,"link":"0"},{"id":346,"type":41})", "50/50 346/346 gift shop"},
        {R"({"id":335,"type":30},{"id":260,"type":4},{"id":445,"type":44,"pindex":445})", "gift 4/4 shop 41/41"}};
    for (const auto& [events, shown] : cases) {
        Client client;
        client.reply(R"({"a":{"huodonglist":{"all":[)" + std::string(events) + "]}}}");
        Texts seen;
        for (const auto& icon : home::getUnorderedIcons()) {
            if (icon.isShop()) seen.emplace_back("shop");
            else seen.push_back(icon.isFirstPay ? "gift" : icon.caption + "/" + icon.picture);
        }
        EXPECT_EQ(joined(seen, " "), shown) << events;
    }
}

TEST(ActivityIcons, TheOfferForFollowersMayEndWithItsServant) {
    Client client;
    const auto isOffered = [](const std::string& switches) {
        proxy<GobalSwitchProxy>().setSettings(switches);
        return std::ranges::any_of(home::getUnorderedIcons(), &home::ActivityIcon::isSocial);
    };
    EXPECT_FALSE(isOffered("wxqq:2"));
    EXPECT_TRUE(isOffered("wxqq:1;missing:1"));
    // Called for its effect only: afterwards "missing:1" withdraws the offer, while "wxqq:1" alone
    // still shows it.
    welfare::isGetGuanqun();
    EXPECT_FALSE(isOffered("wxqq:1;missing:1"));
    EXPECT_TRUE(isOffered("wxqq:1"));
}
