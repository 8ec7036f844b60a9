// Lists that are drawn again keep the rows that would show the same.
#pragma once
#include <algorithm>
#include <tuple>
#include "gameui/things.h"

inline bool areSame(const std::vector<Reward>& some, const std::vector<Reward>& others) {
    const auto parts = [](const Reward& reward) {
        return std::tuple(reward.kind, reward.id, reward.count, reward.tip);
    };
    return std::ranges::equal(some, others, {}, parts, parts);
}
