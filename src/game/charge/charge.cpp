/*
 * Sorts the packages on sale and takes a purchase from the tap to the credited payment. A tap goes
 * to the platform, the server then makes an order, and payOrder completes it from the reply and
 * hands it back to the platform to be paid. After that the server is asked about once a second
 * until the payment is known. The proxy holds what these steps share: the last order made, the two
 * alarms that hold back repeats, and the last credit told of.
 */
#include "game/charge/charge.h"
#include <sstream>
#include <tuple>
#include "cs/order.h"
#include "game/charge/charge_view.h"
#include "platform/platform.h"
#include "sc/player.h"
#include "sc/welfare.h"
#include "sornmvc/find.h"
#include "sornmvc/latest.h"
#include "sornmvc/timers.h"

namespace game::charge {

static ChargeProxy& store() { return proxy<ChargeProxy>(); }

void ChargeProxy::loadChargeList(const std::vector<wire::Srshop>& packages) {
    // These count the types of packages and are not the tiers that an order carries further down.
    // A package of another type is left out, and of several cards of one type the last one stays.
    enum Type : Id { gold = 1, monthCard, yearCard };
    generalList.clear();
    moonthObj = yearObj = std::nullopt;
    // Type, price and dc together are the key of an offer. Packages that differ in other fields
    // alone, such as beishu, count as the same one.
    const auto offerOf = [](const wire::Srshop& package) { return std::tuple(package.type, package.rmb, package.dc); };
    for (const auto& package : latest(packages, offerOf)) {
        if (package.type == gold) generalList.push_back(package);
        if (package.type == monthCard) moonthObj = package;
        if (package.type == yearCard) yearObj = package;
    }
}

/// "1-0-1-1": whether the player chooses how he pays, then which methods he may. One that was hidden stays so.
static void takePayFlags(const std::string& flags) {
    ChannelAdapter& adapter = channel();
    std::istringstream fields(flags);
    std::string field;
    // With "1-0-1-1" isThirdPay becomes "1", Weixin is hidden and the other two stay as they were.
    // An empty text gives "0" and hides nothing, since a missing field is not read as "0".
    adapter.isThirdPay = std::getline(fields, field, '-') ? field : "0";
    for (bool* hidden : {&adapter.isNotShowWeixinCharge, &adapter.isNotShowAlipayCharge, &adapter.isNotShowOtherCharge})
        if (std::getline(fields, field, '-') && field == "0") *hidden = true;
}

using Order = ChannelAdapter::Order;

static void payOrder(Order order) {
    // Empty here means that the reply has brought no order, because askForOrder drops the earlier
    // one first.
    const auto& made = store().orderList;
    if (!made) return tip(lang("common.payFail"));
    takePayFlags(made->payflag);
    // Order 501 on server 3 becomes "501_3".
    order.id = toText(made->id) + "_" + toText(made->servid);
    delayCall([order] {  // once the whole reply is through
        // While this runs, buyDiamond ignores taps, so that a second package cannot be ordered
        // before the first has been handed on.
        store().justOrdered = session().timers.after(1, [] {});
        platform().pay(order);
    });
}

// The old order is reset before the reply is taken in. Without that, a reply that makes no order
// would let payOrder pay the earlier one again.
static void askForOrder(const Order& wish) {
    newCS(cs::order::getOrderId{.platform = platform().platformType})
        .before([] { store().orderList.reset(); })
        .then([wish] { payOrder(wish); })
        .send();
}

// These are values of chargeIndex. The year card is 6 here, but type 3 among the packages and id 2
// among the cards owned.
constexpr Id monthTier = 2, yearTier = 6;

// False for gold, where card is 0. A year order looks up card 2 and lacks it when there is no
// entry or its type is 0.
static bool lacksItsCard(const Order& order) {
    const Id card = order.chargeIndex == monthTier ? 1 : order.chargeIndex == yearTier ? 2 : 0;
    const auto* owned = findById(sc::fuli().mooncard, card);
    return card != 0 && (!owned || owned->type == 0);
}

/// Once for each credit, however often the server is asked. It may be that of an earlier order.
static void tellOfPayment(const Order& order) {
    // Stands before the check for a repeat, so that a later call with the same credit can still
    // settle an order whose card was missing at first.
    if (!lacksItsCard(order)) channel().settle(order);
    // The total bought belongs to the key: "501_3" with 60 is told once however often it comes,
    // but with 120 it is news again.
    const std::pair credit(order.id, sc::user().user.cashbuy);
    if (std::exchange(store().told, credit) == credit) return;
    if (order.chargeIndex == monthTier) store().monthHd();
    if (order.chargeIndex == yearTier) store().yearHd();
    cs::Request::again();  // many events count what he has paid
}

/// However many orders wait, one question a second tells of all.
static void askUntilPaid(const Order& order, int times) {
    // The first is the server's answer for an order that is still open, the second is in
    // milliseconds.
    constexpr int notPaidYet = 2, pause = 1000;
    // Counts down one turn and gives up silently after the last. With 120 turns that is about two
    // minutes.
    const auto again = [=] {
        if (times > 1) delayCall([=] { askUntilPaid(order, times - 1); }, pause);
    };
    engine::Alarm& justAsked = store().justAsked;
    const auto tell = [order] { tellOfPayment(order); };
    // The alarm is looked at first, so that no question goes out while it runs. The order uses up
    // a turn all the same, as it does when poll() returns false.
    if (justAsked.running() || !newCS(cs::order::orderBack{}).then(tell).on(notPaidYet, again).poll()) return again();
    justAsked = session().timers.after(pause / 1000.0, [] {});
}

void init(Package& package) {
    package.view<ChargeView>(chargeView);
    package.command(buyDiamond, [](Id rmb, Id diamond, Id dc) {
        if (store().justOrdered.running()) return;  // another finger, on another package
        platform().buyItem({.money = static_cast<double>(rmb),
                            .diamond = static_cast<double>(diamond),
                            .product = lang("charge.diamond", diamond),
                            .chargeIndex = dc,
                            .buyer = sc::user().user.uid});
    });
    package.command(getOrder, askForOrder);
    package.command(orderBack, [](const Order& order) {
        constexpr int twoMinutes = 120;  // then the channel's adapter asks each minute
        askUntilPaid(order, twoMinutes);
    });
    package.command(orderBack2, [](const Order& order) {
        // The total is noted when the command comes and compared when the answer does. Without an
        // order id, 60 before and 60 after says nothing, while 60 and then 120 is told of.
        const auto tell = [order, before = sc::user().user.cashbuy] {
            const bool isNews = !order.id.empty() || sc::user().user.cashbuy != before;
            if (isNews) tellOfPayment(order);
        };
        newCS(cs::order::orderBack{}).then(tell).poll();
    });
    package.bind(sc::order().rorder, [](const auto& order) { store().orderList = order; });
    package.bind(sc::order().rshop, [](const auto& packages) { store().loadChargeList(packages); });
}

}  // namespace game::charge
