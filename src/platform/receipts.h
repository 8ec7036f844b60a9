// A store's purchase is paid on the phone, but the server gives the gold only for its receipt. So each receipt waits
// in a file until the server has accepted it.
#pragma once
#include <optional>
#include <vector>
#include "wire/json.h"

/// A receipt is a record of the App Store (uid, orderId, money, recp) or of the Play Store (uid, originalJson,
/// signature, developerPayload, sku). The queue outlives restarts, accounts and runs.
class ReceiptQueue {
public:
    static constexpr std::string_view file = "appstoreReceipts";

    std::vector<Json> receiptRead() const;  // the oldest first
    void receiptAdd(const Json& receipt);
    bool receiptDel(const Json& receipt);         // with all its copies; false: that could not be stored
    std::optional<Json> receiptGetFirst() const;  // of those that the present player may claim

    /// Sends it, if he may claim it. When the server accepts it, it leaves the queue and the first one follows.
    void dealReceipt(const Json& receipt);
    void dealFirst();

private:
    bool receiptWrite(const std::vector<Json>& queue);

    std::vector<Json> unstored_;  // the file could not take them yet
};

ReceiptQueue& receipts();
