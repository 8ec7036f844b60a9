// Icons of things: a picture with its count. A tap tells more about the thing.
#pragma once
#include "gameui/node.h"
#include "gameui/things.h"

/// An icon of 115 × 115 around the middle of its place, in which it is alone: what lay there goes, so a drawing may say
/// it again. It holds "btn", "txt" (the count) and "tag" (of outfits).
Node thingIcon(const Node& place, const Thing& thing);
void setThing(const Node& icon, const Thing& thing);  // another thing, for icons that are used again
void setCount(const Node& icon, std::string_view count);
void setBright(const Node& icon, bool bright);  // a pale one still answers

struct GridSpec {
    int perLine = 4;
    Size cell{128, 128};    // lines that are wider than their node are made smaller
    bool glows = false;     // a light runs around each icon
    bool onlyTips = false;  // … only around rewards with `tip`
    bool answers = true;    // to taps
    float scale = 1;
    float apart = 0;    // the step in a single line; 0: that of the cell
    bool fill = false;  // empty icons up to a full line
    bool counts = true;
    bool names = false;                                                  // below the icons, in cells that are 30 higher
    bool crits = false;                                                  // a badge where the count is above 1
    std::function<void(const Node& icon, const Reward& reward)> more{};  // what only this grid draws
};
int linesOf(std::size_t rewards, const GridSpec& spec);

/// Their icons in lines, from the upper edge down; a single line stands in the middle. A scroll area scrolls, another
/// place becomes as high as its lines, whose number comes back.
int showIcons(const Node& place, const std::vector<Reward>& rewards, const GridSpec& spec = {});

/// The middles of cells in a box of this size, line by line: as many to a line as fit, at least one.
std::vector<Point> layoutBox(Size box, Size cell, std::size_t count, bool rightToLeft = false);
void layoutBox(const Node& box, Size cell, bool rightToLeft = false);  // places the children so
