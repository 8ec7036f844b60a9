#include "server/rules/activity.h"
#include "server/rules/prizes.h"

namespace server::recruit {

static void score(Player& player, Id more) {
    const Spot event = player["zmhuodong"], points = event["zhaomu.cons"] += more;
    const Ranking ranking = player.ranking(points, 1500);
    event["zmlist"] = ranking.rows;
    event["myZmRid"] = ranking.mine;
    prizes::unlock(event["zhaomu.cfg.baoxiang"], "jifen", points);
}

static Spot boxes(Player& player) { return player["zmhuodong.zhaomu.cfg.baoxiang"]; }
static bool hasNews(Player& player) { return prizes::isReady(boxes(player)); }

/// Only the first place has a medal here, so the next two share a tier.
static List tiers() {
    List tiers = activity::rankTiers();
    tiers[1] = tiers[1].with({{"rand", {{"rs", 2}, {"re", 3}}}});
    tiers.erase(tiers.begin() + 2);
    return tiers;
}

static void fill(Player& player) {
    player["zmhuodong.zhaomu.cfg"] = {{"set", {{"price", 50}, {"tenPrice", 450}, {"hero", 8}}},
                                      {"drop", {{"may", prizes::pool(8)}, {"must", prizes::pool(2, "id", 8)}}},
                                      {"rank", tiers()},
                                      {"baoxiang", activity::steps({50, 100, 200, 500, 1000, 2000}, "jifen")}};
    score(player, 120);
}

static void toast(Player& player) {
    const Spot cfg = player["zmhuodong.zhaomu.cfg"];
    player.pay(gold, cfg[prizes::times(player) == 1 ? "set.price" : "set.tenPrice"]);
    List won;
    for (const Id place : prizes::draw(player, cfg["drop.may"]))
        won.push_back(cfg["drop.may"].at(place - 1).value().with({{"id", std::ssize(won) + 1}}));
    player["zmhuodong.win"].tell(won);
    score(player, 10 * prizes::times(player));
}

void init(Rules& rules) {
    prizes::opens(rules, {{337, 31, "招募令"}, "zmhuodong", "zhaomu.cfg.info", fill, {}, hasNews});
    rules.on("huodong.hd337Zhao", prizes::whileOpen(337, toast));
    rules.on("huodong.hd337Get", [](Player& player) { prizes::claim(player, boxes(player)); });
}

}  // namespace server::recruit
