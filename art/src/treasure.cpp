// The treasure dig: a plot of earth and its sods.
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

static constexpr Colour soil = rgb(0x9a7248);

/// Bare earth between planks.
void plot(Canvas& canvas, const Values&) {
    const Shape planks = rect(canvas.all().inner(6), 22), earth = rect(canvas.all().inner(24), 12);
    canvas.draw(planks, {wood.light(0.2), wood.dark(0.2)}, 3);
    canvas.grain(planks, Material::wood, 0.3);
    canvas.draw(earth, {soil.light(0.25), soil.dark(0.1)}, 2);
    canvas.grain(earth, Material::paper, 0.25);
    canvas.innerShadow(earth, 14);
}

/// A square of grass or, "dug", the hole in its place.
void sod(Canvas& canvas, const Values& values) {
    const Shape square = rect(canvas.all().inner(3), 14);
    const Point middle = canvas.all().middle();
    const bool isDug = values.has("dug");
    const Colour colour = isDug ? soil : leaf;
    canvas.draw(square, {colour.light(0.35), colour.dark(0.1)}, 2);
    canvas.grain(square, Material::paper, 0.2);
    if (isDug) {
        canvas.draw(petals(middle, 11, 40, 48), {soil.light(0.4), soil}, 1.4);
        return canvas.draw(oval(middle, 36, 31), {woodDeep.dark(0.4), wood}, 1.6);
    }
    for (const Point& at : {Point{30, 40}, {88, 34}, {60, 70}, {28, 94}, {94, 92}})
        canvas.line(path("M-6 0 Q-7 -7 -10 -10 M0 0 V-13 M6 0 Q7 -7 10 -9").moved(at.x, at.y), leafDeep, 2);
    canvas.draw(petals({100, 60}, 5, 2, 6), snow, 0.8);
}

}  // namespace art
