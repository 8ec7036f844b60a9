/*
 * Shows one holder at a time and pages through them. Each drawing asks for the holders anew,
 * brings the position into their range and keeps a copy in shown_; the figure and bubble are built
 * again only if that copy differs from the one before. step changes the position and leaves the
 * rest to the same drawing.
 */
#include "gameui/parts/person_stage.h"
#include <tuple>
#include "engine/action.h"
#include "gameui/dress.h"

PersonStage::PersonStage(const Site& site, std::string_view path, StageSpec spec)
    : place_(site.at(path)), spec_(std::move(spec)), position_(spec_.first), drawing_(site, [this] { draw(); }) {
    // put makes the figure touchable only while shown_ has a value, so it can be read here. `tap`
    // gets a copy, which a redraw cannot replace under it.
    if (spec_.tap) place_.at("figure").onTap([this] { spec_.tap(Holder(*shown_)); });
}

static bool areSame(const Holder& one, const Holder& other) {
    const auto look = [](const Holder& who) {
        const auto& [sex, job, level, title] = who.figure;
        return std::tie(sex, job, level, title, who.name, who.title, who.words, who.uid);
    };
    return look(one) == look(other);
}

void PersonStage::draw() {
    const auto holders = spec_.holders();
    // Position 4 in a list shortened to three becomes 2; an empty list leaves it as it is.
    if (!holders.empty()) position_ = std::min(position_, holders.size() - 1);
    const auto before = std::exchange(shown_, holders.empty() ? std::nullopt : std::optional(holders[position_]));
    const Holder holder = shown_.value_or(Holder());
    if (!before || !shown_ || !areSame(*before, holder)) put(holder);  // else he goes on
    if (spec_.more) spec_.more(shown_ ? &holder : nullptr);
}

void PersonStage::put(const Holder& holder) const {
    const Node figure = place_.at("figure").clear().touchable(shown_ && spec_.tap);
    if (shown_) greet(getRoleImg(figure, holder.figure, holder.pose).at("head"));
    else showNobody(figure);
    place_.find("name").text(holder.name);
    place_.find("vacant").visible(!shown_);
    const Node title = place_.find("title").visible(!holder.title.empty());
    if (title.visible()) title.image(holder.title);
    say(place_.at("bubble"), holder.words, spec_.time);
}

void PersonStage::step(int way) {
    constexpr double sliding = 0.15;  // seconds, each way
    const std::size_t count = spec_.holders().size(), before = position_;
    if (count == 0) return refill();
    // Going back adds count - 1, as the unsigned position must not fall below 0: of three holders,
    // from 0 it goes to (0 + 2) % 3 = 2.
    position_ = (position_ + (way < 0 ? count - 1 : 1)) % count;
    refill();
    const Point rest = place_.laidOut().place, away{rest.x + (position_ > before ? 1 : -1) * screenSize.w, rest.y};
    place_.stopActions().run(engine::inTurn({engine::moveTo(sliding, away), engine::moveTo(sliding, rest)}));
}
