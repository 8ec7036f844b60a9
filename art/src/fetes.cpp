// What a festival gathers around, with those who have come.
#include <cmath>
#include "building.h"
#include "crags.h"
#include "nature.h"
#include "painters.h"
#include "palette.h"
#include "symbol.h"

namespace art {

using namespace palette;

static Fill lit(Colour colour) { return {colour.light(0.25), colour.dark(0.2)}; }

namespace {
// x and y give the point where the feet stand, and height runs upward from it. woman comes last,
// so a man's entry can leave it out.
struct Guest {
    double x, y, height;
    const char *no, *as;
    bool woman = false;
};
}  // namespace

// Turns a foot point into the box that the figure painter wants: two thirds as wide as it is high
// and centred on x. A guest of height 240 at (170, 400) gets the box from (90, 160), 160 wide. The
// shadow goes first, so that the feet cover it.
static void seat(Canvas& canvas, const Guest& guest) {
    canvas.shadow(oval({guest.x, guest.y - 4}, guest.height * 0.2, guest.height * 0.035), 6, {0, 0},
                  rgb(0x1c0a08, 0.5));
    paintPart(canvas, figure, {guest.x - guest.height / 3, guest.y - guest.height, guest.height / 1.5, guest.height}, 1,
              {{"no", guest.no}, {"as", guest.as}, {"woman", guest.woman ? "1" : ""}, {"standing", "1"}});
}

static void sparks(Canvas& canvas, Point from, double height, int seed) {
    Chance chance(seed);
    // The radius equals the centre's own y, so the glow ends at y 0. From (320, 262) with height
    // 250 both are 137.
    canvas.glow({from.x, from.y - height * 0.5}, from.y - height * 0.5,
                rgb(0xffc060, 0.55));  // up to the picture's edge
    for (int i = 0; i < 90; ++i) {
        // Sparks to the side rise less: the last factor falls from 1 in the middle to 0.65 at side
        // 1 or -1. With height 250 the middle climbs 112.5 to 250, the outermost at most 162.5,
        // and the spread stays within 125 to either side.
        const double side = chance.real(-1, 1), up = height * chance.real(0.45, 1) * (1 - side * side * 0.35),
                     out = side * height * 0.5;
        // The end lies at half to 95 percent of the climb, so that the trail bends over and falls.
        // The top only pulls on the curve as a control point.
        const Point top{from.x + out * 0.55, from.y - up}, end{from.x + out, from.y - up * chance.real(0.5, 0.95)};
        canvas.line(Shape().move(from).curve({from.x + out * 0.1, from.y - up * 0.7}, {top.x, top.y - 6}, end),
                    rgb(i % 3 ? 0xffd070 : 0xfff4d0, chance.real(0.15, 0.6)), chance.real(0.8, 2.2));
        canvas.fill(petals(end, 4, 1, chance.real(3, 7)), rgb(i % 4 ? 0xfff2c0 : 0xff9a70));
    }
    canvas.glow(from, 30, snow);
}

static void fireworkTube(Canvas& canvas, Point foot, double width, double height, Colour colour,
                         const std::string& text) {
    canvas.at(foot, 1, [&] {
        // half and flat are the half axes of the mouth. The curves below put their control points
        // at 1.4 times flat, and such a curve sags three quarters of that, 1.05 times flat, which
        // matches the front of the mouth's oval.
        const double half = width / 2, flat = width * 0.16;
        const Shape tube = Shape()
                               .move({-half, -height})
                               .line({-half, 0})
                               .curve({-half, flat * 1.4}, {half, flat * 1.4}, {half, 0})
                               .line({half, -height})
                               .close();
        canvas.draw(tube, {colour.light(0.22), colour.dark(0.5), Fill::across}, 2.4);
        // The clip keeps the thick bands inside the outline and cuts the strip of light, made a
        // fifth longer than the tube, along the round foot.
        canvas.within(tube, [&] {
            for (const double y : {-height + flat * 2.6, -height * 0.3, -flat * 0.4})
                canvas.line(Shape().move({-half, y}).curve({-half, y + flat * 1.4}, {half, y + flat * 1.4}, {half, y}),
                            gold, width * 0.07);
            canvas.fill(rect({-half * 0.72, -height, width * 0.1, height * 1.2}), snow.fade(0.28));
        });
        canvas.draw(oval({0, -height}, half, flat), {goldLight, goldDeep}, 2);
        canvas.fill(oval({0, -height}, half * 0.66, flat * 0.62), rgb(0x3a1410));
        canvas.draw(polygon({{0, -height * 0.58 - half * 0.66},
                             {half * 0.66, -height * 0.58},
                             {0, -height * 0.58 + half * 0.66},
                             {-half * 0.66, -height * 0.58}}),
                    lit(goldLight), 1.6);
        canvas.write(text, {0, -height * 0.58}, {.size = width * 0.42, .colour = lacquerDeep});
    });
}

/// Fireworks on their stone, the middle one lit, and the quarter around them.
void fireworkFair(Canvas& canvas, const Values&) {
    // The picture is stacked from back to front by the y of the feet: guests at 400 and 416, side
    // tubes at 470, the middle one at 478, small ones at 494, children at 530. The first entry
    // names Guest because the loop takes its type from there.
    for (const Guest& guest : {Guest{76, 416, 250, "4", "scholar"},
                               {170, 400, 240, "9", "lady", true},
                               {570, 416, 250, "12", "official"},
                               {476, 400, 236, "3", "maid", true}})
        seat(canvas, guest);
    canvas.shadow(oval({320, 500}, 240, 26), 10);
    canvas.draw(path("M96 452 H544 L566 500 H74 Z"), {stone.light(0.4), stone}, 2);
    canvas.draw(rect({74, 500, 492, 26}, 3), {stone, stoneDeep}, 2);
    // The middle tube stands at 478 and is 214 high, so its mouth lies at 264 and the sparks start
    // just above it. They are drawn before the tube, whose rim covers their roots; change these
    // numbers together.
    sparks(canvas, {320, 262}, 250, 5);
    for (const auto& [x, height, colour, text] : {std::tuple{190., 130., jade, "喜"}, {450., 130., indigo, "春"}})
        fireworkTube(canvas, {x, 470}, 84, height, colour, text);
    fireworkTube(canvas, {320, 478}, 116, 214, lacquer, "福");
    for (const auto& [x, colour] : {std::pair{256., amber}, {384., plum}})
        fireworkTube(canvas, {x, 494}, 46, 76, colour, "吉");
    seat(canvas, {40, 530, 170, "5", "child"});
    seat(canvas, {600, 530, 170, "8", "child", true});
}

/// Steps that wind up a mountain, narrower with each turn.
static void steps(Canvas& canvas, const std::vector<Point>& turns) {
    for (std::size_t i = 0; i + 1 < turns.size(); ++i) {
        const Point from = turns[i], to = turns[i + 1];
        // With seven turns the width falls from 34 on the first leg to about 17 on the sixth.
        const double wide = 34 - 24.0 * i / turns.size();
        canvas.line(Shape().move(from).line(to), stoneDeep, wide + 6);
        canvas.line(Shape().move(from).line(to), paper, wide);
        // One step takes up 0.4 of the width. The first leg, from (310, 626) to (390, 548), is
        // about 112 long, and 112 / 13.6 gives 8, so nine lines are drawn, both ends included.
        // count is a divisor below, so a leg must be at least one step long.
        const int count = static_cast<int>(std::hypot(to.x - from.x, to.y - from.y) / (wide * 0.4));
        for (int k = 0; k <= count; ++k) {
            const Point at{from.x + (to.x - from.x) * k / count, from.y + (to.y - from.y) * k / count};
            canvas.line(Shape().move({at.x - wide * 0.42, at.y}).line({at.x + wide * 0.42, at.y}), stoneDeep.fade(0.7),
                        1.8);
        }
    }
}

/// Out of a cleft in the rock, and down into a pool.
static void waterfall(Canvas& canvas) {
    // The coordinates are fixed to the green crag that summit has already drawn, so the two have
    // to move together.
    const Colour shade = rgb(0x8fc0c8);
    canvas.draw(oval({500, 556}, 48, 12), {shade.light(0.3), rgb(0x4f8c9c)}, 1.5);
    canvas.fill(
        path("M484 374 Q494 366 504 374 Q510 430 506 470 Q520 510 518 556 H480 Q478 510 486 470 Q482 430 484 374 Z"),
        {snow, shade.light(0.6)});
    canvas.line(path("M490 378 Q490 430 493 470 Q486 510 488 550 M498 378 Q504 430 500 476 Q508 510 508 550"), shade,
                2);
    for (int i = 0; i < 6; ++i) canvas.fill(oval({478 + i * 9.0, 556.0 - i % 2 * 5}, 9, 6), snow.fade(0.9));
    drawRock(canvas, {478, 386}, 26, 2);
    drawRock(canvas, {510, 388}, 24, 5);
}

/// The mountain of the Double Ninth: whoever has legs is on his way up.
void summit(Canvas& canvas, const Values&) {
    const Colour green = rgb(0x4f9a86), blue = rgb(0x4a86a0);
    // Far crags and clouds come first, then the main mountain and what stands on it. The path has
    // to follow the mountain or it would vanish behind it.
    drawCrag(canvas, {176, 580}, 250, 390, blue, 4);
    drawCrag(canvas, {556, 580}, 240, 330, blue, 9);
    drawCloud(canvas, {130, 330}, 220, snow.fade(0.95));
    drawCloud(canvas, {604, 360}, 210, snow.fade(0.95));
    drawCrag(canvas, {366, 610}, 400, 460, green, 7);
    canvas.at({366, 166}, 0.8, [&] { drawPavilion(canvas, 116, 78, lacquer); });
    waterfall(canvas);
    steps(canvas, {{310, 626}, {390, 548}, {292, 460}, {400, 380}, {322, 300}, {382, 240}, {366, 172}});
    drawCrag(canvas, {134, 616}, 210, 140, green, 12);
    drawCrag(canvas, {590, 616}, 220, 160, green, 14);
    drawPine(canvas, {256, 420}, 130, 2);
    drawBlossomTree(canvas, {462, 356}, 110, rgb(0xd9622e), 3);
    drawBlossomTree(canvas, {140, 500}, 150, rgb(0xe0972f), 6);
    drawBlossomTree(canvas, {590, 480}, 160, rgb(0xd9622e), 8);
    // Height stands for distance here: 52 at y 256 grows to 156 at y 630. A guest moved along the
    // path needs a new height as well.
    for (const Guest& guest : {Guest{378, 256, 52, "3", "scholar"},
                               {358, 404, 78, "9", "lady", true},
                               {394, 388, 76, "4", "official"},
                               {326, 494, 102, "12", "scholar"},
                               {400, 552, 92, "5", "child"},
                               {362, 576, 126, "7", "maid", true},
                               {304, 630, 156, "2", "official"}})
        seat(canvas, guest);
    for (int i = 0; i < 16; ++i) {
        // Two beds of eight, at x 50 to 274 and 420 to 644, leave the foot of the path free.
        const Point bloom{(i < 8 ? 50 : 420) + i % 8 * 32.0, 620 - i % 3 * 14.0};
        canvas.fill(path("M0 0 Q-16 4 -20 16 Q0 18 20 16 Q16 4 0 0 Z").moved(bloom.x, bloom.y), leafDeep);
        canvas.draw(petals(bloom, 14, 4, 14), lit(i % 3 ? gold : snow), 1);
        canvas.fill(circle(bloom, 4), amber);
    }
}

/// A hanging scroll under a small roof, with one large character.
static void hangingScroll(Canvas& canvas, double middle, const std::string& text) {
    // A rect starts at its left edge, hence the uneven offsets: the posts cover 138 to 122 left of
    // the middle and 122 to 138 right of it.
    for (const double x : {middle - 138, middle + 122})
        canvas.draw(rect({x, 90, 16, 356}), {lacquer.light(0.15), lacquerDeep, Fill::across});
    canvas.draw(rect({middle - 120, 118, 240, 270}), {rgb(0x7a2a24), rgb(0x53181a)});
    canvas.grain(rect({middle - 120, 118, 240, 270}), Material::silk, 0.3);
    canvas.draw(rect({middle - 92, 136, 184, 234}), {paper, paperShade}, 1.4);
    canvas.write(text, {middle, 248}, {.size = 156, .colour = rgb(0x2c1a16)});
    canvas.draw(rect({middle + 58, 334, 22, 24}, 3), lit(lacquer), 1);
    for (const double y : {108., 380.}) {
        canvas.draw(rect({middle - 130, y, 260, 15}, 7), lit(wood));
        for (const double x : {middle - 138, middle + 126}) canvas.draw(rect({x, y - 2, 12, 19}, 4), lit(gold), 1.4);
    }
    canvas.at({middle, 94}, 1, [&] { drawRoof(canvas, 160, 250, 58, rgb(0x5d7480)); });
    for (const double x : {middle - 158, middle + 158}) drawLantern(canvas, {x, 98}, 44);
}

static void giftTable(Canvas& canvas, Box box, std::initializer_list<const char*> things) {
    canvas.shadow(rect({box.x, box.y + box.height - 8, box.width, 10}, 5), 8);
    canvas.draw(rect({box.x + 8, box.y + 18, box.width - 16, box.height - 18}), {lacquer, lacquerDeep});
    // The garland is made 200 wide and stretched only sideways, before it is moved: a table of 320
    // gives 296 / 200 = 1.48, with 12 free at each end.
    canvas.line(path("M0 0 Q20 22 40 0 Q60 22 80 0 Q100 22 120 0 Q140 22 160 0 Q180 22 200 0")
                    .scaled((box.width - 24) / 200, 1)
                    .moved(box.x + 12, box.y + 26),
                gold, 3);
    canvas.draw(rect({box.x, box.y, box.width, 20}, 3), lit(wood));
    // Each thing gets an equal share and sits in its middle: four on a table from 170, 320 wide,
    // stand at 210, 290, 370 and 450.
    const double step = box.width / static_cast<double>(things.size());
    double x = box.x + step / 2;
    for (const char* thing : things) {
        drawSymbol(canvas, thing, {x, box.y - 24}, 70);
        x += step;
    }
}

/// The neighbours bring something, and are thanked in writing.
void thanksParty(Canvas& canvas, const Values&) {
    hangingScroll(canvas, 330, "谢");
    // The adults stand behind a table whose top is at 430, so they must be drawn before it, and
    // the children in front after it.
    for (const Guest& guest : {Guest{66, 470, 264, "6", "official"},
                               {156, 456, 246, "11", "lady", true},
                               {596, 470, 264, "3", "scholar"},
                               {506, 456, 246, "15", "maid", true}})
        seat(canvas, guest);
    giftTable(canvas, {170, 430, 320, 84}, {"鱼", "包子", "酒", "果"});
    seat(canvas, {126, 530, 176, "5", "child", true});
    seat(canvas, {536, 530, 176, "8", "child"});
}

/// The teacher, his pupils and the word that it is all about.
void openAirSchool(Canvas& canvas, const Values&) {
    hangingScroll(canvas, 330, "学");
    seat(canvas, {540, 470, 286, "6", "scholar"});
    seat(canvas, {114, 456, 250, "12", "official"});
    const Guest pupils[] = {
        {90, 520, 176, "5", "child"}, {250, 520, 176, "8", "child", true}, {410, 520, 176, "3", "child"}};
    // Desk and book follow their own pupil, so that they cover the body from y 466 down. Pupils
    // stand 160 apart and a desk is 124 wide, which leaves 36 between two desks.
    for (const Guest& pupil : pupils) {
        seat(canvas, pupil);
        canvas.draw(rect({pupil.x - 62, 466, 124, 14}, 3), lit(wood));
        for (const double x : {pupil.x - 52, pupil.x + 42}) canvas.draw(rect({x, 480, 10, 48}), lit(woodDeep), 1.4);
        canvas.draw(path("M-34 0 L-26 -12 H26 L34 0 Z").moved(pupil.x, 467), paper, 1.4);
        canvas.line(path("M-18 -6 H-4 M4 -6 H18").moved(pupil.x, 467), ink, 1.8);
    }
}

}  // namespace art
