/*
 * Takes the player through a campaign of stages fought with soldiers, with a boss fought by single
 * servants at the end of each chapter. `fightStage` raises `user.smap` until `isBossDue` holds;
 * then it refuses, and `hitBoss` takes over until `passChapter` raises `user.bmap` and opens the
 * next stages. Both count their progress in `user.mkill`, as enemies killed or as damage done, so
 * it must go back to 0 with each stage or boss beaten. `user.pvb` holds the servants who have
 * struck, and is emptied after a victory and on each new day.
 */
#include <cmath>
#include "conf/pve.h"
#include "server/rules/fighters.h"
#include "server/rules/huaan.h"
#include "server/rules/nationalDay.h"
#include "server/rules/prizes.h"

namespace server::fight {

static constexpr Id stagesAnOutpost = 8, stagesAChapter = 40;
static constexpr Id notYet = 2;  // the state of a reply when the enemy still stands

// With `bmap` 1, stage 39 gives 39 / 40 = 0 and the march goes on; stage 40 gives 1 and the boss
// is due. Once `bmap` is 2, he waits until stage 80.
static bool isBossDue(const Spot& user) { return user["smap"] / stagesAChapter >= user["bmap"]; }

/// A soldier is worth as many of the enemy's as his side has more force.
static void fightStage(Player& player) {
    constexpr Id leastForce = 10;
    const Spot user = player.user();
    const auto* stage = conf().smallPve.find(user["smap"] + 1);
    if (!stage || isBossDue(user)) refuse("这里已经没有敌军了");
    if (user["army"] <= 0) player.pay(soldiers, 1);  // refuses, with advice
    const Id army = user["army"], enemies = stage->army - user["mkill"];
    // A force of 3000 against 1500 makes a soldier worth 2, so 101 enemies need 51 soldiers,
    // rounded up. The least force keeps the worth above 0, by which the next line divides.
    const double worth = static_cast<double>(std::max<Id>(leastForce, player["user.ep.e1"])) / stage->ep1;
    const auto needed = static_cast<Id>(std::ceil(enemies / worth));
    player.pay(soldiers, std::min(army, needed));
    if (army < needed) {
        // At least one enemy stays, so that floating-point rounding cannot fill `mkill` in a
        // battle that is lost. With 40 soldiers worth 2 against 101 enemies, 80 fall.
        const Id killed = std::min(enemies - 1, static_cast<Id>(army * worth));
        user["mkill"] += killed;
        player["user.win.pvewin"].tell({{"deil", army}, {"kill", killed}, {"items", List{}}});
        player.state = notYet;
        return;
    }
    const Id times = withStick(player, nationalDay::career, 1);
    const Id purse = 1000 + huaan::yieldOf(player, silver) / 8;
    Items spoils = prizes::findAt(player, "关卡", 10).times(times);
    spoils.insert(spoils.begin(), {{silver, times * purse}, {merit, 5 * stage->bmap}});
    player.give(spoils);
    // Stage 7 leaves him at outpost 1, and stage 8 moves him on to 8 / 8 + 1 = 2.
    user.update({{"smap", stage->id}, {"mmap", stage->id / stagesAnOutpost + 1}, {"mkill", 0}});
    player["user.win.pvewin"].tell({{"deil", needed}, {"kill", enemies}, {"items", spoils.value()}});
}

static void passChapter(Player& player) {
    constexpr Id morePrestige = 25;
    player.user().update({{"bmap", player.user()["bmap"] + 1}, {"mkill", 0}});
    player["user.pvb"] = List{};
    player["laofang.mingwang.maxmw"] += morePrestige;
    player["laofang.mingwang.eday"] += morePrestige;
    const Spot prisoners = player["laofang.laofang.kaifang"];
    if (!conf().prisoner.find(prisoners + 1)) return;
    prisoners += 1;
    player["laofang.win.shouyawin"].tell({{"fid", Id(prisoners)}});
}

static void hitBoss(Player& player) {
    const Spot user = player.user();
    const auto* chapter = conf().bigPve.find(user["bmap"]);
    if (!chapter || !isBossDue(user)) refuse("首领还没有现身");
    const Id damage = fighters::strike(player, player["user.pvb"]);
    user["mkill"] += damage;
    Items spoils;
    if (user["mkill"] < chapter->hp) player.state = notYet;
    else {
        spoils = {{gold, 20}, {silver, 10000 + 2 * huaan::yieldOf(player, silver)}, {merit, 20 * chapter->id}};
        player.give(spoils);
        passChapter(player);
    }
    // Takes the id from `chapter`, because after a victory `passChapter` has already raised
    // `bmap`.
    player["user.win.pvbwin"].tell({{"damage", damage}, {"bmid", chapter->id}, {"items", spoils.value()}});
}

void init(Rules& rules) {
    rules.on("user.pve", fightStage);
    rules.on("user.pvb", hitBoss);
    rules.on("user.comeback", [](Player& player) { fighters::revive(player, player["user.pvb"]); });
    rules.onNewDay([](Player& player) { player["user.pvb"] = List{}; });
}

}  // namespace server::fight
