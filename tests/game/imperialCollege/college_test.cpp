/*
 * Checks what the college's collecting command sends for different desks, how the list of children
 * is sorted, and that countdowns which end while the screen is open change it at once.
 */
#include "game/imperialCollege/imperialCollege.h"
#include "tests/client.h"

using namespace game;

TEST(ImperialCollege, ReadyChestsComeBeforeEndedStudies) {
    // With the clock at 1700000000, a countdown to 4000000000 is still running. A chest is ready
    // in the first row, so it goes before the ended study of desk 1; in the second the chest must
    // wait and the study is collected.
    const std::pair<std::string, std::string> cases[] = {
        {R"({"id":1,"sid":1},{"id":2,"sid":2,"giftId":1,"cd":{"next":4000000000,"label":"gzj"}})", "alldayreward"},
        {R"({"id":1,"sid":1,"giftId":2,"lqcd":{"next":4000000000,"label":"gzj_lq"}})", "alloverWork"},
        {R"({"id":1,"sid":1,"cd":{"next":4000000000,"label":"gzj"}})", ""}};
    for (const auto& [desks, action] : cases) {
        Client client;
        client.reply(R"({"a":{"system":{"sys":{"time":1700000000}},"gzj":{"list":[)" + desks + "]}}}");
        client.play("do ImperialCollegeCommand.getAll");
        EXPECT_EQ(client.sent(), action.empty() ? "" : R"({"guozijian":{")" + action + R"(":[]}})");
    }
}

TEST(ImperialCollege, TheChooserTurnsItsOrders) {
    // The list starts with the lowest honor, child 2. The first tap on 智力 puts the lowest e2 in
    // front, child 3, and another tap the highest, child 2. A tap on 身份 then turns its own order
    // round, so child 1 with honor 7 leads. Child 4 is missing from graduation and never appears,
    // in spite of its e2 of 99.
    const std::pair<std::string, int> cases[] = {
        {"", 2}, {"tap 按智力\n", 3}, {"tap 按智力\ntap 按智力\n", 2}, {"tap 按智力\ntap 按身份\n", 1}};
    for (const auto& [taps, first] : cases) {
        Client client;
        client.reply(R"({"a":{"gzj":{"graduation":[{"sid":1},{"sid":2},{"sid":3}]},"son":{"sonList":[
            {"id":1,"state":9,"honor":7,"ep":{"e2":5}},{"id":2,"state":9,"honor":2,"ep":{"e2":9}},
            {"id":3,"state":9,"honor":3,"ep":{"e2":1}},{"id":4,"state":9,"honor":3,"ep":{"e2":99}}]}}})");
        client.show(imperialCollege::childrenChooseListView, 4);
        client.play(taps + "tap 入学");
        EXPECT_EQ(client.sent(), R"({"guozijian":{"startStudy":{"wid":4,"sid":)" + toText(first) + "}}}");
    }
}

TEST(ImperialCollege, ClocksRunOutOnTheOpenScreen) {
    Client client(Client::veteran);
    // The screen is not opened again between the waits, so both changes must come from the running
    // clocks.
    client.play(
        "given gzj.base.desk 10\ndo ImperialCollegeCommand.enter\nsees not buyButton\nsees not 可领取\n"
        "wait 62\nsees 可领取\nsees not done\nwait 60\nsees done");
}
