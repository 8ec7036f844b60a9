#include "game/mainTask/mainTask.h"
#include "client.h"
#include "game/servant/servant.h"

using namespace game::mainTask;

static std::string taskIs(Id id, Id num) {
    return R"({"a":{"task":{"tmain":{"id":)" + toText(id) + R"(,"num":)" + toText(num) + R"(,"max":3}}}})";
}

TEST(MainTask, GoLeadsWhereTheTableSays) {
    const struct {
        Id task;
        const char* key;
        bool stays;
    } cases[] = {{1, "game.huaan.HuaanView", false},
                 {16, "game.cell.CellCommand.showCellView", false},
                 {5, "game.servant.ServantCommand.showServantDetail", true}};
    for (const auto& [task, key, stays] : cases) {
        SCOPED_TRACE(key);
        Client client;
        int arrivals = 0;
        client.package.onCommand(key, [&] { ++arrivals; });
        client.package.onShow(key, [&] { ++arrivals; });
        client.reply(R"({"a":{"hero":{"heroList":[{"id":2}]}}})");
        client.reply(taskIs(task, 1));
        client.show(mainTaskDetailView);
        EXPECT_EQ(client.read("curNum"), "1/3");
        client.tap("btnGo");
        EXPECT_EQ(arrivals, 1);
        EXPECT_EQ(mainTaskDetailView.isShown(), stays);
    }
}

TEST(MainTask, TheDialogFollowsTheChainToItsEnd) {
    Client client;
    client.reply(taskIs(414, 3));
    client.show(mainTaskDetailView);
    EXPECT_FALSE(client.sees("btnGo"));
    client.tap("btnGet");
    EXPECT_EQ(client.sent(), R"({"task":{"taskdo":{"id":414}}})");
    client.reply(taskIs(415, 0));
    EXPECT_TRUE(client.sees("btnGo"));
    client.reply(taskIs(416, 0));
    client.wait(0.5);
    EXPECT_FALSE(mainTaskDetailView.isShown());
    client.show(mainTaskDetailView);
    EXPECT_FALSE(mainTaskDetailView.isShown());
}
