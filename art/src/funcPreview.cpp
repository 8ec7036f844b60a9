// Broad pictures of the places where features are played.
#include "painters.h"

namespace art {

/// A wide strip of it, at the height of its furniture.
void roomStrip(Canvas& canvas, const Values& values) {
    const double scale = canvas.width() / 750;
    paintPart(canvas, room, {0, canvas.height() / 2 - 570 * scale, canvas.width(), 1336 * scale}, scale, values);
}

/// A room, or a house among trees, and at the right somebody to be met there. What matters lies in the middle strip.
void venue(Canvas& canvas, const Values& values) {
    const double width = canvas.width(), height = canvas.height(), horizon = height * 0.56;
    const std::string mood = values.text("mood");
    if (values.has("room")) {
        paintPart(canvas, room, {0, 0, width, height * 1.25}, 1,
                  {{"kind", values.text("room")}, {"no", values.text("no", "1")}, {"floor", "0.72"}});
    } else {
        paintPart(canvas, backdrop, {0, 0, width, horizon + 30}, 0.7, {{"mood", mood}});
        paintPart(canvas, ground, {0, horizon, width, height - horizon}, 0.6, {{"mood", mood}, {"streets", "1"}});
        paintPart(canvas, treeline, {0, horizon - 88, width, 91}, 0.7, {{"mood", mood}});
        const double middle = width * (values.has("no") ? 0.42 : 0.5), side = height * values.number("size", 0.78);
        paintPart(canvas, house, {middle - side / 2, height * 0.8 - side, side, side}, side / 380, values);
    }
    if (values.has("no"))
        paintPart(canvas, figure, {width * 0.62, height * 0.27, 250, height * 0.73}, 1,
                  values.without("mood"));  // that is the land's
}

}  // namespace art
