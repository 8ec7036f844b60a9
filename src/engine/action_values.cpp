// Actions that change a value of a node: places, scales, turns, tints, opacity.
#include <array>
#include <cmath>
#include "engine/action_part.h"
#include "engine/motion.h"

namespace engine {

using Values = std::array<float, 3>;

/// A property of nodes. What is added to it in small steps goes by whole grains: these sums have no rounding errors,
/// so that a bobbing button stands still for ever.
struct Property {
    Values (*read)(const Node& node);
    void (*write)(const Node& node, const Values& values);
    float grain;
};

// Powers of two, so a float with its 24 bits holds their multiples exactly: those of 1/1024 up to
// 16384, those of 1/1048576 up to 16.
static constexpr float coarse = 1 / 1024.0f, fine = 1 / 1048576.0f;

static constexpr Property placing{
    [](const Node& node) {
        return Values{node.place().x, node.place().y};
    },
    [](const Node& node, const Values& values) { node.place(values[0], values[1]); },
    coarse,
};
static constexpr Property scaling{
    [](const Node& node) {
        return Values{node.scale().x, node.scale().y};
    },
    [](const Node& node, const Values& values) { node.scale(values[0], values[1]); },
    fine,
};
static constexpr Property turning{
    [](const Node& node) { return Values{node.turn()}; },
    [](const Node& node, const Values& values) {
        // 36 turns are 12960 degrees, still below the 16384 up to which grains of 1/1024 are
        // exact. `fmod` loses nothing and the node looks the same: 12970 becomes 10, -12970
        // becomes -10.
        constexpr float many = 36 * 360;  // beyond it the grains would get lost
        node.turn(std::abs(values[0]) < many ? values[0] : std::fmod(values[0], 360.0f));
    },
    coarse,
};
static constexpr Property tinting{
    [](const Node& node) {
        const Item* const item = Scene::item(node);
        return item ? Values{item->r, item->g, item->b} : Values{};
    },
    [](const Node& node, const Values& values) { node.tint(values[0], values[1], values[2]); },
    coarse,
};
static constexpr Property fading{
    [](const Node& node) { return Values{node.opacity()}; },
    [](const Node& node, const Values& values) { node.opacity(values[0]); },
    coarse,
};

// Leads a property from its value at `begin` to a goal. It writes absolute values, so what others
// have done to the property since the last step is overwritten.
class To : public Copied<To> {
public:
    To(double seconds, const Property& property, Values goal)
        : Copied(stepsOf(seconds)), property_(&property), goal_(goal) {}

    void begin(const Running::Play& play) override { start_ = property_->read(play.node); }

protected:
    void change(const Running::Play& play, double time) override {
        const float progress = static_cast<float>(time / length());
        Values now = goal_;
        // At the end the goal is written as it is, without the rounding of the sum. An easing may
        // give a progress below 0 or above 1, and then the value runs past start or goal.
        if (progress != 1)
            for (std::size_t i = 0; i < now.size(); ++i) now[i] = start_[i] + (goal_[i] - start_[i]) * progress;
        // Changes of scale too small to be seen are not written, except the last one, so that the
        // node ends on its goal.
        if (progress == 1 || property_ != &scaling || hasGrown(play.node, now)) property_->write(play.node, now);
    }

private:
    /// Of a pulse, which else would move letter by letter.
    static bool hasGrown(const Node& node, const Values& scale) {
        const Item& item = *Scene::item(node);
        // Measured from the scale that the item has now, so small steps gather until they show: at
        // a width of 100, going from 1 to 1.002 is 0.2 units, to 1.01 a whole one.
        const Point more{(scale[0] - item.scale.x) * item.size.w, (scale[1] - item.scale.y) * item.size.h};
        return item.size == Size() || isSeen(item, std::max(std::abs(more.x), std::abs(more.y)));
    }

    const Property* property_;
    Values goal_, start_{};
};

/// Adds a way to a property, straight or along a curve.
class By : public Copied<By> {
public:
    using Route = std::function<Values(float progress)>;
    By(double seconds, const Property& property, Route route)
        : Copied(stepsOf(seconds)), property_(&property), route_(std::move(route)) {}
    By(double seconds, const Property& property, Values way)
        : By(seconds, property, [way](float progress) {
              return Values{way[0] * progress, way[1] * progress, way[2] * progress};
          }) {}

    // Nothing is added yet, so each round of a repetition adds its full way again.
    void begin(const Running::Play&) override { gone_ = {}; }

protected:
    void change(const Running::Play& play, double time) override {
        const float progress = static_cast<float>(time / length());
        // The present value is read anew in each step and only the difference to the last step is
        // added, which lets several of these run on one node.
        Values way = route_(progress), now = property_->read(play.node);
        for (std::size_t i = 0; i < now.size(); ++i) {
            // Moving by 10 in three steps leads to 3413/1024, 6827/1024 and then 10 itself: the
            // last step takes the unrounded way, less what has gone, and so makes up for the
            // rounding.
            if (progress != 1) way[i] = std::round(way[i] / property_->grain) * property_->grain;
            now[i] += way[i] - gone_[i];
        }
        gone_ = way;
        property_->write(play.node, now);
    }

private:
    const Property* property_;
    Route route_;
    Values gone_{};
};

Action moveTo(double seconds, Point place) { return make<To>(seconds, placing, Values{place.x, place.y}); }
Action moveBy(double seconds, Point way) { return make<By>(seconds, placing, Values{way.x, way.y}); }
Action moveAlong(double seconds, Point control1, Point control2, Point end) {
    return make<By>(seconds, placing, By::Route([=](float t) {
                        const float rest = 1 - t;
                        // The curve starts at 0, so its first term falls away. Halfway the weights
                        // are 3/8, 3/8 and 1/8; at t = 1 only `end` is left.
                        const Point way =
                            control1 * (3 * rest * rest * t) + control2 * (3 * rest * t * t) + end * (t * t * t);
                        return Values{way.x, way.y};
                    }));
}
Action scaleTo(double seconds, float factor) { return scaleTo(seconds, factor, factor); }
Action scaleTo(double seconds, float x, float y) { return make<To>(seconds, scaling, Values{x, y}); }
Action turnBy(double seconds, float degrees) { return make<By>(seconds, turning, Values{degrees}); }
Action tintTo(double seconds, float r, float g, float b) { return make<To>(seconds, tinting, Values{r, g, b}); }
Action tintBy(double seconds, float r, float g, float b) { return make<By>(seconds, tinting, Values{r, g, b}); }
Action fadeTo(double seconds, float opacity) { return make<To>(seconds, fading, Values{opacity}); }
Action fadeIn(double seconds) { return fadeTo(seconds, 255); }
Action fadeOut(double seconds) { return fadeTo(seconds, 0); }

}  // namespace engine
