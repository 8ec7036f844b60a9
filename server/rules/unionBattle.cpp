/*
 * Plays a battle of two line-ups to its end and keeps a record of each duel. fight repeats three
 * steps until a side has nobody left: enter brings in whoever is missing, powers and tactics
 * decide the duel, and endDuel weakens, keeps or dismisses each of the two. Each Side carries the
 * state between these steps: next is who fights, and a left of 0 makes enter bring somebody in.
 * Nothing is left to chance, so equal line-ups give equal battles.
 */
#include "server/rules/unionBattle.h"
#include "server/rules/union.h"

namespace server::unionBattle {

static constexpr Id longestStreak = 3;

static Id bonusOf(const Side& side, const Fighter& fighter) {
    // The clamp keeps the post inside the five entries of postFactors. The leader of a union of
    // level 6 gets 3 * 6 = 18 percent.
    return side.level * postFactors[std::clamp<Id>(fighter.member.whole("post"), 0, union_::member)];
}

/// In percent, by the drums of both sides.
static Id spiritOf(const Side& side, const Side& other) {
    const auto count = [](const Side& who, Tactic tactic) {
        return std::ranges::count(who.fighters, tactic, &Fighter::tactic);
    };
    return 100 + 10 * (count(side, drum) - count(other, leakyDrum));
}

static Value enter(Side& side, const Side& other) {
    if (side.left > 0) return {{"name", ""}};
    const Fighter& fighter = side.fighters[side.next];
    const Champion& champion = fighter.out();
    // Power 1000 with a bonus of 18 and a spirit of 110 gives 1180, then 1298. At least 1, since 0
    // would mean that nobody stands there.
    side.full = std::max<Id>(1, champion.power * (100 + bonusOf(side, fighter)) / 100 * spiritOf(side, other) / 100);
    side.left = side.full;
    const bool showsTactic = fighter.tactic != substitute || fighter.hasUsedTactic;
    return {{"uid", fighter.member["uid"]},
            {"name", fighter.member["name"]},
            {"post", fighter.member["post"]},
            {"hid", champion.servant},
            {"skin", champion.dress},
            {"power", side.left},
            {"use", showsTactic ? fighter.tactic : 0}};
}

static bool hidesInFog(const Fighter& one) { return one.tactic == fog && !one.hasUsedTactic; }

/// Once in a battle his tactic wins him a duel, and it costs him nothing. A letter waits for a foe who would win.
static bool isSpared(const Fighter& one, const Fighter& foe, bool isStronger) {
    const bool isWriting = one.tactic == letter && !one.hasUsedTactic;
    return hidesInFog(one) || (isWriting && (!isStronger || hidesInFog(foe)));
}

static Value endDuel(Side& side, Id damage, bool isFree, bool wins) {
    Fighter& fighter = side.fighters[side.next];
    fighter.damage += wins || !isFree ? damage : 0;
    fighter.duels += 1;
    fighter.wins += wins ? 1 : 0;
    const Id streak = fighter.wins;
    const bool stays = wins && streak < longestStreak;
    Id left = wins ? std::max<Id>(1, side.left - (isFree ? 0 : damage)) : 0;
    if (stays && fighter.tactic == soup) left += (side.full - left) / 2;
    side.left = stays ? left : 0;
    // The first time a substitute's turn ends, by defeat or by the third win, next stays, and
    // enter then finds the second servant with a fresh streak.
    if (!stays && fighter.tactic == substitute && !std::exchange(fighter.hasUsedTactic, true)) fighter.wins = 0;
    else side.next += stays ? 0 : 1;
    return {{"uid", fighter.member["uid"]},
            {"name", fighter.member["name"]},
            {"padd", bonusOf(side, fighter)},
            {"is_win", wins ? 1 : 0},
            {"out", stays ? 1 : 0},
            {"huihe", streak},
            {"power", left}};
}

Battle fight(Side my, Side other) {
    Battle battle{std::move(my), std::move(other)};
    while (!battle.my.isBeaten() && !battle.other.isBeaten()) {
        const Value entries{{"my", enter(battle.my, battle.other)}, {"f", enter(battle.other, battle.my)}};
        const Id damage = std::min(battle.my.left, battle.other.left);
        Fighter &mine = battle.my.fighters[battle.my.next], &theirs = battle.other.fighters[battle.other.next];
        const bool isStronger = battle.my.left >= battle.other.left, isMineSpared = isSpared(mine, theirs, isStronger),
                   isTheirsSpared = isSpared(theirs, mine, !isStronger), isFree = isMineSpared != isTheirsSpared;
        mine.hasUsedTactic |= isMineSpared;
        theirs.hasUsedTactic |= isTheirsSpared;
        // When both are spared, the tactics cancel out and power decides; a tie goes to my side.
        battle.isWon = isFree ? isMineSpared : isStronger;
        const Value outcomes{{"my", endDuel(battle.my, damage, isFree, battle.isWon)},
                             {"f", endDuel(battle.other, damage, isFree, !battle.isWon)}};
        battle.rounds.push_back(Value{{"in", entries}, {"pk", outcomes}});
    }
    // Both can be beaten at once, when the last fighter's third win takes him off together with
    // the last foe. Then the last duel decides.
    if (battle.my.isBeaten() != battle.other.isBeaten()) battle.isWon = battle.other.isBeaten();
    return battle;
}

void init(Rules&) {}

}  // namespace server::unionBattle
