// The cradle of the nursery.
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

/// Asleep under a quilt, a small fist beside the ear.
static void drawInfant(Canvas& canvas) {
    // Uses the cradle's own fixed coordinates, so it can't be placed elsewhere by itself. The head
    // goes over the pillow and the quilt's edge, and the fist, which spans x 108.5 to 125.5, comes
    // after both to lie on top of them.
    const Colour hair = rgb(0x33222a), face = rgb(0xfde6d2);
    canvas.draw(path("M34 196 Q34 158 78 156 Q128 154 130 196 Z"), {snow, paperShade}, 1.6);  // the pillow
    canvas.draw(path("M100 202 Q104 150 160 146 Q236 146 268 204 Z"), {lacquer.light(0.25), lacquer});
    canvas.line(path("M150 150 Q138 172 142 204 M196 148 Q192 172 198 204 M236 168 Q234 186 240 206"), gold, 3);
    canvas.draw(path("M104 200 Q106 154 142 146 Q128 172 132 202 Z"), {snow, gold.light(0.6)}, 1.6);
    canvas.draw(circle({85, 168}, 27), {face, face.mix(rose, 0.25)}, 1.8);
    canvas.draw(path("M60 160 Q64 138 86 139 Q104 140 110 154 Q94 148 86 156 Q74 148 60 160 Z"), hair, 1.2);
    canvas.line(path("M70 169 Q75 174 80 169 M92 169 Q97 174 102 169"), hair, 2.2);
    canvas.line(path("M82 181 Q87 185 91 181"), lacquer, 2.2);
    for (const double x : {70.0, 102.0}) canvas.glow({x, 178}, 9, rgb(0xf29a8e, 0.7));
    canvas.draw(circle({117, 180}, 8.5), {face, face.mix(rose, 0.3)}, 1.6);
    canvas.line(path("M112 178 Q117 175 122 179"), rgb(0x6b3a2e, 0.6), 1.1);
}

/// On rockers, with a "baby" in it or empty.
void cradle(Canvas& canvas, const Values& values) {
    // Works from back to front: shadow, the dark inside, then the infant or plain bedding, and
    // last the basket's front. The basket has to follow the infant, because it covers what hangs
    // below the rim.
    canvas.fill(oval({150, 286}, 124, 10), rgb(0x1c0a08, 0.25));
    canvas.draw(oval({150, 192}, 124, 26), wood.dark(0.3));
    if (values.has("baby")) drawInfant(canvas);
    else canvas.draw(oval({150, 196}, 104, 18), gold.light(0.3));
    canvas.draw(path("M14 250 Q150 304 286 250 L290 262 Q150 316 10 262 Z"), wood.dark(0.15));
    // Kept as one shape so that the wood grain follows exactly the outline that was filled.
    const Shape basket = path("M26 192 Q150 226 274 192 Q268 256 226 268 Q150 282 74 268 Q32 256 26 192 Z");
    canvas.draw(basket, {wood.light(0.35), wood});
    canvas.grain(basket, Material::wood, 0.5);
    canvas.line(path("M28 196 Q150 230 272 196"), gold, 5);
    // The middle flower sits 6 lower than its neighbours, to follow the sag of the rim.
    for (const double x : {84.0, 150.0, 216.0}) canvas.draw(petals({x, x == 150 ? 246.0 : 240.0}, 5, 6, 15), gold, 1);
}

}  // namespace art
