#include "gameui/parts/steps.h"
#include "gameui/dialog.h"
#include "gameui/effects.h"

/// Of all its copies only the first call counts.
static std::function<void()> once(std::function<void()> call) {
    return [waiting = std::make_shared<std::function<void()>>(std::move(call))] {
        if (const auto run = std::exchange(*waiting, {})) run();
    };
}

void play(PanelUI& view, std::vector<Step> steps) {
    std::erase_if(steps, [](const Step& step) { return !step.run; });
    for (Step& step : steps) {
        if (step.at <= 0) continue;
        if (step.keep == Keep::atOnce) view.whenGone(step.run = once(step.run));
        if (step.keep == Keep::onTime) session().timers.after(step.at, step.run);
        else view.timers.after(step.at, step.run);
    }
    for (const Step& step : steps)  // last, for they may close the view
        if (step.at <= 0) step.run();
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
