// A store's purchase is paid on the phone, but the server gives the gold only for its receipt. So each receipt waits
// in a file until the server has accepted it.
#pragma once
#include <optional>
#include <set>
#include <vector>
#include "engine/notes.h"
#include "wire/json.h"

/// A receipt is a record of the App Store (uid, orderId, money, recp) or of the Play Store (uid, originalJson,
/// signature, developerPayload, sku). The queue outlives restarts, accounts and runs.
class ReceiptQueue {
public:
    static constexpr std::string_view file = "appstoreReceipts";
    ReceiptQueue();
    ~ReceiptQueue() { isEnding_ = true; }  // and the writer tries a last time

    std::vector<Json> receiptRead() const;  // the oldest first
    void receiptAdd(const Json& receipt);
    void receiptDel(const Json& receipt);         // with all its copies
    std::optional<Json> receiptGetFirst() const;  // of those that the present player may claim

    /// Sends it, if he may claim it. When the server accepts it, it leaves the queue and the first one follows.
    void dealReceipt(const Json& receipt);
    void dealFirst();

private:
    std::vector<Json> asOfNow(const std::optional<std::vector<Json>>& inFile) const;
    bool receiptWrite();

    // What the file could not take yet
    std::vector<Json> added_;
    std::set<std::string> accepted_;
    int hidden_ = 0;  // how often the file was there and could not be opened
    bool isEnding_ = false;
    engine::Writer writer_;
};

ReceiptQueue& receipts();
