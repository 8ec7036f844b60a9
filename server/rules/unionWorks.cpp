// The union's works: each servant adds his attribute once a day, and a finished building pays gold quota.
#include "conf/union.h"
#include "server/rules/fighters.h"
#include "server/rules/servant.h"
#include "server/rules/union.h"

namespace server::unionWorks {

using namespace union_;

// The first two are what a prize row's type holds once its building is finished. The third is how
// much of a player's own work on one building earns one merit.
static constexpr Id claimable = 1, claimed = 2, workForMerit = 10000;

static Spot progressOf(Player& player, Id building) { return player["club.householdInfo"].row(building)["hp"]; }
static Spot prizeOf(Player& player, Id building) { return player["club.householdcj"].row(building); }
static Spot scoreAt(Player& player, Id building) { return player.notes("union.work")["building" + toText(building)]; }

static const row::HouseHold& askedBuilding(Player& player) {
    ownUnion(player);
    const auto* building = conf().houseHold.find(player.arg("id"));
    if (!building || !building->isOpen) refuse("没有这项工程");
    return *building;
}

// Both the player's own work and that of the others pass through here. Progress stops at the
// building's hp, so 900 of 1000 plus 200 gives 1000, and the prize turns claimable at that very
// step. The early return matters: without it, later work on a finished building would make a
// claimed prize claimable again.
static void advance(Player& player, const row::HouseHold& building, Id work) {
    const Spot progress = progressOf(player, building.id);
    if (progress >= building.hp) return;
    progress = std::min<Id>(building.hp, progress + work);
    if (progress == building.hp) prizeOf(player, building.id)["type"] = claimable;
}

static void dispatch(Player& player) {
    constexpr Id zeal = 20;  // so that one player sees the work grow
    const auto& building = askedBuilding(player);
    const Spot servant = servant::servantOf(player, player.arg("heroid"));
    const Spot state = player["club.householdft"].row(player.arg("heroid"));
    if (progressOf(player, building.id) >= building.hp) refuse("这项工程已经完工了");
    // A servant without a row has not worked since the list was last emptied, and passes. Only a
    // row with h at 0 is refused.
    if (state && state["h"] == 0) refuse("这位门客今日已经出过力了");
    state.update({{"h", 0}, {"f", state["f"] + 1}});
    const Id work = zeal * servant["aep"][building.nature];
    const Spot score = scoreAt(player, building.id);
    // Taken before the score grows, so that merit is the difference of two whole quotients and the
    // remainder carries over. From 9500, work of 1200 gives 10700, and 10700 / 10000 - 0 grants
    // one merit. The score takes the whole work even where the building had less left to do.
    const Id paid = score / workForMerit;  // as the ranking tells it
    score += work;
    advance(player, building, work);
    if (const Id earned = score / workForMerit - paid; earned > 0) player.grant(merit, earned);
}

// Does not look at the state itself. Both callers first make sure that the prize is claimable,
// else the gold limit would rise twice for one building.
static void takePrize(Player& player, const row::HouseHold& building, const Spot& name) {
    prizeOf(player, building.id).update({{"type", claimed}, {"user", {{"name", name}}}});
    ownUnion(player)["goldLimit"] += building.rwd;
}

static void claim(Player& player) {
    const auto& building = askedBuilding(player);
    ownUnion(player, deputy);
    const Spot prize = prizeOf(player, building.id);
    // A repeated claim only gets the row once more, with the name of whoever took the prize, and
    // the gold limit stays as it is.
    if (prize["type"] == claimed) return prize.send();
    if (prize["type"] != claimable) refuse("这项工程还没有完工");
    takePrize(player, building, player.user()["name"]);
}

static void rank(Player& player) {
    // What is not his own work in the progress goes to shares, to be told as that of the other
    // members.
    const Id id = askedBuilding(player).id, own = scoreAt(player, id);
    List all;
    Id ownPlace = 0;
    for (const Value& one : shares(player, own, progressOf(player, id) - own)) {
        const Id work = one.whole("num"), place = one.whole("rid");
        if (one.whole("uid") == player.user()["uid"]) ownPlace = place;
        all.push_back(
            {{"id", one["uid"]}, {"rid", place}, {"name", one["name"]}, {"num2", work}, {"num", work / workForMerit}});
    }
    player["club.msscoreRank"].tell(all);
    player["club.msmyScore"].tell({{"myScore", own}, {"myScorerank", ownPlace}, {"myZj", own / workForMerit}});
}

static Spot monthOf(Player& player) { return player.notes("union.month"); }
static Spot builtUntil(Player& player) { return player.notes("union.builtUntil"); }  // the others, on that day of it

/// With each month, and in a union that is new to him. In one that he has just founded nobody has built before.
static void begin(Player& player) {
    const auto [month, today] = dateOf(player.today());
    monthOf(player) = month;
    // Day 1 lets the next buildWithoutHim make up for the month so far: on the 10th the others
    // have 9 days of work behind them. Where he is alone, counting starts today.
    builtUntil(player) = player["club.clubInfo.members"].size() > 1 ? 1 : today;
    for (const char* list : {"householdInfo", "householdcj"}) player["club"][list] = List{};
    // His scores go together with the progress, since rank subtracts the one from the other.
    player.notes("union.work").remove();
}

/// The others build every day, also while he is away.
static void buildWithoutHim(Player& player, Id today) {
    // The share of its hp that each of buildings 1 to 5 gains in fourteen days from 21 others.
    // With 21 others, 7 days bring the first one 140 * 7 / 14 = 70 percent; advance cuts off what
    // exceeds the hp.
    constexpr Id fortnight = 14, percentsByThen[] = {140, 105, 62, 35, 8}, usual = 21;  // others there
    const Id others = ownUnion(player)["members"].size() - 1;
    // A note that is still empty gives no days, and so does a day before the noted one. A second
    // call on the same day adds nothing either.
    const Id days = builtUntil(player) ? std::max<Id>(0, today - builtUntil(player)) : 0;
    // The position in the table is the building's id, starting at 1.
    for (Id id = 0; const Id percent : percentsByThen) {
        const auto& building = conf().houseHold[++id];
        advance(player, building, building.hp * percent / 100 * days / fortnight * others / usual);
    }
    builtUntil(player) = today;
}

static void takePrizesWithoutHim(Player& player) {
    // Claimed prizes are passed over, so it can run at each visit. The leader's name stands where
    // claim puts the player's.
    for (const auto& building : conf().houseHold.rows())
        if (prizeOf(player, building.id)["type"] == claimable)
            takePrize(player, building, ownUnion(player)["members"].find("post", leader)["name"]);
}

static void show(Player& player) {
    ownUnion(player);
    const auto [month, today] = dateOf(player.today());
    // The old month is finished before the new one starts. If he last looked on the 20th and comes
    // back on the 3rd, the others add 31 - 20 = 11 days to the old works, prizes are taken, begin
    // empties the lists, and the call below adds 3 - 1 = 2 days to the new ones.
    if (monthOf(player) != month) {
        constexpr Id last = 31;
        buildWithoutHim(player, last);
        takePrizesWithoutHim(player);  // else they would go with the month
        begin(player);
    }
    buildWithoutHim(player, today);
    // Posts numbered above deputy leave the prizes to others, so these are taken for him at once.
    if (membership(player)["post"] > deputy) takePrizesWithoutHim(player);
    for (const char* part : {"householdInfo", "householdft"}) player["club"][part].send();
}

void init(Rules& rules) {
    rules.on("club.householdInfo", show);
    rules.on("club.householdCjInfo", sends("householdcj"));
    rules.on("club.householdMake", dispatch);
    rules.on("club.householdRwd", claim);
    rules.on("club.householdRankInfo", rank);
    rules.on("club.clubMsHeroCone", [](Player& player) { fighters::revive(player, player["club.householdft"]); });
    // An empty list lets every servant work again.
    rules.onNewDay([](Player& player) { player["club.householdft"] = List{}; });
    rules.hear("union.changed", [](Player& player, Id left) {
        const std::vector<Spot> works{player["club.householdInfo"], player["club.householdcj"],
                                      player.notes("union.work"), monthOf(player), builtUntil(player)};
        // The five spots are what belongs to one union. Works are begun anew only if bringBack
        // returns false.
        if (!bringBack(player, left, "works", works)) begin(player);
    });
}

}  // namespace server::unionWorks
