/*
 * Plays actions on nodes, with time counted in steps. An action owns a part, and parts nest:
 * sequences, groups, repeats and easings hand a time of their own to the actions inside. Node::run
 * puts an action into a play and has the scene call Play::step, which begins the action at time 0
 * and takes it on by one step a call until its length is reached. begin has to come before to, as
 * it resets what a part remembers of an earlier run. Time can also go backwards or past the end,
 * because easings bend it.
 */
#include "engine/action.h"
#include <algorithm>
#include <cmath>
#include <numbers>
#include "engine/action_part.h"
#include "engine/hurry.h"

namespace engine {

Action::Action(std::unique_ptr<Part> part) : part_(std::move(part)) {}
// Copies the part itself, so two actions share no progress such as Once::done_. The source must
// not have been moved from, as its part is gone then.
Action::Action(const Action& other) : part_(other.part_->copy()) {}
Action::Action(Action&& other) noexcept = default;
Action& Action::operator=(Action other) noexcept {
    part_.swap(other.part_);
    return *this;
}
Action::~Action() = default;

// ---- what happens at once

class Wait : public Copied<Wait> {
public:
    using Copied::Copied;

protected:
    void change(const Running::Play&, double) override {}
};

class Once : public Copied<Once> {
public:
    explicit Once(std::function<void(const Node&)> work) : Copied(0), work_(std::move(work)) {}
    // A new round of a Repeat begins the part again, so its work runs once in each round.
    void begin(const Running::Play&) override { done_ = false; }

protected:
    void change(const Running::Play& play, double) override {
        // Marked before the work runs, so later steps, or a time that goes back, do not run it
        // again.
        if (std::exchange(done_, true)) return;
        Scene::item(play.node)->scene->loop.event([&] { work_(play.node); });
    }

private:
    std::function<void(const Node&)> work_;
    bool done_ = false;
};

Action wait(double seconds) { return make<Wait>(stepsOf(seconds)); }
Action call(std::function<void()> handler) {
    return make<Once>([handler = std::move(handler)](const Node&) { handler(); });
}
Action show() {
    return make<Once>([](const Node& node) { node.visible(true); });
}
Action hide() {
    return make<Once>([](const Node& node) { node.visible(false); });
}
Action placeAt(Point place) {
    return make<Once>([place](const Node& node) { node.place(place.x, place.y); });
}
Action remove() {
    return make<Once>([](const Node& node) { node.remove(); });
}

// ---- several actions

class InTurn : public Copied<InTurn> {
public:
    explicit InTurn(std::vector<Action> parts) : Copied(sum(parts)), parts_(std::move(parts)) {}

    void begin(const Running::Play& play) override {
        now_ = furthest_ = 0;
        start_ = 0;
        if (!parts_.empty()) part().begin(play);
    }

protected:
    // With lengths 10, 0 and 5, time 12 passes the first two parts and gives the third time 2.
    // Nothing follows the last part, so it also gets the times beyond the end.
    void change(const Running::Play& play, double time) override {
        if (parts_.empty()) return;
        while (time - start_ >= part().length() && now_ + 1 < parts_.size()) forwards(play);
        while (time < start_ && now_ > 0) backwards(play);
        part().to(play, time - start_);
        if (time > length() && part().length() == 0) overshoot(play, time);
    }

private:
    static double sum(const std::vector<Action>& parts) {
        double length = 0;
        for (const Action& part : parts) length += (*part).length();
        return length;
    }
    Part& part() { return *parts_[now_]; }

    void forwards(const Running::Play& play) {
        part().to(play, part().length());
        start_ += part().length();
        if (++now_ <= furthest_) return;  // it has been here, and its calls have run
        furthest_ = now_;
        part().begin(play);
    }
    void backwards(const Running::Play& play) {
        // The part returns to its start first. Then now_ has to move before start_ does, since
        // start_ shrinks by the length of the earlier part.
        part().to(play, 0);
        --now_;
        start_ -= part().length();
    }
    /// The last part that takes time goes on past its end.
    void overshoot(const Running::Play& play, double time) {
        const auto last =
            std::find_if(parts_.rbegin(), parts_.rend(), [](const auto& part) { return (*part).length() > 0; });
        // Lengths 10 and 0 at time 12: the first part gets 12 - 10 + 10 = 12, two steps past its
        // end.
        if (last != parts_.rend()) (**last).to(play, time - length() + (**last).length());
    }

    std::vector<Action> parts_;
    std::size_t now_ = 0, furthest_ = 0;
    double start_ = 0;  // of the present part
};

class Together : public Copied<Together> {
public:
    explicit Together(std::vector<Action> parts) : Copied(longest(parts)), parts_(std::move(parts)) {}

    void begin(const Running::Play& play) override {
        for (const Action& part : parts_) (*part).begin(play);
    }

protected:
    void change(const Running::Play& play, double time) override {
        for (const Action& part : parts_) {
            // Shorter parts wait at their end, while the longest get the time as it is: with
            // lengths 10 and 4, time 12 gives 12 and 4.
            const double end = (*part).length();
            (*part).to(play, end < length() ? std::min(time, end) : time);
        }
    }

private:
    static double longest(const std::vector<Action>& parts) {
        double length = 0;
        for (const Action& part : parts) length = std::max(length, (*part).length());
        return length;
    }

    std::vector<Action> parts_;
};

/// A round takes at least a step. An easing that goes back stops at the start of the present round.
class Repeat : public Copied<Repeat> {
public:
    Repeat(double times, Action action)
        : Copied(times * std::max(1.0, (*action).length())), times_(times), action_(std::move(action)) {}

    void begin(const Running::Play& play) override {
        left_ = times_;
        start_ = 0;
        (*action_).begin(play);
    }

protected:
    // Three rounds of 10 at time 25: two rounds are finished and the third gets time 5. A round of
    // at least 1 keeps the loop moving for an action without length, and the loop ends early when
    // something in a round stops the play.
    void change(const Running::Play& play, double time) override {
        const double round = std::max(1.0, (*action_).length());
        while (time - start_ >= round && left_ > 1 && !play.over()) {
            (*action_).to(play, (*action_).length());
            (*action_).begin(play);
            start_ += round;
            --left_;
        }
        if (time > start_) (*action_).to(play, time - start_);
    }

private:
    double times_, left_ = 0, start_ = 0;
    Action action_;
};

Action inTurn(std::vector<Action> actions) { return make<InTurn>(std::move(actions)); }
Action together(std::vector<Action> actions) { return make<Together>(std::move(actions)); }
Action repeat(int times, Action action) { return times > 0 ? make<Repeat>(times, std::move(action)) : inTurn({}); }
Action forever(Action action) { return make<Repeat>(endless, std::move(action)); }

// ---- easings

class Eased : public Copied<Eased> {
public:
    using Easing = std::function<float(float)>;
    Eased(Easing easing, Action action)
        : Copied((*action).length()), easing_(std::move(easing)), action_(std::move(action)) {}

    void begin(const Running::Play& play) override { (*action_).begin(play); }

protected:
    void change(const Running::Play& play, double time) override {
        // At half of 20 steps an easing of t squared passes on 5 instead of 10. Both ends pass
        // unbent, so the action arrives exactly, whatever the curve yields there; an endless
        // action has no fraction to bend.
        const bool inside = time > 0 && time < length() && length() < endless;
        (*action_).to(play, inside ? easing_(static_cast<float>(time / length())) * length() : time);
    }

private:
    Easing easing_;
    Action action_;
};

static float sine(float t) { return 1 - std::cos(t * std::numbers::pi_v<float> / 2); }
// Below zero until t is about 0.63, so the action inside sees negative times.
static float back(float t) {
    constexpr float pull = 1.70158f;  // draws back by a tenth of the way
    return t * t * ((pull + 1) * t - pull);
}
// Ends at 1 but starts a little off zero, which does not show because Eased leaves time 0 unbent.
static float elastic(float t) {
    constexpr float period = 0.3f;
    return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * std::numbers::pi_v<float> / period);
}

Action ease(Curve curve, Action action) {
    constexpr float (*bends[])(float) = {sine, back, elastic};
    const int number = static_cast<int>(curve);
    // The values of Curve have to come in threes, in, out and both, for each bend in the order
    // above. Number 4 takes 4 / 3 = 1, back, and 4 % 3 = 1, its mirrored way out.
    const auto bend = bends[number / 3];
    const Eased::Easing ways[] = {
        bend,
        [bend](float t) { return 1 - bend(1 - t); },
        [bend](float t) { return t < 0.5f ? bend(2 * t) / 2 : 1 - bend(2 - 2 * t) / 2; },
    };
    return make<Eased>(ways[number % 3], std::move(action));
}

Action easeIn(float rate, Action action) {
    return make<Eased>([rate](float t) { return std::pow(t, rate); }, std::move(action));
}
Action easeOut(float rate, Action action) { return easeIn(1 / rate, std::move(action)); }
Action easeInOut(float rate, Action action) {
    // With rate 2 a quarter of the time gives 0.125 and three quarters 0.875: the second half
    // mirrors the first.
    const auto easing = [rate](float t) {
        return t < 0.5f ? std::pow(2 * t, rate) / 2 : 1 - std::pow(2 - 2 * t, rate) / 2;
    };
    return make<Eased>(easing, std::move(action));
}

// ---- running

void Running::stop() const {
    if (const auto play = play_.lock()) play->stopped = true;
}

Running::operator bool() const {
    const auto play = play_.lock();
    return play && !play->over();
}

bool Running::Play::step() {
    if (time == 0) (*action).begin(*this);
    (*action).to(*this, ++time);
    // An action without length still takes this one step, as time is 1 by now. A stop from inside
    // the action is kept.
    stopped = stopped || time >= (*action).length();
    return !over();
}

void Running::Play::finish() {
    if (over() || (*action).length() == endless) return;
    if (time == 0) (*action).begin(*this);
    (*action).to(*this, time = std::max(1.0, (*action).length()));
    stopped = true;
}

void hurryActions(const Node& top, std::int64_t steps) {
    if (!top) return;
    // Collected first, because finishing runs handlers that may change the items and lists walked
    // here. The pointers keep the plays alive until then.
    std::vector<std::shared_ptr<Running::Play>> plays;
    forEach(*Scene::item(top), [&](const Item& item) {
        if (!item.extras) return;
        for (const Running& running : item.extras->running)
            if (const auto play = Running::Play::of(running); play && play->time <= static_cast<double>(steps))
                plays.push_back(play);
    });
    for (const auto& play : plays) play->finish();
}

Running Node::run(const Action& action) const {
    Item* item = Scene::item(*this);
    if (!item) return {};
    const auto play = std::make_shared<Running::Play>(Running::Play{*this, action});
    // The step function owns the play, while a Running merely watches it.
    item->scene->eachStep(Stage::actions, *this, [play] { return play->step(); });
    auto& running = item->scene->extrasOf(*item).running;
    // Drops the finished ones, so the list does not grow with each run.
    std::erase_if(running, [](const Running& other) { return !other; });
    running.push_back(Running(play));
    return running.back();
}

Node Node::stopActions() const {
    const Item* item = Scene::item(*this);
    if (!item || !item->extras) return *this;
    for (const Running& running : std::exchange(item->extras->running, {})) running.stop();
    return *this;
}

}  // namespace engine
