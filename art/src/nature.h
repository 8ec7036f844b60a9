// Mountains, trees, water and clouds, in the blue and green of old landscapes.
#pragma once
#include "canvas.h"

namespace art {

void drawSky(Canvas& canvas, Box box, Colour top, Colour bottom);
void drawMountains(Canvas& canvas, Box box, Colour colour, int seed);  // peaks within the box, mist at its foot
void drawCloud(Canvas& canvas, Point middle, double width, Colour colour);
void drawMist(Canvas& canvas, Box box, Colour colour);
void drawWater(Canvas& canvas, Box box, int seed);
void drawPine(Canvas& canvas, Point foot, double height, int seed, bool snowy = false);
void drawBlossomTree(Canvas& canvas, Point foot, double height, Colour blossom, int seed);
void drawWillow(Canvas& canvas, Point foot, double height, int seed);
void drawBamboo(Canvas& canvas, Point foot, double height, int seed);
void drawRock(Canvas& canvas, Point foot, double width, int seed);
void drawBridge(Canvas& canvas, Point middle, double width);
void drawCrane(Canvas& canvas, Point middle, double size);

}  // namespace art
