// The treasure dig: every board is dug in the same order, and the tasks of each day earn hoes.
#include <array>
#include "server/rules/activity.h"
#include "server/rules/deeds.h"
#include "server/rules/prizes.h"

namespace server::treasure {

// `ready` and `done` are the states of `isGet`, for boxes as well as for tasks; 0 means not yet.
constexpr Id event = 296, hoe = 243, ready = 1, done = 2;
// Holds each plain cell of the board once, that is 1 to 19 without the multiples of 5. `digCell`
// refuses when it reaches the end, so a change of the layout in `newBoard` must be made here, too.
constexpr Id digOrder[] = {7, 1, 13, 3, 19, 2, 4, 11, 8, 16, 6, 18, 9, 12, 17, 14};

static Spot dig(Player& player) { return player["wbhuodong.wabao"]; }

static List newBoard() {
    List entries;
    for (Id id = 1; id <= 24; ++id) {
        // Four rows of four cells, each with a box of type 2 at its end (5, 10, 15, 20), and below
        // them a box of type 3 for each column (21 to 24). Cells are sent without items, as their
        // find is drawn only when they are dug.
        const Id type = id > 20 ? 3 : id % 5 == 0 ? 2 : 1;
        const Items items = type == 3 ? Items{{77, 2}, {72, 3}, {93, 2}, {121, 1}, {71, 3}} : Items{{61, 2}, {72, 1}};
        entries.push_back({{"id", id}, {"type", type}, {"isGet", 0}, {"items", (type == 1 ? Items() : items).value()}});
    }
    return entries;
}

static List tasksOfToday(Player& player) {
    if (activity::hasEnded(player, event)) return {};
    const std::tuple<const char*, const char*, Id> all[] = {{"每日登录", "", 1},           {"经营资产", "estate", 3},
                                                            {"处理政务", "affairs", 3},    {"传唤佳人", "summons", 2},
                                                            {"出城寻访", "visits", 2},     {"关卡战斗", "battles", 5},
                                                            {"惩戒犯人", "punishments", 5}};
    List tasks;
    for (Id id = 1; const auto& [name, deed, need] : all) {
        // The task without a deed is done by coming. The others are cut off at `need`, so equality
        // below means finished.
        const Id has = *deed ? std::min(need, deeds::sinceMidnight(player, deed)) : 1;
        // The note holds the day of the claim, so it lapses by itself at the next day and needs no
        // reset. It goes by the place in the list, so the order of the tasks matters.
        const bool isClaimed = player.notes("treasure.claimed")["task" + toText(id)] == player.today();
        tasks.push_back({{"id", id++},
                         {"msg", name},
                         {"has", has},
                         {"max", need},
                         {"isGet", prizeState(has == need, isClaimed)},
                         {"items", valueOf({hoe, 1 + need / 3})}});
    }
    return tasks;
}

static void update(Player& player) {
    const Spot board = dig(player)["cfg.rwd"];
    for (const Spot& box : board.rows()) {
        // A box depends on the four entries before it, one apart in a row and five apart in a
        // column: 10 looks at 9, 8, 7 and 6, and 21 at 16, 11, 6 and 1.
        const Id id = box["id"], step = id > 20 ? 5 : 1;
        if (box["type"] == 1 || box["isGet"] == done) continue;
        const auto isDug = [&](Id back) { return board.row(id - back * step)["isGet"] == done; };
        if (std::ranges::all_of(std::array<Id, 4>{1, 2, 3, 4}, isDug)) box["isGet"] = ready;
    }
    dig(player)["cfg.chutou"] = tasksOfToday(player);
    dig(player).send();
}

/// A box or a hoe waits.
static void showNews(Player& player, Id) {
    // Runs after anything that happens, so it leaves at once when the event isn't on.
    if (!player.activity(event)) return;
    const List tasks = tasksOfToday(player);
    const bool hasTask = std::ranges::any_of(tasks, [](const Value& task) { return task.whole("isGet") == ready; });
    activity::setNews(player, event, hasTask || dig(player)["cfg.rwd"].find("isGet", ready));
}

/// Who has dug and opened all finds new grass.
static void renew(Player& player) {
    const Spot board = dig(player)["cfg.rwd"];
    // Holds for a board without entries as well, so this also lays out the very first one.
    if (std::ranges::all_of(board.rows(), [](const Spot& entry) { return entry["isGet"] == done; })) board = newBoard();
}

static void tellAll(Player& player) {
    if (!player.activity(event)) refuse("活动未开启");
    const Spot cfg = dig(player)["cfg"];
    // Must be read before `renew`, which fills the board.
    const bool isFirst = !cfg["rwd"];
    renew(player);
    if (isFirst) {
        const Id dug = activity::lead(player, event, 5);
        // The head start follows `digOrder`, so that `digCell` goes on right behind it.
        for (Id i = 0; i < dug; ++i) cfg["rwd"].row(digOrder[i])["isGet"] = done;
        dig(player)["num"] = dug;
        // Added and not set, since hoes left from an earlier round are still there.
        dig(player)["cons"] += 9;
    }
    cfg["info"] = player.info(event);
    cfg["suiji"] = Items{{61, 1}, {62, 1}, {71, 1}, {72, 1}, {73, 1}, {12, 2}, {22, 2}, {106, 1}, {93, 1}}.value();
    update(player);
}

static void digCell(Player& player) {
    const Spot board = dig(player)["cfg.rwd"];
    if (!board) refuse("活动未开启");
    activity::refuseAfterEnd(player, event);
    // The next cell comes from the order alone; which one he pointed at isn't read, and the answer
    // names the cell in `chid`.
    const auto* next = std::ranges::find_if(digOrder, [&](Id id) { return board.row(id)["isGet"] != done; });
    if (next == std::end(digOrder)) refuse("这块地已经挖完了，领完宝箱再来吧");
    // Comes after the other refusals, so a finished board costs no hoe.
    spend(dig(player)["cons"], 1, "铁锄不足");
    const List pool = dig(player)["cfg.suiji"].value().rows();
    const Value find = player.pick(pool);
    board.row(*next)["isGet"] = done;
    dig(player)["num"] += 1;
    player.give(find);
    player["wbhuodong.win"].tell({{"chid", *next}, {"items", find}});
    // Readies the boxes that this cell completes. No `renew` is needed here: a box opens only
    // after its cells are dug, so the last entry to be done is always a box.
    update(player);
}

static void claimBox(Player& player) {
    const Spot box = dig(player)["cfg.rwd"].row(player.arg("id"));
    if (!box || box["type"] == 1 || !box["isGet"]) refuse("这个宝箱还不能开启");
    if (box["isGet"] == ready) player.give(box["items"]);  // else he has missed the first answer
    box["isGet"] = done;
    // Only after the gift, since opening the last box replaces the whole board.
    renew(player);
    update(player);
}

static void claimTask(Player& player) {
    dig(player)["cfg.chutou"] = tasksOfToday(player);  // he may know only those of yesterday
    const Spot task = dig(player)["cfg.chutou"].row(player.arg("id"));
    if (!task || !task["isGet"]) refuse("任务还没有完成");
    if (task["isGet"] == ready) {
        // Hoes go straight into `cons`, the number that `digCell` spends; the item serves to show
        // them.
        dig(player)["cons"] += task["items.count"];
        player["msgwin.items"].tell(List{task["items"]});
        player.notes("treasure.claimed")["task" + toText(player.arg("id"))] = player.today();
    }
    // Builds the tasks again, so the claim just noted appears in the answer.
    update(player);
}

void init(Rules& rules) {
    rules.activity({.id = event, .type = 17, .title = "挖宝藏", .pindex = event});
    // Sends on the boxes that he could have opened but didn't.
    rules.hear("over.296",
               [](Player& player, Id) { activity::sendOn(player, prizes::unclaimed(dig(player)["cfg.rwd"], ready)); });
    rules.hear("anew.296", [](Player& player, Id) {
        const Id hoes = dig(player)["cons"];  // they stay his
        // Without a board, `tellAll` takes his next visit for the first and gives the head start
        // and 9 hoes again.
        dig(player).remove();
        dig(player)["cons"] = hoes;
    });
    rules.hear("anything", showNews);
    rules.on("huodong.hd296Info", tellAll);
    rules.on("huodong.hd296Wa", digCell);
    rules.on("huodong.hd296Rwd", claimBox);
    rules.on("huodong.hd296Task", claimTask);
}

}  // namespace server::treasure
