#include "game/bag/thing_info.h"
#include "conf/conf.h"

namespace game::bag {

ThingInfoListView::ThingInfoListView(const Thing& pack) : ThingInfoView(pack, "common.propDetailListBox") {
    const RewardGrid grid(*this, "listBox", {.cell = {130, 130}});
    if (const auto* item = conf().item.find(pack.id)) grid.show(rewards(item->pack));
}

}  // namespace game::bag
