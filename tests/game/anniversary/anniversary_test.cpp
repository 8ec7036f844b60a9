/*
 * Feeds the anniversary its list of pages and checks which are kept, what happens when one ends
 * and how the costume page follows payments. Tests on a plain client start with receivePages,
 * which also answers the requests that the list sets off; the others play the veteran and let days
 * pass.
 */
#include "game/anniversary/anniversary.h"
#include "client.h"

using namespace game::anniversary;

// The list makes the client ask two things of its own. Both get an empty answer here, so that
// later checks of the queue see just what the test causes.
static void receivePages(Client& client, const std::string& pages) {
    client.reply(R"({"a":{"anniversary":{"info":[)" + pages + "]}}}");
    client.wait(0.1);
    EXPECT_EQ(client.unanswered().size(), 2);
    client.reply("{}");
    client.reply("{}");
}

TEST(Anniversary, PagesThatAreOverOrUnknownAreLeftOut) {
    Client client;
    receivePages(client,
                 R"({"id":4},{"id":6},{"id":2,"type":1,"eTime":""},{"id":1},{"id":5,"type":1,"eTime":"9000000000"})");
    std::vector<Id> shown;
    for (const Page& page : proxy<AnniversaryProxy>().getAnniInfo()) shown.push_back(page.id);
    // Five pages arrive and three remain. The costume, page 5, came last in the reply and yet is
    // expected first.
    EXPECT_EQ(shown, (std::vector{costume, recharge, logins}));
}

TEST(Anniversary, WhenItsPageEndsItTurnsToTheFirst) {
    Client client(Client::veteran);
    client.play("tap act427/btn\ntap page3/btn\nskip 27d\nsees 探索秘宝");
}

TEST(Anniversary, TheAnswerAboutTheCostumeDoesNotAskAgain) {
    Client client;
    receivePages(client, R"({"id":5})");
    client.show(anniversaryView);
    client.play("tap page5/btn");
    client.reply(R"({"u":{"user":{"user":{"cash":600}}}})");
    EXPECT_EQ(client.sent(), R"({"huodong":{"hd429Info":[]}})");
    // The answer repeats the cash news that caused the request. If that counted as news again,
    // client and server would go round in circles.
    client.reply(R"({"u":{"user":{"user":{"cash":600}}},"a":{"anniversary":{"leiji":{"total":600,"money":600}}}})");
    EXPECT_TRUE(client.unanswered().empty());
    EXPECT_TRUE(client.sees("点击领取"));
    // Only total is sent, so the 600 after the slash must come from the money field of the earlier
    // answer.
    client.reply(R"({"u":{"anniversary":{"leiji":{"total":300}}}})");
    EXPECT_TRUE(client.sees("/600")) << "what it takes";
}

TEST(Anniversary, NobodyIsAskedToPayForACostumeThatHeHas) {
    Client client(Client::veteran);
    client.play("tap act427/btn\ntap page5/btn\ntap 点击领取\nhome\nskip 28d\ntap act427/btn\ntap page5/btn");
    client.play("sees getedImg\nsees not click_c");
}
