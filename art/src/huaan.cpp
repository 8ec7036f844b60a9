// The three trades of the estate.
#include "building.h"
#include "nature.h"
#include "painters.h"
#include "symbol.h"

namespace art {

using namespace palette;

// Paints one of three small scenes for a piece of land, chosen by its kind, and beside them an
// hourglass as a picture of its own. The estate painter lays sky, cloud, mountains and ground
// inside a rounded window, then hands the foreground to one of the static helpers, each of which
// ends with a symbol at the lower right. Later strokes cover earlier ones, so the order of the
// calls is the order of depth. The scenes share no state but the canvas.
static void drawShopStreet(Canvas& canvas) {
    drawBlossomTree(canvas, {160, 160}, 110, rose, 3);
    canvas.at({88, 190}, 0.72, [&] { drawHouse(canvas, {.width = 170, .floors = 2, .bays = 3, .sign = "商号"}); });
    canvas.at({44, 246}, 0.7, [&] { drawStall(canvas, 100, lacquer); });
    drawSymbol(canvas, "银两", {136, 232}, 70);
}

static void drawFarm(Canvas& canvas) {
    drawWillow(canvas, {156, 150}, 100, 2);
    canvas.at({66, 152}, 0.55, [&] {
        drawHouse(canvas,
                  {.width = 160, .bays = 3, .roof = goldDeep, .pillar = wood, .sign = "粮仓", .lanterns = false});
    });
    // Each terrace starts 26 lower than the one before and is painted over it, so what stays
    // visible of the upper ones is a strip with its row of stalks.
    for (int terrace = 0; terrace < 5; ++terrace) {
        const double top = 160 + terrace * 26;
        canvas.draw(path("M-10 6 Q90 -12 196 4 V140 H-10 Z").moved(0, top), {gold, amber}, 1);
        // Odd terraces start half a step further right, at 13 instead of 6 with a step of 14, so
        // the stalks of neighbouring rows do not line up.
        for (double x = 6 + terrace % 2 * 7; x < canvas.width(); x += 14)
            canvas.line(path("M0 0 V-10 M0 -3 L-4 -9 M0 -3 L4 -9").moved(x, top + 18), amberDeep.fade(0.6), 1.3);
    }
    drawSymbol(canvas, "粮食", {136, 228}, 70);
}

static void drawCamp(Canvas& canvas) {
    drawPine(canvas, {160, 156}, 96, 4);
    canvas.at({44, 168}, 0.55, [&] { drawTent(canvas, 130, parchment); });
    canvas.at({104, 208}, 0.8, [&] { drawTent(canvas, 150, paper); });
    drawFlag(canvas, {16, 250}, 150, lacquer, "募");
    drawSymbol(canvas, "士兵", {140, 232}, 66);
}

void hourglass(Canvas& canvas, const Values&) {
    canvas.draw(path("M11 6 H29 Q29 16 21 20 Q29 24 29 34 H11 Q11 24 19 20 Q11 16 11 6 Z"), snow, 1.2);
    canvas.fill(path("M14 12 H26 L20 19 Z M13 33 L20 26 L27 33 Z"), amber);
    for (const double y : {2, 33}) canvas.draw(rect({8, y, 24, 5}, 2), gold, 1.2);
}

void estate(Canvas& canvas, const Values& values) {
    const std::string kind = values.text("kind");
    const Shape window = rect(canvas.all().inner(1), 10);
    canvas.within(window, [&] {
        drawSky(canvas, canvas.all(), sky, paper);
        drawCloud(canvas, {50, 34}, 80, snow);
        // The first letter serves as a number, so "shop" and "farm" pass different ones. An empty
        // kind reads the closing zero of the string.
        drawMountains(canvas, {-30, 50, 250, 110}, jade.light(0.3), static_cast<int>(kind[0]));
        canvas.fill(rect({0, 146, canvas.width(), canvas.height()}),
                    {parchment, kind == "shop" ? stone : leaf.light(0.3)});
        // Any kind but "shop" and "farm" ends up as the camp.
        if (kind == "shop") drawShopStreet(canvas);
        else if (kind == "farm") drawFarm(canvas);
        else drawCamp(canvas);
    });
    // Drawn after the clip has ended; inside it the outer half of this line would be cut away.
    canvas.line(window, goldDeep, 2);
}

}  // namespace art
