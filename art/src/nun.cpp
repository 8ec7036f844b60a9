// The nunnery.
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

// The five petals share one outline, turned about the foot of the flower. The outermost pair at 72
// degrees comes first and the upright one last, so each inner petal overlaps its neighbours.
static void drawLotus(Canvas& canvas, Point foot, double scale) {
    canvas.at(foot, scale, [&] {
        canvas.line(path("M0 0 Q8 50 -4 130"), jade, 3);
        for (const double degrees : {-72, 72, -38, 38, 0})
            canvas.at(
                {0, 0}, 1,
                [&] {
                    canvas.draw(path("M0 0 Q-22 -26 0 -54 Q22 -26 0 0 Z"), {rose, snow}, 1);
                },
                degrees);
    });
}

/// A page of scripture mounted on brocade, with a lotus pond washed into its corner.
void sutra(Canvas& canvas, const Values&) {
    const double width = canvas.width(), height = canvas.height();
    canvas.draw(rect(canvas.all()), {jade.dark(0.2), jadeDeep});
    canvas.grain(rect(canvas.all()), Material::silk, 0.15);
    // The blossoms sit 13 units from the upper and lower edge, in the middle of the 26 unit strips
    // of brocade that the page leaves free.
    for (double x = 15; x < width; x += 30)
        for (const double y : {13.0, height - 13}) canvas.fill(petals({x, y}, 4, 2.5, 7), gold.fade(0.8));
    const Box page{8, 26, width - 16, height - 52};
    canvas.fill(rect(page), {snow, paper});
    canvas.grain(rect(page), Material::paper, 0.06);
    canvas.within(rect(page), [&] {
        canvas.fill(rect({page.x, page.y, 116, page.height}), jadeLight.fade(0.3));
        canvas.group(0.4, [&] {
            drawLotus(canvas, {width - 50, height - 60}, 0.8);
            for (const Point at : {Point{width - 116, height - 28}, Point{width - 30, height - 36}})
                canvas.draw(oval(at, 52, 16), {jadeLight, jade}, 1);
        });
    });
    // Stroked outside the clip, which would cut away the outer half of the line. Here it also
    // covers the edge of the wash and the leaves.
    canvas.line(rect(page), gold, 2.4);
}

}  // namespace art
