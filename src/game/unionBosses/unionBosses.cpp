/*
 * Answers what the boss screens ask about the union's bosses and sends their orders to the server.
 * The answers are worked out afresh from sc::club() and the config tables, so no second copy can
 * go stale. Results of requests land in sc::club(), where the bindings turn them into signals and
 * flags on UnionBossesProxy. Screens listen there and do not handle the replies to hits
 * themselves.
 */
#include "game/unionBosses/unionBosses.h"
#include <algorithm>
#include "cs/club.h"
#include "game/time/time.h"
#include "game/union/union.h"
#include "game/unionBosses/unionBosses_views.h"
#include "gameui/keys.h"
#include "gameui/parts/boss_hit_screen.h"
#include "gameui/switches.h"
#include "sc/event_hubs.h"

namespace game::unionBosses {

using union_::ownUnion;

// Takes rows from the front and stops at the first one beyond reach, so it counts on the table
// being in order of level. With levels 1, 3 and 5, a union of level 4 gets the first two. A row
// behind the stop is left out even if its own level would fit.
std::vector<row::UnionBoss> bossesInReach() {
    const auto& all = conf().unionBoss.rows();
    const auto isBeyond = [](const auto& boss) { return boss.id == eliteBoss || boss.level > ownUnion().level; };
    return {all.begin(), std::ranges::find_if(all, isBeyond)};
}

// A living record whose id is not in the table does not count.
bool isBossAlive() {
    return std::ranges::any_of(sc::club().bossInfo,
                               [](const auto& boss) { return boss.type == alive && conf().unionBoss.find(boss.id); });
}

bool getEliteIsOpen() { return isSwitchedOn("clubBigBoss") && ownUnion().level >= conf().unionBoss[eliteBoss].level; }

bool isOpenHd(Id boss) { return findById(sc::club().bigBossInfo, boss) != nullptr; }

// The counts must have arrived first: a boss missing from them passes as never opened, so an empty
// list would allow everything. With count 2, a limit of 3 and num 2 he may be reopened; with count
// 3 he may not. A missing limit is read as 0, which bars a boss who is in the list.
bool mayReopen(Id boss) {
    if (!isSwitchedOn("clubBoss") || !proxy<UnionBossesProxy>().hasBossCounts) return false;
    const auto& counts = sc::club().bossInfoList;
    const auto* opened = findBy(counts.list, &wire::SbossList::gid, boss);
    const Id most = proxy<GobalSwitchProxy>().getNumber("clubBossNum").value_or(0);
    return !opened || (opened->count < most && opened->count <= counts.num);
}

double healthLeft(Id left, Id full) {
    // Also guards the clamp, whose upper bound must not lie below 0, and the division.
    if (full <= 0) return 0;
    // Adding full - 1 rounds up, so a boss with 1 of 30000 left shows 0.01 and not 0, while 0 left
    // stays 0 and full health gives exactly 100. The product is taken in 128 bits because large
    // health times 10000 would overflow 64.
    const auto hundredths = (__int128_t{std::clamp<Id>(left, 0, full)} * 10000 + full - 1) / full;
    return static_cast<double>(hundredths) / 100;
}

// ---- commands

static UnionBossesProxy& bosses() { return proxy<UnionBossesProxy>(); }

static void openBoss(Id boss, Id payment) {
    // The order may come from either dialog, so both are hidden.
    const auto hide = [] {
        unionCopyOpenView.hide();
        unionCopyOpenView1.hide();
    };
    newCS(cs::club::clubBossOpen{.cbid = boss, .type = payment}).before(hide).send();
}

// The report goes into sc::club().win, from which the binding raises updateReport. The flag is
// cleared as well as set, or one kill would still stand after later hits.
static void hitBoss(Id boss, Id servant, const Call& ended) {
    constexpr int died = 2;
    newCS(cs::club::clubBossPK{.cbid = boss, .id = servant})
        .take(sc::club().win)
        .before([] { bosses().hasBossDie = false; })
        .before(died, [] { bosses().hasBossDie = true; })
        .end(ended)
        .send();
}

static void addOpening(Package& package) {
    package.command(requestBossList, [] { newCS(cs::club::clubBossInfo{}).send(); });
    package.command(requestEliteBoss, [] {
        // The tab can only be chosen once the answer is in, since isOpenHd reads the data that it
        // brings.
        const auto show = [] { unionCopyView.show(isOpenHd(eliteBoss) && getEliteIsOpen() ? 2 : 1); };
        newCS(cs::club::clubBigBossInfo{}).then(show).send();
    });
    package.command(reqOpenCopy, openBoss);
    package.command(requestOpenEliteBoss, [](Id boss, Id payment, const Call& opened) {
        newCS(cs::club::clubBigBossOpen{.cbid = boss, .type = payment}).then(opened).send();
    });
}

static void addFighting(Package& package) {
    package.command(unionFight, hitBoss);
    package.command(requestPlayEliteBoss, [](Id boss, Id servant, const Call& ended) {
        newCS(cs::club::clubBigBossPK{.cbid = boss, .id = servant})
            .take(sc::club().bigWin)
            .take(sc::msgwin())
            .end(ended)
            .send();
    });
    package.command(reliveServant, [](Id servant, const Call& revived) {
        newCS(cs::club::clubHeroCone{.id = servant}).then(revived).send();
    });
    package.command(requestFightRank, [](Id boss, Id exp) {
        // Opens after the hit list has been taken. The elite list below goes into the same uidLog,
        // so the two overwrite each other.
        const auto show = [=] { unionFightRank.show(boss, exp); };
        newCS(cs::club::clubBossHitList{.id = boss}).take(sc::club().uidLog).then(show).send();
    });
    package.command(requestEliteHurtinfo,
                    [](Id boss) { newCS(cs::club::clubBigBossHitList{.id = boss}).take(sc::club().uidLog).send(); });
}

static void bindBosses(Package& package) {
    const auto& club = sc::club();
    package.bind(club.bossInfo, [](const auto& all) {
        for (const auto& boss : all) proxy<time::TimeProxy>().checkTime(boss.ltime);
    });
    package.bind(club.bigBossInfo, [](const auto& all) {
        for (const auto& boss : all) proxy<time::TimeProxy>().checkTime(boss.ltime);
    });
    package.bind(club.bossInfoList, [](const auto&) { bosses().hasBossCounts = true; });
    package.bind(club.win, tells(&UnionBossesProxy::updateReport));
    package.bind(club.bigWin, tells(&UnionBossesProxy::updateBigReport));
}

void init(Package& package) {
    addListViews(package);
    addFightViews(package);
    addOpening(package);
    addFighting(package);
    bindBosses(package);
}

}  // namespace game::unionBosses
