#include "server/kit.h"

namespace server::charge {

/// The bills are those that a channel has reported as paid, see server/channels.cpp.
static void creditBills(Player& player) {
    constexpr Id goldForAYuan = 10;
    for (const Spot& bill : player.notes("charge.bills").rows()) {
        if (bill["isCredited"]) continue;
        bill["isCredited"] = 1;
        player.grant(gold, Id(bill["price"]) * goldForAYuan);
    }
}

void init(Rules& rules) { rules.on("order.orderBack", creditBills); }

}  // namespace server::charge
