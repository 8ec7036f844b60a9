// A player's title beside his name. It needs an `image`, and a `text` if something shall stand there otherwise.
#pragma once
#include "gameui/node.h"
#include "sornmvc/keys.h"

/// The picture of the title at its own size, the highest one with its light. False: the title has none, and the label
/// shows the text. Fit for rows that are used again.
bool showTitleBadge(const Node& image, Id title, const Node& label = {}, std::string_view otherwise = {});
