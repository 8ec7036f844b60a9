#include "server/rules/activity.h"
#include "server/rules/charge.h"

namespace server::activity {

std::string actionOf(Id event, const std::string& word) { return "huodong.hd" + toText(event) + word; }

void setNews(Player& player, Id event, bool hasNews) {
    const Spot entry = player.activity(event);
    if (entry && Id(entry["news"]) != Id(hasNews)) entry["news"] = Id(hasNews);
}

void refuseAfterEnd(Player& player, Id event) {
    if (player.activity(event)["eTime"] < player.now()) refuse("活动已结束");
}

void startDay(Player& player, const Spot& countdown, const std::string& label) {
    countdown.start(player.today() + day - player.now(), label);
}

Items things(Id kinds, Id first) {
    constexpr Id all[] = {77, 72, 61, 93, 121, 71, 12, 62, 106, 73, 125, 22};
    Items items;
    for (Id i = 0; i < kinds; ++i) items.push_back({all[(first + i) % std::ssize(all)]});
    return items;
}

Value prizeList(const Items& items) {
    List rows;
    for (const Item& item : items) rows.push_back({{"id", std::ssize(rows) + 1}, {"items", valueOf(item)}});
    return {{"list", rows}};
}

/// So many kinds of things, and the more of each the higher the worth.
static Items prizes(Id kinds, Id worth, Id first = 0) {
    Items items = things(kinds, first);
    for (Id i = 0; Item & item : items) item.count = worth * (1 + i++ % 3);
    return items;
}

List rankTiers(Id title) {
    constexpr Id ranges[][2] = {{1, 1}, {2, 2}, {3, 3}, {4, 10}, {11, 50}};
    List tiers;
    for (Id worth = 5; const auto& [first, last] : ranges) {
        Items items = prizes(first == 1 ? 6 : std::min<Id>(4, worth + 1), 2 * worth);
        if (first == 1 && title > 0) items.insert(items.begin(), {.id = title, .kind = 10});
        tiers.push_back({{"rand", {{"rs", first}, {"re", last}}}, {"member", items.value()}});
        --worth;
    }
    return tiers;
}

List unionTiers() {
    List tiers = rankTiers();
    for (Id worth = 5; Value & tier : tiers) tier = tier.with({{"mengzhu", prizes(3, worth--, 6).value()}});
    return tiers;
}

Value ownAndUnionTiers() { return {{"my", rankTiers()}, {"club", unionTiers()}}; }

Value dailyTiers() { return {{"everyday", rankTiers()}, {"total", rankTiers()}}; }

List steps(const std::vector<Id>& needs, const char* needName) {
    List rows;
    for (Id id = 1; const Id need : needs) {
        rows.push_back({{"id", id}, {needName, need}, {"items", prizes(std::min<Id>(id + 2, 7), id, id).value()}});
        ++id;
    }
    return rows;
}

void claimStep(Player& player, const Spot& steps, const Spot& last, Id progress, const char* needName) {
    const Spot next = steps.row(last + 1);
    if (!next || next[needName] > progress) refuse("还没有可以领取的奖励");
    last += 1;
    player.grant(next["items"]);
}

List exchangeRows() {
    List rows;
    for (Id id = 1; const Item& item : prizes(11, 1)) {
        rows.push_back(
            {{"id", id}, {"items", valueOf(item)}, {"need", 20 * id}, {"is_limit", id % 3 == 0 ? 0 : 1}, {"limit", 3}});
        ++id;
    }
    return rows;
}

Id amountToBuy(const Player& player) {
    const Id count = player.arg("num");
    if (count < 1 || count > 9999) refuse("无法购买");
    return count;
}

Spot takeOffer(const Spot& row) {
    if (!row) refuse("没有这件东西");
    if (row["is_limit"] && !row["limit"]) refuse("已经没有了");
    if (row["is_limit"]) row["limit"] -= 1;
    return row;
}

void exchange(Player& player, const Spot& rows, const Spot& points) {
    const Spot row = takeOffer(rows.row(player.arg("id")));
    if (Id(points) < Id(row["need"])) refuse("积分不足");
    points -= row["need"];
    player.grant(row["items"]);
}

// ---- the boss festivals

namespace {
struct Festival {
    Id id;
    const char* section;
    Id firstTool;  // of four
    bool hasRecharge;
};
}  // namespace

static constexpr Festival festivals[] = {{280, "xghuodong", 256, false}, {281, "doubleNinth", 300, true},
                                         {282, "penalize", 271, false},  {283, "nationalDay", 290, false},
                                         {284, "ThanksDay", 320, true},  {286, "LabaDay", 333, true},
                                         {437, "zshuodong", 351, true},  {456, "baixi", 361, true}};

static List shopRows(const Festival& festival) {
    const bool hasLinks = festival.id == 280 || festival.id == 282;
    const Item prices[] = {{silver, 5000}, {gold, 10}, {gold, 50}, {gold, 200}};
    List rows;
    for (Id id = 1; const Item& price : prices) {
        rows.push_back({{"id", id},
                        {"items", valueOf({festival.firstTool + id - 1})},
                        {"need", valueOf(price)},
                        {"is_limit", hasLinks && id > 2 ? 0 : 1},
                        {"limit", 100 / id},
                        {"max", id == 1 ? 99 : 0}});
        ++id;
    }
    return rows;
}

Spot festival(Player& player, Id event) {
    const Festival& known = *std::ranges::find(festivals, event, &Festival::id);
    const Spot section = player[known.section];
    if (section["shop"]) return section;
    section["shop"] = shopRows(known);
    section["exchange.list"] = exchangeRows();
    section["cfg.rwd"] = ownAndUnionTiers();
    section["cfg.story"] = player.data("activity.story" + toText(event));
    section["score"] = {{"score", 360}, {"hdscore", 860}};
    if (!known.hasRecharge) return section;
    section["cfg.recharge"] = steps({60, 300, 980, 1980, 6480}, "money");
    section["leiji.total"] = 360;
    return section;
}

static void buyTool(Player& player, const Spot& section) {
    const Spot row = takeOffer(section["shop"].row(player.arg("id")));
    const Id tool = row["items.id"];
    const Spot owned = section["bag"].find("id", tool);
    if (row["max"] && owned && Id(owned["count"]) >= Id(row["max"])) refuse("已达存储上限");
    player.pay(row["need"]);
    if (owned) owned["count"] += 1;
    else section["bag"].append(valueOf({tool}));
    player["msgwin.items"].tell(Items{{tool, 1}}.value());
}

static void tellRankings(Player& player, const Spot& section) {
    const Id score = section["score.hdscore"];
    const Ranking players = player.ranking(score, 2400), unions = player.unionRanking(8 * score, 16000);
    section["scoreRank"].tell(players.rows);
    section["myScore"].tell(players.mine);
    section["clublist"].tell(unions.rows);
    section["myclubRid"].tell(unions.mine);
}

static void claimRecharge(Player& player, const Spot& section) {
    if (player.arg("id") <= section["leiji.rwd"]) return section["leiji"].send();  // he has missed the first answer
    claimStep(player, section["cfg.recharge"], section["leiji.rwd"], section["leiji.total"], "money");
}

/// Of two events of one type only the first has an icon. At every second login it makes way for the other.
static void takeTurns(Player& player) {
    constexpr Id withoutIcon = 7777777;
    const bool makesWay = (player.notes("activity.logins") += 1) % 2 == 0;
    for (const auto& [event, type] : {std::pair<Id, Id>{332, 24}, {343, 41}})
        if (const Spot entry = player.activity(event)) entry["type"] = makesWay ? withoutIcon : type;
}

void init(Rules& rules) {
    rules.onLogin(takeTurns);
    for (const Festival& known : festivals) {
        rules.onNewDay([&known](Player& player) {
            if (const Spot shop = player[known.section]["shop"]) shop = shopRows(known);
        });
        const auto on = [&](const char* word, void (*rule)(Player&, const Spot&)) {
            rules.on(actionOf(known.id, word),
                     [rule, id = known.id](Player& player) { rule(player, festival(player, id)); });
        };
        on("buy", buyTool);
        on("paihang", tellRankings);
        on("exchange", [](Player& player, const Spot& section) {
            exchange(player, section["exchange.list"], section["score.score"]);
        });
        if (!known.hasRecharge) continue;
        on("getRwd", claimRecharge);
        rules.hear(charge::recharged, [&known](Player& player, Id bought) {
            if (const Spot section = player[known.section]; section["shop"]) section["leiji.total"] += bought;
        });
    }
}

}  // namespace server::activity
