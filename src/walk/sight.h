// What the player sees on the stage just now, and where his finger would have to go.
#pragma once
#include <optional>
#include "engine/reach.h"
#include "gameui/node.h"
#include "sornmvc/text.h"

namespace walk {

/// How a walk points at something. Each text is the name of a node, what it says (* stands for anything), or a path of
/// these, which may leave out levels: "gOk/btn".
struct Sign {
    static constexpr int front = -1;  // as a number: the one that is drawn last
    std::string what;
    int number = 0;      // from 1, in the order of reading; 0: the one that is easiest to tap
    std::string in{};    // it is that, or lies in it
    std::string near{};  // the closest relative of that; in a list it lies in the same row
};

/// One look at the stage. It holds until the next step.
class Sight {
public:
    Sight();

    /// Of what no other view covers, and a finger can bring into view. The likeliest comes first.
    std::vector<Node> find(const Sign& sign) const;
    std::vector<Node> controls() const;           // that can be tapped as they stand, the front ones first
    std::vector<Node> unblockedControls() const;  // the same and those that are out of reach, which is found faster
    std::vector<Node> areas() const;              // that scroll, the front ones first
    bool isOverlaid() const;                      // a popup is open, or input is blocked

    /// A place where a touch hits the node, or what it labels. None if it is out of view or under another control.
    std::optional<Point> aim(const Node& node) const;
    /// Has the touch that has just begun on the node come through to it?
    bool hasReached(const Node& node) const;

    std::string tell() const;                // all of it, for whoever missed something
    Texts textsIn(const Node& place) const;  // "name=甲", whatever lies over them
    /// Placeholders that nobody has filled, keys without a text, what an area cuts off, bars that belie their text.
    Texts faults() const;
    Texts missingPictures() const;

private:
    using Item = engine::Item;
    std::vector<Item*> shown(const std::string& what) const;
    std::vector<Item*> nearest(const std::vector<Item*>& items, const std::string& neighbour) const;
    bool isCovered(Item& item) const;
    const Item* contradictionOf(Item& bar) const;
    bool isBlocked(const Item& item) const { return isBlocked(item, depthOf(item)); }
    bool isBlocked(const Item& item, std::size_t depth) const;
    std::size_t depthOf(const Item& item) const;

    struct Curtain {  // takes all touches for a view or a popup
        const Item* owner;
        std::size_t depth;
        std::vector<Rect> solid{};  // what the owner draws
    };
    std::vector<Item*> items_;    // in drawing order
    std::vector<Item*> missing_;  // pictures that would show if they had their files
    std::vector<Curtain> curtains_;
};

using engine::middleOf;                   // of a node, on the stage
std::string captionOf(const Node& node);  // "gOk/btn 确定"

}  // namespace walk
