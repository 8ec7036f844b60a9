#include "gameui/parts/steps.h"
#include <algorithm>
#include <cmath>
#include "engine/hurry.h"
#include "gameui/dialog.h"
#include "gameui/effects.h"
#include "sornmvc/keys.h"
#include "sornmvc/popup.h"
#include "sornmvc/stage.h"

/// Until it has run, no drawing of the view tells the end of the story.
static std::function<void()> holding(const PanelUI& view, std::function<void()> run) {
    return [movement = view.moves(), run = std::move(run)] { run(); };
}

/// Of all its copies only the first call counts.
static std::function<void()> once(std::function<void()> call) {
    return [waiting = std::make_shared<std::function<void()>>(std::move(call))] {
        if (const auto run = std::exchange(*waiting, {})) run();
    };
}

namespace {
struct Wait {
    Site site;
    std::weak_ptr<void> view;
    std::vector<Step> steps;  // in the order of their times; each runs once
    std::int64_t since = session().loop.clock().step();
    std::int64_t age() const { return session().loop.clock().step() - since; }
};
}  // namespace

/// What the last step begins takes its time: it may be the next blow. Only the lock that came with the steps goes.
static void hurry(const Wait& wait) {
    if (wait.view.expired()) return;
    if (proxy<PopupProxy>().lockedAt == wait.since) ka(0);
    for (const Step& step : wait.steps) {
        engine::hurryActions(wait.site, wait.age());
        if (step.keep != Keep::no || !wait.view.expired()) step.run();
    }
}

/// The tap still reaches its control, and what it does there comes first.
static void hurryAtTap(const Wait& wait) {
    constexpr double patience = 0.5, mostSway = 20;
    const double end = wait.steps.empty() ? 0 : wait.steps.back().at;
    if (end <= patience) return;
    const Node watcher = stage().super.add(group());
    watcher.after(end, [watcher] { watcher.remove(); });
    watcher.onAnyTouch([=](const Touch& touch) {
        const Point way = touch.place - touch.start;
        const bool isTap = touch.phase == Touch::Phase::ended && std::hypot(way.x, way.y) < mostSway;
        if (isTap && wait.age() >= engine::stepsOf(patience))
            watcher.after(0, [=] {
                watcher.remove();
                hurry(wait);
            });
        return engine::Answer::share;
    });
}

void play(PanelUI& view, std::vector<Step> steps) {
    std::erase_if(steps, [](const Step& step) { return !step.run; });
    std::ranges::stable_sort(steps, {}, &Step::at);
    const auto later = std::ranges::find_if(steps, [](const Step& step) { return step.at > 0; });
    Wait wait{.site = view, .view = view.life(), .steps{later, steps.end()}};
    steps.erase(later, steps.end());
    for (Step& step : wait.steps) {
        step.run = once(holding(view, step.run));
        if (step.keep == Keep::atOnce) view.whenGone(step.run);
        if (step.keep == Keep::onTime) session().timers.after(step.at, step.run);
        else view.timers.after(step.at, step.run);
    }
    hurryAtTap(wait);
    for (const Step& step : steps) step.run();  // last, for they may close the view
}

void playLocked(PanelUI& view, std::vector<Step> steps) {
    const auto last = std::ranges::max_element(steps, {}, &Step::at);
    if (last == steps.end()) return;
    ka(last->at);
    view.whenGone([lockedAt = proxy<PopupProxy>().lockedAt] {
        if (proxy<PopupProxy>().lockedAt == lockedAt) ka(0);  // unless the next movement holds him now
    });
    play(view, std::move(steps));
}

void hold(PanelUI& view, double seconds) {
    playLocked(view, {{seconds, [] {}}});
}

struct Busy::State {
    Node site;
    Texts controls;
    bool blocksTouches;
    int starts = 0;
    Node cover{};

    void rest(bool resting) {
        for (const auto& path : controls) buttonClickEnabled(site.at(path), !resting);
        if (resting && blocksTouches) cover = swallow(site).order(1000);
        else cover.remove();
    }
};

Busy::Busy(PanelUI& view, Texts controls, bool blockTouches)
    : state_(std::make_shared<State>(State{Site(view), std::move(controls), blockTouches})) {}

std::function<void()> Busy::start() {
    if (state_->starts++ == 0) state_->rest(true);
    return once([state = state_] {
        if (--state->starts == 0) state->rest(false);
    });
}

Busy::operator bool() const { return state_->starts > 0; }
