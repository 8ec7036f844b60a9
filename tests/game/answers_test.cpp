// What a request was about: a reply that says nothing of it shows nothing of the last one, and a later one takes
// nothing away from it.
#include "client.h"

TEST(Answers, NobodySeesTheOneThatWasAskedForBefore) {
    const struct {
        const char *request, *answer;
        std::string shown;
    } cases[] = {
        {"getPlayerInfo 8", R"("user":{"fuserhw":{"hero":[{"id":1}]}})", "txt_name"},
        {"sendHouseHoldRankInfo 1", R"("club":{"msscoreRank":[{"id":1,"name":"张三"}]})", "张三"},
        {"requestFightRank 1 5", R"("club":{"uidLog":{"list":[{"uid":1,"name":"张三"}]}})", "张三"},
        {"showTradeFight 1", R"("trade":{"fight":{"members":[{"coin":20000},{"coin":71234}]}})", "71234"},
    };
    for (const auto& [request, answer, shown] : cases) {
        Client client;
        const auto ask = [&](const std::string& reply) {
            client.play("do " + std::string(request));
            client.reply(reply);
            client.wait(0.5);
            return client.sees(shown);
        };
        EXPECT_TRUE(ask("{\"a\":{" + std::string(answer) + "}}")) << request;
        session().hideAll();
        EXPECT_FALSE(ask("{}")) << request;
    }
}

TEST(Answers, WhatHeHasWonIsShownThoughTheNextRoundBeginsWhileItMoves) {
    const char* games[][3] = {{"show ChristmasView 291", "zdPlay 10", "sdhuodong"},
                              {"show DoubleTwelveView 290", "zpPlay 10 1", "zphuodong"},
                              {"show CashCowView", "cashCowShakeTree 10", "zchuodong"},
                              {"show LanternView 330", "yxUpPlay 1 10", "yxhuodong"},
                              {"do openActView 24 337", "sendRecruit 10", "zmhuodong"}};
    Client client(Client::veteran);
    for (const auto& [open, request, section] : games) {
        client.play(std::string(open) + "\ndo " + request + "\nwait 0.5");
        client.play("given " + std::string(section) + ".win []\nwait 6\nsees moreBtn\nsees not empty\nhome");
    }
}
