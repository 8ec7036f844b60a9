// What the places of a ranking will get.
//
//     showTiers(at("listView"), {.tiers = raceTiers, .title = TierTitle::numerals});
//
// It needs a `list`, 604 wide for the usual rows. A row of one's own is `layout row` and `use common/tierRow 680x300`,
// with leader= and member= for the captions of two grids; only its width may differ.
#pragma once
#include "gameui/icons.h"
#include "gameui/parts/rules.h"

struct RankTier {
    Id first = 1, last = 1;
    std::vector<Reward> member{}, leader{};  // with rewards for a union's leader there are two grids
    std::string name{};                      // in place of the title
};

struct TierListSpec {
    std::function<std::vector<RankTier>()> tiers{};
    std::string row = "activity/actPopItem3_1";
    TierTitle title = TierTitle::badge;
    Id badges = 3;                                     // the last place that gets a badge, or words
    GridSpec grid{.cell = {136, 128}, .glows = true};  // lines that are wider than the row are made smaller
    /// What only this list draws. A row may have the sections "leaderTitle" and "memberTitle" above its grids.
    std::function<void(const Node& row, const RankTier&)> more{};
};

void showTiers(const Node& list, const TierListSpec& spec);
