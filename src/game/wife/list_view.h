// The gallery of the wives and of those still to be won, from where they are visited; and what a visit shows first.
#pragma once
#include "game/wife/keys.h"
#include "gameui/parts/refill_counter.h"
#include "gameui/parts/steps.h"
#include "gameui/parts/summary_grid.h"
#include "gameui/tabs.h"

namespace game::wife {

class WifeListView : public Screen {
public:
    WifeListView();
    void close() override;  // into the inner court, whatever door he has taken

private:
    void addTabs();
    void upList();
    void showOneKey() const;
    void scrollToWife();
    void open(const WifeRecord& wife);

    const Node visits_ = at("Image_11/visits");
    List<WifeRecord> wives_;
    List<row::Wife> fiancees_;
    RefillCounter vigour_;
    Busy busy_{*this, {"Image_11/visits/btn_random", "Image_11/visits/btn_reset"}};
    TabFM tabs_;
    std::ptrdiff_t lastVisited_ = 0;  // her place in the list, from 1
};

/// The card of the wife who is visited, for a second.
struct WifeItemView : PanelUI {
    WifeItemView();
};

struct MoreXxooView : SummaryGrid {
    MoreXxooView();
};

}  // namespace game::wife
