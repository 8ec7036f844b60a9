// Layouts are written by looking at them.
#pragma once
#include "gameui/node.h"

/// Draws a layout as its screen would show it, with the boxes and names of its nodes over it.
void previewLayout(std::string_view layout);
