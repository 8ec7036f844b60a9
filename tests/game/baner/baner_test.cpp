/*
 * Covers the way from the title screen into the game: the server list, the notes of servers
 * visited, the contact text, login and the back key. Some tests feed a plain client its replies;
 * those with Servers::standIn go through the HTTP line, where spoil can change an answer on its
 * way. Key presses and login answers are raised inside session().event, and a wait is needed
 * before their results are looked at.
 */
#include "game/baner/baner.h"
#include "client.h"
#include "game/login/login.h"
#include "game/mail/mail.h"
#include "platform/game_facts.h"
#include "platform/server_info.h"
#include "sornmvc/format.h"
#include "start/scramble.h"

using namespace game::baner;

// Names each server s and its id, with state 1. When last is below first the loop does not run and
// the list is empty, which a later test uses.
static std::string serverList(int first, int last) {
    std::string list;
    for (int id = first; id <= last; ++id)
        list += (id > first ? "," : "") + (R"({"id":)" + toText(id) + R"(,"name":"s)" + toText(id) + R"(","state":1})");
    return R"({"a":{"system":{"server_list":[)" + list + "]}}}";
}

TEST(Baner, ServersStandInTensAndATapChoosesOne) {
    Client client;
    client.reply(serverList(1, 23));
    // The newest server is chosen before anybody taps.
    EXPECT_EQ(serverinfo().name, "s23");
    client.show(newServerListView);
    // Groups stand newest first and keep their full range as a title: 21-30 holds three servers so
    // far.
    EXPECT_EQ(client.read("txt"), "21-30区, 11-20区, 1-10区");
    EXPECT_EQ(client.read("t1"), "s23, s22, s21");
    client.tap("1-10区");
    client.tap("s9");
    EXPECT_EQ(serverinfo().id, "9");
    EXPECT_FALSE(newServerListView.isShown());
}

TEST(Baner, TheServersEnteredLastAreKept) {
    Client client;
    client.reply(serverList(1, 3));
    // Server 1 is entered last, so it stands before 2 among the visited ones and is the choice
    // when the next list arrives.
    for (const Id id : {2, 1}) {
        pickByID(id);
        proxy<BanerProxy>().enter();
        client.wait(1);
    }
    // Server 1 now comes without a name and with an he of 4. The name s1 expected below can only
    // stem from the note of the visit.
    client.reply(R"({"a":{"system":{"server_list":[{"id":1,"he":4},{"id":2,"state":1},{"id":9,"state":1}]}}})");
    EXPECT_EQ(serverinfo().id, "1");
    client.show(newServerListView);
    EXPECT_TRUE(client.read("t1").starts_with("s1, s2, ")) << "as they were then";
    EXPECT_TRUE(client.sees("（已合服：4）"));
    // Server 1 is missing here, so its visit is dropped and 2 remains as the one visited.
    client.reply(serverList(2, 3));
    EXPECT_EQ(serverinfo().id, "3") << "the last one takes the place of one that is gone";
    EXPECT_EQ(proxy<BanerProxy>().visited().size(), 1U);
}

TEST(Baner, NotesOfVisitsAreReadAsFarAsTheyMakeSense) {
    // The quotation mark in the name has to be escaped on writing to come back unchanged.
    const Visits visits{{{7, {{.name = "a\"b", .id = 7, .he = 2, .url = "http://x"}, 99}}}, 7};
    const auto again = readVisits(writeVisits(visits));
    ASSERT_TRUE(again);
    EXPECT_EQ(again->newId, 7);
    EXPECT_EQ(again->list.at(7).name, "a\"b");
    EXPECT_EQ(again->list.at(7).inTime, 99);
    // Empty text, an array and an object without a list give no notes at all. A newId that is not
    // a number is tolerated, as the next line shows.
    EXPECT_FALSE(readVisits("") || readVisits("[1]") || readVisits(R"({"newId":7})"));
    EXPECT_TRUE(readVisits(R"({"list":[],"newId":"x"})")->list.empty());
}

TEST(Baner, TheLargestIdsAndTimesOverflowNothing) {
    for (const std::string vast : {"8999999999999999", "-8999999999999999", "9223372036854775807"}) {
        Client client;
        // The notes hold the number as text and the reply holds it bare, so both ways of reading
        // it are tried.
        process().store.set("serverData", R"({"newId":")" + vast + R"(","list":[{"state":1,"id":")" + vast + "\"}]}");
        client.reply(R"({"a":{"system":{"sys":{"time":)" + vast + R"(},"server_list":[{"state":1,"id":)" + vast +
                     "}]}}}");
        client.show(newServerListView);
        client.wait(2);
        const auto now = proxy<ServerClock>().second;
        EXPECT_FALSE(encryptTime(now).empty() || timeStamp(now).empty() || dateDiff(-now).empty());
        // The lengths are 16, 17 and 19 characters, so just the largest 64-bit number is expected
        // to be refused.
        EXPECT_EQ(client.complaints().size(), vast.size() > 17 ? 1U : 0U) << "no id is that large";
    }
}

TEST(Baner, ANameOfTenMegabytesDoesNotStopTheGame) {
    Client client;
    // There is nothing to compare afterwards: the test passes if both views open and the tap
    // returns.
    client.reply(R"({"a":{"system":{"server_list":[{"id":1,"state":1,"name":")" + std::string(10'000'000, 'x') +
                 "\"}]}}}");
    client.show(banerView);
    client.show(newServerListView);
    client.tap("1-10区");
}

TEST(Baner, TheBackKeyAsksOnce) {
    Client client;  // the gateway hasn't answered yet
    // Two key presses must give one question, so that a single 取消 is enough to clear it.
    for (int i = 0; i < 2; ++i) session().event([] { exitGame(); });
    client.tap("取消");
    EXPECT_FALSE(client.sees("大人，这就要退朝了吗？"));
    session().event([] { exitGame(); });
    client.tap("确定");
    EXPECT_TRUE(process().system.isOver());
}

TEST(Baner, ALoginMayBeAnsweredLateAndTwice) {
    Client client(Client::veteran);
    const auto enter = [&] {
        session().event([] { initGame(); });
        client.wait(1);
    };
    client.show(newServerListView);
    // Makes the first answer count as one for the title screen. It is not set again for the
    // second, which must leave the mail window open.
    proxy<BanerProxy>().isInBaner = true;
    enter();
    EXPECT_FALSE(newServerListView.isShown()) << "it belongs to the title screen";
    client.show(game::mail::mailView);
    enter();
    EXPECT_TRUE(client.sees("gBack_0")) << "he is in the game already";
}

TEST(Baner, TheContactTextIsReadAndNeverRun) {
    Client client;
    // The body is written like a Lua table. Its texts are joined to "one, two", while the size and
    // colour are not shown; a body of another form is shown as plain text.
    client.reply(R"({"a":{"system":{"kefu":{"body":"{{\"one, \"}, {\"two\", 30, {r=255}}}"}}}})");
    client.show(customerView);
    EXPECT_TRUE(client.sees("one, two"));
    client.reply(R"({"a":{"system":{"kefu":{"body":"os.exit {}"}}}})");
    client.wait(0.5);
    EXPECT_TRUE(client.sees("os.exit {}"));
}

TEST(Baner, EnteringAsksAgainForAListThatWasEmpty) {
    Client client(Client::Servers::standIn);
    bool isEmpty = true;
    // Holds isEmpty by reference: once it is false, the real server list passes unchanged.
    client.line->spoil = [&](const engine::HttpRequest& request, engine::HttpAnswer& answer) {
        if (isEmpty && request.address.find("serverlist") != std::string::npos) answer.body = serverList(1, 0);
    };
    client.wait(1);
    EXPECT_FALSE(client.sees(lang("common.reconnect"))) << "the line is in order";
    EXPECT_FALSE(proxy<BanerProxy>().getNowPickData());
    isEmpty = false;
    game::login::loginView.hide();
    client.tap("进入游戏");
    client.wait(1);
    EXPECT_TRUE(proxy<BanerProxy>().getNowPickData());
}

TEST(Baner, WhoIsBeingLetInIsOnTheTitleNoLonger) {
    Client client(Client::Servers::standIn);
    client.wait(1);
    for (const auto sign : {"快速注册", "注册并登录", "确定"}) client.tap(sign);
    EXPECT_TRUE(gameFacts().isOnTitle());
    session().event([] { initGame(); });
    // Checked without a wait, as the title has to be left within the event itself.
    EXPECT_FALSE(gameFacts().isOnTitle()) << "who switches the account now would still come in with the old one";
}

TEST(Baner, TheBackKeyLeadsAwayFromAServerThatIsDown) {
    Client client(Client::Servers::standIn);
    client.wait(1);
    for (const auto sign : {"快速注册", "注册并登录", "确定", "进入游戏"}) client.tap(sign);
    // Blanks just the answers from addresses with /game, so the servers needed for the title
    // screen still work on the way back.
    client.line->spoil = [](const engine::HttpRequest& request, engine::HttpAnswer& answer) {
        if (request.address.find("/game") != std::string::npos) answer = {};
    };
    client.tap("踏入仕途");
    ASSERT_TRUE(client.sees(lang("common.reconnect")));
    session().event([] { exitGame(); });
    client.wait(0.5);
    client.tap("gOk");
    client.wait(1);
    EXPECT_TRUE(banerView.isShown());
}
