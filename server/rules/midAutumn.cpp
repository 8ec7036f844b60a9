/*
 * Runs an event in which the player drinks wine for points, searches for a rabbit and fetches
 * gifts for enough finds or enough recharging. `init` ties the requests to the section
 * "zqhuodong", where `fill` writes the limits under `cfg` and the player's counters under `user`.
 * `hasFoundEnough` and `hasPaidEnough` compare the two and decide alike about claims, the news
 * mark and the gifts sent on. When the day's countdown ends, `beginDay` posts an unclaimed rabbit
 * gift, resets the day's counters and starts the next countdown.
 */
#include "server/rules/charge.h"
#include "server/rules/seasons.h"
#include "server/rules/wives.h"

namespace server::midAutumn {

static constexpr seasons::DailyRanks ranks{346, "user.score", 400, 520};
static constexpr Id plainWine = 302, osmanthusWine = 227, costume = 1219, freeSearches = 3;
static constexpr Id intimacyOfADrink = 2;

static void fill(Player& player, const Spot& moon) {
    // The `use` ids are those that `drink` receives: 2 takes the osmanthus wine, anything else the
    // plain one.
    moon["cfg"] = {{"use", List{{{"id", 1}, {"need", plainWine}}, {{"id", 2}, {"need", osmanthusWine}}}},
                   {"shop", seasons::toolRows(plainWine, osmanthusWine)},
                   {"exchange", activity::exchangeRows()},
                   {"rand_get", activity::things(8).value()},
                   {"seek_rwd", activity::things(3).times(2).value()},
                   {"seek_need", 3},
                   {"recover_money", 50},
                   {"cz_money", 300},
                   {"rwd", activity::dailyTiers()}};
    moon["user"] = {{"score", ranks.start(player)},
                    {"hd_score", activity::lead(player, ranks.event, 160)},
                    {"num", freeSearches},
                    {"rabbit", activity::lead(player, ranks.event, 2)},
                    {"cz_money", activity::lead(player, ranks.event, charge::yuanSoFar)},
                    {"items", List{{{"id", plainWine}, {"num", 6}}, {{"id", osmanthusWine}, {"num", 4}}}}};
    for (const Value& one : seasons::winners()) moon["rwdLog"].append(one.with({{"itemid", intimacyOfADrink}}));
    activity::startDay(player, moon["cfg.today"], "huodong_346_day");
}

static bool hasFoundEnough(const Spot& moon) { return moon["user.rabbit"] >= moon["cfg.seek_need"]; }
static bool hasPaidEnough(const Spot& moon) { return moon["user.cz_money"] >= moon["cfg.cz_money"]; }

static void drink(Player& player, const Spot& moon) {
    const bool isTogether = player.arg("id") == 2;
    const Spot held = moon["user.items"].row(isTogether ? osmanthusWine : plainWine)["num"];
    spend(held, 1, "道具不足");
    if (isTogether && !moon["user.wife"]) refuse("尚未邀请佳人");
    // Both totals grow alike, by 50 with company and 10 alone; `ranks` works with `user.score`.
    for (const char* points : {"user.score", "user.hd_score"}) moon[points] += isTogether ? 50 : 10;
    const Items won = sumUp(seasons::draw(player, isTogether ? 5 : 1));
    player.grant(won);
    // Here the companion's id stands in the place of an item id, and the amount is intimacy.
    if (isTogether) player.grant({{moon["user.wife"], intimacyOfADrink, reward::intimacy}});
    moon["win"].tell({{"items", won.value()}});
}

/// The last free search always finds the rabbit.
static void search(Player& player, const Spot& moon) {
    constexpr Id rabbit = 1;
    // Settled before `payForTry`, because the test needs the number of searches left before this
    // one. At 1 the rabbit is certain; at other counts it is one chance in four.
    const Id outcome = moon["user.num"] == 1 ? rabbit : player.roll(1, 4);
    seasons::payForTry(player, moon);
    // The comparison adds 1 for a rabbit and 0 otherwise.
    moon["user.rabbit"] += outcome == rabbit;
    player.grant(seasons::draw(player, 1));
    moon["win"].tell({{"gift", {{"id", outcome}}}});
}

static void beginDay(Player& player, const Spot& countdown) {
    const Spot moon = player["zqhuodong"];
    // Has to come before the reset below, which clears both the finds and the mark that the gift
    // was fetched.
    if (hasFoundEnough(moon) && !moon["user.lq"])
        player.post("玉兔的谢礼", "玉兔等到三更，不见大人来取谢礼，便自己抱着送到了府上。门房留它喝茶，它说还要捣药。",
                    moon["cfg.seek_rwd"]);
    // `update` names just the daily fields, so points, wine and the recharge total carry over.
    // After the end of the event the free searches stay at 0.
    moon["user"].update(
        {{"num", activity::hasEnded(player, ranks.event) ? 0 : freeSearches}, {"rabbit", 0}, {"lq", 0}});
    activity::startDay(player, countdown, "huodong_346_day");
}

void init(Rules& rules) {
    const activity::Event event(rules, {.id = ranks.event, .type = 41, .title = "中秋", .pindex = 346}, "zqhuodong",
                                fill);
    event.tellsAll();
    event.hasNews([](const Spot& moon) {
        return moon["user.num"] || (hasFoundEnough(moon) && !moon["user.lq"]) ||
               (hasPaidEnough(moon) && !moon["user.cz_rwd"]);
    });
    event.onPlay("play", drink);
    event.onPlay("SeekRabbit", search);
    event.on("exchange", seasons::exchangeCounted);
    ranks.addTo(event, "Paihang");
    // Builds one path for each wine, such as "user.items.302.num".
    for (const Id wine : {plainWine, osmanthusWine}) event.keeps({"user.items." + toText(wine) + ".num"});
    event.onPlay("buy", [](Player& player, const Spot& moon) {
        const Item tools = seasons::buyTools(player, moon["cfg.shop"]);
        // The shop is made from the same two wines as the player's stock, so the bought id leads
        // to its row.
        moon["user.items"].row(tools.id)["num"] += tools.count;
    });
    event.on("SetWife", [](Player& player, const Spot& moon) {
        moon["user.wife"] = wife::atHome(player, player.arg("wid"))["id"];
    });
    rules.hear("wife.banish", [](Player& player, Id) {  // she fasts
        // `guest` refers to the stored field, so writing 0 takes back the invitation and `drink`
        // asks for a new one.
        const Spot guest = player["zqhuodong.user.wife"];
        if (guest == player.arg("wid")) guest = 0;
    });
    event.on("GetSeekRwd", [](Player& player, const Spot& moon) {
        seasons::claimOnce(player, moon["user.lq"], hasFoundEnough(moon), moon["cfg.seek_rwd"]);
    });
    // `cz_rwd` is not reset by `beginDay`, unlike `lq`, so this gift is not renewed daily.
    event.on("GetRwd", [](Player& player, const Spot& moon) {
        seasons::claimOnce(player, moon["user.cz_rwd"], hasPaidEnough(moon), {{costume, 1}});
    });
    event.sendsOn([](const Spot& moon) {
        Items gifts = hasFoundEnough(moon) && !moon["user.lq"] ? Items(moon["cfg.seek_rwd"]) : Items();
        if (hasPaidEnough(moon) && !moon["user.cz_rwd"]) gifts.push_back({costume});
        return gifts;
    });
    rules.onTime("huodong_346_day", beginDay);
    // Turns the gold bought into yuan, the unit in which `cfg.cz_money` sets the goal.
    event.hear(charge::recharged,
               [](const Spot& moon, Id bought) { moon["user.cz_money"] += bought / charge::goldForAYuan; });
}

}  // namespace server::midAutumn
