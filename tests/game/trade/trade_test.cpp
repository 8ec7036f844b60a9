/*
 * Checks how far a sweep of the caravans gets on the player's silver, and in which order the trade
 * screen tells a result and goes on.
 */
#include "client.h"
#include "game/trade/trade_views.h"

namespace game::trade {

// Writes each entry as "id:total " with a space behind it; an empty reach gives an empty text.
static std::string totals(const Reach& reach) {
    std::string text;
    for (const auto& [id, total] : reach) text += toText(id) + ":" + toText(total) + " ";
    return text;
}

// The first two caravans have 3000 and 3320 brains, 100000 and 109000 silver.
TEST(Trade, ASweepReachesAsFarAsTheSilver) {
    // Totals add up along the way. With 3000 brains the second caravan costs 109000 * 3320 / 3000,
    // rounded up to 120627, so both need 220627 and one silver less stops at the first. A factor
    // of 2 halves 100000 to 50000. Many brains lower the second price no further than 28340, 26%
    // of 109000. Without brains nothing is reached.
    const struct {
        Id checkpoint, silver, brains, factor;
        const char* reach;
    } cases[] = {
        {1, 220627, 3000, 1, "1:100000 2:220627 "}, {1, 220626, 3000, 1, "1:100000 "}, {1, 60000, 3000, 2, "1:50000 "},
        {2, 30000, 9000000, 1, "2:28340 "},         {1, 99999, 3000, 1, ""},           {1, 9000000000000, 0, 1, ""},
        {201, 9000000000000, 3000, 1, ""}};
    Client client;
    for (const auto& [checkpoint, silver, brains, factor, reach] : cases) {
        client.reply(R"({"a":{"user":{"user":{"coin":)" + toText(silver) + R"(},"ep":{"e2":)" + toText(brains) +
                     R"(}},"trade":{"Info":{"gid":)" + toText(checkpoint) + R"(,"beishu":)" + toText(factor) + "}}}}");
        EXPECT_EQ(totals(getBoNumData()), reach);
    }
}

TEST(Trade, TheResultComesBeforeTheNextEncounterAndASweepIsAlwaysWon) {
    Client client;
    client.show(tradeView);
    client.play("do showTradeFight 1");
    client.reply(
        R"({"a":{"trade":{"fight":{"win":0,"members":[{"coin":20000,"die":5000},{"coin":70000,"die":50}]}}}})");
    client.play("sees 70000\ntap closeBtn");
    EXPECT_EQ(client.sent(), R"({"silkroad":{"trade":[]}})");
    client.reply(R"({"a":{"trade":{"Info":{"gid":1}}}})");
    // The fight known so far was lost. The sweep's reply has only win.pass, and that has to be
    // told as a success all the same.
    client.play("sees 对方算盘更精*\nwait 1\ntap 点击任意位置继续\nwait 2\ndo yiJianTrade 2");
    client.reply(R"({"a":{"trade":{"Info":{"gid":3},"win":{"pass":2}}}})");
    client.play("sees 商队一路通过2个关口*");
}

}  // namespace game::trade
