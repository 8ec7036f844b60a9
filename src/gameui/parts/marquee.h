// Log lines that pass by from right to left.
//
//   runLines(at("racePanel"), {.lines = winnings});
//
// The place is a group with `use common/marquee`, or clips labels of its own: "txt1", and "txt2" if there are two.
// A node "empty" beside the labels shows while they have nothing to say.
#pragma once
#include "gameui/node.h"
#include "sornmvc/text.h"

struct MarqueeSpec {
    std::function<Texts()> lines{};           // asked anew for each line
    std::string key{};                        // under which the device keeps the position; empty: from the first
    float speed = 100, gap = 50, runOut = 0;  // units a second; between lines; past the left edge
};

/// They run as long as their labels live. Those of a new call take the place of the ones before.
void runLines(const Node& place, const MarqueeSpec& spec);
void runLines(const std::vector<Node>& labels, const MarqueeSpec& spec);  // in a single one a line waits for the last
