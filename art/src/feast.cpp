// The tables of a banquet.
#include "painters.h"
#include "palette.h"
#include "symbol.h"

namespace art {

using namespace palette;

/// A low table with a runner, 200 wide; the origin is the middle of its top.
static void drawTable(Canvas& canvas, Colour cloth) {
    canvas.bothSides(0, [&] { canvas.draw(path("M70 12 L88 12 Q94 36 84 50 L72 50 Q80 34 70 12 Z"), woodDeep, 1.5); });
    const Shape top = path("M-80 -20 L80 -20 L98 10 L-98 10 Z");
    canvas.draw(top, {wood.light(0.35), wood.light(0.1)}, 1.5);
    canvas.grain(top, Material::wood, 0.5);
    canvas.draw(rect({-98, 10, 196, 10}, 3), wood, 1.5);
    canvas.draw(path("M-44 -20 L44 -20 L54 10 L54 36 Q0 46 -54 36 L-54 10 Z"), {cloth.light(0.15), cloth.dark(0.2)},
                1.5);
    canvas.line(path("M-52 30 Q0 40 52 30"), gold, 2);
    canvas.fill(petals({0, 22}, 5, 3, 8), gold);
}

/// Laid with so many dishes, or upset with all of them on the floor.
void feastTable(Canvas& canvas, const Values& values) {
    constexpr const char* dishes[] = {"包子", "鱼", "酒", "汤", "桃"};
    const int count = values.whole("dishes", 3);
    const bool isUpset = values.has("upset");
    canvas.at({canvas.width() / 2, canvas.height() * 0.52}, canvas.width() / 212, [&] {
        canvas.fill(oval({0, 46}, 98, 7), ink.fade(0.25));
        const auto table = [&] { drawTable(canvas, values.colour("colour", lacquer)); };
        if (isUpset) canvas.at({0, 10}, 0.9, table, 166);
        else table();
        for (int i = 0; i < count; ++i) {
            const double x = (i - (count - 1) / 2.0) * 164 / count, size = count > 3 ? 38 : 48;
            if (!isUpset) canvas.draw(oval({x, -2}, size * 0.42, 6), snow, 1);
            const auto dish = [&] { drawSymbol(canvas, dishes[i], {0, 0}, size); };
            if (isUpset) canvas.at({x * 1.4, i == 1 ? -34.0 : 30.0}, 0.8, dish, 70 + 90 * i);
            else canvas.at({x, -size * 0.4}, 1, dish);
        }
    });
}

}  // namespace art
