/*
 * Turns ids into the words shown for them, with the help of the config tables and lang.
 */
#include "gameui/names.h"
#include <algorithm>
#include "conf/hero.h"
#include "conf/player.h"
#include "conf/wife.h"
#include "sornmvc/format.h"

const row::Officer& officeOf(Id level) {
    const auto& ranks = conf().officer.rows();
    // The rows must ascend by id: if they run from 1 to 18, 25 becomes 18. An empty table has no
    // ends to clamp to.
    return conf().officer[ranks.empty() ? level : std::clamp(level, ranks.front().id, ranks.back().id)];
}

std::string meritText(std::int64_t merit, Id level) {
    const std::int64_t need = officeOf(level).need_exp;
    return need == 0 ? lang("player.mayRise") : outOf(merit, need);
}

std::string serverName(Id number) { return lang("set.serverQu", number); }

std::string servantName(Id servant) {
    const auto* row = conf().hero.find(servant);
    return row ? row->name : "";
}

std::string wifeName(Id wife) {
    const auto* row = conf().wife.find(wife);
    return row ? row->wname : "";
}
