// Where two armies meet: a road between cliffs, with more soldiers behind than the middle can hold.
#include "building.h"
#include "crags.h"
#include "nature.h"
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

/// One of many, in the distance.
static void spearman(Canvas& canvas, Colour coat, bool looksLeft) {
    const auto man = [&] {
        canvas.fill(path("M-7 0 Q-8 -16 -5 -20 H5 Q8 -16 7 0 Z"), {coat.light(0.25), coat.dark(0.35)});
        canvas.line(path("M-7 0 Q-8 -16 -5 -20 H5 Q8 -16 7 0"), coat.dark(0.75), 1);
        canvas.fill(circle({0, -24}, 5.4), skin);
        canvas.fill(path("M-6.4 -24 Q-6 -32 0 -33 Q6 -32 6.4 -24 Z"), coat.dark(0.5));
        canvas.line(path("M9 2 L12 -44"), woodDeep, 1.6);
        canvas.fill(path("M10.5 -43 L12.6 -54 L14 -43 Z"), snow);
    };
    // The man stands with his feet at the origin, so mirroring about 0 moves his spear to the
    // other side but not him.
    looksLeft ? canvas.mirror(0, man) : man();
}

/// From the edge of the picture inwards, rank behind rank, under their flags.
static void army(Canvas& canvas, double horizon, bool isRight) {
    const Colour coat = isRight ? rgb(0x9a4030) : indigo;
    // Distances count from the army's own edge of the picture, so the same loops place both sides.
    const auto inFrom = [&](double far) { return isRight ? canvas.width() - far : far; };
    for (int row = 0; row < 6; ++row) {
        // Rows go from the back to the front, so that nearer men cover those behind. The last row
        // stands 110 lower than the first and reaches 217 inwards instead of 292, which opens the
        // middle towards us.
        const double y = horizon + 44 + row * 22, reach = 292 - row * 15;
        if (row % 2 == 0)
            for (int i = 0; i < 3; ++i)
                drawFlag(canvas, {inFrom(reach - 30 - i * 96. - row * 8) - 14, y - 6}, 104, i % 2 ? gold : coat,
                         i % 2     ? ""
                         : isRight ? "虎"
                                   : "晏");
        // The loop runs on past the edge, to -10, so that the rank does not end inside the
        // picture. The first row has 14 men, at 292, 269 and so on down to -7.
        for (double far = reach - row % 2 * 11; far > -10; far -= 23)
            canvas.at({inFrom(far), y}, 1.25, [&] { spearman(canvas, coat, isRight); });
    }
}

static void road(Canvas& canvas, double horizon, Colour earth) {
    const double height = canvas.height(), middle = canvas.width() / 2;
    // The way is 28 wide at the horizon and 520 at the lower edge, which makes it lead into the
    // distance.
    const Shape way =
        Shape()
            .move({middle + 26, horizon})
            .curve({middle - 60, horizon + 60}, {middle - 20, horizon + 90}, {middle - 120, horizon + 180})
            .curve({middle - 200, horizon + 260}, {middle - 240, height - 80}, {middle - 260, height})
            .line({middle + 260, height})
            .curve({middle + 240, height - 80}, {middle + 210, horizon + 260}, {middle + 110, horizon + 180})
            .curve({middle + 60, horizon + 100}, {middle - 10, horizon + 60}, {middle + 54, horizon})
            .close();
    canvas.fill(way, {earth.light(0.5), earth.light(0.18)});
    canvas.line(way, earth.dark(0.4).fade(0.4), 2.5);
    canvas.within(way, [&] {
        Chance chance(5);
        for (int i = 0; i < 110; ++i) {
            // Stones grow as they come nearer: 2.9 at a tenth of the way down, 11 at the bottom.
            // They are strewn over the whole width, and the clip drops those beside the road.
            const double y = horizon + (height - horizon) * chance.real(0.1, 1),
                         size = 2 + 9 * (y - horizon) / (height - horizon);
            canvas.fill(oval({chance.real(0, canvas.width()), y}, size, size * 0.45),
                        (i % 3 ? earth.dark(0.25) : snow).fade(0.35));
        }
    });
}

/// The two armies by themselves, or only the player's "own": for a field that they leave.
void armies(Canvas& canvas, const Values& values) {
    constexpr double horizon = 74;
    army(canvas, horizon, false);
    if (!values.has("own")) army(canvas, horizon, true);
}

void battlefield(Canvas& canvas, const Values& values) {
    const double width = canvas.width(), height = canvas.height(), horizon = height * 0.34;
    const std::string mood = values.text("mood");
    const int number = values.whole("no", 1);
    const bool isNight = mood == "moon" || mood == "newyear", isSnowy = mood == "snow";
    const Colour earth = isSnowy ? rgb(0xdfe6ec) : isNight ? rgb(0x7d7a78) : rgb(0xd0b888);
    const Colour cliff = isSnowy           ? rgb(0xa8c0cc)
                         : isNight         ? rgb(0x4a6478)
                         : number % 3 == 0 ? rgb(0xa08a60)
                                           : rgb(0x5f9a86);
    // The backdrop reaches 40 below the horizon, so that no gap can show; the field painted later
    // covers the surplus.
    paintPart(canvas, backdrop, {0, 0, width, horizon + 40}, 1, {{"mood", mood}});
    // The innermost and lowest crags come first and the tall ones at the edges last, in front of
    // them, so a valley stays open in the middle. Their feet stand 24 below the horizon, where the
    // field will cover them.
    for (const auto& [far, high] : {std::pair{236., 0.5}, {128., 0.72}, {10., 0.94}})
        for (const bool isRight : {false, true})
            drawCrag(canvas, {isRight ? width - far : far, horizon + 24}, 190, horizon * high, cliff,
                     number + static_cast<int>(far) + isRight);
    const Box field{0, horizon, width, height - horizon};
    canvas.fill(rect(field), {earth.light(0.1), earth.dark(0.25)});
    canvas.grain(rect(field), Material::paper, 0.12);
    drawMist(canvas, {0, horizon - 30, width, 70}, earth.light(0.4).fade(0.8));
    road(canvas, horizon, earth);
    Chance chance(number * 7);
    for (int i = 0; i < 90; ++i) {
        // Braces fix the order of the two draws, x before y. As arguments of a plain function call
        // they could be swapped by another compiler, and the grass would grow elsewhere.
        const Point at{chance.real(0, width), chance.real(horizon + 60, height)};
        canvas.line(path("M-7 0 Q-8 -8 -12 -11 M0 0 V-13 M7 0 Q8 -8 12 -10").moved(at.x, at.y),
                    earth.dark(0.4).fade(0.5), 1.8);
    }
    // With "empty" the field has no soldiers, and armies can supply them as a picture of their
    // own. Here they must come before the crags and trees of the foreground, which stand in front
    // of them.
    if (!values.has("empty"))
        for (const bool isRight : {false, true}) army(canvas, horizon, isRight);
    drawCrag(canvas, {10, height + 20}, 210, 150, cliff, number + 4);
    drawCrag(canvas, {width - 10, height + 20}, 220, 170, cliff, number + 8);
    if (number % 2) drawPine(canvas, {90, height - 30}, 170, number);
    else drawBlossomTree(canvas, {90, height - 30}, 160, isSnowy ? snow : rgb(0xd9822e), number);
    drawPine(canvas, {width - 84, height - 24}, 190, number + 3);
}

}  // namespace art
