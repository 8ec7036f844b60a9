#include "game/unionCharge/unionCharge_views.h"
#include <algorithm>
#include "game/help/help.h"
#include "game/player/player.h"
#include "game/union/union.h"
#include "gameui/effects.h"
#include "gameui/parts/countdown.h"
#include "gameui/parts/part.h"
#include "sornmvc/format.h"

namespace game::unionCharge {

static void fillGiver(const Node& box, const wire::BHCZUIDINFO& giver, std::size_t row) {
    box.at("name").text(lang("union.charge.tip1", row + 1, giver.username));
    box.at("position").text(union_::getPosition(giver.post));
    box.at("infoText").text(lang("union.charge.tip", giver.cons));
    for (const Node& text : box.children()) text.colour(row % 2 == 0 ? "wood" : "pine");
}

UnionChargeView::UnionChargeView()
    : Screen("union.charge.unionChargeView"), givers_(*this, "rank/listview", "union/charge/itemCount", fillGiver) {
    on("help", [] { help::showHelp("unionCharge"); });
    initTab();
    draws([this] {
        openDays();
        refill();
    });
    const auto& info = sc::bhczhuodong().info;
    if (info.eTime == 0) return;
    at("activityTime").text(lang("union.charge.tip3", timeFormatMDH(info.sTime), timeFormatMDH(info.eTime)));
    countDown(at("timeBg/time"), {.end = [&info] { return info.eTime; },
                                  .key = "union.endcool",
                                  .over = lang("union.charge.end_activity"),
                                  .atEnd = [this] { refill(); },
                                  .late = false});
}

ClaimListSpec UnionChargeView::tierList() {
    return {.rows = [this] { return tiers(); },
            .row = "union/charge/itemUnionCharge",
            .lockedText = lang("union.charge.go"),
            .overText = lang("union.charge.over"),
            .claim = [this](Id tier) { requestReceivRwd(tier, day_); },
            .locked = [](Id) { player::goldBuy(); }};
}

void UnionChargeView::initTab() {
    for (int day = 1; day <= days; ++day)
        buttonClickEnabled(at("btn" + toText(day)).visible(day <= std::ssize(sc::bhczhuodong().cfg)), false);
    tabs_.onCut([this](int day) {
        day_ = day;
        refill();
        at("listView").as<Scroll>().to(0);
    });
}

/// Whoever looks at the latest day goes on to the one that has begun.
void UnionChargeView::openDays() {
    const Id today = sc::bhczhuodong().user.today;
    const bool looksAtLatest = tabs_.getId() == tabs_.getSize();
    for (int day = tabs_.getSize() + 1; day <= std::min<Id>(today, days); ++day) {
        const Node tab = at("btn" + toText(day));
        buttonClickEnabled(tab, true);
        tabs_.addBtn(tab);
    }
    if (looksAtLatest && today <= days) tabs_.cut(static_cast<int>(today));
}

void UnionChargeView::refill() {
    for (int day = 1; day <= days; ++day) at("btn" + toText(day)).at("reddot").visible(hasNews(day));
    const auto charge = chargeOf(day_);
    tiers_.refill();
    showOrEmpty(givers_, charge.uidinfo);
    at("rank/money/num").text(toText(charge.constotal));
    at("rank/value/num").text(toText(charge.num));
}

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
