// What the festivals and the games of chance are about.
#include <cmath>
#include <numbers>
#include "building.h"
#include "nature.h"
#include "painters.h"
#include "palette.h"
#include "symbol.h"

namespace art {

using namespace palette;

// The shading shared by the shapes here: a lighter tone of the colour running into a darker one. A
// change alters nearly all pictures of the file.
static Fill lit(Colour colour) { return {colour.light(0.25), colour.dark(0.2)}; }
// A flat oval, a ninth as high as it is wide: radius 180 gives a half height of 20. It has to be
// called before the thing that casts it, or it would lie on top.
static void castShadow(Canvas& canvas, Point middle, double radius) {
    canvas.fill(oval(middle, radius, radius / 9), rgb(0x1c0a08, 0.3));
}

/// An empty square between two houses, under lanterns.
void townSquare(Canvas& canvas, const Values& values) {
    // Sky and distance reach 40 below the horizon, and the ground is painted over that overlap, so
    // no gap shows between them.
    const double width = canvas.width(), horizon = 590;
    // Only the mood is handed on; other values given to this picture do not reach the painters it
    // calls.
    const Values mood{{"mood", values.text("mood")}};
    paintPart(canvas, backdrop, {0, 0, width, horizon + 40}, 1, mood);
    paintPart(canvas, distance, {0, horizon - 190, width, 230}, 1, mood);
    paintPart(canvas, ground, {0, horizon, width, 750}, 1, {{"mood", values.text("mood")}, {"streets", "1"}});
    canvas.draw(oval({width / 2, 850}, 430, 130), lit(parchment));
    canvas.line(oval({width / 2, 850}, 380, 104), goldDeep.fade(0.5), 3);
    // The house is described for the left side alone and mirrored about the middle of the canvas,
    // so it keeps its distance from the edge at any width.
    canvas.bothSides(width / 2, [&] {
        canvas.at({10, horizon + 90}, 1, [&] { drawHouse(canvas, {.width = 230, .floors = 2, .sign = ""}); });
    });
    canvas.line(path("M-10 170 Q375 290 760 170"), woodDeep, 2.6);
    // The lanterns hang on the cord because their height is its own curve: with t = i / 8 the cord
    // lies at 170 + 240 t (1 - t), which is 230 at the middle. Whoever changes the 170 or 290 of
    // the path must change this formula. The divisor 8.0 is needed, as i / 8 would be 0. The cord
    // has fixed ends, while the lanterns follow the width; they agree for a canvas about 750 wide.
    for (int i = 2; i < 7; ++i) drawLantern(canvas, {width * i / 8, 170 + 240 * (i / 8.0) * (1 - i / 8.0)}, 38);
}

// The face is laid out about x 240, as is the body in nian, which calls this after the head is
// painted. Being startled overrides the gaze and the mouth, while brows, cheeks and drops still
// follow the stage.
static void nianFace(Canvas& canvas, int stage, bool isStartled) {
    canvas.bothSides(240, [&] {
        canvas.draw(oval({186, 166}, 30, isStartled ? 36 : 28), snow);
        if (isStartled) canvas.line(path("M170 150 L200 166 L170 182"), ink, 6);
        else canvas.fill(circle({192, 168}, 20 - 3.0 * stage), ink);
        if (!isStartled) canvas.fill(circle({196, 162}, 5), snow);
        // At stage 1 the inner ends of the brows are the lower ones, which looks fierce; from then
        // on they are the higher ones, which looks worried.
        canvas.line(path(stage == 1 ? "M152 120 Q186 116 218 142" : "M150 140 Q184 132 214 114"), gold, 13);
        // The blush deepens from 0.3 at stage 1 to 0.9 at stage 3.
        canvas.fill(oval({150, 216}, 20, 12), rose.fade(0.3 * stage));
    });
    canvas.draw(
        isStartled ? oval({240, 256}, 44, 36) : path("M172 230 Q240 250 308 230 Q296 288 240 288 Q184 288 172 230 Z"),
        lacquerDeep);
    canvas.fill(oval({240, 276}, 26, 10), rose);
    // The fangs hang from the upper lip of the open mouth, so they are left out when the mouth is
    // the round one of fright.
    if (!isStartled) canvas.bothSides(240, [&] { canvas.draw(path("M188 235 L212 239 L202 264 Z"), snow); });
    canvas.draw(path("M212 204 Q240 180 268 204 Q262 226 240 224 Q218 226 212 204 Z"), lit(gold));
    // One drop fewer than the stage: none at stage 1, at stage 3 two, at {326, 120} and {348,
    // 150}. They stand outside bothSides and so appear on one side of the brow alone.
    for (int i = 1; i < stage; ++i)
        canvas.draw(path("M0 0 Q16 26 0 30 Q-16 26 0 0 Z").moved(304 + 22 * i, 90 + 30 * i), sky);
}

/// The beast of the New Year; from stage to stage it is less sure of itself.
void nian(Canvas& canvas, const Values& values) {
    // From back to front: tail, body, paws, mane, horns, head, face and the bell. The later shapes
    // hide the joints of the earlier ones, so the order carries the drawing.
    castShadow(canvas, {240, 418}, 190);
    canvas.draw(path("M350 360 Q440 360 420 280 Q400 240 446 204 Q446 250 468 280 Q486 390 356 396 Z"), lit(amber));
    canvas.draw(oval({240, 324}, 136, 96), lit(lacquer));
    canvas.draw(oval({240, 356}, 66, 58), lit(goldLight));
    canvas.bothSides(240, [&] {
        canvas.draw(oval({112, 392}, 48, 30), lit(lacquer));
        canvas.draw(path("M140 310 H196 V400 Q200 426 166 426 Q128 426 136 398 Z"), lit(lacquer));
        canvas.line(path("M156 410 V424 M176 410 V424"), ink, 3);
    });
    // The jade ring is smaller than the amber one, 140 against 166, so the amber tips stay visible
    // around it. The head then covers the middle of both.
    canvas.draw(petals({240, 186}, 14, 110, 166), lit(amber));
    canvas.draw(petals({240, 186}, 14, 96, 140, 13), lit(jade));
    canvas.bothSides(240, [&] { canvas.draw(path("M172 104 Q124 70 136 10 Q160 56 208 84 Z"), lit(goldLight)); });
    canvas.draw(oval({240, 194}, 120, 108), lit(lacquer));
    nianFace(canvas, values.whole("stage", 1), values.has("startled"));
    drawSymbol(canvas, "铃", {240, 336}, 62);
}

/// Five of a kind on a red table.
void wares(Canvas& canvas, const Values& values) {
    const double width = canvas.width(), height = canvas.height(), top = height * 0.72;
    canvas.draw(rect({14, top, width - 28, height - top - 4}, 8), lit(lacquer));
    canvas.line(rect({26, top + 12, width - 52, height - top - 28}, 4), gold, 2);
    // The outer pieces come first, so that the larger ones further in overlap them and the middle
    // one is whole.
    for (const int place : {-2, 2, -1, 1, 0}) {
        // Sizes fall by a fifth of the full size per place: with a canvas 500 high, top is 360 and
        // the sizes are 360, 288 and 216. The height above the table's edge is taken from the same
        // size, so small pieces do not float.
        const double size = top * (1 - 0.2 * std::abs(place));
        drawSymbol(canvas, values.text("names"), {width / 2 + place * width * 0.19, top - size * 0.36}, size);
    }
}

// The pot is built up from behind: legs and handles, belly, logs and flames, and then the opening
// with what swims in it. The rim has to follow the belly, whose flat upper edge it hides.
void cauldron(Canvas& canvas, const Values& values) {
    castShadow(canvas, {260, 376}, 210);
    canvas.bothSides(260, [&] {
        canvas.draw(path("M120 270 L100 380 H130 L170 300 Z"), lit(goldDeep));
        canvas.line(oval({48, 170}, 26, 32), goldDeep, 12);
    });
    canvas.draw(path("M60 130 Q50 330 260 330 Q470 330 460 130 Z"), lit(amberDeep));
    for (const double x : {190.0, 250.0, 310.0}) canvas.draw(rect({x - 46, 372, 112, 18}, 8), lit(wood), 1.4);
    // The remainder of -1 by 2 is -1, which still counts as true, so the flames at -1 and 1 are
    // both small and the row is symmetric.
    for (int i = -2; i <= 2; ++i)  // they lick at the pot
        canvas.at({260 + i * 34.0, 382}, i % 2 ? 0.62 : 0.9, [&] {
            canvas.draw(path("M0 0 Q-34 -8 -20 -44 Q-12 -56 -12 -70 Q4 -60 6 -44 Q12 -52 12 -62 Q36 -20 0 0 Z"),
                        {amber, gold}, 1);
            canvas.fill(path("M0 -4 Q-16 -10 -8 -30 Q-2 -38 0 -46 Q18 -16 0 -4 Z"), goldLight);
        });
    canvas.draw(oval({260, 130}, 208, 54), lit(gold));
    // The smaller oval leaves a golden rim around the broth. Mixing in parchment keeps the broth
    // apart from the balls, half of which have the same colour.
    canvas.draw(oval({260, 132}, 186, 40), values.colour("colour", snow).mix(parchment, 0.4));
    Chance chance(3);
    // The balls lie 21.5 apart and are 28 wide, so each overlaps the one before it. Even ones take
    // the given colour, odd ones are snow.
    for (int i = 0; i < 14; ++i)
        canvas.draw(circle({120 + i * 21.5, chance.real(112, 148)}, 14),
                    lit(i % 2 ? snow : values.colour("colour", snow)), 1);
    canvas.write(values.text("text"), {260, 250}, {.size = 76, .colour = goldLight, .edge = woodDeep});
    for (int i = 0; i < 3; ++i) drawCloud(canvas, {160 + i * 100.0, 62 - i % 2 * 22.0}, 130, snow.fade(0.7));
}

/// Foliage as a round cloud, with single leaves on it.
static void leafClump(Canvas& canvas, Point middle, double size, Colour green, Chance& chance) {
    // The outline is drawn about the origin at a size of roughly one. It must be scaled before it
    // is moved, or the scaling would enlarge the offset as well.
    const Shape clump =
        path(
            "M-1 0.3 Q-1.3 -0.1 -0.9 -0.35 Q-0.85 -0.8 -0.35 -0.72 Q0 -1.05 0.4 -0.72 Q0.9 -0.75 0.92 -0.3 "
            "Q1.3 0 0.95 0.32 Q0.7 0.66 0.3 0.48 Q0 0.72 -0.35 0.5 Q-0.75 0.62 -1 0.3 Z")
            .scaled(size, size)
            .moved(middle.x, middle.y);
    canvas.draw(clump, {green.light(0.3), green.dark(0.18)}, 2.4);
    // Leaves are strewn over a whole box around the clump; the clip cuts off those that fall
    // beyond its outline.
    canvas.within(clump, [&] {
        for (int i = 0; i < 34; ++i)
            canvas.at(
                {middle.x + chance.real(-1, 1) * size, middle.y + chance.real(-0.8, 0.6) * size}, 1,
                [&] { canvas.fill(path("M0 0 Q8 -9 18 0 Q8 9 0 0 Z"), green.light(chance.real(0.05, 0.5)).fade(0.8)); },
                chance.real(20, 160));
    });
}

void youngTree(Canvas& canvas, const Values&) {
    canvas.draw(path("M110 590 Q260 500 410 590 Z"), lit(wood));
    canvas.draw(
        path("M226 560 C244 500 240 420 206 330 L222 322 C240 356 252 372 258 376 C262 330 270 300 284 262 L300 268 "
             "C286 320 284 350 286 372 C300 358 320 340 338 310 L352 320 C326 374 290 410 286 460 C284 510 290 540 "
             "306 562 Q284 574 266 558 Q244 576 226 560 Z"),
        {wood.light(0.1), woodDeep}, 2.4);
    Chance chance(4);
    const Colour green = leaf.mix(jade, 0.25);
    // Trunk and branches are already there, so the clumps hide the ends of the branches. Later
    // clumps lie over earlier ones, the crown's top being furthest back. All share one chance by
    // reference: a copy per clump would strew each in the same pattern.
    for (const auto& [x, y, size] : {std::tuple{260., 116., 92.},
                                     {160., 190., 92.},
                                     {362., 186., 92.},
                                     {262., 214., 84.},
                                     {128., 284., 72.},
                                     {396., 280., 72.},
                                     {206., 290., 62.},
                                     {322., 284., 60.}})
        leafClump(canvas, {x, y}, size, green.light(chance.real(0, 0.15)), chance);
    drawSymbol(canvas, "铲", {400, 520}, 130);
    drawSymbol(canvas, "树苗", {110, 540}, 110);
}

void theatre(Canvas& canvas, const Values&) {
    canvas.draw(rect({80, 150, 440, 310}), lit(indigo));
    canvas.draw(circle({300, 290}, 100), lit(goldLight));
    canvas.bothSides(300, [&] {
        canvas.draw(path("M80 150 H280 Q220 250 110 290 L100 450 H80 Z"), lit(lacquer));
        canvas.draw(rect({62, 140, 26, 320}), lit(lacquerDeep));
    });
    canvas.at({300, 156}, 1, [&] { drawRoof(canvas, 190, 284, 110, jade); });
    // The front of the stage begins at 452 and comes late, to hide the lower ends of the posts,
    // which reach 460.
    canvas.draw(rect({30, 452, 540, 96}, 4), lit(wood));
    canvas.write("百戏", {300, 500}, {.size = 52, .colour = gold});
}

void crackers(Canvas& canvas, const Values&) {
    // From here one unit is a hundredth of the height and x 0 is the middle, so the string fits a
    // canvas of any height.
    canvas.at({canvas.width() / 2, 0}, canvas.height() / 100, [&] {
        canvas.line(path("M0 4 V96"), goldDeep, 2);
        // Each cracker is drawn to the right of the cord and then turned, by 30 degrees to stay on
        // the right or by 150 to swing to the left, so they alternate down the cord.
        for (int i = 0; i < 8; ++i)
            canvas.at(
                {0, 14 + i * 8.0}, 1,
                [&] {
                    canvas.draw(rect({2, -6, 34, 12}, 2), lit(lacquer), 1);
                    canvas.fill(rect({28, -6, 4, 12}), gold);
                },
                i % 2 ? 30 : 150);
    });
}

void banquetTable(Canvas& canvas, const Values&) {
    canvas.draw(path("M30 110 H610 L600 236 H40 Z"), lit(lacquer));
    canvas.line(rect({64, 134, 512, 80}, 8), gold, 3);
    // The table top reaches 2 below the upper edge of the front, so no gap opens between them.
    canvas.draw(path("M80 40 H560 L630 112 H10 Z"), lit(wood));
    drawSymbol(canvas, "酒", {130, 52}, 104);
    drawSymbol(canvas, "包子", {510, 62}, 90);
    drawSymbol(canvas, "鱼", {320, 88}, 60);
}

/// Whole, or one side of its crack.
void goldenEgg(Canvas& canvas, const Values& values) {
    // Both halves are cut along this one line and therefore fit together again. It runs from the
    // left edge to x 320, the right edge the picture is laid out for.
    const std::string part = values.text("part"),
                      crack = "M0 190 L70 170 L110 214 L160 164 L206 216 L250 170 L320 200 ";
    const Shape shell =
        path("M160 8 C250 8 310 160 310 250 C310 340 244 392 160 392 C76 392 10 340 10 250 C10 160 70 8 160 8 Z");
    // The whole egg is painted in each case and the clip chooses what shows. Without a part it is
    // the full canvas. "Upper" closes the crack over the top; whatever else is given, even
    // "upper", closes it over the bottom.
    canvas.within(part.empty() ? rect(canvas.all()) : path(crack + (part == "Upper" ? "V0 H0 Z" : "V400 H0 Z")), [&] {
        canvas.draw(shell, {goldLight, amber}, 3);
        canvas.within(shell, [&] {
            canvas.line(path("M0 250 Q160 310 320 250"), lacquer, 44);
            canvas.glow({110, 100}, 90, snow.fade(0.9));
        });
        canvas.draw(circle({160, 280}, 52), lit(lacquer));
        canvas.write("福", {160, 280}, {.size = 66, .colour = goldLight});
    });
}

void mallet(Canvas& canvas, const Values&) {
    // The handle starts at 60 and the head reaches down to 80, so the handle seems to enter it.
    // The gold bands are mirrored about 100, the middle of the head.
    canvas.draw(rect({91, 60, 18, 134}, 8), lit(wood));
    canvas.draw(rect({36, 14, 128, 66}, 14), lit(lacquer));
    canvas.bothSides(100, [&] { canvas.draw(rect({30, 10, 22, 74}, 8), lit(gold)); });
}

void cushion(Canvas& canvas, const Values&) {
    castShadow(canvas, {220, 148}, 200);
    canvas.draw(path("M70 70 H370 L400 150 H40 Z"), lit(goldDeep));
    canvas.draw(oval({220, 56}, 200, 48), lit(lacquer));
    canvas.line(oval({220, 52}, 170, 34), gold, 3);
}

/// The first border between its slots lies `first` degrees from the top.
void prizeWheel(Canvas& canvas, const Values& values) {
    // An even number keeps the two colours alternating all round; with an odd one the first and
    // the last slot, which are neighbours, are painted alike. The wedges below need at least three
    // slots.
    const int slots = values.whole("slots", 10);
    const double radius = canvas.width() / 2 - 3, step = 360.0 / slots;
    const Point middle = canvas.all().middle();
    const Colour colour = values.colour("colour", lacquer);
    // Half the width of a wedge at twice the radius. With 10 slots the half angle is 18 degrees,
    // so this is 2 * 0.325 = 0.65 radii. At that distance the straight outer side lies beyond the
    // circle, which cuts it round.
    const double across = 2 * radius * std::tan(std::numbers::pi / slots);
    canvas.draw(circle(middle, radius), lit(gold), 3);
    for (int i = 0; i < slots; ++i) {
        const Shape wedge = polygon({{0, 0}, {-across, -2 * radius}, {across, -2 * radius}});
        // Paints one slot pointing straight up from the origin; the turn below brings it to its
        // place. The stud sits 9 inside the edge, in the middle of the golden rim, which is 18
        // wide.
        const auto paint = [&] {
            canvas.within(circle({0, 0}, radius - 18), [&] { canvas.draw(wedge, i % 2 ? paper : colour, 1.5); });
            canvas.draw(circle({0, 9 - radius}, 6), snow, 1);
        };
        // The half step turns the middle of the slot, not its border. With first = 0 and 10 slots,
        // slot 0 is turned by 18 degrees and covers 0 to 36, so its border lies at first.
        canvas.at(middle, 1, paint, values.number("first") + (i + 0.5) * step);
    }
    canvas.line(circle(middle, radius - 18), goldDeep, 3);
}

void wheelHub(Canvas& canvas, const Values&) {
    // The tip comes before the disc, which reaches up to 39 and so covers its base at 50.
    canvas.draw(path("M60 4 L82 50 H38 Z"), lit(lacquer));
    canvas.draw(circle({60, 91}, 52), lit(gold));
    canvas.draw(circle({60, 91}, 42), lit(lacquer));
    canvas.write("运", {60, 91}, {.size = 52, .colour = goldLight});
}

void wheelPointer(Canvas& canvas, const Values&) {
    // The cord ends at 14, inside the cloud that begins at 8 and is painted over it.
    canvas.line(path("M35 0 V14"), lacquer, 5);
    canvas.draw(path("M35 82 L20 48 Q6 46 4 32 Q6 18 18 20 Q22 8 35 8 Q48 8 52 20 Q64 18 66 32 Q64 46 50 48 Z"),
                lit(jade), 3);  // a cloud that runs out into a point
    canvas.line(path("M17 34 Q16 26 24 28 Q30 32 24 38 M53 34 Q54 26 46 28 Q40 32 46 38 M35 18 V62"), goldLight, 2.4);
}

void moneyTrunk(Canvas& canvas, const Values&) {
    castShadow(canvas, {210, 458}, 180);
    canvas.draw(path("M160 370 Q200 260 170 190 Q130 130 50 90 L70 66 Q160 100 200 150 L204 10 H236 L240 150 Q290 100 "
                     "360 80 L370 104 Q270 160 250 220 Q236 290 266 370 Z"),
                lit(wood));
    // The ingots come after the trunk and before the tub, which begins at 360 and hides their
    // lower parts and the foot of the trunk.
    for (int i = 0; i < 5; ++i) drawSymbol(canvas, "元宝", {100 + i * 55.0, 346 - i % 2 * 10.0}, 76);
    canvas.draw(path("M50 360 H370 Q360 460 280 462 H140 Q60 460 50 360 Z"), lit(lacquer));
    canvas.write("招财进宝", {210, 410}, {.size = 46, .colour = goldLight});
}

void moneyLeaves(Canvas& canvas, const Values&) {
    constexpr Point bunches[] = {{220, 110}, {380, 110}, {300, 96},  {130, 200},
                                 {470, 200}, {300, 200}, {190, 280}, {410, 280}};
    // A loop of its own, for neighbouring bunches overlap: in one loop with the coins, a later
    // bunch would cover coins of an earlier one.
    for (const Point& bunch : bunches) canvas.draw(petals(bunch, 11, 66, 92), lit(jade));
    Chance chance(8);
    for (const Point& bunch : bunches)
        for (int i = -1; i <= 1; ++i) {
            // At most 50 aside and 44 up or down, a coin's middle is no more than 67 from that of
            // its bunch, well within the leaves' reach of 92.
            const Point coin{bunch.x + i * 50, bunch.y + chance.real(-44, 44)};
            canvas.draw(circle(coin, 19), lit(gold), 1.5);
            canvas.draw(rect({coin.x - 5, coin.y - 5, 10, 10}), jadeDeep, 1);
        }
}

void diceCell(Canvas& canvas, const Values& values) {
    // The same oval twice, 10 apart: what the upper one leaves uncovered becomes the thickness of
    // the plate.
    canvas.draw(oval({70, 56}, 66, 40), stoneDeep);
    canvas.draw(oval({70, 46}, 66, 40), lit(values.colour("colour", paper)));
    canvas.line(oval({70, 46}, 56, 32), goldDeep, 2);
}

}  // namespace art
