// Steps that pay, each with its rewards and its button.
//
//     ClaimList steps_{*this, "listView", {.rows = rechargeSteps, .claim = claimStep}};
//
// It needs a `list`, 604 wide for the usual rows: common/claimRow with icons, common/claimChestRow with a chest in
// their place. A row of one's own is `layout row` and `use common/claimRow 680x272`, or has a Button and any of:
// titleText, scrollView (a group), progress(loadingBar progressText), getedImg, lockedImg, chest.
#pragma once
#include "gameui/icons.h"
#include "gameui/parts/claim.h"
#include "gameui/parts/part.h"

struct ClaimRow {
    Id id = 0;
    std::string title{}, progress{};  // without a progress there is no bar
    double percent = 0;
    std::vector<Reward> rewards{};
    Claim state = Claim::locked;  // see claimState
};

struct ClaimListSpec {
    std::function<std::vector<ClaimRow>()> rows{};
    std::string row = "common/claimRow";
    std::string lockedText{}, overText{};        // on the button
    bool lockedMark = false;                     // "not reached" stands in place of the button
    GridSpec grid{.perLine = 5, .glows = true};  // it glows until claimed; wide lines are made smaller
    ChestSpec chest{};
    std::function<void(Id id)> claim{}, locked{}, look{};  // the button when ready, when locked; a tap on the chest
    std::function<void(const Node& box, const ClaimRow&)> more{};  // what only this list draws
};

class [[nodiscard]] ClaimList {
public:
    ClaimList(const Site& site, std::string_view path, ClaimListSpec spec);
    void refill() const { drawing_(); }

private:
    void draw();
    Kept makeRow(const ClaimRow& row) const;

    const engine::List area_;
    const ClaimListSpec spec_;
    std::vector<ClaimRow> shown_{};
    const Drawing drawing_;
};
