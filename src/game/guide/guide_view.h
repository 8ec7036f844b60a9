// The tutorial: it plays the rows of the table "guide", and points at new features.
#pragma once
#include "conf/conf.h"
#include "game/guide/guide.h"

namespace game::guide {

/// It lies over all screens from the start on, and is empty between two guides.
class GuideView : public Mediator {
public:
    GuideView();

private:
    using Steps = std::vector<const row::GuideStep*>;
    static Steps stepsOf(Id guide);

    void start(Id guide);
    void advance();
    void perform(const row::GuideStep& step);
    void hint(Id guide);

    /// After so many taps into the hole that have led nowhere, all touches pass: nobody is locked in.
    void light(const row::GuideStep& step, int patience, std::function<void()> click = {});
    void removeLight();
    void makeRoom() const;

    GuideProxy& proxy_ = proxy<GuideProxy>();
    const Kept box_;
    Id gnew_ = 0;  // the guide that runs; each save point counts it on
    Steps steps_{};
    std::size_t done_ = 0;  // of the steps
    float wordsAt_ = 166;   // the height of the last text box
    const row::GuideStep* lit_ = nullptr;
};

}  // namespace game::guide
