// The hunt: open country, its animals, the archer and what he aims with.
#include <cmath>
#include "nature.h"
#include "painters.h"
#include "palette.h"
#include "person.h"

namespace art {

using namespace palette;

namespace {

// The animals look to the left, in a square of 300.

void drawLegs(Canvas& canvas, Colour coat, bool areFar, double thickness) {
    // The far pair and the near pair are separate outlines, so that a caller can paint the far one
    // first and let the near one cross it. The far pair is also darkened more, 0.35 against 0.12,
    // which sets it back.
    const Shape legs = areFar ? path("M124 180 L128 228 L122 278 M206 176 L210 222 L200 278")
                              : path("M106 176 L100 228 L102 282 M222 170 L240 222 L236 282");
    // The ink stroke is 3.5 wider than the coat stroke that follows, so 1.75 of it remains on
    // either side as an outline. The order matters: reversed, the ink would hide the coat.
    canvas.line(legs, ink, thickness + 3.5);
    canvas.line(legs, coat.dark(areFar ? 0.35 : 0.12), thickness);
    // Both branches name the vector type because a bare list in braces cannot stand in a
    // conditional expression. The points must be kept in step with the lower ends of the legs
    // above.
    for (const Point& foot :
         areFar ? std::vector<Point>{{120, 280}, {198, 280}} : std::vector<Point>{{100, 284}, {234, 284}})
        canvas.fill(oval(foot, 9, 6), woodDeep);
}

// One body serves both grazers; coat, horns and the marks on the flank make the difference. Horns,
// legs and tail come before the body, so that its fill covers the places where they join it.
void drawGrazer(Canvas& canvas, Colour coat, bool isDeer) {
    const Shape horns = isDeer ? path(
                                     "M70 66 Q66 36 84 8 M70 46 L50 28 M75 26 L62 8 M80 66 Q96 44 122 24 M98 46 L98 18 "
                                     "M110 34 L132 42")
                               : path("M68 66 Q70 26 104 8 M78 66 Q88 34 122 22");
    canvas.line(horns, ink, 8);
    canvas.line(horns, isDeer ? parchment : stoneDeep, 5);
    drawLegs(canvas, coat, true, 9);
    drawLegs(canvas, coat, false, 10);
    canvas.draw(path("M238 140 Q262 126 260 152 Q250 158 240 156 Z"), snow, 2);
    const Shape body = path(
        "M62 64 Q84 56 92 78 Q104 116 126 130 Q170 138 208 128 Q250 130 246 172 Q244 198 230 208 "
        "L208 190 Q164 202 120 194 L100 206 Q78 170 68 106 Q44 112 26 104 Q18 96 28 88 Z");
    canvas.draw(body, {coat.light(0.25), coat.dark(0.12)}, 2.4);
    // The pale patches are plain ovals that reach past the outline: the one at the belly goes down
    // to 224, while the belly ends near 200. The clip trims them to the body.
    canvas.within(body, [&] {
        canvas.fill(oval({164, 204}, 54, 20), paper);
        canvas.fill(oval({70, 140}, 14, 36), paper);
        // This leaves the lambda and not the function, so an animal without spots gets its dark
        // flank stripe here and still receives ear, eye and nose below.
        if (!isDeer) return canvas.line(path("M116 174 Q164 186 210 170"), coat.dark(0.55), 7);
        // The spots run in a zigzag: spot 0 lies at 128, 148, spot 1 at 138, 164, and the last,
        // spot 10, at 228, 148.
        for (int spot = 0; spot < 11; ++spot)
            canvas.fill(circle({128 + spot * 10.0, spot % 2 ? 164.0 : 148.0}, 4), snow);
    });
    canvas.draw(path("M84 72 Q96 52 118 56 Q110 78 88 80 Z"), {coat, rose}, 2);
    canvas.fill(circle({58, 82}, 4.5), ink);
    canvas.fill(circle({25, 95}, 5), ink);
}

// Built in the same order as the grazer, with far legs, near legs and tail under the body. The
// coat is fixed here, so the caller has no colour to choose.
void drawWolf(Canvas& canvas) {
    constexpr Colour coat = rgb(0x8a8f99);
    drawLegs(canvas, coat, true, 14);
    drawLegs(canvas, coat, false, 16);
    canvas.draw(path("M234 146 Q290 150 290 232 Q252 218 236 176 Z"), {coat, coat.dark(0.4)}, 2.2);
    const Shape body = path(
        "M54 108 L56 74 L76 98 L92 72 L102 110 Q120 126 140 130 Q180 140 212 134 Q248 138 246 178 "
        "L236 214 L204 192 Q164 198 130 206 L98 216 Q76 196 68 162 L26 158 L44 148 L10 142 "
        "Q6 132 16 130 L40 122 Z");
    canvas.draw(body, {coat.dark(0.2), coat.light(0.3)}, 2.4);
    // The pale throat and chest go down to 220, past the lowest point of the body at 216, and rely
    // on the clip for a clean edge.
    canvas.within(body, [&] { canvas.fill(path("M20 150 L84 146 L96 164 L88 170 L110 186 L102 220 H50 Z"), snow); });
    canvas.draw(path("M48 126 L66 118 L62 130 Z"), amber, 1.6);
    canvas.fill(circle({12, 135}, 5.5), ink);
}

}  // namespace

/// Grassland under mountains, with trees at its edges.
void wilds(Canvas& canvas, const Values& values) {
    // The horizon is a share of the height and most things below are placed from it. On a canvas
    // 1000 high it lies at 380.
    const double width = canvas.width(), height = canvas.height(), horizon = height * 0.38;
    const bool isAutumn = values.text("mood") == "autumn";
    const Colour grass = isAutumn ? rgb(0xbba860) : rgb(0x8fb268);
    // The backdrop reaches 40 below the horizon and the meadow is laid over that strip, so no gap
    // can open between the two.
    paintPart(canvas, backdrop, {0, 0, width, horizon + 40}, 1, {{"mood", values.text("mood")}});
    const Shape meadow = rect({0, horizon, width, height - horizon});
    canvas.fill(meadow, {grass.light(0.35), grass.dark(0.45)});
    canvas.grain(meadow, Material::paper, 0.12);
    // The mist runs from 30 above the horizon to 40 below it and softens the hard upper edge of
    // the meadow, so it has to follow both.
    drawMist(canvas, {0, horizon - 30, width, 70}, grass.light(0.6).fade(0.8));
    Chance chance(4);
    for (int i = 0; i < 110; ++i)
        canvas.line(path("M-7 0 Q-8 -8 -12 -11 M0 0 V-15 M7 0 Q8 -8 12 -10")
                        .moved(chance.real(0, width), chance.real(horizon + 30, height)),
                    grass.dark(0.45).fade(0.5), 1.8);
    // The pines keep fixed columns from 40 to 712, whatever the width of the canvas; their foot
    // and height vary. The index goes along as the last argument, so each tree passes a different
    // number.
    for (int i = 0; i < 7; ++i)
        drawPine(canvas, {40 + i * 112.0, horizon + chance.real(4, 24)}, chance.real(70, 120), i);
    // These two stand at least 46 lower than the pines and are painted after them, which brings
    // them to the front.
    drawBlossomTree(canvas, {30, horizon + 110}, 250, isAutumn ? lacquer : rose, 2);
    drawBlossomTree(canvas, {width - 20, horizon + 70}, 210, isAutumn ? amber : snow, 5);
    drawRock(canvas, {width - 60, height * 0.66}, 130, 3);
}

void quarry(Canvas& canvas, const Values& values) {
    const std::string kind = values.text("kind");
    // The animals are drawn in a square of 300, so the width alone sets the scale: a canvas 150
    // wide gives 0.5. The height has to be at least the width, or the feet are cut off.
    canvas.at({0, 0}, canvas.width() / 300, [&] {
        canvas.fill(oval({168, 286}, 100, 10), rgb(0x1c0a08, 0.25));
        // Any kind but "wolf" and "deer" gives the plain grazer in the lighter coat.
        if (kind == "wolf") drawWolf(canvas);
        else drawGrazer(canvas, kind == "deer" ? rgb(0xb8703a) : rgb(0xd2a868), kind == "deer");
    });
}

/// He holds out his left hand, to the right of the picture.
void archer(Canvas& canvas, const Values&) {
    const Person person(7, false, Trade::general, 28);
    // The figure is laid out 400 wide and reaches down to 598 with its shadow, so the canvas
    // should be about two wide to three high. At a width of 200 all is halved.
    canvas.at({0, 0}, canvas.width() / 400, [&] {
        canvas.fill(oval({200, 584}, 150, 14), rgb(0x1c0a08, 0.3));
        // The shafts start inside the outline of the quiver, which is painted after them and hides
        // their lower ends, so that they seem to stick in it.
        canvas.line(path("M128 200 L96 116 M140 196 L116 106"), wood, 5);
        canvas.draw(path("M88 92 L104 122 L88 122 Z M108 82 L124 112 L108 112 Z"), snow, 2);
        canvas.draw(path("M100 166 L142 150 L190 300 L152 314 Z"), {amber, amberDeep}, 3);  // his quiver
        // One leg and one boot are given, for the left side; 200 is the middle line of the figure,
        // and the skirt path ends exactly on it.
        canvas.bothSides(200, [&] {
            canvas.draw(path("M140 400 H200 L150 520 H104 Z"), {indigo, indigoDeep}, 3);
            canvas.draw(path("M102 510 H152 L138 584 H66 Q66 564 96 558 Z"), {wood, woodDeep}, 3);
        });
        // The hair behind goes under neck and robe, the head goes on last. Both calls take the
        // same person, so that hair and face belong together.
        drawBackHair(canvas, person);
        canvas.draw(rect({182, 130, 36, 50}), {person.skin.dark(0.25), person.skin}, 2.5);
        // The outstretched sleeve starts at 240, inside the robe that is painted next, which hides
        // the seam at the shoulder.
        canvas.draw(path("M240 176 L368 200 V232 L246 250 Z"), {lacquer.light(0.2), lacquerDeep}, 3);
        canvas.draw(rect({326, 194, 42, 42}, 6), {goldLight, goldDeep}, 2.5);
        canvas.draw(circle({381, 215}, 16), {skin, skin.mix(rose, 0.3)}, 2.5);
        canvas.draw(path("M140 180 Q200 146 260 180 L252 320 L292 460 Q200 488 108 460 L148 320 Z"),
                    {lacquer.light(0.2), lacquerDeep}, 3);
        canvas.line(path("M172 166 L226 250 V320 M200 340 V472 M114 450 Q200 478 286 450"), gold, 7);
        canvas.draw(rect({144, 310, 112, 30}, 6), {wood, woodDeep}, 2.5);
        canvas.draw(circle({200, 325}, 18), {goldLight, goldDeep}, 2.5);
        drawHead(canvas, person);
    });
}

/// The one that pulls the string.
void archerArm(Canvas& canvas, const Values&) {
    // Sizes are fixed here and do not follow the canvas: the arm lies along a middle line at 22
    // and the hand ends at 98. The hand has the same blend of skin and rose as the archer's other
    // hand, so a change of one needs a change of both.
    canvas.draw(path("M14 4 L80 12 V32 L14 40 Q-6 22 14 4 Z"), {lacquer.light(0.3), lacquer.dark(0.2)}, 2);
    canvas.draw(rect({58, 9, 22, 26}, 4), {goldLight, goldDeep}, 1.5);
    canvas.draw(circle({88, 22}, 10), {skin, skin.mix(rose, 0.3)}, 1.5);
}

/// Its string is drawn back by `pull`.
void longbow(Canvas& canvas, const Values& values) {
    const Shape limbs = path("M94 6 Q84 26 108 50 Q142 86 130 130 Q142 174 108 210 Q84 234 94 254");
    // The ends of the string stay at 91 and its middle moves left by the pull: 0 puts it at 90,
    // nearly straight, and 60 puts it at 30. It is drawn before the limbs, which cover its two
    // ends.
    canvas.line(Shape().move({91, 18}).line({90 - values.number("pull"), 130}).line({91, 242}), snow, 2);
    canvas.line(limbs, woodDeep, 10);
    canvas.line(limbs, amber, 6);
    canvas.line(path("M132 116 L130 130 L132 144"), lacquer, 11);
}

// The shaft goes first, so that head and feathers cover its ends. Head and feathers are centred on
// a height of 10, like the shaft.
void arrow(Canvas& canvas, const Values&) {
    canvas.line(path("M4 10 H134"), woodDeep, 4);
    canvas.draw(path("M130 3 L149 10 L130 17 Z"), {snow, stone}, 1.2);
    canvas.draw(path("M2 2 H22 L32 10 L22 18 H2 L10 10 Z"), snow, 1.2);
}

/// The arc that the cursor follows, in the colours of the four grades.
void aimTrack(Canvas& canvas, const Values&) {
    // The arc is a parabola, 89 high over 296 to either side. Its top lies at 124 - 89 = 35 and
    // its ends at 124; halfway out, at 148, the height is 124 - 89 * 0.75 = 57.25.
    constexpr double half = 296, rise = 89;
    const auto arc = [&](double reach) {
        std::vector<Point> points;
        for (int i = -8; i <= 8; ++i) {
            // The reach decides how far the 17 points spread, but the height is always reckoned
            // from the full half width. That keeps the short bands exactly on the long one.
            const double x = reach * i / 8;
            points.push_back({canvas.width() / 2 + x, 124 - rise * (1 - std::pow(x / half, 2))});
        }
        return ribbon(points);
    };
    canvas.line(arc(half), woodDeep, 30);
    canvas.line(arc(half), gold, 25);
    // The longest band comes first and each shorter one covers its middle, so the order must stay
    // from wide to narrow. What remains visible is stone from 296 to 216, indigo to 131, jade to
    // 41 and lacquer in the centre. The first pair is spelled out to give the list its type.
    for (const auto& [reach, colour] : {std::pair{half, stoneDeep}, {216, indigo}, {131, jade}, {41, lacquer}})
        canvas.line(arc(reach), colour, 18);
}

/// A straw target, as on the drill ground.
void sight(Canvas& canvas, const Values&) {
    // Centre and rings are fixed for a canvas of 90 by 90.
    canvas.glow({45, 45}, 44, goldLight.fade(0.8));
    // The rings are full discs, so the largest must come first or it would hide the others.
    for (const auto& [radius, colour] : {std::pair{33.0, gold}, {26.0, snow}, {17.0, lacquer}, {8.0, snow}})
        canvas.draw(circle({45, 45}, radius), colour, 2);
}

}  // namespace art
