// Health in two bars: at a blow the front one jumps, and the pale one behind it runs after.
//
// The place is a group with `use common/hpBars 560x32`: the bars "front" and "back".
#pragma once
#include "gameui/node.h"

class HpBars {
public:
    explicit HpBars(const Node& place) : front_(place.at("front")), back_(place.at("back")) {}
    void show(double percent) const;  // both at once
    void hit(double percent) const;

private:
    Bar front_, back_;
};
