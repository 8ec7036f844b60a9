// The lacquer below a scene, on which its buttons lie.
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

/// Under the edge of a beam it darkens, down to rows of waves as on the hem of a robe.
void apron(Canvas& canvas, const Values&) {
    constexpr double edge = 28, wave = 47;
    const double width = canvas.width(), height = canvas.height();
    const Shape board = rect({0, edge, width, height - edge});
    const Colour deep = lacquerDeep.dark(0.35);
    paintPart(canvas, beam, canvas.all(), 1, {{"below", "1"}});
    canvas.fill(board, {lacquer.dark(0.2), deep});
    canvas.grain(board, Material::silk, 0.05);
    for (int row = 0; row < 6; ++row)
        for (double x = row % 2 * wave; x < width + wave; x += 2 * wave) {
            const Point middle{x, height - (4.5 - row) * wave * 0.55};
            canvas.fill(circle(middle, wave), deep.mix(lacquer.dark(0.2), (height - middle.y + wave / 2) / height));
            for (const double ring : {1.0, 0.76, 0.52})
                canvas.line(circle(middle, wave * ring), gold.fade(0.05 + row * 0.016), 1.8);
        }
    canvas.fill(rect({0, edge, width, 30}), {woodDeep.fade(0.5), woodDeep.fade(0)});
}

}  // namespace art
