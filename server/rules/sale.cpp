#include "server/rules/activity.h"
#include "server/rules/charge.h"
#include "server/rules/prizes.h"

namespace server::sale {

static void stockShelves(Player& player) {
    const Spot sale = player["doubleEleven"];
    sale["list.items"] = List{};
    sale["giftlist.list"] = List{};
    for (const Value& row : prizes::pool(8)) {
        const Id id = row.whole("id");
        sale["list.items"].append({{"id", id},
                                   {"item", row["items"]},
                                   {"need", 18 * id},
                                   {"limit", 5},
                                   {"islimit", id % 2},
                                   {"vip", id / 3 * 5}});
    }
    constexpr const char* names[] = {"尝鲜礼包", "满载礼包", "阔气礼包", "镇店礼包"};
    for (const Value& pack : activity::steps({68, 188, 388, 888})) {
        const Id place = pack.whole("id") - 1;
        sale["giftlist.list"].append(
            pack.with({{"name", names[place]}, {"limit", 3}, {"islimit", 1}, {"vip", 3 * place}}));
    }
}

static void fill(Player& player) {
    const Spot sale = player["doubleEleven"], entry = player.activity(285);
    sale["cfg"] = {
        {"sTime", entry["sTime"]}, {"eTime", entry["eTime"]}, {"rwd", activity::steps({60, 300, 980, 1980}, "money")}};
    sale["leiji.total"] = 360;
    stockShelves(player);
}

static bool hasNews(Player& player) {
    return prizes::isRechargeDue(player["doubleEleven.cfg.rwd"], player["doubleEleven.leiji"]);
}

static void buy(Player& player, const char* shelf, const char* goods) {
    const Spot row = player["doubleEleven"][shelf].row(player.arg("id"));
    if (!row) refuse("没有这件东西");
    if (Id(row["vip"]) > Id(player.user()["vip"])) refuse("VIP等级不足");
    if (row["islimit"] && !row["limit"]) refuse("已经卖完了");
    if (row["islimit"]) row["limit"] -= 1;
    player.pay(gold, row["need"]);
    player.grant(row[goods]);
}

void init(Rules& rules) {
    prizes::opens(rules, {{285, 10, "特卖会"}, "doubleEleven", "cfg.info", fill, stockShelves, hasNews});
    rules.on("huodong.hd285buy", prizes::whileOpen(285, [](Player& player) { buy(player, "list.items", "item"); }));
    rules.on("huodong.hd285buyGift",
             prizes::whileOpen(285, [](Player& player) { buy(player, "giftlist.list", "items"); }));
    rules.on("huodong.hd285getRwd", [](Player& player) {
        const Spot sale = player["doubleEleven"];
        if (player.arg("id") <= sale["leiji.rwd"]) return sale["leiji"].send();
        activity::claimStep(player, sale["cfg.rwd"], sale["leiji.rwd"], sale["leiji.total"], "money");
    });
    rules.hear(charge::recharged, [](Player& player, Id paid) {
        if (player["doubleEleven.cfg.rwd"]) player["doubleEleven.leiji.total"] += paid;
    });
}

}  // namespace server::sale
