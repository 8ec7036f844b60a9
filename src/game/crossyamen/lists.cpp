// The event's rankings, its rewards and its chat.
#include "game/chat/chat.h"
#include "game/crossEvent/crossEvent.h"
#include "game/crossyamen/crossyamen_views.h"
#include "game/player/player.h"
#include "gameui/parts/event_rows.h"
#include "gameui/portraits.h"
#include "gameui/rankings.h"
#include "sc/player.h"
#include "sc/races.h"

namespace game::crossyamen {

// Builds the event's list screens and its chat on shared views, each filled through a spec of
// rows, texts and commands. The rankings read what the server last sent, while a player's own
// place and the chat come from the event's proxy, whose own ranks may still be missing. addLists
// ties each view to the command that opens it, and the hall's buttons call those commands.
static CrossYamenProxy& event() { return proxy<CrossYamenProxy>(); }

// The first three rows go on the cards, the rest into the list, so the position in rankRows
// decides and not a stored rank. i counts from 0: rows 0, 1 and 2 get the worded server and a
// labelled score, row 3 only an area number and a bare score. The 3 has to agree with .cards in
// CrossListRankView.
static std::vector<RankRow> players() {
    auto rows = rankRows(sc::kuayamen().scoreRank);
    for (std::size_t i = 0; RankRow & row : rows) {
        const bool isOnCard = i++ < 3;  // which has no column heads to say what its numbers are
        row.server = isOnCard ? player::serverOf(row.uid) : toText(player::PlayerProxy::getArea(row.uid));
        if (isOnCard) row.value = lang("crossyamen.fenshuzhangfu") + row.value;
    }
    return rows;
}

// Gives nothing until the proxy has his score rank.
static std::optional<OwnLine> ownScore() {
    const auto& own = event().myScoreRank;
    if (!own) return std::nullopt;
    return OwnLine{lang("hunt.rank.nc") + own->myName, lang("rank.paiming2") + placeOrUnranked(own->myScorerank),
                   lang("crossyamen.fenshuzhangfu") + toText(own->myScore),
                   lang("union.war.quFuTitle") + "：" + player::serverOf(sc::user().user.uid)};
}

// Any tab but serverTab is answered with the player's own rank. A rank that has not arrived gives
// the text for unknown, not a place.
static std::string rankLine(int tab) {
    const auto& own = tab == crossEvent::serverTab ? event().myServerRank : event().myScoreRank;
    return own ? lang("rank.paiming2") + placeOrUnranked(own->myScorerank) : lang("crossyamen.unknown");
}

static Claim serverReward() {
    const auto state = event().lingquState;
    return state == 0 ? Claim::locked : state == 1 ? Claim::claimed : Claim::over;
}

namespace {

// The rows and his own place come from sc::cbhuodong(), but the number admitted from
// sc::kuayamen(), so two parts of the state have to be there for a full picture.
struct CrossPreListRankView : crossEvent::PreRankView {
    CrossPreListRankView()
        : PreRankView({.layout = "crossyamen.preListRank",
                       .rows = sc::cbhuodong().yamenlist,
                       .own = sc::cbhuodong().myyamenRid,
                       .column = lang("activity.rank254"),
                       .ownScore = lang("activity.rank254") + ":",
                       .admitted = sc::kuayamen().hdinfo.num,
                       .request = getYxRank}) {}
};

struct CrossListRankView : RankScreen<Screen> {
    CrossListRankView()
        : RankScreen({.layout = "crossyamen.listRank",
                      .tabs = {{.list = {.rows = players,
                                         .row = "crossyamen/itemListRank",
                                         .stripe = Stripe::even,
                                         .number = true,
                                         .tap = crossEvent::showCard},
                                .own = ownScore,
                                .request = getScoreRank,
                                .cards = 3}}}) {
        // The base has built the layout by now, so the node for the portrait can be found.
        addHeadImg(find("myInfo/head"), figureOf(sc::user().user));
    }
};

// The tiers and the end are read once, while the view is built. rankLine is handed over uncalled
// and takes the tab as its argument.
struct CrossListRewardView : crossEvent::RewardView {
    CrossListRewardView()
        : RewardView({.layout = "crossyamen.listReward",
                      .serverTiers = sc::kuayamen().hdinfo.rwd.sever,
                      .playerTiers = sc::kuayamen().hdinfo.rwd.my,
                      .state = serverReward(),
                      .end = sc::kuayamen().hdinfo.eTime.cd.next,
                      .claim = getAreaReward,
                      .claimed = event().updateListReward,
                      .rank = rankLine}) {}
};

// The channel is a pointer into the proxy, so the messages outlive the view, and the proxy must
// outlive it too.
struct CrossYamenChatView : crossEvent::EventChatView {
    CrossYamenChatView()
        : EventChatView("crossyamen.chatView",
                        {.channel = &event().chatMes, .send = sendMes, .older = getHistory, .always = true},
                        chat::adok) {}
};

}  // namespace

void addLists(Package& package) {
    package.view<CrossPreListRankView>(crossPreListRankView, showPreListReward);
    package.view<CrossListRankView>(crossListRankView, showListRank);
    package.view<CrossListRewardView>(crossListRewardView, showListReward);
    package.view<CrossYamenChatView>(crossYamenChatView, showChatView);
}

}  // namespace game::crossyamen
