/*
 * Shows an event in which spending earns step rewards and a place in a ranking. The state lies in
 * sc::ybflhuodong(), and the small functions at the top turn it into rows whenever a list asks.
 * Opening the event sends a request first, and the main screen comes up with the answer. A claim
 * runs the other way round: once it is answered, the proxy's updateRwd signal makes the open
 * screen refill its steps and scroll to the next one. The ranking is a second screen, opened by
 * the answer to getRankList.
 */
#include "game/yuanBaoXH/yuanBaoXH.h"
#include <algorithm>
#include "cs/huodong.h"
#include "game/activity/activity.h"
#include "game/rank/rank.h"
#include "game/time/time.h"
#include "gameui/keys.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/event_rows.h"
#include "sc/event_hubs.h"
#include "sornmvc/format.h"

namespace game::yuanBaoXH {

// Finds the event's dates in the activity list. The requests carry the number in their own type
// names, so a change here does not redirect them.
static constexpr Id event = 331;

// Place 0 stands for unranked and becomes a text, where 12 becomes "12".
static std::string ownPlace() {
    const Id place = sc::ybflhuodong().myRankRid.myScorerank;
    return place == 0 ? lang("act.baiFu.uninRank") : toText(place);
}

// The list, the red dot and the scrolling all start from these rows, so they agree on which step
// is ready.
static std::vector<ClaimRow> spendingSteps() {
    const auto& state = sc::ybflhuodong();
    return claimRows(state.cfg.rwd, state.base.rwd, state.base.cons, "act.baiFu.itemspendTitle");
}

/// Those before it are claimed first.
static void markFinished(const Node& box, const ClaimRow& step) {
    // Just this state is changed: the button goes and the lock's text says finished. Rows in the
    // other states stay as the list filled them.
    if (step.state != Claim::later) return;
    box.at("Button").visible(false);
    box.at("lockedImg").text(lang("act.baiFu.finished")).colour("pine").visible(true);
}

// Sorts a copy, so the received state keeps its order. The highest id comes first: 3, 5, 4 turn
// into 5, 4, 3.
static std::vector<RankDay> pastDays() {
    auto list = sc::ybflhuodong().historyRankList;
    std::ranges::stable_sort(list, std::greater(), &wire::NewYearHisList::id);
    return rankDays(list);
}

static RankScreenSpec rankings() {
    const auto showCard = [](const RankRow& row) { rank::showRoleView(row.uid, rank::Card::plain); };
    const auto rows = [] { return rankRows(sc::ybflhuodong().rankList); };
    // The place is overwritten so that an unranked player reads the same words here as on the main
    // screen.
    const auto own = [] {
        OwnLine line = ownLine(sc::ybflhuodong().myRankRid);
        line.place = ownPlace();
        return line;
    };
    // The first tab needs no request, since the answer that opens the screen has brought its list.
    // The second asks for the past days itself.
    return {.layout = "activity.yuanBaoXH.TotalRankView",
            .tabs = {{.button = "btn1", .list = {.rows = rows, .tap = showCard}, .own = own},
                     {.button = "btn2", .list = {.days = pastDays, .tap = showCard}, .request = [] {
                          getRankList(history);
                      }}}};
}

namespace {
class YuanBaoXHView : public Screen {
public:
    YuanBaoXHView();

private:
    void draw() const;
    void scrollToNext() const;
    void showCountdown() const;

    TabFM tabs_;
    // The id of the tapped row is not used, because the claim request names no step.
    ClaimList steps_{
        *this,
        "box1/listView",
        {.rows = spendingSteps, .lockedMark = true, .claim = [](Id) { getActRwd(); }, .more = markFinished}};
    TierList tiers_{*this,
                    "box2/listView",
                    {.tiers = [] { return rankTiers(sc::ybflhuodong().cfg.day_rwd); },
                     .title = TierTitle::plain,
                     .grid = {.perLine = 5, .glows = true}}};
};

struct TotalRankView : RankScreen<Screen> {
    TotalRankView() : RankScreen(rankings()) { at("least").text(toText(sc::ybflhuodong().cfg.num)); }
};
}  // namespace

YuanBaoXHView::YuanBaoXHView() : Screen("activity.yuanBaoXH.yuanBaoXHView") {
    tabs_.addBtn(at("btn1"), at("box1"));
    tabs_.addBtn(at("btn2"), at("box2"));
    tabs_.cut(1);
    showCountdown();
    on("goldBuy", [] { getRankList(today); });
    draws([this] { draw(); });
    listen(proxy<YuanBaoXHProxy>().updateRwd, [this] { scrollToNext(); });
    whenEntering([this] { scrollToNext(); });
}

void YuanBaoXHView::draw() const {
    // An entry with id 0 means that the event is not in the list, and then the dates are hidden.
    const auto& entry = activity::entryOf(event);
    at("dates")
        .visible(entry.id != 0)
        .text(lang("activity.time") + dateRange(entry.sTime, entry.eTime, DateForm::days) + "\n" +
              lang("act.baiFu.txt1"));
    at("box1/spent").text(toText(sc::ybflhuodong().base.cons));
    at("box2/myRank").text(ownPlace());
    at("btn1/imgRed").visible(std::ranges::count(spendingSteps(), Claim::ready, &ClaimRow::state) > 0);
}

void YuanBaoXHView::scrollToNext() const {
    // The rows have to be current before the list is told to go to one of them.
    steps_.refill();
    const auto steps = spendingSteps();
    // The first ready step wins, otherwise the first locked one. With steps 0 and 1 done and 2 and
    // 3 locked the list goes to row 2. If there is neither, it stays where it is.
    auto focus = std::ranges::find(steps, Claim::ready, &ClaimRow::state);
    if (focus == steps.end()) focus = std::ranges::find(steps, Claim::locked, &ClaimRow::state);
    if (focus != steps.end())
        at("box1/listView").as<engine::List>().toRow(static_cast<int>(focus - steps.begin()), 0.3);
}

// The countdown runs to cd.next, which need not be the end of the event. So the look function
// ignores the number it is given, checks the event's own eTime and writes that it is over.
void YuanBaoXHView::showCountdown() const {
    const Node label = at("box2/cdTxt");
    const auto sayIfOver = [label](std::int64_t) {
        if (!activity::ActivityProxy::isInTime(activity::entryOf(event).eTime)) label.text(lang("act.baiFu.actOver"));
    };
    countDown(label, {.end = [] { return sc::ybflhuodong().cfg.cd.next; }, .over = "", .look = sayIfOver});
}

void init(Package& package) {
    package.view<YuanBaoXHView>(yuanBaoXHView, showYuanBaoXHView);
    package.view<TotalRankView>(totalRankView, showTotalRankView);
    package.command(getActInfo, [] { newCS(cs::huodong::hd331Info{}).then(showYuanBaoXHView).send(); });
    package.command(getActRwd, [] {
        // The awards float up first, then the signal tells the open screen to refill.
        newCS(cs::huodong::hd331Rwd{}).then(floatAwards).then(tells(&YuanBaoXHProxy::updateRwd)).send();
    });
    package.command(getRankList,
                    [](Id which) { newCS(cs::huodong::hd331Paihang{.type = which}).then(showTotalRankView).send(); });
    package.bind(sc::ybflhuodong().cfg, [](const auto& cfg) { proxy<time::TimeProxy>().checkTime(cfg.cd); });
    // Leads through the request, so the screen never opens before its state has been asked for.
    activity::onOpen(activity::types::spending, getActInfo);
}

}  // namespace game::yuanBaoXH
