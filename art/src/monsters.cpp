// What lives in the tomb. Each stands in a picture of 520 x 520, its feet around 480.
#include "creature.h"
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

static constexpr Colour bone = rgb(0xf0e4c4), pit = rgb(0x2a0808);

// Called before the rest of a creature, since whatever is painted later lies on top. The second
// measure of the oval is 0.11 of the first: 240 gives 26.4. y grows downwards, so a larger foot
// puts the shadow lower.
static void ownShadow(Canvas& canvas, double width, double foot = 478) {
    canvas.shadow(oval({260, foot}, width, width * 0.11), 18, {0, 0}, rgb(0x08040a, 0.8));
}

// Each fang falls straight down from its root: {218, 204} with length 32 ends in {218, 236}. Teeth
// that point upwards therefore call drawSpike themselves. The mouth has to be painted before, or
// it would cover the fangs.
static void fangs(Canvas& canvas, std::initializer_list<Point> roots, double length, double thick) {
    for (const Point& root : roots) drawSpike(canvas, root, {root.x, root.y + length}, thick, bone);
}

/// He lies in coils and carries the only candle of the place in his mouth.
static void torchDragon(Canvas& canvas) {
    // Painted from back to front: a step moved earlier disappears behind what follows it. The
    // points of a limb are x, y and thickness, and a last thickness near 0 gives a pointed end.
    ownShadow(canvas, 240);
    const Colour red = rgb(0xc23a26);
    drawLimb(canvas, {{400, 430, 34}, {474, 384, 24}, {490, 310, 13}, {456, 268, 7}, {470, 236, 1}}, red, Hide::scales);
    // The far half of the coil, darkened, arches up; the near half below bows down. Their ends lie
    // close together, {66, 402} by {58, 404} and {454, 402} by {462, 404}, so that they read as
    // one ring. Move one end and its neighbour has to follow.
    drawLimb(canvas, {{66, 402, 30}, {150, 350, 38}, {260, 336, 40}, {370, 350, 38}, {454, 402, 30}}, red.dark(0.25),
             Hide::scales);
    drawLimb(canvas, {{58, 404, 26}, {126, 438, 42}, {260, 452, 48}, {394, 438, 42}, {462, 404, 26}}, red,
             Hide::scales);
    drawLimb(canvas,
             {{396, 372, 24},
              {340, 392, 40},
              {250, 392, 46},
              {166, 350, 46},
              {168, 280, 44},
              {230, 236, 42},
              {262, 190, 40}},
             red, Hide::scales);
    // Only the left half is given; bothSides mirrors it about x 260, so an eye at 222 has its
    // partner at 298.
    canvas.bothSides(260, [&] {
        // The middle of each tuft is halfway between its tip and {220, 130}, let down by 18 so
        // that it sags: tip {126, 30} gives {173, 98}. The roots vanish under the head painted
        // later.
        for (const Point& tip : {Point{126, 30}, {92, 96}, {88, 164}, {112, 230}, {160, 272}})
            drawLimb(canvas, {{236, 150, 30}, {(tip.x + 220) / 2, (tip.y + 130) / 2 + 18, 20}, {tip.x, tip.y, 0.5}},
                     amber, Hide::fur);
        drawLimb(canvas, {{226, 92, 12}, {200, 54, 10}, {204, 10, 2}}, gold, Hide::plates);
        drawSpike(canvas, {204, 58}, {166, 36}, 7, gold);
    });
    drawLimb(canvas, {{260, 92, 46}, {260, 130, 62}, {260, 176, 56}, {260, 204, 50}}, red.light(0.08), Hide::scales);
    canvas.draw(path("M204 206 Q260 190 316 206 Q318 274 260 280 Q202 274 204 206 Z"), {pit, lacquerDeep}, 3);
    // First the shine, then the flame over it, both after the mouth and before the fangs, so that
    // the fire burns behind the teeth.
    canvas.glow({260, 236}, 96, rgb(0xffb040, 0.9));
    canvas.fill(path("M260 266 Q230 256 244 226 Q250 238 258 200 Q288 232 278 254 Q272 264 260 266 Z"), {snow, amber});
    fangs(canvas, {{218, 204}, {302, 204}}, 32, 8);
    fangs(canvas, {{238, 202}, {282, 202}}, 15, 5);
    drawLimb(canvas, {{212, 192, 12}, {236, 178, 20}, {260, 172, 24}, {284, 178, 20}, {308, 192, 12}}, red.light(0.15));
    canvas.bothSides(260, [&] {
        canvas.fill(oval({244, 178}, 7, 5), pit);
        drawBeastEye(canvas, {222, 132}, 17, goldLight);
        drawLimb(canvas, {{250, 126, 6}, {222, 106, 11}, {184, 100, 2}}, amber, Hide::fur);
        drawLimb(canvas, {{216, 188, 5}, {150, 214, 4}, {118, 286, 3}, {76, 292, 0.5}}, gold);
    });
}

/// The drowned one: all hair, and it moves.
static void drownedWoman(Canvas& canvas) {
    const Colour pale = rgb(0xbfd3cf), hair = rgb(0x25303a), cloth = rgb(0x8fa9b0);
    canvas.fill(oval({260, 474}, 236, 34), {rgb(0x7fb0b4, 0.75), rgb(0x2b4a55, 0.75)});
    canvas.line(oval({260, 472}, 190, 22), snow.fade(0.4), 2);
    canvas.bothSides(260, [&] {
        // Six strands on each side, behind the body. With growing i they start lower and bow out
        // further, but end further in: the first runs out to {40, 330}, the last bows to x 50 and
        // returns to {130, 470}. The points in 70. and 6. make the sums doubles; an int variable
        // would be refused inside braces as narrowing.
        for (int i = 0; i < 6; ++i)
            drawLimb(canvas,
                     {{240, 70. + i * 8, 30},
                      {150 - i * 6., 130. + i * 30, 26},
                      {110 - i * 12., 260. + i * 26, 18},
                      {40 + i * 18., 330. + i * 28, 1}},
                     hair, Hide::fur);
    });
    const Shape hem = path(
        "M190 330 Q120 420 84 480 L120 470 L140 494 L176 474 L206 500 L244 478 L282 502 L312 476 L350 496 L376 470 "
        "L436 482 Q396 420 330 330 Z");
    canvas.draw(hem, {cloth, cloth.dark(0.55)}, 3);
    canvas.line(
        path("M206 350 Q170 420 150 470 M236 360 Q220 430 214 480 M286 360 Q300 430 306 474 M314 350 Q350 420 370 466"),
        cloth.dark(0.6).fade(0.7), 3);
    drawLimb(canvas, {{260, 206, 50}, {260, 270, 58}, {260, 318, 50}}, cloth);
    canvas.line(path("M222 214 Q240 262 266 290 M300 210 Q286 262 246 300"), cloth.light(0.6), 8);
    // The sash follows y 330, where hem and torso meet, and has to stay after both to hide the
    // join.
    canvas.line(path("M192 330 Q260 350 328 330"), rgb(0x7a3038), 13);
    canvas.bothSides(260, [&] {
        drawLimb(canvas, {{200, 236, 30}, {140, 300, 34}, {128, 372, 42}}, cloth.light(0.1), Hide::fur);
        drawLimb(canvas, {{130, 384, 15}, {118, 424, 13}, {112, 444, 17}}, pale);
        for (int i = 0; i < 4; ++i) drawSpike(canvas, {98 + i * 10., 450}, {76 + i * 19., 484}, 5, pale.dark(0.15));
    });
    drawLimb(canvas, {{260, 100, 56}, {260, 140, 58}, {260, 186, 34}}, pale);
    canvas.bothSides(260, [&] {
        canvas.fill(oval({234, 138}, 22, 17), rgb(0x24303c, 0.55));
        drawBeastEye(canvas, {234, 138}, 11, rgb(0xd8f4e4), false);
    });
    canvas.draw(path("M240 182 Q260 170 280 182 Q278 212 260 214 Q242 212 240 182 Z"), pit, 2);
    for (const double x : {248., 260., 272.}) drawSpike(canvas, {x, 178}, {x, 190}, 3, bone);
    // This hair comes after face and clothes, unlike the strands at the beginning, and is not
    // mirrored. The thin third strand falls across the face; painted before the head, it would be
    // lost behind it.
    drawLimb(canvas, {{262, 44, 10}, {214, 66, 24}, {196, 130, 20}, {210, 210, 14}, {188, 300, 1}}, hair, Hide::fur);
    drawLimb(canvas, {{254, 44, 10}, {300, 62, 28}, {318, 130, 26}, {296, 220, 20}, {330, 330, 1}}, hair, Hide::fur);
    drawLimb(canvas, {{262, 46, 8}, {282, 90, 10}, {276, 150, 6}, {290, 220, 1}}, hair, Hide::fur);
}

/// It has come up from the lake of Kunlun and has one eye for everything.
static void lakeMonster(Canvas& canvas) {
    const Colour blue = rgb(0x4f6fa8), belly = rgb(0x8fb9b4);
    canvas.fill(oval({260, 462}, 250, 46), {rgb(0x8fc4c8, 0.8), rgb(0x23505c, 0.85)});
    // Draws an arm and puts a sucker on each of its points but the first and the last. The disc is
    // shifted right and down by 0.3 of the thickness there and has 0.34 of it as radius: {110,
    // 330, 30} gets one at {119, 339} with radius 10.2. With i + 1 < size() an empty limb gives no
    // round, while size() - 1 would wrap to a huge number.
    const auto arm = [&](const Limb& limb) {
        drawLimb(canvas, limb, blue.mix(jade, 0.35), Hide::plates);
        for (std::size_t i = 1; i + 1 < limb.size(); ++i)
            canvas.draw(
                circle({limb[i].x + limb[i].thick * 0.3, limb[i].y + limb[i].thick * 0.3}, limb[i].thick * 0.34),
                {belly.light(0.4), belly}, 1.6);
    };
    // These arms come before the body, which covers their roots; the two on each side further down
    // come after it and reach forward.
    canvas.bothSides(260, [&] {
        arm({{190, 380, 34}, {110, 330, 30}, {58, 240, 24}, {70, 150, 17}, {120, 120, 11}, {130, 160, 3}});
        drawLimb(canvas, {{230, 70, 18}, {170, 44, 16}, {140, 4, 1}}, jade, Hide::plates);
    });
    drawLimb(canvas, {{260, 104, 74}, {260, 190, 116}, {260, 290, 110}, {260, 346, 112}}, blue, Hide::scales);
    canvas.bothSides(260, [&] {
        arm({{210, 410, 32}, {130, 420, 32}, {60, 392, 26}, {22, 420, 18}, {40, 462, 10}, {76, 456, 3}});
        arm({{240, 430, 30}, {190, 462, 28}, {130, 478, 20}, {88, 498, 6}});
        for (const double y : {250., 274., 298.})
            drawLimb(canvas, {{164, y, 3}, {184, y + 10, 7}, {200, y + 4, 2}}, blue.dark(0.5));
    });
    canvas.draw(path("M172 272 Q260 236 348 272 Q336 372 260 376 Q184 372 172 272 Z"), {pit, rgb(0x7a2038)}, 3);
    drawLimb(canvas, {{236, 360, 16}, {262, 346, 22}, {290, 362, 14}}, rose);
    // Upper teeth. i % 6 is 0 for the first and the last, which keep their root at 262, while the
    // five between rise to 256 with the curve of the mouth. Odd ones end 8 higher: i = 0 runs from
    // {194, 262} to {198, 296}, i = 1 from {216, 256} to {218.6, 288}.
    for (int i = 0; i < 7; ++i)
        drawSpike(canvas, {194 + i * 22., 262 - (i % 6 ? 6. : 0.)}, {198 + i * 20.6, 296. - i % 2 * 8}, 8, bone);
    for (int i = 0; i < 5; ++i) drawSpike(canvas, {206 + i * 27., 360}, {212 + i * 24., 334}, 7, bone);
    drawBeastEye(canvas, {260, 172}, 52, rgb(0xf2c84a), false);
    drawLimb(canvas, {{188, 160, 4}, {222, 122, 15}, {260, 110, 18}, {298, 122, 15}, {332, 160, 4}}, blue.dark(0.1));
}

/// A lion with the patience of a neighbour's dog.
static void redBeast(Canvas& canvas) {
    ownShadow(canvas, 220);
    const Colour red = rgb(0xc8452e), mane = rgb(0xe89a2c);
    drawLimb(canvas, {{400, 330, 20}, {462, 270, 20}, {452, 190, 26}, {496, 130, 1}}, mane, Hide::fur);
    drawLimb(canvas, {{440, 230, 14}, {486, 214, 16}, {508, 180, 1}}, mane, Hide::fur);
    // The two far legs are darker and come before the body, which hides their upper ends; the near
    // legs follow after it.
    drawLimb(canvas, {{400, 350, 46}, {420, 410, 30}, {412, 456, 24}, {394, 468, 24}}, red.dark(0.3), Hide::fur);
    drawLimb(canvas, {{150, 350, 38}, {112, 410, 30}, {104, 456, 26}, {88, 466, 26}}, red.dark(0.3), Hide::fur);
    drawLimb(canvas, {{190, 300, 84}, {270, 316, 84}, {370, 326, 76}}, red, Hide::fur);
    for (const double x : {190., 336.}) {
        drawLimb(canvas, {{x, 340, 44}, {x + 4, 410, 32}, {x - 4, 456, 30}, {x - 22, 466, 28}}, red, Hide::fur);
        // Three claws to a paw: for x = 190 the roots are 149, 166 and 183, the tips 140, 158 and
        // 176, so they point a little to the left, where the head is.
        for (int i = -1; i < 2; ++i) drawSpike(canvas, {x - 24 + i * 17., 478}, {x - 32 + i * 18., 496}, 6, bone);
    }
    // Shifting by -50 lets the head be written round 260 like the others, although it stands at
    // 210 over the forelegs; the axis of bothSides(260) moves along with it.
    canvas.at({-50, 0}, 1, [&] {
        // Fifteen tufts turned by 24 degrees each close the circle, 15 x 24 = 360; another number
        // needs another angle. They are written upwards from the centre {260, 180}, from 70 to 158
        // away, and the head hides their inner ends. The colours alternate, but as 15 is odd the
        // first and the last are both amberDeep.
        for (int i = 0; i < 15; ++i)
            canvas.at(
                {260, 180}, 1,
                [&] {
                    drawLimb(canvas, {{0, -70, 30}, {14, -118, 26}, {-6, -158, 1}}, i % 2 ? mane : amberDeep,
                             Hide::fur);
                },
                i * 24);
        canvas.bothSides(260, [&] { drawLimb(canvas, {{196, 110, 26}, {176, 78, 18}, {166, 52, 2}}, red, Hide::fur); });
        drawLimb(canvas, {{260, 134, 74}, {260, 180, 84}, {260, 226, 62}}, red.light(0.1), Hide::fur);
        canvas.draw(path("M206 222 Q260 236 314 222 Q310 290 260 292 Q210 290 206 222 Z"), {pit, lacquer}, 3);
        drawLimb(canvas, {{240, 278, 10}, {260, 270, 14}, {280, 278, 10}}, rose);
        fangs(canvas, {{220, 226}, {300, 226}}, 36, 9);
        canvas.bothSides(260, [&] {
            drawSpike(canvas, {236, 286}, {236, 258}, 6, bone);
            drawLimb(canvas, {{206, 214, 16}, {232, 210, 24}, {254, 204, 18}}, red.light(0.35));
            drawBeastEye(canvas, {222, 152}, 17, goldLight);
            drawLimb(canvas, {{250, 150, 8}, {222, 124, 14}, {188, 118, 3}}, mane, Hide::fur);
        });
        drawLimb(canvas, {{240, 186, 9}, {260, 182, 15}, {280, 186, 9}}, rgb(0x4a1a20));
    });
}

/// Half ape, half fish, and wet on both sides.
static void seaApe(Canvas& canvas) {
    ownShadow(canvas, 210);
    const Colour green = rgb(0x4c8a74), face = rgb(0xd0b48c), fin = rgb(0x7fc4b0);
    canvas.bothSides(260, [&] {
        drawLimb(canvas, {{222, 380, 52}, {146, 372, 44}, {140, 440, 30}}, green.dark(0.15), Hide::scales);
        drawLimb(canvas, {{150, 458, 22}, {112, 468, 20}}, face);
    });
    drawLimb(canvas, {{260, 230, 92}, {260, 310, 96}, {260, 386, 84}}, green, Hide::scales);
    drawLimb(canvas, {{260, 276, 44}, {260, 330, 56}, {260, 390, 44}}, face.dark(0.1), Hide::plates);
    canvas.bothSides(260, [&] {
        drawLimb(canvas, {{186, 220, 46}, {104, 260, 36}, {70, 350, 30}, {84, 430, 28}}, green, Hide::scales);
        drawLimb(canvas, {{68, 296, 8}, {34, 260, 8}, {10, 226, 1}}, fin, Hide::plates);
        for (int i = 0; i < 4; ++i)
            drawLimb(canvas, {{66 + i * 14., 442, 11}, {52 + i * 17., 466, 10}, {54 + i * 18., 478, 8}},
                     face.dark(0.1));
        drawLimb(canvas, {{196, 130, 18}, {158, 106, 16}, {130, 60, 1}}, fin, Hide::plates);
        drawLimb(canvas, {{192, 146, 20}, {160, 150, 12}, {120, 140, 1}}, fin, Hide::plates);
    });
    // The crest has its tips at x 206, 260 and 314. Like the fins it comes before the head, which
    // covers the roots.
    for (const double lean : {-1., 0., 1.})
        drawLimb(canvas, {{260, 84, 18}, {260 + lean * 26, 46, 14}, {260 + lean * 54, 14, 1}}, fin, Hide::plates);
    drawLimb(canvas, {{260, 120, 68}, {260, 160, 74}, {260, 192, 62}}, green.light(0.1), Hide::scales);
    canvas.bothSides(260, [&] { drawLimb(canvas, {{232, 136, 30}, {240, 170, 26}}, face); });
    drawLimb(canvas, {{216, 204, 24}, {260, 196, 42}, {304, 204, 24}}, face);
    canvas.bothSides(260, [&] {
        drawBeastEye(canvas, {230, 138}, 15, rgb(0xffd060), false);
        drawLimb(canvas, {{258, 124, 9}, {228, 114, 12}, {196, 128, 4}}, green.dark(0.2));
        canvas.fill(oval({251, 176}, 5, 7), pit);
    });
    canvas.draw(path("M212 208 Q260 190 308 208 Q296 242 260 242 Q224 242 212 208 Z"), pit, 2.4);
    // Seven teeth, each 10.5 wide at steps of 11.5, which leaves a gap of 1. The first and the
    // last sit at y 203, the five between at 200, following the lip. The fangs at 226 and 294 then
    // land on the outermost two.
    for (int i = 0; i < 7; ++i)
        canvas.draw(rect({221 + i * 11.5, 203 - (i > 0 && i < 6 ? 3. : 0.), 10.5, 13}, 3), {snow, bone}, 1.2);
    fangs(canvas, {{226, 206}, {294, 206}}, 26, 6);
}

// One wing with its leg, for the left side only; fireBat calls it inside bothSides(260), which
// makes the other. Its coordinates therefore have to stay left of 260.
static void batWing(Canvas& canvas, Colour fur) {
    const Colour skinOfWing = rgb(0xc8482a);
    // The three low points of the skin, {14, 250}, {76, 318} and {142, 356}, come again as the
    // ends of the fingers and as the places of the embers. Change one and the two lists must
    // change with it.
    const Shape wing =
        path("M226 220 Q170 110 60 60 Q46 40 34 54 Q10 130 14 250 Q60 236 76 318 Q120 274 142 356 Q170 306 214 330 Z");
    canvas.draw(wing, {skinOfWing.light(0.1), rgb(0x5a1420)}, 3);
    // within keeps the shine and the veins on the skin; fingers and arm come after it, unclipped,
    // because they stand over the edge.
    canvas.within(wing, [&] {
        canvas.glow({40, 260}, 110, rgb(0xffc050, 0.9));
        canvas.glow({120, 350}, 100, rgb(0xffc050, 0.9));
        canvas.line(path("M130 140 Q110 220 120 300 M100 130 Q60 180 50 240 M170 200 Q170 260 184 320"),
                    rgb(0x5a1420, 0.5), 3);
    });
    for (const Limb& finger :
         {Limb{{56, 62, 9}, {24, 150, 6}, {14, 250, 2}}, Limb{{56, 62, 8}, {70, 190, 6}, {76, 318, 2}},
          Limb{{56, 62, 8}, {116, 200, 6}, {142, 356, 2}}})
        drawLimb(canvas, finger, fur);
    drawLimb(canvas, {{226, 226, 17}, {150, 120, 13}, {56, 62, 11}}, fur, Hide::fur);
    drawSpike(canvas, {54, 56}, {36, 22}, 8, bone);
    for (const Point& ember : {Point{14, 250}, {76, 318}, {142, 356}}) {
        canvas.glow(ember, 34, rgb(0xffb040, 0.9));
        canvas.fill(path("M0 16 Q-16 6 -6 -8 Q0 -2 4 -26 Q18 0 0 16 Z").moved(ember.x, ember.y), {snow, amber});
    }
    drawLimb(canvas, {{236, 370, 13}, {226, 404, 9}}, fur);
    // x moves the root by half and the tip by the whole: roots 220, 226, 232, tips 210, 222, 234,
    // so the claws spread.
    for (const double x : {-12., 0., 12.}) drawSpike(canvas, {226 + x / 2, 406}, {222 + x, 434}, 5, bone);
}

/// It hangs in its own smoke; the ground below is warm.
static void fireBat(Canvas& canvas) {
    ownShadow(canvas, 150, 490);
    const Colour fur = rgb(0x5c3450);
    canvas.glow({260, 250}, 250, rgb(0xff9030, 0.5));
    // The wings come before the body, which covers their inner edge.
    canvas.bothSides(260, [&] { batWing(canvas, fur); });
    drawLimb(canvas, {{260, 230, 58}, {260, 300, 62}, {260, 372, 30}}, fur, Hide::fur);
    drawLimb(canvas, {{260, 262, 34}, {260, 310, 34}}, rgb(0xb06a58), Hide::fur);
    canvas.bothSides(260, [&] {
        drawLimb(canvas, {{222, 130, 30}, {190, 70, 30}, {172, 10, 1}}, fur, Hide::fur);
        drawLimb(canvas, {{218, 118, 14}, {196, 76, 16}, {182, 36, 1}}, rose.dark(0.1));
    });
    drawLimb(canvas, {{260, 150, 64}, {260, 190, 62}, {260, 216, 44}}, fur.light(0.1), Hide::fur);
    canvas.draw(path("M220 208 Q260 196 300 208 Q292 258 260 260 Q228 258 220 208 Z"), {pit, lacquer}, 2.6);
    fangs(canvas, {{234, 206}, {286, 206}}, 34, 7);
    canvas.bothSides(260, [&] {
        drawBeastEye(canvas, {230, 160}, 17, rgb(0xff9a30));
        drawLimb(canvas, {{252, 156, 4}, {230, 138, 8}, {200, 140, 2}}, fur.dark(0.4));
        drawLimb(canvas, {{260, 176, 7}, {248, 194, 9}, {236, 198, 5}}, rose.dark(0.15));
    });
}

/// A beetle as large as a cart, and as well closed.
static void corpseBeetle(Canvas& canvas) {
    ownShadow(canvas, 236);
    const Colour shell = rgb(0x47703e), horn = rgb(0x7a4c2c);
    canvas.bothSides(260, [&] {
        for (const Limb& leg : {Limb{{190, 330, 16}, {90, 200, 15}, {26, 330, 8}, {14, 440, 2}},
                                Limb{{190, 360, 17}, {96, 270, 16}, {50, 380, 9}, {48, 470, 2}},
                                Limb{{200, 380, 18}, {126, 340, 17}, {104, 430, 10}, {118, 494, 2}}})
            drawLimb(canvas, leg, horn, Hide::plates);
    });
    const Shape back =
        path("M260 66 C390 66 446 190 440 300 C436 390 360 420 260 420 C160 420 84 390 80 300 C74 190 130 66 260 66 Z");
    canvas.draw(back, {shell.light(0.3), shell.dark(0.55)}, 4);
    canvas.innerShadow(back, 70, {-30, -44}, rgb(0x0c140c, 0.85));
    // The outermost seam ends at {104, 420}, outside the shell, and within cuts it off at the
    // outline.
    canvas.within(back, [&] {
        canvas.glow({186, 146}, 100, rgb(0xe8f8c0, 0.6));
        canvas.bothSides(260, [&] {
            // x spreads the seam by 0.4 at the top, 1.4 at the bulge and 1.2 below: 130 starts at
            // 208, is pulled towards 78 and ends at 104. For 0 the line stands upright on the
            // axis, its mirror image falls on it, and it is drawn 6 thick instead of 3.
            for (const double x : {0., 44., 88., 130.})
                canvas.line(Shape()
                                .move({260 - x * 0.4, 60})
                                .curve({260 - x * 1.2, 150}, {260 - x * 1.4, 260}, {260 - x * 1.2, 420}),
                            shell.dark(0.8), x > 0 ? 3 : 6);
        });
    });
    drawLimb(canvas, {{120, 330, 26}, {180, 308, 46}, {260, 300, 56}, {340, 308, 46}, {400, 330, 26}}, shell.dark(0.1),
             Hide::plates);
    // Pincers and feelers come before the head, which covers their roots; mouth, teeth, eyes and
    // horn come after it.
    canvas.bothSides(260, [&] {
        drawLimb(canvas, {{214, 420, 20}, {150, 446, 20}, {156, 496, 12}, {214, 506, 1}}, horn);
        drawSpike(canvas, {158, 470}, {192, 474}, 8, horn);
        drawLimb(canvas, {{216, 350, 6}, {150, 300, 5}, {130, 230, 4}, {96, 216, 5}}, horn, Hide::plates);
    });
    drawLimb(canvas, {{198, 386, 36}, {260, 378, 60}, {322, 386, 36}}, shell.light(0.05));
    drawLimb(canvas, {{222, 430, 12}, {260, 436, 18}, {298, 430, 12}}, pit.light(0.1));
    for (int i = 0; i < 5; ++i) drawSpike(canvas, {232 + i * 14., 424}, {234 + i * 13., 444}, 5, bone);
    canvas.bothSides(260, [&] {
        drawBeastEye(canvas, {206, 376}, 19, rgb(0xe8502c), false);
        drawBeastEye(canvas, {238, 356}, 9, rgb(0xe8502c), false);
    });
    drawSpike(canvas, {260, 350}, {260, 270}, 17, horn);
}

// no counts from 1 and has to stay within 1 to 7: 1 is torchDragon, 7 corpseBeetle. The order of
// the list thus fixes the numbers, and a new creature belongs at the end, or those behind it
// shift. The pictures are written for a width of 520, so a canvas of 1040 scales them by 2; the
// height is not asked.
void monster(Canvas& canvas, const Values& values) {
    static constexpr void (*all[])(Canvas&) = {torchDragon, drownedWoman, lakeMonster, redBeast,
                                               seaApe,      fireBat,      corpseBeetle};
    canvas.at({0, 0}, canvas.width() / 520, [&] { all[values.whole("no", 1) - 1](canvas); });
}

}  // namespace art
