#include "gameui/parts/float_text.h"
#include <algorithm>
#include "engine/action.h"

FloatText::FloatText(const Site& site, std::string_view path, FloatTextSpec spec) : node_(site.at(path)), spec_(spec) {}

void FloatText::add(std::string_view text, std::string_view icon, std::optional<Colour> colour) {
    const Node line = node_.add(group()).order(100).place(node_.size().w / 2, node_.size().h / 2);
    const Node words = line.add(label(text, spec_.points, colour.value_or(spec_.colour)));
    words.as<Label>().outline({{0, 0, 0}, 2});
    if (!icon.empty()) {
        const float side = 1.6f * spec_.points;
        line.add(picture(icon)).size({side, side}).place(-words.size().w / 2 - 2, 0);
        words.place(side / 2 + 2, 0);
    }

    const std::int64_t now = session().loop.clock().step(), start = std::max(now, freeAt_);
    freeAt_ = start + engine::stepsOf(spec_.pause);
    const double delay = static_cast<double>(start - now) / engine::stepsPerSecond, half = spec_.seconds / 2;
    using namespace engine;
    const Action rise =
        together({moveBy(spec_.seconds * spec_.rising, {0, spec_.rise}), inTurn({wait(half), fadeOut(half)})});
    line.visible(start == now).run(inTurn({wait(delay), engine::show(), rise, engine::remove()}));
}
