/*
 * Counts time in steps, runs timers when their step comes and turns seconds into dates and back.
 * The clock holds waiting entries in a map sorted by step and then by age, and callTimers takes
 * them from its front. Timers and Alarm refer to the same entries weakly, so an entry lives on
 * while the clock or a resting Timers holds it. During a rest the entries are out of the clock,
 * and they come back due later by as many steps as it lasted.
 */
#include "engine/clock.h"
#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>
#include <utility>

namespace engine {

int stepsOf(double seconds) {
    constexpr double most = 1e9;
    if (!(seconds > 0)) return 1;  // also when it is no number
    // The 0.01 forgives rounding errors: 6.0000001 steps stay 6, while 6.3 become 7.
    return static_cast<int>(std::clamp(std::ceil(seconds * stepsPerSecond - 0.01), 1.0, most));
}

// ---- the device's clock

static std::int64_t roundDown(std::int64_t number, std::int64_t divisor) {
    // Division alone rounds towards 0 and would give 0 for -1 and 86400. Here the remainder
    // becomes 86399 and the result -1.
    return (number - ((number % divisor + divisor) % divisor)) / divisor;
}

std::int64_t Clock::milliseconds() const {
    using namespace std::chrono;
    // Pretended time moves on with the steps alone, however long they really take.
    if (pretence_) return pretence_->milliseconds + (step_ - pretence_->step) * 1000 / stepsPerSecond;
    return duration_cast<std::chrono::milliseconds>(system_clock::now().time_since_epoch()).count();
}

void Clock::pretend(std::int64_t milliseconds, int zone) {
    pretence_ = std::make_unique<Pretence>(Pretence{milliseconds, step_, zone});
}

int Clock::zoneAt(std::int64_t second) const {
    if (pretence_) return pretence_->zone;
    const std::time_t time = second;
    std::tm local{};
    localtime_r(&time, &local);
    return static_cast<int>(local.tm_gmtoff / 60);
}

Date Clock::dateOf(std::int64_t second) const {
    using namespace std::chrono;
    constexpr int day = 86400;
    const std::int64_t local = second + zoneAt(second) * 60, days = roundDown(local, day);
    const sys_days date{std::chrono::days(days)};
    const year_month_day calendar{date};
    // From 0 to 86399 even before 1970, thanks to roundDown: second -1 in zone 0 is 23:59:59 of
    // the day before.
    const int rest = static_cast<int>(local - days * day);
    return {.year = static_cast<int>(calendar.year()),
            .month = static_cast<int>(static_cast<unsigned>(calendar.month())),
            .day = static_cast<int>(static_cast<unsigned>(calendar.day())),
            .hour = rest / 3600,
            .minute = rest / 60 % 60,
            .second = rest % 60,
            .weekday = static_cast<int>(weekday(date).c_encoding())};
}

std::int64_t Clock::secondOf(const Date& date) const {
    using namespace std::chrono;
    // Months and days out of range carry over: month 14 is February of the next year, and day 0
    // the last day of the month before.
    const auto months = year(date.year) / January + std::chrono::months(date.month - 1);
    const auto days = sys_days(months / 1).time_since_epoch().count() + date.day - 1;
    const std::int64_t local = ((days * 24LL + date.hour) * 60 + date.minute) * 60 + date.second;
    const std::int64_t guess = local - zoneAt(local) * 60;  // the zone's offset may differ between the two
    // Say the offset goes from 60 to 120 minutes at second T. For the true second T - 1800, local
    // is T + 1800; the first look finds 120 and guesses T - 5400, the second finds 60 and gives T
    // - 1800.
    return local - zoneAt(guess) * 60;
}

std::string Clock::format(std::string_view pattern, std::int64_t second) const {
    const Date date = dateOf(second);
    const auto digits = [](int number, std::size_t width) {
        const std::string text = std::to_string(number);
        return std::string(width - std::min(width, text.size()), '0') + text;
    };
    std::string text;
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        const char letter = pattern[i] == '%' && i + 1 < pattern.size() ? pattern[++i] : '\0';
        switch (letter) {
            case 'Y':
                text += digits(date.year, 4);
                break;
            case 'm':
                text += digits(date.month, 2);
                break;
            case 'd':
                text += digits(date.day, 2);
                break;
            case 'H':
                text += digits(date.hour, 2);
                break;
            case 'M':
                text += digits(date.minute, 2);
                break;
            case 'S':
                text += digits(date.second, 2);
                break;
            case '\0':
            case '%':
                text += pattern[i];
                break;
            default:
                text += {'%', letter};
        }
    }
    return text;
}

// ---- timers

struct Clock::Entry {
    Clock& clock;
    Due due;
    int period;  // in steps; 0: it runs once
    std::function<void()> call;
    bool over = false;
};

void Clock::callTimers(const std::function<void(const std::function<void()>&)>& run) {
    while (!entries_.empty() && entries_.begin()->first.first <= step_) {
        // Taken out before its call, and the front is looked up anew each round, so the call may
        // add and stop timers.
        const auto entry = entries_.extract(entries_.begin()).mapped();
        if (entry->period > 0) {
            // Counted from now and not from the old step, so a late timer does not make up for
            // missed calls. It is back in the map before it runs, so that its own call can stop
            // it.
            entry->due.first = step_ + entry->period;
            entries_[entry->due] = entry;
        } else {
            entry->over = true;
        }
        run(entry->call);
    }
}

void Alarm::stop() const {
    const auto entry = entry_.lock();
    if (!entry || entry->over) return;
    entry->over = true;
    entry->clock.entries_.erase(entry->due);
}

bool Alarm::running() const {
    const auto entry = entry_.lock();
    return entry && !entry->over;
}

Alarm Timers::after(double seconds, std::function<void()> call) {
    return add(stepsOf(seconds), false, std::move(call));
}

Alarm Timers::every(double seconds, std::function<void()> call) { return add(stepsOf(seconds), true, std::move(call)); }

Alarm Timers::add(int steps, bool repeats, std::function<void()> call) {
    std::erase_if(entries_, [](const auto& entry) { return !Alarm(entry).running(); });
    // During a rest this counts from its beginning, because waking adds the whole pause. With a
    // rest from step 100 and a timer of 10 steps, due is 110; waking at 150 makes it 160.
    const std::int64_t now = restingSince_ < 0 ? clock_.step_ : restingSince_;
    const auto entry = std::make_shared<Clock::Entry>(
        Clock::Entry{clock_, {now + steps, ++clock_.lastAge_}, repeats ? steps : 0, std::move(call)});
    entries_.push_back(entry);
    if (restingSince_ < 0) clock_.entries_[entry->due] = entry;
    else resting_.push_back(entry);
    return Alarm(entry);
}

void Timers::rest(bool resting) {
    if (resting == (restingSince_ >= 0)) return;
    if (resting) {
        restingSince_ = clock_.step_;
        for (const auto& known : entries_) {
            if (!Alarm(known).running()) continue;
            // Has to come before the erase: known is weak, and the clock may be the last owner.
            resting_.push_back(known.lock());
            clock_.entries_.erase(resting_.back()->due);
        }
        return;
    }
    const std::int64_t rested = clock_.step_ - std::exchange(restingSince_, -1);
    for (auto& entry : std::exchange(resting_, {})) {
        if (entry->over) continue;
        // The key in the map must equal due, by which stop finds the entry, so due changes first.
        entry->due.first += rested;
        clock_.entries_[entry->due] = std::move(entry);
    }
}

// A Timers that rests goes on resting after this.
void Timers::clear() {
    for (const auto& entry : entries_) Alarm(entry).stop();
    entries_.clear();
    resting_.clear();
}

}  // namespace engine
