// The courtyard of the academy rooms.
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

/// Flagstones before a garden wall.
void courtyard(Canvas& canvas, const Values&) {
    constexpr double wall = 270, course = 76, length = 150;
    const double width = canvas.width();
    paintPart(canvas, backdrop, {0, 0, width, wall}, 1, {{"mood", "spring"}, {"horizon", "240"}});
    canvas.fill(rect({0, wall, width, canvas.height() - wall}), stone.light(0.2));
    Chance chance(3);
    for (int row = 0; wall + row * course < canvas.height(); ++row)
        for (double x = row % 2 * -length / 2; x < width; x += length)
            canvas.fill(rect(Box{x, wall + row * course, length, course}.inner(1.5), 6),
                        paperShade.mix(stone, chance.real(0.12, 0.3)));
    canvas.grain(rect(canvas.all()), Material::paper, 0.07);
    paintPart(canvas, treeline, {0, wall - 126, width, 130}, 1, {{"mood", "spring"}});
}

/// A round table on a lawn, with a stool in each corner.
void stoneTable(Canvas& canvas, const Values&) {
    canvas.draw(oval({163, 186}, 160, 132), {leaf.light(0.5), leaf.light(0.2)}, 1);
    const auto drum = [&](Point top, double radius, double height) {
        canvas.fill(oval({top.x, top.y + height + 4}, radius * 0.9, radius * 0.36), leafDeep.fade(0.3));
        canvas.draw(rect({top.x - radius * 0.7, top.y, radius * 1.4, height + radius * 0.2}, radius * 0.3),
                    {stone, stoneDeep}, 1.4);
        canvas.draw(oval(top, radius, radius * 0.48), {stone.light(0.7), stone.light(0.3)}, 1.6);
    };
    for (const double x : {59.0, 267.0}) drum({x, 92}, 28, 22);
    drum({163, 100}, 76, 104);
    canvas.line(path("M150 84 L138 74 M176 78 Q188 84 176 92"), jadeDeep, 4);
    canvas.draw(oval({163, 86}, 16, 13), {jadeLight, jade}, 1.4);
    for (const double x : {122.0, 196.0}) canvas.draw(rect({x, 92, 11, 10}, 3), {snow, jadeLight}, 1);
    for (const double x : {59.0, 267.0}) drum({x, 282}, 28, 22);
}

/// The rolled end of a scroll.
void roller(Canvas& canvas, const Values&) {
    const double height = canvas.height();
    canvas.draw(rect({22, 2, 26, height - 4}, 12), {goldLight, goldDeep, Fill::across}, 1.6);
    canvas.draw(rect({10, 26, 50, height - 52}, 8), {lacquer.light(0.15), lacquerDeep, Fill::across}, 1.8);
    for (const double y : {44.0, height - 48}) canvas.fill(rect({11, y, 48, 4}), gold);
}

}  // namespace art
