// What players of earlier versions lack. It runs once for everybody, and finds nothing to do for a new one.
#include "conf/dress.h"
#include "conf/government.h"
#include "server/rules/bag.h"
#include "server/rules/children.h"
#include "server/rules/deeds.h"
#include "server/rules/dress.h"
#include "server/rules/servant.h"

namespace server::earlier {

/// They counted for less, each until he next learnt something.
static void recountServants(Player& player) {
    for (const Spot& servant : player["hero.heroList"].rows()) servant::recount(player, servant);
}

/// What he had learned at the academy was in his servants' skills, too.
static void takeOutLessons(Player& player) {
    const Id learned = player["hanlin.info.level"];
    for (const Spot& servant : player["hero.heroList"].rows())
        for (const auto& lesson : conf().governmentSkill.rows())
            if (const Spot skill = servant["epskill"].row(lesson.skillId); lesson.id <= learned && skill["level"] > 1)
                skill["level"] -= 1;
}

/// Outfits did nothing for them.
static void countOutfits(Player& player) {
    for (const auto& outfit : conf().servantDress.rows())
        if (player["hero.skin.list"].find("hid", outfit.hid)["list"].row(outfit.id)["type"])
            dress::strengthenAuras(player["hero.heroList"].row(outfit.hid), outfit);
}

/// Children and their spouses had not joined it.
static void recountPower(Player& player) {
    const Spot power = player["user.ep"];
    power = Value{{"e1", 0}, {"e2", 0}, {"e3", 0}, {"e4", 0}};
    for (const Spot& servant : player["hero.heroList"].rows())
        if (!servant["banish"]) child::strengthen(player, servant["aep"]);
    for (const Spot& child : child::children(player).rows()) {
        child::strengthen(player, child["ep"]);
        if (child["state"] == Id{child::State::huen}) child::strengthen(player, marry::broughtBy(child));
    }
}

/// The portrait that he wears would have been lost with the next change.
static void keepFace(Player& player) {
    const Id face = player.user()["job"];
    if (face >= bag::firstPortrait) bag::changeFace(player, face);
}

/// What he has grown by an update is no feat, so no event counts it.
static void forgetGrowth(Player& player) {
    struct Growth {
        const char* what;
        Id steps;  // the event that has noted the last amount
        std::vector<const char*> races;
    };
    for (const auto& [what, steps, races] : {Growth{"power", 206, {"races.atStart.252", "crossEvent.atStart.313"}},
                                             Growth{"intimacy", 205, {"races.atStart.253", "crossEvent.atStart.314"}},
                                             Growth{"charm", 221, {"races.atStart.258"}}}) {
        const Spot seen = player.notes("activitySteps.seen").row(steps);
        const Id now = deeds::inLife(player, what), more = now - seen["amount"];
        if (!seen || more == 0) continue;
        seen["amount"] = now;
        for (const char* race : races)
            if (const Spot start = player.notes(race)) start["total"] += more;
    }
}

/// Deleted ones had come back, and without a date.
static void dateLetters(Player& player) {
    for (const Spot& letter : player["mail.mailList"].rows())
        if (!letter["fts"]) letter["fts"] = player.now();
}

/// What the best servers win was noted elsewhere, so it could be claimed twice.
static void keepClaims(Player& player) {
    for (const Id event : {300, 313, 314}) {
        const Id claimed = player.notes("crossEvent.claimed" + toText(event));
        if (claimed != 0 && claimed == player.activity(event)["sTime"]) player.round(event)["isClaimed"] = 1;
    }
}

/// Relatives told of weddings that had never been. Those for which a family lets children visit are held after all, and
/// win no race.
static void countWeddings(Player& player) {
    const Spot race = player.notes("races.atStart.311");
    for (const Spot& relative : player["friends.qjlist"].rows()) {
        Id held = child::weddingsWith(player, relative["uid"]);
        const Id due = relative["num2"] < child::weddingsForVisits ? 0 : child::weddingsForVisits;
        for (; held < due; ++held) {
            const Spot child = marry::addCouple(player, strangerWithUid(relative["uid"]), held);
            if (race) race["total"] += totalOf(child["ep"]);
        }
        relative["num2"] = held;
    }
    forgetGrowth(player);
}

/// Nothing of his counted for his union, so its races had not noted what he began with.
static void beginUnionsRaces(Player& player) {
    for (const auto& [race, what] : {std::pair{310, "power"}, {312, "intimacy"}, {315, "courtScore"}})
        player.notes("races.atStart").row(race)["total"] = deeds::inLife(player, what);
}

/// What everybody may make once was sold out from their first day on.
static void offerOnce(Player& player) {
    for (const Spot& offer : player["item.hecheng"].rows())
        if (offer["totonum"] == 1) offer["times"] = 1;
}

void init(Rules& rules) {
    rules.newcomer([](Player& player) {
        recountServants(player);
        dateLetters(player);
        keepClaims(player);
        forgetGrowth(player);
    });
    rules.newcomer(
        [](Player& player) {
            takeOutLessons(player);
            countOutfits(player);
            recountServants(player);
            recountPower(player);
            keepFace(player);
            forgetGrowth(player);
        },
        Rules::last, "worth");
    rules.newcomer(offerOnce, Rules::last, "made once");
    rules.veteran(forgetGrowth, Rules::last);  // whom his power has won is with him by now
    rules.veteran(countWeddings, Rules::last, "weddings");
    rules.veteran(beginUnionsRaces, Rules::last, "unions' races");
}

}  // namespace server::earlier
