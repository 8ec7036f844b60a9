// How women wear their hair, and what they wear in it. Around the middle of the face, as in head.cpp.
#include "palette.h"
#include "person.h"

namespace art {

using namespace palette;

namespace {

/// What rises above the head. A rope is a line that is wound; a pair stands on both sides.
struct Bun {
    const char *shape, *shine;
    bool pair = false, rope = false;
};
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
};

void drawBun(Canvas& canvas, const Person& who) {
    const Bun& bun = buns[who.hairStyle % std::size(buns)];
    const auto draw = [&] {
        const Shape shape = path(bun.shape);
        if (!bun.rope) canvas.draw(shape, {who.hair.light(0.2), who.hair}, 1.2);
        if (bun.rope) canvas.line(shape, who.hair.dark(0.2), 14);
        if (bun.rope) canvas.line(shape, who.hair.light(0.1), 11);
        canvas.line(path(bun.shine), who.hair.light(0.4).fade(0.6), 1.2);
    };
    bun.pair ? canvas.bothSides(0, draw) : draw();
}

/// Hair over the forehead: none, to one side, straight, or like a curtain.
void drawFringe(Canvas& canvas, const Person& who) {
    static constexpr const char* fringes[] = {
        "",
        "M-16 -42 C8 -48 36 -36 40 -4 C28 -16 4 -18 -16 -42 Z M-16 -42 C-30 -38 -39 -24 -40 -2 C-33 -16 -22 -26 -16 "
        "-42 Z",
        "M-39 -8 C-41 -38 -20 -47 0 -47 C20 -47 41 -38 39 -8 Q30 -17 22 -14 Q11 -19 0 -15 Q-11 -19 -22 -14 Q-30 -17 "
        "-39 -8 Z",
        "M0 -44 C-8 -28 -26 -22 -39 4 C-44 -26 -26 -46 0 -44 Z M0 -44 C8 -28 26 -22 39 4 C44 -26 26 -46 0 -44 Z",
    };
    const Shape fringe = path(fringes[who.fringe]);
    canvas.fill(fringe, {who.hair.light(0.14), who.hair.light(0.04)});
    canvas.line(fringe, who.hair.dark(0.3).fade(0.5), 0.9);
}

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
    for (int i = -2; i <= 2; ++i) canvas.fill(circle({i * 6.0, -62 + i * i * 0.9}, 2), snow);
}

void ribbon(Canvas& canvas, Colour colour) {
    canvas.draw(path("M38 -36 C50 -52 62 -46 54 -36 C64 -28 52 -18 40 -32 Z M42 -30 C52 -8 46 12 54 34 L48 36 C40 14 "
                     "44 -6 36 -28 Z"),
                {colour.light(0.35), colour}, 1);
}

void hairpin(Canvas& canvas, Point from, Colour bead) {
    canvas.line(Shape().move(from).line({from.x + 18, from.y - 10}), gold, 2.6);
    const Point head{from.x + 18, from.y - 10};
    canvas.fill(circle(head, 4), {goldLight, goldDeep});
    for (int i = 0; i < 4; ++i) canvas.fill(circle({head.x, head.y + 8 + i * 6.5}, 2), i == 3 ? bead : snow);
}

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
    if (who.number % 4 != 1) hairpin(canvas, {who.number % 6 == 5 ? -46.0 : 27.0, -60}, bead);
    for (const double side : {-1.0, 1.0}) {
        canvas.line(Shape().move({side * 41, 20}).line({side * 41, 30}), gold, 1.2);
        canvas.fill(circle({side * 41, 32}, 2.8), {bead.light(0.5), bead});
    }
    if (who.fringe == 0 && who.number % 2) canvas.fill(petals({0, -20}, 3 + who.number % 3, 1.2, 4.4), lacquer);
}

}  // namespace

void drawWomansHair(Canvas& canvas, const Person& who) {
    drawBun(canvas, who);
    const Shape cap = symmetric(Shape()
                                    .move({0, -63})
                                    .curve({36, -62}, {49, -34}, {43, 14})
                                    .curve({42, 20}, {39, 22}, {38, 18})
                                    .curve({40, -6}, {32, -24}, {14, -33})
                                    .curve({8, -36}, {3, -38}, {0, -41}),
                                0);
    canvas.draw(cap, {who.hair.light(0.2), who.hair}, 1.2);
    drawFringe(canvas, who);
    canvas.bothSides(0, [&] {
        canvas.line(path("M4 -43 Q24 -40 36 -14 M6 -50 Q30 -46 40 -16 M4 -57 Q28 -54 41 -26"),
                    who.hair.light(0.4).fade(0.6), 1);
        canvas.line(path("M39 14 C42 30 36 44 40 58"), who.hair, 2);
    });
    drawOrnaments(canvas, who);
}

}  // namespace art
