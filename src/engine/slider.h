// Sliders: bars with a knob that the player drags.
#pragma once
#include "engine/node.h"

namespace engine {

class Slider : public Node {
public:
    explicit Slider(const Node& node) : Node(node) {}
    static bool fits(const Node& node);

    Slider range(std::int64_t most) const;  // whole numbers from 0
    Slider value(std::int64_t value) const;
    std::int64_t value() const;
    Slider onMove(std::function<void(std::int64_t value)> handler) const;
};
Make slider(std::string_view track, std::string_view fill, std::string_view knob);

}  // namespace engine
