/*
 * Keeps the tasks of the day and the chests that their score opens. `beginDay` lays out both lists
 * anew, `measure` writes the progress into the tasks, `claimTask` pays for a finished one, and
 * `openChest` compares the score with what a chest needs. The score is registered as a resource,
 * so a reward that contains it raises `daily.score`.
 */
#include "conf/dailyTask.h"
#include "server/rules/deeds.h"
#include "server/rules/huaan.h"
#include "server/rules/prizes.h"

namespace server::task {

/// By the id of the task, from 1.
static constexpr std::string_view measures[] = {
    "battles",   "books",       "summons",   "estate",   "affairs", "visits",      "banquets",
    "greetings", "lessons",     "levels",    "studies",  "debates", "punishments", "constructions",
    "worships",  "expeditions", "monthCard", "yearCard", "reliefs", "soldiers",    "trades"};

static void beginDay(Player& player) {
    List tasks, chests;
    for (const auto& row : conf().dailyTask.rows()) tasks.push_back({{"id", row.id}});
    for (const auto& row : conf().dailyRwd.rows()) chests.push_back({{"id", row.id}});
    player["daily.score"] = 0;
    player["daily.tasks"] = tasks;
    player["daily.rwds"] = chests;
}

static void measure(Player& player) {
    // The place in `measures` gives the row, so a word put in the middle would shift the progress
    // of all tasks after it.
    for (Id id = 1; const auto what : measures)
        deeds::report(player["daily.tasks"].row(id++)["num"], deeds::sinceMidnight(player, what));
}

static void claimTask(Player& player) {
    const auto* row = conf().dailyTask.find(player.arg("id"));
    if (!row) refuse("没有这项任务");
    const Spot task = player["daily.tasks"].row(row->id);
    if (task["rwd"]) return player["daily"].send();  // he has missed the first answer
    if (task["num"] < row->num) refuse("任务还没有完成");
    task["rwd"] = 1;
    player.grant(row->rwd);
    player.grant(prizes::findAt(player, "每日任务", 20));
}

static void openChest(Player& player) {
    const auto* row = conf().dailyRwd.find(player.arg("id"));
    if (!row) refuse("没有这个宝箱");
    const Spot chest = player["daily.rwds"].row(row->id);
    if (chest["rwd"]) return chest.send();
    if (player["daily.score"] < row->need) refuse("活跃度不足");
    chest["rwd"] = 1;
    const auto amountOf = [&](Id thing) {  // the table leaves it to the server
        if (thing == gold) return Id(20);
        // Below `merit` the amount grows with the chest's need and his yield: need 40 and yield
        // 5000 make 40 * (1000 + 100) = 44000. Anything else but gold comes once.
        return thing < merit ? row->need * (1000 + huaan::yieldOf(player, thing) / 50) : 1;
    };
    for (const auto& thing : row->rwd) player.grant(thing.id, amountOf(thing.id));
}

static void claimLessons(Player& player) {
    constexpr Id lessons = 9;
    // Task 9 is "lessons" in `measures`. Its score is set by hand below, as no reward is granted
    // here.
    player["daily.tasks"].row(lessons)["rwd"] = 1;
    player["daily.score"] = 10;
}

void init(Rules& rules) {
    constexpr Id liveliness = 7;
    rules.counts(reward::resource, liveliness, "daily.score");
    rules.newcomer(beginDay);
    rules.veteran(claimLessons);
    rules.onNewDay(beginDay);
    deeds::measure(rules, measure);
    rules.on("daily.gettask", claimTask);
    rules.on("daily.getrwd", openChest);
}

}  // namespace server::task
