/*
 * Checks what the bag knows about things and how it keeps up with the server. Replies change the
 * inventory, the gold and the recipe offers; the tests then ask BagProxy directly or read the open
 * window. Item ids and recipes come from the configuration tables, and server offers take the
 * place of table recipes for the same item.
 */
#include "game/bag/bag.h"
#include "client.h"
#include "conf/conf.h"
#include "conf/item.h"
#include "gameui/things.h"

TEST(Bag, ThingsTellWhatTheyAre) {
    Client client;
    // Takes the first row whose form is "list". Both this and pack.back() below rely on the table
    // having such a row with something in its pack.
    const auto& pack = *std::ranges::find(conf().item.rows(), "list", &row::Item::form);
    thingInfo(getSomeByKindAndId(1, pack.id));
    client.wait(0.5);
    EXPECT_EQ(client.read("txtPropEffect"), pack.name);
    EXPECT_EQ(client.read("txtEffect"), pack.explain);
    client.tap("btn");
    const auto& last = *conf().item.find(pack.pack.back().id);
    // Both windows are open now, and read joins the texts of equal name, the lower window's first.
    // Hence the two taps on closeBtn afterwards.
    EXPECT_EQ(client.read("txtPropEffect"), pack.name + ", " + last.name) << "what is in it has something to tell, too";
    EXPECT_TRUE(client.sees(last.source));
    client.tap("closeBtn");
    client.tap("closeBtn");
    thingInfo(getSomeByKindAndId(2, 1));
    client.wait(0.5);
    EXPECT_FALSE(client.sees("txtPropEffect")) << "resources have nothing to tell";
}

using namespace game::bag;

static std::vector<Id> idsOf(const std::vector<Reward>& things) {
    std::vector<Id> ids;
    for (const Reward& thing : things) ids.push_back(thing.id);
    return ids;
}

TEST(Bag, TheInventoryFollowsTheServer) {
    Client client;
    auto& bag = proxy<BagProxy>();
    client.reply(R"({"a":{"item":{"itemList":[{"id":21,"count":2},{"id":11},{"id":99999},{"id":13,"count":4},
        {"id":12,"count":0},{"id":65}]}}})");
    EXPECT_EQ(client.complaints().size(), 1u) << "the unknown item";
    // Sorted by id, whatever the order of arrival. Item 12 stays in the list though its count is
    // 0; the unknown 99999 does not.
    EXPECT_EQ(idsOf(bag.thingList()), (std::vector<Id>{11, 12, 13, 21, 65}));
    EXPECT_EQ(idsOf(bag.getHeroMedicinalPowder()), (std::vector<Id>{13, 11, 21}));
    EXPECT_EQ(bag.getPick(), 11);
    // An item that the table knows but he lacks still yields a thing, with count 0, whereas an
    // unknown id yields none.
    EXPECT_EQ(bag.getThingById(71)->count, "0");
    EXPECT_FALSE(bag.hasBagItem(71));
    EXPECT_FALSE(bag.getThingById(99999));

    bag.setPick(21);
    client.reply(R"({"a":{"item":{"itemList":[]},"user":{"user":{"cash":70}}}})");
    EXPECT_EQ(owned(21), 2) << "an empty list changes nothing";
    EXPECT_EQ(owned(gold), 70);
    client.reply(R"({"a":{"item":{"itemList":[{"id":21},{"id":13}]}}})");
    EXPECT_EQ(bag.getPick(), 21);
    // The chosen 21 is gone, so the choice falls on the first of the sorted list: 13, though 65
    // was sent before it.
    client.reply(R"({"a":{"item":{"itemList":[{"id":65},{"id":13}]}}})");
    EXPECT_EQ(bag.getPick(), 13);
}

TEST(Bag, TheDotCountsWhatCanBeMade) {
    Client client;
    std::vector<int> dots;
    client.package.command(mark, [&](int count, const std::string& path) {
        if (path == "bag/hecheng") dots.push_back(count);
    });
    client.reply(R"({"a":{"item":{"itemList":[{"id":11,"count":5},{"id":103}]}}})");
    client.reply(R"({"u":{"item":{"itemList":[{"id":11,"count":9}]}}})");
    client.reply(R"({"a":{"user":{"user":{"cash":240}}}})");
    client.reply(R"({"a":{"item":{"hecheng":[{"itemid":12,"times":0,"totonum":3,"need":[{"id":11,"count":1}]}]}}})");
    // Four replies but three marks: going from 5 to 9 of item 11 leaves the count at 1, which is
    // not reported again. The gold makes it 2, and the offer with no times left takes it back to
    // 1.
    EXPECT_EQ(dots, (std::vector{1, 2, 1})) << "gold is a material, and the server's offer replaces the table's";
    EXPECT_EQ(proxy<BagProxy>().groupList().size(), conf().group.size());
}

TEST(Bag, ANumberThatIsChosenOutlastsOtherNews) {
    Client client;
    client.reply(R"({"a":{"item":{"itemList":[{"id":11,"count":9}],
        "hecheng":[{"itemid":12,"times":9,"totonum":9,"need":[{"id":11}]}]}}})");
    client.show(groupInfoView, 12);
    // The number starts at 1, so five taps make 6.
    for (int i = 0; i < 5; ++i) client.tap("plus");
    EXPECT_EQ(client.read("count"), "6");
    client.reply(R"({"u":{"user":{"user":{"cash":5}}}})");
    EXPECT_EQ(client.read("count"), "6");
    // The later offer allows 4, so the chosen 6 is cut down to that.
    client.reply(R"({"a":{"item":{"hecheng":[{"itemid":12,"times":9,"totonum":9,"need":[{"id":11}]},
                                             {"itemid":12,"times":4,"totonum":9,"need":[{"id":11}]}]}}})");
    EXPECT_EQ(client.read("count"), "4") << "of two offers of one thing the later counts";
}
