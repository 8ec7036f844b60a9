// The gallery of the servants.
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

/// A hanging scroll on which a likeness is no more than a first wash.
void unfinishedPortrait(Canvas& canvas, const Values& values) {
    const Colour silk = values.colour("colour", indigo);
    // top and foot are the heights of the two rods; mount and leaf hang between them. On a canvas
    // of 300 by 500 foot is 480, and the leaf runs from 88 to 440.
    const double width = canvas.width(), middle = width / 2, top = 44, foot = canvas.height() - 20;
    canvas.line(Shape().move({40, top}).line({middle, 4}).line({width - 40, top}), goldDeep, 3);
    const Box mount{16, top, width - 32, foot - top}, leaf{32, top + 44, width - 64, foot - top - 84};
    canvas.shadow(rect(mount), 8);
    canvas.draw(rect(mount), {silk.light(0.15), silk.dark(0.25)});
    canvas.grain(rect(mount), Material::silk, 0.15);
    canvas.fill(rect(leaf), {snow, paper});
    canvas.within(rect(leaf), [&] {
        canvas.group(0.42, [&] {
            // The figure is placed from the foot of the leaf and reaches 4 below it, where the
            // clip cuts it off.
            paintPart(canvas, figure, {middle - 105, leaf.y + leaf.height - 318, 210, 322}, 0.7,
                      {{"no", values.text("no")}, {"as", values.text("as")}, {"standing", "1"}});
        });
    });
    canvas.line(rect(leaf), gold, 2);
    // The rods come last to cover the cord's ends and the mount's edges.
    for (const double y : {top, foot}) {
        canvas.draw(rect({2, y - 7, width - 4, 14}, 7), {goldLight, goldDeep});
        canvas.draw(rect({14, y - 9, width - 28, 18}, 4), {wood, woodDeep});
    }
}

}  // namespace art
