// The hall of the player's own server, and its ranking.
#include "game/yamen/yamen.h"
#include "conf/conf.h"
#include "cs/yamen.h"
#include "game/guide/guide.h"
#include "gameui/parts/event_rows.h"
#include "gameui/parts/rank_list.h"
#include "gameui/parts/steps.h"
#include "gameui/rankings.h"
#include "sc/player.h"

namespace game::yamen {

// What sets this hall apart from another one is handed to HallProxy here. The score and the right
// to challenge are functions, so they are read when asked and not frozen at construction.
// mayChallenge refuses just the player's own uid.
YamenProxy::YamenProxy()
    : HallProxy(hallKeys, {.layouts = "yamen",
                           .section = "yamen",
                           .state = sc::yamen(),
                           .hideShopKey = "YAMEN_HIDE_SHOP",
                           .oneKeySwitch = "oneKeyYamen",
                           .race = 254,
                           .scoreItem = 9,
                           .ownScore = [] { return sc::yamen().myrank.score; },
                           .mayChallenge = [](Id uid) { return uid != sc::user().user.uid; }}) {}

static std::vector<RankRow> ranks() { return officialRows(sc::yamen().rank); }

static OwnLine ownRank() {
    return {.name = lang("rank.nicheng") + sc::user().user.name,
            .place = lang("rank.paiming2") + placeOrUnranked(sc::yamen().myrank.rank),
            .value = lang("yamen.score", sc::yamen().myrank.score)};
}

namespace {

constexpr Command<> enterSound{"game.city.yamenEnter"};

struct YamenView : HallScreen {
    YamenView() : HallScreen(proxy<YamenProxy>()) {
        auto& hall = proxy<YamenProxy>();
        on("rankEvent", showRankView);
        // The flag is read and cleared in one step, so the chase opens once. If it stayed set,
        // each later main screen would open the chase as well.
        if (std::exchange(hall.isShowMes, false)) play(*this, {{1, [&hall] { hall.showMesView(chaseTab); }}});
    }
};

struct RankView : RankScreen<Dialog> {
    RankView()
        : RankScreen({.layout = "yamen.rankView",
                      .tabs = {{.list = {.rows = ranks, .row = "yamen/rankItem", .stripe = Stripe::none, .tint = true},
                                .own = ownRank,
                                .ownLive = false}}}) {}
};

}  // namespace

// addHall brings in what the halls have in common. The views and commands below belong to this
// hall alone.
void init(Package& package) {
    auto& hall = proxy<YamenProxy>();
    addHall(package, hall);
    package.view<YamenView>(yamenView);
    package.view<RankView>(rankView);
    package.command(showMainView, [] {
        // The screen waits for the server's answer, so it is built from fresh state.
        newCS(cs::yamen::yamen{}).then(yamenView).then(enterSound).then(guide::hideNewFuncGuide).send();
    });
    package.command(useZhuishaling, [&hall] {
        // Must be set before the call, since YamenView reads it in its constructor.
        hall.isShowMes = true;
        showMainView();
    });
    package.command(showRankView, [] {
        // Here the dialog opens at once with the ranking already held, and the request for a newer
        // one follows.
        rankView.show();
        newCS(cs::yamen::getrank{}).send();
    });
}

}  // namespace game::yamen
