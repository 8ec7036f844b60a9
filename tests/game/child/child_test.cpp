/*
 * Checks children from the server's list to the screen. Replies written as JSON go into a Client,
 * and the outcome is read from proxies, from nodes on the stage or from the request that was sent.
 * The Client comes first in each test that uses proxies or views, since they work on the session
 * it sets up.
 */
#include "game/child/child.h"
#include <set>
#include "game/home/home.h"
#include "game/marks/marks.h"
#include "tests/client.h"

using namespace game;

static void bring(Client& client, const std::string& children) {
    client.reply(R"({"a":{"son":{"sonList":[)" + children + "]}}}");
}

TEST(Child, ThoseWhoCanTalkTakeTurnsWithTheirLines) {
    Client client;
    bring(client, R"({"id":1,"state":2,"sex":1,"talent":3},{"id":2,"state":1,"sex":1,"talent":3},
                     {"id":3,"state":2,"sex":1,"talent":3},{"id":4,"state":3,"sex":2,"talent":2})");
    // The id is raised before each call, so the lines belong to children 1 to 4 in order. Children
    // 1 and 3 agree in state, sex and talent yet get 6 and 5, so these three fields alone don't
    // decide the line.
    for (Id id = 0; const Id line : {6, 21, 5, 14}) EXPECT_EQ(proxy<child::ChildProxy>().musicOf(++id), line);
}

TEST(Child, TheListTellsTheInnerCourtWhatWaits) {
    Client client;
    const auto dots = [] { return proxy<marks::MarkProxy>().getVal("homeTip/marry"); };
    bring(client, R"({"id":1,"state":0,"power":1},{"id":2,"state":6},{"id":3,"state":6},
                     {"id":4,"state":9,"sptime":5},{"id":5,"state":8,"sptime":9})");
    EXPECT_EQ(dots(), 2);
    EXPECT_TRUE(proxy<home::HomeProxy>().sonCan);
    EXPECT_EQ(proxy<child::ChildProxy>().adultList2().front().id, 5);
    // An empty list must take back both the dots and sonCan, so they have to be worked out anew
    // from each list, not added to.
    bring(client, "");
    EXPECT_EQ(dots(), 0);
    EXPECT_FALSE(proxy<home::HomeProxy>().sonCan);
}

TEST(Child, ALevelSparklesForTwoSeconds) {
    Client client(Client::veteran);
    client.play("do openChild 2\nsees 等级：2/30\ntap 培养\nwait 0.5");
    EXPECT_TRUE(client.sees("particle"));
    client.wait(2);
    EXPECT_FALSE(client.sees("particle"));
}

TEST(Child, SpentVitalityFliesOffLampByLampWhateverTheServerSays) {
    Client client;
    bring(client, R"({"id":1,"state":1,"sex":1,"mom":1,"talent":3,"power":9000000000000000})");
    client.show(child::childView);
    const auto lamps = client.count("vitality/box/box");
    // The fall is 18,000,000,000,000,000 points. One flying lamp for each point would never end,
    // so only as many fly as the box shows, which doubles the count while they are in the air.
    bring(client, R"({"id":1,"state":1,"sex":1,"mom":1,"talent":3,"power":-9000000000000000})");
    client.wait(0.1);
    EXPECT_EQ(client.count("vitality/box/box"), 2 * lamps);
}

TEST(Child, TheEleventhSeatIsNotForSale) {
    Client client(Client::veteran);
    client.play("given son.base.seat 10\nshow ChildView\ntap 添置席位\nsees 府里再添席位*");
}

TEST(Child, ANameGoesToWhoeverAskedForIt) {
    const std::pair<Id, const char*> cases[] = {{child::namesNewborn, R"({"son":{"sonname":)"},
                                                {child::renamesMinor, R"({"son":{"rname":)"},
                                                {child::renamesPlayer, R"({"user":{"resetName":)"},
                                                {child::renamesAdult, R"({"son":{"rname":)"}};
    for (const auto& [purpose, action] : cases) {
        Client client;
        client.show(child::reNameView, purpose);
        client.reply(R"({"a":{"system":{"randname":{"name":"清和"}}}})");
        EXPECT_TRUE(client.sees("2/8"));
        // The view must keep the child it was opened for. If it read currentMinorId at the tap,
        // the request would carry id 8 and rename the sibling.
        proxy<child::ChildProxy>().currentMinorId = 8;  // a sibling has moved into that seat
        client.tap("okBtn");
        const std::string sent = client.sent();
        EXPECT_TRUE(sent.starts_with(action) && sent.find("清和") != std::string::npos) << sent;
        EXPECT_EQ(sent.find(R"("id":8)"), std::string::npos) << sent;
    }
}

TEST(Child, ThoseOfOneHonourHaveSixFaces) {
    std::set<std::string> faces;
    child::Child heir;
    heir.sex = child::girl;
    heir.honor = 7;
    // Ids 6 to 29 are 24 heirs in a row, enough to meet each of six faces several times; the set
    // keeps the distinct ones.
    for (heir.id = 6; heir.id < 30; ++heir.id) faces.insert(child::adultIcon(heir));
    EXPECT_EQ(faces.size(), 6);
    EXPECT_TRUE(faces.contains(getChildAdultIconUrl(7, child::girl)));
}
