/*
 * Runs four features side by side: login gifts under a common hub, a daily fortune stick, a fete
 * around a boss, and a parade of servants. Each has an `Event` with a section of the player's
 * data, which its own function fills and its requests then change. Countdowns and new-day hooks
 * clear the daily parts, and where gifts may be left over they are sent on first. `withStick` lets
 * other code ask for the stick that the player has read today.
 */
#include "server/rules/nationalDay.h"
#include "server/rules/seasons.h"

namespace server::nationalDay {

// ---- the hub and its gifts

static constexpr Id hubId = 466;

// Adds the mornings counted so far to a head start and stops at 7, the number of gift boxes. A
// lead of 2 with 6 mornings gives 7, not 8.
static Id loginDays(Player& player) {
    return std::min<Id>(7, activity::lead(player, hubId, 2) + player.round(hubId)["mornings"]);
}

static void addHub(Rules& rules) {
    rules.activity({.id = hubId, .type = 53, .title = "举国同庆", .pindex = hubId});
    rules.on("huodong.hd466Info", [](Player& player) {
        const Spot hub = player.activity(hubId);
        List entries;
        // The five entries differ in id alone; their times are those of the hub.
        for (Id id = 1; id <= 5; ++id)
            entries.push_back({{"id", id}, {"sTime", toText(Id(hub["sTime"]))}, {"eTime", toText(Id(hub["eTime"]))}});
        player["gqhuodong.info"].tell(entries);
    });
    const activity::Event gifts(rules, {.id = 465, .type = 0}, "gqdlhuodong", [](Player& player, const Spot& section) {
        section["info"] = {{"brwd", activity::steps({1, 2, 3, 4, 5, 6, 7})},
                           {"day", loginDays(player)},
                           {"rwd", activity::lead(player, hubId, 1)}};
    });
    gifts.tellsAll();
    gifts.beginsAnewWith(hubId);
    gifts.on("Getrwd", [](Player& player, const Spot& section) {
        // Boxes are fetched in order, and `info.rwd` is the last one taken. With `rwd` 2 and `day`
        // 4, box 2 merely sends the section again, box 3 is paid, and box 4 is refused until 3 has
        // been fetched.
        const Id box = player.arg("id");
        if (box <= section["info.rwd"]) return section.send();
        if (box != section["info.rwd"] + 1 || box > section["info.day"]) refuse("还不能领取");
        section["info.rwd"] = box;
        // Boxes count from 1, `at` counts from 0.
        player.grant(section["info.brwd"].at(box - 1)["items"]);
    });
    rules.hear("over." + toText(hubId), [](Player& player, Id) {
        // Once the hub is over, the boxes between the last one taken and the day reached are sent
        // on.
        const Spot info = player["gqdlhuodong.info"];
        activity::sendOn(player, activity::unclaimedSteps(info["brwd"], info["rwd"], info["day"]));
    });
    rules.onNewDay([](Player& player) { player.round(hubId)["mornings"] += 1; });
    // Compares with `loginDays` directly, not with the copy in `info.day`, so the mark does not
    // depend on that copy being up to date.
    rules.hear("anything", [](Player& player, Id) {
        const Spot info = player["gqdlhuodong.info"];
        activity::setNews(player, hubId, info["rwd"] < loginDays(player));
    });
    // `loginDays` reads `mornings`, so the count above has to rise first for the new day to be
    // included.
    gifts.onNewDay([](Player& player, const Spot& section) { section["info.day"] = loginDays(player); });
}

// ---- the sticks

Id withStick(const Player& player, Stick stick, Id amount) {
    // Looks at `jq`, the stick that was read, not at `qq`, the one merely drawn. The doubling
    // relies on the order of the enum up to `wealth`. The fifth is rounded down: 104 becomes 104 +
    // 20 = 124.
    if (player["qqhuodong.info.jq.qian"] != Id(stick)) return amount;
    return stick <= wealth ? 2 * amount : amount + amount / 5;
}

// Serves as the event's filler and, through the timer, as its daily reset. Starting the countdown
// again under the same name is what keeps the days following one another.
static void newStickDay(Player& player, const Spot& section) {
    section["info.qq"] = {{"qian", 0}, {"money", 0}};
    section["info.jq.qian"] = 0;
    activity::startDay(player, section["info.cd"], "huodong_464_cd");
}

static void addSticks(Rules& rules) {
    const activity::Event sticks(rules, {.id = 464, .type = 7777777, .title = "每日求签"}, "qqhuodong", newStickDay);
    sticks.tellsAll();
    sticks.onPlay("Qiuqian", [](Player& player, const Spot& section) {
        // The price is 0 after the reset and rises by 20 with each draw: 0, 20, 40.
        const Id price = section["info.qq.money"];
        if (section["info.jq.qian"]) refuse("今日已经解签");
        player.pay(gold, price);
        // A new draw replaces the last one, so the player can go on drawing until he has one read.
        section["info.qq"] = {{"qian", player.roll(career, force)}, {"money", price + 20}};
    });
    sticks.onPlay("Jieqian", [](Player&, const Spot& section) {
        // 0 means that nothing has been drawn today, as the sticks start from 1.
        if (!section["info.qq.qian"]) refuse("请先求签");
        section["info.jq.qian"] = section["info.qq.qian"];
    });
    rules.onTime("huodong_464_cd", [](Player& player, const Spot&) { newStickDay(player, player["qqhuodong"]); });
}

// ---- the fete

static constexpr Id altar = 459, firecracker = 259, firework = 292, bossHealth = 1000;
static constexpr seasons::DailyRanks donors{altar, "score.hdscore", 500, 640, false, 923};

/// For whoever ends the rite.
static Items blessing() { return activity::things(3).times(5); }

static void fillFete(Player& player, const Spot& fete) {
    fete["cfg"] = {{"boss", bossHealth},
                   {"dayrwd", activity::steps({10, 50, 100, 200, 400, 800})},
                   {"boss_rwd", List{activity::prizeList(activity::things(8)), activity::prizeList(blessing())}},
                   {"rwd", activity::dailyTiers(donors.title)}};
    fete["shop"] = seasons::toolRows(firecracker, firework);
    fete["exchange.list"] = activity::exchangeRows();
    fete["bag"] = {{"baozu", 12}, {"yanhua", 6}};
    fete["score"] = {{"score", activity::lead(player, altar, 240)}, {"hdscore", donors.start(player)}};
    // The boss starts out already hurt by what others are taken to have done.
    fete["bossinfo"] = {{"hp", bossHealth - activity::lead(player, altar, 760)}, {"cd", {{"label", "gqjthuodong"}}}};
    fete["user.fq"] = activity::lead(player, altar, 30);
    fete["rwdLog"] = seasons::winners();
    activity::startDay(player, fete["cfg.day_cd"], "gqjthuodong_day");
    activity::hoursOfOthers(player, altar);
}

static void offer(Player& player, const Spot& fete) {
    const bool isPlain = player.arg("id") == 1;
    // Type 1 offers five at once: five fireworks are worth 250, a single firecracker 10.
    const Id count = player.arg("type") == 1 ? 5 : 1, worth = count * (isPlain ? 10 : 50);
    const Spot held = fete[isPlain ? "bag.baozu" : "bag.yanhua"];
    // `next` is set while the countdown to the next rite runs. Checked before `spend`, so that no
    // tool is used up in the pause.
    if (fete["bossinfo.cd.next"]) refuse("下一场祭礼尚未开始");
    spend(held, count, "道具不足");
    // The three totals serve different ends: the exchange draws on `score.score`, the ranking on
    // `score.hdscore`, and the day's boxes on `user.fq`.
    for (const char* points : {"score.score", "score.hdscore", "user.fq"}) fete[points] += worth;
    // Hit points stop at 0, while the offering counts in full: with 30 left, a firework still
    // earns 50.
    const Id left = std::max<Id>(0, fete["bossinfo.hp"] - worth);
    fete["bossinfo.hp"] = left;
    fete["fight"].tell({{"state", left == 0 ? 1 : 0}, {"hurt", worth}});
    player.grant(sumUp(seasons::draw(player, count)));
    if (left > 0) return;
    player.grant(blessing());
    // After five minutes the handler of the same name gives the boss its full strength back.
    fete["bossinfo.cd"].start(5 * minute, "gqjthuodong");
}

// Collects the boxes whose need has been reached and whose id is not yet in `user.myrwd`. The news
// mark, the end of the event and the end of the day share this one rule.
static Items unclaimedBoxes(const Spot& fete) {
    Items gifts;
    for (const Spot& box : fete["cfg.dayrwd"].rows())
        if (box["need"] <= fete["user.fq"] && !fete["user.myrwd"].find("id", box["id"])) gifts.add(box["items"]);
    return gifts;
}

static void claimBox(Player& player, const Spot& fete) {
    const Spot box = fete["cfg.dayrwd"].find("id", player.arg("id")), claimed = fete["user.myrwd"];
    if (!box || box["need"] > fete["user.fq"]) refuse("还不能领取");
    // A second claim sends the list again and pays nothing.
    if (claimed.find("id", box["id"])) return claimed.send();
    claimed.append({{"id", box["id"]}});
    player.grant(box["items"]);
}

static void addFete(Rules& rules) {
    const activity::Event event(rules, {.id = altar, .type = 56, .title = "祭天大典", .pindex = altar}, "gqjthuodong",
                                fillFete);
    event.on("Info", [=](Player& player, const Spot& fete) {
        // If hours have passed and no pause is running, the boss is found at 100 to 900 points. It
        // is not put at 0, because the pause and the blessing are started by `offer` alone.
        if (activity::hoursOfOthers(player, altar) > 0 && fete["bossinfo.cd"].left() == 0)
            fete["bossinfo.hp"] = player.roll(1, 9) * bossHealth / 10;
        fete["cfg.info"] = player.info(altar);
        fete.send();
        donors.tell(player, fete);
    });
    donors.addTo(event, "paihang");
    event.keeps({"bag.baozu", "bag.yanhua"});
    event.sendsOn(unclaimedBoxes);
    event.hasNews([](const Spot& fete) { return !unclaimedBoxes(fete).empty(); });
    event.onPlay("play", offer);
    event.on("getmyrwd", claimBox);
    event.on("exchange", [](Player& player, const Spot& fete) {
        activity::exchange(player, fete["exchange.list"], fete["score.score"]);
    });
    event.onPlay("buy", [](Player& player, const Spot& fete) {
        const Item tools = seasons::buyTools(player, fete["shop"]);
        fete[tools.id == firecracker ? "bag.baozu" : "bag.yanhua"] += tools.count;
    });
    rules.onTime("gqjthuodong", [](Player& player, const Spot&) { player["gqjthuodong.bossinfo.hp"] = bossHealth; });
    // The boxes are sent on before `user` is replaced, since they are worked out from it. The
    // points under `score` are left as they are.
    rules.onTime("gqjthuodong_day", [](Player& player, const Spot& countdown) {
        activity::sendOn(player, unclaimedBoxes(player["gqjthuodong"]));
        player["gqjthuodong.user"] = {{"fq", 0}, {"myrwd", List{}}};
        activity::startDay(player, countdown, "gqjthuodong_day");
    });
}

// ---- the parade

static void callServants(Player& player, const Spot& parade) {
    // The number of the day gives a start from 1 to 10, followed by eight ids in a row. A day
    // number ending in 4 calls servants 5 to 12.
    const Id first = player.today() / day % 10 + 1;
    List called;
    for (Id i = 0; i < 8; ++i) called.push_back({{"id", first + i}});
    parade["rand"] = called;
    parade["user"] = {{"paiqian", List{}}, {"shili", 0}, {"rwd", activity::dailyTiers()}};
}

static void dispatch(Player& player, const Spot& parade) {
    const Id id = player.arg("hid");
    const Spot servant = player["hero.heroList"].row(id), sent = parade["user.paiqian"];
    if (!servant || !parade["rand"].find("id", id)) refuse("今日没有点到这位门客");
    // Sending the same servant twice must not add his power again.
    if (sent.find("id", id)) return sent.send();
    const Id power = totalOf(servant["aep"]);
    sent.append({{"id", id}, {"hero_allep", power}});
    // Keeps `shili` equal to the sum of the stored powers, the value that `weigh` later works out
    // afresh.
    parade["user.shili"] += power;
}

/// Until they are compared in the evening, training counts.
static void weigh(Player& player, const Spot& parade) {
    constexpr Id contest = 20 * hour;
    // From 20 hours into the day the powers stay as they were last weighed.
    if (player.now() - player.today() >= contest) return;
    Id power = 0;
    // One statement stores the servant's present power in his entry and adds it to the sum.
    for (const Spot& one : parade["user.paiqian"].rows())
        power += one["hero_allep"] = totalOf(player["hero.heroList"].row(one["id"])["aep"]);
    parade["user.shili"] = power;
}

static void addParade(Rules& rules) {
    const activity::Event event(rules, {.id = 471, .type = 57, .title = "八旗阅兵", .pindex = 471}, "bqhuodong",
                                callServants);
    event.tellsAll("", weigh);
    event.onPlay("Paiqian", dispatch);
    seasons::DailyRanks{471, "user.shili", 1300000, 0, true}.addTo(event, "Paihang");
    // The filler also opens a new day, which empties the list of those sent and calls others.
    event.onNewDay(callServants);
}

void init(Rules& rules) {
    addHub(rules);
    addSticks(rules);
    addFete(rules);
    addParade(rules);
}

}  // namespace server::nationalDay
