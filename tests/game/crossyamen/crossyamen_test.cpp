/*
 * Checks the contest of halls between servers, from entering the event to its fights, rankings,
 * rewards and chat. Sections of kuayamen arrive through tell, and the tests read the open views
 * and the requests they cause. Tests that depend on time or on the player's own server call
 * setClock first, as countdowns are measured from its 1000 and servers are compared with that of
 * uid 2000001.
 */
#include "game/crossyamen/crossyamen.h"
#include "client.h"
#include "sornmvc/stage.h"

using namespace game;

static crossyamen::CrossYamenProxy& hall() { return proxy<crossyamen::CrossYamenProxy>(); }

static void tell(Client& client, const std::string& section) {
    client.reply(R"({"s":1,"a":{"kuayamen":)" + section + "}}");
}

// The time has to arrive before initTime takes it over. The uid puts the player on server 2, the
// part above the last six digits.
static void setClock(Client& client) {
    client.reply(R"({"a":{"system":{"sys":{"time":1000}},"user":{"user":{"uid":2000001,"name":"我"}}}})");
    client.play("do initTime");
}

TEST(Crossyamen, NobodyAsksForAnEventThatIsNoLongerShown) {
    // An event whose showTime equals the clock is already over: 1000 gives no request, 1100 gives
    // one. The comparison at the end serves as that number, 0 or 1.
    for (const int end : {1000, 1100}) {
        Client client;
        setClock(client);
        client.reply(R"({"a":{"huodonglist":{"all":[{"id":300,"type":9,"showTime":)" + toText(end) + "}]}}}");
        crossyamen::enterCrossYamen();
        EXPECT_EQ(client.unanswered().size(), end > 1000);
    }
}

TEST(Crossyamen, TheEndOfAPhaseIsToldOnceAndThatOfTheResultsNever) {
    for (const int phase : {1, 4}) {
        Client client;
        setClock(client);
        // The view first opens without an event and must cope with empty data; it is hidden again
        // so that the next show starts from the reply.
        client.show(crossyamen::crossYamenDetail);
        EXPECT_EQ(client.read("content_0"), "") << "of none";
        EXPECT_FALSE(client.sees("plate"));
        crossyamen::crossYamenDetail.hide();
        hall().activityInfo = {.showTime = 1003};
        tell(client, R"({"hdinfo":{"yueTime":{"cd":{"next":1003,"label":"pre"}},"hd_status":)" + toText(phase) + "}}");
        client.show(crossyamen::crossYamenDetail);
        // Eight seconds run well past the end at 1003, so a countdown that reported its end each
        // second would leave several requests, not one.
        client.wait(8);
        EXPECT_EQ(client.read("content_0"), lang("activity.end"));
        EXPECT_EQ(client.unanswered(), phase == 1 ? Texts{R"({"user":{"adok":{"label":"pre"}}})"} : Texts{});
    }
}

TEST(Crossyamen, OnlyATicketLetsHimChallengeAndOnlyOtherServers) {
    Client client;
    setClock(client);
    client.reply(R"({"a":{"system":{"server_info":[{"id":2,"he":2},{"id":3,"he":3},{"id":4,"he":2}]}}})");
    // Uid 4000007 is of server 4, which shares he 2 with the player's server and so counts as his
    // own. Uid 3000007 is of server 3 with he 3, which leaves exactly one 挑战 once he has his
    // ticket.
    tell(client, R"({"hdinfo":{"hd_status":3},"kill20log":[{"id":1,"hid":1,"user":{"uid":4000007}},
                                                           {"id":2,"hid":1,"user":{"uid":3000007}}]})");
    client.show(crossyamen::yamenView);
    client.reply(R"({"s":1})");
    client.play("sees " + lang("crossyamen.not_get_zige") +
                "\nsees not btnMes\ntap ticker\nsees not 挑战\ntap Button_2");
    tell(client, R"({"hdinfo":{"hd_status":3},"yuxuan":{"state":1}})");
    client.play("sees not blackBg\nsees btnMes\ntap ticker\nsees 挑战\nsees not 挑战 #2");
    // Server 3 now joins he 2 as well, so the last button has to go while the list is open.
    client.reply(R"({"a":{"system":{"server_info":[{"id":2,"he":2},{"id":3,"he":2},{"id":4,"he":2}]}}})");
    client.play("sees not 挑战");

    hall().fuchou(4, {.uid = 3000007, .time = 9});
    EXPECT_EQ(client.sent(), R"({"kuayamen":{"fuchou":{"hid":4,"fuid":3000007}}})");
}

TEST(Crossyamen, ALongNameLeavesRoomForItsTitle) {
    Client client;
    setClock(client);
    tell(client,
         R"({"kill20log":[{"id":1,"hid":1,"user":{"uid":123000007,"name":"名字很长很长的大人","chenghao":22}}]})");
    client.show(hall().moreView);
    const Node title = stage().root.find("titleImg"), row = stage().root.find("box/ListView");
    // Both right edges are turned into stage coordinates, because places inside different parents
    // can't be compared directly.
    EXPECT_LE(title.toStage({title.size().w, 0}).x, row.toStage({row.size().w, 0}).x);
}

TEST(Crossyamen, ItHasAScoreOfItsOwnButTheOtherHallsPoints) {
    Client client;
    // The shop must show the 12 of yamen, not the 99 of kuayamen. The items are matched by id, not
    // by position: the second one, with 7, doesn't land in n2, and a loss of 3 keeps its minus.
    client.reply(R"({"a":{"yamen":{"fight":{"money":12}},"kuayamen":{"fight":{"money":99},"win":{"over":{"hid":1}},
        "onekey":{"kill":2,"items":[{"kind":2,"id":38,"count":4},{"kind":2,"id":9,"count":7},{"kind":2,"id":6,"count":-3}]}}}})");
    client.show(hall().shopView);
    client.play("sees 12 in skill");
    client.show(hall().oneKeyWin);
    client.play("sees *+4 in n2\nsees *-3 in n3");
}

TEST(Crossyamen, TheHallIsClosedInItsResultsWhateverComesFirst) {
    // The same two sections come in both orders. If each redrew the hall from its own value alone,
    // the later one would win and one of the orders would leave the hall open.
    for (const char* section :
         {R"({"info":{"state":3},"hdinfo":{"hd_status":4}})", R"({"hdinfo":{"hd_status":4},"info":{"state":3}})"}) {
        Client client;
        client.show(crossyamen::yamenView);
        client.reply(R"({"s":1})");
        tell(client, section);
        EXPECT_TRUE(client.sees("blackBg") && !client.sees("timeImg")) << section;
    }
}

TEST(Crossyamen, TheOwnLineOfARankingIsAsNewAsTheRanking) {
    Client client;
    client.show(crossyamen::crossListRankView);
    // The ranking is the same both times and only the own score changes, so the open view can't
    // skip the own line because the list looks unchanged.
    for (const char* score : {"5", "9"})
        tell(client,
             std::string(R"({"scoreRank":[{"id":1,"rid":1,"name":"甲","num":9}],"myScore":{"myName":"我","myScore":)") +
                 score + "}}");
    EXPECT_TRUE(client.sees("*涨幅*9") || client.read("score").ends_with("9")) << client.read("score");
}

TEST(Crossyamen, TheServersRewardWaitsForTheEndOfTheContest) {
    for (const int state : {0, 1, 2}) {
        Client client;
        setClock(client);
        tell(client, R"({"hdinfo":{"eTime":{"cd":{"next":1003}}},"lingqu":{"state":)" + toText(state) + "}}");
        client.show(crossyamen::crossListRewardView);
        // Before 1003 no state allows a claim. Afterwards 0 can be tapped, 1 still shows a button
        // that can't, and 2 shows none.
        EXPECT_FALSE(client.canTap("btnGet"));
        client.wait(5);
        EXPECT_EQ(client.canTap("btnGet"), state == 0);
        EXPECT_EQ(client.sees("btnGet"), state != 2);
    }
}

TEST(Crossyamen, TheChatEchoesAMutedPlayerHidesTheBlockedAndPolls) {
    Client client;
    setClock(client);
    tell(client, R"({"chat":[{"id":1,"msg":"甲说","user":{"uid":7}},{"id":2,"msg":"乙说","user":{"uid":8}}]})");
    client.show(crossyamen::crossYamenChatView);
    client.reply(R"({"a":{"chat":{"blacklist":[{"id":7}]}}})");
    client.play("sees not 甲说\nsees 乙说\ntype input 我/说\ntap 发送");
    EXPECT_EQ(client.sent(), R"({"kuayamen":{"kuafu":{"msg":"我说"}}})");
    // This reply carries no chat line, so the text seen next is the game's own echo. It appears
    // without the slash, just as it was sent.
    client.reply(R"({"s":2})");
    client.play("sees 我说\nwait 5");
    EXPECT_EQ(client.unanswered(), Texts{R"({"user":{"adok":{"label":""}}})"});
}

TEST(Crossyamen, APullPastTheChatsTopAsksForWhatCameBeforeItsOldestLine) {
    Client client;
    // Newest lines come first, so the id to ask from is that of the last entry, 5.
    tell(client, R"({"chat":[{"id":6,"msg":"乙说"},{"id":5,"msg":"甲说"}]})");
    client.show(crossyamen::crossYamenChatView);
    client.play("wait 1\ndrag listView 0 -450");
    EXPECT_EQ(client.unanswered(), Texts{R"({"kuayamen":{"kuafuhistory":{"id":5}}})"});
}
