// The courts of the palace, and its ornament.
#include <cmath>
#include <numbers>
#include "building.h"
#include "nature.h"
#include "painters.h"

namespace art {

using namespace palette;

// Odd courses start half a tile to the left, at -31, so that the joints are staggered. The tiles
// count x from 0 and not from box.x, so the box has to begin at the left edge. Nothing is clipped:
// the last course and the last tile may reach beyond the box.
static void drawPaving(Canvas& canvas, Box box) {
    constexpr double high = 26, wide = 62;
    canvas.fill(rect(box), {stone.light(0.55), stone.light(0.3)});
    for (int row = 0; row * high < box.height; ++row)
        for (double x = row % 2 * -wide / 2; x < box.width; x += wide)
            canvas.line(rect({x, box.y + row * high, wide, high}), stoneDeep.fade(0.12), 1);
}

/// The edge of a terrace: a white railing, with steps in front of each hall.
static void drawTerrace(Canvas& canvas, double y) {
    canvas.draw(rect({-4, y, canvas.width() + 8, 20}), {stone.light(0.3), stone}, 1);
    canvas.draw(rect({-4, y - 16, canvas.width() + 8, 5}), snow, 1);
    for (double x = 8; x < canvas.width(); x += 30) canvas.draw(rect({x, y - 22, 7, 22}, 2), snow, 1);
    // Five steps of 9 units run from the top of the posts at y - 22 down to y + 23, and the red
    // carpet is 45 high to match. They come after the railing because they have to cover it.
    for (const double x : {139.0, 385.0, 631.0}) {
        for (int step = 0; step < 5; ++step) canvas.draw(rect({x - 40, y - 22 + step * 9, 80, 9}), paper, 0.8);
        canvas.fill(rect({x - 16, y - 22, 32, 45}), lacquer.fade(0.85));
    }
}

/// Terraces that rise towards the emperor's hall, below the mountains.
void palaceGround(Canvas& canvas, const Values&) {
    constexpr double horizon = 400, firstTerrace = 545, terrace = 260;
    const double width = canvas.width();
    drawSky(canvas, {0, 0, width, horizon}, sky, paper);
    drawMountains(canvas, {0, 130, width, horizon - 130}, jade.mix(sky, 0.5), 4);
    drawCloud(canvas, {130, 90}, 200, snow);
    drawCloud(canvas, {600, 200}, 160, snow);
    drawPaving(canvas, {0, horizon, width, canvas.height() - horizon});
    drawWall(canvas, 0, width, horizon + 10, 60);
    // The place serves as seed as well, which gives the two pines different shapes.
    for (const double x : {60.0, width - 60}) drawPine(canvas, {x, 500}, 210, static_cast<int>(x));
    drawTerrace(canvas, firstTerrace);
    // With these numbers the edges lie at 545, 805, 1065 and so on, until the canvas ends.
    for (double y = firstTerrace + terrace; y < canvas.height(); y += terrace) drawTerrace(canvas, y);
    drawBlossomTree(canvas, {385, 2030}, 190, rose, 3);
}

// Drawn around the neck as origin, looking to the left. Horns and whiskers come first, so that the
// golden skull hides their roots.
static void dragonHead(Canvas& canvas) {
    canvas.line(path("M2 -24 Q14 -48 42 -50 M20 -42 L24 -58 M-54 -6 Q-74 0 -80 -18 M-44 14 Q-60 22 -58 38"), amberDeep,
                5);
    canvas.draw(path("M14 -24 Q42 -26 54 -40 Q54 -24 44 -14 Q56 -14 66 -22 Q60 -4 46 0 Q58 6 68 4 Q52 20 22 18 Z"),
                {lacquer.light(0.2), lacquer}, 1.2);
    canvas.draw(path("M30 -20 Q8 -36 -12 -24 Q-22 -28 -30 -18 Q-46 -22 -58 -10 Q-62 0 -50 2 L-30 3 Q-20 6 -27 10 "
                     "L-48 14 Q-40 24 -18 20 Q8 24 30 14 Z"),
                {goldLight, gold}, 1.6);
    canvas.draw(path("M-50 2 L-47 9 L-44 2 Z M-40 3 L-37 9 L-34 3 Z"), snow, 0.8);
    canvas.draw(circle({-10, -12}, 7), snow, 1.2);
    canvas.fill(circle({-12, -11}, 3.6), lacquerDeep);
    canvas.fill(circle({-50, -8}, 2.4), amberDeep);
}

/// A dragon that chases its pearl in a ring.
void coiledDragon(Canvas& canvas, const Values&) {
    constexpr int scales = 70;
    // A share of 0 is the top of the ring, where the head goes, and 1 the tip of the tail, 302
    // degrees further clockwise. The radius swings between 156 and 188. The legs are turned by
    // share * 302 to keep step with this angle.
    const auto along = [](double share) {
        const double angle = share * 1.68 * std::numbers::pi, radius = 172 + 16 * std::sin(angle * 6);
        return Point{radius * std::sin(angle), -radius * std::cos(angle)};
    };
    constexpr double aside = -56;  // his head beside that of whoever stands before him
    const auto draw = [&] {
        canvas.glow({0, 0}, 220, goldLight.fade(0.8));
        canvas.line(circle({0, 0}, 224), goldDeep, 3);
        const Shape leg = path("M0 0 L-16 30 L4 48 M4 48 L18 44 M4 48 L14 60 M4 48 L-4 62");
        for (const double share : {0.12, 0.2, 0.55, 0.63})
            canvas.at(
                along(share), 1, [&] { canvas.line(leg, goldDeep, 7); }, share * 302);
        // Goes from tail to head, so that the thicker parts overlap the thinner ones. The size is
        // 22 at the head, 17.5 halfway and 4 at the tail.
        const auto allAlong = [&](int steps, const auto& draw) {
            for (int i = steps; i >= 0; --i) draw(along(1.0 * i / steps), 22 - 18 * std::pow(1.0 * i / steps, 2));
        };
        allAlong(40, [&](Point at, double size) {
            const Point root{at.x * 1.05, at.y * 1.05};
            canvas.fill(petals(root, 4, size * 0.4, size + 8, at.x), lacquer);
        });
        // The dark discs must all be down before the golden ones. In a single pass each dark rim
        // would show across the body instead of only along its sides.
        allAlong(400, [&](Point at, double size) { canvas.fill(circle(at, size + 2), amberDeep); });
        allAlong(400, [&](Point at, double size) { canvas.fill(circle(at, size), gold); });
        allAlong(scales, [&](Point at, double size) { canvas.line(circle(at, size * 0.45), amber, 1.4); });
        canvas.at(along(0), 1.3, [&] { dragonHead(canvas); });
        // A negative share lies before the head, in the gap that the tail leaves open.
        canvas.draw(circle(along(-0.13), 15), {snow, rose}, 1);
    };
    // The ring needs about 451 units with its line, so 460 across the canvas leave a narrow
    // margin.
    canvas.at(canvas.all().middle(), canvas.width() / 460, draw, aside);
}

}  // namespace art
