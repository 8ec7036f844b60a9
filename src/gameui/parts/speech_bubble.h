// A line that comes and goes.
//
//   SpeechBubble taunt_{*this, "bubble"};   taunt_.say(line, {.in = 0.5, .hold = 2, .out = 0.5});
//
// The place is a group with `use common/bubble 320x130`, or any node that holds a label "text". It starts unseen.
#pragma once
#include "gameui/parts/part.h"

struct BubbleTime {
    double in = 0, hold = 3, out = 1;  // seconds
};

class SpeechBubble {
public:
    SpeechBubble(const Site& site, std::string_view path) : bubble_(site.at(path).visible(false)) {}

    void say(const std::string& text, BubbleTime time = {}) const;  // replaces a running one; an empty text clears it
    void repeat(BubbleTime time = {}) const;                        // what it said last, at first the layout's words

private:
    Node bubble_;
};
