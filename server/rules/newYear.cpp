// The beast of New Year's Eve, and the dumplings of the lantern festival.
#include "server/rules/prizes.h"
#include "server/rules/seasons.h"
#include "server/rules/union.h"

namespace server::newYear {

static constexpr seasons::DailyRanks ranks{298, "score.hdscore", 400, 540};
// `full` is the top of `bossinfo.hp`, which rises from 0 here: the beast is driven off when it
// gets there.
static constexpr Id lanterns = 330, full = 100;

// Gives the place in the bag itself, so that callers can spend from it or add to it. It reads the
// request's "id", where 1 means "baozu" and anything else "yanhua".
static Spot crackersOf(Player& player) { return player["newyear.bag"][player.arg("id") == 1 ? "baozu" : "yanhua"]; }

// Works both for the first day and as the timer's handler. Once the event has ended no further
// countdown is started.
static void beginDay(Player& player, const Spot& cd) {
    if (!activity::hasEnded(player, ranks.event)) activity::startDay(player, cd, "newYear_day");
}

/// What that place of the tool's prizes holds.
static void noteFright(const Spot& eve, const Value& who, Id tool, Id place) {
    // Tool and place count from 1, while `at` counts from 0.
    const Spot prize = eve["cfg.boss_rwd"].at(tool - 1)["list"].at(place - 1)["items.id"];
    eve["rwdLog"].append({{"name", who["name"]}, {"uitem", tool}, {"item", Id(prize)}});
    // Bounds the log, which would otherwise grow with each cracker.
    eve["rwdLog"].keepLast(10);
}

static void fillBeast(Player& player, const Spot& eve) {
    // Written first, because the countdown lies inside `cfg` and `noteFright` looks up its prizes
    // there.
    eve["cfg"] = {{"boss", full},
                  {"boss_rwd", List{Value{{"list", prizes::pool(7)}}, Value{{"list", prizes::pool(12, "id", 4)}}}},
                  {"rwd", activity::dailyTiers()}};
    beginDay(player, eve["cfg.day_cd"]);
    activity::hoursOfOthers(player, ranks.event);
    // Divided by 2.0 to keep halves, since `frighten` also adds in steps of 2.5.
    eve["bossinfo"] = {{"hp", activity::lead(player, ranks.event, 55) / 2.0}, {"cd", {{"label", "newyear"}}}};
    eve["bag"] = {{"baozu", 6}, {"yanhua", 2}};
    eve["score"] = {{"score", activity::lead(player, ranks.event, 240)}, {"hdscore", ranks.start(player)}};
    eve["exchange.list"] = activity::exchangeRows();
    // The price is 20 for id 1 and 80 for id 2. The same loop puts two strangers into the log, so
    // that it does not start out empty.
    for (Id id = 1; id <= 2; ++id) {
        eve["shop"].append(
            {{"id", id}, {"items", valueOf({id == 1 ? 259 : 292})}, {"need", valueOf({gold, 20 * id * id})}});
        noteFright(eve, stranger(id), id, id + 1);
    }
}

static void frighten(Player& player, const Spot& eve) {
    // Tool 1 rolls a grade from 1 to 3 and hurts as much; tool 2 rolls 2 to 5 and hurts double, 4
    // to 10.
    const Id tool = player.arg("id") == 1 ? 1 : 2, grade = player.roll(tool, 2 * tool + 1), hurt = tool * grade;
    // Comes before `spend`, so that no cracker is lost while the beast is away.
    if (eve["bossinfo.cd"].left() > 0) refuse("年兽还躲在山里");
    spend(crackersOf(player), 1, "道具不足");
    // A hurt of 4 adds 10, so 95 becomes 100 and not 105. The points below still count the whole
    // hurt.
    const double taken = std::min<double>(full, eve["bossinfo.hp"].real() + 2.5 * static_cast<double>(hurt));
    eve["bossinfo.hp"] = taken;
    // Tells the grade that was rolled, not the hurt worked out from it.
    eve["fight"].tell({{"state", Id(taken >= full)}, {"hurt", grade}});
    eve["score.score"] += 10 * hurt;
    eve["score.hdscore"] += 10 * hurt;
    if (taken >= full) eve["bossinfo.cd"].start(5 * minute, "newyear");
    // The first place drawn is the one that goes into the log, next to the player's name.
    noteFright(eve, player.card(), tool, prizes::draw(player, eve["cfg.boss_rwd"].at(tool - 1)["list"]).front());
}

static void buyCrackers(Player& player, const Spot& eve) {
    // The shop's ids are the same 1 and 2 that `crackersOf` understands, so one argument picks
    // both the price and the place in the bag.
    const Spot row = eve["shop"].row(player.arg("id"));
    if (!row) refuse("没有这件东西");
    const Id count = activity::amountToBuy(player);
    player.pay(gold, row["need.count"] * count);
    crackersOf(player) += count;
}

static void addEve(Rules& rules) {
    const activity::Event event(rules, {ranks.event, 19, "新年夜"}, "newyear", fillBeast);
    event.tellsAll("cfg.info", [](Player& player, const Spot& eve) {
        // After some hours away the player finds the beast at 10 to 90, short of `full`, so the
        // last blow and the pause that follows come from `frighten`.
        if (activity::hoursOfOthers(player, ranks.event) > 0 && eve["bossinfo.cd"].left() == 0)
            eve["bossinfo.hp"] = player.roll(1, 9) * full / 10;
    });
    event.onPlay("play", frighten);
    event.onPlay("buy", buyCrackers);
    ranks.addTo(event, "paihang");
    event.keeps({"bag.baozu", "bag.yanhua"});
    event.on("exchange", [](Player& player, const Spot& eve) {
        // Purchases draw on `score.score`; the ranking has its own total in `score.hdscore`.
        activity::exchange(player, eve["exchange.list"], eve["score.score"]);
    });
    // The pause is over and the beast is back without a scratch, which here means 0.
    rules.onTime("newyear", [](Player& player, const Spot&) { player["newyear.bossinfo.hp"] = 0; });
    rules.onTime("newYear_day", beginDay);
}

// ---- the lanterns

static bool isInUnion(const Player& player) { return player["club.memberInfo.cid"] != 0; }

static void fillPot(Player& player, const Spot& fair) {
    const Value cfg{{"mrwd", prizes::pool(6)},
                    {"xrwd", prizes::pool(10, "id", 4)},
                    {"crwd", activity::steps({200, 500, 1000, 1600, 2400, 3500, 5000, 8000}, "jifen")},
                    {"shop", {{"list", activity::exchangeRows()}}},
                    {"need", {{"one", 30}, {"ten", 300}, {"mscore", 2}, {"xscore", 10}, {"gscore", 200}}}};
    // Has to be in place before the log below, which takes its prizes from the lists in `cfg`.
    fair["yuanxiao"] = {{"hasmf", 25},
                        {"hasxl", 3},
                        {"cons", activity::lead(player, lanterns, 260)},
                        {"leftCons", activity::lead(player, lanterns, 180)},
                        {"clubCons", isInUnion(player) ? activity::lead(player, lanterns, 260) : 0},
                        {"cfg", cfg}};
    for (const Value& row : seasons::winners("id")) {
        // Even places used flour and odd ones filling: place 4 has type 1, place 3 has type 2.
        const Id place = row.whole("id"), type = 1 + place % 2;
        const Spot prize = fair[type == 1 ? "yuanxiao.cfg.mrwd" : "yuanxiao.cfg.xrwd"].at(place)["items"];
        fair["yxzmd"].append(row.with({{"num", 1}, {"type", type}, {"list", List{prize.value()}}}));
    }
}

// Adds what the others in the union cooked since the last look, about 33 points an hour.
// Multiplying first keeps the loss small: 1 hour gives 33, 3 hours give 100.
static void cookMeanwhile(Player& player, const Spot& fair) {
    const Id hours = activity::hoursOfOthers(player, lanterns);
    if (isInUnion(player)) fair["yuanxiao.clubCons"] += hours * 100 / 3;
}

static void handIn(Player& player, const Spot& fair) {
    const bool isFlour = player.arg("type") == 1;
    const Spot pot = fair["yuanxiao"], held = pot[isFlour ? "hasmf" : "hasxl"];
    const Spot pool = pot[isFlour ? "cfg.mrwd" : "cfg.xrwd"];
    // Flour brings 2 points apiece and filling 10, so ten of each are worth 20 and 100.
    const Id count = prizes::times(player), points = count * pot[isFlour ? "cfg.need.mscore" : "cfg.need.xscore"];
    spend(held, count, "道具不足");
    cookMeanwhile(player, fair);
    // `cons` keeps the whole of what he has earned and is measured against `gscore`, while
    // `leftCons` is what the exchange draws on.
    for (const char* counter : {"cons", "leftCons"}) pot[counter] += points;
    if (isInUnion(player)) pot["clubCons"] += points;
    fair["win"].tell(prizes::thingsOf(pool, prizes::draw(player, pool)));
}

static bool hasHelpedEnough(const Spot& fair) {
    const Spot pot = fair["yuanxiao"];
    // The first test keeps a total of 0 from passing where the limit reads as 0 too.
    return pot["cons"] && pot["cons"] >= pot["cfg.need.gscore"];
}

/// `getClub` is the last step that has been paid.
static bool isUnionStepDue(const Spot& fair) {
    // After the last step there is no next row, which gives false and ends the loop in `takeDue`.
    const Spot pot = fair["yuanxiao"], next = pot["cfg.crwd"].row(pot["getClub"] + 1);
    return next && next["jifen"] <= pot["clubCons"];
}

/// What the union's steps pay that it has reached since he last claimed.
static Items takeDue(const Spot& fair) {
    // Moves `getClub` forward while it collects, so a second call finds nothing and the caller
    // must hand over what it gets. With 1200 points and `getClub` 0, the steps at 200, 500 and
    // 1000 are paid and `getClub` becomes 3.
    const Spot pot = fair["yuanxiao"];
    Items gifts;
    for (; isUnionStepDue(fair); pot["getClub"] += 1) gifts.add(pot["cfg.crwd"].row(pot["getClub"] + 1)["items"]);
    return sumUp(gifts);
}

static void claimForUnion(Player& player, const Spot& fair) {
    if (!isInUnion(player)) refuse("加入帮会后才能领取");
    if (!hasHelpedEnough(fair)) refuse("个人积分不足");
    // Comes after the refusals above, because it marks the steps as paid.
    const Items gifts = takeDue(fair);
    if (gifts.empty()) refuse("还没有可以领取的奖励");
    player.grant(gifts);
}

/// What the union has reached and he has not fetched, as soon as the event is over.
static void postUnclaimed(Player& player) {
    const Spot fair = player["yxhuodong"];
    if (!hasHelpedEnough(fair)) return;
    // Brings the union's total up to date first, so that steps reached in the last hours are
    // included.
    cookMeanwhile(player, fair);
    if (const Items gifts = takeDue(fair); !gifts.empty())
        player.post("元宵的赏赐", "锅底朝天，汤圆一个不剩。帮会挣来的赏赐还剩大人的一份，厨子用蒸笼装着送来了。",
                    gifts);
}

/// It falls to him elsewhere, once he has been to the cook.
static void addFlour(Rules& rules) {
    constexpr Id flour = 346;
    // Ties the flour item to the counter that `handIn` spends from.
    rules.counts(1, flour, "yxhuodong.yuanxiao.hasmf");
    for (const char* deed : {"daily.gettask", "club.dayGongXian", "feast.joined", "taofa.won", "trade.won",
                             "wordboss.hitmenggu", "wordboss.hitgeerdan", "club.clubBossPK"})
        rules.hear(deed, [](Player& player, Id) {
            // `crwd` exists once `fillPot` has run, so a deed brings no flour before that, nor
            // after the end of the event.
            if (player["yxhuodong.yuanxiao.cfg.crwd"] && !activity::hasEnded(player, lanterns))
                player.grant({{flour, 2}});
        });
}

static void buyFilling(Player& player, const Spot& fair) {
    const Id count = activity::amountToBuy(player);
    // Filling has a fixed price of 30 gold apiece, taken from the settings that `fillPot` wrote.
    player.pay(gold, fair["yuanxiao.cfg.need.one"] * count);
    fair["yuanxiao.hasxl"] += count;
}

static void addLanterns(Rules& rules) {
    const activity::Event event(rules, {lanterns, 20, "元宵灯会"}, "yxhuodong", fillPot);
    event.tellsAll("yuanxiao.cfg.info", cookMeanwhile);
    event.keeps({"yuanxiao.hasmf", "yuanxiao.hasxl"});
    event.onPlay("Up", handIn);
    event.on("Get", claimForUnion);
    event.onPlay("Buy", buyFilling);
    event.on("exchange", [](Player& player, const Spot& fair) {
        activity::exchange(player, fair["yuanxiao.cfg.shop.list"], fair["yuanxiao.leftCons"]);
    });
    // Asks the same two questions as `claimForUnion`, but through `isUnionStepDue`, since
    // `takeDue` would mark the steps as paid.
    event.hasNews([](const Spot& fair) { return hasHelpedEnough(fair) && isUnionStepDue(fair); });
    rules.hear("union.changed", [](Player& player, Id left) {
        if (player["yxhuodong"]) union_::bringBack(player, left, "pot", {player["yxhuodong.yuanxiao.clubCons"]});
    });
    // The number in the event's name is the value of `lanterns`, so the two have to change
    // together.
    rules.hear("ended.330", [](Player& player, Id) { postUnclaimed(player); });
}

void init(Rules& rules) {
    addEve(rules);
    addLanterns(rules);
    addFlour(rules);
}

}  // namespace server::newYear
