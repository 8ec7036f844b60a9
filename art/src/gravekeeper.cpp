// The tomb: its gate, its hall, the cells of its board and what lives in them.
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

static constexpr Colour rock = rgb(0x5a5a6a), depth = rgb(0x120e18), ghostLight = rgb(0x6fe0c0, 0.5);

static void drawBricks(Canvas& canvas, Box wall, double length, Colour colour) {
    const double height = length * 0.45;
    Chance chance(3);
    canvas.fill(rect(wall), colour.dark(0.6));
    canvas.within(rect(wall), [&] {
        for (int line = 0; line * height < wall.height; ++line)
            for (double x = line % 2 * -length / 2; x < wall.width; x += length) {
                const Colour own = colour.dark(chance.real(0, 0.25));
                const Box brick{wall.x + x, wall.y + line * height, length, height};
                canvas.fill(rect(brick.inner(1.5), 4), {own.light(0.12), own});
            }
    });
}

static void drawTorch(Canvas& canvas, Point at) {
    canvas.glow(at, 170, rgb(0xffa040, 0.45));
    canvas.draw(path("M-7 30 H7 L4 110 H-4 Z M-26 12 H26 L14 34 H-14 Z").moved(at.x, at.y), {goldDeep, woodDeep});
    canvas.fill(path("M0 12 Q-34 4 -12 -30 Q-8 -14 0 -56 Q34 -8 0 12 Z").moved(at.x, at.y), {goldLight, amber});
}

/// Two leaves of stone under a roof, around the middle of their threshold.
static void drawPortal(Canvas& canvas, bool isOpen) {
    canvas.draw(rect({-210, -350, 420, 350}), {stone, stoneDeep}, 3);
    const Shape door = path("M-130 0 V-200 Q-130 -280 0 -280 Q130 -280 130 -200 V0 Z");
    canvas.draw(door, isOpen ? Fill(depth) : Fill(rock.light(0.15), rock.dark(0.3)), 4);
    canvas.within(door, [&] { canvas.glow({0, -40}, isOpen ? 200 : 120, ghostLight); });
    canvas.bothSides(0, [&] {
        canvas.draw(rect({150, -340, 44, 340}), {lacquer.dark(0.2), lacquerDeep, Fill::across});
        drawTorch(canvas, {280, -190});
        if (isOpen) return;
        canvas.line(path("M0 0 V-280"), depth, 4);
        canvas.line(circle({34, -120}, 17), gold, 5);
        for (int stud = 0; stud < 8; ++stud)
            canvas.draw(circle({72. + stud % 2 * 34, -200. + stud / 2 * 52}, 6), gold, 1);
    });
    canvas.draw(
        path("M-290 -380 Q-220 -370 -180 -440 H180 Q220 -370 290 -380 Q260 -336 210 -340 H-210 Q-260 -336 -290 -380 Z"),
        {jadeDeep.light(0.15), jadeDeep.dark(0.4)}, 3);
    canvas.draw(rect({-96, -344, 192, 54}, 6), woodDeep);
    canvas.write("来者请擦鞋", {0, -317}, {.size = 30, .colour = gold});
    for (const double step : {0, 1, 2})
        canvas.draw(rect({-220 - 30 * step, 24 * step, 440 + 60 * step, 24}), {stone, stoneDeep});
}

/// A mound by night, with its door closed or "open".
void tombGate(Canvas& canvas, const Values& values) {
    const double width = canvas.width(), height = canvas.height(),
                 foot = values.has("open") ? height - 110 : height * 0.62;
    paintPart(canvas, backdrop, {0, 0, width, foot}, 1, {{"mood", "moon"}});
    const Shape mound = oval({width / 2, foot}, width * 0.72, 470);
    canvas.within(mound, [&] { drawBricks(canvas, {0, foot - 470, width, 470}, 96, rock); });
    canvas.fill(rect({0, foot, width, height - foot}), {stoneDeep, depth});
    canvas.at({width / 2, foot}, 1, [&] { drawPortal(canvas, values.has("open")); });
}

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
    const Shape slab = rect(box, 8),
                flower = petals(box.middle(), static_cast<int>(values.number("petals", 6)), 17, 30);
    canvas.shadow(slab, 4, {0, 2});
    canvas.fill(slab, {colour.light(0.18), colour.dark(0.12)});
    canvas.line(slab, colour.dark(0.6), 2);
    canvas.line(rect(box.inner(7), 4), colour.dark(0.35), 1.5);
    canvas.fill(flower.moved(0, 2), colour.dark(0.45));
    canvas.fill(flower, {colour.light(0.3), colour});
    canvas.line(flower, colour.dark(0.45), 1.5);
    canvas.fill(petals(box.middle(), 4, 5, 10), colour.dark(0.4));
}

void tombCell(Canvas& canvas, const Values& values) {
    drawBricks(canvas, canvas.all(), 56, values.has("dug") ? stoneDeep : parchment.dark(0.3));
    const Shape hole = path("M8 16 L30 5 L62 9 L96 4 L107 30 L103 66 L108 102 L80 113 L44 108 L12 113 L4 80 L9 50 Z");
    if (values.has("dug")) canvas.draw(hole, {rock.dark(0.2), depth, Fill::outward});
    canvas.line(rect(canvas.all()), depth, 3);
}

namespace {
/// The right half of a creature that reaches from -100 to 100.
struct Monster {
    Colour hide, limb;
    const char *limbs, *body, *head;
    Point eye;
    const char* marks;
};
}  // namespace

static const Monster monsters[] = {
    {lacquer,
     gold,  // the torch dragon
     "M14 -66 L30 -98 L34 -80 L52 -92 L40 -60 Z M34 -46 L74 -54 L52 -34 L78 -22 L34 -18 Z",
     "M0 -20 H24 Q16 24 44 36 Q76 40 68 58 Q100 66 88 86 Q60 100 0 96",
     "M0 -74 Q42 -74 42 -42 Q40 -20 22 -6 Q14 6 0 6",
     {19, -44},
     "M0 20 H16 M0 36 H22 M0 60 Q40 66 68 58 M0 -70 V-54"},
    {sky,
     ink,  // the drowned woman
     "M0 -92 Q52 -92 52 -34 Q56 10 94 30 Q70 34 62 24 Q70 60 92 80 Q56 76 40 40 H0 Z",
     "M0 -14 Q34 -12 38 30 L52 92 L32 80 L18 96 L0 84",
     "M0 -78 Q6 -60 30 -54 Q32 -12 0 -6",
     {14, -42},
     "M16 -8 L0 20 M0 42 H38"},
    {indigo.light(0.2),
     jade,  // the water monster
     "M30 20 Q76 30 74 -22 Q84 -44 96 -26 Q100 56 34 50 Z M24 44 Q56 86 92 66 Q84 104 40 88 Q14 76 6 50 Z M30 -60 L62 "
     "-80 L48 -34 Z",
     "M0 0 H40 Q50 60 0 70",
     "M0 -84 Q54 -80 54 -20 Q50 24 0 26",
     {24, -26},
     "M8 -66 Q16 -58 24 -66 M0 48 Q16 50 28 42"},
    {lacquer.light(0.12),
     amber,  // the red beast
     "M0 -84 L24 -96 L34 -78 L62 -82 L60 -56 L84 -44 L66 -24 L82 0 L52 6 L0 30 Z M52 60 Q96 56 88 14 Q106 70 56 82 Z",
     "M0 0 H42 Q62 40 56 78 Q70 96 44 96 H22 L16 66 H0",
     "M0 -68 L22 -66 L42 -84 L44 -50 Q54 -4 0 12",
     {21, -38},
     "M32 86 V96 M44 86 V96 M0 -62 V-48"},
    {jade,
     jadeDeep,  // the sea ape
     "M30 -6 Q90 -6 92 74 L98 92 L70 90 Q72 34 36 30 Z M34 -60 L68 -76 L60 -52 L70 -34 L34 -28 Z",
     "M0 -14 Q48 -14 42 50 L56 94 H22 L12 70 H0",
     "M0 -90 L10 -76 Q44 -72 40 -36 Q34 4 0 4",
     {17, -42},
     "M0 24 Q10 34 20 24 M0 44 Q10 54 20 44"},
    {plum,
     amber,  // the fire bat
     "M18 -10 Q50 -70 98 -60 Q84 -30 98 6 Q76 -4 70 32 Q52 14 42 48 Q30 28 16 36 Z",
     "M0 -14 Q32 0 22 50 L26 76 L8 62 H0",
     "M0 -50 L12 -52 L32 -88 L34 -36 Q32 4 0 6",
     {14, -28},
     "M30 -14 L94 -56 M30 -10 L70 28"},
    {leafDeep.light(0.15),
     wood,  // the corpse beetle
     "M44 0 L80 -22 L96 4 L78 -8 L50 16 Z M50 30 L86 26 L98 56 L80 40 L50 46 Z M42 62 L74 68 L78 96 L64 78 L34 76 Z "
     "M14 -56 Q50 -70 16 -98 Q28 -74 4 -64 Z",
     "M0 -24 Q58 -24 56 36 Q48 90 0 94",
     "M0 -64 Q38 -62 36 -26 Q28 -4 0 -4",
     {17, -40},
     "M0 0 V92 M22 8 Q36 44 20 78"},
};

void monster(Canvas& canvas, const Values& values) {
    const Monster& one = monsters[values.whole("no", 1) - 1];
    const auto [x, y] = one.eye;
    canvas.at(canvas.all().middle(), canvas.width() / 208, [&] {
        canvas.bothSides(0, [&] { canvas.draw(path(one.limbs), {one.limb.light(0.2), one.limb.dark(0.2)}, 1.6); });
        canvas.draw(symmetric(path(one.body), 0), {one.hide.light(0.1), one.hide.dark(0.35)}, 1.6);
        canvas.draw(symmetric(path(one.head), 0), {one.hide.light(0.35), one.hide.dark(0.1)}, 1.6);
        canvas.draw(path("M-15 18 Q0 13 15 18 Q0 36 -15 18 Z").moved(0, y), lacquerDeep, 1.2);
        canvas.bothSides(0, [&] {
            canvas.line(path(one.marks), one.hide.dark(0.55), 1.8);
            canvas.draw(path("M-9 2 L10 -7 Q10 9 -9 2 Z").moved(x, y), goldLight, 1.2);
            canvas.fill(oval({x + 2, y}, 1.8, 3.4), ink);
            canvas.draw(path("M5 16 H11 L8 26 Z").moved(0, y), snow, 0.8);
        });
    });
}

}  // namespace art
