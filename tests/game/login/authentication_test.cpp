/*
 * Checks the rules for identity numbers and names, then walks through the form that asks for both.
 * The two checks are plain functions on strings. The form is driven by the server: one switch
 * makes the client ask about the account, and the status in the answer decides whether the player
 * may close the form. Only input that passes the local check is expected to go out as a request.
 */
#include "client.h"
#include "game/baner/baner.h"
#include "game/login/id_check.h"
#include "game/login/login.h"
#include "platform/platform.h"

using namespace game::login;

// The faults have an order: A6 fails for its letter before its province is looked up, and 66 fails
// as a province. The fifteen-sign form has a two-digit year and no check sign, so 130503 000229
// 001 means 29 February 1900, a day that never was. In the long form 2100 is no leap year either.
// A small x is refused where X passes.
TEST(Authentication, NumbersOfCardsAreChecked) {
    const struct {
        const char* number;
        IdFault fault;
    } cases[] = {{"11010519491231002X", IdFault::none},      {"440524188001010014", IdFault::birthDate},
                 {"110105194912310021", IdFault::checkSign}, {"11010519491231002x", IdFault::signs},
                 {"1101051949123100", IdFault::length},      {"", IdFault::length},
                 {"66010519491231002X", IdFault::province},  {"A6010519491231002X", IdFault::signs},
                 {"130503670401001", IdFault::none},         {"130503000229001", IdFault::birthDate},
                 {"13050367040100X", IdFault::signs},        {"110105210002290020", IdFault::birthDate}};
    for (const auto& [number, fault] : cases) EXPECT_EQ(verifyIDCard(number), fault) << number;
}

// The name of two rare signs holds U+4E00 and U+9FA5, the two ends of the accepted range. The last
// refused name is the first two bytes of a three-byte UTF-8 sign.
TEST(Authentication, NamesAreChinese) {
    for (const auto name : {"沈", "沈砚秋", "一龥"}) EXPECT_TRUE(isLegalName(name)) << name;
    for (const auto name : {"", "Anna", "沈·秋", "沈 秋", "沈a秋", "\xE6\xB2"}) EXPECT_FALSE(isLegalName(name)) << name;
}

TEST(Authentication, HappensWhereTheServerWantsIt) {
    Client client;
    channel().takeOwnAccount("somebody", "token", "");
    // With the switch at 0 nothing may be sent, although the account is already known.
    client.reply(R"({"a":{"system":{"server_list":[{"id":1,"url":"http://x"}],"verifySwitch":{"status":0}}}})");
    EXPECT_EQ(client.sent(), "");
    client.reply(R"({"a":{"system":{"verifySwitch":{"status":1}}}})");
    EXPECT_EQ(client.sent(), R"({"login":{"verify":{"openid":"somebody","platform":"local"}}})");
    client.reply(R"({"a":{"system":{"verify":{"status":2}}}})");
    EXPECT_FALSE(client.sees("cancelBtn") || client.sees("closeBtn")) << "he must";
    client.reply(R"({"a":{"system":{"verify":{"status":0}}}})");
    EXPECT_TRUE(client.sees("cancelBtn") && client.sees("closeBtn")) << "he need not any more";
    // Going back to status 2 proves that an open form follows each answer in both directions.
    client.reply(R"({"a":{"system":{"verify":{"status":2}}}})");
    EXPECT_FALSE(client.sees("cancelBtn") || client.sees("closeBtn"));
    client.show(game::baner::banerView);  // whatever opens meanwhile lies behind it
    client.tap("addBtn");
    process().scene.stage().find("nameBg").text("沈砚秋");
    // The last sign is 1 where X belongs, so the tip has to come from the local check, with no
    // answer from the server.
    process().scene.stage().find("idBg").text("110105194912310021");
    client.tap("提交");
    EXPECT_TRUE(client.sees("身份证号码格式不对~"));
    process().scene.stage().find("idBg").text("11010519491231002X");
    client.tap("提交");
    EXPECT_EQ(client.sent(), R"({"login":{"authen":{"openid":"somebody","cardid":"11010519491231002X","name":"沈砚秋",)"
                             R"("platform":"local"}}})");
    // An answer without any fault in it is enough to close the form.
    client.reply("{}");
    EXPECT_FALSE(authenticationView1.isShown());
}
