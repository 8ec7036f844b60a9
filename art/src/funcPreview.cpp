// What the preview of features shows of a room.
#include "painters.h"

namespace art {

/// A wide strip of it, at the height of its furniture.
void roomStrip(Canvas& canvas, const Values& values) {
    const double scale = canvas.width() / 750;
    paintPart(canvas, room, {0, canvas.height() / 2 - 570 * scale, canvas.width(), 1336 * scale}, scale, values);
}

}  // namespace art
