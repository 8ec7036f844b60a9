// The union's recharge event. On each of its days a few members recharge, and the player may be one more.
#include "server/rules/activity.h"
#include "server/rules/charge.h"
#include "server/rules/union.h"

namespace server::unionCharge {

// Counts the union members who recharged on each of five days and offers the tiers for which
// enough of them did. The player's own yuan is noted by day as he recharges, while the payments of
// the others are computed from their seat and the day and stored nowhere. due() compares the
// givers of the days so far with the tiers and leaves out what is claimed; the news mark and the
// rewards sent at the end both rest on it. The notes are removed when the event comes anew.
static constexpr Id event = 445, days = 5, needs[] = {1, 3, 5, 10};

// Days count from 1, so 30 hours after sTime it is day 2. The clamp keeps any later time on day 5.
static Id today(Player& player) {
    return std::clamp<Id>((player.now() - player.activity(event)["sTime"]) / day + 1, 1, days);
}
static Spot yuanOn(Player& player, Id number) { return player.notes("union.yuan")["day" + toText(number)]; }
static Spot claimed(Player& player, Id number, Id tier) {
    return player.notes("union.claimed")["day" + toText(number) + "tier" + toText(tier)];
}
static Items rewardsOf(Id tier) { return {{silver, 20000 * tier}, {71, tier}, {76, tier}, {gold, 20 * tier}}; }

// Fewer others pay as the days go on: seats 0 to 4 on day 1, seat 0 alone on day 5. On day 1 they
// pay 6, 36, 66, 96 and 6 yuan. Nothing else enters the sum, so a seat shows the same payment
// whenever a day is asked for.
static Id paidByOther(Id seat, Id number) { return seat < 6 - number ? 6 + 30 * (seat * number % 4) : 0; }

static Value giversOn(Player& player, Id number) {
    List givers;
    Id total = 0;
    // The counter moves on only at rows that aren't the player's, so his place in the list doesn't
    // change what the others pay.
    for (Id others = 0; const Spot& one : union_::ownUnion(player)["members"].rows()) {
        const bool isOwn = one["id"] == player.user()["uid"];
        const Id yuan = isOwn ? Id(yuanOn(player, number)) : paidByOther(others++, number);
        if (yuan > 0) givers.push_back({{"username", one["name"]}, {"post", one["post"]}, {"cons", yuan}});
        total += yuan;
    }
    return {{"day", number}, {"num", givers.size()}, {"constotal", total}, {"uidinfo", givers}};
}

/// What he may claim now, by the number of the day and the tier.
static std::vector<std::pair<Id, Id>> due(Player& player) {
    std::vector<std::pair<Id, Id>> rewards;
    // Without a union there are no givers to count. The empty list lets showNews() run at login
    // for such a player too.
    if (!union_::membership(player)["cid"]) return rewards;
    for (Id number = 1; number <= today(player); ++number) {
        const Id givers = giversOn(player, number).whole("num");
        for (Id tier = 1; tier <= std::ssize(needs); ++tier)
            if (givers >= needs[tier - 1] && !claimed(player, number, tier)) rewards.emplace_back(number, tier);
    }
    return rewards;
}

static void showNews(Player& player) { activity::setNews(player, event, !due(player).empty()); }

/// He counts as a member from before the event.
static void tell(Player& player) {
    if (!player.activity(event)) refuse("活动已经结束了");
    List tiers, givers, recharged, taken;
    for (Id number = 1; number <= days; ++number) {
        List offered, ids;
        if (number <= today(player)) givers.push_back(giversOn(player, number));
        for (Id tier = 0; const Id need : needs) {
            ++tier;
            offered.push_back({{"id", tier}, {"need", need}, {"items", rewardsOf(tier).value()}});
            if (claimed(player, number, tier)) ids.push_back({{"id", tier}});
        }
        tiers.push_back({{"day", number}, {"list", offered}});
        taken.push_back({{"day", number}, {"list", ids}});
        if (yuanOn(player, number)) recharged.push_back({{"day", number}});
    }
    showNews(player);
    player["bhczhuodong.info"].tell(player.info(event));
    player["bhczhuodong.cfg"].tell(tiers);
    player["bhczhuodong.clubczinfo"].tell(givers);
    player["bhczhuodong.user"].tell({{"today", today(player)}, {"inday", 0}, {"cz", recharged}, {"rwd", taken}});
}

static void claim(Player& player) {
    const Id number = player.arg("day"), tier = player.arg("id");
    if (number < 1 || number > today(player) || tier < 1 || tier > std::ssize(needs)) refuse("没有这份奖励");
    if (giversOn(player, number).whole("num") < needs[tier - 1]) refuse("充值的成员还不够");
    // A repeated claim grants nothing and just gets the present state again.
    if (!claimed(player, number, tier)) player.grant(rewardsOf(tier));
    claimed(player, number, tier) = 1;
    tell(player);
}

/// What his union has earned him on any of the days.
static void sendOn(Player& player) {
    for (const auto& [number, tier] : due(player)) activity::sendOn(player, rewardsOf(tier));
}

void init(Rules& rules) {
    rules.activity({.id = event, .type = 44, .title = "帮会累充", .pindex = event, .days = days - 2});
    rules.hear("over.445", [](Player& player, Id) { sendOn(player); });
    rules.hear("anew.445", [](Player& player, Id) {
        for (const char* sheet : {"union.yuan", "union.claimed"}) player.notes(sheet).remove();
    });
    rules.on("huodong.hd445Info", tell);
    rules.on("huodong.hd445Rwd", claim);
    rules.veteran([](Player& player) {
        yuanOn(player, 1) = charge::yuanYesterday;
        yuanOn(player, 2) = charge::yuanToday;
    });
    rules.hear(charge::recharged, [](Player& player, Id bought) {
        // After the end today() would still answer with one of the five days, so without this
        // check a late recharge would be added to it.
        if (!activity::hasEnded(player, event)) yuanOn(player, today(player)) += bought / charge::goldForAYuan;
        showNews(player);
    });
    rules.hear("union.changed", [](Player& player, Id) { showNews(player); });
    rules.onLogin(showNews);
    rules.onNewDay(showNews);
}

}  // namespace server::unionCharge
