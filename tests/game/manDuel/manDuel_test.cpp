/*
 * Tests the duel screens against answers made by duelIn, which sets the phase and one of the two
 * fighters. An answer can open the view by itself, so the tests care about who is still waiting
 * for it: a phase that has run out is asked for again, a player who has left is not pulled back,
 * and a result is shown only once a winner is known.
 */
#include "game/manDuel/manDuel.h"
#include "tests/client.h"

using namespace game::manDuel;

// The total is rounded to thousands and spread over six cells, the first taking all surplus
// digits. So 246813579 becomes 246814, and with 100 seconds left the first place is hidden: ? 4 6
// 8 1 4. Likewise 97531864207 becomes 97531864 and starts with 975.
TEST(ManDuel, ATotalShowsMorePlacesTowardsTheEnd) {
    const std::tuple<Id, Id, std::string> cases[] = {
        {246813579, 100, "? 4 6 8 1 4 "}, {14999, 59, "0 0 0 0 1 5 "},    {97531864207, 0, "975 3 1 8 6 4 "},
        {86420, 2000, "? ? ? 0 8 6 "},    {86420, 43199, "? ? ? ? ? 6 "}, {86420, 43200, "? ? ? ? ? ? "}};
    for (const auto& [total, left, expected] : cases) {
        std::string cells;
        for (const auto& cell : getTotalValArr(total, left)) cells += cell + " ";
        EXPECT_EQ(cells, expected);
    }
}

static std::string duelIn(Id state, Id left = 6) {
    return R"({"s":1,"a":{"djhuodong":{"duijue":{"cfg":{"state":)" + toText(state) + R"(,"set":{"pk":[{"pkID":)" +
           toText(left) + R"(,"skinID":6},{"pkID":2,"skinID":2}]}}}}}})";
}

TEST(ManDuel, APhaseThatIsOverIsAskedForOneRequestAtATime) {
    Client client;
    client.reply(duelIn(preparing));
    // Long enough for several requests, yet only one may be open while no answer comes.
    client.wait(3.5);
    EXPECT_EQ(client.unanswered().size(), 1u);
    client.reply(R"({"s":1,"u":{"djhuodong":{"duijue":{"pkID":6,"cfg":{"state":3}}}}})");
    client.wait(3);
    EXPECT_TRUE(client.unanswered().empty());
    client.tap("tabBtn2");
    EXPECT_TRUE(client.canTap("btn3_0")) << "who has waited may claim";
}

TEST(ManDuel, WhoHasLeftIsNotBroughtBackByALateAnswer) {
    Client client;
    client.show(awardPopuView);  // where he is afterwards
    client.reply(duelIn(preparing));
    client.wait(1.5);
    // He leaves while the request is still unanswered; the next reply is the late one.
    client.tap("closeBtn");
    client.reply(duelIn(preparing));
    client.wait(1);
    EXPECT_FALSE(manDuelView.isShown());
    cs::Request::again();
    EXPECT_TRUE(client.unanswered().empty()) << "nor by the next midnight";
    client.reply(duelIn(preparing));
    EXPECT_TRUE(manDuelView.isShown()) << "nobody but the hub has asked for this one";
}

TEST(ManDuel, TheResultWaitsUntilThereIsAWinner) {
    Client client;
    client.reply(duelIn(decided));
    client.tap("btn1");
    // Success without any details means there is no winner yet, so a tip appears in place of the
    // result.
    client.reply(R"({"s":1})");
    client.wait(0.5);
    EXPECT_TRUE(client.sees("正在结算中"));
    EXPECT_FALSE(resultShowView.isShown());

    client.tap("btn1");
    // Fighter 2 has won, and only the list named small may be shown.
    client.reply(R"({"s":1,"a":{"djhuodong":{"details":{"winID":2},
        "rank_list":{"small":[{"name":"小胜"}],"big":[{"name":"大败"}]}}}})");
    client.wait(0.5);
    EXPECT_TRUE(client.sees("小胜"));
    EXPECT_FALSE(client.sees("大败"));
    client.reply(duelIn(preparing, 5));
    EXPECT_FALSE(resultShowView.isShown()) << "the next two are to meet";
}
