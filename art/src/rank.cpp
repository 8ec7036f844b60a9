// The boards on which rankings and other lists are posted.
#include <algorithm>
#include "painters.h"
#include "palette.h"
#include "symbol.h"

namespace art {

using namespace palette;

/// A silk scroll between two rollers, on a cord and with a tassel.
void hangingBoard(Canvas& canvas, const Values& values) {
    const Colour silk = values.colour("colour", lacquer);
    const double width = canvas.width(), middle = width / 2, top = 50, foot = canvas.height() - 84;
    canvas.line(Shape().move({34, top}).line({middle, 6}).line({width - 34, top}), goldDeep, 4);
    canvas.line(Shape().move({middle, foot}).line({middle, foot + 34}), goldDeep, 4);
    canvas.draw(path("M-7 0 H7 L14 44 H-14 Z").moved(middle, foot + 34), {lacquer, lacquerDeep}, 1.4);
    canvas.draw(circle({middle, foot + 32}, 9), gold, 1.4);

    const Box cloth{16, top, width - 32, foot - top};
    canvas.shadow(rect(cloth), 8);
    canvas.draw(rect(cloth), {silk.light(0.1), silk.dark(0.35)});
    canvas.grain(rect(cloth), Material::silk, 0.15);
    canvas.line(rect(cloth.inner(12)), gold, 2);
    drawSymbol(canvas, values.text("sign"), {middle, top + 84}, 96);
    canvas.writeDown(values.text("text"), {middle, top + 180},
                     {.size = 84, .colour = goldLight, .edge = silk.dark(0.7), .edgeWidth = 8});
    for (const double y : {top, foot}) {
        canvas.draw(rect({2, y - 9, width - 4, 18}, 9), {goldLight, goldDeep});
        canvas.draw(rect({14, y - 12, width - 28, 24}, 4), {wood, woodDeep});
    }
}

/// A cloud in thin lines of metal, 100 wide.
static void inlayCloud(Canvas& canvas, Point middle, double scale, Colour metal) {
    canvas.at(middle, scale, [&] {
        canvas.line(path("M-50 14 H22 Q40 14 40 2 Q40 -8 28 -8 Q26 -22 10 -20 Q0 -32 -14 -20 Q-30 -20 -28 -6 "
                         "Q-40 -4 -36 6 M-14 -20 Q-20 -6 -6 -4 Q4 -5 1 -13 M28 -8 Q18 -6 20 2 M-24 22 H50"),
                    metal, 2 / scale);
    });
}

/// The row of one of the first three: its colour in a rim of its metal, with a swallow-tailed flag for the medal.
void rankPlaque(Canvas& canvas, const Values& values) {
    static constexpr Colour metals[] = {rgb(0xeebc4a), rgb(0xc3ccd6), rgb(0xcf8a54)};
    static constexpr Colour silks[] = {lacquer, indigo, jade};
    const int index = std::clamp(values.whole("place", 1) - 1, 0, 2);
    const Colour metal = metals[index], silk = silks[index];
    const Box box = canvas.all().inner(3);
    const Shape board = rect(box, 10);
    canvas.fill(board, {metal.light(0.92), metal.light(0.55)});
    canvas.grain(board, Material::silk, 0.05);
    canvas.within(board, [&] {
        inlayCloud(canvas, {box.width * 0.47, box.height * 0.86}, 0.9, metal.fade(0.3));
        inlayCloud(canvas, {box.width * 0.72, box.height * 0.26}, 0.7, metal.fade(0.3));
        const Shape flag =
            polygon({{0, 0}, {104, 0}, {90, canvas.height() / 2}, {104, canvas.height()}, {0, canvas.height()}});
        canvas.shadow(flag, 5, {2, 0});
        canvas.fill(flag, {silk.light(0.1), silk.dark(0.35)});
        canvas.line(flag, metal, 2);
    });
    canvas.line(board, metal.dark(0.55), 5);
    canvas.line(board, metal, 3);
    canvas.line(board.moved(0, -0.7), metal.light(0.7), 1);
}

/// Coloured lacquer, deep enough for words in pure green or white, with clouds inlaid.
void inlaidBoard(Canvas& canvas, const Values& values) {
    const Colour colour = values.colour("colour", indigo);
    const Box box = canvas.all().inner(3);
    const Shape board = rect(box, 10);
    canvas.fill(board, {colour.dark(0.5), colour.dark(0.74)});
    canvas.grain(board, Material::silk, 0.06);
    canvas.within(board, [&] {
        inlayCloud(canvas, {box.width * 0.66, box.height - 10}, 1, gold.fade(0.24));
        inlayCloud(canvas, {box.width * 0.9, 26}, 0.7, gold.fade(0.16));
    });
    canvas.line(board, goldDeep.dark(0.4), 5);
    canvas.line(board, gold, 2.6);
    canvas.line(rect(box.inner(6), 5), gold.fade(0.3), 1);
}

/// Pale silk hemmed in its own colour, for dark words. With `flag`, a sign has a place at its left end.
void silkSlip(Canvas& canvas, const Values& values) {
    const Colour colour = values.colour("colour", lacquer);
    const Box box = canvas.all().inner(1.5);
    const Shape slip = rect(box, 8);
    canvas.fill(slip, {snow, snow.mix(colour, 0.13)});
    if (values.has("flag"))
        canvas.within(slip, [&] {
            const double height = canvas.height();
            const Shape flag = polygon({{0, 0}, {100, 0}, {86, height / 2}, {100, height}, {0, height}});
            inlayCloud(canvas, {box.width - 40, height * 0.9}, 0.8, colour.fade(0.16));
            canvas.fill(flag, {colour.light(0.15), colour.dark(0.25)});
            canvas.line(flag, gold, 2);
        });
    canvas.line(slip, colour, 2);
}

/// A line of gold between rows on lacquer.
void rankLine(Canvas& canvas, const Values&) {
    const double width = canvas.width(), foot = canvas.height() - 2;
    canvas.bothSides(width / 2, [&] {
        canvas.fill(rect({10, foot, width / 2 - 10, 1.4}), {gold.fade(0.1), gold.fade(0.6), Fill::across});
    });
}

/// What the number of a place stands on.
void rankRosette(Canvas& canvas, const Values&) {
    const Point middle = canvas.all().middle();
    const double radius = canvas.width() / 2 - 2;
    canvas.draw(petals(middle, 8, radius * 0.84, radius), {gold, goldDeep}, 1.2);
    canvas.fill(petals(middle, 8, radius * 0.76, radius * 0.9), {wood, woodDeep});
}

/// Dark lacquer with clouds inlaid, behind all rows.
void rankWall(Canvas& canvas, const Values&) {
    const Box box = canvas.all().inner(2);
    const Shape wall = rect(box, 8);
    canvas.fill(wall, {lacquerDeep.dark(0.55), woodDeep.dark(0.55)});
    canvas.grain(wall, Material::wood, 0.04, true);
    canvas.within(wall, [&] {
        for (int line = 0; line * 90 < box.height; ++line)
            for (double x = line % 2 * 110; x < box.width + 60; x += 220)
                inlayCloud(canvas, {x, 50.0 + line * 90}, 0.9, gold.fade(0.07));
    });
    canvas.innerShadow(wall, 14, {0, 0}, rgb(0x000000, 0.6));
    canvas.line(wall, goldDeep, 3);
}

/// What lies over the picture at the head of a ranking: a rim, and at the left a band of silk with a motto.
void rankHead(Canvas& canvas, const Values& values) {
    const Box box = canvas.all().inner(3);
    const double y = box.height * 0.7;
    const Shape band = path("M3 -34 H350 L328 0 L350 34 H3 Z").moved(0, y);
    canvas.innerShadow(rect(box), 12, {0, 0});
    canvas.shadow(band, 6);
    canvas.fill(band, {lacquer, lacquerDeep});
    canvas.grain(band, Material::silk, 0.08);
    canvas.line(band, gold, 2.4);
    canvas.line(path("M3 -27 H334 M3 27 H334").moved(0, y), gold.fade(0.5), 1);
    canvas.write(values.text("text"), {170, y},
                 {.size = 46, .colour = goldLight, .edge = lacquerDeep.dark(0.5), .edgeWidth = 6});
    for (const double x : {42.0, 298.0}) canvas.draw(petals({x, y}, 6, 5, 10), {goldLight, goldDeep}, 1.2);
    canvas.line(rect(box, 4), woodDeep, 6);
    canvas.line(rect(box, 4), gold, 3);
}

}  // namespace art
