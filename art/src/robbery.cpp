// What thieves are chased with.
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

/// Of plain wood, or "spiked"; "framed" as an item.
void club(Canvas& canvas, const Values& values) {
    const bool isSpiked = values.has("spiked");
    const Colour head = isSpiked ? stone : amber;
    if (values.has("framed")) card(canvas, {{"rank", isSpiked ? "5" : "2"}, {"plain", "1"}});
    const auto draw = [&] {
        if (isSpiked)
            for (const double y : {-42, -28, -14})
                canvas.draw(path("M-23 0 L0 -7 L23 0 L0 7 Z").moved(0, y), snow, 1.4);
        canvas.draw(path("M-4 52 L-13 -40 Q0 -62 13 -40 L4 52 Z"), {head.light(0.3), head.dark(0.3), Fill::across});
        canvas.draw(rect({-7, 22, 14, 26}, 3), lacquer, 1.6);
    };
    canvas.at(canvas.all().middle(), canvas.width() / 120, draw, 40);
}

}  // namespace art
