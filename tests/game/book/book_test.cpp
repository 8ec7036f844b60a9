/*
 * Plays the study room against hand-written replies: servants are seated, picked, collected and
 * sent off all at once. Most tests begin with the same six servants and then compare what is on
 * the screen, or the exact request that a tap sends. Time matters, since a study is over only when
 * its clock has run out. The last test walks through other sets of screens with a ready-made
 * player.
 */
#include "game/book/book.h"
#include "client.h"
#include "game/home/home.h"
#include "gameui/switches.h"
#include "sornmvc/config.h"

using namespace game::book;

namespace {

/// 1 sits at a desk, 2 has nothing more to learn for battle, 3 nothing at all, 4 is away.
void seatSome(Client& client) {
    // The server's time is 1000 and the study ends at 1002, so it has two seconds to run.
    client.reply(R"({"a":{"system":{"sys":{"time":1000}},
        "school":{"base":{"desk":3},"list":[{"id":1,"hid":1,"cd":{"next":1002,"label":"school"}}]},
        "hero":{"heroList":[{"id":1,"aep":{"e1":9000},"pkskill":[{"id":1}]},{"id":2,"epskill":[{"id":1}]},{"id":3},
                            {"id":4,"banish":1,"pkskill":[{"id":1}]},{"id":5,"aep":{"e1":900},"pkskill":[{"id":1}]},
                            {"id":6,"aep":{"e1":1200},"pkskill":[{"id":1}]}]}}})");
}

}  // namespace

TEST(Book, AStudyCanBeCollectedOnceItsClockHasRunOut) {
    Client client;
    seatSome(client);
    client.show(bookView);
    client.tap("石敢言");
    // The clock still runs, so the tap must not ask for the result.
    EXPECT_EQ(client.sent(), "");
    client.wait(3);
    client.reply("{}");  // to the clock's own question
    client.tap("已读完");
    EXPECT_EQ(client.sent(), R"({"school":{"over":{"id":1}}})");
}

TEST(Book, ThePickerOffersTheFreeAndTheBestFirst) {
    Client client;
    seatSome(client);
    client.show(bookChooseView, 2);
    // 6 with 1200 comes before 5 with 900. 1 has 9000 but sits at a desk, so he follows them, and
    // 2 comes last; 3 and 4 are not offered.
    EXPECT_EQ(client.read("name"), "江不渡, 柳问渠, 石敢言, 周小算");
    EXPECT_EQ(client.count("已派遣"), 1);
    client.tap("派遣");
    EXPECT_TRUE(client.sent().starts_with(R"({"school":{"start":{"hid":)") && client.sent().ends_with(R"(,"id":2}}})"));
}

TEST(Book, TheStudySetKeepsItsTicksAndGoesOutAsNumbers) {
    Client client;
    seatSome(client);
    // The record holds its ids as text and names 4, who is away: he must drop out and leave his
    // place to another.
    client.reply(R"({"a":{"school":{"record":[{"hid":"4"},{"hid":"5"}]}}})");
    client.show(studySetChooseView);
    client.tap("石敢言");
    // News of a servant arrives between two ticks; the tick set before it has to survive.
    client.reply(R"({"u":{"hero":{"heroList":[{"id":5,"exp":1}]}}})");
    client.tap("江不渡");
    client.tap("周小算");  // one more than there are desks
    client.tap("okBtn");
    EXPECT_EQ(client.sent(), R"({"school":{"set":{"hids":[{"hid":6},{"hid":5},{"hid":1}]}}})");
    client.reply(R"({"s":0})");
    client.wait(0.5);
    EXPECT_TRUE(studySetChooseView.isShown());
}

TEST(Book, AnyNumberOfDesksOpensTheStudySet) {
    Client client;
    seatSome(client);
    // Too large for 32 bits, and far too many for any work done once per desk.
    client.reply(R"({"u":{"school":{"base":{"desk":9000000000000000}}}})");
    client.show(studySetChooseView);
    EXPECT_TRUE(client.sees("okBtn"));
}

TEST(Book, OneKeyNeedsVipAndAFreeDeskAndTheEleventhHasNoPrice) {
    Client client;
    proxy<GobalSwitchProxy>().setSettings("oneKeyStudy:1");
    client.reply(
        R"({"a":{"user":{"user":{"vip":2}},"school":{"base":{"desk":1},"list":[{"id":1,"hid":1,"cd":{"next":9,"label":"school"}}]}}})");
    EXPECT_FALSE(proxy<game::home::HomeProxy>().learnCan);
    client.show(bookView);
    EXPECT_FALSE(client.sees("setMember"));
    client.tap("oneKeyStudy");
    EXPECT_TRUE(client.sees("VIP3开启一键派遣"));
    client.reply(R"({"u":{"user":{"user":{"vip":3}}}})");
    client.tap("oneKeyStudy");
    // The rank is enough now, but the only desk is taken, so nothing goes out.
    EXPECT_EQ(client.sent(), "");
    client.reply(R"({"u":{"school":{"base":{"desk":10}}}})");
    // Ten desks are the most that can be had, so there is no price for a next one.
    EXPECT_FALSE(BookProxy::getNeedCash());
    client.tap("oneKeyStudy");
    EXPECT_EQ(client.sent(), R"({"school":{"allstart":[]}})");
    client.reply(R"({"u":{"school":{"list":[{"id":1,"cd":{"next":0}}]}}})");
    EXPECT_TRUE(proxy<game::home::HomeProxy>().learnCan) << "somebody has finished";
}

TEST(Book, ServantsAndDesksCanBeReachedInTheSetsForAReview) {
    for (const std::string set : {"2", "3"}) {
        Client client(Client::veteran);
        config().checkSkin = set;
        client.play("do PlayerCommand.servant\ntap bg\nsees btnTba\nhome");
        client.play("show game.book.BookView\ntap 已读完\nsees 书案：1/4");
    }
}
