// How women wear their hair, and what they wear in it. Around the middle of the face, as in head.cpp.
#include <cmath>
#include "palette.h"
#include "person.h"

namespace art {

using namespace palette;

namespace {

/// What rises above the head. A rope is a line that is wound; a pair stands on both sides.
struct Bun {
    // Both are path data around the middle of the face, where up is negative; the shine is drawn
    // as a thin line over the shape.
    const char *shape, *shine;
    bool pair = false, rope = false;
};
// The position in this table is what a person's hairStyle refers to, so new buns change who wears
// which, even when added at the end: with fifteen entries style 17 gives index 2, with sixteen it
// gives 1.
constexpr Bun buns[] = {
    {"M-22 -52 C-44 -70 -28 -100 -2 -98 C26 -102 40 -76 22 -52 Z",
     "M-18 -60 C-26 -76 -12 -90 4 -88 M-6 -60 C-10 -74 2 -82 14 -76"},
    {"M10 -56 C10 -96 40 -98 38 -70 C37 -60 26 -54 16 -54", "M12 -60 C14 -90 34 -92 35 -72", true, true},
    {"M0 -54 C8 -82 44 -88 54 -66 C56 -50 34 -46 14 -50 Z", "M10 -58 C18 -74 38 -76 46 -64", true},
    {"O12 -72 22 22", "M0 -76 C2 -90 22 -90 26 -76 M6 -70 C8 -80 18 -80 20 -70"},
    {"O31 -54 17 16", "M22 -58 C24 -68 38 -68 41 -58 M27 -52 C28 -58 35 -58 37 -52", true},
    {"M-18 -54 C-25 -76 -20 -99 2 -101 C24 -99 27 -76 18 -54 Z",
     "M-11 -60 C-16 -78 -9 -91 3 -94 M2 -60 C2 -76 6 -87 11 -89"},
    {"M2 -56 C22 -92 64 -82 60 -48 C58 -28 40 -30 31 -40 C22 -50 12 -52 2 -56 Z", "M14 -60 C30 -80 52 -74 54 -52"},
    {"M-38 -30 C-36 -76 36 -76 38 -30", "M-30 -46 L-22 -54 M-16 -62 L-8 -62 M4 -66 L12 -62 M20 -58 L28 -50", false,
     true},
    // two tall loops, as fairies have them
    {"M6 -58 C1 -100 32 -106 34 -84 C34 -71 24 -60 15 -55", "M9 -66 C8 -94 26 -99 31 -84", true, true},
    // a tower that leans
    {"M-24 -52 C-32 -74 -12 -84 4 -98 C18 -114 48 -108 42 -86 C37 -74 27 -66 24 -50 Z",
     "M-14 -58 C-16 -72 6 -84 20 -98 M2 -56 C4 -70 20 -80 32 -92"},
    // an ingot
    {"M-44 -80 C-46 -60 -30 -48 0 -48 C30 -48 46 -60 44 -80 C40 -88 32 -86 28 -78 C22 -70 14 -68 0 -68 C-14 -68 -22 "
     "-70 "
     "-28 -78 C-32 -86 -40 -88 -44 -80 Z",
     "M-38 -74 C-32 -60 -16 -57 0 -57 C16 -57 32 -60 38 -74"},
    // wings of a butterfly
    {"M4 -54 C10 -84 48 -104 68 -86 C78 -70 58 -58 44 -56 C56 -48 50 -36 36 -40 C22 -44 10 -48 4 -54 Z",
     "M14 -60 C28 -82 52 -90 62 -80 M18 -54 C30 -54 40 -50 44 -44", true},
    // a snail's shell
    {"M-28 -52 C-34 -70 -22 -82 -14 -82 C-20 -96 -4 -112 6 -104 C18 -100 18 -88 14 -82 C26 -80 34 -68 28 -52 Z",
     "M-22 -62 C-8 -52 14 -54 24 -66 M-14 -80 C-4 -72 8 -74 14 -82 M-6 -94 C0 -90 6 -92 8 -98"},
    // fallen to one side
    {"M-4 -58 C24 -86 70 -78 74 -50 C78 -24 60 -4 50 -14 C40 -24 56 -38 44 -46 C30 -54 12 -50 -4 -58 Z",
     "M10 -62 C34 -78 62 -68 66 -46 C68 -32 62 -22 56 -18"},
    // two balls, high up
    {"O25 -74 17 17", "M14 -78 C18 -90 34 -90 36 -76 M20 -70 C22 -78 30 -78 31 -70", true},
};

// Draws the bun in one lambda, so that a pair is the same drawing done on both sides of the face.
// For a pair the table therefore holds only the right-hand one.
void drawBun(Canvas& canvas, const Person& who) {
    const Bun& bun = buns[who.hairStyle % std::size(buns)];
    const auto draw = [&] {
        const Shape shape = path(bun.shape);
        if (!bun.rope) canvas.draw(shape, {who.hair.light(0.2), who.hair}, 1.2);
        // A rope has no filled body: its line is drawn 14 wide and dark, then 11 wide and lighter,
        // which leaves a rim of 1.5 along each side.
        if (bun.rope) canvas.line(shape, who.hair.dark(0.2), 14);
        if (bun.rope) canvas.line(shape, who.hair.light(0.1), 11);
        canvas.line(path(bun.shine), who.hair.light(0.4).fade(0.6), 1.2);
    };
    bun.pair ? canvas.bothSides(0, draw) : draw();
}

/// Hair over the forehead: none, to one side, straight, like a curtain, in wisps, long over one eye, curled, or choppy.
void drawFringe(Canvas& canvas, const Person& who) {
    // The order matches the list above and is what a person's fringe number refers to; the
    // remainder by the size of the table makes 8 the same as 0.
    static constexpr const char* fringes[] = {
        "",
        "M-16 -42 C8 -48 36 -36 40 -4 C28 -16 4 -18 -16 -42 Z M-16 -42 C-30 -38 -39 -24 -40 -2 C-33 -16 -22 -26 -16 "
        "-42 Z",
        "M-39 -8 C-41 -38 -20 -47 0 -47 C20 -47 41 -38 39 -8 Q30 -17 22 -14 Q11 -19 0 -15 Q-11 -19 -22 -14 Q-30 -17 "
        "-39 -8 Z",
        "M0 -44 C-8 -28 -26 -22 -39 4 C-44 -26 -26 -46 0 -44 Z M0 -44 C8 -28 26 -22 39 4 C44 -26 26 -46 0 -44 Z",
        "M-34 -34 Q-38 -20 -34 -8 Q-30 -22 -24 -38 Z M-20 -42 Q-22 -26 -18 -14 Q-14 -28 -9 -42 Z M4 -43 Q3 -28 8 -15 "
        "Q12 -30 14 -42 Z M18 -40 Q24 -24 29 -9 Q32 -26 29 -36 Z",
        "M-22 -43 C4 -52 44 -40 42 8 C41 24 37 32 34 37 C36 12 24 -14 -22 -43 Z M-22 -43 C-34 -37 -41 -22 -41 4 C-36 "
        "-14 -29 -28 -22 -43 Z",
        "M-12 -40 C-34 -40 -43 -20 -39 0 C-37 9 -28 8 -29 1 C-30 -2 -34 -1 -33 2 C-38 -4 -34 -24 -12 -40 Z M12 -40 C34 "
        "-40 43 -20 39 0 C37 9 28 8 29 1 C30 -2 34 -1 33 2 C38 -4 34 -24 12 -40 Z",
        "M-40 -12 L-34 -6 L-30 -20 L-23 -9 L-17 -22 L-9 -12 L-3 -24 L4 -11 L11 -22 L18 -9 L25 -20 L32 -6 L40 -12 C40 "
        "-38 20 -47 0 -47 C-20 -47 -40 -38 -40 -12 Z",
    };
    const Shape fringe = path(fringes[who.fringe % std::size(fringes)]);
    // Both ends of the gradient are lighter than the plain hair colour, which the cap beneath runs
    // down to, so the fringe stands out from it.
    canvas.fill(fringe, {who.hair.light(0.14), who.hair.light(0.04)});
    canvas.line(fringe, who.hair.dark(0.3).fade(0.5), 0.9);
}

// One large flower and two smaller ones over its lower edge. Everything scales with size: the
// flower of 11 has a heart of 2.64. The offset x is also passed on to petals, so that the three
// are not alike.
void blossoms(Canvas& canvas, Point at, Colour colour) {
    for (const auto& [x, y, size] : {std::tuple{0.0, 0.0, 11.0}, {11.0, 9.0, 7.0}, {-9.0, 10.0, 6.0}}) {
        canvas.draw(petals({at.x + x, at.y + y}, 5, size * 0.3, size, x), {colour.light(0.55), colour}, 0.9);
        canvas.fill(circle({at.x + x, at.y + y}, size * 0.24), goldLight);
    }
}

void phoenix(Canvas& canvas, Colour stoneColour) {
    canvas.draw(path("M0 -54 C-7 -60 -16 -60 -21 -68 C-12 -67 -6 -69 0 -76 C6 -69 12 -67 21 -68 C16 -60 7 -60 0 -54 Z"),
                {goldLight, goldDeep}, 1);
    canvas.fill(circle({0, -62}, 2.8), stoneColour);
}

void butterfly(Canvas& canvas, Point at, Colour colour) {
    canvas.at(
        at, 1,
        [&] {
            canvas.draw(path("M0 0 C-8 -16 -22 -14 -18 -2 C-24 8 -8 12 0 2 C8 12 24 8 18 -2 C22 -14 8 -16 0 0 Z"),
                        {colour.light(0.5), colour}, 1);
            canvas.line(path("M0 6 V-6 M0 -6 L-5 -13 M0 -6 L5 -13"), goldDeep, 1.6);
        },
        -18);
}

void comb(Canvas& canvas, Colour colour) {
    canvas.draw(path("M-17 -56 Q0 -74 17 -56 Q0 -62 -17 -56 Z"), {colour.light(0.5), colour}, 1.1);
    // The pearls follow a curve between the two edges of the comb: the middle one is at -62, where
    // the edges are at -65 and -59, and the outer ones, at 12 to either side, sink by 3.6 to
    // -58.4.
    for (int i = -2; i <= 2; ++i) canvas.fill(circle({i * 6.0, -62 + i * i * 0.9}, 2), snow);
}

void ribbon(Canvas& canvas, Colour colour) {
    canvas.draw(path("M38 -36 C50 -52 62 -46 54 -36 C64 -28 52 -18 40 -32 Z M42 -30 C52 -8 46 12 54 34 L48 36 C40 14 "
                     "44 -6 36 -28 Z"),
                {colour.light(0.35), colour}, 1);
}

/// Stuck into the crown, whatever bun is on it.
void hairpin(Canvas& canvas, double side, Colour bead) {
    // Side is 1 or -1 and mirrors the pin by its sign, from 21 out at the crown to a head 45 out.
    const Point head{side * 45, -70};
    canvas.line(Shape().move({side * 21, -50}).line(head), gold, 2.6);
    canvas.fill(circle(head, 4), {goldLight, goldDeep});
    // Four beads hang below the head of the pin, 8, 14.5, 21 and 27.5 down; the last has the
    // person's own colour.
    for (int i = 0; i < 4; ++i) canvas.fill(circle({head.x, head.y + 8 + i * 6.5}, 2), i == 3 ? bead : snow);
}

// Jewellery follows from the person's number alone, by its remainders by 6, 5 and 4, so somebody
// keeps the same pieces in every picture and the combinations repeat after 60. Number 17 has
// phoenix and blossoms (5), indigo (2), and hoops without a hairpin (1). The number must not be
// negative, as its remainder is an index into the stones.
void drawOrnaments(Canvas& canvas, const Person& who) {
    static constexpr Colour stones[] = {lacquer, jade, indigo, rose, amber};
    const Colour bead = stones[who.number % 5], bright = who.trim.mix(bead, 0.45);
    switch (who.number % 6) {
        case 0:
            phoenix(canvas, bead);
            break;
        case 1:
            blossoms(canvas, {-26, -58}, bright);
            break;
        case 2:
            comb(canvas, bead);
            break;
        case 3:
            butterfly(canvas, {-27, -56}, bright);
            break;
        case 4:
            ribbon(canvas, bright);
            break;
        default:
            phoenix(canvas, bead), blossoms(canvas, {28, -52}, bright);
    }
    // Remainder 5 is the case with blossoms on the right, so there the pin goes to the left.
    if (who.number % 4 != 1) hairpin(canvas, who.number % 6 == 5 ? -1 : 1, bead);
    const int rings = who.number % 4;  // beads, hoops, studs, or long ones
    for (const double side : {-1.0, 1.0}) {
        if (rings == 1) canvas.line(circle({side * 41, 23}, 4.6), gold, 1.7);
        // The wire ends at 30 or 42, and the bead drawn later at 32 or 44 has a radius of 2.9, so
        // it covers the end. Studs need no wire.
        if (rings == 0 || rings == 3)
            canvas.line(Shape().move({side * 41, 20}).line({side * 41, rings == 3 ? 42.0 : 30.0}), gold, 1.2);
        if (rings == 3) canvas.fill(path("O0 26 2.4 2.4 O0 33 2.4 2.4").moved(side * 41, 0), goldLight);
        // Hoops are the one kind without a bead; the others differ in how low it sits: studs at
        // 19, beads at 32, long ones at 44.
        if (rings != 1)
            canvas.fill(circle({side * 41, rings == 3   ? 44.0
                                           : rings == 2 ? 19.0
                                                        : 32.0},
                               2.9),
                        {bead.light(0.5), bead});
    }
}

/// How the hair lies on the head and what hangs from it: behind the body, and over the shoulders.
struct Locks {
    const char *cap, *behind;  // of the cap the right half
    // One hangs on a single side and is thick, two hang on both sides and are thinner; other
    // numbers draw no plait.
    int plaits = 0;
    // With ears shown, the strand in front of them is left out. The bun is switched off where the
    // hair is gathered at the back or the sides instead.
    bool ears = false, bun = true;
};
// These three share their inner edge, from 14 -33 to 0 -41, and differ in how far they stand off
// and come down. Each starts and ends at x = 0, so that the mirrored half meets it without a gap;
// a new cap has to do the same.
constexpr const char *smooth = "M0 -63 C36 -62 49 -34 43 14 C42 20 39 22 38 18 C40 -6 32 -24 14 -33 C8 -36 3 -38 0 -41",
                     *full = "M0 -65 C42 -64 63 -34 54 4 C52 22 44 30 38 20 C42 -4 32 -24 14 -33 C8 -36 3 -38 0 -41",
                     *tight =
                         "M0 -62 C35 -61 47 -34 43 -5 C41 -9 39 -12 38 -14 C34 -24 26 -30 14 -33 C8 -36 3 -38 0 -41";
// The key is the name in a person's face. Back hair, plaits, cap and ears are drawn by separate
// functions at different times, and stay in step because they read the same entry.
const std::map<std::string, Locks> locks = {
    {"long",
     {smooth,
      "M-42 -14 C-46 24 -40 52 -38 80 C-37 110 -38 124 -34 138 H34 C38 124 37 110 38 80 C40 52 46 24 "
      "42 -14 Z"}},
    {"waves",
     {full,
      "M-46 -20 C-66 10 -50 34 -62 60 C-74 84 -52 104 -64 130 C-68 146 -50 160 -40 150 H40 C50 160 68 "
      "146 64 130 C52 104 74 84 62 60 C50 34 66 10 46 -20 Z"}},
    {"up", {.cap = tight, .behind = "", .ears = true}},
    {"puffs", {full, "M-36 10 C-40 40 -28 52 0 54 C28 52 40 40 36 10 Z"}},
    {"plaits", {smooth, "", 2}},
    {"plait", {smooth, "M-42 -14 C-44 24 -36 50 -20 58 H30 C40 50 44 24 42 -14 Z", 1}},
    {"pony",
     {tight, "M6 -62 C40 -104 92 -76 88 -26 C86 10 104 34 84 78 C80 50 66 40 64 10 C62 -20 56 -40 20 -46 Z", 0, true,
      false}},
    {"tails",
     {tight,
      "M-38 -34 C-76 -60 -92 -20 -84 14 C-78 44 -90 66 -74 96 C-62 70 -54 50 -56 20 C-58 -4 -52 -16 -40 -20 "
      "Z M38 -34 C76 -60 92 -20 84 14 C78 44 90 66 74 96 C62 70 54 50 56 20 C58 -4 52 -16 40 -20 Z",
      0, true, false}},
    {"bob", {full, "M-46 -16 C-58 20 -58 40 -52 60 Q-30 66 -20 50 H20 Q30 66 52 60 C58 40 58 20 46 -16 Z"}},
};

/// From the temple over the shoulder, with a ribbon at its end.
void drawPlait(Canvas& canvas, const Person& who, double thick) {
    // Eleven links, each drawn over the end of the one above. The spacing is fixed at 10.5 while
    // thick and the taper shrink the links, the last to 70%, so at 0.85 the lowest ones barely
    // overlap; a much thinner plait would fall apart into single links.
    constexpr int strands = 11;
    // The line swings out and back on its way down: link 0 is at 40, 14, link 5 at about 49, 66.5,
    // and the knot, at 11, at about 35, 129.5.
    const auto at = [](int i) { return Point{40.0 + 9 * std::sin(i * 0.34), 14 + i * 10.5}; };
    for (int i = 0; i < strands; ++i)
        canvas.at(at(i), thick * (1 - i * 0.03), [&] {
            canvas.draw(path("M-8 -6 Q0 -10 8 -5 Q10 4 0 10 Q-10 4 -8 -6 Z"), {who.hair.light(0.22), who.hair}, 1.1);
            canvas.line(path("M-5 -3 Q0 2 0 7 M5 -3 Q2 0 0 3"), who.hair.light(0.4).fade(0.5), 0.9);
        });
    const Colour cloth = who.trim.mix(lacquer, 0.3);
    // The tuft and its bow take the place after the last link and are not tapered; the bow comes
    // second, to cover the top of the tuft.
    canvas.at(at(strands), thick, [&] {
        canvas.draw(path("M-4 0 Q-9 12 -3 22 Q0 16 3 22 Q9 12 4 0 Z"), who.hair, 1);
        canvas.draw(path("M0 0 Q-14 -9 -13 3 Q-8 8 0 0 Q14 -9 13 3 Q8 8 0 0 Z"), {cloth.light(0.3), cloth}, 1);
    });
}

}  // namespace

// Has to be called before the body is drawn, as this hair lies behind it. It checks for itself who
// has such hair and sets up the coordinates of the face with aroundFace.
void drawBackHair(Canvas& canvas, const Person& who) {
    if (!who.woman || who.trade == Trade::child) return;
    aroundFace(canvas, who, [&] {
        const Shape hair = path(known(locks, who.face.locks).behind);
        canvas.draw(hair, {who.hair.light(0.1), who.hair.dark(0.2)}, 1.2);
    });
}

// Separate from the rest of the hair so that plaits can be laid over the shoulders once the body
// is there. It neither checks the person nor moves the origin, so the canvas must already be
// around the face.
void drawPlaits(Canvas& canvas, const Person& who) {
    const int plaits = known(locks, who.face.locks).plaits;
    if (plaits == 1) drawPlait(canvas, who, 1.25);
    if (plaits == 2) canvas.bothSides(0, [&] { drawPlait(canvas, who, 0.85); });
}

// The order goes from back to front: the cap covers the foot of the bun, the fringe covers the
// edge of the cap, the shine lies on both, and the ornaments come last. Like the plaits, it
// expects the canvas to be around the face already.
void drawWomansHair(Canvas& canvas, const Person& who) {
    const Locks& worn = known(locks, who.face.locks);
    if (worn.bun) drawBun(canvas, who);
    canvas.draw(symmetric(path(worn.cap), 0), {who.hair.light(0.2), who.hair}, 1.2);
    drawFringe(canvas, who);
    canvas.bothSides(0, [&] {
        canvas.line(path("M4 -43 Q24 -40 36 -14 M6 -50 Q30 -46 40 -16 M4 -57 Q28 -54 41 -26"),
                    who.hair.light(0.4).fade(0.6), 1);
        // A thin strand falls past the place of the ear, from 14 down to 58, for styles that cover
        // it.
        if (!worn.ears) canvas.line(path("M39 14 C42 30 36 44 40 58"), who.hair, 2);
    });
    drawOrnaments(canvas, who);
}

// True for everyone who is not a woman, hat or no hat; a woman needs both a bare head and a style
// with ears, so a hat hides them even with "up".
bool showsEars(const Person& who) { return !who.woman || (!who.hatted && known(locks, who.face.locks).ears); }

}  // namespace art
