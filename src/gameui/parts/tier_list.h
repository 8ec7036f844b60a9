// What the places of a ranking will get. Another round's prizes take the place of the last ones.
//
//     TierList tiers_{*this, "listView", {.tiers = raceTiers, .title = TierTitle::numerals}};
//
// It needs a `list`, 604 wide for the usual rows. A row of one's own is `layout row` and `use common/tierRow 680x300`,
// with leader= and member= for the captions of two grids; only its width may differ.
#pragma once
#include "gameui/icons.h"
#include "gameui/parts/part.h"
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

class [[nodiscard]] TierList {
public:
    TierList(const Site& site, std::string_view path, TierListSpec spec = {});  // without tiers until it shows some
    void show(TierListSpec spec);                                               // another tab's, from the top

private:
    void draw();
    Kept makeRow(const RankTier& tier) const;

    const engine::List area_;
    TierListSpec spec_;
    std::optional<std::vector<RankTier>> shown_{};
    const Drawing drawing_;
};
