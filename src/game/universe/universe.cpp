/*
 * Keeps the list of features and opens them as the player's data arrives. Changes to user,
 * servants, wives, children or court hall call dealSysFuncs, which copies the table on its first
 * run and then compares each closed feature with progress(). Openings are announced only once
 * allDataLoaded has set first, so what the player already had comes silently. The lookups read the
 * same funcs_.
 */
#include "game/universe/universe.h"
#include <algorithm>
#include "conf/player.h"
#include "game/newFuncOpen/newFuncOpen.h"
#include "game/universe/reminder.h"
#include "game/wife/wife.h"
#include "gameui/switches.h"
#include "sc/court_hall.h"
#include "sc/family.h"
#include "sc/player.h"

namespace game::universe {

UniverseProxy::UniverseProxy() {
    // Used until mergeConf() replaces them. All are open and have just a building number, so
    // getClosed() finds nothing here. A repeated number does no harm, as getFunc() takes the first
    // match.
    for (const Id building : {10, 2, 6, 8, 5, 13, 11, 22, 14, 1, 3, 10, 4, 0, 0, 5, 1, 2}) {
        SysFunc& func = funcs_.emplace_back();
        func.row.ui = building;
        func.isOpen = true;
    }
}

const SysFunc* UniverseProxy::getFunc(Id building) const {
    const auto found = std::ranges::find(funcs_, building, [](const SysFunc& func) { return func.row.ui; });
    // The pointer leads into funcs_ and may dangle after mergeConf() or funcSwitchDeal(), so
    // callers must not keep it.
    return found == funcs_.end() ? nullptr : &*found;
}

const SysFunc* UniverseProxy::getFuncVOWithTypeAndParam(Id type, Id param) const {
    const auto found = std::ranges::find_if(
        funcs_, [=](const SysFunc& func) { return func.row.type == type && func.row.pram == param; });
    return found == funcs_.end() ? nullptr : &*found;
}

bool UniverseProxy::isOpen(Id building) const {
    const SysFunc* func = getFunc(building);
    // A building unknown here isn't open, yet getClosed() doesn't report it as closed either: the
    // two are not opposites.
    return func && func->isOpen;
}

const SysFunc* UniverseProxy::getClosed(Id building) const {
    const auto found = std::ranges::find_if(funcs_, [=](const SysFunc& func) {
        return func.row.uiParent == "city" && func.row.ui == building && !func.isOpen;
    });
    return found == funcs_.end() ? nullptr : &*found;
}

/// The server may open the union at another rank.
void UniverseProxy::mergeConf() {
    constexpr Id union_ = 11;
    funcs_.clear();
    // The rows are copied, so the changes below touch funcs_ and leave the configuration as it is.
    for (const auto& row : conf().iconOpen.rows()) funcs_.push_back({row});
    const auto rank = proxy<GobalSwitchProxy>().getNumber("unionOpenLv");
    const auto* officer = rank ? conf().officer.find(*rank) : nullptr;
    const auto found = std::ranges::find(funcs_, union_, [](const SysFunc& func) { return func.row.ui; });
    // Without a rank from the server, or with one the officer table lacks, the condition from
    // iconOpen stays.
    if (!officer || found == funcs_.end()) return;
    found->row.pram = *rank;
    found->row.errmsg = found->row.errmsg1 = lang("common.limiteOpenMsg", officer->name);
}

/// How far the player is with what opens features of this type, and what is shown of it while they are closed.
static std::pair<Id, Id> progress(Id type) {
    const auto& user = sc::user().user;
    const auto& children = sc::son().sonList;
    const auto grown = [&](Id from) {
        return std::ranges::count_if(children, [=](const auto& child) { return child.state > from; });
    };
    const auto same = [](Id value) { return std::pair(value, value); };
    const Id servants = std::ssize(sc::hero().heroList);
    switch (type) {
        case byRank:
            return same(user.level);
        case byChapter:
            return same(user.bmap);
        case byCourtHall:
            // The rank decides the opening, while the number of servants is what is shown on the
            // way.
            return {sc::yamen().myrank.rank, servants};
        case byWives:
            return same(std::ssize(proxy<wife::WifeProxy>().wifeSortList()));
        case byAdults:
            return same(grown(wire::SomState::Student));
        case byChildren:
            return same(std::ssize(children));
        case byServants:
            return same(servants);
        case byMarried:
            return same(grown(wire::SomState::timeout));
        default:
            // Below any condition from 0 up, so a feature of an unknown type stays closed.
            return {-1, 0};
    }
}

static bool isAnnounced(const row::IconOpen& row) {
    constexpr Id chat = 12, wives = 13, college = 20;
    return row.type != always && row.id != chat && row.id != wives && row.id != college;
}

void UniverseProxy::dealSysFuncs() {
    if (conf().iconOpen.size() == 0) return sornPrint("there is no table iconOpen, every building stays open");
    if (!std::exchange(isBuilt_, true)) mergeConf();
    for (SysFunc& func : funcs_) {
        // Open features are passed over, so a value that changes for the worse doesn't close one
        // again.
        if (func.isOpen) continue;
        const auto [value, shown] = progress(func.row.type);
        // With pram 5, a value of 4 leaves the feature closed and 5 opens it.
        const bool opens = func.row.type == always || value >= func.row.pram;
        if (opens && first && isAnnounced(func.row)) proxy<newFuncOpen::NewFuncOpenProxy>().pushNewFuncId(func);
        func.isOpen = opens;
        func.current = opens ? 0 : shown;
    }
}

void UniverseProxy::funcSwitchDeal() {
    constexpr std::pair<std::string_view, Id> switches[] = {{"taofa", 9},      {"hanlin", 8},   {"silkroad", 19},
                                                            {"exile", 21},     {"nun", 22},     {"impCollege", 20},
                                                            {"friendSys", 23}, {"junJiChu", 24}};
    if (!proxy<GobalSwitchProxy>().haveArrived()) return;
    // A feature that is switched off is removed rather than closed, so getClosed() no longer gives
    // a reason for it.
    for (const auto& [name, id] : switches)
        if (!isSwitchedOn(name)) std::erase_if(funcs_, [id](const SysFunc& func) { return func.row.id == id; });
}

void init(Package& package) {
    package.command(dealSysFuncs, [] { proxy<UniverseProxy>().dealSysFuncs(); });
    package.command(allDataLoaded, [] {
        auto& universe = proxy<UniverseProxy>();
        if (!std::exchange(universe.first, true)) universe.funcSwitchDeal();
    });
    addReminders(package);
    const auto look = [](const auto&) { dealSysFuncs(); };
    package.bind(sc::user().user, look);
    package.bind(sc::hero().heroList, look);
    package.bind(sc::wife().wifeList, look);
    package.bind(sc::son().sonList, look);
    package.bind(sc::yamen().myrank, look);
}

}  // namespace game::universe
