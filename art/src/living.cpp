// What moves in a face.
#include "painters.h"
#include "person.h"

namespace art {

/// Of somebody's picture only what is another when he "does" something: it is laid over the first.
void change(Canvas& canvas, const Values& values) {
    const auto width = static_cast<int>(canvas.width()), height = static_cast<int>(canvas.height());
    Canvas before(width, height);
    paintPart(before, figure, canvas.all(), 1, values.without("does"));
    paintPart(canvas, figure, canvas.all(), 1, values);
    cairo_surface_t *old = cairo_get_target(before.pen()), *now = cairo_get_target(canvas.pen());
    cairo_surface_flush(old);
    cairo_surface_flush(now);
    const auto* from = reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(old));
    auto* to = reinterpret_cast<std::uint32_t*>(cairo_image_surface_get_data(now));
    const std::ptrdiff_t row = cairo_image_surface_get_stride(now) / 4;
    for (std::ptrdiff_t i = 0; i < row * height; ++i)
        if (to[i] == from[i]) to[i] = 0;
    cairo_surface_mark_dirty(now);
}

}  // namespace art
