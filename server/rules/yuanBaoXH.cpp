/*
 * Adds up what a player pays in a day, rewards him at five marks and ranks him among the day's
 * spenders. Two notes carry all of it: the sum, and how many marks he has claimed. Each payment
 * and each claim renews the sign that something can be had. When the day ends, the ranking is
 * closed and unclaimed rewards are sent on before both notes are removed.
 */
#include "server/rules/activity.h"
#include "server/rules/charge.h"

namespace server::yuanBaoXH {

static constexpr Id event = 331, leastRanked = 500, mostSpent = 2000;
static constexpr Id needs[] = {100, 500, 1000, 3000, 10000};

static Spot spent(Player& player) { return player.notes("yuanBaoXH.cons"); }
static Spot lastClaimed(Player& player) { return player.notes("yuanBaoXH.rwd"); }

static List steps() { return activity::steps({std::begin(needs), std::end(needs)}); }

static void showNews(Player& player) {
    const Id last = lastClaimed(player);
    // The number of claimed marks is also the index of the next one: after 2 claims, 1000 must be
    // reached. The bound is tested first, as after the fifth claim there is no next mark to read.
    activity::setNews(player, event, last < std::ssize(needs) && spent(player) >= needs[last]);
}

// Below the least, he enters the ranking with 0: 499 counts as 0, 500 as 500.
static Id rankedScore(Player& player) { return spent(player) >= leastRanked ? Id(spent(player)) : 0; }
static Ranking spenders(Player& player) {
    return activity::rankingOfDay(player, event, rankedScore(player), mostSpent);
}

static void tellToday(Player& player) {
    Ranking ranking = spenders(player);
    ranking.mine = ranking.mine.with({{"myScore", Id(spent(player))}});  // also below the least that has a place
    player["ybflhuodong.base"].tell({{"cons", Id(spent(player))}, {"rwd", Id(lastClaimed(player))}});
    ranking.tell(player["ybflhuodong.rankList"], player["ybflhuodong.myRankRid"]);
}

static void open(Player& player) {
    const Spot cfg = player["ybflhuodong.cfg"];
    cfg = {{"rwd", steps()}, {"day_rwd", activity::rankTiers()}, {"num", leastRanked}};
    // When this timer ends, its label calls open again, so the page renews itself.
    activity::startDay(player, cfg["cd"], "huodong_331_time");
    tellToday(player);
}

static void tellRanking(Player& player) {
    // Type 1 asks for today, anything else for the days before.
    if (player.arg("type") == 1) return tellToday(player);
    player["ybflhuodong.historyRankList"].tell(activity::pastDays(player, event, mostSpent));
}

void init(Rules& rules) {
    rules.activity({.id = event, .type = 23, .title = "元宝返利"});
    rules.on("huodong.hd331Info", open);
    rules.on("huodong.hd331Paihang", tellRanking);
    rules.on("huodong.hd331Rwd", [](Player& player) {
        activity::claimStep(player, player["ybflhuodong.cfg.rwd"], lastClaimed(player), spent(player));
        // Follows the claim, which moves the note that showNews reads.
        showNews(player);
        tellToday(player);
    });
    rules.hear("paid.1", [](Player& player, Id count) {
        if (activity::hasEnded(player, event)) return;
        spent(player) += count;
        showNews(player);
    });
    rules.onTime("huodong_331_time", [](Player& player, const Spot&) { open(player); });
    rules.onNewDay([](Player& player) {
        if (player.activity(event)) {  // earlier versions noted what a newcomer spends, too
            // Both calls need the sum and the claims of the day that has ended, so they come
            // before the notes are removed.
            activity::endDay(player, event, rankedScore(player), mostSpent);
            activity::sendOn(player, activity::unclaimedSteps(steps(), lastClaimed(player), spent(player)));
        }
        player.notes("yuanBaoXH").remove();
        // With the notes gone the sum is 0, below the first mark, and the sign goes out.
        showNews(player);
    });
    rules.veteran([](Player& player) {
        spent(player) = charge::goldSpentToday;
        showNews(player);
    });
}

}  // namespace server::yuanBaoXH
