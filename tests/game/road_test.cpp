// From a cold start to the first mail, as a newcomer taps his way.
#include "client.h"
#include "game/baner/baner.h"
#include "game/player/player.h"
#include "game/set/set.h"

/// What he sees first of these he taps: an answer to a message, then whatever lies farthest on the road. What has not
/// helped he does not tap again at once.
static std::string tapOn(Client& client, const std::string& before) {
    for (const std::string next :
         {"确定", "领取", "安家费", "gMail", "outImg", "踏入仕途", "注册并登录", "返回登录", "快速注册", "进入游戏"}) {
        if (next == before || !client.sees(next)) continue;
        client.tap(next);
        return next;
    }
    client.wait(1);
    return "";
}

/// The number of taps until the first gifts are claimed.
static int walk(Client& client) {
    constexpr int most = 40;
    int taps = 0;
    for (std::string last; !client.sees("recedImg") && taps < most; ++taps) last = tapOn(client, last);
    EXPECT_LT(taps, most);
    return taps;
}

TEST(Road, ANewcomerNeedsEightTaps) {
    Client client(Client::Servers::standIn);
    client.wait(1);
    EXPECT_EQ(walk(client), 8);
}

TEST(Road, ARestartAsksOnceAndLeadsBackToTheTitleScreen) {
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
    client.tap("进入游戏");
    client.wait(1);
    EXPECT_EQ(proxy<game::player::PlayerProxy>().isInHome, game::player::residence) << "he has an account and a role";
}

/// In place of an answer: a refusal, something that is none, silence.
static const engine::HttpAnswer spoilt[] = {{200, R"({"s":2,"status":1,"msg":"不行"})"}, {200, "<html>"}, {}};

TEST(Road, WhateverGoesWrongOnceThePlayerCanGoOn) {
    int requests = 0;
    for (const auto& bad : spoilt)
        for (int wrong = 0; wrong <= requests; ++wrong) {
            Client client(Client::Servers::standIn);
            requests = 0;
            client.line->spoil = [&](const auto&, engine::HttpAnswer& answer) {
                if (requests++ == wrong) answer = bad;
            };
            client.wait(1);
            SCOPED_TRACE("request " + toText(wrong) + " was answered " + toText(bad.status) + bad.body);
            walk(client);
            client.complaints();
        }
}
