// What players of earlier versions lack. It runs once for everybody, and finds nothing to do for a new one.
#include "server/rules/deeds.h"
#include "server/rules/servant.h"

namespace server::earlier {

/// They counted for less, each until he next learnt something. No race takes the difference for a feat.
static void recountServants(Player& player) {
    const Id before = deeds::inLife(player, "power");
    for (const Spot& servant : player["hero.heroList"].rows()) servant::recount(player, servant);
    const Id more = deeds::inLife(player, "power") - before;
    for (const auto& [from, amount] : {std::pair{"races.atStart.252", "total"},
                                       {"crossEvent.atStart.313", "total"},
                                       {"activitySteps.seen.206", "amount"}})
        if (const Spot start = player.notes(from)) start[amount] += more;
}

/// Deleted ones had come back, and without a date.
static void dateLetters(Player& player) {
    for (const Spot& letter : player["mail.mailList"].rows())
        if (!letter["fts"]) letter["fts"] = player.now();
}

/// What the best servers win was noted elsewhere, so it could be claimed twice.
static void keepClaims(Player& player) {
    for (const Id event : {300, 313, 314}) {
        const Id claimed = player.notes("crossEvent.claimed" + toText(event));
        if (claimed != 0 && claimed == player.activity(event)["sTime"]) player.round(event)["isClaimed"] = 1;
    }
}

void init(Rules& rules) {
    rules.newcomer([](Player& player) {
        recountServants(player);
        dateLetters(player);
        keepClaims(player);
    });
}

}  // namespace server::earlier
