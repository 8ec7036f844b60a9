// Log lines that pass by from right to left.
//
//   Marquee log_{*this, {.lines = winnings}};
//
// The layout has a group "racePanel" with `use common/marquee`, or labels of its own in a node that clips them.
// A node "empty" beside the labels shows while they have nothing to say.
#pragma once
#include "gameui/parts/part.h"

struct MarqueeSpec {
    Texts labels{"racePanel/txt1", "racePanel/txt2"};  // with one label a line waits for the last to leave
    std::function<Texts()> lines{};                    // asked anew for each line
    std::string key{};                        // under which the device keeps the position; empty: from the first
    float speed = 100, gap = 50, runOut = 0;  // units a second; between lines; past the left edge
};

/// It runs as long as its labels live. Started again on the same labels, it replaces the one before.
struct Marquee {
    Marquee(const Site& site, const MarqueeSpec& spec);
    Marquee(const std::vector<Node>& labels, const MarqueeSpec& spec);
};
