// Rules of the stand-in that reach across features, or over more time than a walk has.
#include <gtest/gtest.h>
#include <ctime>
#include <iomanip>
#include <sstream>
#include "server/rules/children.h"
#include "server/rules/rank.h"
#include "server/stand_in.h"

namespace {

using server::Value;

/// A player without a client. He enters at noon on the last day of a month.
struct Account {
    // The server has to find its clock, its log and the fixed time in place before enter() is
    // called, because that call may already ask for them. Both callbacks are set on the member
    // game, and the one for the clock holds this, so an Account must stay where it was built.
    explicit Account(const std::string& who) {
        std::tm noon{};
        // The time is read as local time, and mktime() turns it into seconds. The zeroed tm_isdst
        // says that no summer time applies.
        std::istringstream("2030-01-31 12:00") >> std::get_time(&noon, "%Y-%m-%d %H:%M");
        second = std::mktime(&noon);
        // The clock reads second anew at each call. A test can therefore move time by writing to
        // second, without telling the server.
        game.now = [this] { return second; };
        // Whatever the server logs fails the running test, so a rule that complains is noticed
        // even if its reply looks right.
        game.log = [](const std::string& line) { ADD_FAILURE() << line; };
        uid = game.enter(who).uid;
    }

    /// Lines of "ACTION JSON", "given PATH JSON" and "skip SECONDS". Returns the last reply.
    Value play(const std::string& lines) {
        // Words are split at white space, so the JSON of a line must not contain any, not even
        // inside a string. Line breaks and indentation between the parts of a script do not
        // matter.
        std::istringstream words(lines);
        std::string reply = "{}";
        for (std::string word, path, json; words >> word;) {
            if (word == "given") words >> path;
            words >> json;
            // Skipping sends no request. What the elapsed time brings is seen at the next action,
            // which is why scripts often put guide.login or user.adok after a skip.
            if (word == "skip") second += std::stoll(json);
            else if (word == "given") game.given(uid, path, *Json::parse(json));
            else reply = game.ask(uid, word, *Json::parse(json));
            // This is the check that many tests rely on without an expectation of their own: a
            // refused action carries the key "errror", spelled with three r's, and fails the test
            // with its action and reply. After "given" or "skip" the reply of the action before is
            // looked at again.
            EXPECT_EQ(reply.find("errror"), std::string::npos) << word << " " << reply;
        }
        // Without an action among the lines the result is an empty object. Otherwise it is the
        // reply to the last action, even if "given" or "skip" follows it.
        return *Json::parse(reply);
    }

    server::StandIn game;
    // Seconds as the server counts them. It is public, so that tests can move the clock directly
    // between two calls of play().
    server::Id second;
    std::string uid;
};

// For each task the newcomer gets means and the task itself, shows that it is still open, does the
// deed in way and claims it with task.taskdo. For task 154 a grown child is given, son.tiqin is
// asked, a minute passes, son.meipo follows, and then task.taskdo with id 154 has to be accepted.
TEST(StandIn, ANewcomerCanFulfilTheMainTasksWhoseKindsComeLate) {
    // The state is spliced in by its constant, so the test follows if the numbering of the states
    // changes. The closing "}]" ends the child and the list.
    const std::string adult = R"(given son.sonList [{"id":1,"sex":1,"honor":1,"state":)" +
                              toText(server::Id{server::child::State::loser}) + "}]";
    const std::pair<int, std::string> ways[] = {
        {88, R"(cabinet.cabinetInfo {}
                cabinet.dispatch {"id":1,"seat":6,"hero":[{"heroid":1}]})"},
        {99, R"(wordboss.hitmenggu {"hid":1})"},
        {136, R"(taofa.rootPlay {"gid":1})"},
        {154, adult + R"(  son.tiqin {"sid":1,"type":1}  skip 60  son.meipo {})"},
        {165, R"(silkroad.play {"gid":1}  silkroad.play {"gid":2}  silkroad.play {"gid":3})"},
        {257, R"(given hero.heroList.1.level 100  shop.shopGift {"id":4}  hero.upsenior {"id":1}
                 hero.upgradeTen {"id":1}  hero.upgradeTen {"id":1})"}};
    // A new account for each task keeps the progress of one from counting for the next.
    for (const auto& [task, way] : ways) {
        SCOPED_TRACE(task);
        Account account("newcomer");
        account.play(R"(given user.user {"coin":1e15,"army":1e15,"level":14}  given task.tmain.id )" + toText(task));
        const Value before = account.play("guide.login {}")["a"]["task"]["tmain"];
        // A task that is already fulfilled at login would make the deed below prove nothing.
        EXPECT_LT(before.whole("num"), before.whole("max"));
        // There is no expectation here, as play() itself fails if task.taskdo is refused. The two
        // spaces before it keep it apart from the last word of way.
        account.play(way + R"(  task.taskdo {"id":)" + toText(task) + "}");
    }
}

// The deed comes before the change, so that it can leave a copy of his old name in the feature's
// data. Then he changes name and face, and look must show the new ones wherever that feature shows
// him.
TEST(StandIn, HisNewNameAndFaceStandOnWhatIsHis) {
    constexpr bool showsFace = true;
    // Each case has the deed, the action that shows its result, and whether that result has a face
    // besides the name.
    const std::tuple<std::string, std::string, bool> cases[] = {
        {"hanlin.opendesk {}", R"(hanlin.comein {"fuid":2000001})", showsFace},
        {R"(boite.yhChi {"fuid":2000501,"xwid":1,"hid":1})", R"(boite.yhGo {"fuid":2000501})", showsFace},
        {"yamen.yamen {}  yamen.pizun {}  yamen.oneKeyPlay {}", "yamen.yamen {}", showsFace},
        {R"(chat.sev {"msg":"早"})", R"(chat.sevhistory {"id":1})", showsFace},
        {R"(huodong.hd295sendHb {"id":3})", "huodong.hd295Info {}", false},
        {"peacekingdom.probe {}", "peacekingdom.getWarSituate {}", false},
        {R"(club.dayGongXian {"dcid":1}  huodong.hd290Yao {"type":1,"num":1})", "huodong.hd290Info {}", false}};
    for (const auto& [deed, look, hasFace] : cases) {
        Account account("veteran");
        account.play(deed + R"(  given item.itemList [{"id":115},{"id":116}]  user.resetName {"name":"王二"}
                                 user.resetImage {"sex":2,"job":3002})");
        const std::string shown = server::write(account.play(look));
        EXPECT_NE(shown.find("王二"), std::string::npos) << look;
        // Comparing with hasFace checks both directions: a reply without a face must not contain
        // the new job either.
        EXPECT_EQ(shown.find(R"("job":3002)") != std::string::npos, hasFace) << look;
        // The whole state is searched for the former name, not just the reply, so a copy that this
        // look does not show is found as well.
        EXPECT_EQ(server::write(account.game.stateOf(account.uid)).find("沈砚秋"), std::string::npos) << look;
    }
}

// He first takes the name of a stranger who chats, then another one. A renaming that looked for
// his old name, and not for his uid, would change the stranger's lines with the second step.
TEST(StandIn, HisNamesakeIsNotRenamedWithHim) {
    Account account("veteran");
    const std::string namesake = server::stranger(5).words("name");  // who chats
    for (const std::string& name : {namesake, std::string("王二")})
        account.play(R"(given item.itemList.115.count 1  user.resetName {"name":")" + name + "\"}");
    const Value lines = Value(account.game.stateOf(account.uid))["chat"]["sev"];
    // The stranger's name can be found after the second renaming only if his lines were left
    // alone, since the player himself is called otherwise by now.
    EXPECT_NE(server::write(lines).find(namesake), std::string::npos);
}

// The deed at index stick - 1 belongs to that stick. It is done once with its own stick and once
// with the next one, and the replies must differ.
TEST(StandIn, EachFortuneStickChangesItsOwnDeedUntilMidnight) {
    const char* deeds[] = {R"(user.pve {})",
                           R"(wordboss.hitmenggu {"hid":51})",
                           R"(given school.list []  school.start {"id":1,"hid":51}  skip 90  school.over {"id":1})",
                           R"(user.jingYing {"jyid":2})",
                           R"(boite.yhChi {"fuid":2000501,"xwid":1,"hid":1})",
                           R"(silkroad.play {"gid":26})",
                           R"(given user.ep.e1 1000  given user.user.army 1e15  taofa.rootPlay {"gid":11})"};
    // Every call starts with a new account, so two replies differ by the stick, the deed and the
    // time away, and by nothing left over from another call. Just the reply to the last action of
    // the deed is returned.
    const auto replyTo = [](const char* deed, int stick, int away = 0) {
        Account account("veteran");
        account.play("huodong.hd464Info {}  given qqhuodong.info.jq.qian " + toText(stick));
        // user.adok takes the first request after the pause, so what a new day brings goes into
        // its reply and not into the one that is compared.
        return server::write(account.play("skip " + toText(away) + "  user.adok {}  " + deed));
    };
    // The neighbour of a stick is stick % 7 + 1: 1 is compared with 2, 6 with 7, and 7 with 1
    // again.
    for (int stick = 1; stick <= 7; ++stick)
        EXPECT_NE(replyTo(deeds[stick - 1], stick), replyTo(deeds[stick - 1], stick % 7 + 1)) << stick;
    // The account begins at noon, so a day later midnight has passed. Stick 1 must then give the
    // same reply as 0, which stands for no stick.
    EXPECT_EQ(replyTo(deeds[0], 1, server::day), replyTo(deeds[0], 0, server::day));
}

// The values given are the least favourable ones that the test allows: with level 9, an army of
// 909000 and 20000 in e1 the first fight must be won. If the rebels or the cost of a fight change,
// this shows whether a beginner gets stuck.
TEST(StandIn, WhoMayFightTheRebelsForTheFirstTimeCanAffordIt) {
    Account account("newcomer");
    account.play(R"(given user.ep.e1 20000  given user.user {"level":9,"army":909000}  taofa.taofa {})");
    const Value reply = account.play(R"(taofa.play {"id":2})");
    EXPECT_EQ(reply["a"]["msgwin"]["fight"].whole("win"), 1) << server::write(reply);
}

// Claims are made in one round of two events, ten days pass, and the next round must show no
// claimed step. The same is checked for what hd291 has counted as spent.
TEST(StandIn, AnEventThatBeginsAnewHasUnclaimedStepsAndAsksNoMoreThanBefore) {
    Account account("veteran");
    // The lines are played in front of the first look, in the same script, so both numbers are
    // read after them. The first comes from the limited event, the second from the sale.
    const auto lastClaimed = [&](const std::string& lines) {
        const Value limited = account.play(lines + " huodong.hd201Info {}")["a"]["xshuodong"]["cash"];
        const Value sale = account.play("huodong.hd285Info {}")["a"]["doubleEleven"]["leiji"];
        return std::pair(limited.whole("rwd"), sale.whole("rwd"));
    };
    EXPECT_EQ(lastClaimed(R"(huodong.hd201Rwd {}  huodong.hd285getRwd {"id":1})"),
              std::pair(server::Id(1), server::Id(1)));
    // This is asked before the ten days pass, so that the event has data of the old round which
    // the new one has to drop.
    account.play(R"(huodong.hd291Set {"type":0})");
    // 864000 seconds are ten days. The login after them is what lets the events begin anew before
    // their state is read.
    EXPECT_EQ(lastClaimed("skip 864000  guide.login {}"), std::pair(server::Id(0), server::Id(0)));
    EXPECT_EQ(account.play("huodong.hd291Info {}")["a"]["sdhuodong"]["zadan"].whole("cons"), 0);
}

// The test starts at noon on 31 January 2030. The first turn works for an hour and goes on one
// day, to 1 February. The second works there and goes on 365 days, to 1 February 2031: the month
// has the same number again, so a comparison without the year would keep the old work.
TEST(StandIn, TheUnionsWorksBeginAnewWithEachMonth) {
    Account account("veteran");
    const auto ownWork = [&] {
        const Value ranks = account.play(R"(club.householdInfo {}  club.householdRankInfo {"id":6})");
        return ranks["a"]["club"]["msmyScore"].whole("myScore");
    };
    const auto built = [&] { return account.play("club.householdInfo {}")["a"]["club"]["householdInfo"].rows(); };
    const auto quota = [&] { return account.play("club.clubInfo {}")["a"]["club"]["clubInfo"].whole("goldLimit"); };
    const server::Id before = quota();
    for (const server::Id days : {1, 365}) {
        // The hour gives the work time to have an effect, as the next expectation wants some of it
        // to be counted.
        account.play(R"(club.householdInfo {}  club.householdMake {"id":6,"heroid":1}  skip 3600)");
        EXPECT_GT(ownWork(), 0);
        // The clock is moved by hand here, so the next request is the one in ownWork(), and that
        // has to notice the new month by itself.
        account.second += days * server::day;
        EXPECT_EQ(ownWork(), 0) << days;
        for (const Value& building : built()) EXPECT_EQ(building.whole("hp"), 0) << days;
    }
    // The quota is compared with the one from before both turns.
    EXPECT_GT(quota(), before) << "nobody has claimed what the finished ones pay";
    // A single day into the month suffices for the building at the front to have grown, though he
    // has done nothing since the month began.
    account.second += server::day;
    EXPECT_GT(built().at(0).whole("hp"), 0) << "the others build, too";
}

// Two orders are open at once. After one payment, one question gets 0 and the other gets 2; after
// the second payment both get 0. A single flag for "paid" could not tell these cases apart.
TEST(StandIn, EachPaymentIsAYesOfItsOwn) {
    Account account("newcomer");
    // A bill consists of the uid, a number and the order, joined by colons, and it goes to the
    // server's own page and not through play().
    const auto pay = [&](const std::string& order) {
        account.game.answer({.path = "/pay/bill", .query = {{"bill", account.uid + ":6:" + order}}});
    };
    const auto state = [&] { return account.play("order.orderBack {}").whole("s"); };
    account.play("order.getOrderId {}  order.getOrderId {}");
    // The order beginning with 2 is paid before the one beginning with 1, so payments need not
    // come in the order of the requests.
    pay("2_3");
    EXPECT_EQ(std::pair(state(), state()), std::pair(server::Id(0), server::Id(2)));
    pay("1_3_lengthened");
    EXPECT_EQ(std::pair(state(), state()), std::pair(server::Id(0), server::Id(0)));
}

// The days left have to follow from the date and not from a countdown at each login, as the clock
// here jumps forward and back. On the day after the start 19 are left; 365 days later there are 0;
// and when the clock returns there are 19 again.
TEST(StandIn, ACardsDaysPassWhileHeIsAway) {
    Account account("veteran");
    // The second value belongs to another card, which has no days and must not get any from the
    // jumps.
    const auto daysAfter = [&](int days) {
        account.second += days * server::day;
        const auto cards = account.play("guide.login {}")["a"]["fuli"]["mooncard"].rows();
        return std::pair(cards.at(0).whole("days"), cards.at(1).whole("days"));
    };
    using Days = std::pair<server::Id, server::Id>;
    EXPECT_EQ(daysAfter(0), Days(20, 0));
    EXPECT_EQ(daysAfter(1), Days(19, 0));
    EXPECT_EQ(daysAfter(365), Days(0, 0)) << "the clock is wrong";
    EXPECT_EQ(daysAfter(-365), Days(19, 0)) << "and right again";
    // This is 364 days before the second day, so it lies before the card was bought. The number
    // stays at 20 and does not grow beyond what the card had.
    EXPECT_EQ(daysAfter(-365), Days(20, 0)) << "it may be late, too";
    EXPECT_EQ(daysAfter(365), Days(19, 0));
    EXPECT_EQ(daysAfter(7), Days(12, 0));
    // 12 days are left before this step and 31 pass, so the number ends at 0 and does not become
    // negative.
    EXPECT_EQ(daysAfter(31), Days(0, 0));
}

// 259200 seconds are three days without a login in between. From 100 the value grows by 1000 for
// each of them, to 3100, which is below the limit of 9000.
TEST(StandIn, PrestigeGrowsEachDayAlsoWhileHeIsAway) {
    Account account("veteran");
    account.play(R"(guide.login {}  given laofang.mingwang {"mw":100,"eday":1000,"maxmw":9000}  skip 259200)");
    EXPECT_EQ(account.play("guide.login {}")["a"]["laofang"]["mingwang"].whole("mw"), 3100);
}

// The gift is taken on Thursday. One day later it is Friday and two more lead to Sunday, both with
// the gift still claimed; another day leads to Monday, and there it can be claimed again.
TEST(StandIn, AResidenceBringsItsGiftOnMondays) {
    Account account("veteran");  // on a Thursday
    account.play(R"(guide.login {}  given user.changjing.list [{"id":5,"get":0}]  user.get_cj {})");
    // The pauses add up, since all three turns use the same account.
    for (const auto& [away, isClaimed] : {std::pair{"86400", 1}, {"172800", 1}, {"86400", 0}}) {
        const Value login = account.play(std::string("skip ") + away + " guide.login {}");
        EXPECT_EQ(login["a"]["user"]["changjing"]["list"].rows()[0].whole("get"), isClaimed);
    }
}

// The date now comes from an hour later, while the seconds go on as before. At noon this is still
// the same date, but its midnight lies at another second, so a day that was recognised by that
// second would seem to be a new one.
TEST(StandIn, SummerTimeBeginsNoNewDay) {
    Account account("newcomer");
    account.play("fuli.qiandao {}");
    // This replaces the server's view of the calendar alone; game.now still returns the same
    // second.
    account.game.dateOf = [](server::Id second) { return engine::Clock().dateOf(second + server::hour); };
    EXPECT_EQ(account.play("guide.login {}")["a"]["fuli"]["qiandao"].whole("qiandao"), 1);
}

// What he has gathered is noted before the shift by an hour and looked up after it, on the
// following days. The lookup must not miss his note because midnight has moved.
TEST(StandIn, TheRankingsOfPastDaysKnowHimAlsoAfterSummerTimeHasBegun) {
    Account account("veteran");
    account.play("guide.login {}  given notes.robbery.today 700");
    account.game.dateOf = [](server::Id second) { return engine::Clock().dateOf(second + server::hour); };
    // The same day is looked for twice. After one night it is at index 0 of the history; after the
    // second night a newer day is in front of it, and it is at index 1.
    for (const std::size_t daysBefore : {0, 1}) {
        const Value ranks = account.play(R"(skip 86400  huodong.hd422paihang {"type":3})")["a"]["treasure"];
        EXPECT_EQ(ranks["historyRankList"].rows()[daysBefore]["list"].rows()[0].words("uid"), account.uid);
    }
}

// The empty list of gold imitates a packet whose shares were never noted. Taking from it must
// still bring more than 10.
TEST(StandIn, APacketThatAnEarlierVersionHasLaidOutStillHoldsItsGold) {
    Account account("veteran");
    const Value packets =
        account.play("given notes.redPacket.gold []  huodong.hd295Info {}")["a"]["hbhuodong"]["hblist"];
    // The packet is declared first because the request is built from its uid and id.
    const Value packet = packets.rows().back(), request{{"fuid", packet["uid"]}, {"id", packet["id"]}};
    // The request can be one word of the script because server::write() puts no white space
    // between the parts of its JSON.
    const Value reply = account.play("huodong.hd295getHb " + server::write(request));
    EXPECT_GT(reply["a"]["msgwin"]["items"].rows().front().whole("count"), 10);
}

// The spending is put directly into the notes, as if an event had counted it. When the day ends,
// no letter with a reward may arrive.
TEST(StandIn, WhatANewcomerSpendsEarnsNothingInAnEventThatHeHasNot) {
    Account account("newcomer");
    const auto letters = [&] { return account.game.stateOf(account.uid).find("mail")->find("mailList")->items.size(); };
    account.play("guide.login {}  given notes.yuanBaoXH.cons 5000");
    // Counted after the first login, so that the letters which it brings are not taken for a
    // reward.
    const std::size_t before = letters();
    account.play("skip 86400  guide.login {}");
    EXPECT_EQ(letters(), before);
}

// The chapters go back to 1 with the new day while the scores stay. Then he plays to chapter 3:
// the next one is 4, and the three chapters raise the score from 10 to 13.
TEST(StandIn, TheExpeditionAndTheSilkRoadBeginAnewEachDay) {
    Account account("veteran");
    // The login comes first, so a day that has passed since the last look takes effect before the
    // numbers are read.
    const auto roads = [&] {
        const Value state = account.play("guide.login {}")["a"];
        const Value taofa = account.play("taofa.paihang {}")["a"]["taofa"]["myRand"];
        const Value trade = account.play("silkroad.paihang {}")["a"]["trade"]["myRand"];
        return std::vector{state["taofa"]["playInfo"].whole("gid"), state["trade"]["Info"].whole("gid"),
                           taofa.whole("score"), trade.whole("score")};
    };
    EXPECT_EQ(roads(), (std::vector<server::Id>{11, 26, 10, 250}));
    account.second += server::day;
    EXPECT_EQ(roads(), (std::vector<server::Id>{1, 1, 10, 250})) << "the rankings keep what he has";
    account.play(R"(skip 60  given user.user.army 1e15  taofa.rootPlay {"gid":3})");
    EXPECT_EQ(roads(), (std::vector<server::Id>{4, 1, 13, 250})) << "each chapter brings a point";
}

// Those who stand in a hall's ranking must be found there with a score, and all others without
// one. The second half compares each foreign row of the ranking with what a search for the same
// uid returns.
TEST(StandIn, EachCourtHallFindsWhomItsRankingHas) {
    Account account("veteran");
    const auto found = [&](const std::string& hall, server::Id uid) {
        // The server is asked directly because play() would fail the test if the search for an
        // unknown person were refused.
        const std::string reply = account.game.ask(account.uid, hall + ".findzhuisha", Value{{"fuid", toText(uid)}});
        return Value(*Json::parse(reply))["a"][hall]["zhuisha"];
    };
    // The uid divided by 1000000 gives the server: 2 for the neighbour, 8 for the foreigner. The
    // loop below adds 7, which has no server part at all.
    constexpr server::Id neighbour = 2000504, foreigner = 8000504, unadmitted = 6001300, nobody = 12000504;
    for (const server::Id uid : {neighbour, foreigner, unadmitted, nobody, server::Id(7)}) {
        EXPECT_EQ(found("yamen", uid).whole("score") > 0, uid == neighbour) << uid;
        EXPECT_EQ(found("kuayamen", uid).whole("score") > 0, uid == foreigner) << uid;
    }

    account.play("guide.login {}  skip 172800  guide.login {}  kuayamen.comehd {}");
    for (const Value& row : account.play("kuayamen.getRank {}")["a"]["kuayamen"]["scoreRank"].rows()) {
        // People from the neighbour's server are passed over, as the cross-server search is
        // expected to find foreigners.
        if (row.whole("uid") / 1000000 == neighbour / 1000000) continue;
        const Value rival = found("kuayamen", row.whole("uid"));
        EXPECT_EQ(std::pair(rival.whole("score"), rival.whole("rank")), std::pair(row.whole("num"), row.whole("rid")));
    }
}

// The night is reckoned during user.adok. Afterwards his own entry and his row in the ranking must
// have the same score.
TEST(StandIn, TheCourtHallTellsWhatTheVisitsOfANightHaveDone) {
    Account account("veteran");
    account.play("yamen.yamen {}  skip 86400  user.adok {}");
    // The state is read before yamen.getrank is asked, so a correction made by that request could
    // not hide a difference.
    const Value told = Value(account.game.stateOf(account.uid))["yamen"]["myrank"];
    for (const Value& row : account.play("yamen.getrank {}")["a"]["yamen"]["rank"].rows())
        if (toText(row.whole("uid")) == account.uid) EXPECT_EQ(told.whole("score"), row.whole("num"));
    EXPECT_NE(told.whole("score"), 236);
}

// He plays once and is away for a day. What has happened meanwhile must reach up to the present,
// with its last entry less than an hour old, and not stop at the time he left.
TEST(StandIn, TheCourtHallGoesOnWhileHeIsAway) {
    Account account("newcomer");
    account.play(R"(given hero.heroList.1.level 60  given user.user.vip 6  yamen.yamen {}  yamen.pizun {}
                    yamen.oneKeyPlay {}  skip 86400)");
    const Value hall = account.play("yamen.yamen {}")["a"]["yamen"];
    EXPECT_GT(hall["kill20log"].rows().back().whole("ktime"), account.second - server::hour);
    for (const Value& kill : hall["kill20log"].rows()) EXPECT_GT(kill.whole("kill"), 0);
    EXPECT_FALSE(hall["deflog"].rows().empty()) << "whoever has points is worth a visit";
    // No time passes between the two requests, so the second must not invent further entries.
    const Value again = account.play("yamen.yamen {}")["a"]["yamen"];
    EXPECT_EQ(again["kill20log"].rows().size(), hall["kill20log"].rows().size()) << "nobody is that quick";
}

// The contest is made to end a minute from now and a day goes by. His score must be the one from
// before, although the visits of that time would otherwise change it.
TEST(StandIn, NobodyVisitsACourtHallWhoseContestIsOver) {
    Account account("veteran");
    // Opening the hall first gives the server the occasion to reckon the visits since the last
    // look; then the score is read.
    const auto score = [&] {
        account.play("kuayamen.yamen {}");
        return account.play("kuayamen.getMyRank {}")["a"]["kuayamen"]["myScore"].whole("myScore");
    };
    const server::Id before = score();
    account.play("given huodonglist.all.300.eTime " + toText(account.second + 60) + "  skip 86400");
    EXPECT_EQ(score(), before);
}

// Every servant in the list of duels and on the seats of a banquet must belong to the person he is
// shown with, as rank::serves() decides.
TEST(StandIn, OthersSendServantsOfTheirOwn) {
    Account account("veteran");
    const Value state = account.play("yamen.yamen {}")["a"]["yamen"];
    for (const Value& kill : state["kill20log"].rows())
        EXPECT_TRUE(server::rank::serves(kill.whole("hid"), kill["user"].whole("uid"))) << server::write(kill);
    const Value banquet = account.play(R"(boite.jlInfo {}  boite.yhGo {"fuid":2000501})")["a"]["boite"]["yhInfo"];
    EXPECT_GT(banquet.whole("num"), 0);
    // A seat with the uid 0 is empty and has no servant to check.
    for (const Value& seat : banquet["list"].rows())
        if (seat.whole("uid")) EXPECT_TRUE(server::rank::serves(seat.whole("hid"), seat.whole("uid")));
}

// The same course is played twice, and the deeds in the preselection are the single difference.
// Whoever did something is ranked and let into the race; whoever did not can see the race but has
// no rank in it.
TEST(StandIn, WhoDoesNothingInThePreselectionIsNotInTheRace) {
    for (const bool isIn : {false, true}) {
        Account account("veteran");
        account.play("guide.login {}  kuayamen.yamen {}  skip 864000  guide.login {}");
        // These deeds have to lie before the two hours' pause, after which the race is open and
        // the preselection has ended.
        if (isIn) account.play(R"(hero.upgradeTen {"id":1}  yamen.yamen {}  yamen.pizun {}  yamen.oneKeyPlay {})");
        account.play("skip 7200  given user.ep.e1 2e9");
        const Value race = account.play("huodong.hd313Info {}")["a"]["kuacbhuodong"]["kuashili"];
        const Value own = account.play("huodong.hd313UserRank {}")["a"]["kuacbhuodong"]["mykuashiliRid"];
        EXPECT_EQ(std::pair(race.whole("type"), race.whole("comein")), std::pair(server::Id(1), server::Id(isIn)));
        EXPECT_EQ(own.whole("rid") > 0, isIn);
        const Value hall = account.play("kuayamen.yamen {}")["a"]["kuayamen"];
        EXPECT_EQ(hall["yuxuan"].whole("state"), isIn);
        // Now both play the court hall. For the one who stayed out this must not make up for the
        // preselection, so his rank there remains 0.
        account.play("yamen.yamen {}  skip 3600  yamen.yamen {}  yamen.pizun {}  yamen.oneKeyPlay {}");
        const Value inPreselection = account.play("kuayamen.getYxRank {}")["a"]["cbhuodong"]["myyamenRid"];
        EXPECT_EQ(inPreselection.whole("rid") > 0, isIn) << "that is over";
        EXPECT_TRUE(hall["deflog"].rows().empty()) << "that was in the last round";
    }
}

// What the results announce is compared with the change of his points. Stick 5 is the one that the
// test of the fortune sticks pairs with a banquet, so its effect has to be in both numbers or the
// sum does not fit.
TEST(StandIn, ABanquetBringsWhatItsResultsTell) {
    Account account("veteran");
    const auto points = [&] { return account.play("boite.jlInfo {}")["a"]["boite"]["jlShop"].whole("score"); };
    const server::Id before = points();
    // The two hours let the banquet end, so that boite.yhGo to his own house tells the results.
    account.play(R"(huodong.hd464Info {}  given qqhuodong.info.jq.qian 5  boite.yhHold {"type":1}  skip 7200)");
    const Value told = account.play(R"(boite.yhGo {"fuid":)" + account.uid + "}")["a"]["boite"]["win"]["yhnew"];
    EXPECT_GT(told.whole("allscore"), 0);
    EXPECT_EQ(points(), before + told.whole("allscore"));
}

// The first login sets the beginning and the second follows a single day later. The letter must be
// there already, without a longer absence.
TEST(StandIn, LeaveIsPaidFromTheFirstDayOn) {
    Account account("veteran");
    account.play("guide.login {}  skip 86400  guide.login {}");
    const auto letters = Value(account.game.stateOf(account.uid))["mail"]["mailList"].rows();
    EXPECT_TRUE(std::ranges::any_of(letters, [](const Value& one) { return one.words("mtitle") == "告假俸禄"; }));
}

// He rises after the first login has placed him in the palace, so a copy of his level from that
// moment would be out of date.
TEST(StandIn, AKingStandsInThePalaceAsHeIsNow) {
    Account account("veteran");
    account.play("guide.login {}  given user.user.exp 1e9  user.shengguan {}");
    const Value state = account.game.stateOf(account.uid);
    const Value kings = state["huanggong"]["wang2now2"], own = kings.rows().back();
    EXPECT_EQ(own.whole("level"), state["user"]["user"].whole("level"));
    EXPECT_EQ(own.whole("chenghao"), 2);
}

// He sits down at t, and the look is at t + 85. The end of his rest is expected 5 seconds later,
// at t + 90, so it does not depend on when he looks.
TEST(StandIn, WhoLosesHisSeatRestsFromThenOn) {
    Account account("veteran");
    for (const std::string host : {"2000504", "2000506"}) {  // they take turns
        account.play(R"(hanlin.listinfo {}  hanlin.sitdown {"rid":3,"fuid":)" + host + "}  skip 85");
        const Value academy = account.play("hanlin.listinfo {}")["a"]["hanlin"];
        EXPECT_EQ(academy["info"].whole("ctime"), account.second + 5);
        const server::Id winner = academy["win"]["tim"]["fuser"].whole("uid");
        // The winner has a room of his own in this academy's sense if he is listed as host, and
        // then he could not have come as a guest.
        for (const Value& room : academy["ting"].rows()) EXPECT_NE(room.whole("uid"), winner) << "he is a host";
        // The rest has ended by then, so he can sit down with the second host.
        account.second += 2 * server::minute;
    }
}

// With a request in each of 120 minutes there are more lines than are kept. The remaining 100 have
// consecutive ids, and the first id above 10 shows that it was the oldest ones that went.
TEST(StandIn, OfALongTalkTheLastLinesStay) {
    Account account("newcomer");
    for (int minute = 0; minute < 120; ++minute) account.play("skip 60  user.adok {}");
    const auto lines = Value(account.game.stateOf(account.uid))["chat"]["sev"].rows();
    EXPECT_EQ(lines.size(), 100U);
    EXPECT_EQ(lines.back().whole("id"), lines.front().whole("id") + 99);
    EXPECT_GT(lines.front().whole("id"), 10);
}

// The gift must not depend on luck, so 20 seeds are tried, each with an account that has not
// ridden yet.
TEST(StandIn, TheFirstRideThroughTheCityBringsAGift) {
    for (int seed = 1; seed <= 20; ++seed) {
        Account account("newcomer");
        // The seed is set after the account has entered, so nothing drawn at entry shifts what the
        // ride draws.
        account.game.random.seed(seed);
        const Value met =
            account.play(R"(given user.user.level 3  xunfang.xunfan {"type":0})")["a"]["xunfang"]["win"]["xfAll"]
                .rows()[0];
        EXPECT_EQ(met.whole("type"), 1) << seed;
        EXPECT_FALSE(met["items"].rows().empty()) << seed;
    }
}

/// The main deed of each, after a night beside the open game and after a login.
TEST(StandIn, EveryEventCanBePlayedInItsSecondRound) {
    Account account("veteran");
    // From noon, 648060 seconds are seven and a half days and a minute, which leads to a minute
    // past midnight on 8 February. user.adok is the first to ask then, so the new round has to
    // begin without a login.
    account.play("guide.login {}  skip 648060  user.adok {}  yamen.yamen {}  yamen.pizun {}  yamen.oneKeyPlay {}");
    // The first turn follows two hours later, still without a login, and the second eight hours
    // after that, with one. The deeds must be possible in both, so one turn may not use up what
    // the other needs.
    for (const char* pause : {"skip 7200", "skip 28800  guide.login {}"})
        account.play(std::string(pause) + R"(
            hunt.play {"id":4}                 huodong.hd280play {"id":256}       huodong.hd281play {"id":300}
            huodong.hd282play {"id":271}       huodong.hd283play {"id":290}       huodong.hd284play {"id":320}
            huodong.hd285buy {"id":1}          huodong.hd286play {"id":333}       huodong.hd287Get {"id":1}
            huodong.hd290Yao {"type":1}        huodong.hd291Zadan {}              huodong.hd293Run {}
            huodong.hd294Zao {}                huodong.hd295mobai {}              huodong.hd296Info {}
            huodong.hd296Wa {}                 huodong.hd297Yao {}                huodong.hd298play {"id":1}
            huodong.hd330Up {"type":1}         huodong.hd333Zou {"num":1}         huodong.hd336Zou {"num":1}
            huodong.hd337Zhao {}               huodong.hd339Hua {"num":1}         huodong.hd340Info {}
            huodong.hd340Ticket {"id":2,"num":1}  huodong.hd342Info {}            huodong.hd346play {"id":1}
            huodong.hd422play {"id":1}         huodong.hd437play {"id":351}       huodong.hd445Info {}
            huodong.hd456play {"id":361}       huodong.hd459play {"id":1}         huodong.hd464Qiuqian {}
            huodong.hd465Getrwd {"id":1}       huodong.hd471Paiqian {"hid":5}     huodong.hd313Info {}
            peacekingdom.tptg {}               peacekingdom.probe {}              kuayamen.yamen {}
            kuayamen.getMyRank {})");
    EXPECT_EQ(account.play("kuayamen.comehd {}")["a"]["kuayamen"]["yuxuan"].whole("state"), 1);
}

// A purchase is paid in a running round, which then ends. What he is still owed must come by
// letter and be the same, whether or not he has opened the event since paying.
TEST(StandIn, WhatHeHasPaidForComesAlsoFromAnEventThatHeHasNotLookedAt) {
    const auto giftsAfter = [](const std::string& look) {
        Account account("veteran");
        account.play("guide.login {}  skip 777600  guide.login {}");
        account.game.answer({.path = "/pay/bill", .query = {{"bill", account.uid + ":98:1"}}});
        // The mailbox is emptied after the payment, so a letter found at the end was written
        // later. Nine days, 777600 seconds, lead beyond the end of the round.
        account.play("given mail.mailList []  order.orderBack {}  " + look + "  skip 777600  guide.login {}");
        for (const Value& letter : Value(account.game.stateOf(account.uid))["mail"]["mailList"].rows())
            if (letter.words("mtitle") == "活动余礼") return server::write(letter["items"]);
        return std::string("no letter");
    };
    EXPECT_EQ(giftsAfter(""), giftsAfter("huodong.hd281Info {}"));
}

// The first look at a round brings the tokens and a second look in the same round brings none.
// After nine days a new round brings the same number again.
TEST(StandIn, EachRoundBringsTokensForItsServants) {
    Account account("veteran");
    const auto brought = [&] {
        // The list is replaced by one entry with the count 0, so the count read afterwards is
        // exactly what this look has brought.
        account.play("given item.itemList [{\"id\":139,\"count\":0}]  huodong.hd273Info {}");
        return Value(account.game.stateOf(account.uid))["item"]["itemList"].rows().back().whole("count");
    };
    const server::Id first = brought();
    EXPECT_EQ(brought(), 0);
    account.play("skip 777600  guide.login {}");
    EXPECT_EQ(brought(), first);
}

}  // namespace
