/*
 * Holds the engine's time to exact numbers: waits counted in steps of a sixtieth of a second,
 * timers, dates, and what the loop does with errors and slow frames. Steps moves time by hand:
 * until runs the loop to a given step and hands back the calls noted on the way, so that one
 * string shows both their order and their step.
 */
#include "engine/clock.h"
#include <gtest/gtest.h>
#include <utility>
#include "engine/loop.h"

using namespace engine;

/// Steps until the clock stands there, and all that was called on the way: "a3" is a call of a in step 3.
struct Steps {
    Clock clock;
    Loop loop{clock};
    std::string calls;

    // The step is read when the call comes, not here. The result points back at this Steps, which
    // has to outlive it.
    auto note(const char* name) {
        return [this, name] { calls += name + std::to_string(clock.step()) + " "; };
    }
    std::string until(int step) {
        while (clock.step() < step) loop.step();
        return std::exchange(calls, "");
    }
};

TEST(Clock, EveryWaitIsAWholeNumberOfSteps) {
    // 0.0333 seconds are 1.998 steps and count as 2, so the fraction is not cut off. Zero and
    // negative waits still take one step.
    for (const auto& [seconds, steps] : {std::pair{0.0, 1}, {0.01, 1}, {0.0333, 2}, {0.5, 30}, {1.5, 90}, {-4.0, 1}})
        EXPECT_EQ(stepsOf(seconds), steps) << seconds;
}

TEST(Clock, TimersRunByTheirStepThenByTheirAge) {
    Steps steps;
    Timers timers(steps.clock);
    timers.after(3 / 60.0, steps.note("late"));
    timers.every(2 / 60.0, steps.note("twice"));
    timers.after(2 / 60.0, steps.note("once"));
    EXPECT_EQ(steps.until(4), "twice2 once2 late3 twice4 ");
}

TEST(Clock, TimersMayEndEachOtherAndThemselves) {
    Steps steps;
    auto owner = std::make_unique<Timers>(steps.clock);
    Alarm self, victim;
    self = owner->every(1 / 60.0, [&] {
        steps.note("self")();
        self.stop();
        victim.stop();
        // A wait of 0 lasts one step, hence next2 and not next1.
        owner->after(0, steps.note("next"));
    });
    victim = owner->after(1 / 60.0, steps.note("victim"));
    EXPECT_EQ(steps.until(3), "self1 next2 ");
    EXPECT_FALSE(self.running());

    // Destroys the Timers from within its own call in step 4. The orphan, due in step 5, is never
    // called, yet its Alarm must still answer.
    owner->after(1 / 60.0, [&] { owner.reset(); });
    const Alarm orphan = owner->after(2 / 60.0, steps.note("orphan"));
    EXPECT_EQ(steps.until(6), "");
    EXPECT_FALSE(orphan.running());
    orphan.stop();
}

TEST(Clock, RestingTimersGoOnWhereTheyStopped) {
    Steps steps;
    Timers timers(steps.clock);
    timers.after(3 / 60.0, steps.note("a"));
    steps.until(1);
    timers.rest(true);
    timers.after(1 / 60.0, steps.note("b"));
    EXPECT_EQ(steps.until(10), "");
    // Of its 3 steps, a had used one before the rest. Counted on from step 10, b is due in 11 and
    // a in 12.
    timers.rest(false);
    EXPECT_EQ(steps.until(20), "b11 a12 ");
}

TEST(Clock, TellsDatesBothWays) {
    Clock clock;
    clock.pretend(1'700'000'000'000, 480);
    EXPECT_EQ(clock.format("%Y-%m-%d %H:%M:%S, 100%% %q%", clock.second()), "2023-11-15 06:13:20, 100% %q%");
    EXPECT_EQ(clock.dateOf(clock.second()).weekday, 3);
    EXPECT_EQ(clock.dateOf(-1).year, 1970) << "west of nothing the day has begun";
    EXPECT_EQ(clock.secondOf(clock.dateOf(1'700'000'000)), 1'700'000'000);
    // Month 14 of 2024 is February 2025, and its day 32 lies four days past the 28th: 4 March.
    EXPECT_EQ(clock.format("%m-%d", clock.secondOf({.year = 2024, .month = 14, .day = 32})), "03-04");
}

TEST(Loop, AnErrorEndsTheEventAndAfterItWhatWaited) {
    Steps steps;
    steps.loop.onError = [&](const std::string& error) { steps.calls += error + " "; };
    steps.loop.event([&] {
        steps.loop.afterEvent([&] {
            steps.note("after")();
            steps.loop.afterEvent(steps.note("last"));
        });
        // The inner event keeps its error to itself, so the outer one goes on to its note.
        steps.loop.event([] { throw std::runtime_error("inner"); });
        steps.note("outer")();
        throw 7;
    });
    EXPECT_EQ(steps.calls, "inner outer0 an error without a text after0 last0 ");
    steps.loop.afterEvent(steps.note("alone"));
    EXPECT_TRUE(steps.calls.ends_with("alone0 "));
}

TEST(Loop, SlowDrawingLeavesOutNoStepAndASleepIsNotMadeUpFor) {
    for (const int frames : {2, 5, 7, 60, 144}) {  // a second
        Steps steps;
        for (int i = 0; i < frames * 10; ++i) steps.loop.advance(1.0 / frames);
        EXPECT_NEAR(steps.clock.step(), 600, 1) << frames;
    }
    Steps steps;
    // Eight hours come down to 30 steps, half a second, and the next frame shows that the rest is
    // not owed.
    EXPECT_EQ(steps.loop.advance(8 * 3600), 30);
    EXPECT_LE(steps.loop.advance(1.0 / 60), 1);
}
