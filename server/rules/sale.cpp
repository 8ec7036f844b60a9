/*
 * Runs a timed sale with two shelves of goods and with prizes for the gold bought meanwhile. fill
 * lays out the player's section, and the handlers set up in init all work on that section:
 * purchases go by the rows on the shelves, while recharges raise a running total that is held
 * against the tiers in the configuration. A new day restocks the shelves but leaves the total and
 * the tiers alone.
 */
#include "server/rules/activity.h"
#include "server/rules/charge.h"
#include "server/rules/shop.h"

namespace server::sale {

constexpr Id event = 285;

static void stockShelves(Player&, const Spot& sale) {
    // Emptied first because this runs again on a new day; otherwise the rows would pile up under
    // repeated ids.
    sale["list.items"] = List{};
    sale["giftlist.list"] = List{};
    struct Offer {
        Item good;
        Id price;
    };
    constexpr Offer cheaperThanInTheShop[] = {{{73}, 18},     {{77, 2}, 30},  {{72}, 36},  {{93, 10}, 54},
                                              {{121, 5}, 72}, {{71, 2}, 138}, {{61}, 148}, {{125}, 158}};
    for (Id id = 1; const auto& [good, price] : cheaperThanInTheShop) {
        // Odd ids get islimit 1. Whole-number division makes the steps of vip: 0 for ids 1 and 2,
        // 5 for 3 to 5, 10 for 6 to 8.
        sale["list.items"].append({{"id", id},
                                   {"item", valueOf(good)},
                                   {"need", price},
                                   {"limit", 5},
                                   {"islimit", id % 2},
                                   {"vip", id / 3 * 5}});
        ++id;
    }
    constexpr const char* names[] = {"尝鲜礼包", "满载礼包", "阔气礼包", "镇店礼包"};
    // The id less one picks the name, so names needs an entry for each step. The fourth pack gets
    // vip 9.
    for (const Value& pack : activity::steps({68, 188, 388, 888})) {
        const Id place = pack.whole("id") - 1;
        sale["giftlist.list"].append(
            pack.with({{"name", names[place]}, {"limit", 3}, {"islimit", 1}, {"vip", 3 * place}}));
    }
}

static void fill(Player& player, const Spot& sale) {
    const Spot entry = player.activity(event);
    sale["cfg"] = {
        {"sTime", entry["sTime"]}, {"eTime", entry["eTime"]}, {"rwd", activity::steps({60, 300, 980, 1980}, "money")}};
    // Turned from yuan into gold, the unit in which the tiers are compared and later purchases are
    // added.
    sale["leiji.total"] = activity::lead(player, event, charge::yuanSoFar * charge::goldForAYuan);
    stockShelves(player, sale);
}

void init(Rules& rules) {
    const activity::Event bazaar(rules, {event, 10, "特卖会"}, "doubleEleven", fill);
    bazaar.tellsAll("cfg.info");
    bazaar.onPlay("buy", [](Player& player, const Spot& sale) { shop::sell(player, sale["list.items"], "item"); });
    bazaar.onPlay("buyGift",
                  [](Player& player, const Spot& sale) { shop::sell(player, sale["giftlist.list"], "items"); });
    bazaar.on("getRwd", [](Player& player, const Spot& sale) {
        activity::claimRecharge(player, sale["cfg.rwd"], sale["leiji"]);
    });
    bazaar.onNewDay(stockShelves);
    bazaar.hear(charge::recharged, [](const Spot& sale, Id bought) { sale["leiji.total"] += bought; });
    bazaar.sendsOn([](const Spot& sale) { return activity::unclaimedRecharge(sale["cfg.rwd"], sale["leiji"]); });
    bazaar.hasNews([](const Spot& sale) { return activity::isRechargeDue(sale["cfg.rwd"], sale["leiji"]); });
}

}  // namespace server::sale
