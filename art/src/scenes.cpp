// Skies and grounds: what lies behind and below the buildings.
#include <cmath>
#include "building.h"
#include "nature.h"
#include "painters.h"

namespace art {

using namespace palette;

namespace {

// Paints outdoor scenery in separate layers, from the sky down to the trees in front. Most layers
// look up a mood by name, which sets colours, the kind of tree and switches for night, snow, water
// and feasts, so layers given the same mood fit together. Inside a layer things are painted from
// far to near. Chance starts from fixed or derived numbers, so the same values place things alike
// each time. The shore, the garden and the single cloud do without a mood.
enum class Tree { pine, blossom, willow, bamboo, maple };

// The table below fills this by position, so the order of the fields must not change alone.
// Switches left out at the end stay false.
struct Mood {
    Colour skyTop, skyBottom, hills, grass, path;
    Tree tree;
    bool night = false, snow = false, water = false, festive = false;
};

// The switches follow the tree as night, snow, water, festive: lake ends in false, false, true and
// has water only, newyear in true, false, false, true and is both night and feast.
const std::map<std::string, Mood> moods = {
    {"town", {rgb(0x8cc3d6), rgb(0xfbefd6), rgb(0x7fa9a4), rgb(0xb9c58a), rgb(0xe9d9b8), Tree::pine}},
    {"manor", {rgb(0x86bcd2), rgb(0xfdf0d4), rgb(0x86ada0), rgb(0xafc585), rgb(0xecdcbc), Tree::pine}},
    {"moon", {rgb(0x232f58), rgb(0x8c86b4), rgb(0x3f5580), rgb(0x4f7268), rgb(0xa39aa4), Tree::bamboo, true}},
    {"lake",
     {rgb(0x9fd0d8), rgb(0xf5f2df), rgb(0x78aca6), rgb(0xa7c98c), rgb(0xe6dcc2), Tree::willow, false, false, true}},
    {"snow", {rgb(0x9fb9d4), rgb(0xf1f3f6), rgb(0xa5bccd), rgb(0xeef3f7), rgb(0xd5dee8), Tree::pine, false, true}},
    {"newyear",
     {rgb(0x2a2350), rgb(0xb4586a), rgb(0x4b3f70), rgb(0x6a6a58), rgb(0xc09a80), Tree::blossom, true, false, false,
      true}},
    {"spring", {rgb(0xa6d3dc), rgb(0xfde9e4), rgb(0x93b7a8), rgb(0xb8d08a), rgb(0xf0e0c8), Tree::blossom}},
    {"autumn", {rgb(0xe2b88e), rgb(0xfbeccf), rgb(0xb59a80), rgb(0xd3b878), rgb(0xe9d6b4), Tree::maple}},
    {"isle",
     {rgb(0x7cc0cc), rgb(0xf0f6ea), rgb(0x6fa8b4), rgb(0x9cc79a), rgb(0xe8e2cc), Tree::pine, false, false, true}},
    {"dusk",
     {rgb(0xb8718a), rgb(0xfbdcb8), rgb(0x9a7c98), rgb(0xb0b888), rgb(0xe6cdb0), Tree::willow, false, false, true}},
};

// A missing or unknown mood becomes town, which must therefore stay in the table. The reference is
// good for the whole run, as the table is never changed.
const Mood& moodOf(const Values& values) {
    const auto found = moods.find(values.text("mood"));
    return found == moods.end() ? moods.at("town") : found->second;
}

void plant(Canvas& canvas, const Mood& mood, Point foot, double height, int seed) {
    canvas.fill(oval({foot.x, foot.y + 1}, height * 0.26, height * 0.05), rgb(0x1c1a08, 0.25));
    // A new kind of tree needs a case here, or only its shadow is painted. Maples are blossom
    // trees in two oranges, chosen by whether the seed is odd, and snow is passed on to pines
    // alone.
    switch (mood.tree) {
        case Tree::pine:
            drawPine(canvas, foot, height, seed, mood.snow);
            break;
        case Tree::blossom:
            drawBlossomTree(canvas, foot, height, mood.festive ? rgb(0xe0545c) : rgb(0xee9fb0), seed);
            break;
        case Tree::willow:
            drawWillow(canvas, foot, height, seed);
            break;
        case Tree::bamboo:
            drawBamboo(canvas, foot, height, seed);
            break;
        case Tree::maple:
            drawBlossomTree(canvas, foot, height, seed % 2 ? rgb(0xd9622e) : rgb(0xe0972f), seed);
    }
}

void flakes(Canvas& canvas, Box box, int count, Colour colour, double size) {
    // The count is also the seed, so equal counts in equal boxes give the same pattern. Serves for
    // stars as well as for snow.
    Chance chance(count);
    for (int i = 0; i < count; ++i)
        canvas.fill(circle({chance.real(box.x, box.x + box.width), chance.real(box.y, box.y + box.height)},
                           chance.real(size * 0.4, size)),
                    colour.fade(chance.real(0.4, 1)));
}

void firework(Canvas& canvas, Point middle, double size, Colour colour) {
    canvas.glow(middle, size, colour.fade(0.5));
    for (int i = 0; i < 18; ++i) {
        // Eighteen steps of 0.349 make 6.28, one full circle. The outer ends sink by 0.08 of the
        // size, as if the sparks were already falling.
        const double angle = i * 0.349;
        const Point far{middle.x + size * std::cos(angle), middle.y + size * std::sin(angle) + size * 0.08};
        canvas.line(Shape()
                        .move({middle.x + size * 0.25 * std::cos(angle), middle.y + size * 0.25 * std::sin(angle)})
                        .line(far),
                    colour.light(0.3).fade(0.85), 2.2);
        canvas.fill(circle(far, 3), colour.light(0.7));
    }
}

/// A paved street that crosses the ground, with its slabs.
void street(Canvas& canvas, double y, double depth, Colour colour) {
    const double width = canvas.width();
    std::vector<Point> edge;
    // The upper edge waves by 7 up and down, and adding y to the phase gives each street its own
    // wave. It runs past both sides of the picture so that no end shows.
    for (double x = -120; x <= width + 240; x += 120) edge.push_back({x, y + 7 * std::sin(x * 0.012 + y)});
    // The last point depends on the width: at 750 it is 960, not 990. The lower corner must lie
    // straight below it.
    const double end = edge.back().x;
    Shape band = ribbon(edge);
    band.line({end, y + depth}).line({-120, y + depth}).close();
    canvas.shadow(band, 5, {0, 2}, rgb(0x4a3a20, 0.3));
    canvas.fill(band, {colour.light(0.25), colour.dark(0.08)});
    canvas.within(band, [&] {
        for (int row = 0; row < 4; ++row) {
            const double top = y + row * depth / 4 + 4;
            canvas.line(Shape().move({0, top}).line({width, top}), colour.dark(0.4).fade(0.35), 1.4);
            // Odd rows start half a slab later, and the joints lean 8 to the left. The clip is
            // needed because the rows are straight while the edge waves.
            for (double x = row % 2 * 34; x < width; x += 68)
                canvas.line(Shape().move({x, top}).line({x - 8, top + depth / 4}), colour.dark(0.4).fade(0.3), 1.4);
        }
    });
}

/// Grass, flowers and bushes, so that no lawn looks like a table.
void meadow(Canvas& canvas, const Mood& mood, Box box) {
    // The seed comes from the box's height in the picture, so lawns differ from one another but
    // stay the same between runs. It must not be negative, as it is turned into an unsigned
    // number.
    Chance chance(static_cast<std::uint64_t>(box.y));
    // One tuft for every 1500 square units: a lawn of 900 by 300 gets 180.
    for (int i = 0; i < box.width * box.height / 1500; ++i) {
        const Point at{chance.real(box.x, box.x + box.width), chance.real(box.y, box.y + box.height)};
        canvas.line(path("M-5 0 Q-6 -6 -9 -9 M0 0 V-11 M5 0 Q6 -6 9 -8").moved(at.x, at.y),
                    mood.grass.dark(chance.real(0.12, 0.3)).fade(0.7), 1.7);
    }
    static constexpr Colour petal[] = {snow, rose, gold, rgb(0xb79ad6)};
    for (int i = 0; i < box.width / 26 && !mood.snow; ++i)
        canvas.fill(
            petals({chance.real(box.x, box.x + box.width), chance.real(box.y, box.y + box.height)}, 5, 1.6, 4.6),
            chance.of(petal).fade(0.9));
    // Bushes stand in a row near the lower edge, after the grass, so that they cover it. In snow
    // they turn nearly white, and the loop above leaves out the flowers.
    for (double x = box.x + 30; x < box.x + box.width; x += chance.real(70, 190)) {
        const double size = chance.real(15, 25), y = box.y + box.height - 4;
        canvas.fill(oval({x, y + 1}, size * 1.5, 4), rgb(0x1c1a08, 0.25));
        const Shape bush = path("M-1.5 0 Q-1.6 -0.8 -0.9 -0.8 Q-0.6 -1.5 0.1 -1.2 Q0.8 -1.5 1 -0.8 Q1.7 -0.7 1.5 0 Z")
                               .scaled(size, size)
                               .moved(x, y);
        const Colour green = mood.snow ? rgb(0xe8eef4) : mood.grass.mix(leafDeep, 0.62);
        canvas.draw(bush, {green.light(0.25), green}, 1.5);
    }
}

}  // namespace

/// Sky, mountains and clouds; opaque. A "crane" flies only where nothing will lie over it.
void backdrop(Canvas& canvas, const Values& values) {
    const Mood& mood = moodOf(values);
    // Without a horizon the sky fills the whole canvas. Heights below are shares of the horizon,
    // so mountains and clouds move along with it.
    const double width = canvas.width(), height = canvas.height(), foot = values.number("horizon", height);
    drawSky(canvas, canvas.all(), mood.skyTop, mood.skyBottom);
    const Point sun{width * 0.72, foot * 0.3};
    if (mood.night) {
        // A width of 900 gives 100 stars, kept to the upper 0.6 of the sky. They come before the
        // moon, so none shows on its disc.
        flakes(canvas, {0, 0, width, foot * 0.6}, static_cast<int>(width / 9), snow, 1.8);
        canvas.glow(sun, 190, rgb(0xfff2c8, 0.5));
        canvas.fill(circle(sun, 46), {rgb(0xfffbe8), rgb(0xf3e2ae)});
    } else {
        canvas.glow(sun, 260, rgb(0xfff6d8, 0.9));
    }
    if (mood.festive)
        for (int i = 0; i * 260 < width; ++i)
            firework(canvas, {130 + i * 260.0, foot * (i % 2 ? 0.24 : 0.42)}, 84,
                     i % 3 == 0   ? gold
                     : i % 3 == 1 ? rose
                                  : jadeLight);
    // The far range is mixed half with the sky and starts higher; the near one goes over it in
    // full colour.
    drawMountains(canvas, {0, foot * 0.2, width, foot * 0.7}, mood.hills.mix(mood.skyBottom, 0.5), 3);
    drawMountains(canvas, {0, foot * 0.42, width, foot * 0.62}, mood.hills, 11);
    Chance chance(5);
    for (double x = 60; x < width; x += chance.real(230, 340))
        drawCloud(canvas, {x, foot * chance.real(0.14, 0.66)}, chance.real(150, 250),
                  mood.skyBottom.light(0.5).fade(mood.night ? 0.3 : 0.85));
    if (values.has("crane")) drawCrane(canvas, {width * 0.3, foot * 0.28}, 62);
    // The mist comes last and lies across the horizon, from 0.78 to 1.22 of it, so the feet of the
    // mountains dissolve.
    drawMist(canvas, {0, foot * 0.78, width, foot * 0.44}, mood.skyBottom.fade(0.9));
}

/// Lawns and streets, seen from above; opaque. The trees of the nearest street stand "back" from it.
void ground(Canvas& canvas, const Values& values) {
    const Mood& mood = moodOf(values);
    const double width = canvas.width(), height = canvas.height();
    const int streets = values.whole("streets", 2), back = values.whole("back", 0);
    // Each street owns an equal strip, so there must be at least one. With 1000 of height and two
    // streets, the first strip has its lawn from 26 to 306 and its street from 310 to 460.
    const double step = height / streets;
    canvas.fill(rect(canvas.all()), {mood.grass.light(0.12), mood.grass.dark(0.2)});
    canvas.grain(rect(canvas.all()), Material::paper, 0.07);
    for (int i = 0; i < streets; ++i) meadow(canvas, mood, {0, step * i + 26, width, step * 0.56});
    // A loop of its own, so that the streets lie over all the lawns.
    for (int i = 0; i < streets; ++i) street(canvas, step * (i + 0.62), step * 0.3, mood.path);
    if (mood.water) {
        // There is one canal, below the first street: with a step of 500 it runs from 470 to 620
        // and covers the top of the second lawn. It must come after the lawns and before the
        // trees.
        const double y = step * 0.94, depth = step * 0.3;
        drawWater(canvas, {0, y, width, depth}, 3);
        canvas.line(Shape().move({0, y}).line({width, y}), rgb(0xf2ead8), 5);
        canvas.line(Shape().move({0, y + depth}).line({width, y + depth}), rgb(0x8a8270), 6);
        for (double x = width * 0.18; x < width; x += 560) drawBridge(canvas, {x, y + depth * 0.42}, 230);
    }
    Chance chance(9);
    // Trees stand just above their street, at 280 for the first in a step of 500. Only the last
    // row is moved up by back. The position also serves as seed, which varies the shapes.
    for (int i = 0; i < streets; ++i)
        for (double x = chance.real(60, 300); x < width; x += chance.real(260, 420))
            plant(canvas, mood, {x, step * (i + 0.56) - (i == streets - 1 ? back : 0)}, chance.real(120, 160),
                  static_cast<int>(x));
    if (mood.snow) flakes(canvas, canvas.all(), static_cast<int>(width / 5), snow, 3.4);
    // Night is a veil over the finished ground, denser at the top, so it has to come last.
    if (mood.night) canvas.fill(rect(canvas.all()), {rgb(0x1a2350, 0.34), rgb(0x1a2350, 0.12)});
}

/// The wall and the trees at the far edge of the ground.
void treeline(Canvas& canvas, const Values& values) {
    const Mood& mood = moodOf(values);
    // The wall runs 10 past both sides to keep its ends out of sight, and the trees are planted in
    // front of it.
    drawWall(canvas, -10, canvas.width() + 10, canvas.height(), 46);
    Chance chance(7);
    for (double x = 20; x < canvas.width(); x += chance.real(90, 200))
        plant(canvas, mood, {x, canvas.height() - 2}, chance.real(84, 124), static_cast<int>(x));
}

/// Roofs in the haze, between the mountains and the wall.
void distance(Canvas& canvas, const Values& values) {
    const Mood& mood = moodOf(values);
    const double height = canvas.height();
    Chance chance(4);
    canvas.sinking({0, 0, canvas.width(), height * 1.15}, [&] {
        // The far row goes first: at depth 0.62 the scale is 0.434 and the foot at 0.834 of the
        // height, at 0.36 they are 0.512 and 0.912. Nearer roofs thus stand lower, larger and over
        // the others.
        for (const double depth : {0.62, 0.36})
            for (double x = chance.real(0, 60); x < canvas.width(); x += chance.real(110, 190)) {
                const double scale = 0.62 - depth * 0.3, foot = height * (1.02 - depth * 0.3);
                // About one building in six is a pagoda.
                if (chance.real(0, 1) < 0.16)
                    canvas.at({x, foot}, scale, [&] { drawPagoda(canvas, 96, 4, mood.hills); });
                else
                    canvas.at({x, foot}, scale, [&] {
                        drawHouse(canvas, {.width = chance.real(150, 230),
                                           .floors = 1 + chance.whole(2),
                                           .bays = 4,
                                           .roof = mood.hills.dark(0.1),
                                           .pillar = rgb(0xa65a4c),
                                           .sign = "",
                                           .lanterns = false});
                    });
            }
        canvas.fill(rect(canvas.all()), mood.skyBottom.fade(0));
    });
}

/// A boat under far hills, pale as if the paper had drunk the ink.
void quietShore(Canvas& canvas, const Values&) {
    // The group is paled as a whole, so the hills don't shine through the boat as they would if
    // each were painted pale. Places are fixed, and the picture isn't scaled to the canvas.
    canvas.group(0.6, [&] {
        canvas.fill(circle({250, 46}, 24), lacquer.light(0.25));
        const auto hill = [&](const char* ridge, Colour colour) {
            // Each hill fades to nothing at its foot, so it needs no shore line; the ridge is
            // drawn afterwards to keep its edge.
            canvas.fill(path(ridge), {colour, colour.fade(0)});
            canvas.line(path(ridge), wood.fade(0.5), 1.4);
        };
        hill("M150 140 C190 124 206 66 236 70 C266 76 286 126 350 140", wood.light(0.3));
        hill("M10 150 C70 130 84 30 122 28 C150 30 156 80 178 92 C200 102 214 140 250 150", wood);
        canvas.line(path("M90 182 H170 M190 190 H290 M250 176 H320 M50 168 H110"), wood.fade(0.6), 2);
        canvas.draw(path("M176 166 H244 L232 178 H188 Z"), wood, 1.2);
        canvas.draw(path("M194 166 Q196 150 212 150 Q226 150 228 166 Z"), parchment, 1.2);
        drawCrane(canvas, {196, 34}, 44);
    });
}

/// The corner of a garden, so pale that writing may lie over it: the ground of lists that don't fill their paper.
void gardenWash(Canvas& canvas, const Values&) {
    // Works in a space 250 high: a canvas of 1000 by 500 has scale 2 and a width of 500, which
    // puts the bamboo at 416. Plants on the right are measured from the right edge, so wider paper
    // only opens the middle.
    const double scale = canvas.height() / 250, width = canvas.width() / scale, foot = 238;
    const auto draw = [&] {
        drawBamboo(canvas, {width - 84, foot - 8}, 196, 3);
        drawRock(canvas, {width - 142, foot}, 92, 4);
        drawRock(canvas, {width - 66, foot + 4}, 60, 7);
        drawRock(canvas, {62, foot + 2}, 78, 2);
        drawPine(canvas, {108, foot}, 150, 5);
        for (int i = 0; i < 30; ++i)
            canvas.line(path("M0 0 Q1 -9 7 -15 M0 0 Q-1 -7 -6 -12").moved(20 + i * (width - 40) / 29, foot + i % 3 * 4),
                        leaf.dark(0.2), 2);
    };
    canvas.group(0.34, [&] {
        canvas.at({0, 0}, scale, draw);
        // ATOP colours only what is already painted, so the plants turn brownish and the bare
        // paper stays clear. This needs the group around it, as on the canvas itself the ground
        // would be tinted too. OVER is put back for whatever follows.
        cairo_set_operator(canvas.pen(), CAIRO_OPERATOR_ATOP);
        canvas.fill(rect(canvas.all()), wood.fade(0.6));
        cairo_set_operator(canvas.pen(), CAIRO_OPERATOR_OVER);
    });
}

void cloud(Canvas& canvas, const Values&) {
    drawCloud(canvas, {canvas.width() / 2, canvas.height() * 0.56}, canvas.width() * 0.9, snow);
}

/// Trees, rocks and lanterns for the front of a scene; the rest stays clear.
void grove(Canvas& canvas, const Values& values) {
    const Mood& mood = moodOf(values);
    const double width = canvas.width(), height = canvas.height();
    const int seed = values.whole("seed", 1);
    // On 300 by 400 the width decides, with 282 against 364. The foot at 0.94 of the height leaves
    // a little air above even the tallest tree.
    const double tall = std::min(height * 0.91, width * 0.94);  // as wide as there is room for its crown
    plant(canvas, mood, {width * 0.43, height * 0.94}, tall, seed);
    // Comes after the tree so that it stands in front, and shares its seed, so one number changes
    // both.
    drawRock(canvas, {width * 0.74, height * 0.96}, width * 0.36, seed);
    if (mood.festive) drawLantern(canvas, {width * 0.26, height * 0.4}, 26);
}

}  // namespace art
