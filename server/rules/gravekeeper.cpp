// The tomb raid. Others have dug in the second layer already; what a cell holds follows from its number.
#include "conf/tomb.h"
#include "server/rules/activity.h"
#include "server/rules/fighters.h"

namespace server::gravekeeper {

static constexpr Id event = 432, cells = 1002, lastBoss = 7, mostExplores = 5, topScore = 4800;
static constexpr Id running = 2, over = 3;
static constexpr Id charm = 386, bronzeKey = 399, title = 920;

// Nothing is stored: the number alone decides. Cell 501, the middle one, holds npc 1, and no other
// cell does. The rest repeat a row of thirteen: cell 8 takes pattern[7], which is 10, and so does
// cell 21. Cells count from 1.
static Id npcOf(Id cell) {
    constexpr Id pattern[] = {7, 8, 6, 9, 7, 5, 4, 10, 7, 3, 8, 6, 2};
    return cell == cells / 2 ? 1 : pattern[(cell - 1) % std::ssize(pattern)];
}

static Id hpOf(Id npc) { return conf().tombBoss[npc].hp; }
// Each mightier boss doubles it: 20 for npc 7, 1280 for npc 1. Ask only for npc 1 to 7; a box
// would make the shift negative.
static Id scoreOf(Id npc) { return 20 << (lastBoss - npc); }
/// The mightier the boss, and the dearer the key, the more.
static Items spoilsOf(Id npc) {
    // Bosses grow as npc falls to 1, boxes as it rises from 8 to 10. Npc 10 is box 3, so keys is
    // 6: twelve of thing 72, six of 121 and 240000 silver. Npc 1 has strength 7: four of thing 72,
    // one bronze key and 35000 silver.
    const Id thing = 71 + npc % 3, strength = lastBoss + 1 - npc, box = npc - lastBoss, keys = box * (box + 1) / 2;
    if (box > 0) return {{thing, 2 * keys}, {121, keys}, {silver, 40000 * keys}};
    return {{thing, 1 + strength / 2}, {bronzeKey, 1}, {silver, 5000 * strength}};
}
static Spot noteOn(Player& player, Id cell) { return player.notes("tomb.cells").row(cell); }

static Ranking diggers(Player& player) { return activity::ranking(player, event, player["tomb.info.score"], topScore); }

static Ranking unionsOf(Player& player) {
    return activity::unionRanking(player, event, player["tomb.info.score"], 9000, 6 * topScore);
}

static void rank(Player& player) {
    diggers(player).tell(player["tomb.scoreRank"], player["tomb.myScore"]);
    unionsOf(player).tell(player["tomb.clublist"], player["tomb.myclubRid"]);
}

static List drops(Id first, Id last) {
    List rows;
    for (Id npc = first; npc <= last; ++npc) {
        List kill;
        for (const Item& item : spoilsOf(npc)) kill.push_back({{"items", valueOf(item)}});
        // Boxes are listed with 0, as scoreOf holds for bosses only.
        rows.push_back({{"npc", npc}, {"score", npc > lastBoss ? 0 : scoreOf(npc)}, {"kill", kill}});
    }
    return rows;
}

static void refillExplores(Player& player) {
    const Spot times = player["tomb.times"], stock = player.notes("tomb.explores");
    // Digging and buying change the count in tomb.times, so it is copied in before the refill and
    // back afterwards. Without the first copy the older stock would undo a dig just spent.
    stock["num"] = times["num"];
    stock.refill(mostExplores, 30 * minute, "tomb_times");
    times.update({{"num", stock["num"]}, {"cd", {{"next", stock["next"]}, {"label", "tomb_times"}}}});
}

static void enter(Player& player) {
    player["tomb.info"].send();
    player["tomb.shop"].send();
    player["tomb.drop"].tell(drops(1, lastBoss));
    player["tomb.bxdrop"].tell(drops(lastBoss + 1, 10));
    player["tomb.rwd"].tell(activity::ownAndUnionTiers(title));
    rank(player);
}

static void checkOpen(Player& player) {
    if (player["tomb.info.state"] != running) refuse("墓门紧闭");
}

static void dig(Player& player) {
    checkOpen(player);
    const Id cell = player.arg("id");
    // The grid lists only cells that are dug, so a number found there would be dug twice.
    if (cell < 1 || cell > cells || player["tomb.info.grid"].find("id", cell)) refuse("这里已经挖过了");
    if (player["tomb.times.num"] <= 0) refuse("挖掘次数不足");
    // Taken before the refill, which must reckon from the lowered count.
    player["tomb.times.num"] -= 1;
    refillExplores(player);
    player["tomb.info.grid"].append({{"id", cell}, {"npc", npcOf(cell)}, {"status", 0}});
}

static Spot dugCell(Player& player) {
    const Spot cell = player["tomb.info.grid"].find("id", player.arg("id"));
    if (!cell) refuse("这里还没有挖开");
    return cell;
}

static void visit(Player& player) {
    const Spot cell = dugCell(player), note = noteOn(player, cell["id"]);
    const Id npc = cell["npc"], hurt = note["hurt"];
    // A cell that is done but bears no hurt of his in the notes fell to others. The boss's whole
    // hp then goes to the ranking in place of 0, and a stranger is shown as the killer.
    const bool byOthers = cell["status"] == 1 && hurt == 0;
    const Ranking ranking = fighters::hurters(player, hurt, byOthers ? hpOf(npc) : 0, 5);
    // The last blow may be greater than what was left, so the rest is held at 0.
    player["tomb.playInfo"].tell({{"npc", npc}, {"totalHp", hpOf(npc)}, {"hp", std::max<Id>(0, hpOf(npc) - hurt)}});
    ranking.tell(player["tomb.hurtRank"], player["tomb.myhurtRank"]);
    player["tomb.bossft"].send();
    if (cell["status"] == 1)
        player["tomb.killInfo"].tell({{"killer", hurt > 0 ? player.card() : stranger(2)},
                                      {"num", std::ssize(ranking.rows)},
                                      {"item", valueOf(spoilsOf(npc).front())}});
}

static void hit(Player& player) {
    constexpr Id forHit = 5;
    checkOpen(player);
    // This is the place in the notes, not a copy of the number: blows add up there from one hit to
    // the next until they reach the hp.
    const Spot cell = dugCell(player), hurt = noteOn(player, cell["id"])["hurt"];
    const Id npc = cell["npc"];
    if (npc > lastBoss || cell["status"] == 1) refuse("敌人已死亡");
    const Id damage = fighters::strike(player, player["tomb.bossft"], player["tomb.info.jc"]);
    hurt += damage;
    const bool isKill = hurt >= hpOf(npc);
    // The killing blow earns the boss's score instead of the 5, not on top of it.
    const Id score = isKill ? scoreOf(npc) : forHit;
    const Items spoils = isKill ? spoilsOf(npc) : Items();
    cell["status"] = isKill ? 1 : 0;
    player.grant(spoils);
    // The rankings read score, while exchange spends hd_score. Both grow alike, but they stay
    // apart so that spending costs no place.
    player["tomb.info.score"] += score;
    player["tomb.info.hd_score"] += score;
    player["tomb.win"].tell({{"hit", damage}, {"score", score}, {"items", spoils.value()}, {"status", cell["status"]}});
    // These come after status, hurt and score are written: visit reads the same id and shows the
    // new hp or the killer, and rank shows the new score.
    visit(player);
    rank(player);
}

static void open(Player& player) {
    checkOpen(player);
    const Spot cell = dugCell(player);
    const Id npc = cell["npc"];
    if (npc <= lastBoss || cell["status"] == 1) refuse("宝盒已经空了");
    // Each kind of box has its own key: npc 8 takes 399, npc 9 takes 398 and npc 10 takes 397.
    player.pay(bronzeKey - (npc - lastBoss - 1), 1);
    cell["status"] = 1;
    // No blow falls on a box, so this 1 is only a mark: without it visit would name a stranger as
    // the one who emptied it.
    noteOn(player, cell["id"])["hurt"] = 1;
    player.grant(spoilsOf(npc));
    player["tomb.win"].tell({{"items", spoilsOf(npc).value()}});
}

static Spot takeOffer(Player& player, const char* list) {
    return activity::takeOffer(player["tomb.shop"][list].find("id", player.arg("id")));
}

static void buy(Player& player) {
    activity::refuseAfterEnd(player, event);
    const Spot row = takeOffer(player, "mall");
    player.pay(gold, row["need.count"]);
    // The charm alone is not granted as an item. It adds 10 to tomb.info.jc, which hit hands to
    // strike with each blow.
    if (row["items.id"] != charm) return player.grant(row["items"]);
    player["tomb.info.jc"] += 10;  // it is worn at once
    player["msgwin.items"].tell(List{row["items"]});
}

static void exchange(Player& player) {
    const Spot row = takeOffer(player, "exchange");
    spend(player["tomb.info.hd_score"], row["need.count"], "积分不足");
    player.grant(row["items"]);
}

static void buyExplore(Player& player) {
    checkOpen(player);
    if (player["tomb.times.num"] > 0) refuse("挖掘次数充足");
    // The price doubles with each purchase, 10, 20, 40 gold, until a new day sets the count back
    // to 0. The cap bounds the shift.
    player.pay(gold, Id(10) << std::min<Id>(player["tomb.times.buy"], 40));
    player["tomb.times.buy"] += 1;
    player["tomb.times.num"] += 1;
}

static void begin(Player& player) {
    List mall, prizes, grid;
    // Item, price in gold, limit; a limit of 0 means none. The first row names the type that the
    // others are converted to, and the ids follow this order from 1.
    for (const auto& [item, price, limit] :
         {std::array<Id, 3>{bronzeKey, 20, 0}, {398, 50, 10}, {397, 120, 5}, {charm, 100, 5}, {124, 20, 10}})
        mall.push_back({{"id", std::ssize(mall) + 1},
                        {"items", valueOf({item})},
                        {"need", valueOf({gold, price})},
                        {"is_limit", limit > 0 ? 1 : 0},
                        {"limit", limit}});
    for (const Value& row : activity::exchangeRows())
        prizes.push_back(row.with({{"need", valueOf({54, row.whole("need"), reward::resource})}}));
    // Cells 7 and 8, with npc 4 and 10, are done already, and having no notes they count as the
    // work of others. Cells 10 and 11, with npc 3 and 8, are dug but still to be beaten or opened.
    for (const Id cell : {7, 8, 10, 11})
        grid.push_back({{"id", cell}, {"npc", npcOf(cell)}, {"status", cell < 10 ? 1 : 0}});
    player["tomb.shop"] = {{"mall", mall}, {"exchange", prizes}};
    player["tomb.info"] = {{"state", running},
                           {"score", activity::lead(player, event, 860)},
                           {"hd_score", activity::lead(player, event, 260)},
                           {"grid", grid}};
    player["tomb.times.num"] = mostExplores;
}

void init(Rules& rules) {
    rules.activity({.id = event, .type = 40, .title = "古墓探险"});
    activity::paysPlaces(rules, event, diggers, unionsOf, activity::rankTiers(title));
    // From now on checkOpen refuses digs, blows, boxes and bought digs. visit does not ask it, so
    // dug cells can still be looked at.
    rules.hear("ended.432", [](Player& player, Id) { player["tomb.info.state"] = over; });
    // The notes lie outside "tomb" and must go too: the same cell numbers come back, and old hurt
    // would count against the new bosses. begin runs last, or the removal would take what it
    // writes.
    rules.hear("anew.432", [](Player& player, Id) {
        player["tomb"].remove();
        player.notes("tomb.cells").remove();
        begin(player);
    });
    rules.holdBack("tomb");
    rules.veteran(begin);
    rules.onTime("tomb_times", [](Player& player, const Spot&) { refillExplores(player); });
    rules.onTime("tomb_start", [](Player& player, const Spot&) { player["tomb.info.state"] = running; });
    rules.onNewDay([](Player& player) {
        player["tomb.bossft"] = List{};
        player["tomb.times.buy"] = 0;
    });
    rules.on("tomb.tomb", enter);
    rules.on("tomb.battleground", [](Player& player) {
        checkOpen(player);
        refillExplores(player);
        enter(player);
    });
    rules.on("tomb.probe", dig);
    rules.on("tomb.buyProbe", buyExplore);
    rules.on("tomb.goProbe", visit);
    rules.on("tomb.play", hit);
    rules.on("tomb.recoverHero", [](Player& player) { fighters::revive(player, player["tomb.bossft"]); });
    rules.on("tomb.open", open);
    rules.on("tomb.buy", buy);
    rules.on("tomb.exchange", exchange);
}

}  // namespace server::gravekeeper
