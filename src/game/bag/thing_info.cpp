#include "game/bag/thing_info.h"
#include "conf/conf.h"

namespace game::bag {

ThingInfoView::ThingInfoView(const Thing& thing, std::string_view layout) : Dialog(layout) {
    at("txtPropEffect").text(thing.name);
    at("txtEffectTip").text(lang("bag.effecttip"));
    at("txtEffect").text(thing.explain);
    at("txtSourceTip").text(lang("bag.fromtip"));
    at("txtSource").text(thing.source);
    thingIcon(at("iconBox"), {.icon = thing.icon}).at("btn").touchable(false);
}

ThingInfoListView::ThingInfoListView(const Thing& pack) : ThingInfoView(pack, "common.propDetailListBox") {
    const RewardGrid grid(*this, "listBox", {.cell = {130, 130}});
    if (const auto* item = conf().item.find(pack.id)) grid.show(rewards(item->pack));
}

}  // namespace game::bag
