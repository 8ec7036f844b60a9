// What something costs. It is looked up again when the player agrees, since a reply may have changed it under his
// finger: he pays only what he has read. A number that somebody has looked up before does not fit here. What is bought
// without a question needs nothing: its screen tells the price, and see gameui/early_tap.h.
#pragma once
#include <cstdint>
#include <functional>
#include <optional>

using Price = std::function<std::optional<std::int64_t>()>;  // none: it is no longer offered

/// One pill is one pill. What a table or the server says takes a function: here a price stands that is never another.
struct Fixed {
    consteval Fixed(std::int64_t price) : price(price) {}
    std::int64_t price;
};
inline Price always(Fixed one) {
    return [one] { return one.price; };
}

/// Shows a question with the price, and shows it anew if another one holds by the time he agrees. What has become free
/// needs no further question; of what is no longer offered nothing comes.
using Question = std::function<void(std::int64_t price, std::function<void()> agree)>;
void askAt(const Price& price, const Question& ask, const std::function<void()>& yes);
