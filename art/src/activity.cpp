// Pictures of the events.
#include "painters.h"

namespace art {

/// A strip of the street in its best dress, from the lanterns down to the stalls.
void fair(Canvas& canvas, const Values& values) {
    const double width = canvas.width(), scale = width / 1000;
    paintPart(canvas, festival, {0, -130 * scale, width, 820 * scale}, scale,
              {{"mood", values.text("mood")}, {"no", std::to_string(values.whole("no", 1))}, {"shown", "0.6"}});
}

}  // namespace art
