/*
 * Registers the views, commands and data bindings of the boss fights, and supplies a random line
 * of text for them. Data flows two ways: commands send requests to the server, and the bindings
 * react to what arrives in the wordboss data by recording the result in BossProxy or opening the
 * reward view. The fight commands are added separately by addFightCommands.
 */
#include "game/boss/boss.h"
#include <algorithm>
#include "conf/boss.h"
#include "conf/conf.h"
#include "cs/wordboss.h"
#include "game/boss/boss_views.h"
#include "game/time/time.h"
#include "gameui/keys.h"
#include "sornmvc/process.h"

namespace game::boss {

std::string BossProxy::getRandomContent() {
    // Draws a key from 1 to the number of rows, so the rows have to be keyed from 1 without gaps.
    // An empty table is caught first, as there would be no range to draw from.
    const auto& lines = conf().bossContents.rows();
    return lines.empty() ? "" : conf().bossContents[process().random.between(1, std::ssize(lines))].content;
}

static void addViews(Package& package) {
    package.view<LBossReadyView>(lBossReadyView);
    package.view<LBossFightView>(lBossFightView);
    package.view<LBossWinView>(lBossWinView);
    package.view<LBossFailView>(lBossFailView);
    package.view<DBossReadyView>(dBossReadyView);
    package.view<DBossFightView>(dBossFightView);
    package.view<DBossHitView>(dBossHitView);
    package.view<DBossKillView>(dBossKillView);
    package.view<BossHurtRankView>(bossHurtRankView, hurtRank);
    package.view<BossRankView>(bossRankView, rank);
    package.view<BossChangeView>(bossChangeView, change);
    package.view<RankRewardView>(rankRewardView, rankReward);
}

static void addBindings(Package& package) {
    auto& bosses = proxy<BossProxy>();
    const auto& state = sc::wordboss();
    const auto note = [&bosses](WinState result) {
        // Keeps the highest result, so the outcome does not depend on which binding runs first. It
        // relies on the order of WinState, and the handlers here never lower the value.
        return [&bosses, result](const auto&) { bosses.winState = std::max(bosses.winState, result); };
    };
    package.bind(state.win.mghitfail, note(WinState::lfail));
    package.bind(state.win.mghitwin, note(WinState::lwin));
    package.bind(state.win.g2dHit, note(WinState::dhit));
    package.bind(state.win.g2dKill, note(WinState::dkill));
    package.bind(state.win.g2dRank, [](const auto&) { rankReward(); });

    time::addTime(package, state.menggu.cd);
    time::addTime(package, state.ge2dan.cd);
}

void init(Package& package) {
    addViews(package);
    addBindings(package);
    addFightCommands(package);
    package.command(inBossView, [] {
        // The first boss is shown while its state is below `over`; from that value on, the second
        // takes its place.
        if (sc::wordboss().menggu.state < over) lBossReadyView.show();
        else dBossReadyView.show();
    });
    package.command(openBoss, [] { newCS(cs::wordboss::wordboss{}).send(); });
    package.command(inLFight, [] { newCS(cs::wordboss::goFightmg{}).then(lBossFightView).send(); });
    package.command(inDFight, [] { newCS(cs::wordboss::goFightg2d{}).then(dBossFightView).send(); });
    package.command(changeProp, [](Id row) { newCS(cs::wordboss::shopBuy{.id = row}).then(floatAwards).send(); });
    package.command(openRank, [] { newCS(cs::wordboss::scoreRank{}).send(); });
}

}  // namespace game::boss
