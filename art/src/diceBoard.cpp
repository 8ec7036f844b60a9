// The estate around which the dice board leads, and the pony that walks it.
#include "building.h"
#include "crags.h"
#include "creature.h"
#include "nature.h"
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

// The foot is the middle of the lower edge of the figure's box, which is two thirds as wide as it
// is high: with foot {34, 872} and height 110 it reaches from x -2.7 to 70.7 and from y 762 to
// 872. The shadow goes first, so that the figure stands on it. An absent woman is passed on as an
// empty text, not left out.
static void visitor(Canvas& canvas, Point foot, double height, const char* number, const char* trade,
                    bool woman = false) {
    canvas.fill(oval({foot.x, foot.y - 2}, height * 0.2, height * 0.05), rgb(0x1c1a08, 0.35));
    paintPart(canvas, figure, {foot.x - height / 3, foot.y - height, height / 1.5, height}, 0.5,
              {{"no", number}, {"as", trade}, {"woman", woman ? "1" : ""}, {"standing", "1"}});
}

static void lawn(Canvas& canvas) {
    canvas.fill(rect(canvas.all()), {rgb(0xc4d898), rgb(0x8fb36a)});
    canvas.grain(rect(canvas.all()), Material::paper, 0.09);
    Chance chance(3);
    for (int i = 0; i < 900; ++i) {
        // Braces are evaluated from left to right, so x is drawn before y; as two arguments in
        // round brackets the order would be open.
        const Point at{chance.real(0, canvas.width()), chance.real(90, canvas.height())};
        // Multiples of 7 become flowers, 129 of the 900, and the rest tufts of grass. Multiples of
        // 7 alternate between even and odd, so the flowers alternate too: 0 is rose, 7 is snow.
        if (i % 7 == 0) canvas.fill(petals(at, 5, 1.4, 4.6), i % 2 ? snow : rose);
        else
            canvas.line(path("M-5 0 L-8 -8 M0 0 V-10 M5 0 L8 -7").moved(at.x, at.y),
                        leafDeep.fade(chance.real(0.15, 0.4)), 1.6);
    }
}

// The rectangle is the middle line of the road, and ever narrower strokes over it leave a shadow,
// a kerb and the bed. The bed is 60 wide, 30 to either side of that line, and the slabs below must
// fit into it.
static void pavedRoad(Canvas& canvas) {
    const Shape road = rect({100, 164, 1300, 480}, 70);
    canvas.line(road.moved(0, 5), rgb(0x2c3a18, 0.35), 82);
    canvas.line(road, stoneDeep, 78);
    canvas.line(road, stone.light(0.5), 72);
    canvas.line(road, paperShade, 60);
    Chance chance(8);
    // The clip is the middle line widened by 29, one less than the bed, so the slabs are cut to
    // the round outer corners and a thin seam of the bed remains.
    canvas.within(rect({71, 135, 1358, 538}, 98), [&] {
        for (const double y : {164., 644.})
            for (int i = 0; i < 153; ++i) {
                // Three rows of 51 slabs: i / 3 is the column, as a whole number, and i % 3 the
                // row, which also shifts it by 9. Slab 4 is column 1, row 1, at x 66 + 27 + 9 =
                // 102. With i / 3. the slabs would no longer stand in columns.
                const double x = 66 + i / 3 * 27. + i % 3 * 9;
                canvas.draw(rect({x, y - 27 + i % 3 * 18., 25, 16}, 5), paper.mix(parchment, chance.real(0, 0.8)), 0.7);
            }
    });
    // The upright sides need no clip, for they end before the corners: the last slab reaches 594 +
    // 23 = 617, just where the lower road's slabs begin, at 644 - 27.
    for (const double x : {100., 1400.})
        for (int i = 0; i < 45; ++i)
            canvas.draw(rect({x - 27 + i % 3 * 18., 200 + i / 3 * 27. + i % 3 * 8, 16, 23}, 5),
                        paper.mix(parchment, chance.real(0, 0.8)), 0.7);
}

/// Two bridges lead over it to the tower on its island.
static void lake(Canvas& canvas) {
    const Shape shore = ribbon({{400, 420},
                                {470, 300},
                                {620, 270},
                                {760, 290},
                                {930, 262},
                                {1080, 320},
                                {1110, 440},
                                {1010, 540},
                                {820, 560},
                                {640, 548},
                                {470, 530}},
                               true);
    // Both strokes straddle the shore, and the water then covers their inner halves. What remains
    // is a green rim 11 wide with a stone edge of 6.5 in it; so the water has to come after them.
    canvas.line(shore, leafDeep.light(0.2), 22);
    canvas.line(shore, stone.light(0.5), 13);
    canvas.within(shore, [&] { drawWater(canvas, {380, 250, 760, 330}, 3); });
    canvas.innerShadow(shore, 16);
    // The first element names its type because the type of the list is deduced from it; the bare
    // braces after it are converted to Point.
    for (const Point at : {Point{500, 500}, {560, 520}, {532, 480}, {980, 320}, {930, 300}, {1010, 350}, {900, 530}}) {
        canvas.draw(oval(at, 22, 9), {leaf.light(0.4), leaf}, 1);
        canvas.draw(petals({at.x + 5, at.y - 8}, 6, 4, 11), {snow, rose}, 0.8);
    }
    // The island comes before what stands on it. The two bridges are placed evenly about its
    // middle, 216 to either side of x 756.
    canvas.draw(oval({756, 440}, 128, 52), {rgb(0xb4cc84), leafDeep.light(0.3)}, 2);
    drawRock(canvas, {660, 464}, 56, 3);
    drawRock(canvas, {850, 470}, 64, 5);
    drawBridge(canvas, {540, 424}, 270);
    drawBridge(canvas, {972, 424}, 270);
    canvas.at({756, 446}, 0.92, [&] { drawPagoda(canvas, 104, 3, jade); });
    drawBlossomTree(canvas, {838, 450}, 104, rose, 4);
    // The hull is painted twice, with the passenger in between. The second, 2 lower, covers his
    // feet and his shadow, so he stands in the boat and not on it. Move both hulls and the visitor
    // together.
    canvas.draw(path("M-52 0 H52 L36 18 H-36 Z").moved(690, 522), {wood.light(0.2), woodDeep});
    visitor(canvas, {676, 526}, 66, "12", "scholar");
    canvas.draw(path("M-52 0 H52 L36 18 H-36 Z").moved(690, 524), {wood.light(0.2), woodDeep});
    canvas.line(path("M706 526 L742 470"), woodDeep, 3);
}

/// Its middle and its right end are a lawn: there the buttons of the game lie over it.
static void nearBank(Canvas& canvas) {
    // The decimal points matter: x goes into the braces of a Point, where an int variable would be
    // a forbidden narrowing to double.
    for (const auto& [x, sign] : {std::pair{140., "茶"}, {1286., "酒"}})
        canvas.at({x, 850}, 0.9,
                  [&] { drawHouse(canvas, {.width = 220, .bays = 4, .roof = rgb(0x5d7480), .sign = sign}); });
    drawWillow(canvas, {286, 842}, 170, 4);
    drawBlossomTree(canvas, {1170, 800}, 130, rose, 6);
    visitor(canvas, {34, 872}, 110, "3", "lady", true);
    visitor(canvas, {74, 878}, 84, "5", "child");
    visitor(canvas, {244, 880}, 112, "18", "general");
    visitor(canvas, {1224, 874}, 112, "14", "scholar");
    visitor(canvas, {1326, 876}, 112, "9", "official");
}

// Paints from far to near, each layer over the one before: lawn, sky, crags, wall with trees,
// road, lake, the buildings inside the ring, and the near bank last. Visitors follow the building
// they stand before, or it would cover them.
void diceBoard(Canvas& canvas, const Values&) {
    lawn(canvas);
    canvas.fill(rect({0, 0, canvas.width(), 100}), {rgb(0xe9e3e1), rgb(0xd3e4d4)});
    // The product is taken before the remainder, so heights jump between 50 and 87 without order:
    // i = 3 gives 111 % 40 = 31, hence 81.
    for (int i = 0; i < 11; ++i) drawCrag(canvas, {i * 150. - 10, 96}, 190, 50 + i * 37 % 40, rgb(0x6aa89c), i + 2);
    drawWall(canvas, -10, canvas.width() + 10, 112, 36);
    for (int i = 0; i < 9; ++i) {
        if (i % 2) drawPine(canvas, {60 + i * 176., 118}, 96, i);
        else drawBlossomTree(canvas, {60 + i * 176., 118}, 92, rose, i);
    }
    pavedRoad(canvas);
    lake(canvas);
    drawWillow(canvas, {420, 330}, 170, 2);
    drawWillow(canvas, {1096, 350}, 160, 7);
    canvas.at({274, 420}, 1, [&] { drawPavilion(canvas, 130, 88, lacquer); });
    visitor(canvas, {256, 422}, 78, "11", "lady", true);
    visitor(canvas, {296, 422}, 78, "6", "scholar");
    drawBamboo(canvas, {196, 560}, 150, 3);
    drawBlossomTree(canvas, {330, 556}, 140, rose, 8);
    drawRock(canvas, {264, 566}, 84, 2);
    canvas.at({1230, 420}, 0.72, [&] { drawHouse(canvas, {.width = 190, .bays = 3, .sign = "书"}); });
    drawPine(canvas, {1300, 560}, 150, 5);
    drawRock(canvas, {1220, 566}, 90, 6);
    visitor(canvas, {1168, 500}, 82, "8", "child", true);
    nearBank(canvas);
}

/// It looks to where the road leads, with its rider.
void pony(Canvas& canvas, const Values&) {
    // The order is that of depth: tail and far legs, rider, neck and body, near legs and head,
    // harness.
    const Colour hide = rgb(0xa8683c), hair = rgb(0x3c2018);
    canvas.fill(oval({64, 121}, 48, 7), rgb(0x1c0a08, 0.4));
    drawLimb(canvas, {{24, 72, 5}, {10, 82, 6}, {8, 104, 1}}, hair, Hide::fur);
    // The far legs stand closer together than the near ones, at 38 and 82 against 30 and 90, and
    // are darker, so that they show as the other side. The bend moves the knee alone; hip and foot
    // stay near x.
    for (const auto& [x, bend] : {std::pair{38., -4.}, {82., 4.}})
        drawLimb(canvas, {{x, 84, 7}, {x + bend, 100, 3.6}, {x - 1, 117, 3}}, hide.dark(0.35));
    // The rider is cut off at y 76, since his standing legs would show below the belly. The body,
    // whose back rises to about 66, is painted over the cut, and a single bent leg is added over
    // the saddlecloth.
    canvas.within(rect({0, 0, 130, 76}), [&] {
        paintPart(canvas, figure, {30, 2, 60, 112}, 0.5, {{"no", "5"}, {"as", "scholar"}, {"standing", "1"}});
    });
    drawLimb(canvas, {{84, 78, 14}, {100, 56, 11}, {106, 40, 9}}, hide);
    drawLimb(canvas, {{34, 80, 16}, {58, 82, 16}, {84, 80, 16}}, hide);
    for (const auto& [x, bend] : {std::pair{30., -4.}, {90., 6.}}) {
        drawLimb(canvas, {{x, 84, 11}, {x + bend, 101, 4.2}, {x, 117, 3.4}}, hide);
        drawLimb(canvas, {{x, 119, 4}, {x + 3, 120, 4}}, hair);
    }
    drawLimb(canvas, {{103, 38, 10}, {113, 46, 7.5}, {119, 54, 6}}, hide);
    drawLimb(canvas, {{101, 32, 3.6}, {102, 22, 1}}, hide);
    drawLimb(canvas, {{98, 28, 5}, {90, 44, 6}, {82, 62, 3}}, hair, Hide::fur);
    canvas.fill(circle({108, 40}, 2.2), rgb(0x140808));
    canvas.fill(circle({121, 54}, 1.3), rgb(0x140808));
    canvas.draw(path("M38 66 Q58 74 78 66 L76 90 Q58 96 40 90 Z"), {lacquer.light(0.1), lacquerDeep}, 1.2);
    canvas.line(path("M42 86 Q58 92 74 86"), gold, 2);
    drawLimb(canvas, {{60, 70, 6}, {66, 84, 5}, {66, 96, 4}}, indigo);
    // The rein goes from the muzzle to the rider, so it has to come after neck, mane and rider.
    canvas.line(path("M118 52 Q100 70 72 60"), rgb(0x5a1c14), 1.8);
}

}  // namespace art
