// Events that count something and pay step by step: those against time, and those for buyers.
#include "server/rules/activity.h"
#include "server/rules/charge.h"
#include "server/rules/deeds.h"

namespace server::activitySteps {

using namespace activity;

namespace {
// `deed` may be empty; such a kind is counted by rules of its own in `init` and `countPurchase`.
struct Kind {
    Id id;
    const char *key, *deed;  // or what may grow
    Id first;                // what the first step needs
};
}  // namespace

// These three are named because they need special treatment. They are also the highest ids, on
// which `isForBuyers` relies.
static constexpr Id daily = 260, total = 261, days = 262;
// The ids must be unique, as `kindOf` takes the first match, and so must the keys, under which the
// tallies are kept.
static constexpr Kind kinds[] = {{201, "cash", "paid.1", 100},
                                 {202, "amy", "paid.4", 100000000},
                                 {203, "coin", "paid.2", 100000000},
                                 {204, "juanzhou", "paid.76", 4},
                                 {205, "qinmi", "intimacy", 100},
                                 {206, "shili", "power", 50000},
                                 {207, "zhengwu", "user.zhengWu", 4},
                                 {208, "login", "", 1},
                                 {209, "yamen", "courtScore", 10},
                                 {210, "lianyin", "married", 1},
                                 {211, "school", "book.seated", 4},
                                 {212, "jingshang", "levied.2", 4},
                                 {213, "nongchan", "levied.3", 4},
                                 {214, "zhaomu", "levied.4", 4},
                                 {215, "jishag2d", "boss.killed", 1},
                                 {216, "tiaozhanshu", "paid.125", 2},
                                 {217, "cjfanren", "punished", 20},
                                 {218, "zhenzai", "look.relieved", 4},
                                 {219, "tilidan", "paid.72", 2},
                                 {220, "huolidan", "paid.73", 2},
                                 {221, "meilizhi", "charm", 10},
                                 {222, "fuyanhui", "feast.joined", 2},
                                 {223, "clubbosshit", "union.damage", 1000000},
                                 {224, "clubbossjs", "union.bossKilled", 2},
                                 {225, "jiulouzf", "feast.points", 500},
                                 {226, "food", "paid.3", 100000000},
                                 {227, "jinglidan", "paid.71", 2},
                                 {daily, "day", charge::recharged, 60},
                                 {total, "total", "", 30},
                                 {days, "leitian", "", 1}};

// For these the player's present value is measured and compared with the last one, instead of
// adding up what a deed reports.
static constexpr std::string_view growing[] = {"intimacy", "power", "courtScore", "charm"};

static bool isForBuyers(const Kind& kind) { return kind.id >= daily; }
// The id must be in the table, for the result of the search is used unchecked. `tellRanking` gets
// its id from the request and so looks first.
static const Kind& kindOf(Id id) { return *std::ranges::find(kinds, id, &Kind::id); }

/// `cons` and `rwd`. They travel only when somebody asks.
static Spot tally(Player& player, const Kind& kind) { return player.notes("activitySteps")[kind.key]; }

// For 201 the steps are 100, 200, 500, 1000, 2000 and 5000. The last step of 202 is 5000000000,
// more than 32 bits can hold. Days are counted one by one and have five steps of their own.
static std::vector<Id> needsOf(const Kind& kind) {
    if (kind.id == days || kind.id == 208) return {1, 2, 3, 5, 7};
    return {kind.first, 2 * kind.first, 5 * kind.first, 10 * kind.first, 20 * kind.first, 50 * kind.first};
}

/// In gold, as the events' exchanges price these things.
static Id worthOf(const Items& gifts) {
    Id worth = 0;
    for (const Value& row : exchangeRows()) {
        const Item offer = Items(row["items"]).front();
        for (const Item& gift : gifts)
            if (gift.id == offer.id) worth += gift.count * row.whole("need") / offer.count;
    }
    return worth;
}

// The rows keep the order of `needsOf`, since `takeStep` picks them by number. For `total` the
// gifts are replaced by gold, three for each yuan needed: the step of 30 gives 90. The worth is
// added only for `days`.
static List stepsOf(const Kind& kind) {
    List rows = steps(needsOf(kind));
    for (Value& row : rows) {
        if (kind.id == total) row = row.with({{"items", Items{{gold, 3 * row.whole("need")}}.value()}});
        if (kind.id == days) row = row.with({{"jiazhi", worthOf(row["items"])}});
    }
    return rows;
}

// With 250 counted for 201 and one step paid, the next need is 200 and can be claimed; after that
// it is 500 and can't. The comparison with the size comes first, so that nothing is read beyond
// the last step.
static bool canClaim(Player& player, const Kind& kind) {
    const auto needs = needsOf(kind);
    const Id last = tally(player, kind)["rwd"];
    return last < std::ssize(needs) && tally(player, kind)["cons"] >= needs[last];
}

// What happens after the end is dropped, so the tally stays as it was for the steps still to be
// claimed.
static void count(Player& player, const Kind& kind, Id more) {
    if (hasEnded(player, kind.id)) return;
    tally(player, kind)["cons"] += more;
    setNews(player, kind.id, canClaim(player, kind));
}

static void tell(Player& player, const Kind& kind) {
    const Spot own = tally(player, kind);
    player[isForBuyers(kind) ? "czhuodong" : "xshuodong"][kind.key].tell(
        {{"cfg", {{"info", player.info(kind.id)}, {"rwd", stepsOf(kind)}}},
         {"cons", Id(own["cons"])},
         {"rwd", Id(own["rwd"])}});
}

// Call it only after `canClaim`. `last` refers to the stored number, so adding to it marks the
// step as paid; the first step turns 0 into 1 and takes row 0.
static Items takeStep(Player& player, const Kind& kind) {
    const Spot last = tally(player, kind)["rwd"];
    last += 1;
    return stepsOf(kind)[last - 1]["items"];
}

// This ends because each round raises `rwd`, until the next need is too high or no step is left.
static void sendOnSteps(Player& player, const Kind& kind) {
    while (canClaim(player, kind)) sendOn(player, takeStep(player, kind));
}

// One request pays one step at most. The page is told even if there was nothing to claim, so the
// client sees the true state.
static void claim(Player& player, const Kind& kind) {
    if (canClaim(player, kind)) player.grant(takeStep(player, kind));
    setNews(player, kind.id, canClaim(player, kind));
    tell(player, kind);
}

/// Other events that have their ranking here hear the deed "ranking.ID".
static void tellRanking(Player& player) {
    const Id id = player.arg("type");
    if (std::ranges::count(kinds, id, &Kind::id) == 0) return player.did("ranking." + toText(id));
    const Id best = deeds::best(kindOf(id).deed);
    // Where no best is known for the deed, one is made up from the first step: for 204 it is 8 * 4
    // + 20 = 52.
    const Ranking all = ranking(player, id, tally(player, kindOf(id))["cons"], best ? best : 8 * kindOf(id).first + 20);
    player["xshuodong.xsRank"].tell(all.mine.with({{"type", id}, {"xsRank", all.rows}}));
}

/// A servant's level brings some power, and a wife's visit some intimacy: what counts is how much.
static void watchGrowth(Player& player, const Kind& kind) {
    // The first look only notes the value, so what he had before doesn't count. From 100 to 130
    // counts 30. A fall to 90 counts nothing but is noted, so a rise back to 100 counts 10. The
    // note moves on even when the event has ended, and growth in between isn't made up for later.
    const Spot seen = player.notes("activitySteps.seen").row(kind.id);
    const Id now = deeds::inLife(player, kind.deed);
    if (seen && now > seen["amount"]) count(player, kind, now - seen["amount"]);
    if (!seen || seen["amount"] != now) seen["amount"] = now;
}

// What a veteran starts with, in the unit of each kind: gold for `daily`, yuan for `total`.
// Without a lead from `deeds`, every fourth id gets two and a half times the first step, enough
// for two steps (213: 10, where 4 and 8 are needed); the others get half of it, rounded down, and
// reach none.
static Id leadIn(const Kind& kind) {
    if (kind.id == daily) return charge::yuanToday * charge::goldForAYuan;
    if (kind.id == total) return charge::yuanSoFar;
    if (kind.id == days) return 2;
    if (const Id lead = deeds::leadIn(kind.deed)) return lead;
    return kind.id % 4 == 1 ? kind.first * 5 / 2 : kind.first / 2;
}

// `bought` is in gold, while `total` counts whole yuan. `daily` isn't counted here, as it hears
// the same deed by its row in the table.
static void countPurchase(Player& player, Id bought) {
    count(player, kindOf(total), bought / charge::goldForAYuan);
    const Spot lastDay = player.notes("activitySteps.lastPurchase");
    // Several purchases on one day count as one day, so the date is compared before it is
    // overwritten.
    if (Id(lastDay) != player.today()) count(player, kindOf(days), 1);
    lastDay = player.today();
}

void init(Rules& rules) {
    for (const Kind& kind : kinds) {
        const bool isForAll = kind.id == 201 || kind.id == 207 || kind.id == 208 || kind.id == daily;
        rules.activity({.id = kind.id, .type = isForBuyers(kind) ? 4 : 2, .isForNewcomers = isForAll});
        rules.on(actionOf(kind.id, "Info"), [&kind](Player& player) { tell(player, kind); });
        rules.on(actionOf(kind.id, "Rwd"), [&kind](Player& player) { claim(player, kind); });
        // What was earned but not claimed is sent when the event is over; the rule for "anew" then
        // simply drops the tally.
        rules.hear("over." + toText(kind.id), [&kind](Player& player, Id) { sendOnSteps(player, kind); });
        rules.hear("anew." + toText(kind.id), [&kind](Player& player, Id) { tally(player, kind).remove(); });
        // A kind is either measured or hears its deed, not both, or growth would count twice. An
        // empty deed registers neither.
        if (std::ranges::count(growing, std::string_view(kind.deed)) > 0)
            deeds::measure(rules, [&kind](Player& player) { watchGrowth(player, kind); });
        else if (*kind.deed) rules.hear(kind.deed, [&kind](Player& player, Id more) { count(player, kind, more); });
    }
    rules.on("huodong.hdGetXSRank", tellRanking);
    rules.hear(charge::recharged, countPurchase);
    rules.newcomer([](Player& player) { count(player, kindOf(208), 1); });
    rules.veteran([](Player& player) {
        for (const Kind& kind : kinds) count(player, kind, leadIn(kind));
        // The lead of two days includes today, so another purchase today must not add a third.
        player.notes("activitySteps.lastPurchase") = player.today();
    });
    rules.onNewDay([](Player& player) {
        count(player, kindOf(208), 1);
        // The open steps of yesterday have to be sent before the tally is removed, for they are
        // worked out from it.
        sendOnSteps(player, kindOf(daily));
        tally(player, kindOf(daily)).remove();
        setNews(player, daily, false);
    });
}

}  // namespace server::activitySteps
