/*
 * Runs tutorial guides step by step on a layer of its own, driven by signals of the guide proxy.
 * start loads the rows of a guide, advance picks the next one and perform carries it out. A save
 * goes straight on and a story goes on when it ends; the other kinds wait for a further signal.
 * hint lights a single step and leaves the script's place, steps_ and done_, alone.
 */
#include "game/guide/guide_view.h"
#include <algorithm>
#include "conf/guide.h"
#include "conf/guidesay.h"
#include "game/guide/guide_ui.h"
#include "game/home/home.h"
#include "game/player/player.h"
#include "game/story/story.h"
#include "sornmvc/config.h"
#include "sornmvc/here.h"
#include "sornmvc/stage.h"

namespace game::guide {

GuideView::GuideView() : box_(stage().guide.add(group(screenSize)).anchor(0, 0).place(0, 0)) {
    listen(proxy_.showGuide, [this](Id guide) { start(guide); });
    listen(proxy_.goStep, [this] { advance(); });
    listen(proxy_.newFuncGuide, [this](Id guide) { hint(guide); });
    listen(proxy_.hideNewFuncGuide, [this] { removeLight(); });
    listen(proxy_.changeView, [this] { makeRoom(); });
}

GuideView::Steps GuideView::stepsOf(Id guide) {
    Steps steps;
    for (const auto& step : conf().guideStep.rows())
        if (step.guide == guide) steps.push_back(&step);
    return steps;
}

// ---- the script

void GuideView::start(Id guide) {
    gnew_ = guide;
    if (config().appHide == "1" && guide > totalStep) return removeLight();
    // A guide that the table lacks leaves steps_ and done_ as they are, so advance goes on in the
    // list loaded before.
    if (conf().guide.find(guide)) {
        steps_ = stepsOf(guide);
        done_ = 0;
    }
    advance();
}

void GuideView::advance() {
    if (gnew_ <= proxy<player::PlayerProxy>().guideStep()) return;
    const bool isOver = done_ == steps_.size();
    proxy<home::HomeProxy>().showBtnAct(isOver);
    if (isOver) removeLight();
    else perform(*steps_[done_++]);
}

void GuideView::perform(const row::GuideStep& step) {
    constexpr int tapsInVain = 5;
    if (step.do_ == "save") {
        // Hands over 12, say, and leaves gnew_ at 13, because advance stops at a number that is
        // not above the saved step.
        saveNewerStep(gnew_++);
        advance();
    } else if (step.do_ == "close") {
        removeLight();
    } else if (step.do_ == "promote") {
        upOffice();
    } else if (step.do_ == "story") {
        // Has to come before the next line, as it sets isGuiding to false.
        removeLight();
        proxy_.isGuiding = true;
        story::playStory(step.storyId, whileAlive([this] { advance(); }));
    } else if (step.do_ == "light") {
        light(step, tapsInVain);
    }
}

// ---- the light

void GuideView::hint(Id guide) {
    constexpr Id ofVisits = 10011;  // any touch takes it away
    const Steps steps = stepsOf(guide);
    if (steps.empty()) return;
    light(*steps.front(), 1, guide == ofVisits ? hideNewFuncGuide : std::function<void()>());
    // Added after light, which empties the box first. The first touch may be the one that follows
    // the hint; the second ends it.
    box_->add(group()).order(-1).onAnyTouch([taps = 0](const Touch& touch) mutable {  // behind the guard
        const bool wasInVain = touch.phase == Touch::Phase::began && ++taps > 1;
        if (wasInVain) hideNewFuncGuide();  // he has turned to something else
        return engine::Answer::pass;
    });
}

void GuideView::light(const row::GuideStep& step, int patience, std::function<void()> click) {
    removeLight();
    proxy_.isGuiding = true;
    lit_ = &step;
    drawDark(*box_, step);
    drawLight(*box_, step);
    if (const auto* words = conf().guidesay.find(step.say)) {
        // A useY of 0 keeps the height of the text shown before.
        if (words->useY != 0) wordsAt_ = static_cast<float>(words->useY);
        drawWords(*box_, *words, wordsAt_);
    }
    guard(*box_, step, patience, std::move(click));
    makeRoom();
}

void GuideView::removeLight() {
    // Must precede clear, which would take the panels away without a fade.
    liftDark(*box_);
    box_->clear();
    lit_ = nullptr;
    proxy_.isGuiding = false;
}

/// Over any other screen the hole would be in the wrong place: over a story, a question, or after a lost fight.
void GuideView::makeRoom() const {
    const auto* front = frontView();
    const bool fits = lit_ && front && std::ranges::count(lit_->over, front->key) > 0;
    // Done before the box is hidden below, since liftDark fades nothing in a hidden box.
    if (!fits) liftDark(*box_);
    else if (!box_->find(darkness)) drawDark(*box_, *lit_);
    box_->visible(fits);
}

}  // namespace game::guide
