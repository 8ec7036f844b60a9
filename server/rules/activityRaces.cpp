// The races of players and of unions.
#include "conf/item.h"
#include "server/rules/activity.h"
#include "server/rules/deeds.h"
#include "server/rules/union.h"

namespace server::activityRaces {

using namespace activity;

namespace {
// One row describes a whole race. `tell` writes the page under `key`, the places under `key` +
// "list" and the own place under `own`: for 252 these are "shili", "shililist" and "myshiliRid".
struct Race {
    Id id;
    const char *name, *key, *own;
    Id title;                 // of the winner; 0: a race of unions
    std::string_view counts;  // how far that has risen since the race began: a deed, or what `total` knows
    Id bestUnion = 0;         // its score

    bool isOfUnions() const { return title == 0; }
    // For a race of players the row holds no best score; it is looked up by what the race counts,
    // and `bestUnion` stays unread.
    Id top() const { return isOfUnions() ? bestUnion : deeds::best(counts); }
};
}  // namespace

// A name with a dot in `counts` is a deed whose amounts are summed up here, "children" is worked
// out by `total`, and the others are read with `deeds::inLife`. The rules keep references to these
// rows, so the table has to outlive them.
static constexpr Race races[] = {{250, "帮会冲榜", "club", "myclubRid", 0, "union.contributed", 9000},
                                 {251, "关卡冲榜", "guanqia", "myguanqiaRid", 3, "stages"},
                                 {252, "势力冲榜", "shili", "myshiliRid", 1, "power"},
                                 {253, "亲密冲榜", "love", "myloveRid", 2, "intimacy"},
                                 {254, "衙门冲榜", "yamen", "myyamenRid", 4, "courtScore"},
                                 {255, "银两冲榜", "yinliang", "myYinLiangRid", 10, "paid.2"},
                                 {256, "酒楼冲榜", "jiulou", "myJiuLouRid", 11, "feast.points"},
                                 {257, "士兵冲榜", "shibing", "myShiBingRid", 5, "paid.4"},
                                 {258, "魅力冲榜", "meili", "myMeiLiRid", 15, "charm"},
                                 {259, "粮食冲榜", "liangshi", "myLiangShiRid", 13, "paid.3"},
                                 {310, "帮会势力冲榜", "clubshili", "myclubShiliRid", 0, "power", 5000000},
                                 {311, "子嗣势力冲榜", "zsshili", "myzsShiliRid", 18, "children"},
                                 {312, "帮会亲密冲榜", "clublove", "myclubLoveRid", 0, "intimacy", 21000},
                                 {315, "帮会衙门冲榜", "clubyamen", "myclubyamen", 0, "courtScore", 2000}};

// The sum belongs to the race's id. A new round leaves it as it is and moves only the start.
static Spot counted(Player& player, const Race& race) { return player.notes("races.counted").row(race.id)["total"]; }

// This is no score yet; `scoreOf` takes off what was there at the start.
static Id total(Player& player, const Race& race) {
    const std::string_view what = race.counts;
    if (what.find('.') != what.npos) return counted(player, race);
    if (what != "children") return deeds::inLife(player, what);
    Id sum = 0;
    for (const Spot& child : player["son.sonList"].rows()) sum += totalOf(child["ep"]);
    return sum;
}

static Spot start(Player& player, const Race& race) { return player.notes("races.atStart").row(race.id); }

// What is counted may fall below its value at the start, and the score is then 0, not negative.
// With a start of 400, a total of 520 gives 120 and a total of 350 gives 0.
static Id scoreOf(Player& player, const Race& race) {
    return std::max<Id>(0, total(player, race) - start(player, race)["total"]);
}

// The page and the payment of prizes both get their places here, so they agree. For 250 the union
// ranking is called with 5400, three fifths of the best, and 9000.
static Ranking standing(Player& player, const Race& race) {
    const Id score = scoreInTime(player, race.id, scoreOf(player, race));
    if (race.isOfUnions()) return unionRanking(player, race.id, score, race.top() * 3 / 5, race.top());
    return ranking(player, race.id, score, race.top());
}

// For players the tiers shown are built from the same title as those that `init` hands to
// `paysPlaces`; change both together.
static void tell(Player& player, const Race& race) {
    const Spot section = player["cbhuodong"];
    section[race.key].tell({{"cfg",
                             {{"info", player.info(race.id)},
                              {"showNeed", {{"wang", race.title}}},
                              {"rwd", race.isOfUnions() ? unionTiers() : rankTiers(conf().fashion[race.title].img)}}}});
    standing(player, race).tell(section[std::string(race.key) + "list"], section[race.own]);
}

/// The long-time player has taken part since yesterday; what his union has from him, it has already. Whoever leaves it
/// takes only his intimacy along; the rest he finds there when he comes back on the same day.
static void keepScore(Rules& rules, const Race& race) {
    // The score becomes exactly `lead`, as the start is set that much lower: a total of 500 with a
    // lead of 100 starts at 400. A start may be negative, when the lead exceeds the total.
    const auto begin = [&race](Player& player, Id lead) { start(player, race)["total"] = total(player, race) - lead; };
    // A start that is already noted stays, or the score made since then would be lost.
    const auto beginFirst = [begin, &race](Player& player) {
        if (!start(player, race))
            begin(player, player.isVeteran() && !race.isOfUnions() ? deeds::leadIn(race.counts) : 0);
    };
    const auto beginAnew = [begin](Player& player, Id) { begin(player, 0); };
    rules.hear("anew." + toText(race.id), beginAnew);
    if (race.isOfUnions() && race.counts != "intimacy")
        rules.hear("union.changed", [begin, &race](Player& player, Id left) {
            // The score has to be taken before `bringBack` and the new start after it: what then
            // stands in `share` is the score he goes on with.
            const Spot share = player.notes("races.share").row(race.id)["score"];
            share = scoreOf(player, race);
            union_::bringBack(player, left, "race" + toText(race.id), {share});
            begin(player, share);
        });
    // A veteran is passed over here because his own rule below begins with a lead; since
    // `beginFirst` acts only once, beginning here would cost him that lead.
    rules.newcomer(
        [beginFirst](Player& player) {
            if (!player.isVeteran()) beginFirst(player);
        },
        Rules::last, "race " + toText(race.id));
    rules.veteran(beginFirst, Rules::last, "race " + toText(race.id));
    const std::string deed(race.counts);
    if (deed.find('.') != deed.npos)
        rules.hear(deed, [&race](Player& player, Id count) { counted(player, race) += count; });
}

void init(Rules& rules) {
    // The lambdas capture `race` by reference, which works because it refers to the static table
    // and not to a copy in the loop.
    for (const Race& race : races) {
        const Rule answer = [&race](Player& player) { tell(player, race); };
        // The length follows from the id and lies between 2 and 4 days: 252 lasts 2, 250 lasts 3
        // and 251 lasts 4.
        rules.activity(
            {.id = race.id, .type = 3, .title = race.name, .days = 2 + race.id % 3, .isForNewcomers = race.id == 252});
        rules.on(actionOf(race.id, "Info"), answer);
        if (race.id == 315) rules.on(actionOf(race.id, "Rank"), answer);
        const activity::Ranker places = [&race](Player& player) { return standing(player, race); };
        keepScore(rules, race);
        // The places of players and those of unions go into different parameters, and the other
        // one stays empty.
        if (race.isOfUnions()) paysPlaces(rules, race.id, {}, places);
        else paysPlaces(rules, race.id, places, {}, rankTiers(conf().fashion[race.title].img));
    }
}

}  // namespace server::activityRaces
