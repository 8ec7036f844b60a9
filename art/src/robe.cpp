// Court dress, from the collar to the hem. It hangs on the joints of whoever wears it.
#include "robe.h"
#include <algorithm>
#include "palette.h"

namespace art {

using namespace palette;

namespace {

// Dresses a person in layers painted from back to front, so that later layers hide the raw edges
// of earlier ones. Skirts, capes and aprons are placed on the canvas from the joints of the pose.
// Chest, collar and belt are drawn upright around x 200 instead, and inTrunk carries them to the
// waist with the lean and the build, while turned slants their front. The two ways must meet at
// the waist, so the skirt starts above the belt that covers the seam. The trade decides which
// dress is painted, and the arms come last.
constexpr double axis = 200;

/// A white band with a coloured one on it, as collars have them.
void collar(Canvas& canvas, const Person& who, const Shape& course) {
    // A dark stroke lies under each lighter one: 17.4 under 15 leaves a rim of 1.2 on either side,
    // 10 under 8 leaves 1. The wide pair must come first, or it would bury the narrow one.
    canvas.line(course, who.lining.dark(0.5), 17.4);
    canvas.line(course, who.lining.light(0.4), 15);
    canvas.line(course.moved(0, 4), who.trim.dark(0.5), 10);
    canvas.line(course.moved(0, 4), who.trim, 8);
}

/// Waves around a mountain: who wears them rules what lies between.
void seaAtHem(Canvas& canvas, double hem) {
    canvas.draw(path("M176 582 L172 524 L188 536 L200 498 L212 536 L228 524 L224 582 Z"), {jadeLight, jadeDeep}, 1.5);
    // Later rows cover the lower part of earlier ones. The rows at 558 and 578 are set off by 12,
    // half the spacing of 24, so that crests fall between crests. The circle of 14 precedes the
    // paler one of 8.5, which it would otherwise hide.
    for (const auto& [y, colour] : {std::pair{548.0, jade}, {558.0, lacquer}, {568.0, snow}, {578.0, indigo}})
        for (double x = axis - hem - 10; x < axis + hem + 10; x += 24)
            for (const double radius : {14.0, 8.5})
                canvas.draw(circle({x + (y == 558 || y == 578 ? 12 : 0), y + 10}, radius),
                            colour.light(radius < 10 ? 0.5 : 0), 1.1);
}

/// From the waist over hips and knees to the hem. Of whoever sits, it falls from the lap.
Shape skirt(const Pose& pose, double waist, double flare) {
    // One formula serves both edges: s is -1 for the joints at index 0 and 1 for those at index 1,
    // and turns each width outwards.
    const auto side = [&](double s) {
        const Point knee = pose.knees[s > 0], foot = pose.feet[s > 0];
        const Point top = pose.ofTrunk({axis + s * waist, 270}), hem = foot + Point{s * flare, -20};
        struct {
            Point top, hip, bend, hollow, hem;
        } line{top, {pose.waist.x + s * (waist + 8), pose.waist.y + 60}, {}, knee + Point{s * flare, 36}, hem};
        // The skirt falls from the knee when that lies further out than the waist is wide: at a
        // waist of 58, a knee 70 to its side takes the bend along, one at 40 leaves it at the hip.
        // Only the seated outline uses the bend.
        const bool lap = s * (knee.x - pose.waist.x) > waist;
        line.bend = lap ? knee + Point{s * 32, 4} : pose.waist + Point{s * (waist + 28), 84};
        return line;
    };
    const auto left = side(-1), right = side(1);
    // The outline runs down the right edge, along the hem and up the left, so the left curves take
    // their points in reverse. Control points 18 below the lower end make a level hem sag by 13.5.
    const double low = std::max(left.hem.y, right.hem.y) + 18;
    Shape result = Shape().move(right.top);
    const auto half = [](const auto& line) { return between(line.bend, line.hem, 0.4); };
    if (pose.seated)
        result.curve(right.top + Point{14, 20}, right.bend + Point{-4, -40}, right.bend)
            .curve(right.bend + Point{4, 34}, half(right), right.hem);
    else result.curve(right.hip, right.hollow, right.hem);
    result.curve({between(left.hem, right.hem, 0.8).x, low}, {between(left.hem, right.hem, 0.2).x, low}, left.hem);
    if (pose.seated)
        result.curve(half(left), left.bend + Point{-4, 34}, left.bend)
            .curve(left.bend + Point{4, -40}, left.top + Point{-14, 20}, left.top);
    else result.curve(left.hollow, left.hip, left.top);
    return result.close();
}

/// Folds run from the waist, or the lap, to the hem.
void skirtFolds(Canvas& canvas, const Pose& pose, double waist, double flare, Colour cloth) {
    Shape lines;
    // Each part is a share of the width: at a waist of 58, 0.14 starts 41.8 left of the axis and
    // 0.86 as far to the right. Knee and hem lines are widened by the flare, so the folds fan out.
    for (const double part : {0.14, 0.32, 0.5, 0.68, 0.86}) {
        const Point top = pose.ofTrunk({axis + (part - 0.5) * 2 * waist, 284}),
                    knee = between(pose.knees[0] - Point{flare * 0.7, 0}, pose.knees[1] + Point{flare * 0.7, 0}, part),
                    hem = between(pose.feet[0] - Point{flare, 14}, pose.feet[1] + Point{flare, -14}, part);
        // Over a lap the fold breaks in two: this piece crosses the thigh and ends just past the
        // knee, and the next begins a little lower on the shin.
        if (pose.seated)
            lines.move(between(top, knee, 0.5)).curve(between(top, knee, 0.8), knee, between(knee, hem, 0.12));
        lines.move(pose.seated ? between(knee, hem, 0.2) : between(top, knee, 0.2))
            .curve(knee, between(knee, hem, 0.5), hem);
    }
    canvas.line(lines, cloth.dark(0.55).fade(0.5), 2.2);
    canvas.line(lines.moved(2.4, 0), cloth.light(0.5).fade(0.25), 1.8);
}

}  // namespace

/// Woven roundels, in rows, only where the cloth is.
void woven(Canvas& canvas, const Shape& cloth, Colour colour, int kind, double step) {
    // Built once and shared by later calls. The kind wraps around after three, so a person's
    // number can be passed as it is, but a negative one would give a negative index.
    static const Shape figures[] = {petals({0, 0}, 4, 2, 8, 45), petals({0, 0}, 5, 1.5, 6),
                                    path("M-10 3 Q-10 -4 -4 -3 Q0 -10 5 -4 Q11 -5 10 3 Z")};
    Shape all;
    // Odd rows move by half a step. At a step of 44 the rows lie 30.8 apart, from y 165 to about
    // 596, which is more than a chest needs; the clip cuts off the rest.
    for (int row = 0; row < 15; ++row)
        for (int column = -4; column <= 4; ++column)
            all.add(figures[kind % 3].moved(axis + (column + (row % 2) * 0.5) * step, 165 + row * step * 0.7));
    canvas.within(cloth, [&] { kind % 3 == 1 ? canvas.fill(all, colour) : canvas.line(all, colour, 1.3); });
}

// The light line, 2.4 to the right of the dark one, makes the crease look raised. The width is
// that of the dark line: 2 gives 1.6 for the light.
void folds(Canvas& canvas, const char* lines, Colour cloth, double width) {
    canvas.line(path(lines), cloth.dark(0.55).fade(0.5), width);
    canvas.line(path(lines).moved(2.4, 0), cloth.light(0.5).fade(0.25), width * 0.8);
}

void neck(Canvas& canvas, const Person& who) {
    // The collar goes first because the neck has to cover the part that runs behind it.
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
    // This band ends at y 216 underneath the second, which is painted over it. Only the second
    // follows low.
    collar(canvas, who, path("M170 164 Q178 192 206 216"));
    collar(canvas, who, Shape().move({230, 164}).curve({224, 192}, {206, 214}, {182, low}));
}

void lowerRobe(Canvas& canvas, const Person& who, double waist, double flare, Colour cloth) {
    const Pose& pose = who.pose;
    // The skirt is drawn outside inTrunk, so the build has to be applied by hand here. A build of
    // 1.2 turns a waist of 58 into 69.6, but a flare of 58 only into 63.8.
    waist *= who.build;
    flare *= 0.5 + who.build / 2;
    for (int i : {0, 1})
        canvas.draw(path("M-20 0 Q-22 -14 0 -16 Q20 -14 20 0 Q0 5 -20 0 Z").moved(pose.feet[i].x, pose.feet[i].y + 3),
                    {who.woman ? who.trim : rgb(0x4a3a3c), who.woman ? who.trim.dark(0.4) : rgb(0x1e1618)}, 1.5);
    const Shape whole = skirt(pose, waist, flare);
    canvas.draw(whole, {cloth.light(0.08), cloth.dark(0.3)}, 1.8);
    woven(canvas, whole, cloth.light(0.4).fade(0.35), who.number + 1, 50);
    // The border is stroked along a line close to the hem, so nearly half of its width of 25 would
    // hang below the cloth without this clip. The clip also trims the waves, which stand at fixed
    // places whatever the pose.
    canvas.within(whole, [&] {
        skirtFolds(canvas, pose, waist, flare, cloth);
        const Point left = pose.feet[0] - Point{flare + 4, 22}, right = pose.feet[1] + Point{flare + 4, -22};
        const double low = std::max(left.y, right.y) + 18;
        const Shape edge =
            Shape().move(left).curve({between(left, right, 0.2).x, low}, {between(left, right, 0.8).x, low}, right);
        canvas.line(edge, who.trim.dark(0.4), 25);
        canvas.line(edge, who.trim, 21);
        if (who.title == 2) seaAtHem(canvas, 92);
    });
}

void inTrunk(Canvas& canvas, const Person& who, const std::function<void()>& work) {
    canvas.at(
        who.pose.waist, 1,
        [&] {
            // Scaling between the two moves widens the body around its own axis: at a build of
            // 1.2, x 258 ends up 69.6 from the waist instead of 58. The inner move then brings
            // (200, 285) onto the waist.
            cairo_scale(canvas.pen(), who.build, 1);
            canvas.at({-axis, -285}, 1, work);
        },
        who.pose.lean);
}
void turned(Canvas& canvas, const Person& who, const std::function<void()>& work) {
    const double slant = who.pose.turn * 0.16;
    cairo_save(canvas.pen());
    // A shear that adds slant * (y - 165) to x. The collar's height stays put and lower parts
    // slide further: with a turn of 0.5, a point at y 265 moves by 8.
    const cairo_matrix_t matrix{1, 0, slant, 1, -slant * 165, 0};
    cairo_transform(canvas.pen(), &matrix);
    work();
    cairo_restore(canvas.pen());
}

// Outlines the right half and mirrors it. The chest is a control point that only pulls the curve,
// while the shoulder reaches 4 further out than its number and the waist is met exactly at y 290.
Shape trunk(double shoulder, double chest, double waist) {
    return symmetric(Shape()
                         .move({axis, 158})
                         .line({axis + 22, 160})
                         .curve({axis + shoulder * 0.7, 174}, {axis + shoulder, 176}, {axis + shoulder + 4, 200})
                         .curve({axis + chest, 236}, {axis + waist, 250}, {axis + waist, 290}),
                     axis);
}

/// It blows away from where somebody leans.
void cape(Canvas& canvas, const Person& who, Colour colour) {
    // The shoulders follow the trunk but the hem doesn't: a lean of 6 shifts it by 30 the other
    // way. Callers must paint the cape before the robe, as it hangs behind.
    const double wide = who.woman ? 118 : 152, shoulder = who.woman ? 58 : 82,
                 blown = who.pose.waist.x - who.pose.lean * 5;
    const Point left = who.pose.ofTrunk({axis - shoulder, 184}), right = who.pose.ofTrunk({axis + shoulder, 184});
    const Shape cloth = Shape()
                            .move(left)
                            .curve(left + Point{-wide * 0.3, 120}, {blown - wide + 14, 470}, {blown - wide, 560})
                            .curve({blown - wide * 0.4, 590}, {blown + wide * 0.4, 590}, {blown + wide, 560})
                            .curve({blown + wide - 14, 470}, right + Point{wide * 0.3, 120}, right)
                            .close();
    canvas.draw(cloth, {colour.light(0.05), colour.dark(0.45)}, 1.8);
    for (const double s : {-1.0, 1.0})
        canvas.line(
            Shape()
                .move(between(left, right, (1 + s) / 2) + Point{s * 12, 110})
                .curve({blown + s * wide * 0.8, 420}, {blown + s * wide * 0.82, 500}, {blown + s * wide * 0.8, 562}),
            colour.dark(0.55).fade(0.6), 2.4);
}

namespace {

/// A long strip of gauze that runs behind the back and floats from both elbows.
void shawl(Canvas& canvas, const Person& who) {
    const Colour gauze = who.trim;
    const Point back = who.pose.ofTrunk({axis, 250});
    const auto end = path(
                         "M40 -40 C86 -60 104 0 78 40 C56 90 120 130 96 206 L118 222 C146 140 84 100 104 50 C130 -20 "
                         "96 -92 34 -58 Z")
                         .moved(back.x, back.y);
    for (const Shape& strip : {end, end.mirrored(back.x)}) {
        canvas.fill(strip, {gauze.light(0.55).fade(0.85), gauze.light(0.2).fade(0.85)});
        canvas.line(strip, gauze.dark(0.45).fade(0.7), 1.3);
    }
}

void apron(Canvas& canvas, const Person& who) {
    // Only the starting point follows the trunk, so the apron hangs straight down from a leaning
    // waist. Cloth, stripe and pocket share one shift and must keep it to stay together.
    const Point top = who.pose.ofTrunk({axis, 284});
    const Shape cloth = path("M-32 0 Q0 8 32 0 L46 156 Q0 176 -46 156 Z").moved(top.x + who.pose.turn * 8, top.y);
    canvas.draw(cloth, {snow, who.trim.light(0.65)}, 1.6);
    canvas.line(path("M-40 138 Q0 156 40 138").moved(top.x + who.pose.turn * 8, top.y), who.trim, 5);
    canvas.draw(path("M-18 52 H18 L20 88 Q0 94 -20 88 Z").moved(top.x + who.pose.turn * 8, top.y),
                {snow, who.trim.light(0.5)}, 1.3);
}

/// Without sleeves, open in front, down to the knees.
void longVest(Canvas& canvas, const Person& who) {
    const Colour cloth = who.robe.dark(0.3);
    canvas.bothSides(axis, [&] {
        const Shape side = path(
            "M226 166 C240 170 250 176 252 200 C244 240 240 260 242 290 Q254 380 262 462 L226 470 Q220 360 218 290 "
            "Q220 230 232 206 Z");
        canvas.draw(side, {cloth.light(0.1), cloth.dark(0.2)}, 1.7);
        canvas.line(path("M232 204 Q220 230 218 290 Q220 360 226 468"), who.trim, 6);
    });
}

/// Chest and neck, on which collars and belts lie.
void upperRobe(Canvas& canvas, const Person& who, const Shape& chest, double edge) {
    canvas.draw(chest, {who.robe.light(0.13), who.robe.dark(0.12)}, edge);
    woven(canvas, chest, who.robe.light(0.42).fade(0.4), who.number);
    neck(canvas, who);
}

void officialsRobe(Canvas& canvas, const Person& who) {
    lowerRobe(canvas, who, 58, 58, who.robe);
    inTrunk(canvas, who, [&] {
        const Shape chest = trunk(72, 66, 58);
        upperRobe(canvas, who, chest, 1.8);
        turned(canvas, who, [&] {
            if (who.trade == Trade::official) {
                // The lining dips to y 181 and the collar to 188, so a strip of lining shows above
                // the trim.
                canvas.line(path("M172 160 Q200 202 228 160"), who.lining.light(0.6), 11);
                canvas.line(path("M170 164 Q200 212 230 164"), who.trim.dark(0.4), 10);
                canvas.line(path("M170 164 Q200 212 230 164"), who.trim, 7);
                drawBadge(canvas, who);
            } else {
                crossedCollar(canvas, who, 262);
            }
        });
        drawSling(canvas, who, chest);
        // The belt comes after chest and sling and hides where the chest, down to y 290, overlaps
        // the skirt, which starts at 270. It stands out 4 beyond a waist of 58.
        canvas.draw(rect({axis - 62, 272, 124, 17}, 4), {lacquer.dark(0.2), lacquerDeep}, 1.4);
        for (int i = -2; i <= 2; ++i) canvas.draw(rect({axis + i * 25 - 8.0, 274.5, 16, 12}, 3), {jadeLight, jade}, 1);
    });
}

void ladysDress(Canvas& canvas, const Person& who) {
    if (who.over == "cape") cape(canvas, who, who.trim.mix(who.robe, 0.4));
    if (who.over == "shawl") shawl(canvas, who);
    lowerRobe(canvas, who, 36, 62, who.lining);
    inTrunk(canvas, who, [&] {
        const Shape chest = trunk(50, 46, 36);
        upperRobe(canvas, who, chest, 1.6);
        turned(canvas, who, [&] { crossedCollar(canvas, who, 262); });
        drawSling(canvas, who, chest);
        // The vest hangs straight to y 470 and can't follow bent knees, so it is left out for
        // whoever sits. The sash comes afterwards and ties over it.
        if (who.over == "vest" && !who.pose.seated) longVest(canvas, who);
        canvas.draw(path("M162 262 Q200 272 238 262 L240 290 Q200 302 160 290 Z"),
                    {who.trim.light(0.15), who.trim.dark(0.15)}, 1.5);
        canvas.line(path("M163 271 Q200 281 237 271 M161 281 Q200 292 239 281"), who.trim.dark(0.4).fade(0.6), 1.4);
    });
    // The apron takes the place of the knot and its jade ring, which would hang at the same spot.
    if (who.over == "apron") return apron(canvas, who);
    const Point knot = who.pose.ofTrunk({axis + 12 + who.pose.turn * 14, 284});
    canvas.draw(
        path("M-5 0 Q-14 60 -8 130 L2 122 Q-4 60 3 2 Z M1 0 Q12 60 6 150 L17 142 Q20 60 9 2 Z").moved(knot.x, knot.y),
        {who.trim.light(0.2), who.trim.dark(0.1)}, 1.3);
    canvas.line(circle(knot + Point{3, 66}, 9), jade.dark(0.5), 6.5);
    canvas.line(circle(knot + Point{3, 66}, 9), jadeLight, 4.5);
}

}  // namespace

void drawBody(Canvas& canvas, const Person& who) {
    // The order decides: a general wears armour whatever else holds, and bare arms bring the short
    // coat even to a lady or maid. Trades without a case of their own get the official's robe.
    if (who.trade == Trade::general) return generalsArmour(canvas, who);
    if (isBareArmed(who) || who.trade == Trade::child) return shortCoat(canvas, who);
    if (who.trade == Trade::lady || who.trade == Trade::maid) return ladysDress(canvas, who);
    officialsRobe(canvas, who);
}

void drawRobe(Canvas& canvas, const Person& who) {
    drawBody(canvas, who);
    for (const int arm : {0, 1}) drawArm(canvas, who, arm);
}

}  // namespace art
