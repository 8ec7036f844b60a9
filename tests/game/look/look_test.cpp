/*
 * Tests the city visits and the relief screen, which both live on the xunfang part of the server's
 * state. Each test sets the player's rank or VIP level, opens a view, taps, and compares the
 * request sent and the signs shown after a reply. The state helper wraps the given fields in a
 * successful answer.
 */
#include "game/look/look.h"
#include "client.h"
#include "sornmvc/process.h"

using namespace game;

static std::string state(const std::string& fields) { return R"({"s":1,"a":{"xunfang":{)" + fields + "}}}"; }

// Rank 2 must not even send a request; rank 3 sends one.
TEST(CityVisits, OpenAtTheThirdRank) {
    Client client;
    client.reply(R"({"a":{"user":{"user":{"level":2}}}})");
    session().event(look::enterLookView);
    EXPECT_EQ(client.unanswered(), Texts());
    client.reply(R"({"a":{"user":{"user":{"level":3}}}})");
    session().event(look::enterLookView);
    EXPECT_EQ(client.sent(), R"({"user":{"refxunfang":[]}})");
}

TEST(CityVisits, EachOutcomeIsShownAndGivesTheScreenBack) {
    // The last two rides are identical on purpose: an outcome equal to the one before still has to
    // be shown. The first brings nothing, so neither a gain nor a name may appear.
    const std::pair<std::string, std::string> cases[] = {
        {R"({"npcid":1,"type":0})", ""},
        {R"({"npcid":6,"type":1,"items":[{"kind":1,"id":91,"count":2}]})", "珠花+2"},
        {R"({"npcid":6,"type":2,"items":[{"kind":1,"id":2,"count":500}]})", "银两-500"},
        {R"({"npcid":4,"type":3,"haogan":99})", "柳拂衣与大人相视一笑"},
        {R"({"npcid":14,"type":5})", "亲密度+1"},
        {R"({"npcid":14,"type":5})", "亲密度+1"}};
    Client client;
    // The stored wish is set while the player has VIP 1, so it must have no effect and the request
    // says type 0.
    process().store.set("lastOneLook", 1);  // which counts from VIP 2
    client.reply(R"({"a":{"user":{"user":{"vip":1}},"xunfang":{"xfInfo":{"num":3}}}})");
    client.show(look::lookView);
    for (const auto& [ride, gain] : cases) {
        client.play("tap btnFind");
        EXPECT_EQ(client.sent(), R"({"xunfang":{"xunfan":{"type":0}}})");
        client.reply(state(R"("win":{"xfAll":[)" + ride + "]}"));
        // No second ride may start until the outcome has been closed.
        EXPECT_FALSE(client.canTap("btnFind"));
        client.play("sees talkText\nwait 1");
        EXPECT_TRUE(gain.empty() ? !client.sees("gainText") && !client.sees("roleName") : client.sees(gain)) << ride;
        client.play("tap closeBtn");
    }
    const Node sign = process().scene.stage().find("n" + toText(conf().look[14].build));  // of the last building
    // Any growth of the building's sign during the ride must be undone by the end.
    EXPECT_EQ(sign.scale(), sign.laidOut().scale);
    EXPECT_TRUE(Rect(0, 0, screenSize.w, screenSize.h).holds(walk::middleOf(sign))) << "the map has gone there";

    client.play("tap btnFind");
    // A success without a win part must free the button again, although the last outcome is still
    // in the client's state.
    client.reply(R"({"s":1})");
    client.wait(4);
    EXPECT_FALSE(look::lookAimView.isShown()) << "the last ride is not shown again";
    EXPECT_TRUE(client.canTap("btnFind"));
}

// Stars are luck divided by ten and rounded up: 60 gives 6, 61 gives 7. The price follows the same
// number: 50 up to 60, 150 up to 80, 250 from 81. With none used yet the first is free.
TEST(Relief, StarsAndTheGoldPriceFollowTheLuck) {
    struct Case {
        int luck, used, stars;
        std::string price;
    };
    const Case cases[] = {{0, 0, 0, "免费"}, {1, 1, 1, "50"},   {60, 1, 6, "50"},
                          {61, 1, 7, "150"}, {80, 1, 8, "150"}, {81, 1, 9, "250"}};
    Client client;
    client.reply(R"({"a":{"user":{"user":{"vip":3}}}})");
    client.show(look::reliefView);
    for (const auto& [luck, used, stars, price] : cases) {
        client.reply(
            state(R"("recover":{"num":)" + toText(luck) + R"(},"zhenZai":{"num":4,"used":)" + toText(used) + "}"));
        EXPECT_TRUE(client.sees(price) && client.sees("100000")) << luck;
        for (int star = 1; star <= 10; ++star)
            EXPECT_EQ(client.sees("Image_star" + toText(star)), star <= stars) << luck;
    }
}

TEST(Relief, AReplyLeavesTheSettingsThatAreBeingEdited) {
    Client client;
    const std::string settings = state(R"("recover":{"num":10,"ysSet":89,"auto2":1,"auto3":1})");
    client.reply(settings);
    client.show(look::reliefView);
    // Unticks auto2 and presses plus twice from 89, which must stop at 90.
    client.play("tap CheckBox_1\ntap plus\ntap plus\ntap give in Image_1_0");
    EXPECT_EQ(client.sent(), R"({"xunfang":{"zzHand":{"type":3}}})");
    // This answer repeats the old settings while the new ones are unsent. Were they copied onto
    // the screen, closing it would send 89 and auto2 as 1.
    client.reply(settings);
    client.play("tap closeBtn");
    EXPECT_EQ(client.sent(), R"({"xunfang":{"yunshi":{"ysSet":90,"auto3":1,"auto2":0}}})");
}
