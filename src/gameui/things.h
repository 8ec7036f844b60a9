// What a reward, a price or an item looks like: getSomeByKindAndId(1, 1001).name
#pragma once
#include "gameui/keys.h"
#include "sc/common.h"

/// How things travel: kind 1 is an item, 2 a resource, 3 to 9 and 12 are gains of a servant or a wife.
struct Reward {
    Id kind = 1, id = 0, count = 1;
    Id tip = 0;  // 1: a special one, which some grids let glow alone
    bool operator==(const Reward&) const = default;
};
Reward rewardOf(const wire::ItemInfo& item);
std::vector<Reward> rewards(const std::vector<wire::ItemInfo>& items);

/// Without a name and a picture when nobody knows such a thing, or when the kind has none.
Thing getSomeByKindAndId(Id kind, Id id);
Thing thingOf(const Reward& reward);  // with its count
