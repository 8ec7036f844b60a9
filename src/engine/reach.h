// What a finger could tap at this moment: for the keys that stand in for one.
#pragma once
#include <string>
#include <vector>
#include "engine/node.h"

namespace engine {

/// Buttons, inputs and the like whose middle is free, in the order of reading. What lies behind a dialog is not.
std::vector<Node> controlsInReach();

/// What a finger would reach there: a control, or what keeps all touches for a view or a popup.
Node reachedAt(Point stage);

Point middleOf(const Node& node);  // on the stage
void tap(Point stage);
void tap(const Node& control);
std::string normalPicture(const Node& button);  // empty: it is none

}  // namespace engine
