// After a victory: drums, what the other side has left behind, and those who have won.
#include "building.h"
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

static void warDrum(Canvas& canvas, Point foot) {
    canvas.at(foot, 1, [&] {
        canvas.shadow(oval({0, 0}, 74, 9), 8);
        canvas.line(path("M-52 0 L-26 -70 M52 0 L26 -70"), woodDeep, 12);
        canvas.line(path("M-52 0 L-26 -70 M52 0 L26 -70"), wood.light(0.2), 7);
        canvas.draw(circle({0, -104}, 70), {lacquer.light(0.15), lacquerDeep}, 2.6);
        canvas.draw(circle({0, -104}, 55), {paper, parchment}, 2);
        for (int i = 0; i < 16; ++i)
            canvas.at(
                {0, -104}, 1,
                [&] {
                    canvas.draw(circle({0, -62}, 4), goldLight, 1);
                },
                i * 22.5);
        canvas.write("胜", {0, -104}, {.size = 62, .colour = lacquer});
        for (const double side : {-1., 1.})
            canvas.line(Shape().move({side * 76, -190}).line({side * 18, -128}), wood.light(0.3), 7);
    });
}

/// They lie as they fell.
static void capturedBanners(Canvas& canvas, Point foot) {
    int i = 0;
    for (const double turn : {-62., -38., -16., 16., 38., 62.})
        canvas.at(
            foot, 1,
            [&] {
                drawFlag(canvas, {0, 0}, 206, ++i % 2 ? rgb(0x4f4a52) : rgb(0x5a6a4a), "败");
            },
            turn);
}

void triumph(Canvas& canvas, const Values&) {
    const double middle = canvas.width() / 2, foot = canvas.height() - 16;
    canvas.glow({middle, foot - 150}, 164, rgb(0xffd070, 0.4));
    capturedBanners(canvas, {middle, foot - 40});
    const auto victor = [&](double x, double height, const char* number, const char* trade) {
        canvas.shadow(oval({x, foot - 2}, height * 0.2, 8), 6);
        paintPart(canvas, figure, {x - height / 3, foot - height, height / 1.5, height}, 1,
                  {{"no", number}, {"as", trade}, {"standing", "1"}});
    };
    victor(middle - 120, 246, "3", "general");
    victor(middle + 120, 246, "9", "general");
    victor(middle, 270, "6", "general");
    for (const double side : {-1., 1.}) warDrum(canvas, {middle + side * 262, foot});
}

}  // namespace art
