// The desert of the silk road, and its camel.
#include <cmath>
#include <numbers>
#include "nature.h"
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

namespace {

constexpr Colour dune = rgb(0xecc98a), hide = rgb(0xbf8a50);

/// All below a wavy line that ends as it begins.
Shape ridge(const Canvas& canvas, double y, double swing, int waves, double shift) {
    Shape shape;
    shape.move({-10, canvas.height() + 10});
    // The outline runs 10 past the canvas at the sides and below, so that when desert() strokes
    // the closed shape only the crest shows.
    for (double x = -10; x <= canvas.width() + 10; x += 10) {
        // As waves is whole, the angle makes full turns over the width, and the second sine twice
        // as many, so the height at x = 0 returns at x = width. A fraction would leave a step
        // where the ends meet.
        const double angle = 2 * std::numbers::pi * waves * x / canvas.width() + shift;
        shape.line({x, y + swing * (std::sin(angle) + 0.35 * std::sin(2 * angle + shift))});
    }
    return shape.line({canvas.width() + 10, canvas.height() + 10}).close();
}

void drawLeg(Canvas& canvas) {
    canvas.draw(path("M3 66 H27 L19 100 L21 106 L18 132 H12 L10 106 L11 100 Z"), {hide.dark(0.08), hide.dark(0.3)},
                1.4);
    canvas.draw(oval({17, 134}, 9, 4), hide.dark(0.45), 1);
}

}  // namespace

/// Dunes under snowy mountains. Its two ends fit together.
void desert(Canvas& canvas, const Values& values) {
    const double width = canvas.width(), horizon = values.number("horizon", 270);
    // The sky goes 40 below the horizon, as the first ridge dips up to 18 * 1.35 = 24.3 below it
    // and no gap may show.
    drawSky(canvas, {0, 0, width, horizon + 40}, rgb(0x8fc0d4), rgb(0xfdebc8));
    // One half is painted and mirrored about the middle, so both outer edges show the same
    // mountains.
    canvas.bothSides(width / 2, [&] {
        const Box half{0, horizon - 170, width / 2, 210};
        canvas.within(rect(half.inner(-0.5)), [&] { drawMountains(canvas, half, rgb(0xa9a6b8), 5); });
    });
    Chance chance(11);
    const int waves = static_cast<int>(std::ceil(width / 800));
    // From far to near, as each ridge is filled to the bottom and covers the one before. Rocks at
    // y + 74 and plants at y + 66 are set above the next crest, which rises to y + 112 - 24.3 = y
    // + 87.7 at most.
    for (double y = horizon; y < canvas.height(); y += 112) {
        const Shape slope = ridge(canvas, y, 18, waves + chance.whole(2), chance.real(0, 6));
        const Colour sand = dune.mix(amber, (y - horizon) / 3600);
        canvas.fill(slope, {sand.light(0.3), sand.dark(0.5)});
        canvas.line(slope, amberDeep.fade(0.22), 2);
        // Keeping 60 from both sides leaves the seam free.
        for (double x = chance.real(60, 400); x < width - 60; x += chance.real(300, 620)) {
            if (chance.whole(3) == 0) drawRock(canvas, {x, y + 74}, chance.real(36, 60), static_cast<int>(x));
            else canvas.line(path("M0 0 l-12 -16 M0 0 l-3 -22 M0 0 l6 -20 M0 0 l14 -13").moved(x, y + 66), leaf, 2.4);
        }
    }
    canvas.grain(rect(canvas.all()), Material::paper, 0.07);
}

void footprint(Canvas& canvas, const Values&) {
    canvas.fill(oval(canvas.all().middle(), 9, 4.5), amberDeep.fade(0.45));
}

/// The hip is the middle of the picture.
void camelLeg(Canvas& canvas, const Values&) { drawLeg(canvas); }

/// It looks to the right, laden with silk. Unless it is "standing" its legs are left to the animation.
void camel(Canvas& canvas, const Values& values) {
    // The legs come before the body: their tops lie at 40 + 66 = 106, where the belly then hides
    // them.
    if (values.has("standing"))
        for (const double x : {26.0, 42.0, 96.0, 112.0}) canvas.at({x, 40}, 1, [&] { drawLeg(canvas); });
    canvas.line(path("M26 76 Q12 88 16 114"), hide.dark(0.4), 4);
    canvas.draw(path("M24 84 C24 66 34 62 40 56 C46 26 66 26 72 54 L86 54 C92 24 112 26 118 58 C128 66 136 84 148 72 "
                     "C154 60 150 36 158 20 L157 8 L166 15 C178 12 186 20 196 26 C199 34 194 40 176 39 "
                     "C176 70 172 104 138 112 C120 126 60 126 38 118 C28 112 24 98 24 84 Z"),
                {hide.light(0.3), hide.dark(0.15)}, 1.8);
    canvas.fill(circle({176, 23}, 2.4), ink);
    canvas.line(path("M186 20 L184 38 Q150 70 112 66"), lacquer, 2);
    canvas.draw(path("M56 56 H104 L108 108 H52 Z"), {lacquer, lacquerDeep}, 1.4);
    canvas.line(path("M54 103 H106"), gold, 3);
    // The sum inside the box yields the old y, so the rolls start at 58, 70 and 82 and end at 94,
    // above the gold hem.
    for (double y = 58; const Colour silk : {indigo, jade, gold})
        canvas.draw(rect({58, (y += 12) - 12, 44, 12}, 6), {silk.light(0.35), silk}, 1.1);
    canvas.draw(circle({166, 98}, 6), {goldLight, goldDeep}, 1);
}

}  // namespace art
