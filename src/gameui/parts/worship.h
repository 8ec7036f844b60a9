// Once a day the player bows to the leader of a ranking: the button, and the popup that follows.
//
//   WorshipButton bow_{*this, "btnMobai", {.done = hasWorshipped, .worship = mobai}};
//   struct MoBaiView : WorshipPopup { MoBaiView() : WorshipPopup({.who = figureOf(leader), .name = leader.name, …}) {}
//   };
//
// The popup's layout, if it is one of its own, is `use common/worship`.
#pragma once
#include "gameui/dialog.h"
#include "gameui/parts/part.h"
#include "gameui/portraits.h"

struct WorshipSpec {
    std::function<bool()> done{};
    std::function<void()> worship{};
};

class [[nodiscard]] WorshipButton {
public:
    WorshipButton(const Site& site, std::string_view path, WorshipSpec spec);
    void refill() const { drawing_(); }

private:
    const Node button_;
    const WorshipSpec spec_;
    const Drawing drawing_;
};

struct WorshipResult {
    std::string layout = "common.worship";
    Figure who{};
    Id servant = 0, dress = 0;               // a servant in place of the player
    std::string name{}, office{}, words{};   // the office: empty shows the picture of the figure's rank
    std::string icon{};                      // of the reward; empty: gold
    std::function<std::int64_t()> amount{};  // followed while it is on show; 0: no number
};

/// It fades in. The first touch lets the rewards float and shows the amount, the second closes.
class WorshipPopup : public PanelUI {
public:
    explicit WorshipPopup(const WorshipResult& result);
};
