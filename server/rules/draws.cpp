#include "server/rules/activity.h"
#include "server/rules/prizes.h"

namespace server::draws {

using prizes::times, prizes::whileOpen;

static void payGold(Player& player, const Spot& game) {
    player.pay(gold, game[times(player) == 1 ? "need" : "needTen"]);
}

static bool takeFreeGo(Player& player, const Spot& cd, const std::string& label) {
    if (times(player) != 1 || cd["next"] || !cd["num"]) return false;
    cd["num"] -= 1;
    cd.start(2 * hour, label);
    return true;
}

// ---- eggs

static constexpr Id shell = 330;

static void fillEggs(Player& player) {
    const Spot eggs = player["sdhuodong"];
    eggs["zadan"] = {{"cons", 1},
                     {"cfg", {{"rwd", {{"need", 30}, {"needTen", 270}, {"list", prizes::pool(10, "dc")}}}}}};
    eggs["sdzmd"] = prizes::winners();
    eggs["souji.cons"] = 12;
    for (const Value& row : prizes::pool(6, "dc"))
        eggs["souji.cfg.rwd"].append(row.with(
            {{"need", Items{{shell, 5 * row.whole("dc")}}.value()}, {"limit", 1}, {"lnum", 2}, {"maxnum", 2}}));
}

static void restockEggs(Player& player) {
    for (const Spot& row : player["sdhuodong.souji.cfg.rwd"].rows()) row["lnum"] = row["maxnum"];
}

static void smash(Player& player) {
    const Spot eggs = player["sdhuodong"], pool = eggs["zadan.cfg.rwd.list"];
    payGold(player, eggs["zadan.cfg.rwd"]);
    eggs["win"].tell(prizes::thingsOf(pool, prizes::draw(player, pool)));
    eggs["souji.cons"] += times(player);
}

static void collect(Player& player) {
    const Spot shells = player["sdhuodong.souji"], row = shells["cfg.rwd"].find("dc", player.arg("id"));
    if (!row || !row["lnum"]) refuse("已经换完了");
    const Id price = row["need"].at(0)["count"];
    if (shells["cons"] < price) refuse("蛋壳不足");
    shells["cons"] -= price;
    row["lnum"] -= 1;
    player.grant(row["items"]);
}

// ---- wheels

static Spot wheelOf(Player& player) {
    return player["zphuodong.zhuanpan.cfg"][player.arg("type") == 1 ? "wairwd" : "neirwd"];
}
static Spot ticketsOf(Player& player) {
    return player["zphuodong.zhuanpan"][player.arg("type") == 1 ? "lowquan" : "higquan"];
}

/// Up to a page of what others have won before that entry.
static void addHistory(Player& player, Id before) {
    for (Id id = before - 1; id >= std::max<Id>(1, before - 15); --id)
        player["zphuodong.zplog"].row(id) = {{"id", id},
                                             {"name", stranger(id % 20 + 1)["name"]},
                                             {"time", player.today() - (41 - id) * 30 * minute},
                                             {"type", 1 + id % 2},
                                             {"dc", 1 + id % 6}};
}

static void fillWheels(Player& player) {
    const auto wheel = [](Id slots, Id price, Id free) {
        return Value{{"list", prizes::pool(slots, "dc", slots)},
                     {"need", price},
                     {"needTen", 10},
                     {"free", free},
                     {"cd", {{"num", free}}}};
    };
    const Value cfg{
        {"wairwd", wheel(10, 20, 3)}, {"neirwd", wheel(6, 60, 1)}, {"shop", {{"list", activity::exchangeRows()}}}};
    player["zphuodong.zhuanpan"] = {{"lowquan", 12}, {"higquan", 3}, {"cons", 260}, {"cfg", cfg}};
    player["zphuodong.total.fenshu"] = 160;
    for (const Value& row : prizes::winners())
        player["zphuodong.zpzmd"].append(row.with({{"type", 1 + row.whole("id") % 2}}));
    addHistory(player, 41);
}

static void renewFreeSpins(Player& player) {
    const Spot cfg = player["zphuodong.zhuanpan.cfg"];
    for (const char* wheel : {"wairwd", "neirwd"}) cfg[wheel]["cd.num"] = cfg[wheel]["free"];
}

static void spin(Player& player) {
    const Spot wheels = player["zphuodong"], tickets = ticketsOf(player), log = wheels["zplog"];
    const Id type = player.arg("type") == 1 ? 1 : 2, points = times(player) * (type == 1 ? 2 : 6);
    if (!takeFreeGo(player, wheelOf(player)["cd"], "huodong_290_refresh_" + toText(type))) {
        if (tickets < times(player)) refuse("转券不足");
        tickets -= times(player);
    }
    const auto places = prizes::draw(player, wheelOf(player)["list"]);
    wheels["win"].tell(prizes::slotsOf(places));
    wheels["zhuanpan.cons"] += points;
    wheels["total.fenshu"] += points;
    log.append({{"id", log.nextId()},
                {"name", player.user()["name"]},
                {"time", player.now()},
                {"type", type},
                {"dc", places.back()}});
}

static void buyTickets(Player& player) {
    if (player.arg("num") < 1) refuse("数量不对");
    player.pay(gold, wheelOf(player)["need"] * player.arg("num"));
    ticketsOf(player) += player.arg("num");
}

static void tellWheelRanking(Player& player) {
    const Ranking ranking = player.ranking(player["zphuodong.zhuanpan.cons"], 900);
    player["zphuodong.xsRank"].tell(ranking.mine.with({{"xsRank", ranking.rows}, {"type", 290}}));
}

// ---- the money tree

static void growTree(Player& player, Id points) {
    const Spot tree = player["zchuodong.zhaocai"];
    prizes::unlock(tree["cfg.jifen"], "need", tree["cons"] += points, 1, 0);
}

static bool treeHasNews(Player& player) { return prizes::isReady(player["zchuodong.zhaocai.cfg.jifen"], 0); }

static void fillTree(Player& player) {
    const Spot tree = player["zchuodong.zhaocai"];
    tree["set"] = 1;
    tree["cfg.rwd"] = {{"need", 40}, {"needTen", 360}, {"list", prizes::pool(10)}, {"cd", {{"num", 1}}}};
    tree["cfg.rank"] = activity::ownAndUnionTiers();
    for (const Value& step : activity::steps({50, 150, 300, 600, 1000}))
        tree["cfg.jifen"].append(step.with({{"isGet", 1}}));
    player["zchuodong.zczmd"] = prizes::winners();
    growTree(player, 90);
}

static void shake(Player& player) {
    const Spot pool = player["zchuodong.zhaocai.cfg.rwd"];
    if (!takeFreeGo(player, pool["cd"], "huodong_294_refresh")) payGold(player, pool);
    player["zchuodong.win"].tell(prizes::slotsOf(prizes::draw(player, pool["list"])));
    growTree(player, 10 * times(player));
}

static void tellTreeRankings(Player& player) {
    const Spot tree = player["zchuodong"];
    const Ranking players = player.ranking(tree["zhaocai.cons"], 800),
                  unions = player.unionRanking(9 * tree["zhaocai.cons"], 5000);
    tree.update({{"scoreRank", players.rows},
                 {"myScore", players.mine},
                 {"clublist", unions.rows},
                 {"myclubRid", unions.mine}});
}

// ---- the dice board

static constexpr Id cells = 22;

static void renewTasks(Player& player) { player["xbhuodong.xunbao.cfg.touzi"] = player.data("draws.tasks"); }

static bool boardHasNews(Player& player) {
    const Spot cfg = player["xbhuodong.xunbao.cfg"];
    return prizes::isReady(cfg["touzi"]) || prizes::isReady(cfg["rwd"]);
}

static void fillBoard(Player& player) {
    const Spot cfg = player["xbhuodong.xunbao.cfg"];
    for (const Value& row : prizes::pool(cells)) {
        const Id id = row.whole("id");
        const Value prize = id % 11 == 7 ? valueOf({0}) : row["items"];
        cfg["gezi.list"].append({{"id", id}, {"items", prize}, {"type", id % 5 == 0 ? 1 + id % 3 : 0}});
    }
    cfg["rwd"] = activity::steps({1, 3, 5, 7, 10});
    renewTasks(player);
    player["xbhuodong.run"] = {{"num", 8}, {"cons", 20}, {"quan", 2}};
    prizes::unlock(cfg["rwd"], "need", 2);
}

static void roll(Player& player) {
    const Spot run = player["xbhuodong.run"], cfg = player["xbhuodong.xunbao.cfg"];
    if (run["num"] < 1) refuse("骰子不足，做任务可得骰子");
    const Id thrown = player.roll(1, 6), reached = run["cons"] + thrown, at = (reached - 1) % cells + 1;
    if (reached > cells) {
        prizes::unlock(cfg["rwd"], "need", run["quan"] += 1);
        for (const Spot& cell : cfg["gezi.list"].rows()) cell["isGet"] = 0;
    }
    const Spot cell = cfg["gezi.list"].row(at);
    const bool isHole = !cell["items.id"];
    run.update({{"num", run["num"] - 1}, {"yao", thrown}, {"sid", Id(isHole)}, {"cons", isHole ? at - 3 : at}});
    if (isHole || cell["isGet"]) return;
    cell["isGet"] = 1;
    player.grant(cell["items"]);
}

static void claimDice(Player& player) {
    const Spot task = player["xbhuodong.xunbao.cfg.touzi"].row(player.arg("id"));
    if (!task || !task["isGet"]) refuse("任务还没有完成");
    if (task["isGet"] == 1) player["xbhuodong.run.num"] += task["items.count"];
    task["isGet"] = 2;
}

static void countForDice(Rules& rules, const char* deed, Id id) {
    rules.hear(deed, [id](Player& player, Id count) {
        const Spot task = player["xbhuodong.xunbao.cfg.touzi"].row(id);
        if (!task || task["isGet"]) return;
        task["has"] = std::min<Id>(task["max"], task["has"] + count);
        task["isGet"] = Id(Id(task["has"]) == Id(task["max"]));
    });
}

static void addEggsAndWheels(Rules& rules) {
    prizes::opens(rules, {{291, 13, "砸金蛋", 291}, "sdhuodong", "zadan.cfg.info", fillEggs, restockEggs});
    rules.on("huodong.hd291Zadan", whileOpen(291, smash));
    rules.on("huodong.hd291Set", [](Player& player) { player["sdhuodong.zadan.cons"] = player.arg("type"); });
    rules.on("huodong.hd292exchange", collect);

    prizes::opens(rules, {{290, 11, "幸运转盘"}, "zphuodong", "zhuanpan.cfg.info", fillWheels, renewFreeSpins});
    rules.on("huodong.hd290Yao", whileOpen(290, spin));
    rules.on("huodong.hd290Buy", whileOpen(290, buyTickets));
    rules.on("huodong.hd290log", [](Player& player) { addHistory(player, std::min<Id>(41, player.arg("id"))); });
    rules.on("huodong.hd290exchange", [](Player& player) {
        activity::exchange(player, player["zphuodong.zhuanpan.cfg.shop.list"], player["zphuodong.total.fenshu"]);
    });
    rules.hear("ranking.290", [](Player& player, Id) { tellWheelRanking(player); });
}

void init(Rules& rules) {
    addEggsAndWheels(rules);
    prizes::opens(rules, {{294, 15, "摇钱树"}, "zchuodong", "zhaocai.cfg.info", fillTree, {}, treeHasNews});
    rules.on("huodong.hd294Zao", whileOpen(294, shake));
    rules.on("huodong.hd294Set", [](Player& player) { player["zchuodong.zhaocai.set"] = player.arg("type"); });
    rules.on("huodong.hd294paihang", tellTreeRankings);
    rules.on("huodong.hd294Get",
             [](Player& player) { prizes::claim(player, player["zchuodong.zhaocai.cfg.jifen"], 0); });
    for (const char* label : {"huodong_290_refresh_1", "huodong_290_refresh_2", "huodong_294_refresh"})
        rules.onTime(label, [](Player&, const Spot& cd) { cd["num"] = std::max<Id>(1, cd["num"]); });

    prizes::opens(rules, {{293, 14, "寻宝图"}, "xbhuodong", "xunbao.cfg.info", fillBoard, renewTasks, boardHasNews});
    rules.on("huodong.hd293Run", whileOpen(293, roll));
    rules.on("huodong.hd293Task", claimDice);
    rules.on("huodong.hd293Rwd", [](Player& player) { prizes::claim(player, player["xbhuodong.xunbao.cfg.rwd"]); });
    countForDice(rules, "paid.1", 2);
    countForDice(rules, "huodong.hd293Run", 3);
    countForDice(rules, "recharged", 4);
}

}  // namespace server::draws
