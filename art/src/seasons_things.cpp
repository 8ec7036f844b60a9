// What stands and moves in the festivals of the seasons.
#include "painters.h"
#include "palette.h"
#include "symbol.h"

namespace art {

using namespace palette;

// The cord runs the full height and is drawn first, so the gold box, from 14 to 118, covers its
// middle. The oval spans 22 to 110, which leaves the ends of the box as caps.
void verseLamp(Canvas& canvas, const Values& values) {
    canvas.line(path("M55 0 V138"), lacquer, 4);
    canvas.draw(rect({34, 14, 42, 104}, 4), {gold, goldDeep});
    canvas.draw(oval({55, 66}, 50, 44), {amber.light(0.3), lacquer, Fill::outward});
    canvas.write(values.text("text"), {55, 66}, {.size = 50, .colour = goldLight, .edge = lacquerDeep});
}

void openScroll(Canvas& canvas, const Values&) {
    canvas.draw(rect({24, 30, 652, 320}), {plum, plumDeep});
    canvas.draw(rect({56, 54, 588, 272}), {paper, paperShade}, 1);
    canvas.grain(rect({56, 54, 588, 272}), Material::paper, 0.05);
}

// The gold core is 372 high and the plum roll over it 332, both centred on y = 190, so 20 of gold
// stands out at either end.
void scrollRod(Canvas& canvas, const Values&) {
    canvas.draw(rect({10, 4, 20, 372}, 8), {gold, goldDeep, Fill::across});
    canvas.draw(rect({2, 24, 36, 332}, 6), {plum.light(0.3), plumDeep, Fill::across});
}

void couplet(Canvas& canvas, const Values& values) {
    canvas.write(values.text("first"), {190, 40}, {.size = 44, .colour = woodDeep});
    canvas.write(values.text("second"), {190, 110}, {.size = 44, .colour = woodDeep});
}

void offeringTable(Canvas& canvas, const Values&) {
    // One leg is described and repeated about x = 230, the middle of the top, which runs from 8 to
    // 452. The legs come first so that the top covers their upper ends.
    canvas.bothSides(230, [&] {
        canvas.draw(path("M50 100 H86 Q70 170 84 236 H56 Q36 170 50 100 Z"), {wood, woodDeep});
    });
    canvas.draw(path("M60 56 H400 L452 100 V118 H8 V100 Z"), {wood.light(0.3), wood});
    canvas.draw(path("M160 56 H300 L320 100 V190 L230 214 L140 190 V100 Z"), {lacquer, lacquerDeep});
    canvas.line(path("M152 110 V182 L230 202 L308 182 V110"), gold, 3);
    drawSymbol(canvas, "酒", {100, 50}, 84);
    drawSymbol(canvas, "葡萄干", {360, 56}, 70);
}

void jadeRabbit(Canvas& canvas, const Values&) {
    const Fill fur{snow, rgb(0xd8d4e4)};
    canvas.draw(circle({14, 88}, 11), fur);
    canvas.draw(oval({54, 86}, 38, 28), fur);
    // Both ears are one drawing, turned about (82, 52). An ear reaches from -49 to 1 in its own
    // measure, so its root sits on that point, and the head drawn afterwards hides it.
    for (const double turn : {-32, -6})
        canvas.at(
            {82, 52}, 1,
            [&] {
                canvas.draw(oval({0, -24}, 9, 25), fur);
                canvas.fill(oval({0, -22}, 4, 17), rose);
            },
            turn);
    canvas.draw(oval({88, 64}, 24, 20), fur);
    canvas.draw(oval({82, 110}, 13, 6), fur);
    canvas.fill(circle({96, 60}, 3.5), lacquer);
    canvas.fill(circle({111, 67}, 2.6), rose);
}

// The radius is half the width whatever the height, so the canvas must be at least as high as it
// is wide to hold the whole disc.
void plainDisc(Canvas& canvas, const Values&) { canvas.fill(circle(canvas.all().middle(), canvas.width() / 2), paper); }

void fortuneStick(Canvas& canvas, const Values& values) {
    const Shape stick = path("M10 60 Q10 6 60 6 Q110 6 110 60 L98 520 L60 554 L22 520 Z");
    canvas.draw(stick, {goldLight, parchment, Fill::across}, 3);
    // Clipping gives the plain rectangle the rounded top of the stick; the red ends straight at y
    // = 120, above the verse.
    canvas.within(stick, [&] { canvas.fill(rect({0, 0, 120, 120}), {lacquer, lacquerDeep}); });
    canvas.write("吉", {60, 68}, {.size = 56, .colour = goldLight});
    canvas.writeDown(values.text("text"), {60, 180}, {.size = 66, .colour = woodDeep});
}

void stickTube(Canvas& canvas, const Values&) {
    // The sticks fan out from (110, 320) and are painted from the outside in, so the upright one
    // lies in front. It reaches from y = 10 to 270, and the tube, which begins at 150 and is drawn
    // later, hides its lower end.
    for (const double turn : {-15, 15, -10, 10, -5, 5, 0})
        canvas.at(
            {110, 320}, 1,
            [&] {
                canvas.draw(rect({-9, -310, 18, 260}, 8), {goldLight, parchment, Fill::across}, 1.5);
                canvas.draw(rect({-9, -310, 18, 44}, 8), lacquer, 1.5);
            },
            turn);
    canvas.draw(rect({40, 150, 140, 224}, 14), {lacquer, lacquerDeep, Fill::across});
    for (const double y : {150, 350}) canvas.draw(rect({34, y, 152, 24}, 8), {gold, goldDeep});
    canvas.write("签", {110, 262}, {.size = 84, .colour = goldLight, .edge = lacquerDeep});
}

void comet(Canvas& canvas, const Values&) {
    // The tail fades out into amber of no strength, so it has no hard end; glow and core come
    // later and cover its blunt start.
    canvas.fill(path("M22 44 Q40 20 58 44 L40 158 Z"), {goldLight, amber.fade(0)});
    canvas.glow({40, 40}, 40, gold);
    canvas.fill(circle({40, 40}, 14), snow);
}

void drumHead(Canvas& canvas, const Values&) {
    canvas.draw(circle({120, 120}, 116), {lacquer, lacquerDeep});
    canvas.draw(circle({120, 120}, 94), {paper, parchment, Fill::outward});
    // Twenty studs times 18 degrees close the circle, so count and step have to change together.
    // Radius 105 is midway between the paper's 94 and the rim's 116.
    for (int i = 0; i < 20; ++i)
        canvas.at(
            {120, 120}, 1,
            [&] {
                canvas.draw(circle({0, 105}, 5), gold, 1);
            },
            i * 18);
}

void bannerBadge(Canvas& canvas, const Values& values) {
    const Colour cloth = values.colour("colour", gold);
    const Shape flag = path("M32 20 Q56 14 88 26 L76 45 L88 64 Q56 54 32 64 Z");
    canvas.fill(circle({52, 52}, 51), {paper, parchment, Fill::outward});
    canvas.draw(flag, {cloth.light(0.2), cloth});
    // Here the colour is compared as a word: exactly "red" gets a snow edge, any other value a
    // lacquer one.
    if (values.has("edged")) canvas.line(flag, values.text("colour") == "red" ? snow : lacquer, 5);
    canvas.draw(rect({27, 14, 7, 76}, 3), {gold, goldDeep}, 1.2);
}

void racingBoat(Canvas& canvas, const Values&) {
    // The rowers sit 62 apart, the same step as the oars in racingOars. They are painted before
    // the hull, which therefore lies in front of them.
    for (int i = 0; i < 5; ++i)
        paintPart(canvas, figure, {110.0 + i * 62, 84, 84, 90}, 1, {{"no", std::to_string(20 + i)}, {"as", "rogue"}});
    drawSymbol(canvas, "鼓", {446, 146}, 62);
    canvas.draw(path("M60 170 Q10 150 16 70 Q36 96 44 84 Q52 120 70 112 Q70 150 100 168 Z"), {gold, lacquer});
    const Shape hull = path("M50 164 Q280 184 470 164 Q500 140 496 90 L540 96 Q550 220 450 232 H140 Q70 224 50 164 Z");
    canvas.draw(hull, {lacquer.light(0.15), lacquerDeep});
    canvas.within(hull, [&] {
        // Integer division makes 20 columns, 23 apart, of three scales each. i % 3 % 2 is 1 for
        // the middle row alone and shifts it by 11, about half a column: i = 4 lands on (80 + 23 +
        // 11, 186 + 17) = (114, 203).
        for (int i = 0; i < 60; ++i)
            canvas.line(path("M0 -10 Q-16 0 0 10").moved(80 + i / 3 * 23 + i % 3 % 2 * 11, 186 + i % 3 * 17), gold,
                        2.4);
    });
    canvas.line(path("M506 56 L484 16 M496 38 L474 36 M522 52 L512 12"), goldDeep, 6);
    canvas.draw(petals({506, 82}, 9, 28, 42), {jade, jadeDeep});
    canvas.draw(
        path("M490 70 Q510 42 546 60 L584 62 Q598 74 586 84 L548 88 L580 104 Q560 122 510 112 Q484 100 490 70 Z"),
        {goldLight, amber});
    canvas.line(path("M584 72 Q600 52 590 34 M576 100 Q594 112 590 130 M560 108 Q568 122 558 134"), goldDeep, 3);
    // The teeth follow the slope of the jaw: y goes from 85 to 84 to 83 as x grows by 10.
    for (const double x : {548.0, 558.0, 568.0})
        canvas.draw(path("M0 0 H9 L5 10 Z").moved(x, 85 - (x - 548) / 10), snow, 1);
    canvas.draw(path("M518 58 Q530 46 546 56 Q534 54 522 64 Z"), {jade, jadeDeep}, 1.4);
    canvas.draw(circle({532, 70}, 8), snow, 1.5);
    canvas.fill(circle({534, 70}, 4), ink);
}

void racingOars(Canvas& canvas, const Values&) {
    for (int i = 0; i < 5; ++i)
        canvas.draw(path("M40 4 L46 7 L24 62 L28 68 L14 104 L0 98 L14 62 L19 59 Z").moved(30 + i * 62, 0),
                    {parchment, wood}, 1.5);
}

void prizeLight(Canvas& canvas, const Values& values) {
    // The inset of 8 leaves room for the widest line, which reaches 5.5 beyond the outline. The
    // light core of 5 leaves 3 of the colour on both sides.
    canvas.fill(rect(canvas.all().inner(8), 14), goldLight.fade(0.2));
    canvas.line(rect(canvas.all().inner(8), 14), values.colour("colour", amber), 11);
    canvas.line(rect(canvas.all().inner(8), 14), goldLight, 5);
}

}  // namespace art
