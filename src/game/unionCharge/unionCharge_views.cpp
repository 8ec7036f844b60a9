/*
 * Shows the recharge event one day at a time, with the tiers on one side of the data and the
 * givers on the other. New data first settles which day is on show and then refills everything
 * from it; choosing a tab refills for that day. Nothing is kept here except the day on show and
 * the latest day known, so each refill reads the event anew.
 */
#include "game/unionCharge/unionCharge_views.h"
#include <algorithm>
#include <utility>
#include "game/help/help.h"
#include "game/player/player.h"
#include "game/union/union.h"
#include "gameui/effects.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/part.h"
#include "sornmvc/format.h"

namespace game::unionCharge {

// Rows count from 0, so the rank shown is one more, and the colours alternate from wood in the
// first row.
static void fillGiver(const Node& box, const wire::BHCZUIDINFO& giver, std::size_t row) {
    box.at("name").text(lang("union.charge.tip1", row + 1, giver.username));
    box.at("position").text(union_::getPosition(giver.post));
    box.at("infoText").text(lang("union.charge.tip", giver.cons));
    for (const Node& text : box.children()) text.colour(row % 2 == 0 ? "wood" : "pine");
}

UnionChargeView::UnionChargeView()
    : Screen("union.charge.unionChargeView"), givers_(*this, "rank/listview", "union/charge/itemCount", fillGiver) {
    on("help", [] { help::showHelp("unionCharge"); });
    for (int day = 1; day <= days; ++day) tabs_.addBtn(at("btn" + toText(day)));
    // day_ must be set before the refill, which reads it throughout. The list then goes back to
    // the top, as its position belonged to the other day.
    tabs_.onCut([this](int day) {
        day_ = day;
        refill();
        at("listView").as<Scroll>().to(0);
    });
    // Held by reference, so the countdown and the draw see the times of the data as it is then.
    const auto& info = sc::bhczhuodong().info;
    // The refill at the end is needed because a locked tier turns to over by the clock alone,
    // without any new data.
    countDown(at("timeBg/time"), {.end = [&info] { return info.eTime == 0 ? std::nullopt : std::optional(info.eTime); },
                                  .key = "union.endcool",
                                  .over = lang("union.charge.end_activity"),
                                  .atEnd = [this] { refill(); },
                                  .late = false});
    // openDays may change the day on show, so it comes before the refill.
    draws([this, &info] {
        at("activityTime").text(lang("union.charge.tip3", timeFormatMDH(info.sTime), timeFormatMDH(info.eTime)));
        at("activityTime").visible(info.eTime != 0);
        openDays();
        refill();
    });
}

// Called while the members are still being initialised, before the constructor's body. It
// therefore only hands out calls that read day_ and the event later, when they are used.
ClaimListSpec UnionChargeView::tierList() {
    return {.rows = [this] { return tiers(); },
            .row = "union/charge/itemUnionCharge",
            .lockedText = lang("union.charge.go"),
            .overText = lang("union.charge.over"),
            .claim = [this](Id tier) { requestReceivRwd(tier, day_); },
            .locked = [](Id) { player::goldBuy(); }};
}

/// Whoever looks at the latest day goes on to the one that has begun, be it the first of the next event.
void UnionChargeView::openDays() {
    // Clamped before the cast, so that an odd value cannot overflow the int. It may reach 6, one
    // past the last day.
    const int today = static_cast<int>(std::clamp<Id>(sc::bhczhuodong().user.today, 0, days + 1));
    // The exchange stands first so that latest_ is stored whichever way the test goes. If today
    // moves from 2 to 3, a viewer on day 2 is taken to 3 and one on day 1 stays. In a new event at
    // day 1, a viewer on day 4 is ahead of today and is taken back.
    if (day_ == std::exchange(latest_, today) || day_ > today) tabs_.cut(today);
    for (int day = 1; day <= days; ++day) {
        // Days that the event does not configure have no tab; those still to come are grey and
        // cannot be touched.
        const Node tab = at("btn" + toText(day)).visible(day <= std::ssize(sc::bhczhuodong().cfg));
        tab.grey(day > today).touchable(day <= today && day != day_);
    }
}

void UnionChargeView::refill() {
    // Dots are renewed on all tabs, not just the one on show, since a claim or new data can change
    // any day.
    for (int day = 1; day <= days; ++day) at("btn" + toText(day)).at("reddot").visible(hasNews(day));
    const auto charge = chargeOf(day_);
    tiers_.refill();
    showOrEmpty(givers_, charge.uidinfo);
    at("rank/money/num").text(toText(charge.constotal));
    at("rank/value/num").text(toText(charge.num));
}

// Supplies the claim list, which asks for it through tierList. Title, progress and state all rest
// on the same number of givers for the day.
std::vector<ClaimRow> UnionChargeView::tiers() const {
    const Id givers = chargeOf(day_).num;
    std::vector<ClaimRow> rows;
    for (const auto& tier : tiersOf(day_))
        rows.push_back({.id = tier.id,
                        .title = lang("union.charge.need", tier.need),
                        .progress = lang("union.charge.tip2", givers, tier.need),
                        .percent = percent(givers, tier.need, 100),
                        .rewards = rewards(tier.items),
                        .state = tierState(day_, tier)});
    return rows;
}

}  // namespace game::unionCharge
