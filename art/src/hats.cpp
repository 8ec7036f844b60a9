// The rarer hats, by which servants are told apart. Around the middle of the face, as in head.cpp.
#include "palette.h"
#include "person.h"

namespace art {

using namespace palette;

namespace {

// Paints the headgear that the switch in head.cpp leaves over, and a bald and a wild-haired head
// besides, from fixed paths around x 0, with smaller y higher up. drawRareHat is the way in: it
// lays down the cap of hair unless the head is bald, then finds the drawing in a table by the
// hat's distance from Hat::straw. The drawings work from back to front, so that later shapes cover
// the ends of earlier ones, and nothing is kept between calls.
void strawHat(Canvas& canvas, const Person& who) {
    const Colour straw = rgb(0xd9b56a);
    canvas.line(path("M-40 -24 Q-40 40 0 58 Q40 40 40 -24"), who.trim.dark(0.2), 2);
    const Shape cone = path("M-88 -20 Q-40 -46 0 -84 Q40 -46 88 -20 Q0 -40 -88 -20 Z");
    // The underside goes first: at the middle the cone ends at -30 and this shape at -26, so a
    // dark strip 4 deep shows beneath the rim.
    canvas.draw(path("M-88 -20 Q-64 -8 -41 -12 Q0 -40 41 -12 Q64 -8 88 -20 Q0 -50 -88 -20 Z"), straw.dark(0.4), 1.4);
    canvas.draw(cone, {straw.light(0.4), straw.dark(0.1)}, 1.6);
    // The ribs run down to y -22, past the cone's lower edge, which is at -30 in the middle; the
    // clip cuts off what would hang over the brow.
    canvas.within(cone, [&] {
        for (int i = -4; i <= 4; ++i)
            canvas.line(Shape().move({0, -84}).line({i * 19.0, -22}), straw.dark(0.45).fade(0.6), 1);
        canvas.line(path("M-40 -52 Q0 -62 40 -52"), who.robe, 5);
    });
}

void headband(Canvas& canvas, const Person& who) {
    canvas.draw(oval({0, -68}, 15, 14), {who.hair.light(0.2), who.hair}, 1.2);
    // The tails stand on one side only and go before the band, which covers their roots.
    canvas.draw(path("M-40 -26 Q-66 -40 -76 -18 Q-58 -24 -44 -18 Q-66 -8 -62 16 Q-52 -4 -40 -16 Z"), who.trim, 1.2);
    canvas.draw(path("M-43 -16 Q0 -38 43 -16 L42 -30 Q0 -53 -42 -30 Z"), {who.trim.light(0.25), who.trim.dark(0.1)},
                1.3);
}

void furHat(Canvas& canvas, const Person& who) {
    // An odd number gives pale fur, an even one brown.
    const Colour fur = who.number % 2 ? rgb(0xeee6d8) : rgb(0x9a6a3c);
    canvas.draw(path("M-38 -40 C-36 -96 36 -96 38 -40 Z"), {who.robe.light(0.2), who.robe.dark(0.2)}, 1.6);
    canvas.draw(circle({0, -84}, 7), {lacquer.light(0.2), lacquerDeep}, 1);
    // Five tufts a side and none at 0: the innermost pair, at 9 and -9, closes the ring over the
    // brow.
    canvas.bothSides(0, [&] {
        for (const Point& tuft : {Point{46, 10}, {45, -8}, {41, -26}, {27, -36}, {9, -41}})
            canvas.draw(petals(tuft, 9, 12, 15, tuft.x), {fur.light(0.3), fur.dark(0.12)}, 0.8);
    });
}

void tallHat(Canvas& canvas, const Person& who) {
    const Colour cloth = who.robe.dark(0.45);
    canvas.bothSides(0, [&] { canvas.line(path("M30 -60 C56 -40 46 10 58 52"), who.trim, 3.4); });
    canvas.draw(path("M-30 -34 L-24 -88 Q0 -106 24 -88 L30 -34 Q0 -44 -30 -34 Z"), {cloth.light(0.3), cloth}, 1.6);
    canvas.line(path("M-14 -42 L-11 -93 M0 -44 V-96 M14 -42 L11 -93"), who.trim, 2.2);
    // At its middle the band reaches up to -47, over the lower ends of the stripes at -44 and -42,
    // so it has to come last.
    canvas.draw(path("M-33 -31 Q0 -42 33 -31 L32 -41 Q0 -53 -32 -41 Z"), {goldLight, goldDeep}, 1.1);
}

void roundCap(Canvas& canvas, const Person& who) {
    const Colour silk = who.robe.dark(0.15);
    canvas.draw(path("M-43 -20 C-48 -84 48 -84 43 -20 Q0 -36 -43 -20 Z"), {silk.light(0.3), silk.dark(0.2)}, 1.6);
    canvas.line(path("M0 -68 V-40 M-4 -67 Q-24 -58 -26 -36 M4 -67 Q24 -58 26 -36"), who.trim.fade(0.8), 1.3);
    canvas.draw(path("M-44 -18 Q0 -35 44 -18 L43 -30 Q0 -48 -43 -30 Z"), {who.trim.light(0.2), who.trim.dark(0.2)},
                1.2);
    canvas.draw(circle({0, -73}, 6), {lacquer.light(0.3), lacquerDeep}, 1);
    // The band spans -39 to about -26 at its middle and the stone -39 to -28, so the two must be
    // moved together.
    canvas.draw(rect({-6, -39, 12, 11}, 3), {jadeLight, jade}, 1);
}

void turban(Canvas& canvas, const Person& who) {
    const Colour cloth = who.trim;
    // The loose end is rooted at -68, below the top of the wrap at -74, and so must be drawn
    // before it.
    canvas.draw(path("M12 -68 Q26 -98 42 -84 Q34 -72 22 -66 Q52 -74 54 -56 Q34 -52 16 -62 Z"), cloth.dark(0.12), 1.2);
    canvas.draw(path("M-45 -10 C-62 -50 -30 -76 0 -74 C30 -76 62 -50 45 -10 Q26 -30 0 -28 Q-26 -30 -45 -10 Z"),
                {cloth.light(0.3), cloth.dark(0.15)}, 1.6);
    canvas.line(path("M-46 -24 Q-16 -40 20 -70 M-44 -46 Q-24 -56 -6 -72 M46 -24 Q20 -40 -6 -44 M46 -44 Q26 -54 8 -56"),
                cloth.dark(0.5).fade(0.7), 1.4);
}

/// A felt hat with a wide brim and a red tassel, as couriers and archers wear it.
void tasselHat(Canvas& canvas, const Person& who) {
    const Colour felt = who.number % 2 ? rgb(0xe9e0cc) : rgb(0x4a4246);
    canvas.draw(path("M-70 -26 Q-66 -46 0 -48 Q66 -46 70 -26 Q60 -16 42 -18 Q0 -36 -42 -18 Q-60 -16 -70 -26 Z"),
                {felt.light(0.2), felt.dark(0.25)}, 1.5);
    canvas.draw(path("M-35 -40 C-34 -88 34 -88 35 -40 Q0 -48 -35 -40 Z"), {felt.light(0.3), felt}, 1.5);
    canvas.draw(path("M0 -88 Q-22 -80 -27 -58 L-15 -64 L-11 -54 L0 -63 L11 -54 L15 -64 L27 -58 Q22 -80 0 -88 Z"),
                {lacquer.light(0.25), lacquer}, 1);
    canvas.draw(circle({0, -88}, 4.4), {goldLight, goldDeep}, 1);
}

void baldHead(Canvas& canvas, const Person& who) {
    // Left open, for the outline must not run across the brow; the fill has a closed path of its
    // own.
    const Shape skull = path("M-39 -10 C-44 -76 44 -76 39 -10");
    canvas.fill(path("M-39 -12 C-44 -76 44 -76 39 -12 Q0 -34 -39 -12 Z"),
                {who.skin.light(0.3), who.skin.mix(rose, 0.14)});
    canvas.line(skull, rgb(0x6b3a2e, 0.75), 1.5);
    canvas.glow({-12, -46}, 14, rgb(0xffffff, 0.7));
    // Hair is left at the sides only from 51 on; at 50 there is none.
    if (who.age > 50) canvas.bothSides(0, [&] { canvas.draw(path("M37 -26 Q54 -24 48 -4 L40 -2 Z"), who.hair, 1); });
}

void wildHair(Canvas& canvas, const Person& who) {
    canvas.draw(
        path("M-40 22 L-54 30 L-50 2 L-62 -8 L-50 -24 L-58 -46 L-38 -50 L-36 -72 L-16 -64 L-2 -82 L12 -66 L34 -74 "
             "L38 -52 L58 -44 L50 -24 L62 -6 L50 2 L54 30 L40 22 L36 -18 L24 -28 L18 -16 L6 -30 L-6 -18 L-16 -30 "
             "L-28 -16 L-36 -20 Z"),
        {who.hair.light(0.18), who.hair}, 1.2);
    canvas.line(path("M-48 -30 Q0 -54 48 -30"), who.trim, 4.4);
}

/// A board with strings of jade before the eyes: an emperor sees only what he must.
void beads(Canvas& canvas, const Person&) {
    const Colour black = rgb(0x2b2226);
    canvas.bothSides(0, [&] {
        canvas.line(path("M40 -30 Q50 0 46 40"), lacquer, 2.4);
        canvas.draw(circle({46, 44}, 4.5), {jadeLight, jade}, 1);
    });
    canvas.draw(path("M-41 -20 C-42 -60 -34 -76 -30 -80 H30 C34 -76 42 -60 41 -20 Q0 -38 -41 -20 Z"),
                {black.light(0.25), black}, 1.6);
    canvas.draw(path("M-43 -18 Q0 -37 43 -18 L42 -30 Q0 -48 -42 -30 Z"), {goldLight, goldDeep}, 1.2);
    canvas.line(path("M-52 -52 L52 -56"), goldDeep, 4);
    canvas.line(path("M-52 -52.6 L52 -56.6"), goldLight, 1.6);
    canvas.draw(path("M-50 -92 H50 L62 -78 H-62 Z"), {black.light(0.3), black.light(0.1)}, 1.5);
    canvas.draw(path("M-62 -78 H62 V-72 H-62 Z"), {lacquer.light(0.2), lacquerDeep}, 1.2);
    // One colour for each row. The loop below counts to 5 by itself, so change both together.
    static constexpr Colour stones[] = {snow, jadeLight, lacquer, gold, snow};
    // Nine strings, from x -54 to 54, start at the board's lower edge, -72. The beads sit at -66,
    // -57, -48, -39 and -30, so the last one closes its string.
    for (int i = -4; i <= 4; ++i) {
        const double x = i * 13.5;
        canvas.line(Shape().move({x, -72}).line({x, -30}), goldDeep.fade(0.8), 1);
        for (int row = 0; row < 5; ++row) canvas.draw(circle({x, -66 + row * 9.0}, 3), stones[row], 0.8);
    }
}

}  // namespace

void drawRareHat(Canvas& canvas, const Person& who) {
    using Draw = void (*)(Canvas&, const Person&);
    // The order must be that of the enum from Hat::straw on: 0 is straw, 9 is beads. A hat before
    // straw would give a negative index and needs its own case in drawHeadgear.
    static constexpr Draw hats[] = {strawHat, headband,  furHat,   tallHat,  roundCap,
                                    turban,   tasselHat, baldHead, wildHair, beads};
    // The cap of hair comes down to y 2 at the temples, lower than the bald skull's fill at -12,
    // so it would show there.
    if (who.hat != Hat::bald) drawHairCap(canvas, who);
    hats[static_cast<int>(who.hat) - static_cast<int>(Hat::straw)](canvas, who);
}

}  // namespace art
