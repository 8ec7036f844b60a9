#include "server/rules/activity.h"
#include "server/rules/prizes.h"

namespace server::festivalBoss {

struct Festival {
    Id id;
    const char *section, *title;
};
static constexpr Festival festivals[] = {{280, "xghuodong", "赶年兽"}, {281, "doubleNinth", "重阳节"},
                                         {282, "penalize", "劝学记"},  {283, "nationalDay", "烟火会"},
                                         {284, "ThanksDay", "答谢会"}, {286, "LabaDay", "腊八粥"},
                                         {437, "zshuodong", "植树节"}, {456, "baixi", "戏班子"}};
static constexpr Id full = 500;

static bool isHealth(Id event) { return event == 280 || event == 282; }
static Id leftOf(const Spot& section, Id event) {
    return isHealth(event) ? section["boss.boss"] : full - section["boss.boss"];
}

static void fill(Player& player, Id event) {
    const Spot section = activity::festival(player, event);
    section["cfg.boss"] = full;
    section["cfg.play_time"] = {{"startTime", 0}, {"endTime", 24}};  // whenever he comes to try it
    section["boss.boss"] = isHealth(event) ? 320 : 180;
    for (Id i = 0; i < 4; ++i) {
        const Id tool = section["shop"].at(i)["items.id"];
        if (!section["bag"].find("id", tool)) section["bag"].append(valueOf({tool, 10 - 2 * i}));
        section["rwdLog"].append({{"name", stranger(i + 1)["name"]}, {"uitem", tool}, {"item", 71 + i % 3}});
    }
    if (event == 437 || event == 456)
        section["cfg.cd"].start(player.activity(event)["eTime"] - player.now(), "huodong_" + toText(event) + "_time");
}

static void beginDay(Player& player, Id event) {
    const Spot section = activity::festival(player, event);
    section["boss.boss"] = isHealth(event) ? full : 0;
    section["score.kill_rwd"] = 0;
}

static bool hasNews(Player& player, Id event) {
    const Spot section = activity::festival(player, event);
    if (leftOf(section, event) <= 0 && !section["score.kill_rwd"]) return true;
    const bool hasRecharge = !isHealth(event) && event != 283;
    return hasRecharge && prizes::isRechargeDue(section["cfg.recharge"], section["leiji"]);
}

static void play(Player& player, Id event) {
    const Spot section = activity::festival(player, event), held = section["bag"].find("id", player.arg("id"));
    const Id hourNow = (player.now() - player.today()) / hour;
    if (hourNow < section["cfg.play_time.startTime"] || hourNow >= section["cfg.play_time.endTime"])
        refuse("现在不是活动时段");
    if (leftOf(section, event) <= 0) refuse("已经大功告成了");
    if (!held || held["count"] < 1) refuse("道具不足");
    const Id power = conf().item.find(player.arg("id"))->power, step = std::min(power, leftOf(section, event));
    const Value prize = player.pick(prizes::pool(12))["items"];
    held["count"] -= 1;
    section["boss.boss"] += isHealth(event) ? -step : step;
    section["score.score"] += power;
    section["score.hdscore"] += power;
    if (section["rwdLog"].size() >= 10) section["rwdLog"].at(0).remove();
    section["rwdLog"].append({{"name", player.user()["name"]}, {"uitem", player.arg("id")}, {"item", prize["id"]}});
    player.grant(prize);
}

static void openChest(Player& player, Id event) {
    const Spot section = activity::festival(player, event);
    if (leftOf(section, event) > 0) refuse("宝箱还打不开");
    if (section["score.kill_rwd"]) return section["score"].send();
    section["score.kill_rwd"] = 1;
    player.grant({{gold, 100}, {77, 3}});
}

void init(Rules& rules) {
    for (const auto& [id, section, title] : festivals) {
        const auto of = [event = id](auto rule) { return [=](Player& player) { return rule(player, event); }; };
        prizes::opens(rules, {{id, 7, title}, section, "cfg.info", of(fill), of(beginDay), of(hasNews)});
        rules.on(activity::actionOf(id, "play"), prizes::whileOpen(id, of(play)));
        rules.on(activity::actionOf(id, "Rwd"), of(openChest));
    }
}

}  // namespace server::festivalBoss
