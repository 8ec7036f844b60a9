// A stock that the server refills: "3/5" and the action while there is some, else the time and the way to restore it.
//
//   RefillCounter vigour_{*this, {.stock = vigour, .act = "loveBtn", .refill = "restoreBtn", .text = "vigourText",
//                                 .key = "wife.jingli"}};
//
// It needs no piece: the three nodes are the screen's own. `useSome` (count_picker.h) asks how many items restore it.
#pragma once
#include "gameui/parts/part.h"

struct Stock {
    std::int64_t num = 0, max = 0;
    std::int64_t next = 0;  // the server second at which there is one more
};

struct RefillSpec {
    std::function<Stock()> stock{};
    std::string act{}, refill{}, text{};  // paths: the action, restoring, the text; the first two may be left out
    std::string key{}, timeKey{};         // the text with `num` and `max`, empty: "3/5"; around the time left
};

/// It follows its stock by itself.
class [[nodiscard]] RefillCounter {
public:
    RefillCounter(const Site& site, RefillSpec spec);
    void refill() const { drawing_(); }  // at once, not with the next step

private:
    void draw();

    const RefillSpec spec_;
    const Node act_, restore_, text_;
    Stock shown_{};
    const Drawing drawing_;
};
