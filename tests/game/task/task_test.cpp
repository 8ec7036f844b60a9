/*
 * Tests the daily tasks: the order of the rows, the claims, the jumps to the places where a task
 * is done, and the counting in the test game. Two tests go through the jumps from both ends. One
 * catches the first view or command that a jump calls and checks the reasons for a refusal; the
 * other plays on a veteran's account until the final screen stands. Both rely on the names in the
 * dailyTask table, so a new jump there needs an entry in each list.
 */
#include "game/task/task.h"
#include "client.h"
#include "conf/dailyTask.h"
#include "conf/player.h"
#include "game/home/home.h"
#include "game/marks/marks.h"
#include "game/player/player.h"
#include "game/task/jumps.h"
#include "platform/server_info.h"

using namespace game;

TEST(Task, WhatCanBeClaimedComesFirstAndIsCounted) {
    Client client;
    const std::string day = R"({"a":{"daily":{"score":60,"rwds":[{"id":1,"rwd":1},{"id":2},{"id":3},{"id":4},{"id":9}],
        "tasks":[{"id":1,"num":20,"rwd":1},{"id":4,"num":11},{"id":3,"num":11},{"id":99,"num":5}]}}})";
    client.reply(day);
    // The same reply comes twice because the count must be worked out anew and not added up: it
    // stays 3 and does not become 6.
    client.reply(day);
    EXPECT_EQ(proxy<marks::MarkProxy>().getVal("dailyTask"), 3);
    client.show(task::taskView);
    EXPECT_TRUE(client.read("nameText").starts_with("经营资产, 强化书籍, 随机传唤"));

    client.tap("getBtn");
    EXPECT_EQ(client.sent(), R"({"daily":{"gettask":{"id":4}}})");
    // A refused claim leaves the row as it was, so the same button can be tapped again.
    client.reply(R"({"s":2})");
    client.tap("getBtn");
    // The update touches task 4 and the score and leaves out the other tasks, which have to keep
    // their rows.
    client.reply(R"({"u":{"daily":{"score":70,"tasks":[{"id":4,"rwd":1}]}}})");
    EXPECT_TRUE(client.read("nameText").starts_with("经营资产")) << "a claimed row keeps its place";
    EXPECT_EQ(client.count("getedImg"), 1);
    EXPECT_EQ(client.read("scoreText"), "70");
    client.tap("gPoint2");
    EXPECT_EQ(client.sent(), R"({"daily":{"getrwd":{"id":2}}})");
}

TEST(Task, SwitchesTakeAwayTheJumpsAndTheBanquet) {
    Client client;
    // Task 7 is reported with progress, yet its row must be missing while this switch is on. The
    // other switch puts a plain image where the jump button would be.
    client.reply(
        R"({"a":{"derail":{"list":{"switch":"isDailyTaskJump:0;jiulou:1"}},"daily":{"tasks":[{"id":7,"num":1}]}}})");
    client.show(task::taskView);
    EXPECT_FALSE(client.sees("赴宴会友"));
    EXPECT_FALSE(client.sees("jxBtn"));
    EXPECT_TRUE(client.sees("jxImg"));
}

TEST(Task, EveryJumpLeadsToItsPlaceOrTellsWhyNot) {
    // Pairs the jump's name in the table with the view or command that it must reach first. The
    // third text is the key of the reason for a refusal; it stays empty for places that are open
    // from the start.
    const struct {
        const char *val, *key, *closed = "";
    } places[] = {{"fight", "game.fight.FightView"},
                  {"yamen", "game.yamen.YamenCommand.showMainView", "mission.tip1"},
                  {"laofang", "game.cell.CellCommand.showCellView", "mission.tip2"},
                  {"feast", "game.feast.FeastCommand.showFeastView", "mission.tip3"},
                  {"palace", "game.palace.PalaceView"},
                  {"union_construc", "game.union.AddUnionView", "common.limiteOpenMsg"},
                  {"taofa", "game.taofa.TaoFaCommand.showTaoFa", "mission.tip4"},
                  {"trade", "game.trade.TradeCommand.showTradeView", "mission.tip5"},
                  {"servant1", "game.player.PlayerCommand.servant"},
                  {"servant2", "game.player.PlayerCommand.servant"},
                  {"wife", "game.home.HomeCommand.showWifeView", "mission.tip6"},
                  {"look", "game.look.LookCommand.enterLookView", "mission.tip7"},
                  {"nianka", "game.welfare.WelfareCommand.openCardView"},
                  {"jingying", "game.huaan.HuaanCommand.showHuaanView"},
                  {"shiye", "game.shiye.ShiyeView"},
                  {"local_rank", "game.rank.RankCommand.showLocalView"},
                  {"monthlyCard", "game.welfare.WelfareCommand.openCardView"},
                  {"child", "game.home.HomeCommand.showSonView", "mission.tip8"},
                  {"book", "game.book.BookView"}};
    // Fifteen servants, the first of them at level 60, belong to the state in which no place is
    // closed any more.
    std::string servants = R"({"id":1,"level":60})";
    for (int id = 2; id <= 15; ++id) servants += R"(,{"id":)" + toText(id) + "}";
    for (const auto& [val, key, closed] : places) {
        SCOPED_TRACE(val);
        Client client;
        // Each name in the list has to occur in the table, since the found row is used at once.
        const auto& row = *std::ranges::find(conf().dailyTask.rows(), val, &row::DailyTask::jumpVal);
        int arrivals = 0;
        // The key may be that of a command or of a view, so both are watched. Just one of them
        // fits, which is why a single arrival is expected below.
        client.package.onCommand(key, [&] { ++arrivals; });
        client.package.onShow(key, [&] { ++arrivals; });
        // At level 2 the places with a reason are still closed.
        client.reply(R"({"a":{"user":{"user":{"level":2}}}})");
        // An empty text begins with the terminating zero, so places without a reason skip this
        // part.
        if (*closed) {
            EXPECT_FALSE(task::jumpTo(row));
            // The reason is a template that takes the name of an officer's rank, so the shown text
            // is built in the same way here.
            EXPECT_TRUE(client.sees(lang(closed, conf().officer[6].name)));
        }
        // Raises level, map progress and tutorial step and adds the servants in one reply, so that
        // the same client can now jump to the place that was closed before.
        client.reply(R"({"a":{"user":{"user":{"level":10,"bmap":30},"guide":{"gnew":8}},"hero":{"heroList":[)" +
                     servants + "]}}}");
        home::setIsShowYard(true);
        EXPECT_TRUE(task::jumpTo(row));
        client.wait(0.1);
        EXPECT_EQ(arrivals, 1);
    }
}

TEST(Task, EveryJumpEndsOnItsScreenAndHeFindsBack) {
    // Here stands the screen on which the player ends up, which may differ from the first stop:
    // palace calls palace.PalaceView and comes to rest on palaceA.PalaceLocationView.
    const std::map<std::string, std::string> screens{{"fight", "fight.FightView"},
                                                     {"yamen", "yamen.YamenView"},
                                                     {"laofang", "cell.CellView"},
                                                     {"feast", "feast.FeastView"},
                                                     {"palace", "palaceA.PalaceLocationView"},
                                                     {"union_construc", "union.UnionConstructionView"},
                                                     {"taofa", "taofa.TaoFaView"},
                                                     {"trade", "trade.TradeView"},
                                                     {"servant1", "servant.ServantView"},
                                                     {"servant2", "servant.ServantView"},
                                                     {"wife", "wife.WifeListView"},
                                                     {"look", "look.LookView"},
                                                     {"nianka", "welfare.WelfareCardView"},
                                                     {"jingying", "huaan.HuaanView"},
                                                     {"shiye", "shiye.ShiyeView"},
                                                     {"local_rank", "rank.RankView"},
                                                     {"monthlyCard", "welfare.WelfareCardView"},
                                                     {"child", "child.ChildView"},
                                                     {"book", "book.BookView"}};
    Client client(Client::veteran);
    // Sets today's deeds back to zero and, with the next line, the tasks to a small known list, so
    // that earlier play of the veteran does not decide what the rows look like.
    client.play("given notes.deeds.today {\"battles\":0,\"estate\":0,\"affairs\":0,\"lessons\":0}");
    client.play(R"(given daily.tasks [{"id":1},{"id":4},{"id":5},{"id":9}])");
    for (const auto& row : conf().dailyTask.rows()) {
        // Many rows have a button of this name, so the title of the row tells which one is meant.
        client.play("tap gBtn3\ntap jxBtn near " + row.title + "\nwait 0.5");
        // A jump in the table without an entry in the map makes at() throw, so a new row cannot
        // slip through untested.
        EXPECT_EQ(walk::topView(), "game." + screens.at(row.jumpVal));
        // Each round has to begin on the main screen, where the button for the tasks is.
        client.play("home");
    }
}

TEST(Task, TheStandInCountsWhatWasDoneAndNotWhatWasAsked) {
    const struct {
        Id task;
        const char *before, *action, *values;
        Id counted;
    } cases[] = {{3, "wife.jingLi.num 4", "wife.yjxo", "{}", 4},
                 {6, "xunfang.xfInfo.num 5", "xunfang.xunfan", R"({"type":1})", 5},
                 {9, "user.user.vip 8", "son.allplay", "{}", 3},
                 {8, "huanggong.qingAn.type 1", "huanggong.qingAn", "{}", 0},
                 {16, "taofa.playInfo.gid 11", "taofa.rootPlay", R"({"gid":13})", 3},
                 {21, "user.user.coin 10", "silkroad.play", R"({"gid":26})", 0}};
    Client client(Client::veteran);
    for (const auto& [task, before, action, values, counted] : cases) {
        client.play("given " + toText(before));
        // The count before the action is taken away again, because the veteran may already have
        // some progress. The record of the task has to exist, both here and after the reply.
        const Id had = findById(sc::daily().tasks, task)->num;
        // The game is asked directly and its answer is fed to the client, so no screen and no
        // check on the client's side takes part.
        client.play("reply " + client.game.ask(serverinfo().uid, action, *Json::parse(values)));
        EXPECT_EQ(findById(sc::daily().tasks, task)->num - had, counted) << action;
    }
}

TEST(Task, AnUnknownJumpEndsOnTheLastMainScreen) {
    Client client;
    // Visiting the residence first makes it the main screen to come back to; the task view on top
    // does not replace it.
    player::showHomePage(player::residence);
    player::task();
    // The value book would be a known place, but the kind city is not a known jump, and that
    // decides.
    EXPECT_TRUE(task::jumpTo({.jump = "city", .jumpVal = "book"}));
    EXPECT_TRUE(home::homeView.isShown());
}
