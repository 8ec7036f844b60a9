// People who come as gifts.
#include "painters.h"

namespace art {

/// A figure before a landscape, in one picture.
void likeness(Canvas& canvas, const Values& values) {
    paintPart(canvas, backdrop, {0, 0, canvas.width(), canvas.height()}, 1, values);
    paintPart(canvas, figure, {0, canvas.height() * 0.08, canvas.width(), canvas.height() * 0.92}, 1,
              values.without("mood"));  // that is the landscape's
}

}  // namespace art
