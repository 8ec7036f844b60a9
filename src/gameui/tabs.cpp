/*
 * Keeps one tab current: `cut` tells the listeners, then swaps the visible box and the highlighted
 * button. A tap on a button goes the same way, with the change softened first.
 */
#include "gameui/tabs.h"
#include "gameui/twilight.h"

void TabFM::addBtn(const Node& button, const Node& box) {
    box.visible(false);
    // The chosen one rests; without this a touch on it would be one beside the dialog, and close that.
    button.add(group(button.size())).anchor(0, 0).place(0, 0).order(-1).touchable(true);
    tabs_.push_back({button, box});
    // The number is taken after the push, so the first button holds 1. The closure also holds
    // `this`, so the object must outlive the taps.
    button.onTap([this, tab = getSize()] {
        changeSoftly();
        cut(tab);
    });
}

void TabFM::onCut(std::function<void(int tab)> listener) { listeners_.push_back(std::move(listener)); }

void TabFM::cut(int tab) {
    if (tab < 1 || tab > getSize() || tab == id_) return;
    for (std::size_t i = 0; i < listeners_.size(); ++i) listeners_[i](tab);
    mark(id_, false);
    mark(tab, true);
    id_ = tab;
}

void TabFM::mark(int tab, bool isCurrent) const {
    // On the first cut there is no earlier tab to unmark.
    if (tab == 0) return;
    const auto& [button, box] = tabs_[static_cast<std::size_t>(tab - 1)];
    box.visible(isCurrent);
    button.touchable(!isCurrent).as<engine::Button>().highlight(isCurrent);
    if (!button.text().empty())
        button.as<engine::Button>().title().colour(isCurrent ? Colour{44, 44, 44} : Colour{255, 249, 215});
}
