// An input for what other players will read: without line breaks, slashes, emoji and rare characters.
//
//   FilteredInput name_{*this, {.input = "nameInput", .most = 8}};
//
// It needs an `input` and, to count, a text. `use common/inputBox 480x60 hint=…` in a group has both: "input",
// "cntText".
#pragma once
#include "gameui/parts/part.h"

struct InputSpec {
    std::string input{}, counter{};  // paths; the counter reads "12/40" and may be left out
    int most = 40;                   // characters; 0: as the layout says
    bool atEnd = true;               // what was typed is cleaned whenever editing ends; false: by the done key only
};

class [[nodiscard]] FilteredInput {
public:
    FilteredInput(const Site& site, const InputSpec& spec);

    std::string text() const;  // cleaned
    std::string typed() const { return edit_.text(); }
    void set(std::string_view text) const;
    void typeOn() const;  // after he has sent something: the next words need no click
    const Edit& node() const { return edit_; }

private:
    void count() const;

    Edit edit_;
    Node counter_;
    int most_;
};
