// Beasts, of round limbs under one light: it comes from the upper left.
#pragma once
#include <vector>
#include "canvas.h"

namespace art {

/// A place on the middle line of a limb, and how thick it is there: from the middle to the skin.
struct Joint {
    double x, y, thick;
};
using Limb = std::vector<Joint>;

enum class Hide { smooth, scales, fur, plates };

void drawLimb(Canvas& canvas, const Limb& limb, Colour colour, Hide hide = Hide::smooth);
/// What is thin and pointed: a claw, a horn, a fang.
void drawSpike(Canvas& canvas, Point from, Point tip, double thick, Colour colour);
/// An eye that shines, with its slit or its round pupil.
void drawBeastEye(Canvas& canvas, Point middle, double size, Colour colour, bool slit = true);

}  // namespace art
