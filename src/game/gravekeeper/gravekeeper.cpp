/*
 * Turns what the tomb raid's screens ask for into requests to the server, and the answers into
 * state and signals. A command reaches its handler, which sends a cs::tomb message; the callback
 * then opens a view or fires a signal of GravekeeperProxy, through which the screens hear of the
 * change. The state they share is sc::tomb(), and totalGrid sorts its flat list of cells into
 * layers. The commands have no handlers here until init has run.
 */
#include "game/gravekeeper/gravekeeper.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/tomb.h"
#include "cs/tomb.h"
#include "game/activity/activity.h"
#include "game/gravekeeper/gravekeeper_views.h"
#include "game/time/time.h"

namespace game::gravekeeper {

std::vector<Layer> totalGrid() {
    std::vector<Layer> grid;
    for (Id layer = 1; layer <= layers; ++layer) grid.push_back({layer});
    for (const auto& cell : sc::tomb().info.grid) {
        // Ids run from 1 to 167 * 6 = 1002; anything outside would index past the grid.
        if (cell.id < 1 || cell.id > layers * cellsPerLayer) continue;
        // Id 8 gives index 7, which is slot 1 of grid[1], the layer numbered 2. Cells that aren't
        // listed stay empty, and a repeated id keeps its last entry.
        const auto index = static_cast<std::size_t>(cell.id - 1);
        grid[index / cellsPerLayer].cells[index % cellsPerLayer] = cell;
    }
    return grid;
}

std::string nameOf(Id npc) {
    const auto* row = conf().tombBoss.find(npc);
    return row ? row->name : "";
}

std::int64_t priceOfExplore(std::int64_t bought) {
    constexpr std::int64_t first = 10, mostDoublings = 56;  // that fit the number
    // Each purchase doubles the price: 0 bought gives 10, 3 bought give 80. The clamp holds
    // negative counts at 10 and stops the shift at 56, so a larger count can't overflow.
    return first << std::clamp<std::int64_t>(bought, 0, mostDoublings);
}

// ---- commands

static GravekeeperProxy& tomb() { return proxy<GravekeeperProxy>(); }

static void enterAct(bool isRefresh) {
    const auto open = [isRefresh] {
        if (!isRefresh) gravekeeperWaitView.show();
    };
    // The request goes out in either case; a refresh merely leaves the view unopened.
    newCS(cs::tomb::tomb{}).then(open).send();
}

static void enterGrave(bool opensBoard) {
    const auto open = [opensBoard] {
        if (opensBoard) graveadventureView.show();
    };
    newCS(cs::tomb::battleground{}).then(open).send();
}

static void explore(Id cell) {
    newCS(cs::tomb::probe{.id = cell}).then([cell] { tomb().dug(cell); }).send();
}

static void goProbe(Id cell, Id visit, Id npc) {
    // The arguments are copied for the later callback, but killInfo is read only when it runs.
    // Visits 1 and 3 fire the signal, 4 names the killer in a tip, and other values do nothing
    // here.
    const auto arrive = [=] {
        if (visit == openedBox) tip(lang("grave.noexist", sc::tomb().killInfo.killer.name));
        if (visit == aliveBoss || visit == deadBoss) tomb().updateBossIsdie(cell, visit, npc);
    };
    newCS(cs::tomb::goProbe{.id = cell})
        .take(sc::tomb().killInfo)
        .take(sc::tomb().playInfo)
        .take(sc::tomb().hurtRank)
        .take(sc::tomb().myhurtRank)
        .then(arrive)
        .send();
}

static void openBox(Id cell) {
    // A fight takes its result into the same win, which addBindings ties to startHitEffect.
    newCS(cs::tomb::open{.id = cell}).take(sc::tomb().win).then(tells(&GravekeeperProxy::updateOpenBoxAni)).send();
}

static void addRequests(Package& package) {
    package.command(requestEnterAct, enterAct);
    package.command(requestEnterGrave, enterGrave);
    package.command(requestExplore, explore);
    package.command(requestBuyProbe, [] { newCS(cs::tomb::buyProbe{}).send(); });
    package.command(requestGoProbe, goProbe);
    package.command(requestFightBoss, [](Id servant, Id cell) {
        newCS(cs::tomb::play{.hid = servant, .id = cell})
            .take(sc::tomb().win)
            .end(tells(&GravekeeperProxy::hitEnded))
            .send();
    });
    package.command(requestRecover, [](Id servant, const auto& revived) {
        newCS(cs::tomb::recoverHero{.hid = servant}).then(revived).send();
    });
    package.command(requestOpenBox, openBox);
    package.command(requestBuyShop, [](Id row) { newCS(cs::tomb::buy{.id = row}).then(floatAwards).send(); });
    package.command(requestExchangeShop, [](Id row) { newCS(cs::tomb::exchange{.id = row}).then(floatAwards).send(); });
}

static void addWays(Package& package) {
    package.command(showWaitView, [] { requestEnterAct(false); });
    package.command(showAdventureView, [] { requestEnterGrave(true); });
    package.command(showFightView, requestGoProbe);
    package.command(upChooseJump, [](Id layer) { tomb().updateJumpOne(layer); });
    package.command(showNextServant, tells(&GravekeeperProxy::showNextServant));
}

static void addBindings(Package& package) {
    const auto& state = sc::tomb();
    time::addTime(package, state.info.cd);
    time::addTime(package, state.times.cd);
    package.bind(state.win, tells(&GravekeeperProxy::startHitEffect));
}

void init(Package& package) {
    addBoardViews(package);
    addCellViews(package);
    addPrizeViews(package);
    addWays(package);
    addRequests(package);
    addBindings(package);
    // The view doesn't open at once: showWaitView runs requestEnterAct(false), whose callback
    // shows it.
    activity::onInfo(activity::types::gravekeeper, [](Id) { showWaitView(); });
}

}  // namespace game::gravekeeper
