/*
 * Binds the commands and views of the rankings to the code behind them. A command typically sends
 * a request and names the part of sc:: that takes the reply; the callback then opens a view or
 * fires a signal of RankProxy. Views read that stored data in their constructors, so they are
 * shown from the callbacks and not when the request is sent.
 */
#include "game/rank/rank.h"
#include <algorithm>
#include "cs/ranking.h"
#include "cs/user.h"
#include "game/rank/card_views.h"
#include "game/rank/rank_views.h"
#include "game/unionWar/unionWar.h"
#include "gameui/early_tap.h"
#include "gameui/keys.h"
#include "sc/player.h"
#include "sornmvc/here.h"

namespace game::rank {

// Codes 1 to 3 are rankings of this server, 4 and up those across servers; 6 can be asked for but
// takes no bow.
constexpr Id firstCrossCode = 4, lastWorshipCode = 5;

/// What the server calls a ranking; 0: there is none of this name.
static Id codeOf(std::string_view name) {
    constexpr std::string_view names[] = {"shili", "guanka", "love", "cross_shili", "cross_club", "crossFight_score"};
    const auto found = std::ranges::find(names, name);
    // The code is the position plus one, so the order of the names is fixed by the server's
    // numbers: "cross_shili" at index 3 gives 4.
    return found == std::end(names) ? 0 : found - names + 1;
}

static void askAcrossServers(const std::string& name) {
    const Id code = codeOf(name);
    // Written before sending and compared in the callback. If another ranking has been asked for
    // in the meantime, the late reply no longer opens the union war's view.
    proxy<RankProxy>().rankDataType = name;
    // Any name below code 4, unknown ones included, is sent as type 0.
    newCS(cs::ranking::paihang{.type = code < firstCrossCode ? 0 : code})
        .then([] {
            if (proxy<RankProxy>().rankDataType == "crossFight_score") unionWar::showClubRankView();
        })
        .send();
}

static void bow(const std::string& name) {
    // Unknown names (0) and "crossFight_score" (6) both become 1, the bow to the leader of
    // "shili".
    const Id known = codeOf(name), code = known >= 1 && known <= lastWorshipCode ? known : 1;
    proxy<RankProxy>().type = code < firstCrossCode ? localWorship : crossWorship;
    newCS(cs::ranking::mobai{.type = code})
        .take(sc::ranking().win)
        .take(sc::msgwin())
        .then([] {
            // By now win and msgwin are filled. The signal lets the screen behind update its
            // button, then the popup opens on the same data.
            proxy<RankProxy>().mobaiAction();
            moBaiView.show(proxy<RankProxy>().type);
        })
        .send();
}

static void bowToServant(std::optional<Id> servant) {
    // Without a pick an empty value is sent, which differs from a picked 0.
    newCS(cs::ranking::heroMobai{.hid = servant ? cs::Value(*servant) : cs::Value()})
        .take(sc::ranking().win)
        .take(sc::msgwin())
        .then([] {
            proxy<RankProxy>().mobaiAction();
            moBaiServantView.show();
        })
        .send();
}

static void addCards(Package& package) {
    package.view<RankRoleView>(rankRoleView);
    package.view<OtherServantView>(otherServantView);
    package.command(showRoleView, [](Id uid, Card card) {
        const auto open = [card](const auto& person) {
            // A reply with id 0 holds no player, so no card is opened and an open one stays as it
            // is.
            if (person.id == 0) return;
            rankRoleView.show(card);
            // Needed for a card that is already open: it takes its new player from this signal. A
            // newly built card has copied fuser in its constructor.
            proxy<RankProxy>().upCard();
        };
        awaitNewTap();
        newCS(cs::user::getFuserMember{.id = uid}).take(sc::user().fuser, whileHere(open)).send(false);
    });
    package.command(showServantView, [](const wire::fHeroData& owner, Id servant) {
        // The owner is captured by value, as the reply comes after this call has returned.
        newCS(cs::user::getFuserHero{.hid = servant, .fuid = owner.uid})
            .take(sc::user().fhero, [=](const auto&) { otherServantView.show(servant, owner); })
            .send();
    });
}

void init(Package& package) {
    addCards(package);
    package.view<MainRankView>(mainRankView);
    package.view<RankView>(rankView, showLocalView);
    package.view<CrossServerRankView>(crossServerRankView, showCrossView);
    package.view<MoBaiView>(moBaiView);
    package.view<MoBaiServantView>(moBaiServantView);

    package.command(showCrossServerView, showCrossView);
    package.command(paihang, [](Id code) { newCS(cs::ranking::paihang{.type = code}).send(); });
    package.command(requestRankData, askAcrossServers);
    package.command(requestServantRankData, [](Id servant) {
        // Each pick overwrites the same list, so heroKua holds the rows of one servant or of all,
        // never both side by side.
        newCS(cs::ranking::heroPaihang{.hid = servant}).take(sc::ranking().heroKua).send();
    });
    package.command(mobai, bow);
    package.command(mobaiServant, bowToServant);
}

}  // namespace game::rank
