// The lands of the campaign, as stages for those who stand in the way.
#include "building.h"
#include "nature.h"
#include "painters.h"
#include "symbol.h"

namespace art {

using namespace palette;

/// Hills, a road, and the trees of the "mood" close by. Beyond the road lies "water", or a "village".
void land(Canvas& canvas, const Values& values) {
    constexpr double horizon = 540, bank = 790;
    const double width = canvas.width(), top = values.has("water") ? bank : horizon;
    const std::string mood = values.text("mood");
    paintPart(canvas, backdrop, {0, 0, width, horizon + 40}, 1, {{"mood", mood}, {"crane", "1"}});
    if (values.has("water")) {
        drawWater(canvas, {0, horizon, width, bank - horizon}, 3);
        for (const Point at : {Point{300, 570}, {520, 600}, {380, 690}}) drawSymbol(canvas, "船", at, (at.y - 420) / 2);
    }
    paintPart(canvas, ground, {0, top, width, canvas.height() - top}, 1,
              {{"mood", values.has("water") ? "manor" : mood}, {"streets", values.has("water") ? "1" : "2"}});
    drawMist(canvas, {0, horizon - 40, width, 80}, snow.fade(0.7));
    if (values.has("village"))
        for (const Point at : {Point{520, 640}, {270, 700}})
            canvas.at(at, at.y / 760, [&] { drawHouse(canvas, {.width = 200, .bays = 3, .pillar = wood}); });
    const int seed = values.whole("no");
    for (const double x : {-110.0, width - 230})
        paintPart(canvas, grove, {x, 470, 400, 460}, 1,
                  {{"mood", values.text("trees", mood)}, {"seed", std::to_string(seed + (x > 0))}});
}

}  // namespace art
