/*
 * Tests the rooms in which guests sit at a master's desks: what a seat earns, who may be
 * challenged, locks, news, the debate and the countdowns of the hall. A room is entered by a
 * command that the test answers with the desk, and later replies or taps change it. What the
 * client remembers outlives a room, so several tests go in twice or look again to see that nothing
 * old is left.
 */
#include "game/government/government.h"
#include "client.h"
#include "gameui/switches.h"

namespace game::government {

// guests is put into the reply as it stands and has to be a JSON list, "[]" for empty desks. The
// master is always 7, so a user with uid 7 enters as the owner.
static void enterRoom(Client& client, const std::string& guests) {
    client.play("do comein 7");
    client.reply(R"({"a":{"hanlin":{"desk":{"master":{"uid":7,"name":"主人","num3":10},"desks":)" + guests + "}}}}");
    client.wait(0.5);
}

TEST(Government, IncomeCountsWholeMinutes) {
    Client client;
    // Started minutes do not count: 59 seconds give nothing, and 150 seconds are two minutes of 8
    // each, which makes 16.
    EXPECT_EQ(totalIncome(10, 59), 0);
    EXPECT_EQ(totalIncome(10, 150), 16);
    EXPECT_EQ(totalIncome(99, 60), 2048) << "the last row";
    EXPECT_EQ(totalIncome(6, 60), 0);
    // One of the four calls complains, the others pass without a word.
    EXPECT_EQ(client.complaints().size(), 1u);
}

TEST(Government, WhoMayBeChallenged) {
    Client client;
    client.reply(R"({"a":{"user":{"user":{"uid":1,"level":10,"maxch":2}}}})");
    // The user has rank 10 and title 2. With hanlin_pk:0 the rank decides: 10 may be challenged,
    // 11 not, and he himself is refused like a higher rank. With hanlin_pk:1 the title comes
    // first: grade 1 is allowed even at rank 18, grade 3 is refused even at rank 1, and at the
    // equal grade 2 the rank decides again.
    const struct {
        const char* switches;
        Id uid, level, grade;
        Challenge answer;
    } cases[] = {{"hanlin_pk:0", 2, 10, 9, Challenge::allowed},    {"hanlin_pk:0", 2, 11, 0, Challenge::rankTooLow},
                 {"hanlin_pk:0", 1, 10, 0, Challenge::rankTooLow}, {"hanlin_pk:1", 2, 18, 1, Challenge::allowed},
                 {"hanlin_pk:1", 2, 1, 3, Challenge::titleTooLow}, {"hanlin_pk:1", 2, 10, 2, Challenge::allowed},
                 {"hanlin_pk:1", 2, 11, 2, Challenge::rankTooLow}};
    for (const auto& [switches, uid, level, grade, answer] : cases) {
        proxy<GobalSwitchProxy>().setSettings(switches);
        Guest guest;
        guest.uid = uid, guest.level = level, guest.num3 = grade;
        EXPECT_EQ(canFight(guest), answer) << switches << ", rank " << level << ", grade " << grade;
    }
    // Once he has a seat, even a guest without any data gets this answer.
    client.reply(R"({"a":{"hanlin":{"info":{"ruid":7}}}})");
    EXPECT_EQ(canFight({}), Challenge::alreadySeated);
}

TEST(Government, NewsAreToldOnce) {
    Client client;
    enterRoom(client, "[]");
    client.play("do comein 7");
    // The visit is refused, but the same reply brings news that must be shown all the same. The
    // 150 seconds are told as 2 minutes, and the two scores stay apart as 16+15.
    client.reply(R"({"s":0,"a":{"hanlin":{"win":{"tim":{"fuser":{"name":"甲"},"time":150,"score":16,"jc_score":15},
                                                 "fang":{"time":60,"score":8}}}}})");
    client.play("sees *甲*2分钟，获得16+15学识\nsees not cancelBtn\ntap sureBtn");
    EXPECT_FALSE(governmentInside.isShown()) << "he has lost his seat";
    for (const char* state : {"2", "3"}) {
        client.play("do listinfo");
        // These replies bring an empty win, so the news that were read before must not pop up
        // again.
        client.reply(std::string(R"({"s":)") + state + R"(,"a":{"hanlin":{"win":{}}}})");
        EXPECT_FALSE(governmentPopView.isShown()) << state;
    }
    EXPECT_TRUE(governmentView.isShown());
}

TEST(Government, WhoSatInTheLastRoomDoesNotSitInTheNext) {
    Client client;
    enterRoom(client, R"([{"rid":1,"uid":5,"name":"张三"}])");
    EXPECT_TRUE(client.sees("张三"));
    session().hideAll();
    client.play("do comein 8");
    // The reply has no desks at all. If that left the list as it was, 张三 of room 7 would now sit
    // in room 8.
    client.reply(R"({"a":{"hanlin":{"desk":{"master":{"uid":8,"name":"李四","num3":10}}}}})");
    client.wait(0.5);
    EXPECT_TRUE(client.sees("李四") && !client.sees("张三"));
}

TEST(Government, ALockedSeatShowsItsLockAloneAndTitlesShowTheirBonus) {
    Client client;
    client.reply(R"({"a":{"user":{"user":{"uid":7,"level":10}}}})");
    proxy<GobalSwitchProxy>().setSettings("hanlin_pk:2");
    enterRoom(client, R"([{"rid":1,"uid":2,"type":1,"num":1,"chenghao":1},{"rid":3,"uid":3}])");
    // The lock on the first seat also takes lockBtn from the other one, as only one seat can be
    // locked at a time. The title adds its 10% beside the total and is not counted into it.
    client.play("sees locked\nsees not protected\nsees not lockBtn\nsees 摄政王\nsees 总收益：0+10%");
    client.play("tap role1/touch\nsees 此座尚在保护之中*");
}

TEST(Government, AServerMayOnlyAgreeToALock) {
    Client client;
    client.reply(R"({"a":{"user":{"user":{"uid":7}}}})");
    const std::string guests = R"([{"rid":1,"uid":2,"name":"张三"},{"rid":3,"uid":3}])";
    enterRoom(client, guests);
    client.play("tap role1/taken/lockBtn\ntap 确定");
    // The server agrees but sends no desk, so the client has to mark the seat itself.
    client.reply(R"({"s":1})");
    client.play("sees locked\nsees not lockBtn\ntap role1/touch\nsees 此座尚在保护之中*");
    EXPECT_EQ(client.count("locked"), 1);
    // The desk now comes without a lock, and this word of the server replaces the client's own
    // mark.
    enterRoom(client, guests);
    client.play("sees not locked\nsees lockBtn");
}

TEST(Government, TheDebateRunsItsCourseUnlessItIsClosed) {
    const struct {
        int win;
        double seconds;
        std::ptrdiff_t lines;
    } cases[] = {{1, 8.6, 5}, {0, 10.75, 6}};
    // The result must come between 7.9 and 8.3 seconds after a win with five lines, and between
    // 10.05 and 10.45 after a defeat with six.
    for (const auto& [win, seconds, lines] : cases) {
        Client client;
        client.reply(R"({"a":{"hanlin":{"win":{"tif":{"win":)" + toText(win) + "}}}}}");
        client.show(governmentFightView);
        client.wait(4);
        // Closed after 4 seconds, the debate must stop. The ten seconds that follow would be
        // enough for the rest of the longer one.
        client.tap("closeBtn");
        client.wait(10);
        EXPECT_FALSE(governmentResultView.isShown());

        // The second run starts from nothing, so the lines of the broken one are not counted with
        // it.
        client.show(governmentFightView);
        client.wait(seconds - 0.7);
        EXPECT_FALSE(governmentResultView.isShown());
        client.wait(0.4);
        EXPECT_TRUE(governmentResultView.isShown());
        EXPECT_EQ(client.count("lab1"), lines);
    }
}

TEST(Government, TheHallAsksOnceForTheRoomsThatHaveEnded) {
    Client client;
    constexpr Id now = 1800000000;
    client.reply(R"({"a":{"system":{"sys":{"time":1800000000}}}})");
    const auto rooms = [](Id first, Id second) {
        return R"({"a":{"hanlin":{"ting":[{"uid":1,"name":"甲","num":)" + toText(first) +
               R"(},{"uid":2,"name":"乙","num":)" + toText(second) + "}]}}}";
    };
    // Both rooms end in the same second, three from now. One request has to serve for both, and it
    // must not be repeated in the seconds after.
    client.reply(rooms(now + 3, now + 3));
    client.show(governmentView);
    client.wait(5);
    EXPECT_EQ(client.unanswered(), Texts{R"({"hanlin":{"listinfo":[]}})"});
    // The new ends are 60 and 90 seconds away, so after five seconds there is nothing to ask for.
    client.reply(rooms(now + 60, now + 90));
    client.wait(5);
    EXPECT_FALSE(client.sees("0")) << "of time";
    EXPECT_EQ(client.unanswered(), Texts());
}

}  // namespace game::government
