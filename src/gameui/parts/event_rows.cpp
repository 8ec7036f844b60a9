/*
 * Turns the records of events into the rows that the ranking, tier and step lists draw. Each
 * function is a plain conversion without state of its own, and an empty input gives an empty
 * result. Only days and steps pass through `latest` by their id; rankings and tiers keep the order
 * they came in.
 */
#include "gameui/parts/event_rows.h"
#include "conf/player.h"
#include "gameui/names.h"
#include "gameui/rankings.h"
#include "sornmvc/format.h"
#include "sornmvc/latest.h"

std::vector<RankRow> rankRows(const std::vector<wire::fUserInfo>& players) {
    std::vector<RankRow> rows;
    for (const auto& one : players)
        rows.push_back({.place = one.rid, .uid = one.uid, .name = one.name, .value = toText(one.num)});
    return rows;
}

std::vector<RankRow> rankRows(const std::vector<wire::Scblist>& names) {
    std::vector<RankRow> rows;
    // These records fill no `uid`, so the row keeps its default.
    for (const auto& one : names) rows.push_back({.place = one.rid, .name = one.name, .value = toText(one.score)});
    return rows;
}

std::vector<RankRow> officialRows(const std::vector<wire::fUserInfo>& players) {
    std::vector<RankRow> rows;
    for (const auto& one : players)
        rows.push_back({.place = one.rid,
                        .title = one.chenghao,
                        .name = one.name,
                        .value = toText(one.num),
                        .extra = officeOf(one.level).name});
    return rows;
}

std::vector<RankDay> rankDays(const std::vector<wire::NewYearHisList>& days) {
    std::vector<RankDay> rows;
    for (const auto& day : latest(days, &wire::NewYearHisList::id))
        rows.push_back({timeFormatCN(day.id), rankRows(day.list)});
    return rows;
}

OwnLine ownLine(const wire::XgMyScore& own, std::string_view key) {
    return {own.myName, placeOrUnranked(own.myScorerank, key), toText(own.myScore)};
}

OwnLine ownLine(const wire::XgMyclubRid& own, std::string_view key) {
    return {own.name, placeOrUnranked(own.rid, key), toText(own.score)};
}

std::vector<RankTier> rankTiers(const std::vector<wire::Scbhdrwd>& tiers) {
    std::vector<RankTier> rows;
    for (const auto& tier : tiers) rows.push_back({tier.rand.rs, tier.rand.re, rewards(tier.member)});
    return rows;
}

std::vector<RankTier> rankTiers(const std::vector<wire::Scbclubhdrwd>& tiers) {
    std::vector<RankTier> rows;
    for (const auto& tier : tiers)
        rows.push_back({tier.rand.rs, tier.rand.re, rewards(tier.member), rewards(tier.mengzhu)});
    return rows;
}

std::vector<ClaimRow> claimRows(const std::vector<wire::Shdrwd>& steps, Id lastClaimed, std::int64_t progress,
                                std::string_view title) {
    std::vector<ClaimRow> rows;
    // What was claimed comes as one id, not as a mark on each step, so `claimState` weighs the
    // step's id against `lastClaimed` and its need against the progress. With a need of 500 and a
    // progress of 300, title, bar and state all work from these same two numbers.
    for (const auto& step : latest(steps, &wire::Shdrwd::id))
        rows.push_back({.id = step.id,
                        .title = lang(title, step.need),
                        .progress = outOf(progress, step.need),
                        .percent = percent(progress, step.need, 100),
                        .rewards = rewards(step.items),
                        .state = claimState(step.id, lastClaimed, step.need, progress)});
    return rows;
}

std::vector<ClaimRow> rechargeRows(std::span<const wire::DnRechange> steps, const wire::DnLeiji& bought) {
    // Brought into the usual form first, so that both kinds of step share one rule for their
    // state: `money` becomes the need, `rwd` the last claimed id and `total` the progress.
    std::vector<wire::Shdrwd> usual;
    for (const auto& step : steps) usual.push_back({.need = step.money, .id = step.id, .items = step.items});
    return claimRows(usual, bought.rwd, bought.total, "activity.xscz");
}
