/*
 * Covers the campaign against the rebels, from the cost of a chapter to the views that tell how an
 * attack or a sweep ended. Replies set the chapter and its bands, and taps attack them. After an
 * attack the new bands arrive before the result is read, so the screen holds the old ones back
 * until the result is closed.
 */
#include "client.h"
#include "game/popups/popups.h"
#include "game/taofa/taofa_views.h"

namespace game::taofa {

// The first chapter has 3000000 rebels.
TEST(Taofa, TheCostOfAChapterIsRoundedUpAndHasAFloor) {
    Client client;
    // The cost falls as the force grows: 909000 at a force of 1000000 makes 909000000000 / 7 =
    // 129857142857.14 at a force of 7, rounded up to 129857142858. At 5000000 the same rule would
    // give 181800, so the floor of 780000 applies.
    for (const auto& [force, cost] : {std::pair<Id, Id>{1000000, 909000}, {5000000, 780000}, {7, 129857142858}}) {
        // The army is exactly the cost, so one chapter must be in reach; a cost too high by one
        // would leave none.
        client.reply(R"({"a":{"taofa":{"playInfo":{"gid":1}},"user":{"ep":{"e1":)" + toText(force) +
                     R"(},"user":{"army":)" + toText(cost) + "}}}}");
        const Reach reach = getBoNumData();
        ASSERT_EQ(reach.size(), 1u) << force;
        EXPECT_EQ(reach[0].total, cost);
    }
}

TEST(Taofa, TheBandsStayUntilTheResultHasBeenRead) {
    Client client;
    client.play("do showTaoFa");
    client.reply(R"({"a":{"taofa":{"playInfo":{"gid":1,"data":[{"id":1},{"id":2}]}}}})");
    client.play("sees not card3\ntap fightBtn");
    client.reply(R"({"s":0,"a":{"taofa":{"playInfo":{"gid":1,"data":[{"id":1}]}}}})");
    client.play("sees not card2\ntap fightBtn");  // a refused attack holds nothing
    EXPECT_EQ(client.sent(), R"({"taofa":{"play":{"id":1}}})");
    // The attack has been granted and chapter 2 is known, but the old band still stands on screen
    // until the failure has been read.
    client.reply(R"({"a":{"taofa":{"playInfo":{"gid":2,"data":[{"id":14}]}}}})");
    EXPECT_TRUE(client.sees("白莲刺客"));
    client.play("do showTaoFaFail\ntap 点击任意位置继续\nsees 白莲将军\nsees not card2\ntap fightBtn");
    client.reply(R"({"a":{"taofa":{"playInfo":{"gid":3,"data":[{"id":1}]}}}})");
    session().event([] { showTaoFaWin({}, 1); });
    client.play("tap 点击任意位置继续\nwait 1");
    EXPECT_TRUE(client.sees("白莲刺客")) << "the beaten ones fall within a second";
}

TEST(Taofa, TheBandsThatCameLastStand) {
    Client client;
    client.play("do showTaoFa");
    client.reply(R"({"a":{"taofa":{"playInfo":{"gid":1,"data":[{"id":1},{"id":2},{"id":3}]}}}})");
    client.reply(R"({"u":{"taofa":{"playInfo":{"data":[{"id":14},{"id":2},{"id":15}]}}}})");
    // This update names band 2 alone and gives it a new army. The other two must stay, among them
    // band 14, which took the place of band 1 in the update before.
    client.reply(R"({"u":{"taofa":{"playInfo":{"data":[{"id":2,"army":77}]}}}})");
    client.play("sees 白莲将军\nsees *77\nsees card3\nsees not 白莲刺客");
}

TEST(Taofa, ABattleThatIsClosedAtOnceStillHasItsResult) {
    Client client;
    wire::FightWin battle;
    battle.win = 1;
    battle.members.resize(2);
    battle.map.title = "围剿";
    session().event([&] { popups::showFightView(battle); });
    // Closing the battle before it has played out must still lead on to the result.
    client.tap("Button_close");
    EXPECT_TRUE(taoFaWinView.isShown());
}

TEST(Taofa, ASweepEndsAsItsReplySays) {
    Client client;
    client.play("do yiJianTaoFa 3");
    client.reply(R"({"a":{"taofa":{"win":{"pass":3}}}})");
    client.play("sees 成功围剿3章\ntap 点击任意位置继续\ndo yiJianTaoFa 5");
    // The reply holds fail instead of win, and that alone decides which view opens.
    client.reply(R"({"a":{"taofa":{"fail":{"army":10}}}})");
    EXPECT_TRUE(taoFaFailView.isShown());
}

}  // namespace game::taofa
