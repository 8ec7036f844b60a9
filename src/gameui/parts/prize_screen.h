// What the rankings of an event pay: a tab for each list of tiers, the player's own place, the way to the ranking.
//
//     struct RewardView : PrizeScreen { RewardView() : PrizeScreen({.layout = "rebel.rankReward", .tabs = {…}}) {} };
//
// The layout is `layout centre`, `use common/prizes scene=…` and the buttons "tab1" and so on, at the height 420.
#pragma once
#include "gameui/dialog.h"
#include "gameui/parts/part.h"
#include "gameui/parts/tier_list.h"
#include "gameui/tabs.h"

struct PrizeTab {
    TierListSpec tiers{};
    std::function<std::string()> myRank{};  // none: neither this line nor the button
    std::function<void()> ranking{};
};

struct PrizeScreenSpec {
    std::string layout{};
    std::vector<PrizeTab> tabs{};
};

class PrizeScreen : public Screen {
public:
    explicit PrizeScreen(PrizeScreenSpec spec);

private:
    void showOwn() const;

    const PrizeScreenSpec spec_;
    const PrizeTab* current_ = nullptr;
    TierList tiers_{*this, "page/listView"};
    TabFM tabs_{};
};
