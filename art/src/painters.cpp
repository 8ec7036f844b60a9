/*
 * Draws into a canvas of its own, sized in the part's units, then lays that onto the place.
 */
#include "painters.h"
#include <algorithm>

namespace art {

void paintPart(Canvas& canvas, Paint paint, Box place, double scale, const Values& values) {
    Canvas piece(static_cast<int>(place.width / scale), static_cast<int>(place.height / scale), std::max(1.0, scale));
    paint(piece, values);
    canvas.image(piece, place);
}

}  // namespace art
