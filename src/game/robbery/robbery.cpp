/*
 * Turns the commands of the treasure hunt into server requests and opens its main screen when the
 * event's information arrives. A pursuit clears isDecided, is sent, and at its end raises one of
 * two RobberyProxy signals. Which one depends on the binding in init(), which sets isDecided when
 * sc::treasure().fight changes.
 */
#include "game/robbery/robbery.h"
#include "cs/huodong.h"
#include "game/activity/activity.h"
#include "game/robbery/robbery_views.h"

namespace game::robbery {

// Five pursuits need 5 clubs, one needs 1. Whatever is not lowClub is counted as yanhua.
static void pursue(Id type, Id club, const std::function<void()>& sending) {
    const std::int64_t held = club == lowClub ? sc::treasure().bag.baozu : sc::treasure().bag.yanhua;
    if (held < (type == fivePursuits ? 5 : 1))
        return popup(lang("activity.yxuptips"), sureOrCancel(showRobberyShopView));
    sending();
    auto& robbery = proxy<RobberyProxy>();
    // This must be cleared before sending, or an earlier victory would make an undecided pursuit
    // look decided.
    robbery.isDecided = false;
    const auto tell = [&robbery] {
        if (robbery.isDecided) robbery.updateFightResult();
        else robbery.resetFight();
    };
    newCS(cs::huodong::hd422play{.id = club, .type = type}).take(sc::treasure().fight).end(tell).send();
}

static void addRequests(Package& package) {
    namespace asks = cs::huodong;
    package.command(csEnter, [] { newCS(asks::hd422Info{}).send(); });
    package.command(csPlay, pursue);
    package.command(csBuy, [](Id row, std::int64_t count) {
        newCS(asks::hd422buy{.num = count, .id = row}).then(floatAwards).send();
    });
    package.command(csExchange, [](Id row) { newCS(asks::hd422exchange{.id = row}).then(floatAwards).send(); });
    package.command(csRank, [](Id type) { newCS(asks::hd422paihang{.type = type}).send(); });
}

static void addWays(Package& package) {
    package.command(showRobberyView, [] {
        robberyView.show();
        showRobberyIntroView();
    });
}

void init(Package& package) {
    addChaseViews(package);
    addPrizeViews(package);
    addWays(package);
    addRequests(package);
    package.bind(sc::treasure().fight, [](const auto&) { proxy<RobberyProxy>().isDecided = true; });
    activity::onInfo(activity::types::robbery, eventId, [](Id) { showRobberyView(); });
}

}  // namespace game::robbery
