// What city visits need beside their streets.
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

/// The wheel of luck: eight trigrams around yin and yang.
void bagua(Canvas& canvas, const Values&) {
    const Point middle{canvas.width() / 2, canvas.height() / 2};
    // Each bit of the number is one line, the lowest bit the innermost: 5, in bits 101, has its
    // inner and outer lines whole and the middle one broken.
    const auto trigram = [&](int lines) {
        for (int line = 0; line < 3; ++line) {
            // Two halves make a line. With a gap of 0 they meet at x = 0; with 3 they run from -14
            // to -3 and from 3 to 14.
            const double y = -46 - 8 * line, gap = lines >> line & 1 ? 0 : 3;
            for (const double x : {-14.0, gap}) canvas.fill(rect({x, y, 14 - gap, 5}), woodDeep);
        }
    };
    canvas.at(middle, 1, [&] {
        canvas.draw(circle({0, 0}, 71), {goldLight, gold.dark(0.2), Fill::outward}, 2.4);
        canvas.draw(circle({0, 0}, 34), snow, 2);
        // The dark half bulges to the left below the middle and gives way above it, so the ink dot
        // falls on snow and the snow dot on ink.
        canvas.fill(path("M0 -34 C45 -33 45 33 0 34 C-23 33 -23 1 0 0 C23 -1 23 -33 0 -34 Z"), ink);
        canvas.fill(circle({0, -17}, 5), ink);
        canvas.fill(circle({0, 17}, 5), snow);
    });
    for (int lines = 0; lines < 8; ++lines)
        canvas.at(
            middle, 1, [&] { trigram(lines); }, 45 * lines);
}

/// The one inhabitant of the city who is no person, on his perch.
void parrot(Canvas& canvas, const Values&) {
    const Colour green = rgb(0x4fa35a);
    // Only the width is centred. The post ends at 96 + 180 = 276, which at this scale is about 609
    // from the top, so a lower canvas cuts it off.
    canvas.at({canvas.width() / 2, 250}, 1.3, [&] {
        canvas.draw(rect({-8, 96, 16, 180}, 4), wood);
        canvas.draw(path("M-30 60 Q-80 150 -70 220 Q-30 170 10 80 Z"), indigo);
        canvas.draw(rect({-110, 88, 220, 16}, 8), wood);
        canvas.draw(path("M-16 -128 Q-40 -170 -4 -160 Q4 -180 22 -136 Z"), amber);
        canvas.draw(oval({0, 0}, 56, 90), {green.light(0.3), green});
        canvas.draw(path("M-14 -46 Q-78 -10 -52 84 Q10 40 -14 -46 Z"), {green.dark(0.2), indigo});
        canvas.draw(circle({10, -92}, 46), {lacquer.light(0.3), lacquer});
        canvas.draw(path("M46 -112 Q92 -106 74 -58 Q62 -78 44 -76 Z"), gold);
        canvas.draw(circle({22, -100}, 12), snow);
        canvas.fill(circle({24, -100}, 6), ink);
        for (const double x : {-10.0, 20.0}) canvas.draw(oval({x, 92}, 10, 8), gold);
    });
}

}  // namespace art
