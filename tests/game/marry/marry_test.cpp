/*
 * Tests marriages between players' children: proposing, accepting a proposal and celebrating. The
 * family reply supplies the children and two proposals, views are opened and tapped by script, and
 * the requests sent are compared. Since the server may change the lists at any moment, a choice is
 * held to the proposal it was made for, not to its place in the list.
 */
#include "game/marry/marry.h"
#include "tests/client.h"

using namespace game;

// Only children 1 and 2 suit the proposals of sex 2 and honor 2: 3 has the same sex, 4 another
// honor, and 5 another state.
static constexpr const char* family = R"({"a":{"son":{
    "sonList":[{"id":1,"state":4,"sex":1,"honor":2,"mom":1,"ep":{"e1":5}},{"id":2,"state":4,"sex":1,"honor":2,"mom":1,"ep":{"e1":9}},
               {"id":3,"state":4,"sex":2,"honor":2,"mom":1},{"id":4,"state":4,"sex":1,"honor":3,"mom":1},{"id":5,"state":9,"sex":1,"honor":2}],
    "qList":[{"fuid":70,"sonuid":7,"sex":2,"honor":2},{"fuid":80,"sonuid":8,"sex":2,"honor":2}]}}})";

TEST(Marry, ShortNumbersAreCutAfterThreeDigits) {
    const std::pair<Id, const char*> cases[] = {{10000, "10000"},   {10001, "1万"},       {11599, "1.15万"},
                                                {999999, "99.9万"}, {12345678, "1230万"}, {123456789, "1.23亿"}};
    for (const auto& [value, text] : cases) EXPECT_EQ(marry::shortNumber(value), text);
}

TEST(Marry, AnItemIsNeverSpentOnAnAddresseeThatIsNoNumber) {
    Client client;
    client.reply(family);
    client.play("do setNoMarryId 1\nshow MarryBringUpView");
    // Even 12x must be refused, though it begins with a number.
    for (const std::string typed : {"abc", "0", "-4", "12x"}) {
        client.play("clear editMes\ntype editMes " + typed + "\ntap 下聘 #2");
        EXPECT_EQ(client.sent(), "") << typed;
    }
    client.play("clear editMes\ntype editMes 12\ntap 下聘 #2");
    EXPECT_EQ(client.sent(), R"({"son":{"tiqin":{"uid":12,"type":2,"sid":1}}})");
    client.reply(R"({"s":2})");
    client.play("tap 下聘");
    // Type 1 carries the uid as text and type 2 as a number; the two forms must stay different.
    EXPECT_EQ(client.sent(), R"({"son":{"tiqin":{"uid":"12","type":1,"sid":1}}})");
}

TEST(Marry, AnAnswerGoesToTheChosenProposalOrNowhere) {
    // First, proposal 80 moves up from second place to first and is still the one accepted. Then
    // 80 is gone and 90 stands in its place, and nothing may be sent.
    const std::pair<std::string, std::string> cases[] = {
        {R"({"fuid":80,"sonuid":8,"sex":2,"honor":2})", R"({"son":{"agree":{"uid":80,"mysid":2,"type":1,"sid":8}}})"},
        {R"({"fuid":70,"sonuid":7,"sex":2,"honor":2},{"fuid":90,"sonuid":9,"sex":2,"honor":2})", ""}};
    for (const auto& [left, sent] : cases) {
        Client client;
        client.reply(family);
        client.play("show BringUpRequestView\ntap 相看 #2");
        EXPECT_EQ(proxy<marry::MarryProxy>().matches().size(), 2u);
        client.play("tap 联姻");
        client.reply(R"({"a":{"son":{"qList":[)" + left + "]}}}");
        client.play(sent.empty() ? "sees not 下聘" : "tap 下聘");
        EXPECT_EQ(client.sent(), sent);
    }
}

TEST(Marry, EachWeddingIsCelebratedOnce) {
    Client client;
    client.reply(family);
    client.reply(R"({"a":{"son":{"win":{"jiehun":[{"sid":5}]}}}})");  // somebody has accepted meanwhile
    client.play("do meipo");
    client.reply(R"({"a":{"son":{"win":{"jiehun":[{"sid":99},{"sid":1}]}}}})");
    // Two pages for three reports: child 5 from the earlier answer and child 1. No child has the
    // id 99, so it gets no page.
    for (int page = 0; page < 2; ++page) {
        EXPECT_TRUE(marry::marryEffectView.isShown());
        client.tapTwice("点击任意位置继续");
    }
    client.play("do meipo");
    client.reply("{}");
    EXPECT_FALSE(marry::marryEffectView.isShown());
}
