/*
 * Draws a share of a picture, cut straight or round. A Bar is only a handle: its setters go
 * through change to the BarFace behind the node, which stores the value and tells the scene that
 * it changed. Nothing is computed until draw, which turns the stored percentage into a part of the
 * picture.
 */
#include "engine/bar.h"
#include <algorithm>
#include <cmath>
#include <numbers>
#include "engine/control.h"
#include "engine/engine.h"
#include "engine/painter.h"

namespace engine {

class BarFace : public Face {
public:
    explicit BarFace(std::string_view fill) : fill_(find(fill)) {}

    void start() override {
        if (fill_ && item().size == Size()) node().size(sizeOf(*fill_));
    }
    // draw uses fill_ without a check, so it needs this to hold.
    bool ready() const override { return fill_; }
    void image(std::string_view path) override {
        if (Image* const found = find(path)) fill_ = found;
        scene().changed();
    }
    void draw(Painter& painter) const override {
        const Rect all = item().rect();
        const float share = static_cast<float>(std::clamp(percent_, 0.0, 100.0) / 100), w = all.w * share,
                    h = all.h * share;
        switch (way_) {
            case Bar::Way::right:
                return painter.part(*fill_, all, {0, 0, w, all.h});
            case Bar::Way::left:
                // Grows from the right edge: at 25 percent of a width of 200, w is 50 and the part
                // starts at 150.
                return painter.part(*fill_, all, {all.w - w, 0, w, all.h});
            case Bar::Way::up:
                return painter.part(*fill_, all, {0, 0, all.w, h});
            case Bar::Way::down:
                return painter.part(*fill_, all, {0, all.h - h, all.w, h});
            case Bar::Way::round:
                return drawRound(painter, share);
        }
    }

    void way(Bar::Way way) {
        way_ = way;
        scene().changed();
    }
    void percent(double percent) {
        // clamp would let NaN through to the drawing. Infinity counts as empty as well.
        percent_ = std::isfinite(percent) ? percent : 0;
        scene().changed();
    }
    double percent() const { return percent_; }

private:
    static Image* find(std::string_view path) { return path.empty() ? nullptr : theEngine().images.find(path); }

    /// Clockwise from the top, along the edge of the rectangle.
    void drawRound(Painter& painter, float share) const {
        const Size half{item().size.w / 2, item().size.h / 2};
        std::vector<Point> fan{{half.w, half.h}};
        constexpr float corners[] = {0, 0.125f, 0.375f, 0.625f, 0.875f, 1};
        const auto add = [&](float turn) {
            const float angle = turn * 2 * std::numbers::pi_v<float>, x = std::sin(angle), y = std::cos(angle);
            // Stretches the direction until its longer coordinate is 1, which puts the point on
            // the edge. For a turn of 0.125 both are 0.707, reach is 1.414 and the point is the
            // top right corner.
            const float reach = 1 / std::max(std::abs(x), std::abs(y));
            fan.push_back({half.w * (1 + x * reach), half.h * (1 + y * reach)});
        };
        // The corners already passed come before the end point: a share of 0.5 gives the centre,
        // the top, two corners and the middle of the bottom.
        for (const float corner : corners)
            if (corner < share) add(corner);
        add(share);
        painter.cut(*fill_, item().rect(), fan);
    }

    Image* fill_ = nullptr;
    Bar::Way way_ = Bar::Way::right;
    double percent_ = 100;
};

bool Bar::fits(const Node& node) { return Scene::face<BarFace>(node); }

Bar Bar::way(Way way) const {
    return change<BarFace>(*this, [&](BarFace& face) { face.way(way); });
}
Bar Bar::percent(double percent) const {
    return change<BarFace>(*this, [&](BarFace& face) { face.percent(percent); });
}
double Bar::percent() const {
    const auto* face = Scene::face<BarFace>(*this);
    return face ? face->percent() : 0;
}

Make bar(std::string_view fill) { return Make(std::make_unique<BarFace>(fill)); }

}  // namespace engine
