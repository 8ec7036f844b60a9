// The silk road. A checkpoint costs what the client estimates, and each day begins at the first.
#include <cmath>
#include "conf/silkroad.h"
#include "server/rules/nationalDay.h"
#include "server/rules/prizes.h"

namespace server::trade {

constexpr Id sweepsFrom = 4, scorePerCheckpoint = 10;

// The checkpoint that he faces now, not yet passed.
static Id current(Player& player) { return player["trade.Info.gid"]; }

/// The last checkpoint that he has ever passed.
static Id farthest(Player& player) { return std::max<Id>(player.notes("trade.farthest"), current(player) - 1); }

static Items prizesOf(Id checkpoint) {
    // Merit grows with the checkpoint, 70 at the seventh, while the last thing goes round the
    // list.
    return {{merit, 10 * checkpoint}, {76, 1}, inTurn(prizes::thingsFrom("丝绸之路"), checkpoint)};
}

static void moveTo(Player& player, Id checkpoint) {
    // Sweeping opens once he has passed three checkpoints and stays open when a new day puts him
    // back to the first: with 3 passed, the larger value is still 4. `farthest` reads the old
    // `gid`, so this comes before `trade.Info` is replaced.
    const bool sweeps = std::max(checkpoint, farthest(player) + 1) >= sweepsFrom;
    const double share = static_cast<double>(withStick(player, nationalDay::wit, 100)) / 100;
    player["trade.Info"] = {
        {"gid", checkpoint}, {"status", Id{sweeps}}, {"rwd", prizesOf(checkpoint).value()}, {"beishu", share}};
}

// Uses the share stored by the last `moveTo`, the same that the client was told.
static double brainsOf(Player& player) { return player["user.ep.e2"].real() * player["trade.Info.beishu"].real(); }

static Id priceAt(Player& player, const row::CheckPoint& rival) {
    // At least 1, so that the division below holds for a player without any.
    const auto stake = static_cast<double>(rival.coin), brains = std::max(1.0, brainsOf(player));
    // The stake shrinks as his brains outgrow the rival's, but never below 26 percent. Against
    // intellect 2000 and a stake of 1000, brains of 4000 pay 500, and brains of 10000 pay 260
    // instead of 200. The cap keeps the result within what a double holds exactly and an `Id` can
    // take.
    return static_cast<Id>(
        std::min(9e15, std::ceil(std::max(static_cast<double>(rival.intellect) * stake / brains, stake * 0.26))));
}

static void grantPrizes(Player& player, const Items& prizes, Id swept) {
    player.give(prizes);
    // A single contest passes 0 as `swept` but still counts as one win.
    player.did("trade.won", std::max<Id>(swept, 1));
    player["trade.win"].tell({{"pass", swept}, {"pvewin", {{"items", prizes.value()}}}});
}

static void contest(Player& player) {
    const auto* rival = conf().checkPoint.find(player.arg("gid"));
    // Only the present checkpoint can be played, so a repeated request for one already passed is
    // refused.
    if (!rival || rival->id != current(player)) refuse("商队不在这个关口");
    // Both are taken before the payment, as the fight shows the purse that he came with.
    const Id purse = player.owned(silver), price = priceAt(player, *rival);
    if (purse < price) refuseForLackOf(silver, price);
    const Value theirs{{"name", rival->place}, {"e2", rival->intellect}, {"coin", rival->coin}, {"die", rival->coin}};
    const Value ours{
        {"name", player.user()["name"]}, {"e2", std::llround(brainsOf(player))}, {"coin", purse}, {"die", price}};
    player.pay(silver, price);
    player["trade.fight"].tell({{"win", 1}, {"members", List{theirs, ours}}});
    grantPrizes(player, prizesOf(rival->id), 0);
    moveTo(player, rival->id + 1);
}

static void sweep(Player& player) {
    refuseForYesterday(player);
    const Id first = current(player), last = player.arg("gid");
    if (!player["trade.Info.status"]) refuse("一键通商尚未开放");
    // Only `last` is looked up, so the ids in the table must run up to it without gaps.
    if (last < first || !conf().checkPoint.find(last)) refuse("商队到不了这个关口");
    Items prizes;
    for (Id checkpoint = first; checkpoint <= last; ++checkpoint) {
        player.pay(silver, priceAt(player, conf().checkPoint[checkpoint]));
        prizes.add(prizesOf(checkpoint));
    }
    // Both ends count: from 4 to 9 makes 6.
    grantPrizes(player, sumUp(prizes), last - first + 1);
    moveTo(player, last + 1);
}

static void beginDay(Player& player) {
    // Has to be saved before `moveTo` sets him back to 1, because within a day the progress lies
    // in `gid` alone.
    player.notes("trade.farthest") = farthest(player);
    moveTo(player, 1);
}

void init(Rules& rules) {
    // Opening the page doesn't move him, but works out the share and the prizes anew.
    rules.on("silkroad.trade", [](Player& player) { moveTo(player, current(player)); });
    rules.on("silkroad.play", contest);
    rules.on("silkroad.rootPlay", sweep);
    rules.on("silkroad.paihang", [](Player& player) {
        player.ranking(farthest(player) * scorePerCheckpoint, 900)
            .tell(player["trade.scoreRank"], player["trade.myRand"]);
    });
    rules.onNewDay(beginDay);
    rules.newcomer([](Player& player) { moveTo(player, 1); });
    // Facing the 26th means 25 passed, which makes a score of 250 in the ranking.
    rules.veteran([](Player& player) { moveTo(player, 26); });
}

}  // namespace server::trade
