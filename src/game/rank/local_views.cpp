/*
 * Holds the screen that offers the two groups of rankings, the three rankings of this server, and
 * the popups that follow a bow. The rankings share one table: boardOf() gives for a code the
 * names, the list, the player's own place and the bow flag, and rows, own line, banner and bow
 * button all go through it. The code is also the number of the tab. The popups read what the reply
 * to the bow has left in sc::ranking().win and sc::msgwin().
 */
#include <map>
#include "conf/conf.h"
#include "conf/hero.h"
#include "conf/player.h"
#include "engine/action.h"
#include "game/fight/fight.h"
#include "game/player/player.h"
#include "game/rank/rank_views.h"
#include "gameui/names.h"
#include "gameui/pictures.h"
#include "gameui/switches.h"
#include "sc/family.h"
#include "sornmvc/format.h"

namespace game::rank {

// ---- the choice

MainRankView::MainRankView() : Screen("ranking.mainRank") {
    // The switch is asked when the action runs, after the board has come forward, so a closed
    // ranking still turns and then gives the tip.
    const auto enterCross = [] {
        if (isSwitchedOn("isKuaRankOpen")) showCrossView();
        else tip(lang("rank.closed_kua_rank"));
    };
    on("localEvent", [this] { choose(local_, cross_, showLocalView); });
    // enterCross is local to the constructor, so the handler keeps a copy of it.
    on("crossEvent", [=, this] { choose(cross_, local_, enterCross); });
}

/// The board behind comes to the front first. They keep their distance.
void MainRankView::choose(const Node& button, const Node& other, const std::function<void()>& action) {
    using namespace engine;
    constexpr double turning = 0.15, pause = 0.3;
    // Remembers the pressed board as the front one and compares it with the one before. If it was
    // in front already there is nothing to move, and the action runs at once.
    if (std::exchange(front_, button) == button) return action();
    const LaidOut front = local_.laidOut(), back = cross_.laidOut();
    // The board that goes back keeps to its own side. With the front place at x 300 and the back
    // one at x 500, pressing local_ sends cross_ to 500, and pressing cross_ sends local_ to 2 *
    // 300 - 500 = 100, the mirror image.
    const Point aside{button == local_ ? back.place.x : 2 * front.place.x - back.place.x, back.place.y};
    const Action forward = together({ease(Curve::sineInOut, moveTo(turning, front.place)), scaleTo(turning, 1)});
    // Moving and growing share 0.15, then comes a pause of 0.3, so the action follows after 0.45.
    // Running actions are stopped first, or two moves would pull at the same board. 120 over 119
    // keeps the pressed one on top.
    button.order(120).stopActions().run(inTurn({forward, wait(pause), call(action)}));
    other.order(119).stopActions().run(together({moveTo(turning, aside), scaleTo(turning, back.scale.x)}));
}

// ---- this server

namespace {
// The last three are pointers to members: they say which field to read, and the caller supplies
// the object. The name is used for the text key and for the bow request too.
struct Board {
    const char *name, *button;
    std::vector<wire::fUserInfo> wire::SC_Ranking::*rows;
    Id wire::SelfRids::*place;
    Id wire::MoBaiMsg::*bowed;
};
}  // namespace

constexpr Id power = 1, stages = 2, intimacy = 3;  // the tabs, and what the server calls them

static const Board& boardOf(Id code) {
    using wire::MoBaiMsg, wire::SC_Ranking, wire::SelfRids;
    static constexpr Board boards[] = {
        {"shili", "btnShili", &SC_Ranking::shili, &SelfRids::shili, &MoBaiMsg::shili},
        {"guanka", "btnGuanqia", &SC_Ranking::guanka, &SelfRids::guanka, &MoBaiMsg::guanka},
        {"love", "btnQinmi", &SC_Ranking::love, &SelfRids::love, &MoBaiMsg::love}};
    // Code 0 falls back on the first board, as 1 does; 3 gives index 2. There is no upper bound
    // here, so callers must not pass more than 3.
    return boards[std::max(code, power) - 1];
}

static std::string captionOf(Id code) { return lang("rank." + std::string(boardOf(code).name)); }

/// By their places, up to the first that is missing.
static std::vector<RankRow> rowsOf(Id code) {
    std::map<Id, const wire::fUserInfo*> byPlace;
    // If two rows have the same place, the later one replaces the earlier. The pointers lead into
    // sc::ranking() and are used only within this function.
    for (const auto& one : sc::ranking().*boardOf(code).rows) byPlace[one.rid] = &one;
    std::vector<RankRow> rows;
    // Places 1, 2 and 4 give two rows; without a place 1 the list is empty.
    for (Id place = 1; byPlace.contains(place); ++place) {
        const auto& one = *byPlace[place];
        rows.push_back({.place = place,
                        .uid = one.uid,
                        .title = code == power ? one.chenghao : 0,
                        .name = one.name,
                        .value = code == stages ? fight::getPveString(one.num) : parseNum(one.num),
                        .extra = code == power ? officeOf(one.level).name : ""});
    }
    return rows;
}

// Taken from the player's own data, not from the ranking, so there is a value even when he is not
// among the rows.
static std::string ownValueOf(Id code) {
    if (code == power) return parseNum(proxy<player::PlayerProxy>().totalEp());
    return code == stages ? fight::getPveString(sc::user().user.smap) : parseNum(sc::wife().base.allLove);
}

// Unlike the rankings across servers, this gives a line in every case; the place comes from
// selfRid instead of a search through the list.
static OwnLine ownLineOf(Id code) {
    const auto& me = sc::user().user;
    return {.name = lang("rank.nicheng") + me.name,
            .place = lang("rank.paiming2") + toText(sc::ranking().selfRid.*boardOf(code).place),
            .value = captionOf(code) + "： " + ownValueOf(code),
            .server = lang("rank.guanpin") + "：" + officeOf(me.level).name};
}

RankScreenSpec RankView::describe(RankView* view) {
    RankScreenSpec spec{.layout = "ranking.ranking_0"};
    // The order matters: the tabs are numbered as they are added, and ranks_.current() is later
    // used as the code.
    for (const Id code : {power, stages, intimacy})
        spec.tabs.push_back({.button = boardOf(code).button,
                             .list = {.rows = [code] { return rowsOf(code); },
                                      .row = code == power ? "ranking/ranking1" : "ranking/ranking2",
                                      .tap = [](const RankRow& row) { showRoleView(row.uid, Card::plain); }},
                             .own = [code] { return ownLineOf(code); },
                             .request = [code] { paihang(code); },
                             .heads = {lang("rank.wjnc"), code == power ? lang("rank.guanpin2") : "", captionOf(code)},
                             .drawn = [view] { view->drawn(); }});
    return spec;
}

// Both functions of the bow button look up the current tab when they are called, so one button
// serves all three rankings.
RankView::RankView()
    : RankScreen(describe(this)),
      bow_(*this, "tip/btnMobai",
           {.done = [this] { return sc::ranking().mobai.*boardOf(ranks_.current()).bowed != 0; },
            .worship = [this] { mobai(boardOf(ranks_.current()).name); }}) {}

void RankView::drawn() const {
    for (const Id code : {power, stages, intimacy})
        for (const char* half : {"", "_1"})
            at("banner/titleBg" + toText(code) + half).visible(code == ranks_.current());
    // Cleared before the search, so that a ranking without a first place does not keep the leader
    // of the tab before.
    const Node leader = at("banner/leader").clear();
    if (const auto* first = findBy(sc::ranking().*boardOf(ranks_.current()).rows, &wire::fUserInfo::rid, 1))
        getRoleImg(leader, figureOf(*first));
    // Another tab has another bow flag, so the button is brought up to date with every drawing.
    bow_.refill();
}

// ---- the bow

/// Of what the bow has brought.
static std::int64_t firstReward() { return sc::msgwin().items.empty() ? 0 : sc::msgwin().items.front().count; }

// Copies the leader out of the reply, but passes firstReward as a function, which reads the reward
// only when it is called. Any kind but localWorship gets the merit icon.
static WorshipResult ofPlayer(Id kind) {
    constexpr Id gold = 1, merit = 5;
    const auto& leader = sc::ranking().win.mobai;
    return {.layout = "ranking.ranking4",
            .who = figureOf(leader),
            .name = leader.name,
            .words = leader.xuanyan,
            .icon = getResIconUrl(kind == localWorship ? gold : merit),
            .amount = firstReward};
}

static WorshipResult ofServant() {
    const auto& leader = sc::ranking().win.heromobai;
    return {.layout = "ranking.ranking11",
            .servant = leader.id,
            .dress = leader.skin,
            .name = leader.name,
            .office = conf().hero[leader.id].name,
            .amount = firstReward};
}

// ofPlayer() reads the reply during construction, so this view must not be shown before the bow
// has been answered.
MoBaiView::MoBaiView(Id kind) : WorshipPopup(ofPlayer(kind)) { worshipSound(); }

MoBaiServantView::MoBaiServantView() : WorshipPopup(ofServant()) { worshipSound(); }

}  // namespace game::rank
