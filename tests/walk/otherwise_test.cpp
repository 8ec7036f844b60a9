/*
 * Checks that walk::Otherwise can word a reply in other ways that mean the same to a client. The
 * client first takes in the known reply, then one permitted way retells the next, and the text
 * must match to the letter.
 */
#include "walk/otherwise.h"
#include "client.h"

TEST(Otherwise, EachWaySaysTheSame) {
    struct Case {
        std::string way, known, reply, retold;
    };
    // "In part" drops what the client knows already: hero 1 stays at level 5 and is left out, hero
    // 2 goes from 5 to 6 and moves from "a" to "u". The skins are told apart by hid, as both begin
    // with id 1.
    const Case cases[] = {
        {"lean user.user.cash", "{}", R"({"a":{"user":{"user":{"cash":0,"level":2}}}})",
         R"({"a":{"user":{"user":{"level":2}}}})"},
        {"in part hero.heroList", R"({"a":{"hero":{"heroList":[{"id":1,"level":5},{"id":2,"level":5}]}}})",
         R"({"a":{"hero":{"heroList":[{"id":1,"level":5},{"id":2,"level":6}]}}})",
         R"({"a":{},"u":{"hero":{"heroList":[{"level":6,"id":2}]}}})"},
        {"in part hero.skin", R"({"a":{"hero":{"skin":{"dressList":[{"hid":7,"id":1},{"hid":8,"id":1}]}}}})",
         R"({"a":{"hero":{"skin":{"dressList":[{"hid":7,"id":3},{"hid":8,"id":1}]}}}})",
         R"({"a":{},"u":{"hero":{"skin":{"dressList":[{"hid":7,"id":3}]}}}})"},
        {"turned round reply", "{}", R"({"s":1,"a":{}})", R"({"a":{},"s":1})"},
        {"as text mail.mailList.id", "{}", R"({"u":{"mail":{"mailList":[{"id":7}]}}})",
         R"({"u":{"mail":{"mailList":[{"id":"7"}]}}})"},
    };
    for (const auto& [way, known, reply, retold] : cases) {
        Client client;
        client.reply(known);
        walk::Otherwise voice;
        voice.allowed.emplace({way});
        std::string text = reply;
        voice.retell("user.any", text);
        EXPECT_EQ(text, retold) << way;
    }
}
