/*
 * Feeds chat lines in by hand and checks what the proxy keeps, what the window shows and which
 * tips appear. Each test starts with a player 7 whose cross-server chat is switched on. Lines
 * arrive in a reply under the name of their channel, and sending, pulling for history, membership
 * and the blacklist then change what can be seen.
 */
#include "game/chat/chat.h"
#include "client.h"
#include "game/player/player.h"

namespace game::chat {
namespace {

/// Each says its id; the even ones are by player 8.
std::string lines(const std::string& channel, Id first, Id last) {
    // Odd ids are by player 9, so none of these lines is the player's own.
    std::string rows;
    for (Id id = first; id <= last; ++id)
        rows += (id > first ? "," : "") + std::string(R"({"id":)") + toText(id) + R"(,"msg":"第)" + toText(id) +
                R"(句","user":{"name":"某","uid":)" + toText(8 + id % 2) + "}}";
    return R"({"s":1,"a":{"chat":{")" + channel + R"(":[)" + rows + "]}}}";
}

struct Chat : testing::Test {
    Chat() {
        // Catches the tips as text, so tests can compare their number and order.
        client.package.command(tip, [this](const std::string& text) { tips.push_back(text); });
        client.reply(R"({"a":{"derail":{"list":{"switch":"crossChat:1"}},"user":{"user":{"uid":7,"name":"我"}}}})");
    }
    Client client;
    // Has to stay below client, which must be built before the proxy is fetched.
    ChatProxy& chats = proxy<ChatProxy>();
    Texts tips;
};

TEST_F(Chat, AMutedPlayerReadsHimselfExceptInTheUnion) {
    for (const auto& send : {chat, chatClub, sendCrossMsg}) {
        send("喂");
        client.reply(R"({"s":2})");
    }
    EXPECT_EQ(chats.publicMes.newest()->user.name, "我");
    EXPECT_EQ(chats.crossServer.newest()->msg, "喂");
    // He is shown his own line in the other two channels although the server refused it; here
    // nothing is stored, and newest() gives null.
    EXPECT_EQ(chats.clubMes.newest(), nullptr);
}

TEST_F(Chat, TheEndOfHistoryIsToldOnePullLate) {
    client.reply(lines("sev", 20, 22));
    // The first pull brings 10 to 19. The second brings nothing new and still reports success;
    // only the third says that there is no more.
    for (int pull = 0; pull < 3; ++pull) {
        getPublicHistory(chats.publicMes.oldest());
        client.reply(lines("sev", 10, 22));
    }
    EXPECT_EQ(tips, (Texts{lang("activity.sucget"), lang("activity.sucget"), lang("chat_nomore_msg")}));
}

TEST_F(Chat, AThousandLinesHaveFewRowsAndAnEmptyHistoryLeadsToTheTop) {
    client.reply(lines("sev", 2, 1001));
    client.show(chatView, serverChannel);
    EXPECT_TRUE(client.sees("第1001句"));
    // Rows exist only for about what fits the window, not for all 1000 lines.
    EXPECT_LT(client.count("mesText"), 12);
    chats.publicMes.expectOlder();
    getPublicHistory(2);
    client.reply(R"({"s":1})");
    // The same lines once more. After the empty answer they have to show the oldest, 2, instead of
    // the newest.
    client.reply(lines("sev", 2, 1001));
    client.wait(1);
    EXPECT_TRUE(client.sees("第2句"));
}

TEST_F(Chat, OverseasTheUnionsDotStaysUntilHeLooks) {
    client.reply(R"({"a":{"derail":{"list":{"switch":"overseas:1;overseas_union:1"}},
        "club":{"memberInfo":{"cid":3},"clubInfo":{"id":3}}}})");
    client.reply(lines("club", 1, 2));
    client.show(chatView, serverChannel);
    // News in the channel he is reading must not clear the dot of the other.
    client.reply(lines("sev", 1, 2));
    EXPECT_TRUE(client.sees("red_dot"));
    client.tap("btn2");
    EXPECT_FALSE(client.sees("red_dot"));
}

TEST_F(Chat, TheUnionsTabComesAndGoesWithTheMembership) {
    client.show(chatView, serverChannel);
    for (const Id club : {5, 0, 5}) {
        client.reply(R"({"u":{"club":{"memberInfo":{"cid":)" + toText(club) + "}}}}");
        client.wait(0.1);
        EXPECT_EQ(client.sees("btn2"), club != 0);
        EXPECT_TRUE(client.sees("btn3"));
    }
    client.tap("btn2");
    client.reply(R"({"u":{"club":{"memberInfo":{"cid":0}}}})");
    client.wait(0.1);
    EXPECT_TRUE(client.sees("btn2")) << "whoever reads there is not sent away";
}

TEST_F(Chat, WithoutAHornTheTextStays) {
    client.show(chatView, crossChannel);
    client.play("type input 久仰\ntap 发送");
    EXPECT_EQ(tips, Texts{lang("chat.no_laba")});
    // Counted in characters: 久仰 is 2, though it takes 6 bytes in UTF-8.
    EXPECT_EQ(client.read("cntText"), "2/40");
    // The refusal comes from the client itself, without asking the server.
    EXPECT_TRUE(client.unanswered().empty());
}

TEST_F(Chat, TheBarShowsNobodyWhoIsBlocked) {
    client.reply(R"({"a":{"user":{"user":{"step":1,"level":3},"guide":{"gnew":8}}}})");
    client.reply(lines("sev", 1, 2));
    player::showHomePage(player::residence);
    client.reply(R"({"a":{"chat":{"blacklist":[{"id":8}]}}})");
    client.wait(0.1);
    EXPECT_TRUE(client.sees("某：第1句"));
    client.reply(R"({"a":{"chat":{"blacklist":[{"id":8},{"id":9}]}}})");
    EXPECT_FALSE(client.sees("某：第1句"));
}

}  // namespace
}  // namespace game::chat
