// The war begins when the player first looks at it, and then goes round and round. A battle is worked out anew from
// the two line-ups whenever somebody asks for it.
#include "conf/hero.h"
#include "server/rules/fighters.h"
#include "server/rules/rank.h"
#include "server/rules/servant.h"
#include "server/rules/union.h"
#include "server/rules/unionBattle.h"

namespace server::unionWar {

using namespace unionBattle;

// Runs a repeating war between the player's union and a made-up one, from the sign-up through the
// battle to the rewards. begin() enters a phase and starts its countdown, and goOn() moves on when
// that runs out. The line-up is stored in entered when matching starts and passed to fought when
// resting starts. battles() builds the sides from fought and the war counter, and the results,
// rounds and damage shown come from there. settle() stores the rewards, which claim() hands out
// until postRewards() sends what is left.
enum Phase { signingUp = 1, matching, waiting, fighting, resting };
// Indexed by phase - 1, so the order must follow Phase. A whole round takes 45 minutes.
static constexpr Id phaseSeconds[] = {10 * minute, minute, 3 * minute, minute, 30 * minute};
static constexpr Id fromLevel = 3;
// The five other battles take places 1 to 10, two for each, which leaves 11 for the player's
// opponent.
static constexpr Id entrants = 6, otherBattles = 5, opponent = 2 * otherBattles + 1;  // the last place

static Spot state(Player& player) { return player["club.clubKuaInfo"]; }
static Spot wars(Player& player) { return player.notes("unionWar.wars"); }  // fought so far
static Spot substitutesPower(Player& player) { return player.notes("unionWar.substitutesPower"); }

// ---- the line-ups

static Fighter fighterOf(const Value& member, Id seat, Id number) {
    const Id servant = rank::servantAt(member.whole("uid"), seat * 5 + number * 3);
    const Id tactic = (seat + number) % 3 == 0 ? drum + (seat + number) % 5 : 0;
    return {member, {servant, 30000000 + (seat * 7 + number * 5) % 11 * 6370313}, tactic};
}

/// A union of another server, as the rankings know it. In each war others meet.
static Side madeUp(Id place, Id war) {
    // The numbers move on by one with each war: place 11 has number 11 in war 1 and number 1 in
    // war 2. Within a war the 11 places get 11 different numbers, so none appears twice.
    const Id number = (place + war - 2) % opponent + 1;
    const Value leader = rank::foreigner(number);
    Side side{leader.whole("clubid"), leader.whole("uid") / uidsAServer, 8 - number / 2, leader.words("clubname"),
              leader};
    for (Id seat = 0; seat < entrants; ++seat) {
        const Value member =
            rank::foreigner(number + unions * seat).with({{"post", std::min(seat + 1, union_::member)}});
        side.fighters.push_back(fighterOf(member, seat, number));
    }
    return side;
}

// The counter goes up only when resting begins, so until then this is the very union that
// battles() will use.
static Side nextOpponent(Player& player) { return madeUp(opponent, wars(player) + 1); }

static Champion championOf(Player& player, Id servant, Id power) {
    return {servant, power, servant::wornBy(player, servant)};
}

/// His union and his own part in its war, as they are now.
static Value entry(Player& player) {
    const Value war = state(player).value().with({{"substitutesPower", substitutesPower(player)}});
    return {{"club", union_::ownUnion(player)}, {"war", war}};
}
static Spot entered(Player& player) { return player.notes("unionWar.entry"); }  // since the end of the sign-up
static Spot fought(Player& player) { return player.notes("unionWar.fought"); }  // the last time

static Side sideOf(Player& player, const Value& entry) {
    const Value club = entry["club"], war = entry["war"];
    const Id id = club.whole("id"), servant = war.whole("heroid"), second = war.whole("usejnhid");
    Side side{id, player.user()["uid"] / uidsAServer, club.whole("level"), club.words("name"), player.card()};
    for (Id seat = 0; const Value& member : club["members"].rows()) {
        const bool isPlayer = member.whole("id") == player.user()["uid"];
        const Value entrant = member.with({{"uid", member["id"]}});
        if (member.whole("post") == union_::leader && !isPlayer) side.leader = member;
        // Without a servant sent, the player stays out of the battle. He doesn't take one of the
        // six seats, so a side can have seven fighters.
        if (isPlayer && servant != 0)
            side.fighters.push_back({entrant, championOf(player, servant, war.whole("hpower")), war.whole("usejn"),
                                     championOf(player, second, war.whole("substitutesPower"))});
        // The member's id is used in place of the seat, so his power and tactic don't change when
        // the rows change their order.
        if (!isPlayer && seat++ < entrants) side.fighters.push_back(fighterOf(entrant, member.whole("id"), 1));
    }
    return side;
}

static Side ours(Player& player) {
    // From matching on the stored entry counts, so later changes in the union don't alter the
    // line-up. During the sign-up the present state is shown, even if the entry of the last war is
    // still there.
    const bool isFixed = state(player)["tType"] > signingUp && entered(player);
    return sideOf(player, isFixed ? entered(player).value() : entry(player));
}

static Value lineUp(const Side& side) {
    List list;
    for (const Fighter& one : side.fighters)
        list.push_back(Value{{"uid", one.member["uid"]},
                             {"post", one.member["post"]},
                             {"name", one.member["name"]},
                             {"heroid", one.first.servant},
                             {"hname", conf().hero[one.first.servant].name},
                             {"hpower", one.first.power},
                             {"jnid", one.tactic}});
    return {{"cname", side.name},
            {"servid", side.server},
            {"clevel", side.level},
            {"mzpic", side.leader.loose()},
            {"post", {{"mz", postFactors[1]}, {"fmz", postFactors[2]}, {"jy", postFactors[3]}, {"cy", postFactors[4]}}},
            {"allnum", list.size()},
            {"allshili", side.power()},
            {"list", list}};
}

// ---- the battles

/// Those of the other unions are always over; the player's own comes last.
static std::vector<Battle> battles(Player& player) {
    // Before the first war has ended the counter is 0, and the other battles are shown as those of
    // war 1.
    const Id war = std::max<Id>(1, wars(player));
    std::vector<Battle> all;
    for (Id pair = 1; pair <= otherBattles; ++pair)
        all.push_back(fight(madeUp(2 * pair - 1, war), madeUp(2 * pair, war)));
    if (fought(player)) all.push_back(fight(sideOf(player, fought(player).value()), madeUp(opponent, war)));
    return all;
}

static Battle askedBattle(Player& player) {
    for (const Battle& battle : battles(player))
        if (battle.my.id == player.arg("cid") || battle.other.id == player.arg("cid")) return battle;
    refuse("此战尚未分出胜负");
}

static void tellBattles(Player& player) {
    List rows;
    for (const auto& [my, other, rounds, isWon] : battles(player))  // the line reads the winner from the powers
        rows.push_back(
            Value{{"cid", my.id},
                  {"name", my.name},
                  {"servid", my.server},
                  {"power", my.power()},
                  {"fcid", other.id},
                  {"fname", other.name},
                  {"fservid", other.server},
                  {"fpower", isWon ? std::min(other.power(), my.power()) : std::max(other.power(), my.power() + 1)},
                  {"win", isWon ? 1 : 0}});
    player["club.clubKualooklog"].tell(rows);
}

static Id pointsFor(bool hasWon) { return hasWon ? 30 : 10; }

static void tellResult(Player& player, const Battle& battle) {
    player["club.clubKuaWin"].tell({{"cid", battle.my.id},
                                    {"name", battle.my.name},
                                    {"fcid", battle.other.id},
                                    {"fname", battle.other.name},
                                    {"isWin", battle.isWon ? 1 : 0},
                                    {"gejifen", pointsFor(battle.isWon)}});
}

static void tellRounds(Player& player) {
    const Battle battle = askedBattle(player);
    player["club.clubKuapklog"].tell(battle.rounds);
    player["club.clubKuapkzr"].tell({{"myclub", lineUp(battle.my)}, {"diclub", lineUp(battle.other)}});
    tellResult(player, battle);
}

// The side must come out of fight(), since madeUp() and sideOf() fill in neither damage nor duels.
static Value damageOf(const Side& side, bool hasWon) {
    List list;
    for (const Fighter& one : side.fighters)
        list.push_back(Value{{"name", one.member["name"]}, {"hit", one.damage}, {"hh", one.duels}});
    return {{"cname", side.name}, {"servid", side.server}, {"isWin", hasWon ? 1 : 0}, {"list", list}};
}

static void tellDamage(Player& player) {
    const Battle battle = askedBattle(player);
    player["club.clubKuahit"].tell(
        {{"my", damageOf(battle.my, battle.isWon)}, {"f", damageOf(battle.other, !battle.isWon)}});
}

// ---- the phases

static void settle(Player& player) {
    const std::vector<Battle> all = battles(player);
    // The last one is the player's own because begin() has filled fought before it calls settle().
    const Battle& battle = all.back();
    const Id share = battle.isWon ? 2 : 1;
    // The roll is made once and stored, so what is shown is also what claim() or the post gives. A
    // win brings 100 gold and 1000000 silver, a defeat 50 and 500000. The new value also drops
    // isGet and getCuid of the war before.
    player["club.clubKuapkrwd"] = {{"isWin", battle.isWon ? 1 : 0},
                                   {"fcid", battle.other.id},
                                   {"fname", battle.other.name},
                                   {"fservid", battle.other.server},
                                   {"flevel", battle.other.level},
                                   {"member", Items{{gold, 50 * share}, {player.roll(drum, letter), share}}.value()},
                                   {"club", Items{{silver, 500000 * share}, {substitute, share}}.value()}};
    for (const auto& [my, other, rounds, isWon] : all) {
        rank::warPoints(player, my.id) += pointsFor(isWon);
        rank::warPoints(player, other.id) += pointsFor(!isWon);
    }
    state(player)["rwdltype"] = 1;
    // The time to claim ends together with the resting phase, whose countdown begin() has already
    // started.
    state(player)["rwdltime"].start(state(player)["ltime"].left(), "kuaclubrwdtime");
    tellBattles(player);
}

/// Also whoever has just dissolved the union that he led in the battle.
static bool isLeader(Player& player) {
    const Spot own = union_::membership(player), then = fought(player)["club"]["members"].row(player.user()["uid"]);
    return (own["cid"] ? own : then)["post"] == union_::leader;
}

/// What he has won and not fetched in time.
static void postRewards(Player& player) {
    const Spot war = state(player), rewards = player["club.clubKuapkrwd"];
    if (war["rwdltype"] != 1) return;
    // Cleared before anything is sent, since the reward countdown, the next sign-up and a change
    // of union can each lead here. A later call finds 0 and sends nothing.
    war["rwdltype"] = 0;
    if (war["heroid"] && !rewards["isGet"])
        player.post("帮会战的赏赐", "领赏的棚子收了，大人的那一份还在。帮里托人捎来，路上没有人尝过。",
                    rewards["member"]);
    if (isLeader(player) && !rewards["getCuid"])
        player.post("帮主的赏赐", "帮会战的箱子没有人来开，跑腿的兄弟把它扛来了，请帮主过目。", rewards["club"]);
}

static void begin(Player& player, Id phase, Id secondsAgo = 0) {
    const Spot war = state(player);
    if (phase == signingUp) {
        // Has to come before the reset, which wipes rwdltype and heroid and with them what is
        // still owed.
        postRewards(player);
        war = {{"mytype", 1}};
        player["club.kuaHeroList"] = List{};
        // The reset has also removed tType, so ours() takes the present members and not the old
        // entry.
        war["allshili"] = ours(player).power();
        tellBattles(player);
    }
    war["tType"] = phase;
    war["ltime"].start(phaseSeconds[phase - 1] - secondsAgo, "kuaclubpktime");
    const Side other = nextOpponent(player);
    if (phase == matching) entered(player) = entry(player);
    if (phase == waiting) war.update({{"mType", 1}, {"mName", other.name}, {"msevid", other.server}});
    if (phase != resting) return;
    fought(player) = entered(player) ? entered(player).value() : entry(player);
    // Has to come before settle(): battles() reads the counter itself, where nextOpponent() used
    // the counter + 1 for the same war.
    wars(player) += 1;
    settle(player);
}

/// A war doesn't wait for him while he is away; only the next one does.
static void goOn(Player& player, const Spot& countdown) {
    Id phase = state(player)["tType"], secondsAgo = player.now() - countdown["next"];
    // Goes through the missed phases one by one. If the sign-up ended 300 seconds ago, matching
    // uses up 60 of them, waiting 180 and fighting 60; resting then starts with its full 1800
    // seconds and the loop ends. It also ends at a new sign-up, which starts with its full time.
    do {
        phase = phase % resting + 1;
        if (phase == signingUp) secondsAgo = 0;
        begin(player, phase, secondsAgo);
        secondsAgo -= phaseSeconds[phase - 1];
    } while (secondsAgo >= 0);
}

/// Each union has a war of its own, and a new one none of his servants in it yet.
static void changeUnion(Player& player, Id left) {
    // Comes first because it reads the state and the rewards that are handed to bringBack() next.
    // The war counter isn't among them and goes on across unions.
    postRewards(player);
    union_::bringBack(
        player, left, "war",
        {state(player), entered(player), fought(player), player["club.kuaHeroList"], player["club.clubKuapkrwd"]});
}

static void tellWar(Player& player) {
    if (union_::ownUnion(player)["level"] < fromLevel) refuse("帮会等级还不够");
    if (!state(player)["ltime.next"]) begin(player, signingUp);
    state(player).send();
    player["club.kuaHeroList"].send();
    tellBattles(player);
}

// ---- what a member does

static Spot whileSigningUp(Player& player) {
    if (state(player)["tType"] != signingUp) refuse("报名已经截止");
    return state(player);
}

static void tellEntries(Player& player) {
    const Side side = ours(player);
    state(player)["allshili"] = side.power();
    player["club.clubKuaCszr"].tell(lineUp(side));
}

static void dispatch(Player& player) {
    const Id id = player.arg("hid");
    const Spot war = whileSigningUp(player), one = servant::servantOf(player, id),
               sent = player["club.kuaHeroList"].row(id);
    // A servant serves once in a war. Sending the present one again is allowed and renews its
    // hpower, which otherwise stays as it was when sent.
    if (war["usejnhid"] == id || (sent && war["heroid"] != id)) refuse("这位门客本届已经出过力了");
    // The row stays when another servant takes the place, so the replaced one can't be sent again
    // in this war.
    sent["f"] = 1;
    war.update({{"heroid", id}, {"hname", conf().hero[id].name}, {"hpower", fighters::powerOf(one)}});
    tellEntries(player);
}

static void recall(Player& player) {
    const Spot war = whileSigningUp(player);
    if (war["usejn"]) refuse("锦囊已用，门客不能召回");
    // Just the servant sent last becomes free again; those replaced before stay in the list.
    player["club.kuaHeroList"].removeIf([&](const Spot& sent) { return sent["id"] == war["heroid"]; });
    war.update({{"heroid", 0}, {"hname", ""}, {"hpower", 0}});
    tellEntries(player);
}

static void useTactic(Player& player) {
    const Spot war = whileSigningUp(player);
    const Id item = player.arg("id");
    if (item < substitute || item > letter) refuse("这不是锦囊");
    if (!war["heroid"]) refuse("请先派遣一位门客");
    if (war["usejn"]) refuse("每场只能用一个锦囊");
    if (item == substitute) {
        const Spot second = servant::servantOf(player, player.arg("heroid"));
        // The substitute isn't added to this list but kept in usejnhid, which dispatch() checks as
        // well.
        if (player["club.kuaHeroList"].row(second["id"])) refuse("这位门客本届已经出过力了");
        war["usejnhid"] = second["id"];
        substitutesPower(player) = fighters::powerOf(second);
    }
    player.pay(item, 1);
    war["usejn"] = item;
    tellEntries(player);
}

static void claim(Player& player) {
    const Spot rewards = player["club.clubKuapkrwd"];
    if (state(player)["rwdltype"] != 1) refuse("现在没有奖励可领");
    // The id 1 asks for the member's own share, any other for the leader's chest.
    if (player.arg("id") == 1) {
        if (!state(player)["heroid"]) refuse("大人没有参加本届帮会战");
        if (rewards["isGet"]) refuse("已经领过了");
        rewards["isGet"] = 1;
        return player.grant(rewards["member"]);
    }
    union_::ownUnion(player, union_::leader);
    if (rewards["getCuid"]) refuse("已经领过了");
    // getCuid also keeps postRewards() from sending the chest a second time.
    rewards.update({{"getCuid", player.user()["uid"]}, {"getCname", player.user()["name"]}});
    player.grant(rewards["club"]);
}

void init(Rules& rules) {
    rules.on("club.kuaPKinfo", tellWar);
    rules.on("club.kuaPKCszr", tellEntries);
    rules.on("club.kuaPKAdd", dispatch);
    rules.on("club.kuaPKBack", recall);
    rules.on("club.kuaPKusejn", useTactic);
    rules.on("club.kuaPKzr", [](Player& player) {
        // mType is set when waiting begins and goes with the reset at the next sign-up, so no
        // opponent is shown during sign-up and matching.
        if (state(player)["mType"] != 1) refuse("还没有对手");
        player["club.clubKuapkzr"].tell({{"myclub", lineUp(ours(player))}, {"diclub", lineUp(nextOpponent(player))}});
    });
    rules.on("club.kuaLookWin", [](Player& player) { tellResult(player, askedBattle(player)); });
    rules.on("club.kuaPKbflog", tellRounds);
    rules.on("club.kuaLookHit", tellDamage);
    rules.on("club.kuaPKrwdinfo", [](Player& player) { player["club.clubKuapkrwd"].send(); });
    rules.on("club.kuaPKrwdget", claim);
    rules.hear("union.changed", changeUnion);
    rules.onTime("kuaclubpktime", goOn);
    rules.onTime("kuaclubrwdtime", [](Player& player, const Spot&) { postRewards(player); });
    rules.veteran([](Player& player) { player.give({{substitute, 2}, {281, 3}, {283, 2}, {284, 1}}); });
    rules.newcomer(
        [](Player& player) {  // earlier versions kept no battle, but fought it anew for whoever asked
            // Without a stored battle, battles() would leave out the player's own until the next
            // war is fought.
            if (state(player)["tType"] == resting && !fought(player)) fought(player) = entry(player);
        },
        Rules::last, "last battle");
}

}  // namespace server::unionWar
