// Scroll areas. The offset counts from the start (top or left) and lies beyond its range while pulled.
#pragma once
#include "engine/node.h"

namespace engine {

enum class Way { down, across };

class Scroll : public Node {
public:
    explicit Scroll(const Node& node) : Node(node) {}
    static bool fits(const Node& node);

    Node content() const;  // what scrolls; its (0, 0) is the lower left corner of the content
    Scroll contentSize(Size size) const;
    Way way() const;
    float offset() const;
    float range() const;
    Scroll to(float offset, double seconds = 0) const;  // 0: at once, otherwise eased; never beyond the range
    Scroll toPercent(float percent, double seconds = 0) const;
    Scroll toEnd(double seconds = 0) const;
    Scroll bounces(bool bounces) const;
    Scroll scrollable(bool on) const;

    /// In this order, at most once a step each. The kit and a screen may both listen: neither replaces the other.
    enum class Event { moved, atStart, atEnd, pulledPastStart, pulledPastEnd, settled };
    enum class Listener { kit, screen };
    Scroll onScroll(std::function<void(Event)> handler, Listener who = Listener::screen) const;
};
Make scroll(Size size, Way way = Way::down);

}  // namespace engine
