/*
 * Adds a line of text to a node, lets it rise and fade, and removes it again. FloatText spaces its
 * lines by freeAt_, while floatText starts at once.
 */
#include "gameui/parts/float_text.h"
#include <algorithm>
#include "engine/action.h"

FloatText::FloatText(const Site& site, std::string_view path, FloatTextSpec spec) : node_(site.at(path)), spec_(spec) {}

static void rise(const Node& over, std::string_view text, std::string_view icon, const FloatTextSpec& spec,
                 double delay = 0) {
    const Node line = over.add(group()).order(100).place(over.size().w / 2, over.size().h / 2 + spec.from);
    const Node words = line.add(label(text, spec.points, spec.colour));
    words.as<Label>().outline({{0, 0, 0}, 2});
    if (!icon.empty()) {
        // At 28 points the icon is 44.8 wide. Icon and words move apart by half of each other's
        // width plus 2, so the pair stays centred.
        const float side = 1.6f * spec.points;
        line.add(picture(icon)).size({side, side}).place(-words.size().w / 2 - 2, 0);
        words.place(side / 2 + 2, 0);
    }

    using namespace engine;
    const double half = spec.seconds / 2;
    const Action away =
        together({moveBy(spec.seconds * spec.rising, {0, spec.rise}), inTurn({wait(half), fadeOut(half)})});
    // A delayed line is hidden until its turn, or it would stand still over the node while it
    // waits.
    line.visible(delay == 0).run(inTurn({wait(delay), engine::show(), away, engine::remove()}));
}

void floatText(const Node& over, std::string_view text, const FloatTextSpec& spec, std::string_view icon) {
    rise(over, text, icon, spec);
}

void FloatText::add(std::string_view text, std::string_view icon, std::optional<Colour> colour) & {
    const std::int64_t now = session().loop.clock().step(), start = std::max(now, freeAt_);
    // Three lines added in one step with a pause of 0.4 start after about 0, 0.4 and 0.8 seconds.
    freeAt_ = start + engine::stepsOf(spec_.pause);
    FloatTextSpec spec = spec_;
    spec.colour = colour.value_or(spec_.colour);
    rise(node_, text, icon, spec, static_cast<double>(start - now) / engine::stepsPerSecond);
}
