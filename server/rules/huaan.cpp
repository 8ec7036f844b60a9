/*
 * Silver, food and soldiers are collected from three counters, each of which refills over time up
 * to a maximum set by the player's level. A collection takes one from its counter, multiplies the
 * yield by luck and bonuses, and grants it. Collecting all performs the single collection again
 * and again and then sums up the gains. Tokens and promotions raise the counters directly, and
 * refill must follow such a change so that maximum and countdown fit the new count.
 */
#include "server/rules/huaan.h"
#include "conf/player.h"
#include "conf/vip.h"
#include "server/rules/home.h"
#include "server/rules/nationalDay.h"
#include "server/rules/welfare.h"

namespace server::huaan {

constexpr Id levyToken = 122;

struct Trade {
    Id resource;
    const char *counter, *attribute;
};
// Indexed by resource - silver, so the rows must keep the order of the resource ids, which follow
// one another.
constexpr Trade trades[] = {{silver, "jingYing.coin", "user.ep.e2"},
                            {food, "jingYing.food", "user.ep.e3"},
                            {soldiers, "jingYing.army", "user.ep.e4"}};

Id yieldOf(const Player& player, Id resource) { return player[trades[resource - silver].attribute]; }

// A maximum of 4 or less gives one minute, a maximum of 20 gives five.
Id periodOf(Id most) { return std::max<Id>(minute, 15 * most); }

static const Trade& askedTrade(Player& player) {
    const Id resource = player.arg("jyid");
    if (resource < silver || resource > soldiers) refuse("没有这份产业");
    return trades[resource - silver];
}

static void refill(Player& player, const Spot& counter) {
    // Written first, because the two arguments below read it back.
    counter["max"] = conf().officer[player.user()["level"]].max_jy;
    counter.refill(counter["max"], periodOf(counter["max"]), "jingying");
}

static void refillAll(Player& player) {
    for (const Trade& trade : trades) refill(player, player[trade.counter]);
}

/// What tokens have brought beyond it stays.
static void fillUp(Player& player) {
    for (const Trade& trade : trades) {
        const Spot num = player[trade.counter]["num"];
        // A promotion fills the counter to the new maximum but takes nothing away: 12 stays 12
        // where the maximum is 10.
        num = std::max<Id>(num, conf().officer[player.user()["level"]].max_jy);
    }
    refillAll(player);
}

static void collect(Player& player) {
    const Trade& trade = askedTrade(player);
    const Spot counter = player[trade.counter];
    const Id yield = yieldOf(player, trade.resource);
    spend(counter["num"], 1, "账房还在清点，请稍候");
    // Soldiers eat as much food as the plain yield, whatever the factor makes of it later.
    if (trade.resource == soldiers) player.pay(food, yield);
    refill(player, counter);
    const bool isCritical = player.chance(vipOf(player).prob_sum_prob100);
    if (isCritical) player["jingYing.win.haoshi"].append({{"zyid", trade.resource}, {"bas", 2}});
    // The miracles are reckoned from fortune by the same offset as the trades, so their order must
    // match.
    const auto miracle = static_cast<welfare::Miracle>(welfare::fortune + trade.resource - silver);
    // A critical collection doubles and leaves the miracle unasked, so the two never multiply each
    // other.
    const Id factor = isCritical ? 2 : welfare::factor(player, miracle);
    player.grant(trade.resource, withStick(player, nationalDay::wealth, home::withHarvest(player, yield * factor)));
    player.did("levied." + toText(trade.resource));
}

/// Each collection is a deed of its own; what they bring is shown as one.
static void collectAll(Player& player) {
    for (const Trade& trade : trades) {
        // Asked before each round, so that a lack of food ends the loop instead of having collect
        // refuse halfway.
        const auto isFed = [&] {
            return trade.resource != soldiers || player.owned(food) >= yieldOf(player, soldiers);
        };
        while (player[trade.counter]["num"] > 0 && isFed()) player.perform("user.jingYing", {{"jyid", trade.resource}});
    }
    const Items sums = sumUp(player["msgwin.items"]);
    // Nothing was gained: if soldiers could still be collected, food was what stopped them.
    if (sums.empty()) refuse(player["jingYing.army.num"] > 0 ? "粮食不足" : "没有可以经营的产业");
    player["msgwin.items"] = sums.value();
}

static void useTokens(Player& player) {
    const Spot counter = player[askedTrade(player).counter];
    player.pay(levyToken, player.arg("num"));
    counter["num"] += player.arg("num");
    refill(player, counter);
}

void init(Rules& rules) {
    rules.on("user.refjingying", refillAll);
    rules.on("user.jingYing", collect);
    rules.on("user.jingYingAll", collectAll);
    rules.on("user.jingYingLing", useTokens);
    rules.on("user.qzam", [](Player& player) { player.grant(silver, yieldOf(player, silver)); });
    rules.onTime("jingying", refill);
    rules.hear("user.shengguan", [](Player& player, Id) { fillUp(player); });
    for (const Trade& trade : trades)
        rules.counts(reward::resource, trade.resource - 1, std::string(trade.counter) + ".num");
    rules.newcomer([](Player& player) {
        fillUp(player);
        player.give({{levyToken, 1}});
    });
    rules.veteran([](Player& player) {
        fillUp(player);
        player.give({{levyToken, 30}});
    });
}

}  // namespace server::huaan
