/*
 * Plays the estate, where silver, food and soldiers are gathered with one button each. A tap sends
 * a request, and the reply brings both the rewards and the new totals; the view lets the rewards
 * fly and counts the totals up by itself. The tests also cover the countdowns behind the buttons,
 * refills by token and the button that gathers all at once.
 */
#include "game/huaan/huaan.h"
#include "client.h"
#include "game/home/home.h"
#include "game/popups/popups.h"

using namespace game;

TEST(Estate, EachEndOfTheSharedLabelIsReported) {
    Client client;
    // The server's clock stands at 990, so silver ends after 10 seconds and food after 30. Both
    // use the same label, and the end of one must not swallow the other.
    client.reply(R"({"a":{"system":{"sys":{"time":990}},"jingYing":{"coin":{"next":1000,"label":"jingying"},
                    "food":{"next":1020,"label":"jingying"}}}})");
    EXPECT_FALSE(proxy<home::HomeProxy>().huaanCan);
    int asked = 0;
    cs::Server::Answer answer;
    // Replaces the sending of requests to count those about the estate, and keeps the callback so
    // that the test decides when the answer comes.
    proxy<cs::Server>().post = [&](const std::string& body, const cs::Server::Answer& next, bool) {
        asked += body.find("jingying") != body.npos;
        answer = next;
    };
    client.wait(15);
    EXPECT_EQ(asked, 1);
    answer("{}");
    // The first wait has led to 1005, past silver's end only; this one leads to 1025, past the end
    // of food at 1020.
    client.wait(20);
    EXPECT_EQ(asked, 2);
}

TEST(Estate, RefillsAreBoundBySilversMaximum) {
    Client client;
    client.reply(R"({"a":{"jingYing":{"coin":{"max":5},"food":{"max":9}}}})");
    client.show(huaan::huaanView);
    client.tap("r2");  // without a token the server decides
    EXPECT_EQ(client.sent(), R"({"user":{"jingYingLing":{"num":1,"jyid":3}}})");
    client.reply(R"({"a":{"item":{"itemList":[{"id":122,"count":300}]}}})");
    // Food would take 9 and there are 300 tokens, yet the chooser ends at 5, the maximum of
    // silver.
    client.tap("r2");
    EXPECT_TRUE(client.sees("数量：1/5"));
}

TEST(Estate, ShowsItsRewardsItselfAndOnlyOnce) {
    Client client;
    client.reply(R"({"a":{"jingYing":{"food":{"num":3,"max":5}}}})");
    client.show(huaan::huaanView);
    client.tap("b2");
    client.reply(R"({"a":{"msgwin":{"items":[{"id":3,"count":70},{"id":3,"count":80},{"id":11}]},
                    "jingYing":{"win":{"haoshi":[{"zyid":3}]}}},"u":{"user":{"user":{"food":150}}}})");
    EXPECT_EQ(client.count("flying"), 5) << "the second flight waits a second";
    EXPECT_TRUE(client.sees("baojiEffect"));
    // Rewards left in this queue would be shown a second time by the popup.
    EXPECT_TRUE(proxy<popups::AwardProxy>().awards.empty());
    client.wait(4);
    // The two rewards of food, 70 + 80, have arrived at the 150 of the reply.
    EXPECT_EQ(client.read("txtValue"), "0, 150, 0");

    client.tap("b2");
    // A reply without rewards must not repeat the flight and the effect of the last one.
    client.reply("{}");
    EXPECT_FALSE(client.sees("flying") || client.sees("baojiEffect"));
}

TEST(Estate, ATotalNeverCountsBeyondWhatHeOwns) {
    Client client;
    client.reply(R"({"a":{"jingYing":{"coin":{"num":3,"max":5}},"user":{"user":{"coin":1000}}}})");
    client.show(huaan::huaanView);
    client.tap("b1");
    client.reply(R"({"a":{"msgwin":{"items":[{"id":2,"count":100},{"id":2,"count":100},{"id":2,"count":100}]}},
                    "u":{"user":{"user":{"coin":1300}}}})");
    // Looks at the label every 0.05 seconds for 4 seconds. The reply already holds the final 1300,
    // so adding three flights of 100 to that would overshoot; the total may only rise from 1000
    // and has to stop at 1300.
    for (int last = 1000, step = 0; step < 80; ++step) {
        client.wait(0.05);
        const int total = std::stoi(client.read("txtValue"));  // silver is the first
        EXPECT_TRUE(last <= total && total <= 1300) << last << ", then " << total;
        last = total;
    }
    EXPECT_EQ(client.read("txtValue"), "1300, 0, 0");
}

TEST(Estate, OneKeyOpensByRankOrOverseasByVip) {
    // The vip level is 5 in each row. Level 9 is too low and 10 is enough, while level 1 passes
    // only with both overseas switches on. The text is seen exactly when the button is not.
    const std::tuple<int, std::string, bool> cases[] = {
        {9, "", false}, {10, "", true}, {1, "overseas:1;overseas_jingying:1", true}};
    for (const auto& [level, switches, isOpen] : cases) {
        Client client;
        client.show(huaan::huaanView);  // a late payment may open it, too
        client.reply(R"({"a":{"user":{"user":{"vip":5,"level":)" + toText(level) +
                     R"(}},"derail":{"list":{"switch":")" + switches + R"("}}}})");
        EXPECT_EQ(client.sees("btn_oneKey"), isOpen) << level;
        EXPECT_NE(client.sees("txt_oneKey"), isOpen) << level;
    }
}

TEST(Estate, TheTutorialsHandsPointAtTheButtons) {
    const std::pair<Point, std::string> hands[] = {{{177, 425}, "2"}, {{397, 425}, "3"}, {{617, 425}, "4"}};
    Client client;
    client.reply(R"({"a":{"jingYing":{"coin":{"num":1},"food":{"num":1},"army":{"num":1}}}})");
    client.show(huaan::huaanView);
    for (const auto& [place, resource] : hands) {
        // Touches the bare position instead of naming a button, so a layout that moves the buttons
        // away from the tutorial's hand fails here.
        process().touches.begin(place);
        process().touches.end(place);
        client.wait(0.1);
        EXPECT_EQ(client.sent(), R"({"user":{"jingYing":{"jyid":)" + resource + "}}}");
        client.reply("{}");
    }
}
