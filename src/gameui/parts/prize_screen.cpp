/*
 * Shows tiers of prizes by tab: a change of tab sets current_, which the own line and the ranking
 * button then read.
 */
#include "gameui/parts/prize_screen.h"

PrizeScreen::PrizeScreen(PrizeScreenSpec spec) : Screen(spec.layout), spec_(std::move(spec)) {
    for (std::size_t tab = 1; tab <= spec_.tabs.size(); ++tab) tabs_.addBtn(at("tab" + toText(tab)));
    tabs_.onCut([this](int tab) {
        current_ = &spec_.tabs[static_cast<std::size_t>(tab - 1)];
        tiers_.show(current_->tiers);
        showOwn();
    });
    // Tabs count from 1. The first is cut before `draws` is set up, since showOwn needs current_.
    tabs_.cut(1);
    at("own/rankBt").onTap([this] { current_->ranking(); });
    draws([this] { showOwn(); });
}

void PrizeScreen::showOwn() const {
    at("own").visible(static_cast<bool>(current_->myRank));
    if (current_->myRank) at("own/myRank").text(current_->myRank());
}
