/*
 * Joins the configuration of the works with the club's state from the server, and sends the
 * requests of the screens. A dispatch takes two requests: askProgress first fetches the current
 * progress, and householdMake follows only if the building still needs work. Both ways finish in
 * endDispatch, which fires the initServant signal and gives input back. Sorting reads
 * isWeakestFirst from UnionWorksProxy, which the site screen changes.
 */
#include "game/unionWorks/unionWorks.h"
#include <algorithm>
#include <tuple>
#include "cs/club.h"
#include "game/bag/bag.h"
#include "game/servant/servant.h"
#include "game/unionWorks/unionWorks_views.h"
#include "gameui/keys.h"

namespace game::unionWorks {

// ---- buildings and workers

std::vector<Building> getHouseInfo() {
    std::vector<Building> buildings;
    for (const auto& row : conf().houseHold.rows()) {
        const auto* progress = findById(sc::club().householdInfo, row.id);
        // A building without a progress entry counts as not begun, with 0 done.
        if (row.isOpen) buildings.push_back({row, progress ? progress->hp : 0});
    }
    return buildings;
}

Building getSingleHouseInfo(Id id) {
    for (const Building& building : getHouseInfo())
        if (building.id == id) return building;
    return {};
}

static constexpr Id allAttributes = 5;

static Id attributeOf(std::string_view nature) {
    Id number = 0;
    // "e3" gives 3, while "e9" and "x3" give 0, for which getPropText has no text.
    return nature.starts_with('e') && fromText(nature.substr(1), number) && number <= allAttributes ? number : 0;
}

std::string getPropText(std::string_view nature) {
    return attributeOf(nature) > 0 ? lang("wife.attr" + toText(attributeOf(nature))) : "";
}

Claim achievementOf(Id building) {
    const auto* row = findById(sc::club().householdcj, building);
    return !row || row->type == 0 ? Claim::locked : row->type == 1 ? Claim::ready : Claim::claimed;
}

bool hasReward() { return findBy(sc::club().householdcj, &wire::Householdcj::type, 1) != nullptr; }

std::vector<Worker> sortServant(std::string_view nature) {
    const Id attribute = attributeOf(nature), sign = proxy<UnionWorksProxy>().isWeakestFirst ? -1 : 1;
    std::vector<Worker> workers;
    for (const auto& one : proxy<servant::ServantProxy>().getUnexileServantList()) {
        const auto* state = findById(sc::club().householdft, one.id);
        workers.push_back({.id = one.id,
                           .value = attribute == allAttributes ? one.totalEp : servant::epOf(one.aep, attribute),
                           .state = state ? FightState{one.id, state->h, state->f} : FightState{one.id}});
    }
    std::ranges::sort(workers, {}, [sign](const Worker& one) {
        // False sorts before true, so those with h 1 lead. Among the rest f counts first, which
        // puts f 0 ahead of the used ones with f 1 or 2. Then strength decides: 900 becomes -900
        // and comes before -700, until a sign of -1 turns values and ids round.
        const bool rests = one.state.h != 1;
        return std::tuple(rests, rests ? one.state.f : 0, -sign * one.value, sign * one.id);
    });
    return workers;
}

Id selectServant(const std::vector<Worker>& workers, Id position) {
    // Position 6 among 4 workers becomes 4; if 4 and 3 are used, it steps back to 2. An empty list
    // gives 0.
    position = std::min<Id>(position, std::ssize(workers));
    while (position > 0 && workers[static_cast<std::size_t>(position - 1)].isUsed()) --position;
    return position;
}

// ---- commands

static UnionWorksProxy& works() { return proxy<UnionWorksProxy>(); }

static void endDispatch() {
    works().initServant();
    ka(0);
}

static void askProgress(Id building, Id servant) {
    const auto isSent = std::make_shared<bool>(false);  // the servant; then that request ends the dispatch
    const auto goOn = [=] {
        *isSent = !getSingleHouseInfo(building).isDone();
        // Building 0 is not found and counts as done, so a request for the map alone sends nobody.
        if (*isSent) sendHouseHoldMake(building, servant);
        if (building == 0) houseHoldView.show();
        sendHouseHoldCjInfo(false);
    };
    const auto release = [=] {
        // If the first request brought no reply or the building was already done, no second
        // request follows, and the site would stay blocked without this.
        if (building != 0 && !*isSent) endDispatch();
    };
    newCS(cs::club::householdInfo{}).then(goOn).end(release).send();
}

static void dispatch(Id building, Id servant) {
    const auto show = [] {
        // The rebuild comes before gotoItem, which scrolls to the position chosen in it.
        works().initServant();
        floatAwards();
        works().gotoItem();
    };
    newCS(cs::club::householdMake{.heroid = servant, .id = building}).then(show).end(endDispatch).send();
}

static void claimWork(Id building) {
    newCS(cs::club::householdRwd{.id = building}).then([building] { houseHoldGetSuccView.show(building); }).send();
}

void init(Package& package) {
    addMapViews(package);
    addSiteView(package);
    package.command(sendHouseHoldInfo, askProgress);
    package.command(sendHouseHoldMake, dispatch);
    package.command(sendHouseHoldReward, claimWork);
    package.command(sendHouseHoldCjInfo, [](bool shows) {
        const auto show = [shows] {
            if (shows) houseHoldAchievementView.show();
        };
        newCS(cs::club::householdCjInfo{}).then(show).send();
    });
    package.command(sendHouseHoldRankInfo, [](Id building) {
        newCS(cs::club::householdRankInfo{.id = building})
            .take(sc::club().msmyScore)
            .take(sc::club().msscoreRank)
            .then([building] { houseHoldRecordView.show(building); })
            .send();
    });
    package.command(recoveryServantWin, [](Id servant) {
        constexpr Id orderOfBattle = 124;
        bag::newThingSure(orderOfBattle, lang("houseHold.oneKeyResetAct"), always(1), [servant] {
            // Fires the same signal as a dispatch, so an open site rereads the servant's state.
            newCS(cs::club::clubMsHeroCone{.id = servant}).then(tells(&UnionWorksProxy::initServant)).send();
        });
    });
}

}  // namespace game::unionWorks
