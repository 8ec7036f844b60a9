// The scenes of the festivals of the seasons. All are 750 x 1336, and go on to both sides for whoever steps back.
#include <cmath>
#include <numbers>
#include "building.h"
#include "nature.h"
#include "painters.h"
#include "person.h"
#include "symbol.h"

namespace art {

using namespace palette;

// Scenes are laid out on 0 to 750. These bounds add 450 on each side, so the middle stays at 375,
// which the drawings below take as their axis.
constexpr double left = -450, right = 1200;

static Box wide(double y, double height) { return {left, y, right - left, height}; }

// Night only fills down to the horizon, so callers paint mountains, water or paving over its lower
// edge. Stars keep to the upper four fifths, clear of what rises there. The fixed seed gives each
// night the same run of draws.
static void drawNight(Canvas& canvas, Colour top, Colour bottom, double horizon) {
    canvas.fill(rect(wide(0, horizon)), {top, bottom});
    Chance chance(7);
    for (int i = 0; i < 350; ++i)
        canvas.fill(circle({chance.real(left, right), chance.real(0, horizon * 0.8)}, chance.real(0.6, 2)),
                    snow.fade(chance.real(0.3, 1)));
}

static void drawPaving(Canvas& canvas, double top, Colour far, Colour near) {
    canvas.fill(rect(wide(top, 1336 - top)), {far, near});
    // The step grows before it is added, so the joints spread out towards the viewer and the first
    // gap is 22.5, not 18. From a top of 850 they lie at 850, 872.5, 900.6 and 935.8.
    for (double y = top, step = 18; y < 1336; y += step *= 1.25)
        canvas.line(Shape().move({left, y}).line({right, y}), ink.fade(0.14), 1.5);
    // The seams fan out from 375: neighbours are 50 apart at the far edge and 170 at the bottom,
    // which makes the floor look level and receding.
    for (int i = -16; i <= 16; ++i)
        canvas.line(Shape().move({375.0 + i * 50, top}).line({375.0 + i * 170, 1336}), ink.fade(0.12), 1.5);
}

static void drawRailing(Canvas& canvas, Box box, Colour colour) {
    canvas.draw(rect({box.x, box.y + box.height * 0.25, box.width, box.height * 0.16}), colour, 1.2);
    canvas.draw(rect({box.x, box.y + box.height * 0.75, box.width, box.height * 0.25}), colour, 1.2);
    // Posts want to be 1.1 heights apart, but the gap is adjusted until a whole number fits, so
    // that a post stands at each end. A railing 1650 wide and 80 high has 1650 / 88 = 18.75,
    // rounded to 19 gaps of 86.8. The box has to be wider than about half its height, or the count
    // rounds to zero.
    const double step = box.width / std::round(box.width / (box.height * 1.1));
    // The extra 1 keeps the last post when the added steps overshoot the right end by a rounding
    // error.
    for (double x = box.x; x <= box.x + box.width + 1; x += step)
        canvas.draw(rect({x - box.height * 0.09, box.y, box.height * 0.18, box.height}, 4), colour, 1.2);
}

// The bird is drawn around the origin, from -42 to 43 across, and then moved, scaled and turned as
// a whole. The raised wing comes last and covers part of the body.
static void drawMagpie(Canvas& canvas, Point middle, double scale, double degrees) {
    const auto bird = [&] {
        canvas.fill(path("M-42 6 L-14 -2 Q0 -10 18 -6 Q28 -14 34 -6 L43 -3 L33 1 Q18 16 -8 8 Z"), rgb(0x151a30));
        canvas.fill(path("M-4 5 Q10 -2 24 3 Q12 13 -4 5 Z"), snow);
        canvas.fill(path("M-6 -3 Q-16 -22 -6 -29 Q10 -20 12 -5 Z"), {snow, indigo});
    };
    canvas.at(middle, scale, bird, degrees);
}

static void drawLotus(Canvas& canvas, Point middle, double scale) {
    canvas.at(middle, scale, [&] {
        canvas.glow({0, 0}, 60, gold.fade(0.6));
        canvas.draw(oval({0, 30}, 48, 11), {jade, jadeDeep}, 1.2);
        // All petals turn about the same foot at 30 below the middle. The flat outer pair is
        // painted first, so the steeper pair overlaps it.
        for (const double turn : {-70, 70, -38, 38})
            canvas.at(
                {0, 30}, 1,
                [&] {
                    canvas.draw(path("M0 0 Q-22 -26 0 -54 Q22 -26 0 0 Z"), {snow, rose}, 1.2);
                },
                turn);
        canvas.fill(path("M0 -40 Q14 -16 0 -6 Q-14 -16 0 -40 Z"), {goldLight, amber});
        // The front petal goes over the light and hides its lower end, from -14 down, so that the
        // light seems to sit inside the flower.
        canvas.draw(path("M0 32 Q-26 12 0 -14 Q26 12 0 32 Z"), {snow, rose}, 1.2);
    });
}

static void drawPeony(Canvas& canvas, Point middle, double radius, Colour colour) {
    // The leaves are drawn for a bloom of radius 100 and reach from 40 to 132, so about a third of
    // the radius shows outside once the petals cover the rest.
    for (const double turn : {70, 130, 235, 290})
        canvas.at(
            middle, radius / 100,
            [&] {
                canvas.draw(path("M0 -40 Q-44 -86 0 -132 Q44 -86 0 -40 Z"), {leaf, leafDeep}, 1.5);
            },
            turn);
    // From the outside in, as each smaller ring must lie on the larger one. With a radius of 90
    // the rings reach 90, 71.1, 52.2 and 33.3. Each is given 23 more than the last, so that petals
    // do not line up.
    for (int ring = 0; ring < 4; ++ring) {
        const double outer = radius * (1 - ring * 0.21);
        canvas.draw(petals(middle, 9 - ring, outer * 0.72, outer, ring * 23),
                    {colour.dark(0.2), colour.light(0.5), Fill::outward}, 1.2);
    }
    canvas.draw(petals(middle, 10, radius * 0.1, radius * 0.16), gold, 1);
}

static void drawLanternRiver(Canvas& canvas, double top) {
    Chance chance(3);
    canvas.fill(rect(wide(top, 1336 - top)), {rgb(0x5a4a8a), rgb(0x161c48)});
    for (int i = 0; i < 155; ++i)
        canvas.fill(oval({chance.real(left, right), chance.real(top + 10, 1336)}, chance.real(14, 50), 1.4),
                    goldLight.fade(0.2));
}

/// What a scroll from the river is unrolled before: nothing but water and stars.
void starlitRiver(Canvas& canvas, const Values&) {
    // The river starts 10 above the end of the sky and the mountains, so no gap can show at the
    // horizon.
    drawNight(canvas, rgb(0x0c0e2c), rgb(0x4c3a70), 660);
    drawMountains(canvas, {0, 510, 750, 150}, rgb(0x2c2858), 5);
    drawLanternRiver(canvas, 650);
    // The remainder scatters the lamps without chance: x runs 60, 323, 586, 189 and so on, and
    // stays below 720. Lower lamps are larger and painted later, so they look nearer.
    for (int i = 0; i < 9; ++i) drawLotus(canvas, {60.0 + i * 263 % 660, 1010.0 + i * 17}, 0.4 + i * 0.05);
    canvas.fill(rect(canvas.all()), ink.fade(0.25));
}

/// Upside down, broken by the ripples, and paler the further it reaches.
void scrollGlimmer(Canvas& canvas, const Values&) {
    constexpr double step = 6;
    for (double y = 0; y + step < canvas.height(); y += step) {
        // Here "left" is the light that remains, not the edge of the scenes: 1 at the top, falling
        // to 0 at the bottom. The sway grows as it fades. Halfway down, the plum is at 0.275, the
        // gold at 0.1 and the sway at most 2.5.
        const double left = 1 - y / canvas.height(), sway = 5 * std::sin(y * 0.21) * (1 - left);
        canvas.fill(rect({26 + sway, y, 648, step - 2.2}), plum.fade(0.55 * left));
        if (y > 14) canvas.fill(rect({60 + sway * 1.6, y, 580, step - 2.2}), goldLight.fade(0.4 * left * left));
    }
}

/// A bridge of magpies over the stream of stars, and lanterns on the river below; "free" keeps its middle clear.
void magpieBridge(Canvas& canvas, const Values& values) {
    drawNight(canvas, rgb(0x171a4a), rgb(0x8a5c9c), 790);
    Chance chance(3);
    for (int i = 0; i < 26; ++i)
        canvas.glow({470.0 - i * 8 + chance.real(-30, 30), 90.0 + i * 25}, chance.real(50, 110), rgb(0xcfc4ff, 0.13));
    // A half wave over 0 to 750 with its top at 460 in the middle. Beyond those ends the sine
    // turns negative, and the arc runs on downwards.
    for (int i = -12; i <= 72; ++i)
        canvas.glow({i * 12.5, 610 - 150 * std::sin(i * std::numbers::pi / 60)}, 34, goldLight.fade(0.3));
    // The birds follow nearly the same arc, with their top at i = 11, where the tilt is zero;
    // those before it lean one way and those after it the other. Odd birds sit 16 lower, but left
    // of zero i % 2 is -1, which lifts them instead.
    for (int i = -5; i <= 27; ++i)
        drawMagpie(canvas, {i * 34.0, 612 - 150 * std::sin(i * std::numbers::pi / 22) + i % 2 * 16}, 0.62,
                   (i - 11) * 2.6);
    paintPart(canvas, figure, {250, 276, 124, 190}, 1, {{"no", "6"}, {"as", "scholar"}, {"standing", "1"}});
    paintPart(canvas, figure, {376, 276, 124, 190}, 1, {{"no", "4"}, {"woman", "1"}, {"standing", "1"}});
    // Painted after the bridge, so the hills and the river hide its ends where they sink below
    // 620.
    drawMountains(canvas, wide(620, 180), rgb(0x3a3468), 5);
    drawLanternRiver(canvas, 780);
    // Lamps lower down are drawn in towards the middle, by a factor from 1 to 0.52. Those nearer
    // to 375 than "free" are left out: with 200, the first at -335 stays and the second at -69
    // goes.
    for (int i = 0; i < 13; ++i)
        if (const double aside = (i * 263 % 680 - 335) * (1 - i * 0.04); std::abs(aside) >= values.number("free"))
            drawLotus(canvas, {375 + aside, 800.0 + i * 21}, 0.25 + i * 0.035);
}

void moonTerrace(Canvas& canvas, const Values&) {
    drawNight(canvas, rgb(0x101f42), rgb(0x3f6290), 860);
    canvas.glow({375, 370}, 330, goldLight.fade(0.5));
    canvas.fill(circle({375, 370}, 160), {rgb(0xfffbe6), rgb(0xf6dc94), Fill::outward});
    // The spots lie at most 68 from the middle of the moon, so with their radius of 50 they stay
    // inside its 160.
    for (const Point spot : {Point{330, 320}, {430, 390}, {350, 430}}) canvas.glow(spot, 50, goldDeep.fade(0.16));
    drawCloud(canvas, {220, 490}, 260, rgb(0x9fb4d6));
    drawCloud(canvas, {560, 280}, 200, rgb(0x9fb4d6));
    drawMountains(canvas, wide(600, 270), rgb(0x24406a), 9);
    drawBlossomTree(canvas, {40, 870}, 430, gold, 4);
    drawBlossomTree(canvas, {720, 870}, 360, gold, 8);
    // The paving covers whatever of the trees and hills reaches below 850, and the railing then
    // covers the paving's far edge.
    drawPaving(canvas, 850, rgb(0x76819c), rgb(0x39425e));
    drawRailing(canvas, wide(780, 80), rgb(0xc4cbdc));
}

void heavenAltar(Canvas& canvas, const Values&) {
    drawSky(canvas, wide(0, 760), rgb(0x4f86b8), rgb(0xf8e0b0));
    canvas.glow({375, 420}, 340, goldLight.fade(0.7));
    drawCloud(canvas, {150, 380}, 240, snow);
    drawCloud(canvas, {620, 470}, 220, snow);
    for (int i = -4; i < 12; ++i) drawPine(canvas, {i * 107.0, 740}, 170, i);
    drawPaving(canvas, 730, paperShade, stone);
    canvas.at({375, 690}, 1.15, [&] { drawPavilion(canvas, 290, 110, indigo, 3); });
    // From the top down, each terrace 160 wider and 54 lower, all centred on 375. A lower railing
    // rises 28 in front of the terrace above, so it has to be painted after it.
    for (int tier = 0; tier < 3; ++tier) {
        const Box terrace{185.0 - tier * 80, 690.0 + tier * 54, 380.0 + tier * 160, 54};
        canvas.draw(rect(terrace), {snow, paperShade}, 1.5);
        drawRailing(canvas, {terrace.x, terrace.y - 28, terrace.width, 30}, snow);
    }
    // The stairs cross all three terraces and must follow them, or the railings would bar the way.
    canvas.draw(path("M335 680 H415 L460 880 H290 Z"), {lacquer, lacquerDeep}, 1.5);
    drawProp(canvas, "censer", {375, 748}, 80);
    for (const double x : {50, 660}) drawFlag(canvas, {x, 880}, 250, gold, "祭");
}

void fortuneTemple(Canvas& canvas, const Values&) {
    drawSky(canvas, {0, 0, 750, 660}, rgb(0x8fb8c4), rgb(0xfbe9c8));
    drawMountains(canvas, {0, 170, 750, 400}, rgb(0x6f9a90), 2);
    drawPaving(canvas, 600, paperShade, stoneDeep);
    canvas.at({375, 620}, 1.5,
              [&] { drawHouse(canvas, {.width = 330, .floors = 2, .roof = goldDeep, .sign = "灵签殿"}); });
    drawBlossomTree(canvas, {30, 760}, 420, amber, 3);
    drawBlossomTree(canvas, {730, 760}, 400, lacquer, 6);
}

void paradeField(Canvas& canvas, const Values&) {
    constexpr Colour banners[] = {gold, snow, lacquer, indigo};
    drawSky(canvas, {0, 0, 750, 460}, rgb(0x5d9ad0), rgb(0xf4e6c4));
    drawPaving(canvas, 440, parchment, rgb(0x9a7a54));
    drawWall(canvas, 0, 750, 450, 80);
    canvas.at({375, 455}, 0.84,
              [&] { drawHouse(canvas, {.width = 300, .floors = 2, .roof = goldDeep, .gate = true}); });
    canvas.fill(path("M335 455 H415 L520 1336 H230 Z"), {lacquer.fade(0.8), lacquerDeep.fade(0.8)});
    // One flag for each banner colour, so the count has to match the array above.
    for (int i = 0; i < 4; ++i)
        canvas.bothSides(375, [&] { drawFlag(canvas, {14.0 + i * 52, 520.0 - i * 14}, 170, banners[i]); });
}

void damWorks(Canvas& canvas, const Values&) {
    drawSky(canvas, {0, 0, 750, 480}, rgb(0x86b4cc), rgb(0xf2ecd2));
    drawMountains(canvas, {0, 200, 750, 240}, rgb(0x6a9a8a), 11);
    drawWater(canvas, {0, 420, 750, 250}, 4);
    Chance chance(5);
    for (int row = 0; row < 4; ++row)
        for (double x = -40 + row % 2 * 36; x < 750; x += 72)
            if (row > 1 || std::abs(x - 400) > 170 - row * 70)
                canvas.draw(rect({x, 470.0 + row * 36, 70, 35}, 5), {stone.light(chance.real(0.1, 0.5)), stone}, 1.5);
    // The bank runs 10 past the sides and the bottom, which keeps its outline out of the picture
    // there. It covers the foot of the lowest row of stones.
    const Shape bank = path("M-10 606 Q80 592 170 602 Q290 584 400 596 Q520 582 620 592 Q700 586 760 594 V1346 H-10 Z");
    canvas.draw(bank, {rgb(0xcfae78), rgb(0x9a7848)}, 2);
    for (int i = 0; i < 70; ++i) {  // trodden earth, and what has fallen from the baskets
        const Point at{chance.real(0, 750), chance.real(616, 880)};
        canvas.fill(oval(at, chance.real(6, 26), chance.real(1.4, 4)), rgb(0x7a5a34, chance.real(0.1, 0.3)));
    }
    for (const double x : {290, 400, 510, 600}) canvas.line(Shape().move({x, 436}).line({x + 6, 632}), wood, 7);
    canvas.line(path("M270 496 L625 502 M270 560 L625 556"), wood, 6);
    drawFlag(canvas, {650, 474}, 130, lacquer, "堤");
    for (int i = 0; i < 6; ++i) drawRock(canvas, {470.0 + i * 47, 850.0 + i % 3 * 16}, 90, i);
    paintPart(canvas, figure, {90, 620, 130, 195}, 1, {{"no", "6"}, {"as", "rogue"}, {"standing", "1"}});
    paintPart(canvas, figure, {0, 650, 140, 210}, 1, {{"no", "9"}, {"as", "official"}, {"standing", "1"}});
}

/// What the dam is still to be built of lies stacked between the workers and whoever looks on.
void stackedStones(Canvas& canvas, const Values&) {
    Chance chance(9);
    // The second row is shifted by 36, half the distance between stones, so that the joints do not
    // meet.
    for (int row = 0; row < 2; ++row)
        for (double x = -40 + row * 36; x < 750; x += 72)
            canvas.draw(rect({x, 14.0 + row * 38, 70, 37}, 5), {stone.light(chance.real(0.2, 0.6)), stone}, 1.8);
}

void peonyGarden(Canvas& canvas, const Values&) {
    constexpr Colour blooms[] = {rose, lacquer, plum, rgb(0xf2b6c6)};
    drawSky(canvas, canvas.all(), rgb(0xf6c9d2), rgb(0xfbeedd));
    drawBlossomTree(canvas, {40, 560}, 440, rose, 1);
    drawBlossomTree(canvas, {720, 560}, 420, snow, 2);
    canvas.fill(rect({0, 520, 750, 816}), {leaf.light(0.3), leafDeep});
    Chance chance(8);
    // Row by row downwards, each bloom 14 lower and over those before it. As 173 and 780 have no
    // common divisor, no two of the 60 share the same x.
    for (int i = 0; i < 60; ++i)
        drawPeony(canvas, {i * 173 % 780 - 15.0, 500 + i * 14.0}, chance.real(44, 66), chance.of(blooms));
}

void trackSky(Canvas& canvas, const Values& values) {
    // Any other word gives a fine day over a meadow. Rain takes away the sun, and "river" puts
    // water in place of the grass.
    const std::string weather = values.text("weather");
    const Colour top = weather == "rain" ? rgb(0x8fa6ac) : weather == "spring" ? rgb(0x86c4e8) : rgb(0x5aa6d0);
    drawSky(canvas, {0, 0, 750, 800}, top, weather == "rain" ? rgb(0xdfe8dc) : rgb(0xfdf2d8));
    if (weather != "rain") canvas.glow({520, 300}, 190, goldLight);
    drawCloud(canvas, {260, 310}, 240, snow);
    drawCloud(canvas, {590, 400}, 180, snow);
    if (weather == "river") drawWater(canvas, {0, 700, 750, 636}, 3);
    else canvas.fill(rect({0, 760, 750, 576}), {leaf.light(0.3), leafDeep});
    if (weather == "spring")
        for (int i = 0; i < 3; ++i) drawCrane(canvas, {300.0 + i * 80, 380.0 - i * 26}, 56);
}

/// A band from one of the scenes, as wide as it is, or with all from "top" to "bottom".
void seasonCut(Canvas& canvas, const Values& values) {
    // An unknown scene makes at() throw std::out_of_range.
    static const std::map<std::string, Paint> scenes{{"qixi", magpieBridge},
                                                     {"moon", moonTerrace},
                                                     {"altar", heavenAltar},
                                                     {"parade", paradeField},
                                                     {"temple", fortuneTemple}};
    // With a "bottom" below "top" the band fills the height and may show more than 750 across,
    // which is what the wide scenes are for: 200 to 600 on a canvas of 750 x 200 gives 0.5, and
    // -375 to 1125 is seen. Otherwise the width decides.
    const double top = values.number("top"), high = values.number("bottom") - top,
                 scale = high > 0 ? canvas.height() / high : canvas.width() / 750;
    // The outer step puts the origin at the middle of the upper edge and scales; the inner one
    // then shifts in units of the scene, so its 375 stays in the middle.
    canvas.at({canvas.width() / 2, 0}, scale, [&] {
        canvas.at({-375, -top}, 1, [&] { scenes.at(values.text("scene"))(canvas, values); });
    });
}

/// Below a line of waves that ends as it begins.
static Shape wavy(const Canvas& canvas, double level, double height, int waves) {
    std::vector<Point> corners{{canvas.width(), canvas.height()}, {0, canvas.height()}};
    for (double x = 0; x <= canvas.width(); x += 5) {
        const double angle = 2 * std::numbers::pi * x / canvas.width();
        corners.push_back(
            {x, level + height * (std::sin(waves * angle + level) + 0.4 * std::sin((2 * waves + 1) * angle))});
    }
    return polygon(corners);
}

/// A tile of the landscape that passes by: its two edges fit each other.
void trackLayer(Canvas& canvas, const Values& values) {
    const std::string kind = values.text("kind");
    if (kind == "hills") {
        canvas.fill(wavy(canvas, 130, 60, 2), {rgb(0x7fa8a8), rgb(0xd8e6d4)});
        canvas.fill(wavy(canvas, 230, 40, 3), {rgb(0x6a9c80), rgb(0xc4dcb0)});
    } else if (kind == "willows") {
        canvas.fill(wavy(canvas, 320, 8, 2), {leaf.light(0.4), leaf});
        drawWillow(canvas, {120, 340}, 270, 1);
        drawBlossomTree(canvas, {500, 335}, 170, rose, 2);
        drawWillow(canvas, {655, 345}, 230, 3);
    } else if (kind == "waves") {
        // Each row is filled down to the bottom and covers the one behind. Five and six waves take
        // turns, so the crests do not stack.
        for (int row = 0; row < 5; ++row)
            canvas.fill(wavy(canvas, 24 + row * 40, 7, 5 + row % 2), {sky.light(0.4), rgb(0x3f86a8)});
    } else {
        canvas.fill(wavy(canvas, 60, 5, 3), {leaf.light(0.25), leaf});
        canvas.fill(wavy(canvas, 110, 5, 2), {paperShade, parchment});
        canvas.fill(wavy(canvas, 185, 5, 4), leaf);
        // The flowers lie between 72 and 93, so with a radius of 8 they stay above the path, whose
        // edge rises no higher than 103.
        for (int i = 0; i < 14; ++i)
            canvas.draw(petals({26.0 + i * 53, 72.0 + i * 7 % 22}, 5, 3, 8), i % 2 ? snow : gold, 0.8);
    }
}

void fineRain(Canvas& canvas, const Values&) {
    Chance chance(2);
    for (int i = 0; i < 130; ++i) {
        const Point drop{chance.real(0, 750), chance.real(0, 760)};
        canvas.line(Shape().move(drop).line({drop.x - 9, drop.y + 30}), snow.fade(0.55), 1.4);
    }
}

// At this middle the bird spans 3 to 88 across, just clear of the left edge.
void magpieBird(Canvas& canvas, const Values&) { drawMagpie(canvas, {45, 34}, 1, 0); }
// The glow has a radius of 60, so at this middle it just touches the upper and left edges.
void lotusLamp(Canvas& canvas, const Values&) { drawLotus(canvas, {60, 60}, 1); }
void peonyBloom(Canvas& canvas, const Values&) { drawPeony(canvas, canvas.all().middle(), 90, rgb(0xdc4a6a)); }

}  // namespace art
