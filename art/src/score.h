// Music written in numbers, played and kept as MP3.
#pragma once
#include <string>
#include "recipe.h"

namespace art {

/// Plays a score of art/music.txt, or what somebody says.
bool play(const Values& values, const std::string& to);

}  // namespace art
