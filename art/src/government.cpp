// The courtyard of the academy rooms.
#include "building.h"
#include "furniture.h"
#include "nature.h"
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

/// Of straw, on three legs, and not missed by everybody.
static void shootingTarget(Canvas& canvas, Point foot) {
    // The foot becomes the origin, so heights above the ground are negative: the disc is centred
    // at -66 and the legs reach down to about 0.
    canvas.at(foot, 1, [&] {
        canvas.fill(oval({0, 0}, 50, 8), ink.fade(0.3));
        // The legs are drawn twice, 7 wide and dark, then 4 wide and light, which leaves a dark
        // rim of 1.5 on each side.
        canvas.line(path("M-14 -60 L-38 0 M14 -60 L38 0 M0 -60 V4"), woodDeep, 7);
        canvas.line(path("M-14 -60 L-38 0 M14 -60 L38 0 M0 -60 V4"), wood.light(0.2), 4);
        canvas.draw(circle({0, -66}, 44), {goldLight, goldDeep});
        // From the largest ring to the smallest, since each covers the middle of the one before;
        // in the other order only the 36 would be seen.
        for (const auto& [radius, colour] : {std::pair{36., snow}, {27., lacquer}, {18., snow}, {9., lacquer}})
            canvas.draw(circle({0, -66}, radius), colour, 1.2);
        for (const Point hit : {Point{4, -70}, {-16, -54}, {24, -82}}) {
            canvas.line(Shape().move(hit).line({hit.x + 24, hit.y - 13}), woodDeep, 2.6);
            // The feathers sit at the far end of the shaft, which ends 24 to the right of the hit
            // and 13 above it.
            canvas.fill(path("M0 0 L9 -9 L12 0 L4 5 Z").moved(hit.x + 20, hit.y - 11), snow);
        }
    });
}

static constexpr double wall = 270;  // its foot

/// A lawn before a garden wall.
static void drawLawn(Canvas& canvas) {
    const double width = canvas.width(), height = canvas.height();
    const Colour grass = rgb(0xb8d08a);
    paintPart(canvas, backdrop, {0, 0, width, wall}, 1, {{"mood", "spring"}, {"horizon", "240"}});
    canvas.fill(rect({0, wall, width, height - wall}), {grass.light(0.15), grass.dark(0.15)});
    canvas.grain(rect(canvas.all()), Material::paper, 0.07);
    Chance chance(3);
    for (int i = 0; i < 420; ++i) {
        // The blades reach 11 above their point, so starting 16 below the foot of the wall keeps
        // them off it by 5.
        const Point at{chance.real(0, width), chance.real(wall + 16, height)};
        // One in six is a flower, the rest are tufts of grass. Flowers alternate: 0 and 12 are
        // rose, 6 and 18 are snow.
        if (i % 6 == 0) canvas.fill(petals(at, 5, 1.6, 5), i % 12 ? snow : rose);
        else canvas.line(path("M-5 0 L-9 -9 M0 0 V-11 M5 0 L9 -8").moved(at.x, at.y), grass.dark(0.22).fade(0.7), 1.7);
    }
    // Comes after the lawn because it overlaps it: it starts 126 above the foot of the wall and is
    // 130 high, so it covers the seam by 4.
    paintPart(canvas, treeline, {0, wall - 126, width, 130}, 1, {{"mood", "spring"}});
}

/// Where there was drill in the morning.
void courtyard(Canvas& canvas, const Values&) {
    drawLawn(canvas);
    for (const double x : {60.0, 648.0}) drawFlag(canvas, {x, wall + 16}, 126, lacquer, "武");
    for (const double x : {168.0, 582.0}) shootingTarget(canvas, {x, wall + 22});
    // The scale applies to the width as well: 230 becomes about 133 on the canvas.
    canvas.at({canvas.width() / 2, wall + 22}, 0.58, [&] { drawWeapons(canvas, 230); });
}

/// The lawn behind the hall, where nobody holds a room: a pond under trees, and flagstones up to the pavilion.
void quietGarden(Canvas& canvas, const Values&) {
    drawLawn(canvas);
    const Shape walk = path(
        "M480 500 C470 600 400 640 380 760 C360 880 130 960 110 1200 H470 "
        "C440 1020 540 900 530 770 C524 670 600 610 610 500 Z");
    canvas.fill(walk, {paperShade, parchment});
    canvas.within(walk, [&] {
        Chance chance(7);
        // Each row is 6% deeper than the one above, 20, then 21.2, then about 22.5, so the
        // flagstones seem to come nearer.
        for (double y = 500, depth = 20; y < 1200; y += depth, depth *= 1.06)
            for (double x = chance.real(40, 100), length = 0; x < 640; x += length) {
                length = depth * chance.real(1.8, 2.8);
                // Each stone is 4 shorter and 3 flatter than its place, and the fill of the walk
                // shows through as joints.
                canvas.fill(rect({x, y, length - 4, depth - 3}, 6), paper.mix(stone, chance.real(0, 0.3)));
            }
    });
    canvas.line(walk, stone, 5);

    const Shape pond =
        ribbon({{-60, 520}, {130, 490}, {320, 520}, {350, 600}, {250, 680}, {110, 740}, {-60, 730}}, true);
    // The rim is centred on the edge of the pond, so the water, clipped to the pond, goes over its
    // inner half and 7 of the 14 stay outside.
    canvas.line(pond, stone, 14);
    canvas.within(pond, [&] { drawWater(canvas, {0, 470, 380, 290}, 3); });
    canvas.innerShadow(pond, 8);
    for (const Point at : {Point{70, 600}, Point{230, 560}, Point{130, 650}, Point{40, 690}}) {
        canvas.draw(oval(at, 26, 10), {jadeLight, jade}, 1.2);
        canvas.draw(petals({at.x + 10, at.y - 8}, 6, 4, 11), {snow, rose}, 1);
    }
    drawWillow(canvas, {290, 470}, 240, 2);
    drawBlossomTree(canvas, {90, 490}, 290, rose, 5);
    drawRock(canvas, {180, 510}, 90, 2);
    drawRock(canvas, {335, 560}, 60, 4);
    // The x also gives the height of the foot, 800 and 840, and the last argument, so the two
    // clumps differ.
    for (const double x : {690.0, 730.0}) drawBamboo(canvas, {x, 110 + x}, 270, static_cast<int>(x));
    drawRock(canvas, {690, 850}, 90, 6);
    drawBamboo(canvas, {36, 1130}, 300, 9);
    drawRock(canvas, {50, 1160}, 120, 3);
    canvas.fill(oval({280, 1082}, 84, 16), ink.fade(0.2));  // where the usher stands
}

/// A round table with its tea on a paved terrace, and four stools about it.
void stoneTable(Canvas& canvas, const Values&) {
    // The same oval twice, 10 apart: the lower one is left showing as the thickness of the
    // terrace.
    canvas.draw(oval({163, 190}, 160, 118), {stone, stoneDeep}, 1.4);
    canvas.draw(oval({163, 180}, 160, 118), {paper, paperShade}, 1.4);
    for (const double share : {0.86, 0.56})
        canvas.line(oval({163, 180}, 160 * share, 118 * share), stoneDeep.fade(0.3), 1.6);
    // Takes the middle of the top face. The shadow comes first, then the body, and the top last,
    // because it hides the square upper end of the body.
    const auto drum = [&](Point top, double radius, double height) {
        canvas.fill(oval({top.x, top.y + height + 6}, radius * 0.9, radius * 0.36), stoneDeep.fade(0.3));
        canvas.draw(rect({top.x - radius * 0.6, top.y, radius * 1.2, height + radius * 0.2}, radius * 0.3),
                    {stone, stoneDeep}, 1.4);
        canvas.draw(oval(top, radius, radius * 0.48), {stone.light(0.7), stone.light(0.3)}, 1.6);
    };
    // Stools and table do not overlap: the front stools end at 71 and begin again at 255, while
    // the table top runs from 97 to 229.
    for (const double x : {107.0, 219.0}) drum({x, 98}, 24, 18);
    for (const double x : {47.0, 279.0}) drum({x, 204}, 24, 18);
    drum({163, 172}, 66, 46);
    // Spout and handle start inside the outline of the pot, which is drawn after them and hides
    // their inner ends.
    canvas.line(path("M150 162 L138 152 M176 156 Q188 162 176 170"), jadeDeep, 4);
    canvas.draw(oval({163, 164}, 16, 13), {jadeLight, jade}, 1.4);
    for (const double x : {122.0, 194.0}) canvas.draw(rect({x, 168, 11, 10}, 3), {snow, jadeLight}, 1);
}

/// The rolled end of a scroll.
void roller(Canvas& canvas, const Values&) {
    const double height = canvas.height();
    canvas.draw(rect({22, 2, 26, height - 4}, 12), {goldLight, goldDeep, Fill::across}, 1.6);
    canvas.draw(rect({10, 26, 50, height - 52}, 8), {lacquer.light(0.15), lacquerDeep, Fill::across}, 1.8);
    // The lower band starts at height - 48 and is 4 thick, so both bands lie 44 from their end of
    // the scroll.
    for (const double y : {44.0, height - 48}) canvas.fill(rect({11, y, 48, 4}), gold);
}

}  // namespace art
