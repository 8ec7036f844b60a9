// Numbers, colours and words that a language may set in its texts.
#pragma once
#include <optional>
#include "gameui/node.h"

std::optional<double> toNumber(std::string_view key, double otherwise);  // none when the text is no number
Colour toColor(std::string_view key, Colour otherwise = {0, 255, 0});    // {r=255,g=0,b=0}; nothing uses it today
void changeTextContent(const Node& label, std::string_view key);         // without such a text it stays as it is
