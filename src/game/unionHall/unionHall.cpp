#include "game/unionHall/unionHall.h"
#include "cs/club.h"
#include "game/guide/guide.h"
#include "game/union/union.h"
#include "game/unionConstruction/unionConstruction.h"
#include "game/unionHall/unionHall_views.h"
#include "game/unionWar/unionWar.h"
#include "sornmvc/timers.h"

namespace game::unionHall {

using namespace union_;

static bool isInUnion() { return proxy<UnionProxy>().isInUnion(); }

static void enter() {
    if (isInUnion()) enterUnionMenu("");
    else addUnionView.show();
    guide::hideNewFuncGuide();
}

// A hall that is open goes on a moment later. By then the player may have left it, or the union.

static void goToConstruction() {
    const auto go = [] {
        if (isInUnion() && unionMenuView.isShown()) unionConstruction::unionConstructionView.show();
    };
    if (unionMenuView.isShown()) delayCall(go, 100);
}

static void goToWar() {
    const auto go = [] {
        if (isInUnion() && unionMenuView.isShown()) unionWar::kuaPKinfo();
    };
    if (unionMenuView.isShown() && hasWar() && ownUnion().level >= unionWar::fromLevel) delayCall(go, 1000);
}

static void requestHall(bool isOnlyShowMenu, const std::string& act) {
    const bool toShop = act == "requestShopList";
    auto request = newCS(cs::club::clubInfo{});
    if (toShop) request.set(cs::club::shopList{});
    const auto show = [=] {
        unionMenuView.show();
        if (!isOnlyShowMenu) openMoreView(true, unionLog);
        if (toShop) unionConstruction::unionConvertView.show();
        if (act == "requestConstructionList") goToConstruction();
    };
    // Who has just joined sees the way in until the hall stands, and not the residence in between.
    request.then(show).end([] { closeScreen(addUnionView); }).send();
}

void init(Package& package) {
    package.view<UnionMenuView>(unionMenuView);
    package.command(enterUnion, enter);
    package.command(enterUnionConstruction, [] {
        enter();
        goToConstruction();
    });
    package.command(enterCrossUnionFight, [] {
        enter();
        goToWar();
    });
    package.command(enterUnionMenu, [](const std::string& act) { requestEnterUnion(false, act); });
    package.command(requestEnterUnion, requestHall);
    package.command(exitUnionMenu, [] { closeScreen(unionMenuView); });
}

}  // namespace game::unionHall
