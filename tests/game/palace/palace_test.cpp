/*
 * Checks the palace, where holders of titles are shown and greeted. Replies fill the lists of
 * present and past holders, the proxy joins them with the titles, and the view pages through the
 * plaques. A switch decides whether the newer titles belong to that list, so it is set before the
 * rows are read. The later tests tap through greeting, declaration and salary, and also cover
 * empty lists, a refusal and the change of day.
 */
#include "game/palace/palace.h"
#include "client.h"
#include "gameui/switches.h"

using namespace game;

TEST(Palace, NewerTitlesNeedTheirSwitch) {
    Client client;
    const auto rows = [] {
        std::vector<Id> ids;
        for (const auto& title : palace::PalaceProxy::kingsInfo()) ids.push_back(title.id);
        return ids;
    };
    EXPECT_EQ(rows(), (std::vector<Id>{8, 1, 2, 4, 3, 6, 7, 5}));
    proxy<GobalSwitchProxy>().setSettings("showNewKing:1");
    EXPECT_EQ(rows(), (std::vector<Id>{15, 11, 13, 8, 16, 17, 18, 1, 2, 4, 3, 6, 7, 5, 9, 10, 12, 14}));
}

TEST(Palace, TheFirstSixteenTitlesHaveTheirOwnHolders) {
    Client client;
    proxy<GobalSwitchProxy>().setSettings("showNewKing:1");
    for (Id id = 1; id <= 16; ++id) {
        // The text begins with the quote that closes the key, so it fits behind both wangN and
        // wangNnow2.
        const std::string number = toText(id), people = R"(":[{"id":)" + number + "}]";
        client.reply(R"({"a":{"huanggong":{"wang)" + number + "now2" + people + R"(,"wang)" + number + people + "}}}");
    }
    for (const auto& title : palace::PalaceProxy::kingsInfo()) {
        // Titles 17 and 18 get no lists from the replies and have to stay empty rather than borrow
        // somebody else's.
        EXPECT_EQ(title.kings.empty() ? 0 : title.kings[0].id, title.id <= 16 ? title.id : 0);
        EXPECT_EQ(title.pastKings.empty() ? 0 : title.pastKings[0].id, title.id <= 16 ? title.id : 0);
    }
}

TEST(Palace, AHolderFindsHisPlaqueAndDeclaresAsTyped) {
    Client client;
    client.reply(R"({"a":{"user":{"user":{"uid":3}},"chenghao":{"wyrwd":{"get":2}},
        "huanggong":{"wang6now2":[{"id":1,"name":"甲"},{"id":2,"name":"乙"},{"id":3,"name":"丙"}]}}})");
    client.show(palace::palaceView);
    EXPECT_TRUE(client.sees("丙"));
    EXPECT_FALSE(client.sees("getImg") || client.sees("gotImg"));

    client.tap("editBtn");
    client.wait(0.5);
    client.tap("input");
    process().keyboard.type("a/b");
    client.tap("okBtn");
    EXPECT_EQ(client.sent(), R"({"huanggong":{"setDeclarate":{"msg":"a/b","cid":10}}})");

    client.reply("{}");
    client.play("tap lastBtn");
    proxy<Bindings>().noteChange();  // the chosen plaque stays
    EXPECT_TRUE(client.sees("甲") && client.sees("乙"));
    EXPECT_FALSE(client.sees("editBtn"));
}

TEST(Palace, AnEmptyOnePagesRoundAndTakesTheGreeting) {
    Client client;
    proxy<GobalSwitchProxy>().setSettings("isChangeTalk:1");
    client.show(palace::palaceView);
    client.play("tap lastBtn\ntap nextBtn\nsees noRole\ntap 行礼");
    EXPECT_EQ(client.sent(), R"({"huanggong":{"qingAn":[]}})");
    client.reply(R"({"s":0})");
    EXPECT_TRUE(client.sees("qingAnBtn"));
}

TEST(Palace, AtMidnightTheOpenRoomOffersGreetingAndSalaryAgain) {
    Client client(Client::veteran);
    client.play("given switch palace_A 0\ndo showHomePage 2\ntap b10\ntap qingAnBtn\ntap getImg\nsees gotImg");
    // Nothing is reopened here; the passing of midnight alone has to bring the room up to date.
    client.play("skip 8h\nsees getImg\nsees qingAnBtn\nsees not gotImg\nsees not greetedImg");
}
