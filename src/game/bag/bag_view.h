// The bag: a page each for items, recipes, titles and skins, and below it what is picked there.
#pragma once
#include <set>
#include "game/bag/bag.h"
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "gameui/tabs.h"

namespace game::bag {

class BagView : public Screen {
public:
    /// The plain one is what a store's review sees: no skins, no badges, no gifts for wives.
    explicit BagView(Id page, bool isPlain = false);

private:
    void addTabs();
    void showPage(int page);

    void fillItem(const Node& cell, const Reward& item) const;
    void showPick();

    bool isNew(const Title& title) const { return title.isNew && !seen_.contains(title.id); }
    void fillTitle(const Node& cell, const Title& title);
    void lookAt(const Title& title);
    void showFashionPick();

    void addSkins();
    void showDressPick();

    BagProxy& bag_ = proxy<BagProxy>();
    const bool isPlain_;
    const Node itemDetail_ = at("gDetailContent"), titleDetail_ = at("gDetailContent_0");
    const Node skinDetail_ = find("gDetailContent_1");
    TabFM tabs_;
    List<Reward> items_;
    List<Recipe> recipes_;
    List<Title> titles_;
    std::optional<List<Id>> skins_;  // by their items; 0 is an empty cell
    std::set<Id> seen_;              // new titles, before the server has heard that they were looked at
};

struct PlainBagView : BagView {
    explicit PlainBagView(Id page) : BagView(page, true) {}
};

}  // namespace game::bag
