#include "gameui/parts/countdown.h"
#include <algorithm>
#include "sornmvc/format.h"

static std::int64_t now() { return proxy<ServerClock>().second; }

static std::string timeText(std::int64_t left, TimeForm form) {
    const auto seconds = static_cast<double>(left);
    if (form == TimeForm::twoUnits) return showTime(seconds);
    return form == TimeForm::minutes ? timeFormatNumberMin(seconds) : timeFormatNumber(seconds);
}

struct Countdown::State {
    /// So that a label which gets a new countdown remembers what has been told.
    struct All : Proxy {
        std::vector<std::weak_ptr<State>> states;
    };
    static std::shared_ptr<State> of(const Node& label);

    std::optional<std::int64_t> end() const { return spec.end ? spec.end() : std::nullopt; }
    void draw(std::int64_t until);
    void step();

    Node label;
    CountdownSpec spec{};
    std::pair<std::int64_t, std::int64_t> drawn{};  // the end, and the second
    std::optional<std::int64_t> told{};             // the end for which `atEnd` has run
    int pause = 1;                                  // seconds until it is told again
    engine::Alarm repetition{};
};

std::shared_ptr<Countdown::State> Countdown::State::of(const Node& label) {
    auto& all = proxy<All>().states;
    std::erase_if(all, [](const auto& state) { return state.expired(); });
    for (const auto& known : all)
        if (label && known.lock()->label == label) return known.lock();
    const auto state = std::make_shared<State>(State{label});
    all.push_back(state);
    return state;
}

void Countdown::State::draw(std::int64_t until) {
    drawn = {until, now()};
    const std::int64_t left = secondsLeft(until, now(), spec.extra);
    const std::string time = timeText(left, spec.form);
    if (left == 0 && !spec.over.empty()) label.text(spec.over);
    else if (spec.text) label.text(spec.text(time));
    else label.text(spec.key.empty() ? time : lang(spec.key, time));
    if (const auto look = spec.look) look(left);  // a copy: it may give the label another countdown
}

void Countdown::State::step() {
    const auto until = end();
    if (!until) return;
    if (drawn != std::pair(*until, now())) draw(*until);
    if (secondsLeft(*until, now(), spec.extra) > 0 || told == until) return;
    told = until;
    pause = 1;
    repetition.stop();
    if (const auto atEnd = spec.atEnd; atEnd && label) atEnd();
}

Countdown::Countdown(const Site& site, std::string_view path, CountdownSpec spec) : state_(State::of(site.at(path))) {
    state_->spec = std::move(spec);
    state_->label.onStep([state = state_] { state->step(); });
    refill();
    if (!state_->spec.late && !state_->told && left() == 0) state_->told = state_->end();
}

void Countdown::refill() const {
    constexpr int longestPause = 30;
    State& state = *state_;
    const auto until = state.end();
    if (!until) return;
    state.draw(*until);
    if (state.told != until || !state.spec.atEnd || state.repetition.running()) return;
    state.repetition = state.label.after(state.pause, [state = state_] {
        if (const auto atEnd = state->spec.atEnd; atEnd && state->end() == state->told) atEnd();
    });
    state.pause = std::min(2 * state.pause, longestPause);
}

std::int64_t Countdown::left() const {
    const auto until = state_->end();
    return until ? secondsLeft(*until, now(), state_->spec.extra) : 0;
}
