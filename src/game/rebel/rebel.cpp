/*
 * Carries out the commands of the rebel hunt and turns the server's answers into flags and signals
 * for the views. A command sends a request, the answer lands in sc::peacekingdom(), and the
 * bindings there set fields of RebelProxy or raise its signals. Exploring runs from csExplore
 * through the binding on probing to meet, which announces a boss or goes straight to a box; go
 * then opens the fight or the box. The views also take names, shares and sorted finds from here,
 * worked out from the state at each call.
 */
#include "game/rebel/rebel.h"
#include <algorithm>
#include <cmath>
#include "conf/conf.h"
#include "conf/rebel.h"
#include "conf/reward_kinds.h"
#include "cs/peacekingdom.h"
#include "game/activity/activity.h"
#include "game/popups/popups.h"
#include "game/rebel/rebel_views.h"
#include "game/treasure/treasure.h"
#include "game/union/union.h"
#include "gameui/pictures.h"
#include "sc/player.h"
#include "sornmvc/latest.h"

namespace game::rebel {

// Any type other than box is looked up among the bosses. An id without a row gives an empty name,
// which the views use as the sign to hide the picture.
std::string nameOf(Id type, Id typeId) {
    const auto name = [](const auto* row) { return row ? row->name : ""; };
    return type == box ? name(conf().rebelBox.find(typeId)) : name(conf().rebelBoss.find(typeId));
}

std::string getBoxIcon(Id typeId) {
    constexpr const char* pictures[] = {"lover/6", "lover/5", "rebel/box/4"};
    // Type ids count from 1 and the array from 0, so type 3 takes the last picture, "rebel/box/4".
    // Ids outside 1 to 3 give an empty path.
    return typeId >= 1 && typeId <= std::ssize(pictures) ? ArtPaths{"*.png"}(pictures[typeId - 1]) : "";
}

double shareLeft(std::int64_t hp, std::int64_t hurt) {
    // Also guards the division below against an hp of 0.
    if (hp <= 0 || hurt >= hp) return 0;
    // Cutting instead of rounding keeps a wounded boss below 100: hp 100000 with hurt 1 gives
    // 99.99. The lower bound keeps a living one visible: with hurt 99999 the cut gives 0, so 1 is
    // returned. For hp 3000 and hurt 1000 the result is 66.66.
    return std::max(1.0, std::floor(static_cast<double>(hp - hurt) * 10000 / static_cast<double>(hp)) / 100);
}

std::string logLine(const wire::TptgRwdLog& entry) {
    const bool isBox = entry.type == box;
    std::string line =
        lang("rebel.log0") + entry.name + lang(isBox ? "rebel.log1" : "rebel.log3") + nameOf(entry.type, entry.type_id);
    std::string before = lang(isBox ? "rebel.log2" : "rebel.log4");
    for (const auto& item : entry.items) {
        const std::string name = item.id == score ? lang("rebel.log5") : getSomeByKindAndId(item.kind, item.id).name;
        // The exchange yields the introducing words before the first item and a comma before the
        // later ones. An entry without items ends after the name of the find.
        line += std::exchange(before, "，") + name + "x" + toText(item.count);
    }
    return line;
}

// The common source of both lists. The state may hold several records with one id; picking the
// latest before filtering keeps a find from appearing as standing and finished at once.
static std::vector<wire::TptgEnemy> allFinds() { return latest(sc::peacekingdom().enemy, &wire::TptgEnemy::id); }

std::vector<wire::TptgEnemy> standingFinds() {
    auto finds = allFinds();
    std::erase_if(finds, [](const auto& find) { return find.hurt >= find.hp; });
    // Type is negated so that bosses (1) precede boxes (0) in ascending order; within a type
    // follow tid and time. Bosses of tid 5 and 2 and a box of tid 1 come out as boss 2, boss 5,
    // box 1.
    std::ranges::stable_sort(finds, {}, [](const auto& find) { return std::tuple(-find.t, find.tid, find.time); });
    // Reverses the whole order, not just the types: the example becomes box 1, boss 5, boss 2, and
    // finds of equal type and tid swap their times too.
    if (!proxy<RebelProxy>().isUpUnkill) std::ranges::reverse(finds);
    return finds;
}

// The exact complement of standingFinds. Descending order puts bosses before boxes and the latest
// kill first; the player's sort choice has no effect here.
std::vector<wire::TptgEnemy> finishedFinds() {
    auto finds = allFinds();
    std::erase_if(finds, [](const auto& find) { return find.hurt < find.hp; });
    std::ranges::stable_sort(finds, std::greater(), [](const auto& find) { return std::pair(find.t, find.killtime); });
    return finds;
}

// ---- requests

static bool isAdmitted() {
    // The least level itself is admitted: level 5 may enter, level 4 may not.
    constexpr Id leastLevel = 5;
    return sc::user().user.level >= leastLevel;
}

// The camp is opened by the answer, not at once, so its constructor finds the state filled. The
// level is checked here as well because csEnter can be called without passing the check in init.
static void enter() {
    if (!isAdmitted()) return tip(lang("rebel.open_condition"));
    newCS(cs::peacekingdom::tptg{}).then(showRebelView).send();
}

static void go(const Find& find) {
    // The find is captured by value, since the reference is gone by the time the answer arrives.
    // Both parts of the answer are taken before this runs, so the fight view opens on fresh data.
    const auto arrive = [find] {
        if (find.type == boss) showRebelFightView();
        else rebelBoxView.show(find);
    };
    newCS(cs::peacekingdom::goProbe{.id = find.id, .type = find.type})
        .take(sc::peacekingdom().playInfo)
        .take(sc::peacekingdom().hurtRank)
        .then(arrive)
        .send();
}

// The box view is closed before its contents are shown. dropAwards is set for the button and for
// closing, so the waiting awards are dealt with whichever way the player leaves.
static void showContents(const wire::SC_MsgWin& found) {
    rebelBoxView.hide();
    treasure::getRewardView.show({.items = rewards(found.items),
                                  .scale = 0.8f,
                                  .columns = 5,
                                  .button = lang("common.confirm"),
                                  .confirm = dropAwards,
                                  .closed = dropAwards});
}

static void openBox(Id id) {
    // An opened box changes the union's list, so it is fetched again; a player without a union has
    // no such list to ask for.
    const auto lookAgain = [] {
        if (proxy<union_::UnionProxy>().isInUnion()) csGetUnionSituation();
    };
    newCS(cs::peacekingdom::open{.id = id}).take(sc::msgwin(), showContents).then(lookAgain).send();
}

/// The server lists the points that were spent among the rewards.
static void floatWithoutPoints() {
    auto& awards = proxy<popups::AwardProxy>().awards;
    // Kind and id are both compared, so an item of another kind that happens to have the id of the
    // points stays. The entry must go before floatAwards, or the spent points would float up like
    // a gain.
    const auto spent =
        std::ranges::find_if(awards, [](const auto& one) { return one.kind == reward::resource && one.id == points; });
    if (spent != awards.end()) awards.erase(spent);
    floatAwards();
}

static void meet(const Find& find) {
    // The exchange stores the new id even when the method returns. From met 0, find 7 is
    // announced; a second answer with 7 is ignored. An id of 0 means nothing was found: it
    // announces nothing but clears met, so 7 could be announced again.
    if (std::exchange(proxy<RebelProxy>().met, find.id) == find.id || find.id == 0) return;
    if (find.type == boss) showRebelSearchView();
    if (find.type == box) csGo(find);
}

// Connects parts of the server state with the proxy. The has-flags start false and are set by the
// first answer; nothing here clears them, so they mean "sent at least once".
static void addBindings(Package& package) {
    auto& rebels = proxy<RebelProxy>();
    const auto& state = sc::peacekingdom();
    package.bind(state.info, tells(&RebelProxy::updateState));
    package.bind(state.times, [&rebels](const auto&) {
        // Set before the signal, because showExplores reads the flag and would otherwise keep both
        // buttons hidden.
        rebels.hasTimes = true;
        rebels.updateExploreInfo();
    });
    package.bind(state.myScore, [&rebels](const auto&) { rebels.hasMyScore = true; });
    package.bind(state.myclubRid, [&rebels](const auto&) { rebels.hasMyClubRank = true; });
    package.bind(state.probing, meet);
    package.bind(state.win.cbosspkwin, tells(&RebelProxy::startHitEffect));
}

static void addRequests(Package& package) {
    namespace asks = cs::peacekingdom;
    package.command(csEnter, enter);
    package.command(csExplore, [] {
        // Forgets the last find before asking. Without this, a new exploration that leads to the
        // same find would be taken by meet for a repeated answer and show nothing.
        proxy<RebelProxy>().met = 0;
        newCS(asks::probe{}).send();
    });
    package.command(csBuyExploreTimes, [] { newCS(asks::buyProbe{}).send(); });
    package.command(csGo, go);
    package.command(csFight, [](Id servant, Id find) {
        // Two signals come from one hit: taking win triggers the binding that starts the effect,
        // while recoverFight follows the end of the request, so the fight view is released even
        // without a result.
        newCS(asks::play{.hid = servant, .id = find})
            .take(sc::peacekingdom().win)
            .end(tells(&RebelProxy::recoverFight))
            .send();
    });
    package.command(csRecoverHero, [](Id servant) { newCS(asks::recoverHero{.hid = servant}).send(); });
    package.command(csOpenBox, openBox);
    package.command(csGetRank, [](Id type) { newCS(asks::getRank{.type = type}).send(); });
    package.command(csGetUnionSituation, [] { newCS(asks::getWarSituate{}).send(); });
    package.command(csBuyItem, [](Id row) { newCS(asks::buy{.id = row}).then(floatAwards).send(); });
    package.command(csChargePoints, [](Id row) { newCS(asks::exchange{.id = row}).then(floatWithoutPoints).send(); });
}

// Registers views, commands and bindings. The bindings come last, since meet calls commands from
// the earlier groups, which are then in place when the first change arrives.
void init(Package& package) {
    addMainViews(package);
    addFindViews(package);
    addPrizeViews(package);
    addRequests(package);
    addBindings(package);
    // Entry from the list of activities. A player below the level gets a different tip here than
    // from enter, and no request is sent.
    activity::onInfo(activity::types::rebel, eventId, [](Id) {
        if (isAdmitted()) csEnter();
        else tip(lang("rebel.enter_condition"));
    });
}

}  // namespace game::rebel
