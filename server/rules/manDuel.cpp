// The duel: servants and wives take turns. Each round begins when he looks in, and the side with the higher total wins.
// Its record opens its screen, so it is kept in the notes and only told when he asks.
#include "conf/dress.h"
#include "server/rules/activity.h"
#include "server/rules/rank.h"

namespace server::manDuel {

namespace {

constexpr Id event = 342, neededRank = 1;
constexpr Id supportFrom = 10, resultFrom = 5 * minute, roundLasts = 20 * minute;  // seconds into a round

struct Round {
    explicit Round(Player& player)
        : notes(player.notes("manDuel.round")),
          start(notes["start"]),
          backed(notes["backed"]),
          ofServants(notes["number"] % 2 == 1),
          left(ofServants ? 2 : 4),
          favourite((notes["number"] - 1) / 2 % 2 == 0 ? left : right),
          phase(player.now() < start + supportFrom  ? 1
                : player.now() < start + resultFrom ? 2
                                                    : 3) {
        if (!player.activity(event) || start == 0) refuse("活动未开启");
    }

    Items reward(bool hasWon) const { return Items{{77, 2}, {72, 3}, {61, 5}, {93, 2}}.times(hasWon ? 2 : 1); }

    Spot notes;
    Id start, backed;
    bool ofServants;
    Id left, right = 1;  // each has a skin of his own number
    Id favourite;        // of the others; the next time that is the other one
    Id phase;
};

}  // namespace

/// What his servant or wife brings to the side that he backs.
static Id supportOf(Player& player, const Round& round, Id id) {
    return round.ofServants ? totalOf(player["hero.heroList"].row(id)["aep"])
                            : Id(player["wife.wifeList"].row(id)["love"]);
}

/// Every third lives on another server.
static Value supporter(Id number) { return number % 3 == 0 ? rank::foreigner(number) : stranger(number); }

static List supportersOf(Player& player, const Round& round, Id candidate) {
    const auto rowOf = [&](const Value& who, Id love) {
        const Value servant = round.ofServants ? rank::servantOf(player, who, candidate) : Value();
        return Value{{"uid", who["uid"]},
                     {"name", who["name"]},
                     {"senior", servant.whole("senior")},
                     {"score", round.ofServants ? servant.whole("score") : love}};
    };
    List rows;
    const bool isFavourite = candidate == round.favourite;
    const Id supporters = isFavourite ? 12 : 8;
    for (Id place = 1; place <= supporters; ++place) {
        const Value who = supporter(2 * place - Id(isFavourite));
        rows.push_back(rowOf(who, who.whole("love") / 3));
    }
    if (round.backed == candidate) rows.push_back(rowOf(player.card(), 0).with({{"score", round.notes["support"]}}));
    return bestFirst(rows, "score");
}

static Id sumOf(const List& supporters) {
    Id total = 0;
    for (const Value& one : supporters) total += one.whole("score");
    return total;
}

/// 0 while they still gather support.
static Id winnerOf(Player& player, const Round& round) {
    if (round.phase != 3) return 0;
    const auto behind = [&](Id candidate) { return sumOf(supportersOf(player, round, candidate)); };
    return behind(round.left) > behind(round.right) ? round.left : round.right;
}

static void tellDuel(Player& player, const Round& round) {
    const List pair{{{"pkID", round.left}, {"skinID", round.left}, {"face", 0}},
                    {{"pkID", round.right}, {"skinID", round.right}, {"face", 1}}};
    const Value times{
        {"sTime", round.start}, {"eTime", round.start + resultFrom}, {"showTime", round.start + roundLasts}};
    const Value cfg{{"heroOrWife", Id(round.ofServants)},
                    {"state", round.phase},
                    {"pkSev", "1,9"},
                    {"senior", neededRank},
                    {"winnerRank", activity::rankTiers()},
                    {"teamRank", {{"victory", round.reward(true).value()}, {"defeat", round.reward(false).value()}}},
                    {"set", {{"pk", pair}}},
                    {"info", times}};
    player["djhuodong.duijue"].tell({{"pkID", round.backed},
                                     {"get", Id(round.notes["claimed"])},
                                     {"winID", winnerOf(player, round)},
                                     {"cfg", cfg}});
}

static void tellSides(Player& player, const Round& round) {
    const Id winner = winnerOf(player, round);
    const Value me = player.card();
    Value own{{"uid", me["uid"]}, {"name", me["name"]}};
    List sides;
    for (const Id candidate : {round.left, round.right}) {
        List users;
        const List supporters = supportersOf(player, round, candidate);
        for (const Value& one : supporters) {
            users.push_back({{"uid", one["uid"]}, {"name", one["name"]}});
            if (candidate == winner && one.whole("uid") == me.whole("uid")) own = one;  // the ranking is theirs
        }
        sides.push_back(
            {{"pkID", candidate}, {"count", users.size()}, {"allPower", sumOf(supporters)}, {"user", users}});
    }
    player["djhuodong.details"].tell({{"winID", winner}, {"pk", sides}});
    if (round.phase < 3) return;
    player["djhuodong.rank_list"].tell({{"big", supportersOf(player, round, round.left)},
                                        {"small", supportersOf(player, round, round.right)},
                                        {"myDjRid", own}});
}

/// The first of the winner's supporters gets the winner's skin, too.
static List placePrizes(const Round& round, Id winner) {
    List tiers = activity::rankTiers();
    Items best = tiers.front()["member"];
    best.push_back({round.ofServants ? conf().servantDress[winner].itemid : conf().wifeDress[winner].itemid});
    tiers.front() = tiers.front().with({{"member", best.value()}});
    return tiers;
}

/// What he has won in a round and not fetched, and the prize for his place among the supporters.
static void settle(Player& player, const Round& round) {
    if (round.backed == 0) return;
    const Id winner = winnerOf(player, round);
    if (!round.notes["claimed"])
        player.post("对决散场", "擂台已经拆了，大人的奖品忘在了台下。差役捡到，一件不少，特此送还。",
                    round.reward(round.backed == winner));
    if (round.backed != winner) return;
    for (const Value& one : supportersOf(player, round, winner))
        if (one.whole("uid") == player.user()["uid"])
            activity::postPrizes(player, "对决", one.whole("rid"), 0, placePrizes(round, winner));
}

/// Also before the first one. That of the last day stays for as long as the event shows its results.
static bool isOver(Player& player) {
    const bool isTime = player.notes("manDuel.round")["start"] + roundLasts <= player.now();
    return isTime && !activity::hasEnded(player, event);
}

/// Pays for a round that is over, whether he looks in again or not.
static void endRound(Player& player) {
    const Spot notes = player.notes("manDuel.round");
    if (!notes["start"] || !isOver(player)) return;
    settle(player, Round(player));
    notes = {{"number", Id(notes["number"])}};
}

static void lookIn(Player& player) {
    const Spot notes = player.notes("manDuel.round");
    endRound(player);
    if (!notes["start"]) {
        activity::refuseAfterEnd(player, event);
        notes = {{"number", notes["number"] + 1}, {"start", player.now()}};
    }
    const Round round(player);
    player.activity(event)["yushowTime"] = round.start + supportFrom;
    tellDuel(player, round);
}

/// Its icon names the duel that he would find now, and tells of the prize that waits there.
static void showOutside(Player& player, Id) {
    const Spot notes = player.notes("manDuel.round"), entry = player.activity(event);
    if (!entry) return;
    const bool isNext = isOver(player);
    const std::string kind = (notes["number"] + Id(isNext)) % 2 == 1 ? "1" : "0";  // of servants, or of wives
    if (entry["link"].text() != kind) entry["link"] = kind;
    const bool hasPrize = !isNext && notes["backed"] && !notes["claimed"] && Round(player).phase == 3;
    activity::setNews(player, event, hasPrize);
}

static void enter(Player& player) {
    const Round round(player);
    tellDuel(player, round);
    tellSides(player, round);
}

static void dispatch(Player& player) {
    const Round round(player);
    const Id id = player.arg("id");
    if (round.phase != 2) refuse("现在不能派遣");
    if (round.backed != 0 && round.backed != id) refuse("只能支援一次");
    if (id != round.left && id != round.right) refuse("只能派遣对决的双方");
    if (!player[round.ofServants ? "hero.heroList" : "wife.wifeList"].row(id)) refuse("府中没有这个人");
    if (round.backed == 0) round.notes.update({{"backed", id}, {"support", supportOf(player, round, id)}});
    enter(player);
}

static void claim(Player& player) {
    const Round round(player);
    if (round.phase != 3 || round.backed == 0) refuse("没有可以领取的奖励");
    if (!round.notes["claimed"]) {  // else he has missed the first answer
        const Items prize = round.reward(round.backed == winnerOf(player, round));
        List gains;
        for (const Item& item : prize) gains.push_back({{"id", item.id}, {"items", valueOf(item)}});
        round.notes["claimed"] = 1;
        player.give(prize);
        player["djhuodong.win"].tell(gains);
    }
    tellDuel(player, round);
}

void init(Rules& rules) {
    rules.activity({.id = event, .type = 38, .title = "对决", .pindex = event});
    rules.onNewDay(endRound);
    rules.hear("anything", showOutside);
    rules.on("huodong.hd342Info", lookIn);
    rules.on("huodong.hd342Goto", enter);
    rules.on("huodong.hd342Send", dispatch);
    rules.on("huodong.hd342Rwd", [](Player& player) { tellSides(player, Round(player)); });
    rules.on("huodong.hd342Rewards", claim);
}

}  // namespace server::manDuel
