// The boards on which rankings are posted.
#include "painters.h"
#include "palette.h"
#include "symbol.h"

namespace art {

using namespace palette;

/// A silk scroll between two rollers, on a cord and with a tassel.
void hangingBoard(Canvas& canvas, const Values& values) {
    const Colour silk = values.colour("colour", lacquer);
    const double width = canvas.width(), middle = width / 2, top = 50, foot = canvas.height() - 84;
    canvas.line(Shape().move({34, top}).line({middle, 6}).line({width - 34, top}), goldDeep, 4);
    canvas.line(Shape().move({middle, foot}).line({middle, foot + 34}), goldDeep, 4);
    canvas.draw(path("M-7 0 H7 L14 44 H-14 Z").moved(middle, foot + 34), {lacquer, lacquerDeep}, 1.4);
    canvas.draw(circle({middle, foot + 32}, 9), gold, 1.4);

    const Box cloth{16, top, width - 32, foot - top};
    canvas.shadow(rect(cloth), 8);
    canvas.draw(rect(cloth), {silk.light(0.1), silk.dark(0.35)});
    canvas.grain(rect(cloth), Material::silk, 0.15);
    canvas.line(rect(cloth.inner(12)), gold, 2);
    drawSymbol(canvas, values.text("sign"), {middle, top + 84}, 96);
    canvas.writeDown(values.text("text"), {middle, top + 180},
                     {.size = 84, .colour = goldLight, .edge = silk.dark(0.7), .edgeWidth = 8});
    for (const double y : {top, foot}) {
        canvas.draw(rect({2, y - 9, width - 4, 18}, 9), {goldLight, goldDeep});
        canvas.draw(rect({14, y - 12, width - 28, 24}, 4), {wood, woodDeep});
    }
}

}  // namespace art
