// The hunt for rebels. Explores find a boss and a box in turn; the union has found some already.
#include "conf/rebel.h"
#include "server/rules/activity.h"
#include "server/rules/fighters.h"
#include "server/rules/prizes.h"
#include "server/rules/union.h"

namespace server::rebel {

// The values of `box` and `boss` matter: `turn % 2` is used directly as a type, and `boss + box -
// type` gives the other one. The names "ended.338" and "anew.338" in init must follow `event`.
static constexpr Id event = 338, box = 0, boss = 1, chief = 1, weakestBoss = 7, mostExplores = 3, topScore = 5200;
static constexpr Id running = 2, over = 3;
static constexpr Id score = 47, title = 917;

static Spot state(Player& player) { return player["peacekingdom"]; }

// A new find has no `hurt` yet, which counts as 0. Damage may exceed `hp`, so this compares and
// does not test for equality.
static bool stands(const Spot& find) { return Id(find["hurt"]) < Id(find["hp"]); }
// Boxes also have a `tid` of 1, so the type has to be tested too.
static bool isChief(const Spot& find) { return find["t"] == boss && find["tid"] == chief; }

static Spot addFind(Player& player, Id type, Id typeId, const Value& finder) {
    const Spot finds = state(player)["enemy"];
    // The noted number keeps ids from being used twice after finds have left the list with a
    // change of union. The damage notes in "rebel.hurts" go by these ids.
    const Id id = std::max<Id>(finds.nextId(), player.notes("rebel.nextFind"));
    // Each step down in type has four times the strength: type 7 has 4 million, type 6 has 16
    // million and type 4 has 256 million. findChief replaces the value for type 1.
    const Id hp = type == box ? 1 : Id(4'000'000) << 2 * (weakestBoss - typeId);
    return finds.append({{"id", id},
                         {"t", type},
                         {"tid", typeId},
                         {"hp", hp},
                         {"time", player.now() + id},
                         {"finder", finder["name"]}});
}

/// Returns what it leaves behind.
static Items finish(Player& player, const Spot& find, const Value& who) {
    // Closes a find and logs it, but hands nothing out. Callers grant the result when the player
    // himself was last; for comrades the record is enough.
    Items spoils;
    if (find["t"] == box) {
        const auto& chest = conf().rebelBox[find["tid"]];
        spoils = {{silver, 8000}, prizes::oneOf(player, chest.get, chest.chances)};  // the union reads the last one
    } else {
        const auto& row = conf().rebelBoss[find["tid"]];
        // The drawn prize comes last here as well, for the same reader.
        spoils = {{score, row.get.count, reward::resource}, {player.pick(row.get_prob).id, 1}};
    }
    // Setting `hurt` to `hp` trims any excess and makes stands() false from now on.
    find.update({{"hurt", find["hp"]}, {"kill", who["name"]}, {"killtime", player.now()}, {"item", spoils.value()}});
    state(player)["rwdLog"].append(
        {{"name", who["name"]}, {"type", find["t"]}, {"type_id", find["tid"]}, {"items", spoils.value()}});
    return spoils;
}

// Both the display and the payment of places in init use this function, so they go by the same
// ranking.
static Ranking hunters(Player& player) {
    return activity::ranking(player, event, state(player)["info.score"], topScore);
}

static void rankPlayers(Player& player) { hunters(player).tell(state(player)["scoreRank"], state(player)["myScore"]); }

static Ranking unionsOf(Player& player) {
    return activity::unionRanking(player, event, state(player)["info.score"], 12000, 6 * topScore);
}

static void rankUnions(Player& player) { unionsOf(player).tell(state(player)["clublist"], state(player)["myclubRid"]); }

static void refillExplores(Player& player) {
    const Spot stock = player.notes("rebel.explores");
    // The count shown to the player is the true one, since explore and buyProbe change it
    // directly. It is copied into the note before refilling and back afterwards; without the first
    // copy those changes would be lost.
    stock["num"] = state(player)["times.num"];
    stock.refill(mostExplores, hour, "tptg_times");
    state(player)["times"] = {{"num", stock["num"]}, {"cd", {{"next", stock["next"]}, {"label", "tptg_times"}}}};
}

/// His comrades fight for what they have found, and find more.
static void searchWithoutHim(Player& player, Id hours) {
    // The hours go two ways: first into damage on what stands, then into new finds.
    constexpr Id hoursToFind = 8;
    const List others = union_::comrades(player);
    if (others.empty()) return;
    const std::string own = player.user()["name"].text();
    for (const Spot& find : state(player)["enemy"].rows()) {
        // Boxes are not worn down by the hour, his own finds are left to him, and the chief's
        // damage is common to all and set in searchOn.
        if (find["t"] == box || isChief(find) || find["finder"].text() == own || !stands(find)) continue;
        // One percent of the full strength an hour: three hours take 7'680'000 from 256 million.
        find["hurt"] += hours * find["hp"] / 100;
        if (!stands(find)) finish(player, find, inTurn(others, find["id"]));
    }
    // The count is kept between calls, so hours short of the next eight are not lost.
    const Spot searched = player.notes("rebel.searched");
    for (Id hour = 0; hour < hours; ++hour) {
        searched += 1;
        if (searched % hoursToFind != 0) continue;
        const Id turn = searched / hoursToFind, type = turn % 2;
        // Hour 40 is turn 5, a boss of type 4 + 2 % 4 = 6. Hour 32 is turn 4, a box of type 1 + 2
        // % 3 = 3. Bosses range from 4 to 7, so comrades never add the chief here.
        addFind(player, type, type == box ? 1 + turn / 2 % 3 : 4 + turn / 2 % 4, inTurn(others, turn));
        // Stays set until the player asks for the list with getWarSituate.
        state(player)["info.tip"] = 1;
    }
}

/// The other unions search the same hills.
static void searchOn(Player& player) {
    const Id hours = activity::hoursOfOthers(player, event);
    searchWithoutHim(player, hours);
    const Spot info = state(player)["info"], hurt = info["boss.hurt"];
    info["enemy_num"] = std::max<Id>(0, info["enemy_num"] - 2 * hours);
    // Whole division, so a single hour takes no box.
    info["box_num"] = std::max<Id>(0, info["box_num"] - hours / 2);
    // Ten hours add 4'000'000'000. The cap lets the next line recognise the fall by equality.
    hurt = std::min<Id>(info["boss.hp"], hurt + hours * 400'000'000);
    // A kill that is already noted stays, so the name of a player who struck last is not
    // overwritten.
    if (hurt == info["boss.hp"] && !info["boss.kill.id"])
        info["boss.kill"] = {{"id", stranger(1)["uid"]}, {"name", stranger(1)["name"]}};
    for (const Spot& find : state(player)["enemy"].rows()) {
        if (!isChief(find) || !stands(find)) continue;
        // Brings the chief in the union's list up to the common damage, and closes that find too
        // if he has fallen.
        find["hurt"] = hurt;
        if (!stands(find)) finish(player, find, stranger(1));
    }
}

/// All hunt the same one, and whoever of the union has found him shows the others the way.
static Spot findChief(Player& player) {
    // A chief who still stands is used again, so that meeting him twice makes no second entry.
    for (const Spot& find : state(player)["enemy"].rows())
        if (isChief(find) && stands(find)) return find;
    const Spot find = addFind(player, boss, chief, player.card());
    // Replaces the strength from addFind by the common one and takes over the damage already done.
    find.update({{"hp", state(player)["info.boss.hp"]}, {"hurt", state(player)["info.boss.hurt"]}});
    return find;
}

static void enter(Player& player) {
    // Comes first, so that everything sent below already includes what the others did meanwhile.
    searchOn(player);
    activity::startDay(player, state(player)["info.onedaycd"], "tptg_day");
    for (const char* part : {"info", "rwdLog", "shop", "bossft"}) state(player)[part].send();
    state(player)["hdTime"].tell({{"startTime", 0}, {"endTime", 24}});
    state(player)["rwd"].tell(activity::ownAndUnionTiers(title));
    refillExplores(player);
    rankPlayers(player);
    rankUnions(player);
}

static void checkRunning(Player& player) {
    if (state(player)["info.state"] != running) refuse("现在不是围剿的时候");
}

// Returns the place itself and not its value, so explore can subtract from it.
static Spot leftOf(Player& player, Id type) { return state(player)[type == boss ? "info.enemy_num" : "info.box_num"]; }

/// A boss and a box in turn, as long as there are both.
static Id nextType(Player& player) {
    checkRunning(player);
    // Even turns look for a boss, odd ones for a box. When that kind has run out the other is
    // taken, and only when both have is the player refused.
    const Id turn = player.notes("rebel.turn"), type = turn % 2 == 0 ? boss : box, other = boss + box - type;
    if (leftOf(player, type) > 0) return type;
    if (leftOf(player, other) <= 0) refuse("山中已经搜遍了");
    return other;
}

static void explore(Player& player) {
    // `turn` is read before it is raised below, so the type of find belongs to the same turn as
    // nextType's answer.
    const Id type = nextType(player), turn = player.notes("rebel.turn");
    if (state(player)["times.num"] <= 0) refuse("探索次数不足");
    leftOf(player, type) -= 1;
    player.notes("rebel.turn") += 1;
    state(player)["times.num"] -= 1;
    refillExplores(player);
    // Bosses grow stronger: turns 0, 2, 4 give types 7, 6, 5, down to 2 at turn 10, and turn 12
    // begins again with 7. Boxes at turns 1, 3, 5 are 3, 2, 1.
    const Id typeId = type == boss ? weakestBoss - turn / 2 % 6 : 3 - turn / 2 % 3;
    // Turns 4, 10, 16 and so on lead to the chief as long as nobody has killed him. He then takes
    // the place of the ordinary boss, but still counts against the number left.
    const bool meetsChief = type == boss && turn % 6 == 4 && !state(player)["info.boss.kill.id"];
    const Spot find = meetsChief ? findChief(player) : addFind(player, type, typeId, player.card());
    state(player)["probing"].tell({{"id", find["id"]}, {"type", type}, {"type_id", find["tid"]}});
}

// The common gate for looking, striking and opening: the hunt must be running, and the find must
// exist, be of the asked type and still stand.
static Spot standing(Player& player, Id type) {
    checkRunning(player);
    const Spot find = state(player)["enemy"].find("id", player.arg("id"));
    if (!find || find["t"] != type || !stands(find)) refuse("来迟一步，目标已经不在了");
    return find;
}

static void tellBoss(Player& player, const Spot& find) {
    state(player)["playInfo"].tell(
        {{"id", find["id"]}, {"type", boss}, {"type_id", find["tid"]}, {"hp", find["hp"]}, {"hurt", find["hurt"]}});
    const Id own = player.notes("rebel.hurts").row(find["id"])["hurt"];
    // What the player has not done himself is shared out among the others in the list shown.
    const Id byOthers = find["hurt"] - own;
    state(player)["hurtRank"].tell(isChief(find) ? fighters::hurters(player, own, byOthers, 4).rows
                                                 : union_::shares(player, own, byOthers));
}

static void hit(Player& player) {
    const Spot find = standing(player, boss);
    const Id damage = fighters::strike(player, state(player)["bossft"], state(player)["info.jc"]);
    // Only damage that was still needed counts for him, so this must come before `hurt` is raised.
    // With 1 million left, a blow of 3 million is noted as 1 million.
    player.notes("rebel.hurts").row(find["id"])["hurt"] += std::min<Id>(damage, find["hp"] - find["hurt"]);
    find["hurt"] += damage;
    const bool isLast = !stands(find);
    // Carries the blow over to the common chief, from whom searchOn and findChief take their
    // values.
    if (isChief(find)) state(player)["info.boss.hurt"] = find["hurt"];
    // Once this is set, explore leads nobody to the chief again.
    if (isChief(find) && isLast)
        state(player)["info.boss.kill"] = {{"id", player.user()["uid"]}, {"name", player.user()["name"]}};
    const Items spoils = isLast ? finish(player, find, player.card()) : Items();
    const Id forHit = isLast ? 0 : 5;  // the last one has the prize, as the union reads it
    // Points can come from the hit or from the spoils, so the rise is measured around both.
    // `hd_score` gets the same rise but is spent in exchange, while `score` keeps its height for
    // the ranking.
    const Id before = state(player)["info.score"];
    if (forHit > 0) player.grant({{score, forHit, reward::resource}});
    player.give(spoils);
    state(player)["info.hd_score"] += state(player)["info.score"] - before;
    state(player)["win.cbosspkwin"].tell({{"hit", damage}, {"gx", forHit}, {"items", spoils.value()}});
    tellBoss(player, find);
    rankPlayers(player);
}

static void open(Player& player) {
    constexpr Id goldKey = 378;
    const Spot find = standing(player, box);
    // Each type of box has its own key: type 1 takes item 378 and type 3 takes 380.
    player.pay(goldKey + find["tid"] - 1, 1);
    player.grant(finish(player, find, player.card()));
}

// Serves both shop tables, which share `id`, `is_limit` and `limit`. `list` separates their
// counts, so equal ids in the two do not mix. The counts lie in the state, which is removed when
// the event starts anew.
template <class Table> static const auto& take(Player& player, const Table& table, const char* list) {
    const auto* row = table.find(player.arg("id"));
    if (!row) refuse("没有这件东西");
    const Spot counts = state(player)["shop"][list];
    if (!counts.find("id", row->id)) counts.append({{"id", row->id}});
    const Spot count = counts.find("id", row->id)["num"];
    if (row->is_limit && count >= row->limit) refuse("已经没有了");
    count += 1;
    return *row;
}

static void buy(Player& player) {
    activity::refuseAfterEnd(player, event);
    const auto& row = take(player, conf().rebelShop, "shop");
    player.pay(row.pay);
    player.grant(row.get);
}

static void exchange(Player& player) {
    const auto& row = take(player, conf().rebelChargeItems, "exchange");
    // Takes from `hd_score` only, so buying does not cost him his place.
    spend(state(player)["info.hd_score"], row.need_gx, "积分不足");
    player.grant(row.good);
}

/// What his comrades have found before he joins them, or looks for the first time.
static void layOutFinds(Player& player) {
    const List others = union_::comrades(player);
    if (others.empty()) return;
    // Wraps around in a small union: with four comrades, member(5) is the second. The test for an
    // empty list above keeps this from dividing by zero.
    const auto member = [&others](Id number) { return others[number % std::ssize(others)]; };
    // Wounded but meant to stand, as a boss of type 6 has 16 million.
    addFind(player, boss, 6, member(0))["hurt"] = activity::lead(player, event, 9'000'000);
    addFind(player, boss, 4, member(1));
    addFind(player, box, 1, member(2));
    if (activity::lead(player, event, 1) == 0) return;  // it has only just begun
    // Already closed when he arrives: the boss by another than its finder, the box by the finder
    // himself.
    finish(player, addFind(player, boss, 5, member(3)), member(4));
    finish(player, addFind(player, box, 2, member(5)), member(5));
}

/// His own finds go with him. Those of his comrades stay with the union, and keep their numbers there.
static void changeUnion(Player& player, Id left) {
    const Spot finds = state(player)["enemy"], nextFind = player.notes("rebel.nextFind");
    // Must happen before the list is changed, while it still knows its highest number.
    nextFind = std::max<Id>(nextFind, finds.nextId());
    const std::string name = player.user()["name"].text();
    const auto isHis = [&name](const Spot& find) { return find["finder"].text() == name; };
    List own;
    // Copied as values first, because removeIf then takes the rows away.
    for (const Spot& find : finds.rows())
        if (isHis(find)) own.push_back(find.value());
    finds.removeIf(isHis);
    if (!union_::bringBack(player, left, "finds", {finds})) layOutFinds(player);
    // Put back last, so that his finds are there whether the union's list was brought back or laid
    // out afresh.
    for (const Value& find : own) finds.append(find);
}

static void begin(Player& player) {
    const Value great{{"type_id", 1}, {"hp", 90'000'000'000}, {"hurt", activity::lead(player, event, 21'700'000'000)}};
    state(player)["info"] = {{"state", running},
                             {"boss", great},
                             {"enemy_num", 500 - activity::lead(player, event, 14)},
                             {"box_num", 100 - activity::lead(player, event, 8)},
                             {"jc", 10},
                             {"tip", 1},
                             {"score", activity::lead(player, event, 940)},
                             {"hd_score", activity::lead(player, event, 320)}};
    state(player)["times.num"] = mostExplores;
    // The result is not needed here; searchOn later asks the same function for the hours to apply.
    activity::hoursOfOthers(player, event);
    // Removed before the finds are laid out, so that old damage is not credited to new finds with
    // the same numbers.
    for (const char* note : {"rebel.hurts", "rebel.nextFind"}) player.notes(note).remove();
    layOutFinds(player);
}

void init(Rules& rules) {
    rules.activity({.id = event, .type = 32, .title = "搜山平乱"});
    activity::paysPlaces(rules, event, hunters, unionsOf, activity::rankTiers(title));
    rules.hear("ended.338", [](Player& player, Id) { state(player)["info.state"] = over; });
    rules.hear("anew.338", [](Player& player, Id) {
        // Everything goes first, shop counts and finds included, so that begin starts from
        // nothing.
        state(player).remove();
        begin(player);
    });
    rules.hear("union.changed", [](Player& player, Id left) {
        if (player.activity(event)) changeUnion(player, left);
    });
    rules.holdBack("peacekingdom");
    // Ties the granted `score` resource to the field that hit reads before and after its grants.
    rules.counts(reward::resource, score, "peacekingdom.info.score");
    rules.veteran(begin, Rules::late);
    rules.onTime("tptg_times", [](Player& player, const Spot&) { refillExplores(player); });
    rules.onTime("tptg_start", [](Player& player, const Spot&) { state(player)["info.state"] = running; });
    // Empties the record that strike and revive work on, so each day starts with a fresh one.
    rules.onNewDay([](Player& player) { state(player)["bossft"] = List{}; });
    rules.on("peacekingdom.tptg", enter);
    rules.on("peacekingdom.probe", explore);
    rules.on("peacekingdom.buyProbe", [](Player& player) {
        nextType(player);  // refuses when there is nothing to explore
        player.pay(gold, 100);
        state(player)["times.num"] += 1;
    });
    rules.on("peacekingdom.goProbe", [](Player& player) {
        // For a box nothing more is told; the call only refuses if it is gone.
        const Spot find = standing(player, player.arg("type"));
        if (find["t"] == boss) tellBoss(player, find);
    });
    rules.on("peacekingdom.play", hit);
    rules.on("peacekingdom.recoverHero", [](Player& player) { fighters::revive(player, state(player)["bossft"]); });
    rules.on("peacekingdom.getRank", [](Player& player) {
        if (player.arg("type") == 2) rankUnions(player);
        else rankPlayers(player);
    });
    rules.on("peacekingdom.getWarSituate", [](Player& player) {
        state(player)["enemy"].send();
        state(player)["info.tip"] = 0;
    });
    rules.on("peacekingdom.open", open);
    rules.on("peacekingdom.buy", buy);
    rules.on("peacekingdom.exchange", exchange);
}

}  // namespace server::rebel
