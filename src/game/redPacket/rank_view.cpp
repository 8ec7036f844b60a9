/*
 * Shows the ranking of those who sent red packets and the popup for bowing to one of them. The
 * rows and the player's own line are built from the server's last message when the list asks for
 * them. The bow button sends the mobai command, and its reply opens MoBaiView, which picks a
 * sender at random.
 */
#include "game/redPacket/rank_view.h"
#include "conf/conf.h"
#include "conf/player.h"
#include "game/rank/rank.h"
#include "game/redPacket/redPacket.h"
#include "gameui/chance.h"
#include "gameui/names.h"
#include "gameui/rankings.h"
#include "sc/player.h"
#include "sornmvc/format.h"

namespace game::redPacket {

// The amount arrives as text and is parsed; the places and the order are the server's own.
static std::vector<RankRow> senders() {
    std::vector<RankRow> rows;
    for (const auto& one : sc::hbhuodong().rankList)
        rows.push_back({.place = one.rid, .uid = one.uid, .name = one.name, .value = parseNum(one.num)});
    return rows;
}

static OwnLine ownLine() {
    // Passed as the place until hasMyRank says that the player's own line has arrived, so a
    // default value is not shown as a rank.
    constexpr Id unranked = 9999;
    const auto& me = sc::user().user;
    const auto& own = sc::hbhuodong().myScore;
    return {.name = lang("rank.nicheng") + me.name,
            .place =
                lang("rank.paiming2") + placeOrUnranked(proxy<RedPacketProxy>().hasMyRank ? own.myScorerank : unranked),
            .value = lang("redPacket.yfhb", own.myScore),
            .server = lang("rank.guanpin") + "：" + officeOf(me.level).name};
}

static void showCard(const RankRow& row) { rank::showRoleView(row.uid, rank::Card::plain); }

RankView::RankView()
    : RankScreen({.layout = "redPacket.rankView",
                  .tabs = {{.button = "tab1",
                            .list = {.rows = senders, .row = "redPacket/rankItem", .tap = showCard},
                            .own = ownLine}}}),
      bow_(*this, "tip/btnMobai", {.done = [] { return sc::hbhuodong().mobai.state != 0; }, .worship = mobai}) {
    draws([this] { at("tip/content").text(lang("redPacket.Tip9", sc::hbhuodong().mobai.money)); });
}

// The sender is copied, so the popup does not depend on the list. An empty list would give a blank
// figure, but the command stops earlier with a tip.
static WorshipResult anySender() {
    const auto& rows = sc::hbhuodong().rankList;
    const auto one = rows.empty() ? wire::fUserInfo() : anyOf(rows);
    return {.layout = "ranking.ranking4",
            .who = figureOf(one),
            .name = one.name,
            .words = lang("redPacket.Tip8"),
            .amount = [] { return sc::hbhuodong().mobai.money; }};
}

MoBaiView::MoBaiView() : WorshipPopup(anySender()) { rank::worshipSound(); }

}  // namespace game::redPacket
