/*
 * Leads one finger at a time through the nodes beneath it. begin() gathers the followers, move()
 * and end() tell them in order, and a follower may take the touch, whereupon the others are marked
 * as lost and later cancelled. Handlers may remove nodes or change the list of followers while it
 * is being walked, so followers are copied before they are told and items are looked up again
 * after a handler has run.
 */
#include "engine/touch.h"
#include <algorithm>
#include <cmath>
#include <utility>
#include "engine/engine.h"
#include "engine/reach.h"

namespace engine {

/// Who follows the finger: a listener, a control that was hit, or an area around it that may want to scroll.
struct Touches::Follower {
    enum class Role { listener, control, area } role;
    Node node;
    bool isLost = false;  // somebody else has taken the touch
};
using Phase = Touch::Phase;

/// Hidden, detached and switched off nodes lose the finger.
static bool canFollow(const Item& item) {
    // A hidden ancestor is enough to lose the finger, whereas touchable counts on the item itself
    // and means yes when unset.
    for (const Item* up = &item; up; up = up->parent)
        if (!up->shows()) return false;
    return item.onStage && item.touchable.value_or(true);
}

Touches::Touches(Scene& scene) : scene_(scene) {
    // Also runs while the finger rests, so a node that was hidden meanwhile needn't wait for the
    // next move to be cancelled. The loop keeps this pointer, so the step must not run once the
    // object is gone.
    scene.loop.at(Stage::input, [this] { dropLost(); });
}

// Stands here because the vector needs the complete Follower, which the header only declares.
Touches::~Touches() = default;

// ---- the phases of a touch

void Touches::begin(Point stage, int finger) {
    if (finger == finger_) cancel();  // nobody saw its end
    if (finger_ >= 0) return;
    finger_ = finger;
    start_ = now_ = stage;
    taken_ = false;
    // Ends at the first node that holds the finger, or as soon as a handler has called
    // takeTouch().
    for (const auto& [node, isHit] : scene_.askedAt(stage))
        if (ask(node, isHit) || taken_) break;
    Keyboard& keyboard = theEngine().keyboard;  // a finger beside the input ends the typing
    if (std::ranges::find(followers_, keyboard.focused(), &Follower::node) == followers_.end()) keyboard.focus({});
}

bool Touches::ask(const Node& node, bool isHit) {
    const Item* item = Scene::item(node);
    if (item && item->extras && item->extras->listener) {
        // Entered before it is asked, because take() accepts followers only and the listener may
        // call it at once. If it passes, its entry is removed again, yet a node that was hit can
        // still follow as a control below.
        followers_.push_back({Follower::Role::listener, node});
        const Answer answer = tell(Follower(followers_.back()), Phase::began);
        if (answer == Answer::pass) std::erase_if(followers_, [&](const auto& other) { return other.node == node; });
        if (answer == Answer::keep) return true;
    }
    if (!isHit || !node) return false;
    const std::size_t first = followers_.size();
    follow(node);
    for (std::size_t i = first; i < followers_.size(); ++i) tell(Follower(followers_[i]), Phase::began);
    return true;
}

void Touches::follow(const Node& node) {
    followers_.push_back({Follower::Role::control, node});
    // Starts with the node itself, so that it can scroll too, and goes outwards. giveToDrag()
    // relies on this order to find the innermost.
    for (const Item* up = Scene::item(node); up; up = up->parent)
        if (up->face) followers_.push_back({Follower::Role::area, scene_.handle(*up)});
}

void Touches::move(Point stage, int finger) {
    if (finger != finger_) return;
    now_ = stage;
    dropLost();
    // Counts those told up to and including one that answers keep. If the first of three keeps the
    // move, reached is 1, and areas behind it can't start to scroll.
    std::size_t reached = 0;
    while (reached < followers_.size())
        if (tell(Follower(followers_[reached++]), Phase::moved) == Answer::keep) break;
    if (!taken_) giveToDrag(reached);
    dropLost();
}

void Touches::end(Point stage, int finger) {
    if (finger != finger_) return;
    now_ = stage;
    dropLost();
    Phase phase = Phase::ended;
    // The list is emptied before anybody is told, so takeTouch() has no effect from here on. After
    // a keep the rest hear "cancelled" and therefore no tap follows for them.
    for (const Follower& follower : std::exchange(followers_, {}))
        if (tell(follower, phase) == Answer::keep) phase = Phase::cancelled;  // for those behind
    finger_ = -1;
}

void Touches::cancel() {
    for (Follower& follower : followers_) follower.isLost = true;
    dropLost();
    finger_ = -1;
}

void Touches::wheel(Point stage, float units) {
    for (const Item* up = Scene::item(reachedAt(stage)); up; up = up->parent)
        if (up->face && up->face->wheel(units)) return;
}

// A node that follows both as listener and as control is listed twice.
std::vector<Node> Touches::followers() const {
    std::vector<Node> nodes;
    for (const Follower& follower : followers_)
        if (follower.role != Follower::Role::area) nodes.push_back(follower.node);
    return nodes;
}

// ---- taking over

Node Node::takeTouch() const {
    if (*this) theEngine().touches.take(*this);
    return *this;
}

void Touches::take(const Node& node) {
    const auto isOwn = [&](const Follower& follower) { return follower.node == node && !follower.isLost; };
    if (!node || std::ranges::none_of(followers_, isOwn)) return;
    taken_ = true;
    // Only marks them, since a handler may call this in the middle of a walk through the list;
    // dropLost() removes them afterwards. One already lost stays lost, so the first to take the
    // touch wins.
    for (Follower& follower : followers_) follower.isLost |= follower.node != node;
}

/// The innermost that has room to go this way takes the touch, else the innermost that can be pulled.
void Touches::giveToDrag(std::size_t reached) {
    constexpr float slack = 10;
    const Point way = now_ - start_;
    // Below this distance the touch can still become a tap. A way of 6 and 8 measures exactly 10
    // and counts as a drag.
    if (std::hypot(way.x, way.y) < slack) return;
    for (const auto wish : {Face::Drag::yes, Face::Drag::ifNobodyElse}) {
        for (std::size_t i = 0; i < std::min(reached, followers_.size()); ++i) {
            const Follower follower = followers_[i];
            const Item* item = Scene::item(follower.node);
            if (follower.role != Follower::Role::area || !item || item->face->wants(way) != wish) continue;
            take(follower.node);
            // Areas are not told of moves before the touch is taken, so the new owner gets the
            // current one now.
            tell(follower, Phase::moved);
            return;
        }
    }
}

/// Tells those who have lost the finger. Removed ones hear nothing.
void Touches::dropLost() {
    for (std::size_t i = 0; i < followers_.size();) {
        const Item* item = Scene::item(followers_[i].node);
        if (item && !followers_[i].isLost && canFollow(*item)) {
            ++i;
            continue;
        }
        const Follower lost = followers_[i];
        // Erased before it is told, so that a handler which leads back here doesn't meet it again.
        // The index stays, for the next follower has moved up to it.
        followers_.erase(followers_.begin() + static_cast<std::ptrdiff_t>(i));
        tell(lost, Phase::cancelled);
    }
}

// ---- telling

Answer Touches::tell(const Follower& follower, Phase phase) {
    const Item* item = Scene::item(follower.node);
    if (!item) return Answer::pass;
    if (phase != Phase::began && !canFollow(*item)) phase = Phase::cancelled;
    const Touch touch{phase, follower.node.fromStage(now_), follower.node.fromStage(start_), now_};
    if (follower.role == Follower::Role::control) return tellControl(follower.node, touch);
    Answer answer = Answer::share;
    scene_.loop.event([&] {
        const bool listens = follower.role == Follower::Role::listener;
        // A listener's own answer counts, while an area always shares. Areas hear the beginning
        // and the end in any case.
        if (listens) answer = item->extras->listener ? call(item->extras->listener, touch) : Answer::pass;
        else if (phase != Phase::moved || taken_) item->face->dragged(touch);
    });
    return answer;
}

/// A touch ends on a control when the finger is lifted there: the end comes first, then the tap.
Answer Touches::tellControl(const Node& node, const Touch& touch) {
    Item* item = Scene::item(node);
    Touch own = touch;
    if (touch.phase == Phase::ended && !scene_.isUnder(*item, now_)) own.phase = Phase::cancelled;
    scene_.loop.event([&] {
        if (item->face) item->face->touched(own);
    });
    // The face may have removed the node, so the old pointer can't be used any more.
    item = Scene::item(node);
    if (item && item->extras && item->extras->touch) scene_.loop.event([&] { call(item->extras->touch, own); });
    // A touch that was taken, by a scrolling area for instance, ends without a tap.
    if (own.phase == Phase::ended && !taken_) tap(node);
    return Answer::share;
}

void Touches::tap(const Node& node) {
    scene_.loop.event([&] {
        const Item* item = Scene::item(node);
        if (item && item->face) item->face->tapped();
    });
    const Item* item = Scene::item(node);
    if (item && item->extras && item->extras->tap) scene_.loop.event([&] { call(item->extras->tap); });
}

}  // namespace engine
