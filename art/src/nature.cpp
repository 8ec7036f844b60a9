/*
 * Paints sky, water, mountains, plants and small scenery onto a Canvas handed in by the caller,
 * and keeps nothing between calls. The functions that take a Box fill it in the canvas's own
 * units. The others are written in a small space of 100 or 200 units round their foot or middle,
 * with negative y upwards, and Canvas::at brings them to place and size. Where a seed is given,
 * the call makes one Chance from it and draws its irregularities in sequence, so a draw added in
 * the middle shifts those after it.
 */
#include "nature.h"
#include <algorithm>
#include <cmath>
#include "palette.h"

namespace art {

using namespace palette;

void drawSky(Canvas& canvas, Box box, Colour top, Colour bottom) { canvas.fill(rect(box), {top, bottom}); }

void drawMountains(Canvas& canvas, Box box, Colour colour, int seed) {
    Chance chance(seed);
    // x is the middle between the two feet. lean shifts the points near the top and leaves the
    // feet in place. One control point lies at 1.04 of the height, yet the curve stays under it:
    // halfway through that piece it is at 0.98.
    const auto ridge = [&](double x, double high) {  // one mountain, with shoulders
        const double wide = high * chance.real(0.8, 1.3), foot = box.y + box.height,
                     lean = chance.real(-0.15, 0.15) * wide;
        const Shape peak =
            Shape()
                .move({x - wide, foot})
                .curve({x - wide * 0.6, foot - high * 0.2}, {x - wide * 0.42, foot - high * 0.75},
                       {x - wide * 0.2 + lean, foot - high * 0.82})
                .curve({x - wide * 0.1 + lean, foot - high}, {x + wide * 0.06 + lean, foot - high * 1.04},
                       {x + wide * 0.14 + lean, foot - high * 0.9})
                .curve({x + wide * 0.26, foot - high * 0.7}, {x + wide * 0.4, foot - high * 0.5},
                       {x + wide * 0.5, foot - high * 0.42})
                .curve({x + wide * 0.66, foot - high * 0.3}, {x + wide * 0.8, foot - high * 0.08}, {x + wide, foot})
                .close();
        canvas.fill(peak, {colour, colour.mix(snow, 0.75)});
        canvas.within(peak, [&] {
            for (int i = 0; i < 4; ++i) {
                const double at = x + lean + wide * (i * 0.12 - 0.12), top = foot - high * (0.9 - i * 0.1);
                canvas.line(Shape().move({at, top}).curve({at + wide * 0.05, top + high * 0.2},
                                                          {at - wide * 0.04, top + high * 0.3},
                                                          {at + wide * 0.08, top + high * 0.55}),
                            colour.dark(0.35).fade(0.3), 2.4);
            }
        });
        canvas.line(peak, colour.dark(0.3).fade(0.5), 1.4);
    };
    canvas.sinking(box, [&] {
        // Begins 40 before the box and goes on to 120 behind it, so that slopes reach in from both
        // edges. A box 100 high gives steps of 60 to 100 and mountains of 55 to 100. The height
        // has to be above 0, or x would not advance and the loop would not end.
        for (double x = box.x - 40; x < box.x + box.width + 120; x += box.height * chance.real(0.6, 1))
            ridge(x, box.height * chance.real(0.55, 1));
    });
}

void drawCloud(Canvas& canvas, Point middle, double width, Colour colour) {
    canvas.at(middle, width / 200, [&] {
        const Shape body = path(
            "M-100 18 Q-104 2 -82 2 Q-80 -16 -58 -14 Q-50 -36 -22 -30 Q-4 -48 18 -30 Q44 -38 52 -16 Q78 -20 80 2 Q104 "
            "2 100 18 Q60 24 20 18 Q-20 26 -60 20 Q-84 24 -100 18 Z");
        canvas.fill(body, {colour, colour.fade(0.35)});
        // After three curls this repeats the upper edge of body but leaves out the underside, so
        // that the cloud fades away below. A new outline has to be changed in both paths.
        canvas.line(path("M-58 -2 Q-58 -14 -46 -12 Q-36 -10 -40 0 Q-45 6 -50 0 M-8 -14 Q-6 -28 8 -24 Q20 -20 14 -9 Q7 "
                         "-2 2 -10 M48 2 Q50 -8 60 -6 Q68 -2 63 5 M-100 18 Q-104 2 -82 2 Q-80 -16 -58 -14 Q-50 -36 -22 "
                         "-30 Q-4 -48 18 -30 Q44 -38 52 -16 Q78 -20 80 2 Q104 2 100 18"),
                    colour.mix(goldDeep, 0.5).fade(0.5), 1.8);
    });
}

void drawMist(Canvas& canvas, Box box, Colour colour) {
    canvas.fill(rect({box.x, box.y, box.width, box.height / 2}), {colour.fade(0), colour});
    // The lower half begins 0.5 early so that no seam shows where both are at full colour: a box
    // of height 100 at y 0 gives 0 to 50 and 49.5 to 99.5.
    canvas.fill(rect({box.x, box.y + box.height / 2 - 0.5, box.width, box.height / 2}), {colour, colour.fade(0)});
}

void drawWater(Canvas& canvas, Box box, int seed) {
    canvas.fill(rect(box), {rgb(0x9cc6c8), rgb(0x4f8f98)});
    Chance chance(seed);
    canvas.within(rect(box), [&] {
        // One ripple for each 2600 square units: 800 x 130 makes 40, an empty box none.
        for (int i = 0; i < box.width * box.height / 2600; ++i) {
            // The power of 0.8 pushes the ripples downwards, 0.5 becoming 0.57, and wide grows
            // from 16 at the top to 60 at the bottom, so the near water is fuller and coarser.
            const double y = box.y + box.height * std::pow(chance.real(0, 1), 0.8),
                         x = chance.real(box.x - 30, box.x + box.width);
            const double wide = 16 + 44 * (y - box.y) / box.height;
            canvas.line(Shape().move({x, y}).curve({x + wide * 0.3, y - 4}, {x + wide * 0.6, y + 4}, {x + wide, y}),
                        rgb(0xeaf6f2, chance.real(0.2, 0.6)), 1.6);
        }
    });
}

void drawPine(Canvas& canvas, Point foot, double height, int seed, bool snowy) {
    Chance chance(seed);
    // Used last, as the angle: at most 0.16 x 60 = 9.6 degrees to either side, turned about the
    // foot.
    const double lean = chance.real(-0.16, 0.16);
    canvas.at(
        foot, height / 200,
        [&] {
            const Shape trunk = path(
                "M-19 3 C-8 -3 -8 -22 -8 -44 C-9 -70 -12 -96 -2 -130 C2 -150 4 -168 8 -184 L13 -182 C10 -150 8 -110 4 "
                "-90 C-1 -62 4 -34 7 -18 Q10 -4 21 3 Q11 7 4 2 Q-7 8 -19 3 Z");
            canvas.draw(trunk, {wood.light(0.1), woodDeep.light(0.05)}, 1.6);
            // The branches end under pads: {-42, -112}, {44, -128} and {-24, -154} by the pads at
            // {-46, -108}, {46, -124} and {-28, -150}. Move them together.
            canvas.line(path("M-4 -86 Q-26 -96 -42 -112 M4 -100 Q26 -108 44 -128 M0 -128 Q-16 -140 -24 -154"),
                        wood.dark(0.3), 5);
            for (const auto& [x, y, wide] : {std::tuple{-46.0, -108.0, 40.0},
                                             {46.0, -124.0, 42.0},
                                             {-28.0, -150.0, 34.0},
                                             {24.0, -164.0, 32.0},
                                             {6.0, -186.0, 34.0}}) {
                const double w = wide * chance.real(0.9, 1.2);
                const Shape pad = path(
                                      "M-1 0.18 Q-0.9 -0.3 -0.5 -0.28 Q-0.2 -0.62 0.15 -0.38 Q0.55 -0.5 0.62 -0.2 Q1 "
                                      "-0.16 1 0.18 Q0.5 0.34 0 0.24 Q-0.5 0.34 -1 0.18 Z")
                                      .scaled(w, w)
                                      .moved(x, y);
                canvas.draw(pad, {rgb(0x6f9a72), rgb(0x2c5546)}, 1.3);
                canvas.within(pad, [&] {
                    for (double n = -w; n < w; n += 5)
                        canvas.line(Shape().move({x + n, y + w * 0.2}).line({x + n * 0.9, y - w * 0.3}),
                                    rgb(0xbfd6a8, 0.3), 1);
                    // The snow is the pad itself lifted by 0.3 of w. within cuts off what rises
                    // above the pad, and a green rim stays free below.
                    if (snowy) canvas.draw(pad.moved(0, -w * 0.3), {snow, rgb(0xdce6ee)}, 1);
                });
            }
        },
        lean * 60);
}

/// Leaves and blossoms come in clusters: a dark one behind, a light one before.
static void cluster(Canvas& canvas, Point at, double size, Colour colour, Chance& chance) {
    for (int i = 0; i < 16; ++i) {
        // The square root spreads the spots evenly over the disc; without it they would crowd in
        // the middle. chance comes by reference, so each cluster goes on where the last one
        // stopped instead of repeating it.
        const double angle = chance.real(0, 6.28), far = size * std::sqrt(chance.real(0, 1));
        const Point spot{at.x + far * std::cos(angle), at.y + far * 0.62 * std::sin(angle)};
        // Above the middle light passes 0.5 and the spot is lightened, below it is darkened: the
        // topmost reach 0.5 + 0.62 x 0.7 = 0.93, the lowest 0.07.
        const double light = 0.5 - (spot.y - at.y) / size * 0.7;
        canvas.fill(circle(spot, size * chance.real(0.2, 0.36)),
                    light > 0.5 ? colour.light((light - 0.5) * 0.9) : colour.dark((0.5 - light) * 0.5));
    }
}

void drawBlossomTree(Canvas& canvas, Point foot, double height, Colour blossom, int seed) {
    Chance chance(seed);
    canvas.at(foot, height / 200, [&] {
        canvas.draw(path("M-27 4 C-13 -1 -8 -18 -7 -38 C-7 -62 -14 -80 -30 -104 L-24 -108 C-10 -84 -4 -84 0 -96 C6 "
                         "-120 22 -136 34 -148 L38 -143 C22 -122 10 -96 8 -70 C7 -46 7 -30 11 -15 Q16 -2 30 3 Q18 6 10 "
                         "2 Q9 9 2 11 Q-3 9 -4 3 Q-15 9 -27 4 Z"),
                    {wood, woodDeep}, 1.5);
        for (const Point& at :
             {Point{-46, -112}, {44, -136}, {-14, -140}, {18, -164}, {-36, -150}, {58, -108}, {4, -118}})
            cluster(canvas, at, 30, blossom, chance);
        for (int i = 0; i < 26; ++i)
            canvas.fill(petals({chance.real(-74, 78), chance.real(-184, -92)}, 5, 1.2, 4.2, i * 9.0),
                        blossom.light(0.75).fade(0.85));
    });
}

/// Its limbs bend outwards, and from them the twigs hang down: the dark ones behind the trunk, the light ones before.
void drawWillow(Canvas& canvas, Point foot, double height, int seed) {
    Chance chance(seed);
    // out runs from -1 to 1 across the crown, so twigs must be at least 2. Its square lowers the
    // outer twigs, from about -196 in the middle to -152 at the edges. low is the highest place
    // for an end: -84 lets the dark twigs end between -84 and -28, while -142 stops the light ones
    // by -86 and leaves the trunk in sight.
    const auto curtain = [&](int twigs, Colour green, double low) {
        for (int i = 0; i < twigs; ++i) {
            const double out = 2.0 * i / (twigs - 1) - 1, reach = 80 * out + chance.real(-5, 5),
                         top = -196 + 44 * out * out + chance.real(-3, 12), end = chance.real(low, low + 56);
            canvas.line(Shape()
                            .move({reach * 0.35, top + 12})
                            .curve({reach * 0.75, top - 8}, {reach, top + 10}, {reach + chance.real(-2, 2), end}),
                        green.light(chance.real(0, 0.3)), 3.2);
        }
    };
    canvas.at(foot, height / 200, [&] {
        curtain(34, leafDeep.mix(leaf, 0.6), -84);
        canvas.draw(
            path("M-28 4 C-13 -1 -9 -20 -9 -48 C-10 -84 -22 -118 -46 -150 L-41 -155 C-24 -138 -12 -122 -4 -106 C-3 "
                 "-130 0 -150 6 -172 L12 -171 C9 -148 8 -126 10 -108 C18 -124 32 -140 48 -152 L52 -147 C30 -122 "
                 "13 -92 10 -58 C9 -40 9 -28 12 -15 Q17 -2 31 3 Q19 6 11 2 Q10 9 2 11 Q-4 9 -5 3 Q-17 9 -28 4 Z"),
            {wood.light(0.05), woodDeep}, 1.5);
        canvas.fill(
            path("M-74 -128 C-72 -176 -34 -202 2 -200 C40 -202 72 -174 74 -128 Q52 -146 34 -130 Q16 -152 -2 -132 Q-20 "
                 "-152 -38 -130 Q-56 -146 -74 -128 Z"),
            {leaf.mix(jade, 0.2).light(0.15), leaf.mix(jade, 0.2).fade(0)});
        curtain(34, leaf.mix(jade, 0.2), -142);
    });
}

void drawBamboo(Canvas& canvas, Point foot, double height, int seed) {
    Chance chance(seed);
    // At a height of 200 the stems stand 16 apart, from -32 to 32. The tilt is written last but
    // drawn first, since arguments are worked out before at runs the painting; moving it into the
    // lambda would change the grove of a given seed.
    for (int stem = 0; stem < 5; ++stem)
        canvas.at(
            {foot.x + (stem - 2) * height * 0.08, foot.y}, height / 200,
            [&] {
                const Colour green = rgb(0x7fa45c).dark(chance.real(0, 0.3));
                const double tall = chance.real(150, 200);
                canvas.line(Shape().move({0, 0}).line({0, -tall}), green.dark(0.4), 6);
                // Narrower and 0.6 to the left, so more of the dark line shows at the right, 1.7
                // against 0.5.
                canvas.line(Shape().move({-0.6, 0}).line({-0.6, -tall}), green, 3.8);
                for (double y = -20; y > -tall; y -= 24)
                    canvas.line(Shape().move({-3, y}).line({3, y}), green.dark(0.55), 1.6);
                for (int i = 0; i < 16; ++i) {
                    const Point at{0, -tall * chance.real(0.45, 1.02)};
                    canvas.at(
                        at, 1,
                        [&] {
                            canvas.fill(path("M0 0 Q12 -5 26 3 Q12 5 0 0 Z"),
                                        rgb(0x5f9150).light(chance.real(0, 0.35)));
                        },
                        chance.real(-30, 210));
                }
            },
            chance.real(-5, 5));
}

void drawRock(Canvas& canvas, Point foot, double width, int seed) {
    Chance chance(seed);
    canvas.at(foot, width / 100, [&] {
        // The seed moves the outline by at most 1.6 units; cracks and shine stay where they are.
        const double a = chance.real(-8, 8);
        const Shape rock = path(
                               "M-50 0 Q-56 -20 -38 -30 Q-34 -52 -12 -54 Q4 -72 22 -52 Q42 -48 42 -26 Q56 -16 50 0 "
                               "Q26 8 -4 4 Q-32 8 -50 0 Z")
                               .moved(a * 0.2, 0);
        canvas.draw(rock, {rgb(0xb9c4bb), rgb(0x5d6f70)}, 1.8);
        canvas.line(path("M-36 -26 Q-22 -32 -18 -12 M-8 -50 Q2 -38 -4 -20 M22 -48 Q18 -30 32 -14 M8 -30 Q14 -18 8 -6"),
                    rgb(0x3a4a4c, 0.55), 1.8);
        canvas.fill(oval({-14, -46}, 12, 5), rgb(0xffffff, 0.25));
    });
}

void drawBridge(Canvas& canvas, Point middle, double width) {
    canvas.at(middle, width / 200, [&] {
        const Colour stoneLight = rgb(0xddd2bf);
        canvas.draw(path("M-100 20 Q0 -52 100 20 L100 34 Q70 34 62 34 Q0 -34 -62 34 L-100 34 Z"),
                    {stoneLight, rgb(0x94887a)}, 1.8);
        for (int i = -6; i <= 6; ++i) {
            // The posts follow the arch: 100 is half the width, so x * x / 1e4 nears 1 at the
            // ends. Their feet stand at -17 in the middle and at 15 for x = 93, close above the
            // edge of the deck.
            const double x = i * 15.5, y = 20 - 37 * (1 - x * x / 1e4);
            canvas.draw(rect({x - 2.6, y - 22, 5.2, 22}, 1), {snow, stoneLight.dark(0.2)}, 1);
        }
        // The rail crosses the posts below their tops. The thinner light line lies 0.6 higher than
        // the dark one, which leaves a shaded underside.
        canvas.line(path("M-98 6 Q0 -66 98 6"), rgb(0x6d6256), 5);
        canvas.line(path("M-98 5.4 Q0 -66.6 98 5.4"), snow, 3);
    });
}

void drawCrane(Canvas& canvas, Point middle, double size) {
    canvas.at(middle, size / 100, [&] {
        // Wings first, then their dark tips, then the body over their roots. The tips repeat the
        // wing ends {32, -50} and {-62, -24} and have to move with them.
        canvas.draw(path("M-4 4 C-20 -20 -44 -30 -62 -24 C-46 -18 -34 -4 -10 12 Z"), {snow, rgb(0xd5d8d8)}, 1.2);
        canvas.draw(path("M-6 2 C-6 -26 10 -46 32 -50 C22 -34 22 -10 10 10 Z"), {snow, rgb(0xd5d8d8)}, 1.2);
        canvas.fill(path("M32 -50 C22 -46 14 -38 10 -30 L20 -26 C22 -36 26 -44 32 -50 Z M-62 -24 C-52 -26 -42 -22 -36 "
                         "-18 L-36 -10 C-44 -18 -52 -22 -62 -24 Z"),
                    rgb(0x2b2226));
        canvas.draw(path("M-18 8 Q0 -6 18 2 Q34 8 46 0 L62 -8 L48 6 Q34 16 16 14 Q-4 22 -30 18 Z"),
                    {snow, rgb(0xdcdedd)}, 1.2);
        canvas.fill(path("M46 0 L52 -4 L50 1 Z"), lacquer);
        canvas.line(path("M-28 17 L-56 24 M-26 19 L-52 30"), rgb(0x2b2226), 1.8);
    });
}

}  // namespace art
