/*
 * Walks the role creation view through its two uses: a new player picks sex, face and name, and an
 * existing player changes the portrait. Both times the view asks for a random name as it opens,
 * and that request is answered before the choice is sent.
 */
#include "client.h"
#include "game/guide/guide.h"

using namespace game::guide;

TEST(Role, IsMadeUpOfSexFaceAndName) {
    Client client;
    client.show(createRoleView, 0);
    EXPECT_EQ(client.sent(), R"({"guide":{"randName":[]}})");
    client.reply(R"({"a":{"system":{"randname":{"name":"沈砚秋"}}}})");
    EXPECT_GE(proxy<GuideProxy>().user.job, 3);
    EXPECT_EQ(client.count("icon"), 8);
    // Even turns tap female and odd turns male, so the sex changes from tap to tap and the face
    // has to change with it.
    for (int i = 0; i < 20; ++i) {
        const Id before = proxy<GuideProxy>().user.job;
        client.tap(i % 2 == 0 ? "femaleButton" : "maleButton");
        EXPECT_NE(proxy<GuideProxy>().user.job, before);
    }
    client.tap("femaleButton");
    client.tap("icon");  // the front one, of the last face
    client.tap("Button_6");
    EXPECT_EQ(client.sent(), R"({"guide":{"setUinfo":{"sex":2,"name":"沈砚秋","job":8}}})");
    // This reply leaves the view open, so the same choice can be sent again; the later one with
    // step 1 closes it.
    client.reply(R"({"s":2})");
    EXPECT_TRUE(createRoleView.isShown());
    client.tap("Button_6");
    client.reply(R"({"u":{"user":{"user":{"step":1}}}})");
    EXPECT_FALSE(createRoleView.isShown());
}

TEST(Role, ChangesItsPortrait) {
    Client client;
    session().event([] { openReSetImage(changesPortrait); });
    // Only jobs of the player's sex are added: 3001 and 3010 have sex 1 and make 8 + 2 = 10 icons,
    // while 3005 is left out.
    client.reply(R"({"a":{"user":{"job":[{"sex":1,"job":3001},{"sex":2,"job":3005},{"sex":1,"job":3010}]}}})");
    client.reply("{}");  // the name that it has asked for
    EXPECT_EQ(client.count("icon"), 10) << "eight for everybody, two of his own";
    EXPECT_EQ(client.count("level"), 2);
    EXPECT_FALSE(client.sees("nameField"));
    client.tap("icon");
    client.tap("Button_7");
    EXPECT_EQ(client.sent(), R"({"user":{"resetImage":{"sex":1,"job":3010}}})");
    client.reply("{}");
    EXPECT_FALSE(createRoleView.isShown());
}
