// The small signs of the campaign.
#include "painters.h"
#include "palette.h"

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

}  // namespace art
