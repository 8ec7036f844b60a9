// From a cold start into the game, as a newcomer taps his way.
#include "client.h"
#include "game/baner/baner.h"
#include "game/player/player.h"
#include "game/set/set.h"

/// What he sees first of these he taps: an answer to a message before all else. A name that is taken is none for him.
static std::string tapOn(Client& client, const std::string& before) {
    for (const std::string next : {"确定", "注册并登录", "返回登录", "快速注册", "踏入仕途", "进入游戏"}) {
        if (next == before || !client.sees(next)) continue;
        client.tap(next);
        return next;
    }
    client.wait(1);
    return "";
}

static int walk(Client& client) {
    using namespace game::player;
    int taps = 0;
    for (std::string last; proxy<PlayerProxy>().isInHome != residence && taps < 20; ++taps) last = tapOn(client, last);
    return taps;
}

TEST(Entry, ANewcomerNeedsFourTaps) {
    Client client(Client::Servers::standIn);
    client.wait(1);
    EXPECT_EQ(walk(client), 4);
}

TEST(Entry, ARestartAsksOnceAndLeadsBackToTheTitleScreen) {
    Client client(Client::Servers::standIn);
    client.wait(1);
    walk(client);
    client.show(game::set::setView);
    client.tap("btnChange");
    session().event([] { game::baner::exitGame(); });  // the back key asks the same
    EXPECT_EQ(client.count("是否返回登录界面？"), 1);
    client.tap("确定");
    client.wait(1);
    EXPECT_TRUE(game::baner::banerView.isShown());
    EXPECT_EQ(walk(client), 1) << "the device knows the account, the server the player";
}

/// In place of an answer: a refusal, something that is none, silence.
static const engine::HttpAnswer spoilt[] = {{200, R"({"s":2,"status":1,"msg":"不行"})"}, {200, "<html>"}, {}};

TEST(Entry, WhateverGoesWrongOnceThePlayerCanGoOn) {
    int requests = 0;
    for (const auto& bad : spoilt)
        for (int wrong = 0; wrong <= requests; ++wrong) {
            Client client(Client::Servers::standIn);
            requests = 0;
            client.line->spoil = [&](const auto&, engine::HttpAnswer& answer) {
                if (requests++ == wrong) answer = bad;
            };
            client.wait(1);
            EXPECT_LT(walk(client), 20) << "request " << wrong << " was answered " << bad.status << bad.body;
            client.complaints();
        }
}
