/*
 * Scrolls layers sideways by one shared offset, which runs from 0 at the left end to -length_ at
 * the right. Touches only record where the finger is; the offset moves in `step`. There a target
 * goes before the finger, and the finger before the speed that is left over. Then the offset is
 * kept inside and the layers are placed.
 */
#include "gameui/world.h"
#include <algorithm>
#include <cmath>
#include "gameui/effects.h"

// Positions from outside are positive and the offset is their negative: a start of 300 gives -300.
// `top_` has order 1 to lie over the layers that are added later.
LineWorld::LineWorld(const Node& parent, Size view, float length, float start)
    : node_(parent.add(group(view)).anchor(0, 0).place(0, 0)),
      top_(node_.add(group()).order(1)),
      view_(view),
      length_(length),
      offset_(-start) {
    top_.onAnyTouch([this](const Touch& touch) { return follow(touch, top_); });
    node_.onStep([this] { step(); });
}

Node LineWorld::addItem(float ratio) {
    const Node layer = node_.add(group());
    // The ratio divides the offset, so it must not be 0. With 2 a layer goes half as far: at -300
    // it stands at -150.
    layers_.emplace_back(layer.place(offset_ / ratio, 0), ratio);
    return layer;
}

void LineWorld::addBtn(const Node& button, std::function<void()> click, std::function<void(bool isDown)> press) {
    if (click) button.onTap(std::move(click));
    if (!press) return darkenWhileHeld(button);
    button.onTouch([press = std::move(press)](const Touch& touch) {
        // Any phase but `began` and `moved` reports false, so a press is also released when the
        // touch ends in another way.
        if (touch.phase != Touch::Phase::moved) press(touch.phase == Touch::Phase::began);
    });
}

static constexpr float approach = 1 / 20.0f, nearEnough = 10;  // of the way that is left, a step; where it ends

// Returns the seconds that the way takes at 60 steps a second. Each step leaves 95% of it, so 400
// shrinks to 10 in 72 steps, which is 1.2 seconds; a way of 10 or less gives 0.
double LineWorld::moveTo(float position, std::function<void()> arrived) {
    target_ = {-position, std::move(arrived)};
    speed_ = 0;  // else it would roll on from there
    const float way = std::max(std::abs(target_->offset - offset_), nearEnough);
    return std::ceil(std::log(nearEnough / way) / std::log(1 - approach)) / 60;
}

// With the offset already on the target, the step finds no way left, so it runs `arrived` and
// places the layers at once.
void LineWorld::hurry() {
    if (target_) offset_ = target_->offset;
    if (target_) step();
}

// A shorter length pulls the offset in at the next step.
void LineWorld::resetComp(float length) { length_ = length; }

void LineWorld::setRLNode(const Node& left, const Node& right) {
    left_ = left;
    right_ = right;
    for (const auto& [arrow, way] : {std::pair(left, -view_.w), {right, view_.w}}) {
        // An arrow moves on by one width of the view. The goal may lie 10 beyond an end because
        // `glide` stops up to 10 short, and so the end itself is still reached.
        arrow.onTap([this, way] { moveTo(std::clamp(way - offset_, -nearEnough, length_ + nearEnough)); });
        arrow.onTouch([this, arrow](const Touch& touch) { follow(touch, arrow); });
    }
}

engine::Answer LineWorld::follow(const Touch& touch, const Node& by) {
    const Point place = node_.fromStage(touch.stage);
    if (touch.phase == Touch::Phase::began) {
        if (!Rect{0, 0, view_.w, view_.h}.holds(place)) return engine::Answer::pass;
        finger_ = {by, place.x, place.x};
    } else if (touch.phase != Touch::Phase::moved) {
        finger_.reset();
    } else if (finger_) {
        constexpr float slack = 10;  // a tap may move so far
        finger_->now = place.x;
        const Point way = touch.place - touch.start;
        // Up to the slack the touch stays shared; beyond it `by` claims it, once for each finger.
        if (!finger_->drags && std::hypot(way.x, way.y) > slack) {
            finger_->drags = true;
            by.takeTouch();
        }
    }
    return engine::Answer::share;
}

void LineWorld::step() {
    // Gliding comes before the check of the ends, so a trip that starts at an end has already left
    // it and is not cancelled there.
    glide();
    keepInside();
    for (const auto& [layer, ratio] : layers_) layer.place(offset_ / ratio, 0);
}

void LineWorld::glide() {
    if (target_) {
        if (finger_) finger_->before = finger_->now;  // else it would jump in the end
        offset_ += (target_->offset - offset_) * approach;
        if (std::abs(target_->offset - offset_) >= nearEnough) return;
        // The target is cleared before the call, so `arrived` may set a new one with moveTo.
        const auto arrived = std::exchange(target_, {})->arrived;
        if (arrived) arrived();
    } else if (finger_) {
        const float way = finger_->now - std::exchange(finger_->before, finger_->now);
        // Averaging smooths the speed: a finger that moves 8 a step gives 4, 6, 7. One that rests
        // halves it each step, so letting go after a pause hardly rolls.
        speed_ = (speed_ + way) / 2;
        offset_ += way;
    } else if (glides) {
        constexpr float inertia = 0.95f, softness = 6;  // it rolls out as lists do, and comes to an end gently
        // The limit shrinks with the room that is left: 60 allows 11 a step, 0 still allows 1, so
        // that the end can be reached.
        const auto near = [](float room) { return std::max(0.0f, room) / softness + 1; };
        speed_ = std::clamp(speed_ * inertia, -near(length_ + offset_), near(-offset_));
        offset_ += speed_;
    }
}

void LineWorld::keepInside() {
    // With a length of 0 both ends coincide, and the left one counts.
    const bool isAtLeft = offset_ >= 0, isAtRight = !isAtLeft && offset_ <= -length_;
    if (isAtLeft) offset_ = 0;
    if (isAtRight) offset_ = -length_;
    if (isAtLeft || isAtRight) target_.reset();
    if (!left_ || !right_) return;
    const auto show = [this](const Node& arrow, bool isShown) {
        if (!finger_ || finger_->by != arrow) arrow.visible(isShown);  // a hidden one would lose the finger
    };
    // At an end its own arrow hides and the opposite one stays as it was; in between both are
    // shown.
    show(left_, !isAtLeft && (!isAtRight || left_.visible()));
    show(right_, !isAtRight && (!isAtLeft || right_.visible()));
}
