// The small signs of the campaign.
#include "building.h"
#include "furniture.h"
#include "painters.h"
#include "palette.h"
#include "symbol.h"

namespace art {

using namespace palette;

/// A round fitting: dark while it is empty, a red stone once it is lit.
void stud(Canvas& canvas, const Values& values) {
    const Point middle{canvas.width() / 2, canvas.height() / 2};
    const double radius = canvas.width() / 2 - 2;
    const Colour stone = values.has("lit") ? lacquer : wood.dark(0.3);
    canvas.draw(circle(middle, radius), {goldLight, goldDeep}, 1.2);
    canvas.fill(circle(middle, radius * 0.76), {stone.light(0.35), stone.dark(0.2), Fill::outward});
}

/// A seal on a slip of paper, so that it can be read on any ground.
void verdict(Canvas& canvas, const Values& values) {
    const Shape slip = circle({canvas.width() / 2, canvas.height() / 2}, canvas.width() / 2 - 5);
    canvas.fill(slip, parchment.light(0.7));
    seal(canvas, values);
}

/// What an army takes along, ready before its tents.
void arsenal(Canvas& canvas, const Values&) {
    const double middle = canvas.width() / 2, foot = canvas.height() - 26;
    canvas.fill(oval({middle, foot + 2}, canvas.width() * 0.47, 20), ink.fade(0.4));
    for (const double side : {-1., 1.})
        drawFlag(canvas, {middle + side * 150 - 14, foot - 24}, 340, side < 0 ? lacquer : indigo,
                 side < 0 ? "征" : "战");
    canvas.at({middle, foot - 26}, 1, [&] { drawWeapons(canvas, 290); });
    canvas.at({middle, foot - 66}, 1, [&] { drawSymbol(canvas, "鼓", {0, 0}, 148); });
    canvas.at(
        {middle + 136, foot - 44}, 1,
        [&] {
            drawSymbol(canvas, "剑", {0, 0}, 118);
        },
        62);
}

}  // namespace art
