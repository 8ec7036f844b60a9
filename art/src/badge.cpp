// The badge on the chest tells the rank: a bird for each of the nine grades, a dragon in a ring for kings and emperors.
#include "palette.h"
#include "person.h"

namespace art {

using namespace palette;

namespace {

// Paints a badge around the point (0, 0) and sets it on the breast at this place. drawBadge
// chooses: without a title, a square with the bird of the grade; with one, a disc with a dragon.
// Both kinds lay the ground first, then the waves, clipped to the badge, then the animal, and the
// border last, so that it hides the clipped edges. The rank picks an entry of the table of birds,
// whose order therefore matters.
constexpr Point middle{200, 236};

/// Around its breast, looking to the right. What is long, is drawn so in a hand's breadth.
struct Bird {
    Colour body, wing, head;
    // The neck is a height: the head sits at y = -6 - neck, so -21 for the crane and -9 for the
    // quail. The legs are no length but choose the stroke, thicker above 10. The size scales the
    // whole bird.
    double neck, legs, size;
    const char* tail;
    Colour tailColour;
};
constexpr const char *shortTail = "M-12 2 L-25 8 L-22 13 L-10 9 Z",
                     *longTail = "M-10 0 Q-26 -2 -30 18 L-25 22 Q-20 8 -8 8 Z",
                     *fanTail = "M-10 2 Q-34 -22 -32 4 Q-36 20 -8 10 Z";
constexpr Bird birds[] = {
    {snow, rgb(0x3a3a44), lacquer, 15, 13, 1, shortTail, rgb(0x3a3a44)},              // crane
    {lacquer, gold, goldLight, 8, 8, 1, longTail, gold},                              // golden pheasant
    {indigo, jade, jadeLight, 12, 8, 1, fanTail, jade},                               // peacock
    {rgb(0xc9a67a), wood, wood, 11, 5, 1, shortTail, snow},                           // wild goose
    {snow, stone, lacquer, 7, 8, 1, longTail, snow},                                  // silver pheasant
    {snow, snow, snow, 14, 14, 0.9, shortTail, snow},                                 // egret
    {amber, indigo, jade, 5, 4, 1.05, shortTail, lacquer},                            // mandarin duck
    {goldLight, woodDeep, goldLight, 4, 6, 0.95, shortTail, woodDeep},                // oriole
    {rgb(0xb08050), wood, rgb(0xd9b58a), 3, 6, 0.9, "M-12 3 L-17 8 L-10 9 Z", wood},  // quail
};

void drawBird(Canvas& canvas, const Bird& bird, bool flies) {
    const Point head{13, -6 - bird.neck};
    canvas.line(path("M-1 8 V20 M5 8 V20"), goldDeep, bird.legs > 10 ? 1.8 : 1.4);
    canvas.draw(path(bird.tail), {bird.tailColour.light(0.2), bird.tailColour}, 0.8);
    canvas.line(Shape().move({7, 0}).curve({17, -4}, {4, head.y + 6}, head), bird.body.dark(0.4), 7);
    canvas.draw(path("M-15 3 Q-10 -9 4 -8 Q14 -6 13 3 Q8 12 -4 11 Q-12 10 -15 3 Z"), {bird.body.light(0.3), bird.body},
                0.9);
    // The same neck again, narrower and after the body: it leaves a dark rim of 0.8 on either side
    // and wipes out the body's outline where the neck joins the breast.
    canvas.line(Shape().move({7, 0}).curve({17, -4}, {4, head.y + 6}, head), bird.body.light(0.15), 5.4);
    canvas.draw(path("M0 0 L9 2 L0 4 Z").moved(head.x + 3, head.y - 2), goldDeep, 0.5);
    canvas.draw(circle(head, 4.4), bird.head, 0.8);
    canvas.fill(circle({head.x + 1, head.y - 0.8}, 1.1), woodDeep);
    canvas.draw(path(flies ? "M6 -4 Q-2 -26 -22 -27 Q-19 -20 -22 -17 Q-17 -14 -18 -9 Q-10 -8 -6 0 Z"
                           : "M6 -4 Q-6 -8 -20 4 Q-10 9 0 7 Q7 4 6 -4 Z"),
                {bird.wing.light(0.3), bird.wing}, 0.9);
}

void drawSea(Canvas& canvas, double halfWidth) {
    // Each row is painted over the one above, so of the upper circles little more than the crests
    // remain, with tops at y = 22, 26 and 30. The middle row is shifted by half a step. Circles
    // reach beyond halfWidth, so the caller has to clip.
    for (const auto& [y, colour] : {std::pair{26.0, jade}, {30.0, jadeLight}, {34.0, snow}})
        for (double x = -halfWidth; x <= halfWidth; x += 13)
            canvas.draw(circle({x + (y == 30 ? 6.5 : 0), y + 4}, 8), colour, 0.8);
}

void birdBadge(Canvas& canvas, const Person& who) {
    // A higher rank is a better one: 18 and 17 give entry 0, the crane, and 2 and 1 give entry 8,
    // the quail, as does 0 for no rank. Rank 7 gives 11 / 2 = 5, the egret. Beyond 0 to 18 the
    // index could leave the table.
    const int grade = who.rank ? (18 - who.rank) / 2 : 8;
    const bool isSenior = who.rank && who.rank % 2 == 0;
    const Box box{-34, -33, 68, 66};
    const Colour ground = isSenior ? indigoDeep : rgb(0x1f4a44);
    canvas.draw(rect(box, 3), {ground.light(0.14), ground}, 1.5);
    canvas.within(rect(box.inner(3)), [&] {
        // A senior's bird raises its wing into the upper left corner, so there the red disc moves
        // to the right.
        canvas.fill(circle({isSenior ? 25.0 : -20.0, -22}, 5), lacquer.light(0.25));
        drawSea(canvas, 39);
        canvas.at({0, 2}, birds[grade].size * 1.06, [&] { drawBird(canvas, birds[grade], isSenior); });
    });
    canvas.line(rect(box.inner(2.6), 2), isSenior ? gold : rgb(0xd8dfe2), 2.6);
}

/// It lies in a ring.
void drawDragon(Canvas& canvas, Colour body, Colour mane) {
    const Shape coil =
        ribbon({{3, -28}, {18, -21}, {27, -3}, {21, 16}, {3, 26}, {-17, 20}, {-27, 2}, {-21, -15}, {-9, -13}, {0, -3}});
    const auto dashed = [&](double on, double off, Colour colour, double width) {
        const double dashes[] = {on, off};
        cairo_set_dash(canvas.pen(), dashes, 2, 0);
        canvas.line(coil, colour, width);
        // Cairo keeps a dash pattern until it is changed; without this the solid lines that follow
        // would be dashed too.
        cairo_set_dash(canvas.pen(), nullptr, 0, 0);
    };
    for (const Point& claw : {Point{29, 12}, {-27, 17}, {8, 31}, {-27, -20}})
        canvas.line(path("M0 0 L-6 4 M0 0 L0 7 M0 0 L6 4").moved(claw.x, claw.y), goldLight, 2.4);
    // Each layer is narrower than the last: the mane juts out 2.25 beyond the dark line, and that
    // 1.25 beyond the body. The head comes afterwards and covers the inner end of the coil.
    dashed(3, 3.4, mane, 16);
    canvas.line(coil, body.dark(0.7), 11.5);
    canvas.line(coil, body, 9);
    dashed(1.6, 3, body.dark(0.5).fade(0.8), 6);
    canvas.at({0, -1}, 1.12, [&] {
        canvas.draw(path("M-6 -9 L-19 -13 L-12 -5 L-22 -1 L-12 3 L-18 11 L-4 9 Z"), {mane.light(0.25), mane}, 1);
        canvas.line(path("M-2 -10 Q-6 -18 -15 -20 M2 -10 Q1 -18 -5 -23 M17 -4 Q25 -8 23 -15"), goldLight, 2.2);
        canvas.draw(path("M-10 5 Q-13 -9 -1 -11 L6 -9 Q17 -10 19 -4 Q19 0 13 0 L8 1 L15 5 Q12 11 2 10 Q-7 11 -10 5 Z"),
                    {body.light(0.45), body}, 1.3);
        canvas.fill(circle({3, -5}, 2.6), snow);
        canvas.fill(circle({3.6, -5}, 1.4), woodDeep);
    });
}

}  // namespace

void drawBadge(Canvas& canvas, const Person& who) {
    if (!showsChest(who)) return;  // what peeps out would look like a hole in the robe
    if (!who.title) return canvas.at(middle, 1, [&] { birdBadge(canvas, who); });
    const Colour ground = who.trim.dark(0.25);
    canvas.at(middle, 1, [&] {
        canvas.draw(circle({0, 0}, 40), {ground.light(0.1), ground.dark(0.3)}, 1.6);
        canvas.within(circle({0, 0}, 38), [&] { drawSea(canvas, 39); });
        drawDragon(canvas, gold, who.title == 2 ? lacquer.light(0.15) : jade);
        canvas.line(circle({0, 0}, 38), goldLight, 3);
    });
}

}  // namespace art
