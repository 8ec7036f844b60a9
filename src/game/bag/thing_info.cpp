/*
 * Shows a pack's contents as icons in the dialog's list box; without an item row nothing is added.
 */
#include "game/bag/thing_info.h"
#include "conf/conf.h"
#include "conf/item.h"

namespace game::bag {

ThingInfoListView::ThingInfoListView(const Thing& pack) : ThingInfoView(pack, "common.propDetailListBox") {
    if (const auto* item = conf().item.find(pack.id))
        showIcons(at("listBox"), rewards(item->pack), {.cell = {130, 130}});
}

}  // namespace game::bag
