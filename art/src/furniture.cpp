/*
 * Paints furniture, hangings and windows around the canvas's current origin, so a caller places a
 * piece by moving the origin first. What stands has its foot at y 0 and rises into negative y;
 * curtains and pictures hang down from there, and the round window is centred on it. drawPiece
 * leads from the name of a kind to the function that paints it. Screen, picture and window share
 * one ink landscape. A shelf hands a single seeded Chance to all its books and jars, so the order
 * in which they draw numbers decides how it looks.
 */
#include "furniture.h"
#include <map>
#include "building.h"
#include "nature.h"
#include "palette.h"

namespace art {

using namespace palette;

namespace {

void plank(Canvas& canvas, Box box, Colour colour = wood) {
    canvas.draw(rect(box, 2), {colour.light(0.2), colour.dark(0.25)}, 1.6);
}

/// A small landscape in ink and pale colours.
void landscape(Canvas& canvas, Box box, int seed, bool night = false) {
    // The clip cuts off whatever runs over the box. The order builds depth: the moon before the
    // mountains, and the water, from 80 percent of the height, over the foot of the mountains,
    // whose box reaches down to 87 percent.
    canvas.within(rect(box), [&] {
        drawSky(canvas, box, night ? rgb(0x2c3c68) : rgb(0xcfe3e0), night ? rgb(0x9d9cc4) : rgb(0xfaf1dc));
        if (night)
            canvas.fill(circle({box.x + box.width * 0.68, box.y + box.height * 0.26}, box.width * 0.1), rgb(0xfdf3cf));
        drawMountains(canvas, {box.x, box.y + box.height * 0.25, box.width, box.height * 0.62},
                      night ? rgb(0x4a5a8a) : rgb(0x7ba79c), seed);
        canvas.fill(rect({box.x, box.y + box.height * 0.8, box.width, box.height * 0.2}),
                    night ? rgb(0x3f5878) : rgb(0xa9cbc6));
        drawPine(canvas, {box.x + box.width * 0.2, box.y + box.height}, box.height * 0.62, seed);
    });
}

/// Books that lie on each other, their pages to the front, with a slip that tells the title.
void drawPile(Canvas& canvas, Box place, double foot, Chance& chance) {
    static constexpr Colour covers[] = {indigo, indigo, lacquer, jade, amber, plum};
    double top = foot;
    // Books go up from foot until the pile reaches place.y, which is a goal and not a limit: the
    // last one may stand out by nearly its own thickness, 9 at most. The height in place is not
    // read.
    while (top > place.y) {
        const double thick = chance.real(6, 9), inset = chance.real(0, 4);
        const Colour cover = chance.of(covers);
        top -= thick;
        const Box book{place.x + inset, top, place.width - inset - chance.real(0, 3), thick};
        canvas.draw(rect(book, 1), {cover.light(0.2), cover.dark(0.2)}, 1.1);
        // The pages leave 2 of the cover above and below, which needs books thicker than 4; the
        // thinnest is 6.
        canvas.fill(rect({book.x + 1, book.y + 2, book.width - 5, thick - 4}), {paper, parchment});
    }
    // The slip is 15 long but stops one unit above foot on a low pile: a pile 12 high gets 12 - 5
    // = 7.
    canvas.draw(rect({place.x + place.width * 0.4, top + 4, 8, std::min(15.0, foot - top - 5)}), {snow, paper}, 0.8);
}

/// Wine under a red cloth, or cups that wait for it.
void drawWine(Canvas& canvas, Point foot, double height, Chance& chance) {
    static constexpr Colour clays[] = {rgb(0x8a5a3a), rgb(0x6f4630), rgb(0x4f6a5c), rgb(0x9a7a50)};
    canvas.at(foot, height / 44, [&] {
        if (chance.whole(4) == 0) {
            for (int i = 0; i < 3; ++i)
                canvas.draw(path("M-11 -9 H11 Q10 0 0 0 Q-10 0 -11 -9 Z").moved(0, -i * 7.0), {snow, jadeLight}, 1.2);
            return;
        }
        const Colour clay = chance.of(clays);
        canvas.draw(path("M-8 -32 H8 Q16 -28 16 -16 Q16 -4 9 0 H-9 Q-16 -4 -16 -16 Q-16 -28 -8 -32 Z"),
                    {clay.light(0.25), clay.dark(0.25)}, 1.4);
        canvas.draw(path("M-9 -40 Q0 -45 9 -40 L12 -28 Q0 -24 -12 -28 Z"), {lacquer.light(0.1), lacquerDeep}, 1.2);
        canvas.draw(path("M0 -24 L8 -15 L0 -6 L-8 -15 Z"), {goldLight, gold}, 1);
    });
}

}  // namespace

void drawShelf(Canvas& canvas, double width, double height, int seed, bool holdsWine) {
    Chance chance(seed + 40);
    const double left = -width / 2;
    canvas.fill(oval({0, 2}, width * 0.55, 7), rgb(0x1c0a08, 0.35));
    canvas.draw(rect({left, -height, width, height}, 3), {woodDeep.light(0.06), woodDeep}, 2);
    // At least 62 goes to one shelf, and the rest is shared out. A height of 300 gives 4 shelves
    // and a step of 73; below 62 there is none, and only the case and its top board appear.
    const int shelves = static_cast<int>(height / 62);
    // The 8 held back are the room for the lowest board: at height 300 the last foot is at -8, and
    // the board, 7 high, ends at -1.
    const double step = (height - 8) / shelves;
    for (int i = 0; i < shelves; ++i) {
        const double foot = -height + step * (i + 1);
        canvas.fill(rect({left + 6, foot - step + 7, width - 12, step - 8}), {rgb(0x1d0f0b), rgb(0x3d2418)});
        // Things fill the shelf from left to right with gaps of 4. The loop stops 24 before the
        // right edge while the room ends 8 before it, so the last thing still gets more than 16.
        for (double x = left + 10; x < left + width - 24;) {
            const double room = std::min(left + width - 8 - x, chance.real(28, 40));
            if (holdsWine) drawWine(canvas, {x + room / 2, foot}, std::min(room * 1.25, step * 0.82), chance);
            else if (chance.real(0, 1) < 0.2)  // something nice between the books
                canvas.draw(
                    path("M-5 -22 H5 Q4 -15 10 -8 Q12 0 0 0 Q-12 0 -10 -8 Q-4 -15 -5 -22 Z").moved(x + 14, foot),
                    {rgb(0xdfeeea), jade}, 1.2);
            else drawPile(canvas, {x, foot - step * chance.real(0.4, 0.78), room, 0}, foot, chance);
            x += room + 4;
        }
        plank(canvas, {left, foot, width, 7});
    }
    plank(canvas, {left - 5, -height - 6, width + 10, 10});
}

void drawVase(Canvas& canvas, double height, Colour colour, Colour blossom) {
    canvas.at({0, 0}, height / 200, [&] {
        canvas.fill(oval({0, 2}, 34, 6), rgb(0x1c0a08, 0.35));
        canvas.line(path("M0 -84 Q-6 -120 -30 -152 M0 -84 Q4 -130 26 -184 M2 -110 Q24 -124 44 -132 M-12 -128 Q-34 -128 "
                         "-50 -116"),
                    woodDeep.light(0.1), 4.4);
        // The first four blossoms sit on the ends of the four twigs above, so a twig that is
        // changed needs its blossom moved too. x also serves as the last argument, which keeps the
        // blossoms from looking alike.
        for (const Point& at : {Point{-30, -152},
                                {26, -184},
                                {44, -132},
                                {-50, -116},
                                {14, -152},
                                {-12, -130},
                                {28, -124},
                                {-26, -134},
                                {20, -170}})
            canvas.draw(petals(at, 5, 4, 11, at.x), {blossom.light(0.45), blossom}, 0.9);
        const Shape body =
            path("M-13 -88 H13 Q11 -72 24 -58 Q40 -36 24 -8 L20 0 H-20 L-24 -8 Q-40 -36 -24 -58 Q-11 -72 -13 -88 Z");
        canvas.draw(body, {colour.light(0.5), colour.dark(0.1)}, 2);
        canvas.within(body, [&] {
            canvas.line(petals({0, -36}, 5, 6, 16), snow.fade(0.85), 2.4);
            canvas.line(path("M-40 -64 H40 M-40 -12 H40"), snow.fade(0.7), 2);
        });
        canvas.fill(oval({-13, -44}, 5, 13), rgb(0xffffff, 0.4));
    });
}

void drawDesk(Canvas& canvas, double width) {
    const double half = width / 2;
    canvas.fill(oval({0, 3}, half * 1.05, 10), rgb(0x1c0a08, 0.35));
    for (const double side : {-1.0, 1.0}) {
        plank(canvas, {side * (half - 24) - 9, -70, 18, 72}, wood.dark(0.1));
        canvas.line(Shape()
                        .move({side * (half - 34), -66})
                        .curve({side * (half - 42), -48}, {side * (half - 52), -62}, {side * (half - 66), -62}),
                    wood.dark(0.3), 5);
    }
    canvas.draw(path("M-1 -84 H1 L0.96 -66 H-0.96 Z").scaled(half, 1), {wood.light(0.35), wood.dark(0.1)}, 2);
    // What lies on the desk has fixed sizes; paper, dark block and pot reach down to -83, just
    // over the back edge of the top at -84. The first two keep to the middle, while pot and books
    // follow the ends. Below a width of 296 the pot runs into the block: 148 - 74 = 74 is where
    // the block ends.
    canvas.draw(rect({-52, -92, 84, 9}, 2), {snow, paperShade}, 1.4);
    canvas.draw(rect({48, -96, 26, 13}, 2), {ink, woodDeep}, 1.2);
    canvas.draw(rect({half - 74, -112, 22, 29}, 3), {jadeLight, jade}, 1.4);
    for (int i = -1; i <= 1; ++i)
        canvas.line(Shape().move({half - 63 + i * 5.0, -110}).line({half - 63 + i * 9.0, -142}), wood.light(0.2), 3.4);
    for (int i = 0; i < 3; ++i)
        canvas.draw(rect({-half + 22 + i * 3.0, -94 - i * 10.0, 62, 10}, 1),
                    i % 2 ? Fill{lacquer.light(0.1), lacquer} : Fill{indigo.light(0.1), indigo}, 1.2);
}

void drawScreen(Canvas& canvas, double width, double height, int seed) {
    const double panel = width / 4;
    canvas.fill(oval({0, 2}, width * 0.54, 8), rgb(0x1c0a08, 0.3));
    canvas.draw(rect({-width / 2 - 5, -height - 5, width + 10, height + 5}, 3), {wood.light(0.1), woodDeep}, 2);
    // One landscape runs behind all four panels, and the five posts are laid over it afterwards,
    // so that the view goes on from panel to panel.
    landscape(canvas, {-width / 2 + 3, -height + 4, width - 6, height * 0.78}, seed);
    canvas.fill(rect({-width / 2 + 3, -height * 0.2, width - 6, height * 0.17}), {lacquer.dark(0.1), lacquerDeep});
    for (int i = 0; i <= 4; ++i)
        plank(canvas, {-width / 2 + i * panel - 4, -height - 3, 8, height + 3}, wood.dark(i % 2 ? 0 : 0.2));
    for (int i = 0; i < 4; ++i)
        canvas.line(petals({-width / 2 + (i + 0.5) * panel, -height * 0.115}, 4, 3, height * 0.05, 45), gold, 2);
}

void drawThrone(Canvas& canvas, double width) {
    canvas.at({0, 0}, width / 200, [&] {
        canvas.fill(oval({0, 4}, 120, 12), rgb(0x1c0a08, 0.4));
        // Each step is 12 high and 20 narrower than the one below; the third ends at -36, where
        // the back begins. At scale 1 the lowest is 240 wide, so the throne takes up 1.2 times the
        // width it is given.
        for (int i = 0; i < 3; ++i)
            canvas.draw(rect({-120 + i * 10.0, -12 - i * 12.0, 240 - i * 20.0, 12}, 2), {rgb(0xd9cdb8), rgb(0x9a8c78)},
                        1.6);
        canvas.draw(path("M-78 -36 V-150 Q-84 -186 -52 -188 Q-36 -216 0 -222 Q36 -216 52 -188 Q84 -186 78 -150 V-36 Z"),
                    {goldLight.dark(0.08), goldDeep}, 2.4);
        canvas.draw(path("M-60 -50 V-146 Q-62 -168 -38 -170 Q0 -196 38 -170 Q62 -168 60 -146 V-50 Z"),
                    {lacquer, lacquerDeep}, 2);
        canvas.line(petals({0, -124}, 8, 8, 34), gold, 3);
        canvas.draw(circle({0, -124}, 9), {goldLight, gold}, 1.4);
        canvas.draw(rect({-74, -74, 148, 22}, 6), {lacquer.light(0.2), lacquer}, 1.8);
        for (const double side : {-1.0, 1.0}) {
            canvas.draw(rect({side * 84 - 12, -98, 24, 64}, 5), {goldLight.dark(0.1), goldDeep}, 1.8);
            canvas.draw(circle({side * 84, -102}, 14), {goldLight, goldDeep}, 1.6);
        }
    });
}

void drawBed(Canvas& canvas, double width, Colour silk) {
    // Built at 320 between the outer edges of the posts. From back to front come the wall, the
    // bedding, the front board, the posts and the canopy; the curtains are last and slightly
    // transparent.
    canvas.at({0, 0}, width / 320, [&] {
        canvas.fill(oval({0, 4}, 176, 12), rgb(0x1c0a08, 0.35));
        canvas.fill(rect({-150, -262, 300, 220}), {woodDeep, wood.dark(0.3)});
        canvas.draw(rect({-152, -104, 304, 56}, 14), {silk.light(0.35), silk}, 2);
        canvas.draw(rect({-136, -124, 84, 34}, 14), {snow, silk.light(0.6)}, 1.6);
        for (int i = 0; i < 5; ++i) canvas.fill(petals({-30 + i * 40.0, -76}, 5, 3, 10), gold.fade(0.8));
        plank(canvas, {-164, -54, 328, 46}, wood);
        canvas.line(rect({-148, -44, 296, 26}, 6), gold.fade(0.7), 2.4);
        for (const double x : {-160.0, 146.0}) plank(canvas, {x, -268, 14, 268}, wood.dark(0.1));
        plank(canvas, {-170, -286, 340, 24}, wood.light(0.05));
        for (const double side : {-1.0, 1.0})
            canvas.draw(Shape()
                            .move({side * 4, -264})
                            .curve({side * 60, -240}, {side * 118, -190}, {side * 122, -140})
                            .curve({side * 124, -100}, {side * 134, -70}, {side * 128, -50})
                            .line({side * 150, -50})
                            .line({side * 150, -264})
                            .close(),
                        {silk.light(0.3).fade(0.92), silk.dark(0.1).fade(0.92)}, 1.6);
    });
}

void drawCandleStand(Canvas& canvas, double height) {
    // height reaches to the dish alone. Candle and flame add 52 above it: the flame stands on
    // -height - 27 and is 25 high. The glow goes first, to stay behind the metal.
    canvas.glow({0, -height - 24}, 110, rgb(0xffc868, 0.5));
    canvas.fill(oval({0, 2}, 26, 6), rgb(0x1c0a08, 0.35));
    canvas.line(Shape().move({0, 0}).line({0, -height}), goldDeep.dark(0.3), 8);
    canvas.line(Shape().move({0, 0}).line({0, -height}), gold, 4.4);
    canvas.draw(path("M-24 2 Q0 -12 24 2 Z M-18 0 H18 L10 10 H-10 Z").moved(0, 0), {goldLight, goldDeep}, 1.4);
    canvas.draw(oval({0, -height}, 20, 6), {goldLight, goldDeep}, 1.4);
    canvas.draw(rect({-6, -height - 26, 12, 25}, 2), {lacquer.light(0.2), lacquer}, 1.2);
    canvas.fill(path("M0 0 Q-9 -10 0 -25 Q9 -10 0 0 Z").moved(0, -height - 27), {rgb(0xfff6c8), amber});
}

void drawWeapons(Canvas& canvas, double width) {
    canvas.at({0, 0}, width / 200, [&] {
        canvas.fill(oval({0, 2}, 110, 8), rgb(0x1c0a08, 0.35));
        for (int i = 0; i < 5; ++i) {
            const double x = -72 + i * 36;
            canvas.line(Shape().move({x, -8}).line({x, -178}), woodDeep, 7);
            canvas.line(Shape().move({x, -8}).line({x, -178}), i % 2 ? lacquer : wood.light(0.2), 4);
            const Shape blade = i % 2 ? path("M0 -40 Q-10 -20 -5 0 H5 Q10 -20 0 -40 Z")
                                      : path("M0 -36 L-4 0 H4 Z M3 -22 Q22 -26 18 0 Q10 -8 3 -6 Z");
            // The blade starts 2 below the end of the shaft, and the red ball covers the joint.
            // Rails and posts follow after the loop, so that they seem to hold the weapons.
            canvas.draw(blade.moved(x, -176), {rgb(0xeef2f5), rgb(0x8a97a2)}, 1.4);
            canvas.fill(circle({x, -172}, 5), lacquer);
        }
        for (const double y : {-112.0, -34.0}) plank(canvas, {-98, y, 196, 13});
        for (const double x : {-98.0, 84.0}) plank(canvas, {x, -126, 14, 128}, wood.dark(0.15));
    });
}

/// A place behind bars.
void drawCell(Canvas& canvas, double width, double height) {
    const Box cell{-width / 2, -height, width, height};
    canvas.draw(rect(cell, 4), {rgb(0x15100f), rgb(0x3a302a)}, 3);
    for (int i = 0; i <= 6; ++i) {
        // Seven bars make six gaps. The width less one bar, 10, is shared out, so the last one
        // ends flush: at width 130 they begin 20 apart and the seventh covers 120 to 130, counted
        // from the left edge.
        const Box bar{cell.x + i * (width - 10) / 6, cell.y, 10, height};
        canvas.draw(rect(bar, 2), {wood.light(0.1), woodDeep, Fill::across}, 1.2);
    }
    plank(canvas, {cell.x - 4, cell.y + height * 0.43, width + 8, 14});
}

void drawCurtain(Canvas& canvas, double width, double height, Colour colour) {
    for (const double side : {-1.0, 1.0}) {
        // side gives all three their sign. At width 200 the right half hangs from 100 in to 40 at
        // the top and is gathered at 86.
        const double edge = side * width / 2, inner = side * width * 0.2, knot = side * width * 0.43;
        const Shape cloth =
            Shape()
                .move({edge, 0})
                .line({inner, 0})
                .curve({inner, height * 0.3}, {knot, height * 0.42}, {knot, height * 0.56})
                .curve({knot - side * 4, height * 0.75}, {knot - side * 16, height * 0.9}, {knot - side * 12, height})
                .line({edge, height})
                .close();
        canvas.shadow(cloth, 12, {0, 5}, rgb(0x1c0a08, 0.4));
        canvas.draw(cloth, {colour.light(0.15), colour.dark(0.3)}, 1.8);
        canvas.within(cloth, [&] {
            for (int i = 0; i < 6; ++i) {
                // Folds are spread evenly from edge to inner above and from edge to knot below, so
                // they draw together with the cloth: at width 200 the fourth one on the right
                // starts at 70 and goes down at 93.
                const double x = edge + (inner - edge) * i / 6;
                canvas.line(Shape().move({x, 0}).curve({x, height * 0.3}, {edge + (knot - edge) * i / 6, height * 0.4},
                                                       {edge + (knot - edge) * i / 6, height}),
                            colour.dark(0.5).fade(0.45), 3);
            }
        });
        canvas.draw(rect({std::min(knot, edge) - 2, height * 0.54, std::abs(edge - knot) + 4, 13}, 4),
                    {goldLight, goldDeep}, 1.4);
    }
    canvas.draw(rect({-width / 2, -4, width, 26}, 2), {colour, colour.dark(0.3)}, 1.6);
    // The scallops are 26 wide and stand 28 apart, the first 14 in from the edge, so a width that
    // is a multiple of 28 comes out even: 280 takes ten.
    for (double x = -width / 2 + 14; x < width / 2; x += 28)
        canvas.draw(path("M-13 0 H13 Q12 16 0 20 Q-12 16 -13 0 Z").moved(x, 20), {gold, goldDeep}, 1.2);
}

void drawPicture(Canvas& canvas, double width, double height, int seed) {
    const double left = -width / 2;
    canvas.line(Shape().move({0, -16}).line({left * 0.6, 0}).move({0, -16}).line({-left * 0.6, 0}), woodDeep, 2);
    canvas.shadow(rect({left, 0, width, height}), 7, {0, 4});
    canvas.draw(rect({left, 0, width, height}), {parchment.light(0.2), parchment}, 1.4);
    landscape(canvas, {left + 7, height * 0.12, width - 14, height * 0.72}, seed);
    for (const double y : {-3.0, height - 4})
        canvas.draw(rect({left - 8, y, width + 16, 8}, 3), {wood.light(0.1), woodDeep}, 1.3);
}

// radius is that of the view; the frame adds 12 all round, so radius 80 takes up 184.
void drawRoundWindow(Canvas& canvas, double radius, bool night, int seed) {
    canvas.draw(circle({0, 0}, radius + 12), {wood.light(0.15), woodDeep}, 2.4);
    canvas.within(circle({0, 0}, radius), [&] {
        landscape(canvas, {-radius, -radius, 2 * radius, 2 * radius}, seed, night);
        if (!night) drawBlossomTree(canvas, {radius * 0.7, radius * 1.1}, radius * 1.6, rose, seed);
        canvas.line(Shape().move({-radius, 0}).line({radius, 0}).move({0, -radius}).line({0, radius}), wood.dark(0.1),
                    0.1);
    });
    canvas.innerShadow(circle({0, 0}, radius), 14, {0, 4});
    canvas.line(circle({0, 0}, radius + 1), gold, 3);
}

// Each entry picks the fields its piece needs and drops the rest, so a field can be without
// effect: the desk ignores height, and a window takes width as its radius. The lambdas capture
// nothing, which is what lets them be stored as plain function pointers. The table is built on the
// first call and kept.
void drawPiece(Canvas& canvas, const Piece& piece) {
    static const std::map<std::string, void (*)(Canvas&, const Piece&)> pieces = {
        {"shelf", [](Canvas& c, const Piece& p) { drawShelf(c, p.width, p.height, p.seed); }},
        {"cellar", [](Canvas& c, const Piece& p) { drawShelf(c, p.width, p.height, p.seed, true); }},
        {"desk", [](Canvas& c, const Piece& p) { drawDesk(c, p.width); }},
        {"screen", [](Canvas& c, const Piece& p) { drawScreen(c, p.width, p.height, p.seed); }},
        {"throne", [](Canvas& c, const Piece& p) { drawThrone(c, p.width); }},
        {"bed", [](Canvas& c, const Piece& p) { drawBed(c, p.width, p.seed % 2 ? plum : p.colour); }},
        {"vase", [](Canvas& c, const Piece& p) { drawVase(c, p.height, p.colour, rose); }},
        {"candles", [](Canvas& c, const Piece& p) { drawCandleStand(c, p.height); }},
        {"weapons", [](Canvas& c, const Piece& p) { drawWeapons(c, p.width); }},
        {"cell", [](Canvas& c, const Piece& p) { drawCell(c, p.width, p.height); }},
        {"flag",
         [](Canvas& c, const Piece& p) {
             drawFlag(c, {0, 0}, p.height, p.colour, "帅");
         }},
        {"lantern",
         [](Canvas& c, const Piece& p) {
             // The cord runs 900 up, so that its upper end need not be worked out from where the
             // lantern hangs.
             c.line(path("M0 0 V-900"), woodDeep, 2);
             drawLantern(c, {0, 0}, p.width);
         }},
        {"picture", [](Canvas& c, const Piece& p) { drawPicture(c, p.width, p.height, p.seed); }},
        {"window", [](Canvas& c, const Piece& p) { drawRoundWindow(c, p.width, p.night, p.seed); }},
    };
    // A kind that is not in the table draws nothing and reports nothing.
    if (const auto found = pieces.find(piece.kind); found != pieces.end()) found->second(canvas, piece);
}

}  // namespace art
