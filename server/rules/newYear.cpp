#include "server/rules/activity.h"
#include "server/rules/prizes.h"

namespace server::newYear {

static constexpr Id full = 100;

static Spot crackersOf(Player& player) { return player["newyear.bag"][player.arg("id") == 1 ? "baozu" : "yanhua"]; }

static Id amount(const Player& player) {
    if (player.arg("num") < 1) refuse("数量不对");
    return player.arg("num");
}

static void beginDay(Player& player, const Spot& cd) { activity::startDay(player, cd, "newYear_day"); }

static void fillBeast(Player& player) {
    const Spot eve = player["newyear"];
    eve["cfg"] = {{"boss", full},
                  {"boss_rwd", List{Value{{"list", prizes::pool(7)}}, Value{{"list", prizes::pool(12, "id", 4)}}}},
                  {"rwd", activity::dailyTiers()}};
    beginDay(player, eve["cfg.day_cd"]);
    eve["bossinfo"] = {{"hp", 27.5}, {"cd", {{"label", "newyear"}}}};
    eve["bag"] = {{"baozu", 6}, {"yanhua", 2}};
    eve["score"] = {{"score", 240}, {"hdscore", 540}};
    eve["exchange.list"] = activity::exchangeRows();
    for (Id id = 1; id <= 2; ++id) {
        eve["shop"].append(
            {{"id", id}, {"items", valueOf({id == 1 ? 259 : 292})}, {"need", valueOf({gold, 20 * id * id})}});
        eve["rwdLog"].append({{"name", stranger(id)["name"]}, {"uitem", id}, {"item", 70 + id}});
    }
}

static void frighten(Player& player) {
    const Spot eve = player["newyear"];
    const Id tool = player.arg("id") == 1 ? 1 : 2, hurt = player.roll(tool, 2 * tool + 1);
    if (eve["bossinfo.cd"].left() > 0) refuse("年兽还躲在山里");
    if (crackersOf(player) < 1) refuse("道具不足");
    crackersOf(player) -= 1;
    const double taken = std::min<double>(full, eve["bossinfo.hp"].real() + 2.5 * static_cast<double>(hurt));
    eve["bossinfo.hp"] = taken;
    eve["fight"] = {{"state", Id(taken >= full)}, {"hurt", hurt}};
    eve["score.score"] += 10 * hurt;
    eve["score.hdscore"] += 10 * hurt;
    if (taken >= full) eve["bossinfo.cd"].start(5 * minute, "newyear");
    prizes::draw(player, eve["cfg.boss_rwd"].at(tool - 1)["list"]);
}

static void buyCrackers(Player& player) {
    const Spot row = player["newyear.shop"].row(player.arg("id"));
    if (!row) refuse("没有这件东西");
    player.pay(gold, row["need.count"] * amount(player));
    crackersOf(player) += amount(player);
}

static void tellRankings(Player& player) {
    const Spot eve = player["newyear"];
    const Ranking today = player.ranking(eve["score.hdscore"] - 300, 700),
                  all = player.ranking(eve["score.hdscore"], 2000);
    eve["dayRankList"].tell(today.rows);
    eve["mydayRankRid"].tell(today.mine);
    eve["totalRankList"].tell(all.rows);
    eve["mytotalRankRid"].tell(all.mine);
    eve["historyRankList"].tell(List{Value{{"id", player.today() - day}, {"list", player.ranking(300, 650, 5).rows}}});
}

// ---- the lanterns

static void fillPot(Player& player) {
    const Value cfg{{"mrwd", prizes::pool(6)},
                    {"xrwd", prizes::pool(10, "id", 4)},
                    {"crwd", activity::steps({200, 500, 1000, 1600, 2400, 3500, 5000, 8000}, "jifen")},
                    {"shop", {{"list", activity::exchangeRows()}}},
                    {"need", {{"one", 30}, {"ten", 300}, {"mscore", 2}, {"xscore", 10}, {"gscore", 200}}}};
    player["yxhuodong.yuanxiao"] = {{"hasmf", 25},     {"hasxl", 3},       {"cons", 260},
                                    {"leftCons", 180}, {"clubCons", 1200}, {"cfg", cfg}};
    for (const Value& row : prizes::winners())
        player["yxhuodong.yxzmd"].append(
            row.with({{"num", 1}, {"type", 1 + row.whole("id") % 2}, {"list", Items{{72, 1}}.value()}}));
}

static void handIn(Player& player) {
    const bool isFlour = player.arg("type") == 1;
    const Spot pot = player["yxhuodong.yuanxiao"], held = pot[isFlour ? "hasmf" : "hasxl"];
    const Spot pool = pot[isFlour ? "cfg.mrwd" : "cfg.xrwd"];
    const Id count = prizes::times(player), points = count * pot[isFlour ? "cfg.need.mscore" : "cfg.need.xscore"];
    if (held < count) refuse("道具不足");
    held -= count;
    for (const char* counter : {"cons", "leftCons", "clubCons"}) pot[counter] += points;
    player["yxhuodong.win"].tell(prizes::thingsOf(pool, prizes::draw(player, pool)));
}

/// `getClub` is the last step that has been paid.
static bool isUnionStepDue(Player& player) {
    const Spot pot = player["yxhuodong.yuanxiao"], next = pot["cfg.crwd"].row(pot["getClub"] + 1);
    return next && Id(next["jifen"]) <= Id(pot["clubCons"]);
}

static void claimForUnion(Player& player) {
    const Spot pot = player["yxhuodong.yuanxiao"];
    if (Id(pot["cons"]) < Id(pot["cfg.need.gscore"])) refuse("个人积分不足");
    do activity::claimStep(player, pot["cfg.crwd"], pot["getClub"], pot["clubCons"], "jifen");
    while (isUnionStepDue(player));
}

/// It falls to him elsewhere, once he has been to the cook.
static void addFlour(Rules& rules) {
    constexpr Id flour = 346;
    rules.counts(1, flour, "yxhuodong.yuanxiao.hasmf");
    for (const char* deed : {"daily.gettask", "club.dayGongXian", "jiulou.yhChi", "boite.yhChi", "peacekingdom.play",
                             "silkroad.play", "wordboss.hitgeerdan", "club.clubBossPK"})
        rules.hear(deed, [](Player& player, Id) {
            if (player["yxhuodong.yuanxiao.cfg.crwd"]) player.grant({{flour, 2}});
        });
}

void init(Rules& rules) {
    prizes::opens(rules, {{298, 19, "新年夜"}, "newyear", "cfg.info", fillBeast});
    rules.on("huodong.hd298play", prizes::whileOpen(298, frighten));
    rules.on("huodong.hd298buy", buyCrackers);
    rules.on("huodong.hd298paihang", tellRankings);
    rules.on("huodong.hd298exchange", [](Player& player) {
        activity::exchange(player, player["newyear.exchange.list"], player["newyear.score.score"]);
    });
    rules.onTime("newyear", [](Player& player, const Spot&) { player["newyear.bossinfo.hp"] = 0; });
    rules.onTime("newYear_day", beginDay);

    prizes::opens(rules, {{330, 20, "元宵灯会"}, "yxhuodong", "yuanxiao.cfg.info", fillPot, {}, isUnionStepDue});
    addFlour(rules);
    rules.on("huodong.hd330Up", prizes::whileOpen(330, handIn));
    rules.on("huodong.hd330Get", claimForUnion);
    rules.on("huodong.hd330Buy", [](Player& player) {
        player.pay(gold, player["yxhuodong.yuanxiao.cfg.need.one"] * amount(player));
        player["yxhuodong.yuanxiao.hasxl"] += amount(player);
    });
    rules.on("huodong.hd330exchange", [](Player& player) {
        activity::exchange(player, player["yxhuodong.yuanxiao.cfg.shop.list"], player["yxhuodong.yuanxiao.leftCons"]);
    });
}

}  // namespace server::newYear
