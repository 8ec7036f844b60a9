#include "conf/achievement.h"
#include "server/rules/deeds.h"

namespace server::achievement {

/// By the id of the line, from 1.
static constexpr std::string_view measures[] = {
    "days",     "rank",      "power",     "servants",      "stages",      "silver",   "food",    "soldiers",
    "affairs",  "vip",       "debates",   "studies",       "punishments", "wives",    "summons", "visits",
    "children", "marriages", "bossKills", "constructions", "expeditions", "banquets", "trades"};

static Spot lineOf(Player& player, Id id) { return player["chengjiu.cjlist"].row(id); }

static void measure(Player& player) {
    for (Id id = 1; const auto what : measures) deeds::report(lineOf(player, id++)["num"], deeds::inLife(player, what));
}

static void claim(Player& player) {
    const auto stages = conf().achieve.all(player.arg("id"));
    const Spot line = lineOf(player, player.arg("id"));
    const Id next = line["rwd"];
    if (next >= std::ssize(stages)) refuse("奖励已经领完了");
    if (line["num"] < stages[next].need) refuse("成就还没有达成");
    line["rwd"] += 1;
    for (const auto& thing : stages[next].rwd) player.grant(thing.id, thing.count * (thing.id == gold ? 2 : 1));
}

static Id reached(Player& player, Id id) {
    const Id has = deeds::inLife(player, measures[id - 1]);
    return std::ranges::count_if(conf().achieve.all(id), [=](const auto& stage) { return stage.need <= has; });
}

/// He has claimed all that he has reached, but for the last stage of every third line.
static void catchUp(Player& player) {
    for (Id id = 1; id <= std::ssize(measures); ++id)
        lineOf(player, id)["rwd"] = std::max<Id>(0, reached(player, id) - (id % 3 == 0));
}

/// Some lines had more and smaller stages once: who has claimed those begins anew where he stands.
static void recount(Player& player) {
    for (Id id = 1; id <= std::ssize(measures); ++id)
        if (const Spot claimed = lineOf(player, id)["rwd"]; claimed > reached(player, id))
            claimed = reached(player, id);
}

void init(Rules& rules) {
    constexpr Id vip = 10;  // its first stage is reached by nothing, so there is nothing to claim
    rules.newcomer([](Player& player) { lineOf(player, vip)["rwd"] = 1; });
    rules.veteran(catchUp, Rules::last);
    rules.newcomer(recount, Rules::last);
    deeds::measure(rules, measure);
    rules.on("chengjiu.rwd", claim);
}

}  // namespace server::achievement
