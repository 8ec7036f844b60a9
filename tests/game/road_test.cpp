// From a cold start to the first mail and back to the title screen, as a newcomer taps his way.
#include "client.h"
#include "game/baner/baner.h"
#include "game/guide/guide.h"
#include "game/home/home.h"

/// Of these he taps the first that he sees: an answer to a message, then whatever lies farthest on the way. Where no
/// name has come, he asks for another (Button_5).
static const Texts there{"确定",         "领取",       "安家费",   "gMail",    "outImg",  "踏入仕途",
                         "box/Button_5", "注册并登录", "返回登录", "快速注册", "进入游戏"};
static const Texts back{"确定", "btnChange", "closeBtn", "setBtn"};

/// The number of taps until he has arrived. What has just been in vain he does not tap again at once.
static int follow(Client& client, const Texts& way, const std::function<bool()>& hasArrived) {
    constexpr int most = 40;
    int taps = 0;
    for (std::string last; !hasArrived() && taps < most; ++taps) {
        if (game::guide::createRoleView.isShown()) client.play("given user.guide.gnew 8");  // the tutorial has its own
        const auto next =
            std::ranges::find_if(way, [&](const auto& sign) { return sign != last && client.canTap(sign); });
        last = next == way.end() ? "" : *next;
        if (last.empty()) client.wait(1);
        else client.tap(last);
    }
    EXPECT_LT(taps, most);
    return taps;
}

static int claimTheFirstGifts(Client& client) {
    client.wait(1);
    return follow(client, there, [&] { return client.sees("recedImg"); });
}

/// The number of taps from the title screen to the residence.
static int startAgain(Client& client) {
    follow(client, back, [] { return game::baner::banerView.isShown(); });
    client.wait(1);
    return follow(client, there, [] { return game::home::homeView.isShown(); });
}

TEST(Road, ANewcomerNeedsNineTaps) {
    Client client(Client::Servers::standIn);
    EXPECT_EQ(claimTheFirstGifts(client), 9);
    EXPECT_TRUE(client.sees("+100") && client.sees("+5000")) << "the gifts rise";
    EXPECT_EQ(startAgain(client), 1) << "he has an account and a role";
}

TEST(Road, ARestartAsksOnceAndLeadsToOtherServers) {
    Client client(Client::Servers::standIn);
    claimTheFirstGifts(client);
    follow(client, back, [&] { return client.sees("是否返回登录界面？"); });
    session().event([] { game::baner::exitGame(); });  // the back key asks the same
    EXPECT_EQ(client.count("是否返回登录界面？"), 1);
    client.tap("确定");
    client.wait(1);
    for (const auto sign : {"换区", "青云县", "进入游戏"}) client.tap(sign);
    EXPECT_TRUE(client.sees("踏入仕途")) << "nobody knows him there";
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
            SCOPED_TRACE("request " + toText(wrong) + " was answered " + toText(bad.status) + bad.body);
            claimTheFirstGifts(client);
            startAgain(client);
            client.complaints();
        }
}
