// Waiting: once, or again and again.
#pragma once
#include "sornmvc/session.h"

/// Belongs to the session, so it comes even if the view that asked is gone. What draws in a view waits with the
/// view's own `timers`.
void delayCall(std::function<void()> call, int milliseconds = 0);

/// Fires `timer` at once and then after each delay. With a count it does so that many times, and one delay later it
/// fires `complete` and stops. Nothing uses `reset` and the time away today.
class Timer : public Owner {
public:
    explicit Timer(int milliseconds, int count = 0) : delay(milliseconds), count(count) {}

    void play();
    void stop();
    void reset();   // stops, and counts from 0 again
    void replay();  // counts from 0 again; a running one keeps its beat
    bool isPlay() const { return beat_.running(); }

    /// From now on it counts the beats that it has missed between the two calls below. They fire nothing.
    void addBack();
    static void outGame();  // the player leaves …
    static void inGame();   // … and is back

    Signal<> timer, complete;
    int delay, count;  // a new delay counts from the next play
    int index = 0;     // of the beats so far

private:
    void tick();

    engine::Timers timers_{session().loop.clock()};
    engine::Alarm beat_;
};
