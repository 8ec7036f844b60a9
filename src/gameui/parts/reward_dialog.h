// Rewards in a frame that grows with them: a preview, a box to claim, or the result of a draw.
//
//     showRewards({.title = "宝箱奖励", .rewards = rewards(box.items), .grid = {.glows = true, .fill = true}});
//     struct BoxView : RewardDialog { BoxView(Id id) : RewardDialog({…}) {} };  // for a view with a key of its own
//
// A layout of one's own is `layout centre` and `use common/rewardDialog title=…`. It is 580 wide inside: 4 × 128 or
// 5 × 115 fit, wider lines are made smaller.
#pragma once
#include "gameui/dialog.h"
#include "gameui/icons.h"
#include "gameui/parts/claim.h"
#include "gameui/parts/part.h"
#include "gameui/price.h"

/// What becomes of the rewards that wait to float. `drop`: they are dropped however the dialog closes.
enum class Floats { keep, drop, othersFirst };  // `othersFirst`: all but items float as it opens, the rest is dropped

struct RewardDialogSpec {
    std::string layout = "common.rewardDialog";
    std::string title{};            // empty: that of the layout
    std::string picture{}, text{};  // above the rewards: the path of a picture, some words
    std::vector<Reward> rewards{};
    GridSpec grid{.glows = true};
    int grow = 99;                     // lines that the frame grows at most; the rest scrolls
    std::optional<ClaimSpec> claim{};  // the preview of a box, with its button
    std::string again{};               // the caption of "once more"; empty: that of the layout
    std::function<bool()> repeat{};    // what it does; false: the dialog stays open
    Price price{};                     // the gold for it, which stands above the rewards
    Floats floats = Floats::keep;
    SignalList closeOn{};
};

class RewardDialog : public Dialog {
public:
    explicit RewardDialog(RewardDialogSpec spec);
    void close() override;
    void leaveStage() override;

private:
    void showHead();
    void showGrid() const;
    void showButtons();
    void dropFloats();

    RewardDialogSpec spec_;
    std::optional<std::int64_t> price_{};  // as shown
};

/// Under the key "gameui.RewardDialog"; it takes the place of one that is shown.
void showRewards(RewardDialogSpec spec);
