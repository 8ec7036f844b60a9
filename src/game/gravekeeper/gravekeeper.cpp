#include "game/gravekeeper/gravekeeper.h"
#include <algorithm>
#include "conf/conf.h"
#include "cs/tomb.h"
#include "game/activity/activity.h"
#include "game/gravekeeper/views.h"
#include "game/time/time.h"

namespace game::gravekeeper {

std::vector<Layer> totalGrid() {
    std::vector<Layer> grid;
    for (Id layer = 1; layer <= layers; ++layer) grid.push_back({layer});
    for (const auto& cell : sc::tomb().info.grid) {
        if (cell.id < 1 || cell.id > layers * cellsPerLayer) continue;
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
    return first << std::clamp<std::int64_t>(bought, 0, mostDoublings);
}

static void explore(Id cell) {
    const auto tell = [cell] {
        proxy<GravekeeperProxy>().updateTombInfo();
        proxy<GravekeeperProxy>().dug(cell);
    };
    newCS(cs::tomb::probe{.id = cell}).then(tell).send();
}

static void visit(Id cell, Id type, Id npc) {
    const auto arrive = [=] {
        if (type == openedBox) return tip(lang("grave.noexist", sc::tomb().killInfo.killer.name));
        const auto* entry = findById(sc::tomb().info.grid, cell);
        if (!entry || (type != aliveBoss && type != deadBoss) || !graveadventureView.isShown()) return;
        if (type == deadBoss || entry->status != 1) return gravefightView.show(cell, type, npc);
        tip(lang("grave.died"));
        proxy<GravekeeperProxy>().updateTombInfo();
    };
    newCS(cs::tomb::goProbe{.id = cell}).then(arrive).send();
}

static void openBox(Id cell) {
    auto& tomb = proxy<GravekeeperProxy>();
    tomb.rewardList.reset();
    const auto tell = [&tomb] {
        tomb.updateOpenBoxAni();
        tomb.updateTombInfo();
    };
    newCS(cs::tomb::open{.id = cell}).then(tell).send();
}

static void addBindings(Package& package) {
    auto& tomb = proxy<GravekeeperProxy>();
    const auto& state = sc::tomb();
    package.bind(state.info, [&tomb](const wire::TombInfo& info) {
        tomb.upScore();
        proxy<time::TimeProxy>().checkTime(info.cd);
        if (info.cd.next == 0) tomb.startIsDue();
    });
    package.bind(state.times, [&tomb](const wire::TombTimes& times) {
        proxy<time::TimeProxy>().checkTime(times.cd);
        tomb.updateExploretimes();
    });
    package.bind(state.win, [&tomb](const wire::Tombbosswin& win) { tomb.rewardList = win; });
    package.bind(state.shop, [&tomb](const auto&) { tomb.upShopList(); });
    package.bind(state.myScore, [&tomb](const auto&) { tomb.updateMyRank(); });
    package.bind(state.myclubRid, [&tomb](const auto&) { tomb.updateMyRank(); });
    package.bind(state.bossft, [&tomb](const auto&) { tomb.updateFighterList(); });
    package.bind(state.hurtRank, [&tomb](const auto&) { tomb.updateHurtrank(); });
    package.bind(state.myhurtRank, [&tomb](const auto&) { tomb.updateHurtrank(); });
}

void init(Package& package) {
    addBoardViews(package);
    addCellViews(package);
    addPrizeViews(package);
    addBindings(package);
    activity::onInfo(eventType, [](Id) { showWaitView(); });
    package.command(showWaitView, [] { newCS(cs::tomb::tomb{}).then([] { gravekeeperWaitView.show(); }).send(); });
    package.command(showAdventureView,
                    [] { newCS(cs::tomb::battleground{}).then([] { graveadventureView.show(); }).send(); });
    package.command(requestExplore, explore);
    package.command(requestBuyProbe, [] { newCS(cs::tomb::buyProbe{}).send(); });
    package.command(requestGoProbe, visit);
    package.command(requestOpenBox, openBox);
    package.command(requestBuyShop, [](Id row) { newCS(cs::tomb::buy{.id = row}).then(floatAwards).send(); });
    package.command(requestExchangeShop, [](Id row) { newCS(cs::tomb::exchange{.id = row}).then(floatAwards).send(); });
}

}  // namespace game::gravekeeper
