// How scroll areas move. Only the sources of the areas see it.
#pragma once
#include <algorithm>
#include "engine/scene.h"
#include "engine/scroll.h"

namespace engine {

/// Offsets and lengths run along the area's way, from the top or from the left.
class ScrollFace : public Face {
public:
    using Event = Scroll::Event;
    explicit ScrollFace(Way way) : way_(way) {}

    void start() override;
    void resized() override { settleSoon(); }
    bool control() const override { return true; }
    Drag wants(Point way) const override;
    void dragged(const Touch& touch) override;
    bool wheel(float units) override;

    Way way() const { return way_; }
    Node content() const { return content_; }
    float offset() const { return offset_; }
    float range() const { return std::max(0.0f, length_ - view()); }
    float view() const { return isDown() ? item().size.h : item().size.w; }
    void contentSize(Size size);
    void to(float offset, double seconds);
    void shift(float by);  // what is in view stays where it is, though something before it comes or goes
    void settleSoon();     // brings the offset into its range when the event is over

    bool bounces = true, scrollable = true;
    Handler<void(Event)> listeners[2];  // the kit's and the screen's

protected:
    void length(float length);  // of the content, for whoever gives it no size
    bool isDown() const { return way_ == Way::down; }
    virtual void released(float /*speed*/) {}  // the finger lets go, units a step
    virtual void scrolled() {}                 // the content stands somewhere else

private:
    struct Glide {
        float from, way;
        int step, steps;
    };
    struct Edges {
        float start, end;  // how far the offset lies behind them
        friend bool operator==(const Edges&, const Edges&) = default;
    };

    bool step();
    void move();
    void follow();
    void roll();
    void place();
    void tell();
    void tell(Event event);
    void wake();
    bool isFree() const { return finger_ == Finger::away && !glide_ && speed_ == 0; }
    float along(Point point) const { return isDown() ? point.y : -point.x; }
    float clamped(float offset) const { return std::clamp(offset, 0.0f, range()); }
    Edges edges() const { return {offset_, offset_ - range()}; }

    Way way_;
    Node content_;
    float length_ = 0, offset_ = 0;

    enum class Finger { away, rests, drags } finger_ = Finger::away;
    float place_ = 0, follower_ = 0;  // of the finger, and of what runs after it
    float speed_ = 0;                 // units a step
    float pace_ = 0;                  // how far it went in the last step, for whatever reason
    std::optional<Glide> glide_;

    bool isAwake_ = false, settles_ = false, hasMoved_ = false;
    float toldOffset_ = 0;
    Edges told_{};
};

}  // namespace engine
