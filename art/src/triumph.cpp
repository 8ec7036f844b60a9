// After a victory: drums, and those who have won before their banners.
#include "building.h"
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

// Everything is measured upwards from the foot, so a caller can stand the drum anywhere and scale
// it from outside, as ownCamp() does.
static void warDrum(Canvas& canvas, Point foot, const char* sign = "胜") {
    canvas.at(foot, 1, [&] {
        canvas.shadow(oval({0, 0}, 74, 9), 8);
        canvas.line(path("M-52 0 L-26 -70 M52 0 L26 -70"), woodDeep, 12);
        canvas.line(path("M-52 0 L-26 -70 M52 0 L26 -70"), wood.light(0.2), 7);
        canvas.draw(circle({0, -104}, 70), {lacquer.light(0.15), lacquerDeep}, 2.6);
        canvas.draw(circle({0, -104}, 55), {paper, parchment}, 2);
        // Sixteen studs, 22.5 degrees apart, close the circle. The origin is moved to the middle
        // of the drum first, so that each turn carries the stud round at radius 62, between the
        // skin at 55 and the rim at 70.
        for (int i = 0; i < 16; ++i)
            canvas.at(
                {0, -104}, 1,
                [&] {
                    canvas.draw(circle({0, -62}, 4), goldLight, 1);
                },
                i * 22.5);
        canvas.write(sign, {0, -104}, {.size = 62, .colour = lacquer});
        for (const double side : {-1., 1.})
            canvas.line(Shape().move({side * 76, -190}).line({side * 18, -128}), wood.light(0.3), 7);
    });
}

static void ownBanners(Canvas& canvas, Point foot) {
    int i = 0;
    for (const double turn : {-62., -38., -16., 16., 38., 62.})
        canvas.at(
            foot, 1,
            [&] {
                // The counter lives outside the loop and goes up before the test, so the flags
                // alternate from indigo at -62 to gold at 62.
                drawFlag(canvas, {0, 0}, 206, ++i % 2 ? indigo : gold, "晏");
            },
            turn);
}

void triumph(Canvas& canvas, const Values&) {
    const double middle = canvas.width() / 2, foot = canvas.height() - 16;
    canvas.glow({middle, foot - 150}, 164, rgb(0xffd070, 0.4));
    ownBanners(canvas, {middle, foot - 40});
    // The box is two thirds as wide as high and centred on x: a height of 270 gives a width of
    // 180, from x - 90 to x + 90.
    const auto victor = [&](double x, double height, const char* number, const char* trade) {
        canvas.shadow(oval({x, foot - 2}, height * 0.2, 8), 6);
        paintPart(canvas, figure, {x - height / 3, foot - height, height / 1.5, height}, 1,
                  {{"no", number}, {"as", trade}, {"standing", "1"}});
    };
    // The outer two come first, because the boxes overlap and the taller one in the middle has to
    // stand in front.
    victor(middle - 120, 246, "3", "general");
    victor(middle + 120, 246, "9", "general");
    victor(middle, 270, "6", "general");
    for (const double side : {-1., 1.}) warDrum(canvas, {middle + side * 262, foot});
}

/// The own camp, in the red dusk of the lacquer on which it is painted: left and right, the middle stays free.
void ownCamp(Canvas& canvas, const Values&) {
    const double width = canvas.width(), foot = canvas.height() - 10;
    canvas.group(0.6, [&] {
        for (const auto& [x, size] : {std::pair{56., 1.2}, {width - 50, 1.1}})
            canvas.at({x, foot - 70}, size, [&] { drawTent(canvas, 150, parchment); });
        for (const auto& [x, high] : {std::pair{158., 230.}, {26., 190.}, {width - 236, 230.}, {width - 70, 190.}})
            drawFlag(canvas, {x, foot - 30}, high, lacquer, "帅");
        // The feet are 22 apart but the heads only 20, so the shafts draw together: the first
        // leans from 90 to 96, the last stands upright at 156.
        for (int i = 0; i < 4; ++i) {  // spears in their rack
            canvas.line(Shape().move({90 + i * 22., foot}).line({96 + i * 20., foot - 150}), wood.light(0.3), 5);
            canvas.draw(path("M0 -30 L8 -4 L0 6 L-8 -4 Z").moved(96 + i * 20., foot - 154), {snow, stone}, 1.4);
        }
        canvas.draw(rect({72, foot - 62, 104, 9}, 3), {wood.light(0.2), woodDeep}, 1.6);
        canvas.at({width - 126, foot}, 0.74, [&] { warDrum(canvas, {0, 0}, "战"); });
        // ATOP colours only what the group already holds, so the dusk falls on tents, flags and
        // drum and leaves the gaps between them clear. It must therefore come last and inside the
        // group.
        cairo_set_operator(canvas.pen(), CAIRO_OPERATOR_ATOP);
        canvas.fill(rect(canvas.all()), lacquerDeep.fade(0.5));
        cairo_set_operator(canvas.pen(), CAIRO_OPERATOR_OVER);
    });
}

}  // namespace art
