// Eyes, brows, noses and mouths, at rest and in all moods. Around the middle of the face, as in head.cpp.
#include <algorithm>
#include <cmath>
#include "face.h"
#include "palette.h"
#include "person.h"

namespace art {

using namespace palette;

namespace {

constexpr Colour lash = rgb(0x2a1a1a), line = rgb(0x7a3a2c);

// What a mood leaves out keeps the default from Mood, so "calm" changes nothing. The fields have
// to be named in the order in which Mood declares them. "more" must be one of the words that
// drawMore compares with. A negative lid opens the eye wider than at rest.
const std::map<std::string, Mood> moods = {
    {"calm", {}},
    {"glad", {.browUp = 2, .under = 0.25, .smile = 1.2, .open = 0.35, .flush = 0.12}},
    {"laughing", {.browUp = 4, .lid = 1, .smile = 1.4, .open = 1, .flush = 0.25, .merry = true}},
    {"angry", {.browUp = -3, .browTurn = -20, .lid = 0.12, .under = 0.2, .smile = -1.7, .flush = 0.4, .more = "vein"}},
    {"worried", {.browUp = 2, .browTurn = 20, .gaze = {1, 0}, .smile = -1, .flush = -0.2, .more = "sweat"}},
    {"sorry", {.browTurn = 22, .lid = 0.42, .gaze = {0, 2}, .smile = -1.7, .flush = 0.05}},
    {"crying", {.browTurn = 24, .lid = 0.3, .smile = -1.6, .open = 0.3, .flush = 0.3, .more = "tears"}},
    {"sulking",
     {.browUp = -2, .browTurn = -12, .lid = 0.36, .gaze = {3, 0.5}, .smile = -2, .flush = 0.3, .skew = -0.6}},
    {"sly", {.browUp = 1, .browTurn = -8, .lid = 0.28, .under = 0.2, .gaze = {3.2, 0}, .smile = 0.8, .skew = 1}},
    {"asleep", {.browUp = 1, .lid = 1, .smile = 0.2, .flush = 0.1}},
    {"love", {.browUp = 3, .browTurn = 6, .gaze = {0, -0.6}, .smile = 1.2, .flush = 0.5}},
    {"proud", {.browUp = 3, .browTurn = -2, .lid = 0.24, .gaze = {0, 1}, .smile = 0.9, .skew = 0.3}},
    {"startled", {.browUp = 6, .browTurn = 8, .lid = -0.25, .smile = -0.4, .open = 0.8, .flush = -0.25}},
    {"concerned", {.browUp = 1, .browTurn = 15, .under = 0.1, .smile = -0.3}},
    {"stern", {.browUp = -3, .browTurn = -13, .lid = 0.1, .under = 0.1, .smile = -1.1}},
    {"dreaming", {.browUp = 4, .browTurn = 6, .lid = 0.1, .gaze = {1.6, -2.4}, .smile = 0.5, .flush = 0.15}},
    {"wistful", {.browTurn = 13, .lid = 0.28, .gaze = {2.4, 0.4}, .smile = -0.5}},
    {"sleepy", {.browUp = 3, .browTurn = 4, .lid = 0.62, .gaze = {0, 1.4}, .smile = 0.6, .flush = 0.2}},
    {"shy", {.browUp = 1, .browTurn = 13, .lid = 0.2, .gaze = {-3.6, 1.6}, .smile = 0.5, .flush = 0.55}},
    {"sheepish", {.browUp = 3, .browTurn = 18, .smile = 0.9, .open = 0.4, .flush = 0.35, .more = "sweat"}},
    {"doubting", {.browUp = 1, .browTurn = -9, .lid = 0.34, .under = 0.3, .gaze = {3, -0.6}, .smile = -1, .skew = 1.6}},
    {"curious", {.browUp = 5, .lid = -0.08, .gaze = {3, 1}, .smile = 0.3, .open = 0.25}},
    {"scenting", {.browUp = 5, .browTurn = 3, .lid = 1, .smile = 0.7, .flush = 0.1}},
    {"intent", {.browUp = -2, .browTurn = -9, .lid = 0.2, .gaze = {0, 2.2}, .smile = 0.3, .tongue = true}},
    {"amused", {.browUp = 3, .lid = 1, .smile = 1.5, .flush = 0.3, .merry = true}},
    {"wink", {.browUp = 2, .smile = 1.3, .flush = 0.15, .skew = 0.8, .merry = true, .wink = true}},
    {"singing", {.browUp = 5, .browTurn = 7, .lid = 0.15, .gaze = {0, -1.4}, .smile = 0.1, .open = 1.1, .flush = 0.1}},
    {"sneezing", {.browUp = 4, .browTurn = 26, .lid = 1, .smile = -0.8, .open = 0.6, .flush = 0.2}},
    {"moved",
     {.browUp = 4, .browTurn = 10, .lid = 1, .smile = 1.4, .open = 1, .flush = 0.3, .more = "tears", .merry = true}},
};

/// Half its width, how far the lids stand apart, how high the outer corner is, and the iris.
struct Eye {
    // Measured from the middle of the eye, with "high" going up and "low" going down from there. A
    // negative rise lets the outer corner hang, as in "drooping".
    double wide, high, low, rise, iris;
    bool fold = true;  // a second line above the lid
};
const std::map<std::string, Eye> eyes = {
    {"round", {10.6, 8.4, 5.4, 1, 6.6}},
    {"doe", {11.4, 9.6, 6, 0.4, 7.4}},
    {"almond", {11.6, 7, 4.6, 2.4, 6}},
    {"phoenix", {12.6, 5.9, 3.8, 3.8, 5.8}},
    {"drooping", {11, 7.8, 5, -2.6, 6.2}},
    {"narrow", {11.8, 4.8, 3.4, 2, 5.3, false}},
    {"hooded", {11, 5.4, 4.6, -0.8, 5.4, false}},
    {"small", {8.4, 5.2, 4, 0.6, 4.8, false}},
    {"cat", {12.4, 7, 3.4, 5.2, 5.9}},
    {"crescent", {11.4, 7.4, 1.8, -0.4, 5.6}},
    {"bead", {7, 6.6, 5.4, 0, 6, false}},
    {"long", {13.8, 5, 3, 2.8, 5.2}},
};

/// How somebody's eye looks just now.
Eye eyeOf(const Person& who, double side) {
    // A copy, since the lines below bend it to the mood and the table must keep the eye at rest.
    Eye eye = known(eyes, who.face.eye);
    const Mood& mood = moodOf(who);
    // A blink shuts both eyes whatever the mood; a wink shuts the left one of the picture, where
    // side is -1.
    const double lid = who.face.blinks || (mood.wink && side < 0) ? 1 : mood.lid;
    // The closing lid sinks past the middle, towards the lower one. For "round" a lid of 1 gives 0
    // - 5.4 * 0.6 = -3.24, and drawEye takes a height of 0 or less as shut; "sleepy" with 0.62
    // leaves about 1.2. The maximum drops the second part for a negative lid, so "startled" gives
    // 8.4 * 1.25 = 10.5.
    eye.high = eye.high * (1 - lid) - eye.low * std::max(0.0, lid) * 0.6;
    // Comes after the upper lid, which is reckoned from the full lower half. The other way round,
    // a raised lower lid would also change how far the upper one falls.
    eye.low *= 1 - mood.under;
    eye.rise += who.slant * 0.9;
    return eye;
}

// An open line from the inner corner, at negative x, to the outer one. The eye, its lashes and its
// paint each go on from the outer corner and close the shape, so moving either end moves them all.
Shape upperLid(const Eye& eye) {
    return Shape()
        .move({-eye.wide * 0.88, 2.6})
        .curve({-eye.wide * 0.66, -eye.high * 1.1}, {eye.wide * 0.36, -eye.high * 1.44 - eye.rise * 0.3},
               {eye.wide, -eye.rise});
}

/// A line that swells in the middle, and at its end turns up.
void drawLashes(Canvas& canvas, const Eye& eye, double thick, double flick) {
    // Runs out along the lid to the tip of the flick and comes back on a higher curve. The two
    // nearly meet at the inner corner, so the line is thin there and thickest on the way.
    canvas.fill(upperLid(eye)
                    .line({eye.wide + flick, -eye.rise - flick * 0.75})
                    .curve({eye.wide * 0.6, -eye.high * 1.34 - eye.rise * 0.4 - thick},
                           {-eye.wide * 0.7, -eye.high * 1.1 - thick * 0.6}, {-eye.wide * 0.94, 2.9})
                    .close(),
                lash);
}

void drawIris(Canvas& canvas, const Person& who, const Eye& eye, double side) {
    const Mood& mood = moodOf(who);
    // The left eye is drawn mirrored, so the sideways parts are multiplied by side to undo that.
    // With a gaze of 3 both irises move 3 to the right of the picture instead of squinting.
    const Point at{mood.gaze.x * side + who.turn * side * 1.4, mood.gaze.y - 0.6};
    // An iris colour with alpha 0 counts as not given, and a brown blended with the hair stands in
    // for it.
    const Colour bright = who.iris.alpha > 0 ? who.iris : who.hair.mix(rgb(0xa8683a), 0.5);
    canvas.fill(circle(at, eye.iris), {bright.dark(0.8), bright});
    canvas.fill(circle({at.x, at.y}, eye.iris * 0.45), lash);
    canvas.fill(oval({at.x, at.y + eye.iris * 0.62}, eye.iris * 0.55, eye.iris * 0.24), rgb(0xe0a070, 0.5));
    // Times side again, so that the large glint sits on the left of both irises and the light
    // seems to come from one direction.
    canvas.fill(circle({at.x - 2 * side, at.y - eye.iris * 0.4}, eye.iris * 0.3), rgb(0xffffff));
    canvas.fill(circle({at.x + 2.2 * side, at.y + eye.iris * 0.34}, eye.iris * 0.15), rgb(0xffffff, 0.8));
}

void drawPaintedLid(Canvas& canvas, const Eye& eye, Colour colour) {
    // The lower edge follows the real lid, while the upper edge takes a height of at least 3. A
    // shut eye has a negative height, and without that minimum its paint would shrink to a sliver.
    canvas.fill(upperLid(eye)
                    .line({eye.wide + 5, -eye.rise - 5})
                    .curve({eye.wide * 0.5, -std::max(eye.high, 3.0) * 1.4 - eye.rise * 0.4 - 6},
                           {-eye.wide * 0.4, -std::max(eye.high, 3.0) * 1.2 - 5}, {-eye.wide * 0.9, 2.6})
                    .close(),
                {colour.fade(0.35), colour.fade(0.85)});
}

void drawClosedEye(Canvas& canvas, const Person& who, const Eye& eye) {
    // Negative is upwards: a merry eye shuts into an arch, others sag by a control point of 4.2. A
    // blink sags even in a merry mood. The sagging line is also shorter, 8.48 to each side for
    // "round" instead of 10.6.
    const double bow = moodOf(who).merry && !who.face.blinks ? -9.5 : 4.2, w = eye.wide * (bow > 0 ? 0.8 : 1);
    const Shape lid =
        Shape().move({-w, bow < 0 ? 3.0 : 0.0}).curve({-w * 0.4, bow}, {w * 0.4, bow}, {w, bow < 0 ? 3.0 : -1.0});
    canvas.line(lid, lash, who.woman && bow < 0 ? 2.9 : 2.3);
    if (who.woman) canvas.line(Shape().move({w, bow < 0 ? 3.0 : -1.0}).line({w + 3, 0.6}), lash, 1.7);
    if (who.woman && bow > 0) canvas.line(path("M-3 3.2 L-3.6 6 M3 3 L4.2 5.6"), lash, 1.4);
}

void drawBrow(Canvas& canvas, const Person& who, double side) {
    struct Brow {
        double thick, arch, angle, length;
    };
    static const std::map<std::string, Brow> brows = {
        {"willow", {2.6, 4.6, 2, 13}}, {"straight", {3.6, 1.4, 0, 12}}, {"arched", {2.8, 7.6, 2, 13}},
        {"soft", {2.9, 3.6, 8, 11.5}}, {"short", {5.2, 2, -4, 6.5}},    {"sword", {4.4, 3, -13, 13.5}},
        {"thick", {6.4, 3.4, -4, 13}}, {"thin", {2, 4, -3, 12}},        {"bushy", {8, 4, -3, 14}},
        {"sad", {3.6, 3.6, 15, 12}},   {"moth", {5.6, 3.4, 1, 7.5}},    {"mountain", {3.2, 6, 6, 15}},
    };
    const auto [thick, arch, angle, length] = known(brows, who.face.brow);
    const Mood& mood = moodOf(who);
    // "length" is half the brow, which reaches from -w to w.
    const double width = thick * who.brows * (who.woman ? 0.8 : 1), w = length;
    const Colour colour = who.hair.mix(who.skin, who.woman ? 0.18 : 0.05);
    // Mirroring turns only left and right, so the skew needs side to part the brows: in "sly" the
    // right one rises by 2.4 and the left one sinks by 2.4. The angle adds up the kind of brow,
    // the mood and the slant; a man's "sword" in a "stern" mood with slant 0 comes to -13 - 13 =
    // -26, and a general's to -31.
    canvas.at(
        {18.5 + who.gap, (who.woman ? -13.0 : -12.0) + who.level - who.lift - mood.browUp - mood.skew * side * 2.4}, 1,
        [&] {
            // The inner end is blunt, 0.7 of the width, and both edges meet in a point at the
            // outer end.
            canvas.fill(Shape()
                            .move({-w, 0.4})
                            .curve({-w * 0.5, -arch * 0.8}, {w * 0.4, -arch * 1.5}, {w, 2.6})
                            .curve({w * 0.4, -arch * 1.5 + width * 0.9}, {-w * 0.4, -arch * 0.8 + width * 1.2},
                                   {-w + 0.8, 0.4 + width * 0.7})
                            .close(),
                        colour);
        },
        angle * (who.woman ? 0.6 : 1) + mood.browTurn - (who.woman ? 2 : 5) * who.slant -
            (who.trade == Trade::general && !who.woman ? 5 : 0));
}

// Most kinds finish with a return of their own. "straight", "broad" and "bulb" go on to the
// nostrils at the end, and so does an unknown name, which doesn't throw here.
void drawNose(Canvas& canvas, const Person& who) {
    const std::string& kind = who.face.nose;
    // The ridge is drawn on the side to which the head turns, and on the right when it looks
    // straight ahead.
    const double side = who.turn < 0 ? -1 : 1;
    const Colour soft = line.fade(0.72), ridge = rgb(0xa8604a, 0.5);
    const auto bridge = [&](const char* course) {
        side > 0 ? canvas.line(path(course), ridge, 1.4)
                 : canvas.mirror(0, [&] { canvas.line(path(course), ridge, 1.4); });
    };
    if (kind == "bulb") canvas.draw(oval({0, 17}, 8.4, 6.6), {who.skin.mix(rose, 0.25), who.skin.mix(rose, 0.7)}, 0.9);
    if (kind == "button" || kind == "short") {
        canvas.glow({0, 18}, 6, rose.fade(0.35));
        return canvas.line(path("M-3.4 20.4 Q0 23.2 3.4 20.4"), soft, 1.6);
    }
    if (kind == "snub") {
        canvas.glow({0, 17}, 7, rgb(0xffffff, 0.4));
        canvas.line(path("M-3.6 17.6 Q0 14.6 3.6 17.6"), soft.fade(0.6), 1.2);
        return canvas.bothSides(0, [&] { canvas.fill(oval({2.6, 20.6}, 1.7, 1), soft); });
    }
    if (kind == "long" || kind == "eagle") {
        bridge(kind == "long" ? "M4 -4 Q3.6 12 5.4 20" : "M4 -5 Q8.4 3 6.2 19.6");
        return canvas.line(path("M-5.4 20.4 Q-3.6 22.6 -1.6 22 Q0 25.4 1.6 22 Q3.6 22.6 5.4 20.4"), soft, 1.5);
    }
    if (kind == "fine") {
        bridge("M3 11 Q4.6 15 4.2 18.4");
        return canvas.line(path("M-2.6 21.2 Q0 22.6 2.6 21"), soft, 1.5);
    }
    if (kind == "straight") bridge("M4 2 Q4.4 12 5.8 18");
    if (kind == "hooked") {
        bridge("M3.4 0 Q8 6 6.4 20");
        canvas.line(path("M-5 19 Q-2 21 0 25 Q2 21 5 19"), soft, 1.6);
        return canvas.bothSides(0, [&] { canvas.line(path("M5.4 20.6 Q8.4 19 6.8 15.6"), soft, 1.3); });
    }
    // Stretches the nostrils sideways, from 4.6 to 6.9 for "broad" and 7.36 for "bulb". Above 1
    // they also get wings.
    const double wide = kind == "broad" ? 1.5 : kind == "bulb" ? 1.6 : 1;
    canvas.bothSides(0, [&] {
        canvas.line(Shape().move({0.8, 21.6}).curve({2 * wide, 23}, {4 * wide, 22}, {4.6 * wide, 20}), soft, 1.6);
        if (wide > 1)
            canvas.line(Shape().move({4.8 * wide, 20}).curve({6.4 * wide, 18}, {5.6 * wide, 15}, {4.4 * wide, 15}),
                        soft, 1.3);
    });
}

/// How far a mouth stands open. Whoever speaks opens his, or closes it if it is open at rest.
double openingOf(const Person& who) {
    // Speaking has to differ from rest in every mood, or the mouth would not seem to move: "calm"
    // goes from 0 to 0.4, "singing" from 1.1 to 0.
    const double atRest = moodOf(who).open, open = !who.face.speaks ? atRest : atRest > 0 ? 0 : 0.4;
    return who.trade == Trade::child ? open * 0.6 : open;
}

/// Opened, a mouth shows its teeth.
void drawOpenMouth(Canvas& canvas, Colour lips, double w, double up, double open) {
    // The corners may sink by 2 at most and rise by less than a third of the half width, so that a
    // strong mood doesn't tear the shape. "crying" with a smile of 0 asks for -2.96 and gets -2.
    const double drop = 3 + 10 * open, corner = std::clamp(up, -2.0, w * 0.3);
    const Shape gap = symmetric(Shape()
                                    .move({0, 0})
                                    .curve({w * 0.5, 0}, {w * 0.85, -corner * 0.5}, {w, -corner})
                                    .curve({w, drop * 0.7}, {w * 0.56, drop}, {0, drop}),
                                0);
    // The lips are a broad line around the gap. The fill that follows covers its inner half and
    // leaves a rim of 1.6.
    canvas.line(gap, lips.dark(0.1), 3.2);
    canvas.fill(gap, {rgb(0x6a1c22), rgb(0x8a2a2c)});
    canvas.within(gap, [&] {
        canvas.fill(oval({0, drop + 1}, w * 0.6, drop * 0.36), rgb(0xe07a74));
        // The teeth need raised corners. A mouth that is open in sorrow or fright shows just the
        // dark and the tongue.
        if (up > 0) canvas.fill(path("M-14 -8 H14 V-1 Q0 5 -14 -1 Z"), snow);
    });
}

/// Two lenses on a ribbon: they came over the sea, and cost a horse.
void drawGlasses(Canvas& canvas, const Person& who) {
    // Moves with gap and level like the eyes in drawFeatures, so that the lenses stay before them.
    const double x = 17.4 + who.gap, y = 5.5 + who.level;
    canvas.bothSides(0, [&] {
        canvas.fill(circle({x, y}, 13), rgb(0xf4fbff, 0.16));
        canvas.line(circle({x, y}, 13), rgb(0x6a4a22), 2.2);
        canvas.line(Shape().move({x + 12.5, y - 2}).line({x + 24, y - 5}), rgb(0x6a4a22), 1.8);
    });
    // The bridge joins the inner rims, from -4.4 to 4.4 when gap is 0. It is symmetric in itself
    // and so stays out of the mirrored part.
    canvas.line(Shape().move({13 - x, y - 2}).curve({-2, y - 6}, {2, y - 6}, {x - 13, y - 2}), rgb(0x6a4a22), 2.2);
}

}  // namespace

// Refers to the entry in the table. A mood without one throws, also from drawSkin, which asks here
// for the flush.
const Mood& moodOf(const Person& who) { return known(moods, who.face.mood); }

// Expects its origin in the middle of the eye and, for side -1, a canvas already mirrored, as
// drawFeatures sets it up. Positive x is therefore the outer side for both eyes.
void drawEye(Canvas& canvas, const Person& who, double side) {
    const Eye eye = eyeOf(who, side);
    if (who.lids.alpha > 0) drawPaintedLid(canvas, eye, who.lids);
    // Must come after the paint, which a shut lid still shows, and before the white, whose shape
    // would fold over itself with a negative height.
    if (eye.high <= 0) return drawClosedEye(canvas, who, eye);
    const Shape shape =
        Shape(upperLid(eye))
            .curve({eye.wide * 0.6, eye.low * 1.2}, {-eye.wide * 0.5, eye.low * 1.5}, {-eye.wide * 0.88, 2.6})
            .close();
    canvas.fill(shape, {rgb(0xf2e6e0), rgb(0xffffff)});
    canvas.within(shape, [&] {
        drawIris(canvas, who, eye, side);
        // The shadow of the lid on the eyeball. It goes over the iris, and the clipping keeps the
        // half that lies below the lid.
        canvas.line(upperLid(eye), rgb(0xb07a6a, 0.4), 3.4);
    });
    // Outside the clipping, because the flick reaches beyond the corner of the eye. A man's lashes
    // ignore who.lashes.
    drawLashes(canvas, eye, who.woman ? 2.8 * who.lashes : 2, who.woman ? 3.2 * who.lashes : 0.8);
    if (eye.fold)
        canvas.line(
            Shape()
                .move({-eye.wide * 0.8, -eye.high * 0.62 - 2.6})
                .curve({-eye.wide * 0.3, -eye.high * 1.15 - 3.6},
                       {eye.wide * 0.5, -eye.high * 1.2 - 3.8 - eye.rise * 0.4}, {eye.wide * 1.04, -eye.rise - 4.6}),
            line.fade(0.55), 1);
    canvas.line(Shape()
                    .move({-eye.wide * 0.2, eye.low + 1.2})
                    .curve({eye.wide * 0.2, eye.low + 1.6}, {eye.wide * 0.7, eye.low * 0.8}, {eye.wide * 0.92, 0.8}),
                line.fade(0.5), 1);
}

void drawMouth(Canvas& canvas, const Person& who) {
    struct Mouth {
        double wide, upper, lower;
    };
    static const std::map<std::string, Mouth> mouths = {
        {"cherry", {7, 3.4, 5}}, {"full", {9, 4.2, 6}},   {"wide", {12, 2.8, 4.4}}, {"bow", {8, 4.6, 4.4}},
        {"thin", {9, 1.8, 2.6}}, {"plain", {10, 2.4, 4}}, {"pout", {6.6, 5.2, 7}},  {"small", {5, 2.6, 3.6}},
    };
    const auto [wide, upper, lower] = known(mouths, who.face.mouth);
    const Mood& mood = moodOf(who);
    const double open = openingOf(who);
    // A smile of 0 leaves the corners raised by 0.4; "glad" lifts them to 0.4 + 1.2 * 2.1 = 2.92.
    // Opening widens a small mouth: "small" at rest has 5, while "laughing" takes 9 * 1.168, about
    // 10.5. who.smile bends the mouth without widening it.
    const double up = 0.4 + (who.smile + mood.smile) * 2.1, w = std::max(wide, open * 9) * (1 + 0.12 * mood.smile);
    const Colour lips = who.woman ? who.lips : who.skin.mix(rgb(0xa5483c), 0.55);
    // The mouth follows the chin by 0.4 of its shift, so that a long chin doesn't leave it
    // stranded. The turn at the end lifts the right corner for a positive skew.
    canvas.at(
        {0, 34 + who.chin * 0.4 + who.low}, 1,
        [&] {
            // An open mouth replaces both lips and the tongue below, so "intent" loses the tip of
            // its tongue while speaking.
            if (open > 0) return drawOpenMouth(canvas, lips, w, up, open);
            const Point corner{w, -up};
            canvas.fill(symmetric(Shape()
                                      .move({0, -upper * 0.62})
                                      .curve({w * 0.2, -upper * 1.3}, {w * 0.5, -upper}, corner)
                                      .curve({w * 0.5, 1.4}, {w * 0.2, 1.2}, {0, 0.9}),
                                  0),
                        lips.dark(0.08));
            canvas.fill(symmetric(Shape()
                                      .move({0, 0.9})
                                      .curve({w * 0.3, 1.4}, {w * 0.6, 0.8}, {w * 0.84, -up * 0.8})
                                      .curve({w * 0.6, lower}, {w * 0.3, lower + 0.6}, {0, lower + 0.6}),
                                  0),
                        {lips.light(0.12), lips.light(0.32)});
            // Covers the seam at 0.9 where the lips meet, so it comes after both, and runs a tenth
            // past the corners.
            canvas.line(symmetric(Shape().move({0, 0.9}).curve({w * 0.3, 1.5}, {w * 0.64, 1.1}, {w * 1.1, -1 - up}), 0),
                        rgb(0x5a1c1c, 0.85), 1.1);
            if (mood.tongue) canvas.draw(path("M2 1.4 Q3 7.6 6 7.4 Q9 7 7.6 0.4 Z"), {rose, rgb(0xd0605e)}, 0.9);
        },
        -7 * mood.skew);
}

void drawFeatures(Canvas& canvas, const Person& who) {
    // The child is asked for first, so girls and boys have eyes of the same size.
    const double large = who.trade == Trade::child ? 1.16 : who.woman ? 1.08 : 0.96;
    // Eye and brow are laid out for the right half alone, and the left half is the same drawing
    // mirrored. They still get side, for what must not be mirrored: the gaze, the glints, a wink
    // and the skew.
    for (const double side : {1.0, -1.0}) {
        const auto half = [&] {
            canvas.at({17.4 + who.gap, 4 + who.level}, who.eyes * large, [&] { drawEye(canvas, who, side); });
            drawBrow(canvas, who, side);
        };
        side > 0 ? half() : canvas.mirror(0, half);
    }
    // Halfway between the shift of the eyes and that of the mouth: with level 2 and low 4 the nose
    // moves by 3.
    canvas.at({0, (who.level + who.low) / 2}, 1, [&] { drawNose(canvas, who); });
    drawMouth(canvas, who);
    if (who.face.glasses) drawGlasses(canvas, who);
}

void drawMore(Canvas& canvas, const Person& who) {
    // A string_view compares the letters; the bare pointer in Mood would compare addresses. An
    // empty text draws nothing.
    const std::string_view what = moodOf(who).more;
    const auto drop = [&](Point at, double size) {
        canvas.at(at, size, [&] {
            canvas.draw(path("M0 -8 Q7 2 5 6 Q0 11 -5 6 Q-7 2 0 -8 Z"), {rgb(0xe8f6fc), rgb(0x7fc0e0)}, 0.9);
        });
    };
    if (what == "sweat") drop({31, -19}, 0.9);
    if (what == "tears") canvas.bothSides(0, [&] { drop({25, 22}, 0.9); });
    const bool isBare = !who.woman && (who.hat == Hat::knot || who.hat == Hat::bald);  // on a hat it would be a stain
    if (what == "vein" && isBare)
        canvas.line(path("M18 -25 Q21 -21 18 -17 M27 -25 Q24 -21 27 -17 M17 -23 Q22 -24 22 -29"), rgb(0xc02820), 2);
}

}  // namespace art
