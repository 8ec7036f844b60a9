// The ground for words in white, red and green at once, which paper can't carry.
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

/// A slat of rosewood with a line of gold inlaid.
void slat(Canvas& canvas, const Values&) {
    const Box box = canvas.all().inner(3);
    const Shape board = rect(box, 8);
    canvas.fill(board, {rgb(0x5a3325), rgb(0x43251b)});
    canvas.grain(board, Material::wood, 0.05);
    canvas.line(board, goldDeep, 2.4);
    canvas.line(rect(box.inner(5), 4), gold.fade(0.35), 1);
}

}  // namespace art
