// Armour, and the short coats of those who work, rob or play.
#include "palette.h"
#include "robe.h"

namespace art {

using namespace palette;

namespace {

// Dresses the trunk and legs of a figure, in units whose middle line is x = 200. generalsArmour
// and shortCoat paint from back to front: first what hangs below, then, inside inTrunk, the chest
// or coat, and inside turned the details of the front. Sling and scarf follow after turned,
// because they lie over those details. inPrison draws nothing but changes a copy of the person.
// steelOf and drawScales also serve the armoured arms, so that sleeves and breast match.
constexpr double axis = 200;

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
    // The path is the right half, and its mirror image about the axis is the left. At the hem the
    // inner edges lie at 228 and 172, so a gap of 56 stays open.
    canvas.bothSides(axis, [&] {
        const Shape side =
            path("M232 166 C256 172 268 178 272 204 C260 260 262 300 270 376 L228 384 Q222 280 240 210 Z");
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

/// Trousers to below the knee, bare shins with the straps of straw sandals; children wear cloth to the shoes.
void legs(Canvas& canvas, const Person& who) {
    const bool child = who.trade == Trade::child;
    const Colour trousers = who.lining.mix(who.robe, 0.25).dark(child ? 0.05 : 0.3), straw = rgb(0xc9a35a);
    for (const int i : {0, 1}) {
        // For a child the foot rises by 84, the knee by 0.6 of that (50.4) and the hip by 0.3
        // (25.2), so the leg shrinks towards the waist but keeps its pose.
        const Point shorter{0, child ? -84.0 : 0},
            foot = who.pose.feet[i] + shorter, knee = who.pose.knees[i] + Point{0, 30} + shorter * 0.6,
            hip = who.pose.waist + Point{i ? 30.0 : -30.0, 90} + shorter * 0.3, ankle = foot - Point{0, 14};
        const Point cuff = between(knee, ankle, child ? 0.86 : 0.4);
        canvas.draw(taper(knee, 15, ankle, 10), {who.skin, who.skin.mix(rose, 0.3)}, 1.5);
        const Point strap = between(cuff, ankle, 0.6);
        canvas.line(path("M-13 -9 L13 9 M13 -9 L-13 9").moved(strap.x, strap.y), straw.dark(0.2), 3);
        const Colour shoe = child ? lacquer : straw;
        canvas.draw(path("M-22 4 Q-24 -14 -4 -17 Q20 -15 22 4 Z").moved(foot.x, foot.y), {shoe, shoe.dark(0.3)}, 1.5);
        const Shape leg = taper(hip, 33, knee, 25).add(taper(knee, 25, cuff, 21));
        // The outline is stroked before the fill, which then covers its inner half and the lines
        // where both pieces overlap at the knee. The other way round, a seam would cross the
        // trousers.
        canvas.line(leg, trousers.dark(0.8), 3.6);
        canvas.fill(leg, {trousers.light(0.12), trousers.dark(0.15)});
        canvas.line(Shape().move(hip + Point{6, 20}).line(knee).line(between(knee, cuff, 0.8)),
                    trousers.dark(0.5).fade(0.5), 2);
    }
}

/// Children wear a lock of gold, so that no ghost can take them away.
void luckyLock(Canvas& canvas) {
    canvas.line(path("M168 172 Q200 260 232 172"), goldDeep, 5);
    canvas.line(path("M168 172 Q200 260 232 172"), goldLight, 2.6);
    canvas.draw(path("M178 232 Q200 218 222 232 Q224 258 200 262 Q176 258 178 232 Z"), {goldLight, gold}, 1.6);
    canvas.line(path("M192 240 H208 M200 232 V250"), lacquer, 2.4);
}

}  // namespace

Colour steelOf(const Person& who) { return who.number % 2 ? rgb(0x8d97a3) : rgb(0xb58a4a); }

void drawScales(Canvas& canvas, const Shape& plate, Colour steel) {
    // Built at the first call and kept: 34 rows of 25 scales, 12 apart across and 9 down, odd rows
    // shifted by 6. Their middles span x from 56 to 350 and y from 170 to 467. A plate outside
    // that field would stay bare, so shoulder plates are drawn here and then moved.
    static const Shape rows = [] {
        Shape all;
        for (int row = 0; row < 34; ++row)
            for (int column = -12; column <= 12; ++column)
                all.add(path("M-6 -5 Q-6 5 0 6 Q6 5 6 -5").moved(axis + (column + row % 2 * 0.5) * 12, 170 + row * 9));
        return all;
    }();
    canvas.draw(plate, {steel.light(0.3), steel.dark(0.35)}, 1.8);
    canvas.within(plate, [&] { canvas.line(rows, steel.dark(0.6).fade(0.55), 1.1); });
    canvas.line(plate, gold, 2.6);
}

void generalsArmour(Canvas& canvas, const Person& who) {
    const Colour steel = steelOf(who);
    cape(canvas, who, lacquer);
    lowerRobe(canvas, who, 62, 50, who.robe);
    inTrunk(canvas, who, [&] {
        // The flaps hang straight down to about 440, so whoever sits goes without. The belt,
        // painted later, covers their upper edge near 300.
        if (!who.pose.seated)
            canvas.bothSides(axis, [&] {
                drawScales(canvas, path("M206 300 L262 296 Q276 380 268 440 Q236 452 210 440 Z"), steel);
            });
        const Shape chest = trunk(who.woman ? 62 : 74, who.woman ? 56 : 68, who.woman ? 50 : 62);
        drawScales(canvas, chest, steel);
        neck(canvas, who);
        turned(canvas, who, [&] {
            canvas.line(path("M168 160 Q200 200 232 160"), lacquer, 13);
            // In the middle this curve lies at 187 and the red one at 180, so the gold follows the
            // lower edge of a band 13 wide.
            canvas.line(path("M166 166 Q200 208 234 166"), gold, 3);
            mirrorAndBelt(canvas, steel);
        });
        drawSling(canvas, who, chest);
        if (who.scarf.alpha > 0) scarf(canvas, who.scarf);
    });
}

Person inPrison(Person who) {
    who.trade = Trade::worker;
    // The trim has to take the robe's colour before the robe turns pale, or both would be pale. A
    // scarf with alpha 0 counts as none. The field "over" stays as it is, and shortCoat reads it
    // for the patch.
    who.trim = who.robe;
    who.robe = rgb(0xe9dfc6);
    who.scarf = {0, 0, 0, 0};
    return who;
}

/// 囚: so that nobody takes him for a guest.
static void prisonersPatch(Canvas& canvas) {
    canvas.draw(circle({axis, 238}, 26), {snow, paper}, 1.8);
    canvas.write("囚", {axis, 238}, {.size = 33, .colour = ink});
}

void shortCoat(Canvas& canvas, const Person& who) {
    const bool child = who.trade == Trade::child;
    const double low = child ? 372 : 404;
    legs(canvas, who);
    inTrunk(canvas, who, [&] {
        const Shape coat = symmetric(Shape()
                                         .move({axis, 158})
                                         .line({axis + 22, 160})
                                         .curve({axis + 48, 172}, {axis + 66, 176}, {axis + 70, 206})
                                         .curve({axis + 62, 260}, {axis + 62, 300}, {axis + (child ? 80 : 74), low})
                                         .curve({axis + 40, low + 12}, {axis + 20, low + 10}, {axis, low + 12}),
                                     axis);
        canvas.draw(coat, {who.robe.light(0.13), who.robe.dark(0.25)}, 1.8);
        canvas.within(coat, [&] {
            folds(canvas, "M170 320 Q166 360 158 404 M232 320 Q236 360 246 404 M206 322 V410", who.robe);
            // In the middle the band's line lies at low + 13, just under the hem at low + 12. The
            // clip cuts off what is below, so of a width of 9 about 3.5 shows, and of a child's 16
            // about 7.
            canvas.line(path("M118 6 Q200 20 282 6").moved(0, low), who.trim.dark(0.1), child ? 16 : 9);
        });
        neck(canvas, who);
        turned(canvas, who, [&] {
            crossedCollar(canvas, who, 286);
            // This leaves the lambda, not shortCoat: a child gets no sash, but sling and scarf
            // still follow.
            if (child) return luckyLock(canvas);
            canvas.draw(path("M134 292 Q200 304 266 292 L268 314 Q200 326 132 314 Z"),
                        {who.trim.light(0.1), who.trim.dark(0.25)}, 1.5);
            canvas.draw(path("M176 314 L168 366 L182 372 L190 318 Z M188 318 L192 358 L204 356 L198 318 Z"),
                        {who.trim, who.trim.dark(0.25)}, 1.4);
        });
        drawSling(canvas, who, coat);
        if (who.trade == Trade::rogue) vest(canvas, who.trim.dark(0.45));
        if (who.over == "prison" && showsChest(who)) prisonersPatch(canvas);
        if (who.scarf.alpha > 0) scarf(canvas, who.scarf);
    });
}

}  // namespace art
