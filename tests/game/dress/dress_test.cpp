/*
 * Checks the wardrobes of wives and servants: which buttons an outfit shows, what is sent to wear
 * or use it, and who leads its ranking. Ownership comes from the skin lists of hero and wife, what
 * is worn from dressList, and the tests change these by replies while a view is open.
 */
#include "game/dress/dress.h"
#include "client.h"
#include "game/dress/dress_views.h"

using namespace game::dress;

TEST(Dress, TheButtonsOfAWardrobeFollowWhatIsOwnedAndWorn) {
    Client client;
    client.show(wifeDressView, 1);
    EXPECT_TRUE(client.sees("geted") && !client.sees("use") && !client.sees("lvup"));
    client.tap("素心如简");
    client.wait(1);
    EXPECT_FALSE(client.canTap("use")) << "without its item";

    // Skin ids are counted separately for servants and wives, so a lookup by id alone would take
    // this one for the wife's.
    client.reply(R"({"a":{"hero":{"skin":{"list":[{"hid":1,"list":[{"id":1}]}]}}}})");
    EXPECT_FALSE(client.sees("lvup")) << "the servants' skin 1 is another one";
    client.reply(R"({"a":{"wife":{"skin":{"list":[{"wid":1,"list":[{"id":1}]}]}}}})");
    client.tap("穿戴");
    EXPECT_EQ(client.sent(), R"({"skin":{"wifeDress":{"wid":1,"id":1}}})");
    client.reply(R"({"u":{"wife":{"skin":{"dressList":[{"wid":1,"id":1}]}}}})");
    EXPECT_TRUE(client.sees("geted") && !client.sees("use") && client.sees("lvup"));

    client.drag("skillScrollView", {200, 0});
    client.wait(2);
    client.tap("穿戴");
    EXPECT_EQ(client.sent(), R"({"skin":{"wifeDress":{"wid":1,"id":0}}})");
    // The list now holds id 1 and then id 0 for the same wife. Taking the first row would go on
    // showing outfit 1 as worn.
    client.reply(R"({"u":{"wife":{"skin":{"dressList":[{"wid":1,"id":0}]}}}})");
    EXPECT_TRUE(client.sees("geted")) << "of two rows about one wife the later counts";
}

TEST(Dress, WhoWearsSomebodyElsesOutfitMayChooseAnother) {
    Client client;
    // Outfit 4 isn't among this wife's own, so none of hers counts as worn, and the one shown
    // first, id 0, must offer its button.
    client.reply(R"({"a":{"wife":{"skin":{"dressList":[{"wid":1,"id":4}]}}}})");
    client.show(wifeDressView, 1);
    client.tap("穿戴");
    EXPECT_EQ(client.sent(), R"({"skin":{"wifeDress":{"wid":1,"id":0}}})");
}

TEST(Dress, OnlyALastingSkinOfAServantShowsItsRaisedSkill) {
    for (const auto& [kind, type, shows] :
         {std::tuple{servantSkin, 1, true}, {servantSkin, 0, false}, {wifeSkin, 1, false}}) {
        Client client;
        // The piece closes its entry, the list, skin and its owner, so it fits behind both hero
        // and wife; the last two braces then close the whole reply. Both own skin 1 in each case,
        // so only kind and type decide.
        const std::string owned = R"("list":[{"id":1,"type":)" + toText(type) + "}]}]}}";
        client.reply(R"({"a":{"hero":{"skin":{"list":[{"hid":1,)" + owned + R"(,"wife":{"skin":{"list":[{"wid":1,)" +
                     owned + "}}");
        const Skin skin = *getDressByDid(kind, 1);
        useSkinItem({skin, true});
        client.wait(0.5);
        client.tap("确定");
        EXPECT_EQ(client.sent(), R"({"item":{"useSkin":{"id":)" + toText(skin.itemid) + "}}}");
        client.reply("{}");
        EXPECT_EQ(dressSkillLvupSuccessView.isShown(), shows);
        EXPECT_FALSE(getSkinSuccessView.isShown());
    }
}

TEST(Dress, ASkinWithAHolderHasARankingAndWivesAreTypeZero) {
    Client client;
    // A uid of 0 means that nobody holds the skin, hence no ranking for 4. The server in uid
    // 12000001 is 12000001 / 1000000 = 12.
    client.reply(R"({"a":{"skin":{"firstWifeList":[{"id":1,"uid":12000001,"name":"甲"},{"id":4,"uid":0}]}}})");
    client.show(dressDetailView, wifeSkin, 4);
    EXPECT_TRUE(client.sees("noget") && !client.sees("rank"));
    dressDetailView.hide();
    client.show(dressDetailView, wifeSkin, 1);
    EXPECT_EQ(client.read("ser"), "12区");
    client.tap("rank");
    EXPECT_EQ(client.sent(), R"({"skin":{"getRank":{"id":1,"type":0}}})");
    client.reply(R"({"a":{"skin":{"wifeList":[{"uid":5,"name":"乙","score":77,"scorerank":1}]}}})");
    EXPECT_TRUE(client.sees("乙") && client.sees("77") && client.sees("999区\n沈清和"));
}
