// City visits. The beauties are courted one after the other; each is won at the third meeting.
#include "conf/look.h"
#include "conf/vip.h"
#include "conf/wife.h"
#include "server/rules/charge.h"
#include "server/rules/huaan.h"
#include "server/rules/prizes.h"

namespace server::look {

enum Outcome : Id { nobody, found, lost, metBeauty, wonBeauty, closer };
constexpr Id staminaPill = 72, fullLuck = 100, meetingsToWin = 3;

static Spot luck(Player& player) { return player["xunfang.recover.num"]; }
static Id mostStamina(Player& player) { return 3 + player.user()["vip"]; }
// The label is the one that the timer in init listens to, and that timer calls refill again.
static void refill(Player& player) { player["xunfang.xfInfo"].refill(mostStamina(player), hour, "xunfangtili"); }

// ---- relief; its kinds are numbered like the items that pay for it

static Id priceInKind(Player& player) { return (player["xunfang.zhenZai.num"] + 1) * 20000; }

static void relieve(Player& player, Id kind) {
    const Spot given = player["xunfang.zhenZai"];
    if (kind < gold || kind > food) refuse("不能这样赈灾");
    if (luck(player) >= fullLuck) refuse("运势已满");
    if (kind != gold) {
        player.pay(kind, priceInKind(player));
        given["num"] += 1;
    } else if (given["used"] < vipOf(player).free_zy) {
        given["used"] += 1;
    } else {
        // Once the day's free ones are used, gold costs more the higher the luck: 50 up to 60, 150
        // up to 80, 250 beyond.
        player.pay(gold, luck(player) <= 60 ? 50 : luck(player) <= 80 ? 150 : 250);
    }
    luck(player) = std::min(fullLuck, luck(player) + (kind == gold ? 10 : 2));
    player.did("look.relieved");
}

// The conditions cover what relieve would refuse, since a refusal here would break off the ride.
// Each kind relieves at most once a call. Silver goes first and raises the price for food: 20000
// silver, then 40000 food.
static void relieveAsSet(Player& player) {
    const Spot set = player["xunfang.recover"];
    for (const Id kind : {silver, food})
        if (set["auto" + toText(kind)] && luck(player) < set["ysSet"] && player.owned(kind) >= priceInKind(player))
            relieve(player, kind);
}

static void setRelief(Player& player) {
    // The limit of 90 keeps the automatic relief below full luck, at which relieve refuses.
    if (player.arg("ysSet") < 0 || player.arg("ysSet") > 90) refuse("运势设置不对");
    for (const char* setting : {"ysSet", "auto2", "auto3"}) player["xunfang.recover"][setting] = player.arg(setting);
}

// ---- rides

static std::optional<Value> court(Player& player) {
    // The first beauty in the table's order whom he does not have is courted; one counter serves
    // them all, because the next is begun when she is won.
    for (const auto& person : conf().look.rows()) {
        if (!person.wfid || conf().wife[person.wfid].from != "xf" || player["wife.wifeList"].row(person.wfid)) continue;
        const Spot meetings = player.notes("look.meetings");
        const Id met = meetings + 1;
        // Meetings 1 and 2 are stored as they are, the third as 0, so the next beauty starts
        // afresh.
        meetings = met % meetingsToWin;
        if (met == meetingsToWin) player.grant({{.id = person.wfid, .kind = reward::wife}});
        return Value{{"npcid", person.id}, {"haogan", met}, {"type", Id(met == meetingsToWin ? wonBeauty : metBeauty)}};
    }
    return {};
}

static Item giftOf(Player& player) {
    if (const Items finds = prizes::findAt(player, "寻访", 30); !finds.empty()) return finds.front();
    const Id resource = player.roll(silver, soldiers);
    // With a yield of 50000 the base is 1000 + 5000, so a roll of 2 gives 12000 and a roll of 9
    // gives 54000.
    return {resource, player.roll(2, 9) * (1000 + huaan::yieldOf(player, resource) / 10)};
}

static Value meet(Player& player, const row::Look& person) {
    const auto outcome = [&](Id type, const Items& items = {}) {
        return Value{{"npcid", person.id}, {"type", type}, {"items", items.value()}};
    };
    if (person.wfid) {
        const Spot wife = player["wife.wifeList"].row(person.wfid);
        if (!wife || wife["banish"]) return outcome(nobody);
        player.grant({{person.wfid, 1, reward::intimacy}});
        return outcome(closer);
    }
    // The chance of a loss shrinks as luck grows: 20 at luck 40, and 0 from 98 on through the
    // integer division. Who owns less than 500 silver is spared and goes on to a gift.
    if (constexpr Id purse = 500; player.chance((fullLuck - luck(player)) / 3) && player.owned(silver) >= purse) {
        player.pay(silver, purse);
        return outcome(lost, {{silver, purse}});
    }
    const Item gift = giftOf(player);
    player.grant({gift});
    return outcome(found, {gift});
}

/// Who rides out for the first time is expected.
static Value meetFirst(Player& player) {
    std::vector<Id> hosts;
    // People with a wfid are left out, because the first ride brings a gift and they have none to
    // give.
    for (const auto& person : conf().look.rows())
        if (!person.wfid) hosts.push_back(person.id);
    const Item gift = giftOf(player);
    player.grant({gift});
    return {{"npcid", player.pick(hosts)}, {"type", Id(found)}, {"items", Items{gift}.value()}};
}

static Value rideOnce(Player& player) {
    spend(player["xunfang.xfInfo.num"], 1, "体力不足");
    player.did("look.rode");
    const Spot hasRidden = player.notes("look.hasRidden");
    if (!hasRidden) {
        // The first ride ends here, before luck, relief and courting come in.
        hasRidden = 1;
        return meetFirst(player);
    }
    // Decided on the luck before this ride wears it: 64 gives a chance of 16, full luck is
    // certain.
    const bool isLucky = luck(player) >= fullLuck || player.chance(luck(player) / 4);
    luck(player) = std::max<Id>(0, luck(player) - 2);
    relieveAsSet(player);
    // With no beauty left to court, even a lucky ride falls through to an ordinary meeting.
    if (const auto beauty = isLucky ? court(player) : std::nullopt) return *beauty;
    return meet(player, player.pick(conf().look.rows()));
}

static void ride(Player& player) {
    List rides;
    // Runs at least once, so it is rideOnce that refuses when no stamina is left. Each ride spends
    // one, which ends the loop for type 1.
    do rides.push_back(rideOnce(player));
    while (player.arg("type") == 1 && player["xunfang.xfInfo.num"] > 0);
    refill(player);
    player["xunfang.win.xfAll"].tell(rides);
}

static void restore(Player& player) {
    if (player["xunfang.xfInfo.num"] > 0) refuse("体力尚足");
    player.pay(staminaPill, 1);
    player["xunfang.xfInfo.num"] = mostStamina(player);
    refill(player);
}

static void begin(Player& player) {
    player["xunfang.xfInfo"] = {{"num", mostStamina(player)}, {"label", "xunfangtili"}};
    player["xunfang.recover"] = {{"num", 64}, {"ysSet", 40}};
}

void init(Rules& rules) {
    rules.on("user.refxunfang", refill);
    rules.on("xunfang.xunfan", ride);
    rules.on("xunfang.recover", restore);
    rules.on("xunfang.zzHand", [](Player& player) { relieve(player, player.arg("type")); });
    rules.on("xunfang.yunshi", setRelief);
    rules.onTime("xunfangtili", [](Player& player, const Spot&) { refill(player); });
    rules.hear(charge::recharged, [](Player& player, Id) { refill(player); });
    // Prices in kind start at 20000 again and the free gold reliefs return.
    rules.onNewDay([](Player& player) { player["xunfang.zhenZai"] = {{"num", 0}, {"used", 0}}; });
    rules.newcomer(begin);
    rules.veteran([](Player& player) {
        begin(player);
        // Spares him the welcome of meetFirst.
        player.notes("look.hasRidden") = 1;
        player.give({{staminaPill, 5}});
    });
}

}  // namespace server::look
