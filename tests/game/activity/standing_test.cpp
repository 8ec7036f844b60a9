/*
 * Puts events into a given state through replies and checks what their windows show and which
 * requests leave the client. Scripts passed to play do the looking and tapping; package.command
 * hooks count where a tap leads. Tests that depend on time build their replies with fromNow, so
 * their phases run out while the script is being played.
 */
#include "client.h"
#include "game/activity/activity.h"
#include "game/crossshili/crossshili.h"
#include "game/player/player.h"
#include "sornmvc/debug.h"

using namespace game::activity;

// Gives an absolute server time as text, ready to stand unquoted in JSON. It reads the clock when
// called, so a reply should be built right before it is played.
static std::string fromNow(std::int64_t seconds) { return toText(proxy<ServerClock>().second + seconds); }

TEST(CrossHub, ARowPassesThroughItsPhasesAndEndedEventsAreLeftOut) {
    Client client(Client::veteran);
    // Event 314 has its showTime at the present second and is over. Event 313 reaches yueTime,
    // eTime and showTime after 3, 6 and 9 seconds, and its row must go through the four texts
    // below in that order.
    client.play(R"(reply {"a":{"huodonglist":{"all":[{"id":314,"type":22,"showTime":)" + fromNow(0) +
                R"(},{"id":313,"type":22,"yueTime":)" + fromNow(3) + R"(,"yushowTime":)" + fromNow(99) +
                R"(,"eTime":)" + fromNow(6) + R"(,"showTime":)" + fromNow(9) + "}]}}}");
    int entered = 0;
    client.package.command(
        game::crossshili::raceKeys.showView, [&] { ++entered; }, -1);
    client.play("do openActView 22 313\nsees 预选结束：\nsees 决战结束：\nsees 领奖截止：\nsees 活动已结束");
    // One button for two events: the ended 314 has no row.
    EXPECT_EQ(client.count("btnEnter"), 1);
    client.tap("btnEnter");
    EXPECT_EQ(entered, 1);
}

TEST(RechargeEvents, OnlyOpenOnesHaveATabAndOnlyWhoHasPaidTooLittleIsSentToPay) {
    Client client;
    int recharges = 0;
    client.package.command(
        game::player::goldBuy, [&] { return ++recharges, Flow::stop; }, -1);
    client.reply(R"({"a":{"huodonglist":{"all":[{"id":262,"type":4}]}}})");
    // Asks for 260, which is not among the open events; the window has to come up with the tab of
    // 262 instead.
    openActView(types::recharge, 260);
    // With 5 paid and reward 1 taken, reward 2 can be claimed, reward 3 is paid for but has to
    // wait its turn, and reward 4 needs 9. That leaves a single button that leads to paying, hence
    // the check that there is no second one.
    client.reply(R"({"a":{"czhuodong":{"leitian":{"cons":5,"rwd":1,"cfg":{"info":{"id":262},)"
                 R"("rwd":[{"id":1,"need":1},{"id":2,"need":2},{"id":3,"need":3},{"id":4,"need":9}]}}}}})");
    client.play("sees not btn1\nsees btn3\nsees 依次领取\nsees not 前往充值 #2\ntap 前往充值\ntap 领取");
    EXPECT_EQ(recharges, 1);
    EXPECT_EQ(client.sent(), R"({"huodong":{"hd262Rwd":[]}})");
}

TEST(ServantExchange, TooFewTokensSendNothing) {
    Client client;
    openActView(12, 272);
    client.reply(R"({"a":{"item":{"itemList":[{"id":138,"count":9}]},)"
                 R"("njhuodong":{"nvjiang":{"cfg":{"rwd":[{"id":52,"need":10},{"id":9999,"need":1}]}}}}})");
    // Nine of item 138 stand against a need of 10. Even after the confirmation the shortage is
    // merely told, and no request goes out.
    client.play("sees 9/10\ntap 招募\ntap 确定\nsees 招募信物不足");
    EXPECT_TRUE(client.unanswered().empty());
}

TEST(BeautyVote, AfterTheEndTheEarlierOfEqualTalliesLeadsAndNoVotesAreNoShare) {
    Client client(Client::veteran);
    const auto ended = [](const std::string& tallies) {
        return R"(reply {"a":{"jrtphuodong":{"jiarentoupiao":{"cfg":{"set":{"itemId":374},"heroId":[1,2,3],"info":{"eTime":5}}},"jrlist":[)" +
               tallies + "]}}}\nshow JrToupiaoView\n";
    };
    // Without votes the total is zero, and the share must still read as a number.
    client.play(ended("") + "sees 0.00%\ntap closeBtn");
    // 10 of 23 votes are 43.48%. Entries 2 and 3 both have 10, and 3 got there at time 40, before
    // 50, so the names are expected in the order 3, 2, 1.
    client.play(ended(R"({"id":1,"count":3},{"id":2,"count":10,"time":50},{"id":3,"count":10,"time":40})") +
                "sees 43.48%");
    const std::string names = client.read("name");
    EXPECT_LT(names.find("白芷兰"), names.find("顾盼儿"));
    EXPECT_LT(names.find("顾盼儿"), names.find("沈清和"));
}

TEST(PhoneBinding, NumbersAndCodesAreCheckedBeforeTheyGoOut) {
    Client client;
    // Tells whether the command led to a request, and answers it so that the next call starts with
    // an empty queue.
    const auto goesOut = [&](const std::string& name, const Texts& typed) {
        command("game.activity.ActivityCommand." + name, typed);
        const bool isSent = !client.unanswered().empty();
        if (isSent) client.reply("{}");
        return isSent;
    };
    // One digit short, one too many, a wrong first digit, a wrong second digit, a leading blank
    // and a comma among the digits.
    for (const char* wrong :
         {"1380000000", "138000000000", "23800000000", "12800000000", " 13800000000", "1,800000000"}) {
        EXPECT_FALSE(goesOut("checkAndSendPhone", {wrong})) << wrong;
        EXPECT_FALSE(goesOut("comfirmPhone", {wrong, "123456"})) << wrong;
    }
    for (const char* wrong : {"12345", "1234567", "12345a"})
        EXPECT_FALSE(goesOut("comfirmPhone", {"13800000000", wrong}));
    EXPECT_TRUE(goesOut("checkAndSendPhone", {"16600000000"}));
    EXPECT_FALSE(goesOut("comfirmPhone", {"16600000000", "123456"}));
    EXPECT_TRUE(goesOut("comfirmPhone", {"13800000000", "246810"}));

    // The last request carried both the number and the code, so neither may be left once
    // withoutSecrets is through with it.
    const std::string logged = withoutSecrets(client.sent());
    EXPECT_EQ(logged.find("13800000000"), logged.npos);
    EXPECT_EQ(logged.find("246810"), logged.npos);
}

TEST(PhoneBinding, TheButtonRestsUntilTheWaitIsOver) {
    Client client(Client::veteran);
    client.play(R"(reply {"a":{"dxhuodong":{"cd":{"label":"dxhuodong","next":)" + fromNow(63) +
                "}}}}\nshow BindNumView");
    // The wait starts at 63 seconds and 01s is expected before 60s, so above a minute the text is
    // not the plain number of seconds left.
    client.play("sees 01s\nsees 60s");
    EXPECT_FALSE(client.canTap("sendBtn"));
    client.play("wait 61\nsees 获取验证码");
    EXPECT_TRUE(client.canTap("sendBtn"));
}
