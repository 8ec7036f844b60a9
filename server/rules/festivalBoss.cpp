// Eight festivals at which all work on one thing with bought tools: they wear a boss down, or build something up.
#include "conf/item.h"
#include "server/rules/activity.h"
#include "server/rules/charge.h"
#include "server/rules/prizes.h"

namespace server::festivalBoss {

// For a fight this is the strength the boss starts with, for the other festivals the amount of
// work that completes the thing; `leftOf` makes the two comparable.
constexpr Id full = 500, mostHeld = 99;  // of the cheapest tool

struct Festival {
    Id id;
    const char *section, *title;
    Id firstTool;  // of four
    bool hasRecharge;
    Id score, points;  // that the long-time player has brought in, and what is left of them

    bool isFight() const { return id == 280 || id == 282; }  // then `boss` counts down
    // After 120 units of work a fight holds 380 in `boss.boss` and a building festival holds 120;
    // for both, 380 is left. Callers that need to know whether the work is done ask this and not
    // `boss.boss`, whose direction differs.
    Id leftOf(const Spot& state) const { return isFight() ? state["boss.boss"] : full - state["boss.boss"]; }
};
// The tools of a festival have consecutive ids, 256 to 259 for the first one. The handlers made in
// `add` keep references to these entries, so the table needs static storage.
constexpr Festival festivals[] = {
    {280, "xghuodong", "赶年兽", 256, false, 740, 210}, {281, "doubleNinth", "重阳节", 300, true, 860, 360},
    {282, "penalize", "劝学记", 271, false, 980, 450},  {283, "nationalDay", "烟火会", 290, false, 610, 130},
    {284, "ThanksDay", "答谢会", 320, true, 1120, 290}, {286, "LabaDay", "腊八粥", 333, true, 1270, 520},
    {437, "zshuodong", "植树节", 351, true, 690, 180},  {456, "baixi", "戏班子", 361, true, 900, 410}};

// Row n offers tool `firstTool` + n - 1. The limit is divided by the row's number with
// whole-number division: 100, 50, 33 and 25. In a fight the last two rows get `is_limit` 0, since
// those tools come from the listeners in `add`.
static List shopRows(const Festival& festival) {
    const Item prices[] = {{silver, 5000}, {gold, 10}, {gold, 50}, {gold, 200}};
    List rows;
    for (Id id = 1; const Item& price : prices) {
        rows.push_back({{"id", id},
                        {"items", valueOf({festival.firstTool + id - 1})},
                        {"need", valueOf(price)},
                        {"is_limit", festival.isFight() && id > 2 ? 0 : 1},
                        {"limit", 100 / id},
                        {"max", id == 1 ? mostHeld : 0}});
        ++id;
    }
    return rows;
}

static void fill(Player& player, const Spot& section, const Festival& festival) {
    section["shop"] = shopRows(festival);
    section["exchange.list"] = activity::exchangeRows();
    section["cfg"].update({{"rwd", activity::ownAndUnionTiers()},
                           {"story", player.data("activity.story" + toText(festival.id))},
                           {"boss", full},
                           {"play_time", {{"startTime", 0}, {"endTime", 24}}}});  // whenever he comes to try it
    section["score"] = {{"score", activity::lead(player, festival.id, festival.points)},
                        {"hdscore", activity::lead(player, festival.id, festival.score)}};
    const Id done = activity::lead(player, festival.id, 180);
    // A lead of 180 leaves a boss with 320 of 500, while a building festival starts at 180.
    section["boss.boss"] = festival.isFight() ? full - done : done;
    // The returned hours are dropped here: the lead already includes the others' share, which
    // `help` would otherwise add a second time.
    if (done > 0) activity::hoursOfOthers(player, festival.id);  // theirs is in it
    for (Id i = 0; i < 4; ++i) {
        const Id tool = festival.firstTool + i;
        // The bag starts with 10, 8, 6 and 4 of the four tools, so each of them has a row from the
        // beginning.
        section["bag"].append(valueOf({tool, 10 - 2 * i}));
        section["rwdLog"].append({{"name", stranger(i + 1)["name"]}, {"uitem", tool}, {"item", 71 + i % 3}});
    }
    if (festival.id == 437 || festival.id == 456)
        section["cfg.cd"].start(player.activity(festival.id)["eTime"] - player.now(),
                                "huodong_" + toText(festival.id) + "_time");
    if (!festival.hasRecharge) return;
    section["cfg.recharge"] = activity::steps({60, 300, 980, 1980, 6480}, "money");
    // Converted from yuan to gold, because the listener at the end of `add` adds later purchases
    // to the same total.
    section["leiji.total"] = activity::lead(player, festival.id, charge::yuanSoFar * charge::goldForAYuan);
}

// Raises the count of a row that is already in the bag and appends none, unlike `buyTool`; it
// counts on the four rows that `fill` has put there.
static void addTools(const Spot& section, Id tool, Id more) { section["bag"].find("id", tool)["count"] += more; }

// What `openChest` pays, what `beginDay` sends on and what the `sendsOn` rule hands over all come
// from here, so that a chest is worth the same by each way.
static Items chest() { return {{gold, 100}, {77, 3}}; }
static bool isChestLeft(const Spot& section, const Festival& festival) {
    return festival.leftOf(section) <= 0 && !section["score.kill_rwd"];
}

// The chest has to be dealt with before `boss.boss` and `score.kill_rwd` are reset, as these two
// are what shows that it was earned and not yet opened. An ended festival returns at once and
// keeps its last state.
static void beginDay(Player& player, const Spot& section, const Festival& festival) {
    if (activity::hasEnded(player, festival.id)) return;
    if (isChestLeft(section, festival)) activity::sendOn(player, chest());
    if (festival.id == 283) addTools(section, festival.firstTool, 5);  // a gift for the day, its screen says
    section["shop"] = shopRows(festival);
    section["boss.boss"] = festival.isFight() ? full : 0;
    section["score.kill_rwd"] = 0;
}

/// By midnight the others do three quarters of it.
static void help(Player& player, const Spot& section, const Festival& festival) {
    // Multiplying before dividing keeps the fraction as long as possible: 12 hours give 12 * 500 *
    // 3 / 4 / 24 = 187, and 24 hours give 375. What remains is rounded down at each call.
    const Id work = activity::hoursOfOthers(player, festival.id, true) * full * 3 / 4 / 24;
    // Capped at what is left, so that a boss stops at 0 and a building at 500.
    section["boss.boss"] += (festival.isFight() ? -1 : 1) * std::min(work, festival.leftOf(section));
}

static bool hasNews(const Spot& section, const Festival& festival) {
    if (isChestLeft(section, festival)) return true;
    // `fill` sets up `cfg.recharge` just for festivals with a recharge, so the flag is asked
    // first.
    return festival.hasRecharge && activity::isRechargeDue(section["cfg.recharge"], section["leiji"]);
}

static void buyTool(Player& player, const Spot& section) {
    const Spot row = activity::takeOffer(section["shop"].row(player.arg("id")));
    const Id tool = row["items.id"];
    const Spot owned = section["bag"].find("id", tool);
    // A `max` of 0 means that there is no cap, as for the three dearer tools. Of the cheapest one
    // he may still buy the 99th, and is refused with 99 in the bag.
    if (row["max"] && owned && owned["count"] >= row["max"]) refuse("已达存储上限");
    player.pay(row["need"]);
    if (owned) owned["count"] += 1;
    else section["bag"].append(valueOf({tool}));
    player["msgwin.items"].tell(Items{{tool, 1}}.value());
}

static void play(Player& player, const Spot& section, const Festival& festival) {
    const Spot held = section["bag"].find("id", player.arg("id"));
    // Whole hours since the day began, 0 to 23. The end is exclusive, so the 0 and 24 from `fill`
    // let every hour pass.
    const Id hourNow = (player.now() - player.today()) / hour, left = festival.leftOf(section);
    if (hourNow < section["cfg.play_time.startTime"] || hourNow >= section["cfg.play_time.endTime"])
        refuse("现在不是活动时段");
    if (left <= 0) refuse("已经大功告成了");
    if (!held) refuse("道具不足");
    spend(held["count"], 1, "道具不足");
    // The last blow counts for the boss just as far as there is something left: a power of 30
    // against 10 left gives a step of 10. The scores below still get the full 30.
    const Id power = conf().item[player.arg("id")].power, step = std::min(power, left);
    const Value prize = player.pick(prizes::pool(12))["items"];
    section["boss.boss"] += festival.isFight() ? -step : step;
    // Comes after his own step and reads `leftOf` anew, so that he and the others together do no
    // more than was left.
    help(player, section, festival);
    section["score.score"] += power;
    section["score.hdscore"] += power;
    // Drops the oldest entry first, which holds the log at ten.
    if (section["rwdLog"].size() >= 10) section["rwdLog"].at(0).remove();
    section["rwdLog"].append({{"name", player.user()["name"]}, {"uitem", player.arg("id")}, {"item", prize["id"]}});
    player.grant(prize);
}

static void openChest(Player& player, const Spot& section, const Festival& festival) {
    if (festival.leftOf(section) > 0) refuse("宝箱还打不开");
    // A second request for the same chest pays nothing and just sends the score again. `beginDay`
    // clears the mark for the next boss.
    if (section["score.kill_rwd"]) return section["score"].send();
    section["score.kill_rwd"] = 1;
    player.grant(chest());
}

static Ranking helpers(Player& player, const Spot& section, const Festival& festival) {
    return activity::ranking(player, festival.id, section["score.hdscore"], 2400);
}

static Ranking unionsOf(Player& player, const Spot& section, const Festival& festival) {
    // His union is ranked by four times his own total: 740 points count as 2960.
    return activity::unionRanking(player, festival.id, 4 * section["score.hdscore"], 3000, 16000);
}

static void tellRankings(Player& player, const Spot& section, const Festival& festival) {
    helpers(player, section, festival).tell(section["scoreRank"], section["myScore"]);
    unionsOf(player, section, festival).tell(section["clublist"], section["myclubRid"]);
}

static void add(Rules& rules, const Festival& festival) {
    // Turns a rule that wants the festival into a handler without it. The rule is copied into the
    // handler, while the festival is kept by reference to its entry in `festivals`.
    const auto its = [&festival](auto rule) {
        return [&festival, rule](Player& player, const Spot& section) { return rule(player, section, festival); };
    };
    const activity::Event event(rules, {festival.id, 7, festival.title}, festival.section, its(fill));
    event.tellsAll("cfg.info", its(help));
    event.keeps({"bag." + toText(festival.firstTool) + ".count"}, mostHeld);
    for (Id i = 1; i < 4; ++i) event.keeps({"bag." + toText(festival.firstTool + i) + ".count"});
    event.onPlay("buy", buyTool);
    event.onPlay("play", its(play));
    event.on("Rwd", its(openChest));
    event.on("paihang", its(tellRankings));
    event.paysPlaces(its(helpers), its(unionsOf));
    event.on("exchange", [](Player& player, const Spot& section) {
        activity::exchange(player, section["exchange.list"], section["score.score"]);
    });
    event.onNewDay(its(beginDay));
    event.sendsOn([&festival](const Spot& section) {
        Items gifts;
        // This assignment has to stay ahead of the chest, which it would otherwise overwrite.
        if (festival.hasRecharge) gifts = activity::unclaimedRecharge(section["cfg.recharge"], section["leiji"]);
        if (isChestLeft(section, festival)) gifts.add(chest());
        return gifts;
    });
    event.hasNews([&festival](const Spot& section) { return hasNews(section, festival); });
    if (festival.isFight()) {  // its shop does not sell these two, and says where they come from
        event.hear("shop.shopGift", [&festival](const Spot& section, Id packs) {
            addTools(section, festival.firstTool + 2, 2 * packs);
        });
        // One of the fourth tool for any purchase, and one more for each full 1000: 2500 gives 1 +
        // 2 = 3.
        event.hear(charge::recharged, [&festival](const Spot& section, Id bought) {
            addTools(section, festival.firstTool + 3, 1 + bought / 1000);
        });
    }
    // Both fights have no recharge and leave here, so no festival hears `charge::recharged` twice.
    if (!festival.hasRecharge) return;
    event.on("getRwd", [](Player& player, const Spot& section) {
        activity::claimRecharge(player, section["cfg.recharge"], section["leiji"]);
    });
    event.hear(charge::recharged, [](const Spot& section, Id bought) { section["leiji.total"] += bought; });
}

void init(Rules& rules) {
    for (const Festival& festival : festivals) add(rules, festival);
}

}  // namespace server::festivalBoss
