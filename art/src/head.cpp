// Heads: who has which beard and hat on which face. All around the middle of the face, the chin at 52, the hairline at
// -28.
#include <algorithm>
#include "palette.h"
#include "person.h"

namespace art {

using namespace palette;

namespace {

// Builds a head in layers, each painted over the one before. drawHead sets their order: skin,
// features, scar, then beard or mask, patch, headgear and whatever drawMore adds. aroundFace puts
// all of it in place on the larger picture and, for a face turned aside, sends its points through
// turned, so the drawings themselves are written as if seen from the front. drawHeadgear picks the
// hair or hat, and passes on to drawRareHat what it has no case for.
void drawScar(Canvas& canvas, const Person& who) {
    const Colour wound = who.skin.mix(rgb(0x9a2a2a), 0.75);
    // A woman's scar is thinner and leaves the eye free, with a gap from y -7 to 12; a man's runs
    // through from -24 to 27 and has three cross strokes.
    if (who.woman) return canvas.line(path("M-25 -21 Q-21 -14 -22 -7 M-23 12 Q-22 15 -23 18"), wound, 1.8);
    canvas.line(path("M-27 -24 Q-20 0 -25 27"), wound, 3);
    canvas.line(path("M-29 -13 L-19 -15 M-27 14 L-17 12 M-30 22 L-20 21"), wound, 1.8);
}

void drawPatch(Canvas& canvas) {
    // The strap passes behind the patch, so it goes first. The patch is on the side away from the
    // scar, and a person can have both.
    canvas.line(path("M-38 -24 Q0 -16 40 14"), woodDeep, 4);
    canvas.draw(path("M4 -7 Q18 -14 32 -3 Q32 16 18 17 Q4 14 4 -7 Z"), {rgb(0x4a3a3c), rgb(0x1e1618)}, 1.4);
}

/// A cloth before nose and mouth.
void drawMask(Canvas& canvas, Colour cloth) {
    canvas.draw(path("M-40 4 Q0 20 40 4 Q42 34 24 52 Q8 74 0 76 Q-8 74 -24 52 Q-42 34 -40 4 Z"),
                {cloth.light(0.16), cloth.dark(0.25)}, 1.5);
    canvas.line(path("M-34 14 Q-14 28 -4 50 M34 14 Q14 28 4 50 M0 17 Q3 30 0 44"), cloth.dark(0.6).fade(0.6), 1.4);
}

void drawBeard(Canvas& canvas, const Person& who) {
    const Colour light = who.hair.light(0.12), deep = who.hair;
    // Fine light hairs, to be laid over a filled beard.
    const auto strands = [&](const char* lines) { canvas.line(path(lines), who.hair.light(0.35).fade(0.6), 0.8); };
    if (who.beard == Beard::none) return;
    // These cases do not exclude what follows: each kind but none goes on to the moustache at the
    // end, and a kind without a case here has the moustache alone.
    if (who.beard == Beard::bushy) {
        canvas.fill(
            symmetric(path("M0 28 Q8 27 14 31 C26 33 34 22 38 2 L47 18 L42 22 L50 36 L41 37 L44 54 L32 52 L30 68 "
                           "L19 62 L12 76 L0 70"),
                      0),
            {light, deep});
        // The fill starts at y 28 in the middle and covers the mouth, so the mouth is drawn again
        // on top.
        drawMouth(canvas, who);
    }
    if (who.beard == Beard::full) {
        canvas.fill(path("M-35 12 C-34 34 -26 44 -22 66 C-14 88 -6 96 0 100 C6 96 14 88 22 66 C26 44 34 34 35 12 C32 "
                         "27 24 33 13 31 Q0 26 -13 31 C-24 33 -32 27 -35 12 Z"),
                    {light, deep});
        strands("M-22 40 Q-16 66 -5 88 M22 40 Q16 66 5 88 M-10 42 Q-8 66 -2 92 M10 42 Q8 66 2 92");
        drawMouth(canvas, who);
    }
    // Two strands at the sides; the third, at the chin, is the goatee's, drawn by the next case.
    if (who.beard == Beard::three)
        canvas.bothSides(0, [&] {
            canvas.fill(path("M27 31 C30 46 29 66 23 84 C22 66 20 50 21 39 Z"), {light, deep.fade(0.85)});
        });
    if (who.beard == Beard::three || who.beard == Beard::goatee) {
        canvas.fill(path("M-8 43 C-11 60 -5 84 0 102 C5 84 11 60 8 43 Q0 49 -8 43 Z"), {light, deep.fade(0.9)});
        strands("M-4 48 Q-4 70 -1 90 M4 48 Q4 70 1 90 M0 50 V92");
    }
    // Each half starts at 0.6 from the middle, which leaves a parting 1.2 wide. The colours are
    // the other way round than in the beard, so that it stands out against it.
    canvas.bothSides(0, [&] {
        canvas.fill(path("M0.6 25.6 C7 25 13 28 19 41 C13 34.5 7 31 0.6 30 Z"), {deep, light});
    });
}

void drawGauzeHat(Canvas& canvas, const Person& who) {
    const Colour black = rgb(0x2b2226);
    // Stretches a wing from its root at x 36. With wings 0.5 the tip at 104 comes to 36 + 68 * 0.5
    // = 70, while the root stays under the hat; heights do not change.
    const auto at = [&](double x, double y) { return Point{36 + (x - 36) * who.wings, y}; };
    canvas.bothSides(0, [&] {
        const Shape wing = Shape()
                               .move({36, -36})
                               .curve(at(60, -46), at(88, -46), at(104, -41))
                               .curve(at(112, -37), at(111, -29), at(103, -27))
                               .curve(at(84, -24), at(60, -26), {36, -27})
                               .close();
        canvas.draw(wing, {black.light(0.24), black}, 1.4);
        canvas.line(Shape().move(at(44, -34)).curve(at(64, -39), at(88, -39), at(104, -35)),
                    black.light(0.35).fade(0.7), 1);
    });
    canvas.draw(path("M-30 -46 C-32 -88 32 -88 30 -46 Z"), {black.light(0.26), black.light(0.05)}, 1.6);
    const Shape front = path("M-42 -17 C-45 -44 -32 -60 0 -61 C32 -60 45 -44 42 -17 C28 -27 -28 -27 -42 -17 Z");
    canvas.draw(front, {black.light(0.2), black}, 1.6);
    canvas.line(path("M-41 -22 C-27 -32 27 -32 41 -22"), gold, 1.8);
    // The badge goes to ranks from 9 up, and below that to every third number, 0 among them.
    if (who.rank > 8 || who.number % 3 == 0) {
        canvas.draw(petals({0, -44}, 5, 4, 8), {goldLight, goldDeep}, 1);
        canvas.fill(circle({0, -44}, 3), jade.light(0.3));
    }
}

void drawClothHat(Canvas& canvas, const Person& who) {
    const Colour cloth = who.robe.dark(0.35);
    canvas.draw(path("M-40 -22 L-35 -76 Q0 -88 35 -76 L40 -22 Q0 -36 -40 -22 Z"), {cloth.light(0.2), cloth}, 1.6);
    canvas.line(path("M-38 -38 Q0 -51 38 -38"), who.trim, 2.2);
    canvas.line(path("M0 -83 V-46"), cloth.light(0.3).fade(0.6), 1.4);
    // The stone spans -54 to -43 and so hides the end of the seam at -46 and the middle of the
    // band.
    canvas.draw(rect({-7, -54, 14, 11}, 3), {jadeLight, jade}, 1.2);
}

void drawCrown(Canvas& canvas, const Person& who) {
    drawHairCap(canvas, who);
    canvas.draw(path("M-14 -56 C-18 -78 -9 -90 0 -90 C9 -90 18 -78 14 -56 Z"), {who.hair.light(0.2), who.hair}, 1.2);
    canvas.draw(path("M-16 -54 L-20 -72 L-9 -66 L0 -81 L9 -66 L20 -72 L16 -54 Q0 -49 -16 -54 Z"), {goldLight, goldDeep},
                1.4);
    canvas.fill(circle({0, -62}, 3.4), lacquer);
    // The pin is two strokes: the light one, thinner and 0.6 higher, leaves a dark edge below.
    canvas.line(path("M-30 -61 L30 -64"), goldDeep, 3.4);
    canvas.line(path("M-30 -61.6 L30 -64.6"), goldLight, 1.4);
}

void drawHelmet(Canvas& canvas, const Person& who) {
    const Colour steel = who.number % 2 ? rgb(0x8d97a3) : rgb(0xb58a4a);
    // The plume goes before the dome, which hides its root.
    canvas.draw(
        path("M-4 -84 C-8 -98 2 -110 20 -106 C44 -102 56 -82 52 -54 C46 -64 40 -68 34 -68 C38 -76 28 -86 18 -84 "
             "C12 -84 8 -82 4 -82 Z"),
        {lacquer.light(0.25), lacquerDeep}, 1.2);
    canvas.line(path("M4 -90 C16 -100 38 -94 46 -70 M6 -86 C18 -92 30 -86 37 -74"), lacquer.light(0.45).fade(0.6), 1.2);
    // The cheek pieces start at y -20, where the gold rim drawn later covers their upper ends.
    canvas.bothSides(0, [&] {
        canvas.draw(path("M35 -20 C47 -12 47 18 40 34 C34 28 36 -2 33 -14 Z"), {steel.dark(0.1), steel.dark(0.5)}, 1.4);
    });
    canvas.draw(path("M-43 -16 C-46 -54 -24 -74 0 -88 C24 -74 46 -54 43 -16 C26 -30 -26 -30 -43 -16 Z"),
                {steel.light(0.4), steel.dark(0.25)}, 1.6);
    canvas.line(path("M0 -86 V-30 M-22 -70 Q-30 -48 -30 -26 M22 -70 Q30 -48 30 -26"), steel.dark(0.4), 1.4);
    canvas.draw(path("M-45 -15 C-26 -32 26 -32 45 -15 L43 -25 C24 -42 -24 -42 -43 -25 Z"), {goldLight, goldDeep}, 1.2);
    canvas.draw(petals({0, -38}, 5, 5, 10), {goldLight, goldDeep}, 1);
    canvas.fill(circle({0, -38}, 3.4), lacquer);
}

/// How far the outline of a face comes forward on its far side: in at the eye, out at the cheekbone, in at the jaw.
double profile(double y) {
    // A tent: 1 at its peak, falling to 0 at a distance of high. So profile(18) is 2.2 outward,
    // profile(0) is 4.4 inward and profile(42) is 4 inward.
    const auto wave = [y](double at, double high) { return std::max(0.0, 1 - std::abs(y - at) / high); };
    return 2.2 * wave(18, 13) - 4.4 * wave(0, 15) - 4 * wave(42, 18);
}

/// Turned aside, the middle of a face moves while its edges stay; what rises above the head stands on its axis.
Point turned(Point at, double turn) {
    constexpr double reach = 50, middle = 16;
    // up is 0 from the hairline down, 1 at y -78 and at most 1.3. With turn 1 the point (0, 0)
    // moves to x 16, (0, -78) stays, and anything above -93 leans 4.8 the other way.
    const double across = at.x / reach, up = std::clamp((-28 - at.y) / 50, 0.0, 1.3);
    // Only the side the face turns to gets the profile: nothing up to 20 from the middle, all of
    // it from 34 on. With turn 1, (40, 0) goes to 40 + 5.76 - 4.4 = 41.36.
    const double edge = std::clamp((at.x * (turn < 0 ? -1 : 1) - 20) / 14, 0.0, 1.0);
    return {at.x + turn * (middle * std::max(0.0, 1 - across * across) * (1 - up) + edge * profile(at.y)), at.y};
}

}  // namespace

// The chin at 52 lands at 103 + 52 * 0.92, about 151, in the larger picture. With a turn of
// exactly 0 the bending is skipped.
void aroundFace(Canvas& canvas, const Person& who, const std::function<void()>& work) {
    canvas.at({200, 103}, 0.92,
              [&] { who.turn == 0 ? work() : canvas.bent([&](Point at) { return turned(at, who.turn); }, work); });
}

// Gives the gauze hat whatever who.hat says, and where the canvas stands: placing it is up to the
// caller.
void drawHat(Canvas& canvas, const Person& who) { drawGauzeHat(canvas, who); }

// Leaves the brow open and has no knot, so crown, knot and the rarer hats can each put their own
// on top.
void drawHairCap(Canvas& canvas, const Person& who) {
    canvas.draw(path("M-42 2 C-47 -34 -33 -59 0 -60 C33 -59 47 -34 42 2 C40 -12 35 -25 22 -31 C8 -36 -8 -36 -22 -31 "
                     "C-35 -25 -40 -12 -42 2 Z"),
                {who.hair.light(0.16), who.hair}, 1.2);
    canvas.line(path("M-33 -28 Q-22 -48 -4 -56 M33 -28 Q22 -48 4 -56 M-14 -35 Q-9 -48 -2 -57 M14 -35 Q9 -48 2 -57"),
                who.hair.light(0.35).fade(0.55), 1);
}

static void drawHeadgear(Canvas& canvas, const Person& who) {
    // The plaits go under hair and hat alike, so a woman with a hat has them too. Without one,
    // who.hat is not looked at.
    if (who.woman) drawPlaits(canvas, who);
    if (who.woman && !who.hatted) return drawWomansHair(canvas, who);
    switch (who.hat) {
        case Hat::gauze:
            return drawGauzeHat(canvas, who);
        case Hat::cloth:
            return drawClothHat(canvas, who);
        case Hat::crown:
            return drawCrown(canvas, who);
        case Hat::helmet:
            return drawHelmet(canvas, who);
        case Hat::knot:
            drawHairCap(canvas, who);
            canvas.draw(oval({0, -70}, 13, 14), {who.hair.light(0.2), who.hair}, 1.2);
            return canvas.line(path("M-12 -59 Q0 -54 12 -59"), who.trim, 5);
        default:
            return drawRareHat(canvas, who);
    }
}

void drawHead(Canvas& canvas, const Person& who) {
    aroundFace(canvas, who, [&] {
        // This leaves only the lambda: a child's head is still placed and turned like the others.
        if (who.trade == Trade::child) return drawYoungHead(canvas, who);
        drawSkin(canvas, who);
        drawFeatures(canvas, who);
        if (who.scar) drawScar(canvas, who);
        // A mask with alpha 0 means none. A beard is never drawn together with a mask.
        if (who.mask.alpha == 0) drawBeard(canvas, who);
        else drawMask(canvas, who.mask);
        if (who.patch) drawPatch(canvas);
        drawHeadgear(canvas, who);
        drawMore(canvas, who);
    });
}

}  // namespace art
