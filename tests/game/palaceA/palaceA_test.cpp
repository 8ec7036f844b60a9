/*
 * Checks a palace of several halls, whose holders are joined from two lists: entries by hall and
 * cards by player. The tests read these joins directly and through the views, then greet in a hall
 * without a holder and in one that the player holds himself.
 */
#include "game/palaceA/palaceA.h"
#include "client.h"

using namespace game;

static const char* const halls = R"({"a":{"user":{"user":{"uid":4}},"huanggong":{"infov2":{
    "list":[{"wid":1,"uid":3,"state":1,"get_time":50},{"wid":1,"uid":2,"state":1,"get_time":50},
            {"wid":1,"uid":4,"get_time":70},{"wid":1,"uid":99,"state":1},{"wid":3,"uid":2},
            {"wid":2,"uid":4,"state":1,"xuanyan":"#H<b>"}],
    "user":[{"id":2},{"id":3},{"id":4,"xuanyan":"旧话"}],
    "rank_list":[{"id":1,"uid":99,"rid":1},{"id":2,"uid":4,"rid":2,"num":8}]}}}})";

TEST(PalaceA, HoldersComeInTheirOrderAndOnlyWithACard) {
    Client client;
    client.reply(halls);
    const auto uids = [](const palaceA::Kings& kings) {
        std::vector<Id> ids;
        for (const auto& king : kings) ids.push_back(king.id);
        return ids;
    };
    // Entry 99 has no card and drops out, and 4 lacks state 1, so 2 and 3 remain, though listed
    // the other way round. The history keeps 4 and puts it first for its later get_time.
    EXPECT_EQ(uids(palaceA::getKingListWithWid(1)), (std::vector<Id>{2, 3}));
    EXPECT_EQ(uids(palaceA::getHistoryList(1)), (std::vector<Id>{4, 3, 2}));
    client.show(palaceA::palaceLocationView);
    EXPECT_EQ(client.count("biaoqian"), 2);
    client.show(palaceA::popularRankView);
    EXPECT_EQ(client.read("infoText"), "8");
}

TEST(PalaceA, AHallGreetsAndEditsWhoIsOnShow) {
    Client client;
    client.reply(halls);
    client.show(palaceA::palaceView, 3);
    client.play("tap nextBtn\nsees not editBtn\ntap qingAnBtn");
    // Hall 3 has no entry with state 1, so the greeting names the hall alone; in hall 2 it also
    // names the holder as fuid.
    EXPECT_EQ(client.sent(), R"({"huanggong":{"qingAn":{"chenghao":3}}})");
    client.reply(R"({"s":0})");
    client.tap("closeBtn");

    client.show(palaceA::palaceView, 2);
    EXPECT_TRUE(client.sees("#H<b>") && client.sees("人气：8"));
    client.tap("qingAnBtn");
    EXPECT_EQ(client.sent(), R"({"huanggong":{"qingAn":{"chenghao":2,"fuid":4}}})");
    client.reply("{}");
    client.play("tap editBtn\ntype input 新话\ntap okBtn");
    client.reply(
        R"({"a":{"huanggong":{"infov2":{"list":[{"wid":2,"uid":4,"state":1,"xuanyan":"新话"}],"user":[{"id":4}]}}}})");
    EXPECT_TRUE(client.sees("新话"));
}
