// What something costs. It is looked up again when the player agrees, since a reply may have changed it under his
// finger: he pays only what he has read. A number that somebody has looked up before does not fit here.
#pragma once
#include <cstdint>
#include <functional>

using Price = std::function<std::int64_t()>;

inline Price always(std::int64_t price) {  // one pill is one pill
    return [price] { return price; };
}

/// Shows a question with the price, and shows it anew if another one holds by the time he agrees.
using Question = std::function<void(std::int64_t price, std::function<void()> agree)>;
void askAt(const Price& price, const Question& ask, const std::function<void()>& yes);
