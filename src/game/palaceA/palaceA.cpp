/*
 * Joins the holdings, holder cards and popularity ranking in sc::huanggong().infov2 into King
 * records, and registers the screens that show them. The past holders are put together anew on
 * each call, and the present holders are filtered out of that same list, so both follow one rule
 * on which holdings count. The map is shown by way of a request for the palace data, as its view
 * is what follows the answer.
 */
#include "game/palaceA/palaceA.h"
#include <algorithm>
#include "cs/huanggong.h"
#include "game/palaceA/palaceA_views.h"
#include "sc/player.h"
#include "sornmvc/latest.h"

namespace game::palaceA {

/// The ranking ends somewhere, but what he has himself is always known.
static Id popularityOf(Id uid) {
    const auto& palace = sc::huanggong().infov2;
    if (const auto* ranked = findBy(palace.rank_list, &wire::fUserInfo::uid, uid)) return ranked->num;
    return uid == sc::user().user.uid ? palace.my_popular.num : 0;
}

Kings getHistoryList(Id title) {
    const auto& palace = sc::huanggong().infov2;
    Kings kings;
    const auto reign = [](const auto& holding) { return std::tuple(holding.wid, holding.uid, holding.get_time); };
    for (const auto& holding : latest(palace.list, reign)) {
        // A holding of another title and a holder without a card both give nullptr here, so one
        // check skips both.
        const auto* card = holding.wid == title ? findById(palace.user, holding.uid) : nullptr;
        if (!card) continue;
        King& king = kings.emplace_back(King{*card, popularityOf(holding.uid), holding.get_time, holding.state == 1});
        king.chenghao = title;
        king.xuanyan = holding.xuanyan;
    }
    // Newest first; at equal times the greater id wins: (50, 7), (80, 3), (50, 9) become (80, 3),
    // (50, 9), (50, 7).
    std::ranges::sort(kings, std::greater(), [](const King& king) { return std::pair(king.since, king.id); });
    return kings;
}

Kings getKingListWithWid(Id title) {
    Kings kings = getHistoryList(title);
    std::erase_if(kings, [](const King& king) { return !king.isCurrent; });
    std::ranges::reverse(kings);
    return kings;
}

void init(Package& package) {
    package.view<PalaceLocationView>(palaceLocationView);
    package.view<PalaceView>(palaceView, showPalaceView);
    package.view<PopularRankView>(popularRankView, showPopularRankView);
    package.view<HistoryKingView>(historyKingView, showHistoryKingView);
    package.command(showPalaceLocationView, [] { newCS(cs::huanggong::getInfo{}).then(palaceLocationView).send(); });
}

}  // namespace game::palaceA
