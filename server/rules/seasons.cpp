/*
 * Gives the seasonal festivals their common parts: rankings by day and over all days, prize draws,
 * exchanges and small purchases. The rankings rest on one number kept for the round of the event,
 * the points gathered up to the last midnight; together with the points in the festival's own
 * section it yields both today's share and the sum. The new-day handler moves that number forward.
 * The other functions work on the section they are handed and refuse before anything is paid or
 * granted.
 */
#include "server/rules/seasons.h"
#include "server/rules/rank.h"

namespace server::seasons {

Items draw(Player& player, Id times) {
    const Items pool = activity::things(8);
    Items won;
    // The pool stays whole between picks, so the same thing can be won repeatedly.
    for (Id i = 0; i < times; ++i) won.push_back(player.pick(pool));
    return won;
}

List winners(const char* member) {
    List rows;
    for (Id n = 1; n <= 4; ++n) {
        const Value row{{"name", stranger(n)["name"]}};
        rows.push_back(member ? row.with({{member, n}}) : row);
    }
    return rows;
}

namespace {
struct Points {
    Id today, ofAllDays;
};
}  // namespace

static Spot untilMidnight(Player& player, Id event) { return player.round(event)["untilMidnight"]; }

static Points pointsOf(Player& player, const DailyRanks& ranks, const Spot& section) {
    const Spot noted = untilMidnight(player, ranks.event);  // earlier versions did so at midnight only
    // Without a note, half the lead stands in for the days before. With 300 noted, a section that
    // begins daily and holds 100 gives 100 today and 400 in all; one that runs on and holds 450
    // gives 150 and 450.
    const Id points = section[ranks.points],
             before = noted ? Id(noted) : activity::lead(player, ranks.event, ranks.lead) / 2;
    return ranks.beginsDaily ? Points{points, before + points} : Points{points - before, points};
}

Id DailyRanks::start(Player& player) const {
    const Id points = activity::lead(player, event, lead), firstDay = player.activity(event)["sTime"];
    // With a lead of 400, nothing is noted on the first day, 200 on the second and 400 from the
    // third on. The note is added to, so a second call in the same round would count the points
    // twice.
    for (const Id midnight : {firstDay, firstDay + day}) {  // on these he has won them
        if (midnight >= player.today()) break;
        activity::scoreOn(player, event, midnight) = points / 2;
        untilMidnight(player, event) += points / 2;
    }
    return points;
}

/// Each day brings the others as much as the one before.
static Ranking ofAllDays(Player& player, const DailyRanks& ranks, const Spot& section) {
    const Id best = ranks.topOfDay * activity::dayOf(player, ranks.event);
    return player.ranking(pointsOf(player, ranks, section).ofAllDays, best);
}

void DailyRanks::tell(Player& player, const Spot& section) const {
    activity::rankingOfDay(player, event, pointsOf(player, *this, section).today, topOfDay)
        .tell(section["dayRankList"], section["mydayRankRid"]);
    Ranking total = ofAllDays(player, *this, section);
    for (Value& row : total.rows)
        row = row.with({{"num4", blessingOf ? blessingOf(player, row.whole("uid")) : ""}}).loose();
    total.tell(section["totalRankList"], section["mytotalRankRid"]);
    section["historyRankList"].tell(activity::pastDays(player, event, topOfDay));
}

void DailyRanks::addTo(const activity::Event& its, const char* word) const {
    // The handlers hold a copy of the settings, so they do not depend on the object addTo was
    // called on.
    its.on(word, [*this](Player& player, const Spot& section) { tell(player, section); });
    its.onNewDay([*this](Player& player, const Spot& section) {
        // Worked out before the note is overwritten, because the sum is built from the old note.
        // Points that begin daily are not reset here; whoever resets them has to do it after this
        // handler, or the day closes with 0.
        const Points points = pointsOf(player, *this, section);
        activity::endDay(player, event, points.today, topOfDay);
        untilMidnight(player, event) = points.ofAllDays;
    });
    const auto places = [*this](Player& player, const Spot& section) { return ofAllDays(player, *this, section); };
    its.paysPlaces(places, {}, activity::rankTiers(title));
}

void exchangeCounted(Player& player, const Spot& section) {
    const Spot row = section["cfg.exchange"].row(player.arg("id")), counters = section["user.exchange"];
    if (!row) refuse("没有这件东西");
    const Spot taken = counters.find("id", row["id"]);
    // A missing counter means none taken yet. With a limit of 2 the first exchange appends a
    // counter at 1, the second raises it to 2 and the third is refused. Rows without is_limit get
    // no counter and so never reach this refusal.
    if (taken && taken["num"] >= row["limit"]) refuse("已经没有了");
    spend(section["user.hd_score"], row["need"], "积分不足");
    if (taken) taken["num"] += 1;
    else if (row["is_limit"]) counters.append({{"id", row["id"]}, {"num", 1}});
    player.grant(row["items"]);
}

void payForTry(Player& player, const Spot& section) {
    if (player.arg("type") == 1) player.pay(gold, section["cfg.recover_money"]);
    else spend(section["user.num"], 1, "免费次数已用完");
}

void claimOnce(Player& player, const Spot& claimed, bool isEarned, const Items& prize) {
    if (!isEarned) refuse("还不能领取");
    // Claiming again is no error: it grants nothing and leaves the mark as it was.
    if (!claimed) player.grant(prize);
    claimed = 1;
}

List toolRows(Id first, Id second) {
    return {{{"id", 1}, {"items", valueOf({first})}, {"need", valueOf({gold, 20})}},
            {{"id", 2}, {"items", valueOf({second})}, {"need", valueOf({gold, 100})}}};
}

Item buyTools(Player& player, const Spot& rows) {
    const Spot row = rows.row(player.arg("id"));
    const Id count = activity::amountToBuy(player);
    if (!row) refuse("无法购买");
    player.pay(gold, count * row["need.count"]);
    // Nothing is added to his belongings here, so a caller that drops the result takes the gold
    // for nothing.
    const Item tools{row["items.id"], count};
    player["msgwin.items"].tell(Items{tools}.value());
    return tools;
}

void init(Rules&) {}

}  // namespace server::seasons
