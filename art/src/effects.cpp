// What moves in animations: lights, dust, hands, and the soldiers of battles.
#include <cmath>
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

namespace {

// The shorter side gets the hundred units and the longer one shows more: on a canvas of 200 by 400
// the scale is 2 and y runs from -100 to 100. Shapes meant to fit any canvas must stay within 50
// of the middle.
void centred(Canvas& canvas, const std::function<void()>& work) {  // from -50 to 50
    canvas.at({canvas.width() / 2, canvas.height() / 2}, std::min(canvas.width(), canvas.height()) / 100, work);
}

// Three faint strokes go from wide to narrow and add up towards the middle, which makes the glow
// fade outwards. It reaches 2.5 widths to either side, so the ring of radius 38 and width 4 ends
// at 48, still inside the field of centred.
void glowingLine(Canvas& canvas, const Shape& shape, Colour colour, double width) {
    for (const double spread : {5.0, 3.2, 1.8}) canvas.line(shape, colour.fade(0.16), width * spread);
    canvas.line(shape, colour, width);
    canvas.line(shape, colour.light(0.8), width * 0.4);
}

// Corners alternate between the two radii, starting straight up. With a count of 4 there are 8
// corners, 45 degrees apart: the first is {0, -outer}, the next lies on the inner radius.
Shape star(double outer, double inner, int count) {
    std::vector<Point> corners;
    for (int i = 0; i < 2 * count; ++i) {
        const double angle = M_PI * i / count - M_PI / 2, radius = i % 2 ? inner : outer;
        corners.push_back({radius * std::cos(angle), radius * std::sin(angle)});
    }
    return polygon(corners);
}

/// Sparks that have flown apart, the outer ones brighter.
void fireworkBloom(Canvas& canvas, Colour colour) {
    constexpr int rays = 14;
    for (int ray = 0; ray < rays; ++ray)
        for (const double way : {12.0, 20.0, 28.0, 36.0, 43.0}) {
            // The factor 2 * M_PI comes first, so the division is not one of whole numbers; ray /
            // rays alone would be 0.
            const double angle = 2 * M_PI * ray / rays;
            const Point spark{way * std::cos(angle), way * std::sin(angle)};
            // Size and brightness grow with the way flown: at 12 the glow is 3 wide, at 43 it is
            // 5.6. The outermost therefore reaches 48.6 and stays within the field.
            canvas.glow(spark, 2 + way / 12, colour);
            canvas.fill(circle(spark, way / 30), colour.light(way / 60));
        }
}

void dustCloud(Canvas& canvas, Colour colour) {
    Chance chance(8);
    for (int i = 0; i < 16; ++i)
        canvas.glow({chance.real(-30, 30), chance.real(-16, 20)}, chance.real(12, 24), colour.fade(0.42));
}

// The glow, the body and a smaller heart inside it, in this order. The three colours are separate
// so that one shape serves both fires: the common one has a fixed foot and heart, the ghostly one
// derives them from the given colour.
void flame(Canvas& canvas, Colour tip, Colour foot, Colour heart) {
    canvas.glow({0, 14}, 36, tip.fade(0.5));
    canvas.fill(path("M0 46 C-36 40 -26 4 -10 -10 Q-10 6 0 4 Q-6 -26 10 -46 Q10 -18 24 -2 C36 22 24 44 0 46 Z"),
                {tip.light(0.4), foot});
    canvas.fill(path("M0 44 C-18 40 -14 18 -2 10 Q0 20 8 8 C18 26 14 42 0 44 Z"), {heart.light(0.7), heart});
}

void pointingHand(Canvas& canvas) {  // the fingertip is at the upper left
    // The hand is drawn in its own, larger measure and then fitted to the field: its left end at
    // -36 comes to -11.4 - 0.786 * 36 = -39.7. Anyone who changes these numbers moves the spot the
    // finger points at.
    canvas.at({-11.4, -4.6}, 0.786, [&] {
        canvas.draw(path("M10 47 Q30 46 43 22 Q64 26 72 42 Q75 54 63 61 Q51 70 39 66 Q22 64 10 47 Z"),
                    {indigo.light(0.3), indigo}, 2.4);
        canvas.line(path("M36 55 Q44 57 50 64 M48 42 Q58 44 65 51"), indigo.dark(0.4), 2);
        canvas.draw(path("M-32 -36 Q-36 -44 -28 -45 Q-23 -45 -19 -38 L2 -6 Q8 -14 17 -8 Q25 -12 31 -2 Q39 -2 42 8 Q48 "
                         "24 40 32 L18 48 Q6 46 -4 34 L-20 18 Q-22 8 -12 10 L-5 14 Z"),
                    {skin.light(0.3), skin.mix(rose, 0.25)}, 2.4);
        canvas.line(path("M2 -6 L8 6 M17 -8 L22 3 M31 -2 L34 8"), rgb(0x9a5a44, 0.7), 2);
        canvas.line(path("M13 49 Q32 46 44 25"), gold, 5);
    });
}

// The table is built at the first call and lives until the program ends, so the reference stays
// valid. The keys are the texts that effect looks up; a new effect needs just an entry here, drawn
// in the units of centred.
const std::map<std::string, std::function<void(Canvas&, Colour)>>& kinds() {
    static const std::map<std::string, std::function<void(Canvas&, Colour)>> all = {
        {"ring",
         [](Canvas& c, Colour colour) {
             glowingLine(c, circle({0, 0}, 38), colour, 4);
         }},
        {"ripple",
         [](Canvas& c, Colour colour) {
             glowingLine(c, circle({0, 0}, 42), colour, 1.6);
         }},
        {"frame",
         [](Canvas& c, Colour colour) {
             glowingLine(c, rect({-43, -43, 86, 86}, 12), colour, 3);
         }},
        {"halo",
         [](Canvas& c, Colour colour) {
             c.glow({0, 0}, 49, colour.fade(0.9));
         }},
        {"beam",
         [](Canvas& c, Colour colour) {
             // Two halves with opposite fills meet at x 0, bright in the middle and clear at both
             // edges. The height of 300 goes far beyond the field, so that the beam also fills
             // tall canvases.
             c.fill(rect({-24, -150, 24, 300}), {colour.fade(0), colour.fade(0.85), Fill::across});
             c.fill(rect({0, -150, 24, 300}), {colour.fade(0.85), colour.fade(0), Fill::across});
         }},
        {"spark",
         [](Canvas& c, Colour colour) {
             c.glow({0, 0}, 34, colour.fade(0.7));
             c.fill(star(48, 7, 4), colour.light(0.7));
         }},
        {"burst",
         [](Canvas& c, Colour colour) {
             c.glow({0, 0}, 49, colour.fade(0.8));
             // Both stars have 11 points and start upwards, so the white one lies point upon point
             // inside the coloured one.
             c.draw(star(47, 22, 11), {colour.light(0.7), colour}, 1.6);
             c.fill(star(30, 14, 11), snow);
         }},
        {"slash",
         [](Canvas& c, Colour colour) {
             const Shape blade = path("M-46 26 Q-10 -34 46 -40 Q0 -16 -46 26 Z");
             // Without an offset the shadow spreads evenly and acts as a glow around the blade.
             c.shadow(blade, 10, {0, 0}, colour.fade(0.9));
             c.fill(blade, {snow, colour.light(0.5)});
         }},
        {"bloom", [](Canvas& c, Colour colour) { fireworkBloom(c, colour); }},
        {"dust", [](Canvas& c, Colour colour) { dustCloud(c, colour); }},
        {"petal",
         [](Canvas& c, Colour colour) {
             c.draw(path("M0 -44 Q34 -20 20 22 Q8 44 0 36 Q-8 44 -20 22 Q-34 -20 0 -44 Z"), {colour.light(0.6), colour},
                    2);
         }},
        {"flame", [](Canvas& c, Colour colour) { flame(c, colour, lacquer, gold); }},
        {"ghostFlame", [](Canvas& c, Colour colour) { flame(c, colour, colour.dark(0.3), colour.light(0.3)); }},
        {"hand", [](Canvas& c, Colour) { pointingHand(c); }},
    };
    return all;
}

// What soldierOf decides once and body and arm share, so that the two separately painted halves
// match.
struct Soldier {
    Colour coat, metal;
    bool armoured;
};

/// Whoever looks to the right fights for the player, in blue, all others in red. "hero1" to "hero3" rise from recruits
/// to veterans; of the rest each has a shade of his own.
Soldier soldierOf(const std::string& name, Colour coat) {
    // The last character counts as a digit, and an empty name as 0. A hero's name has to end in a
    // digit, as the number picks from the table of metals.
    const int number = name.empty() ? 0 : name.back() - '0';
    const bool isPlayers = name.starts_with("hero");
    constexpr Colour metals[] = {stone, stone, rgb(0x9aa6b2), gold};
    // "hero1" gets the plain coat and no armour; "hero3" a coat darker by 0.21, gold and armour.
    // The remainder keeps higher numbers inside the table.
    if (isPlayers) return {coat.dark(number * 0.07), metals[number % 4], number > 1};
    // Five shades repeat, and even numbers wear armour: a name ending in 7 gives 7 % 5 = 2, darker
    // by 0.16, without armour.
    return {coat.dark(number % 5 * 0.08), rgb(0x8a8078), number % 2 == 0};
}

void soldierBody(Canvas& canvas, const Soldier& who) {
    // Built from the ground up, each piece hiding the joint of the one before: legs under the
    // coat, armour over it, the belt over both. The face looks to the right; soldier mirrors it
    // for the other side.
    canvas.fill(oval({0, 44}, 22, 5), rgb(0x1c0a08, 0.35));
    for (const double x : {-8.0, 6.0})
        canvas.draw(path("M-5 -16 H5 L6 0 Q8 4 -5 4 Z").moved(x, 40), {rgb(0x4a3a3c), rgb(0x221a1c)}, 1.4);
    canvas.draw(path("M-13 -8 Q0 -14 13 -8 L18 28 Q0 34 -18 28 Z"), {who.coat.light(0.2), who.coat.dark(0.25)}, 1.8);
    if (who.armoured) {
        canvas.draw(path("M-13 -8 Q0 -14 13 -8 L14 12 Q0 18 -14 12 Z"), {who.metal.light(0.4), who.metal.dark(0.3)},
                    1.5);
        canvas.line(path("M-12 -1 Q0 5 13 -1 M-13 6 Q0 12 13 6"), who.metal.dark(0.6), 1.2);
    }
    canvas.draw(rect({-15, 12, 30, 5}, 2), {lacquer.light(0.1), lacquerDeep}, 1);
    canvas.draw(circle({3, -24}, 14), {skin, skin.mix(rose, 0.25)}, 1.6);
    canvas.fill(circle({9, -24}, 1.9), woodDeep);
    canvas.line(path("M6 -29 L12 -28 M8 -17 Q11 -16 13 -18"), woodDeep, 1.6);
    if (who.armoured) {
        canvas.draw(path("M-13 -24 Q-14 -44 3 -46 Q19 -44 17 -29 Q4 -34 -6 -26 L-8 -12 Q-13 -14 -13 -24 Z"),
                    {who.coat.light(0.35), who.coat.dark(0.12)}, 1.6);  // in a crowd the helmets tell the armies apart
        canvas.line(path("M-8 -25 Q4 -33 17 -29"), who.metal.light(0.3), 3);
        canvas.fill(path("M2 -46 Q-8 -52 -10 -44 Q-4 -44 2 -46 Z"), who.metal.light(0.3));
    } else {
        canvas.draw(path("M-12 -26 Q-12 -40 3 -40 Q17 -40 17 -29 Q2 -34 -12 -26 Z"),
                    {who.coat.light(0.1), who.coat.dark(0.4)}, 1.5);
        canvas.line(path("M-12 -28 L-20 -22 M-12 -28 L-19 -30"), who.coat.dark(0.2), 3);
    }
}

// The shoulder must stay at the origin, or the arm would leave the body when its picture is
// turned. The shaft comes first and the sleeve over it; its two strokes leave a dark edge of 1 on
// either side.
void soldierArm(Canvas& canvas, const Soldier& who) {  // turns about its middle, the shoulder
    canvas.line(path("M-26 30 L34 -38"), woodDeep, 5);
    canvas.line(path("M-26 30 L34 -38"), wood.light(0.3), 3);
    canvas.draw(path("M34 -38 L46 -50 L40 -32 Z M30 -42 Q28 -50 36 -52 L38 -44 Z"), {snow, rgb(0x93a0ac)}, 1.3);
    canvas.fill(path("M30 -34 Q24 -34 24 -26 Q30 -26 34 -32 Z"), lacquer);
    canvas.draw(path("M-6 -5 Q6 -10 12 0 L20 8 L12 16 L-2 8 Z"), {who.coat.light(0.28), who.coat}, 1.6);
    canvas.draw(circle({15, 11}, 5), {skin, skin.mix(rose, 0.3)}, 1.2);
}

}  // namespace

void effect(Canvas& canvas, const Values& values) {
    const auto kind = kinds().find(values.text("kind"));
    // A kind that is not in the table leaves the canvas untouched and raises no error.
    if (kind != kinds().end()) centred(canvas, [&] { kind->second(canvas, values.colour("colour", goldLight)); });
}

/// Half a soldier: the body, or the arm with its weapon. Whoever looks to the left is mirrored.
void soldier(Canvas& canvas, const Values& values) {
    // The side sets the colour of the coat just where none is given; a "coat" value wins over it.
    const Colour side = values.has("left") ? lacquer.light(0.06) : indigo.light(0.1);
    const Soldier who = soldierOf(values.text("who"), values.colour("coat", side));
    centred(canvas, [&] {
        const auto draw = [&] { values.has("arm") ? soldierArm(canvas, who) : soldierBody(canvas, who); };
        // Mirrored about x 0 of the centred field, so the shoulder stays in place and body and arm
        // still fit.
        values.has("left") ? canvas.mirror(0, draw) : draw();
    });
}

}  // namespace art
