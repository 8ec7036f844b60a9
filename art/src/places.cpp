// Buildings as buttons, and the scenes that they stand in.
#include "building.h"
#include "nature.h"
#include "painters.h"

namespace art {

using namespace palette;

// A mood not named here, or none, gets a Garden as its own defaults make it. "moon" and "newyear"
// share one night palette.
static Garden gardenOf(const std::string& mood) {
    if (mood == "snow") return {rgb(0xc4d3e4), snow, rgb(0xd5dee8), lacquer.light(0.15)};
    if (mood == "moon" || mood == "newyear") return {rgb(0x3a4678), rgb(0x4f7268), rgb(0xa39aa4), rgb(0xe8b8c8)};
    if (mood == "autumn") return {rgb(0xf2dcb8), rgb(0xd3b878), rgb(0xe9d6b4), amber};
    return {};
}

/// One building, standing on the lower edge of its picture, with what belongs to it.
void house(Canvas& canvas, const Values& values) {
    // The origin moves to the middle of the picture, 14 above its lower edge, so x runs to both
    // sides of 0 and what stands higher has a negative y. Each kind returns from the lambda alone,
    // not from house, and so the flag below is still reached. A width that is told or taken from
    // the canvas is multiplied by "scale" as well.
    const std::string kind = values.text("kind");
    const Colour roof = values.colour("roof", rgb(0x5d7480));
    const double width = values.number("width", canvas.width() * 0.66);
    const std::string flag = values.text("flag");
    canvas.at({canvas.width() / 2, canvas.height() - 14}, values.number("scale", 1), [&] {
        if (kind == "pavilion") return drawPavilion(canvas, width, 62, roof, values.whole("floors", 1));
        if (kind == "pagoda") return drawPagoda(canvas, width, values.whole("floors", 3), roof);
        if (kind == "prison") return drawPrison(canvas, width);
        if (kind == "canal") return drawCanal(canvas, width, roof);
        if (kind == "moongate") return drawMoonGate(canvas, width, gardenOf(values.text("mood")));
        // The two tents behind come first and the large one last, over their inner edges. With a
        // width of 200 they stand at -60 and 64, each 120 wide before the 0.8 makes it 96, and the
        // front one is 144 wide.
        if (kind == "camp") {
            canvas.at({-width * 0.3, -26}, 0.8, [&] { drawTent(canvas, width * 0.6, parchment); });
            canvas.at({width * 0.32, -20}, 0.8, [&] { drawTent(canvas, width * 0.6, paper); });
            return drawTent(canvas, width * 0.72, values.colour("cloth", paperShade));
        }
        // The house stands 46 higher and a little smaller, which puts it further off. It must come
        // before the stalls, since they stand in front of its foot.
        if (kind == "market") {
            canvas.at({0, -46}, 0.86, [&] {
                drawHouse(canvas, {.width = width * 0.7, .bays = 3, .roof = roof, .sign = values.text("sign")});
            });
            canvas.at({-width * 0.32, 0}, 0.9, [&] { drawStall(canvas, width * 0.46, lacquer); });
            return canvas.at({width * 0.32, 2}, 0.9, [&] { drawStall(canvas, width * 0.46, indigo); });
        }
        // Every kind not caught above ends here, a missing or misspelt one too, so a typing error
        // shows as a plain house.
        drawHouse(canvas, {.width = width,
                           .floors = values.whole("floors", 1),
                           .bays = values.whole("bays", 5),
                           .roof = roof,
                           .pillar = values.colour("pillar", lacquer),
                           .sign = values.text("sign"),
                           .open = values.has("open"),
                           .gate = values.has("gate"),
                           .snowy = values.has("snow")});
    });
    // Outside the lambda, so it keeps its place at the lower left and its size whatever "scale"
    // says. It shares the key "cloth" with the front tent of a camp: a told colour dyes both,
    // while without one the tent takes paperShade and the flag lacquer.
    if (!flag.empty()) drawFlag(canvas, {24, canvas.height() - 8}, 128, values.colour("cloth", lacquer), flag);
}

/// The board that floats over a building and tells its name, from top to bottom.
void nameBoard(Canvas& canvas, const Values& values) {
    // The 22 are 14 above, where the cord needs room, and 8 below, where the shadow falls.
    const Box box{6, 14, canvas.width() - 12, canvas.height() - 22};
    const Shape board = rect(box, 8);
    // The cord is drawn before the board, which then covers its ends: they reach down to 16, and
    // the board begins at 14.
    canvas.line(
        Shape().move({canvas.width() / 2 - 10, 16}).line({canvas.width() / 2, 3}).line({canvas.width() / 2 + 10, 16}),
        goldDeep, 3);
    canvas.shadow(board, 6, {0, 4});
    const Colour colour = values.colour("colour", lacquer);
    canvas.draw(board, {colour.light(0.08), colour.dark(0.45)}, 1.6);
    canvas.line(rect(box.inner(3), 6), gold, 2);
    const std::string text = values.text("text");
    // Counts three bytes to a character, as Chinese has in UTF-8; other text would be measured
    // wrongly. The size is the smaller of what fits across and what fits down, at 1.06 of the size
    // for each character. On a canvas of 60 x 200 the box is 48 x 178: two characters could be 78
    // high but get 31.7 from the width, six get 26.1 from the height.
    const double count = text.size() / 3.0, size = std::min(box.width * 0.66, (box.height - 12) / count / 1.06);
    // Starts half the length of the column above the middle, so that short and long names are both
    // centred.
    canvas.writeDown(text, {canvas.width() / 2, box.middle().y - size * 1.06 * count / 2},
                     {.size = size, .colour = goldLight, .edge = rgb(0x3a0c0a), .edgeWidth = 3});
}

/// A lotus pond with rocks on its bank.
void pond(Canvas& canvas, const Values&) {
    const Shape water = path(
        "M24 84 C14 40 90 30 150 42 C210 22 306 36 298 84 C290 128 200 122 156 114 "
        "C100 132 32 122 24 84 Z");
    // Both strokes lie half outside the water: 7.5 of the dark one and 5.5 of the light one, which
    // leaves a dark rim of 2 around the bank. The water is painted afterwards over their inner
    // halves.
    canvas.line(water, stoneDeep, 15);
    canvas.line(water, stone.light(0.5), 11);
    canvas.within(water, [&] { drawWater(canvas, canvas.all(), 5); });
    canvas.innerShadow(water, 8);
    for (const Point at : {Point{74, 88}, {108, 70}, {126, 96}, {214, 92}, {250, 72}}) {
        canvas.draw(oval(at, 17, 7), {leaf.light(0.3), leaf}, 1);
        // The height alone decides which leaves bear a flower: those at 70, 72 and 88 do, those at
        // 92 and 96 do not. Moving a leaf can give or take one.
        if (at.y < 90) canvas.draw(petals({at.x + 3, at.y - 8}, 6, 4, 9), {snow, rose}, 0.8);
    }
    drawRock(canvas, {184, 48}, 64, 2);
    drawRock(canvas, {46, 56}, 44, 5);
}

// At 0 degrees the fish looks to the right, its nose at 27 and its tail at -38. Shadow, fins, body
// and patches follow in this order, so that the body hides the roots of the fins.
static void drawKoi(Canvas& canvas, Point at, double degrees, Colour colour) {
    canvas.at(
        at, 1,
        [&] {
            canvas.fill(path("M-24 6 Q-4 -2 26 6 Q4 16 -24 6 Z").moved(4, 8), indigoDeep.fade(0.25));
            canvas.fill(path("M4 -5 L-4 -14 L-8 -4 Z M4 5 L-4 14 L-8 4 Z"), colour.light(0.5).fade(0.8));
            canvas.draw(
                path("M-20 0 Q-34 -12 -38 -8 Q-34 -2 -37 9 Q-32 11 -20 0 Q-6 -10 12 -7 Q26 -4 27 0 Q26 4 12 7 Q-6 "
                     "10 -20 0 Z"),
                {colour.light(0.3), colour}, 1);
            canvas.fill(path("M-2 -7 Q8 -2 2 7 Q-8 8 -8 -5 Z M16 -5 Q22 0 16 5 Q12 0 16 -5 Z"), snow.fade(0.9));
        },
        degrees);
}

/// It has seen the fish.
static void drawCat(Canvas& canvas, Point foot) {
    // Drawn upwards from the foot at y 0 to the ears at -60. The tail comes before the body and
    // the body before the head, each covering where the last one joins.
    canvas.at(foot, 1, [&] {
        canvas.fill(oval({2, 0}, 26, 5), ink.fade(0.25));
        canvas.line(path("M18 -4 Q40 -2 36 -18 Q34 -26 28 -22"), amber, 7);
        canvas.draw(path("M-14 0 C-16 -18 -12 -34 2 -38 C18 -34 24 -14 20 0 Z"), {snow, paperShade}, 1.4);
        canvas.fill(path("M4 -37 C18 -33 24 -14 20 0 H10 C14 -14 12 -28 4 -37 Z"), amber.light(0.15));
        canvas.draw(path("M-22 -40 L-20 -60 L-9 -52 H1 L12 -60 L14 -40 Q12 -26 -4 -26 Q-20 -26 -22 -40 Z"),
                    {snow, paperShade}, 1.4);
        canvas.fill(path("M12 -59 L14 -40 Q13 -34 8 -31 Q2 -42 2 -52 Z"), amber.light(0.15));
        for (const double x : {-14., 1.}) canvas.fill(oval({x, -41}, 2, 2.8), ink);
        canvas.line(path("M-9 -35 L-6.5 -33 L-4 -35 M-16 -34 L-28 -32 M3 -34 L15 -32"), ink.fade(0.7), 1.2);
        canvas.line(path("M-6 0 V-10 M3 0 V-10"), ink.fade(0.4), 1.2);
    });
}

// Takes its chance by reference and draws from it, so every bush moves on the sequence for those
// after it.
static void drawFlowerBush(Canvas& canvas, Point foot, double size, Colour blossom, Chance& chance) {
    canvas.fill(oval({foot.x, foot.y}, size * 1.5, size * 0.25), ink.fade(0.22));
    // The outline is written for a size of 1, with its foot at 0, and then scaled and moved.
    canvas.draw(path("M-1.5 0 Q-1.7 -0.8 -1 -0.9 Q-0.6 -1.5 0.1 -1.3 Q0.8 -1.5 1 -0.8 Q1.7 -0.7 1.5 0 Z")
                    .scaled(size, size)
                    .moved(foot.x, foot.y),
                {leaf.light(0.1), leafDeep}, 1.5);
    for (int i = 0; i < 9; ++i) {
        // Five blossoms below and four above, in columns 0.52 of the size apart. At size 30 that
        // is 15.6, with rows 10.5 and 27 over the foot. The shift of up to 4 does not grow with
        // the bush.
        const Point at{foot.x + (i % 5 - 2) * size * 0.52 + chance.real(-4, 4),
                       foot.y - size * (i < 5 ? 0.35 : 0.9) + chance.real(-4, 4)};
        canvas.draw(petals(at, 7, size * 0.1, size * 0.3, i * 20), {blossom.light(0.5), blossom}, 0.9);
        canvas.fill(circle(at, size * 0.07), gold);
    }
}

/// The near end of the inner court, under the bars of the main screen: a pond, its fish, and who watches them.
void koiGarden(Canvas& canvas, const Values&) {
    const Colour lawn = rgb(0xa7c98c).dark(0.2);
    canvas.fill(rect(canvas.all()), {lawn, lawn.dark(0.1)});
    canvas.grain(rect(canvas.all()), Material::paper, 0.07);
    // One sequence serves the grass and then the four bushes. Another number of tufts, or another
    // order of bushes, changes where the blossoms sit.
    Chance chance(6);
    for (int i = 0; i < 90; ++i)
        canvas.line(
            path("M-5 0 Q-6 -6 -9 -9 M0 0 V-11 M5 0 Q6 -6 9 -8").moved(chance.real(0, 750), chance.real(16, 280)),
            lawn.dark(0.25).fade(0.7), 1.7);
    const Shape water = path("M-40 80 C-20 26 90 20 170 30 C260 12 400 10 452 60 C500 116 700 106 790 150 V330 H-40 Z");
    canvas.line(water, stoneDeep, 20);
    canvas.line(water, stone.light(0.5), 15);
    canvas.within(water, [&] { drawWater(canvas, {-40, 10, 840, 310}, 5); });
    canvas.innerShadow(water, 12);
    for (const Point at : {Point{62, 84}, {98, 62}, {130, 90}, {366, 46}, {330, 62}, {30, 118}, {604, 150}}) {
        canvas.draw(oval(at, 25, 10), {leaf.light(0.4), leaf}, 1.2);
        if (at.y < 88) canvas.draw(petals({at.x + 5, at.y - 11}, 7, 5, 14), {snow, rose}, 1);
    }
    drawKoi(canvas, {206, 62}, 8, amber);
    drawKoi(canvas, {268, 92}, 196, lacquer.light(0.25));
    drawKoi(canvas, {404, 84}, -22, amber.light(0.2));
    drawRock(canvas, {30, 54}, 76, 2);
    drawRock(canvas, {262, 32}, 50, 5);
    drawCat(canvas, {466, 62});
    drawFlowerBush(canvas, {150, 32}, 19, rose, chance);
    drawFlowerBush(canvas, {548, 90}, 28, rgb(0xe07a92), chance);
    drawFlowerBush(canvas, {646, 100}, 30, rgb(0xf2c6d0), chance);
    drawFlowerBush(canvas, {738, 116}, 34, plum.light(0.3), chance);
}

/// The first thing that a player sees: the palace at sunrise.
void titleScene(Canvas& canvas, const Values&) {
    const double width = canvas.width(), height = canvas.height();
    drawSky(canvas, {0, 0, width, height}, rgb(0xe9a578), rgb(0xfbeccb));
    canvas.fill(rect({0, 0, width, 420}), {rgb(0x8c4f5c, 0.75), rgb(0xe9a578, 0)});
    canvas.glow({width * 0.5, 470}, 330, rgb(0xfff2c8, 0.95));
    canvas.fill(circle({width * 0.5, 470}, 92), {rgb(0xfff6da), rgb(0xffdf9c)});
    drawMountains(canvas, {0, 420, width, 300}, rgb(0x9fa9b4), 5);
    drawMountains(canvas, {0, 520, width, 260}, rgb(0x6d9a97), 9);
    for (const auto& [x, y, size] :
         {std::tuple{150.0, 300.0, 260.0}, {620.0, 370.0, 230.0}, {70.0, 560.0, 200.0}, {690.0, 600.0, 240.0}})
        drawCloud(canvas, {x, y}, size, rgb(0xfff4df, 0.85));
    drawCrane(canvas, {220, 410}, 84);
    drawCrane(canvas, {300, 350}, 56);
    // The number of floors also tells the middle hall from the wings: three floors make it 380
    // wide, 387.6 once scaled, against 161.2 for each wing.
    for (const auto& [x, scale, floors] : {std::tuple{110.0, 0.62, 2}, {640.0, 0.62, 2}, {375.0, 1.02, 3}})
        canvas.at({x, 868}, scale, [&] {
            drawHouse(canvas, {.width = floors == 3 ? 380.0 : 260.0,
                               .floors = floors,
                               .wall = 66,
                               .bays = 7,
                               .roof = rgb(0xc98a2e),
                               .sign = ""});
        });
    // The mist lies over the feet of the halls at 868, and the ground from 880 on then cuts off
    // its lower part.
    drawMist(canvas, {0, 800, width, 130}, rgb(0xfdeccd, 0.9));
    canvas.fill(rect({0, 880, width, height - 880}), {rgb(0xe6cfa6), rgb(0xa98058)});
    const Shape road = polygon({{315, 882}, {435, 882}, {760, height}, {-10, height}});
    canvas.draw(road, {rgb(0xf6e6c8), rgb(0xc9a67c)}, 2);
    canvas.within(road, [&] {
        // The gaps between the cross joints widen towards the viewer because i is squared: the
        // first lie at 884.1 and 890.4, the last at 1354.5. They run across the whole picture, and
        // the clip keeps them on the road.
        for (int i = 1; i < 16; ++i)
            canvas.line(Shape().move({0, 882 + i * i * 2.1}).line({width, 882 + i * i * 2.1}), rgb(0x8a6444, 0.4),
                        1 + i * 0.12);
        // Nine joints fan out from 13 apart at the far end to 86 at the near one. They are centred
        // on 375, as the road is, and not on the width of the canvas.
        for (int i = -4; i <= 4; ++i)
            canvas.line(Shape().move({375 + i * 13.0, 882}).line({375 + i * 86.0, height}), rgb(0x8a6444, 0.3), 1.6);
    });
    drawPine(canvas, {70, 1120}, 420, 2);
    drawPine(canvas, {700, 1150}, 460, 8);
    drawRock(canvas, {120, 1140}, 190, 1);
    drawRock(canvas, {668, 1170}, 210, 4);
    drawBlossomTree(canvas, {20, 1260}, 330, rgb(0xe9909a), 3);
    // Comes last, so that it darkens the trees, rocks and road alike towards the lower edge.
    canvas.fill(rect({0, height - 330, width, 330}), {rgb(0x3a1f16, 0), rgb(0x3a1f16, 0.72)});
}

}  // namespace art
