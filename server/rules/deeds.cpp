/*
 * Counts what a player does in two sets of notes, deeds.life for good and deeds.today until the
 * next day. init subscribes to the actions in the table, and what is heard goes through count,
 * which raises both sets. Other rules read the sets back with inLife and sinceMidnight; inLife
 * also answers for states such as rank or power, which it takes from the player's current data.
 * measure lets a rule run again when something may have changed, and report keeps such a rule from
 * writing a value that is already there.
 */
#include "server/rules/deeds.h"

namespace server::deeds {

namespace {
struct Deed {
    const char* name;
    Id ofVeteran;                      // in his life so far
    std::vector<const char*> actions;  // or what a feature tells, where one request may do it often or not at all
};
}  // namespace

// Built at the first call and kept from then on. The names and actions are string literals, so the
// handlers made in init may hold the bare pointers.
static const std::vector<Deed>& all() {
    static const std::vector<Deed> deeds{{"days", 365, {}},
                                         {"silver", 260, {"levied.2"}},
                                         {"food", 240, {"levied.3"}},
                                         {"soldiers", 220, {"levied.4"}},
                                         {"estate", 720, {"user.jingYing"}},
                                         {"affairs", 180, {"user.zhengWu"}},
                                         {"battles", 0, {"user.pve"}},
                                         {"levels", 0, {"servant.levels"}},
                                         {"books", 0, {"hero.upzzskill"}},
                                         {"studies", 90, {"book.seated"}},
                                         {"summons", 150, {"wife.summoned"}},
                                         {"lessons", 70, {"child.taught"}},
                                         {"marriages", 15, {"married"}},
                                         {"visits", 110, {"look.rode"}},
                                         {"reliefs", 12, {"look.relieved"}},
                                         {"punishments", 130, {"punished"}},
                                         {"banquets", 20, {"feast.joined"}},
                                         {"greetings", 200, {"palace.greeted"}},
                                         {"debates", 40, {"yamen.sortie"}},
                                         {"constructions", 60, {"club.dayGongXian"}},
                                         {"worships", 0, {"ranking.mobai"}},
                                         {"expeditions", 30, {"taofa.won"}},
                                         {"trades", 25, {"trade.won"}},
                                         {"dispatches", 8, {"cabinet.dispatch"}},
                                         {"bossHits", 45, {"wordboss.hitmenggu", "wordboss.hitgeerdan"}},
                                         {"bossKills", 3, {"boss.killed"}}};
    return deeds;
}

static Id sumOverWives(Player& player, const char* field) {
    Id sum = 0;
    for (const Spot& wife : player["wife.wifeList"].rows()) sum += wife[field];
    return sum;
}

/// Who travels doesn't count for it meanwhile, but what he has reached stays reached.
static Id powerWithTravellers(Player& player) {
    Id power = totalOf(player["user.ep"]);
    // A servant with banish set is missing from user.ep, so his own total is added back here.
    for (const Spot& servant : player["hero.heroList"].rows())
        if (servant["banish"]) power += totalOf(servant["aep"]);
    return power;
}

Id inLife(Player& player, std::string_view what) {
    const Spot user = player.user();
    if (what == "rank") return user["level"];
    if (what == "vip") return user["vip"];
    if (what == "stages") return user["smap"];
    // One less than bmap: a bmap of 4 counts as 3 chapters.
    if (what == "chapters") return user["bmap"] - 1;
    if (what == "power") return powerWithTravellers(player);
    if (what == "servants") return player["hero.heroList"].size();
    if (what == "wives") return player["wife.wifeList"].size();
    if (what == "children") return player["son.sonList"].size();
    if (what == "intimacy") return sumOverWives(player, "love");
    if (what == "charm") return sumOverWives(player, "flower");
    if (what == "courtScore") return player.notes("yamen.score");
    // Whatever matches no state above is looked up as a counter, so a misspelt name isn't refused
    // here.
    return player.notes("deeds.life")[std::string(what)];
}

// A name without an entry gives 0, and leadIn then gives 0 too. For "intimacy" leadIn makes 1800 *
// 3 / 5 = 1080.
Id best(std::string_view what) {
    constexpr std::pair<std::string_view, Id> all[] = {
        {"power", 1000000},  {"intimacy", 1800},     {"stages", 300},        {"children", 20000},
        {"courtScore", 200}, {"paid.2", 1500000000}, {"paid.3", 1200000000}, {"paid.4", 1000000000},
        {"paid.1", 2500},    {"charm", 400},         {"user.zhengWu", 20},   {"feast.points", 5200}};
    const auto found = std::ranges::find(all, what, [](const auto& one) { return one.first; });
    return found == std::end(all) ? 0 : found->second;
}

// Reads counters and nothing else: the states that inLife works out, such as "rank", have no
// figure for the day.
Id sinceMidnight(Player& player, std::string_view what) { return player.notes("deeds.today")[std::string(what)]; }

// The rule may run when none of its measures has moved, so it has to bear being repeated. It is
// captured by copy because the handler outlives this call.
void measure(Rules& rules, const Rule& rule) {
    rules.onLogin(rule);
    rules.hear("anything", [rule](Player& player, Id) { rule(player); });
}

// The Spot is a handle to the stored value, which is why a const one can be assigned to.
void report(const Spot& spot, Id value) {
    if (Id(spot) != value) spot = value;
}

static void count(Player& player, const char* what, Id times = 1) {
    player.notes("deeds.life")[what] += times;
    player.notes("deeds.today")[what] += times;
}

void init(Rules& rules) {
    // "days" has no action and is counted by the day handlers below. "bossHits" has two, and
    // either one raises the same counter.
    for (const Deed& deed : all())
        for (const char* action : deed.actions)
            rules.hear(action, [name = deed.name](Player& player, Id times) { count(player, name, times); });
    // An id of 1 counts as monthCard, any other as yearCard. Neither name is in the table, so the
    // veteran's start sets no figure for them.
    rules.hear("fuli.mooncard",
               [](Player& player, Id) { count(player, player.arg("id") == 1 ? "monthCard" : "yearCard"); });
    rules.onNewDay([](Player& player) {
        // The old day has to go before the new one is counted; the other way round, today's "days"
        // would be wiped at once.
        player.notes("deeds.today").remove();
        count(player, "days");
    });
    // The first day counts as well, so "days" starts at 1 and not at the first change of day.
    rules.newcomer([](Player& player) { count(player, "days"); }, Rules::early);
    // Both sets are written outright instead of through count, so today's 12 for "estate" doesn't
    // come on top of the 720 in his life.
    rules.veteran(
        [](Player& player) {
            for (const Deed& deed : all()) player.notes("deeds.life")[deed.name] = deed.ofVeteran;
            player.notes("deeds.today") = {
                {"battles", 16}, {"estate", 12}, {"affairs", 5}, {"summons", 7}, {"lessons", 3}};
        },
        Rules::early);
}

}  // namespace server::deeds
