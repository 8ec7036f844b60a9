/*
 * Sells offers for gold from two lists in the player's data, single goods and packs. `stock` lays
 * out both afresh for a newcomer and on each new day, which also renews the limits that `sell`
 * counts down.
 */
#include "server/rules/shop.h"

namespace server::shop {

static void stock(Player& player) {
    player["shop.list"] = player.data("shop.singles");
    player["shop.giftlist.list"] = player.data("shop.gifts");
}

static void open(Player& player) {
    player["shop.list"].send();
    constexpr Id season = 3;  // days that the packs are on offer
    // The next day whose number is a multiple of 3: on day 10 that is day 12, and on day 12 it is
    // day 15, so it always lies ahead.
    player["shop.giftlist.cft.cd.next"] = player.today() + (season - player.today() / day % season) * day;
    player["shop.giftlist"].send();
}

void sell(Player& player, const Spot& offers, const char* goods) {
    const Spot offer = offers.row(player.arg("id"));
    if (!offer) refuse("没有这件商品");
    if (player.user()["vip"] < offer["vip"]) refuse("VIP等级不足");
    if (offer["islimit"] && offer["limit"] <= 0) refuse("今日已经售罄");
    if (offer["islimit"]) offer["limit"] -= 1;
    player.pay(gold, offer["need"]);
    player.grant(offer[goods]);
}

void init(Rules& rules) {
    rules.newcomer(stock);
    rules.onNewDay(stock);
    rules.holdBack("shop");
    rules.on("shop.shoplist", open);
    rules.on("shop.shopLimit", [](Player& player) { sell(player, player["shop.list"], "item"); });
    rules.on("shop.shopGift", [](Player& player) { sell(player, player["shop.giftlist.list"], "items"); });
}

}  // namespace server::shop
