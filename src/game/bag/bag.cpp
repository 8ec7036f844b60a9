/*
 * Ties the bag's commands, windows and server replies together. Commands from other features and
 * from the bag's own pages end in a window, a request to the server or a choice kept in BagProxy.
 * Replies take the other way: a binding loads them into BagProxy, which the windows read, and then
 * updates the marks for recipes and titles. BagProxy is the state that both ways share, and the
 * pointers it hands out last only until the next reply.
 */
#include "game/bag/bag.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/item.h"
#include "cs/chenghao.h"
#include "cs/item.h"
#include "cs/user.h"
#include "game/bag/bag_view.h"
#include "game/bag/dialogs.h"
#include "game/bag/group_info_view.h"
#include "game/bag/thing_info.h"
#include "game/bag/use.h"
#include "game/gravekeeper/gravekeeper.h"
#include "game/package/package.h"
#include "game/popups/popups.h"
#include "game/shop/shop.h"
#include "gameui/parts/count_picker.h"

namespace game::bag {

// ---- for every feature

/// The handler that tells about an item in this view, or about a pack in its own.
static auto tellsIn(View<Thing> view) {
    // Only the id of what is passed in matters: the thing shown is looked up anew, so its count is
    // the current one. An item that the table lacks is dropped silently, and this check is also
    // what allows the result of getThingById to be dereferenced below.
    return [view](const Thing& thing) {
        const auto* item = conf().item.find(thing.id);
        if (!item) return;
        const bool isPack = item->use == "item" && item->form == "list";
        const auto& details = isPack ? thingInfoListView : view;
        details.show(*proxy<BagProxy>().getThingById(thing.id));
    };
}

// Without a price nothing happens: no window opens and `yes` is not called. The inner handler
// keeps copies of the item, the text and the window, so it does not depend on this call still
// running.
static auto asksWith(popups::ThingQuestion window) {
    return [window](Id item, const std::string& text, const Price& price, const std::function<void()>& yes) {
        const auto ask = [=](std::int64_t count, const std::function<void()>& agree) {
            if (const auto thing = proxy<BagProxy>().getThingById(item)) window(*thing, text, count, agree);
        };
        if (price) askAt(price, ask, yes);
    };
}

/// The server tells whoever has too few. The shop then opens behind its words, if it sells that.
static void askToUse(Id item, const std::string& text, const Price& price, const std::function<void()>& yes) {
    // Whether to open the shop is settled before `yes` runs, because `yes` may change the stock.
    // With 3 owned and a price of 5 the shop follows, provided that the item's source text names
    // it; with 5 owned it does not.
    const auto use = [=] {
        const bool isToBuy = owned(item) < price() && conf().item[item].source.find("商店") != std::string::npos;
        if (yes) yes();
        if (isToBuy) shop::actGetShopList(shop::singleTab);
    };
    asksWith(popups::thingSure)(item, text, price, use);
}

// The two commands for details differ only in the window for plain items; a pack goes to
// thingInfoListView from either.
static void addServices(Package& package) {
    package.view<ThingInfoView>(thingInfoView, thingInfoOther);
    package.view<ThingInfoListView>(thingInfoListView);
    package.command(thingInfo, tellsIn(thingInfoView));
    package.command(thingInfoNew, tellsIn(gravekeeper::thingInfoNewView));
    package.command(thingSure, askToUse);
    package.command(newThingSure, asksWith(popups::newThingSure));
    package.command(newBlackThingSure, asksWith(popups::newBlackThingSure));
    package.command(useForHero, giveToServant);
    package.command(useForWife, giveToWife);
    package.command(reNameOk, [](const std::string& name) {
        newCS(cs::user::resetName{.name = name}).before([] { tip(lang("bag.rename")); }).send();
    });
}

// ---- the bag itself

static void wearOrTakeOff(Id id) {
    // An unknown title is ignored. The callback takes the id and not the pointer, since the reply
    // that triggers it may have replaced the list of titles.
    const Title* title = proxy<BagProxy>().getFashionById(id);
    if (!title) return;
    if (title->used) newCS(cs::chenghao::offChengHao{.chid = id}).send();
    else newCS(cs::chenghao::setChengHao{.chid = id}).then([id] { reloadView.show(id); }).send();
}

static void addBag(Package& package) {
    package.view<BagView>(bagView);
    package.view<PlainBagView>(package::bagView);
    package.view<PlainBagView>(package::bagView1);
    package.view<GroupInfoView>(groupInfoView, pickGroup);
    package.view<ReloadView>(reloadView);
    package.view<UseForHeroView>(useForHeroView);
    package.view<UseForWifeView>(useForWifeView);
    package.view<UnionRenameView>(unionRenameView);
    package.command(pick, [](Id item) { proxy<BagProxy>().setPick(item); });
    package.command(fashionPick, [](Id title) { proxy<BagProxy>().setFashionPick(title); });
    package.command(dressPick, [](Id item) { proxy<BagProxy>().setDressPick(item); });
    package.command(showBuySingleView, [](const Purchase& wish) {
        // The proposal is at least 1, so a wish with a count of 0 still opens at 1.
        askCount(
            {.thing = {.id = wish.item}, .start = std::max<Id>(1, wish.count), .price = wish.price, .done = wish.buy});
    });
    package.command(use, useItem);
    package.command(group, [](Id product, std::int64_t count) {
        newCS(cs::item::hecheng{.count = count, .id = product}).then(floatAwards).send();
    });
    package.command(fashionUse, wearOrTakeOff);
    package.command(upChinfo, [](Id title) { newCS(cs::chenghao::check{.chid = title}).send(); });
}

// ---- what arrives

/// Whatever has arrived, another number of recipes may be within reach.
template <class T, class F> static void bindWithMark(Package& package, const T& field, F load) {
    package.bind(field, [load](const T& value) {
        // The order matters: `load` may change the number of recipes within reach, and isChangeCan
        // compares it with the last one and remembers it in the same call. Going from 2 to 3 marks
        // 3 once; a further reply that leaves it at 3 marks nothing.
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
        // The counts must be in place before the signal goes out, or listeners would derive their
        // values from the old stock.
        bag.loadThingList(list);
        bag.upItemList();
    });
    package.bind(sc::chenghao().chInfo, [](const auto& titles) {
        auto& bag = proxy<BagProxy>();
        bag.loadFashionList(titles);
        // Unlike the recipes, titles are counted and marked at every reply, even when the number
        // is 0 or unchanged.
        mark(static_cast<int>(std::ranges::count_if(bag.fashionList(), &Title::isNew)), "bag/titles");
    });
}

void init(Package& package) {
    addServices(package);
    addBag(package);
    addBindings(package);
}

}  // namespace game::bag
