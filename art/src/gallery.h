// A contact sheet: pictures side by side, to be looked at.
#pragma once
#include <map>
#include <string>
#include "recipe.h"

namespace art {

int gallery(const std::map<std::string, Recipe>& recipes, const std::string& word, const std::string& sheet);

}  // namespace art
