// The expedition. Beating one band of a chapter clears it, and each day begins at the first.
#include "conf/taofa.h"
#include <cmath>
#include "server/rules/nationalDay.h"
#include "server/rules/prizes.h"

namespace server::taofa {

constexpr Id noPlayer = 2, points = 36;  // the counter that each chapter adds to

static Spot info(Player& player) { return player["taofa.playInfo"]; }

/// Whoever has just got the rank for it could not beat the first band: the court lends him what he lacks of this force.
static double supportFor(Player& player) {
    constexpr double least = 1'000'000;
    return std::ceil(100 * std::max(1.0, least / std::max(1.0, player["user.ep.e1"].real()))) / 100;
}

/// What a band may leave behind: one of these.
static Items hoardOf(Id army, Id place) { return {{silver, army / 4}, {76, place + 1}}; }

/// The later a band stands, the larger it is and the more it may bring.
static void moveTo(Player& player, Id number) {
    List bands;
    const auto& rebels = conf().taofaNpc.rows();
    const auto* chapter = conf().taofaChaper.find(number);
    for (Id i = 0; chapter && i < 3; ++i) {
        const Id army = chapter->army + chapter->army * i / 4;
        bands.push_back({{"id", inTurn(rebels, number + 3 * i).id}, {"army", army}, {"rwd", hoardOf(army, i).value()}});
    }
    const double share = supportFor(player) * static_cast<double>(withStick(player, nationalDay::force, 100)) / 100;
    info(player) = {{"gid", number}, {"data", bands}, {"heishu", share}};
}

static double forceOf(Player& player) { return player["user.ep.e1"].real() * info(player)["heishu"].real(); }

static Id lossesAgainst(Player& player, Id army) {
    const auto rebels = static_cast<double>(army), force = std::max(1.0, forceOf(player));
    return static_cast<Id>(std::min(9e15, std::ceil(std::max(rebels * rebels / force * 0.101, rebels * 0.26))));
}

static void attack(Player& player) {
    const Spot band = info(player)["data"].find("id", player.arg("id"));
    if (!band) refuse("这股乱党已经散了");
    const Id chapter = info(player)["gid"], army = band["army"], own = player.owned(soldiers);
    const Id fallen = lossesAgainst(player, army);
    if (own < fallen) refuseForLackOf(soldiers, fallen);
    Items spoils = conf().taofaChaper[chapter].rwd;
    spoils.push_back(player.pick(Items(band["rwd"])));
    spoils.add(prizes::findAt(player, "围剿乱党", 20));
    const auto& rebel = conf().taofaNpc[band["id"]];
    const Value theirs{
        {"name", rebel.name}, {"itype", noPlayer}, {"index", rebel.poto}, {"army_type", "npc" + toText(rebel.id)},
        {"army", army},       {"e1", army / 10},   {"die", army}};
    const Value ours{{"name", player.user()["name"]},
                     {"level", player.user()["level"]},
                     {"user", player.card()},
                     {"army", own},
                     {"e1", std::llround(forceOf(player))},
                     {"die", fallen}};
    player["msgwin.fight"].tell({{"win", 1},
                                 {"members", List{theirs, ours}},
                                 {"map", {{"bgimg", chapter % 20 + 1}, {"title", "围剿"}}},
                                 {"items", spoils.value()}});
    player.pay(soldiers, fallen);
    player.give(spoils);
    moveTo(player, chapter + 1);
    player.did("taofa.won");
}

static void sweep(Player& player) {
    refuseForYesterday(player);
    const Id first = info(player)["gid"], last = player.arg("gid"), passed = last - first + 1;
    if (passed < 1 || !conf().taofaChaper.find(last)) refuse("没有这一章");
    Items spoils = Items(conf().taofaChaper[first].rwd).times(passed);
    for (Id chapter = first; chapter <= last; ++chapter) {
        const Id army = conf().taofaChaper[chapter].army;
        player.pay(soldiers, lossesAgainst(player, army));
        spoils.push_back(player.pick(hoardOf(army, 0)));
        spoils.add(prizes::findAt(player, "围剿乱党", 20));
    }
    spoils = sumUp(spoils);
    player.give(spoils);
    player["taofa.win"].tell({{"pass", passed}, {"pvewin", {{"items", spoils.value()}}}});
    moveTo(player, last + 1);
    player.did("taofa.won", passed);
}

static Ranking ranking(Player& player) {
    return player.ranking(player.owned(points, reward::resource), 60 + 20 * player.notes("taofa.days"));
}

/// The others go on, too. He learns of it when he comes, as no announcement reaches a ranking that stands open.
static void countDays(Player& player) {
    const Spot first = player.notes("taofa.firstDay");
    if (!first) first = player.today();
    player.notes("taofa.days") = daysBetween(first, player.today());
}

void init(Rules& rules) {
    rules.on("taofa.taofa", [](Player& player) { moveTo(player, info(player)["gid"]); });
    rules.on("taofa.play", attack);
    rules.on("taofa.rootPlay", sweep);
    rules.on("taofa.paihang",
             [](Player& player) { ranking(player).tell(player["taofa.scoreRank"], player["taofa.myRand"]); });
    rules.onLogin(countDays);
    rules.onNewDay([](Player& player) { moveTo(player, 1); });
    rules.newcomer([](Player& player) { moveTo(player, 1); });
    rules.veteran([](Player& player) { moveTo(player, 11); });
    rules.veteran([](Player& player) { player.give({{points, 10, reward::resource}}); }, Rules::usual, "points");
}

}  // namespace server::taofa
