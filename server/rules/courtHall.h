// The rules of a court hall. There are two: that of the player's server, and that between servers.
#pragma once
#include "server/kit.h"

namespace server::courtHall {

constexpr Id envoyToken = 123, challengeToken = 125, chaseOrder = 131;
constexpr Id energy = 6;       // the counter that buffs are paid from
constexpr Id leastLevel = 60;  // of a servant who debates

struct Hours {
    Id begin, end;  // no later than now
};

struct Hall {
    std::string section;
    Id scoreItem;                    // the counter that its fights add to
    Value (*rival)(Id number);       // whom he meets there
    Id rivals;                       // so many
    Id abreast;                      // for each of them so many players stand in its ranking
    Id (*topScore)(Player& player);  // of the best of them
    Hours (*hours)(Player& player);  // in which they have debated
    bool givesEnergy;
    Rule tellScore;  // after it has changed
};

/// Answers all that both halls are asked but "yamen", which is to call `enter`.
void addHall(Rules& rules, const Hall& hall);
void enter(Player& player, const Hall& hall, bool mayFight = true);
void beginAnew(Player& player, const Hall& hall);  // nobody has debated there yet
Spot scoreOf(Player& player, const Hall& hall);

}  // namespace server::courtHall
