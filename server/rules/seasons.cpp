#include "server/rules/seasons.h"

namespace server::seasons {

Event::Event(Rules& rules, const Activity& activity, const char* path, Action fill) : rules(rules), id(activity.id) {
    section = [=](Player& player) {
        const Spot isFilled = player.notes(std::string("seasons.") + path);
        if (!isFilled) fill(player, player[path]);
        isFilled = 1;
        return player[path];
    };
    if (activity.type != 0) rules.activity(activity);
    rules.holdBack(path);
}

void Event::on(const char* word, Action rule) const {
    rules.on(activity::actionOf(id, word),
             [rule, section = section](Player& player) { rule(player, section(player)); });
}

void Event::onPlay(const char* word, Action rule) const {
    on(word, [rule, id = id](Player& player, const Spot& section) {
        if (player.activity(id)) activity::refuseAfterEnd(player, id);
        rule(player, section);
    });
}

Items draw(Player& player, Id times) {
    const Items pool = activity::things(8);
    Items won;
    for (Id i = 0; i < times; ++i) won.push_back(player.pick(pool));
    return won;
}

Items sumUp(const Items& items) {
    Items sums;
    for (const Item& item : items)
        if (const auto same = std::ranges::find(sums, item.id, &Item::id); same != sums.end())
            same->count += item.count;
        else sums.push_back(item);
    return sums;
}

List winners(const char* member) {
    List rows;
    for (Id n = 1; n <= 4; ++n) {
        const Value row{{"name", stranger(n)["name"]}};
        rows.push_back(member ? row.with({{member, n}}) : row);
    }
    return rows;
}

static List withBlessings(List rows) {
    constexpr const char* blessings[] = {"愿天下有情人常相见", "岁岁有今朝", "星河虽远，心意已到", "愿所念皆如愿"};
    for (std::size_t i = 0; i < rows.size(); ++i) rows[i] = rows[i].with({{"num4", blessings[i % 4]}}).loose();
    return rows;
}

void tellDailyRanks(Player& player, const Spot& section, Id score) {
    const Id top = std::max<Id>(1200, 2 * score);
    const Ranking ofDay = player.ranking(score / 2, top / 3), total = player.ranking(score, top);
    section["dayRankList"].tell(ofDay.rows);
    section["mydayRankRid"].tell(ofDay.mine);
    section["totalRankList"].tell(withBlessings(total.rows));
    section["mytotalRankRid"].tell(total.mine);
    section["historyRankList"].tell(
        List{{{"id", player.today() - day}, {"list", player.ranking(0, top / 2, 5).rows}},
             {{"id", player.today() - 2 * day}, {"list", player.ranking(0, top / 4, 5).rows}}});
}

void exchangeCounted(Player& player, const Spot& section) {
    const Spot row = section["cfg.exchange"].row(player.arg("id")), counters = section["user.exchange"];
    if (!row) refuse("没有这件东西");
    const Spot taken = counters.find("id", row["id"]);
    if (taken && Id(taken["num"]) >= Id(row["limit"])) refuse("已经没有了");
    if (Id(section["user.hd_score"]) < Id(row["need"])) refuse("积分不足");
    section["user.hd_score"] -= row["need"];
    if (taken) taken["num"] += 1;
    else if (row["is_limit"]) counters.append({{"id", row["id"]}, {"num", 1}});
    player.grant(row["items"]);
}

void claimOnce(Player& player, const Spot& claimed, bool isEarned, const Items& prize) {
    if (!isEarned) refuse("还不能领取");
    if (!claimed) player.grant(prize);
    claimed = 1;
}

List toolRows(Id first, Id second) {
    return {{{"id", 1}, {"items", valueOf({first})}, {"need", valueOf({gold, 20})}},
            {{"id", 2}, {"items", valueOf({second})}, {"need", valueOf({gold, 100})}}};
}

Item buyTools(Player& player, const Spot& rows) {
    const Spot row = rows.row(player.arg("id"));
    const Id count = activity::amountToBuy(player);
    if (!row) refuse("无法购买");
    player.pay(gold, count * row["need.count"]);
    const Item tools{row["items.id"], count};
    player["msgwin.items"].tell(Items{tools}.value());
    return tools;
}

/// The residence shows one event of a type. So on every second day Qixi and Qingming make room for their siblings.
void init(Rules& rules) {
    rules.onLogin([](Player& player) {
        if (player.now() / day % 2 != 0) return;
        for (const Id event : {343, 332})
            if (const Spot entry = player.activity(event)) entry.remove();
    });
}

}  // namespace server::seasons
