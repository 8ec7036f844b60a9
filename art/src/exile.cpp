// The road that servants travel in exile, and their cart.
#include "nature.h"
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

namespace {

constexpr Colour chestnut = rgb(0xa8683c);

}  // namespace

/// A stretch of country that joins itself at both ends: the sky, or the ground with two lanes.
void exileRoad(Canvas& canvas, const Values& values) {
    const double half = canvas.width() / 2, height = canvas.height();
    canvas.bothSides(half, [&] {
        if (values.has("sky")) return paintPart(canvas, backdrop, {0, 0, half, height}, 1, {{"mood", "autumn"}});
        paintPart(canvas, ground, {0, 0, half, height}, 1, {{"mood", "autumn"}, {"streets", "2"}});
    });
}

/// It looks to the left. Its legs and the wheel are pictures of their own, so that they can move.
void cartHorse(Canvas& canvas, const Values&) {
    canvas.draw(path("M150 72 C176 70 178 110 168 138 C164 116 160 96 148 88 Z"), woodDeep, 1.2);
    canvas.draw(path("M40 18 L44 4 L52 18 C70 26 76 52 88 66 C110 72 134 60 150 72 C162 86 156 112 142 118 C118 122 90 "
                     "124 68 118 C52 106 52 78 44 58 C36 62 26 70 16 70 C6 68 4 58 10 52 Z"),
                {chestnut.light(0.25), chestnut.dark(0.2)}, 1.8);
    canvas.draw(path("M48 14 C74 18 82 46 94 68 C78 66 68 40 46 24 Z"), woodDeep, 1.2);
    canvas.fill(circle({34, 36}, 3), ink);
    canvas.line(path("M18 46 L26 66 M22 54 L46 30"), lacquer, 2.4);
    canvas.draw(path("M96 68 L128 66 L130 100 L96 102 Z"), {lacquer, lacquerDeep}, 1.4);
    canvas.line(path("M96 97 L130 95"), gold, 3);
    canvas.draw(circle({54, 92}, 6), {goldLight, goldDeep}, 1);
}

/// The hip is the middle of the picture.
void cartLeg(Canvas& canvas, const Values&) {
    canvas.draw(path("M4 66 H26 L20 104 L20 130 H11 L10 104 Z"), {chestnut.dark(0.15), chestnut.dark(0.35)}, 1.4);
    canvas.draw(path("M10 128 H21 L22 138 H6 Z"), woodDeep, 1);
}

void cartWheel(Canvas& canvas, const Values&) {
    const Point hub = canvas.all().middle();
    for (int spoke = 0; spoke < 6; ++spoke)
        canvas.at(
            hub, 1, [&] { canvas.line(path("M-48 0 H48"), woodDeep, 4); }, spoke * 30.0);
    canvas.line(circle(hub, 49), woodDeep, 11);
    canvas.line(circle(hub, 49), wood.light(0.3), 6);
    canvas.draw(circle(hub, 10), {goldLight, goldDeep}, 1.4);
}

/// What stands behind the passenger or, "near", before him.
void cartBody(Canvas& canvas, const Values& values) {
    if (values.has("near")) {
        canvas.line(path("M2 196 L110 214"), woodDeep, 7);
        canvas.draw(rect({92, 184, 214, 58}, 6), {lacquer.light(0.1), lacquerDeep}, 1.8);
        return canvas.line(rect({100, 191, 198, 44}, 4), gold, 2);
    }
    canvas.draw(rect({102, 40, 194, 150}), {paperShade.dark(0.25), paper}, 1.4);
    for (const double x : {96.0, 292.0}) canvas.draw(rect({x, 36, 10, 154}), {lacquer, lacquerDeep}, 1.2);
    canvas.draw(path("M74 34 Q130 30 150 4 H248 Q268 30 324 34 L312 48 H86 Z"), {indigo.light(0.25), indigoDeep}, 1.8);
    canvas.line(path("M86 46 H312"), gold, 3);
}

}  // namespace art
