#include "game/robbery/robbery.h"
#include "cs/huodong.h"
#include "game/activity/activity.h"
#include "game/robbery/views.h"

namespace game::robbery {

static void pursue(Id type, Id club) {
    auto& robbery = proxy<RobberyProxy>();
    robbery.isDecided = false;
    const auto release = [&robbery] {
        if (!robbery.isDecided) robbery.resetFight();
    };
    newCS(cs::huodong::hd422play{.id = club, .type = type}).end(release).send();
}

static void addBindings(Package& package) {
    auto& robbery = proxy<RobberyProxy>();
    const auto& state = sc::treasure();
    package.bind(state.rwdLog, tells(&RobberyProxy::updateRwdLog));
    package.bind(state.shop, tells(&RobberyProxy::updateShop));
    package.bind(state.bag, tells(&RobberyProxy::updateBag));
    package.bind(state.score, tells(&RobberyProxy::updateGx));
    package.bind(state.exchange, tells(&RobberyProxy::updateExchange));
    package.bind(state.bossinfo, tells(&RobberyProxy::updateBoss));
    package.bind(state.dayRankList, tells(&RobberyProxy::updateRank));
    package.bind(state.totalRankList, tells(&RobberyProxy::updateRank));
    package.bind(state.historyRankList, tells(&RobberyProxy::updateRank));
    package.bind(state.mydayRankRid, tells(&RobberyProxy::updateRank));
    package.bind(state.mytotalRankRid, tells(&RobberyProxy::updateRank));
    package.bind(state.fight, [&robbery](const auto&) {
        robbery.isDecided = true;
        robbery.updateFightResult();
    });
}

void init(Package& package) {
    namespace asks = cs::huodong;
    addChaseViews(package);
    addPrizeViews(package);
    addBindings(package);
    activity::onInfo(eventType, eventId, [](Id) { showRobberyView(); });
    package.command(showRobberyView, [] {
        robberyView.show();
        robberyIntroView.show();
    });
    package.command(csEnter, [] { newCS(asks::hd422Info{}).send(); });
    package.command(csPlay, pursue);
    package.command(csBuy, [](Id row, std::int64_t count) {
        newCS(asks::hd422buy{.num = count, .id = row}).then(floatAwards).send();
    });
    package.command(csExchange, [](Id row) { newCS(asks::hd422exchange{.id = row}).then(floatAwards).send(); });
    package.command(csRank, [](Id type) { newCS(asks::hd422paihang{.type = type}).send(); });
}

}  // namespace game::robbery
