#include "sornmvc/timers.h"

void delayCall(std::function<void()> call, int milliseconds) {
    session().timers.after(milliseconds / 1000.0, std::move(call));
}

void Timer::play() {
    if (isPlay()) return;
    beat_ = timers_.every(delay / 1000.0, [this] { tick(); });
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
