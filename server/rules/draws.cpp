// Four games of chance: eggs, wheels, the money tree and the dice board.
#include "server/rules/activity.h"
#include "server/rules/charge.h"
#include "server/rules/prizes.h"

namespace server::draws {

using activity::Event, prizes::times;

// needTen is the price of the whole lot: ten eggs cost 270, not ten times 30.
static void payGold(Player& player, const Spot& game) {
    player.pay(gold, game[times(player) == 1 ? "need" : "needTen"]);
}

// A free go needs one left and no wait running, so a wheel with two left still costs a ticket
// during the wait.
static bool isFree(const Spot& cd) { return cd["num"] && !cd["next"]; }

// Only a single turn can be free. On false nothing has changed and the caller has to take the
// price itself. On true one go is used up and two hours of waiting begin, even if it was the last;
// the handler in init for this label then sees to the next.
static bool takeFreeGo(Player& player, const Spot& cd, const std::string& label) {
    if (times(player) != 1 || !isFree(cd)) return false;
    cd["num"] -= 1;
    cd.start(2 * hour, label);
    return true;
}

/// None, and no wait for one, on the day that only shows the results.
static void renewFreeGoes(Player& player, Id event, const Spot& cd, Id count) {
    // Removing cd drops the count together with the wait. Otherwise just the count is set, and a
    // wait already running goes on.
    if (activity::hasEnded(player, event)) cd.remove();
    else cd["num"] = count;
}

/// Whether a game asks before it takes gold, also in its next round.
static Spot isQuiet(Player& player, Id event) { return player.notes("draws.quiet").row(event)["is"]; }

// The note holds the opposite of what the player sees: type 1 asks and is stored as 0. That way a
// player without a note is asked. The type itself is returned for the field he is shown.
static Id setQuestion(Player& player, Id event) {
    isQuiet(player, event) = Id(player.arg("type") != 1);
    return player.arg("type");
}

// ---- eggs

static constexpr Id shell = 330;

// The pool has to be in place before the winners are picked from it. The shells in souji.cons are
// what smash adds to and collect spends.
static void fillEggs(Player& player, const Spot& eggs) {
    eggs["zadan"] = {{"cons", Id(!isQuiet(player, 291))},
                     {"cfg", {{"rwd", {{"need", 30}, {"needTen", 270}, {"list", prizes::pool(10, "dc")}}}}}};
    eggs["sdzmd"] = prizes::winners(eggs["zadan.cfg.rwd.list"]);
    eggs["souji.cons"] = activity::lead(player, 291, 12);
    // The price rises by five shells a place, so the third good costs 15. Each may be taken twice
    // until restockEggs fills it up again.
    for (Id place = 1; const Item& good : {Item{106, 2}, {93, 6}, {121, 4}, {72, 2}, {71, 2}, {61}}) {
        eggs["souji.cfg.rwd"].append({{"dc", place},
                                      {"items", valueOf(good)},
                                      {"need", Items{{shell, 5 * place}}.value()},
                                      {"limit", 1},
                                      {"lnum", 2},
                                      {"maxnum", 2}});
        ++place;
    }
}

// Renews just the stock; the shells he has saved stay as they are.
static void restockEggs(Player&, const Spot& eggs) {
    for (const Spot& row : eggs["souji.cfg.rwd"].rows()) row["lnum"] = row["maxnum"];
}

// One shell an egg, whatever was in it: a turn of ten adds ten to souji.cons.
static void smash(Player& player, const Spot& eggs) {
    const Spot pool = eggs["zadan.cfg.rwd.list"];
    payGold(player, eggs["zadan.cfg.rwd"]);
    eggs["win"].tell(prizes::thingsOf(pool, prizes::draw(player, pool)));
    eggs["souji.cons"] += times(player);
}

// Finds its data by itself, since it is registered with the rules directly and not through the
// event. Stock and shells are both checked before anything is handed out, and refuse has to end
// the request, as the lines after it rely on the row.
static void collect(Player& player) {
    const Spot shells = player["sdhuodong.souji"], row = shells["cfg.rwd"].find("dc", player.arg("id"));
    if (!row || !row["lnum"]) refuse("已经换完了");
    spend(shells["cons"], row["need"].at(0)["count"], "蛋壳不足");
    row["lnum"] -= 1;
    player.grant(row["items"]);
}

static void addEggs(Rules& rules) {
    const Event event(rules, {291, 13, "砸金蛋", 291}, "sdhuodong", fillEggs);
    event.tellsAll("zadan.cfg.info");
    event.onPlay("Zadan", smash);
    event.on("Set", [](Player& player, const Spot& eggs) { eggs["zadan.cons"] = setQuestion(player, 291); });
    event.onNewDay(restockEggs);
    // This request goes by the number 292 although the shells belong to event 291, so it can't be
    // one of the event's own.
    rules.on("huodong.hd292exchange", collect);
}

// ---- wheels

static bool isOuter(const Player& player) { return player.arg("type") == 1; }
// The request's type picks wheel and tickets alike: 1 means wairwd with lowquan, anything else
// neirwd with higquan. Both go by isOuter, so a turn on one wheel can't take the tickets of the
// other.
static Spot wheelOf(Player& player) { return player["zphuodong.zhuanpan.cfg"][isOuter(player) ? "wairwd" : "neirwd"]; }
static Spot ticketsOf(Player& player) { return player["zphuodong.zhuanpan"][isOuter(player) ? "lowquan" : "higquan"]; }

// Once the event is over its end stands in for now, so that invented wins don't fall after it.
static Id lastSpin(Player& player) { return std::min<Id>(player.now(), player.activity(290)["eTime"]); }

// Name, wheel and slot follow from the id alone, so the same id tells the same win again: 23 gives
// stranger 4, type 2 and slot 6. Slots stay within 1 to 6 because the smaller wheel has no more.
// The time is never before the start of the event.
static void addWinOfOthers(Player& player, Id id, Id hoursAgo) {
    const Id time = std::max<Id>(player.activity(290)["sTime"], lastSpin(player) - hoursAgo * hour);
    player["zphuodong.zplog"].row(id) = {
        {"id", id}, {"name", stranger(id % 20 + 1)["name"]}, {"time", time}, {"type", 1 + id % 2}, {"dc", 1 + id % 6}};
}

constexpr Id firstNews = 41;  // what was before he came is only told as he asks for it

/// Up to a page of those before that entry, one an hour. What the log has dropped since stays forgotten.
static void addHistory(Player& player, Id before) {
    if (before > firstNews) return;
    // The entry asked from gives the hour to go on from. When the wheels are filled there is no
    // entry 41 yet, so hoursAgo is 0 and entries 40 down to 26 lie 1 to 15 hours back. Asking from
    // 26 then goes on with 25 at 16 hours. From 1 or less the loop adds nothing.
    const Spot next = player["zphuodong.zplog"].row(before);
    const Id hoursAgo = next ? (lastSpin(player) - next["time"]) / hour : 0;
    for (Id id = before - 1; id >= std::max<Id>(1, before - 15); --id)
        addWinOfOthers(player, id, hoursAgo + before - id);
}

// Adds a win for each hour that has passed, five at most. The oldest comes first so that ids rise
// with time: three hours give wins of two, one and zero hours ago.
static void spinMeanwhile(Player& player, const Spot& wheels) {
    constexpr Id most = 5;
    for (Id ago = std::min(most, activity::hoursOfOthers(player, 290)); ago > 0; --ago)
        addWinOfOthers(player, wheels["zplog"].nextId(), ago - 1);
}

static void renewFreeSpins(Player& player, const Spot& wheels) {
    const Spot cfg = wheels["zhuanpan.cfg"];
    // The number of goes is read from the wheel's own "free", so the first day and later days give
    // the same: three outside, one inside.
    for (const char* wheel : {"wairwd", "neirwd"}) renewFreeGoes(player, 290, cfg[wheel]["cd"], cfg[wheel]["free"]);
}

static void fillWheels(Player& player, const Spot& wheels) {
    const auto wheel = [](Id slots, Id price, Id free) {
        List list = prizes::pool(slots, "dc", slots);  // the dearer a turn, the more of each
        // Whole division: the outer wheel at 20 keeps the amounts, the inner at 60 trebles them,
        // and a price below 20 would leave nothing. Just the first item of a row is kept, one to a
        // slot.
        for (Value& row : list) row = row.with({{"items", valueOf(Items(row["items"]).times(price / 20).front())}});
        return Value{{"list", list}, {"need", price}, {"needTen", 10}, {"free", free}};
    };
    const Value cfg{
        {"wairwd", wheel(10, 20, 3)}, {"neirwd", wheel(6, 60, 1)}, {"shop", {{"list", activity::exchangeRows()}}}};
    wheels["zhuanpan"] = {{"lowquan", 12}, {"higquan", 3}, {"cons", activity::lead(player, 290, 260)}, {"cfg", cfg}};
    // Needs the cfg written above, as both the wheels and their "free" are read from it.
    renewFreeSpins(player, wheels);
    wheels["total.fenshu"] = activity::lead(player, 290, 160);
    for (Id place = 1; place <= 4; ++place) {
        // Takes the wheels in turn, beginning with type 2. The pool must be that of the same type,
        // or the prize told would not be on the wheel named with it.
        const Id type = 1 + place % 2;
        const Spot pool = wheels["zhuanpan.cfg"][type == 1 ? "wairwd" : "neirwd"]["list"];
        wheels["zpzmd"].append(prizes::winner(place, pool).with({{"type", type}}));
    }
    activity::hoursOfOthers(player, 290);
    addHistory(player, firstNews);
}

static void spin(Player& player, const Spot& wheels) {
    const Spot log = wheels["zplog"];
    // A turn is worth 2 points outside and 6 inside, so ten inner turns bring 60. Free turns earn
    // them too.
    const Id type = isOuter(player) ? 1 : 2, points = times(player) * (isOuter(player) ? 2 : 6);
    // The label has to match one of those registered in init, or nothing would follow when the
    // wait is over.
    if (!takeFreeGo(player, wheelOf(player)["cd"], "huodong_290_refresh_" + toText(type)))
        spend(ticketsOf(player), times(player), "转券不足");
    const auto places = prizes::draw(player, wheelOf(player)["list"]);
    wheels["win"].tell(prizes::slotsOf(places));
    // The same points go to two places: the ranking reads zhuanpan.cons, while the shop is handed
    // total.fenshu. Kept apart, what happens to the points in the shop doesn't touch his place.
    wheels["zhuanpan.cons"] += points;
    wheels["total.fenshu"] += points;
    for (const Id place : places)
        log.append({{"id", log.nextId()},
                    {"name", player.user()["name"]},
                    {"time", player.now()},
                    {"type", type},
                    {"dc", place}});
    // Old entries fall out here, which is why addHistory doesn't go back from an entry above
    // firstNews.
    log.keepLast(100);
}

// A ticket costs the "need" of its wheel, so five for the inner one come to 300 gold. The turn
// itself takes tickets and no gold.
static void buyTickets(Player& player, const Spot&) {
    const Id count = activity::amountToBuy(player);
    player.pay(gold, wheelOf(player)["need"] * count);
    ticketsOf(player) += count;
}

// Serves both the list he is shown and the prizes for places, so the two go by the same score.
static Ranking spinners(Player& player, const Spot& wheels) {
    return activity::ranking(player, 290, wheels["zhuanpan.cons"], 900);
}

static void tellWheelRanking(Player& player, Id) {
    const Ranking ranking = spinners(player, player["zphuodong"]);
    player["zphuodong.xsRank"].tell(ranking.mine.with({{"xsRank", ranking.rows}, {"type", 290}}));
}

static void addWheels(Rules& rules) {
    const Event event(rules, {290, 11, "幸运转盘"}, "zphuodong", fillWheels);
    event.tellsAll("zhuanpan.cfg.info", spinMeanwhile);
    event.keeps({"zhuanpan.lowquan", "zhuanpan.higquan"});
    event.onPlay("Yao", spin);
    event.onPlay("Buy", buyTickets);
    event.on("log", [](Player& player, const Spot&) { addHistory(player, player.arg("id")); });
    event.on("exchange", [](Player& player, const Spot& wheels) {
        activity::exchange(player, wheels["zhuanpan.cfg.shop.list"], wheels["total.fenshu"]);
    });
    event.onNewDay(renewFreeSpins);
    event.paysPlaces(spinners);
    event.hasNews([](const Spot& wheels) {
        const Spot cfg = wheels["zhuanpan.cfg"];
        return isFree(cfg["wairwd.cd"]) || isFree(cfg["neirwd.cd"]);
    });
    rules.hear("ranking.290", tellWheelRanking);
}

// ---- the money tree; its steps count the other way round

constexpr Id ripe = 0, unripe = 1;

// Adds the points first and unlocks by the new total. Ten shakes are worth 100, so a tree at 90
// goes to 190 and past the step of 150. Steps turn from unripe to ripe, which here means from 1 to
// 0.
static void growTree(const Spot& tree, Id points) {
    prizes::unlock(tree["cfg.jifen"], "need", tree["cons"] += points, unripe, ripe);
}

static void renewFreeShake(Player& player, const Spot& garden) {
    renewFreeGoes(player, 294, garden["zhaocai.cfg.rwd.cd"], 1);
}

static void fillTree(Player& player, const Spot& garden) {
    const Spot tree = garden["zhaocai"];
    tree["set"] = Id(!isQuiet(player, 294));
    tree["cfg.rwd"] = {{"need", 40}, {"needTen", 360}, {"list", prizes::pool(10)}};
    renewFreeShake(player, garden);
    tree["cfg.rank"] = activity::ownAndUnionTiers();
    // isGet is set outright because 0 means ripe on this tree; a step left at 0 could be claimed
    // at once.
    for (const Value& step : activity::steps({50, 150, 300, 600, 1000}))
        tree["cfg.jifen"].append(step.with({{"isGet", unripe}}));
    garden["zczmd"] = prizes::winners(tree["cfg.rwd.list"]);
    // Comes last: the steps must already be there for the lead to ripen those it reaches.
    growTree(tree, activity::lead(player, 294, 90));
}

// A free shake brings the same 10 points as a paid one. The price is taken only when takeFreeGo
// has turned the request down.
static void shake(Player& player, const Spot& garden) {
    const Spot pool = garden["zhaocai.cfg.rwd"];
    if (!takeFreeGo(player, pool["cd"], "huodong_294_refresh")) payGold(player, pool);
    garden["win"].tell(prizes::slotsOf(prizes::draw(player, pool["list"])));
    growTree(garden["zhaocai"], 10 * times(player));
}

static Ranking shakers(Player& player, const Spot& garden) {
    return activity::ranking(player, 294, garden["zhaocai.cons"], 800);
}

// The union's ranking is built on the same zhaocai.cons as his own, so one shake moves both.
static Ranking gardenersOf(Player& player, const Spot& garden) {
    return activity::unionRanking(player, 294, garden["zhaocai.cons"], 700, 5000);
}

static void tellTreeRankings(Player& player, const Spot& garden) {
    shakers(player, garden).tell(garden["scoreRank"], garden["myScore"]);
    gardenersOf(player, garden).tell(garden["clublist"], garden["myclubRid"]);
}

static void addTree(Rules& rules) {
    const Event event(rules, {294, 15, "摇钱树"}, "zchuodong", fillTree);
    event.tellsAll("zhaocai.cfg.info");
    event.onPlay("Zao", shake);
    event.on("Set", [](Player& player, const Spot& garden) { garden["zhaocai.set"] = setQuestion(player, 294); });
    event.on("paihang", tellTreeRankings);
    event.onNewDay(renewFreeShake);
    event.paysPlaces(shakers, gardenersOf);
    event.on("Get",
             [](Player& player, const Spot& garden) { prizes::claim(player, garden["zhaocai.cfg.jifen"], ripe); });
    event.hasNews([](const Spot& garden) {
        return isFree(garden["zhaocai.cfg.rwd.cd"]) || prizes::isReady(garden["zhaocai.cfg.jifen"], ripe);
    });
    // ripe is passed here as in the claim and the news above, since this tree's numbers are the
    // reverse of those on the dice board.
    event.sendsOn([](const Spot& garden) { return prizes::unclaimed(garden["zhaocai.cfg.jifen"], ripe); });
}

// ---- the dice board

static constexpr Id cells = 22;

static void renewTasks(Player& player, const Spot& board) {
    // The whole list is replaced, so progress and claimed tasks start afresh with the day. On the
    // day of results it is empty, and countForDice and claimDice then find no task.
    board["xunbao.cfg.touzi"] = activity::hasEnded(player, 293) ? Value(List{}) : player.data("draws.tasks");
}

static void fillBoard(Player& player, const Spot& board) {
    const Spot cfg = board["xunbao.cfg"];
    for (const Value& row : prizes::pool(cells)) {
        const Id id = row.whole("id");
        // Cells 7 and 18 get an item with id 0, by which roll knows a hole. They are far enough
        // along for its three steps back to stay on the board.
        const Value prize = id % 11 == 7 ? valueOf({0}) : row["items"];
        // Every fifth cell gets a type other than 0: cells 5, 10, 15 and 20 get 3, 2, 1 and 3.
        cfg["gezi.list"].append({{"id", id}, {"items", prize}, {"type", id % 5 == 0 ? 1 + id % 3 : 0}});
    }
    cfg["rwd"] = activity::steps({1, 3, 5, 7, 10});
    renewTasks(player, board);
    const Id rounds = activity::lead(player, 293, 2);
    board["run"] = {{"num", 8}, {"cons", activity::lead(player, 293, 20)}, {"quan", rounds}};
    // The rounds he starts with count for the steps too, so these are unlocked here and not just
    // at the next full round.
    prizes::unlock(cfg["rwd"], "need", rounds);
}

static void roll(Player& player, const Spot& board) {
    const Spot run = board["run"], cfg = board["xunbao.cfg"];
    spend(run["num"], 1, "骰子不足，做任务可得骰子");
    // Cells run from 1 to 22, hence the 1 taken off and put back. From 20 a throw of 5 reaches 25
    // and lands on cell 3; a reach of 22 stays on 22 instead of turning into 0.
    const Id thrown = player.roll(1, 6), reached = run["cons"] + thrown, at = (reached - 1) % cells + 1;
    // A round is full once he passes the last cell, not when he stands on it. The prizes are laid
    // out again before the cell is looked at, so the one he lands on already belongs to the new
    // round.
    if (reached > cells) {
        prizes::unlock(cfg["rwd"], "need", run["quan"] += 1);
        for (const Spot& cell : cfg["gezi.list"].rows()) cell["isGet"] = 0;
    }
    const Spot cell = cfg["gezi.list"].row(at);
    const bool isHole = !cell["items.id"];
    // A hole sends him three cells back, from 7 to 4 or from 18 to 15, and he gets nothing for the
    // cell he ends on. The place is stored as a cell and not as a running total, so the next throw
    // can pass the end once at most.
    run.update({{"yao", thrown}, {"sid", Id(isHole)}, {"cons", isHole ? at - 3 : at}});
    // A cell pays once a round; landing on it again before the next round gives nothing.
    if (isHole || cell["isGet"]) return;
    cell["isGet"] = 1;
    player.grant(cell["items"]);
}

// isGet is 0 while a task is open, 1 when done and 2 when claimed. An open or unknown task is
// refused, while a second claim passes without adding dice.
static void claimDice(Player& player, const Spot& board) {
    const Spot task = board["xunbao.cfg.touzi"].row(player.arg("id"));
    if (!task || !task["isGet"]) refuse("任务还没有完成");
    if (task["isGet"] == 1) board["run.num"] += task["items.count"];
    task["isGet"] = 2;
}

static void countForDice(const Event& event, const char* deed, Id id) {
    event.hear(deed, [id](const Spot& board, Id count) {
        const Spot task = board["xunbao.cfg.touzi"].row(id);
        // A task that is done or claimed takes no more counts, so a claimed one can't become ready
        // again on the same day.
        if (!task || task["isGet"]) return;
        // Capped at max so that the comparison below is met even when one count overshoots: 2 of 3
        // and a count of 5 give 3.
        task["has"] = std::min<Id>(task["max"], task["has"] + count);
        task["isGet"] = Id(task["has"] == task["max"]);
    });
}

static void addBoard(Rules& rules) {
    const Event event(rules, {293, 14, "寻宝图"}, "xbhuodong", fillBoard);
    event.tellsAll("xunbao.cfg.info");
    event.keeps({"run.num"});
    event.onPlay("Run", roll);
    event.on("Task", claimDice);
    event.on("Rwd", [](Player& player, const Spot& board) { prizes::claim(player, board["xunbao.cfg.rwd"]); });
    event.sendsOn([](const Spot& board) { return prizes::unclaimed(board["xunbao.cfg.rwd"]); });
    event.onNewDay(renewTasks);
    event.hasNews([](const Spot& board) {
        return prizes::isReady(board["xunbao.cfg.touzi"]) || prizes::isReady(board["xunbao.cfg.rwd"]);
    });
    rules.veteran([](Player& player) {  // what he has done today before he first looks
        // Recharges are noted in gold, so the yuan are converted first.
        player.round(293).update(
            {{"paid_1", charge::goldSpentToday}, {charge::recharged, charge::yuanToday * charge::goldForAYuan}});
    });
    rules.onNewDay([](Player& player) {
        // Both amounts stand for a single day, so they go when it ends.
        for (const char* deed : {"paid_1", charge::recharged}) player.round(293)[deed].remove();
    });
    // The numbers are ids of rows in draws.tasks; if one isn't there, its deed is heard without
    // effect.
    countForDice(event, "paid.1", 2);
    countForDice(event, "huodong.hd293Run", 3);
    countForDice(event, charge::recharged, 4);
}

void init(Rules& rules) {
    addEggs(rules);
    addWheels(rules);
    addTree(rules);
    addBoard(rules);
    // When the wait ends there is at least one free go: 0 becomes 1, while 2 stays 2. So a player
    // who has used up the day's goes gets another every two hours, but they don't pile up.
    for (const char* label : {"huodong_290_refresh_1", "huodong_290_refresh_2", "huodong_294_refresh"})
        rules.onTime(label, [](Player&, const Spot& cd) { cd["num"] = std::max<Id>(1, cd["num"]); });
}

}  // namespace server::draws
