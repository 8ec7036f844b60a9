// The bench and the cards of the court hall.
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

/// Seen from the front, with a cloth: a servant stands behind it.
void courtBench(Canvas& canvas, const Values&) {
    const double width = canvas.width(), height = canvas.height();
    const Box front{18, 18, width - 36, height - 24}, cloth{70, 18, width - 140, height - 42};
    canvas.draw(rect(front, 4), {wood, woodDeep});
    canvas.grain(rect(front, 4), Material::wood, 0.3);
    canvas.draw(rect(cloth, 4), {lacquer, lacquerDeep}, 1.4);
    canvas.line(rect(cloth.inner(10), 4), gold, 2);
    canvas.draw(rect({2, 2, width - 4, 22}, 8), {wood.light(0.3), wood});
}

/// The back of a card: red lacquer, and the word for a reward in a golden ring.
void rewardCard(Canvas& canvas, const Values&) {
    const Box box = canvas.all().inner(4), field = box.inner(7);
    canvas.draw(rect(box, 14), {goldLight, goldDeep}, 1.6);
    canvas.draw(rect(field, 9), {lacquer.light(0.1), lacquerDeep}, 1.2);
    canvas.within(rect(field, 9), [&] {
        for (const double x : {field.x, field.x + field.width})
            for (const double y : {field.y, field.y + field.height})
                for (const double radius : {16, 26, 36}) canvas.line(circle({x, y}, radius), gold.fade(0.5), 2);
    });
    canvas.draw(circle(box.middle(), 50), {goldLight, goldDeep}, 1.2);
    canvas.fill(circle(box.middle(), 43), lacquerDeep);
    canvas.write("赏", box.middle(), {.size = 54, .colour = goldLight});
}

}  // namespace art
