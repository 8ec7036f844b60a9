// A battle of the union war: two line-ups, one duel after the other, until one side has nobody left.
#pragma once
#include "server/kit.h"

namespace server::unionBattle {

enum Tactic : Id {
    substitute = 280,  // a second servant follows the first
    drum,              // all of the own side are stronger
    leakyDrum,         // all of the other are weaker
    fog,               // his first duel is won and costs nothing
    soup,              // after each duel half of what he has lost comes back
    letter             // the first foe who is stronger leaves
};
inline constexpr Id postFactors[] = {0, 3, 2, 1, 0};  // percent for each level of the union

struct Champion {
    Id servant = 0, power = 0, dress = 0;
};

struct Fighter {
    Value member;
    Champion first;
    Id tactic = 0;
    Champion second{};
    Id damage = 0, duels = 0, wins = 0;
    bool hasUsedTactic = false;

    const Champion& out() const { return tactic == substitute && hasUsedTactic ? second : first; }
};

struct Side {
    Id id, server, level;
    std::string name;
    Value leader;
    std::vector<Fighter> fighters{};
    std::size_t next = 0;   // who stands on the field, or comes now
    Id left = 0, full = 0;  // of his power; 0 is left: he has yet to enter

    bool isBeaten() const { return next == fighters.size(); }
    Id power() const {
        Id sum = 0;
        for (const Fighter& one : fighters) sum += one.first.power;
        return sum;
    }
};

struct Battle {
    Side my, other;
    List rounds{};
    bool isWon = false;
};

Battle fight(Side my, Side other);

}  // namespace server::unionBattle
