/*
 * Works out what a member can claim in the union's recharge event, and keeps track of whether its
 * data still applies. Tiers, states and red dots are derived at each call from sc::bhczhuodong()
 * and the server clock. The flags on UnionChargeProxy decide whether that data counts at all.
 */
#include "game/unionCharge/unionCharge.h"
#include <algorithm>
#include <ranges>
#include <tuple>
#include "cs/huodong.h"
#include "game/union/union.h"
#include "game/unionCharge/unionCharge_views.h"
#include "gameui/keys.h"
#include "sc/activities.h"
#include "sornmvc/latest.h"

namespace game::unionCharge {

// Returns a sorted copy, so the server's own list keeps its order. A day without a record gives an
// empty one, which spares callers a null check.
wire::BHCZHDClub chargeOf(Id day) {
    const auto* sent = findBy(sc::bhczhuodong().clubczinfo, &wire::BHCZHDClub::day, day);
    auto charge = sent ? *sent : wire::BHCZHDClub{};
    // Negated keys put the largest first: 300 becomes -300 and goes before -100. Equal sums go by
    // lower post, then by later cztime.
    std::ranges::stable_sort(charge.uidinfo, {},
                             [](const auto& one) { return std::tuple(-one.cons, one.post, -one.cztime); });
    return charge;
}

std::vector<wire::Shdrwd1> tiersOf(Id day) {
    const auto* tiers = findBy(sc::bhczhuodong().cfg, &wire::BHCZHDCfg::day, day);
    // The event's data is not erased when he leaves the union, so the flag is what empties the
    // tiers, and the red dots with them.
    if (!tiers || !proxy<UnionChargeProxy>().hasChargeEvent) return {};
    return latest(tiers->list, &wire::Shdrwd1::id);
}

// The order of the checks matters: a claimed tier must be found before the one that would call it
// ready. With inday 3, day 2 is over, day 3 needs a recharge of his own, and day 4 needs only the
// union's number.
Claim tierState(Id day, const wire::Shdrwd1& tier) {
    const auto& event = sc::bhczhuodong();
    const auto& own = event.user;
    if (day < own.inday) return Claim::over;
    const auto* claimed = findBy(own.rwd, &wire::BHCZHDUserRwd::day, day);
    if (claimed && findById(claimed->list, tier.id)) return Claim::claimed;
    const bool isQualified = day > own.inday || findBy(own.cz, &wire::BHCZHDUserCz::day, day);
    if (isQualified && chargeOf(day).num >= tier.need) return Claim::ready;
    // An eTime of 0 means that there is no end.
    const bool runs = event.info.eTime == 0 || proxy<ServerClock>().second <= event.info.eTime;
    return day == own.today && runs ? Claim::locked : Claim::over;
}

bool hasNews(Id day) {
    return std::ranges::any_of(tiersOf(day), [day](const auto& tier) { return tierState(day, tier) == Claim::ready; });
}

bool hasNews() {
    // The range excludes its end, hence days + 1. The call inside picks the overload for one day.
    return std::ranges::any_of(std::views::iota(1, days + 1), [](Id day) { return hasNews(day); });
}

void init(Package& package) {
    package.view<UnionChargeView>(unionChargeView, showUnionChargeView);
    package.command(requestUnionCharge, [] { newCS(cs::huodong::hd445Info{}).then(showUnionChargeView).send(); });
    package.command(requestReceivRwd, [](Id tier, Id day) {
        newCS(cs::huodong::hd445Rwd{.id = tier, .day = day}).then(floatAwards).send();
    });
    auto& event = proxy<UnionChargeProxy>();
    // Leaving clears both flags and new event data sets both, while a new list of events clears
    // only isNewest, so the tiers stay usable until fresh data comes.
    event.listen(proxy<union_::UnionProxy>().left, [&event] { event.hasChargeEvent = event.isNewest = false; });
    package.bind(sc::bhczhuodong(), [&event](const auto&) { event.hasChargeEvent = event.isNewest = true; });
    package.bind(sc::huodonglist().all, [&event](const auto&) { event.isNewest = false; });
}

}  // namespace game::unionCharge
