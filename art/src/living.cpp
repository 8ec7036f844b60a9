// What moves in a face.
#include <vector>
#include "painters.h"
#include "person.h"

namespace art {

namespace {

const std::uint32_t* pixelsOf(Canvas& canvas) {
    cairo_surface_t* drawn = cairo_get_target(canvas.pen());
    cairo_surface_flush(drawn);
    return reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(drawn));
}

}  // namespace

/// Of somebody who "does" something only what ever moves in his picture: laid over it, or over another of these, it
/// hides all that was there.
void change(Canvas& canvas, const Values& values) {
    const auto width = static_cast<int>(canvas.width()), height = static_cast<int>(canvas.height());
    paintPart(canvas, figure, canvas.all(), 1, values);
    const auto* own = pixelsOf(canvas);
    cairo_surface_t* drawn = cairo_get_target(canvas.pen());
    const std::size_t count = static_cast<std::size_t>(cairo_image_surface_get_stride(drawn)) / 4 * height;
    std::vector<bool> moves(count);
    for (const char* does : {"", "blink", "speak", "sulk"}) {
        Canvas other(width, height);
        Values told = values;
        told.set("does", does);
        paintPart(other, figure, canvas.all(), 1, told);
        const auto* pixels = pixelsOf(other);
        for (std::size_t i = 0; i < count; ++i)
            if (pixels[i] != own[i]) moves[i] = true;
    }
    auto* kept = reinterpret_cast<std::uint32_t*>(cairo_image_surface_get_data(drawn));
    for (std::size_t i = 0; i < count; ++i)
        if (!moves[i]) kept[i] = 0;
    cairo_surface_mark_dirty(drawn);
}

}  // namespace art
