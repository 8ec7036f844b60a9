#include "game/bag/bag.h"
#include "conf/conf.h"
#include "game/bag/thing_info.h"

namespace game::bag {

static void showThingInfo(const Thing& thing) {
    const auto* item = conf().item.find(thing.id);
    if (!item) return;
    const bool isPack = item->use == "item" && item->form == "list";
    (isPack ? thingInfoListView : thingInfoView).show(getSomeByKindAndId(1, thing.id));
}

void init(Package& package) {
    package.view<ThingInfoView>(thingInfoView);
    package.view<ThingInfoListView>(thingInfoListView);
    package.command(thingInfo, showThingInfo);
    package.command(thingInfoOther, [](const Thing& thing) { thingInfoView.show(thing); });
}

}  // namespace game::bag
