/*
 * A track, a fill and a knob show a whole number from 0 to most_, and a drag along the track
 * changes it. Drags, new ranges and values set from outside all go through value(), which clamps
 * and redraws with show(). Only a drag calls onMove, so a handler may set the value without
 * calling itself. The Slider methods pass their calls on to the face behind the node.
 */
#include "engine/slider.h"
#include <algorithm>
#include <cmath>
#include "engine/bar.h"
#include "engine/control.h"

namespace engine {

class SliderFace : public Face {
public:
    SliderFace(std::string_view track, std::string_view fill, std::string_view knob)
        : trackPath_(track), fillPath_(fill), knobPath_(knob) {}

    void start() override {
        track_ = backdrop(node(), trackPath_);
        fill_ = node().add(bar(fillPath_)).anchor(0, 0).size(item().size);
        knob_ = node().add(picture(knobPath_)).touchable(true);  // at either end half of it lies beside the track
        show();
    }
    void resized() override {
        fill_.size(item().size);
        show();
    }
    bool control() const override { return true; }

    /// It keeps drags along itself. What a list takes from it has changed nothing.
    Drag wants(Point way) const override { return std::abs(way.x) >= std::abs(way.y) ? Drag::yes : Drag::no; }
    void dragged(const Touch& touch) override {
        if (touch.phase == Touch::Phase::moved || touch.phase == Touch::Phase::ended) follow(touch.place.x);
    }

    void range(std::int64_t most) {
        // A negative range counts as 0. The value is clamped again at once: 80 becomes 50 after
        // range(50), without a call to onMove.
        most_ = std::max<std::int64_t>(0, most);
        value(value_);
    }
    void value(std::int64_t value) {
        value_ = std::clamp<std::int64_t>(value, 0, most_);
        show();
    }
    std::int64_t value() const { return value_; }

    Handler<void(std::int64_t)> onMove;

private:
    void follow(float x) {
        // An area without width would divide by zero, so it counts as the left end. On 200 units
        // with most_ at 10, x = 150 gives 0.75, and 7.5 is rounded to 8.
        const double share = item().size.w > 0 ? std::clamp(x / item().size.w, 0.0f, 1.0f) : 0;
        const std::int64_t before = value_;
        value(std::llround(share * static_cast<double>(most_)));
        // Compared after rounding, so a finger that moves within the same number reports nothing.
        if (value_ != before && onMove) call(onMove, value_);
    }
    void show() {
        // With a range of 0 the knob stays at the left. The knob follows the rounded value, not
        // the finger: 8 of 10 puts it at 160 of 200 units.
        const double share = most_ > 0 ? static_cast<double>(value_) / static_cast<double>(most_) : 0;
        fill_.as<Bar>().percent(share * 100);
        knob_.place(item().size.w * static_cast<float>(share), item().size.h / 2);
    }

    std::string trackPath_, fillPath_, knobPath_;
    Node track_, fill_, knob_;
    std::int64_t most_ = 100, value_ = 0;
};

bool Slider::fits(const Node& node) { return Scene::face<SliderFace>(node); }

Slider Slider::range(std::int64_t most) const {
    return change<SliderFace>(*this, [&](SliderFace& face) { face.range(most); });
}
Slider Slider::value(std::int64_t value) const {
    return change<SliderFace>(*this, [&](SliderFace& face) { face.value(value); });
}
std::int64_t Slider::value() const {
    const auto* face = Scene::face<SliderFace>(*this);
    return face ? face->value() : 0;
}
Slider Slider::onMove(std::function<void(std::int64_t)> moved) const {
    return change<SliderFace>(*this, [&](SliderFace& face) { face.onMove = handler(std::move(moved)); });
}

Make slider(std::string_view track, std::string_view fill, std::string_view knob) {
    return Make(std::make_unique<SliderFace>(track, fill, knob));
}

}  // namespace engine
