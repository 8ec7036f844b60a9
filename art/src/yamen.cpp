// The cards of the court hall.
#include "painters.h"
#include "palette.h"

namespace art {

using namespace palette;

/// Its back: red lacquer, and the word for a reward in a golden ring.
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
