/*
 * Plays festival scenes against a simulated client: replies take the server's part, scripts the
 * player's, and the checks look at the screen or at requests still without an answer. Replies
 * count in order, since one that meets a waiting request is its answer and another arrives as
 * news. The last two tests start from the veteran's record and change single values in it.
 */
#include "game/nationalDay/nationalDay.h"
#include "client.h"

using namespace game::nationalDay;

TEST(NationalDay, LoginGiftsAreAskedForOnceThoughTheAnswerRepeatsTheList) {
    const std::string hub =
        R"({"s":1,"a":{"gqhuodong":{"info":[{"id":4,"sTime":"1700000000","eTime":"1900000000"}]}}})";
    Client client;
    client.reply(hub);
    EXPECT_EQ(client.unanswered(), Texts{R"({"huodong":{"hd465Info":[]}})"});
    // This list is the answer to the request above, so it must not set off another; otherwise each
    // answer would bring the next request without end.
    client.reply(hub);
    EXPECT_EQ(client.unanswered(), Texts());
    client.reply(hub);
    EXPECT_EQ(client.unanswered().size(), 1u) << "of a new list they are asked for again";
    client.reply(R"({"s":1})");
}

TEST(NationalDay, YesterdaysStickIsNoLongerOfferedForReading) {
    Client client;
    client.reply(R"({"a":{"qqhuodong":{"info":{"qq":{"qian":3,"money":20}}}}})");
    client.show(askSignView);
    client.play("tap readBtn\nsees okBtn");
    client.reply(R"({"a":{"qqhuodong":{"info":{"qq":{"qian":0}}}}})");
    client.play("sees not okBtn\nsees hintBtn");
}

TEST(NationalDay, AServantMarchesThoughTheOtherOneWasRefused) {
    Client client;
    client.reply(R"({"a":{"hero":{"heroList":[{"id":1,"level":1,"aep":{"e1":5}},{"id":2,"level":1,"aep":{"e1":7}}]},
                          "bqhuodong":{"rand":[{"id":1},{"id":2}],"user":{"shili":0}}}})");
    client.show(paradeArmyView, false);
    client.show(myDispatchView);
    client.play("tap name #1\ntap name #2\ntap okBtn");
    client.reply(R"({"s":0})");
    client.reply(R"({"s":1,"a":{"bqhuodong":{"paiqian":[{"id":1}]}}})");
    EXPECT_EQ(client.unanswered(), Texts());
    client.play("tap closeBtn\nwait 3");
    // The accepted servant's 5 is all that counts; 12 would mean that the refused one's 7 had
    // slipped in.
    EXPECT_TRUE(client.sees("*\n5"));
    EXPECT_TRUE(client.sees("slot1/face"));
    EXPECT_FALSE(client.sees("slot2/face"));
}

TEST(NationalDay, TrainingCountsAlsoForWhoIsInTheParadeAlready) {
    Client client(Client::veteran);
    client.play(
        "do openActView 57 471\ntap frward\ntap 雷大锤\ntap okBtn\nwait 4\ngiven hero.heroList.4.aep.e1 500000");
    client.play("home\ndo openActView 57 471\ntap rank\nsees 538976");
}

TEST(NationalDay, EachPackageIsDoubledOnceMore) {
    Client client(Client::veteran);
    client.play(R"(given notes.charge.bills [{"id":1,"price":30}])");
    newCS("order.orderBack").send();
    client.play("do goldBuy\nsees not double near 30元\nskip 8d\nsees double near 30元");
}
