// Cliffs as the old masters of blue and green stacked them.
#pragma once
#include "canvas.h"

namespace art {

/// With ledges, moss and a dark side. Its foot has its middle at that place.
void drawCrag(Canvas& canvas, Point foot, double width, double height, Colour colour, int seed);

}  // namespace art
