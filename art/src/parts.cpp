// What the screen parts share.
#include "furniture.h"
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

/// A desk with a cloth before it: nobody sees the feet of who sits there.
void desk(Canvas& canvas, const Values& values) {
    const double width = canvas.width() * 0.86, half = width / 2;
    const Colour silk = values.colour("colour", lacquer);
    // From here on the origin is the middle of the desk's foot, and what stands above it has
    // negative y.
    canvas.at({canvas.width() / 2, canvas.height() * 0.86}, 1, [&] {
        drawDesk(canvas, width);
        const Shape cloth = rect({-half + 7, -67, width - 14, 66}, 2);
        canvas.draw(cloth, {silk.light(0.06), silk.dark(0.3)}, 1.8);
        // The clip trims pleats, hem and scallops to the cloth. The hem simply runs from -400 to
        // 400, which is enough for cloths up to 800 units wide.
        canvas.within(cloth, [&] {
            for (double x = -half + 24; x < half; x += 26)
                canvas.line(Shape().move({x, -50}).line({x + 2, 0}), silk.dark(0.5).fade(0.35), 3);
            canvas.line(path("M-400 -4 H400"), goldDeep, 7);
            canvas.line(path("M-400 -5 H400"), goldLight, 2);
            // Scallops are 20 wide and 20 apart, so they join without a gap. Those at the ends are
            // cut by the clip.
            for (double x = -half; x < half + 20; x += 20)
                canvas.draw(path("M-10 -68 H10 V-56 Q0 -42 -10 -56 Z").moved(x, 0), {gold, goldDeep}, 1.2);
        });
        canvas.draw(circle({0, -28}, 17), {silk.dark(0.15), silk.dark(0.35)}, 1.4);
        canvas.line(circle({0, -28}, 14.5), gold, 1.6);
        canvas.draw(petals({0, -28}, 5, 5, 11), {goldLight, gold}, 1);
    });
}

}  // namespace art
