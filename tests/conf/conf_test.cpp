/*
 * Tests how tables are read and looked up, first on the game's own tables through conf(), then on
 * small ones that each test writes into a folder of its own. The tests of OwnTables write their
 * files when the Conf is already built, so they also rely on a table being read only at its first
 * use. What was wrong with a table is then asked from the Client.
 */
#include "conf/conf.h"
#include <filesystem>
#include <fstream>
#include "client.h"
#include "conf/achievement.h"
#include "conf/dailyTask.h"
#include "conf/guide.h"
#include "conf/guidesay.h"
#include "conf/help.h"
#include "conf/hero.h"
#include "conf/player.h"
#include "conf/pve.h"
#include "conf/rebel.h"
#include "conf/school.h"
#include "conf/taofa.h"
#include "conf/tomb.h"
#include "conf/vip.h"

TEST(Tables, RowsAreFoundByTheirKeyAndKeepTheirOrder) {
    const Client client;
    EXPECT_EQ(conf().vip.find(12)->recharge, 500000);
    EXPECT_EQ(conf().vip.find(13), nullptr);
    // Key 11 is in the eighth row: the place of a row does not follow from its key.
    EXPECT_EQ(conf().taofaNpc.find(11), &conf().taofaNpc.rows()[7]);
    EXPECT_EQ(conf().guide.find(10004), &conf().guide.rows()[15]) << "the order is not that of the keys";
    EXPECT_EQ(conf().achieve.find(1), &conf().achieve.all(1).back()) << "of several rows the last is found";
    // An unknown key gives an empty range.
    EXPECT_EQ(conf().helpEntry.all(-1).size(), 0u);
}

TEST(Tables, CellsHoldListsRewardsAndLineBreaks) {
    const Client client;
    EXPECT_EQ(conf().nobility[2].need, (std::vector<Id>{163, 164, 165}));
    EXPECT_EQ(conf().officer[7].funcid.size(), 2u);
    const auto& box = conf().rebelBox[1].get[6];  // 1:89*5
    EXPECT_EQ(box.kind, 1);
    EXPECT_EQ(box.id, 89);
    EXPECT_EQ(box.count, 5);
    EXPECT_EQ(conf().dailyRwd[1].rwd[0].count, 0) << "a list of contents names no amounts";
    EXPECT_EQ(conf().tombBoss[1].hp, 120'000'000'000);
}

TEST(Tables, NamesFromDataReachEveryTable) {
    const Client client;
    ASSERT_NE(getConf("seat"), nullptr);
    EXPECT_EQ(getConf("seat")->size(), 10u);
    // cell gives a pointer, so a missing row, a missing column and a wrong type can all be told
    // from a value by null.
    EXPECT_EQ(*getConf("seat")->cell<Id>(10, "cash"), 50000);
    EXPECT_EQ(getConf("seat")->cell<Id>(11, "cash"), nullptr);
    EXPECT_EQ(getConf("seat")->cell<Id>(10, "price"), nullptr);
    EXPECT_EQ(getConf("seat")->cell<std::string>(10, "cash"), nullptr) << "it is a number";
    EXPECT_EQ(getConf("chair"), nullptr);
}

/// A folder with tables of the test's own.
struct OwnTables : testing::Test {
    void write(const std::string& file, const std::string& text) { std::ofstream(folder + "auto/" + file) << text; }
    // Runs before the members are destroyed, so folder still has its name here.
    ~OwnTables() override { std::filesystem::remove_all(folder); }

    Client client;
    const std::string folder = testing::TempDir() + "tables" + toText(getpid()) + "/";
    // A member only so that the folder is made after its name is known and before tables gets it;
    // the order of these members matters.
    const bool made = std::filesystem::create_directories(folder + "auto");
    Conf tables{engine::Files({folder}, {})};
};

TEST_F(OwnTables, ABadRowIsReportedAndTheOthersCount) {
    write("school.tsv", "table school\nnum\tcash\n1\t500\n2\tmuch\n3\t2000\n\ntable school\nnum\tcash\n4\t1\n");
    EXPECT_EQ(tables.school.size(), 2u);
    // Asking for the row left out gives an empty one and adds a complaint of its own, the third
    // below.
    EXPECT_EQ(tables.school[2].cash, 0);
    EXPECT_EQ(tables.feast.size(), 0u);
    // The second table is reported before the bad row, although it stands further down.
    EXPECT_EQ(client.complaints(), (Texts{"auto/school.tsv:7: a second table school is left out",
                                          "auto/school.tsv:4: cash cannot be \"much\", the row is left out",
                                          "auto/school.tsv: no school 2, an empty row takes its place",
                                          "auto/feast.tsv: no table feast, it stays empty"}));
}

TEST_F(OwnTables, AnyEditorMayHaveWrittenThem) {
    // A byte order mark, line breaks of two characters and an empty line made of such a break must
    // not end up in names or cells.
    write("school.tsv", "\xEF\xBB\xBFtable school\r\nnum\tcash\r\n1\t500\r\n\r\ntable other\r\n");
    ASSERT_EQ(tables.school.size(), 1u);
    EXPECT_EQ(tables.school[1].cash, 500);
}

TEST_F(OwnTables, EightFightsFollowFromAStronghold) {
    write("pve.tsv",
          "table midPve\nid\tbmap\tenemies\tguan\tarmy\tarmyStep\tforce\tforceStep\tendStoryId\n"
          "1\t1\t1|2|1|2|1|2|1|2\t0\t800\t8\t80\t1.8\t9\n\ntable enemy\nid\tname\tindex\n1\tA\t3\n2\tB\t4\n");
    ASSERT_EQ(tables.smallPve.size(), 8u);
    // The fourth enemy in the list is 2, which is B with index 4. Three steps have been added by
    // then: 800 + 3 * 8 is 824, and 85 is the whole part of 80 + 3 * 1.8.
    const auto& fourth = tables.smallPve[4];
    EXPECT_EQ(fourth.sindex, 4);
    EXPECT_EQ(fourth.name + fourth.action, "Bnpc4");
    EXPECT_EQ(fourth.army, 824);
    EXPECT_EQ(fourth.ep1, 85);
    EXPECT_EQ(fourth.endStoryId, 0);
    // The story of the stronghold belongs to fight 7; fight 4 above has none.
    EXPECT_EQ(tables.smallPve[7].endStoryId, 9);
}

TEST_F(OwnTables, ReviewTextsReplaceTheirTwinsForGood) {
    write("guidesay.tsv", "table guidesay\nid\ttxt\ttxt2\n1\tnormal\treview\n2\tnormal\t\n");
    write("help.tsv",
          "table help\nid\ttopic\n10\trooms\n14\trelatives\n"
          "table helpEntry\nhelp\tform\ttext\n10\t1\tranks\n10\t2\ttitles\n10\t3\tduels\n14\t1\tchat\n");
    // All rounds change the same tables. 1 gives form 2 and 2 gives form 3, and the way back works
    // too; 0 and 7 must end at form 2.
    for (const auto& [sent, form] : {std::pair(1, 2), {2, 3}, {1, 2}, {0, 2}, {7, 2}}) {
        useReviewTexts(tables, {.isXingQin = true, .hanlin_pk = sent});
        EXPECT_EQ(tables.help[10].form, form) << sent;
    }
    EXPECT_EQ(tables.help[14].form, 1) << "the page has no such form";

    useReviewTexts(tables, {.isHideForCheck = true});
    // The second call no longer asks for the review texts, but must not bring the old ones back.
    // Row 2 has no twin and so keeps its text.
    useReviewTexts(tables, {});
    EXPECT_EQ(tables.guidesay[1].txt, "review");
    EXPECT_EQ(tables.guidesay[2].txt, "normal");
    client.complaints();  // the other tables are not there
}
