// What hangs over a wedding.
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

void doubleJoy(Canvas& canvas, const Values&) {
    const Point middle = canvas.all().middle();
    // The height is never asked, so the canvas must be at least as high as wide.
    const double radius = canvas.width() / 2 - 4;
    canvas.draw(petals(middle, 16, radius * 0.88, radius), {goldLight, goldDeep});
    canvas.draw(circle(middle, radius * 0.82), {lacquer.light(0.2), lacquer});
    // One sign written twice, 0.26 of the radius left and right of the middle, makes the pair.
    for (const double side : {-1, 1})
        canvas.write("喜", {middle.x + side * radius * 0.26, middle.y}, {.size = radius * 1.1, .colour = goldLight},
                     radius * 0.66);
}

}  // namespace art
