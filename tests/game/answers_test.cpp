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
        // Sends the request, gives the reply, allows half a second for the window and tells
        // whether the text is seen.
        const auto ask = [&](const std::string& reply) {
            client.play("do " + std::string(request));
            client.reply(reply);
            client.wait(0.5);
            return client.sees(shown);
        };
        EXPECT_TRUE(ask("{\"a\":{" + std::string(answer) + "}}")) << request;
        // Closing the windows does not restart the client, so whatever the first reply left behind
        // is still there when the empty second one arrives.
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
        // Half a second in, the result has come but is still being played out.
        client.play(std::string(open) + "\ndo " + request + "\nwait 0.5");
        // Empties the stored win as the next round would. The window must have kept its own copy
        // of the prizes to show them six seconds later.
        client.play("given " + std::string(section) + ".win []\nwait 6\nsees moreBtn\nsees not empty\nhome");
    }
}

// Each row holds a deed that starts a fight or debate, the news that cuts in, and the script that
// looks for the deed's own result.
TEST(Answers, NewsThatComeWhileAResultIsDueTakeNothingFromIt) {
    // The count of 600 belongs to the news alone, so seeing it in the union fight would mean that
    // the window took the wrong prize.
    const std::string prize = R"({"msgwin":{"items":[{"id":1,"count":600}]},"club":{"bigWin":{"cbosspkwin1":{}}}})",
                      place = R"({"wordboss":{"win":{"g2dRank":{}}}})", lostSeat = R"({"hanlin":{"win":{"tim":{}}}})";
    const std::string cases[][3] = {
        {"show LBossFightView\ntap btn_fight", place, "sees *第4波*"},
        {"skip 10m\nwait 2\nshow DBossFightView\ntap btn_fight", place, "sees \"战功 +10\""},
        {"do listinfo\ndo comein 2000501\ntap role3/touch\ntap 确定", lostSeat, "wait 7\nsees 辩论获胜"},
        {"do enterUnion\ngiven club.bigBossInfo [{\"id\":14}]\nshow UnionEliteFightView\ntap 出战", prize,
         "sees 获得贡献*\nsees not 获得贡献：0\nsees not 600"}};
    for (const auto& [deed, news, result] : cases) {
        Client client(Client::veteran);
        // The news follows the deed without a wait, while the result is still due.
        client.play(deed + "\nreply {\"a\":" + news + "}\n" + result);
    }
}
