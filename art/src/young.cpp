// The heads of children. Around the middle of the face, as in head.cpp.
#include "palette.h"
#include "person.h"

namespace art {

using namespace palette;

namespace {

constexpr Colour lash = rgb(0x2a1a1a);

void drawFace(Canvas& canvas, const Person& who) {
    // The number alone shapes the face, so a child looks the same each time. Number 7 gives cheek
    // 42 + 3 * 1.5 = 46.5, jaw 25 + 21 % 5 = 26 and chin 46 + 14 % 5 = 50. Jaw and chin repeat
    // every five numbers, as the hairstyles do, so each style keeps its own jaw and chin.
    const double cheek = 42 + who.number % 4 * 1.5, jaw = 25 + who.number * 3 % 5, chin = 46 + who.number * 2 % 5;
    // Only the right half is given, from the crown to the chin, both on the axis x = 0. The
    // handles on either side of the jaw point run in the same direction, (-10, 7.5) and (-8, 6),
    // so there is no kink whatever the numbers.
    const Shape face = symmetric(Shape()
                                     .move({0, -48})
                                     .curve({26, -48}, {42, -32}, {43, -4})
                                     .curve({cheek, 14}, {jaw + 10, chin - 14.5}, {jaw, chin - 7})
                                     .curve({jaw - 8, chin - 1}, {8, chin}, {0, chin}),
                                 0);
    // The ears precede the face, which covers their inner halves.
    for (const double side : {-1.0, 1.0})
        canvas.draw(oval({side * 43, 9}, 6, 9), {who.skin, who.skin.mix(rose, 0.35)}, 1.4);
    canvas.fill(face, {who.skin.light(0.25), who.skin.mix(rose, 0.08)});
    canvas.line(face, rgb(0x6b3a2e, 0.75), 1.5);
    canvas.at({0, 7}, 1, [&] {  // a child's forehead is high, and all else small
        for (const double side : {-1.0, 1.0}) canvas.glow({side * 27, 20}, 13, rose.fade(0.6));
        drawFeatures(canvas, who);
    });
}

// It is meant to lie over a hair cap or under a hat: its upper edge has no outline and would
// otherwise show as a bare patch.
void fringe(Canvas& canvas, const Person& who) {
    canvas.fill(path("M-30 -34 Q-34 -18 -27 -10 Q-24 -18 -19 -20 Q-18 -13 -13 -9 Q-10 -18 -4 -21 Q-1 -14 4 -11 Q6 -19 "
                     "11 -21 Q14 -14 20 -11 Q21 -18 26 -19 Q30 -14 31 -10 Q35 -20 30 -34 Q0 -50 -30 -34 Z"),
                {who.hair.light(0.12), who.hair});
}

void lock(Canvas& canvas, const Person& who, const char* outline) {
    canvas.draw(path(outline), {who.hair.light(0.2), who.hair}, 1.2);
}

void flower(Canvas& canvas, Point at, Colour colour) {
    canvas.draw(petals(at, 5, 2.4, 9), {colour.light(0.45), colour}, 0.9);
    canvas.fill(circle(at, 2.2), goldLight);
}

using Draw = void (*)(Canvas&, const Person&);

void topknot(Canvas& canvas, const Person& who) {
    drawHairCap(canvas, who);
    fringe(canvas, who);
    canvas.draw(oval({0, -70}, 14, 13), {who.hair.light(0.2), who.hair}, 1.2);
    // The ribbon follows the knot and hides where it meets the head.
    canvas.line(path("M-11 -59 Q0 -54 11 -59"), lacquer, 5);
}

/// Like two little horns.
void horns(Canvas& canvas, const Person& who) {
    drawHairCap(canvas, who);
    canvas.bothSides(0, [&] {
        lock(canvas, who, "M14 -52 C14 -74 30 -86 40 -78 C46 -68 38 -54 28 -46 Z");
        canvas.line(path("M13 -55 Q24 -56 30 -45"), indigo.light(0.15), 5);
    });
}

/// A shaven head with a tuft in the shape of a peach.
void peach(Canvas& canvas, const Person& who) {
    const Colour shaven = who.skin.mix(who.hair, 0.16);
    canvas.fill(path("M-43 -4 C-48 -74 48 -74 43 -4 Q30 -34 0 -34 Q-30 -34 -43 -4 Z"), {who.skin.light(0.2), shaven});
    // The same curve as the scalp but left open, so that no line crosses the forehead. Its colour
    // and width are those of the face's outline, which it continues.
    canvas.line(path("M-43 -4 C-48 -74 48 -74 43 -4"), rgb(0x6b3a2e, 0.75), 1.5);
    lock(canvas, who, "M0 -14 C-24 -22 -24 -44 -4 -54 Q0 -64 8 -66 Q4 -58 6 -53 C24 -44 24 -22 0 -14 Z");
    canvas.line(path("M-8 -26 Q-10 -38 0 -48 M8 -26 Q10 -38 4 -48"), who.hair.light(0.4).fade(0.6), 1.1);
}

/// It keeps evil spirits away.
void tigerHat(Canvas& canvas, const Person& who) {
    // This hat falls to numbers that leave 4 when divided by 5: of these 4 and 9 get amber, 14 and
    // 19 lacquer, and then it starts over.
    const Colour cloth = who.number % 4 < 2 ? amber : lacquer.light(0.12);
    fringe(canvas, who);
    // Ears and side flaps go under the crown of the hat, which covers their roots; the eyes need a
    // second pass after it.
    canvas.bothSides(0, [&] {
        canvas.draw(path("M20 -58 C20 -80 46 -84 48 -66 C48 -54 42 -46 36 -42 Z"), {cloth.light(0.3), cloth}, 1.4);
        canvas.fill(path("M28 -58 C29 -70 42 -72 42 -64 C42 -57 38 -52 35 -49 Z"), rose.light(0.4));
        canvas.draw(path("M38 -20 Q50 4 44 30 Q36 30 37 12 Q38 -4 33 -18 Z"), {cloth, cloth.dark(0.15)}, 1.3);
    });
    canvas.draw(path("M-46 -10 C-50 -76 50 -76 46 -10 Q24 -28 0 -28 Q-24 -28 -46 -10 Z"), {cloth.light(0.3), cloth},
                1.6);
    canvas.line(path("M-44 -14 Q-24 -31 0 -31 Q24 -31 44 -14"), snow, 6);
    // Three bars and an upright make the sign 王 on the tiger's brow.
    canvas.line(path("M-9 -57 H9 M-7 -50 H7 M-9 -43 H9 M0 -57 V-43"), woodDeep, 2.4);
    canvas.bothSides(0, [&] {
        canvas.fill(circle({22, -44}, 5.5), snow);
        canvas.fill(circle({21, -43}, 3), lash);
    });
}

void browBand(Canvas& canvas, const Person& who) {
    drawHairCap(canvas, who);
    lock(canvas, who, "M-10 -57 C-20 -78 -4 -86 4 -82 C18 -84 22 -66 10 -57 Z");
    canvas.draw(path("M-44 -12 Q0 -34 44 -12 L43 -25 Q0 -47 -43 -25 Z"), {jade.light(0.2), jadeDeep}, 1.2);
    // At the middle the band reaches from -36 to -23, so the jewel at -30 sits in its centre.
    canvas.draw(circle({0, -30}, 5.5), {goldLight, goldDeep}, 1.1);
    canvas.line(path("M-11 -59 Q0 -54 11 -59"), jade, 5);
}

void buns(Canvas& canvas, const Person& who) {
    drawHairCap(canvas, who);
    fringe(canvas, who);
    canvas.bothSides(0, [&] {
        canvas.draw(circle({32, -52}, 15), {who.hair.light(0.2), who.hair}, 1.2);
        canvas.line(path("M24 -42 Q33 -34 42 -42"), lacquer, 4);
        flower(canvas, {26, -42}, rose);
    });
}

void loops(Canvas& canvas, const Person& who) {
    drawHairCap(canvas, who);
    canvas.bothSides(0, [&] {
        const Shape loop = path("M22 -52 C26 -84 56 -74 54 -44 C53 -26 47 -18 40 -20");
        // Stroked twice, 13 wide and dark, then 10 wide and lighter, which leaves a rim of 1.5 on
        // each side. The path is not filled, so the loop stays open.
        canvas.line(loop, who.hair.dark(0.25), 13);
        canvas.line(loop, who.hair.light(0.12), 10);
        canvas.line(path("M16 -56 Q26 -56 31 -46"), jade, 5);
    });
    canvas.line(path("M0 -44 V-58"), who.hair.dark(0.4), 1.4);
    flower(canvas, {0, -40}, lacquer.light(0.2));
}

void braids(Canvas& canvas, const Person& who) {
    canvas.bothSides(0, [&] {
        // The beads are 14 high but only 9.5 apart, so each overlaps the last, and every other one
        // shifts by 3 to look plaited. Cap and fringe follow later and cover the upper ends.
        for (int i = 0; i < 5; ++i)
            canvas.draw(oval({44.0 + i % 2 * 3, 12 + i * 9.5}, 8, 7), {who.hair.light(0.2), who.hair}, 1.1);
        canvas.draw(path("M45 54 L34 48 Q31 58 36 62 Z M45 54 L57 48 Q59 58 54 62 Z"), {amber.light(0.3), amber}, 1);
    });
    drawHairCap(canvas, who);
    fringe(canvas, who);
}

void sideTail(Canvas& canvas, const Person& who) {
    // Drawn on one side only, and before the cap, so that its root vanishes under the hair; the
    // bow at the end marks the place.
    lock(canvas, who, "M24 -54 C48 -82 72 -58 62 -28 C58 -8 62 4 54 16 C48 4 50 -10 44 -26 C40 -38 32 -44 24 -54 Z");
    drawHairCap(canvas, who);
    canvas.fill(path("M-14 -40 C8 -46 38 -34 41 -2 C28 -16 4 -18 -14 -40 Z M-14 -40 C-30 -36 -40 -22 -41 0 C-33 -14 "
                     "-22 -24 -14 -40 Z"),
                {who.hair.light(0.14), who.hair.light(0.04)});
    canvas.draw(path("M32 -56 L20 -70 Q32 -76 36 -60 Q46 -74 54 -64 L38 -54 Z"), {rose.light(0.3), rose}, 1);
}

void crownOfFlowers(Canvas& canvas, const Person& who) {
    drawHairCap(canvas, who);
    fringe(canvas, who);
    canvas.draw(oval({0, -68}, 18, 14), {who.hair.light(0.2), who.hair}, 1.2);
    // From the outside in, so that the middle flower lies on top. The square bends the row: y is
    // -54 in the middle, -51.4 beside it and -43.6 at the ends. For -1 the remainder is -1, which
    // still counts as true, so both neighbours are amber.
    for (const int i : {-2, 2, -1, 1, 0})
        flower(canvas, {i * 14.0, -54 + i * i * 2.6}, i % 2 ? amber : rose.mix(lacquer, 0.3));
}

}  // namespace

// The face comes first, as every style paints over it. The place in a table decides who wears
// what, so a new order changes known children. Both tables need five entries to match the
// remainder, and the number must not be negative.
void drawYoungHead(Canvas& canvas, const Person& who) {
    static constexpr Draw boys[] = {browBand, topknot, horns, peach, tigerHat};
    static constexpr Draw girls[] = {crownOfFlowers, buns, loops, braids, sideTail};
    drawFace(canvas, who);
    (who.woman ? girls : boys)[who.number % 5](canvas, who);
}

}  // namespace art
