#include "server/rules/charge.h"
#include "server/kit.h"

namespace server::charge {

static void makeOrder(Player& player) {
    const Spot count = player.notes("charge.orders");
    count += 1;
    player.notes("charge.isOpen") = 1;
    player["order.rorder"].tell({{"id", Id(count)}, {"servid", player.isVeteran() ? 2 : 3}, {"payflag", ""}});
}

static void raiseLevel(Player& player) {
    const Spot user = player.user();
    for (const Spot& step : player["order.vipexp"].rows())
        if (step["recharge"] <= user["cashbuy"] && step["level"] > user["vip"]) user["vip"] = step["level"];
}

/// A bill names only its price, so no two packages have the same. Each is doubled once.
static void credit(Player& player, Id price) {
    constexpr Id ordinary = 1;
    const Spot packages = player["order.rshop"], package = packages.find("rmb", price);
    const Id paidFor = price * goldForAYuan;
    player.give({{gold, package ? Id(package["diamond"]) * Id(package["beishu"]) : paidFor}});
    player.user()["cashbuy"] += paidFor;
    raiseLevel(player);
    player.did(recharged, paidFor);
    if (!package) return;
    if (Id(package["type"]) != ordinary) player.did(cardBought, Id(package["type"]) - ordinary);
    package["beishu"] = 1;
    packages.send();
}

/// The bills are those that a channel has reported as paid, see server/channels.cpp.
static void creditBills(Player& player) {
    for (const Spot& bill : player.notes("charge.bills").rows()) {
        if (bill["isCredited"]) continue;
        bill["isCredited"] = 1;
        player.notes("charge.isOpen") = 0;
        credit(player, bill["price"]);
    }
}

static void orderBack(Player& player) {
    constexpr Id notPaidYet = 2;
    creditBills(player);
    if (player.notes("charge.isOpen")) player.state = notPaidYet;
}

void init(Rules& rules) {
    rules.on("order.getOrderId", makeOrder);
    rules.on("order.orderBack", orderBack);
    rules.onLogin(creditBills);
}

}  // namespace server::charge
