/*
 * Runs the expedition's commands and keeps the two flags that the camp view reads. An attack sets
 * isFight and clears isWin, the win and fail records in a reply then set isWin, and a result popup
 * ends the fight. When that popup reports that it has been read, isWin decides whether the beaten
 * bands fall away or the screen is merely drawn again.
 */
#include "game/taofa/taofa.h"
#include "cs/taofa.h"
#include "game/guide/guide.h"
#include "game/player/player.h"
#include "game/taofa/taofa_views.h"
#include "game/universe/universe.h"
#include "gameui/keys.h"

namespace game::taofa {

static TaoFaProxy& expedition() { return proxy<TaoFaProxy>(); }

// The cast stands first, so the product is reckoned as a double. The camp shows this value and
// getBoNumData divides by it.
double TaoFaProxy::force() { return static_cast<double>(sc::user().ep.e1) * sc::taofa().playInfo.heishu; }

static void enter() {
    expedition().isFight = false;
    player::enterFeature(taoFaView);
    guide::hideNewFuncGuide();
}

static void offerSweep() {
    if (!getBoNumData().empty()) return taoFaYiJianView.show();
    tip(lang("taofa.binglibz"));
    universe::showReminder(universe::armyNotEnough);
}

/// Only a granted attack holds the bands on the screen: of a refused one the reply tells which there are now.
static cs::Request attack(const cs::Action& action) {
    // isWin is cleared for each attack, so that a win left from the last one cannot pass for this
    // one's outcome.
    const auto begin = [] {
        expedition().isFight = true;
        expedition().isWin = false;
    };
    return newCS(action).take(sc::taofa().win).before(begin);
}

// Relies on the win and fail bindings in init, which have set isWin by the time the sweep's reply
// is dealt with.
static void showSweep() {
    if (expedition().isWin) showTaoFaWin(rewards(sc::taofa().win.pvewin.items), sc::taofa().win.pass);
    else showTaoFaFail();
}

static void addFights(Package& package) {
    package.command(taoFaFight, [](Id band) { attack(cs::taofa::play{.id = band}).send(); });
    package.command(yiJianTaoFa, [](Id last) { attack(cs::taofa::rootPlay{.gid = last}).then(showSweep).send(); });
    package.command(showTaoFaWin, [](const std::vector<Reward>& spoils, Id chapters) {
        expedition().isFight = false;
        expedition().isWin = true;
        taoFaWinView.show(spoils, chapters);
    });
    package.command(showTaoFaFail, [] {
        // With isFight off, the redraw after rewardFinish shows the bands as they now stand.
        expedition().isFight = expedition().isWin = false;
        taoFaFailView.show();
        universe::showReminder(universe::fightFailed);
    });
    package.command(rewardFinish, [] {
        if (expedition().isWin) expedition().nextBo();
        else proxy<Bindings>().noteChange();
    });
}

void init(Package& package) {
    package.view<TaoFaView>(taoFaView);
    package.view<TaoFaRankView>(taoFaRankView);
    package.view<TaoFaYiJianView>(taoFaYiJianView);
    package.view<TaoFaWinView>(taoFaWinView);
    package.view<TaoFaFailView>(taoFaFailView);

    package.command(showTaoFa, [] { newCS(cs::taofa::taofa{}).then(enter).send(); });
    package.command(showTaoFaRank, [] { newCS(cs::taofa::paihang{}).then(taoFaRankView).send(); });
    package.command(showYiJianTaoFa, offerSweep);
    addFights(package);

    package.bind(sc::taofa().fail, [](const auto&) { expedition().isWin = false; });
    package.bind(sc::taofa().win, [](const auto&) { expedition().isWin = true; });
}

}  // namespace game::taofa
