// What moves in a face.
#include "painters.h"
#include "person.h"

namespace art {

/// Laid over the whole picture, or over another of these, it hides the face that was there.
static void paintFace(Canvas& canvas, const Values& values, Paint whole) {
    Canvas face(static_cast<int>(canvas.width()), static_cast<int>(canvas.height()));
    Values only = values;
    only.set("faceOnly", "1");
    whole(face, only);
    canvas.within(rect(coverOf(face).inner(-1)), [&] { whole(canvas, values); });
    cairo_set_operator(canvas.pen(), CAIRO_OPERATOR_DEST_IN);
    cairo_set_source_surface(canvas.pen(), cairo_get_target(face.pen()), 0, 0);
    cairo_paint(canvas.pen());
}

/// Of somebody who "does" something only what changes: his face, or his mouth if he speaks.
void change(Canvas& canvas, const Values& values) { paintFace(canvas, values, figure); }
void playerChange(Canvas& canvas, const Values& values) { paintFace(canvas, values, playerHead); }

}  // namespace art
