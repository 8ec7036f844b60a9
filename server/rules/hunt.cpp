// The hunt: a shot of grade 3 or 4 kills. After each the bow rests.
#include "conf/hunt.h"
#include "server/rules/activity.h"

namespace server::hunt {

constexpr Id event = 110, title = 912;

static Spot own(Player& player) {
    if (!player.activity(event)) refuse("活动未开启");
    return player["hunt.hunt"];
}

/// How long it has been going on.
static Id secondsSoFar(Player& player) {
    const Spot entry = player.activity(event);
    return std::max<Id>(0, std::min<Id>(player.now(), entry["eTime"]) - entry["sTime"]);
}

/// What all hunters have together, from the first minute more than the best of them. From the second day on it doubles
/// in a day, so the last of the boxes opens before the event ends.
static Id sharedScore(Player& player) {
    constexpr Id ofFirstDay = 6400000;
    const Id since = secondsSoFar(player), days = since / day;
    const Id atMidnight = days == 0 ? ofFirstDay / 8 : ofFirstDay << (days - 1), atNext = ofFirstDay << days;
    return atMidnight + (atNext - atMidnight) * (since % day) / day + own(player)["score"];
}

static void noteKill(Player& player, const Value& hunter, const row::Hunt& animal) {
    const Spot log = player["hunt.rwdLog"];
    for (const auto& prize : animal.rwd)
        log.append({{"name", hunter["name"]}, {"guanka", animal.id}, {"item", prize.id}, {"num", prize.count}});
    log.keepLast(20);
}

/// Each hour one of the others has killed the next animal.
static void tellAll(Player& player) {
    own(player)["score"] += 0;
    const Id fresh = std::min<Id>(7, activity::hoursOfOthers(player, event)), latest = secondsSoFar(player) / hour;
    for (Id number = latest - fresh + 1; number <= latest; ++number)
        noteKill(player, stranger(1 + number % 20), conf().hunt[number]);
    player["hunt.rwdLog"].send();
    own(player).send();
}

static void shoot(Player& player) {
    constexpr Id percents[] = {40, 75, 100, 150};
    const Spot hunter = own(player);
    activity::refuseAfterEnd(player, event);
    const Id grade = player.arg("id");
    const auto* animal = conf().hunt.find(hunter["guanka"]);
    if (!animal) refuse("猎场已空");
    if (grade < 1 || grade > 4) refuse("没有这种射法");
    if (hunter["cd"].left() > 0) refuse("请稍候再射");
    const Id hurt = animal->hp * percents[grade - 1] / 100;
    hunter["cd"].start(30, "huntOnecd");
    if (hurt < animal->hp) return player["hunt.fail"].tell({{"hurt", hurt}});
    hunter["guanka"] += 1;
    hunter["score"] += animal->score;
    player.grant(animal->rwd);
    player["hunt.win"].tell({{"score", animal->score}, {"items", animal->rwd}, {"hurt", hurt}});
    noteKill(player, player.card(), *animal);
}

static Ranking hunters(Player& player) { return activity::ranking(player, event, player["hunt.hunt.score"], 30000); }

/// Here two hundred are paid.
static List tiers() {
    List tiers = activity::rankTiers(title);
    tiers.back() = tiers.back().with({{"rand", {{"rs", 11}, {"re", 200}}}});
    return tiers;
}

static void tellRanking(Player& player) {
    own(player);
    hunters(player).tell(player["hunt.scoreRank"], player["hunt.myScore"]);
    player["hunt.allScore"].tell({{"score", sharedScore(player)}});
}

static void claimBox(Player& player) {
    const Spot claimed = own(player)["rwd_level"];
    const auto* box = conf().huntRwd.find(player.arg("id"));
    if (box && box->id <= claimed) return claimed.send();  // he has missed the first answer
    if (!box || box->id != claimed + 1 || box->score > sharedScore(player)) refuse("还不能领取");
    claimed += 1;
    player.grant(box->rwd);
}

void init(Rules& rules) {
    rules.activity({.id = event, .type = 8, .title = "皇家围猎"});
    activity::paysPlaces(rules, event, hunters, {}, tiers());
    rules.hear("over.110", [](Player& player, Id) {
        const Spot hunter = own(player);
        if (!hunter["score"] && !hunter["rwd_level"]) return;  // he has never been there
        for (const auto& box : conf().huntRwd.rows())
            if (box.id > hunter["rwd_level"] && box.score <= sharedScore(player)) activity::sendOn(player, box.rwd);
    });
    rules.hear("anew.110", [](Player& player, Id) {
        for (const char* part : {"hunt.hunt", "hunt.rwdLog"}) player[part].remove();
    });
    rules.on("hunt.hunt", tellAll);
    rules.on("hunt.play", shoot);
    rules.on("hunt.paihang", tellRanking);
    rules.on("hunt.allDressRwd", tellRanking);
    rules.on("hunt.jf_rwd", claimBox);
    rules.on("hunt.rankRwd", [](Player& player) {
        tellRanking(player);
        player["hunt.rwd"].tell(tiers());
    });
}

}  // namespace server::hunt
