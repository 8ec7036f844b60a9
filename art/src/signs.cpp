// Badges, medals, frames and lights.
#include <cmath>
#include "painters.h"
#include "palette.h"
#include "symbol.h"

namespace art {

using namespace palette;

namespace {

/// Ranks of servants and dresses, from plain to highest.
constexpr Colour ranks[] = {rgb(0x8d8577), rgb(0x4e9a6a), rgb(0x3f73b5), rgb(0x8a4fa8),
                            rgb(0xdb8b2a), rgb(0xc23a2c), rgb(0xb88a1e), rgb(0xa0265a)};
// Without a rank it takes 1; others are held to the eight entries, so 9 gives the last colour.
Colour rankColour(const Values& values) { return ranks[std::clamp(values.whole("rank", 1), 0, 7)]; }

// Sets the origin in the middle and scales by the shorter side: on 200 by 120 one unit is 1.2 and
// the middle (100, 60). What is drawn inside is measured in these units.
void square(Canvas& canvas, const std::function<void()>& work) {  // from -50 to 50
    canvas.at({canvas.width() / 2, canvas.height() / 2}, std::min(canvas.width(), canvas.height()) / 100, work);
}

}  // namespace

/// First, second, third.
void medal(Canvas& canvas, const Values& values) {
    static constexpr Colour metals[] = {rgb(0xeebc4a), rgb(0xc3ccd6), rgb(0xcf8a54)};
    const int place = values.whole("place", 1);
    // The metal is clamped but the number written below is not: place 5 shows a 5 on the third
    // metal.
    const Colour metal = metals[std::clamp(place - 1, 0, 2)];
    square(canvas, [&] {
        canvas.draw(path("M-30 6 L-38 46 L-22 38 L-12 48 L-4 16 Z M30 6 L38 46 L22 38 L12 48 L4 16 Z"),
                    {lacquer.light(0.1), lacquerDeep}, 1.8);
        canvas.draw(petals({0, -8}, 12, 31, 39), {metal.light(0.5), metal.dark(0.25)}, 2);
        canvas.draw(circle({0, -8}, 27), {metal.dark(0.15), metal.light(0.35)}, 1.6);
        canvas.write(std::to_string(place), {0, -8},
                     {.size = 40, .colour = snow, .edge = metal.dark(0.6), .edgeWidth = 7});
    });
}

/// The level of a noble guest.
void vip(Canvas& canvas, const Values& values) {
    const int level = values.whole("level");
    // "old" outranks the level; otherwise 10 and up is lacquer, 6 to 9 plum, and the rest indigo.
    const Colour colour = values.has("old") ? amberDeep.light(0.1) : level > 9 ? lacquer : level > 5 ? plum : indigo;
    const Box box = canvas.all().inner(3);
    const Shape plate = rect(box, box.height / 2);
    canvas.draw(plate, {colour.light(0.25), colour.dark(0.35)}, 1.4);
    // The radius is too large for the smaller box, but rect() cuts it to half the height, so the
    // ends stay round.
    canvas.line(rect(box.inner(2), box.height / 2), gold, 2);
    canvas.write(values.has("text") ? values.text("text") : "VIP" + std::to_string(level), box.middle(),
                 {.size = box.height * 0.78, .colour = goldLight, .edge = colour.dark(0.7), .edgeWidth = 4},
                 box.width - 12);
}

/// The frame behind a portrait, in the colour of a rank.
void card(Canvas& canvas, const Values& values) {
    const Colour colour = rankColour(values);
    // The boxes nest: 4 of gold shows around the coloured plate, then 7 of the plate around the
    // inner field.
    const Box box = canvas.all().inner(4), inner = box.inner(11);
    canvas.draw(rect(box, 14), {goldLight, goldDeep}, 1.8);
    canvas.draw(rect(box.inner(4), 11), {colour.light(0.15), colour.dark(0.45)}, 1.2);
    canvas.fill(rect(inner, 6), {colour.light(0.72), colour.light(0.3)});
    canvas.within(rect(inner, 6), [&] {
        canvas.glow({inner.middle().x, inner.y + inner.height * 0.4}, inner.width * 0.62, rgb(0xffffff, 0.7));
        // Circles of radius 34, 50 and 66 around the two lower corners; the clip leaves a quarter
        // of each.
        for (int i = 0; i < 3; ++i)
            canvas.line(circle({inner.x + inner.width, inner.y + inner.height}, 34 + i * 16.0), colour.fade(0.3), 3);
        for (int i = 0; i < 3; ++i)
            canvas.line(circle({inner.x, inner.y + inner.height}, 34 + i * 16.0), colour.fade(0.3), 3);
    });
    // A plain card ends here, without the dark strip for a name.
    if (values.has("plain")) return;
    const Box name{inner.x, inner.y + inner.height - 34, inner.width, 34};
    canvas.fill(rect(name), {colour.dark(0.5).fade(0.75), colour.dark(0.7).fade(0.92)});
    canvas.line(Shape().move({name.x, name.y}).line({name.x + name.width, name.y}), gold, 1.6);
}

/// Turns while somebody waits.
void wheel(Canvas& canvas, const Values&) {
    square(canvas, [&] {
        canvas.fill(circle({0, 0}, 46), {rgb(0x1c0a08, 0.7), rgb(0x1c0a08, 0.35), Fill::outward});
        // Eight petals, 45 degrees apart, grow from strength 0.25 to 0.95, so a turning wheel
        // seems to draw a trail.
        for (int i = 0; i < 8; ++i)
            canvas.at(
                {0, 0}, 1,
                [&] {
                    canvas.draw(path("M-6 -28 Q-8 -40 0 -43 Q8 -40 6 -28 Q0 -24 -6 -28 Z"),
                                {goldLight.fade(0.25 + i * 0.1), gold.fade(0.25 + i * 0.1)}, 0.8);
                },
                i * 45.0);
        canvas.draw(circle({0, 0}, 19), {snow, paperShade}, 1.4);
        // The outer curve bulges three quarters of its handles' 25, which is 18.75, and so meets
        // the disc of radius 19. The two dots sit at half that radius.
        canvas.fill(path("M0 -19 C25 -19 25 19 0 19 C-10 19 -10 0 0 0 C10 0 10 -19 0 -19 Z"), woodDeep);
        canvas.fill(circle({0, -9.5}, 3), woodDeep);
        canvas.fill(circle({0, 9.5}, 3), snow);
    });
}

/// Rays of light that turn behind something splendid.
void rays(Canvas& canvas, const Values& values) {
    const Colour colour = values.colour("colour", goldLight);
    const double radius = std::min(canvas.width(), canvas.height()) / 2;
    const Point middle{canvas.width() / 2, canvas.height() / 2};
    const int count = values.whole("count", 16);
    for (int i = 0; i < count; ++i) {
        // A ray fills 55 percent of its share of the circle: with 16 rays that is about 12.4 of
        // 22.5 degrees. half is measured from its middle line.
        const double angle = 2 * M_PI * i / count, half = M_PI / count * 0.55;
        const auto at = [&](double turn) {
            return Point{middle.x + radius * std::cos(turn), middle.y + radius * std::sin(turn)};
        };
        // The triangle clips a round glow, so the ray fades outwards. Strengths alternate, which
        // comes out even around the circle for even counts; a count of 0 leaves just the glow in
        // the middle.
        canvas.within(polygon({middle, at(angle - half), at(angle + half)}),
                      [&] { canvas.glow(middle, radius, colour.fade(i % 2 ? 0.85 : 0.5)); });
    }
    canvas.glow(middle, radius * 0.6, colour.light(0.5).fade(0.8));
}

/// What a mask lets through: an arch that fills the lower part of the picture.
void arch(Canvas& canvas, const Values& values) {
    // The sides rise 0.55 of side and the crown about 0.89, as a curve stops short of its handles:
    // a side of 200 gives 110 and 177.5. Without a value the width is used.
    const double width = canvas.width(), height = canvas.height(), side = values.number("side", width);
    canvas.fill(Shape()
                    .move({0, height})
                    .line({0, height - side * 0.55})
                    .curve({0, height - side}, {width, height - side}, {width, height - side * 0.55})
                    .line({width, height})
                    .close(),
                snow);
}
// Has the form of the other painters and leaves the canvas untouched.
void nothing(Canvas&, const Values&) {}

/// A chest: closed, open or empty.
void chest(Canvas& canvas, const Values& values) {
    // "default" is closed and "open" shows the coins; any other word gives the empty chest with
    // its lid up.
    const std::string state = values.text("state", "default");
    const Colour colour = values.colour("colour", wood);
    square(canvas, [&] {
        canvas.fill(oval({0, 40}, 44, 7), rgb(0x1c0a08, 0.35));
        const bool closed = state == "default";
        if (!closed) {
            // The raised lid is painted before the body and so stands behind it; the closed lid
            // further down comes after the body and lies over its rim.
            canvas.draw(path("M-38 -8 Q-46 -44 0 -46 Q46 -44 38 -8 Z"), {colour.dark(0.5), colour.dark(0.2)}, 2);
            canvas.line(path("M-38 -8 Q-46 -44 0 -46 Q46 -44 38 -8"), gold, 4);
        }
        if (state == "open") {
            canvas.glow({0, -10}, 46, rgb(0xffe28a, 0.95));
            // The coins reach below the rim at -4, where the body drawn next hides them.
            for (const Point& at : {Point{-22, -6}, {0, -12}, {22, -6}, {-11, -2}, {12, -2}})
                canvas.draw(oval(at, 13, 9), {goldLight, gold.dark(0.1)}, 1.4);
            canvas.draw(petals({4, -20}, 5, 3, 8), {rose.light(0.4), rose}, 1);
        }
        canvas.draw(path("M-42 -4 H42 L38 40 H-38 Z"), {colour.light(0.25), colour.dark(0.25)}, 2);
        // The same lines are drawn twice, so the darker, wider ones leave an edge of 1.2 on both
        // sides of the gold.
        canvas.line(path("M-41 4 H41 M-38 34 H38 M-24 -4 V40 M24 -4 V40"), goldDeep.dark(0.2), 6);
        canvas.line(path("M-41 4 H41 M-38 34 H38 M-24 -4 V40 M24 -4 V40"), gold, 3.6);
        if (closed) {
            canvas.draw(path("M-43 -2 Q-46 -40 0 -42 Q46 -40 43 -2 Z"), {colour.light(0.4), colour.dark(0.1)}, 2);
            canvas.line(path("M-43 -2 H43 M-25 -38 V-2 M25 -38 V-2"), gold, 4);
        }
        canvas.draw(rect({-9, -8, 18, 20}, 4), {goldLight, goldDeep}, 1.6);
        canvas.fill(circle({0, 0}, 3), woodDeep);
    });
}

/// A letter in its cover: sealed, or with the sheet drawn out.
void letter(Canvas& canvas, const Values& values) {
    const bool open = values.has("open");
    const Colour cover = values.colour("colour", paper);
    square(canvas, [&] {
        // An open cover starts lower, at -18 instead of -45, to make room for the sheet; both end
        // at 46.
        const Shape body = open ? rect({-30, -18, 60, 64}, 2) : rect({-30, -45, 60, 91}, 2);
        canvas.shadow(body, 6, {0, 4});
        if (open) {
            // The sheet reaches down to 13 but is drawn before the cover, so it seems to be stuck
            // in it. Its lines of writing end at -22, still above the cover.
            canvas.draw(rect({-24, -47, 48, 60}, 1), {snow, paperShade}, 1.6);
            for (int i = -1; i <= 1; ++i) canvas.line(path("M0 -40 V-22").moved(i * 12, 0), stone, 2.6);
        }
        canvas.draw(body, {cover.light(0.25), cover.dark(0.12)}, 2);
        canvas.draw(open ? rect({-11, -12, 22, 50}, 1) : rect({-12, -34, 24, 66}, 1), {snow, paper}, 1.2);
        canvas.line(open ? rect({-11, -12, 22, 50}, 1) : rect({-12, -34, 24, 66}, 1), lacquer, 2.4);
        const Writing hand{.size = 21, .colour = ink};
        canvas.write(open ? "已" : "亲", {0, open ? 2.0 : -12}, hand);
        canvas.write("启", {0, open ? 24.0 : 10}, hand);
        if (!open) canvas.draw(rect({-9, -45, 18, 12}, 2), {lacquer.light(0.2), lacquerDeep}, 1.2);
        if (values.has("gift")) drawSymbol(canvas, "礼包", {26, 24}, 44);
    });
}

/// The light around what the tutorial points at. It lies outside of the opening.
void spotlight(Canvas& canvas, const Values&) {
    // The opening is measured from the foot of the canvas: at a height of 400 it begins at y =
    // 278.
    const Box opening{29, canvas.height() - 32 - 90, 210, 90};
    // A line of width far, set far / 2 outside, has its inner edge right on the opening. The three
    // overlap up to 10 away, two up to 16 and one up to 22, so the light fades outwards.
    for (const double far : {22.0, 16.0, 10.0})
        canvas.line(rect(opening.inner(-far / 2), 10 + far / 2), goldLight.fade(0.2), far);
    canvas.line(rect(opening.inner(-4), 10), gold, 5);
    canvas.line(rect(opening.inner(-4), 10), snow.fade(0.9), 1.8);
}

/// Progress that runs in a circle.
void ringBar(Canvas& canvas, const Values&) {
    square(canvas, [&] {
        // The ring spans 34.5 to 47.5, within the 50 that square() allows; the lighter line leaves
        // 2 of the dark on either side.
        canvas.line(circle({0, 0}, 41), jadeDeep, 13);
        canvas.line(circle({0, 0}, 41), jade.light(0.25), 9);
        canvas.line(circle({0, 0}, 43), jadeLight.fade(0.8), 2);
    });
}

void star(Canvas& canvas, const Values&) {
    square(canvas, [&] {
        canvas.draw(path("M0 -46 L13 -16 L45 -14 L20 7 L28 39 L0 21 L-28 39 L-20 7 L-45 -14 L-13 -16 Z"),
                    {goldLight, gold.dark(0.2)}, 4);
    });
}

void dice(Canvas& canvas, const Values& values) {
    const int face = values.whole("face", 1);
    square(canvas, [&] {
        canvas.shadow(rect({-38, -38, 76, 76}, 14), 8);
        canvas.draw(rect({-38, -38, 76, 76}, 14), {snow, paperShade}, 2.4);
        // One and four have red pips, the others ink; a single pip is larger.
        const auto pip = [&](double x, double y) {
            canvas.fill(circle({x, y}, face == 1 ? 13 : 7.5), face % 3 == 1 ? lacquer : ink);
        };
        // The pips add up: 5 is the middle and four corners, 6 the corners and two at the sides.
        if (face % 2) pip(0, 0);
        if (face > 1) pip(-20, -20), pip(20, 20);
        if (face > 3) pip(20, -20), pip(-20, 20);
        if (face == 6) pip(-20, 0), pip(20, 0);
    });
}

/// A small plaque with a word: "新", "限时".
void tag(Canvas& canvas, const Values& values) {
    const Colour colour = values.colour("colour", lacquer);
    const double width = canvas.width(), height = canvas.height();
    // The right end is notched by a third of the height, so the word is centred at 0.44 of the
    // width rather than at half. Its y is midway between the edges at 2 and height - 4.
    const Shape ribbon = polygon(
        {{2, 2}, {width - 2, 2}, {width - height * 0.34, height / 2 - 1}, {width - 2, height - 4}, {2, height - 4}});
    canvas.shadow(ribbon, 3, {0, 2});
    canvas.draw(ribbon, {colour.light(0.25), colour.dark(0.2)}, 1.4);
    canvas.line(ribbon, gold, 1.4);
    canvas.write(values.text("text"), {width * 0.44, height / 2 - 1},
                 {.size = height * 0.62, .colour = goldLight, .edge = colour.dark(0.6), .edgeWidth = 3}, width * 0.72);
}

}  // namespace art
