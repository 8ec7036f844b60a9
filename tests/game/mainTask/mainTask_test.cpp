/*
 * Checks the chain of main tasks twice over, as a dialog and as a table. The dialog tests put the
 * player on a task with taskIs and follow its buttons to other screens or to the next task. The
 * table tests walk the rows in order, as a player would, and keep track of the rank and servants
 * he has by then, so that no task asks for something he cannot have yet. A change to the task
 * table is therefore likely to show up here first.
 */
#include "conf/mainTask.h"
#include "client.h"
#include "conf/iconOpen.h"
#include "conf/player.h"
#include "game/mainTask/mainTask.h"
#include "game/servant/servant.h"

using namespace game::mainTask;

// The goal is fixed at 3, so num 3 is a finished task and anything less an open one.
static std::string taskIs(Id id, Id num) {
    return R"({"a":{"task":{"tmain":{"id":)" + toText(id) + R"(,"num":)" + toText(num) + R"(,"max":3}}}})";
}

// Going to servant detail leaves the dialog open beneath it; the other two places close it.
TEST(MainTask, GoLeadsWhereTheTableSays) {
    const struct {
        Id task;
        const char* key;
        bool stays;
    } cases[] = {{1, "game.huaan.HuaanView", false},
                 {29, "game.cell.CellCommand.showCellView", false},
                 {5, "game.servant.ServantCommand.showServantDetail", true}};
    for (const auto& [task, key, stays] : cases) {
        SCOPED_TRACE(key);
        Client client;
        int arrivals = 0;
        // A key may name a command or a view, so both hooks are set and exactly one arrival is
        // expected.
        client.package.onCommand(key, [&] { ++arrivals; });
        client.package.onShow(key, [&] { ++arrivals; });
        // The third case opens a servant's detail, so the player must own one.
        client.reply(R"({"a":{"hero":{"heroList":[{"id":2}]}}})");
        client.reply(taskIs(task, 1));
        client.show(mainTaskDetailView);
        EXPECT_EQ(client.read("curNum"), "1/3");
        client.tap("btnGo");
        EXPECT_EQ(arrivals, 1);
        EXPECT_EQ(mainTaskDetailView.isShown(), stays);
    }
}

// The map goes from the kind of a task to the view that must end up on top. A kind that the table
// has and the map lacks makes at() throw.
TEST(MainTask, EveryKindIsDoneOnAScreenThatOpens) {
    const std::map<Id, std::string> screens{{1, "huaan.HuaanView"},      {2, "huaan.HuaanView"},
                                            {3, "huaan.HuaanView"},      {4, "servant.ServantDetailView"},
                                            {5, "fight.FightView"},      {6, "player.PlayerView"},
                                            {7, "servant.ServantView"},  {8, "shiye.ShiyeView"},
                                            {9, "wife.WifeListView"},    {10, "look.LookView"},
                                            {11, "child.ChildView"},     {12, "book.BookView"},
                                            {13, "yamen.YamenView"},     {14, "cell.CellView"},
                                            {15, "boss.LBossReadyView"}, {16, "union.UnionMenuView"},
                                            {17, "feast.FeastView"},     {18, "marry.MarryView"},
                                            {19, "taofa.TaoFaView"},     {20, "palaceA.PalaceLocationView"},
                                            {21, "look.LookView"},       {22, "player.PlayerView"},
                                            {23, "fight.FightView"},     {24, "imperialTask.ImperialTaskMainView"},
                                            {44, "trade.TradeView"}};
    Client client(Client::veteran);
    std::set<std::pair<Id, std::string>> tried;
    for (const auto& task : conf().mainTask.rows()) {
        // Many rows share a kind and a target, and each such pair is visited once.
        if (!tried.emplace(task.type, task.jumpVal).second) continue;
        client.play("do showHomePage 1\nreply " + taskIs(task.id, 0) + "\ntap mainTaskBg\ntap btnGo");
        EXPECT_EQ(walk::topView(), "game." + screens.at(task.type));
        // Going home after each visit also shows that main screens do not pile up, as two outImg
        // would tell.
        client.play("home");
        EXPECT_EQ(client.count("outImg"), 1) << "one main screen after " << task.jumpVal;
    }
}

TEST(MainTask, NoneComesBeforeTheRankThatOpensItsPlace) {
    constexpr Id promotion = 6;
    // From the kind of a task to the row of iconOpen whose pram is the rank that opens the place.
    const std::map<Id, Id> features{{9, 13}, {10, 11}, {16, 7}, {17, 6}, {19, 9}, {21, 11}, {24, 24}, {44, 19}};
    Client client;
    for (Id rank = 0; const auto& task : conf().mainTask.rows()) {
        // The rank counts from the promotion task on, because later rows are reached only after it
        // is done. This holds only while the rows stand in the order of the chain.
        if (task.type == promotion) rank = task.set.front();
        if (!features.contains(task.type)) continue;
        EXPECT_GE(rank, conf().iconOpen[features.at(task.type)].pram) << task.id;
    }
}

TEST(MainTask, RanksAndRewardsBringTheServantsThatItAsksFor) {
    // Both sevens are right: ownServants is a kind of task, servantReward a kind of thing.
    constexpr Id raiseServant = 4, promotion = 6, ownServants = 7, servantReward = 7;
    Client client;
    // The servants he is taken to have from the start.
    std::set<Id> owned{1, 2, 3, 4, 5};
    for (const auto& task : conf().mainTask.rows()) {
        const Id target = task.set.front();
        // Tested before this row's own promotion and rewards are added, since these come too late
        // for the task itself. Each condition reads as: if the task is of this kind, then he must
        // have what it needs.
        EXPECT_TRUE(task.type != raiseServant || owned.contains(target)) << task.id;
        EXPECT_TRUE(task.type != ownServants || std::ssize(owned) >= target) << task.id;
        // A heroid of 0 means that the rank brings no servant.
        if (task.type == promotion && conf().officer[target].heroid != 0) owned.insert(conf().officer[target].heroid);
        for (const auto& thing : task.rwd)
            if (thing.kind == servantReward) owned.insert(thing.id);
    }
}

TEST(MainTask, TheDialogFollowsTheChainToItsEnd) {
    Client client;
    // Finished at 3 of 3, so the dialog offers the reward and no way to go.
    client.reply(taskIs(414, 3));
    client.show(mainTaskDetailView);
    EXPECT_FALSE(client.sees("btnGo"));
    client.tap("btnGet");
    EXPECT_EQ(client.sent(), R"({"task":{"taskdo":{"id":414}}})");
    client.reply(taskIs(415, 0));
    EXPECT_TRUE(client.sees("btnGo"));
    // With 416 the chain is over: the open dialog closes by itself, and show no longer opens it.
    client.reply(taskIs(416, 0));
    client.wait(0.5);
    EXPECT_FALSE(mainTaskDetailView.isShown());
    client.show(mainTaskDetailView);
    EXPECT_FALSE(mainTaskDetailView.isShown());
}
