// What the prison needs beside its room.
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

void cellFence(Canvas& canvas, const Values&) {
    const auto beam = [&](Box box, bool upright) {
        const Shape shape = rect(box, 6);
        canvas.draw(shape, {wood.light(0.2), wood, upright ? Fill::across : Fill::down});
        canvas.grain(shape, Material::wood, 0.5, upright);
    };
    for (double x = 24; x + 28 < canvas.width(); x += 68) beam({x, 4, 28, canvas.height() - 8}, true);
    for (const double y : {26.0, canvas.height() - 52}) {
        beam({4, y, canvas.width() - 8, 28}, false);
        for (double x = 38; x < canvas.width(); x += 68) canvas.draw(circle({x, y + 14}, 4), goldDeep, 1);
    }
}

/// A figure that sees stars.
void dazed(Canvas& canvas, const Values& values) {
    figure(canvas, values);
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
    for (int i = 0; i < 60; ++i)
        canvas.at(
            {middle, 58 + i * 2.2}, 1, [&] { canvas.draw(feather, chance.of(colours), 0.8); }, chance.real(-55, 55));
}

}  // namespace art
