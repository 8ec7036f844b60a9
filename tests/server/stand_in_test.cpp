// The stand-in's kit, and what the features have brought to it.
#include <unistd.h>
#include "client.h"
#include "engine/log.h"
#include "sc/mail.h"
#include "sc/player.h"
#include "server/book.h"
#include "server/fill.h"
#include "server/game.h"

namespace {

using server::List;
using server::Player;

/// One player without any share, and what is said about him.
struct Table {
    // The time is small and fixed, which keeps expected times easy to follow. The callback for
    // complaints holds this, so a Table must not be copied or moved.
    Table() {
        store.now = 1000;
        store.complain = [this](const std::string& line) { complaints.push_back(line); };
    }
    // One call is one request: the rule runs on the table's store and the changes come back as
    // JSON. What earlier calls have stored is still there, while an exception that is no refusal
    // passes through to the test.
    std::string serve(const server::Rule& rule) { return server::write(server::serve(store, random, rule)); }

    server::Store store;
    engine::Random random;
    Texts complaints;
};

// Replies and rules are found by the name of their action. A misspelled name would never be asked
// for, so each is checked against the actions that the client declares.
TEST(StandIn, AnswersActionsThatExist) {
    const auto& book = server::Book::get();
    EXPECT_EQ(book.faults, Texts());
    for (const auto& [action, reply] : book.replies) EXPECT_TRUE(cs::isDeclared(action)) << action;
    for (const auto& [action, rule] : book.rules) EXPECT_TRUE(cs::isDeclared(action)) << action;
}

// The reply to a login is read by the client's own code, which shows that its form is right and
// not just its content.
TEST(StandIn, BothPlayersFitTheClient) {
    for (const std::string who : {"newcomer", "veteran"}) {
        Client client;
        client.reply(client.game.ask(client.game.enter(who).uid, "guide.login"));
        // One line checks both players: the veteran must be above level 10 and the newcomer must
        // not.
        EXPECT_EQ(sc::user().user.level > 10, who == "veteran");
        EXPECT_FALSE(sc::mail().mailList.empty());
    }
}

TEST(StandIn, EmptyTablesEndNoLogin) {
    namespace fs = std::filesystem;
    const auto login = [] {
        // The process id in the name keeps test runs that go on at the same time apart.
        const fs::path folder = fs::temp_directory_path() / ("velk-empty-" + toText(getpid()));
        create_directories(folder / "res/auto/lang");
        // The server's data and res/muta are linked while res/auto stays empty but for its folder
        // lang. The targets are made absolute while the old working directory still applies;
        // relative ones would point into the new folder.
        for (const char* part : {"server", "res/muta"}) create_directory_symlink(fs::absolute(part), folder / part);
        fs::current_path(folder);
        bool hasAll = true;
        for (const char* who : {"newcomer", "veteran"}) {
            server::StandIn game;
            // With &= the second player is asked even if the first has failed.
            hasAll &= game.ask(game.enter(who).uid, "guide.login").find(R"("mailList")") != std::string::npos;
        }
        fs::remove_all(folder);
        // _Exit ends the process at once, without the clean-up of static objects, so its code
        // carries nothing but the result. That is why the folder is removed before it.
        std::_Exit(hasAll ? 0 : 1);
    };
    GTEST_FLAG_SET(death_test_style, "threadsafe");  // in a process of its own, as the tables are read once
    EXPECT_EXIT(login(), testing::ExitedWithCode(0), "");
}

// The steps share one table and build on each other, so their order matters. Changed fields come
// under "u"; a list or section that is replaced or loses a row comes whole under "a". Notes are
// the server's own and are not told, which leaves "null".
TEST(StandIn, WhatIsWrittenGoesIntoTheReply) {
    const std::pair<server::Rule, std::string> steps[] = {
        {[](Player& p) { p.user()["bmap"] += 2; }, R"({"u":{"user":{"user":{"bmap":3}}}})"},  // from its default
        {[](Player& p) {
             // The rows are told apart by their id: the next steps address the one with 7 and the
             // one with 4, wherever they stand in the list.
             p["mail.mailList"] = List{{{"id", 4}}, {{"id", 7}}};
         },
         R"({"a":{"mail":{"mailList":[{"id":4},{"id":7}]}}})"},
        {[](Player& p) { p["mail.mailList.7.rts"] = 5; }, R"({"u":{"mail":{"mailList":[{"id":7,"rts":5}]}}})"},
        {[](Player& p) { p["mail.mailList.4"].remove(); }, R"({"a":{"mail":{"mailList":[{"id":7,"rts":5}]}}})"},
        {[](Player& p) { p.notes("secret") = 1; }, "null"},
        {[](Player& p) { p["user.changjing.set"] = 2; }, R"({"u":{"user":{"changjing":{"set":2}}}})"},
        {[](Player& p) {
             p["user.changjing.list"].append({{"id", 1}});
         },  // an "a" would reset `set`
         R"({"a":{"user":{"changjing":{"set":2,"list":[{"id":1}]}}}})"},
        {[](Player& p) {
             // Assigning a whole section drops what it held before: set is gone from the reply,
             // and the list is told as empty so that the client drops its row.
             p["user.changjing"] = {{"ver", 3}};
         },
         R"({"a":{"user":{"changjing":{"ver":3,"list":[]}}}})"},
        {[](Player& p) {
             // tell() puts the rows into the reply without storing them. The next step sends the
             // same place and finds it empty.
             p["user.job"].tell(List{{{"job", 1}}});
         },
         R"({"a":{"user":{"job":[{"job":1}]}}})"},
        {[](Player& p) { p["user.job"].send(); }, R"({"a":{"user":{"job":[]}}})"},
    };
    Table table;
    for (const auto& [rule, reply] : steps) EXPECT_EQ(table.serve(rule), reply);
    EXPECT_EQ(table.complaints, Texts());
}

// The payment begins with item 11, of which there is enough, and then fails at the gold, 11
// against 10. Afterwards both must be as before, so the item already taken has come back.
TEST(StandIn, ARefusalUndoesTheRequest) {
    Table table;
    table.serve([](Player& p) { p.give({{server::gold, 10}, {11, 2}}); });
    EXPECT_EQ(table.serve([](Player& p) {
        p.pay({{11, 2}, {server::gold, 11}});
    }),
              R"({"a":{"system":{"errror":{"msg":"元宝不足","type":10001}}},"s":0})");
    // Item 12 was never given and counts as 0.
    table.serve([](Player& p) {
        EXPECT_EQ((std::vector{p.owned(server::gold), p.owned(11), p.owned(12)}), (std::vector<Id>{10, 2, 0}));
    });
}

// A refusal is an answer, but a fault in a rule is an exception. The first part shows that it
// leaves nothing behind in the store, the second that the whole server turns it into a refusal and
// a line in the log, and goes on.
TEST(StandIn, AFaultEndsItsRequestAndNotTheServer) {
    Table table;
    EXPECT_THROW(table.serve([](Player& p) {
        // The gold is given before the fault, so that there is something to undo.
        p.give({{server::gold, 10}});
        p.user()["name"] = process().language;  // there is no client
    }),
                 std::logic_error);
    EXPECT_EQ(table.serve([](Player& p) { EXPECT_EQ(p.owned(server::gold), 0); }), "null");

    server::StandIn game;
    Texts complaints;
    game.log = [&](const std::string& line) { complaints.push_back(line); };
    // The capture enters the player once, when the lambda is created. That has to be before the
    // clock is replaced by one that fails.
    const auto isRefused = [&, login = game.enter("newcomer")] {
        return game.answer({"/game", R"({"guide":{"randName":{}}})", {{"uid", login.uid}, {"token", login.token}}})
            .starts_with(R"({"s":0)");
    };
    // process() has no engine here, so each look at the clock throws.
    game.now = [] { return process().clock.second(); };
    EXPECT_TRUE(isRefused());
    EXPECT_EQ(complaints, Texts{"guide.randName ends early: there is no engine"});
    game.now = [] { return 1700000000; };
    // The same request with the same login succeeds as soon as the clock works.
    EXPECT_FALSE(isRefused());
}

// The mailbox holds 100 letters and 103 are sent, each with as much gold as its number. The three
// oldest leave the box, and their gifts, 1 + 2 + 3 = 6, go to the player and are not lost.
TEST(StandIn, AFullMailboxHandsOutTheOldestLetter) {
    Table table;
    table.serve([](Player& p) {
        for (Id gift = 1; gift <= 103; ++gift) p.post("信", "", {{server::gold, gift}});
        EXPECT_EQ(p["mail.mailList"].size(), 100);
        EXPECT_EQ(p.owned(server::gold), 1 + 2 + 3);
    });
    EXPECT_EQ(table.complaints, Texts());
}

// One unit comes every 60 seconds, up to 3. The countdown begins at 1000 with the next at 1060. At
// 1130 two have come, at 1060 and 1120, and the next is due at 1180. At 9000 it is full, and a
// next of 0 says that nothing is pending.
TEST(StandIn, CountdownsRefillAndEnd) {
    Table table;
    const auto refillAt = [&](Id now) {
        table.store.now = now;
        // The player is built for each look but works on the same store, so the countdown goes on
        // from the look before.
        Player player(table.store, server::Book::get(), table.random);
        const server::Spot cd = player["user.changjing.list.1.cd"];
        cd.refill(3, 60, "any");
        return std::pair<Id, Id>(cd["num"], cd["next"]);
    };
    EXPECT_EQ(refillAt(1000), std::pair(0L, 1060L));
    EXPECT_EQ(refillAt(1130), std::pair(2L, 1180L));
    EXPECT_EQ(refillAt(9000), std::pair(3L, 0L));

    // The clock still stands at 9000 from the last look, so this countdown ends at 9005.
    table.serve([](Player& p) { p["user.pvb2"].start(5, "nobody's"); });
    table.store.now += 5;
    // The rule does nothing. The end of the countdown is told along with whatever request comes
    // next.
    EXPECT_EQ(table.serve([](Player&) {}), R"({"u":{"user":{"pvb2":{"next":0}}}})");
}

// A rule that names a field, row or action which does not exist, or writes text into a number,
// must be reported and must not end the request with an exception.
TEST(StandIn, MistakesAreComplaints) {
    const server::Rule mistakes[] = {
        [](Player& p) { p["user.user.nn"] = 1; },
        [](Player& p) { p.user()["cash"] = p["user.nn"]; },
        [](Player& p) {
            p.user() = {{"nn", 1}};
        },
        [](Player& p) { p.user()["cash"] = "much"; },
        [](Player& p) { p["mail.mailList"].find("rts", 9)["rts"] = 1; },
        [](Player& p) { p.perform("mail.nn"); },
    };
    for (const auto& mistake : mistakes) {
        // A new table for each mistake, so that a complaint about one cannot cover the silence
        // about another.
        Table table;
        table.serve(mistake);
        // The difference of the addresses is the index of the mistake in the list.
        EXPECT_FALSE(table.complaints.empty()) << &mistake - mistakes;
    }
    for (const char* expression : {"$a.nn+1", "$nn", "$now+", "$user.user.name-1"}) {
        Table table;
        // The expressions that fill replies are held to the same rule: unknown names, an operator
        // without its right side and arithmetic with a text are reported.
        table.serve([&](Player& p) { server::fill(server::text(expression), p, table.store.complain); });
        EXPECT_FALSE(table.complaints.empty()) << expression;
    }
}

// The rows are written into fields that belong to the penalty ranking, and no complaint may
// follow, so their form fits there. With 900 against a best of 1000 he comes second.
TEST(StandIn, ARankingFitsAnyRecord) {
    Table table;
    table.serve([](Player& p) {
        const auto ranking = p.ranking(900, 1000);
        p["penalize.scoreRank"] = ranking.rows;
        p["penalize.myScore"] = ranking.mine;
        p["penalize.clublist"] = p.unionRanking(0, 1000).rows;
        EXPECT_EQ(p["penalize.scoreRank.2.num"], 900);
        EXPECT_EQ(p["penalize.myScore.myScorerank"], 2);
    });
    EXPECT_EQ(table.complaints, Texts());
}

// The activity lasts three days. Without the note isVeteran a login does not open it. For a
// veteran it still has the same end on day 4, and on day 6 a new round has begun.
TEST(StandIn, AnActivityOpensForTheVeteranAndAgainAfterItsEnd) {
    // This is a copy, so the activity added here does not get into the book that other tests
    // share.
    server::Book book = server::Book::get();
    server::Rules(book).activity({.id = 9001, .type = 2, .title = "试", .days = 3});
    Table table;
    Player player(table.store, book, table.random);
    const auto endAtLogin = [&](Id days) {
        // The day's start is set together with the time, since the table has no server that would
        // keep them in step.
        table.store.now = table.store.today = 1800000000 + days * server::day;
        book.atLogin.front()(player);
        return Id(player.activity(9001)["eTime"]);
    };
    EXPECT_EQ(endAtLogin(0), 0);
    player.notes("isVeteran") = 1;
    const Id end = endAtLogin(0);
    EXPECT_GT(end, player.now() + 3 * server::day);
    EXPECT_EQ(endAtLogin(4), end) << "its results are on show";
    EXPECT_GT(endAtLogin(6), player.now());
    player["penalize.cfg.info"] = player.info(9001);
    EXPECT_EQ(player["penalize.cfg.info.title"].text(), "试");
    EXPECT_EQ(table.complaints, Texts());
}

// Using the item as if it were a box has to be refused with the message for items that work
// elsewhere.
TEST(StandIn, ACardIsNoBoxOfSurprises) {
    server::StandIn game;
    const std::string uid = game.enter("veteran").uid;
    const std::string answer = game.ask(uid, "item.useitem", server::Value{{"id", 115}, {"count", 1}});
    EXPECT_NE(answer.find("这件道具不能这样用"), std::string::npos);
}

// Each call starts a server on the same folder and ends it again. The cash is read from the login
// and set to 7 afterwards, so the first call sees the newcomer's share and the second sees the
// saved 7. A share given again would replace or raise it.
TEST(StandIn, ASavedPlayerGetsNoShareTwice) {
    const auto folder = std::filesystem::temp_directory_path() / ("velk-players-" + toText(getpid()));
    const auto loginAfterStart = [&] {
        server::StandIn game(folder);
        game.now = [] { return 1800000000; };
        const std::string uid = game.enter("newcomer").uid;
        const server::Value reply = *Json::parse(game.ask(uid, "guide.login"));
        game.given(uid, "user.user.cash", server::Value(7));
        return reply["a"]["user"]["user"].whole("cash");
    };
    EXPECT_NE(loginAfterStart(), 7);
    EXPECT_EQ(loginAfterStart(), 7);
    std::filesystem::remove_all(folder);
}

// While saving fails, the player is told so only after the trouble has lasted. Once it is gone,
// the end of the server must still write what was held back.
TEST(StandIn, WhatAFullDiskDoesNotTakeIsToldAndSavedAtTheEnd) {
    const auto folder = std::filesystem::temp_directory_path() / ("velk-late-" + toText(getpid()));
    std::string note;
    {
        server::StandIn game(folder);
        server::Id second = 1800000000;
        game.now = [&] { return second; };
        const std::string uid = game.enter("newcomer").uid;
        note = "players/" + uid + ".json";
        // A folder now has the name under which the server first writes the new note, so every
        // attempt to save this player fails.
        create_directories(folder / (note + ".new"));
        const auto isTold = [&] {
            // The type 507 in the reply is the sign that the player is told.
            return game.given(uid, "user.user.cash", server::Value(7654321)).find(R"("type":507)") != std::string::npos;
        };
        EXPECT_FALSE(isTold());
        EXPECT_FALSE(isTold()) << "a shortage may pass";
        second += server::minute;
        EXPECT_TRUE(isTold());
        // With the obstacle gone, the save at the end of this block, when the server is destroyed,
        // can succeed.
        remove(folder / (note + ".new"));
    }
    EXPECT_NE(engine::Files({}, folder).load(note).value_or("").find("7654321"), std::string::npos);
    std::filesystem::remove_all(folder);
}

/// What the account centre says: 0 means yes.
std::string visit(server::StandIn& game, const std::string& page, const std::string& name,
                  const std::string& password) {
    // The answer is cut to 11 characters, the length of {"status":0, so that what follows the
    // status does not matter.
    return game.answer({page, "", {{"username", name}, {"password", password}}}).substr(0, 11);
}

// An unusable name is refused, and the accounts registered before it still open after a restart.
// Then the file itself is damaged: it is put aside under another name, and the games that belonged
// to it go away too.
TEST(StandIn, NoNameSpoilsTheAccountsOfTheOthers) {
    const auto folder = std::filesystem::temp_directory_path() / ("velk-accounts-" + toText(getpid()));
    const std::string register_ = "/register.php", yes = R"({"status":0)";
    // This server lives for one statement, so the next one knows the account just from the folder.
    EXPECT_EQ(visit(*std::make_unique<server::StandIn>(folder), register_, "lizhi", "secret"), yes);
    {
        server::StandIn game(folder);
        // The two bytes after "li" are not valid UTF-8, so the name could not be written into a
        // JSON file properly.
        EXPECT_NE(visit(game, register_, "li\xB5\xC0", "secret"), yes);
        EXPECT_EQ(visit(game, register_, "lizhi", "secret"), yes) << "he has missed the first answer";
        EXPECT_NE(visit(game, register_, "lizhi", "another"), yes);
    }
    EXPECT_EQ(visit(*std::make_unique<server::StandIn>(folder), "/account/fastLogin.php", "lizhi", "secret"), yes);

    const engine::Files files({}, folder);
    files.save("accounts.json", "{half");
    files.save("players/1000001.json", R"({"user":{}})");
    Texts complaints;
    // The log is redirected before the server starts, as it may complain while it reads its files.
    engine::sendLogTo([&](const std::string& line) { complaints.push_back(line); });
    server::StandIn game(folder);
    visit(game, register_, "lizhi", "secret");
    EXPECT_EQ(files.load("accounts.json.unreadable1"), "{half");
    EXPECT_FALSE(files.hasNote("players/1000001.json")) << "whoever registers next would get his game";
    EXPECT_EQ(complaints.size(), 2U);
    std::filesystem::remove_all(folder);
}

// All these logins have the openid "1" and differ in their openkey. Each key gets a game of its
// own, and a key that returns gets the same one again.
TEST(StandIn, TellsAccountsWithoutANameByTheirTokens) {
    const auto folder = std::filesystem::temp_directory_path() / ("velk-nameless-" + toText(getpid()));
    engine::Files({}, folder).save("accounts.json", R"({"lizhi":{},"1":{}})");  // one game for all, as it was
    server::StandIn game(folder);
    const auto enter = [&](const std::string& token) {
        const auto reply = Json::parse(
            game.answer({"/game", R"({"login":{"loginAccount":{"openid":"1","openkey":")" + token + "\"}}}"}));
        return server::Value(*reply)["a"]["loginMod"]["loginAccount"].whole("uid");
    };
    // The braces fix the order of the four calls from left to right, so the first key gets the
    // lower uid.
    const std::vector uids{enter("first"), enter("second"), enter("first"), enter("second")};
    EXPECT_EQ(uids, (std::vector<Id>{1000002, 1000003, 1000002, 1000003}));
    std::filesystem::remove_all(folder);
}

// Being registered is not enough. A uid with an empty token is refused, and so is a server id of
// nineteen digits; login.verify, in contrast, needs neither uid nor token.
TEST(StandIn, LetsInOnlyWhoHasEntered) {
    server::StandIn game;
    const auto isRefused = [&](const std::string& body, const std::map<std::string, std::string>& query) {
        return game.answer({"/game", body, query}).find(R"("s":0)") != std::string::npos;
    };
    game.answer({"/register.php", "", {{"username", "lizhi"}, {"password", "secret"}}});
    EXPECT_TRUE(isRefused(R"({"guide":{"login":{}}})", {{"uid", "1000001"}, {"token", ""}}));
    EXPECT_TRUE(isRefused(R"({"login":{"loginAccount":{"openid":"x"}}})", {{"sevid", "9000000000000000000"}}));
    EXPECT_FALSE(isRefused(R"({"login":{"verify":{}}})", {}));
}

// The field rsn marks a request. Whoever sends the same mark again gets the stored answer, as a
// client does that has missed the first one, while a new mark makes the server draw anew.
TEST(StandIn, AnswersARepeatedRequestAsBefore) {
    server::StandIn game;
    game.now = [] { return 1700000000; };
    const auto login = game.enter("veteran");
    const auto ask = [&](const std::string& section, const std::string& mark) {
        return game.answer(
            {"/game", "{" + section + R"(,"rsn":")" + mark + "\"}", {{"uid", login.uid}, {"token", login.token}}});
    };
    // The draw depends on chance, so two equal answers mean that the second was not drawn. The
    // other request stands for the client's regular question for the time.
    const std::string draw = R"("guide":{"randName":[]})", clock = R"("user":{"adok":{"label":""}})";
    const std::string first = ask(draw, "3abc~1");
    ask(clock, "3abc~2");
    EXPECT_EQ(ask(draw, "3abc~1"), first) << "a clock has asked in between";
    EXPECT_NE(ask(draw, "3abc~3"), first);
}

// The price is learned from the first purchase. Its answer must then survive 50 polls, 80 requests
// an hour apart and a restart, without a second payment.
TEST(StandIn, APurchaseThatIsRepeatedIsMadeOnce) {
    const auto folder = std::filesystem::temp_directory_path() / ("velk-repeated-" + toText(getpid()));
    std::optional<server::StandIn> game;
    server::StandIn::Login login;
    server::Id second = 1893499200;
    const auto start = [&] {
        // emplace() destroys the old server before it builds the new one, so whatever the old one
        // saves at its end is there to be read. The clock and the login have to be set again for
        // the new one.
        game.emplace(folder);
        game->now = [&] { return second; };
        login = game->enter("newcomer");
    };
    const auto ask = [&](const std::string& section, const std::string& mark) {
        return game->answer(
            {"/game", "{" + section + R"(,"rsn":")" + mark + "\"}", {{"uid", login.uid}, {"token", login.token}}});
    };
    // The cash comes from "u", the part with the changed fields, so this works for answers in
    // which the cash has changed.
    const auto cash = [](const std::string& answer) {
        return server::Value(*Json::parse(answer))["u"]["user"]["user"].whole("cash");
    };
    start();
    game->given(login.uid, "user.user.cash", server::Value(1000));
    const std::string buy = R"("shop":{"shopLimit":{"id":1}})";
    const std::string first = ask(buy, "3abc~buy");
    const auto price = 1000 - cash(first);
    EXPECT_GT(price, 0);
    for (int poll = 0; poll < 50; ++poll) ask(R"("order":{"orderBack":[]})", "3abc~" + toText(poll));
    EXPECT_EQ(ask(buy, "3abc~buy"), first);
    for (int time = 0; time < 80; ++time) {
        second += server::hour;
        ask(R"("user":{"adok":{"label":""}})", "3abc~back" + toText(time));
    }
    EXPECT_EQ(ask(buy, "3abc~buy"), first) << "he has left the game and come back, again and again";
    start();
    EXPECT_EQ(ask(buy, "3abc~buy"), first) << "the server has died meanwhile";
    // A new mark is a new purchase, so two prices are gone from the 1000. Had one of the
    // repetitions been charged, it would be more.
    EXPECT_EQ(cash(ask(buy, "3abc~more")), 1000 - 2 * price);
    // Here nobody enters after the start, so the payment has to find the player in the folder.
    game.emplace(folder);
    EXPECT_EQ(game->answer({.path = "/pay/", .query = {{"bill", login.uid + ":25:1"}}}), R"({"status":0})")
        << "nobody has come since the server's last start";
    // The server has to end before its folder is removed, since it may still write there at its
    // end.
    game.reset();
    std::filesystem::remove_all(folder);
}

// The purchase is the first request after seven days, so its answer also carries what the new day
// brings. It must be kept whole and returned in the same form.
TEST(StandIn, APurchaseThatBeginsADayIsMadeOnce) {
    server::StandIn game;
    server::Id second = 1893499200;
    game.now = [&] { return second; };
    const auto login = game.enter("veteran");
    const auto ask = [&](const std::string& section, const std::string& mark) {
        return game.answer(
            {"/game", "{" + section + R"(,"rsn":")" + mark + "\"}", {{"uid", login.uid}, {"token", login.token}}});
    };
    const std::string clock = R"("user":{"adok":{"label":""}})", buy = R"("shop":{"shopLimit":{"id":1}})";
    ask(clock, "3abc~1");
    second += 7 * server::day;
    const std::string first = ask(buy, "3abc~buy");
    // This asks in between under another mark, so the purchase is no longer the last request when
    // it is repeated.
    ask(clock, "3abc~2");
    // Comparing inside EXPECT_TRUE keeps a failure from printing both answers in full; the size is
    // told in their place.
    EXPECT_TRUE(ask(buy, "3abc~buy") == first)
        << "its answer of " << first.size() << " bytes tells of the new day, too";
}

}  // namespace
