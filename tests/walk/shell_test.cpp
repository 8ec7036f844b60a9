// A person plays a channel on the desktop: the stand-in shell in front of him, the stand-in server behind it.
#include "walk/shell.h"
#include <filesystem>
#include "client.h"
#include "drawer.h"
#include "platform/phone.h"
#include "platform/receipts.h"
#include "platform/server_info.h"
#include "sc/player.h"
#include "sornmvc/config.h"

using channels::playSdk;

namespace {

// Scraps of walk scripts, one command a line. They are joined as they are, so a scrap has to end
// with a line break.
const std::string agree = "tap 同意\n", enter = "tap 进入游戏\ntap 踏入仕途\n";
const std::string spareTutorial = "given user.guide.gnew 8\nwait 2\nhome\n";
const std::string ownAccount = "tap btnQuick\ntap btnRegister\ntap 确定\n";
const std::string backKey = "press Back\ntap 确定\n";

// For one channel the taps that log in, change the account and end the game. method is the extra
// tap that chooses how to pay, and stays empty where the shell asks straight away.
const struct Visit {
    std::string channel, logIn, switchAccount, leave, method{};
} visits[] = {
    {"rovguv", "tap 拒绝\ntap 进入游戏\n" + agree, "tap 换号\n" + agree, "press Back\n" + agree},
    {"appstorerovfos", agree, backKey + "wait 1\n" + agree, backKey},
    {"appstore", ownAccount, backKey + "wait 1\ntap btnAccount\n" + ownAccount, backKey},
    {"google", ownAccount, backKey + "wait 1\ntap btnAccount\n" + ownAccount, backKey},
    {"rovpun", agree, "tap 换号\n" + agree, backKey},
    {"official", ownAccount, backKey + "wait 1\ntap btnAccount\n" + ownAccount, backKey, "tap 支付宝\n"},
};

// The setting comes before playSdk, and both before reGame2, which leads to the question that
// agree answers.
void enterByChannel(Client& client) {
    isPrinting = false;
    overrideSetting("channel", "rovbos");
    playSdk();
    client.play("do reGame2\n" + agree + enter + spareTutorial);
}

/// The smallest package, in the gold shop that is open.
void buy(Client& client, const std::string& method, const std::string& answer) {
    // answer must consist of whole lines, for "wait 3" follows directly.
    client.play("tap 6元\n" + method + answer + "wait 3");
}

TEST(StandInShell, APersonLogsInBuysSwitchesAndLeaves) {
    for (const auto& [word, logIn, switchAccount, leave, method] : visits) {
        SCOPED_TRACE(word);
        Client client;
        isPrinting = false;
        overrideSetting("channel", word);
        playSdk();
        client.play("do reGame2\n" + logIn + enter + spareTutorial);
        const std::string account = channel().loginId();
        const Id gold = sc::user().user.cash;
        client.play("tap buyGold");
        buy(client, method, "press Escape\nsees not 同意\n");
        EXPECT_EQ(sc::user().user.cash, gold);
        // The refused attempt must not have used up the doubling: 60 gold come twice, 120 in all.
        buy(client, method, agree);
        EXPECT_EQ(sc::user().user.cash, gold + 120) << "the first time it is doubled";
        EXPECT_TRUE(receipts().receiptRead().empty());

        client.play("tap closeBtn\n" + switchAccount + "wait 1\nsees 进入游戏");
        // Without the comparison, coming back to the old account would pass as a switch.
        EXPECT_TRUE(channel().hasAccount() && channel().loginId() != account);
        client.play(leave);
        EXPECT_TRUE(process().system.isOver());
        // The queue's file would outlast this Client and be found by the next channel of the loop.
        std::filesystem::remove(ReceiptQueue::file);
    }
}

TEST(StandInShell, TheTitlesButtonLeadsToAnotherAccount) {
    for (const char* word : {"rovfal", "rovtum", "huawei", "appstorerovbaz", "appstorerovbug"}) {
        SCOPED_TRACE(word);
        Client client;
        isPrinting = false;
        overrideSetting("channel", word);
        playSdk();
        client.play("do reGame2\n" + agree + "wait 1");
        const std::string account = channel().loginId();
        client.play("tap btnAccount\nwait 1\n" + agree + "wait 1\nsees 进入游戏");
        EXPECT_TRUE(channel().hasAccount() && channel().loginId() != account);
    }
}

TEST(StandInShell, TheServerKnowsAGuestAgainButOnlyByHisToken) {
    Client client;
    isPrinting = false;
    overrideSetting("channel", "google");
    playSdk();
    auto drawer = std::make_unique<Drawer>();
    // A closed drawer keeps no secret, hence the warning below. It has to be in place before the
    // first login, which makes the guest.
    drawer->isOpen = false;
    process().secrets.keepIn(std::move(drawer));
    client.play("do reGame2\nwait 1\ndo initGame\nwait 1");
    EXPECT_TRUE(client.sees("这台设备记不住游客账号*")) << "so he has to note it down";
    client.play("tap 确定\nsees 踏入仕途");
    const std::string guest = channel().loginId();
    client.play("do reGame2\nwait 1\ntap 进入游戏\nsees 踏入仕途\ndo reGame2\nwait 1");
    EXPECT_EQ(channel().loginId(), guest);
    // Same account, other password: the server must turn him away although it knows the id.
    channel().takeOwnAccount(guest, "", "another password");
    client.play("tap 进入游戏\nsees 请重新登录");
    EXPECT_FALSE(client.complaints().empty()) << "the drawer is locked";
}

TEST(StandInShell, WhoTapsAgainBeforeItsWindowHasComeOrdersOnce) {
    Client client;
    enterByChannel(client);
    client.play("tap buyGold");
    auto slow = std::make_unique<Recorder>();
    const auto& calls = slow->calls;
    platform().native = std::move(slow);
    // Four taps in two pairs, 0.3 and 0.8 seconds apart, make two orders: the second tap of a pair
    // must be swallowed, but the next pair must get through.
    for (const double pause : {0.3, 0.8}) client.tapTwice("6元", pause);
    EXPECT_EQ(std::ranges::count(calls, "pay", &NativeCall::method), 2);
}

TEST(StandInShell, TheBackKeyRefusesWhatItAsks) {
    Client client;
    enterByChannel(client);
    client.play("tap buyGold\ntap 6元\npress Back\nsees " + lang("common.payFail") + "\nsees not 同意");
}

TEST(StandInShell, APaymentThatTheServerRefusesHasFailed) {
    Client client;
    enterByChannel(client);
    client.play("tap buyGold");
    // The buyer agrees as usual; what changes is the server's answer, which overhear gets by
    // reference and can rewrite before the client acts on it.
    client.console.overhear = [](const std::string& action, engine::HttpAnswer& answer) {
        if (action.starts_with("/pay/")) answer.body = R"({"status":1})";
    };
    client.play("tap 6元\ntap 同意\nsees " + lang("common.payFail"));
}

TEST(ChannelStatistics, HearOfTheTutorialAndOfTheCampaign) {
    Client client;
    // Logging in comes first and the recorder after it, so that calls starts empty and its first
    // entry is that of the tutorial.
    enterByChannel(client);
    auto recorder = std::make_unique<Recorder>();
    const auto& calls = recorder->calls;
    platform().native = std::move(recorder);
    // Reads the player as he is when it is called, so it belongs after the step it is to describe.
    const auto report = [](const std::string& event, const std::string& rest) {
        return "submitLoginInfo(" + event + " " + toText(sc::user().user.uid) + " " + sc::user().user.name + " " +
               rest + ")";
    };

    client.play("do saveNewerStep 9");
    ASSERT_EQ(calls.size(), 1U);
    EXPECT_EQ(written(calls[0]), report("NoviceGuide", serverinfo().id + " " + serverinfo().name + " #" +
                                                           toText(sc::user().user.level) + " 8"));
    client.play("given task.tmain.id 5\nshow game.fight.FightView");
    EXPECT_EQ(calls.size(), 2U);
    // In the expected text 5 is the main task given above, and 2, 6 and 41 are bmap, mmap and smap
    // of this reply: the report has to wait until the reply is in the state.
    client.reply(R"({"u":{"user":{"user":{"bmap":2,"mmap":6,"smap":41}}}})");
    EXPECT_EQ(written(calls.back()), report("BattleLevel", "5 2 #6 41"));
}

}  // namespace
