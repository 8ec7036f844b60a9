/*
 * Registers the views and commands of the trade feature and turns the commands into requests to
 * the server. Replies land in sc::trade(), whose bindings raise the signals of TradeProxy, and the
 * open views listen to those. The outcome of a contest travels beside them in isWon, which has to
 * be right before a result popup is built.
 */
#include "game/trade/trade.h"
#include "conf/conf.h"
#include "conf/silkroad.h"
#include "cs/silkroad.h"
#include "game/guide/guide.h"
#include "game/player/player.h"
#include "game/trade/map_view.h"
#include "game/trade/trade_views.h"
#include "game/universe/universe.h"
#include "gameui/keys.h"

namespace game::trade {

static TradeProxy& road() { return proxy<TradeProxy>(); }

// The row count serves as the last id, so checkpoint ids must run from 1 without gaps.
Id TradeProxy::guanKaMax() { return std::ssize(conf().checkPoint.rows()); }
double TradeProxy::brains() { return static_cast<double>(sc::user().ep.e2) * sc::trade().Info.beishu; }

static void enter() {
    const auto open = [] {
        road().isFirst = true;
        player::enterFeature(tradeView);
        guide::hideNewFuncGuide();
    };
    newCS(cs::silkroad::trade{}).before(open).send();
}

static void offerSweep() {
    if (!getBoNumData().empty()) return tradeYiJianView.show();
    tip(lang("activity.buytips"));
    universe::showReminder(universe::moneyNotEnough);
}

static void showSweep() {
    // A sweep's request takes no fight that could set this, and the popup reads it while being
    // built. The popup opens before the signal so that moveOn() finds it shown and does not hold
    // the map.
    road().isWon = true;
    tradeYJResultView.show();
    road().hideFightView();
}

void init(Package& package) {
    package.view<TradeView>(tradeView);
    package.view<TradeFightView>(tradeFightView);
    package.view<TradeResultView>(tradeResultView);
    package.view<TradeYiJianView>(tradeYiJianView);
    package.view<TradeYJResultView>(tradeYJResultView);
    package.view<TradeRankView>(tradeRankView);

    package.command(showTradeView, enter);
    package.command(enterFromCity, enter);
    package.command(showTradeFight, [](Id at) {
        newCS(cs::silkroad::play{.gid = at})
            .take(sc::trade().win)
            .take(sc::trade().fight)
            .before([] { road().isWon = true; })  // unless this reply tells of a lost one
            .then([] { tradeFightView.show(); })
            .send();
    });
    package.command(hideTradeFight, tells(&TradeProxy::hideFightView));
    package.command(showTradeRank, [] { newCS(cs::silkroad::paihang{}).then(tradeRankView).send(); });
    package.command(showTradeYiJianView, offerSweep);
    package.command(yiJianTrade, [](Id last) {
        newCS(cs::silkroad::rootPlay{.gid = last}).take(sc::trade().win).then(showSweep).send();
    });

    package.bind(sc::trade().win, tells(&TradeProxy::updateWinInfo));
    package.bind(sc::trade().fight, [](const auto& fight) {
        // Set before the signal, so that listeners already find the new outcome.
        road().isWon = fight.win != 0;
        road().updateFight();
    });
}

}  // namespace game::trade
