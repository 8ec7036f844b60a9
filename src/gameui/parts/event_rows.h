// The records that most events send, as rows for RankList, TierList and ClaimList.
#pragma once
#include "gameui/parts/claim_list.h"
#include "gameui/parts/rank_list.h"
#include "gameui/parts/tier_list.h"

std::vector<RankRow> rankRows(const std::vector<wire::fUserInfo>& players);
std::vector<RankRow> rankRows(const std::vector<wire::Scblist>& names);
std::vector<RankRow> officialRows(const std::vector<wire::fUserInfo>& players);  // with their ranks or titles
std::vector<RankDay> rankDays(const std::vector<wire::NewYearHisList>& days);
/// The key is that of a text around a place.
OwnLine ownLine(const wire::XgMyScore& own, std::string_view key = {});
OwnLine ownLine(const wire::XgMyclubRid& own, std::string_view key = {});

/// Puts each value into the last slot of a text: `inWords(rankRows(hurts), "rebel.damage", boss)`.
template <class... A>
std::vector<RankRow> inWords(std::vector<RankRow> rows, std::string_view key, const A&... before) {
    for (RankRow& row : rows) row.value = lang(key, before..., row.value);
    return rows;
}

std::vector<RankTier> rankTiers(const std::vector<wire::Scbhdrwd>& tiers);
std::vector<RankTier> rankTiers(const std::vector<wire::Scbclubhdrwd>& tiers);

/// Steps that pay one after the other. The title is a text key with a slot for the need.
std::vector<ClaimRow> claimRows(const std::vector<wire::Shdrwd>& steps, Id lastClaimed, std::int64_t progress,
                                std::string_view title);
std::vector<ClaimRow> rechargeRows(std::span<const wire::DnRechange> steps,
                                   const wire::DnLeiji& bought);  // a festival's
