// The ground for words in pure red and green, which can be read neither on paper nor on wood.
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

/// Black lacquer with a line of gold inlaid.
void slate(Canvas& canvas, const Values&) {
    const Box box = canvas.all().inner(3);
    canvas.fill(rect(box, 8), {rgb(0x1c1210), rgb(0x0e0808)});
    canvas.line(rect(box, 8), goldDeep, 2.4);
    canvas.line(rect(box.inner(5), 4), gold.fade(0.35), 1);
}

}  // namespace art
