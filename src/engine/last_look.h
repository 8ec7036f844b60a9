// For what goes softly.
#pragma once
#include "engine/node.h"

namespace engine {

/// The node is gone for everybody, as if removed. What is left is how it looked: still, and out of reach.
Kept lastLook(const Node& node);

/// All that the player has seen before this change of the scene, still and flat. It covers the stage, wherever it is.
Make lastFrame();

}  // namespace engine
