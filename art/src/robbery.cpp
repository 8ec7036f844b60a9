// What thieves are chased with.
#include "building.h"
#include "painters.h"
#include "person.h"
#include "symbol.h"

namespace art {

using namespace palette;

/// Of plain wood, or "spiked"; "framed" as an item.
void club(Canvas& canvas, const Values& values) {
    const bool isSpiked = values.has("spiked");
    const Colour head = isSpiked ? stone : amber;
    if (values.has("framed")) card(canvas, {{"rank", "1"}, {"plain", "1"}});
    const auto draw = [&] {
        // Spikes are painted before the shaft, which covers their middles: they reach 23 to either
        // side and the wood at most 13, so only the points stick out.
        if (isSpiked)
            for (const double y : {-42, -28, -14})
                canvas.draw(path("M-23 0 L0 -7 L23 0 L0 7 Z").moved(0, y), snow, 1.4);
        canvas.draw(path("M-4 52 L-13 -40 Q0 -62 13 -40 L4 52 Z"), {head.light(0.3), head.dark(0.3), Fill::across});
        canvas.draw(rect({-7, 22, 14, 26}, 3), lacquer, 1.6);
    };
    // The club is drawn upright around the origin, and only here put in the middle, sized for a
    // width of 120 and tilted. The frame above stays straight, as it is painted outside this.
    canvas.at(canvas.all().middle(), canvas.width() / 120, draw, 40);
}

// Three rounds over the puffs instead of one: the fills of the second cover the rims that fall
// inside the heap, leaving a single outline around it. Finishing puff by puff would draw rims
// across their neighbours.
static void dustPuffs(Canvas& canvas, const std::vector<Point>& puffs, double size) {
    for (const Point& at : puffs) canvas.fill(circle(at, size + 2.4), wood.fade(0.85));
    for (const Point& at : puffs) canvas.fill(circle(at, size), {paper.light(0.3), parchment.light(0.1)});
    for (const Point& at : puffs)
        canvas.line(path("M-10 4 Q-8 -9 4 -7 Q11 -3 6 5").moved(at.x, at.y), goldDeep.fade(0.5), 2);
}

/// An arm or a leg that reaches out of the dust to where the fist or the boot is.
static void limb(Canvas& canvas, Point from, Point to, Colour cloth) {
    // The same line twice, the dark one 4 wider, which leaves an edge of 2 on either side of the
    // cloth.
    const Shape line = Shape().move(from).line(to);
    canvas.line(line, ink, 29);
    canvas.line(line, cloth, 25);
}

static void faceInDust(Canvas& canvas, Point at, double degrees, const Values& who) {
    // The box reaches to both sides of the origin, so the head turns about a point within the face
    // and stays where it is put.
    const auto draw = [&] { paintPart(canvas, head, {-65, -70, 130, 118}, 1, who); };
    canvas.at(at, 1, draw, degrees);
}

static void tangle(Canvas& canvas) {
    // Dust behind, then limbs and faces, then dust in front: the second heap hides where arms, leg
    // and necks would have to join a body, as there are no bodies.
    dustPuffs(canvas, {{90, 130}, {130, 96}, {180, 82}, {232, 94}, {272, 130}, {180, 130}}, 42);
    // The arm comes before its fist, which covers the arm's end.
    limb(canvas, {120, 130}, {64, 84}, jade);
    drawFist(canvas, {60, 76}, skin, -40);
    canvas.at(
        {48, 64}, 1,
        [&] {
            paintPart(canvas, club, {-44, -60, 88, 88}, 1, {});
        },
        -70);
    limb(canvas, {240, 120}, {300, 78}, indigo);
    drawFist(canvas, {306, 72}, skin, 50);
    faceInDust(canvas, {132, 82}, -24, {{"no", "61"}, {"as", "rogue"}});
    faceInDust(canvas, {226, 84}, 20, {{"no", "9"}, {"as", "scholar"}});
    limb(canvas, {270, 180}, {318, 162}, wood);
    canvas.draw(path("M-8 -16 H14 Q18 0 32 4 Q36 16 24 16 H-8 Z").moved(314, 154), {woodDeep.light(0.2), woodDeep}, 2);
    dustPuffs(canvas,
              {{60, 178},
               {100, 160},
               {150, 152},
               {200, 156},
               {250, 158},
               {292, 184},
               {84, 206},
               {130, 204},
               {180, 204},
               {230, 208},
               {266, 214}},
              36);
    drawSymbol(canvas, "冠", {190, 26}, 46);
    for (const Point star : {Point{30, 96}, {340, 112}, {252, 26}})
        canvas.draw(petals(star, 5, 5, 13, star.x), {goldLight, gold}, 1.4);
}

/// Two who are at each other: nobody can tell whose foot is whose. In the second picture they have turned over.
void brawl(Canvas& canvas, const Values& values) {
    const auto draw = [&] { tangle(canvas); };
    // The tangle is built around x = 180, so on a canvas 360 wide the mirrored picture keeps its
    // place: the fist at 60 goes to 300. The shift of 30 down applies to both pictures.
    canvas.at({0, 30}, 1, [&] {
        if (values.has("turned")) canvas.mirror(canvas.width() / 2, draw);
        else draw();
    });
}

/// The treasury by night: the thief is on its roof, and those who guard it look on.
void theft(Canvas& canvas, const Values&) {
    const double middle = canvas.width() / 2, foot = canvas.height() - 40;
    // Takes the point between the feet: the figure's box is 0.8 of its height wide, centred on
    // that point and ending at it. The shadow goes first, to lie under the feet.
    const auto stand = [&](Point at, double height, const Values& who) {
        canvas.fill(oval({at.x, at.y - 2}, height * 0.2, height * 0.035), ink.fade(0.4));
        paintPart(canvas, figure, {at.x - height * 0.4, at.y - height, height * 0.8, height}, 0.5, who);
    };
    canvas.at({middle, foot - 16}, 1.25,
              [&] { drawHouse(canvas, {.width = 262, .wall = 96, .bays = 5, .roof = indigo, .sign = "内库"}); });
    // After the house, because the thief stands 224 above the ground line on its roof.
    stand({middle + 24, foot - 224}, 214,
          {{"no", "61"}, {"as", "rogue"}, {"standing", "1"}, {"pose", "cheering"}, {"before", "袋*150@77,154"}});
    // Counted from the middle of the ground line, the ingots fall to the left, from 236 above it
    // down to 20.
    for (const Point coin : {Point{-60, -236}, {-96, -206}, {-128, -170}, {-150, -60}, {-120, -20}})
        drawSymbol(canvas, "元宝", {middle + coin.x, foot + coin.y}, 30);
    // The guards stand 26 below the ground line, nearer than the house, and so are painted after
    // it.
    stand({middle - 214, foot + 26}, 232, {{"no", "14"}, {"as", "general"}, {"standing", "1"}, {"pose", "pointing"}});
    stand({middle + 210, foot + 26}, 226,
          {{"no", "7"}, {"as", "official"}, {"standing", "1"}, {"pose", "pleading"}, {"mood", "startled"}});
}

}  // namespace art
