// What has changed since a picture was painted?
#pragma once
#include <filesystem>
#include <string>
#include "recipe.h"

namespace art {

std::string contentOf(const std::filesystem::path& path);

/// Another text as soon as the recipe, its painter's code, or a file that it draws from is another one.
std::string stampOf(const Recipe& recipe);

}  // namespace art
