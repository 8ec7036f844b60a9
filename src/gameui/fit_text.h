// Words that have only so much room, such as numbers that grow all through the game.
#pragma once
#include "gameui/node.h"

/// Sets the text of a one-line label, and makes the label smaller where it would be wider than that.
Node fitText(const Node& label, std::string_view words, float width);
