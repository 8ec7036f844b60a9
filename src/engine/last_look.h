// For what goes softly.
#pragma once
#include "engine/node.h"

namespace engine {

/// The node is gone for everybody, as if removed. What is left is how it looked: still, and out of reach.
Kept lastLook(const Node& node);

}  // namespace engine
