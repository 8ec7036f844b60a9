/*
 * Moves the content of a scroll area by finger, wheel or call, and tells listeners about it.
 * Touches and calls change the state and wake the area; step() then moves the offset, places the
 * content and sends the events until nothing changes any more. A glide goes before a drag, and a
 * drag before the roll after the release. The offset may leave the range for a while, and the roll
 * or settleSoon() brings it back. The Scroll methods reach all this through the handle.
 */
#include "engine/scroll.h"
#include <algorithm>
#include <cmath>
#include "engine/scroll_face.h"

namespace engine {

static constexpr float inertia = 0.93f, inertiaBeyond = 0.8f;  // of the speed, kept in a step
static constexpr float toss = 0.5f;                            // of the finger's lead, taken in a step
static constexpr float pull = 0.1f;                            // of the way back into the range, taken in a step
static constexpr float still = 0.002f;                         // slower than this is at rest
static constexpr float slow = 1;                               // slower than this it looks so

void ScrollFace::start() {
    item().clip = true;
    content_ = node().add(group()).anchor(0, 0);
    // Set only after the group is added: from here on home() means the group and no longer the
    // area itself.
    item().content = Scene::item(content_);
}

// ---- the finger

Face::Drag ScrollFace::wants(Point way) const {
    // For an area that scrolls down, a way of (3, -10) is along and (10, 3) is not; for the other
    // kind it is the reverse. A tie counts as vertical.
    const bool isAlong = isDown() == (std::abs(way.y) >= std::abs(way.x));
    if (!isAlong || !scrollable) return Drag::no;
    if (range() > 0) return Drag::yes;
    return bounces ? Drag::ifNobodyElse : Drag::no;
}

void ScrollFace::dragged(const Touch& touch) {
    if (touch.phase != Touch::Phase::ended) glide_.reset();  // a tap on a row may just have started one
    if (touch.phase == Touch::Phase::began) {
        finger_ = Finger::rests;
        speed_ = 0;
        // pace_ still holds the way of the last step, although speed_ has just been cleared.
        if (std::abs(pace_) > slow) node().takeTouch();  // the finger stops it, and means nothing that lies under it
    } else if (touch.phase == Touch::Phase::moved) {
        // Starting from where the touch began, the content also catches up on the way the finger
        // made before the drag.
        if (finger_ != Finger::drags) follower_ = along(touch.start);
        finger_ = Finger::drags;
        place_ = along(touch.place);
    } else {
        finger_ = Finger::away;
        released(speed_);
    }
    wake();
}

bool ScrollFace::wheel(float units) {
    if (!scrollable || range() <= 0) return false;
    to(clamped(offset_ + units), 0);
    return true;
}

// ---- the motion

void ScrollFace::wake() {
    // Keeps it at one entry in the queue of the stage. While step() runs the flag is still set, so
    // a handler that wakes the area adds no second one.
    if (std::exchange(isAwake_, true)) return;
    item().scene->eachStep(Stage::scrolling, node(), [this] { return step(); });
}

bool ScrollFace::step() {
    const float before = offset_;
    move();
    // While settles_ is set, the length may still change within the event, so the clamping is left
    // to settleSoon().
    if (!bounces && !settles_) offset_ = clamped(offset_);
    pace_ = offset_ - before;
    place();
    const Node self = node();
    tell();
    // A listener may have removed the node, so `self` is asked first. hasMoved_ is cleared only at
    // rest, which gives one `settled` for each motion.
    if (self && isFree() && offset_ == before && std::exchange(hasMoved_, false)) tell(Event::settled);
    if (!self) return false;
    isAwake_ =
        !isFree() || offset_ != before || toldOffset_ != offset_ || told_ != edges();  // a handler may have moved it
    return isAwake_;
}

void ScrollFace::move() {
    if (glide_) {
        const float rest = 1 - static_cast<float>(++glide_->step) / static_cast<float>(glide_->steps);
        // Fast at first, then slower: after 5 of 10 steps `rest` is 0.5, and 1 - 0.125 = 0.875 of
        // the way is done. Clamped each time, as the range may change on the way.
        offset_ = clamped(glide_->from + glide_->way * (1 - rest * rest * rest));
        if (glide_->step >= glide_->steps) glide_.reset();
    } else if (finger_ == Finger::drags) {
        follow();
    } else if (finger_ == Finger::away && !settles_) {
        roll();
    }
}

/// Runs after the finger, beyond the range at half the speed.
void ScrollFace::follow() {
    // A finger 20 ahead gives a speed of 10, then 5 if it stands still. An offset exactly at an
    // edge counts as beyond.
    speed_ = (place_ - follower_) * toss;
    follower_ += speed_;
    const bool isInside = offset_ > 0 && offset_ < range();
    offset_ += isInside ? speed_ : speed_ / 2;
}

void ScrollFace::roll() {
    const float before = offset_;
    speed_ *= offset_ > 0 && offset_ < range() ? inertia : inertiaBeyond;
    offset_ += speed_ * inertia;
    // With no speed left, an offset of -50 goes back to -45 in this step.
    offset_ += (clamped(offset_) - offset_) * pull;
    if (std::abs(offset_ - before) >= still) return;
    // Ends the roll inside the range; the next step then finds the offset unchanged and can come
    // to rest.
    offset_ = clamped(offset_);
    speed_ = 0;
}

void ScrollFace::to(float offset, double seconds) {
    speed_ = 0;
    glide_.reset();
    // A jump takes the offset unclamped, so that a length set later in the same event still
    // counts: with range 0, a jump to 300 holds if the range has become 400 by the end. A glide
    // clamps its target at once.
    if (seconds > 0) glide_ = Glide{offset_, clamped(offset) - offset_, 0, stepsOf(seconds)};
    else offset_ = std::isfinite(offset) ? offset : 0;
    settleSoon();
}

void ScrollFace::shift(float by) {
    offset_ += by;
    // The end moves along too: a glide from 100 by 50, shifted by 20, ends at 170.
    if (glide_) glide_->from += by;
}

void ScrollFace::contentSize(Size size) {
    content_.size(size);
    length(isDown() ? size.h : size.w);
}

void ScrollFace::length(float length) {
    length_ = length;
    settleSoon();
}

void ScrollFace::settleSoon() {
    place();
    wake();
    // One callback is enough for several changes in an event, since it reads the state only when
    // it runs.
    if (std::exchange(settles_, true)) return;
    item().scene->loop.afterEvent([self = node()] {
        auto* const face = Scene::face<ScrollFace>(self);
        if (!face) return;
        face->settles_ = false;
        if (face->finger_ != Finger::drags) face->offset_ = face->clamped(face->offset_);
        face->place();
    });
}

void ScrollFace::place() {
    // y points up, so the content hangs from the top edge: in a view 100 high, content 300 high
    // lies at -200 for offset 0, and at 0 for offset 200.
    const float top = item().size.h - content_.size().h;
    const Point now = isDown() ? Point{0, top + offset_} : Point{-offset_, top};
    if (content_.place() != now) content_.place(now.x, now.y);
    scrolled();
}

// ---- events

void ScrollFace::tell() {
    // True on reaching or crossing an edge: from 5 to 0 or to -3, but not from 0 to -3, which was
    // there already.
    const auto arrives = [](float before, float now) { return before != 0 && before * now <= 0; };
    const Edges before = std::exchange(told_, edges()), now = told_;
    const bool moves = std::exchange(toldOffset_, offset_) != offset_;
    hasMoved_ |= moves;
    const Node self = node();
    const std::pair<bool, Event> events[] = {
        {moves, Event::moved},
        {arrives(before.start, now.start), Event::atStart},
        {arrives(before.end, now.end), Event::atEnd},
        {moves && now.start < 0, Event::pulledPastStart},
        {moves && now.end > 0, Event::pulledPastEnd},
    };
    // What happened was worked out before the first call, so a handler that scrolls does not alter
    // the rest of this round.
    for (const auto& [happens, event] : events)
        if (happens && self) tell(event);
}

void ScrollFace::tell(Event event) {
    const Node self = node();
    Loop& loop = item().scene->loop;
    for (int who = 0; who < 2 && self; ++who)
        if (listeners[who]) loop.event([&] { call(listeners[who], event); });
}

// ---- the handle

bool Scroll::fits(const Node& node) { return Scene::face<ScrollFace>(node); }

/// Changes the area behind a handle, if there is one.
template <class Change> static Scroll change(const Scroll& scroll, Change&& change) {
    if (auto* face = Scene::face<ScrollFace>(scroll)) change(*face);
    return scroll;
}

Node Scroll::content() const {
    const auto* face = Scene::face<ScrollFace>(*this);
    return face ? face->content() : Node();
}

Scroll Scroll::contentSize(Size size) const {
    return change(*this, [&](ScrollFace& face) { face.contentSize(size); });
}

Way Scroll::way() const {
    const auto* face = Scene::face<ScrollFace>(*this);
    return face ? face->way() : Way::down;
}

float Scroll::offset() const {
    const auto* face = Scene::face<ScrollFace>(*this);
    return face ? face->offset() : 0;
}

float Scroll::range() const {
    const auto* face = Scene::face<ScrollFace>(*this);
    return face ? face->range() : 0;
}

Scroll Scroll::to(float offset, double seconds) const {
    return change(*this, [&](ScrollFace& face) { face.to(offset, seconds); });
}
// Uses the range of this moment: 25 percent of 400 is 100, so the content needs its size first.
Scroll Scroll::toPercent(float percent, double seconds) const { return to(range() * percent / 100, seconds); }
Scroll Scroll::toEnd(double seconds) const { return to(range(), seconds); }

Scroll Scroll::bounces(bool bounces) const {
    return change(*this, [&](ScrollFace& face) { face.bounces = bounces; });
}
Scroll Scroll::scrollable(bool on) const {
    return change(*this, [&](ScrollFace& face) { face.scrollable = on; });
}
Scroll Scroll::onScroll(std::function<void(Event)> handler, Listener who) const {
    // Each kind of listener has one place, where a new handler replaces the old one and an empty
    // one clears it.
    return change(
        *this, [&](ScrollFace& face) { face.listeners[static_cast<int>(who)] = engine::handler(std::move(handler)); });
}

Make scroll(Size size, Way way) { return Make(std::make_unique<ScrollFace>(way), size); }

}  // namespace engine
