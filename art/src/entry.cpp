// The way into the game.
#include "building.h"
#include "nature.h"
#include "painters.h"

namespace art {

/// A town gate before the hills, in a strip.
void roadToOffice(Canvas& canvas, const Values&) {
    paintPart(canvas, backdrop, canvas.all(), 0.8, {{"mood", "spring"}, {"horizon", "190"}});
    canvas.at({200, 186}, 0.6, [&] {
        drawWall(canvas, -420, 840, 0, 70);
        drawHouse(canvas, {.width = 250, .floors = 2, .gate = true});
    });
    drawWillow(canvas, {40, 190}, 160, 2);
    drawBlossomTree(canvas, {366, 192}, 150, palette::rose, 4);
}

/// A pavilion on the shore of a lake, under much sky.
void ferry(Canvas& canvas, const Values&) {
    using namespace palette;
    paintPart(canvas, backdrop, canvas.all(), 1, {{"mood", "lake"}, {"horizon", "440"}});
    drawWater(canvas, {0, 430, canvas.width(), canvas.height() - 430}, 2);
    drawBridge(canvas, {290, 500}, 190);
    for (const Point shore : {Point{50, 540}, Point{540, 550}})
        canvas.draw(oval(shore, 180, 64), {leaf.light(0.5), leaf.light(0.15)}, 1.4);
    canvas.at({90, 512}, 0.8, [&] { drawPavilion(canvas, 110, 90, jade); });
    drawWillow(canvas, {540, 530}, 190, 3);
    drawRock(canvas, {460, 540}, 60, 2);
}

}  // namespace art
