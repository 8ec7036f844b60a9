// Steps and timers, the device's clock, dates.
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

inline constexpr int stepsPerSecond = 60;
int stepsOf(double seconds);  // every waiting time is a whole number of steps, at least one

/// A date as the device's calendar shows it.
struct Date {
    int year = 1970, month = 1, day = 1, hour = 0, minute = 0, second = 0;
    int weekday = 4;  // 0 is Sunday
};

class Clock {
public:
    std::int64_t step() const { return step_; }  // since the start
    std::int64_t milliseconds() const;           // since 1970, by the device's clock
    std::int64_t second() const { return milliseconds() / 1000; }

    Date dateOf(std::int64_t second) const;
    std::int64_t secondOf(const Date& date) const;  // the weekday does not count; a 32nd day is the first of the next
    std::string format(std::string_view pattern, std::int64_t second) const;  // %Y %m %d %H %M %S and %%

    /// For tests: from now on the device's clock goes with the steps, and its zone stays this many minutes from UTC.
    void pretend(std::int64_t milliseconds, int zone = 480);

    void nextStep() { ++step_; }
    std::size_t timerCount() const { return entries_.size(); }  // that run
    /// Calls the timers that are due, by their step, then by their age.
    /// `run` gets each call, so that an error ends the call and not the step.
    void callTimers(const std::function<void(const std::function<void()>& call)>& run);

private:
    friend class Alarm;
    friend class Timers;
    struct Entry;
    using Due = std::pair<std::int64_t, std::int64_t>;  // the step, and the age of the timer

    int zoneAt(std::int64_t second) const;  // minutes east of UTC

    std::int64_t step_ = 0, lastAge_ = 0;
    std::map<Due, std::shared_ptr<Entry>> entries_;
    struct Pretence {
        std::int64_t milliseconds, step;
        int zone;
    };
    std::unique_ptr<Pretence> pretence_;
};

/// A call that `Timers` will make. It can be stopped, also from inside itself; once it is over this does nothing.
class Alarm {
public:
    Alarm() = default;
    void stop() const;
    bool running() const;

private:
    friend class Timers;
    explicit Alarm(std::weak_ptr<Clock::Entry> entry) : entry_(std::move(entry)) {}
    std::weak_ptr<Clock::Entry> entry_;
};

/// Timers live in an owner and end with it: the running game has one of these, each view, each node that needs it.
class Timers {
public:
    explicit Timers(Clock& clock) : clock_(clock) {}
    Timers(const Timers&) = delete;
    ~Timers() { clear(); }

    Alarm after(double seconds, std::function<void()> call);
    Alarm every(double seconds, std::function<void()> call);
    void rest(bool resting);  // time stands still for them
    void clear();

private:
    Alarm add(int steps, bool repeats, std::function<void()> call);

    Clock& clock_;
    std::int64_t restingSince_ = -1;  // the step; below 0: they run
    std::vector<std::weak_ptr<Clock::Entry>> entries_;
    std::vector<std::shared_ptr<Clock::Entry>> resting_;  // the clock does not know them meanwhile
};

}  // namespace engine
