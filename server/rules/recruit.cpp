/*
 * Runs a feast where the player pays gold for draws and gathers points with them. Each toast pays,
 * draws from the pool, tells what was won and adds points through score, which also renews the
 * ranking and unlocks the boxes reached. fill sets up prices, pool, tiers and boxes for a new
 * round and must write them before it calls score. The ranking from hosts serves both the display
 * and the payment of places.
 */
#include "server/rules/activity.h"
#include "server/rules/prizes.h"

namespace server::recruit {

static constexpr Id party = 337;

static Spot boxes(const Spot& feast) { return feast["zhaomu.cfg.baoxiang"]; }

static Ranking hosts(Player& player, const Spot& feast) {
    return activity::ranking(player, party, feast["zhaomu.cons"], 1500);
}

static void score(Player& player, const Spot& feast, Id more) {
    // With `more` at 0 the points stay and only the ranking and boxes are renewed, as init does
    // before telling all.
    const Id points = feast["zhaomu.cons"] += more;
    const Ranking ranking = hosts(player, feast);
    feast["zmlist"] = ranking.rows;
    feast["myZmRid"] = ranking.mine;
    prizes::unlock(boxes(feast), "jifen", points);
}

/// Only the first place has a medal here, so the next two share a tier.
static List tiers() {
    List tiers = activity::rankTiers();
    // The second tier is widened to places 2 and 3, and the third, now covered, is erased. This
    // needs at least three tiers from rankTiers.
    tiers[1] = tiers[1].with({{"rand", {{"rs", 2}, {"re", 3}}}});
    tiers.erase(tiers.begin() + 2);
    return tiers;
}

static void fill(Player& player, const Spot& feast) {
    feast["zhaomu.cfg"] = {{"set", {{"price", 50}, {"tenPrice", 450}, {"hero", 8}}},
                           {"drop", {{"may", prizes::pool(10)}}},
                           {"rank", tiers()},
                           {"baoxiang", activity::steps({50, 100, 200, 500, 1000, 2000}, "jifen")}};
    score(player, feast, activity::lead(player, party, 120));
}

static void toast(Player& player, const Spot& feast) {
    const Spot cfg = feast["zhaomu.cfg"];
    player.pay(gold, cfg[prizes::times(player) == 1 ? "set.price" : "set.tenPrice"]);
    List won;
    for (const Id place : prizes::draw(player, cfg["drop.may"]))
        won.push_back(cfg["drop.may"].at(place - 1).value().with({{"id", std::ssize(won) + 1}}));
    feast["win"].tell(won);
    // Ten draws bring 100 points, enough for the boxes at 50 and 100.
    score(player, feast, 10 * prizes::times(player));
}

void init(Rules& rules) {
    const activity::Event event(rules, {party, 31, "招募令"}, "zmhuodong", fill);
    event.tellsAll("zhaomu.cfg.info", [](Player& player, const Spot& feast) { score(player, feast, 0); });
    event.onPlay("Zhao", toast);
    event.on("Get", [](Player& player, const Spot& feast) { prizes::claim(player, boxes(feast)); });
    event.paysPlaces(hosts, {}, tiers());
    event.hasNews([](const Spot& feast) { return prizes::isReady(boxes(feast)); });
    event.sendsOn([](const Spot& feast) { return prizes::unclaimed(boxes(feast)); });
}

}  // namespace server::recruit
