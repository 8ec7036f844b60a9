#include <algorithm>
#include <set>
#include <span>
#include "engine/codec.h"
#include "platform/hooks.h"
#include "platform/http_json.h"
#include "platform/platform.h"
#include "platform/receipts.h"
#include "platform/server_info.h"
#include "platform/values.h"
#include "sornmvc/config.h"
#include "sornmvc/process.h"

namespace channels {

static constexpr std::string_view lastOrderKey = "WritePayOrderId", unansweredKey = "WritePayOpen";
using Order = ChannelAdapter::Order;

// ---- orders that the App Store has not answered. What is paid for one of them may come at any later login.

namespace {
struct BegunNow : Proxy {
    std::set<std::string> orders{};  // of this session; the store answers them itself
};
}  // namespace

static std::vector<Order> unanswered() {
    std::vector<Order> orders;
    const Json kept = Json::parse(process().store.text(unansweredKey)).value_or(Json());
    for (const Json& order : kept.list()) orders.push_back(orderOf(order));
    return orders;
}

static void keepUnanswered(std::span<const Order> orders) {
    constexpr std::size_t most = 50;  // the latest
    std::vector<cs::Value> list;
    for (const Order& order : orders.last(std::min(most, orders.size())))
        list.push_back(asItCame(recordValue({{"uid", numberValue(order.buyer)}, {"order", orderValue(order)}})));
    process().store.set(unansweredKey, cs::Value(list).json);
    process().store.writeNow();  // the store's own window comes, and the system may end the game behind it
}

static void noteQuestion(const Order& order) {
    auto orders = unanswered();
    orders.push_back(order);
    keepUnanswered(orders);
    proxy<BegunNow>().orders.insert(order.id);
}

static void noteAnswer(const std::string& id) {
    auto orders = unanswered();
    if (std::erase_if(orders, [&id](const Order& order) { return order.id == id; }) > 0) keepUnanswered(orders);
}

/// A receipt is a property list, within base64 and with another in it, or a signed document whose texts tell their
/// size.
static bool names(const std::string& receipt, const std::string& product, int wraps = 2) {
    const std::string inList = '"' + product + '"', measured = {'\x0c', static_cast<char>(product.size())};
    if (receipt.find(inList) != receipt.npos || receipt.find(measured + product) != receipt.npos) return true;
    return wraps > 0 && std::ranges::any_of(cutAt(receipt, "\""), [&](const std::string& piece) {
               const auto inner = engine::fromBase64(piece);
               return inner && !inner->empty() && names(*inner, product, wraps - 1);
           });
}

/// The number of a late purchase is that of our order, or tells its buyer behind a hyphen, or is the store's own. Then
/// the product decides, and of several orders the last that was begun before this player came: the store answers those
/// since then by themselves. Where the phone knows of none, only he can have paid.
static Order orderOfLate(const std::string& number, const std::string& receipt, std::int64_t present) {
    for (const Json& known : receipts().receiptRead())  // the store may hand it out at each login
        if (!receipt.empty() && textIn(known, "recp") == receipt) return orderOf(known);
    const auto isNamed = [&receipt](const std::string& product) { return names(receipt, product); };
    const bool isReadable = std::ranges::any_of(platform().settings.cfgPriceAppstore, isNamed);
    const Texts parts = cutAt(number, "-");
    std::int64_t payer = 0;
    if (parts.size() > 1) fromText(parts[1], payer);
    const auto fit = [&](const Order& order) {
        if (order.id == number) return 3;
        const bool isHis = payer == 0 || order.buyer == payer;
        if (!isHis || (isReadable && !isNamed(storeProduct(order.chargeIndex).value_or("")))) return 0;
        return proxy<BegunNow>().orders.contains(order.id) ? 1 : 2;
    };
    const auto orders = unanswered();
    const auto best = std::max_element(orders.rbegin(), orders.rend(),
                                       [&](const Order& one, const Order& other) { return fit(one) < fit(other); });
    if (best != orders.rend() && fit(*best) > 0) return *best;
    return {.id = number, .buyer = payer != 0 ? payer : present};
}

// ---- the purchase log. It is a request to the game's web host, and so it carries receipts.

namespace {
struct Entry {
    Json type, state, uid, orderId, money, receipt{}, result{};
};
}  // namespace

static void phppayLog(const Entry& entry) {
    const Json values[] = {textValue("logAppstoreReceipt"),
                           entry.state,
                           numberValue(process().clock.second()),
                           entry.uid,
                           entry.orderId,
                           entry.money,
                           entry.receipt,
                           entry.result};
    std::string body = "type=" + textOf(entry.type);
    for (int number = 0; const Json& value : values) {
        const bool isMissing = !isSet(value) || (value.kind == Json::Kind::flag && value.number == 0);
        body += "&cs" + toText(++number) + "=" + (isMissing ? "无参" : textOf(value));
    }
    httpPostJson(
        config().phpUrl + "api/appstore_log.php?", body, [](const auto&) {}, [] {});
}

static Entry entryOf(int type, const char* state, const Moment& moment, const Json& orderId) {
    return {numberValue(type), textValue(state), numberValue(moment.order.buyer), orderId,
            numberValue(moment.order.money)};
}

static Entry entryOf(int type, const char* state, const Json& receipt) {
    const auto member = [&](const char* name) { return receipt.find(name) ? *receipt.find(name) : Json(); };
    return {numberValue(type), textValue(state), member("uid"), member("orderId"), member("money"), member("recp")};
}

void logStartOfPurchase(const Moment& moment) {
    phppayLog(entryOf(1, "StartPay", moment, textValue(moment.order.id)));
    process().store.set(lastOrderKey, moment.order.id);
    noteQuestion(moment.order);
}

void logProgress(const Moment& moment) {
    const Json orderId = isSet(moment.field(3)) ? moment.field(3) : textValue(moment.order.id);
    phppayLog(
        {moment.field(1), moment.field(2), numberValue(moment.order.buyer), orderId, numberValue(moment.order.money)});
}

void logFirstReceipt() {
    if (const auto first = receipts().receiptGetFirst()) phppayLog(entryOf(11, "HasPayReceipt", *first));
}

// ---- the App Store

/// Of an order that the phone doesn't know there is only the buyer.
static Json appStoreReceipt(const Order& order, const Json& number, const Json& money, const Json& receipt) {
    return recordValue({{"uid", numberValue(order.buyer)},
                        {"orderId", number},
                        {"money", money},
                        {"recp", receipt},
                        {"order", order.money > 0 ? orderValue(order) : Json()}});
}

static void queue(const Json& receipt) {
    receipts().receiptAdd(receipt);
    channel().notePaid(orderOf(receipt));
    receipts().dealReceipt(receipt);
}

void takeAppStoreAnswer(const Moment& moment) {
    const bool isOk = moment.isOk();
    const Json receipt = moment.field(2), orderId = moment.field(3);
    Entry entry = entryOf(isOk ? 9 : 10, isOk ? "PayBackOk" : "PayBackNo", moment, orderId);
    if (isOk) queue(appStoreReceipt(moment.order, orderId, entry.money, receipt));
    noteAnswer(moment.order.id);
    entry.receipt = isOk || isSet(receipt) ? receipt : textValue("0");
    entry.result = textValue(isOk ? "ok" : "noOk");
    if (moment.line->has("purchaseLog")) phppayLog(entry);
}

void collectLateReceipts(const std::string& money) {
    std::int64_t present = 0;
    fromText(serverinfo().uid, present);  // his record has no number before he has a character
    const auto take = [money, present](const NativeAnswer& answer) {
        const Moment late{.answer = answer};
        const Order order = orderOfLate(textOf(late.field(3)), textOf(late.field(2)), present);
        const std::string known = order.id.empty() ? process().store.text(lastOrderKey) : order.id;
        const Json orderId = isSet(late.field(3)) ? late.field(3) : textValue(known);
        const Json receipt = appStoreReceipt(order, orderId, textValue(money), late.field(2));
        if (late.isOk()) {
            queue(receipt);
            noteAnswer(order.id);
        }
        Entry entry = entryOf(12, "PayBack2", receipt);
        entry.result = flagValue(late.isOk());
        phppayLog(entry);
    };
    callController("gameLogin", {{asEvents(take), "callback"}});
}

// ---- the Play Store. Its success is reported when the server accepts the receipt.

void takePlayStoreAnswer(const Moment& moment) {
    if (!moment.isOk()) return;
    const auto text = [&](std::size_t number) { return textValue(textOf(moment.field(number))); };
    queue(recordValue({{"uid", numberValue(moment.order.buyer)},
                       {"originalJson", text(2)},
                       {"signature", text(3)},
                       {"developerPayload", text(4)},
                       {"sku", text(5)},
                       {"order", orderValue(moment.order)}}));
}

}  // namespace channels
