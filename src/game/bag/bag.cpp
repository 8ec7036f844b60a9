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

/// Whatever has arrived, another number of recipes may be within reach.
template <class T, class F> static void bindWithMark(Package& package, const T& field, F load) {
    package.bind(field, [load](const T& value) {
        auto& bag = proxy<BagProxy>();
        load(bag, value);
        if (bag.isChangeCan()) mark(bag.getCanNum(), "bag/hecheng");
    });
}

static void addBindings(Package& package) {
    const auto upGroup = [](BagProxy& bag, const auto&) { bag.upGroup(); };
    bindWithMark(package, sc::item().hecheng, upGroup);
    bindWithMark(package, sc::user().user, upGroup);  // some recipes take gold
    bindWithMark(package, sc::item().itemList, [](BagProxy& bag, const auto& list) {
        bag.loadThingList(list);
        bag.upItemList();
    });
    package.bind(sc::chenghao().chInfo, [](const auto& titles) {
        auto& bag = proxy<BagProxy>();
        bag.loadFashionList(titles);
        bag.upFashionList();
    });
}

void init(Package& package) {
    addBindings(package);
    package.view<ThingInfoView>(thingInfoView);
    package.view<ThingInfoListView>(thingInfoListView);
    package.command(thingInfo, showThingInfo);
    package.command(thingInfoOther, [](const Thing& thing) { thingInfoView.show(thing); });
}

}  // namespace game::bag
