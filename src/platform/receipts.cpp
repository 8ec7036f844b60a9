/*
 * Keeps paid receipts until the server accepts them. The queue at any moment is what the file
 * holds, minus the keys in accepted_, plus added_; a change goes to these two first, and
 * receiptWrite folds them into the file. Dealing is a chain: dealAll opens a round, dealNext picks
 * a receipt, claim sends it, and the answer leads back to dealNext until none is left to try. A
 * receipt is known by keyOf, the purchase data itself, so copies of it count as one.
 */
#include "platform/receipts.h"
#include <algorithm>
#include "engine/codec.h"
#include "platform/payment.h"
#include "platform/platform.h"
#include "platform/server_info.h"
#include "platform/values.h"
#include "sornmvc/config.h"
#include "sornmvc/process.h"
#include "sornmvc/timers.h"

ReceiptQueue& receipts() { return lasting<ReceiptQueue>(); }

static bool isOfPlayStore(const Json& receipt) { return receipt.find("originalJson") != nullptr; }
static std::string keyOf(const Json& receipt) {
    return textIn(receipt, isOfPlayStore(receipt) ? "originalJson" : "recp");
}

// ---- the file

/// It is JSON, which can't hold a text in another encoding. That stands there in letters.
static constexpr std::string_view inLetters = "base64:";

// Only texts that toUtf8 would alter are changed; fromFile takes the prefix as the sign to turn
// them back.
static Json forFile(Json receipt) {
    for (Json& item : receipt.items)
        if (engine::toUtf8(item.text) != item.text) item.text = std::string(inLetters) + engine::toBase64(item.text);
    return receipt;
}

static Json fromFile(Json receipt) {
    for (Json& item : receipt.items)
        if (item.text.starts_with(inLetters))
            item.text = engine::fromBase64(item.text.substr(inLetters.size())).value_or(item.text);
    return receipt;
}

/// None when the text is no queue.
static std::optional<std::vector<Json>> queueIn(const std::string& text) {
    // An object without recps is an empty queue, not none. The difference counts in receiptWrite,
    // which puts a file with none aside but writes over an empty one.
    const bool isJsonFormat = text.starts_with('{') && text.ends_with('}');
    const auto content = isJsonFormat ? Json::parse(text) : std::nullopt;
    if (!content) return std::nullopt;
    std::vector<Json> queue;
    if (const Json* list = content->find("recps"))
        for (const Json& receipt : list->list()) queue.push_back(fromFile(receipt));
    return queue;
}

// As the last member, writer_ is destroyed first, so at its last try the lists that receiptWrite
// needs still exist.
ReceiptQueue::ReceiptQueue() : writer_(process().clock, [this] { return receiptWrite(); }) {}

std::vector<Json> ReceiptQueue::receiptRead() const {
    return asOfNow(queueIn(process().files.load(file).value_or("")));
}

std::vector<Json> ReceiptQueue::asOfNow(const std::optional<std::vector<Json>>& inFile) const {
    auto queue = inFile.value_or(std::vector<Json>());
    // Only the file's part is filtered, before added_ is joined on. With A and B in the file, A
    // accepted and C added, this gives B, C.
    std::erase_if(queue, [this](const Json& receipt) { return accepted_.contains(keyOf(receipt)); });
    queue.insert(queue.end(), added_.begin(), added_.end());
    return queue;
}

// False leaves added_ and accepted_ as they are, so the next try merges the same changes into
// whatever the file then holds.
bool ReceiptQueue::receiptWrite() {
    constexpr int patience = 6;                           // tries, one every five seconds
    const engine::Turn turn(process().files.writable());  // another window may have a purchase to add
    const auto& files = process().files;
    const auto known = files.load(file);
    const auto inFile = known ? queueIn(*known) : std::nullopt;
    const bool isNonsense = known && !inFile, isHidden = !known && files.hasNote(file);
    hidden_ = isHidden ? hidden_ + 1 : 0;
    // A hidden file is given up at the seventh failure in a row, when hidden_ is 7 and patience 6,
    // or at once when the queue is ending.
    const bool isLost = isNonsense || hidden_ > patience || (isHidden && isEnding_);
    std::vector<cs::Value> list;
    for (const Json& receipt : asOfNow(inFile)) list.push_back(asItCame(forFile(receipt)));
    const std::string text = cs::Value(cs::Fields{{"recps", list}}).json;
    // A lost file is put aside before a new one takes its name. One that is hidden for now blocks
    // the save, which would wipe out receipts that inFile lacks.
    const bool isFree = isLost ? engine::putAside(files, std::string(file)) : !isHidden;
    if (!isFree || !files.save(file, text, engine::Flush::toDisk)) {
        sornWarn(std::string(file) + " can't be written now, what it lacks waits in memory");
        return false;
    }
    added_.clear();
    accepted_.clear();
    return true;
}

void ReceiptQueue::receiptAdd(const Json& receipt) {
    added_.push_back(receipt);
    writer_.now();
}

void ReceiptQueue::receiptDel(const Json& receipt) {
    const std::string key = keyOf(receipt);
    // The receipt may be in added_, in the file or in both: the first is cleared here, the second
    // through its key at the next write.
    std::erase_if(added_, [&key](const Json& other) { return keyOf(other) == key; });
    accepted_.insert(key);
    writer_.now();
}

// ---- the server

/// Else one player's purchase would be credited to another.
static bool mayBeClaimed(const Json& receipt) {
    // A receipt whose uid is missing or unreadable may be claimed by any player.
    std::int64_t buyer = 0;
    return !fromText(textIn(receipt, "uid"), buyer) || mayAsk(buyer);
}

// orderOf reads these names back, so both must change together. The buyer is not among them, as it
// comes from the receipt's uid.
Json orderValue(const ChannelAdapter::Order& order) {
    return recordValue({{"id", textValue(order.id)},
                        {"money", numberValue(order.money)},
                        {"diamond", numberValue(order.diamond)},
                        {"product", textValue(order.product)},
                        {"chargeIndex", numberValue(order.chargeIndex)}});
}

ChannelAdapter::Order orderOf(const Json& receipt) {
    ChannelAdapter::Order order;
    const Json* value = receipt.find("order");
    const auto take = [value](const char* name, auto& to) {
        if (const Json* found = value ? value->find(name) : nullptr) found->to(to);
    };
    take("id", order.id), take("money", order.money), take("diamond", order.diamond);
    take("product", order.product), take("chargeIndex", order.chargeIndex);
    fromText(textIn(receipt, "uid"), order.buyer);
    return order;
}

std::optional<Json> ReceiptQueue::receiptGetFirst() const {
    const auto queue = receiptRead();
    const auto first = std::ranges::find_if(queue, mayBeClaimed);
    return first == queue.end() ? std::nullopt : std::optional(*first);
}

/// The server takes the values as they stand; only an account's name must not be able to add fields.
static std::string formOf(const Json& receipt) {
    std::string form = "openid=";
    // The percent sign is in the list too, else a name that holds %26 would be read as one with &.
    // So a&b is sent as a%26b.
    for (const char c : channel().loginId())
        form += std::string_view("%&=+#").find(c) == form.npos ? std::string(1, c) : engine::percentEncode({&c, 1});
    form += "&serverid=" + serverinfo().id;
    if (!isOfPlayStore(receipt)) return form + "&purchase=" + keyOf(receipt);
    const std::string payload = textIn(receipt, "developerPayload"), sku = textIn(receipt, "sku");
    return form + "&mOriginalJson=" + keyOf(receipt) + "&mSignature=" + textIn(receipt, "signature") +
           "&mDeveloperPayload=" + payload + "&mSku=" + sku +
           "&cstoken=" + engine::md5(payload + sku + setting("receiptKey"));
}

void ReceiptQueue::claim(const Json& receipt, std::function<void(bool isAccepted)> then) {
    const auto receive = [this, receipt, then = std::move(then)](const engine::HttpAnswer& answer) {  // in any session
        const auto reply = answer.status == 200 ? Json::parse(answer.body) : std::nullopt;
        const bool isAccepted = reply && isZero(reply->find(isOfPlayStore(receipt) ? "ret" : "status"));
        // It is answered, so a later round may send it again if it was refused.
        open_.erase(keyOf(receipt));
        // This comes before the call of then, because dealNext reads the queue anew and must no
        // longer find the receipt.
        if (isAccepted) receiptDel(receipt);
        if (answer.status != 200) channel().notePaid(orderOf(receipt));  // still, however long the line is broken
        then(isAccepted);
        if (!isAccepted) return;
        if (isOfPlayStore(receipt)) platform().onChargeSuccess(orderOf(receipt));
        else channel().awaitGold(orderOf(receipt));
    };
    // Marked before the send, so that a round started meanwhile passes over it.
    open_.insert(keyOf(receipt));
    process().http->send(
        {.address = serverinfo().backurl, .method = "POST", .body = formOf(receipt), .patience = patience()}, receive);
}

void ReceiptQueue::dealReceipt(const Json& receipt) {
    constexpr int minute = 60000;
    if (serverinfo().backurl.empty() || !mayBeClaimed(receipt)) return;
    claim(receipt, [this](bool isAccepted) {
        if (isAccepted) dealAll();
        else delayCall([this] { dealAll(); }, minute);
    });
}

void ReceiptQueue::dealAll() {
    // tried_ limits a round to one try for each key; emptied, it lets the refused ones in again.
    tried_.clear();
    dealNext();
}

/// What has found no line, or no favour, has its turn again.
void ReceiptQueue::dealLater(bool isAnyLeft) {
    constexpr double tenMinutes = 600;
    later_.stop();
    if (isAnyLeft) later_ = session().timers.after(tenMinutes, [this] { dealAll(); });
}

// With A refused and B accepted: A enters tried_, B is next, then neither is found. A is still in
// the queue, so dealLater sets the alarm.
void ReceiptQueue::dealNext() {
    const auto queue = receiptRead();
    const auto next = std::ranges::find_if(queue, [this](const Json& receipt) {
        return mayBeClaimed(receipt) && !tried_.contains(keyOf(receipt)) && !open_.contains(keyOf(receipt));
    });
    if (serverinfo().backurl.empty()) return;
    // Receipts still on their way count as left, too.
    if (next == queue.end()) return dealLater(std::ranges::any_of(queue, mayBeClaimed));
    tried_.insert(keyOf(*next));
    claim(*next, [this](bool) { dealNext(); });
}
