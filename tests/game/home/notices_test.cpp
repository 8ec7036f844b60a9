/*
 * Covers how the text of a notice becomes markup or runs, when the notice board opens by itself,
 * and the chooser of home skins with its chest of gifts. formatStr and readRuns both read a text
 * as a list of quoted items and fall back to the whole text when it does not fit, so an oddly
 * written notice can still be read.
 */
#include "game/home/notices.h"
#include "client.h"
#include "game/home/home.h"
#include "game/player/player.h"

using namespace game;

TEST(Notices, TextsAreReadAsItemsOrShownWhole) {
    // Escapes are resolved, so \65 becomes the character with decimal code 65, an A. Within braces
    // the second value is the size and the third the colour, and a fourth is ignored. A bare 12
    // gives nothing, while the quoted '12' is a text.
    const std::pair<std::string, std::string> cases[] = {
        {"", "<div ></div>"},
        {"今日休沐", "<div >今日休沐</div>"},
        {"'12'", "<div >12</div>"},
        {"12", ""},
        {R"("a\t\65\n\"" ; 'b',)", "<div >a\tA\n\"</div><div >b</div>"},
        {"{'a'}, {-1.5, 30}; {'c', 20, '#FF0000', 'more'}",
         "<div >a</div><div fontsize=30>-1.5</div><div fontcolor=#FF0000 fontsize=20>c</div>"}};
    for (const auto& [text, markup] : cases) EXPECT_EQ(home::formatStr(text), markup) << text;
    // Expressions, named fields, nested or empty braces and open quotes are not items, so the
    // source comes back unchanged in one div.
    for (const std::string other : {"nan", "'a' .. 'b'", "{text='a'}", "{{'a'}}", "{}", "'open", "'a'}, {'b'"})
        EXPECT_EQ(home::formatStr(other), "<div >" + other + "</div>");
}

TEST(Notices, TheOlderBoardReadsRuns) {
    const Runs runs = home::readRuns("return {{'a'}, {'b', 30, '#FF0000'}, {'c', 1e9, 'no colour'}}");
    ASSERT_EQ(runs.size(), 3u);
    EXPECT_EQ(runs[0].text + runs[1].text + runs[2].text, "abc");
    // A size of 1e9 is refused and the run keeps the usual 25; in the same way 'no colour' leaves
    // it black.
    EXPECT_EQ(std::tuple(runs[0].points, runs[1].points, runs[2].points), std::tuple(25, 30, 25));
    EXPECT_EQ(std::pair(int(runs[0].colour.r), int(runs[1].colour.r)), std::pair(0, 255));
    EXPECT_EQ(home::readRuns("return quit()").at(0).text, "return quit()");
}

TEST(Notices, ABoardComesByItselfUntilOneIsClosed) {
    Client client;
    std::string many;
    for (int i = 1; i <= 20; ++i)
        many +=
            std::string(i > 1 ? "," : "") + R"({"title":"第)" + toText(i) + R"(条","body":"正文)" + toText(i) + "\"}";
    client.reply(R"({"a":{"user":{"guide":{"gnew":8}},"notice":{"list":[{}],"listNew":[)" + many + "]}}}");
    client.play("do showHomePage 1\nsees 正文1\ntap 第20条\nsees 正文20");
    EXPECT_FALSE(home::noticeView.isShown());
    client.play("tap closeBtn\ndo showHomePage 1\nsees not 公告");
}

TEST(HomeSkins, NewerAccountsHaveTheFirstThreeInAnotherOrder) {
    Client client;
    // Three skins are listed, but the one with a countdown does not count as owned, hence 2/9.
    // With ver 2 the chooser begins at box3, and box1 comes next.
    client.reply(
        R"({"a":{"user":{"changjing":{"ver":2,"set":0,"list":[{"id":0},{"id":1},{"id":3,"cd":{"num":1}}]}}}})");
    client.show(home::homeChooseView);
    client.play(
        "sees 湖光柳院\nsees box3\nsees 已拥有：2/9\nsees not selectbtn\ntap nextBtn\nsees box1\ntap selectbtn");
    EXPECT_EQ(client.sent(), R"({"user":{"setuback":{"id":1}}})");
}

TEST(HomeSkins, TheChestStaysOpenWhileAnyGiftWaits) {
    Client client;
    client.reply(R"({"a":{"user":{"changjing":{"list":[{"id":5,"get":0},{"id":7,"get":0}]}}}})");
    client.show(home::homeChooseView);
    client.tap("imgBoxDefault");
    // Skin 7 still has a gift to give, so the chest may not turn into the empty one yet.
    client.reply(R"({"u":{"user":{"changjing":{"list":[{"id":5,"get":1}]}}}})");
    client.play("sees not imgBoxEmpty\ntap imgBoxDefault");
    EXPECT_EQ(client.unanswered(), Texts{R"({"user":{"get_cj":{"id":5}}})"});
    client.reply(R"({"u":{"user":{"changjing":{"list":[{"id":7,"get":1}]}}}})");
    client.play("sees imgBoxEmpty");
}
