/*
 * Builds a cliff from two ragged edges, drawn by chance and joined into one outline, then paints
 * shade, folds and small strokes clipped to it, with moss on top. Coordinates have their origin at
 * the foot, and up is negative. One Chance runs through all the steps, so an extra draw from it
 * early on changes what comes after.
 */
#include "crags.h"
#include <cmath>
#include "palette.h"

namespace art {

using namespace palette;

namespace {
/// One face of the rock: where its edge runs, from the foot to the top.
std::vector<Point> edge(double width, double height, double side, Chance& chance) {
    // The half-width shrinks from about width / 2 at the foot to about 12 percent of that at the
    // top, so the summit stays blunt.
    std::vector<Point> points;
    constexpr int ledges = 6;
    for (int i = 0; i <= ledges; ++i) {
        const double up = double(i) / ledges, wide = width / 2 * std::pow(1 - up * 0.93, 0.8) * chance.real(0.9, 1.08);
        points.push_back({side * wide, -height * up});
        // The wall's 0.12 must stay below the ledge spacing, 1/6 here, or the edge would turn back
        // down.
        if (i < ledges) points.push_back({side * wide * 0.94, -height * (up + 0.12)});  // a wall above each ledge
    }
    return points;
}
}  // namespace

void drawCrag(Canvas& canvas, Point foot, double width, double height, Colour colour, int seed) {
    Chance chance(seed);
    canvas.at(foot, 1, [&] {
        auto points = edge(width, height, -1, chance);
        const auto right = edge(width, height, 1, chance);
        // The right edge is added from top to foot, so the outline goes round without crossing
        // itself.
        points.insert(points.end(), right.rbegin(), right.rend());
        const Shape rock = ribbon(points, true);
        canvas.draw(rock, {colour.light(0.12), colour.mix(parchment, 0.75)}, 2);
        canvas.within(rock, [&] {
            const double lean = chance.real(-0.04, 0.08) * width;
            std::vector<Point> shade{{lean, -height * 1.1}};  // the side that the sun doesn't reach
            for (int i = 1; i <= 7; ++i)
                shade.push_back({lean + width * (0.02 * i + (i % 2 ? 0.05 : -0.03)), -height * (1 - i / 7.0)});
            // These corners lie far outside the rock; the clip cuts them off.
            shade.push_back({width, 40});
            shade.push_back({width, -height * 1.1});
            canvas.fill(polygon(shade), {colour.dark(0.6).fade(0.6), colour.dark(0.4).fade(0.25)});
            for (int i = 0; i < 9; ++i) {  // folds that run down from the top
                const double reach = (i - 4) / 4.0 * width * 0.42,
                             top = -height * chance.real(0.55, 0.96) * (1 - std::abs(i - 4) * 0.12);
                const Shape fold = Shape()
                                       .move({reach * 0.4 + lean, top})
                                       .curve({reach * 0.6, top * 0.8}, {reach * 0.7 + chance.real(-12, 12), top * 0.5},
                                              {reach, top * chance.real(0.1, 0.3)});
                canvas.line(fold, colour.dark(0.65).fade(0.5), 2.2);
                canvas.line(fold.moved(-2.4, 0), snow.fade(0.28), 2);
            }
            // One stroke for about 1700 square units: a crag of 200 by 340 gets 40.
            for (int i = 0; i < width * height / 1700; ++i) {
                const Point at{chance.real(-width / 2, width / 2), -height * chance.real(0, 1)};
                canvas.line(path("M0 0 Q3 6 1 13").moved(at.x, at.y), colour.dark(0.6).fade(0.3), 1.4);
            }
        });
        // Painted outside the clip, so that tufts may hang over the edge.
        for (const Point& at : points)  // moss on the ledges
            for (int i = 0; i < 4; ++i)
                canvas.fill(oval({at.x * 0.93 + chance.real(-9, 9), at.y + chance.real(-4, 7)}, 4, 2.8),
                            leafDeep.light(chance.real(0, 0.2)));
    });
}

}  // namespace art
