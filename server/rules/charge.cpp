#include "server/rules/charge.h"
#include "server/kit.h"

namespace server::charge {

/// Those whose payment may still come.
static Spot openOrders(Player& player) {
    const Spot orders = player.notes("charge.open");
    orders.removeIf([&](const Spot& order) { return order["until"] < player.now(); });
    return orders;
}

static void makeOrder(Player& player) {
    const Spot count = player.notes("charge.orders");
    count += 1;
    openOrders(player).append({{"id", Id(count)}, {"until", player.now() + hour}});
    player["order.rorder"].tell({{"id", Id(count)}, {"servid", player.isVeteran() ? 2 : 3}, {"payflag", ""}});
}

static List packagesOf(const Player& player) {
    return player.data("server/replies/charge.json newcomer")["order"]["rshop"].rows();
}

/// Since he was last here the packages may have changed. What he has had doubled stays so.
static void restock(Player& player) {
    const Spot packages = player["order.rshop"];
    List offers = packagesOf(player);
    for (Value& offer : offers)
        if (const Spot known = packages.find("dc", offer.whole("dc")))
            offer = offer.with({{"beishu", known["beishu"]}});
    packages = offers;
}

static void raiseLevel(Player& player) {
    const Spot user = player.user();
    for (const Spot& step : player["order.vipexp"].rows())
        if (step["recharge"] <= user["cashbuy"] && step["level"] > user["vip"]) user["vip"] = step["level"];
}

/// A bill names only its price, so no two packages have the same. Each is doubled once.
static void credit(Player& player, Id price) {
    constexpr Id ordinary = 1, monthsCard = 1, itsEarlierPrice = 25;
    const Spot packages = player["order.rshop"], package = packages.find("rmb", price);
    const Id paidFor = price * goldForAYuan;
    player.give({{gold, package ? Id(package["diamond"]) * Id(package["beishu"]) : paidFor}});
    player.user()["cashbuy"] += paidFor;
    raiseLevel(player);
    player.did(recharged, paidFor);
    if (price == itsEarlierPrice) player.did(cardBought, monthsCard);  // paid before an update
    if (!package) return;
    if (Id(package["type"]) != ordinary) player.did(cardBought, Id(package["type"]) - ordinary);
    package["beishu"] = 1;
    packages.send();
}

/// Of "UID:PRICE:ORDER", where a channel may have lengthened the order behind our number.
static Id orderOf(const std::string& bill) {
    Id number = 0;
    const std::string order = bill.substr(bill.rfind(':') + 1);
    fromText(order.substr(0, order.find('_')), number);
    return number;
}

/// The bills are those that a channel has reported as paid, see server/channels.cpp. False when there is none.
static bool creditBills(Player& player) {
    bool isAnyNew = false;
    for (const Spot& bill : player.notes("charge.bills").rows()) {
        if (bill["isCredited"]) continue;
        bill["isCredited"] = 1;
        isAnyNew = true;
        openOrders(player).row(orderOf(bill["bill"].text())).remove();
        credit(player, bill["price"]);
    }
    return isAnyNew;
}

/// The question names no order, so each credit is a yes.
static void orderBack(Player& player) {
    constexpr Id notPaidYet = 2;
    if (!creditBills(player) && openOrders(player).size() > 0) player.state = notPaidYet;
}

void init(Rules& rules) {
    rules.on("order.getOrderId", makeOrder);
    rules.on("order.orderBack", orderBack);
    rules.hear("anew.466", [](Player& player, Id) {  // the National Day doubles each once more
        player["order.rshop"] = packagesOf(player);
    });
    rules.onLogin([](Player& player) {
        restock(player);
        creditBills(player);
    });
}

}  // namespace server::charge
