// The prison: a cell with everything that a night needs, and what stands before it.
#include "creature.h"
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

// The hatch in the door and the mouse hole share this near-black, so both read as openings into
// the same darkness.
static constexpr Colour depthOfNight = rgb(0x16100f);

// Lays blocks in rows from the top down. The dark fill comes first and stays visible as mortar
// between them. Rows are not cut at the foot: with a foot of 800 the eleventh row starts at 740
// and its blocks end at 812, so the floor must be painted afterwards to cover what hangs over.
static void masonry(Canvas& canvas, double foot) {
    const Colour block = rgb(0x7d7470);
    Chance chance(11);
    canvas.fill(rect({0, 0, canvas.width(), foot}), block.dark(0.7));
    // Odd rows begin 60 left of the edge, so neighbouring rows don't start from a common joint.
    // The inner loop advances by the length that its body has just drawn by chance, and so the
    // last block of a row may run off the canvas.
    for (int row = 0; row * 74 < foot; ++row)
        for (double x = row % 2 * -60, length = 0; x < canvas.width(); x += length) {
            length = chance.real(104, 168);
            // Two units stay free on each side, which leaves joints 4 wide.
            const Box one{x + 2, row * 74. + 2, length - 4, 70};
            const Colour own = block.dark(chance.real(0, 0.28));
            canvas.fill(rect(one, 8), {own.light(0.1), own.dark(0.25)});
            canvas.line(Shape().move({one.x + 8, one.y + 3}).line({one.x + length - 14, one.y + 3}), snow.fade(0.14),
                        2.4);
        }
    canvas.grain(rect({0, 0, canvas.width(), foot}), Material::paper, 0.12);
    canvas.fill(rect({0, foot - 300, canvas.width(), 300}), {rgb(0x140c10, 0), rgb(0x140c10, 0.45)});
}

static void flagstones(Canvas& canvas, double top) {
    const double width = canvas.width(), height = canvas.height();
    const Colour slab = rgb(0x756658);
    canvas.fill(rect({0, top, width, height - top}), {slab.dark(0.35), slab.dark(0.1)});
    // The gaps grow by 22 percent towards the viewer: from a top of 800 the lines lie at 800, 830,
    // 866.6 and about 911.
    for (double y = top, depth = 30; y < height; y += depth, depth *= 1.22)
        canvas.line(Shape().move({0, y}).line({width, y}), slab.dark(0.75), 3);
    // Thirteen lines fan out from the middle, 84 apart at the wall and 190 apart at the lower
    // edge, which gives the floor its depth.
    for (int i = -6; i <= 6; ++i)
        canvas.line(Shape().move({width / 2 + i * 84., top}).line({width / 2 + i * 190., height}),
                    slab.dark(0.7).fade(0.7), 3);
    Chance chance(2);
    for (int i = 0; i < 260; ++i) {
        const Point at{chance.real(0, width), top + 30 + (height - top) * chance.real(0, 0.6)};
        canvas.line(Shape().move(at).line({at.x + chance.real(-26, 26), at.y + chance.real(-7, 7)}),
                    gold.dark(chance.real(0, 0.5)), 2.4);
    }
}

/// It is high, and lets in as much of the moon as the rules allow.
static void barredWindow(Canvas& canvas, Box box) {
    // The frame is a full slab, 14 wider on each side; the sky painted next covers its middle.
    canvas.draw(rect({box.x - 14, box.y - 14, box.width + 28, box.height + 28}, 6), {stone, stoneDeep}, 2.4);
    // The clip keeps the moonlight off the frame. For the box at y 330 the moon stands at 370 and
    // its glow of 60 would reach up to 310.
    canvas.within(rect(box), [&] {
        canvas.fill(rect(box), {rgb(0x1d2b58), rgb(0x6a78b0)});
        canvas.glow({box.x + box.width * 0.6, box.y + 40}, 60, rgb(0xfff2c8, 0.8));
        canvas.fill(circle({box.x + box.width * 0.6, box.y + 40}, 20), rgb(0xfff6da));
    });
    canvas.innerShadow(rect(box), 10);
    // Four bars stand at the fifths of the width. They are 10 wide, hence the 5 to the left, and
    // overlap the opening by 4 above and below.
    for (int i = 1; i < 5; ++i)
        canvas.draw(rect({box.x + box.width * i / 5 - 5, box.y - 4, 10, box.height + 8}),
                    {rgb(0x6a6460), rgb(0x2c2826), Fill::across}, 1.6);
}

// The foot is the floor line under the legs. Parts are painted from back to front: legs, board,
// straw, blanket, patches. Starting at -20 lets the bunk run off the left edge of the canvas.
static void bunk(Canvas& canvas, double foot) {
    canvas.shadow(rect({-20, foot - 14, 250, 18}, 8), 12);
    for (const double x : {6., 190.}) canvas.draw(rect({x, foot - 70, 18, 72}), {wood, woodDeep});
    canvas.draw(rect({-20, foot - 84, 246, 24}, 4), {wood.light(0.25), wood.dark(0.2)}, 2.4);
    canvas.draw(path("M-20 0 V-34 Q60 -52 130 -36 Q190 -40 216 0 Z").moved(0, foot - 82),
                {goldLight.dark(0.2), goldDeep}, 2);
    // Loose stalks, 8.4 apart, cycle through four heights (0, 9, 18 and 27 up), so they look
    // strewn without needing a Chance.
    for (int i = 0; i < 26; ++i)
        canvas.line(path("M0 0 Q6 -12 16 -16").moved(i * 8.4, foot - 84 - i % 4 * 9), goldDeep.dark(0.4).fade(0.7), 2);
    canvas.draw(path("M-20 -10 Q50 -40 104 -16 L96 22 Q40 30 -20 24 Z").moved(0, foot - 84),
                {indigo.light(0.1), indigoDeep}, 2.2);
    canvas.draw(path("M10 6 H34 V26 H10 Z M56 2 H78 V20 H56 Z").moved(0, foot - 92), {rose.dark(0.2), plum},
                1.6);  // patches
}

// The box is the door leaf itself. The stone frame reaches out 22 at the sides and 26 above but
// ends level with the leaf below, so the box's lower edge has to lie on the floor line.
static void ironDoor(Canvas& canvas, Box box) {
    canvas.draw(rect({box.x - 22, box.y - 26, box.width + 44, box.height + 26}, 8), {stone.light(0.1), stoneDeep}, 3);
    canvas.draw(rect(box, 4), {wood, woodDeep}, 3);
    canvas.grain(rect(box, 4), Material::wood, 0.6, true);
    for (int i = 1; i < 5; ++i)
        canvas.line(
            Shape().move({box.x + box.width * i / 5, box.y}).line({box.x + box.width * i / 5, box.y + box.height}),
            woodDeep.dark(0.5), 3);
    for (const double part : {0.3, 0.84}) {
        const Box band{box.x, box.y + box.height * part, box.width, 24};
        canvas.draw(rect(band), {rgb(0x77706c), rgb(0x35302e)});
        // Rivets are spread evenly between points 18 in from both ends: a band 160 wide at x 560
        // gets them at 578, 609, 640, 671 and 702.
        for (int i = 0; i < 5; ++i)
            canvas.draw(circle({band.x + 18 + i * (band.width - 36) / 4, band.y + 12}, 5), stone, 1.2);
    }
    // The hatch is 44 high from 34 below the top, so its bars must run from 34 to 78; change them
    // together.
    canvas.draw(rect({box.middle().x - 36, box.y + 34, 72, 44}, 4), depthOfNight, 2.4);
    for (const double x : {-18., 0., 18.})
        canvas.line(Shape().move({box.middle().x + x, box.y + 34}).line({box.middle().x + x, box.y + 78}), stone, 6);
    canvas.draw(rect({box.x + 14, box.y + box.height * 0.56, 40, 36}, 6), {goldLight, goldDeep}, 2.2);
    // The shackle is centred on the lock plate, 14 + 20 = 34 from the door's edge, and its ends
    // meet the plate's upper edge.
    canvas.line(path("M-12 0 V-12 Q0 -28 12 -12 V0").moved(box.x + 34, box.y + box.height * 0.56), stone, 6);
    canvas.fill(circle({box.x + 34, box.y + box.height * 0.56 + 15}, 5), woodDeep);
}

/// Someone has counted the days, and someone else lives here, too.
static void tallyAndMouse(Canvas& canvas, double floor) {
    // A 正 has five strokes and stands for five days, the 丅 for two more: 4 * 5 + 2 = 22. Three
    // signs fit in a row, so the fourth and fifth go 40 lower.
    for (int i = 0; i < 5; ++i)
        canvas.write(i < 4 ? "正" : "丅", {250 + i % 3 * 34., 470 + i / 3 * 40.},
                     {.size = 32, .colour = snow.fade(0.45), .bold = false});
    canvas.fill(path("M-30 0 V-24 Q0 -52 30 -24 V0 Z").moved(520, floor), depthOfNight);
    const Colour grey = rgb(0x9a8e88);
    // The tail comes before the body, which then hides its root.
    canvas.line(path("M476 0 Q448 10 436 -4").moved(0, floor + 26), rose.dark(0.1), 3);
    drawLimb(canvas, {{478, floor + 18, 11}, {496, floor + 16, 12}, {514, floor + 18, 5}}, grey);
    canvas.draw(circle({501, floor + 5}, 7), {rose, grey}, 1.4);
    canvas.fill(circle({510, floor + 14}, 2), ink);
}

// Paints from the back wall to the front, and the order matters: the floor trims the masonry, and
// the door and furniture cover the moonbeam. The floor line of 800 is also the lower edge of the
// door, 430 + 370.
void prisonCell(Canvas& canvas, const Values&) {
    constexpr double floor = 800;
    masonry(canvas, floor);
    flagstones(canvas, floor);
    barredWindow(canvas, {56, 330, 130, 150});
    // The beam starts at the window's lower left corner (56, 480) and upper right corner (186,
    // 330), so it must move with the window's box.
    canvas.fill(path("M56 480 L186 330 L690 1000 L330 1060 Z"), {rgb(0xdfe6ff, 0.16), rgb(0xdfe6ff, 0.02)});
    ironDoor(canvas, {560, 430, 160, 370});
    canvas.line(path("M478 384 V400 M470 400 Q478 392 486 400 Q486 414 478 414 Q470 414 470 400"), rgb(0x2c2826), 6);
    canvas.draw(rect({462, 338, 32, 52}, 5), {rgb(0x77706c), rgb(0x35302e)}, 2.4);
    for (const double y : {348., 380.}) canvas.draw(circle({478, y}, 4.5), stone, 1.2);
    tallyAndMouse(canvas, floor);
    bunk(canvas, 880);
    canvas.glow({478, 472}, 170, rgb(0xffb050, 0.5));
    // The cords meet 76 above the lamp's origin, at 490 - 76 = 414, which is the lowest point of
    // the hook.
    canvas.line(path("M0 -76 L-30 0 M0 -76 L30 0").moved(478, 490), rgb(0x2c2826), 3);  // it hangs from the hook
    canvas.draw(path("M-34 0 H34 L22 18 H-22 Z").moved(478, 490), {goldDeep, woodDeep});
    canvas.fill(path("M0 0 Q-14 -10 -4 -24 Q0 -16 4 -36 Q16 -10 0 0 Z").moved(478, 490), {snow, amber});
    canvas.draw(path("M-30 0 Q-44 -36 -22 -60 H22 Q44 -36 30 0 Z").moved(690, 880), {rgb(0x8a5a3c), rgb(0x3c2218)},
                2.4);  // the water jar
    canvas.draw(oval({690, 820}, 24, 8), {sky, indigoDeep}, 2);
    canvas.draw(path("M-26 -14 H26 Q20 8 0 8 Q-20 8 -26 -14 Z").moved(620, 890), {snow, sky}, 2);
    canvas.draw(path("M-22 -14 Q0 -34 22 -14 Z").moved(620, 890), snow, 1.6);
    // This comes last and has no offset, so the darkness creeps in evenly from the four edges over
    // everything painted before.
    canvas.innerShadow(rect(canvas.all()), 90, {0, 0}, rgb(0x0c0608, 0.7));
}

void cellFence(Canvas& canvas, const Values&) {
    const auto beam = [&](Box box, bool upright) {
        const Shape shape = rect(box, 6);
        canvas.draw(shape, {wood.light(0.2), wood, upright ? Fill::across : Fill::down});
        canvas.grain(shape, Material::wood, 0.5, upright);
    };
    // A post is set only if its full width of 28 fits. Nothing is painted between the posts, so
    // the canvas behind them stays as it was.
    for (double x = 24; x + 28 < canvas.width(); x += 68) beam({x, 4, 28, canvas.height() - 8}, true);
    for (const double y : {26.0, canvas.height() - 52}) {
        beam({4, y, canvas.width() - 8, 28}, false);
        // Nails sit where rails cross posts: 38 is the first post's 24 plus half its width, and
        // the step of 68 must match that of the posts.
        for (double x = 38; x < canvas.width(); x += 68) canvas.draw(circle({x, y + 14}, 4), goldDeep, 1);
    }
}

/// A figure that sees stars; or a "monster", or a "mummy".
void dazed(Canvas& canvas, const Values& values) {
    // With both names given, "monster" wins. The ring and stars follow afterwards and so lie over
    // the head.
    if (values.has("monster")) monster(canvas, values);
    else if (values.has("mummy")) mummy(canvas, values);
    else figure(canvas, values);
    const Point crown{canvas.width() / 2, 78};
    canvas.line(oval(crown, 96, 24), goldLight, 3);
    for (const Point at : {Point{-94, -4}, {-44, 22}, {40, 22}, {94, -2}, {58, -20}})
        canvas.draw(path("M0 -16 L5 -5 L16 -4 L8 4 L10 15 L0 9 L-10 15 L-8 4 L-16 -4 L-5 -5 Z")
                        .moved(crown.x + at.x, crown.y + at.y),
                    gold, 1.5);
}

/// It fills the upper half, so that it swings about the end of its handle.
void duster(Canvas& canvas, const Values&) {
    const double middle = canvas.width() / 2;
    canvas.draw(rect({middle - 5, 60, 10, canvas.height() / 2 - 60}, 5), gold);
    Chance chance(7);
    const Colour colours[] = {amber, lacquer, amberDeep, goldDeep};
    const Shape feather = path("M0 0 Q-13 -26 0 -54 Q13 -26 0 0 Z");
    // The feathers' roots move down from 58 to about 188, so lower feathers overlap the higher
    // ones. Each turns about its root, which is the origin of its path, by up to 55 degrees to
    // either side.
    for (int i = 0; i < 60; ++i)
        canvas.at(
            {middle, 58 + i * 2.2}, 1, [&] { canvas.draw(feather, chance.of(colours), 0.8); }, chance.real(-55, 55));
}

}  // namespace art
