// For a player who doesn't want to wait.
#pragma once
#include "engine/node.h"

namespace engine {

/// Brings the actions below a node that have begun in its last steps to their end. Those without an end go on.
void hurryActions(const Node& top, std::int64_t steps);

}  // namespace engine
