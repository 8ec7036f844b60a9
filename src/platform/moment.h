// What the values of a record stand for while one of its lines runs.
#pragma once
#include "platform/adapter.h"
#include "platform/record.h"
#include "sornmvc/popup.h"

namespace channels {

/// What an operation was given, and what it has learnt since. A callback carries the moment of its call.
struct Moment {
    const Line* line = nullptr;
    std::string action{}, type{};
    ChannelAdapter::Order order{};
    std::string notifyUrl{};              // of the chosen method
    Json data{};                          // of the prepayment
    Call go{};                            // the title screen's continuation
    Call giveUp = [] {};                  // no answer will come: the call failed, or nothing native exists
    std::shared_ptr<WaitingSign> sign{};  // of this payment
    engine::Alarm patience{};             // with the SDK, that has taken it
    NativeAnswer answer{};                // its fields
    std::string wholeAnswer{};

    Moment withAnswer(const NativeAnswer& given, std::string_view sign) const;  // one text is cut at a sign, if any
    Json field(std::size_t number) const;  // of the answer, from 1; unset behind its end
    bool isOk() const;
    void tipOfSdk() const;  // shows field 2, if it has a text
};

std::optional<std::string> storeProduct(std::int64_t tier);  // how the store calls what this charge tier sells
Json evaluate(const Expression& value, const Moment& moment);
std::string textFor(const Expression& value, const Moment& moment);
bool holds(const Guard& guard, const Moment& moment);

// For the loader.
bool isWord(std::string_view name);
bool isFilter(std::string_view name);

}  // namespace channels
