/*
 * Paints houses, city gates, pavilions and their roofs as layers of shapes on a Canvas. The origin
 * is the middle of the foot and y grows downwards, so heights appear as negative numbers.
 * drawHouse lays the shadow and the stairs, then stacks the floors from the bottom up: walls and
 * pillars, beams, lanterns, roof, snow and sign, moving its y up after each floor. drawPavilion
 * does the same with bare columns and one or more roofs, and both share drawRoof. What is drawn
 * later covers what came before, so the order of the calls is part of the picture.
 */
#include "building.h"
#include <cmath>

namespace art {

using namespace palette;

namespace {

constexpr Colour timber = rgb(0x6a2a22), screen = rgb(0xf4dfb4), granite = rgb(0xc9bda9);

/// Carved beams below the eaves, in blue, green and gold.
void brackets(Canvas& canvas, double half, double top) {
    canvas.draw(rect({-half, top, 2 * half, 11}), {indigo.light(0.1), indigoDeep}, 1.2);
    for (double x = -half + 8; x < half - 4; x += 16) {
        canvas.fill(rect({x - 4.5, top + 1.5, 9, 7}, 1.5), jade.light(0.25));
        canvas.fill(circle({x, top + 5}, 1.8), goldLight);
    }
    // The shade of the eaves: it fills the 14 units above the beam and the first unit of the beam
    // itself, fading downwards.
    canvas.fill(rect({-half, top - 14, 2 * half, 15}), {rgb(0x1c0a08, 0.75), rgb(0x1c0a08, 0.1)});
}

/// A lattice door or window, lit from within.
void lattice(Canvas& canvas, Box box) {
    canvas.draw(rect(box, 1), {screen, screen.dark(0.16)}, 1.2);
    // A quarter of the width, but no less than 5, so that narrow windows don't clog. A box 30 wide
    // gets a step of 7.5 and upright bars at 7.5, 15 and 22.5; the loop's - 1 drops a bar that
    // would fall on the frame.
    const double step = std::max(5.0, box.width / 4);
    canvas.within(rect(box), [&] {
        const double sill = box.y + box.height * 0.66;
        for (double x = box.x + step; x < box.x + box.width - 1; x += step)
            canvas.line(Shape().move({x, box.y}).line({x, sill}), timber.fade(0.75), 1.3);
        for (double y = box.y + step; y < sill; y += step)
            canvas.line(Shape().move({box.x, y}).line({box.x + box.width, y}), timber.fade(0.75), 1.3);
        // The panel is given the full height of the box and reaches past its foot; the clip cuts
        // it off there. The 0.34 in the next line is what the sill's 0.66 leaves.
        canvas.fill(rect({box.x, sill, box.width, box.height}), {lacquer.dark(0.05), lacquerDeep});
        canvas.line(rect({box.x + 3, sill + 4, box.width - 6, box.height * 0.34 - 8}, 1), gold.fade(0.7), 1);
    });
    // Drawn after the clip has ended, or the outer half of this line would be cut away.
    canvas.line(rect(box, 1), timber, 2);
}

// Draws bays + 1 columns, the outer two 5 units in from the edges. With half 110 and 5 bays they
// stand 42 apart, from -105 to 105. top is negative, hence the height of -top, and bays must be at
// least 1 because it divides.
void pillars(Canvas& canvas, double half, int bays, double top, Colour colour) {
    for (int i = 0; i <= bays; ++i) {
        const double x = -half + 5 + i * (2 * half - 10) / bays;
        canvas.draw(rect({x - 4.5, top, 9, -top}, 1), {colour.light(0.22), colour.dark(0.4), Fill::across}, 1.2);
        canvas.draw(rect({x - 7, -6, 14, 6}, 2), {granite, stone}, 1);
    }
}

void floorOf(Canvas& canvas, const House& house, double half, bool ground) {
    const double high = house.wall;
    canvas.fill(rect({-half, -high, 2 * half, high}),
                house.open ? Fill{rgb(0x2c1512), rgb(0x6a3a24)} : Fill{timber.dark(0.3), timber});
    // The same spacing as in pillars; if one changes, the windows no longer sit between the
    // columns.
    const double bay = (2 * half - 10) / house.bays;
    if (!house.open)
        for (int i = 0; i < house.bays; ++i)
            lattice(canvas, {-half + 5 + i * bay + 6, -high + 16, bay - 12, high - 17});
    else canvas.glow({0, -high * 0.35}, half * 0.7, rgb(0xffc46a, 0.45));
    pillars(canvas, half, house.bays, -high, house.pillar);
    // The floor on the ground gets no railing. Upper floors do, and so does the lowest one when it
    // stands on a gate.
    if (ground) return;
    for (double x = -half - 6; x <= half + 6; x += 9)
        canvas.line(Shape().move({x, -15}).line({x, 0}), house.pillar.light(0.1), 2.2);
    for (const double y : {-15.0, -2.0})
        canvas.line(Shape().move({-half - 8, y}).line({half + 8, y}), house.pillar.light(0.2), 3);
}

void stairs(Canvas& canvas, double half, double height) {
    canvas.draw(rect({-half, -height, 2 * half, height}, 2), {granite.light(0.3), granite.dark(0.25)}, 1.4);
    canvas.line(Shape().move({-half + 2, -height + 4}).line({half - 2, -height + 4}), granite.light(0.6), 2);
    const double wide = std::min(34.0, half * 0.4);
    // Four steps share height + 5, so the flight runs 5 units below the foot of the platform. For
    // a height of 16 each is 5.25 high, and each is 3 units wider on both sides than the one
    // above.
    for (int i = 0; i < 4; ++i) {
        const double y = -height + i * (height + 5) / 4;
        canvas.draw(rect({-wide - i * 3, y, 2 * (wide + i * 3), (height + 5) / 4}),
                    {granite.light(0.45), granite.dark(0.15)}, 1);
    }
}

void signBoard(Canvas& canvas, const std::string& text, double y) {
    // size() counts bytes, and a Chinese character takes three in UTF-8, so this allows 17 units
    // for each. Three characters are 9 bytes and make a board 17 * 3 + 16 = 67 wide.
    const double width = 17.0 * text.size() / 3 + 16;
    canvas.draw(rect({-width / 2, y, width, 24}, 3), {rgb(0x24345a), rgb(0x141d38)}, 1.4);
    canvas.line(rect({-width / 2 + 2, y + 2, width - 4, 20}, 2), gold, 1.8);
    canvas.write(text, {0, y + 12}, {.size = 16, .colour = goldLight});
}

void cityGate(Canvas& canvas, const House& house) {
    const double half = house.width / 2, high = house.wall * 1.15;
    const Shape wall = polygon({{-half + 8, -high}, {half - 8, -high}, {half, 0}, {-half, 0}});
    canvas.draw(wall, {rgb(0x9a8f88), rgb(0x5d534f)}, 1.8);
    canvas.within(wall, [&] {
        // Rows are laid from the ground up, odd ones shifted by 12, half a brick. Starting 20
        // units outside the wall leaves no gap at the left even in shifted rows, and the clip
        // trims what sticks out.
        for (int row = 0; row * 11 < high; ++row)
            for (double x = -half - 20 + row % 2 * 12; x < half; x += 24)
                canvas.line(rect({x, -row * 11.0 - 11, 24, 11}), rgb(0x3c3230, 0.25), 1);
    });
    const double arch = house.width * 0.13, top = high * 0.72;
    canvas.draw(Shape()
                    .move({-arch, 0})
                    .line({-arch, -top + arch})
                    .curve({-arch, -top - 2}, {arch, -top - 2}, {arch, -top + arch})
                    .line({arch, 0})
                    .close(),
                {rgb(0x1b0f0e), rgb(0x4a2c20)}, 2.4);
    canvas.draw(Shape()
                    .move({-arch, 0})
                    .line({-arch, -top + arch})
                    .curve({-arch, -top + 10}, {-arch * 0.5, -top}, {-3, -top + 1})
                    .line({-3, 0})
                    .close(),
                {lacquer, lacquerDeep}, 1.2);
    // Three columns of four studs: i % 3 picks the column and i / 3, a whole division, the row.
    // For a house 220 wide the arch is 28.6, which puts the columns at -21.6, -13.3 and -5.
    for (int i = 0; i < 12; ++i)
        canvas.fill(circle({-arch + 7 + i % 3 * (arch - 12) / 2, -12.0 - i / 3 * 14}, 2.2), goldLight);
    for (double x = -half + 4; x < half - 8; x += 18)
        canvas.draw(rect({x, -high - 10, 11, 13}, 1), {rgb(0xb5aaa2), rgb(0x7c716c)}, 1.2);
}

/// It lies thick on the ridge, and has begun to slide.
void snowOnRoof(Canvas& canvas, double ridge, double eaves, double height) {
    // The cover ends 44 percent of the way from ridge to eaves. ridge, eaves and height must be
    // those given to drawRoof, or the snow won't lie on the slope.
    const double edge = ridge + (eaves - ridge) * 0.44, low = -height * 0.42;
    Shape cover = Shape().move({-ridge - 7, -height - 8}).line({ridge + 7, -height - 8}).line({edge + 4, low});
    constexpr int drifts = 5;
    for (int i = 0; i < drifts; ++i) {
        // The lower rim runs from right to left in five equal lobes: with edge 100 they meet at
        // 60, 20, -20 and -60. deep alternates so that they hang unevenly.
        const double from = edge - 2 * edge * i / drifts, to = edge - 2 * edge * (i + 1) / drifts,
                     deep = low + height * (i % 2 ? 0.3 : 0.16);
        cover.curve({from - 3, deep}, {to + 3, deep}, {to, low});
    }
    canvas.draw(cover.close(), {snow, rgb(0xd3e0ec)}, 1);
    canvas.bothSides(0, [&] {
        canvas.line(Shape().move({0, 1}).curve({eaves * 0.6, 0}, {eaves * 0.8, -1}, {eaves - 4, -height * 0.14 - 2}),
                    snow, 6);
    });
}

void layTiles(Canvas& canvas, double ridge, double eaves, double height, Colour colour) {
    // About one course for every 7 units on each side of the middle, so eaves must be at least 7,
    // as tiles divides below. Eaves of 144 give 20 a side, 41 in all.
    const int tiles = static_cast<int>(eaves / 7);
    for (int i = -tiles; i <= tiles; ++i) {
        const double part = double(i) / tiles, low = part * eaves, high = part * ridge;
        // Each course joins the same fraction of the ridge and of the eaves, which spreads them
        // like a fan. They end at 6, below the slope, and rely on the clip in drawRoof.
        const Shape course = Shape()
                                 .move({high, -height})
                                 .curve({high + (low - high) * 0.3, -height * 0.5},
                                        {high + (low - high) * 0.6, -height * 0.2}, {low, 6});
        canvas.line(course, colour.dark(0.55).fade(0.65), 2);
        canvas.line(course.moved(-1.6, 0), colour.light(0.5).fade(0.45), 1);
    }
    canvas.fill(rect({-eaves, -height, 2 * eaves, height * 0.3}), {rgb(0xffffff, 0.14), rgb(0xffffff, 0)});
}

}  // namespace

void drawRoof(Canvas& canvas, double ridge, double eaves, double height, Colour colour) {
    // The corners sit higher than the middle of the eaves, which gives the upturned sweep: at a
    // height of 82 tip is about -11.5, while the middle hangs at 4.
    const double tip = -height * 0.14;
    const Shape slope = symmetric(Shape()
                                      .move({0, -height})
                                      .line({ridge, -height})
                                      .curve({ridge + (eaves - ridge) * 0.3, -height * 0.5},
                                             {ridge + (eaves - ridge) * 0.55, -height * 0.2}, {eaves, tip - 6})
                                      .line({eaves - 3, tip + 4})
                                      .curve({eaves * 0.8, 2}, {eaves * 0.6, 3}, {0, 4}),
                                  0);
    canvas.draw(slope, {colour.light(0.28), colour.dark(0.34)}, 2);
    canvas.within(slope, [&] { layTiles(canvas, ridge, eaves, height, colour); });
    canvas.bothSides(0, [&] {
        // Uses the control points of the slope's own side, so the two must change together. The
        // wide dark line goes first and shows 1.4 units on both sides of the lighter one.
        const Shape edge = Shape()
                               .move({ridge, -height})
                               .curve({ridge + (eaves - ridge) * 0.3, -height * 0.5},
                                      {ridge + (eaves - ridge) * 0.55, -height * 0.2}, {eaves + 1, tip - 7});
        canvas.line(edge, colour.dark(0.6), 6.4);
        canvas.line(edge, colour.light(0.2), 3.6);
        const Shape lip = Shape().move({0, 4}).curve({eaves * 0.6, 3}, {eaves * 0.8, 2}, {eaves - 2, tip + 2});
        canvas.line(lip, colour.dark(0.6), 5);
        canvas.line(lip, goldDeep.light(0.2), 2);
    });
    canvas.draw(rect({-ridge - 5, -height - 6, 2 * ridge + 10, 9}, 3), {colour.light(0.35), colour.dark(0.3)}, 1.4);
    canvas.bothSides(0, [&] {
        canvas.draw(path("M-6 2 C-8 -8 2 -8 3 -17 C9 -12 8 -4 5 2 Z").moved(ridge + 2, -height - 2),
                    {goldLight, goldDeep}, 1.2);
    });
}

void drawPavilion(Canvas& canvas, double width, double height, Colour roof, int roofs) {
    const double half = width / 2;
    stairs(canvas, half + 10, 12);
    canvas.at({0, -12}, 1, [&] {
        canvas.fill(rect({-half + 8, -height, width - 16, height}), {rgb(0x2c1512, 0.5), rgb(0x2c1512, 0.12)});
        for (const double x : {-half + 6, -half * 0.38, half * 0.38, half - 6})
            canvas.draw(rect({x - 4, -height, 8, height}, 1), {lacquer.light(0.25), lacquer.dark(0.4), Fill::across},
                        1.2);
        canvas.bothSides(0, [&] {  // the steps lead in between
            for (const double y : {-20.0, -8.0})
                canvas.line(Shape().move({half * 0.38, y}).line({half - 4, y}), lacquer.light(0.1), 3);
        });
        brackets(canvas, half - 2, -height);
    });
    double y = -12 - height;
    for (int i = 0; i < roofs; ++i) {
        // Each roof loses 24 percent of the lowest one's reach, and the last is the tall one. At
        // width 100 with two roofs, reach is 76 and then 57.76, high 18 and then 37.5.
        const double reach = (half + 26) * (1 - i * 0.24), high = width * 0.3 * (i == roofs - 1 ? 1.25 : 0.6);
        canvas.at({0, y}, 1, [&] { drawRoof(canvas, i == roofs - 1 ? 3 : reach * 0.6, reach, high, roof); });
        y -= high - 4;
    }
    // The loop leaves y 4 units below the top of the last roof, so y - 4 puts the ornament right
    // on its point.
    canvas.draw(path("M-4 4 L-7 -4 Q-9 -14 0 -18 Q9 -14 7 -4 L4 4 Z").moved(0, y - 4), {goldLight, goldDeep}, 1.3);
}

void drawHouse(Canvas& canvas, const House& house) {
    const double base = 16, half = house.width / 2;
    canvas.fill(oval({0, 2}, half + 34, 11), rgb(0x1c0a08, 0.3));
    stairs(canvas, half + 12, base);
    double y = -base;
    if (house.gate) {
        cityGate(canvas, house);
        y = -house.wall * 1.15;
    }
    for (int i = 0; i < house.floors; ++i) {
        // Each floor is 0.8 times as wide as the one below; a gate counts as 0.8 of a floor. From
        // a half of 110 this gives 110, 88 and 70.4, or 92 for the first floor on a gate.
        const double wide = half * std::pow(0.8, i + house.gate * 0.8);
        const bool last = i == house.floors - 1;
        canvas.at({0, y}, 1, [&] {
            floorOf(canvas, house, wide, i == 0 && !house.gate);
            brackets(canvas, wide + 4, -house.wall);
            const double roof = last ? std::min(92.0, wide * 0.62 + 14) : 30;
            if (house.lanterns && i == 0)
                for (const double side : {-1.0, 1.0}) drawLantern(canvas, {side * (wide - 12), -house.wall + 12}, 19);
            canvas.at({0, -house.wall}, 1, [&] {
                const double ridge = wide * (last ? 0.56 : 0.84), eaves = wide + 34;
                drawRoof(canvas, ridge, eaves, roof, house.roof);
                if (house.snowy) snowOnRoof(canvas, ridge, eaves, roof);
            });
            if (last && !house.sign.empty()) signBoard(canvas, house.sign, -house.wall + 1);
            // at() runs this block at once and has already used y for its origin, so the change
            // counts for the next floor. Below the last floor 4 units are kept back, so the next
            // one overlaps the ridge: a wall of 74 with a roof of 30 moves y up by 100.
            y -= house.wall + roof - (last ? 0 : 4);
        });
    }
}

}  // namespace art
