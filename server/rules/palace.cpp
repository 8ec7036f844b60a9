// Both palaces. The holdings stand in huanggong.infov2.list; all else is made from them.
#include "server/rules/palace.h"
#include "conf/palace.h"
#include "conf/player.h"
#include "conf/vip.h"
#include "server/rules/rank.h"
#include "server/tree.h"

namespace server::palace {

constexpr Id current = 1, past = 2, ready = 1, collected = 2;
constexpr Id lastRowOfOldPalace = 16, people = 24, greetingsADay = 100, veteransTitles[] = {2, 5};

static Spot holdings(Player& player) { return player["huanggong.infov2.list"]; }

// Both conditions are needed: strangers' holdings stand in the same list, and his own ended ones
// stay there as `past`.
static bool isHis(Player& player, const Spot& holding) {
    return holding["state"] == current && holding["uid"] == player.user()["uid"];
}

/// The strangers who hold a title. Every sixth is vacant, every fourth has three holders.
static std::vector<Id> kingsOf(const row::Palace& title) {
    if (title.id % 6 == 0) return {};
    std::vector<Id> kings;
    for (Id king = 0; king < (title.id % 4 == 0 ? 3 : 1); ++king)
        kings.push_back((title.order - 1 + king * 7) % people + 1);
    return kings;
}

// Worked out from the table alone, without a player, so titles won or lost later don't show here.
// It agrees with the current holders that `enthrone` writes because both ask `kingsOf`.
std::vector<Id> titlesOf(Id number) {
    std::vector<Id> titles;
    for (const auto& row : conf().palace.rows())
        if (std::ranges::count(kingsOf(row), number) > 0) titles.push_back(row.chid);
    return titles;
}

static void enthrone(Player& player) {
    const auto hold = [&](Id number, Id title, Id state, Id daysAgo) {
        // The multiple of the number added to `get_time` below keeps holders of the same day from
        // sharing one moment.
        const Value who = stranger(number);
        holdings(player).append({{"uid", who["uid"]},
                                 {"wid", title},
                                 {"state", state},
                                 {"xuanyan", who["xuanyan"]},
                                 {"get_time", player.today() - daysAgo * day + number * 1234}});
    };
    for (const auto& row : conf().palace.rows()) {
        // Three former holders, the oldest first: for order 1 they are strangers 17, 12 and 7,
        // from 90, 60 and 30 days ago.
        for (Id term = 3; term >= 1; --term) hold((row.order + term * 5) % people + 1, row.chid, past, term * 30);
        // Holders of one title came on successive days, 9, 8 and 7 days ago.
        for (Id daysAgo = 9; const Id king : kingsOf(row)) hold(king, row.chid, current, daysAgo--);
    }
}

// Crowning him twice changes nothing while he holds the title. An ended holding doesn't count, so
// a title won back gets a new row and the old one stays in the history.
static void crown(Player& player, Id title) {
    for (const Spot& holding : holdings(player).rows())
        if (isHis(player, holding) && holding["wid"] == title) return;
    holdings(player).append({{"uid", player.user()["uid"]},
                             {"wid", title},
                             {"state", current},
                             {"xuanyan", "公务之余，欢迎来府上喝茶"},
                             {"get_time", player.now()}});
}

// Rebuilds both tables of each title from the holdings, so it has to run after any change to them.
// The tables are named after the row's `id`, while holdings point to its `chid`.
static void showOldPalace(Player& player) {
    for (const auto& row : conf().palace.rows()) {
        if (row.id > lastRowOfOldPalace) continue;
        List kings, history;
        for (const Spot& holding : holdings(player).rows()) {
            if (holding["wid"] != row.chid) continue;
            const Value card = player.whoIs(holding["uid"]);
            if (holding["state"] == current)
                kings.push_back(card.with({{"chenghao", row.chid}, {"xuanyan", holding["xuanyan"]}}));
            else history.push_back(card.with({{"rid", history.size() + 1}, {"num", holding["get_time"]}}));
        }
        player["huanggong.wang" + toText(row.id) + "now2"] = kings;
        player["huanggong.wang" + toText(row.id)] = history;
    }
}

/// That palace asks for nothing when it opens, so he always stands there as he is now.
static void renewOwnCard(Player& player) {
    const Value card = player.card();
    for (const auto& row : conf().palace.rows()) {
        if (row.id > lastRowOfOldPalace) continue;
        // The row is there only if he holds this title; `own` is checked before anything is
        // written.
        const Spot own = player["huanggong.wang" + toText(row.id) + "now2"].row(card.whole("uid"));
        const Value shown = own.value(), now = card.with({{"chenghao", row.chid}});
        // A part that the fresh card lacks counts as unchanged. Values are compared in written
        // form.
        const auto isAsShown = [&](const std::string& part) {
            return !now.find(part) || write(now[part]) == write(shown[part]);
        };
        // This is heard after anything he does, so a card that still agrees is left alone.
        if (own && !std::ranges::all_of(shown.names, isAsShown)) own.update(now);
    }
}

/// A greeting makes a holder more popular.
static void showNewPalace(Player& player) {
    // After 10 days this is 27000. It grows by the same 100 a day that a title brings the player,
    // so waiting alone doesn't close the gap.
    const Id emperors = 26000 + greetingsADay * player.notes("palace.days");
    const Ranking ranking = player.ranking(player.notes("palace.popularity"), emperors, people + 1);
    List cards{player.card()}, ranks;
    for (Id number = 1; number <= people; ++number) cards.push_back(stranger(number));
    for (const Value& row : ranking.rows) {
        // Greetings he gave to strangers are kept apart from their ranking figure and added here,
        // which may change the order; that is why the rows are sorted again below.
        const Id greetings = player.notes("palace.greeted").row(row.whole("uid"))["times"];
        ranks.push_back(row.with({{"num", row.whole("num") + greetings}}));
    }
    ranks = bestFirst(ranks, "num");
    // His row is looked up after sorting; if he isn't among the rows, the ranking's own entry for
    // him is used.
    const auto own =
        std::ranges::find(ranks, Id(player.user()["uid"]), [](const Value& row) { return row.whole("uid"); });
    player["huanggong.infov2"] = Value{{"list", holdings(player).value()},
                                       {"user", cards},
                                       {"rank_list", ranks},
                                       {"my_popular", own == ranks.end() ? ranking.mine : *own}};
}

static Id salaryOf(Player& player) { return conf().officer[player.user()["level"]].qingAn; }

/// A VIP has some days of leave a month. For these he gets the gold of the greeting by letter.
static void payLeave(Player& player) {
    // `until` is the last day already settled, by a greeting or by an earlier run; `taken` counts
    // the leave used in `month`.
    const Spot leave = player.notes("palace.leave"), month = leave["month"], taken = leave["taken"];
    const Id yesterday = player.today() - day;
    Id paid = 0;
    // Goes from the oldest missed day to yesterday: settled on the 7th and back on the 10th, `ago`
    // is 1 and then 0, for the 8th and the 9th.
    for (Id ago = daysBetween(leave["until"], yesterday); --ago >= 0;) {
        const Id missed = dateOf(yesterday - ago * day).month;
        // Each month starts with its full leave, also when one absence runs across the end of a
        // month.
        if (month != missed) taken = 0;
        month = missed;
        // Days beyond the leave pay nothing, but the loop goes on, as a later day may fall in a
        // new month.
        if (taken >= vipOf(player).qingjia) continue;
        taken += 1;
        ++paid;
    }
    // Moved on even when nothing is paid, or the same days would be counted again next time.
    leave["until"] = yesterday;
    if (paid == 0) return;
    constexpr const char* news[] = {"内务府说假是准了的，俸禄照发，茶给您留着，已经凉了。",
                                    "您站的那块砖空着，同僚都绕着走。俸禄随信送到，砖也擦过了。",
                                    "皇上问起过您，听说是告假，便把您的点心赏给了猫。俸禄没有赏给猫。",
                                    "内务府替您站了一会儿班，说腿酸，俸禄一文也没有扣。"};
    player.post("告假俸禄", "大人告假" + toText(paid) + "日，没有入宫请安。" + news[taken % std::ssize(news)],
                {{gold, paid * salaryOf(player)}});
}

static void greet(Player& player) {
    const Spot hasGreeted = player["huanggong.qingAn.type"];
    // A second greeting on one day gets the state again but no gold.
    if (hasGreeted) return hasGreeted.send();
    hasGreeted = 1;
    player.did("palace.greeted");
    // Today is settled by coming, so `payLeave` won't take it for a day of leave tomorrow.
    player.notes("palace.leave.until") = player.today();
    player.grant(gold, salaryOf(player));
    const Id holder = player.arg("fuid");
    // Without a holder he still has his gold; only the popularity is left out.
    if (holder == 0) return;
    // A greeting to himself goes straight into his popularity, from which the ranking is made; one
    // to a stranger is counted by uid and added in `showNewPalace`.
    const bool isHimself = player.user()["uid"] == holder;
    (isHimself ? player.notes("palace.popularity") : player.notes("palace.greeted").row(holder)["times"]) += 1;
    showNewPalace(player);
}

static void declare(Player& player) {
    for (const Spot& holding : holdings(player).rows()) {
        // Only a title he holds now can carry his words. Both palaces are rebuilt, since each
        // shows them.
        if (!isHis(player, holding) || holding["wid"] != player.arg("cid")) continue;
        holding["xuanyan"] = player.text("msg");
        showOldPalace(player);
        return showNewPalace(player);
    }
    refuse("大人没有这个封号");
}

static void paySalary(Player& player) {
    const Spot salary = player["chenghao.wyrwd.get"];
    // Asking again only repeats the state, so the 200 gold are paid once until `beginDay` sets it
    // anew.
    if (salary == collected) return salary.send();
    if (salary != ready) refuse("没有王俸可领");
    salary = collected;
    player.grant(gold, 200);
}

/// Whoever holds a title is greeted by others every day.
static void beginDay(Player& player) {
    // Counts every day since his last visit, not just this one.
    player.notes("palace.days") += daysAway(player);
    player["huanggong.qingAn.type"] = 0;
    const bool isKing =
        std::ranges::any_of(holdings(player).rows(), [&](const Spot& one) { return isHis(player, one); });
    // Set, not added up: a salary left uncollected yesterday is gone, and losing the last title
    // takes it away.
    player["chenghao.wyrwd.get"] = isKing ? ready : 0;
    // Three days count 300, however many titles he holds.
    if (isKing) player.notes("palace.popularity") += daysAway(player) * greetingsADay;
}

void init(Rules& rules) {
    rules.on("huanggong.getInfo", showNewPalace);
    rules.on("huanggong.qingAn", greet);
    rules.on("huanggong.setDeclarate", declare);
    rules.on("chenghao.wyrwd", paySalary);
    rules.onLogin(showOldPalace);
    rules.hear("titled", [](Player& player, Id title) {
        // The holding comes first, as both views are made from it.
        crown(player, title);
        showOldPalace(player);
        showNewPalace(player);
    });
    rules.hear("titleEnded", [](Player& player, Id title) {
        for (const Spot& holding : holdings(player).rows())
            if (isHis(player, holding) && holding["wid"] == title) holding["state"] = past;
        showOldPalace(player);
    });
    rules.hear("anything", [](Player& player, Id) { renewOwnCard(player); });
    rules.onNewDay(beginDay);
    rules.onNewDay(payLeave);
    rules.newcomer(enthrone);
    rules.newcomer(
        [](Player& player) {
            // Without a settled day the first `payLeave` would count leave from time zero.
            // Yesterday is chosen so that today counts as missed unless he greets.
            const Spot settled = player.notes("palace.leave.until");
            if (!settled) settled = player.today() - day;
        },
        Rules::usual, "leave");
    rules.veteran([](Player& player) {
        for (const Id title : veteransTitles) crown(player, title);
        player.notes("palace.popularity") = 12800;
    });
}

}  // namespace server::palace
