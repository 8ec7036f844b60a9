// A button whose action is free now, free again in 1:05:09, or paid. It needs a `button` and a `text` for the time.
//
//     FreeButton one_{*this, "oneBtn", {.next = [] { return cd().next; }, .isFree = …, .time = "cdtime", .tap =
//     shake}};
#pragma once
#include "gameui/parts/part.h"
#include "sornmvc/text.h"

struct FreeButtonSpec {
    std::function<std::int64_t()> next{};  // the server second of the next free go; 0: none is coming
    std::function<bool()> isFree{};        // without it: as soon as no time is left
    std::string freeText = lang("look.free"), paidText{};
    std::string caption{};  // path of the text that says so; empty: the button's own
    std::string price{};    // path of what tells the price, hidden while it is free
    std::string time{};     // path of the text "1:05:09后免费", hidden while nothing is coming
    std::function<void(bool isFree)> tap{};
    std::function<void()> atEnd{};  // the time has run out
};

/// It follows its functions by itself; `refill` is for what changes without `next`.
class [[nodiscard]] FreeButton {
public:
    FreeButton(const Site& site, std::string_view path, FreeButtonSpec spec);
    void refill() const { drawing_(); }

private:
    void draw() const;

    const Node site_, button_;
    const FreeButtonSpec spec_;
    const Drawing drawing_;
};
