// The daily construction, and the shop that takes the contribution which it earns.
#include "conf/union.h"
#include "server/rules/otherUnions.h"
#include "server/rules/union.h"

namespace server::unionConstruction {

using namespace union_;

// Lets a member pay for one construction a day, which adds to the union's fund and experience and
// to his own contribution, and sells goods for that contribution. build() marks the day as used in
// the membership's dcid and shows the same id in his member row. beginDay() resets both, empties
// the record of purchases and lets the other members build for the days he was away. The shop list
// is made anew from its table and that record whenever it is asked for or bought from.
static void build(Player& player) {
    const Spot club = ownUnion(player);
    const auto* work = conf().construction.find(player.arg("dcid"));
    if (!work) refuse("没有这项建设");
    // A second try on the same day returns before the payment.
    if (membership(player)["dcid"]) return membership(player).send();
    player.pay(work->pay);
    membership(player)["dcid"] = ownRow(player)["jianshe"] = work->id;
    club["fund"] += work->fund;
    if (player.switchOf("isClubLimitLowNo")) club["goldLimit"] += work->cash_quota;
    addLog(player, {{"type", 1}, {"num1", work->id}});
    contribute(player, work->gx);
    addExp(player, work->exp);
    player.grant({{.id = 10, .count = work->exp, .kind = reward::resource},
                  {.id = 11, .count = work->fund, .kind = reward::resource}});
}

static void stockShop(Player& player) {
    // A line's id is its place in this table, and the day's purchases are noted under it, so
    // moving a row would hand its purchases to another item. The level becomes the lock: item 124
    // shows 3 to a union of level 2 and 0 from level 3 on.
    constexpr struct {
        Id item, price, stock, level;
    } goods[] = {{71, 100, 3, 1},  {72, 100, 3, 1},    {73, 100, 3, 1},  {11, 200, 5, 1},  {21, 200, 5, 2},
                 {31, 200, 5, 2},  {41, 200, 5, 3},    {124, 300, 2, 3}, {76, 500, 2, 4},  {61, 800, 1, 6},
                 {77, 1500, 1, 8}, {140, 5000, 1, 10}, {381, 100, 3, 1}, {382, 200, 3, 2}, {383, 400, 2, 3}};
    List shop;
    for (const auto& one : goods) {
        const Id id = std::ssize(shop) + 1;
        shop.push_back({{"id", id},
                        {"item", valueOf({one.item})},
                        {"payGX", one.price},
                        {"num", one.stock - player.notes("union.bought")["line" + toText(id)]},
                        {"lock", ownUnion(player)["level"] < one.level ? one.level : 0}});
    }
    player["club.shopList"] = shop;
}

static void buy(Player& player) {
    stockShop(player);
    const Spot goods = player["club.shopList"].row(player.arg("id"));
    if (!goods || goods["lock"] || goods["num"] <= 0) refuse("这件东西眼下换不了");
    spend(membership(player)["leftgx"], goods["payGX"], "个人贡献不足");
    ownRow(player)["gx"] = membership(player)["leftgx"];
    goods["num"] -= 1;
    // The next stockShop() overwrites the num lowered above, so the purchase has to be noted here
    // too.
    player.notes("union.bought")["line" + toText(player.arg("id"))] += 1;
    player.grant(goods["item"]);
}

/// The others come every day, also while he is away.
static void buildWithoutHim(Player& player) {
    constexpr Id daysLogged = 7, membersLogged = 4;
    const Id days = daysAway(player);
    const Spot club = ownUnion(player);
    club = otherUnions::builtOn(player, club.value(), days);
    const List all = club["members"].value().rows();
    // The oldest day and the last seat come first, so the log ends with the newest day. Three days
    // away give ago 2, 1 and 0; no days give no entries.
    for (Id ago = std::min(days, daysLogged) - 1; ago >= 0; --ago)
        for (Id seat = std::min<Id>(membersLogged, std::ssize(all)) - 1; seat >= 0; --seat) {
            const Value& one = all[seat];
            if (one.whole("id") == player.user()["uid"] || one.whole("jianshe") == 0) continue;
            const Id time = one.whole("loginTime") - ago * day;
            addLog(player, {{"type", 1}, {"num1", one["jianshe"]}, {"name", one["name"]}, {"time", time}});
        }
    addExp(player, 0);  // its level follows
}

static void beginDay(Player& player) {
    player.notes("union.bought").remove();
    // Cleared before the check for a union, as a player without one may join later in the day.
    membership(player)["dcid"] = 0;
    if (!membership(player)["cid"]) return;
    ownRow(player)["jianshe"] = 0;
    buildWithoutHim(player);
    for (Id days = daysAway(player); days > 0; --days) knock(player);
}

void init(Rules& rules) {
    constexpr Id contribution = 8;
    rules.counts(reward::resource, contribution, "club.memberInfo.leftgx");
    rules.on("club.dayGongXian", build);
    rules.on("club.shopList", stockShop);
    rules.on("club.shopBuy", buy);
    rules.onNewDay(beginDay);
}

}  // namespace server::unionConstruction
