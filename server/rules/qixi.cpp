/*
 * Runs a festival in which a player writes a blessing, releases lanterns for gold and points, and
 * picks up lanterns that bring prizes and verses. `fill` lays out prices, gifts and his progress
 * in one record, which the handlers then read and change. Four verses earn one gift and enough
 * money paid another, each taken once. A daily countdown renews the free picks.
 */
#include "server/rules/charge.h"
#include "server/rules/rank.h"
#include "server/rules/seasons.h"

namespace server::qixi {

/// What somebody's lanterns say.
static std::string blessingOf(Player& player, Id uid) {
    constexpr const char* ofOthers[] = {"愿天下有情人常相见", "岁岁有今朝",         "星河虽远，心意已到",
                                        "愿所念皆如愿",       "灯火可亲，人亦可亲", "粗茶淡饭，两个人吃",
                                        "明年此时还来河边"};
    // Chosen by uid, so a stranger's lantern says the same each time: uid 9 gives 9 % 7 = 2, the
    // third.
    return uid == player.user()["uid"] ? player["qxhuodong.user.bless"].text() : ofOthers[uid % std::ssize(ofOthers)];
}

static constexpr seasons::DailyRanks ranks{
    .event = 343, .points = "user.score", .topOfDay = 400, .lead = 420, .blessingOf = blessingOf};
static constexpr Id freePicks = 5, verses = 4, costume = 1204;

static void fill(Player& player, const Spot& qixi) {
    qixi["cfg"] = {{"recover_money", 50},
                   {"cz_money", 300},
                   {"change_bless_use", 200},
                   {"rand_get", activity::things(8).value()},
                   {"shenmi", activity::things(3).times(5).value()},
                   {"exchange", activity::exchangeRows()},
                   {"rwd", activity::dailyTiers()}};
    // He begins with verses 1 and 2 if the last `lead` below isn't 0, and otherwise with none.
    qixi["user"] = {{"score", ranks.start(player)},
                    {"hd_score", activity::lead(player, ranks.event, 180)},
                    {"num", freePicks},
                    {"cz", {{"money", activity::lead(player, ranks.event, charge::yuanSoFar)}}},
                    {"flower", activity::lead(player, ranks.event, 2) ? List{{{"fid", 1}}, {{"fid", 2}}} : List()}};
    qixi["rwdLog"] = seasons::winners();
    activity::startDay(player, qixi["cfg.today"], "huodong_343_day");
}

static bool hasAllVerses(const Spot& qixi) { return qixi["user.flower"].size() >= verses; }
static bool hasPaidEnough(const Spot& qixi) { return qixi["user.cz.money"] >= qixi["cfg.cz_money"]; }

static void bless(Player& player, const Spot& qixi) {
    // The old text is read before it is overwritten. The first blessing is free, and so is sending
    // the same one again; only a change costs gold.
    const std::string text = typed(player, "bless", "祝福不能为空"), before = qixi["user.bless"].text();
    if (!before.empty() && before != text) player.pay(gold, qixi["cfg.change_bless_use"]);
    qixi["user.bless"] = text;
}

static void release(Player& player, const Spot& qixi) {
    constexpr Id blessingPoints = 55;
    // Checked before he pays, since released lanterns carry his words.
    if (!qixi["user.bless"]) refuse("请先写祝福");
    const Id lanterns = player.arg("id") == 2 ? 10 : 1;
    // Ten at once cost 900 instead of 1000.
    player.pay(gold, lanterns == 1 ? 100 : 900);
    Items won = sumUp(seasons::draw(player, lanterns));
    player.give(won);
    qixi["win"].tell({{"items", won.value()}});
    // The same points go to the daily and the event score: ten lanterns add 100 to each.
    for (const char* points : {"user.score", "user.hd_score"}) qixi[points] += 10 * lanterns;
    // Added after `give` and the first answer, so the points are only shown in the last message
    // and not granted a second time.
    won.push_back({blessingPoints, 10 * lanterns, reward::resource});
    player["msgwin.items"].tell(won.value());
}

/// Every second lantern holds a verse, as long as one is missing.
static void pick(Player& player, const Spot& qixi) {
    const Spot held = qixi["user.flower"], picks = player.notes("qixi.picks");
    seasons::payForTry(player, qixi);
    // Counted after the payment, so that a refused try doesn't bring the next verse nearer.
    picks += 1;
    player.grant(seasons::draw(player, 1));
    // With two verses held, the second pick brings verse 3 and the fourth verse 4; from then on
    // each lantern holds a blessing. Size plus one numbers them without gaps, and after the append
    // the size is the new verse.
    if (picks % 2 == 0 && held.size() < verses) {
        held.append({{"fid", held.size() + 1}});
        return qixi["win"].tell({{"lamp", {{"type", 2}, {"id", held.size()}}}});
    }
    const Value writer = stranger(player.roll(1, 20));
    const std::string text = blessingOf(player, writer.whole("uid"));
    qixi["win"].tell({{"lamp", {{"type", 1}, {"uid", writer["uid"]}, {"name", writer["name"]}, {"content", text}}}});
}

void init(Rules& rules) {
    const activity::Event event(rules, {.id = ranks.event, .type = 41, .title = "七夕", .pindex = 343}, "qxhuodong",
                                fill);
    event.tellsAll();
    // There is news while free picks remain, or when one of the two gifts is earned but not taken.
    event.hasNews([](const Spot& qixi) {
        return qixi["user.num"] || (hasAllVerses(qixi) && !qixi["user.lq"]) ||
               (hasPaidEnough(qixi) && !qixi["user.cz.rwd"]);
    });
    event.onPlay("AddBless", bless);
    event.onPlay("play", release);
    event.onPlay("getLantern", pick);
    event.on("exchange", seasons::exchangeCounted);
    ranks.addTo(event, "Paihang");
    // `lq` marks this gift as taken and `cz.rwd` the other, so both can be had independently.
    event.on("GetGift", [](Player& player, const Spot& qixi) {
        seasons::claimOnce(player, qixi["user.lq"], hasAllVerses(qixi), qixi["cfg.shenmi"]);
    });
    event.on("GetRwd", [](Player& player, const Spot& qixi) {
        seasons::claimOnce(player, qixi["user.cz.rwd"], hasPaidEnough(qixi), {{costume, 1}});
    });
    // Gathers the gifts that were earned but not taken. The conditions have to match those of
    // `GetGift` and `GetRwd`, or a gift would be lost or paid twice.
    event.sendsOn([](const Spot& qixi) {
        Items gifts = hasAllVerses(qixi) && !qixi["user.lq"] ? Items(qixi["cfg.shenmi"]) : Items();
        if (hasPaidEnough(qixi) && !qixi["user.cz.rwd"]) gifts.push_back({costume});
        return gifts;
    });
    rules.onTime("huodong_343_day", [](Player& player, const Spot& countdown) {
        // Set, not added, so unused picks don't pile up; once the event is over there are none.
        player["qxhuodong.user.num"] = activity::hasEnded(player, ranks.event) ? 0 : freePicks;
        // The countdown is started again each time, or the picks would be renewed only once.
        activity::startDay(player, countdown, "huodong_343_day");
    });
    // The gold bought is turned back into yuan, the unit in which `cz_money` sets the goal of 300.
    event.hear(charge::recharged,
               [](const Spot& qixi, Id bought) { qixi["user.cz.money"] += bought / charge::goldForAYuan; });
}

}  // namespace server::qixi
