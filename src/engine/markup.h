// <div fontcolor=#RRGGBB fontsize=N> … </div> and <img src=… scale=… />. Anything else is shown as typed.
#pragma once
#include <string_view>
#include <vector>
#include "engine/text.h"

namespace engine {

std::vector<Run> runsOf(std::string_view markup, float points, Colour colour);

}  // namespace engine
