// The raid comes at noon and the king at eight. For the veteran they take turns all day, ten minutes each.
#include "conf/boss.h"
#include "server/rules/fighters.h"
#include "server/rules/huaan.h"
#include "server/rules/nationalDay.h"

namespace server::boss {

// Keeps two bosses, the raid and the king, in step with the clock and pays for hitting them.
// settle works out the state and timer of both and starts a new round through beginRaid or
// bringKing; checkFighting calls it before a hit, so that the hit doesn't rest on an old state.
// Hits add up in damage, and addScore feeds the shop and the ranking. The prize for a place among
// those who hurt the king waits in the note boss.unpaidPlace until payPrize hands it out.
static constexpr Id notCome = 1, fighting = 2, over = 3, escaped = 4;
static constexpr Id topScore = 26000, players = 20;

static Spot raid(Player& player) { return player["wordboss.menggu"]; }
static Spot king(Player& player) { return player["wordboss.ge2dan"]; }

// Spending in the shop lowers the first sum alone, so it costs no place in the ranking. The score
// comes back for the reply.
static Id addScore(Player& player, Id score) {
    player["wordboss.shop.score"] += score;
    player["wordboss.myScore.myScore"] += score;
    return score;
}

// ---- the timetable

static void addLog(Player& player, const Value& who, Id wave, Id item) {
    const Spot log = player["wordboss.rwdLog"];
    log.append(who.with({{"id", log.nextId()}, {"num", wave}, {"num2", item}}).loose());
}

static void addKill(Player& player, const Value& who, Id second) {
    constexpr std::size_t kept = 10;
    List kills = player["wordboss.g2dkill"].value().rows();
    kills.insert(kills.begin(), {{"name", who["name"]}, {"num", second}});
    // A bare resize to ten would fill a short list up with empty entries.
    kills.resize(std::min(kills.size(), kept));
    for (Id place = 1; Value & kill : kills) {
        kill = kill.with({{"id", place}, {"rid", place}});
        ++place;
    }
    player["wordboss.g2dkill"] = kills;
}

static Id spoilOf(Id wave) { return inTurn(conf().scoreChange.rows(), wave).itemid; }

static void beginRaid(Player& player) {
    const Id fallen = player.isVeteran() ? 3 : 0;
    raid(player).update({{"bo", fallen + 1}, {"damage", 0}});
    for (const char* list : {"mgft", "rwdLog"}) player["wordboss"][list] = List{};
    for (Id wave = 1; wave <= fallen; ++wave) addLog(player, stranger(wave), wave, spoilOf(wave));
}

static void rankDamage(Player& player) {
    const Spot mine = player["wordboss.ge2danMyDmg"];
    const Id own = mine["g2dmydamage"];
    // What the king has lost beyond the player's own share is handed over as the others' part.
    const Ranking ranking = fighters::hurters(player, own, king(player)["damage"] - own, players);
    player["wordboss.hurtRank"] = ranking.rows;
    // At place 8 this makes 20 + 10 = 30. The maximum below keeps the number from falling while
    // the same king is there.
    const Id everybody = players + ranking.place * 5 / 4;  // some have done less than he
    mine.update({{"g2dmyrank", ranking.place}, {"g2dallman", std::max<Id>(mine["g2dallman"], everybody)}});
}

static void bringKing(Player& player) {
    const Id health = player.isVeteran() ? 400'000'000 : 4'000'000;
    king(player).update({{"allhp", health}, {"damage", health / 4}});
    player["wordboss.g2dft"] = List{};
    player["wordboss.ge2danMyDmg"] = {{"g2dmydamage", 0}};
    // Needs both damages set first: the quarter already gone counts as the others' work.
    rankDamage(player);
}

/// Sets both bosses by the clock.
static void settle(Player& player) {
    constexpr Id turn = 10 * minute;
    constexpr struct {
        Id length, lunch, lunchEnd, dinner, dinnerEnd;
    } daily{day, 12 * hour, 14 * hour, 20 * hour, 21 * hour}, inTurns{2 * turn, 0, turn, turn, 2 * turn};
    const auto& times = player.isVeteran() ? inTurns : daily;
    // The daily cycle counts from the start of the day, the veteran's from boss.since. 25 minutes
    // after that, he is 5 minutes into a round: the raid has 5 left and the king comes in 5.
    const Id since = player.isVeteran() ? Id(player.notes("boss.since")) : player.today();
    const Id at = std::max<Id>(0, player.now() - since) % times.length;
    const Id round = player.now() - at;
    // The start of a round serves as its name, so settling again within the same round doesn't
    // reset the raid.
    if (player.notes("boss.round") != round) beginRaid(player);
    player.notes("boss.round") = round;

    const auto set = [&](const Spot& boss, Id from, Id to, Id end, const char* label) {
        boss["state"] = at < from ? notCome : at < to ? fighting : end;
        boss["cd"].start((at < from ? from : at < to ? to : times.length) - at, label);
    };
    set(raid(player), times.lunch, times.lunchEnd, over, "wordboss1");
    set(king(player), times.dinner, times.dinnerEnd, escaped, "wordboss2");

    const Spot met = player.notes("boss.king");  // the round of the last one, who is told of until the next one comes
    // Until the new king comes, the figures of the last one stay. With no king met yet, one is
    // brought at once and counts as this round's.
    if (met != 0 && king(player)["state"] == notCome) return;
    if (met != round) bringKing(player);
    met = round;
    // The clock alone would have a dead king fighting again or escaped.
    if (king(player)["damage"] >= king(player)["allhp"]) king(player)["state"] = over;
}

static void checkFighting(Player& player, const Spot& boss) {
    settle(player);
    if (boss["state"] != fighting) refuse("敌军已经不在战场上了");
}

// ---- lunch

static void hitWave(Player& player) {
    checkFighting(player, raid(player));
    const auto* wave = conf().boss.find(raid(player)["bo"]);
    if (!wave) refuse("来犯大军已被全部击退");
    const Id damage = fighters::strike(player, player["wordboss.mgft"]);
    raid(player)["damage"] += damage;
    if (raid(player)["damage"] < wave->hp)
        return player["wordboss.win.mghitfail"].tell({{"damage", damage}, {"bo", wave->id}});
    // The silver's divisor shrinks with the waves: wave 3 brings a tenth of the yield and 3000
    // more, and from wave 12 on it is the whole yield. The lower bound of 1 keeps wave 13 from
    // dividing by zero.
    const Items spoils{{spoilOf(wave->id), withStick(player, nationalDay::warfare, 1)},
                       {silver, huaan::yieldOf(player, silver) / std::max<Id>(1, 13 - wave->id) + 1000 * wave->id}};
    player.give(spoils);
    raid(player).update({{"bo", wave->id + 1}, {"damage", 0}});
    addLog(player, player.card(), wave->id, spoilOf(wave->id));
    player["wordboss.win.mghitwin"].tell({{"damage", damage},
                                          {"bo", wave->id},
                                          {"score", addScore(player, wave->score)},
                                          {"score2", wave->score2},
                                          {"items", spoils.value()}});
}

// ---- dinner

/// Whoever has hit a king gets the prize for his place when he next comes by after the fight.
static void payPrize(Player& player) {
    const Id place = player.notes("boss.unpaidPlace");
    // bringKing sets this damage to 0, so an old place is paid even while the next king fights. A
    // place against the present one may still change and waits.
    const bool isOfThisKing = player["wordboss.ge2danMyDmg.g2dmydamage"] > 0;
    if (place == 0 || (isOfThisKing && king(player)["state"] == fighting)) return;
    // Place 3 gives 333 points and 33,300 silver.
    const Id score = 1000 / place;
    const Items prize{{silver, 100 * score}};
    player.notes("boss.unpaidPlace") = 0;
    player.give(prize);
    player["wordboss.win.g2dRank"].tell(
        {{"rid", place}, {"score", addScore(player, score)}, {"score2", score}, {"items", prize.value()}});
}

static void hitKing(Player& player) {
    constexpr Id forHit = 10, forKill = 500;
    checkFighting(player, king(player));
    // The hit below overwrites the noted place, so what is owed for an earlier king has to be paid
    // first.
    payPrize(player);
    const Id damage = fighters::strike(player, player["wordboss.g2dft"]);
    king(player)["damage"] = std::min<Id>(king(player)["allhp"], king(player)["damage"] + damage);
    player["wordboss.ge2danMyDmg.g2dmydamage"] += damage;
    // Has to follow both sums and precede the note, which takes the place worked out here.
    rankDamage(player);
    player.notes("boss.unpaidPlace") = player["wordboss.ge2danMyDmg.g2dmyrank"];
    const bool isLast = king(player)["damage"] >= king(player)["allhp"];
    const Id score = addScore(player, isLast ? forKill : forHit);
    player["wordboss.win.g2dHit"].tell({{"damage", damage}, {"score", score}, {"score2", score}});
    if (!isLast) return;
    const Items spoils{{gold, 200}, {spoilOf(1), 2}};
    player.give(spoils);
    king(player)["state"] = over;
    addKill(player, player.card(), player.now());
    player.did("boss.killed");
    player["wordboss.win.g2dKill"].tell({{"score", score}, {"score2", score}, {"items", spoils.value()}});
}

// ---- the score

static void buy(Player& player) {
    const auto* row = conf().scoreChange.find(player.arg("id"));
    if (!row) refuse("没有这件物资");
    const Spot shop = player["wordboss.shop"], bought = shop["buys"].row(row->id)["num"];
    // The price column is named by how many are left: with 5 allowed and 2 bought it is score3.
    // Without such a column there is nothing more to buy today.
    const Id* price = conf().scoreChange.AnyTable::cell<Id>(row->id, "score" + toText(row->buymax - bought));
    if (!price) refuse("今日已经兑完了");
    spend(shop["score"], *price, "战功不足");
    bought += 1;
    player.grant(row->itemid, 1);
}

static void rankScores(Player& player) {
    const Ranking ranking = player.ranking(player["wordboss.myScore.myScore"], topScore, players);
    player["wordboss.scoreRank"].tell(ranking.rows);
    player["wordboss.myScore.myScorerank"] = ranking.place;
    player["wordboss.g2dkill"].send();
}

void init(Rules& rules) {
    rules.newcomer([](Player& player) {
        player.notes("boss.since") = player.now();
        // Oldest first, since addKill puts the newest in front. The latest is dated yesterday at
        // 20:05:17.
        for (Id ago = 5; ago > 0; --ago)
            addKill(player, stranger(ago), player.today() - ago * day + 20 * hour + ago * 317);
    });
    rules.onLogin(settle);
    // Both timers end where a phase ends, so settling then moves the state on and starts the next
    // one.
    for (const char* label : {"wordboss1", "wordboss2"})
        rules.onTime(label, [](Player& player, const Spot&) { settle(player); });
    rules.onNewDay([](Player& player) { player["wordboss.shop.buys"] = List{}; });

    rules.on("wordboss.wordboss", [](Player& player) {
        settle(player);
        payPrize(player);
        player["wordboss.g2dkill"].send();
    });
    rules.on("wordboss.goFightmg", [](Player& player) { checkFighting(player, raid(player)); });
    rules.on("wordboss.hitmenggu", hitWave);
    rules.on("wordboss.comebackmg", [](Player& player) { fighters::revive(player, player["wordboss.mgft"]); });
    rules.on("wordboss.goFightg2d", [](Player& player) {
        settle(player);
        if (king(player)["state"] == notCome) refuse("匈奴王还没有来");
        rankDamage(player);
    });
    rules.on("wordboss.hitgeerdan", hitKing);
    rules.on("wordboss.comebackg2d", [](Player& player) { fighters::revive(player, player["wordboss.g2dft"]); });
    rules.on("wordboss.shopBuy", buy);
    rules.on("wordboss.scoreRank", rankScores);
}

}  // namespace server::boss
