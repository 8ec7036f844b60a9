// What moves in a face.
#include "painters.h"
#include "person.h"

namespace art {

/// Of somebody who "does" something only the face: laid over his picture, or over another of these, it hides the one
/// that was there.
void change(Canvas& canvas, const Values& values) {
    Canvas face(static_cast<int>(canvas.width()), static_cast<int>(canvas.height()));
    Values only = values;
    only.set("faceOnly", "1");
    figure(face, only);
    canvas.within(rect(coverOf(face).inner(-1)), [&] { figure(canvas, values); });
    cairo_set_operator(canvas.pen(), CAIRO_OPERATOR_DEST_IN);
    cairo_set_source_surface(canvas.pen(), cairo_get_target(face.pen()), 0, 0);
    cairo_paint(canvas.pen());
}

}  // namespace art
