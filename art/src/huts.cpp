// Smaller things that people build: tents, stalls, walls, lanterns.
#include "building.h"
#include "nature.h"

namespace art {

using namespace palette;

// Draws small structures out of simple shapes, from back to front: mostly a soft shadow on the
// ground, then the body, then trimmings. Tent, stall, pagoda, prison, moon gate and canal take no
// position; they stand on the origin with their height in negative y, and a caller places them by
// moving the canvas. Lantern, flag and wall get their place as arguments instead. The moon gate is
// built on the wall and the canal on the water wheel, and nothing is shared between calls but the
// canvas.
void drawLantern(Canvas& canvas, Point top, double size) {
    canvas.at(top, size / 20, [&] {
        canvas.glow({0, 15}, 24, rgb(0xffb04a, 0.35));
        canvas.line(path("M0 -3 V6"), woodDeep, 1.6);
        canvas.draw(oval({0, 16}, 10.5, 10), {rgb(0xff7a4c), rgb(0xb3231b)}, 1.2);
        canvas.line(path("M-5 8 Q-8 16 -5 24 M5 8 Q8 16 5 24 M0 7 V25"), rgb(0x7c120f, 0.6), 1);
        for (const double y : {5.0, 24.5}) canvas.draw(rect({-5, y, 10, 3.4}, 1), {goldLight, goldDeep}, 0.8);
        canvas.line(path("M0 28 V37 M-2 28 V35 M2 28 V35"), lacquer, 1.3);
    });
}

void drawFlag(Canvas& canvas, Point foot, double height, Colour colour, const std::string& text) {
    canvas.at(foot, 1, [&] {
        canvas.line(Shape().move({0, 0}).line({0, -height}), woodDeep, 4);
        // A thinner, lighter stroke just left of the middle makes the flat pole look round.
        canvas.line(Shape().move({-0.6, 0}).line({-0.6, -height}), wood.light(0.3), 1.6);
        canvas.fill(circle({0, -height - 2}, 3.6), {goldLight, goldDeep});
        // The cloth takes 62 percent of the pole. With a height of 150 it hangs 93 deep, from
        // about -145 to -57 along the pole.
        const double drop = height * 0.62;
        const Shape cloth = Shape()
                                .move({2, -height + 5})
                                .curve({12, -height}, {20, -height + 11}, {32, -height + 6})
                                .line({32, -height + drop - 6})
                                .curve({20, -height + drop}, {12, -height + drop - 9}, {2, -height + drop})
                                .close();
        canvas.draw(cloth, {colour.light(0.15), colour.dark(0.25)}, 1.4);
        // Size and start of the writing are fixed, so a long text needs a tall flag. An empty one
        // leaves the cloth bare.
        if (!text.empty()) canvas.writeDown(text, {17, -height + 10}, {.size = 17, .colour = goldLight});
    });
}

// Left must be smaller than right, and foot is the y of the ground. The coping juts out 4 beyond
// either end and rises 13 above the given height: a wall of 92 on foot 0 has its coping from -88
// up to -105.
void drawWall(Canvas& canvas, double left, double right, double foot, double height) {
    canvas.draw(rect({left, foot - height, right - left, height}), {snow.dark(0.04), snow.dark(0.2)}, 1.5);
    canvas.fill(rect({left, foot - 12, right - left, 12}), {stone, stoneDeep});
    const Colour tile = rgb(0x5d7480);
    canvas.draw(polygon({{left - 4, foot - height + 4},
                         {left + 4, foot - height - 13},
                         {right - 4, foot - height - 13},
                         {right + 4, foot - height + 4}}),
                {tile.light(0.2), tile.dark(0.3)}, 1.5);
    // These strokes part the coping into tiles, one every 9, each staying just inside its upper
    // and lower edge.
    for (double x = left + 3; x < right; x += 9)
        canvas.line(Shape().move({x, foot - height - 12}).line({x, foot - height + 3}), tile.dark(0.5).fade(0.7), 1.8);
}

// Builds upwards from the plinth: y holds the height reached so far and half the half width of the
// present floor, and both are changed at the end of each round. With no floors the finial stands
// straight on the plinth.
void drawPagoda(Canvas& canvas, double width, int floors, Colour roof) {
    canvas.fill(oval({0, 2}, width * 0.72, 10), rgb(0x1c0a08, 0.3));
    canvas.draw(rect({-width * 0.6, -12, width * 1.2, 12}, 2), {stone.light(0.6), stone}, 1.4);
    double y = -12, half = width / 2;
    for (int i = 0; i < floors; ++i) {
        // Each wall is 2 lower than the one beneath it. The last floor has a roof that grows with
        // its width, where the others have a flat 20.
        const double wall = 40 - i * 2.0, high = i == floors - 1 ? half * 1.2 : 20;
        canvas.draw(rect({-half, y - wall, 2 * half, wall}), {snow.dark(0.03), paperShade.dark(0.1)}, 1.5);
        // A post is drawn from its left edge and is 5 wide, so the two on the right subtract 5 to
        // mirror the two on the left.
        for (const double x : {-half, -half * 0.36, half * 0.36 - 5, half - 5})
            canvas.fill(rect({x, y - wall, 5, wall}), {lacquer, lacquerDeep});
        canvas.draw(Shape()
                        .move({-9, y})
                        .line({-9, y - wall * 0.5})
                        .curve({-9, y - wall * 0.85}, {9, y - wall * 0.85}, {9, y - wall * 0.5})
                        .line({9, y})
                        .close(),
                    {woodDeep, wood}, 1.4);
        canvas.at({0, y - wall}, 1, [&] { drawRoof(canvas, i == floors - 1 ? 3 : half * 0.8, half + 22, high, roof); });
        // The next floor starts 3 below the top of this roof, so that no gap shows. With 40 of
        // wall and 20 of roof, y goes from -12 to -69.
        y -= wall + high - 3;
        half *= 0.86;
    }
    // After the loop y lies 3 below the tip of the last roof; the rod starts another 4 lower and
    // so grows out of it.
    canvas.line(Shape().move({0, y + 4}).line({0, y - 34}), goldDeep, 5);
    // The rings sit 8 apart and shrink by 1.7 as they rise, from 9 to 3.9.
    for (int i = 0; i < 4; ++i) canvas.draw(oval({0, y - 4 - i * 8}, 9 - i * 1.7, 3.4), {goldLight, goldDeep}, 1);
}

// All heights follow from the width, so a tent keeps its shape at any size: 100 wide gives 62
// high.
void drawTent(Canvas& canvas, double width, Colour cloth) {
    const double half = width / 2, high = width * 0.62;
    canvas.fill(oval({0, 2}, half * 1.1, 9), rgb(0x1c0a08, 0.3));
    const Shape body =
        symmetric(Shape()
                      .move({0, -high})
                      .curve({half * 0.2, -high * 0.72}, {half * 0.7, -high * 0.5}, {half * 0.92, -high * 0.46})
                      .line({half, 0}),
                  0);
    canvas.draw(body, {cloth.light(0.35), cloth.dark(0.2)}, 1.8);
    canvas.within(body, [&] {
        // The folds fan out from the tip and reach the ground at 0.31 of the half width apart, the
        // outermost at 0.93, just inside the edge of the cloth.
        for (int i = -3; i <= 3; ++i)
            canvas.line(Shape()
                            .move({0, -high})
                            .curve({half * 0.1 * i, -high * 0.6}, {half * 0.28 * i, -high * 0.5}, {half * 0.31 * i, 0}),
                        cloth.dark(0.45).fade(0.4), 1.8);
        // The band is given the full width, though the cloth is narrower at this height; the clip
        // cuts it to the slope.
        canvas.fill(rect({-half, -high * 0.5, width, 9}), {lacquer, lacquerDeep});
        canvas.line(Shape().move({-half, -high * 0.5 + 10}).line({half, -high * 0.5 + 10}), gold, 2);
    });
    // The doorway is a triangle one unit high, stretched to fit. For a tent 100 wide it becomes
    // about 27 high and 25 wide.
    canvas.draw(path("M0 -1 L-0.28 0 H0.28 Z").scaled(half * 0.9, high * 0.44), {rgb(0x241210), rgb(0x5a3a2a)}, 1.6);
    canvas.draw(circle({0, -high - 3}, 5), {goldLight, goldDeep}, 1.2);
}

// Only the width stretches; posts, counter and awning keep their heights. The goods go on after
// the counter and the awning last, since it hangs over the tops of the posts.
void drawStall(Canvas& canvas, double width, Colour awning) {
    const double half = width / 2;
    canvas.fill(oval({0, 2}, half * 1.05, 8), rgb(0x1c0a08, 0.3));
    for (const double x : {-half + 6, half - 6})
        canvas.draw(rect({x - 3, -78, 6, 78}), {wood.light(0.2), woodDeep, Fill::across}, 1.1);
    canvas.draw(rect({-half + 4, -34, width - 8, 32}, 2), {wood.light(0.2), wood.dark(0.3)}, 1.5);
    canvas.line(Shape().move({-half + 8, -18}).line({half - 8, -18}), woodDeep, 1.4);
    static constexpr Colour goods[] = {lacquer, amber, jade, rose, indigo};
    // Six goods are spread evenly between margins of 18: at a width of 100 they lie from -32 to
    // 32, 12.8 apart. There are five colours, so the sixth repeats the first.
    for (int i = 0; i < 6; ++i)
        canvas.draw(oval({-half + 18 + i * (width - 36) / 5, -38}, 8, 7), {goods[i % 5].light(0.4), goods[i % 5]}, 1.1);
    const int strips = 8;
    for (int i = 0; i < strips; ++i) {
        // The awning overhangs by 8 on each side, which is where the 16 comes from. A stall 100
        // wide gets strips of 14.5 from -58 to 58.
        const double left = -half - 8 + i * (width + 16) / strips, wide = (width + 16) / strips;
        const Colour colour = i % 2 ? paper : awning;
        // The upper corners are drawn in to 0.86 of their distance from the middle, so the strips
        // converge towards the top. Neighbours reckon their shared edge the same way and leave no
        // gap.
        canvas.draw(Shape()
                        .move({left * 0.86, -96})
                        .line({(left + wide) * 0.86, -96})
                        .line({left + wide, -70})
                        .curve({left + wide, -58}, {left, -58}, {left, -70})
                        .close(),
                    {colour.light(0.15), colour.dark(0.14)}, 1.2);
    }
}

void drawPrison(Canvas& canvas, double width) {
    const double half = width / 2;
    const Colour block = rgb(0x8a8480);
    canvas.fill(oval({0, 2}, half + 20, 10), rgb(0x1c0a08, 0.35));
    // The wall leans: its foot is 10 wider than its top on both sides.
    const Shape wall = polygon({{-half, -84}, {half, -84}, {half + 10, 0}, {-half - 10, 0}});
    canvas.draw(wall, {block.light(0.16), block.dark(0.4)}, 1.9);
    canvas.within(wall, [&] {
        // Eight courses of 11 cover the 84 of the wall with a little to spare. Odd courses shift
        // by half a block, 14, and even then start 16 outside the upper corner, beyond the spread
        // of the foot; the clip cuts off what is too much.
        for (int row = 0; row < 8; ++row)
            for (double x = -half - 30 + row % 2 * 14; x < half + 12; x += 28)
                canvas.line(rect({x, -84 + row * 11.0, 28, 11}), rgb(0x2c2624, 0.3), 1);
    });
    for (const double x : {-half * 0.62, half * 0.62}) {
        canvas.draw(rect({x - 20, -62, 40, 26}, 3), {rgb(0x16100f), rgb(0x3a2c24)}, 1.8);
        for (int i = -1; i <= 1; ++i) canvas.line(Shape().move({x + i * 11, -62}).line({x + i * 11, -36}), stone, 3.4);
    }
    canvas.draw(rect({-20, -56, 40, 56}, 3), {wood.dark(0.1), woodDeep}, 2);
    for (int i = 0; i < 3; ++i)
        canvas.line(Shape().move({-18, -46 + i * 17.0}).line({18, -46 + i * 17.0}), stoneDeep, 4);
    canvas.draw(circle({12, -26}, 4), {goldLight, goldDeep}, 1);
    // The roof goes on last, with its base at the top of the wall, so that it covers the upper
    // edge.
    canvas.at({0, -84}, 1, [&] { drawRoof(canvas, half * 0.5, half + 26, 56, rgb(0x4f565e)); });
}

/// A white garden wall with a round gate, and behind it a tree in blossom.
void drawMoonGate(Canvas& canvas, double width, const Garden& garden) {
    // The opening grows with the width while the wall stays 92 high. At a width of 200 the ring is
    // 40 and the opening reaches from -84 to -4, just under the coping.
    const double half = width / 2, ring = width * 0.2;
    canvas.fill(oval({0, 2}, half, 8), rgb(0x1c0a08, 0.25));
    drawWall(canvas, -half, half, 0, 92);
    canvas.draw(circle({0, -ring - 4}, ring + 7), {stone.light(0.5), stone}, 1.6);
    // The clip turns the opening into a view. Lawn, path, pavilion and tree are all larger than it
    // or lean over its edge, so what is added here must stay inside this block.
    canvas.within(circle({0, -ring - 4}, ring), [&] {
        canvas.fill(rect({-ring, -2 * ring - 4, 2 * ring, 2 * ring}), {garden.sky, garden.lawn});
        canvas.fill(oval({0, 6}, ring * 1.6, 56), garden.lawn.dark(0.06));
        canvas.draw(path("M-30 -46 Q-22 -28 -34 0 H22 Q2 -26 -18 -46 Z"), garden.path, 1.2);
        canvas.at({-24, -44}, 0.42, [&] { drawPavilion(canvas, 130, 62, rgb(0x5d7480)); });
        drawBlossomTree(canvas, {34, -16}, 104, garden.blossom, 5);
    });
    // Drawn after the clip, this line covers the cut edge of the garden.
    canvas.line(circle({0, -ring - 4}, ring), stoneDeep, 2.4);
    for (const double x : {-half * 0.72, half * 0.72}) {
        canvas.draw(petals({x, -48}, 4, 10, 19, 45), {rgb(0x6f8f86), rgb(0x3f5f5a)}, 1.8);
        canvas.line(petals({x, -48}, 4, 5, 11, 45), snow, 2);
    }
}

// One spoke with its paddle is drawn pointing up and then repeated at twelve angles, 30 degrees
// apart. It is laid out for a radius of 40 and its paddle ends at 44, so the wheel reaches a tenth
// beyond the radius it is given.
static void waterWheel(Canvas& canvas, Point middle, double radius) {
    for (int i = 0; i < 12; ++i)
        canvas.at(
            middle, radius / 40,
            [&] {
                canvas.line(path("M0 0 V-38"), woodDeep, 3.4);
                canvas.draw(rect({-8, -44, 16, 8}, 1), {wood.light(0.3), wood}, 1.2);
            },
            i * 30.0);
    // The rims come after the spokes and tie them together; each is a dark stroke of 6.4 under a
    // light one of 3.4.
    for (const double ring : {0.86, 0.5}) {
        canvas.line(circle(middle, radius * ring), woodDeep, 6.4);
        canvas.line(circle(middle, radius * ring), wood.light(0.2), 3.4);
    }
    canvas.draw(circle(middle, radius * 0.16), {gold, goldDeep}, 1.4);
}

/// It comes towards us from under a gate, and turns a wheel on its way.
void drawCanal(Canvas& canvas, double width, Colour roof) {
    // Everything inside is laid out for a width of 210, roof and wheel included. Banks and shadow
    // reach beyond that on both sides.
    canvas.at({0, 0}, width / 210, [&] {
        canvas.fill(oval({0, 0}, 124, 11), rgb(0x1c1a08, 0.3));
        canvas.draw(path("M-56 -92 H56 L112 2 H-112 Z"), {stone.light(0.5), stone}, 2);
        for (const double side : {-1., 1.})
            for (int i = 1; i < 6; ++i) {
                // The steps move apart as they come nearer, which gives the depth: they lie at
                // -87.3, -77.2, -61.7, -40.8 and -14.5. The part is how far down the bank a step
                // lies, from 0 at -92 to 1 at 2, and it widens the step between the slanting edges
                // of water and bank.
                const double y = -92 + i * i * 2.7 + i * 2, part = (y + 92) / 94;
                canvas.line(Shape().move({side * (42 + part * 34), y}).line({side * (56 + part * 56), y}),
                            stoneDeep.fade(0.6), 1.6);
            }
        const Shape water = path("M-42 -92 H42 L76 2 H-76 Z");
        // The water fills a box larger than the channel and the clip gives it its slanting banks.
        canvas.within(water, [&] { drawWater(canvas, {-80, -96, 160, 100}, 4); });
        canvas.line(water, stoneDeep, 2);
        canvas.fill(path("M-40 -90 Q-30 -74 -20 -82 Q-8 -70 4 -82 Q16 -70 26 -80 Q36 -74 40 -90 Z"), snow.fade(0.85));
        canvas.draw(rect({-42, -150, 84, 56}, 2), {wood.light(0.25), wood.dark(0.1)}, 2);
        canvas.line(path("M-28 -148 V-96 M-14 -148 V-96 M0 -148 V-96 M14 -148 V-96 M28 -148 V-96"), woodDeep, 1.8);
        canvas.line(path("M-40 -122 H40"), woodDeep, 5);
        canvas.line(path("M0 -186 V-122"), ink, 3);
        for (const double x : {-52., 40.})
            canvas.draw(rect({x, -190, 12, 102}, 2), {lacquer.light(0.1), lacquerDeep}, 1.8);
        canvas.at({0, -186}, 1, [&] { drawRoof(canvas, 44, 82, 36, roof); });
        // The wheel comes last, so that it stands in front of the right post and bank.
        waterWheel(canvas, {86, -54}, 44);
    });
}

}  // namespace art
