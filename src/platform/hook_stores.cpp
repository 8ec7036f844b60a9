#include "platform/hooks.h"
#include "platform/http_json.h"
#include "platform/receipts.h"
#include "platform/values.h"
#include "sornmvc/config.h"
#include "sornmvc/process.h"

namespace channels {

static constexpr std::string_view lastOrderKey = "WritePayOrderId", lastBuyerKey = "WritePayBuyer";

static Json numberOf(std::int64_t player) { return numberValue(static_cast<double>(player)); }

// ---- the purchase log. It is a request to the game's web host, and so it carries receipts.

namespace {
struct Entry {
    Json type, state, uid, orderId, money, receipt{}, result{};
};
}  // namespace

static void phppayLog(const Entry& entry) {
    const Json values[] = {textValue("logAppstoreReceipt"),
                           entry.state,
                           numberOf(process().clock.second()),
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
    return {numberValue(type), textValue(state), numberOf(moment.order.buyer), orderId,
            numberValue(moment.order.money)};
}

static Entry entryOf(int type, const char* state, const Json& receipt) {
    const auto member = [&](const char* name) { return receipt.find(name) ? *receipt.find(name) : Json(); };
    return {numberValue(type), textValue(state), member("uid"), member("orderId"), member("money"), member("recp")};
}

void logStartOfPurchase(const Moment& moment) {
    phppayLog(entryOf(1, "StartPay", moment, textValue(moment.order.id)));
    process().store.set(lastOrderKey, moment.order.id);
    process().store.set(lastBuyerKey, moment.order.buyer);
}

void logProgress(const Moment& moment) {
    const Json orderId = isSet(moment.field(3)) ? moment.field(3) : textValue(moment.order.id);
    phppayLog(
        {moment.field(1), moment.field(2), numberOf(moment.order.buyer), orderId, numberValue(moment.order.money)});
}

void logFirstReceipt() {
    if (const auto first = receipts().receiptGetFirst()) phppayLog(entryOf(11, "HasPayReceipt", *first));
}

// ---- the App Store

static void queue(const Json& receipt) {
    receipts().receiptAdd(receipt);
    receipts().dealReceipt(receipt);
}

void takeAppStoreAnswer(const Moment& moment) {
    const bool isOk = moment.isOk();
    const Json receipt = moment.field(2), orderId = moment.field(3);
    Entry entry = entryOf(isOk ? 9 : 10, isOk ? "PayBackOk" : "PayBackNo", moment, orderId);
    if (isOk) queue(recordValue({{"uid", entry.uid}, {"orderId", orderId}, {"money", entry.money}, {"recp", receipt}}));
    entry.receipt = isOk || isSet(receipt) ? receipt : textValue("0");
    entry.result = textValue(isOk ? "ok" : "noOk");
    if (moment.line->has("purchaseLog")) phppayLog(entry);
}

/// The id of an order tells who has paid for it, or the phone remembers. Else it can only be the one who is here.
static Json buyerOf(const std::string& orderId, std::int64_t present) {
    const Texts parts = cutAt(orderId, "-");
    if (parts.size() > 1) return textValue(parts[1]);
    const auto& store = process().store;
    const std::int64_t last = orderId == store.text(lastOrderKey) ? store.number(lastBuyerKey) : 0;
    return numberOf(last != 0 ? last : present);
}

void collectLateReceipts(const std::string& money, std::int64_t player) {
    const auto take = [money, player](const NativeAnswer& answer) {
        const Moment late{.answer = answer};
        const Json orderId = isSet(late.field(3)) ? late.field(3) : textValue(process().store.text(lastOrderKey));
        const Json receipt = recordValue({{"uid", buyerOf(textOf(orderId), player)},
                                          {"orderId", orderId},
                                          {"money", textValue(money)},
                                          {"recp", late.field(2)}});
        if (late.isOk()) queue(receipt);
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
    queue(recordValue({{"uid", numberOf(moment.order.buyer)},
                       {"originalJson", text(2)},
                       {"signature", text(3)},
                       {"developerPayload", text(4)},
                       {"sku", text(5)},
                       {"order", orderValue(moment.order)}}));
}

}  // namespace channels
