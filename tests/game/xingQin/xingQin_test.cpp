/*
 * Checks the visits on which children are sent to other players: who is offered for going and
 * receiving, when the menu allows it, and how a return or a recall is shown. The first test reads
 * the proxy's lists after hand-written replies, the others walk through the views with a veteran.
 */
#include "game/xingQin/xingQin.h"
#include "tests/client.h"

using namespace game;

// Serves children and wives alike; a record just needs an id.
template <class Records> static std::vector<Id> idsOf(const Records& records) {
    std::vector<Id> ids;
    for (const auto& record : records) ids.push_back(record.id);
    return ids;
}

TEST(XingQin, WhoMayGoAndWhoMayReceive) {
    Client client;
    client.reply(R"({"a":{"son":{"sonList":[{"id":1,"name":"a","talent":5},{"id":2,"name":"b","talent":1,"ep":{"e1":9}},
        {"id":3,"name":"c","talent":2},{"id":4,"talent":1},{"id":5,"name":"e","isxingqin":1},{"id":6,"name":"f"},
        {"id":7,"name":"g","talent":1}]},
        "wife":{"wifeList":[{"id":1,"love":5},{"id":2,"love":9},{"id":3,"banish":1},{"id":4,"love":7}]},
        "xingqin":{"xingqinlist":[{"sid":1},{"sid":6,"is_xingqin":1}],"wifelist":[{"wid":4}]}}})");
    const auto& visits = proxy<xingQin::XinQinProxy>();
    // Talent decides, then attributes, so 2 with e1 9 goes before 7. Child 1 has the highest
    // talent but is already in xingqinlist and comes last. 4 has no name, and 5 and 6 are marked
    // as visiting, so they are left out.
    EXPECT_EQ(idsOf(visits.getChildXingQinList()), (std::vector<Id>{3, 2, 7, 1}));
    // The highest love comes first. Wife 3 is banished, and 4 is missing until the next reply
    // empties wifelist.
    EXPECT_EQ(idsOf(visits.getWifeXingQinList()), (std::vector<Id>{2, 1}));
    client.reply(R"({"a":{"xingqin":{"wifelist":[]}}})");
    EXPECT_EQ(idsOf(visits.getWifeXingQinList()), (std::vector<Id>{2, 4, 1}));
}

TEST(XingQin, TheMenuSendsAChildOnlyAfterTenMarriages) {
    Client client(Client::veteran);
    int visited = 0;
    const auto open = [&](Id marriages) {
        session().event([&] { xingQin::showHudongView({7, marriages, [&] { ++visited; }}); });
    };
    open(9);
    // With 9 marriages the child is refused, but the menu stays usable and the plain visit still
    // runs its callback.
    client.play("tap 省亲\nsees 双方已联姻子嗣未达10位\ntap 拜访");
    EXPECT_EQ(visited, 1);
    open(10);
    client.play("tap 省亲");
    EXPECT_TRUE(xingQin::childListView.isShown());
}

TEST(XingQin, ReturnsAreShownFromTheLastToTheFirst) {
    Client client(Client::veteran);
    // Four returns are listed and two are shown: 22 first, then 11. The unknown child 99 and the
    // one with is_win are passed over, otherwise one tap would not lead from 22 to 11.
    client.play(
        R"(answer xingqin.xingqinsuc {"a":{"xingqin":{"successlist":[{"sid":1,"wid":1,"e1":11},{"sid":99},{"sid":2,"is_win":1},{"sid":5,"wid":2,"e1":22}]}}}
do sendXQCGlist
sees +22
tap 点击任意位置继续
sees +11
tap 点击任意位置继续)");
    EXPECT_FALSE(xingQin::xinQinSuccessView.isShown());
}

TEST(XingQin, NobodyIsAskedToRecallAChildThatHasComeHome) {
    Client client(Client::veteran);
    client.play("tap friendBtn\ntap visit near 柳长风\ntap 省亲\ntap 省亲 in listView\ntap 确定\ntap closeBtn");
    // The question is left open for three minutes, in which the child returns; it has to close by
    // itself, as there is nobody left to recall.
    client.play("tap 召回子嗣\ntap 召回 in listView\nsees 是否召回子嗣*\nskip 3m\nsees not 是否召回子嗣*");
}
