#include "server/rules/activity.h"

namespace server::activity {

Event::Event(Rules& rules, const Activity& activity, const char* section, Action fill)
    : rules_(rules), id_(activity.id), section_(section), fill_(std::move(fill)) {
    if (activity.type != 0) rules.activity(activity);
    rules.holdBack(section);
    beginsAnewWith(id_);
}

void Event::paysPlaces(std::function<Ranking(Player&, const Spot&)> ranking) const {
    activity::paysPlaces(rules_, id_, [*this, ranking](Player& player) {
        return isFilled(player) ? ranking(player, player[section_]) : Ranking();
    });
}

void Event::beginsAnewWith(Id event) const {
    rules_.hear("anew." + toText(event), [*this](Player& player, Id) {
        player[section_].remove();
        isFilled(player) = 0;
    });
}

void Event::tellsAll(const std::string& dates) const {
    on("Info", [dates, id = id_](Player& player, const Spot& section) {
        if (!dates.empty()) section[dates] = player.info(id);
        section.send();
    });
}

void Event::on(const char* word, Action rule) const {
    rules_.on(actionOf(id_, word), [*this, rule](Player& player) {
        if (!isFilled(player)) fill_(player, player[section_]);
        isFilled(player) = 1;
        rule(player, player[section_]);
    });
}

void Event::onPlay(const char* word, Action rule) const {
    on(word, [rule, id = id_](Player& player, const Spot& section) {
        refuseAfterEnd(player, id);
        rule(player, section);
    });
}

void Event::onNewDay(Action rule) const {
    rules_.onNewDay([*this, rule](Player& player) {
        if (isFilled(player)) rule(player, player[section_]);
    });
}

void Event::hear(const std::string& deed, std::function<void(const Spot&, Id)> listener) const {
    rules_.hear(deed, [*this, listener](Player& player, Id count) {
        if (isFilled(player)) listener(player[section_], count);
    });
}

void Event::hasNews(std::function<bool(const Spot&)> waits) const {
    rules_.hear("anything", [*this, waits](Player& player, Id) {
        setNews(player, id_, !isFilled(player) || waits(player[section_]));  // who hasn't looked yet shall look
    });
}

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
        if (first == 1 && title > 0) items.insert(items.begin(), {.id = title, .kind = reward::title});
        tiers.push_back({{"rand", {{"rs", first}, {"re", last}}}, {"member", items.value()}});
        --worth;
    }
    return tiers;
}

void postPrize(Player& player, const std::string& event, Id place, Id title) {
    for (const Value& tier : rankTiers(title))
        if (place >= tier["rand"].whole("rs") && place <= tier["rand"].whole("re"))
            player.post(event + "放榜",
                        event + "落幕，大人名列第" + toText(place) +
                            "。榜文贴在城门口，识字的念给不识字的听，都说实至名归。赏赐随信送到，请大人查收。",
                        tier["member"]);
}

void paysPlaces(Rules& rules, Id event, std::function<Ranking(Player&)> ranking, Id title) {
    rules.hear("over." + toText(event), [=](Player& player, Id) {
        const std::string name = player.activity(event)["title"].text();
        postPrize(player, name.empty() ? "冲榜活动" : name, ranking(player).place, title);
    });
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

void claimRecharge(Player& player, const Spot& steps, const Spot& leiji) {
    if (player.arg("id") <= leiji["rwd"]) return leiji.send();  // he has missed the first answer
    claimStep(player, steps, leiji["rwd"], leiji["total"], "money");
}

bool isRechargeDue(const Spot& steps, const Spot& leiji) {
    const Spot next = steps.row(leiji["rwd"] + 1);
    return next && next["money"] <= leiji["total"];
}

List exchangeRows() {
    constexpr Item cheapestFirst[] = {{106, 2}, {73, 2}, {93, 6}, {121, 4}, {12, 2}, {72, 2},
                                      {71},     {77, 2}, {61},    {62},     {125}};
    List rows;
    for (Id id = 1; const Item& item : cheapestFirst) {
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
    spend(points, row["need"], "积分不足");
    player.grant(row["items"]);
}

/// Of two events of one type only the first has an icon. At every second login it makes way for the other.
static void makeWay(Player& player) {
    constexpr Id withoutIcon = 7777777;
    const bool makesWay = player.notes("activity.logins") % 2 == 0;
    for (const auto& [event, type] : {std::pair<Id, Id>{332, 24}, {343, 41}})
        if (const Spot entry = player.activity(event)) entry["type"] = makesWay ? withoutIcon : type;
}

void init(Rules& rules) {
    rules.onNewDay(makeWay);
    rules.onLogin([](Player& player) {
        player.notes("activity.logins") += 1;
        makeWay(player);
    });
}

}  // namespace server::activity
