// Where nodes stand: by their layout, or by each other.
#pragma once
#include "gameui/node.h"

Node putBack(const Node& node);  // where its layout has it
/// It begins where the other one ends, and keeps its height. Both are anchored at their left.
Node placeAfter(const Node& node, const Node& before, float gap = 0);
void clearGarden(const Node& list);  // what grows at the foot of its paper is there for as long as no rows reach it
bool hasMore(const Scroll& area);    // further down
Point middleOf(const Node& node, const Node& in);  // as a place in that other node
