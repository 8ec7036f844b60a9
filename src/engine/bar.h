// Bars that fill.
#pragma once
#include "engine/node.h"

namespace engine {

class Bar : public Node {
public:
    explicit Bar(const Node& node) : Node(node) {}
    static bool fits(const Node& node);

    enum class Way { right, left, up, down, round };
    Bar way(Way way) const;
    Bar percent(double percent) const;  // outside 0 to 100: empty or full; no number: empty
    double percent() const;
};
Make bar(std::string_view fill);

}  // namespace engine
