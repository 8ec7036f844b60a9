// The game's rules: ranks, items, servants, prices. `conf().wife.find(5)`, `conf().wife.rows()`.
#pragma once
#include "conf/tables.h"

/// Read once a process, table by table, when somebody first asks.
const Conf& conf();

/// For table names that come from data: `getConf("vipReward")->cell<Texts>(3, "rwd")`. None when no table is called so.
/// Nothing uses this today.
const AnyTable* getConf(std::string_view table);

/// Hands all texts of the game to lang, once a process.
void loadTexts();

/// The server's switches for other texts. What is replaced stays so until the process ends.
struct ReviewSwitches {
    bool isProForCheck = false, isHideForCheck = false, isXingQin = false;
    Id hanlin_pk = 0;
};
void useReviewTexts(const ReviewSwitches& on);
void useReviewTexts(Conf& tables, const ReviewSwitches& on);
