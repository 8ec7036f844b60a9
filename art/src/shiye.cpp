// Where the affairs take place. The left third is kept quiet: there stands the advisor.
#include "building.h"
#include "nature.h"
#include "painters.h"
#include "symbol.h"

namespace art {

using namespace palette;

// Paints from back to front, as later things cover earlier ones: the wall before the prison, the
// small far tent before the near one. A kind that is none of the three named, an empty one
// included, becomes the market.
static void drawAffairPlace(Canvas& canvas, const std::string& kind) {
    if (kind == "prison") {
        drawWall(canvas, -10, 650, 250, 60);
        canvas.at({440, 300}, 1, [&] { drawPrison(canvas, 240); });
    } else if (kind == "granary") {
        drawWillow(canvas, {590, 260}, 170, 2);
        canvas.at({420, 280}, 1,
                  [&] { drawHouse(canvas, {.width = 230, .roof = goldDeep, .pillar = wood, .sign = "义仓"}); });
        // The lowest sack comes last and so lies in front.
        for (const Point sack : {Point{520, 300}, {570, 306}, {545, 326}}) drawSymbol(canvas, "粮食", sack, 64);
    } else if (kind == "camp") {
        canvas.at({560, 260}, 0.8, [&] { drawTent(canvas, 170, parchment); });
        canvas.at({420, 310}, 1, [&] { drawTent(canvas, 210, paper); });
        drawFlag(canvas, {570, 335}, 190, lacquer, "令");
    } else {
        canvas.at({450, 270}, 0.9, [&] { drawHouse(canvas, {.width = 260, .sign = "市集"}); });
        canvas.at({350, 335}, 0.9, [&] { drawStall(canvas, 120, lacquer); });
        canvas.at({560, 338}, 0.9, [&] { drawStall(canvas, 120, indigo); });
    }
}

void affair(Canvas& canvas, const Values& values) {
    // The number seeds both mountains and pine, so the landscape varies with the affair.
    const int seed = values.whole("no");
    const Shape window = rect(canvas.all().inner(1), 10);
    canvas.within(window, [&] {
        drawSky(canvas, canvas.all(), sky, paper);
        drawCloud(canvas, {300, 50}, 130, snow);
        drawMountains(canvas, {-30, 70, 700, 170}, jade.light(0.3), seed);
        // The ground is as high as the whole canvas and starts at 230, so it runs past the foot;
        // the window clips it.
        canvas.fill(rect({0, 230, canvas.width(), canvas.height()}),
                    {parchment, values.colour("ground", stone).light(0.2)});
        drawPine(canvas, {40, 250}, 170, seed);
        drawAffairPlace(canvas, values.text("kind"));
    });
    // Drawn after the clip ends, so the full width of the frame shows over the edge; the inset of
    // 1 is half that width.
    canvas.line(window, goldDeep, 2);
}

}  // namespace art
