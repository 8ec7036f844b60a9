// The fixed step, the order of things inside it, and where an event begins and ends.
#pragma once
#include <exception>
#include <functional>
#include <string>
#include <vector>
#include "engine/clock.h"

namespace engine {

/// A step goes through these in order. What an event starts takes its first step in the next one.
enum class Stage { input, answers, timers, actions, animations, scrolling, updates, count };

class Loop {
public:
    explicit Loop(Clock& clock) : clock_(clock) {}
    Clock& clock() const { return clock_; }

    void at(Stage stage, std::function<void()> work);  // in every step from now on
    void step();
    int advance(double seconds);  // real time has passed; of a longer stop half a second counts

    /// Whatever calls a handler calls it here. An error ends the event, not the step.
    template <class F> void event(F&& run);
    void afterEvent(std::function<void()> work);  // once the running event is over; at once if there is none

    std::function<void(const std::string& error)> onError;  // what nobody foresaw

private:
    void end();
    void report(const std::string& error) const;

    Clock& clock_;
    std::vector<std::function<void()>> stages_[static_cast<int>(Stage::count)];
    std::vector<std::function<void()>> after_;
    int depth_ = 0;  // an event may begin inside another
    double behind_ = 0;
};

// How it works

template <class F> void Loop::event(F&& run) {
    ++depth_;
    try {
        run();
    } catch (const std::exception& error) {
        report(error.what());
    } catch (...) {
        report("an error without a text");
    }
    end();
}

}  // namespace engine
