// The faces that stand for emotions in messages, drawn around (0, 0) with a radius of 24.
#include <map>
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

// Draws one eye, around x 9; emotion mirrors it for the other side. A kind that matches nothing
// here, such as "wink", ends as a plain dot, and "wide" puts that dot on a white ball.
static void drawEmotionEye(Canvas& canvas, const std::string& kind) {
    static const std::map<std::string, const char*> lines{
        {"happy", "M5 -2 Q9 -9 13 -2"}, {"shut", "M5 -4 Q9 1 13 -4"}, {"cross", "M14 -10 L4 -5 M9 -3 V-1"}};
    if (lines.contains(kind)) return canvas.line(path(lines.at(kind)), ink, 2.4);
    if (kind == "heart") return canvas.fill(path("M9 2 C-2 -6 5 -13 9 -7 C13 -13 20 -6 9 2 Z"), lacquer);
    if (kind == "wide") canvas.draw(circle({9, -4}, 5.5), snow, 1.2);
    canvas.fill(circle({9, -4}, 2.6), ink);
}

static void drawEmotionMouth(Canvas& canvas, const std::string& kind) {
    static const std::map<std::string, const char*> open{{"laugh", "M-11 6 H11 Q9 19 0 19 Q-9 19 -11 6 Z"},
                                                         {"wail", "M-8 18 Q-7 6 0 6 Q7 6 8 18 Z"},
                                                         {"round", "O0 12 4 5"}};
    if (open.contains(kind)) return canvas.draw(path(open.at(kind)), lacquerDeep, 1.2);
    // No return here: the tongue goes under the smile, which the last choice below draws for a
    // kind it does not know.
    if (kind == "tongue") canvas.draw(path("M-2 12 H7 Q8 21 3 21 Q-2 21 -2 12 Z"), rose, 1.2);
    canvas.line(path(kind == "sad"    ? "M-8 15 Q0 7 8 15"
                     : kind == "flat" ? "M-7 12 H7"
                                      : "M-10 8 Q0 17 10 8"),
                ink, 2.4);
}

void emotion(Canvas& canvas, const Values& values) {
    const std::string eyes = values.text("eyes"), with = values.text("with");
    // The face is 48 across in a field of 54, which leaves 3 at each edge.
    canvas.at(canvas.all().middle(), canvas.width() / 54, [&] {
        canvas.draw(circle({0, 0}, 24), with == "anger" ? Fill(rose, lacquer) : Fill(goldLight, gold), 1.6);
        // A wink is two different eyes: this one is drawn as "happy", while the mirrored call
        // passes "wink" on and gets the dot.
        drawEmotionEye(canvas, eyes == "wink" ? "happy" : eyes);
        canvas.mirror(0, [&] { drawEmotionEye(canvas, eyes); });
        drawEmotionMouth(canvas, values.text("mouth"));
        canvas.bothSides(0, [&] {
            if (with == "blush") canvas.fill(oval({15, 6}, 5, 3), rose);
            if (with == "tears") canvas.fill(rect({10, 0, 5, 18}, 2), indigo.light(0.5));
        });
        // Outside bothSides, so that the drop and the Z appear on one side only.
        if (with == "sweat") canvas.draw(path("M19 -22 Q28 -8 19 -7 Q11 -8 19 -22 Z"), sky, 1.2);
        if (with == "sleep") canvas.line(path("M13 -23 H23 L13 -13 H23"), indigo, 2.4);
    });
}

}  // namespace art
