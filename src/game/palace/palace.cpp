/*
 * Gathers the titles with their present and past holders, and sends the palace's greetings,
 * declarations and salary claims. kingsInfo joins the table's rows with the server's state and is
 * what the screens build their lists from. The commands go the other way; the salary's answer
 * fires upKingReveice so that an open screen can show it as collected.
 */
#include "game/palace/palace.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/palace.h"
#include "cs/chenghao.h"
#include "cs/huanggong.h"
#include "game/palace/palace_views.h"
#include "gameui/keys.h"
#include "gameui/switches.h"

namespace game::palace {

/// The state has two fields for each of the first sixteen rows, and none for the others.
static Title titleOf(const row::Palace& row) {
    const auto& state = sc::huanggong();
    // The pairs hold references, so the sixteen lists are not copied here; the two that are picked
    // are copied into the Title. The order matters: row 1 takes the first pair, row 16 the last.
    const std::pair<const std::vector<wire::FuserData>&, const std::vector<wire::fUserInfo>&> fields[] = {
        {state.wang1now2, state.wang1},   {state.wang2now2, state.wang2},   {state.wang3now2, state.wang3},
        {state.wang4now2, state.wang4},   {state.wang5now2, state.wang5},   {state.wang6now2, state.wang6},
        {state.wang7now2, state.wang7},   {state.wang8now2, state.wang8},   {state.wang9now2, state.wang9},
        {state.wang10now2, state.wang10}, {state.wang11now2, state.wang11}, {state.wang12now2, state.wang12},
        {state.wang13now2, state.wang13}, {state.wang14now2, state.wang14}, {state.wang15now2, state.wang15},
        {state.wang16now2, state.wang16}};
    // Rows outside the array still give a Title, with no holders, and so appear as vacant.
    if (row.id < 1 || row.id > std::ssize(fields)) return {row.id, row.chid};
    return {row.id, row.chid, fields[row.id - 1].first, fields[row.id - 1].second};
}

std::vector<Title> PalaceProxy::kingsInfo() {
    std::vector<Title> titles;
    for (const auto& row : conf().palace.rows())
        if (!row.isNew || isSwitchedOn("showNewKing")) titles.push_back(titleOf(row));
    // A Title does not carry its rank, so the sort looks the row up by id. The lowest order comes
    // first.
    std::ranges::sort(titles, {}, [](const Title& title) { return conf().palace[title.id].order; });
    return titles;
}

// A 0 leaves its field unset in the request rather than sending 0; greet(0, 0) names neither a
// title nor a holder.
static void greet(Id title, Id holder) {
    cs::huanggong::qingAn greeting;
    if (title != 0) greeting.chenghao = title;
    if (holder != 0) greeting.fuid = holder;
    newCS(greeting).then(floatAwards).send();
}

// The title is meant by its chid, as the throne room passes it to ReNameView, not by its row.
static void declare(Id title, const std::string& words) {
    newCS(cs::huanggong::setDeclarate{.msg = words, .cid = title}).then([] { tip(lang("palace.sucmes")); }).send();
}

void init(Package& package) {
    package.view<PalaceView>(palaceView);
    package.view<KingHistoryView>(kingHistoryView, showKingHistory);
    package.view<KingDetailView>(kingDetailView);
    package.view<ReNameView>(reNameView);
    package.command(qingAn, greet);
    package.command(setKingDec, declare);
    package.command(forKingRwd, [] {
        newCS(cs::chenghao::wyrwd{}).then(tells(&PalaceProxy::upKingReveice)).then(floatAwards).send();
    });
    package.command(showKingView, [](const wire::FuserData& king) {
        // A record with id 0 stands for nobody, and opens no dialog.
        if (king.id > 0) kingDetailView.show(king);
    });
}

}  // namespace game::palace
