/*
 * Opens the noble VIP window and checks how the recharged sum decides what it shows and which kind
 * of hiding it asks the server for. The window is requested first and read after the reply with
 * its configuration; hiding is sent when it is closed with the box ticked.
 */
#include "game/nobleVIP/nobleVIP.h"
#include "client.h"
#include "game/activity/activity.h"

TEST(NobleVIP, TheThresholdDecidesOnNumberNoticeAndHiding) {
    const struct {
        std::string recharge, number, notice, hiding;
    } cases[] = {{"800", "Q**********", "200-200", "1"}, {"1000", "Q77", "0-0", "2"}, {"1500", "Q77", "0-0", "2"}};
    // 800 is 200 short of 1000, and both @ signs take that 200; at 1500 the shortfall stays 0
    // instead of falling to -500.
    for (const auto& [recharge, number, notice, hiding] : cases) {
        SCOPED_TRACE(recharge);
        Client client;
        session().event([] { game::nobleVIP::showView(); });
        client.reply(R"({"a":{"viphuodong":{"service":{"recharge":)" + recharge +
                     R"(,"cfg":{"info":{"id":334,"pindex":1},
            "set":{"recharge":1000,"QQ":77,"qq_msg":"Q","notice":"@-@"}}}}}})");
        client.wait(0.5);
        EXPECT_EQ(client.read("number"), number);
        EXPECT_TRUE(client.sees(notice));
        client.play("tap hideBox\ntap closeBtn");
        EXPECT_EQ(client.sent(), R"({"huodong":{"hd334SetHide":{"type":)" + hiding + "}}}");

        client.reply(R"({"s":0})");
        EXPECT_FALSE(proxy<game::activity::ActivityProxy>().hideList.contains(334)) << "the server has refused";
        client.play("tap hideBox\ntap closeBtn\nsees not hideBox");
        EXPECT_TRUE(client.unanswered().empty());
    }
}

TEST(NobleVIP, AWeekIsNotForGood) {
    Client client;
    session().event([] { game::nobleVIP::showView(); });
    const auto recharge = [&](int sum) {
        client.reply(R"({"a":{"viphuodong":{"service":{"recharge":)" + toText(sum) +
                     R"(,"cfg":{"info":{"id":334,"pindex":1},"set":{"recharge":1000,"QQ":77}}}}}})");
        client.wait(0.5);
    };
    recharge(800);
    client.play("tap hideBox");
    // Reaching the threshold changes the kind of hiding from 1 to 2, so a tick made for the first
    // must not be sent as the second.
    recharge(1000);  // his payment has arrived
    client.play("tap closeBtn\nsees not hideBox");
    EXPECT_TRUE(client.unanswered().empty());
}
