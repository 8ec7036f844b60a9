// The secret treasure. The thieves flee when their strength is spent, and are back ten minutes later.
#include "server/rules/activity.h"

namespace server::robbery {

static constexpr Id event = 422, strength = 200, bestOfDay = 600, lowClub = 387, highClub = 388;

static Items finds() { return {{71, 1}, {72, 1}, {73, 1}, {91, 1}, {92, 1}, {93, 1}}; }
static Items treasures() { return {{77, 1}, {121, 2}, {gold, 50}}; }

// The bound passed beside his score grows with the event, to 1800 when dayOf is 3. init pays the
// places by this same ranking, so a change here moves the prizes as well as the list shown.
static Ranking pursuers(Player& player) {
    return player.ranking(player["treasure.score.hdscore"], bestOfDay * activity::dayOf(player, event));
}

// Type 3 is answered from the past days and returns at once, type 1 goes by the note of today's
// points, and whatever else the client sends gets the ranking of all days.
static void rank(Player& player, Id type) {
    constexpr Id today = 1, pastDays = 3;
    const Spot state = player["treasure"];
    if (type == pastDays) return state["historyRankList"].tell(activity::pastDays(player, event, bestOfDay));
    if (type == today)
        activity::rankingOfDay(player, event, player.notes("robbery.today"), bestOfDay)
            .tell(state["dayRankList"], state["mydayRankRid"]);
    else pursuers(player).tell(state["totalRankList"], state["mytotalRankRid"]);
}

static void tellAll(Player& player) {
    const Spot state = player["treasure"];
    // The hours are asked for even while the thieves are away, since the left side runs first. If
    // some have passed, the strength is rolled anew in tenths: a 4 gives 4 * 200 / 10 = 80. During
    // the countdown it has to stay at 0 until the timer refills it.
    if (activity::hoursOfOthers(player, event) > 0 && state["bossinfo.cd"].left() == 0)
        state["bossinfo.hp"] = player.roll(1, 9) * strength / 10;
    state["cfg"].tell({{"info", player.info(event)},
                       {"boss", strength},
                       {"boss_rwd", List{activity::prizeList(finds()), activity::prizeList(treasures())}},
                       {"rwd", activity::dailyTiers()}});
    for (const char* part : {"bag", "bossinfo", "score", "rwdLog", "shop", "exchange"}) state[part].send();
    for (const Id type : {1, 2}) rank(player, type);
}

static void pursue(Player& player) {
    activity::refuseAfterEnd(player, event);
    const Spot state = player["treasure"], boss = state["bossinfo"];
    // Must come before the payment, or clubs would be spent on thieves who are away.
    if (boss["cd"].left() > 0) refuse("毛贼还没有回来");
    const bool isHigh = player.arg("id") == 2;
    // Id 2 with type 1 takes five high clubs and hurts for 5 * 30 = 150; other values fall back to
    // the low club and to a single blow.
    const Id times = player.arg("type") == 1 ? 5 : 1, hurt = times * (isHigh ? 30 : 10);
    player.pay(isHigh ? highClub : lowClub, times);
    // The whole hurt counts, even beyond the strength that was left. The exchange works on the
    // first score, the ranking of all days on the second and today's ranking on the note, so all
    // three rise together, and before the rankings are told.
    for (const Spot& points : {state["score.score"], state["score.hdscore"], player.notes("robbery.today")})
        points += hurt;
    for (const Id type : {1, 2}) rank(player, type);
    boss["hp"] = std::max<Id>(0, boss["hp"] - hurt);
    const bool isWon = boss["hp"] == 0;
    state["fight"].tell({{"state", isWon ? 1 : 0}, {"hurt", hurt}});
    // One kind is picked and given as often as he struck, so five blows bring five of the same
    // find.
    player.grant(Item(player.pick(finds())).id, times);
    if (!isWon) return;
    player.grant(treasures());
    state["rwdLog"].append({{"name", player.user()["name"]}, {"item", treasures().front().id}});
    // The strength stays 0 until the handler that init registers under this same name sets it back
    // to 200.
    boss["cd"].start(10 * minute, "treasure_boss");
}

static void buy(Player& player) {
    activity::refuseAfterEnd(player, event);
    const Spot row = player["treasure.shop"].row(player.arg("id"));
    if (!row) refuse("没有这件东西");
    const Id count = activity::amountToBuy(player);
    // The price is read from the stored row, not from the request: three at 28 cost 84.
    player.pay(gold, count * row["need.count"]);
    player.grant(row["items.id"], count);
}

static void begin(Player& player) {
    const Spot state = player["treasure"];
    state["bag"] = {{"baozu", 8}, {"yanhua", 3}};
    state["bossinfo.hp"] = strength - activity::lead(player, event, 50);
    activity::hoursOfOthers(player, event);
    const Id yesterday = activity::lead(player, event, 400), today = activity::lead(player, event, 240);
    // The score of all days must equal the days it is made of: 400 from yesterday and 240 from
    // today make 640. The two parts are then stored where the rankings by day look for them.
    state["score"] = {{"score", activity::lead(player, event, 120)}, {"hdscore", yesterday + today}};
    activity::scoreOn(player, event, player.today() - day) = yesterday;
    player.notes("robbery.today") = today;
    state["exchange.list"] = activity::exchangeRows();
    for (const Id club : {lowClub, highClub})
        state["shop"].append({{"id", state["shop"].nextId()},
                              {"items", valueOf({club})},
                              {"need", valueOf({gold, club == lowClub ? 10 : 28})}});
    for (Id other = 1; other <= 3; ++other)
        state["rwdLog"].append({{"name", stranger(other)["name"]}, {"item", treasures().front().id}});
}

static void endDay(Player& player) {
    // The points are handed over before the note is cleared for the next day. Without an entry for
    // the event, clearing is all that happens.
    if (player.activity(event)) activity::endDay(player, event, player.notes("robbery.today"), bestOfDay);
    player.notes("robbery.today") = 0;
}

void init(Rules& rules) {
    rules.activity({.id = event, .type = 36, .title = "秘宝"});
    activity::paysPlaces(rules, event, pursuers);
    rules.holdBack("treasure");
    rules.counts(1, lowClub, "treasure.bag.baozu");
    rules.counts(1, highClub, "treasure.bag.yanhua");
    rules.veteran(begin);
    rules.hear("anew.422", [](Player& player, Id) {
        // Read before the removal, which takes the bag too. begin then puts in 8 and 3 and the old
        // ones are added, so 5 baozu left over make 13.
        const Value clubs = player["treasure.bag"];  // they stay his
        player["treasure"].remove();
        begin(player);
        for (const char* kind : {"baozu", "yanhua"}) player["treasure.bag"][kind] += clubs.whole(kind);
    });
    rules.onNewDay(endDay);
    rules.hear("over.422", [](Player& player, Id) { endDay(player); });
    rules.onTime("treasure_boss", [](Player& player, const Spot&) { player["treasure.bossinfo.hp"] = strength; });
    rules.on("huodong.hd422Info", tellAll);
    rules.on("huodong.hd422play", pursue);
    rules.on("huodong.hd422buy", buy);
    rules.on("huodong.hd422exchange", [](Player& player) {
        activity::exchange(player, player["treasure.exchange.list"], player["treasure.score.score"], "贡献值不足");
    });
    rules.on("huodong.hd422paihang", [](Player& player) { rank(player, player.arg("type")); });
}

}  // namespace server::robbery
