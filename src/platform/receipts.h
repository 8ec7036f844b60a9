// A store's purchase is paid on the phone, but the server gives the gold only for its receipt. So each receipt waits
// in a file until the server has accepted it.
#pragma once
#include <optional>
#include <set>
#include <vector>
#include "engine/notes.h"
#include "platform/adapter.h"
#include "wire/json.h"

/// A receipt is a record of the App Store (uid, orderId, money, recp, order) or of the Play Store (uid, originalJson,
/// signature, developerPayload, sku, order). The queue outlives restarts, accounts and runs.
class ReceiptQueue {
public:
    static constexpr std::string_view file = "appstoreReceipts";
    ReceiptQueue();
    ~ReceiptQueue() { isEnding_ = true; }  // and the writer tries a last time

    std::vector<Json> receiptRead() const;  // the oldest first
    void receiptAdd(const Json& receipt);
    void receiptDel(const Json& receipt);         // with all its copies
    std::optional<Json> receiptGetFirst() const;  // of those that the present player may claim

    /// Sends it, and when the server has accepted it, the others, too; else once more after a minute.
    void dealReceipt(const Json& receipt);
    /// One after the other. What the server refuses stays, holds nothing back, and has its turn again in ten minutes.
    void dealAll();
    bool isStuck() const { return writer_.isStuck(); }

private:
    void dealNext();
    void dealLater(bool isAnyLeft);
    void claim(const Json& receipt, std::function<void(bool isAccepted)> then);
    std::vector<Json> asOfNow(const std::optional<std::vector<Json>>& inFile) const;
    bool receiptWrite();

    engine::Alarm later_;
    std::set<std::string> tried_, open_;  // by what they hold: sent this time, and not answered yet

    // What the file could not take yet
    std::vector<Json> added_;
    std::set<std::string> accepted_;
    int hidden_ = 0;  // how often the file was there and could not be opened
    bool isEnding_ = false;
    engine::Writer writer_;
};

ReceiptQueue& receipts();

// As a receipt has it, beside the uid
Json orderValue(const ChannelAdapter::Order& order);
ChannelAdapter::Order orderOf(const Json& receipt);  // those of older versions tell only who has paid
