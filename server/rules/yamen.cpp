// The court hall of the player's own server.
#include <algorithm>
#include "server/rules/courtHall.h"
#include "server/rules/rank.h"

namespace server::yamen {

using namespace courtHall;
using reward::resource;

constexpr Id ranked = 30, topScore = 480;

// The place told by tellRank and the list of yamen.getrank both come from here, and so agree with
// each other.
static Ranking ranking(Player& player) { return player.ranking(player.notes("yamen.score"), topScore, ranked); }

static void tellRank(Player& player) {
    const Id score = player.notes("yamen.score");
    // Without a score he stands behind all the strangers, and no ranking is worked out.
    player["yamen.myrank"] = {{"score", score}, {"rank", score > 0 ? ranking(player).place : strangers + 1}};
}

void init(Rules& rules) {
    // The handlers below hold copies of it, since this one ends with init.
    const Hall hall{.section = "yamen",
                    .scoreItem = 9,
                    .rival = rank::neighbour,
                    .rivals = strangers,
                    .abreast = 1,
                    .topScore = [](Player&) { return topScore; },
                    .hours =
                        [](Player& player) {
                            return Hours{0, player.now()};
                        },
                    .givesEnergy = true,
                    .tellScore = tellRank};
    addHall(rules, hall);
    rules.counts(resource, energy, "yamen.fight.money");
    rules.on("yamen.yamen", [hall](Player& player) {
        enter(player, hall);
        tellRank(player);
    });
    rules.on("yamen.getrank", [](Player& player) { player["yamen.rank"].tell(ranking(player).rows); });
    rules.hear("servant.levels", [](Player& player, Id) {
        const auto isAble = [](const Spot& servant) { return servant["level"] >= leastLevel; };
        // A rank is told once the first servant reaches the least level. From then on it is never
        // 0, so later levels change nothing here.
        if (!player["yamen.myrank.rank"] && std::ranges::any_of(player["hero.heroList"].rows(), isAble))
            tellRank(player);
    });
    rules.veteran(
        [hall](Player& player) {
            // The score must be set before tellRank, which would otherwise put him last.
            scoreOf(player, hall) = 236;
            player.give({{energy, 12, resource}, {envoyToken, 3}, {challengeToken, 4}, {chaseOrder, 2}});
            tellRank(player);
        },
        Rules::late);
}

}  // namespace server::yamen
