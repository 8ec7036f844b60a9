/*
 * Checks the servants from the numbers in their store to the list, the detail screen and the
 * reveal of a new one. Most tests place servants and items in the stores through server answers
 * and then read the proxy, the red dots or the texts on the screen. Commands of other screens are
 * replaced by counters, to see that they are called the right number of times. The last two play
 * whole ways as a veteran. Expected costs are summed from the game's own tables, while other
 * results are written out as numbers.
 */
#include "game/servant/servant.h"
#include "client.h"
#include "game/marks/marks.h"
#include "game/nationalDay/nationalDay.h"
#include "game/player/player.h"
#include "game/popups/popups.h"
#include "game/servant/training.h"
#include "game/welfare/welfare.h"
#include "gameui/switches.h"
#include "sornmvc/config.h"
#include "sornmvc/numbers.h"

using namespace game::servant;

namespace {

ServantProxy& store() { return proxy<ServantProxy>(); }
// Dots are numbers, so tests can add those of several servants and compare the sum.
int dot(const std::string& path) { return proxy<game::marks::MarkProxy>().getVal("servant/" + path); }
// The list is spliced in as it stands: entries need commas between them, and a field left out
// keeps its default, such as level 1.
void own(Client& client, const std::string& list) { client.reply(R"({"a":{"hero":{"heroList":[)" + list + "]}}}"); }
void hold(Client& client, const std::string& list) { client.reply(R"({"a":{"item":{"itemList":[)" + list + "]}}}"); }

}  // namespace

TEST(Servant, TheThreeTotalsOfAptitudeDifferAndPowerPasses32Bits) {
    Client client;
    int gifts = 0;
    client.package.command(game::welfare::isGetGuanqun, [&] { ++gifts; });
    // rTotalZz adds up zz, 3000 + 5; the other two totals are smaller and differ from it and from
    // each other. The power of six billion no longer fits 32 bits, signed or not. Servant 44 wears
    // a skin without a row in the tables, which must count as no skin.
    client.reply(R"({"a":{"hero":{"skin":{"dressList":[{"hid":1,"id":1},{"hid":44,"id":999}]},"heroList":[{"id":44},
        {"id":1,"level":400,"senior":7,"zz":{"e1":3000,"e4":5},"aep":{"e1":7,"e2":1},
         "epskill":[{"id":12,"level":10},{"id":1001,"level":8,"slv":5}]}]}}})");
    const auto& servant = *store().getServantById(1);
    EXPECT_EQ(servant.rTotalZz, 3005);
    EXPECT_EQ(servant.totalZz, 28);
    EXPECT_EQ(getTotalZZ(1), 10);
    EXPECT_EQ(servant.fightNum, 6'000'000'007);
    EXPECT_EQ(servant.dress, 1);
    EXPECT_EQ(store().getServantById(44)->dress, 0) << "a skin that the tables lack";
    EXPECT_EQ(store().dressAddEp(), (std::array<std::int64_t, 4>{0, 0, 6, 0}));
    EXPECT_EQ(gifts, 1);
}

TEST(Servant, PowerStopsAtTheLargestNumber) {
    Client client;
    // The inputs are large enough to pass the limit in both directions; power is held at the limit
    // instead of wrapping round.
    own(client,
        R"({"id":1,"level":400,"zz":{"e1":9000000000000000}},{"id":2,"level":400,"zz":{"e1":-9000000000000000}})");
    EXPECT_EQ(store().getServantById(1)->fightNum, largestNumber);
    EXPECT_EQ(store().getServantById(2)->fightNum, -largestNumber);
}

TEST(Servant, TenLevelsStopAtTheCapOfTheRank) {
    Client client;
    const auto sum = [](Id from, Id to) {
        std::int64_t silver = 0;
        for (Id level = from; level <= to; ++level) silver += conf().heroLvUp[level].cost;
        return silver;
    };
    // Ten levels from 1 cost rows 1 to 10. From 95 only five are left before the cap at 100, from
    // 99 one, and at 100 the sum is that row alone.
    for (const auto& [level, last] : {std::pair{1, 10}, {95, 99}, {99, 99}, {100, 100}})
        EXPECT_EQ(getHeroLvUp(level, 1).tenCost, sum(level, last)) << level;
    // A level beyond the tables takes the last row, 400.
    EXPECT_EQ(getHeroLvUp(999, 9).cost, sum(400, 400)) << "beyond the tables";
}

TEST(Servant, OneWhoIsNewerThanTheTablesStopsNobody) {
    Client client;
    // Servant 900 has no row in the tables. One complaint is written, and both servants still
    // appear in the list.
    own(client, R"({"id":900,"pkskill":[{"id":1,"level":5000}]},{"id":2})");
    EXPECT_EQ(client.complaints().size(), 1u);
    EXPECT_EQ(store().getUnexileServantList().size(), 2u);
}

TEST(Servant, TheListSortsExilesLastAndOpensOnlyTheOthers) {
    Client client;
    // Servant 1 is exiled and comes last in every order, even by level with his 90. By level 4
    // leads with 7, and 2 stands before 3 because equal levels fall back to the id. By strength 3
    // leads with his 9.
    own(client,
        R"({"id":3,"level":5,"aep":{"e1":9}},{"id":1,"level":90,"banish":1},{"id":2,"level":5},{"id":4,"level":7})");
    proxy<game::popups::AwardProxy>().setNewHero(4, true);
    client.show(servantView);
    const auto order = [] {
        std::string ids;
        for (const auto& servant : store().servantSortList()) ids += toText(servant.id);
        return ids;
    };
    EXPECT_EQ(order(), "2341");
    client.tap("lvBtn");
    EXPECT_EQ(order(), "4231");
    client.tap("proBtn");
    EXPECT_EQ(order(), "3241");
    EXPECT_EQ(client.count("Image_mark"), 1);

    // The tap on the exile opens nothing; the next one is on the new servant, whose mark is gone
    // once his detail has been opened and closed.
    client.tap("石敢言");
    EXPECT_FALSE(servantDetailView.isShown());
    client.tap("雷大锤");
    // The level changes while the detail lies over the list, so the card must show 8 when the list
    // comes back.
    client.reply(R"({"u":{"hero":{"heroList":[{"id":4,"level":8}]}}})");
    client.tap("closeBtn");
    EXPECT_TRUE(client.sees("等级：8"));
    EXPECT_FALSE(client.sees("Image_mark"));
}

TEST(Servant, OnlyTheCardsInViewExist) {
    Client client;
    std::string all = R"({"id":1})";
    for (Id id = 2; id <= 57; ++id) all += R"(,{"id":)" + toText(id) + "}";
    own(client, all);
    client.show(servantView);
    // Of 57 servants at most 18 may have a card at a time; the others get theirs only when they
    // scroll into view.
    EXPECT_LE(client.count("txt_name"), 18);
}

TEST(Servant, TheListLeadsBackToTheParadeAndKeepsTheTenLevels) {
    Client client;
    int parades = 0;
    // Only calls that open the parade are counted.
    client.package.command(game::nationalDay::showParadeArmy, [&](const auto& opening) { parades += opening.isShown; });
    setTenLvUp(true);
    showForParade();
    client.tap("closeBtn");
    EXPECT_EQ(parades, 1);
    client.reply(R"({"s":0})");  // the parade has asked for its news
    EXPECT_TRUE(store().isTenLvUp);
    // Opened in the plain way, the list must not lead to the parade, and closing it clears the
    // choice of ten levels that the first round kept.
    client.show(servantView);
    client.tap("closeBtn");
    EXPECT_EQ(parades, 1);
    EXPECT_FALSE(store().isTenLvUp);
}

TEST(Servant, DotsFollowExperienceAndTheBag) {
    Client client;
    // Skill 1 is at its top level, so the plentiful experience gives a dot for skill 2 alone.
    own(client, R"({"id":1,"level":100,"pkexp":99999,"pkskill":[{"id":1,"level":200},{"id":2}]},
                   {"id":33,"ghskill":[{"id":101}]},{"id":34,"ghskill":[{"id":102}]})");
    EXPECT_EQ(dot("1/pkSkill"), 1) << "none for the one at its top";
    // Ten of item 250 light the dots of 33 and 34, nine do not. The advancement needs three each
    // of 160, 161 and 162, and one is lacking.
    hold(client, R"({"id":250,"count":10},{"id":160,"count":3},{"id":161,"count":3},{"id":162,"count":2})");
    markServantAdvance(1);
    EXPECT_EQ(dot("33") + dot("34"), 2);
    EXPECT_EQ(dot("1/advancement"), 0);
    // An answer under u changes only the items that it names: 160 and 161 keep their three, which
    // completes the advancement.
    client.reply(R"({"u":{"item":{"itemList":[{"id":250,"count":9},{"id":162,"count":3}]}}})");
    markServantAdvance(1);
    EXPECT_EQ(dot("33") + dot("34"), 0);
    EXPECT_EQ(dot("1/advancement"), 1);
}

TEST(Servant, TheButtonOfTheDetailFollowsTheLevel) {
    Client client;
    proxy<GobalSwitchProxy>().setSettings("upLvTen:1");
    own(client, R"({"id":1,"level":99,"exp":80000})");
    showServantDetail(1);
    int fanfares = 0;
    client.package.command(servantLvUp, [&] { ++fanfares; });
    EXPECT_EQ(client.read("txtProgress"), "升级还需银两：300000");
    EXPECT_FALSE(client.sees("gBtnGh") || client.sees("gBtnDress") || client.sees("dyBtn"));
    client.tap("CheckBox");
    // The ticked box turns the tap into a request for ten levels instead of one.
    client.tap("btnTba");
    EXPECT_EQ(client.sent(), R"({"hero":{"upgradeTen":{"id":1}}})");
    client.reply(R"({"u":{"hero":{"heroList":[{"id":1,"level":100,"exp":0}]}}})");
    // News of another servant must not sound the fanfare a second time.
    client.reply(R"({"u":{"hero":{"heroList":[{"id":2}]}}})");
    EXPECT_EQ(fanfares, 1);
    // At level 100 the button for levels gives way to the one for promotion, and the box for ten
    // levels goes with it. At 400 with senior 7 there is nothing left to raise.
    EXPECT_TRUE(client.sees("btnGet") && !client.sees("btnTba") && !client.sees("CheckBox"));
    client.reply(R"({"u":{"hero":{"heroList":[{"id":1,"level":400,"senior":7}]}}})");
    EXPECT_TRUE(client.sees("已至巅峰") && !client.sees("btnGet"));
}

TEST(Servant, EachWayToAnAptitudeHasItsTypeAndAFailureIsNoRefusal) {
    Client client;
    std::string heard;
    client.package.command(bookSuccess, [&] { heard += "+"; });
    client.package.command(bookFail, [&] { heard += "-"; });
    // The skill stands at 12, but the screen counts the academy's bonus as well, so it is tapped
    // as 14 and promises 15 next.
    own(client, R"({"id":1,"epskill":[{"id":1,"level":12}]})");
    client.reply(R"({"a":{"hanlin":{"info":{"level":5}}}})");
    showServantDetail(1);
    client.tap("【强身术】等级：14");
    client.wait(0.5);
    EXPECT_EQ(client.read("txt_upState"), "下级：武力 15");
    // The numbers of the first two buttons and their types are crossed. A state of 2 is a failed
    // attempt and is announced as one, an empty answer is a success, and 0 is a refusal that
    // announces neither, which leaves "-+".
    for (const auto& [button, type, reply] :
         {std::tuple{"btnUp1", "2", R"({"s":2})"}, {"btnUp2", "1", "{}"}, {"btnUp3", "3", R"({"s":0})"}}) {
        client.tap(button);
        EXPECT_EQ(client.sent(), R"({"hero":{"upzzskill":{"id":1,"type":)" + std::string(type) + R"(,"sid":1}}})");
        client.reply(reply);
        client.wait(1.1);
    }
    EXPECT_EQ(heard, "-+");
}

TEST(Servant, TheRevealEndsItsStoryOnceAndNotTooEarly) {
    Client client;
    int ends = 0;
    store().listen(proxy<game::player::PlayerProxy>().storyEndCallback, [&] { ++ends; });
    own(client, R"({"id":5,"epskill":[{"id":5}]})");
    // With no new servant set there is nothing to reveal, so the view must stay shut.
    showNewServant();
    EXPECT_FALSE(servantGetView.isShown());
    setNewServantId(5);
    showNewServant();
    // The reveal takes no tap after one second but does after 2.1, so a hasty thumb cannot skip
    // it. The tap that closes it ends the story exactly once.
    client.wait(1);
    EXPECT_FALSE(client.canTap("武力资质5"));
    client.wait(1.1);
    client.tap("武力资质5");
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(servantGetView.isShown());
}

TEST(Servant, AStoreThatReviewsTheGameGetsAPlainList) {
    Client client;
    // This setting replaces the usual list with a plain one. Servant 1 with level 3 comes first
    // although he was sent second, and a tap on the background opens a detail.
    config().checkSkin = "2";
    own(client, R"({"id":2},{"id":1,"level":3})");
    client.show(servantView);
    EXPECT_EQ(client.read("level"), "等级：3, 等级：1");
    client.tap("bg");
    EXPECT_TRUE(servantDetailView.isShown());
}

TEST(Servant, TheSkillOfAWifeShowsInHisAttributes) {
    Client client(Client::veteran);
    // The skill is raised on the wife's screen first; the servant's attributes must then show its
    // bonus without a new start.
    client.play("tap b4\ntap b4\ntap paper\ntap gButton3\ntap 升级\nhome");
    client.play("do showServantDetail 1\ntap infoBtn\nsees 佳人加成：850 in txt_wifeSkill2");
}

TEST(Servant, ExperienceIsPaidOnceHoweverQuickTheThumb) {
    // The way to the screen, the button that pays, and the path of the experience it uses up,
    // which is filled so that a second payment would be affordable.
    const std::tuple<const char*, const char*, const char*> upgrades[] = {
        {"do showServantDetail 1\ntap 技能", "btnUpG", "hero.heroList.1.pkexp"},
        {"tap b4\ntap b4\ntap paper\ntap gButton3", "升级", "wife.wifeList.1.exp"}};
    for (const auto& [way, button, experience] : upgrades) {
        Client client(Client::veteran);
        client.play(std::string("given ") + experience + " 100000\n" + way);
        int paid = 0;
        // Each payment changes the servant list, the one for the wife's skill too, so counting its
        // changes counts the payments.
        client.package.bind(sc::hero().heroList, [&](const auto&) { ++paid; });
        // The second tap comes 0.3 seconds after the first, and the two seconds that follow give a
        // second payment time to show.
        client.tapTwice(button, 0.3);
        client.wait(2);
        EXPECT_EQ(paid, 1) << experience;
    }
}
