// The college. A study takes two minutes, its chest one.
#include "conf/imperialCollege.h"
#include "server/rules/children.h"
#include "server/rules/prizes.h"

namespace server::imperialCollege {

constexpr Id prestige = 40;

// A row stands for a desk in use: id is the number of the desk, sid the child. A free desk has no
// row.
static Spot desks(Player& player) { return player["gzj.list"]; }

static Spot deskOfChild(Player& player) {
    const Spot desk = desks(player).find("sid", player.arg("sid"));
    if (!desk) refuse("这位子嗣不在国子监");
    return desk;
}

static void listFreeChildren(Player& player) {
    List free;
    for (const Spot& own : child::children(player).rows())
        if (own["state"] >= Id{child::State::ok} && !desks(player).find("sid", own["id"]))
            free.push_back({{"sid", own["id"]}});
    player["gzj.graduation"] = free;
}

static void addPrestige(const Spot& desk, Id points) {
    desk["popular"] += points;
    // Every 50 points raise the level by one, from 1 up to 6: 120 points give level 3, and 250 or
    // more give 6.
    desk["level"] = std::min<Id>(6, 1 + desk["popular"] / 50);
}

/// What a child takes home and brings along when he comes back.
static Spot prestigeOf(Player& player, Id child) {
    return player.notes("imperialCollege.prestige")["child" + toText(child)];
}

static void seat(Player& player, Id number, Id child) {
    const Spot desk = desks(player).append({{"id", number}, {"sid", child}, {"giftId", player.roll(1, 3)}});
    // The new desk starts with none, so after this it holds just what the child brought along.
    addPrestige(desk, prestigeOf(player, child));
    desk["cd"].start(2 * minute, "gzj");
    desk["lqcd"].start(minute, "gzj_lq");
}

static void startStudy(Player& player) {
    const Id number = player.arg("wid"), id = player.arg("sid");
    // Desks count from 1 to the number owned, and one that has a row is taken.
    if (number < 1 || number > player["gzj.base.desk"] || desks(player).row(number)) refuse("这张书案不能用");
    child::inState(player, id, child::State::ok, child::State::huen);
    if (desks(player).find("sid", id)) refuse("这位子嗣已在就读");
    seat(player, number, id);
    listFreeChildren(player);
}

static void bribe(Player& player) {
    const Spot desk = deskOfChild(player);
    const auto* tier = conf().imperialBribe.find(player.arg("level"));
    if (!tier) refuse("没有这位先生");
    const std::string name = tier->id == 1 ? "primary" : "middle";
    const Spot wait = player["gzj.gifts"][name];
    // The first tier is free every 4 hours and the second every 8; in between they cost their
    // price. The third has no free turn, so the wait it shares by name with the second is not
    // touched.
    if (tier->id < 3 && !wait.left()) wait.start(tier->id * 4 * hour, "gzj_" + name);
    else player.pay(tier->need);
    // 10, 40 or 90 points, for the desk and for the player alike.
    const Id points = 10 * tier->id * tier->id;
    addPrestige(desk, points);
    player.grant({{prestige, points, reward::resource}});
}

static void addDesk(Player& player) {
    // The price is looked up by the number of the desk to come; where the table has no such row,
    // no more can be had.
    const auto* next = conf().imperialDeskCost.find(player["gzj.base.desk"] + 1);
    if (!next) refuse("书案已满");
    player.pay(gold, next->cash);
    player["gzj.base.desk"] += 1;
}

// ---- what is collected: each of the two grants it, and says what it was

static bool hasChest(const Spot& desk) { return desk["giftId"] && !desk["lqcd"].left(); }
// The desk itself is tested too, because graduate is handed whatever row the asked number finds,
// which may be none.
static bool hasEnded(const Spot& desk) { return desk && !desk["cd"].left(); }

static Value openChest(Player& player, const Spot& desk) {
    if (!hasChest(desk)) refuse("宝箱还不能打开");
    const Id points = conf().add[child::children(player).row(desk["sid"])["honor"]].djc;
    const auto& chest = conf().imperialDailyGift[desk["giftId"]];
    const Items gains{prizes::oneOf(player, chest.rwd, chest.chances), {prestige, points, reward::resource}};
    player.grant(gains);
    addPrestige(desk, points);
    // Without a gift hasChest is false, so a chest opens once in a study.
    desk["giftId"] = 0;
    return {{"sid", desk["sid"]}, {"items", gains.value()}};
}

/// Now and then a student brings home a gift for his teachers.
static Value graduate(Player& player, const Spot& desk) {
    if (!hasEnded(desk)) refuse("还没有学满时辰");
    constexpr Id points = 30;
    // The desk is removed below, and a chest left closed would be lost with it. Its points also
    // count before the level sets the silver.
    if (hasChest(desk)) openChest(player, desk);
    // This comes before the gains, which depend on the level: 25 points become 55, so the desk
    // reaches level 2 and brings 40000 silver instead of 20000.
    addPrestige(desk, points);
    Items gains;
    if (player.chance(10)) gains.add(player.pick(conf().imperialBribe.rows()).need);
    gains.add({{silver, desk["level"] * 20000}, {65, desk["level"]}, {prestige, points, reward::resource}});
    // Built while the desk is still there to read from.
    const Value result{{"sid", desk["sid"]}, {"items", gains.value()}};
    player.grant(gains);
    // The whole sum replaces the old note; adding would count twice what seat brought back.
    prestigeOf(player, desk["sid"]) = desk["popular"];
    desk.remove();
    listFreeChildren(player);
    return result;
}

// isDue and collect belong together: hasChest with openChest, hasEnded with graduate. The loop
// goes by desk number, not over the rows, because graduate removes rows on the way.
static List collectAll(Player& player, bool (*isDue)(const Spot&), Value (*collect)(Player&, const Spot&)) {
    List results;
    for (Id number = 1; number <= player["gzj.base.desk"]; ++number)
        if (const Spot desk = desks(player).row(number); isDue(desk)) results.push_back(collect(player, desk));
    if (results.empty()) refuse("还没有可以领取的");
    return results;
}

/// The veteran's first students sit down when he first looks in: the family is complete by then.
static void enter(Player& player) {
    listFreeChildren(player);
    if (player.isVeteran() && !player.notes("imperialCollege.isKnown")) {
        player.notes("imperialCollege.isKnown") = 1;
        // seat leaves the list of free children as it is, so number - 1 keeps pointing at the next
        // child. The list is renewed only after the loop.
        for (Id number = 1; number <= std::min<Id>(3, player["gzj.graduation"].size()); ++number) {
            seat(player, number, player["gzj.graduation"].at(number - 1)["sid"]);
            // 45, 90 and 135 points, which by themselves make levels 1, 2 and 3.
            addPrestige(desks(player).row(number), 45 * number);
        }
        listFreeChildren(player);
    }
    player["gzj"].send();
}

void init(Rules& rules) {
    rules.on("guozijian.gzj", enter);
    rules.on("guozijian.addDesk", addDesk);
    rules.on("guozijian.startStudy", startStudy);
    rules.on("guozijian.bribery", bribe);
    rules.on("guozijian.getdayreward", [](Player& player) { openChest(player, deskOfChild(player)); });
    rules.on("guozijian.overWork", [](Player& player) { graduate(player, desks(player).row(player.arg("wid"))); });
    rules.on("guozijian.alldayreward",
             [](Player& player) { player["gzj.dgift"].tell(collectAll(player, hasChest, openChest)); });
    rules.on("guozijian.alloverWork",
             [](Player& player) { player["gzj.reward"].tell(collectAll(player, hasEnded, graduate)); });
    rules.newcomer([](Player& player) { player["gzj.base.desk"] = 1; });
    rules.veteran([](Player& player) {
        // At most three are seated on the first visit, so a desk is left free for him to use.
        player["gzj.base.desk"] = 4;
        player.give({{856, 6}, {857, 3}, {858, 2}});
    });
}

}  // namespace server::imperialCollege
