// The three events between servers. Their phases follow the times of their entries in the list of open activities:
// the veteran comes in the middle of the contests, and every later round begins with an hour of preselection, from his
// first login on. Who plays on beyond midnight finds the contest running.
#include "server/rules/activity.h"
#include "server/rules/chat.h"
#include "server/rules/courtHall.h"
#include "server/rules/deeds.h"
#include "server/rules/rank.h"

namespace server::crossEvent {

// Runs three contests between servers through preselection, pause, contest and results. open sets
// a round's times, and preselect notes whether the player has risen at all and so may take part.
// players and servers mix the home ranking with rivals from abroad, and claim and paysAtEnd give
// out the prizes. For the hall, courtHall fights and keeps the score; in a race the score is the
// rise itself. The times lie in the activity's entry, the claim and the preselection in the
// player's round, and the starting counts in his notes.
constexpr Id admitted = 100, serversAbroad = 6, listed = 30;
constexpr Id beforeContest = hour + 10 * minute;  // the preselection and a pause
enum Phase : Id { preselection = 1, pause, contest, results };

// Expects yueTime, yushowTime, eTime and showTime in rising order. The moment of a limit still
// belongs to the earlier phase, except that at showTime the event is already over.
static Phase phaseOf(Player& player, Id event) {
    const Spot entry = player.activity(event);
    if (entry["showTime"] <= player.now()) refuse("活动已结束");
    if (player.now() <= entry["yueTime"]) return preselection;
    if (player.now() <= entry["yushowTime"]) return pause;
    return player.now() <= entry["eTime"] ? contest : results;
}

// open compares the label of user.adok with this same text before it tells the new phase, so the
// two have to agree.
static Value countdown(Player& player, Id event, const std::string& end) {
    return {{"next", Id(player.activity(event)[end])}, {"label", "cross_" + toText(event)}};
}

static void open(Rules& rules, const Activity& activity, const Rule& tellPhase) {
    // An entry that has its times keeps them, so the first caller in a round decides. A login at
    // 9:00 ends the preselection at 10:00 and opens the contest at 10:10.
    const auto schedule = [id = activity.id](Player& player, Id start) {
        const Spot entry = player.activity(id);
        if (entry && !entry["yueTime"])
            entry.update({{"yueTime", start + hour}, {"yushowTime", start + beforeContest}});
    };
    rules.activity(activity);
    const std::string name = "schedule " + toText(activity.id);
    // Counted from yesterday's midnight, both times are long past, and so the veteran finds the
    // contest open.
    rules.veteran([=](Player& player) { schedule(player, player.today() - day); }, Rules::usual, name);
    const Rule scheduleNext = [=](Player& player) { schedule(player, player.now()); };
    rules.onLogin(scheduleNext);
    rules.hear("user.adok", [=](Player& player, Id) {
        // Going back 70 minutes puts yushowTime exactly at sTime, so there is no preselection to
        // wait for. It has to precede tellPhase, which reads these times.
        schedule(player, player.activity(activity.id)["sTime"] - beforeContest);  // the game was open at midnight
        if (player.text("label") == "cross_" + toText(activity.id)) tellPhase(player);
    });
}

// ---- rankings and rewards

static Id ownServer(Player& player) { return player.user()["uid"] / uidsAServer; }

/// What the best of them has by now.
static Id topOf(Player& player, Id event, Id topScore) {
    // Asked with a score of 0, so that the player's own points do not enter here.
    return activity::ranking(player, event, 0, topScore, 1).rows.front().whole("score");
}

// One shape of line serves the hall and both races, so the same place goes under five keys.
static Value withPlace(const Value& line, Id place) {
    return line
        .with({{"id", place},
               {"rid", place},
               {"scorerank", place},
               {"myScorerank", place},
               {"myRid", place},
               {"num", line["score"]},
               {"serv", line.whole("uid") / uidsAServer}})
        .loose();
}

/// What the first of those from abroad has: each of them follows a neighbour.
static Id topAbroad(Player& player, Id event, Id topScore) { return topOf(player, event, topScore) * 97 / 100; }

static Ranking players(Player& player, Id event, Id score, Id topScore) {
    Ranking ranking = activity::ranking(player, event, score, topScore, listed);
    // With a best of 600 at home the first from abroad has 582, so that strangers and neighbours
    // alternate down the list.
    const Id top = topAbroad(player, event, topScore);
    for (Id number = 1; number <= listed; ++number)
        ranking.rows.push_back(rank::foreigner(number).with({{"score", server::scoreOf(number, top)}}));
    ranking.rows = bestFirst(ranking.rows, "score");
    // Thirty from abroad were added, so there are at least thirty rows and this can only cut.
    ranking.rows.resize(listed);
    // An estimate for those below the list: before the tenth at home stand nine neighbours and
    // nine from abroad, which makes him 2 * 10 - 1 = 19th. A place of 0 stays 0. If he is among
    // the rows, the loop replaces this with his real place.
    if (ranking.place > 0) ranking.place = std::min(2 * ranking.place - 1, (1 + serversAbroad) * admitted);
    for (Value& row : ranking.rows) {
        row = withPlace(row, row.whole("rid"));
        if (row.whole("uid") == player.user()["uid"]) ranking.place = row.whole("rid");
    }
    // Has to wait for the loop, which may still correct the place.
    ranking.mine = withPlace(ranking.mine, ranking.place);
    return ranking;
}

/// Each with the best of those who compete for it. His own is the second without him.
static Ranking servers(Player& player, Id event, Id own, Id topScore) {
    const Id top = topOf(player, event, topScore);
    List sums;
    for (Id place = 1; place <= 1 + serversAbroad; ++place) {
        const bool isOwn = place == 2;
        // The second line is his own server's, led by himself once he has reached the best of the
        // others. The index skips that line, so the six from abroad are numbers 1 to 6.
        const Value best = !isOwn ? rank::foreigner(place - (place > 2)) : own >= top ? player.card() : stranger(1);
        // With a top of 600 the first server has 36000 / 6 = 6000 and his own 36000 / 7 = 5142
        // before his points. It needs 858 from him to draw level, while the third, with 4500,
        // stays behind.
        const Id number = best.whole("uid") / uidsAServer, score = top * 60 / (place + 5) + (isOwn ? own : 0);
        sums.push_back({{"sid", number},
                        {"serv", number},
                        {"name", best["name"]},
                        {"num", score},
                        {"score", score},
                        {"myScore", score}});
    }
    Ranking ranking{.rows = bestFirst(sums, "score"), .mine = {}, .place = 0};
    for (Value& row : ranking.rows) {
        const Id place = row.whole("rid");
        row = row.with({{"scorerank", place}, {"myScorerank", place}}).loose();
        if (row.whole("serv") != ownServer(player)) continue;
        ranking.mine = row;
        ranking.place = place;
    }
    return ranking;
}

// The first place brings 1200 gold and six of each token, the second 600 and three. The place
// divides, so it must be at least 1.
static Items serverPrize(Id place) { return {{gold, 1200 / place}, {125, 6 / place}, {123, 6 / place}}; }

static List serverTiers() {
    List tiers;
    // The fourth tier stands for all the places from 4 to 7.
    for (Id place = 1; place <= 4; ++place)
        tiers.push_back({{"rand", {{"rs", place}, {"re", place < 4 ? place : 1 + serversAbroad}}},
                         {"member", serverPrize(place).value()}});
    return tiers;
}

static Spot isClaimed(Player& player, Id event) { return player.round(event)["isClaimed"]; }

// The mark is kept by round, so a new round can be claimed again. A second request passes quietly
// and the caller still sends the current state, which replaces the lost answer.
static void claim(Player& player, Id event, const activity::Ranker& servers) {
    if (phaseOf(player, event) != results) refuse("决战结束后方可领取");
    if (isClaimed(player, event)) return;  // he has missed the first answer
    isClaimed(player, event) = 1;
    player.grant(serverPrize(servers(player).place));
}

/// For his own place, and what he has left unclaimed of his server's.
static void paysAtEnd(Rules& rules, Id event, const activity::Ranker& players, const activity::Ranker& servers,
                      Id title) {
    constexpr const char* news[] = {"跨服的赏赐按区发放，本区的人都领了，只剩大人的一份。驿丞怕它受潮，加急送来。",
                                    "本区榜上有名，人人有赏。大人的那一份在驿站过了一夜，马替您看着，一口没尝。",
                                    "隔壁几个区都来道喜，顺路把大人没领的赏赐捎来了。数目不少，只是绳子换了一根。"};
    activity::paysPlaces(rules, event, players, {}, activity::rankTiers(title));
    // The same mark that claim sets keeps the prize from coming twice. 300, 313 and 314 leave 0, 1
    // and 2, so each event has its own letter.
    rules.hear("over." + toText(event), [event, servers, words = news[event % 3]](Player& player, Id) {
        if (!isClaimed(player, event)) player.post("全区同喜", words, serverPrize(servers(player).place));
    });
    deeds::measure(rules, [event](Player& player) {
        const bool hasEnded = player.now() > player.activity(event)["eTime"];
        activity::setNews(player, event, hasEnded && !isClaimed(player, event));
    });
}

// ---- the preselection

namespace {
/// How far this has risen since the event began.
struct Rise {
    Id event;
    const char* counts;
};
}  // namespace

// Lies in the notes and not in the round, as the rise is counted from here until "anew" sets it
// again.
static Spot start(Player& player, const Rise& rise) { return player.notes("crossEvent.atStart").row(rise.event); }
static Id riseOf(Player& player, const Rise& rise) {
    // A count that has fallen below its start gives 0 and not a negative score.
    const Id score = std::max<Id>(0, deeds::inLife(player, rise.counts) - start(player, rise)["total"]);
    return activity::scoreInTime(player, rise.event, score);
}

/// It stays as it was when the preselection ended.
static Spot lastRise(Player& player, const Rise& rise) { return player.round(rise.event)["rise"]; }
static Ranking preselected(Player& player, const Rise& rise) {
    return player.ranking(lastRise(player, rise)["total"], lastRise(player, rise)["best"]);
}

/// Noted until then, too. Who comes later is in.
static Spot isLeftOut(Player& player, const Rise& rise) { return player.round(rise.event)["isLeftOut"]; }

static void preselect(Rules& rules, const Rise& rise) {
    rules.veteran(
        [=](Player& player) {
            const Id lead = deeds::leadIn(rise.counts);
            // Setting the start back by the lead gives the veteran a rise at once. Without a start
            // his whole life's count would be taken for the rise. One that is already noted stays.
            if (!start(player, rise)) start(player, rise)["total"] = deeds::inLife(player, rise.counts) - lead;
        },
        Rules::last, "start " + toText(rise.event));
    rules.hear("anew." + toText(rise.event),
               [=](Player& player, Id) { start(player, rise)["total"] = deeds::inLife(player, rise.counts); });
    deeds::measure(rules, [=](Player& player) {
        const bool isOver = player.now() > player.activity(rise.event)["yueTime"];
        // Once the preselection is over, the noted result is frozen. Who first comes later has
        // none yet, so he passes here once to get it, and since isLeftOut is no longer written
        // then, he stays in.
        if (isOver && lastRise(player, rise)["best"]) return;
        lastRise(player, rise) = {{"total", riseOf(player, rise)},
                                  {"best", topOf(player, rise.event, deeds::best(rise.counts))}};
        // The first hundred are sure to pass. In an hour he can't rise as far, so it is enough that he rises at all.
        if (!isOver) isLeftOut(player, rise) = Id(!lastRise(player, rise)["total"]);
    });
}

// ---- the chats

static chat::Channel channelAt(const std::string& lines) { return {lines, lines, rank::foreigner}; }

static void tellChat(Player& player, const std::string& lines) {
    // The number of prepared lines differs from chat to chat, and so does the place where the new
    // ones begin.
    const Id firstNewLine = 18 + std::ssize(player.data(lines).rows());  // nobody talks in two chats at once
    if (!player[lines]) return chat::addPage(player, channelAt(lines), firstNewLine);
    // On entering, an hour's silence is the measure; chatter, which runs while he is there, uses
    // 20.
    chat::breakSilence(player, channelAt(lines), hour);  // they have gone on without him
    player[lines].send();
}

static void chatter(Player& player, const std::string& lines) {
    // A chat that he has never opened stays untouched.
    if (player[lines]) chat::breakSilence(player, channelAt(lines), 20);
}

static void addChat(Rules& rules, const std::string& lines, const std::string& say, const std::string& history) {
    rules.on(say, [lines](Player& player) { chat::say(player, channelAt(lines)); });
    rules.on(history, [lines](Player& player) { chat::tellHistory(player, channelAt(lines)); });
}

// ---- the court hall

constexpr Id hallEvent = 300, topDebater = 600, titleOfDebater = 925;
// This rise decides just who may take part. The contest itself is ranked by the score of the hall
// between servers.
constexpr Rise riseAtHome{hallEvent, "courtScore"};  // in the court hall of his own server

static bool hasTicket(Player& player) { return !isLeftOut(player, riseAtHome); }
// "kuayamen.score" is where courtHall::scoreOf keeps the points of the section "kuayamen", so a
// new section name has to be changed here too.
static Ranking debaters(Player& player) {
    return players(player, hallEvent, player.notes("kuayamen.score"), topDebater);
}
static Ranking theirServers(Player& player) {
    return servers(player, hallEvent, player.notes("kuayamen.score"), topDebater);
}

static void tellOwnRanks(Player& player) {
    player["kuayamen.severScore"].tell(theirServers(player).mine);
    player["kuayamen.myScore"].tell(debaters(player).mine);
}

// Also answers the countdown and a claim, so it sends the whole event and not just what has
// changed. In the preselection the ticket is held back, even if he has already risen.
static void tellHallEvent(Player& player) {
    const Phase phase = phaseOf(player, hallEvent);
    const Spot section = player["kuayamen"];
    const List ranks = theirServers(player).rows;
    if (phase == results) section["info"]["state"] = 0;  // whoever is still inside has fought his last
    section["yuxuan"].tell({{"state", phase != preselection && hasTicket(player)}});
    section["lingqu"].tell({{"state", Id(isClaimed(player, hallEvent))}});
    section["severRank"].tell(ranks);
    section["firstScoreRank"].tell(ranks.front());
    section["hdinfo"].tell({{"hd_status", Id(phase)},
                            {"num", admitted},
                            {"yueTime", {{"cd", countdown(player, hallEvent, "yueTime")}}},
                            {"yushowTime", {{"cd", countdown(player, hallEvent, "yushowTime")}}},
                            {"eTime", {{"cd", countdown(player, hallEvent, "eTime")}}},
                            {"rwd", {{"sever", serverTiers()}, {"my", activity::rankTiers(titleOfDebater)}}}});
}

// After eTime the end stands still, so no kills or visits are added during the results. Before the
// contest the begin lies after the end, and the logs stay empty.
static courtHall::Hours hoursOfContest(Player& player) {
    const Spot entry = player.activity(hallEvent);
    return {entry["yushowTime"], std::min<Id>(player.now(), entry["eTime"])};
}

static void addCourtHall(Rules& rules) {
    // Two abreast fits the merging in players, where the rival number n from abroad stands at
    // about 2 * n.
    const courtHall::Hall hall{.section = "kuayamen",
                               .scoreItem = 38,
                               .rival = rank::foreigner,
                               .rivals = serversAbroad * admitted,
                               .abreast = 2,
                               .topScore = [](Player& player) { return topAbroad(player, hallEvent, topDebater); },
                               .hours = hoursOfContest,
                               .givesEnergy = false,
                               .tellScore = tellOwnRanks};
    open(rules, {.id = hallEvent, .type = 9, .title = "跨服衙门"}, tellHallEvent);
    courtHall::addHall(rules, hall);
    rules.veteran([hall](Player& player) { scoreOf(player, hall) = 188; });
    paysAtEnd(rules, hallEvent, debaters, theirServers, titleOfDebater);
    preselect(rules, riseAtHome);
    // The 300 is hallEvent written out. preselect hears the same word and sets the start anew,
    // while this clears the score and the parts.
    rules.hear("anew.300", [hall](Player& player, Id) { beginAnew(player, hall); });
    rules.on("kuayamen.comehd", tellHallEvent);
    rules.on("kuayamen.yamen", [hall](Player& player) {
        const Phase phase = phaseOf(player, hallEvent);
        // During the results he may still come in to look and talk, but enter then gets no leave
        // to fight. The same holds in the contest for one who was left out.
        if (phase < contest) refuse("决战尚未开场");
        tellHallEvent(player);
        enter(player, hall, phase == contest && hasTicket(player));
        tellChat(player, "kuayamen.chat");
    });
    rules.on("kuayamen.getYxRank", [](Player& player) {
        preselected(player, riseAtHome).tell(player["cbhuodong.yamenlist"], player["cbhuodong.myyamenRid"]);
    });
    rules.on("kuayamen.getMyRank", tellOwnRanks);
    rules.on("kuayamen.getRank", [](Player& player) { player["kuayamen.scoreRank"].tell(debaters(player).rows); });
    rules.on("kuayamen.getSevRwd", [](Player& player) {
        claim(player, hallEvent, theirServers);
        tellHallEvent(player);
    });
    addChat(rules, "kuayamen.chat", "kuayamen.kuafu", "kuayamen.kuafuhistory");
    rules.hear("user.adok", [](Player& player, Id) {
        if (player.text("label").empty()) chatter(player, "kuayamen.chat");
    });
}

// ---- the races

namespace {
struct Race {
    Rise rise;  // which is the score
    Id prize;   // a title for the first
    const char* title;
    std::string status, players, servers, own, ownServer, chat, preList, preOwn;
};
}  // namespace

// The rise counts from the start of the event, so what he gained during the preselection stays in
// his contest score. Left out, he is ranked with 0.
static Id scoreInContest(Player& player, const Race& race) {
    return isLeftOut(player, race.rise) ? 0 : riseOf(player, race.rise);
}
static Ranking racers(Player& player, const Race& race) {
    return players(player, race.rise.event, scoreInContest(player, race), deeds::best(race.rise.counts));
}
static Ranking theirServers(Player& player, const Race& race) {
    return servers(player, race.rise.event, scoreInContest(player, race), deeds::best(race.rise.counts));
}

// The rules take copies of the race, as the one that init passes is gone after the call.
static void keepScore(Rules& rules, const Race& race) {
    preselect(rules, race.rise);
    paysAtEnd(
        rules, race.rise.event, [=](Player& player) { return racers(player, race); },
        [=](Player& player) { return theirServers(player, race); }, race.prize);
}

static void tellStatus(Player& player, const Race& race) {
    const Phase phase = phaseOf(player, race.rise.event);
    // Pause and contest share type 1, so during the pause the countdown already runs to eTime. The
    // type is also the index into ends.
    const Id type = phase == preselection ? 0 : phase == results ? 2 : 1;
    constexpr const char* ends[] = {"yueTime", "eTime", "showTime"};
    player["kuacbhuodong"][race.status].tell(
        {{"type", type},
         {"rnum", admitted},
         {"comein", type > 0 && !isLeftOut(player, race.rise)},
         {"get", prizeState(phase == results, bool(isClaimed(player, race.rise.event)))},
         {"cd", countdown(player, race.rise.event, ends[type])},
         {"cfg",
          {{"info", player.info(race.rise.event)},
           {"qrwd", serverTiers()},
           {"rwd", activity::rankTiers(race.prize)}}}});
}

static void tellServers(Player& player, const Race& race) {
    const Spot section = player["kuacbhuodong"];
    theirServers(player, race).tell(section[race.servers], section[race.ownServer]);
}

static void addRace(Rules& rules, const Race& race) {
    const auto on = [&](const char* word, const Rule& rule) {
        rules.on(activity::actionOf(race.rise.event, word), rule);
    };
    const std::string lines = "kuacbhuodong." + race.chat;
    keepScore(rules, race);
    open(rules, {.id = race.rise.event, .type = 22, .title = race.title},
         [=](Player& player) { tellStatus(player, race); });
    on("Info", [=](Player& player) {
        tellStatus(player, race);
        tellChat(player, lines);
    });
    on("UserRank", [=](Player& player) {
        const Spot section = player["kuacbhuodong"];
        racers(player, race).tell(section[race.players], section[race.own]);
        tellServers(player, race);
    });
    // For the servers' page alone; "UserRank" sends the same two parts along with the players.
    on("QuRank", [=](Player& player) { tellServers(player, race); });
    on("YXRank", [=](Player& player) {
        preselected(player, race.rise).tell(player["cbhuodong"][race.preList], player["cbhuodong"][race.preOwn]);
    });
    on("Get", [=](Player& player) {
        // Goes before tellStatus, so that the status shows the prize as taken.
        claim(player, race.rise.event, [=](Player& player) { return theirServers(player, race); });
        tellStatus(player, race);
    });
    on("Check", [=](Player& player) { chatter(player, lines); });
    addChat(rules, lines, activity::actionOf(race.rise.event, "Chat"), activity::actionOf(race.rise.event, "Log"));
}

void init(Rules& rules) {
    addCourtHall(rules);
    // Both races write into the same sections, so each needs its own names for the status, the
    // rankings and the chat. The word in rise names the count that deeds keeps, and that is what
    // the race is about.
    addRace(rules, {.rise = {313, "power"},
                    .prize = 922,
                    .title = "势力之争",
                    .status = "kuashili",
                    .players = "userlist",
                    .servers = "qufulist",
                    .own = "mykuashiliRid",
                    .ownServer = "mykuaquRid",
                    .chat = "chat",
                    .preList = "shililist",
                    .preOwn = "myshiliRid"});
    addRace(rules, {.rise = {314, "intimacy"},
                    .prize = 927,
                    .title = "情谊之争",
                    .status = "kualove",
                    .players = "userlovelist",
                    .servers = "qufulovelist",
                    .own = "mykualoveRid",
                    .ownServer = "mykuaquloveRid",
                    .chat = "lovechat",
                    .preList = "lovelist",
                    .preOwn = "myloveRid"});
}

}  // namespace server::crossEvent
