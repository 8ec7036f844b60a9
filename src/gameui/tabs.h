// Tabs: a row of buttons, of which one is current, and the part of the screen that belongs to each.
#pragma once
#include "gameui/node.h"

/// Tabs count from 1. `tabs_.addBtn(at("bagTab"), at("bagList")); tabs_.onCut([this](int tab) {…}); tabs_.cut(1);`
class [[nodiscard]] TabFM {
public:
    TabFM() = default;
    TabFM(const TabFM&) = delete;

    void addBtn(const Node& button, const Node& box = {});  // the box is shown while the tab is current
    void onCut(std::function<void(int tab)> listener);      // runs while the tab before is still current
    void cut(int tab);                                      // nothing happens when it is current already
    int getId() const { return id_; }                       // 0 before the first cut
    int getSize() const { return static_cast<int>(tabs_.size()); }

private:
    struct Tab {
        Node button, box;
    };
    void mark(int tab, bool isCurrent) const;

    std::vector<Tab> tabs_{};
    std::vector<std::function<void(int)>> listeners_{};
    int id_ = 0;
};
