// The screen of the event: a tab for each day, its tiers, and who has recharged.
#pragma once
#include "game/unionCharge/unionCharge.h"
#include "gameui/dialog.h"
#include "gameui/list.h"
#include "gameui/parts/claim_list.h"
#include "gameui/tabs.h"

namespace game::unionCharge {

class UnionChargeView : public Screen {
public:
    UnionChargeView();

private:
    void openDays();
    void refill();
    std::vector<ClaimRow> tiers() const;
    ClaimListSpec tierList();

    int day_ = 0, latest_ = 0;  // on show, and today; 0: none is known
    TabFM tabs_{};
    ClaimList tiers_{*this, "listView", tierList()};
    List<wire::BHCZUIDINFO> givers_;
};

}  // namespace game::unionCharge
