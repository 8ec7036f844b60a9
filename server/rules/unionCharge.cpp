// The union's recharge event. On each of its days a few members recharge, and the player may be one more.
#include "server/rules/activity.h"
#include "server/rules/charge.h"
#include "server/rules/union.h"

namespace server::unionCharge {

static constexpr Id event = 445, days = 5, needs[] = {1, 3, 5, 10};

static Id today(Player& player) {
    return std::clamp<Id>((player.now() - player.activity(event)["sTime"]) / day + 1, 1, days);
}
static Spot yuanOn(Player& player, Id number) { return player.notes("union.yuan")["day" + toText(number)]; }
static Spot claimed(Player& player, Id number, Id tier) {
    return player.notes("union.claimed")["day" + toText(number) + "tier" + toText(tier)];
}
static Items rewardsOf(Id tier) { return {{silver, 20000 * tier}, {71, tier}, {76, tier}, {gold, 20 * tier}}; }

static Id paidByOther(Id seat, Id number) { return seat < 6 - number ? 6 + 30 * (seat * number % 4) : 0; }

static Value giversOn(Player& player, Id number) {
    List givers;
    Id total = 0;
    for (Id others = 0; const Spot& one : union_::ownUnion(player)["members"].rows()) {
        const bool isOwn = one["id"] == player.user()["uid"];
        const Id yuan = isOwn ? Id(yuanOn(player, number)) : paidByOther(others++, number);
        if (yuan > 0) givers.push_back({{"username", one["name"]}, {"post", one["post"]}, {"cons", yuan}});
        total += yuan;
    }
    return {{"day", number}, {"num", givers.size()}, {"constotal", total}, {"uidinfo", givers}};
}

/// He counts as a member from before the event.
static void tell(Player& player) {
    if (!player.activity(event)) refuse("活动已经结束了");
    List tiers, givers, recharged, taken;
    bool hasNews = false;
    for (Id number = 1; number <= days; ++number) {
        List offered, ids;
        const Id count = number > today(player) ? 0 : givers.emplace_back(giversOn(player, number)).whole("num");
        for (Id tier = 0; const Id need : needs) {
            ++tier;
            offered.push_back({{"id", tier}, {"need", need}, {"items", rewardsOf(tier).value()}});
            if (claimed(player, number, tier)) ids.push_back({{"id", tier}});
            else hasNews = hasNews || count >= need;
        }
        tiers.push_back({{"day", number}, {"list", offered}});
        taken.push_back({{"day", number}, {"list", ids}});
        if (yuanOn(player, number)) recharged.push_back({{"day", number}});
    }
    player.activity(event)["news"] = hasNews ? 1 : 0;
    player["bhczhuodong.info"].tell(player.info(event));
    player["bhczhuodong.cfg"].tell(tiers);
    player["bhczhuodong.clubczinfo"].tell(givers);
    player["bhczhuodong.user"].tell({{"today", today(player)}, {"inday", 0}, {"cz", recharged}, {"rwd", taken}});
}

static void claim(Player& player) {
    const Id number = player.arg("day"), tier = player.arg("id");
    if (number < 1 || number > today(player) || tier < 1 || tier > std::ssize(needs)) refuse("没有这份奖励");
    if (giversOn(player, number).whole("num") < needs[tier - 1]) refuse("充值的成员还不够");
    if (!claimed(player, number, tier)) player.grant(rewardsOf(tier));
    claimed(player, number, tier) = 1;
    tell(player);
}

/// What his union has earned him on any of the days.
static void sendOn(Player& player) {
    if (!union_::membership(player)["cid"]) return;
    for (Id number = 1; number <= days; ++number)
        for (Id tier = 1; tier <= std::ssize(needs); ++tier)
            if (!claimed(player, number, tier) && giversOn(player, number).whole("num") >= needs[tier - 1])
                activity::sendOn(player, rewardsOf(tier));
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
        if (!activity::hasEnded(player, event)) yuanOn(player, today(player)) += bought / charge::goldForAYuan;
    });
}

}  // namespace server::unionCharge
