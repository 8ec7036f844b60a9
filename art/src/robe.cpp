// Court dress, armour, working clothes. Empty hands rest in the sleeves, as manners ask.
#include "palette.h"
#include "person.h"

namespace art {

using namespace palette;

namespace {

constexpr double axis = 200;

/// Woven roundels, in rows, only where the cloth is.
void woven(Canvas& canvas, const Shape& cloth, Colour colour, int kind, double step = 44) {
    canvas.within(cloth, [&] {
        for (int row = 0; row < 15; ++row)
            for (int column = -6; column <= 6; ++column) {
                const Point at{axis + (column + (row % 2) * 0.5) * step, 165 + row * step * 0.7};
                if (kind % 3 == 0) canvas.line(petals(at, 4, 2, 8, 45), colour, 1.3);
                if (kind % 3 == 1) canvas.fill(petals(at, 5, 1.5, 6), colour);
                if (kind % 3 == 2)
                    canvas.line(path("M-10 3 Q-10 -4 -4 -3 Q0 -10 5 -4 Q11 -5 10 3 Z").moved(at.x, at.y), colour, 1.3);
            }
    });
}

void folds(Canvas& canvas, const char* lines, Colour cloth, double width = 2) {
    canvas.line(path(lines), cloth.dark(0.55).fade(0.5), width);
    canvas.line(path(lines).moved(2.4, 0), cloth.light(0.5).fade(0.25), width * 0.8);
}

Shape shoulders(double width, double bottom) {
    return symmetric(Shape()
                         .move({axis, 158})
                         .line({axis + 22, 160})
                         .curve({axis + width * 0.6, 172}, {axis + width, 176}, {axis + width + 4, 206})
                         .line({axis + width * 0.82, bottom}),
                     axis);
}

/// A white band with a coloured one on it, as collars have them.
void collar(Canvas& canvas, const Person& who, const Shape& course) {
    canvas.line(course, who.lining.dark(0.5), 17.4);
    canvas.line(course, who.lining.light(0.4), 15);
    canvas.line(course.moved(0, 4), who.trim.dark(0.5), 10);
    canvas.line(course.moved(0, 4), who.trim, 8);
}

void neck(Canvas& canvas, const Person& who) {
    collar(canvas, who, path("M170 164 C176 136 224 136 230 164"));
    const double half = who.woman ? 14 : 19;
    const Shape column = symmetric(Shape()
                                       .move({axis, 128})
                                       .line({axis + half, 128})
                                       .curve({axis + half, 158}, {axis + half + 3, 164}, {axis + half + 10, 172})
                                       .line({axis, 204}),
                                   axis);
    canvas.fill(column, {who.skin.mix(rgb(0x9a5a44), 0.5), who.skin.mix(rose, 0.1)});
}

/// Two bands that cross below the neck, left over right.
void crossedCollar(Canvas& canvas, const Person& who, double low) {
    collar(canvas, who, path("M170 164 Q178 192 206 216"));
    collar(canvas, who, Shape().move({230, 164}).curve({224, 192}, {206, 214}, {182, low}));
}

/// One wide sleeve, drawn for the right side of the picture; the other is its mirror.
struct Sleeve {
    Shape cloth, outside, forearm, hem;
};

Sleeve sleeve(double width, double drop) {
    const auto at = [](double x, double y) { return Point{axis + x, y}; };
    const double low = 392 + drop;
    const Point tip = at(width - 6, 177), elbow = at(width + 27, 292), corner = at(width + 6, low);
    const Point inner = at(width - 30, low + 3), cuffLow = at(-3, 328), cuffTop = at(-5, 287),
                pit = at(width - 17, 238);
    Sleeve result;
    result.outside = Shape()
                         .move(tip)
                         .curve(at(width + 15, 190), at(width + 23, 240), elbow)
                         .curve(at(width + 31, 330), at(width + 24, low - 22), corner)
                         .curve(at(width, low + 6), at(width - 14, low + 8), inner);
    result.hem = Shape().move(inner).curve(at(width * 0.45, low - 18), at(18, 360), cuffLow);
    result.forearm = Shape().move(cuffTop).curve(at(width * 0.3, 284), at(width * 0.6, 268), pit);
    result.cloth = Shape(result.outside)
                       .curve(at(width * 0.45, low - 18), at(18, 360), cuffLow)
                       .line(cuffTop)
                       .curve(at(width * 0.3, 284), at(width * 0.6, 268), pit)
                       .curve(at(width - 13, 215), at(width * 0.7, 182), at(width * 0.5, 168))
                       .close();
    return result;
}

void sleeves(Canvas& canvas, const Person& who, double width, double drop) {
    const auto [cloth, outside, forearm, hem] = sleeve(width, drop);
    const Colour ink = who.robe.dark(0.72);
    canvas.bothSides(axis, [&] {
        canvas.within(rect({0, 236, 400, 400}), [&] { canvas.shadow(cloth, 10, {-2, 4}, rgb(0x1c0a08, 0.4)); });
        canvas.fill(cloth, {who.robe.light(0.13), who.robe.dark(0.28)});
        woven(canvas, cloth, who.robe.light(0.42).fade(0.42), who.number);
        canvas.within(cloth, [&] {
            canvas.line(hem, who.trim.dark(0.45), 25);
            canvas.line(hem, who.trim, 21);
            canvas.line(hem.moved(4, -5), who.trim.light(0.5).fade(0.7), 2);
        });
        for (const auto& edge : {outside, forearm, hem}) canvas.line(edge, ink, 1.9);
        canvas.at({axis, 0}, 1, [&] {
            const double w = width;
            const Colour fold = ink.fade(0.45);
            canvas.line(Shape().move({w + 6, 214}).curve({w + 12, 256}, {w - 8, 296}, {44, 316}), fold, 2);
            canvas.line(Shape().move({w + 23, 282}).curve({w + 16, 322}, {w - 10, 346}, {w - 34, 356}), fold, 2);
            canvas.line(Shape().move({w + 12, 246}).curve({w + 10, 272}, {w - 24, 292}, {26, 300}), fold, 1.5);
        });
    });
    if (!who.holds.empty() || isArmed(who)) return;
    const Shape cuff = path("M183 284 Q200 278 217 284 L214 332 Q200 341 186 332 Z");  // hands in the sleeves
    canvas.draw(cuff, {who.trim.light(0.25), who.trim.dark(0.15)}, 1.7);
    canvas.line(path("M191 284 Q204 300 212 331"), who.trim.dark(0.5).fade(0.7), 1.6);
    canvas.line(path("M187 290 L189 328 M213 290 L211 322"), who.trim.light(0.6).fade(0.8), 1.6);
}

/// Waves around a mountain: who wears them rules what lies between.
void seaAtHem(Canvas& canvas, double hem) {
    canvas.draw(path("M176 582 L172 524 L188 536 L200 498 L212 536 L228 524 L224 582 Z"), {jadeLight, jadeDeep}, 1.5);
    for (const auto& [y, colour] : {std::pair{548.0, jade}, {558.0, lacquer}, {568.0, snow}, {578.0, indigo}})
        for (double x = axis - hem - 10; x < axis + hem + 10; x += 24)
            for (const double radius : {14.0, 8.5})
                canvas.draw(circle({x + (y == 558 || y == 578 ? 12 : 0), y + 10}, radius),
                            colour.light(radius < 10 ? 0.5 : 0), 1.1);
}

void lowerRobe(Canvas& canvas, const Person& who, double waist, double hem, Colour cloth) {
    const Shape skirt = symmetric(Shape()
                                      .move({axis, 236})
                                      .line({axis + waist, 236})
                                      .curve({axis + waist + 8, 340}, {axis + hem - 6, 470}, {axis + hem, 566})
                                      .curve({axis + hem * 0.6, 584}, {axis + hem * 0.3, 580}, {axis, 582}),
                                  axis);
    canvas.draw(skirt, {cloth.light(0.08), cloth.dark(0.3)}, 1.8);
    woven(canvas, skirt, cloth.light(0.4).fade(0.35), who.number + 1, 50);
    folds(canvas,
          "M160 300 Q150 440 134 568 M182 300 Q178 450 172 576 M220 300 Q224 450 230 576 M240 300 Q250 440 266 568",
          cloth, 2.4);
    canvas.within(skirt, [&] {
        const Shape edge = Shape()
                               .move({axis - hem - 4, 564})
                               .curve({axis - hem * 0.5, 586}, {axis + hem * 0.5, 586}, {axis + hem + 4, 564});
        canvas.line(edge, who.trim.dark(0.4), 25);
        canvas.line(edge, who.trim, 21);
        if (who.title == 2) seaAtHem(canvas, hem);
    });
}

void officialsRobe(Canvas& canvas, const Person& who) {
    for (const double side : {-1.0, 1.0})
        canvas.draw(path("M-22 0 Q-24 -16 0 -16 Q22 -14 22 0 Z").moved(axis + side * 34, 593),
                    {rgb(0x4a3a3c), rgb(0x1e1618)}, 1.5);
    lowerRobe(canvas, who, 62, 92, who.robe);
    const Shape chest = shoulders(84, 300);
    canvas.draw(chest, {who.robe.light(0.13), who.robe.dark(0.12)}, 1.8);
    woven(canvas, chest, who.robe.light(0.42).fade(0.4), who.number);
    neck(canvas, who);
    if (who.trade == Trade::official) {
        canvas.line(path("M172 160 Q200 202 228 160"), who.lining.light(0.6), 11);
        canvas.line(path("M170 164 Q200 212 230 164"), who.trim.dark(0.4), 10);
        canvas.line(path("M170 164 Q200 212 230 164"), who.trim, 7);
        drawBadge(canvas, who);
    } else {
        crossedCollar(canvas, who, 262);
    }
    drawSling(canvas, who);
    canvas.draw(rect({axis - 66, 272, 132, 17}, 4), {lacquer.dark(0.2), lacquerDeep}, 1.4);
    for (int i = -2; i <= 2; ++i) canvas.draw(rect({axis + i * 25 - 8.0, 274.5, 16, 12}, 3), {jadeLight, jade}, 1);
    sleeves(canvas, who, 82, 10);
    canvas.line(path("M258 290 Q262 350 258 420"), who.trim, 2.6);
    canvas.draw(circle({258, 428}, 9), {jadeLight, jade}, 1.2);
    canvas.line(path("M255 438 V470 M258 438 V474 M261 438 V470"), lacquer, 2);
}

/// The bright disc that guards the heart, and the belt with a lion's face.
void mirrorAndBelt(Canvas& canvas, Colour steel) {
    canvas.draw(circle({axis, 240}, 25), {goldLight, goldDeep}, 1.8);
    canvas.draw(circle({axis, 240}, 17), {steel.light(0.6), steel}, 1.4);
    canvas.draw(path("M136 282 H264 V304 Q200 314 136 304 Z"), {lacquer, lacquerDeep}, 1.6);
    canvas.draw(path("M184 276 H216 L222 294 L200 312 L178 294 Z"), {goldLight, goldDeep}, 1.4);
    canvas.fill(circle({188, 290}, 2.4), woodDeep);
    canvas.fill(circle({212, 290}, 2.4), woodDeep);
}

/// Open, of leather.
void vest(Canvas& canvas, Colour leather) {
    canvas.bothSides(axis, [&] {
        const Shape side =
            path("M232 166 C256 172 270 178 276 204 C262 260 264 300 272 376 L228 384 Q222 280 240 210 Z");
        canvas.draw(side, {leather.light(0.2), leather.dark(0.2)}, 1.7);
        canvas.line(path("M246 176 Q228 280 236 376"), leather.light(0.45).fade(0.7), 1.6);
    });
}

void scarf(Canvas& canvas, Colour cloth) {
    canvas.draw(path("M222 190 L250 262 L232 254 L224 270 L206 200 Z"), {cloth, cloth.dark(0.25)}, 1.5);
    canvas.draw(path("M156 158 Q200 186 244 158 Q250 182 226 200 Q200 214 174 200 Q150 182 156 158 Z"),
                {cloth.light(0.2), cloth.dark(0.15)}, 1.7);
    canvas.line(path("M162 172 Q200 200 238 172 M172 190 Q200 204 228 188"), cloth.dark(0.5).fade(0.6), 1.6);
    canvas.draw(circle({218, 196}, 9), {cloth.light(0.25), cloth.dark(0.1)}, 1.4);
}

/// Arms hang, bend towards a tool in the fist or a thing in both, or reach for the cords of a yoke.
void arms(Canvas& canvas, const Person& who, const Fill& upper, const Fill& lower) {
    constexpr Point shoulder{276, 200};
    const auto arm = [&](bool bent) {
        canvas.draw(path("M268 190 C306 200 312 260 306 318 L274 326 C270 280 262 240 252 214 Z"), upper, 1.6);
        if (bent)
            return canvas.draw(path("M273 296 L307 290 C316 336 298 352 278 338 L246 310 L262 286 Z"), lower, 1.5);
        canvas.draw(path("M269 299 L309 294 L302 362 L281 364 Z"), lower, 1.5);
        drawFist(canvas, {292, 374}, who.skin, 80);
    };
    if (!who.yoke.empty())
        return canvas.bothSides(axis, [&] {
            canvas.at(
                shoulder, 1,
                [&] {
                    canvas.at({-shoulder.x, -shoulder.y}, 1, [&] { arm(false); });
                },
                -16);
        });
    arm(!who.holds.empty() || isArmed(who));
    canvas.mirror(axis, [&] { arm(!who.holds.empty()); });
}

void generalsArmour(Canvas& canvas, const Person& who) {
    const Colour steel = who.number % 2 ? rgb(0x8d97a3) : rgb(0xb58a4a);
    canvas.fill(path("M112 190 C60 300 66 470 48 560 Q200 600 352 560 C334 470 340 300 288 190 Z"),
                {lacquer.light(0.05), lacquerDeep});
    folds(canvas, "M92 300 Q84 440 74 560 M308 300 Q316 440 326 560", lacquer, 2.4);
    for (const double side : {-1.0, 1.0})
        canvas.draw(path("M-24 0 Q-26 -40 -14 -70 L14 -70 Q24 -30 24 0 Z").moved(axis + side * 36, 592),
                    {rgb(0x5a4640), rgb(0x241a1a)}, 1.5);
    lowerRobe(canvas, who, 64, 84, who.robe);
    const auto scales = [&](const Shape& plate) {
        canvas.draw(plate, {steel.light(0.3), steel.dark(0.35)}, 1.8);
        canvas.within(plate, [&] {
            for (int row = 0; row < 34; ++row)
                for (int column = -12; column <= 12; ++column)
                    canvas.line(
                        path("M-6 -5 Q-6 5 0 6 Q6 5 6 -5").moved(axis + (column + row % 2 * 0.5) * 12, 170 + row * 9),
                        steel.dark(0.6).fade(0.55), 1.1);
        });
        canvas.line(plate, gold, 2.6);
    };
    canvas.bothSides(axis, [&] { scales(path("M206 300 L262 296 Q276 380 268 440 Q236 452 210 440 Z")); });
    scales(shoulders(74, 300));
    neck(canvas, who);
    canvas.line(path("M168 160 Q200 200 232 160"), lacquer, 13);
    canvas.line(path("M166 166 Q200 208 234 166"), gold, 3);
    mirrorAndBelt(canvas, steel);
    drawSling(canvas, who);
    arms(canvas, who, {who.robe.light(0.1), who.robe.dark(0.3)}, {steel.light(0.2), steel.dark(0.3)});
    canvas.bothSides(axis, [&] { scales(path("M238 168 C274 166 306 186 310 236 C288 250 262 240 246 222 Z")); });
    if (who.scarf.alpha > 0) scarf(canvas, who.scarf);
}

/// For whoever works, or robs: a short coat over trousers, the sleeves rolled up.
void shortCoat(Canvas& canvas, const Person& who) {
    const Colour trousers = who.lining.mix(who.robe, 0.25).dark(0.3), straw = rgb(0xc9a35a);
    canvas.bothSides(axis, [&] {
        canvas.draw(path("M208 500 L212 578 H238 L242 500 Z"), {who.skin, who.skin.mix(rose, 0.3)}, 1.5);
        canvas.line(path("M211 548 L239 566 M239 548 L211 566"), straw.dark(0.2), 3);
        canvas.draw(path("M206 592 Q204 574 224 572 Q248 574 250 592 Z"), {straw, straw.dark(0.3)}, 1.5);
        canvas.draw(path("M198 380 H262 Q264 460 250 530 Q226 540 202 530 Z"),
                    {trousers.light(0.12), trousers.dark(0.15)}, 1.7);
        canvas.line(path("M236 410 Q238 470 230 524"), trousers.dark(0.5).fade(0.5), 2);
    });
    const Shape coat = symmetric(Shape()
                                     .move({axis, 158})
                                     .line({axis + 22, 160})
                                     .curve({axis + 48, 172}, {axis + 74, 176}, {axis + 78, 206})
                                     .curve({axis + 62, 260}, {axis + 62, 300}, {axis + 76, 404})
                                     .curve({axis + 40, 416}, {axis + 20, 414}, {axis, 416}),
                                 axis);
    canvas.draw(coat, {who.robe.light(0.13), who.robe.dark(0.25)}, 1.8);
    folds(canvas, "M170 320 Q166 360 158 404 M232 320 Q236 360 246 404 M206 322 V410", who.robe);
    canvas.within(coat, [&] { canvas.line(path("M118 410 Q200 424 282 410"), who.trim.dark(0.1), 9); });
    neck(canvas, who);
    crossedCollar(canvas, who, 286);
    drawSling(canvas, who);
    canvas.draw(path("M134 292 Q200 304 266 292 L268 314 Q200 326 132 314 Z"),
                {who.trim.light(0.1), who.trim.dark(0.25)}, 1.5);
    canvas.draw(path("M176 314 L168 366 L182 372 L190 318 Z M188 318 L192 358 L204 356 L198 318 Z"),
                {who.trim, who.trim.dark(0.25)}, 1.4);
    if (who.trade == Trade::rogue) vest(canvas, who.trim.dark(0.45));
    const Colour bare = who.skin.mix(rose, 0.16), leather = wood.light(0.05);
    if (who.trade == Trade::rogue) arms(canvas, who, {who.skin, bare}, {leather.light(0.15), leather.dark(0.25)});
    else arms(canvas, who, {who.skin, bare}, {who.skin.light(0.1), bare});
    canvas.bothSides(axis, [&] {
        canvas.draw(path("M258 258 Q290 270 321 252 L318 236 L262 240 Z"), who.robe.dark(0.55), 1.4);
        canvas.draw(
            path("M248 172 C284 172 312 194 322 250 Q306 246 292 254 Q276 252 258 260 C262 236 258 218 246 204"),
            {who.robe.light(0.14), who.robe.dark(0.2)}, 1.7);
        canvas.line(path("M258 257 Q276 249 292 251 Q306 243 321 247"), who.lining.light(0.2), 7);
        canvas.line(path("M262 196 Q284 214 284 246 M300 204 Q310 226 308 240"), who.robe.dark(0.5).fade(0.5), 2);
    });
    if (who.scarf.alpha > 0) scarf(canvas, who.scarf);
}

void shawl(Canvas& canvas, const char* outline, Colour colour) {
    canvas.bothSides(axis, [&] {
        const Shape cloth = path(outline);
        canvas.fill(cloth, {colour.light(0.55).fade(0.82), colour.light(0.2).fade(0.82)});
        canvas.line(cloth, colour.dark(0.45).fade(0.7), 1.3);
    });
}

void ladysDress(Canvas& canvas, const Person& who) {
    shawl(canvas,
          "M206 196 C300 176 356 246 330 322 C318 356 290 356 262 330 L268 314 C290 332 306 330 314 312 C330 250 290 "
          "200 206 214 Z",
          who.trim);
    lowerRobe(canvas, who, 46, 104, who.lining);
    shawl(canvas,
          "M254 318 C288 356 290 420 278 462 C270 500 288 532 302 560 L322 550 C306 522 291 496 297 464 C309 418 307 "
          "350 270 308 Z",
          who.trim);
    const Shape chest = shoulders(60, 300);
    canvas.draw(chest, {who.robe.light(0.13), who.robe.dark(0.12)}, 1.6);
    woven(canvas, chest, who.robe.light(0.42).fade(0.4), who.number);
    neck(canvas, who);
    crossedCollar(canvas, who, 262);
    drawSling(canvas, who);
    sleeves(canvas, who, 60, 22);
    const Shape ribbons = path(
        "M193 334 Q184 400 190 490 L200 482 Q194 400 201 336 Z M199 334 Q210 400 204 508 L215 500 Q218 400 207 334 Z");
    canvas.draw(ribbons, {who.trim.light(0.2), who.trim.dark(0.1)}, 1.3);
    canvas.line(circle({203, 392}, 9), jade.dark(0.5), 6.5);
    canvas.line(circle({203, 392}, 9), jadeLight, 4.5);
}

}  // namespace

void drawRobe(Canvas& canvas, const Person& who) {
    if (who.trade == Trade::general) return generalsArmour(canvas, who);
    if (isBareArmed(who)) return shortCoat(canvas, who);
    if (who.trade == Trade::lady || who.trade == Trade::maid) return ladysDress(canvas, who);
    officialsRobe(canvas, who);
}

}  // namespace art
