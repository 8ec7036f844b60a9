// The way into the game.
#include "building.h"
#include "nature.h"
#include "painters.h"

namespace art {

/// A town gate before the hills, in a strip.
void roadToOffice(Canvas& canvas, const Values&) {
    // The backdrop is painted first and covers the canvas; wall, gate and trees then stand near
    // its lower edge.
    paintPart(canvas, backdrop, canvas.all(), 0.8, {{"mood", "spring"}, {"horizon", "190"}});
    // Positions inside are scaled by 0.6 about {200, 186}: the wall from -420 to 840 runs from -52
    // to 704 on the canvas. The gate house follows the wall so as to stand before it.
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
    // The water starts 10 above the horizon handed to the backdrop and overlaps it, so no seam
    // shows.
    drawWater(canvas, {0, 430, canvas.width(), canvas.height() - 430}, 2);
    drawBridge(canvas, {290, 500}, 190);
    // The shores come after the bridge and cover what lies of its ends within them; pavilion,
    // willow and rock come later still, since they stand on the shores.
    for (const Point shore : {Point{50, 540}, Point{540, 550}})
        canvas.draw(oval(shore, 180, 64), {leaf.light(0.5), leaf.light(0.15)}, 1.4);
    canvas.at({90, 512}, 0.8, [&] { drawPavilion(canvas, 110, 90, jade); });
    drawWillow(canvas, {540, 530}, 190, 3);
    drawRock(canvas, {460, 540}, 60, 2);
}

static void waves(Canvas& canvas, Box box) {
    using namespace palette;
    canvas.fill(rect(box), {rgb(0x2f6a7c), indigoDeep.dark(0.3)});
    canvas.within(rect(box), [&] {
        for (int row = 0; row < 6; ++row)
            for (double x = box.x - 60 + row % 2 * 37.5; x < box.x + box.width + 60; x += 75) {
                // Rows are 21 apart and the circles 40 in radius, so each row covers the lower
                // part of the one behind and leaves its crests as scales. This works only from the
                // top row down.
                const Point middle{x, box.y + 50. + row * 21};
                const Colour colour = rgb(0x2f7f92).mix(indigoDeep, row / 6.0);
                canvas.draw(circle(middle, 40), {colour.light(0.15), colour.dark(0.3)}, 1.6);
                for (const double radius : {33., 25., 17., 9.})
                    canvas.line(circle(middle, radius), goldLight.fade(0.55), 2);
            }
    });
}

static void eaves(Canvas& canvas, Box box) {
    using namespace palette;
    // The line where the tiles end; the beam takes the lowest 40 of the box, and the hanging
    // pieces are placed from here.
    const double edge = box.y + box.height - 40;
    const Colour tile = rgb(0x4d6a72);
    canvas.fill(rect(box), {tile.dark(0.55), tile.dark(0.1)});
    canvas.fill(rect({box.x, edge, box.width, 40}), {woodDeep.dark(0.4), lacquerDeep});
    for (double x = box.x + 15; x < box.x + box.width; x += 30) {
        // Tile ridges 16 wide stand 30 apart, and the dark ground shows as a furrow between them.
        // They start 4 above the box and overlap what lies there, so the waves have to be painted
        // first.
        canvas.draw(rect({x - 8, box.y - 4, 16, edge - box.y + 4}), {tile.light(0.25), tile.dark(0.45), Fill::across},
                    1.6);
        for (double y = box.y + 18; y < edge - 8; y += 26)
            canvas.line(Shape().move({x - 8, y}).line({x + 8, y}), tile.dark(0.6), 1.6);
        // The drip tile hangs midway between two ridges and goes under the round end tiles on both
        // sides: this ridge's is painted right after it, the next one's in the next turn.
        canvas.draw(path("M-11 0 Q0 8 11 0 Q10 18 0 25 Q-10 18 -11 0 Z").moved(x + 15, edge - 3),
                    {jade.light(0.2), jadeDeep}, 1.6);
        canvas.draw(circle({x, edge + 2}, 11), {goldLight, goldDeep}, 1.8);
        canvas.line(petals({x, edge + 2}, 4, 2, 7), woodDeep.fade(0.7), 1.4);
    }
}

/// Of the bars of tall phones the lower one shows the upper half, the upper one the lower half: the rest lies outside.
void wavesAndEaves(Canvas& canvas, const Values&) {
    const double half = canvas.height() / 2;
    waves(canvas, {0, 0, canvas.width(), half});
    eaves(canvas, {0, half, canvas.width(), half});
}

}  // namespace art
