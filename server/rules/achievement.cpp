#include "conf/achievement.h"
#include "server/rules/deeds.h"
#include "server/tree.h"

namespace server::achievement {

/// By the id of the line, from 1.
static constexpr std::string_view measures[] = {
    "days",     "rank",      "power",     "servants",      "stages",      "silver",   "food",    "soldiers",
    "affairs",  "vip",       "debates",   "studies",       "punishments", "wives",    "summons", "visits",
    "children", "marriages", "bossKills", "constructions", "expeditions", "banquets", "trades"};

static Spot lineOf(Player& player, Id id) { return player["chengjiu.cjlist"].row(id); }

static Id stagesUpTo(Id id, Id amount) {
    return std::ranges::count_if(conf().achieve.all(id), [=](const auto& stage) { return stage.need <= amount; });
}

/// What the last claimed stage has asked for: its number names another one when the table changes.
static Spot claimed(Player& player, Id id) { return player.notes("achievement.claimed").row(id); }

static void strikeOff(Player& player, Id id, Id stages) {
    const auto all = conf().achieve.all(id);
    lineOf(player, id)["rwd"] = stages;
    if (stages > 0 && stages <= std::ssize(all))
        claimed(player, id) = {{"need", all[stages - 1].need}, {"stages", stages}};
}

/// The table may be another one than when he was last here. Earlier versions note only the number, and he may have gone
/// back to one of them.
static void readTable(Player& player) {
    for (Id id = 1; id <= std::ssize(measures); ++id) {
        const Spot stages = lineOf(player, id)["rwd"], last = claimed(player, id);
        if (stages != last["stages"]) {
            const auto needs = player.data("earlier.achievements")[toText(id)].rows();
            last["need"] = std::max<Id>(last["need"], wholeIn(&needs[std::min<Id>(stages, std::ssize(needs)) - 1]));
        }
        if (last) stages = last["stages"] = stagesUpTo(id, last["need"]);
    }
}

static void measure(Player& player) {
    for (Id id = 1; const auto what : measures) deeds::report(lineOf(player, id++)["num"], deeds::inLife(player, what));
}

static void claim(Player& player) {
    const auto stages = conf().achieve.all(player.arg("id"));
    const Spot line = lineOf(player, player.arg("id"));
    const Id next = line["rwd"];
    if (next >= std::ssize(stages)) refuse("奖励已经领完了");
    if (line["num"] < stages[next].need) refuse("成就还没有达成");
    strikeOff(player, line["id"], next + 1);
    for (const auto& thing : stages[next].rwd) player.grant(thing.id, thing.count * (thing.id == gold ? 2 : 1));
}

/// He has claimed all that he has reached, but for the last stage of every third line.
static void catchUp(Player& player) {
    for (Id id = 1; const auto what : measures) {
        const Id reached = stagesUpTo(id, deeds::inLife(player, what));
        strikeOff(player, id, std::max<Id>(0, reached - (id % 3 == 0)));
        ++id;
    }
}

void init(Rules& rules) {
    constexpr Id vip = 10;  // its first stage is reached by nothing, so there is nothing to claim
    rules.newcomer([](Player& player) { strikeOff(player, vip, 1); });
    rules.veteran(catchUp, Rules::last);
    rules.onLogin(readTable);
    deeds::measure(rules, measure);
    rules.on("chengjiu.rwd", claim);
}

}  // namespace server::achievement
