/*
 * Keeps one current task in task.tmain: measure copies its goal and progress there from the table
 * and the player's deeds, and claim pays the reward and moves on to the next id.
 */
#include "conf/mainTask.h"
#include "server/rules/deeds.h"

namespace server::mainTask {

static Id progress(Player& player, const row::MainTask& task) {
    constexpr Id raiseServant = 4;
    constexpr std::pair<Id, std::string_view> measures[] = {
        {1, "silver"},    {2, "food"},       {3, "soldiers"},     {5, "stages"},     {6, "rank"},
        {7, "servants"},  {8, "affairs"},    {9, "summons"},      {10, "visits"},    {11, "lessons"},
        {12, "studies"},  {13, "debates"},   {14, "punishments"}, {15, "bossHits"},  {16, "constructions"},
        {17, "banquets"}, {18, "marriages"}, {19, "expeditions"}, {20, "greetings"}, {21, "reliefs"},
        {22, "power"},    {23, "chapters"},  {24, "dispatches"},  {44, "trades"}};
    // Here set starts with the servant's id and ends with the level to reach; a servant he does
    // not have counts as level 0.
    if (task.type == raiseServant) {
        const Spot servant = player["hero.heroList"].row(task.set.front());
        return servant ? Id(servant["level"]) : 0;
    }
    for (const auto& [type, what] : measures)
        if (type == task.type) return deeds::inLife(player, what);
    // A type without a measure stays at 0.
    return 0;
}

static void measure(Player& player) {
    const Spot current = player["task.tmain"];
    const auto* task = conf().mainTask.find(current["id"]);
    // Past the last task no row is found, and the record stays as it is.
    if (!task) return;
    deeds::report(current["max"], task->set.back());
    deeds::report(current["num"], progress(player, *task));
}

static void claim(Player& player) {
    const Spot current = player["task.tmain"];
    const auto* task = conf().mainTask.find(player.arg("id"));
    if (!task || task->id > current["id"]) refuse("没有这项任务");
    if (task->id < current["id"]) return current.send();  // he has missed the first answer
    if (current["num"] < current["max"]) refuse("任务还没有完成");
    // Ids must follow each other without a gap, as task 7 leads to 8. A repeated claim for 7 is
    // then below the current id and pays nothing.
    current["id"] += 1;
    player.grant(task->rwd);
}

void init(Rules& rules) {
    deeds::measure(rules, measure);
    rules.on("task.taskdo", claim);
}

}  // namespace server::mainTask
