// The union's building sites.
#include "building.h"
#include "nature.h"
#include "painters.h"

namespace art {

using namespace palette;

static void drawLand(Canvas& canvas, double horizon, const std::string& mood, const std::string& streets) {
    const double width = canvas.width();
    paintPart(canvas, backdrop, {0, 0, width, horizon + 40}, 1, {{"mood", mood}});
    paintPart(canvas, ground, {0, horizon, width, canvas.height() - horizon}, 1,
              {{"streets", streets}, {"mood", mood}});
    paintPart(canvas, treeline, {0, horizon - 126, width, 130}, 1, {{"mood", mood}});
}

/// Three streets with room for the buildings.
void worksMap(Canvas& canvas, const Values&) { drawLand(canvas, 400, "spring", "3"); }

/// Open ground for one building; with "house" it stands there already.
void worksYard(Canvas& canvas, const Values& values) {
    drawLand(canvas, 540, values.text("mood"), "1");
    drawPine(canvas, {40, 700}, 300, 2);
    drawBlossomTree(canvas, {720, 700}, 260, rose, 3);
    if (values.has("house")) paintPart(canvas, house, {65, 130, 620, 620}, 1.6, values);
}

/// Bamboo poles, planks and a heap of bricks, before a building of the same size.
void scaffold(Canvas& canvas, const Values& values) {
    const double foot = canvas.height() - 16, top = foot - 230 - values.whole("no") % 3 * 20;
    const auto pole = [&](Point from, Point to) {
        const Shape line = Shape().move(from).line(to);
        canvas.line(line, ink, 8);
        canvas.line(line, parchment, 5);
    };
    canvas.bothSides(canvas.width() / 2, [&] {
        pole({56, foot}, {140, foot - 90});
        for (const double x : {56, 140}) pole({x, foot}, {x, top});
        for (const double y : {foot - 90, foot - 180}) canvas.draw(rect({36, y - 6, 126, 12}, 2), {amber, amberDeep});
    });
    for (int layer = 0; layer < 3; ++layer)
        for (int brick = 0; brick < 3 - layer; ++brick)
            canvas.draw(rect({330.0 + brick * 36 + layer * 18, foot - 6 - layer * 16, 34, 15}, 2), {stone, stoneDeep},
                        1.4);
}

}  // namespace art
