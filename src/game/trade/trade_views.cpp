/*
 * Shows a contest, the choice of a sweep, their results and the ranking, all read from
 * sc::trade(). The encounter counts both purses down and then opens the result by itself; closing
 * that result sends hideTradeFight, whose signal closes the encounter and sets the camel walking.
 * A fight or win that arrives while its view is open refills the view in place, so running
 * animations are stopped first.
 */
#include "game/trade/trade_views.h"
#include <algorithm>
#include "conf/conf.h"
#include "conf/player.h"
#include "conf/silkroad.h"
#include "engine/action.h"
#include "game/universe/universe.h"
#include "gameui/effects.h"
#include "gameui/names.h"
#include "gameui/parts/steps.h"
#include "gameui/placing.h"
#include "gameui/portraits.h"
#include "gameui/rankings.h"
#include "sc/player.h"
#include "sornmvc/format.h"

namespace game::trade {

static TradeProxy& road() { return proxy<TradeProxy>(); }

struct Sides {
    wire::FightMember rival, own;
};
// The rival comes first in the list and the player second. With fewer than two members there is
// nothing to show, and callers must check for that. The copies let a running count go on unharmed
// when a new reply replaces the list.
static std::optional<Sides> sides() {
    const auto& members = sc::trade().fight.members;
    return members.size() < 2 ? std::nullopt : std::optional(Sides{members[0], members[1]});
}

// ---- the encounter

static void roll(const Node& label, const wire::FightMember& side, const std::function<void()>& done) {
    // Takes an equal share off at each step: a loss of 8000 goes down by 100 at a time. Where the
    // division drops a remainder the last number is slightly off, and done puts the exact one in
    // its place.
    constexpr int steps = 80;
    label.onStep([=, silver = side.coin, loss = side.die / steps, left = steps]() mutable {
        label.text(toText(silver -= loss));
        if (--left > 0) return;
        label.onStep({});
        done();
    });
}

TradeFightView::TradeFightView() : Screen("trade.tradeFight") {
    getRoleImg(at("ownFigure"), figureOf(sc::user().user), "speech").at("robe").mirror(true);  // towards the merchant
    listen(road().updateFight, [this] { refill(); });
    // Calls the base on purpose: the override would also send showTradeView and enter the map
    // anew.
    listen(road().hideFightView, [this] { Screen::close(); });
    refill();
    const auto tell = [] {
        tradeResultView.show();
        if (!road().isWon) universe::showReminder(universe::bidFailed);
    };
    // The count starts after 1 second; at sixty steps a second its 80 steps end at about 2.33,
    // just ahead of the result.
    play(*this, {{2.5, tell, Keep::atOnce}});  // before the next one begins
}

void TradeFightView::close() {
    Screen::close();
    showTradeView();
}

void TradeFightView::refill() {
    const Node words = at("Image_2");
    // The rise below is relative, so without going back first the words would climb another 50
    // with each refill.
    putBack(words).stopActions().opacity(0);
    words.run(engine::together({engine::moveBy(0.6, {0, 50}), engine::fadeIn(0.6)}));

    const auto both = sides();
    if (!both) return;
    at("bottom/Text_10").text(both->own.name);
    at("bottom/Sprite_45/Text_41").text(parseNum(both->own.e2));
    // Dropping the step handler ends a count still running from the previous fight, which would
    // otherwise overwrite this number.
    ownSilver_.onStep({}).text(toText(both->own.coin));
    at("bottom/Text_20").text(both->rival.name);
    at("bottom/Sprite_45_0/Text_40").text(parseNum(both->rival.e2));
    rivalSilver_.onStep({}).text(toText(both->rival.coin));

    const auto start = [this, both] {
        roll(ownSilver_, both->own, [this] { showSilverLeft(); });
        roll(rivalSilver_, both->rival, [this] { showSilverLeft(); });
    };
    // Stopping the actions cancels a start still waiting from an earlier refill.
    at("bottom").stopActions().run(engine::inTurn({engine::wait(1), engine::call(start)}));
}

// Each of the two counts calls this at its end, and it settles both labels. The player's figure is
// the actual purse; the rival's is worked out, say 5000 - 1200 = 3800.
void TradeFightView::showSilverLeft() const {
    ownSilver_.text(parseNum(sc::user().user.coin));
    if (const auto both = sides()) rivalSilver_.text(parseNum(both->rival.coin - both->rival.die));
}

// ---- the sweep

Reach getBoNumData() {
    // The estimated cost is the rival's silver scaled by the ratio of brains: 1000 silver at
    // intellect 300 against the player's 600 costs 500.
    return reachOf(conf().checkPoint.rows(), sc::trade().Info.gid, sc::user().user.coin, [](const auto& rival) {
        const auto silver = static_cast<double>(rival.coin);
        return StageCost{static_cast<double>(rival.intellect) * silver / TradeProxy::brains(), silver};
    });
}

static void sweep(const SweepStage& last) {
    // Kept before sending because the reply's report quotes this estimate.
    road().yijianCost = last.total;
    yiJianTrade(last.id);
}

TradeYiJianView::TradeYiJianView()
    : SweepPicker({.layout = "trade.tradeYiJianView",
                   .reach = getBoNumData,
                   .stock = [] { return sc::user().user.coin; },
                   .go = sweep}) {}

// ---- results

static Texts report() {
    // A pass of 1 or more marks a sweep; otherwise the lines describe the single contest, or stay
    // empty when its two sides are not there.
    if (const Id passed = sc::trade().win.pass; passed >= 1)
        return {
            lang("trade.win1") + toText(passed) + lang("trade.win2") + parseNum(road().yijianCost) + lang("trade.win3"),
            lang("trade.win4")};
    const auto both = sides();
    if (!both) return {};
    return {lang("trade.win5") + parseNum(both->own.die) + lang("trade.win3"),
            lang("trade.win6") + both->rival.name + lang("trade.win7")};
}

static ResultSpec outcome(std::function<void()> closed = {}) {
    // A lost contest returns before the stored win is read, so no rewards appear with it.
    if (!road().isWon)
        return {
            .layout = "trade.tradeFailPop", .lines = {lang("trade.fail")}, .who = ownOutcome(false), .closed = closed};
    return {.layout = "trade.tradeWinPop",
            .lines = report(),
            .who = ownOutcome(true),
            .rewards = rewards(sc::trade().win.pvewin.items),
            .details = true,
            .blocks = true,
            .closed = closed};
}

TradeYJResultView::TradeYJResultView(std::function<void()> closed) : ResultPopup(outcome(std::move(closed))) {
    // Stopping the old actions lets the entrance start over when a refill comes in the middle of
    // it.
    const auto appear = [this] {
        popIn(find("box").stopActions(), 0, 1.1f);
        popIn(find("banners").stopActions(), 0.03, 1.2f);
    };
    listen(road().updateWinInfo, [this, appear] {
        refill(outcome());
        appear();
    });
    appear();
}

// ---- the ranking

static std::vector<RankRow> traders() {
    std::vector<RankRow> rows;
    for (const auto& trader : sc::trade().scoreRank)
        rows.push_back({.place = trader.rid,
                        .name = trader.name,
                        .value = parseNum(trader.num),
                        .extra = officeOf(trader.level).name});
    return rows;
}

static OwnLine ownPlace() {
    const auto& own = sc::trade().myRand;
    return own.name.empty() ? OwnLine() : OwnLine{own.name, placeOrUnranked(own.rid), toText(own.score)};
}

// The list is filled up to 12 rows, so with 5 traders the other 7 arrive here without a name.
// Opacity is set in both cases, so that a box which was vacant turns solid again for a trader.
static void markVacantPlace(const Node& box, const RankRow& row) {
    box.at("nameText").opacity(row.name.empty() ? 110 : 255);
    if (!row.name.empty()) return;
    box.at("rankText").text("");
    box.at("nameText").text(lang("trade.vacant"));
}

TradeRankView::TradeRankView()
    : RankScreen({.layout = "trade.tradeRankPanel",
                  .tabs = {{.list = {.rows = traders, .filled = 12, .more = markVacantPlace}, .own = ownPlace}}}) {}

}  // namespace game::trade
