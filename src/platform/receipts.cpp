#include "platform/receipts.h"
#include <algorithm>
#include "engine/codec.h"
#include "platform/platform.h"
#include "platform/server_info.h"
#include "platform/values.h"
#include "sornmvc/config.h"
#include "sornmvc/process.h"

ReceiptQueue& receipts() { return lasting<ReceiptQueue>(); }

static bool isOfPlayStore(const Json& receipt) { return receipt.find("originalJson") != nullptr; }
static std::string keyOf(const Json& receipt) {
    return textIn(receipt, isOfPlayStore(receipt) ? "originalJson" : "recp");
}

// ---- the file

static bool isJsonFormat(std::string_view text) { return text.starts_with('{') && text.ends_with('}'); }

/// None when there is a file that can't be read.
static std::optional<std::vector<Json>> stored() {
    const auto& files = process().files;
    if (!files.hasNote(ReceiptQueue::file)) return std::vector<Json>();
    const std::string text = files.load(ReceiptQueue::file).value_or("");
    const auto content = isJsonFormat(text) ? Json::parse(text) : std::nullopt;
    if (!content) return std::nullopt;
    const Json* queue = content->find("recps");
    return queue ? std::vector(queue->list().begin(), queue->list().end()) : std::vector<Json>();
}

/// It may hold receipts that a person can still save.
static bool putAside() {
    const auto& files = process().files;
    std::string name;
    for (int number = 1; name.empty() || files.hasNote(name); ++number)
        name = std::string(ReceiptQueue::file) + ".unreadable" + toText(number);
    sornWarn(std::string(ReceiptQueue::file) + " can't be read, it is kept as " + name);
    return files.rename(ReceiptQueue::file, name);
}

std::vector<Json> ReceiptQueue::receiptRead() const {
    auto queue = stored().value_or(std::vector<Json>());
    queue.insert(queue.end(), unstored_.begin(), unstored_.end());
    return queue;
}

bool ReceiptQueue::receiptWrite(const std::vector<Json>& queue) {
    std::vector<cs::Value> list;
    for (const Json& receipt : queue) list.push_back(asItCame(receipt));
    const std::string text = cs::Value(cs::Fields{{"recps", list}}).json;
    const bool isWritten = (stored() || putAside()) && process().files.save(file, text, engine::Flush::toDisk);
    if (isWritten) unstored_.clear();
    else sornWarn(std::string(file) + " can't be written, what it lacks stays in memory");
    return isWritten;
}

void ReceiptQueue::receiptAdd(const Json& receipt) {
    unstored_.push_back(receipt);
    receiptWrite(receiptRead());
}

bool ReceiptQueue::receiptDel(const Json& receipt) {
    const auto isSame = [key = keyOf(receipt)](const Json& other) { return keyOf(other) == key; };
    std::erase_if(unstored_, isSame);
    auto queue = receiptRead();
    std::erase_if(queue, isSame);
    return receiptWrite(queue);
}

// ---- the server

/// Else one player's purchase would be credited to another.
static bool mayBeClaimed(const Json& receipt) {
    std::int64_t buyer = 0;
    return !fromText(textIn(receipt, "uid"), buyer) || toText(buyer) == serverinfo().uid;
}

std::optional<Json> ReceiptQueue::receiptGetFirst() const {
    const auto queue = receiptRead();
    const auto first = std::ranges::find_if(queue, mayBeClaimed);
    return first == queue.end() ? std::nullopt : std::optional(*first);
}

/// The server takes the values as they stand; only an account's name must not be able to add fields.
static std::string formOf(const Json& receipt) {
    std::string form = "openid=";
    for (const char c : channel().loginId())
        form += std::string_view("%&=+#").find(c) == form.npos ? std::string(1, c) : engine::percentEncode({&c, 1});
    form += "&serverid=" + serverinfo().id;
    if (!isOfPlayStore(receipt)) return form + "&purchase=" + keyOf(receipt);
    const std::string payload = textIn(receipt, "developerPayload"), sku = textIn(receipt, "sku");
    return form + "&mOriginalJson=" + keyOf(receipt) + "&mSignature=" + textIn(receipt, "signature") +
           "&mDeveloperPayload=" + payload + "&mSku=" + sku +
           "&cstoken=" + engine::md5(payload + sku + setting("receiptKey"));
}

void ReceiptQueue::dealReceipt(const Json& receipt) {
    if (serverinfo().backurl.empty() || !mayBeClaimed(receipt)) return;
    const auto receive = [this, receipt](const engine::HttpAnswer& answer) {  // also after a restart
        const auto reply = answer.status == 200 ? Json::parse(answer.body) : std::nullopt;
        if (!reply || !isZero(reply->find(isOfPlayStore(receipt) ? "ret" : "status"))) return;
        if (receiptDel(receipt)) dealFirst();
        if (isOfPlayStore(receipt)) platform().onChargeSuccess(platform().lastOrder);
    };
    process().http->send(
        {.address = serverinfo().backurl, .method = "POST", .body = formOf(receipt), .patience = patience()}, receive);
}

void ReceiptQueue::dealFirst() {
    if (const auto first = receiptGetFirst()) dealReceipt(*first);
}
