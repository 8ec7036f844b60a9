// Red packets, drawn on 210 × 296.
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

// Strokes, inner ring and sign are fractions of the radius, so one drawing serves both the seal
// alone and the one of radius 36 on the envelope, where the sign is 39.6 high.
static void drawPacketSeal(Canvas& canvas, Point middle, double radius, const std::string& sign) {
    canvas.draw(circle(middle, radius), {goldLight, goldDeep}, radius / 22);
    canvas.line(circle(middle, radius * 0.82), goldDeep, radius / 20);
    canvas.write(sign, middle, {.size = radius * 1.1, .colour = lacquerDeep});
}

void packetSeal(Canvas& canvas, const Values& values) {
    drawPacketSeal(canvas, canvas.all().middle(), canvas.width() / 2 - 4, values.text("text"));
}

void envelope(Canvas& canvas, const Values& values) {
    const bool isOpen = values.has("open");
    // The open body begins with a dip at its upper edge, behind which the raised flap and the card
    // show.
    const Shape body =
        isOpen ? path("M4 104 Q105 160 206 104 V280 Q206 292 194 292 H16 Q4 292 4 280 Z") : rect({4, 4, 202, 288}, 12);
    // Only the width sets the scale, so the canvas should keep to 210 by 296: one 420 wide needs a
    // height of 592.
    canvas.at({0, 0}, canvas.width() / 210, [&] {
        if (isOpen) {
            canvas.draw(path("M4 160 V70 Q105 -58 206 70 V160 Z"), {lacquer, lacquerDeep}, 1.4);
            canvas.draw(rect({28, 20, 154, 140}, 8), {paper, goldLight}, 1.2);
        }
        canvas.draw(body, {lacquer.light(0.08), lacquerDeep}, 1.4);
        canvas.grain(body, Material::paper, 0.1);
        canvas.line(path("M14 150 V276 Q14 282 20 282 H190 Q196 282 196 276 V150"), gold.fade(0.7), 1.2);
        // An open packet is finished here, so it shows no seal even if one is given.
        if (isOpen) return;
        const Shape flap = path("M4 70 V16 Q4 4 16 4 H194 Q206 4 206 16 V70 Q105 134 4 70 Z");
        // Clipped to the body, or the flap's shadow would fall outside the packet too.
        canvas.within(body, [&] { canvas.shadow(flap, 5); });
        canvas.draw(flap, {lacquer.light(0.22), lacquer}, 1.4);
        canvas.line(path("M6 62 Q105 124 204 62"), gold, 2);
        if (values.has("seal")) drawPacketSeal(canvas, {105, 100}, 36, values.text("seal"));
    });
}

}  // namespace art
