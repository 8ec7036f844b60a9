// Gains that rise and fade over a node, one after the other.
//
//     FloatText gains_{*this, "luckText"};
//     gains_.add("+200", getResIconUrl(1));
#pragma once
#include <optional>
#include "gameui/parts/part.h"

struct FloatTextSpec {
    float points = 28, from = 0, rise = 100;  // from so far above the middle of the node, in units
    Colour colour{255, 255, 255};
    double seconds = 1, pause = 0.4;  // of one; until the next one starts
    double rising = 1;                // the share of its time in which it rises
};

/// One alone.
void floatText(const Node& over, std::string_view text, const FloatTextSpec& spec = {}, std::string_view icon = {});

class [[nodiscard]] FloatText {
public:
    FloatText(const Site& site, std::string_view path, FloatTextSpec spec = {});
    /// The icon is the path of a picture that stands before the text; the colour is for this line alone.
    void add(std::string_view text, std::string_view icon = {}, std::optional<Colour> colour = {}) &;

private:
    const Node node_;
    const FloatTextSpec spec_;
    std::int64_t freeAt_ = 0;  // the step at which the next one may start
};
