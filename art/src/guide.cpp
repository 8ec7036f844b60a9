// The tutorial.
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

/// An unrolled scroll in the lower half, where the words stand.
void advice(Canvas& canvas, const Values&) {
    const Box all = canvas.all(), box{12, all.height * 0.36, all.width - 24, all.height * 0.6};
    const Shape page = rect(box, 4);
    canvas.shadow(page, 8, {0, 4});
    canvas.fill(page, {paper.light(0.25), paperShade});
    canvas.grain(page, Material::paper, 0.05);
    canvas.line(rect(box.inner(5), 2), goldDeep.fade(0.7), 1.5);
    for (const double x : {2.0, all.width - 18}) {
        const Shape roller = rect({x, box.y - 9, 16, box.height + 18}, 7);
        canvas.fill(roller, {rgb(0xa8352c), rgb(0x5e1410)});
        canvas.line(roller, goldDeep, 2);
    }
}

}  // namespace art
