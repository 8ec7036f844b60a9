/*
 * Runs counted beats on the session's clock: `play` starts them, `tick` counts and fires, and the
 * time between `outGame` and `inGame` reaches the timers through one shared proxy.
 */
#include "sornmvc/timers.h"

void delayCall(std::function<void()> call, int milliseconds) {
    session().timers.after(milliseconds / 1000.0, std::move(call));
}

void Timer::play() {
    if (isPlay()) return;
    beat_ = timers_.every(delay / 1000.0, [this] { tick(); });
    // The alarm runs already, so a listener that calls `stop` in this first tick really ends it.
    tick();
}

void Timer::stop() { beat_.stop(); }

void Timer::reset() {
    index = 0;
    stop();
}

void Timer::replay() {
    index = 0;
    play();
}

void Timer::tick() {
    ++index;
    if (count == 0 || index <= count) return timer();
    complete();
    stop();
}

// ---- the time away

namespace {
struct Absence : Proxy {
    Signal<std::int64_t> over;  // after so many seconds
    std::int64_t outTime = 0;
};
}  // namespace

void Timer::addBack() {
    listen(proxy<Absence>().over, [this](std::int64_t seconds) {
        // Ten seconds away with a delay of 500 add 20 beats.
        if (isPlay() && delay > 0) index += static_cast<int>(seconds * 1000 / delay);
    });
}

void Timer::outGame() { proxy<Absence>().outTime = session().loop.clock().second(); }

void Timer::inGame() {
    auto& absence = proxy<Absence>();
    absence.over(session().loop.clock().second() - absence.outTime);
}
