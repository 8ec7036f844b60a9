// A line that comes and goes.
//
//   say(at("bubble"), line, {.in = 0.5, .hold = 2, .out = 0.5});
//
// The bubble is a `group … hidden` with `use common/bubble 320x130`, or any hidden node with a label "text".
#pragma once
#include "gameui/node.h"

struct BubbleTime {
    double in = 0, hold = 3, out = 1;  // seconds
};

void say(const Node& bubble, const std::string& text, BubbleTime time = {});  // in place of the last; empty: nothing
void sayAgain(const Node& bubble, BubbleTime time = {});                      // at first the layout's words
