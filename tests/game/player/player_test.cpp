/*
 * Checks what the player's record yields after server replies and how the main screen returns when
 * a feature closes. Later replies replace single values, while running messages gather in a queue
 * that getRunText empties from the front.
 */
#include "game/player/player.h"
#include "client.h"
#include "game/book/book.h"
#include "game/city/city.h"
#include "game/home/home.h"
#include "game/mail/mail.h"

using namespace game;

TEST(Player, TheRecordBecomesWhatScreensAskFor) {
    Client client;
    auto& player = proxy<player::PlayerProxy>();
    EXPECT_FALSE(player.getRunText());
    client.reply(R"({"a":{"user":{"user":{"level":2,"exp":1000000},"ep":{"e1":1,"e2":2,"e3":3,"e4":4},
        "paomadeng":[{"id":1,"msg":"one"},{"id":2,"msg":"two"}],
        "fuserhw":{"hero":[{"senior":2,"id":5},{"senior":3,"id":1},{"senior":2,"id":9}],"wife":[{"id":4},{"id":11}]}}}})");
    EXPECT_EQ(player.totalEp(), 10);
    EXPECT_TRUE(player.canRise());
    player.loadPlayerInfo(sc::user().fuserhw);
    // The higher senior comes first, and among equals the higher id: 3 with id 1, then 2 with id 9
    // before 2 with id 5.
    EXPECT_EQ(player.playerMes.hero[0].id, 1);
    EXPECT_EQ(player.playerMes.hero[1].id, 9);
    EXPECT_EQ(player.playerMes.wife[0].id, 11);

    client.reply(R"({"a":{"user":{"user":{"level":18,"exp":999999999},"paomadeng":[{"id":3,"msg":"three"}]}}})");
    EXPECT_FALSE(player.canRise()) << "there is no higher rank";
    player::showUpView();
    client.wait(0.1);
    EXPECT_TRUE(client.sees(lang("user.maxLevel")));
    for (const char* message : {"one", "two", "three"}) EXPECT_EQ(player.getRunText()->msg, message);

    const std::pair<Id, Id> areas[] = {{999999, 999}, {1000000, 1}, {27999999, 27}};
    // From 1000000 on the area is the number of whole millions, so 27999999 gives 27; 999999 gives
    // 999 and not 0.
    for (const auto& [uid, area] : areas) EXPECT_EQ(player::PlayerProxy::getArea(uid), area) << uid;
}

TEST(Player, TheMainScreenComesBackBehindWhatIsOpen) {
    Client client(Client::veteran);
    session().event([] { player::enterFeature(book::bookView); });
    // Taken now, because the mail will lie on top when the academy is closed beneath it.
    PanelUI& academy = dynamic_cast<PanelUI&>(*session().shown().back().view);
    client.show(mail::mailView);
    session().event([&] { academy.close(); });  // as news from the server may do
    client.wait(1);
    EXPECT_TRUE(home::homeView.isShown() && client.sees("gBack_0"));
}
