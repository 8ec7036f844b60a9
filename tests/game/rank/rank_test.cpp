/*
 * Checks the ranking screens from the outside: a test feeds the client server answers as JSON,
 * taps controls by name and compares the requests that go out with exact texts. One helper logs
 * the player in as uid 7 with a set of switches, the other opens a player's card and answers its
 * request, so a card test needs the first before the second. The rest is about answers that come
 * late or overlap, and about lists with shared, missing or closed places.
 */
#include "game/rank/rank.h"
#include "client.h"
#include "game/feast/feast.h"
#include "game/unionWar/unionWar.h"

namespace game::rank {
namespace {

// Switches are one text of name:1 pairs joined by semicolons. The player himself is uid 7, so a
// card asked for with 7 is his own.
void enter(Client& client, const std::string& switches, Id level = 5) {
    client.reply(R"({"a":{"derail":{"list":{"switch":")" + switches + R"("}},"user":{"user":{"uid":7,"level":)" +
                 toText(level) + "}}}}");
}

// The text in more is spliced in right after the id, so it must begin with a comma and hold whole
// JSON fields. Half a second passes before the caller looks at the card.
void answerCard(Client& client, Id uid, Card card, const std::string& more = "") {
    showRoleView(uid, card);
    client.reply(R"({"s":1,"a":{"user":{"fuser":{"id":)" + toText(uid) + more + "}}}}");
    client.wait(0.5);
}

TEST(Rank, ACardOffersWhatSwitchesAndRankAllow) {
    const struct {
        const char* switches;
        Id level, uid;
        Card card;
        // The names expected, in the order in which the loop below asks for them, each followed by
        // a space. An empty text means that none of the four may show.
        const char* buttons;
    } cases[] = {
        {"copyUID:1;isShowUerInfo:1;blacklist:1", 5, 8, Card::withFeast, "btnCopy infoBtn blackListBtn goFeast "},
        {"copyUID:1;isShowUerInfo:1;blacklist:1", 5, 7, Card::withFeast, "btnCopy "},
        {"blacklist:1", 4, 8, Card::withFeast, "blackListBtn "},
        {"jiulou:1", 5, 8, Card::withFeast, ""},
        {"jiulou:1;jiulouRevision:1", 5, 8, Card::withFeast, "goFeast "},
        {"jiulou:1;jiulouRevision:1", 5, 8, Card::plain, ""}};
    // A fresh client for each row keeps the switches of one row out of the next. By the rows,
    // goFeast needs no switch at level 5 but is gone at 4; jiulou:1 alone hides it,
    // jiulouRevision:1 beside it brings it back, and a plain card lacks it even then.
    for (const auto& one : cases) {
        Client client;
        enter(client, one.switches, one.level);
        answerCard(client, one.uid, one.card);
        std::string seen;
        for (const std::string button : {"btnCopy", "infoBtn", "blackListBtn", "goFeast"})
            if (client.sees(button)) seen += button + " ";
        EXPECT_EQ(seen, one.buttons) << one.switches << ", rank " << one.level;
    }
}

TEST(Rank, ACardThatComesLateDoesNotOpenOverTheNextScreen) {
    Client client;
    enter(client, "");
    client.show(mainRankView);
    showRoleView(8, Card::plain);
    // The feast screen opens while the card's request is still unanswered, so the answer that
    // follows must not raise the card.
    client.show(feast::feastView);
    client.reply(R"({"s":1,"a":{"user":{"fuser":{"id":8}}}})");
    EXPECT_FALSE(rankRoleView.isShown());
}

TEST(Rank, AnOpenCardTurnsToTheNextPlayer) {
    Client client;
    std::vector<Id> visited;
    client.package.command(feast::goto_, [&](Id uid) { visited.push_back(uid); });
    enter(client, "copyUID:1");
    answerCard(client, 8, Card::withFeast, R"(,"clubname":"听雨楼")");
    // This card is asked for as cross while the first, opened with a feast, still shows. The
    // strength read below is the sum of ep, 10 + 5 = 15, and not the 1 in shili; of the two chlist
    // entries only one picture is drawn.
    answerCard(client, 9, Card::cross, R"(,"shili":1,"ep":{"e1":10,"e4":5},"chlist":[{"id":1},{"id":99999}])");
    EXPECT_EQ(client.read("zhsl"), "势力：15");
    EXPECT_EQ(client.count("chImg"), 1);
    EXPECT_FALSE(client.sees("bhText"));
    EXPECT_TRUE(client.sees("gkText")) << "it keeps the form in which it was opened";
    client.tap("goFeast");
    EXPECT_EQ(visited, std::vector<Id>{9});
    EXPECT_FALSE(rankRoleView.isShown());
}

TEST(Rank, ALocalListEndsAtTheFirstMissingPlaceAndAsksForAPlayerOnce) {
    Client client;
    client.show(rankView);
    EXPECT_EQ(client.sent(), R"({"ranking":{"paihang":{"type":1}}})");
    // Places come unsorted and one comes twice. For place 1 the later entry, 甲, replaces 旧; place
    // 3 is missing, so the list stops after 乙 and 丁 at place 4 is left out.
    client.reply(R"({"s":1,"a":{"ranking":{"shili":[{"id":1,"rid":2,"name":"乙"},{"id":2,"rid":1,"name":"旧"},
                     {"id":3,"rid":1,"name":"甲"},{"id":4,"rid":4,"name":"丁"}]}}})");
    EXPECT_EQ(client.read("nameText"), "甲, 乙");
    client.tapTwice("甲");
    EXPECT_EQ(client.unanswered().size(), 1u);
}

TEST(Rank, OfOverlappingRequestsTheLastNameCounts) {
    Client client;
    int opened = 0;
    client.package.command(unionWar::showClubRankView, [&] { ++opened; });
    requestRankData("crossFight_score");
    EXPECT_EQ(client.sent(), R"({"ranking":{"paihang":{"type":6}}})");
    requestRankData("love");
    EXPECT_EQ(client.sent(), R"({"ranking":{"paihang":{"type":0}}})");
    client.reply(R"({"s":1})");
    // The first name would open the club board, but love was asked for after it, so this answer
    // opens nothing.
    EXPECT_EQ(opened, 0);
    requestRankData("crossFight_score");
    client.reply(R"({"s":1})");
    EXPECT_EQ(opened, 1);
}

TEST(Rank, ServantsComeAsTextsAndGoOutAsNumbers) {
    Client client;
    enter(client, "isOpenCrossHero:1");
    client.show(crossServerRankView);
    client.reply(R"({"s":1})");
    client.tap("tab3");
    // The hid arrives as the text "12" and must leave as the number 12 in the request below. The
    // list lacks uid 7, hence the unranked sign.
    client.reply(R"({"s":1,"a":{"ranking":{"heroKua":[{"uid":999999,"rid":1,"name":"甲","hid":"12"}]}}})");
    EXPECT_TRUE(client.sees("unranked"));
    client.tap("甲");
    EXPECT_EQ(client.sent(), R"({"user":{"getFuserHero":{"hid":12,"fuid":999999}}})");
    // Even after this refusal the bow must still go out.
    client.reply(R"({"s":0})");
    client.tap("行礼");
    EXPECT_EQ(client.sent(), R"({"ranking":{"heroMobai":[]}})");
}

TEST(Rank, TwoUnionsMayShareAPlace) {
    Client client;
    enter(client, "");
    client.show(crossServerRankView);
    // Places 1, 1 and 3: neither of the equals replaces the other, and the gap at 2 does not end
    // the list as it does on the local board.
    client.reply(R"({"s":1,"a":{"ranking":{"clubKua":[
        {"id":1,"rid":1,"name":"甲会"},{"id":2,"rid":1,"name":"乙会"},{"id":3,"rid":3,"name":"丙会"}]}}})");
    client.tap("tab2");
    for (const char* name : {"甲会", "乙会", "丙会"}) EXPECT_TRUE(client.sees(name)) << name;
}

TEST(Rank, AClosedCrossBoardComesToTheFrontAndSaysSo) {
    Client client;
    int tips = 0;
    client.package.command(tip, [&](const std::string&) { ++tips; });
    client.show(mainRankView);
    client.tap("btnCross");
    client.wait(0.6);
    // Each tap gives its own tip, so two are expected in all.
    client.tap("btnCross");
    EXPECT_EQ(tips, 2);
    EXPECT_FALSE(crossServerRankView.isShown());
}

}  // namespace
}  // namespace game::rank
