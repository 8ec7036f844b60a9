/*
 * Plays the movements of an animation file on nodes of the scene. `play` sets up the parts in
 * `use`, ties those without pictures to other nodes in `bind`, and wakes a callback that runs
 * until the movement is over. Each step moves the position on, tells the marks and the end that it
 * has reached, and lets `show` set the nodes from their keys. A handler may start another movement
 * in the midst of a step, which the step notices by a changed `round_`.
 */
#include "engine/animation.h"
#include <algorithm>
#include <cmath>
#include "engine/animation_file.h"
#include "engine/control.h"
#include "engine/engine.h"
#include "engine/motion.h"

namespace engine {

/// Plays movements. Positions and lengths are steps at speed 1.
class AnimationFace : public Face {
public:
    using Event = Animation::Event;
    using Times = Animation::Times;
    explicit AnimationFace(std::string_view nameOrPath) : file_(theEngine().animations.load(std::string(nameOrPath))) {}

    void start() override {
        // Comes first, because `make` puts the parts at the middle of this size.
        node().size(file_->size);
        hold();
    }

    void play(std::string_view name, Times times) {
        const auto& all = file_->movements;
        const auto found = std::ranges::find(all, name, &Movement::name);
        // A missing name plays the first movement but is told under the name asked for, so who
        // waits for its end by that name hears of it.
        begin(found == all.end() ? all.front() : *found, name.empty() ? all.front().name : std::string(name), times);
    }
    void play(int number, Times times) {
        const auto index = static_cast<std::size_t>(number);
        const Movement& movement = file_->movements[index < file_->movements.size() ? index : 0];
        begin(movement, movement.name, times);
    }
    void hold() { use(file_->movements.front()); }
    // Zero, negative, infinite and NaN all become 0: the position stands, and no end is told until
    // the speed changes.
    void speed(float factor) { speed_ = factor > 0 && std::isfinite(factor) ? factor : 0; }

    Handler<void(const Event&)> onEvent;

private:
    struct Part {
        const AnimationPart* from;
        std::vector<Node> nodes;  // its pictures, or the node that it moves
        Point place, scale;       // where that stands by itself
        // `shown` is the last key written to the nodes, `latest` the last one looked at, written
        // or not.
        AnimationKey shown{}, latest{};
    };

    void begin(const Movement& movement, std::string name, Times times) {
        use(movement);
        for (Part& part : parts_) bind(part);
        name_ = std::move(name);
        loops_ = times == Times::forever || (times == Times::asFiled && movement.loops);
        isPlaying_ = isNew_ = true;
        // One callback is enough: a handler that starts a movement in the midst of a step finds it
        // awake, and the step then returns the new `isPlaying_`.
        if (!std::exchange(isAwake_, true))
            item().scene->eachStep(Stage::animations, node(), [this] { return isAwake_ = step(); });
    }

    /// Stands on the first frame of a movement.
    void use(const Movement& movement) {
        ++round_;
        position_ = 0;
        isPlaying_ = false;
        // Playing the same movement again keeps its nodes, and with them the places remembered in
        // `bind`.
        if (std::exchange(movement_, &movement) != &movement) {
            for (const Part& part : parts_) release(part);
            parts_.clear();
            for (const AnimationPart& part : movement.parts) parts_.push_back(make(part));
        }
        show();
    }
    Part make(const AnimationPart& from) const {
        Part part{&from, {}, {item().size.w / 2, item().size.h / 2}, {1, 1}};
        for (const std::string& path : from.pictures) part.nodes.push_back(node().add(picture(path)).name(from.name));
        return part;
    }
    /// A part without a picture moves the node of its name that stands beside the animation, or below one that does.
    void bind(Part& part) const {
        // A part that is bound already is left alone; else a replay would take the place to which
        // the movement has led the node for its own.
        const Node moved = part.nodes.empty() ? node().parent().find(part.from->name) : Node();
        if (moved) part = {part.from, {moved}, moved.place(), moved.scale()};
    }
    static void release(const Part& part) {
        for (const Node& node : part.nodes) {
            if (part.from->pictures.empty()) node.place(part.place.x, part.place.y).scale(part.scale.x, part.scale.y);
            else node.remove();
        }
    }

    bool step() {
        if (!isPlaying_) return false;
        const int round = round_;
        const float length = static_cast<float>(stepsOf(movement_->seconds)), before = position_;
        // Told in the first step and not in `play`, so a handler set right after `play` hears it.
        if (std::exchange(isNew_, false) && !tell({Event::Kind::started, name_, {}}, round)) return isPlaying_;
        position_ += speed_;
        for (const auto& [seconds, mark] : movement_->marks) {
            const float at = std::min(static_cast<float>(stepsOf(seconds)), length);
            // `before` is left out and the new position counts: from 5 to 6 the mark at 6 is told,
            // and the next step doesn't tell it again.
            if (before < at && position_ >= at && !tell({Event::Kind::mark, name_, mark}, round)) return isPlaying_;
        }
        if (position_ >= length) {
            // A loop keeps what is left over: at length 24 and speed 5 it goes from 20 to 1.
            position_ = loops_ ? std::fmod(position_, length) : length;
            // Set before the handler is told, since this may start the next movement, whose flag
            // must stay.
            isPlaying_ = loops_;
            if (!tell({Event::Kind::ended, name_, {}}, round)) return isPlaying_;
        }
        show();
        return isPlaying_;
    }

    /// False: the handler has removed the node, or started another movement.
    bool tell(const Event& event, int round) {
        const Node self = node();
        if (onEvent) item().scene->loop.event([&] { call(onEvent, event); });
        return self && round == round_;
    }

    bool isStill() const {
        const Item* up = &item();
        while (up && !up->still) up = up->parent;
        return up;
    }

    /// Where a part rests it stands exactly.
    bool hasMoved(Part& part, const AnimationKey& key) const {
        const AnimationKey &from = part.shown, before = std::exchange(part.latest, key);
        // Two equal keys in a row mean rest; then the key is written even if what is left of the
        // way is too small to be seen.
        const bool rests = key.x == before.x && key.y == before.y && key.scale == before.scale &&
                           key.turn == before.turn && key.alpha == before.alpha;
        const Item* const item = Scene::item(part.nodes[0]);
        if (!isPlaying_ || part.nodes.size() > 1 || rests || !item) return true;
        constexpr float radians = 0.01745f, fade = 8;  // so much opacity is seen as a unit of way is
        // Turning and scaling are measured at the rim: for 100 x 60 the reach is 50, and 2 degrees
        // give 2 * 0.01745 * 50, about 1.7 units.
        const float reach = std::max(item->size.w, item->size.h) / 2;
        const float swing = std::abs(key.scale - from.scale) + std::abs(key.turn - from.turn) * radians;
        const float way = std::hypot(key.x - from.x, key.y - from.y) + swing * reach;
        return isSeen(*item, std::max(way, std::abs(key.alpha - from.alpha) / fade));
    }

    void show() {
        // Below a still node only the picture stands: the position goes on, so marks and ends are
        // told as before.
        const float time = isStill() ? 0 : position_ / stepsPerSecond;
        for (Part& part : parts_) {
            if (part.nodes.empty()) continue;
            const AnimationKey key = part.from->at(time);
            if (!hasMoved(part, key)) continue;
            part.shown = key;
            const std::size_t count = part.nodes.size();
            // At 0.3 of 0.5 seconds, 8 pictures give 4.8 and so index 4; at the very end it would
            // be 8, so it is held at 7.
            const auto frame = static_cast<std::size_t>(time / movement_->seconds * static_cast<float>(count));
            const Node& shown = part.nodes[std::min(frame, count - 1)];
            if (count > 1)
                for (const Node& node : part.nodes) node.visible(node == shown);
            shown.place(part.place.x + key.x, part.place.y + key.y)
                .scale(part.scale.x * key.scale, part.scale.y * key.scale)
                .turn(key.turn)
                .opacity(key.alpha);
        }
    }

    std::shared_ptr<const AnimationFile> file_;
    const Movement* movement_ = nullptr;
    std::vector<Part> parts_;
    std::string name_;  // as it was asked for, though it may be missing
    float position_ = 0, speed_ = 1;
    int round_ = 0;  // counts the movements that were started
    bool loops_ = false, isPlaying_ = false, isNew_ = false, isAwake_ = false;
};

bool Animation::fits(const Node& node) { return Scene::face<AnimationFace>(node); }

Animation Animation::play(std::string_view movement, Times times) const {
    return change<AnimationFace>(*this, [&](AnimationFace& face) { face.play(movement, times); });
}
Animation Animation::play(int movement, Times times) const {
    return change<AnimationFace>(*this, [&](AnimationFace& face) { face.play(movement, times); });
}
Animation Animation::speed(float factor) const {
    return change<AnimationFace>(*this, [&](AnimationFace& face) { face.speed(factor); });
}
Animation Animation::hold() const {
    return change<AnimationFace>(*this, [](AnimationFace& face) { face.hold(); });
}
Animation Animation::onEvent(std::function<void(const Event&)> told) const {
    return change<AnimationFace>(*this, [&](AnimationFace& face) { face.onEvent = handler(std::move(told)); });
}

Make animation(std::string_view nameOrPath) { return Make(std::make_unique<AnimationFace>(nameOrPath)); }

void still(const Node& node, bool still) {
    if (Item* item = Scene::item(node)) item->still = still;
}

}  // namespace engine
