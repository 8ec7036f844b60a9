// The rankings of the boss festivals and the money tree, and what they and those of the New Year pay.
#include "game/activity/sections.h"
#include "game/rank/rank.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/event_rows.h"
#include "gameui/rankings.h"
#include "sc/events.h"
#include "sc/new_year.h"

namespace game::activity {

static constexpr View<Id, Id> actNewRankView{"game.activity.ActNewRankView"};
static constexpr View<Id> actNewRewardView{"game.activity.ActNewRewardView"};

namespace {
// References into the server's state, nothing copied. Callers fetch a new one for each use instead
// of keeping it across replies.
struct Standings {
    const wire::rwdType& rwd;
    const std::vector<wire::fUserInfo>& players;
    const std::vector<wire::Scblist>& unions;
    const wire::XgMyScore& own;
    const wire::XgMyclubRid& ownUnion;
};
}  // namespace

// Gives the money tree and the boss festivals one shape, so the screens below need not tell them
// apart. The New Year is not covered; its callers branch off before they come here.
static Standings standingsOf(Id event) {
    const auto& tree = sc::zchuodong();
    if (event == moneyTree) return {tree.zhaocai.cfg.rank, tree.scoreRank, tree.clublist, tree.myScore, tree.myclubRid};
    const Festival state = festival(event);
    // Festival's members are references themselves, so these still refer to the section after the
    // local has gone.
    return {state.rwd, state.scoreRank, state.clublist, state.myScore, state.myclubRid};
}

// The functions in the spec capture the event's id and not its standings, so each call reads the
// state of that moment.
static RankScreenSpec ranksOf(Id tab, Id event) {
    const auto unions = [event] {
        const Standings now = standingsOf(event);
        // As long as no player is ranked, the unions' list stays empty too.
        return now.players.empty() ? std::vector<RankRow>() : rankRows(now.unions);
    };
    // Only rows of players can be tapped. Tab 2 opens the unions; any other number opens the
    // players.
    return {.layout = "activity.actNewRankView",
            .tabs = {{.button = "gBack/gSingle",
                      .list = {.rows = [event] { return rankRows(standingsOf(event).players); },
                               .row = "activity/rank",
                               .tint = true,
                               .tap = [](const RankRow& row) { rank::showRoleView(row.uid, rank::Card::plain); }},
                      .own = [event] { return ownLine(standingsOf(event).own); },
                      .heads = {lang("activity.usertitle")}},
                     {.button = "gBack/gUnion",
                      .list = {.rows = unions, .row = "activity/rank", .tint = true},
                      .own = [event] { return ownLine(standingsOf(event).ownUnion); },
                      .heads = {lang("activity.uniontitle")}}},
            .first = tab == 2 ? 2 : 1};
}

namespace {
struct ActNewRankView : RankScreen<Dialog> {
    ActNewRankView(Id tab, Id event) : RankScreen(ranksOf(tab, event)) {}
};

/// Its tabs are for players and for unions; those of the New Year for the day and for all days.
class ActNewRewardView : public Screen {
public:
    explicit ActNewRewardView(Id event);

private:
    void choose(int tab);
    void showOwnPlace() const;
    std::vector<RankTier> tiers() const;
    Id ownPlace() const;
    void showCountdown();

    const Id event_;
    // Decides which half of the rewards, places and countdowns is read. choose() sets it before it
    // calls anything that depends on it.
    bool isFirstTab_ = true;
    TierList tiers_{*this, "page/listView"};
    TabFM tabs_;
};
}  // namespace

// The layout's own captions suit players and unions, so only the New Year replaces them. The
// handler is registered before tab 1 is selected, so that choose() can fill the page for it.
ActNewRewardView::ActNewRewardView(Id event) : Screen("activity.rewardView"), event_(event) {
    const Node first = at("gContentObjs/gSingle"), second = at("gContentObjs/gUnion");
    if (event == newYear) {
        first.text(lang("activity.rankdtl"));
        second.text(lang("activity.ranktl"));
    }
    tabs_.addBtn(first);
    tabs_.addBtn(second);
    tabs_.onCut([this](int tab) { choose(tab); });
    tabs_.cut(1);
    // The ranking opens at the tab that is chosen here, whose number means the same in both
    // screens.
    on("rankEvent", [this] { forNewRanMes(tabs_.getId(), event_); });
    draws([this] { showOwnPlace(); });
}

// Called on a change of tab and from draws(), so the place follows both the choice and new data.
void ActNewRewardView::showOwnPlace() const {
    at("myRank").text(lang("activity.ranktips", placeOrUnranked(ownPlace())));
}

void ActNewRewardView::choose(int tab) {
    isFirstTab_ = tab == 1;
    // The list gets a function, not finished tiers; it reads the flag and the server's table when
    // it is called.
    tiers_.show({.tiers = [this] { return tiers(); }});
    showOwnPlace();
    // The New Year's button repeats the caption of the chosen tab. Other events take a text by
    // number, such as "activity.toptitle2" for unions.
    if (event_ == newYear) at("rankBt").text(lang(isFirstTab_ ? "activity.rankdtl" : "activity.ranktl"));
    else at("rankBt").text(lang("activity.toptitle" + toText(tab)));
    showCountdown();
}

std::vector<RankTier> ActNewRewardView::tiers() const {
    const auto& days = sc::newyear().cfg.rwd;
    if (event_ == newYear) return rankTiers(isFirstTab_ ? days.everyday : days.total);
    const auto& rwd = standingsOf(event_).rwd;
    // The two tables are converted in separate branches, the first for players and the second for
    // unions.
    return isFirstTab_ ? rankTiers(rwd.my) : rankTiers(rwd.club);
}

Id ActNewRewardView::ownPlace() const {
    if (event_ == newYear) return (isFirstTab_ ? sc::newyear().mydayRankRid : sc::newyear().mytotalRankRid).myScorerank;
    // A player's place is in myScorerank, but a union's is in rid.
    return isFirstTab_ ? standingsOf(event_).own.myScorerank : standingsOf(event_).ownUnion.rid;
}

void ActNewRewardView::showCountdown() {
    const bool isDaily = event_ == newYear && isFirstTab_;
    // Captures values and not the screen. The day's end is given only while the event itself has
    // an end; if that is 0, the result is 0 for the daily tab too.
    const auto end = [isDaily, event = event_] {
        const auto last = endOf(event);
        return isDaily && last ? sc::newyear().cfg.day_cd.next : last;
    };
    // Set up again on each change of tab, because the end and its caption were fixed for the tab
    // chosen before.
    countDown(at("cdTxt"), {.end = end, .key = isDaily ? "activity.dayend" : "activity.endtime"});
}

static cs::Request askRanking(Id event, Id tab) {
    // Only the New Year is asked for one tab at a time. For the others the tab stays out of the
    // request and merely decides what is shown first.
    return newCS(actionOf(event, "paihang"), event == newYear ? cs::Fields{{"type", tab}} : cs::Fields());
}

// Both commands ask for the ranking first and open their screen on the reply, so that it has
// standings to show. The reward screen asks for tab 1 because that is the one its constructor
// selects.
void addFestivalRanks(Package& package) {
    package.view<ActNewRankView>(actNewRankView);
    package.view<ActNewRewardView>(actNewRewardView);
    package.command(openRewardView,
                    [](Id event) { askRanking(event, 1).then([event] { actNewRewardView.show(event); }).send(); });
    package.command(forNewRanMes, [](Id tab, Id event) {
        // Copies tab and event, since it runs after the command has returned.
        const auto open = [=] {
            if (event != newYear) actNewRankView.show(tab, event);
            else nyRankView.show(tab, event);
        };
        askRanking(event, tab).then(open).send();
    });
}

}  // namespace game::activity
