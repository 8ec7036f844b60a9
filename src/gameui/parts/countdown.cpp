/*
 * Keeps a label's text in step with an end time and calls `atEnd` when it has passed. `countDown`
 * finds or makes the label's `State`, gives it the new spec and draws at once; from then on the
 * label's steps drive it. Since the state outlives a change of spec, it knows which end has been
 * told and does not tell it twice by way of a step. Repeats go through an alarm instead.
 */
#include "gameui/parts/countdown.h"
#include <algorithm>
#include "sornmvc/format.h"

static std::int64_t now() { return proxy<ServerClock>().second; }

static std::string timeText(std::int64_t left, TimeForm form) {
    const auto seconds = static_cast<double>(left);
    if (form == TimeForm::twoUnits) return showTime(seconds);
    return form == TimeForm::minutes ? timeFormatNumberMin(seconds) : timeFormatNumber(seconds);
}

namespace {
struct State {
    /// So that a label which gets a new countdown remembers what has been told.
    struct All : Proxy {
        // Weak, so that this list keeps no state alive: the callbacks that the label holds do
        // that.
        std::vector<std::weak_ptr<State>> states;
    };
    static std::shared_ptr<State> of(const Node& label);

    std::optional<std::int64_t> end() const { return spec.end ? spec.end() : std::nullopt; }
    std::int64_t left(std::int64_t until) const { return secondsLeft(until, now(), spec.extra); }
    void draw(std::int64_t until);
    void step();

    Node label;
    CountdownSpec spec{};
    std::pair<std::int64_t, std::int64_t> drawn{};  // the end, and the second
    std::optional<std::int64_t> told{};             // the end for which `atEnd` has run
    int pause = 1;                                  // seconds until it is told again
    engine::Alarm repetition{};
};
}  // namespace

std::shared_ptr<State> State::of(const Node& label) {
    auto& all = proxy<All>().states;
    std::erase_if(all, [](const auto& state) { return state.expired(); });
    // An empty label matches nothing and gets a fresh state each time.
    for (const auto& known : all)
        if (label && known.lock()->label == label) return known.lock();
    const auto state = std::make_shared<State>(State{label});
    all.push_back(state);
    return state;
}

void State::draw(std::int64_t until) {
    drawn = {until, now()};
    const std::int64_t seconds = left(until);
    const std::string time = timeText(seconds, spec.form);
    if (seconds == 0 && !spec.over.empty()) label.text(spec.over);
    else if (spec.text) label.text(spec.text(time));
    else label.text(spec.key.empty() ? time : lang(spec.key, time));
    if (const auto look = spec.look) look(seconds);  // a copy: it may give the label another countdown
}

void State::step() {
    const auto until = end();
    if (!until) return;
    // Steps may come more often than seconds: the text is written again only when the second or
    // the end has changed.
    if (drawn != std::pair(*until, now())) draw(*until);
    if (left(*until) > 0 || told == until) return;
    // Set before `atEnd` runs: if that calls `countDown` again with the same end, it must be found
    // as told and go to `tellAgain`.
    told = until;
    pause = 1;
    // A repeat still waiting belongs to an earlier end.
    repetition.stop();
    if (const auto atEnd = spec.atEnd; atEnd && label) atEnd();
}

static void tellAgain(const std::shared_ptr<State>& state) {
    constexpr int longestPause = 30;
    if (state->repetition.running()) return;
    state->repetition = state->label.after(state->pause, [state] {
        // The end is asked again when the alarm goes off; if it has moved by then, there is
        // nothing to repeat.
        if (const auto atEnd = state->spec.atEnd; atEnd && state->end() == state->told) atEnd();
    });
    // The pauses run 1, 2, 4, 8, 16 and then 30, as 32 is cut. A newly told end starts again at 1.
    state->pause = std::min(2 * state->pause, longestPause);
}

void countDown(const Node& label, CountdownSpec spec) {
    const auto state = State::of(label);
    state->spec = std::move(spec);
    label.onStep([state] { state->step(); });
    const auto until = state->end();
    if (!until) return;
    state->draw(*until);
    if (state->told == until && state->spec.atEnd) tellAgain(state);
    // Without `late`, an end already past at the first call is marked as told, so that the next
    // step does not run `atEnd`.
    if (!state->told && !state->spec.late && state->left(*until) == 0) state->told = until;
}
