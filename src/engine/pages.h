// Pages to leaf through.
#pragma once
#include "engine/scroll.h"

namespace engine {

class Pages : public Scroll {  // settles on whole pages
public:
    explicit Pages(const Node& node) : Scroll(node) {}
    static bool fits(const Node& node);

    Node addPage(Kept page) const;
    int page() const;  // from 0
    Pages toPage(int page, double seconds = 0.3) const;
};
Make pages(Size size);

}  // namespace engine
