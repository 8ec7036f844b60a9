// Asks for one line: a name, a motto.
//
//     struct RenameView : TextPrompt { RenameView() : TextPrompt({.title = "改名", .done = rename}) {} };
//
// A layout of one's own is `layout centre` and `use common/textPrompt title=…`.
#pragma once
#include "gameui/dialog.h"
#include "gameui/parts/filtered_input.h"

struct TextPromptSpec {
    using Put = std::function<void(const std::string& text)>;

    std::string layout = "common.textPrompt", title{};
    std::string text{}, hint{}, note{};   // in the box; in the empty box; below it: the price
    int limit = 8;                        // characters
    std::string emptyTip{};               // for OK without a text; empty: that goes to `done`, too
    std::function<void(Put put)> dice{};  // finds a random name, at once or later; without it there is no such button
    /// The text is filtered. Call `close` at once, hand it to the request's `then`, or leave it.
    std::function<void(const std::string& text, std::function<void()> close)> done{};
};

class TextPrompt : public Dialog {
public:
    explicit TextPrompt(TextPromptSpec spec);
    void put(const std::string& text) const { input_.set(text); }

private:
    void agree();

    const TextPromptSpec spec_;
    const FilteredInput input_{{*this, find("gInput")}, {.input = "input", .counter = "cntText", .most = spec_.limit}};
};
