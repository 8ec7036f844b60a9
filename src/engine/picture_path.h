// For walks, which see what a picture shows by the name of its file.
#pragma once
#include "engine/picture.h"

namespace engine {

std::string pathOf(const Picture& picture);  // empty: it shows none

}  // namespace engine
