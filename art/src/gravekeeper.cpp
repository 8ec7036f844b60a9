// The tomb: its gate, its hall, the cells of its board and what lives in them.
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

static constexpr Colour rock = rgb(0x5a5a6a), depth = rgb(0x120e18), ghostLight = rgb(0x6fe0c0, 0.5);

// Fills a box with staggered bricks, each 0.45 times as high as it is long. Bricks may stick out
// on the right and below, as the loops stop only past the edge, and the clip trims them. The
// length must be above zero, or the loops would not advance.
static void drawBricks(Canvas& canvas, Box wall, double length, Colour colour) {
    const double height = length * 0.45;
    Chance chance(3);
    // This dark ground remains visible between the bricks, which are drawn a little smaller than
    // their places, and so makes the joints.
    canvas.fill(rect(wall), colour.dark(0.6));
    canvas.within(rect(wall), [&] {
        // Odd rows start half a brick further left, at -48 for a length of 96, which is also why
        // the clip is needed on the left. With rows 43.2 high, a wall of 470 takes eleven of them.
        for (int line = 0; line * height < wall.height; ++line)
            for (double x = line % 2 * -length / 2; x < wall.width; x += length) {
                const Colour own = colour.dark(chance.real(0, 0.25));
                const Box brick{wall.x + x, wall.y + line * height, length, height};
                canvas.fill(rect(brick.inner(1.5), 4), {own.light(0.12), own});
            }
    });
}

static void drawTorch(Canvas& canvas, Point at) {
    // The glow lies beneath holder and flame, so it does not wash out their colours.
    canvas.glow(at, 170, rgb(0xffa040, 0.45));
    canvas.draw(path("M-7 30 H7 L4 110 H-4 Z M-26 12 H26 L14 34 H-14 Z").moved(at.x, at.y), {goldDeep, woodDeep});
    canvas.fill(path("M0 12 Q-34 4 -12 -30 Q-8 -14 0 -56 Q34 -8 0 12 Z").moved(at.x, at.y), {goldLight, amber});
}

/// Two leaves of stone under a roof, around the middle of their threshold.
static void drawPortal(Canvas& canvas, bool isOpen) {
    canvas.draw(rect({-210, -350, 420, 350}), {stone, stoneDeep}, 3);
    const Shape door = path("M-130 0 V-200 Q-130 -280 0 -280 Q130 -280 130 -200 V0 Z");
    canvas.draw(door, isOpen ? Fill(depth) : Fill(rock.light(0.15), rock.dark(0.3)), 4);
    // The light is kept within the door by the clip; an open door gets the wider glow, 200 instead
    // of 120.
    canvas.within(door, [&] { canvas.glow({0, -40}, isOpen ? 200 : 120, ghostLight); });
    canvas.bothSides(0, [&] {
        canvas.draw(rect({150, -340, 44, 340}), {lacquer.dark(0.2), lacquerDeep, Fill::across});
        drawTorch(canvas, {280, -190});
        // Leaves only this lambda: pillar and torch belong to both states, the seam, ring and
        // studs to a closed door, and the roof and steps below are drawn either way.
        if (isOpen) return;
        canvas.line(path("M0 0 V-280"), depth, 4);
        canvas.line(circle({34, -120}, 17), gold, 5);
        // Two columns of four, by remainder and integer division: stud 5 is in column 1 and row 2,
        // at 106, -96.
        for (int stud = 0; stud < 8; ++stud)
            canvas.draw(circle({72. + stud % 2 * 34, -200. + stud / 2 * 52}, 6), gold, 1);
    });
    canvas.draw(
        path("M-290 -380 Q-220 -370 -180 -440 H180 Q220 -370 290 -380 Q260 -336 210 -340 H-210 Q-260 -336 -290 -380 Z"),
        {jadeDeep.light(0.15), jadeDeep.dark(0.4)}, 3);
    canvas.draw(rect({-96, -344, 192, 54}, 6), woodDeep);
    canvas.write("来者请擦鞋", {0, -317}, {.size = 30, .colour = gold});
    // Each step lies 24 lower and is 60 wider than the one above: 440, 500, 560. Together they
    // reach 72 below the threshold.
    for (const double step : {0, 1, 2})
        canvas.draw(rect({-220 - 30 * step, 24 * step, 440 + 60 * step, 24}), {stone, stoneDeep});
}

/// A mound by night, with its door closed or "open".
void tombGate(Canvas& canvas, const Values& values) {
    // Only the presence of "open" counts, not its value. An open gate stands 110 above the lower
    // edge, which leaves room for the 72 of its steps.
    const double width = canvas.width(), height = canvas.height(),
                 foot = values.has("open") ? height - 110 : height * 0.62;
    paintPart(canvas, backdrop, {0, 0, width, foot}, 1, {{"mood", "moon"}});
    // The oval is centred on the foot, so its lower half lies underground; the bricks fill just
    // the upper 470, and the ground is painted from the foot down.
    const Shape mound = oval({width / 2, foot}, width * 0.72, 470);
    canvas.within(mound, [&] { drawBricks(canvas, {0, foot - 470, width, 470}, 96, rock); });
    canvas.fill(rect({0, foot, width, height - foot}), {stoneDeep, depth});
    canvas.at({width / 2, foot}, 1, [&] { drawPortal(canvas, values.has("open")); });
}

// A wall above and a floor below, meeting at 56% of the height, with a dark arch between them. The
// floor has bricks of 190 against 110 in the wall, so it looks nearer. It has to follow the glow,
// which reaches 140 below the wall and is covered there.
void tombHall(Canvas& canvas, const Values&) {
    const double width = canvas.width(), floor = canvas.height() * 0.56;
    drawBricks(canvas, {0, 0, width, floor}, 110, rock.dark(0.15));
    canvas.draw(path("M-230 0 V-330 Q-230 -500 0 -500 Q230 -500 230 -330 V0 Z").moved(width / 2, floor), depth, 8);
    canvas.glow({width / 2, floor - 160}, 300, ghostLight);
    drawBricks(canvas, {0, floor, width, canvas.height() - floor}, 190, stoneDeep.dark(0.3));
    canvas.bothSides(width / 2, [&] { drawTorch(canvas, {70, floor - 330}); });
}

/// Bricks, or the hole that is left where they were "dug" out.
/// A slab in the wall, with a flower of so many `petals` cut into it.
void tombSlab(Canvas& canvas, const Values& values) {
    const Box box = canvas.all().inner(5);
    const Colour colour = values.colour("colour", parchment).dark(0.25);
    // Without a "petals" value the flower has six.
    const Shape slab = rect(box, 8),
                flower = petals(box.middle(), static_cast<int>(values.number("petals", 6)), 17, 30);
    canvas.shadow(slab, 4, {0, 2});
    canvas.fill(slab, {colour.light(0.18), colour.dark(0.12)});
    canvas.line(slab, colour.dark(0.6), 2);
    canvas.line(rect(box.inner(7), 4), colour.dark(0.35), 1.5);
    // The dark copy 2 lower has to come before the flower, which leaves just its lower edge
    // showing, as depth.
    canvas.fill(flower.moved(0, 2), colour.dark(0.45));
    canvas.fill(flower, {colour.light(0.3), colour});
    canvas.line(flower, colour.dark(0.45), 1.5);
    canvas.fill(petals(box.middle(), 4, 5, 10), colour.dark(0.4));
}

// As in the gate, the presence of "dug" is what counts; it changes the bricks as well as adding
// the hole. The hole has fixed coordinates, up to 108 across and 113 down, and does not follow the
// size of the canvas, so a smaller cell would cut it off.
void tombCell(Canvas& canvas, const Values& values) {
    drawBricks(canvas, canvas.all(), 56, values.has("dug") ? stoneDeep : parchment.dark(0.3));
    const Shape hole = path("M8 16 L30 5 L62 9 L96 4 L107 30 L103 66 L108 102 L80 113 L44 108 L12 113 L4 80 L9 50 Z");
    if (values.has("dug")) canvas.draw(hole, {rock.dark(0.2), depth, Fill::outward});
    // Drawn last, so that the border runs over both bricks and hole.
    canvas.line(rect(canvas.all()), depth, 3);
}

}  // namespace art
