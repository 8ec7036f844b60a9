/*
 * Brings the player one affair of state at a time, which he settles for its resource or for merit.
 * Settling costs one from `cd.num`, then `bringNext` draws another affair; time, writs and a new
 * office fill that number up again. Kind, resource and amount are stored when an affair is
 * brought, so `settle` pays what was rolled then.
 */
#include "conf/player.h"
#include "conf/zw.h"
#include "server/rules/huaan.h"
#include "server/rules/welfare.h"

namespace server::shiye {

constexpr Id writ = 121;

static Spot affair(Player& player) { return player["jingYing.exp"]; }
static const row::Officer& rankOf(Player& player) { return conf().officer[player.user()["level"]]; }
static void refill(Player& player) {
    const Id most = rankOf(player).max_zw;
    affair(player)["cd"].refill(most, huaan::periodOf(most), "zhengwu");
}

/// What the first decision of the affair is about.
static Id prizeOf(Id number) {
    if (number == 7 || number == 8) return soldiers;
    return number == 2 || number == 9 ? food : silver;
}

/// Never the one that he has just settled.
static void bringNext(Player& player) {
    const auto& all = conf().zw.rows();
    const Id number = inTurn(all, affair(player)["type"] + player.roll(0, std::ssize(all) - 2)).id;
    const Id prize = prizeOf(number);
    // Between half and double the yield. Multiplying before dividing keeps the tenths: a yield of
    // 1000 and a roll of 13 make 1300.
    const Id count = huaan::yieldOf(player, prize) * player.roll(5, 20) / 10;
    affair(player).update({{"type", number}, {"itemid", prize}, {"count", count}});
    refill(player);
}

static void settle(Player& player) {
    spend(affair(player)["cd.num"], 1, "眼下没有政务");
    if (player.arg("act") == 1) player.grant(affair(player)["itemid"], affair(player)["count"]);
    else player.grant(merit, rankOf(player).zw_exp * welfare::factor(player, welfare::memorial));
    // Comes after the grant, as it overwrites `itemid` and `count`.
    bringNext(player);
}

static void useWrits(Player& player) {
    player.pay(writ, player.arg("num"));
    player.grant({{.id = 4, .count = player.arg("num"), .kind = reward::resource}});
    refill(player);
}

/// A new office comes with a full desk.
static void fillUp(Player& player) {
    // The larger of the two, so that a number above the limit of the new office isn't cut.
    affair(player)["cd.num"] = std::max<Id>(affair(player)["cd.num"], rankOf(player).max_zw);
    refill(player);
}

static Rule share(Id writs) {
    return [writs](Player& player) {
        affair(player)["cd.num"] = rankOf(player).max_zw;
        bringNext(player);
        player.give({{writ, writs}});
    };
}

void init(Rules& rules) {
    rules.on("user.zhengWu", settle);
    rules.on("user.zhengWuLing", useWrits);
    rules.onTime("zhengwu", [](Player& player, const Spot&) { refill(player); });
    rules.hear("user.shengguan", [](Player& player, Id) { fillUp(player); });
    rules.counts(reward::resource, 4, "jingYing.exp.cd.num");
    rules.newcomer(share(1));
    rules.veteran(share(30));
}

}  // namespace server::shiye
