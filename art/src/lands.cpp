// The lands of the campaign, as stages for those who stand in the way.
#include "building.h"
#include "nature.h"
#include "painters.h"
#include "symbol.h"

namespace art {

using namespace palette;

namespace {

constexpr Colour coat = rgb(0x8d8078);

// A leg's top, at y = 112, lies within the belly, and its hoof ends at 112 + 62 = 174. drawDonkey
// paints the far pair before the body, which hides their tops, and the near pair after it.
void drawLeg(Canvas& canvas, double x, bool isFar) {
    canvas.at({x, 112}, 1, [&] {
        const Colour fur = isFar ? coat.dark(0.35) : coat.dark(0.1);
        canvas.draw(path("M0 0 H18 L15 40 L15 56 H5 L5 40 Z"), {fur, fur.dark(0.2)}, 1.4);
        canvas.draw(path("M4 54 H16 L17 62 H2 Z"), woodDeep, 1);
    });
}

/// It looks to the left, and has never been in a hurry.
void drawDonkey(Canvas& canvas) {
    for (const double x : {64.0, 144.0}) drawLeg(canvas, x, true);
    canvas.draw(path("M172 78 C186 84 186 108 180 126 L174 124 C178 108 176 94 166 88 Z"), coat.dark(0.2), 1.2);
    canvas.draw(
        path("M46 36 C62 42 72 58 88 70 C112 76 142 66 164 76 C178 88 174 112 158 120 C130 126 96 126 72 120 C56 "
             "110 54 90 46 74 C38 84 24 96 14 94 C4 90 4 80 10 74 L30 42 Z"),
        {coat.light(0.15), coat.dark(0.12)}, 1.8);
    canvas.draw(path("M10 74 C2 82 4 92 14 94 C22 94 28 88 30 82 C24 76 16 72 10 74 Z"), coat.light(0.5), 1.2);
    for (const double tilt : {-30.0, 6.0})
        canvas.at(
            {42, 42}, 1, [&] { canvas.draw(path("M-6 0 C-12 -20 -6 -38 0 -46 C7 -36 9 -18 6 0 Z"), coat, 1.4); }, tilt);
    canvas.fill(circle({28, 58}, 3), ink);
    for (const double x : {78.0, 138.0}) drawLeg(canvas, x, false);
}

// The amber band runs 4 inside each edge, so a box must be more than 8 wide and high: one of 36 by
// 30 leaves 28 by 22.
void drawBox(Canvas& canvas, Box box) {
    canvas.draw(rect(box, 3), {wood.light(0.15), woodDeep}, 1.6);
    canvas.line(rect({box.x + 4, box.y + 4, box.width - 8, box.height - 8}), amber, 1.4);
    canvas.fill(circle(box.middle(), 3.4), gold);
}

/// He or she, as the player has chosen: the umbrella hangs so low that only a smile shows.
void drawRider(Canvas& canvas) {
    const Colour robe = jade.dark(0.1);
    // The stick comes first, so that the hand at (146, 38) can cover its foot and the umbrella its
    // upper end.
    canvas.line(path("M146 34 L142 0"), woodDeep, 4);
    canvas.draw(path("M88 116 C82 100 86 84 96 74 L126 72 C130 92 120 112 106 118 Z"), {robe, jadeDeep}, 1.8);
    canvas.draw(path("M92 114 L108 117 L106 128 Q92 130 80 126 Q82 118 92 114 Z"), {woodDeep.light(0.2), woodDeep},
                1.4);
    canvas.draw(path("M92 80 C88 50 96 34 112 31 C130 32 142 46 140 80 C124 88 106 88 92 80 Z"),
                {robe.light(0.08), jadeDeep}, 1.8);
    canvas.draw(path("M100 34 Q112 44 126 33 L118 54 Z"), {snow, paperShade}, 1.2);
    canvas.draw(path("M103 24 H121 V36 Q112 42 104 36 Z"), skin.dark(0.08), 1.2);
    canvas.draw(
        path("M90 2 C88 -16 100 -24 112 -24 C126 -24 134 -14 132 2 C132 20 122 30 110 30 C100 30 92 22 91 14 L86 11 Z"),
        {skin, skin.dark(0.06)}, 1.6);
    canvas.draw(path("M128 -2 Q137 -4 136 6 Q134 14 127 12 Z"), skin, 1.2);
    canvas.line(path("M95 18 Q101 23 108 18"), lacquerDeep, 1.8);
    canvas.fill(oval({117, 13}, 5, 3), rose.fade(0.5));
    // The path stays open between (118, 70) and (122, 46). Filling closes it, but the ink line
    // doesn't, so nothing cuts the arm off from the robe.
    const Shape sleeve = path("M122 46 C138 38 156 38 160 48 C158 62 138 74 118 70");
    canvas.fill(sleeve, {robe.light(0.1), jade.dark(0.3)});
    canvas.line(sleeve, ink, 1.8);
    canvas.draw(circle({146, 38}, 7.5), skin, 1.4);
    // Has to follow the head: its lower edge hangs at y = 8 in the middle and hides the face
    // above, while the mouth at y = 18 stays in sight.
    canvas.draw(path("M46 18 C58 -22 88 -42 120 -44 C152 -42 180 -22 192 18 C168 10 144 8 120 8 C94 8 70 10 46 18 Z"),
                {amber.light(0.25), amberDeep}, 2);
    for (const char* rib : {"M120 -44 L84 12", "M120 -44 L120 8", "M120 -44 L156 12"})
        canvas.line(path(rib), amberDeep, 1.4);
    canvas.fill(circle({120, -46}, 4), woodDeep);
}

}  // namespace

/// Hills, a road, and the trees of the "mood" close by. Beyond the road lies "water", or a "village".
void land(Canvas& canvas, const Values& values) {
    constexpr double horizon = 540, bank = 790;
    // The ground starts at the horizon, or at the bank if water fills the 250 between the two.
    const double width = canvas.width(), top = values.has("water") ? bank : horizon;
    const std::string mood = values.text("mood");
    paintPart(canvas, backdrop, {0, 0, width, horizon + 40}, 1, {{"mood", mood}, {"crane", "1"}});
    if (values.has("water")) {
        drawWater(canvas, {0, horizon, width, bank - horizon}, 3);
        // What stands lower is nearer, and so larger: y = 570 gives (570 - 420) / 2 = 75, and y =
        // 690 gives 135.
        for (const Point at : {Point{300, 570}, {520, 600}, {380, 690}}) drawSymbol(canvas, "船", at, (at.y - 420) / 2);
    }
    paintPart(canvas, ground, {0, top, width, canvas.height() - top}, 1,
              {{"mood", values.has("water") ? "manor" : mood}, {"streets", values.has("water") ? "1" : "2"}});
    // Veils the seam from 40 above the horizon to 40 below, so it must come after the ground and
    // the water, but before the houses and trees, which stand in front of it.
    drawMist(canvas, {0, horizon - 40, width, 80}, snow.fade(0.7));
    if (values.has("village"))
        for (const Point at : {Point{520, 640}, {270, 700}})
            canvas.at(at, at.y / 760, [&] { drawHouse(canvas, {.width = 200, .bays = 3, .pillar = wood}); });
    // The left grove takes this number as its seed and the right one the next, so that they
    // differ: "no" 3 gives 3 and 4.
    const int seed = values.whole("no");
    for (const double x : {-110.0, width - 230})
        paintPart(canvas, grove, {x, 470, 400, 460}, 1,
                  {{"mood", values.text("trees", mood)}, {"seed", std::to_string(seed + (x > 0))}});
}

/// The first picture of the game: a magistrate, a donkey and three boxes of books in the spring rain.
void arrival(Canvas& canvas, const Values&) {
    paintPart(canvas, land, canvas.all(), 1, {{"mood", "spring"}, {"village", "1"}, {"no", "3"}});
    // Dims the land only, since the travellers are painted afterwards and keep their full colours.
    canvas.fill(rect(canvas.all()), indigo.fade(0.16));
    canvas.at({250, 690}, 1.5, [&] {
        // Centred at y = 174, where the hooves end. The boxes go over the donkey's back, and the
        // rider over them all.
        canvas.fill(oval({110, 174}, 100, 10), ink.fade(0.25));
        drawDonkey(canvas);
        drawBox(canvas, {134, 40, 40, 32});
        drawBox(canvas, {98, 76, 36, 30});
        drawBox(canvas, {138, 76, 36, 30});
        drawRider(canvas);
    });
    // Begun with a fixed number, so that the rain falls alike whenever the picture is painted.
    Chance chance(2);
    for (int i = 0; i < 220; ++i) {
        // The braces fix the order of the two draws, x before y; as arguments in parentheses they
        // could be swapped by another compiler.
        const Point drop{chance.real(0, canvas.width()), chance.real(0, canvas.height())};
        canvas.line(Shape().move(drop).line({drop.x - 9, drop.y + 30}), snow.fade(0.55), 1.4);
    }
}

}  // namespace art
