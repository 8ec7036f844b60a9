// Lists: scroll areas that lay out their rows.
#pragma once
#include "engine/scroll.h"

namespace engine {

class List : public Scroll {  // what is added to it is a row at its end
public:
    explicit List(const Node& node) : Scroll(node) {}
    static bool fits(const Node& node);

    List gap(float gap) const;
    float gap() const;
    Node append(Kept row) const;  // in the middle of the list's width, or of its height when it runs across
    Node insert(int position, Kept row) const;  // from 0; what is in view stays where it is
    List removeRow(int position) const;
    List clearRows() const;  // a refilled list keeps its offset
    std::vector<Node> rows() const;
    List toRow(int position, double seconds = 0) const;
};
Make list(Size size, Way way = Way::down, float gap = 0);

}  // namespace engine
