// Health in two bars: at a blow the front one jumps, and the pale one behind it runs after.
//
// The place is a group with `use common/hpBars 560x32`: the bars "front" and "back".
#pragma once
#include "gameui/node.h"

void showHp(const Node& place, double percent);  // both at once
void hitHp(const Node& place, double percent);
