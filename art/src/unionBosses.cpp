// The crypt of the bosses that a union fights, and who lies there.
#include "building.h"
#include "nature.h"
#include "painters.h"
#include "person.h"

namespace art {

using namespace palette;

/// A vault of grey stone in a green light.
void crypt(Canvas& canvas, const Values&) {
    const double width = canvas.width(), height = canvas.height(), foot = height * 0.62;
    Chance chance(7);
    canvas.fill(rect(canvas.all()), rgb(0x161d22));
    for (int row = 0; row * 54 < foot; ++row)
        for (double x = row % 2 * -55.0; x < width; x += 110)
            canvas.fill(rect({x + 2, row * 54 + 2.0, 106, 50}, 5), rgb(0x3a474c).dark(chance.real(0, 0.4)));
    const Shape door = rect({width * 0.2, foot * 0.2, width * 0.6, foot * 2}, width * 0.3);
    canvas.fill(door, {rgb(0x070d0e), rgb(0x1d4a3c)});
    canvas.line(door, stoneDeep, 20);
    canvas.glow({width / 2, foot * 0.7}, width * 0.42, jade.fade(0.5));
    canvas.fill(rect({0, foot, width, height - foot}), {rgb(0x46524f), rgb(0x14191b)});
    canvas.bothSides(width / 2, [&] {
        drawRock(canvas, {width * 0.06, foot + 40}, width * 0.24, 3);
        canvas.glow({width * 0.1, foot * 0.45}, 110, amber.fade(0.45));
        drawLantern(canvas, {width * 0.1, foot * 0.45 - 34}, 56);
    });
    drawMist(canvas, {0, foot - 60, width, 130}, jadeLight.fade(0.3));
}

/// An official who has long been dead, with a charm on his brow. The higher numbers were generals.
void mummy(Canvas& canvas, const Values& values) {
    const int number = values.whole("no", 1);
    Person who(number, false, number > 8 ? Trade::general : Trade::official);
    who.skin = rgb(0xa9c4a4).mix(rgb(0x9aa2c8), number / 14.0);
    who.robe = who.robe.dark(0.35);
    who.lips = plumDeep;
    who.smile = -1;
    const double scale = canvas.width() / 330;
    canvas.sinking(canvas.all(), [&] {
        canvas.at({canvas.width() / 2 - 200 * scale, canvas.height() * 0.02}, scale, [&] {
            drawBackHair(canvas, who);
            drawRobe(canvas, who);
            drawHead(canvas, who);
            canvas.draw(rect({189, 62, 22, 66}, 1), {goldLight, gold}, 1.2);
            canvas.writeDown("敕令镇", {200, 66}, {.size = 17, .colour = lacquer});
        });
    });
}

}  // namespace art
