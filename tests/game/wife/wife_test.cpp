/*
 * Checks the wives' lists, ranks, skills and visits against replies shaped by state(). The tests
 * either read the wives() proxy right after a reply or open a view, tap through it and compare the
 * request sent last. Visits depend on time: the reply starts a scroll to the wife, and her view
 * follows when it ends, so the waits between the steps are part of what is tested. The last test
 * plays against a veteran's server instead of hand-written replies.
 */
#include "client.h"
#include "game/popups/popups.h"
#include "game/universe/universe.h"
#include "game/wife/keys.h"
#include "gameui/switches.h"
#include "sornmvc/process.h"

using namespace game;
using wife::wives;

static std::string state(const std::string& fields) { return R"({"s":1,"a":{"wife":{)" + fields + "}}}"; }
// Shared by several tests: 3 is banished, 2 and 4 tie in love but differ in flower, and 5 has more
// than a hundred love.
static const std::string household = R"("jingLi":{"num":3},"wifeList":[
    {"id":3,"love":9,"banish":1},{"id":1,"love":37},{"id":2,"love":5,"flower":30},{"id":4,"love":5},{"id":5,"love":250}])";

static std::vector<Id> idsOf(const wife::Wives& list) {
    std::vector<Id> ids;
    for (const auto& one : list) ids.push_back(one.id);
    return ids;
}

TEST(Wives, StandInTheirOrders) {
    Client client;
    client.reply(state(household));
    // Ordered by id with banished 3 at the end; love plays no part, as 5 with 250 still comes
    // after 4.
    EXPECT_EQ(idsOf(wives().wifeSortList()), (std::vector<Id>{1, 2, 4, 5, 3}));
    // Here love rises from 5 to 250 and the banished wife is missing. In the tie at 5, wife 4
    // without flower goes before 2 with 30.
    EXPECT_EQ(idsOf(wives().getUnBanishList()), (std::vector<Id>{4, 2, 1, 5}));
    EXPECT_EQ(wives().flanceeSortList().size(), 34u);
    proxy<GobalSwitchProxy>().setSettings("showShuangEr:1");
    EXPECT_EQ(wives().flanceeSortList().size(), 35u);
}

TEST(Wives, OnlyAFirstOneWonInPlayAsksForTheTutorial) {
    Client client;
    // A reference to the proxy's own flag, so both checks read its current state.
    const bool& isAsked = proxy<popups::AwardProxy>().isFirstWifeGuide;
    client.reply(state(R"("wifeList":[{"id":1}])"));
    proxy<universe::UniverseProxy>().first = true;
    client.reply(state(R"("wifeList":[{"id":1,"love":5}])"));
    EXPECT_FALSE(isAsked) << "he has had her since he came";
    // Emptying the list makes the next wife a first one again, this time during play.
    client.reply(state(R"("wifeList":[])"));
    client.reply(state(R"("wifeList":[{"id":1}])"));
    EXPECT_TRUE(isAsked);
}

TEST(Wives, RiseOnlyToACountedSeatThatIsFree) {
    struct Case {
        std::string wife, holdings;
        bool canRise;
    };
    // Leaving rank 1 takes 35000 of both love and flower, so 34999 love fails however many flowers
    // there are. The step from 10 to 11 works until another wife holds 11, and from 11 there is
    // nothing higher.
    const Case cases[] = {{R"("love":34999,"flower":99999)", R"({"id":1,"fid":1})", false},
                          {R"("love":35000,"flower":35000)", R"({"id":1,"fid":1})", true},
                          {R"("love":35000,"flower":35000,"banish":1)", R"({"id":1,"fid":1})", false},
                          {R"("love":100000,"flower":100000)", R"({"id":1,"fid":10})", true},
                          {R"("love":100000,"flower":100000)", R"({"id":1,"fid":10},{"id":2,"fid":11})", false},
                          {R"("love":100000,"flower":100000)", R"({"id":1,"fid":11})", false}};
    Client client;
    for (const auto& [wife, holdings, canRise] : cases) {
        client.reply(state(R"("wifeList":[{"id":1,)" + wife + R"(}],"weifen":[)" + holdings + "]"));
        EXPECT_EQ(wives().hasUpWife(), canRise) << wife << holdings;
    }
}

TEST(Wives, AVisitScrollsToHerAndShowsABirthOnce) {
    Client client;
    process().store.set("lastOneWife", 1);  // which counts from VIP 3
    client.reply(state(household));
    client.show(wife::wifeListView);
    client.tap("btn_random");
    EXPECT_EQ(client.sent(), R"({"wife":{"sjxo":[]}})");
    client.reply(state(R"("win":{"ooxx":{"id":5},"baby":{"id":7}})"));
    // The list is still scrolling to wife 5: her view must wait, and the button is locked so that
    // no second visit can start meanwhile.
    client.wait(0.1);
    EXPECT_FALSE(wife::wifeItemView.isShown());
    EXPECT_FALSE(client.canTap("btn_random"));
    client.wait(1.5);
    ASSERT_TRUE(wife::xxooView.isShown());
    client.play("tap room");
    EXPECT_TRUE(wife::xxooView.isShown()) << "not in its first two seconds";
    // Closes the visit and puts off naming the child, then asks for another visit.
    client.play("tap 点击任意位置继续\nwait 1\ntap 稍后再说\ntap btn_random");

    // The list already stands at wife 5, so there is no scroll to wait for. This reply has no
    // baby, and the earlier one must not be shown again.
    client.reply(state(R"("win":{"ooxx":{"id":5}})"));
    EXPECT_TRUE(wife::wifeItemView.isShown()) << "the same wife: at once";
    client.play("tap 点击任意位置继续");
    EXPECT_FALSE(wife::birthView.isShown());
}

TEST(Wives, LeavingTheGalleryEndsAVisit) {
    Client client;
    client.reply(state(household));
    client.show(wife::wifeListView);
    client.tap("btn_random");
    client.reply(state(R"("win":{"ooxx":{"id":5}})"));
    client.tap("closeBtn");
    // Longer than the 1.6 seconds after which the visit opened in the test above, so a scroll
    // still running would have shown it by now.
    client.wait(2.5);
    EXPECT_FALSE(wife::xxooView.isShown());
}

TEST(Wives, AVisitCostsByClosenessUpToAHundred) {
    // The price is 50 for each point of love, counted up to 100: 37 * 50 = 1850 for wife 1, and
    // 100 * 50 = 5000 for wife 5 despite her 250.
    for (const auto& [id, price] : {std::pair(1, "1850"), {5, "5000"}}) {
        Client client;
        client.reply(state(household));
        session().event([&] { wife::wifeInfo(id); });
        client.play(std::string("tap gButton1\nsees *") + price + "*\ntap 确定");
        EXPECT_EQ(client.sent(), R"({"wife":{"xxoo":{"id":)" + toText(id) + "}}}");
    }
}

TEST(Wives, SkillsShowTheirLevelUpToTheCap) {
    struct Case {
        Id skill, level;
        std::string switches, name, amount;
        bool canRise;
    };
    // The first skill gives 21 a level, 299 * 21 = 6279, and the second 0.1%. Level 0 shows the 21
    // of its first level and has no button. At the cap the name says (Max); raising it from 200 to
    // 250 by switch brings back level and button.
    const Case cases[] = {{1, 0, "", "1.清风入卷", "属性+21", false},
                          {1, 299, "", "1.清风入卷Lv.299", "属性+6279", true},
                          {1, 300, "", "1.清风入卷(Max)", "属性+6300", false},
                          {2, 3, "", "1.晨光临帖Lv.3", "属性+0.3%", true},
                          {2, 200, "", "1.晨光临帖(Max)", "属性+20%", false},
                          {2, 200, "wifeSkillLevalMax2:250", "1.晨光临帖Lv.200", "属性+20%", true}};
    Client client;
    // Opened before there is a wife, so the view has to follow each reply while it stays on
    // screen.
    client.show(wife::wifeSkillView);
    for (const auto& [skill, level, switches, name, amount, canRise] : cases) {
        proxy<GobalSwitchProxy>().setSettings("dress:1;" + switches);
        client.reply(
            state(R"("wifeList":[{"id":1,"skill":[{"id":)" + toText(skill) + R"(,"level":)" + toText(level) + "}]}]"));
        EXPECT_EQ(client.read("txt_name"), name);
        EXPECT_TRUE(client.read("txt_nowState").ends_with(amount)) << client.read("txt_nowState");
        EXPECT_EQ(client.sees("btn_lvUp"), canRise) << name;
    }
}

TEST(Wives, AFullRankAndHerOwnAreNotAskedFor) {
    Client client;
    client.reply(state(household + R"(,"weifen":[{"id":1,"fid":11},{"id":2,"fid":1},{"id":3,"fid":10}])"));
    client.show(wife::wifeOrderView);
    // The banished wife answers with a message, and her detail page stays closed.
    client.play("sees +40.5%\ntap 白芷兰\nsees 该佳人斋戒中");
    EXPECT_FALSE(wife::wifeOrderDetail.isShown());
    // A full rank is refused with a message, and her present one does nothing, so neither gets as
    // far as the dialog.
    client.play("tap 顾盼儿\ntap cefengBtn\ntap 正妃\nsees 该册封位置已上限\ntap 才人");
    EXPECT_FALSE(wife::commonDialog.isShown());
    client.play("tap 美人\ntap 确定");
    EXPECT_EQ(client.sent(), R"({"wife":{"cefeng":{"wifeid":2,"id":2}}})");
}

TEST(Wives, ASkinUnlocksItsSkillsAndPowerBringsABeauty) {
    Client client(Client::veteran);
    const auto useSkin = [&] {
        session().event([] { newCS("item.useSkin", {{"id", 1218}}).send(); });
        client.wait(1);
    };
    // Two skins, one for each call of useSkin().
    client.play("given item.itemList.1218.count 2");
    EXPECT_EQ(wives().getWifeById(18)->skill.back().level, 0);
    useSkin();
    const auto& wife = *wives().getWifeById(18);
    // Her love is still below what the skill asks for, so it was the skin that raised it from 0 to
    // 1.
    EXPECT_LT(wife.love, wife.skill.back().love);
    EXPECT_EQ(wife.skill.back().level, 1);

    EXPECT_FALSE(wives().getWifeById(40));
    client.play("given user.ep.e1 10000000");
    // The power was set directly on the server's state; this second request is the deed after
    // which the new wife has arrived.
    useSkin();
    EXPECT_TRUE(wives().getWifeById(40));
}
