#include "server/kit.h"

namespace server::shop {

static void stock(Player& player) {
    player["shop.list"] = player.data("shop.singles");
    player["shop.giftlist.list"] = player.data("shop.gifts");
}

static void open(Player& player) {
    player["shop.list"].send();
    player["shop.giftlist.cft.cd.next"] = player.today() + 3 * day;
    player["shop.giftlist"].send();
}

static void buy(Player& player, const char* list, const char* things) {
    const Spot offer = player[list].row(player.arg("id"));
    if (!offer) refuse("没有这件商品");
    if (player.user()["vip"] < offer["vip"]) refuse("VIP等级不足");
    if (offer["islimit"] && offer["limit"] <= 0) refuse("今日已经售罄");
    if (offer["islimit"]) offer["limit"] -= 1;
    player.pay(gold, offer["need"]);
    player.grant(offer[things]);
}

void init(Rules& rules) {
    rules.newcomer(stock);
    rules.onNewDay(stock);
    rules.holdBack("shop");
    rules.on("shop.shoplist", open);
    rules.on("shop.shopLimit", [](Player& player) { buy(player, "shop.list", "item"); });
    rules.on("shop.shopGift", [](Player& player) { buy(player, "shop.giftlist.list", "items"); });
}

}  // namespace server::shop
