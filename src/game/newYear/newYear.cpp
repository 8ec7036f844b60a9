/*
 * Turns what players do in the two New Year events into requests to the server, and adds up what a
 * union has earned. Screens run a command; its handler sends the request and on the answer shows a
 * tip, lets the prizes float or raises a signal. Handing in goes that way: the answer fires
 * NewYearProxy::handedIn, which the lantern screen listens for. init has to run before any of
 * these commands can be used.
 */
#include "game/newYear/newYear.h"
#include "cs/huodong.h"
#include "game/activity/activity.h"
#include "game/time/time.h"
#include "sc/events.h"
#include "sc/new_year.h"
#include "wire/request.h"

namespace game::newYear {

// Each item starts at 0 when first met and grows from there; the map's order puts the highest id
// first. If one step gives 5 of item 7 and the next gives 3 of item 7 and 1 of item 9, the result
// is 1 of 9, then 8 of 7. The kind is that of the first item met with an id.
std::vector<Reward> NewYearProxy::preRwd() {
    const auto& pot = sc::yxhuodong().yuanxiao;
    std::map<Id, Reward, std::greater<>> byId;
    for (const auto& step : pot.cfg.crwd) {
        if (step.jifen > pot.clubCons) continue;
        for (const auto& item : step.items)
            byId.try_emplace(item.id, Reward{item.kind, item.id, 0}).first->second.count += item.count;
    }
    std::vector<Reward> all;
    for (const auto& [id, reward] : byId) all.push_back(reward);
    return all;
}

void offerShop(Id event) {
    popup(lang("activity.yxuptips"), sureOrCancel([event] { actSpShopView.show(event); }));
}

static void handIn(Id tool, Id count) {
    // Filling is checked here, so 9 in stock and 10 asked for lead to the shop without a request.
    // Flour is sent on unchecked.
    if (tool == filling && sc::yxhuodong().yuanxiao.hasxl < count) return offerShop(lanterns);
    const auto tell = [=] { proxy<NewYearProxy>().handedIn(tool, count); };
    newCS(cs::huodong::hd330Up{.num = count, .type = tool}).take(sc::yxhuodong().win).then(tell).send();
}

static void tellBought() { tip(lang("lover.buy_success")); }

void init(Package& package) {
    addBeast(package);
    addLanterns(package);
    addDialogs(package);
    activity::onInfo(activity::types::newYear, beast, newYearView);
    activity::onInfo(activity::types::lanterns, lanterns, lanternView);

    package.command(yxUpPlay, handIn);
    package.command(shopXyBuyProp, [](Id row, Id count) {
        newCS(cs::huodong::hd298buy{.num = count, .id = row}).then(tellBought).then(dropAwards).send();
    });
    package.command(buyYxPro, [](Id count) { newCS(cs::huodong::hd330Buy{.num = count}).then(tellBought).send(); });
    package.command(getLanternRwd, [] { newCS(cs::huodong::hd330Get{}).then(floatAwards).send(); });
    package.bind(sc::newyear(), [](const auto& state) {
        proxy<time::TimeProxy>().checkTime(state.bossinfo.cd);
        proxy<time::TimeProxy>().checkTime(state.cfg.day_cd);
    });
}

}  // namespace game::newYear
