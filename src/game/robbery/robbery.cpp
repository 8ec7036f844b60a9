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
    const auto tells = [&](Signal<>& signal, const auto&... fields) {
        (package.bind(fields, [&signal](const auto&) { signal(); }), ...);
    };
    tells(robbery.updateRwdLog, state.rwdLog);
    tells(robbery.updateShop, state.shop);
    tells(robbery.updateBag, state.bag);
    tells(robbery.updateGx, state.score);
    tells(robbery.updateExchange, state.exchange);
    tells(robbery.updateBoss, state.bossinfo);
    tells(robbery.updateRank, state.dayRankList, state.totalRankList, state.historyRankList, state.mydayRankRid,
          state.mytotalRankRid);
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
