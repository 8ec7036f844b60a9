/*
 * Checks the red packets from the sorted lists through sending and grabbing to the ranking.
 * Answers fill the proxy, the views are opened with the ids they need, and each test compares the
 * requests left over or the view that follows. Several cases make sure that a tap sends nothing
 * when there is nothing to send or to bow to.
 */
#include "game/redPacket/redPacket.h"
#include "client.h"
#include "conf/conf.h"
#include "conf/union.h"

namespace game::redPacket {
namespace {

TEST(RedPacket, WhatCanBeUsedComesFirst) {
    Client client;
    // Unused tickets lead, the later stime first, then state 1, then 2: 4, 2, 3, 1. A packet is
    // known by uid and id together, so 空 replaces 旧, and having received packet 2 of player 3 does
    // not spoil his packet 1. What can be grabbed comes first, then what was received, then what
    // is used up.
    client.reply(R"({"a":{"hbhuodong":{
        "myRedTicket":{"list":[{"id":1,"state":2},{"id":2,"stime":100},{"id":3,"state":1},{"id":4,"stime":200}]},
        "hblist":[{"uid":1,"id":1,"name":"旧","total":5},{"uid":1,"id":1,"name":"空","total":5,"exite":7},{"uid":2,"id":1,"name":"领","total":10,"exite":10},
                  {"uid":3,"id":1,"name":"抢","total":2,"exite":1}],
        "receiveRedList":[{"uid":2,"id":1},{"uid":3,"id":2}]}}})");
    const auto& packets = proxy<RedPacketProxy>();
    std::string order;
    for (const auto& ticket : packets.myTicks()) order += toText(ticket.id);
    for (const auto& packet : packets.grabList()) order += packet.name;
    EXPECT_EQ(order, "4231抢领空");
    EXPECT_TRUE(packets.canSend() && packets.canGrab());
}

TEST(RedPacket, TwoTapsGrabOnceAndALateOneOpensNothing) {
    Client client;
    client.show(redPacketOpen, {.uid = 42, .id = 7});
    client.tap("paper");
    client.wait(0.1);
    // The second tap is made only if the paper still takes one; in either case a single request
    // may be left.
    if (client.canTap("paper")) client.tap("paper");
    client.wait(2);
    EXPECT_EQ(client.unanswered(), Texts{R"({"huodong":{"hd295getHb":{"fuid":42,"id":7}}})"});
    client.reply(R"({"s":2,"a":{"hbhuodong":{"hblist":[{"uid":42,"id":7}]}}})");
    EXPECT_FALSE(redPacketOpen.isShown() || redPacketDetailView.isShown());
}

TEST(RedPacket, FourFifthsOfTheSeatsGetAShare) {
    Client client;
    // The suggested number is four fifths of the seats rounded up, checked in whole numbers. With
    // 21 seats it would be 17, since 85 reaches 84 and 80 does not.
    for (const auto& level : conf().union_.rows()) {
        client.reply(R"({"a":{"club":{"memberInfo":{"cid":1},"clubInfo":{"id":1,"level":)" + toText(level.id) + "}}}}");
        client.show(redPacketSend, 1);
        const Id shares = std::stoll(client.read("numText"));
        EXPECT_TRUE(5 * shares >= 4 * level.maxMember && 5 * (shares - 1) < 4 * level.maxMember) << level.maxMember;
        redPacketSend.hide();
    }
}

TEST(RedPacket, TheBoxFlauntsAndATicketThatIsGoneSendsNothing) {
    Client client;
    client.reply(R"({"a":{"hbhuodong":{"myRedTicket":{"list":[{"id":3}]}}}})");
    client.show(redPacketSend, 3);
    // The ticked box is what makes the type 1.
    client.play("tap CheckBox\ntap sendBtn");
    EXPECT_EQ(client.sent(), R"({"huodong":{"hd295sendHb":{"id":3,"type":1}}})");
    client.reply(R"({"s":1})");
    // Ticket 4 is not in the list, so the button must stay without effect.
    client.show(redPacketSend, 4);
    client.tap("sendBtn");
    EXPECT_TRUE(client.unanswered().empty());
}

TEST(RedPacket, AnEmptyRankingOpensAndTakesNoBow) {
    Client client;
    showRank();
    client.reply(R"({"s":2})");
    EXPECT_TRUE(client.sees("排名：9999"));
    client.tap("行礼");
    EXPECT_TRUE(client.unanswered().empty());
}

}  // namespace
}  // namespace game::redPacket
