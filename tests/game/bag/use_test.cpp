/*
 * Follows an item from the wish to use it to the request that leaves, or to the tip, question or
 * window that comes instead. The helpers own, entry and useOf write the inventory reply and the
 * expected request. Most tests call use or show a view, tap its buttons and compare client.sent()
 * with the exact text. The remaining ones cover recipes, titles, the plainer bag of a checkSkin
 * and the question before spending.
 */
#include "client.h"
#include "game/bag/bag.h"
#include "game/child/child.h"
#include "game/guide/guide.h"
#include "game/package/package.h"
#include "game/union/union.h"
#include "sornmvc/config.h"

using namespace game::bag;

// Replaces the whole inventory: what is not among the items is gone afterwards. It takes at least
// one entry, as the bag ignores an empty list.
static void own(Client& client, const std::string& items) {
    client.reply(R"({"a":{"item":{"itemList":[)" + items + "]}}}");
}
static std::string entry(Id item, Id count) {
    return R"({"id":)" + toText(item) + R"(,"count":)" + toText(count) + "}";
}
// The text is compared as a whole, so count has to stand before id as in the real request.
static std::string useOf(Id item, Id count) {
    return R"({"item":{"useitem":{"count":)" + toText(count) + R"(,"id":)" + toText(item) + "}}}";
}

TEST(Bag, AnItemIsUsedAtOnceOrAsksHowMany) {
    // Item 6 is used at once up to 4 pieces and asks from 5 on, while 3005 goes at once even with
    // 7. Items 106 and 107 skip the question just during a race that suits them and ends within
    // 7200 seconds: 7200 still counts, 7201 does not, and race 253 does nothing for 107.
    const struct {
        Id item, count, race = 0, endsIn = 0;
        bool asks;
    } cases[] = {{6, 4, 0, 0, false},        {6, 5, 0, 0, true},          {3005, 7, 0, 0, false},
                 {805, 6, 0, 0, true},       {106, 10, 312, 3600, false}, {106, 10, 312, 7200, false},
                 {106, 10, 312, 7201, true}, {106, 10, 312, 0, true},     {107, 10, 253, 3600, true},
                 {107, 10, 258, 3600, false}};
    for (const auto& [item, count, race, endsIn, asks] : cases) {
        SCOPED_TRACE(toText(item) + " in race " + toText(race) + " that ends in " + toText(endsIn));
        Client client;
        own(client, entry(item, count));
        // endsIn goes into eTime as it stands, without adding the clock, so it counts from second
        // 0 of the plain client's server time.
        client.reply(R"({"a":{"derail":{"list":{"switch":"isLimitPro:1"}},"huodonglist":{"all":[{"type":3,"id":)" +
                     toText(race) + R"(,"eTime":)" + toText(endsIn) + "}]}}}");
        use(item);
        // Without a question a single piece is used, however many he has.
        EXPECT_EQ(client.sent(), asks ? "" : useOf(item, 1));
        client.wait(0.5);
        EXPECT_EQ(client.sees("Slider"), asks);
    }
}

TEST(Bag, CardsAndDressesHaveTheirOwnWays) {
    Client client;
    // The hooks append what they hear, so one string shows both what happened and in which order.
    std::string heard;
    client.package.onShow(game::child::reNameView.key, [&] { heard += "name "; });
    client.package.command(
        game::guide::openReSetImage,
        [&](Id) {
            heard += "face ";
            return Flow::stop;
        },
        -1);
    client.package.command(tip, [&](const std::string& text) { heard += text; });
    client.package.command(
        game::union_::modifyUnionName,
        [&](const std::string& name, Id) {
            // Assigns where the others append: a name that got through would wipe out the rest and
            // fail the comparison with the tip.
            heard = name;
            return Flow::stop;
        },
        -1);
    own(client, entry(115, 9) + "," + entry(116, 9) + "," + entry(140, 9) + "," + entry(805, 3) + "," + entry(71, 9));
    // Just 116 is heard. Item 140 needs a union, and neither 71 nor the id 0 sets off anything
    // that the hooks hear.
    for (const Id item : {116, 140, 71, 0}) use(item);
    EXPECT_EQ(heard, "face ") << "without a union its card does nothing";
    client.reply(R"({"a":{"club":{"memberInfo":{"cid":5,"post":2}}}})");
    use(140);
    // With post 2 he is in a union but may not rename it, so he gets a tip. exchange empties the
    // string for the next part.
    EXPECT_EQ(std::exchange(heard, ""), "face " + lang("mengzhu.rename"));
    EXPECT_EQ(client.sent(), "");

    use(805);
    // Changes the post alone; the cid of the earlier reply stays, so he is in the same union and
    // may now rename it.
    client.reply(R"({"u":{"club":{"memberInfo":{"post":1}}}})");
    EXPECT_EQ(std::exchange(heard, ""), lang("bag.skinuse"));
    use(140);
    client.wait(0.5);
    // Nothing has been typed, so the length check has to stop the name before modifyUnionName.
    client.tap("okBtn");
    EXPECT_EQ(heard, lang("union.length"));
    use(115);
    EXPECT_TRUE(heard.starts_with(lang("union.length") + "name "));
}

TEST(Bag, APickerSpendsOnlyItsOwnItem) {
    Client client;
    own(client, entry(11, 3) + "," + entry(21, 1));
    // For item 21 the e2 value decides: hero 1 with 7 stands before hero 2 with 3, whose e1 of 50
    // does not matter. Hero 3 is left out through banish.
    client.reply(R"({"a":{"hero":{"heroList":[{"id":1,"aep":{"e2":7}},{"id":2,"aep":{"e1":50,"e2":3}},
        {"id":3,"banish":1,"aep":{"e1":99}}]}}})");
    use(21);
    client.wait(0.5);
    EXPECT_EQ(client.read("name"), "周小算, 石敢言") << "the strongest first, nobody in exile";
    EXPECT_TRUE(client.sees("智力：7"));
    client.tap("btn1");
    EXPECT_EQ(client.sent(), R"({"item":{"useforhero":{"count":1,"heroid":1,"id":21}}})");
    // Item 21 is used up while three of item 11 remain. The bag's own choice would move on to 11,
    // but this window must not spend that in its place.
    own(client, entry(11, 3));
    EXPECT_FALSE(client.canTap("btn1")) << "none is left";
}

TEST(Bag, WivesStandByWhatTheGiftRaises) {
    Client client;
    client.reply(R"({"a":{"wife":{"wifeList":[{"id":1,"love":5,"flower":90},{"id":2,"love":8,"flower":30},
        {"id":3,"love":99,"banish":1}]}}})");
    // Item 91 sorts by love, where 8 stands before 5, and item 93 by flower, where 90 stands
    // before 30. The banished third is missing in both, despite her love of 99.
    for (const auto& [item, names] : {std::pair(91, "顾盼儿, 沈清和"), {93, "沈清和, 顾盼儿"}}) {
        client.show(useForWifeView, item);
        EXPECT_EQ(client.read("name"), names);
        // Were the view still open, read would find its names in the next round too.
        useForWifeView.hide();
    }
}

TEST(Bag, ARecipeIsMadeAsOftenAsMaterialsAndOfferAllow) {
    const struct {
        const char* offer;
        Id owned;
        // Without an offer the table asks for 5 of item 11 each, so 15 make 3 and 4 make none.
        // With an offer the smaller limit holds: 5 pieces at 1 each would make 5, but times 2
        // allows 2. A need of 0 must not be divided by, and leaves the 4 times as the limit.
        const char *count, *most, *tip;
    } cases[] = {{"", 15, "1", "/3", ""},
                 {"", 4, "0", "/0", "hecheng.tip"},
                 {R"({"itemid":12,"times":2,"totonum":10,"need":[{"id":11,"count":1}]})", 5, "1", "/2", ""},
                 {R"({"itemid":12,"times":0,"totonum":10,"need":[{"id":11,"count":1}]})", 5, "0", "/0", "hecheng.tip2"},
                 {R"({"itemid":12,"times":4,"need":[{"id":11,"count":0}]})", 0, "1", "/4", ""}};
    for (const auto& [offer, has, count, most, why] : cases) {
        SCOPED_TRACE(offer + toText(has));
        Client client;
        own(client, entry(11, has));
        client.reply(R"({"a":{"item":{"hecheng":[)" + std::string(offer) + "]}}}");
        client.show(groupInfoView, 12);
        EXPECT_EQ(client.read("count") + client.read("most"), std::string(count) + most);
        client.tap("make");
        // An empty tip means that the recipe can be made; otherwise the tip is shown and no
        // request may leave.
        EXPECT_EQ(client.sent(), *why ? "" : R"({"item":{"hecheng":{"count":1,"id":12}}})");
        if (*why) EXPECT_TRUE(client.sees(lang(why)));
    }
}

TEST(Bag, ARecipeStaysItselfWhenTheListChanges) {
    Client client;
    own(client, entry(11, 5));
    client.show(groupInfoView, 12);
    // The new offer concerns 55, and the open window must go on with 12.
    client.reply(R"({"a":{"item":{"hecheng":[{"itemid":55,"times":1}]}}})");
    // Five of item 11 make one piece, so minus leads from 1 to 0, where make gives a tip, and plus
    // leads back to 1.
    client.tap("minus");
    client.tap("make");
    EXPECT_TRUE(client.sees(lang("hecheng.tip1")));
    client.tap("plus");
    client.tap("make");
    EXPECT_EQ(client.sent(), R"({"item":{"hecheng":{"count":1,"id":12}}})");
}

TEST(Bag, ANewTitleIsReportedOnce) {
    Client client;
    int reports = 0;
    client.package.command(upChinfo, [&](Id) { ++reports; });
    client.reply(R"({"a":{"chenghao":{"chInfo":{"setid":77,"list":[{"chid":5,"endT":90},{"chid":77}]}}}})");
    client.show(bagView, titlePage);
    EXPECT_TRUE(client.sees("imgRed"));
    EXPECT_FALSE(client.sees("btnUse")) << "the first title is not his";
    // The empty replies say nothing about titles, so it is the client that has to remember that
    // the first tap reported this one.
    for (int i = 0; i < 2; ++i) {
        client.tap("item905");
        client.reply("{}");
    }
    EXPECT_EQ(reports, 1);
    EXPECT_FALSE(client.sees("imgRed"));
    client.tap("btnUse");
    EXPECT_EQ(client.sent(), R"({"chenghao":{"setChengHao":{"chid":5}}})");
    client.reply(R"({"u":{"chenghao":{"chInfo":{"setid":5}}}})");
    EXPECT_TRUE(reloadView.isShown());
}

TEST(Bag, AReviewSeesAPlainerOne) {
    const struct {
        const char* skin;
        bool hasRecipes, hasSkins, givesToWives;
    } cases[] = {
        {"0", true, true, true}, {"1", true, false, false}, {"2", false, false, false}, {"3", false, false, false}};
    for (const auto& [skin, hasRecipes, hasSkins, givesToWives] : cases) {
        SCOPED_TRACE(skin);
        Client client;
        config().checkSkin = skin;
        // An empty bag has no btnUse whatever the skin. With a gift for wives in it, a missing
        // button is due to the skin.
        own(client, entry(91, 1));
        // Dresses are switched on, which leaves checkSkin to decide about gDress.
        client.reply(R"({"a":{"derail":{"list":{"switch":"dress:1"}}}})");
        game::package::showBagView(0);
        EXPECT_EQ(client.sees("gMaterial"), hasRecipes);
        EXPECT_EQ(client.sees("gDress"), hasSkins);
        EXPECT_EQ(client.sees("btnUse"), givesToWives);
    }
}

TEST(Bag, WhoAgreesToUseWhatHeLacksIsLedToTheShopIfItSellsThat) {
    constexpr Id vitalityPill = 73, soldOnlyByEvents = 119;
    const std::tuple<Id, int, bool> cases[] = {
        {vitalityPill, 0, true}, {vitalityPill, 1, false}, {soldOnlyByEvents, 0, false}};
    for (const auto& [item, count, leadsThere] : cases) {
        Client client;
        client.reply(R"({"a":{"item":{"itemList":[{"id":)" + toText(item) + R"(,"count":)" + toText(count) + "}]}}}");
        int agreed = 0;
        thingSure(item, "<1>?", always(1), [&] { ++agreed; });
        client.wait(0.5);
        client.tap("确定");
        // The agreement is passed on even when he lacks the item; the request for the shop list
        // comes on top of it.
        EXPECT_EQ(agreed, 1);
        EXPECT_EQ(client.unanswered(), leadsThere ? Texts{R"({"shop":{"shoplist":[]}})"} : Texts());
    }
}

TEST(Bag, SpendingIsAskedAbout) {
    Client client;
    int agreed = 0;
    // Goes first and must open no dialog, so the one 确定 to tap belongs to the gold and agreed ends
    // at 1.
    thingSure(99999, "<1>?", always(1), [&] { ++agreed; });
    thingSure(gold, "<1>?", always(30), [&] { ++agreed; });
    client.wait(0.5);
    client.tap("确定");
    client.wait(0.5);
    EXPECT_EQ(agreed, 1);
    EXPECT_FALSE(client.sees("确定")) << "nobody asks about an unknown item";
}

TEST(Bag, AnEmptyOneSaysSo) {
    Client client;
    client.show(bagView, 0);
    EXPECT_TRUE(client.sees("empty"));
    EXPECT_FALSE(client.sees("btnUse"));
    // The window stays open and has to take in the new item by itself.
    own(client, entry(6, 1));
    EXPECT_FALSE(client.sees("empty"));
    EXPECT_TRUE(client.sees("btnUse"));
}
