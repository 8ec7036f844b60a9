// The cradle of the nursery.
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

static void drawInfant(Canvas& canvas) {
    const Colour cheek = rgb(0xf29a8e, 0.6), hair = rgb(0x33222a), face = rgb(0xfde6d2);
    canvas.draw(oval({150, 150}, 84, 96), {lacquer.light(0.25), lacquer});
    canvas.draw(circle({150, 116}, 54), face);
    canvas.draw(path("M128 66 Q150 52 172 66 Q168 88 150 94 Q132 88 128 66 Z"), hair, 1);
    canvas.bothSides(150, [&] {
        canvas.fill(oval({130, 118}, 6, 8), hair);
        canvas.fill(circle({128, 115}, 2.2), rgb(0xffffff));
        canvas.fill(oval({117, 136}, 11, 7), cheek);
    });
    canvas.line(path("M140 141 Q150 152 160 141"), lacquer, 3);
    canvas.draw(path("M70 160 Q150 176 214 226 L70 226 Z"), gold.light(0.3));
    canvas.draw(path("M230 160 Q150 176 86 226 L230 226 Z"), gold);
}

/// On rockers, with a "baby" in it or empty.
void cradle(Canvas& canvas, const Values& values) {
    canvas.fill(oval({150, 286}, 124, 10), rgb(0x1c0a08, 0.25));
    canvas.draw(oval({150, 192}, 124, 26), wood.dark(0.3));
    if (values.has("baby")) drawInfant(canvas);
    else canvas.draw(oval({150, 196}, 104, 18), gold.light(0.3));
    canvas.draw(path("M14 250 Q150 304 286 250 L290 262 Q150 316 10 262 Z"), wood.dark(0.15));
    const Shape basket = path("M26 192 Q150 226 274 192 Q268 256 226 268 Q150 282 74 268 Q32 256 26 192 Z");
    canvas.draw(basket, {wood.light(0.35), wood});
    canvas.grain(basket, Material::wood, 0.5);
    canvas.line(path("M28 196 Q150 230 272 196"), gold, 5);
    for (const double x : {84.0, 150.0, 216.0}) canvas.draw(petals({x, x == 150 ? 246.0 : 240.0}, 5, 6, 15), gold, 1);
}

}  // namespace art
