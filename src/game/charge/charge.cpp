#include "game/charge/charge.h"
#include <sstream>
#include "cs/order.h"
#include "game/charge/charge_view.h"
#include "platform/platform.h"
#include "sornmvc/latest.h"
#include "sornmvc/timers.h"

namespace game::charge {

static ChargeProxy& store() { return proxy<ChargeProxy>(); }

void ChargeProxy::loadChargeList(const std::vector<wire::Srshop>& packages) {
    enum Type : Id { gold = 1, monthCard, yearCard };
    generalList.clear();
    moonthObj = yearObj = std::nullopt;
    const auto offerOf = [](const wire::Srshop& package) { return std::pair(package.type, package.rmb); };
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
    adapter.isThirdPay = std::getline(fields, field, '-') ? field : "0";
    for (bool* hidden : {&adapter.isNotShowWeixinCharge, &adapter.isNotShowAlipayCharge, &adapter.isNotShowOtherCharge})
        if (std::getline(fields, field, '-') && field == "0") *hidden = true;
}

static void payOrder() {
    const auto& made = store().orderList;
    if (!made) return tip(lang("common.payFail"));
    takePayFlags(made->payflag);
    const wire::Srshop& package = store().pending;
    const ChannelAdapter::Order order{.id = toText(made->id) + "_" + toText(made->servid),
                                      .money = static_cast<double>(package.rmb),
                                      .diamond = static_cast<double>(package.diamond),
                                      .product = lang("charge.diamond", package.diamond),
                                      .chargeIndex = static_cast<int>(package.dc)};
    delayCall([order] { platform().pay(order); });  // once our waiting sign is down, so that the channel's stays up
}

static void askForOrder() {
    store().orderList.reset();
    newCS(cs::order::getOrderId{.platform = platform().platformType}).then(payOrder).send();
}

static void tellOfCards() {
    constexpr Id monthTier = 2, yearTier = 6;
    if (store().pending.dc == monthTier) store().monthHd();
    if (store().pending.dc == yearTier) store().yearHd();
    cs::Request::again();  // many events count what he has paid
}

static void reportUntilPaid() {
    constexpr int notPaidYet = 2, pause = 1000;
    const auto again = [] { delayCall([] { askWhileConnected(orderBack); }, pause); };
    if (!newCS(cs::order::orderBack{}).then(tellOfCards).on(notPaidYet, again).poll()) again();
}

void init(Package& package) {
    package.view<ChargeView>(chargeView);
    package.command(buyDiamond, [](Id rmb, Id diamond, Id dc) {
        wire::Srshop& pending = store().pending;
        pending.rmb = rmb;
        pending.diamond = diamond;
        pending.dc = dc;
        platform().buyItem();
    });
    package.command(getOrder, askForOrder);
    package.command(orderBack, reportUntilPaid);
    package.command(orderBack2, [] { newCS(cs::order::orderBack{}).then(tellOfCards).poll(); });
    package.bind(sc::order().rorder, [](const auto& order) { store().orderList = order; });
    package.bind(sc::order().rshop, [](const auto& packages) {
        store().loadChargeList(packages);
        store().upChargeList();
    });
}

}  // namespace game::charge
