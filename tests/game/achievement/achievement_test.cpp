/*
 * Feeds the client with lists of achievements and checks the dot, the texts of the views and the
 * requests sent by taps. Three of the tests make up the server's replies as JSON; the last one
 * asks the game itself and passes its answer on to the client.
 */
#include "game/achievement/achievement.h"
#include "client.h"
#include "game/marks/marks.h"
#include "platform/server_info.h"
#include "sornmvc/config.h"

using namespace game::achievement;

static int dot() { return proxy<game::marks::MarkProxy>().getVal("achievementTip"); }

TEST(Achievement, TheNearestRewardComesFirst) {
    Client client;
    // Only id 2 raises the dot: 7 are counted where its second stage needs 3, and the progress
    // shown stops at (3/3). The unknown id 99, the negative rwd and the missing num must neither
    // count nor disturb the list.
    client.reply(R"({"a":{"chengjiu":{"cjlist":[{"id":1,"num":999,"rwd":30},{"id":2,"num":7,"rwd":1},
        {"id":3,"num":3000},{"id":5,"num":4},{"id":10,"rwd":1},{"id":99,"num":1},{"id":4,"rwd":-5}]}}})");
    EXPECT_EQ(dot(), 1);
    EXPECT_EQ(proxy<AchievementProxy>().inOrder().back().id, 1) << "it is finished";
    client.show(achievementView);
    EXPECT_TRUE(client.read("Text_3").starts_with("官品等级, 累计势力, 关卡胜利次数, 丝路胜利次数"));
    EXPECT_TRUE(client.read("Text_3_0").starts_with("(3/3), (3000/5000)"));
    client.tap("getBt");
    EXPECT_EQ(client.sent(), R"({"chengjiu":{"rwd":{"id":2}}})");
    // This reply brings one entry and leaves the others: id 3 is still known and moves to the top,
    // as one is too few for the next stage of id 2.
    client.reply(R"({"u":{"chengjiu":{"cjlist":[{"id":2,"num":1,"rwd":2}]}}})");
    EXPECT_EQ(dot(), 0);
    EXPECT_TRUE(client.read("Text_3").starts_with("累计势力"));
}

TEST(Achievement, StagesKeepTheirOrderWhileTheyAreShown) {
    Client client;
    client.reply(R"({"a":{"chengjiu":{"cjlist":[{"id":1,"num":2,"rwd":1}]}}})");
    client.show(achieveDetailView, 1);
    EXPECT_TRUE(client.read("rewardLab").starts_with("奖励：元宝+10、")) << "twice what the table says";
    EXPECT_EQ(client.count("Image_79_0"), 1);
    EXPECT_FALSE(client.sees("Image_80")) << "the claimed one stands at the end";
    // The second stage is claimed while the view is open, and keeps its place at the top.
    client.reply(R"({"u":{"chengjiu":{"cjlist":[{"id":1,"rwd":2}]}}})");
    client.wait(0.5);
    EXPECT_TRUE(client.read("Text_55").starts_with("2.累计登录天数"));
    EXPECT_EQ(client.count("Image_80"), 1);
    EXPECT_EQ(client.count("Image_79"), 1);
}

TEST(Achievement, AReviewSeesPlainLines) {
    Client client;
    // This is set before the view is shown, whose lines then have the node progress.
    config().checkSkin = "2";
    client.reply(R"({"a":{"chengjiu":{"cjlist":[{"id":2,"num":7},{"id":10,"rwd":1}]}}})");
    client.show(achievementView);
    EXPECT_TRUE(client.read("progress").starts_with("(2/2)"));
    client.tap("getBt");
    EXPECT_EQ(client.sent(), R"({"chengjiu":{"rwd":{"id":2}}})");
}

TEST(Achievement, OnlyTheLastBlowCountsAsAKill) {
    constexpr Id kills = 19;
    Client client(Client::veteran);
    // Returns the count that the client holds after the blow, not the game's own. The entry must
    // be in the list by then.
    const auto hit = [&](Id servant) {
        const Json values = *Json::parse(R"({"id":)" + toText(servant) + "}");
        client.play("reply " + client.game.ask(serverinfo().uid, "wordboss.hitgeerdan", values));
        return findById(sc::chengjiu().cjlist, kills)->num;
    };
    client.play("skip 10m");
    const Id before = hit(1);
    // With so much damage done, the next blow is the last. The count after the first blow is what
    // it is compared with.
    client.play("given wordboss.ge2dan.damage 399999999");
    EXPECT_EQ(hit(2), before + 1);
}
