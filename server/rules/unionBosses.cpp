// The union's bosses. The other members hit, too, but they leave the last blow to the player.
#include "conf/hero.h"
#include "conf/union.h"
#include "server/rules/fighters.h"
#include "server/rules/union.h"

namespace server::unionBosses {

using namespace union_;

static constexpr Id alive = 1, killed = 2, escaped = 3, eliteBoss = 14, quotaItem = 51;
static constexpr Id bossKilled = 3;  // in the union's log

static Spot bosses(Player& player) { return player["club.bossInfo"]; }
static Spot damageTo(Player& player, Id boss) { return player.notes("union.damage")["boss" + toText(boss)]; }
static Spot earnedFrom(Player& player, Id boss) { return player.notes("union.earned")["boss" + toText(boss)]; }
// The evening is half an hour before midnight: at 22:00 this gives 90 minutes, and from 23:30 on 0
// or less, which isNight takes as night.
static Id untilTheEvening(const Player& player) { return player.today() + day - 30 * minute - player.now(); }
static bool isNight(const Player& player) { return untilTheEvening(player) <= 0; }
// One for two million, rounded down, but at least 1 even for a blow of nothing, and 200 from 400
// million on.
static Id contributionFor(Id damage) { return std::clamp<Id>(damage / 2'000'000, 1, 200); }

/// The quota goes first. Returns how much of it.
static Id payGold(Player& player, Id price) {
    const Spot quota = ownUnion(player)["goldLimit"];
    // With 120 left of the quota, a price of 300 takes these 120 and 180 of his gold.
    const Id used = std::min<Id>(price, quota);
    quota.take(used);
    player.pay(gold, price - used);
    return used;
}

static void wake(Player& player, const row::UnionBoss& boss) {
    bosses(player).row(boss.id).update({{"hp", boss.hp}, {"type", alive}, {"money", 0}});
    bosses(player).row(boss.id)["ltime"].start(untilTheEvening(player), "clubbossltime");
    // A boss that is opened again starts afresh, so what was done to it before must not count in
    // rankHits.
    damageTo(player, boss.id) = earnedFrom(player, boss.id) = 0;
    // open compares this count with the number of openings allowed.
    const Spot counts = player["club.bossInfoList"], count = counts["list"].find("gid", boss.id);
    if (count) count["count"] += 1;
    else counts["list"].append({{"gid", boss.id}, {"count", 1}});
    counts["num"] = 1;
    counts.send();
}

static void bury(Player& player, const row::UnionBoss& boss) {
    const Spot record = bosses(player).row(boss.id);
    // What is below 0 is kept, so that rankHits can work out the others' part: of 1000 they took
    // 400, his blow of 700 leaves -100, and 1000 + 100 - 700 is 400 again.
    const Id hp = std::min<Id>(0, record["hp"]);  // the last blow may have been harder than it had to be
    // money becomes the price of opening it again, twice the first one.
    record.update({{"hp", hp}, {"type", killed}, {"money", 2 * boss.payDia}, {"ltime", {{"next", 0}}}});
}

static Items spoilsOf(const row::UnionBoss& boss) { return {{76, 2}, {silver, 10000 * boss.id}}; }

/// What his row promises goes to the union. Without a name it was the player.
static void kill(Player& player, const row::UnionBoss& boss, const std::string& killer = "") {
    bury(player, boss);
    ownUnion(player)["fund"] += boss.fund;
    // The spoils are only named in the log; hit is what grants them.
    addLog(player, {{"type", bossKilled}, {"num1", boss.id}, {"items", spoilsOf(boss).value()}, {"name", killer}});
    addExp(player, boss.exp);
}

static void open(Player& player) {
    const Spot club = ownUnion(player, deputy), record = bosses(player).row(player.arg("cbid"));
    const auto* boss = conf().unionBoss.find(player.arg("cbid"));
    if (!boss || boss->id == eliteBoss || boss->level > club["level"]) refuse("这个副本还开不了");
    if (record["type"] == alive) return bosses(player).send();
    const bool isAgain = record["type"] == killed, byFund = player.arg("type") == 2;
    const Id opened = player["club.bossInfoList.list"].find("gid", boss->id)["count"];
    // A record means that it has been opened today. Once more is possible only if it was killed,
    // with gold and not from the fund, and while the count is below the switch; an escaped one
    // stays shut until beginDay clears the records.
    if (record && (!isAgain || byFund || opened >= player.switchOf("clubBossNum"))) refuse("这个副本今日不能再开了");
    if (isNight(player)) refuse("夜深了，副本明日再开");
    if (byFund) {
        spend(club["fund"], boss->payFund, "帮会财富不足");
        addLog(player, {{"type", 4}, {"num1", 2}, {"num2", boss->id}});
    } else {
        Id price = isAgain ? Id(record["money"]) : boss->payDia;
        // With the switch on, the union's gold for the day has a limit: if it is 1000 and 900 are
        // paid already, a price of 300 becomes 100, and at the limit it becomes 0. beginDay sets
        // the sum back.
        if (player.switchOf("isClubLimitLowNo"))
            price = std::clamp<Id>(conf().union_[club["level"]].maxLimit - club["money"], 0, price);
        club["money"] += price;
        const Items quota{{quotaItem, payGold(player, price)}};
        addLog(player, {{"type", 4}, {"num1", price}, {"num2", boss->id}, {"items", quota.value()}});
    }
    wake(player, *boss);
}

static void addHit(Player& player, const char* log, Id servant, Id damage, const std::string& name = "") {
    addLog(player, {{"heroname", conf().hero[servant].name}, {"hit", damage}, {"name", name}}, log);
}

static std::vector<row::UnionBoss> bossesInReach(Player& player) {
    auto all = conf().unionBoss.rows();
    std::erase_if(all,
                  [&](const auto& boss) { return boss.id == eliteBoss || boss.level > ownUnion(player)["level"]; });
    return all;
}

// Without a union his post is 0, which would pass, so the callers ask ownUnion first.
static bool mayOpen(Player& player) { return player["club.memberInfo.post"] <= deputy; }

/// For a player who may not open them, the others have fought their way to the last one.
static void fightAhead(Player& player) {
    const auto all = bossesInReach(player);
    for (const auto& boss : all) {
        // What has a record is left alone, so looking again doesn't fight it twice. Bosses that a
        // new level brings into reach follow with the next look, since the list is made before the
        // kills.
        if (bosses(player).row(boss.id)) continue;
        wake(player, boss);
        if (boss.id != all.back().id) kill(player, boss, inTurn(comrades(player), boss.id).words("name"));
        else bosses(player).row(boss.id).update({{"hp", boss.hp / 5}, {"type", isNight(player) ? escaped : alive}});
    }
}

/// Each time he looks, the others have taken a quarter. Of the last one they leave him a blow once he has helped.
static void list(Player& player) {
    const Spot members = ownUnion(player)["members"];
    if (!mayOpen(player)) fightAhead(player);
    for (const Spot& boss : bosses(player).rows()) {
        const Id quarter = conf().unionBoss[boss["id"]].hp / 4;
        // Of 1000 the looks leave 750, 500 and 250. There it stays until he has struck it himself;
        // then the next look leaves 1, and after that the damage is 0.
        const Id damage = boss["hp"] > quarter ? quarter : damageTo(player, boss["id"]) ? boss["hp"] - 1 : 0;
        if (boss["type"] != alive || damage <= 0 || members.size() < 2) continue;
        boss["hp"] -= damage;
        addHit(player, "club.heroLog", 1, damage, members.at(1)["name"].text());
    }
    for (const char* part : {"bossInfo", "bossInfoList", "bossft"}) player["club"][part].send();
}

/// Returns the damage, for which he has got his contribution.
static Id strike(Player& player, const char* log) {
    const Id damage = fighters::strike(player, player["club.bossft"]);
    damageTo(player, player.arg("cbid")) += damage;
    // Summed blow by blow, not worked out from the total: two blows of one million earn 1 each,
    // while two million at once earn just 1.
    earnedFrom(player, player.arg("cbid")) += contributionFor(damage);
    contribute(player, contributionFor(damage));
    addHit(player, log, player.arg("id"), damage);
    player.did("union.damage", damage);
    return damage;
}

static void hit(Player& player) {
    ownUnion(player);
    const Spot record = bosses(player).row(player.arg("cbid"));
    if (record["type"] != alive) refuse("首领已经不在了");
    const auto& boss = conf().unionBoss[player.arg("cbid")];
    const Id damage = strike(player, "club.heroLog");
    const bool dies = damage >= record["hp"];
    const Items spoils = dies ? spoilsOf(boss) : Items{{silver, 1000}};
    player.grant(spoils);
    player["club.win.cbosspkwin"].tell(
        {{"id", boss.id}, {"hit", damage}, {"gx", contributionFor(damage)}, {"items", spoils.value()}});
    // May go below 0. It has to be done before kill, as bury keeps what is below 0.
    record["hp"] -= damage;
    if (!dies) return;
    player.state = 2;
    kill(player, boss);
    player.did("union.bossKilled");
}

/// As the union's log tells it, as long as it does.
static std::string killerOf(Player& player, Id boss, const std::string& strongest) {
    // The log has the newest first, so of a boss killed twice the later killer is found. Once the
    // kill has fallen out of the log, the strongest gets the name.
    for (const Spot& entry : player["club.clubLog"].rows())
        if (entry["type"] == bossKilled && entry["num1"] == boss) return entry["name"].text();
    return strongest;
}

static void rankHits(Player& player) {
    const Id id = player.arg("id"), own = damageTo(player, id);
    const Spot record = bosses(player).row(id);
    // What is missing of its hp and was not done by him. The elite boss has no record among these,
    // so the others get no share in it.
    const Id byOthers = record ? conf().unionBoss[id].hp - record["hp"] - own : 0;
    List all;
    for (const Value& one : shares(player, own, byOthers)) {
        const Id hit = one.whole("num");
        const bool isOwn = one.whole("uid") == player.user()["uid"];
        const Id earned = isOwn ? Id(earnedFrom(player, id)) : contributionFor(hit);
        all.push_back({{"uid", one["uid"]}, {"name", one["name"]}, {"hit", hit}, {"gx", earned}});
    }
    const std::string strongest = own > 0 || all.empty() ? player.user()["name"].text() : all.front().words("name");
    const std::string killer = record["type"] == killed ? killerOf(player, id, strongest) : "";
    player["club.uidLog"].tell({{"kill", killer}, {"list", all}});
}

// ---- the elite boss

static Spot eliteRecord(Player& player) { return player["club.bigBossInfo"].row(eliteBoss); }
static bool isEliteInReach(Player& player) { return ownUnion(player)["level"] >= conf().unionBoss[eliteBoss].level; }

static bool areAllKilled(Player& player) {
    // One that has escaped doesn't count as killed and keeps the elite boss away.
    return std::ranges::all_of(bossesInReach(player),
                               [&](const auto& boss) { return bosses(player).row(boss.id)["type"] == killed; });
}

// It gets no hp: it stands until the evening, however hard it is hit.
static void wakeElite(Player& player) {
    eliteRecord(player)["type"] = alive;
    eliteRecord(player)["ltime"].start(untilTheEvening(player), "clubbigbossltime");
}

static void showElite(Player& player) {
    const bool isDue = isEliteInReach(player) && !mayOpen(player) && !isNight(player);
    // Who may not open it finds it open without paying, once the bosses in reach are dead.
    if (isDue && !eliteRecord(player) && areAllKilled(player)) wakeElite(player);
    player["club.bigBossInfo"].send();
}

static void openElite(Player& player) {
    ownUnion(player, player.switchOf("clubBigBossPost") ? leader : deputy);
    if (eliteRecord(player)) return player["club.bigBossInfo"].send();
    if (!isEliteInReach(player)) refuse("帮会等级不足");
    if (!areAllKilled(player)) refuse("请先击败全部普通副本");
    if (isNight(player)) refuse("夜深了，副本明日再开");
    // payFund is paid in gold here, the quota first, and only after the checks; a repeated request
    // has returned above.
    payGold(player, conf().unionBoss[eliteBoss].payFund);
    wakeElite(player);
}

static void hitElite(Player& player) {
    ownUnion(player);
    if (!eliteRecord(player)) refuse("精英副本尚未开启");
    const Id damage = strike(player, "club.bigHeroLog");
    player.grant({{silver, 500}, {65, 1}});
    player["club.bigWin.cbosspkwin1"].tell({{"id", eliteBoss}, {"hit", damage}, {"gx", contributionFor(damage)}});
}

static void beginDay(Player& player) {
    for (const char* part : {"bossInfo", "bigBossInfo", "bossft", "heroLog", "bigHeroLog"})
        player["club"][part] = List{};
    player["club.bossInfoList"] = {{"num", 0}, {"list", List{}}};
    // ownUnion would refuse a player without a union, hence the question first.
    if (player["club.memberInfo.cid"]) ownUnion(player)["money"] = 0;
}

/// Five are dead, the sixth nearly, and the seventh still sleeps.
static void fightForVeteran(Player& player) {
    constexpr Id last = 6;
    for (Id id = 1; id <= last; ++id) {
        wake(player, conf().unionBoss[id]);
        // bury and not kill, so that the union's fund, exp and log stay as they are.
        if (id < last) bury(player, conf().unionBoss[id]);
    }
    bosses(player).row(last)["hp"] = conf().unionBoss[last].hp / 5;
    // at(0) is the player himself, whom join has put first; at(1) to at(4) get hits of 82.6 to
    // 206.5 million.
    for (Id seat = 0; seat < 4; ++seat)
        addHit(player, "club.heroLog", seat + 2, 41'300'000 * (seat + 2),
               ownUnion(player)["members"].at(seat + 1)["name"].text());
}

void init(Rules& rules) {
    rules.on("club.clubBossInfo", list);
    rules.on("club.clubBossOpen", open);
    rules.on("club.clubBossPK", hit);
    rules.on("club.clubBossHitList", rankHits);
    rules.on("club.clubBosslog", sends("heroLog"));
    rules.on("club.clubHeroCone", [](Player& player) { fighters::revive(player, player["club.bossft"]); });
    rules.on("club.clubBigBossInfo", showElite);
    rules.on("club.clubBigBossOpen", openElite);
    rules.on("club.clubBigBossPK", hitElite);
    rules.on("club.clubBigBossHitList", rankHits);
    rules.on("club.clubBigBosslog", sends("bigHeroLog"));
    // Those already killed stay killed; who is still alive when his time is up escapes.
    rules.onTime("clubbossltime", [](Player& player, const Spot&) {
        for (const Spot& boss : bosses(player).rows())
            if (boss["type"] == alive && boss["ltime"].left() == 0) boss["type"] = escaped;
    });
    rules.onTime("clubbigbossltime", [](Player& player, const Spot&) { player["club.bigBossInfo"] = List{}; });
    rules.onNewDay(beginDay);
    // The sums of damage travel with the bosses, since rankHits sets them against each other.
    rules.hear("union.changed", [](Player& player, Id left) {
        bringBack(
            player, left, "bosses",
            {bosses(player), player["club.bossInfoList"], player["club.bigBossInfo"], player.notes("union.damage"),
             player.notes("union.earned"), player["club.heroLog"], player["club.bigHeroLog"]});
    });
    // Late, because the union and its members have to be there first.
    rules.veteran(fightForVeteran, Rules::late);
}

}  // namespace server::unionBosses
