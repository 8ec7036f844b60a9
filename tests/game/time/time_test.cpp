/*
 * Tests the clock that follows the server's time: it tells listeners once a second while a period
 * runs and asks the server when the period has ended. The fixture starts a pretended clock at 0
 * and ties it to server time 100, so an end of 101 lies one second ahead. Tests move time by
 * waiting, which ticks as usual, or by setting the clock forward, which looks like a device that
 * slept. What was asked is read from the client's last request.
 */
#include "game/time/time.h"
#include "client.h"
#include "cs/huodong.h"
#include "game/mail/mail.h"
#include "platform/server_info.h"
#include "sornmvc/app_active.h"

class Time : public testing::Test {
protected:
    Time() {
        process().clock.pretend(0);
        client.reply(R"({"a":{"system":{"sys":{"time":100}}}})");
        client.wait(0.3);  // the ticks lie between the waits
    }
    // The answer is used up by asking: a second call without a new request gives false, so a
    // repeated question can be told from an old one.
    bool isAsked(const std::string& body) {
        const bool is = client.sent() == body;
        newCS(cs::Action{"mail.delMails", {}}).send(false);  // another request is the last one now
        return is;
    }

    Client client;
    Owner screen;
    game::time::TimeProxy& time = proxy<game::time::TimeProxy>();
    const std::string ask = R"({"user":{"adok":{"label":"school"}}})";
};

TEST_F(Time, TheServerIsAskedWhenAPeriodHasEnded) {
    int told = 0;
    screen.listen(time.upTime["school"], [&] { ++told; });
    time.checkTime({101, "school"});
    time.checkTime({140, "school"});
    // An end of 0 is no period and must not disturb the two that are running.
    time.checkTime({0, "school"});
    // The second of the end still belongs to the period: at 100 an end of 101 leaves 101 - 100 + 1
    // = 2, at 101 it leaves 1, and at 102 it is over.
    EXPECT_EQ(time.getLong(101), 2);
    client.wait(1);
    EXPECT_EQ(time.getTime(), 101);
    EXPECT_EQ(time.showTime(101), "00:00:01");
    EXPECT_FALSE(isAsked(ask));
    client.wait(1);
    EXPECT_EQ(time.getLong(101), 0);
    EXPECT_TRUE(isAsked(ask));
    client.wait(1);
    EXPECT_EQ(told, 3) << "the later end counts now";

    // With noSendback the listeners are still told at 104 and 105, but the end brings no question.
    time.checkTime({.next = 104, .label = "school", .noSendback = true});
    client.wait(2);
    EXPECT_EQ(told, 5);
    EXPECT_FALSE(isAsked(ask));
}

TEST_F(Time, WhatFollowsCountsAlsoIfTheServerHasToldItBeforeItWasAsked) {
    time.checkTime({101, "school"});
    client.wait(1);
    // The next end arrives while 101 is still running. Both have to be asked about, the first at
    // 102 and the second at 104.
    time.checkTime({103, "school"});
    for (int end = 0; end < 2; ++end) {
        client.wait(end + 1);
        EXPECT_TRUE(isAsked(ask)) << end;
        client.reply("{}");
    }
}

TEST_F(Time, OfManyEndsEachIsTold) {
    int told = 0;
    screen.listen(time.upTime["school"], [&] { ++told; });
    for (const std::int64_t end : {105, 103, 101}) time.checkTime({.next = end, .label = "school", .noSendback = true});
    client.wait(8);
    // Listeners are told once a second from 101 to 106, when the last end, 105, is over. Three
    // ends under one label do not triple the calls.
    EXPECT_EQ(told, 6);
    EXPECT_FALSE(isAsked(ask));
}

TEST_F(Time, AnEndThatStaysInThePastIsAskedForLessAndLess) {
    Texts asked;
    for (int second = 0; second < 70; ++second) {
        time.checkTime({50, "school"});
        client.wait(0.5);
        client.reply("{}");
        if (isAsked(ask)) asked.push_back(toText(time.getTime() - 100));
    }
    // The gaps are 2, 4, 8, 16 and 30 seconds: they double, and the last is held at 30 where
    // doubling would give 32.
    EXPECT_EQ(asked, (Texts{"1", "3", "7", "15", "31", "61"}));
    time.checkTime({50, "school"});
    // A new end does not inherit the long gap of the old one and is asked about as soon as it has
    // passed.
    time.checkTime({171, "school"});  // news at last
    client.wait(2);
    EXPECT_TRUE(isAsked(ask));
}

/// Of one label two have ended, of which the answers tell by turns, and one has not.
TEST_F(Time, OldEndsHideNoOtherOfTheirLabel) {
    std::vector<std::int64_t> asked;
    for (int second = 0; second < 60; ++second) {
        const bool isEven = second % 2 == 0;
        // The two old ends change places each round, so neither order nor a change of the latest
        // value may pass for news. The end at 140 must still be asked about exactly once, at 141.
        for (const std::int64_t next : {isEven ? 50 : 60, isEven ? 60 : 50, 140}) time.checkTime({next, "school"});
        client.wait(0.5);
        client.reply("{}");
        if (isAsked(ask)) asked.push_back(time.getTime());
    }
    EXPECT_LT(asked.size(), 9U);
    EXPECT_EQ(std::ranges::count(asked, 141), 1);
}

TEST_F(Time, WhoComesBackAsksForNews) {
    const std::string askAll = R"({"user":{"adok":[]}})";
    auto& focus = proxy<AppActiveProxy>();
    focus.applicationOnActive();
    EXPECT_FALSE(isAsked(askAll)) << "the clock has not stood still";
    process().clock.pretend(60'000);
    focus.applicationOnActive();
    EXPECT_FALSE(isAsked(askAll)) << "nobody has logged in";
    serverinfo().uid = "1000001";
    process().clock.pretend(120'000);
    focus.applicationOnActive();
    EXPECT_TRUE(isAsked(askAll));
    client.wait(1);
    EXPECT_FALSE(isAsked(askAll)) << "once is enough";
    // No focus event comes with this leap, so the next tick has to notice it from the clock alone.
    process().clock.pretend(7'200'000);
    client.wait(1);
    EXPECT_TRUE(isAsked(askAll)) << "a laptop slept, and its window never lost the focus";
    // The clock is not moved here; having lost the focus before is reason enough to ask.
    focus.applicationOnDeactive();
    focus.applicationOnActive();
    EXPECT_TRUE(isAsked(askAll));
}

TEST_F(Time, ADayThatBeginsWhileTheDeviceSleepsIsAskedAbout) {
    serverinfo().uid = "1000001";
    // The view opens with the answer to this question, which ties the two together: while it is
    // open, a new day has to repeat the question.
    newCS(cs::huodong::hd331Info{}).then(game::mail::mailView).send();
    client.reply(R"({"s":1})");
    process().clock.pretend(86'400'000);
    client.wait(1);
    // The time is 100 plus the 86400 seconds of one day, so the server confirms that a new day has
    // begun.
    client.reply(R"({"s":1,"a":{"system":{"sys":{"time":86500}}}})");
    client.wait(1);
    const Texts asked = client.unanswered();
    EXPECT_EQ(std::ranges::count(asked, R"({"huodong":{"hd331Info":[]}})"), 1) << "what the open view came with";
}

TEST_F(Time, ManyShortStallsAreNoticedTogether) {
    serverinfo().uid = "1000001";
    int questions = 0;
    for (int stall = 0; stall < 16; ++stall) {
        // One stall loses half a second, too little to ask about. Sixteen add up to 8 seconds,
        // which must lead to more than one question but not to one for each stall.
        process().clock.pretend(process().clock.milliseconds() + 500);
        client.wait(1);
        questions += isAsked(R"({"user":{"adok":[]}})");
    }
    EXPECT_GT(questions, 1);
    EXPECT_LT(questions, 6);
}

TEST_F(Time, ARecordWithoutALabelIsReported) {
    time.checkTime({120, ""});
    EXPECT_EQ(client.complaints().size(), 1);
}
