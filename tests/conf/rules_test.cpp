// What the screens rely on beyond the type of a cell. A failure names the row.
#include <algorithm>
#include <numeric>
#include <set>
#include "client.h"
#include "conf/achievement.h"
#include "conf/boss.h"
#include "conf/conf.h"
#include "conf/dailyTask.h"
#include "conf/dress.h"
#include "conf/help.h"
#include "conf/hero.h"
#include "conf/hunt.h"
#include "conf/iconOpen.h"
#include "conf/look.h"
#include "conf/mainTask.h"
#include "conf/player.h"
#include "conf/pve.h"
#include "conf/qiandao.h"
#include "conf/silkroad.h"
#include "conf/story.h"
#include "conf/taofa.h"
#include "conf/tomb.h"
#include "conf/wife.h"
#include "conf/yamen.h"

struct Rules : testing::Test {
    Client client;
};

/// Every value is above the one before it, or at least not below.
template <class Row, class Value>
static void rises(const std::vector<Row>& rows, Value Row::*column, std::less_equal<> = {}) {
    // The first row whose value lies below the one before it, so equal neighbours pass: 5, 5, 7 is
    // fine, and 5, 7, 6 stops at the row with 6. An empty table passes too. The message prints 0
    // when nothing falls, since end() has no row to ask for a key.
    const auto fall = std::ranges::is_sorted_until(rows, {}, column);
    EXPECT_EQ(fall, rows.end()) << "falls at " << (fall == rows.end() ? 0 : fall->key());
}

TEST_F(Rules, ServantsAndTheirSkills) {
    const auto& epSkill = conf().epSkill;
    for (const auto& hero : conf().hero.rows()) {
        EXPECT_TRUE(conf().pvpText.find(hero.heroid)) << hero.name;
        EXPECT_FALSE(hero.spec.empty()) << hero.name;
        EXPECT_TRUE(hero.ability >= 1 && hero.ability <= 4) << hero.name;
        // A skill has one source in epSkill. With 1 demanded here and 2 for the skills of outfits
        // below, no skill may belong to both a servant and an outfit.
        for (const Id skill : hero.skills) EXPECT_EQ(epSkill[skill].source, 1) << hero.name << ", born with " << skill;
    }
    for (const auto& outfit : conf().servantDress.rows())
        for (const auto& skill : outfit.skills) EXPECT_EQ(epSkill[skill.id].source, 2) << outfit.name;
    for (const auto& skill : epSkill.rows()) EXPECT_TRUE(conf().epLvUp.find(skill.star)) << skill.name;
    for (const auto& skill : conf().pkSkill.rows())
        EXPECT_TRUE(!skill.upItem.empty() || conf().pkLvUp.find(skill.maxLevel)) << skill.name;
    rises(conf().heroLvUp.rows(), &row::HeroLvUp::cost);
    EXPECT_EQ(conf().heroLvUp.size(), 400u);
}

TEST_F(Rules, BeautiesAreWonInEveryWay) {
    std::set<std::string> ways;
    for (const auto& wife : conf().wife.rows()) {
        ways.insert(wife.from);
        EXPECT_TRUE(std::ranges::count(conf().wifeSkill.rows(), wife.wid, &row::WifeSkill::wid)) << wife.wname;
        const bool met = std::ranges::count(conf().look.rows(), wife.wid, &row::Look::wfid) > 0;
        EXPECT_TRUE(met || wife.from != "xf") << wife.wname << " is nowhere in the city";
        // condition is looked up for each beauty but counts only for those from vip. There it must
        // be the key of a pack whose first reward has kind 8 and her own wid; a later reward does
        // not count.
        const auto* pack = conf().vipReward.find(wife.condition);
        const bool given = pack && pack->rwd[0].kind == 8 && pack->rwd[0].id == wife.wid;
        EXPECT_TRUE(given || wife.from != "vip") << wife.wname << " is in no pack";
    }
    // Equality works both ways: a way that is new in the table fails, and so does one that no
    // beauty uses any more.
    EXPECT_EQ(ways, (std::set<std::string>{"huodong", "juqing", "shili", "vip", "xf"}));
    for (const auto& person : conf().look.rows())
        EXPECT_EQ(person.type, person.wfid > 0 && !person.talk2.empty()) << person.name;
    rises(conf().wifeWeifen.rows(), &row::WifeWeifen::love);
}

TEST_F(Rules, OutfitsOfAPairNameEachOther) {
    // A partner of 0 means the outfit has none. Both directions are walked, because one loop
    // misses half: if his 3 and hers 7 name each other, a hers 8 that also names 3 is caught only
    // by the second loop.
    for (const auto& his : conf().servantDress.rows())
        EXPECT_TRUE(his.wsid == 0 || conf().wifeDress[his.wsid].hsid == his.id) << his.name;
    for (const auto& hers : conf().wifeDress.rows())
        EXPECT_TRUE(hers.hsid == 0 || conf().servantDress[hers.hsid].wsid == hers.id) << hers.name;
}

TEST_F(Rules, TheCampaignGrowsHarder) {
    for (const auto& place : conf().midPve.rows()) EXPECT_EQ(place.enemies.size(), 8u) << place.name;
    rises(conf().smallPve.rows(), &row::SmallPve::army);
    rises(conf().smallPve.rows(), &row::SmallPve::ep1);
    rises(conf().bigPve.rows(), &row::BigPve::hp);
    for (const auto& fight : conf().smallPve.rows())
        EXPECT_NE(fight.index, conf().bigPve[fight.bmap].poto) << fight.name << " has the face of his boss";
    EXPECT_EQ(conf().smallPve[1].army, 800);
    // Both figures of fight 8000 are beyond 32 bits, whose unsigned top is 4,294,967,295, so a
    // column read too narrowly shows up here.
    EXPECT_EQ(conf().smallPve[8000].army, 174'687'810'000);
    EXPECT_EQ(conf().smallPve[8000].ep1, 17'196'533'314);
}

TEST_F(Rules, WhatIsFoughtInOrderGrowsHarder) {
    rises(conf().boss.rows(), &row::Boss::hp);
    rises(conf().hunt.rows(), &row::Hunt::hp);
    rises(conf().huntRwd.rows(), &row::HuntRwd::score);
    rises(conf().taofaChaper.rows(), &row::TaofaChaper::army);
    rises(conf().checkPoint.rows(), &row::CheckPoint::coin);
    rises(conf().tradePoint.rows(), &row::TradePoint::x);
    const auto& cells = conf().tombBoss.rows();
    EXPECT_EQ(std::accumulate(cells.begin(), cells.end(), 0, [](Id sum, auto& boss) { return sum + boss.num; }), 1002);
}

TEST_F(Rules, AchievementsHaveTheirTiers) {
    constexpr std::size_t tiers[] = {30, 17, 60, 57, 200, 40, 40, 40, 40,  13,  40, 60,
                                     40, 40, 40, 40, 40,  40, 16, 30, 100, 100, 100};
    for (const auto& line : conf().achieveName.rows()) {
        const auto all = conf().achieve.all(line.id);
        EXPECT_EQ(all.size(), tiers[line.id - 1]) << line.title;
        for (std::size_t i = 0; i < all.size(); ++i) {
            EXPECT_EQ(all[i].rid, static_cast<Id>(i + 1)) << line.title;
            // Strictly more each time, where rises would let equals through. The first tier has
            // nothing before it, so i == 0 must be asked first.
            EXPECT_TRUE(i == 0 || all[i].need > all[i - 1].need) << line.title << ", tier " << i + 1;
        }
    }
}

/// The first figure of a scene, the player's own aside. Its picture and the number of the line say who has come.
static std::string firstFigure(const row::StoryGroup& scene) {
    // The last line is storyId + long_ itself, so a scene has one line more than long_: from 500
    // with long_ 2 it is 500, 501 and 502.
    for (Id line = scene.storyId; line <= scene.storyId + scene.long_; ++line)
        if (const auto& figure = conf().story[line].img1; !figure.empty() && figure != "my") return figure;
    return "";
}

TEST_F(Rules, StoriesAreWhole) {
    for (const auto& scene : conf().storyGroup.rows())
        for (Id line = scene.storyId; line <= scene.storyId + scene.long_; ++line)
            EXPECT_TRUE(conf().story.find(line)) << "scene " << scene.id << " lacks line " << line;
    for (const auto& hero : conf().hero.rows()) {
        // Two different numbers share a name: the hero's storyId is a key of storyGroup, and the
        // storyId found there is the number of the first line in story.
        const auto& first = conf().story[conf().storyGroup[hero.storyId].storyId];
        EXPECT_TRUE(first.id > 10'000 && first.id <= 11'000) << hero.name;
        EXPECT_EQ(first.img1, "assetsRes/res/disciple/whole/" + toText(hero.heroid) + ".png") << hero.name;
    }
    for (const auto& wife : conf().wife.rows()) {
        const auto& scene = conf().storyGroup[wife.storyId];
        EXPECT_TRUE(scene.storyId > 100'000 && scene.storyId <= 110'000) << wife.wname;
        EXPECT_EQ(firstFigure(scene), "assetsRes/res/beauty/dress/" + toText(wife.wid) + ".png") << wife.wname;
    }
    EXPECT_EQ(conf().storyGroup[conf().wife[1].storyId].storyId, 100'998) << "the first beauty's scene marks her";
}

TEST_F(Rules, ThePacksOfTheWelfareHub) {
    for (const auto& tab : conf().fuliSort.rows()) {
        if (tab.rewardForm != "vipReward") continue;
        EXPECT_EQ(tab.rwdId, tab.id - 5);
        EXPECT_EQ(tab.name, "VIP" + toText(tab.rwdId));
        EXPECT_TRUE(conf().vipReward.find(tab.rwdId)) << tab.name;
    }
}

TEST_F(Rules, QuestsLeadSomewhere) {
    for (const auto& quest : conf().mainTask.rows()) {
        EXPECT_TRUE(quest.jump == "view" || quest.jump == "command") << quest.name;
        EXPECT_EQ(quest.set.size(), quest.type == 4 ? 2u : 1u) << quest.name;
    }
    const std::set<std::string> places[] = {
        {"fight", "yamen", "laofang", "feast", "palace", "union_construc", "taofa", "trade"},
        {"servant1", "servant2", "wife", "look", "nianka", "jingying", "shiye", "local_rank", "monthlyCard", "child",
         "book"}};
    // The comparison is used as an index: false takes the first set, true the second. A jump other
    // than home is thus held to the first set, whatever it says.
    for (const auto& task : conf().dailyTask.rows())
        EXPECT_TRUE(places[task.jump == "home"].contains(task.jumpVal)) << task.title;
}

TEST_F(Rules, WhatARankAnnouncesOpensThere) {
    for (const auto& rank : conf().officer.rows()) {
        EXPECT_EQ(rank.max_jy, rank.max_zw) << rank.name;
        for (const auto& feature : conf().iconOpen.rows()) {
            const auto names = [&](const std::string& line) {
                return line.ends_with("【" + feature.title + "】") || line.ends_with("【" + feature.title2 + "】");
            };
            // Two yes-or-no answers must agree, so a feature that opens unannounced fails just
            // like one announced at the wrong rank.
            EXPECT_EQ(std::ranges::any_of(rank.funcid, names), feature.type == 2 && feature.pram == rank.id)
                << rank.name << " opens " << feature.title;
        }
    }
}

TEST_F(Rules, HelpPagesAreShort) {
    for (const auto& page : conf().help.rows()) {
        // Entries of another form are not counted, so a page may hold more than six in all.
        const auto usual = std::ranges::count(conf().helpEntry.all(page.id), 1, &row::HelpEntry::form);
        EXPECT_TRUE(usual >= 3 && usual <= 6) << page.topic;
    }
}
