#include "engine/loop.h"
#include <algorithm>
#include <utility>
#include "engine/log.h"

namespace engine {

void Loop::at(Stage stage, std::function<void()> work) { stages_[static_cast<int>(stage)].push_back(std::move(work)); }

void Loop::step() {
    clock_.nextStep();
    for (int stage = 0; stage < static_cast<int>(Stage::count); ++stage) {
        if (stage == static_cast<int>(Stage::timers)) clock_.callTimers([this](const auto& call) { event(call); });
        for (const auto& work : stages_[stage]) work();
    }
}

/// Steps stand still while the device sleeps, and below two frames a second some are dropped. So they tell how much the
/// player has seen, never how late it is: what must end at an hour asks the device's clock, or the server's.
int Loop::advance(double seconds) {
    constexpr double most = stepsPerSecond / 2;
    behind_ = std::min(behind_ + seconds * stepsPerSecond, most);
    const int steps = static_cast<int>(behind_);
    behind_ -= steps;
    for (int i = 0; i < steps; ++i) step();
    return steps;
}

void Loop::afterEvent(std::function<void()> work) {
    if (depth_ == 0) return event(work);
    after_.push_back(std::move(work));
}

void Loop::end() {
    if (depth_ > 1) {
        --depth_;
        return;
    }
    while (!after_.empty()) {  // they may ask for more
        const auto works = std::exchange(after_, {});
        for (const auto& work : works) event(work);
    }
    depth_ = 0;
}

void Loop::report(const std::string& error) const {
    if (onError) onError(error);
    else log("an event ends early: " + error);
}

}  // namespace engine
