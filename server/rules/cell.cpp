// The campaign opens prisoners: it raises laofang.laofang.kaifang.
#include "conf/item.h"
#include "conf/pve.h"
#include "server/rules/huaan.h"

namespace server::cell {

/// What he was caught with, as his card says: "银两、读书札记".
static Item thingOf(const std::string& name) {
    const auto& rows = conf().item.rows();
    const auto item = std::ranges::find(rows, name, &row::Item::name);
    return {item == rows.end() ? silver : item->id};
}

/// Each blow brings some of the first thing, the last one also the second.
static Items lootOf(Player& player, const row::Prisoner& prisoner, Id blows, bool isLast) {
    const std::string between = "、";
    const auto comma = prisoner.comm.find(between);
    Item first = thingOf(prisoner.comm.substr(0, comma));
    first.count = blows * prisoner.need_sw * (first.id == merit ? 1 : 100 + huaan::yieldOf(player, first.id) / 100);
    if (!isLast || comma == std::string::npos) return {first};
    return {first, thingOf(prisoner.comm.substr(comma + between.size()))};
}

/// One key goes on until the prisoner is finished or the prestige is spent.
static void punish(Player& player) {
    constexpr Id lackOfPrestige = 20001;
    const Spot prison = player["laofang.laofang"], prestige = player["laofang.mingwang.mw"];
    const auto* prisoner = conf().prisoner.find(prison["da"]);
    if (!prisoner || prison["da"] > prison["kaifang"]) refuse("今日的犯人都审完了");
    if (prestige < prisoner->need_sw) refuseWithCode(lackOfPrestige, "名望不足");
    const Id affordable = prestige / prisoner->need_sw;
    const Id times = player.arg("type") == 1 ? std::clamp<Id>(prisoner->max_cf - prison["hit"], 1, affordable) : 1;
    prestige.take(times * prisoner->need_sw);
    prison["hit"] += times;
    const bool isLast = prison["hit"] == prisoner->max_cf;
    if (isLast) prison.update({{"da", prison["da"] + 1}, {"hit", 0}});
    player.grant(lootOf(player, *prisoner, times, isLast));
    player.did("punished", times);
}

/// The prestige of a day isn't enough for all: he goes on the next day, and with the first again once he is through.
static void beginDay(Player& player) {
    const Spot prison = player["laofang.laofang"], prestige = player["laofang.mingwang"];
    prestige["mw"] = std::min<Id>(prestige["maxmw"], prestige["mw"] + daysAway(player) * prestige["eday"]);
    if (prison["da"] > prison["kaifang"]) prison.update({{"da", 1}, {"hit", 0}});
}

void init(Rules& rules) {
    rules.on("laofang.bianDa", punish);
    rules.onNewDay(beginDay);
    rules.counts(reward::resource, 14, "laofang.mingwang.mw");
}

}  // namespace server::cell
