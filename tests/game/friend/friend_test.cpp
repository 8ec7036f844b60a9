/*
 * Tests the list of relatives and the chat with them. Each test starts with the same five
 * relatives and then pushes server replies, often repeated, late or overlapping, which have to be
 * merged with what the client holds: messages by their ids, talks by their partners. The checks
 * read the proxy for the order and the partners, and the screen for what is drawn and where it was
 * pulled to.
 */
#include "game/friend/friend.h"
#include "client.h"
#include "gameui/switches.h"
#include "sornmvc/stage.h"

namespace game::friend_ {
namespace {

// The five differ so that each rule of the order shows: 5 has a letter, 3 has a tip, 2 has a level
// but the same num as 1, and 4 has a letter but is blocked.
struct Relatives : testing::Test {
    Relatives() {
        client.reply(R"({"a":{"user":{"user":{"uid":7,"vip":2}},"chat":{"blacklist":[{"id":4}]},"friends":{
            "qjlist":[{"id":1,"uid":1,"name":"甲","num":5},{"id":2,"uid":2,"name":"乙","num":5,"level":1},
                      {"id":3,"uid":3,"name":"丙","tip":1},{"id":4,"uid":4,"name":"丁"},{"id":5,"uid":5,"name":"戊"}],
            "sltip":[{"fuid":4},{"fuid":5}]}}})");
    }
    /// With the first relative. Each message says its id.
    void replyTalk(Id first, Id last) {
        std::string rows;
        // The text of message 4 is #H4, so a test can tell by the drawn text which message it
        // sees.
        for (Id id = first; id <= last; ++id)
            rows += std::string(id > first ? "," : "") + R"({"uid":1,"id":)" + toText(id) + R"(,"msg":"#H)" +
                    toText(id) + "\"}";
        // Partner 4 is blocked and 9 is no relative, so neither may appear among the talks.
        // Relative 1 stands third, which is why his messages are found in fllist[2].
        client.reply(R"({"s":1,"a":{"friends":{"fllist":[{"id":4},{"id":9},{"id":1,"sllist":[)" + rows + "]}]}}}");
        client.wait(0.4);
    }
    // Has to stand before friends: members are initialised in the order of their declaration, and
    // the proxy is looked up once there is a client.
    Client client;
    FriendProxy& friends = proxy<FriendProxy>();
};

TEST_F(Relatives, WhoHasWrittenComesFirstUnlessHeIsBlocked) {
    std::string names;
    for (const Relative& one : friends.mergeRelativeList()) names += one.name;
    // 戊 leads by his letter and 丙 follows by his tip. 乙 and 甲 both have num 5, so the level puts 乙
    // first. The letter of 丁 does not help him, as he is blocked.
    EXPECT_EQ(names, "戊丙乙甲丁");
    replyTalk(1, 1);
    ASSERT_EQ(friends.chatTargetList().size(), 1u) << "neither the blocked one nor a stranger";
    EXPECT_EQ(friends.chatTargetList()[0].name, "甲");
}

TEST_F(Relatives, TheGainFloatsOverTheOneWhoWasVisited) {
    client.show(friendView, relativesTab);
    client.play("tap 拜访 near 甲");
    EXPECT_EQ(client.sent(), R"({"friends":{"qjvisit":{"fuid":1}}})");
    // The update holds only what has changed in the row of id 1. Its num rises from 5 to 6, and
    // this gain has to float once, over him.
    client.reply(R"({"s":1,"u":{"friends":{"qjlist":[{"id":1,"num":6,"num3":1}]}}})");
    EXPECT_EQ(client.count("numPlusTxt"), 1);
    client.play("sees numPlusTxt near 甲");
}

TEST_F(Relatives, OneKeyOpensWithVipOrThePowerOfMarriedChildren) {
    client.show(friendView, relativesTab);
    // Power opens it from 500000 on, so 499999 is one short. Vip 3 needs no power.
    for (const auto& [vip, power, isOpen] : {std::tuple{2, 499999, false}, {2, 500000, true}, {3, 0, true}}) {
        client.reply(R"({"a":{"user":{"user":{"vip":)" + toText(vip) + R"(}},"friends":{"sonshili":{"num":)" +
                     toText(power) + "}}}}");
        client.wait(0.1);
        EXPECT_EQ(client.sees("baifang"), isOpen) << vip << " " << power;
    }
}

TEST_F(Relatives, AVisitorHasADotUntilHeHasBeenLookedAt) {
    proxy<GobalSwitchProxy>().setSettings("isXingQin:1");
    client.show(friendView, relativesTab);
    client.reply(R"({"s":1,"a":{"xingqin":{"checknew":{"newListQj":[{"fuid":1,"isNew":1}]}}}})");
    client.play("sees img_red near 甲\ntap visit near 甲\ntap 接见");
    // The answer holds no visits, but it shows that he has looked, and that is enough to take the
    // dot away.
    client.reply(R"({"s":1,"a":{"xingqin":{"jiejianlist":[]}}})");
    client.wait(0.1);
    EXPECT_EQ(client.count("img_red"), 0);
}

TEST_F(Relatives, EachMessageIsDrawnOnceAndAsTyped) {
    getPchatList(1);
    // Messages 2 and 3 come twice and then once more between 1 and 4. Four drawn rows mean that
    // known ids are skipped and that an older message can still be added.
    replyTalk(2, 3);
    replyTalk(2, 3);
    replyTalk(1, 4);
    EXPECT_EQ(client.count("txtBg"), 4);
    // The #H is shown as text and not taken for a format.
    EXPECT_TRUE(client.sees("#H4"));

    client.play("type input \" 好 \"\ntap 发送");
    // The spaces around the text are sent along, while a text of nothing but spaces is not sent at
    // all, as the end of this test shows.
    EXPECT_EQ(client.sent(), R"({"friends":{"fschat":{"msg":" 好 ","fuid":1}}})");
    replyTalk(1, 5);
    EXPECT_EQ(client.count("txtBg"), 5);
    replyTalk(1, 120);
    EXPECT_EQ(client.count("txtBg"), 100) << "older ones come when he pulls for them";
    // The stored list is cut to the same 100 as the drawn one, so a long talk does not grow
    // without end.
    EXPECT_EQ(sc::friends().fllist[2].sllist.size(), 100u);
    // 11 to 120 are 110 messages, but as long as he has not pulled for older ones the limit stays
    // at 100.
    replyTalk(11, 120);
    EXPECT_EQ(client.count("txtBg"), 100);
    // The pull begins at the top of the list. After it the same reply fills 110 rows.
    stage().root.find("chatBox/list_0").as<Scroll>().to(0);
    client.drag("chatBox/list_0", {0, -400});
    replyTalk(11, 120);
    EXPECT_EQ(client.count("txtBg"), 110);
    // 121 is new, yet the count stays at the 110 he has pulled for.
    replyTalk(12, 121);
    EXPECT_EQ(client.count("txtBg"), 110);
    sendChatMsg(1, "  ");
    EXPECT_EQ(client.sent().find(R"("msg":"  ")"), std::string::npos);
}

TEST_F(Relatives, ARemovedTalkComesBackOnlyWithANewLetter) {
    replyTalk(1, 3);
    // The removal has to be remembered by the client, because a late reply may still hold the
    // talk. A row in sltip lifts it, the messages in fllist do not.
    delChatTarget(1);
    client.reply(R"({"a":{"friends":{"fllist":[]}}})");
    replyTalk(1, 3);  // what a clock had asked for before
    EXPECT_TRUE(friends.chatTargetList().empty());
    client.reply(R"({"a":{"friends":{"sltip":[{"fuid":1}]}}})");
    EXPECT_EQ(friends.chatTargetList().size(), 1u);
    client.reply(R"({"a":{"friends":{"sltip":[]}}})");
    EXPECT_EQ(friends.chatTargetList().size(), 1u) << "also once that is read";
}

TEST_F(Relatives, WhoHasJustBeenRemovedGetsNoLetter) {
    getPchatList(1);
    replyTalk(1, 1);
    client.play("type input 好");
    // The partner vanishes while a text to him is already typed. The tap must not send it, and the
    // chat passes to 乙, who is the only one left.
    client.reply(R"({"a":{"friends":{"fllist":[{"id":2}]}}})");
    client.tap("发送");
    for (const std::string& request : client.unanswered()) EXPECT_EQ(request.find("fschat"), std::string::npos);
    client.play("sees 乙 in chatBox");
}

TEST_F(Relatives, NewsLeaveTheStripOfPartnersWhereItWasPulled) {
    std::string relatives, talks;
    for (Id id = 11; id <= 18; ++id) {
        // The closing brace is left out, since both lists begin their rows alike and only the
        // relatives go on with uid and name.
        const std::string row = (id > 11 ? ",{\"id\":" : "{\"id\":") + toText(id);
        relatives += row + ",\"uid\":" + toText(id) + ",\"name\":\"亲" + toText(id) + "\"}";
        talks += row + "}";
    }
    const std::string news = R"({"s":1,"a":{"friends":{"qjlist":[)" + relatives + R"(],"fllist":[)" + talks + "]}}}";
    getPchatList(12);
    client.reply(news);
    client.wait(1);
    client.drag("listBox/list", {-1200, 0});
    client.wait(2);
    EXPECT_TRUE(client.sees("亲18"));
    // The same news once more. Filling the strip again must not bring it back to partner 12, whose
    // chat is open.
    client.reply(news);
    client.wait(1);
    EXPECT_TRUE(client.sees("亲18"));
}

TEST_F(Relatives, AFaceIsWrittenByATapAndNotByHolding) {
    getPchatList(1);
    replyTalk(1, 1);
    // A hold of 1.5 seconds leaves the input empty, while a short tap on the same face writes
    // [a3].
    client.play("tap faceBtn\nhold a3 1.5");
    EXPECT_EQ(client.read("cntText"), "0/100");
    client.tap("a3");
    EXPECT_EQ(client.read("input"), "[a3]");
}

}  // namespace
}  // namespace game::friend_
