/*
 * Lets single servants strike a boss, and keeps for each in the caller's `states` whether he can
 * still strike (`h`) and how often he has (`f`). `strike` sets `h` to 0 and raises `f`; `revive`
 * sets `h` back to 1 as long as `f` is not above 1, so a list allows a servant two strikes until
 * its owner empties it.
 */
#include "server/rules/fighters.h"

namespace server::fighters {

static constexpr Id orderOfBattle = 124;

/// Where the request has to name the boss, too, that is its `id`.
static Id servantId(const Player& player) { return player.arg("hid") != 0 ? player.arg("hid") : player.arg("id"); }

Id powerOf(const Spot& servant) { return 5000 * servant["zz.e1"] * servant["level"] + servant["aep.e1"]; }

Id strike(Player& player, const Spot& states, Id bonus) {
    const Spot servant = player["hero.heroList"].row(servantId(player)), state = states.row(servantId(player));
    if (!servant || servant["banish"] == 1) refuse("这位门客不在府中");
    if (state && state["h"] == 0) refuse("这位门客已经出战过了");
    state.update({{"h", 0}, {"f", state["f"] + 1}});
    // Rounded up to a whole number: a power of 101 with a bonus of 5 makes 106.05 and strikes for
    // 107. Without a bonus the power stays as it is.
    return std::max<Id>(1, (powerOf(servant) * (100 + bonus) + 99) / 100);  // rounded as his page does
}

void revive(Player& player, const Spot& states) {
    const Spot state = states.row(servantId(player));
    if (!state || state["h"] != 0) refuse("这位门客无需恢复");
    if (state["f"] > 1) refuse("这位门客太累了，让他歇歇吧");
    player.pay(orderOfBattle, 1);
    state["h"] = 1;
}

Ranking hurters(const Player& player, Id own, Id byOthers, Id size) {
    Ranking ranking = player.ranking(own, byOthers / size, size);
    // If the others have done nothing, their rows go. His own is taken to be the first, and stays
    // if he has done any damage.
    if (byOthers == 0) ranking.rows.erase(ranking.rows.begin() + (own > 0 ? 1 : 0), ranking.rows.end());
    return ranking;
}

void init(Rules& rules) {
    rules.veteran([](Player& player) { player.give({{orderOfBattle, 10}}); });
}

}  // namespace server::fighters
