// The shape of a face, its skin, its age and what one is known by. Eyes, brows, nose and mouth stand in features.cpp.
#include "face.h"
#include <algorithm>
#include <cmath>
#include <numbers>
#include "palette.h"
#include "person.h"
#include "recipe.h"

namespace art {

using namespace palette;

namespace {

/// Half widths at the temples and the cheeks, how full the cheeks are, how pointed the chin is, and how far down.
struct Outline {
    double temple, cheek, full, point, length;
};
// Heights count downwards from the middle of the face, so a greater length means a lower chin.
// "full" is an exponent: at 1.35 the cheeks fall away at once, at 4.6 they stay wide until shortly
// before the chin. The names here must include all those in the shape lists of faceOf and the
// "round" of youngFace.
const std::map<std::string, Outline> outlines = {
    {"oval", {38, 38, 2.2, 0.6, 51}},  {"round", {39, 41, 2.5, 0.5, 47}},  {"heart", {41, 39, 1.9, 0.72, 50}},
    {"long", {36, 36, 2.4, 0.55, 58}}, {"square", {38, 39, 3.6, 0.5, 52}}, {"diamond", {36, 41, 1.7, 0.6, 52}},
    {"fat", {39, 45, 3.4, 0.46, 53}},  {"gaunt", {38, 37, 1.7, 0.5, 58}},  {"small", {37, 37, 2, 0.62, 46}},
    {"pear", {35, 40, 3.8, 0.6, 52}},  {"soft", {38, 39, 2.9, 0.6, 49}},   {"seed", {38, 36.5, 1.65, 0.74, 54}},
    {"moon", {40, 43, 2.9, 0.44, 50}}, {"jaw", {38, 39.5, 4.6, 0.4, 55}},  {"peak", {36.5, 41.5, 1.35, 0.7, 57}},
};

// The result refers to the entry in the table itself, not to a copy. A shape that has no entry
// throws, and so does every drawing of a face that uses it.
const Outline& outlineOf(const Person& who) { return known(outlines, who.face.shape); }

// Builds the right half from crown to chin, then adds the chin point and the same half mirrored on
// the way up, so the points run once around the face. Ears, clipping, outline and coverFace all
// rely on this one shape and therefore fit each other.
Shape faceShape(const Person& who) {
    const auto [temple, cheek, full, point, length] = outlineOf(who);
    std::vector<Point> right = {{0, -48}, {24, -43}, {temple, -20}, {cheek, 6}};
    // "down" is the share of the way from the cheek at 6 to the chin. For "oval" with jaw 1 and
    // chin 0, 0.55 gives a height of 6 + 0.55 * 45 = 30.75 and a half width of 38 * (1 -
    // 0.55^2.2)^0.6, about 31.5. The steps lie closer together near the chin, where the curve
    // bends most.
    for (const double down : {0.3, 0.55, 0.75, 0.9, 0.975}) {
        // The sine is 0 at both ends and 1 halfway, so a broad jaw swells between cheek and chin
        // without moving either of them.
        const double jaw = 1 + (who.jaw - 1) * std::sin(std::numbers::pi * down);
        right.push_back({cheek * jaw * std::pow(1 - std::pow(down, full), point), 6 + down * (length + who.chin - 6)});
    }
    std::vector<Point> all = right;
    all.push_back({0, length + who.chin});
    // Stops before index 0, because the crown lies on the middle line and would otherwise be there
    // twice. The chin is left out of "right" for the same reason.
    for (auto i = right.size() - 1; i > 0; --i) all.push_back({-right[i].x, right[i].y});
    return ribbon(all, true);
}

void drawEars(Canvas& canvas, const Person& who) {
    for (const double side : {-1.0, 1.0}) {
        // With a turn of 0.5 the right ear is skipped, since 1 * 0.5 is above 0.4, while the left
        // one gets -0.5 and stays.
        if (!showsEars(who) || side * who.turn > 0.4) continue;  // under the hair, or on the far side
        canvas.draw(oval({side * (outlineOf(who).cheek + 1.5), 5}, 6, 10.5), {who.skin, who.skin.mix(rose, 0.35)}, 1.4);
    }
}

void drawAge(Canvas& canvas, const Person& who) {
    if (who.age < 42) return;
    // The years taken off count for the depth and number of the folds, but not for the test above:
    // a woman of 42 has folds too, just faint ones. The second set of lines comes to a man at 53
    // and to a woman at 67.
    const int years = who.age - (who.woman ? 14 : 0);  // she knows about powder
    // A man of 50 gets 26 / 60, about 0.43 of the fold colour, a woman of the same age 12 / 60 =
    // 0.2. Below that the lower bound keeps the folds visible, and from 63 years on the upper one
    // keeps them from growing darker.
    const Colour fold = who.skin.mix(rgb(0x7a3a2a), std::clamp((years - 24) / 60.0, 0.2, 0.65));
    canvas.bothSides(0, [&] {
        canvas.line(path("M10 23 Q16 28 15.5 35 M9 15 Q17 19.5 25 14.5"), fold, 1.2);
        if (years > 52) canvas.line(path("M29 4 L34 1 M29.5 7 L35 7.5 M24 22 Q28 29 26 37"), fold, 1);
    });
    if (years > 52) canvas.line(path("M-15 -25 Q0 -28 15 -25 M-11 -20.5 Q0 -23 11 -20.5"), fold, 1);
}

// An empty or unknown kind matches nothing and draws nothing; unlike a shape or a mole it does not
// throw.
void drawMark(Canvas& canvas, const std::string& kind) {
    const Colour red = rgb(0xc8283a);
    if (kind == "plum") canvas.fill(petals({0, -20}, 5, 1.8, 5.6), red);
    if (kind == "drop") canvas.fill(path("M0 -27 Q5 -18 0 -14 Q-5 -18 0 -27 Z"), red);
    if (kind == "dot") canvas.fill(circle({0, -17}, 2.5), red);
    if (kind == "lotus")
        canvas.fill(
            path("M0 -27 Q4 -21 2 -16 Q8 -17 10 -23 Q9 -13 0 -13 Q-9 -13 -10 -23 Q-8 -17 -2 -16 Q-4 -21 0 -27 Z"), red);
    if (kind == "moon") canvas.fill(path("M-6 -22 Q0 -13 6 -22 Q0 -18 -6 -22 Z"), goldLight.mix(red, 0.25));
    if (kind == "flame") canvas.fill(path("M0 -28 Q1 -22 4 -23 Q5 -15 0 -13 Q-5 -15 -4 -23 Q-1 -22 0 -28 Z"), red);
}

void drawSpots(Canvas& canvas, const Person& who) {
    static constexpr Point freckles[] = {{14, 17}, {19, 15.5}, {24, 17.5}, {17, 21}, {22, 22}, {27, 21}, {12, 22}};
    const Colour brown = who.skin.mix(rgb(0x8a4424), 0.6);
    if (who.face.freckles) {
        canvas.bothSides(0, [&] {
            for (const Point& at : freckles) canvas.fill(circle(at, 1.35), brown);
        });
        // Three more run across the nose, unevenly spaced so that they don't look mirrored. The
        // square lowers the outer ones a little: at 3.8 the height is 14.44, at 0.4 about 13.
        for (const double x : {-3.4, 0.4, 3.8}) canvas.fill(circle({x, 13 + x * x * 0.1}, 1.2), brown);
    }
    static const std::map<std::string, Point> moles = {{"", {}},          {"lip", {13, 38}},   {"cheek", {-25, 15}},
                                                       {"eye", {25, 12}}, {"nose", {-12, 28}}, {"chin", {-8, 44}}};
    // The places are not mirrored: a negative x lies on the left of the picture. A place without
    // an entry throws.
    if (!who.face.mole.empty()) canvas.fill(circle(known(moles, who.face.mole), 1.6), rgb(0x4a2420, 0.9));
    if (who.face.dimples)
        canvas.bothSides(
            0, [&] { canvas.line(path("M19.5 31 Q22.5 33.5 20.5 37"), who.skin.mix(rgb(0xa8503c), 0.3), 1.2); });
}

/// What lies on the cheeks: painted there by herself, or by her work.
void drawCheeks(Canvas& canvas, const Person& who) {
    // One kind at a time, and an unknown one leaves the cheeks bare. drawSkin calls this while it
    // clips to the face, so whatever reaches past the cheek is cut off there.
    const std::string& kind = who.face.cheek;
    const Colour red = rgb(0xc8283a);
    if (kind == "crescents")
        canvas.bothSides(0, [&] { canvas.fill(path("M33 2 Q25 11 32 21 Q29 11 33 2 Z"), red.fade(0.85)); });
    if (kind == "pearls")
        for (const double side : {-1.0, 1.0})
            for (const Point at : {Point{24, 17}, {28, 13.5}, {30.5, 9}})
                canvas.draw(circle({side * at.x, at.y}, 1.9), {snow, rgb(0xd8d0dc)}, 0.6);
    if (kind == "dots") canvas.bothSides(0, [&] { canvas.fill(circle({17, 34}, 1.9), red); });
    if (kind == "soot") {
        canvas.fill(path("M15 19 Q24 14 33 19 Q28 22 31 25 Q21 25 15 19 Z"), rgb(0x3a2c2a, 0.45));
        canvas.fill(path("M-6 -26 Q4 -29 10 -24 Q2 -20 -6 -26 Z"), rgb(0x3a2c2a, 0.35));
    }
    if (kind == "flour")
        for (const auto& [x, y, size] : {std::tuple{-25.0, 17.0, 6.5}, {-18.0, 22.0, 4.0}, {27.0, 24.0, 4.4}})
            canvas.fill(oval({x, y}, size, size * 0.62), rgb(0xfffdf6, 0.85));
    if (kind == "ink") canvas.fill(path("M-30 18 Q-22 14 -14 19 Q-21 20 -23 23 Q-27 19 -30 18 Z"), rgb(0x26222c, 0.8));
    if (kind == "cold")
        for (const Point at : {Point{0, 17}, {27, 20}, {-27, 20}}) canvas.glow(at, at.x == 0 ? 9 : 12, red.fade(0.34));
    if (kind == "paint") {
        canvas.fill(path("M18 22 Q25 16 32 19 Q29 25 20 26 Z"), rgb(0x3f8fb0, 0.85));
        canvas.fill(circle({-27, 20}, 2.6), rgb(0xe0a030));
    }
}

}  // namespace

void coverFace(Canvas& canvas, const Person& who) {
    constexpr double nose = 26;  // its tip
    // Both bands are 200 high. From -100 the band takes in the whole face; from 26 it leaves eyes
    // and nose out, which speaking doesn't change.
    const double from = who.face.speaks ? nose : -100;
    canvas.within(rect({-100, from, 200, 200}), [&] { canvas.fill(faceShape(who), rgb(0)); });
}

void drawSkin(Canvas& canvas, const Person& who) {
    // The ears come first, so that the face covers their inner edge: with a cheek of 38 an ear
    // spans 33.5 to 45.5.
    drawEars(canvas, who);
    const Shape face = faceShape(who);
    canvas.fill(face, {who.skin.light(0.22), who.skin.mix(rose, 0.12)});
    const double flush = moodOf(who).flush;
    canvas.within(face, [&] {
        canvas.fill(rect({-50, -50, 100, 36}), {rgb(0x8a4a3a, 0.34), rgb(0x8a4a3a, 0)});  // the shadow of hair and hat
        // A mood with a flush below zero, such as "worried" with -0.2, leaves the cheeks pale and
        // skips the blush of the face as well.
        if (moodOf(who).merry || flush >= 0)
            for (const double side : {-1.0, 1.0}) {
                // A woman in "love" gets 0.42 + 0.5 = 0.92 and a glow of radius 17.5. The cap at 1
                // matters for a flush above 0.58.
                const double warm = (who.woman ? 0.42 : 0.2) + flush;
                canvas.glow({side * 25, 21}, 15 + 5 * flush, rose.mix(lacquer, flush * 0.25).fade(std::min(1.0, warm)));
                if (who.face.blush) canvas.glow({side * 25, 21}, 11, rgb(0xe8585c, 0.5));
                canvas.glow({side * 43, 22}, 15, rgb(0xb0604a, 0.2));
            }
        canvas.glow({0, 11}, 11, rgb(0xffffff, 0.35));
        if (who.face.shape == "gaunt")
            canvas.bothSides(0, [&] { canvas.fill(path("M38 10 Q22 20 22 42 Q34 36 38 10 Z"), rgb(0x7a4434, 0.28)); });
        drawCheeks(canvas, who);
    });
    if (who.face.shape == "fat") canvas.line(path("M-17 45 Q0 53 17 45"), who.skin.mix(rgb(0x8a4a38), 0.5), 1.5);
    // Drawn after the clipping has ended, as the outer half of the line would be cut away inside
    // it, and over the washes, which would tint it.
    canvas.line(face, rgb(0x6b3a2e, 0.75), 1.5);
    drawAge(canvas, who);
    drawSpots(canvas, who);
    constexpr int straight = 2, choppy = 7;  // fringes that hide the forehead
    // A hat lets the mark show even with such a fringe: a bareheaded woman with fringe 2 has none,
    // with a hat on she has it.
    if (!who.woman || who.hatted || (who.fringe != straight && who.fringe != choppy)) drawMark(canvas, who.face.mark);
}

// The same number, sex and age give the same face each time. The number must not be negative,
// since remainders of it serve as indexes. Adding to a list or reordering it gives other features
// to numbers already in use. Mood and cheeks keep their defaults.
Face faceOf(int number, bool woman, int age) {
    static const std::vector<std::string> shapes[] = {
        {"oval", "square", "long", "round", "diamond", "pear", "gaunt", "fat"},
        {"oval", "heart", "moon", "peak", "small", "square", "seed", "soft", "long", "diamond", "round", "pear"}};
    static const std::vector<std::string> eyes[] = {
        {"almond", "narrow", "round", "phoenix", "hooded", "small"},
        {"almond", "phoenix", "doe", "bead", "crescent", "drooping", "cat", "round", "hooded", "narrow", "small"}};
    static const std::vector<std::string> brows[] = {
        {"sword", "straight", "thick", "arched", "thin"},
        {"willow", "straight", "moth", "arched", "sword", "soft", "thick", "mountain", "short"}};
    static const std::vector<std::string> noses[] = {{"straight", "broad", "hooked", "short", "bulb"},
                                                     {"fine", "snub", "eagle", "button", "long", "broad", "straight"}};
    static const std::vector<std::string> mouths[] = {
        {"plain", "thin", "wide", "full"}, {"cherry", "wide", "pout", "thin", "full", "bow", "plain", "small"}};
    // Steps without a common measure, so that neighbours differ in all
    const auto pick = [&](const auto& lists, int step) {
        // "woman" is the index: false takes the first list, true the second. For woman 7 and step
        // 3 the sum is 21 + 1 = 22, which in 12 shapes is index 10, "round". Without number / 6,
        // step 3 would reach just 4 of those 12.
        const auto& list = lists[woman];
        return list[static_cast<std::size_t>(number * step + number / 6) % list.size()];
    };
    static const std::vector<std::string> locks = {"long", "up", "waves", "plaits", "puffs", "plait", "long", "bob"};
    Face face;
    face.locks = age > 45 ? "up" : locks[static_cast<std::size_t>(number * 5 + number / 8) % locks.size()];
    face.shape = pick(shapes, 3);
    face.eye = pick(eyes, 5);
    face.brow = pick(brows, 2);
    face.nose = pick(noses, 1);
    face.mouth = pick(mouths, 3);
    static const std::string marks[] = {"", "plum", "", "drop", "", "lotus", "", "", "dot", ""};
    // The remainder must stay equal to the length of the list. Numbers ending in 1, 3, 5 or 8 get
    // a mark.
    if (woman && age < 40) face.mark = marks[number % 10];
    static const std::string spots[] = {"lip", "cheek", "eye", "nose"};
    if (number % 7 == 2) face.mole = spots[number % 4];
    // A woman of 30 with number 15 has freckles (15 % 11 is 4), dimples (15 % 6 is 3) and a lotus.
    face.freckles = number % 11 == 4 && age < 40;
    face.dimples = woman && number % 6 == 3;
    return face;
}

// Unlike faceOf this chooses a mood as well, and each divisor equals the length of its list, so
// the two must change together. The number must not be negative.
Face youngFace(int number, bool girl) {
    static const char *eyes[] = {"doe", "bead", "round", "almond", "crescent", "drooping", "cat"},
                      *mouths[] = {"cherry", "plain", "bow", "full", "small"},
                      *noses[] = {"button", "snub", "button", "short"},
                      *brows[] = {"soft", "short", "straight", "moth", "arched", "willow"},
                      *moods[] = {"calm", "glad", "curious", "laughing", "proud", "shy", "wink", "amused", "sly"};
    Face face;
    face.shape = "round";
    face.eye = eyes[number % 7];
    // A boy takes the next brow in the list: number 0 gives a girl "soft" and him "short".
    face.brow = brows[(number + !girl) % 6];
    face.nose = noses[number % 4];
    face.mouth = mouths[number % 5];
    face.locks = "up";
    face.mood = moods[number % 9];
    face.freckles = number % 5 == 4;
    return face;
}

// Changes what is mentioned and leaves the rest as it was, so it belongs after faceOf or
// youngFace. Names are stored unchecked; a wrong shape or mood throws later, when it is looked up
// for drawing.
void readFace(Face& face, const Values& look) {
    for (const auto& [key, name] : {std::pair{"face", &face.shape},
                                    {"eye", &face.eye},
                                    {"brow", &face.brow},
                                    {"nose", &face.nose},
                                    {"mouth", &face.mouth},
                                    {"mark", &face.mark},
                                    {"cheek", &face.cheek},
                                    {"mole", &face.mole},
                                    {"locks", &face.locks},
                                    {"mood", &face.mood},
                                    {"says", &face.says}})
        if (look.has(key)) *name = look.text(key);
    // Anything but "no" switches a trait on, and "no" takes away one that the number had given.
    for (const auto& [key, has] : {std::pair{"freckles", &face.freckles},
                                   {"dimples", &face.dimples},
                                   {"blush", &face.blush},
                                   {"glasses", &face.glasses}})
        if (look.has(key)) *has = look.text(key) != "no";
    const std::string does = look.text("does");
    // This has to follow the loops, as a greeting needs the "says" and "mood" read there. Blinking
    // and speaking leave the mood alone; a greeting replaces it, and someone already laughing
    // turns to "love" so that a change is seen. Other words are taken as the name of a mood, with
    // "sulk" for "sulking".
    if (does == "blink") face.blinks = true;
    else if (does == "speak") face.speaks = true;
    else if (does == "greet")
        face.mood = !face.says.empty() ? face.says : face.mood == "laughing" ? "love" : "laughing";
    else if (!does.empty()) face.mood = does == "sulk" ? "sulking" : does;
}

}  // namespace art
