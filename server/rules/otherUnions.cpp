// Twelve unions live beside the player's own, and so does each that he has left.
#include "server/rules/otherUnions.h"
#include "conf/union.h"
#include "server/rules/union.h"

namespace server::otherUnions {

using namespace union_;

// Adds up the `exp` of all rows below that level: for level 3 those of levels 1 and 2.
Id expBelow(Id level) {
    Id sum = 0;
    for (const auto& row : conf().union_.rows()) sum += row.id < level ? row.exp : 0;
    return sum;
}

// Climbs as long as the table has a next row and its threshold is met, so reaching the threshold
// exactly is enough and the last row is the ceiling.
Id levelFor(Id exp) {
    Id level = 1;
    while (conf().union_.find(level + 1) && exp >= expBelow(level + 1)) ++level;
    return level;
}

/// When the other on that seat was last there: today, if he has built.
static Id lastSeen(const Player& player, Id seat, bool hasBuilt) {
    // The square sends the back seats further into the past: seat 3 was there 9 * 13 = 117 minutes
    // before seat 0, seat 10 already 1300. Whoever has built today can't have been last seen
    // yesterday, hence the later of the two times below.
    const Id seen = player.now() - 90 - seat * seat * 13 * minute;
    return hasBuilt ? std::max(seen, player.today()) : seen;
}

Value memberOf(Player& player, Id number, Id seat) {
    // Seats 0, 6, 12 and so on get work 0, which counts as not building.
    const Id post = seat == 0 ? leader : seat == 1 ? deputy : seat < 5 ? elite : member, work = seat % 6;
    return stranger(number).with({{"post", post},
                                  {"gx", 3000 / (seat + 1)},
                                  {"allGx", 16000 / (seat + 1)},
                                  {"jianshe", work},
                                  {"loginTime", lastSeen(player, seat, work != 0)}});
}

Value builtOn(const Player& player, const Value& club, Id days) {
    List members;
    Id exp = club.whole("exp"), fund = club.whole("fund");
    for (const Value& one : club["members"].rows()) {
        members.push_back(one);
        // His own row stays as it is and adds nothing, because only the others are assumed to have
        // built on those days.
        if (one.whole("id") == player.user()["uid"]) continue;
        const auto* work = conf().construction.find(one.whole("jianshe"));
        // The row is already in the list, so its seat is the size less one; the first member is
        // seat 0.
        members.back() = one.with({{"loginTime", lastSeen(player, std::ssize(members) - 1, work != nullptr)}});
        if (!work) continue;
        exp += days * work->exp;
        fund += days * work->fund;
        const Id gx = days * work->gx;
        members.back() = members.back().with({{"gx", one.whole("gx") + gx}, {"allGx", one.whole("allGx") + gx}});
    }
    return club.with({{"exp", exp}, {"fund", fund}, {"members", members}});
}

static Value withPower(const Value& club) {
    Id power = 0;
    for (const Value& one : club["members"].rows()) power += one.whole("shili");
    return club.with({{"allShiLi", power}}).loose();
}

Spot leftUnion(Player& player, Id club) { return player.notes("union.left").row(club); }

static Value madeUp(Player& player, Id number) {
    constexpr const char* mottos[] = {"每日建设，有福同享", "不问出身，只问酒量", "随缘度日，随到随收"};
    // Union 1 has level 7, unions 2 and 3 have level 6, and union 12 has level 1.
    const Id level = 7 - number / 2;
    List all;
    // The first union is full; each of the others keeps three places free.
    for (Id seat = 0; seat < conf().union_[level].maxMember - (number == 1 ? 0 : 3); ++seat)
        all.push_back(memberOf(player, unionMember(number, seat), seat));
    return {{"id", firstId + number},
            {"name", unionName(number)},
            {"level", level},
            {"exp", expBelow(level) + 4000 / number},
            {"fund", 60000 / number},
            {"isJoin", number % 2 == 0 ? 1 : 0},
            {"outmsg", mottos[number % 3]},
            {"notice", "新来的先去添砖加瓦，再来喝茶。"},
            {"quvel", "banghui" + toText(number)},
            {"qq", toText(880000 + number)},
            {"members", all}};
}

Value otherUnion(Player& player, Id id) {
    // A union that he has left comes before the range check, as its id may be `ownId`, which lies
    // outside the range. It goes on from the day he left, while the others are made anew on each
    // call.
    const Spot left = leftUnion(player, id);
    if (!left && (id <= firstId || id > firstId + unions)) refuse("没有这个帮会");
    if (!left) return withPower(madeUp(player, id - firstId));
    const Value club = builtOn(player, left.value(), daysBetween(left["day"], player.today()));
    // The level follows the grown `exp` but doesn't fall below the stored one.
    return withPower(club.with({{"level", std::max(club.whole("level"), levelFor(club.whole("exp")))}}));
}

Value askedUnion(Player& player) {
    Id id = player.arg("cid");
    fromText(player.text("cid"), id);
    return otherUnion(player, id);
}

List everyUnion(Player& player) {
    List all;
    const Id own = membership(player)["cid"];
    // The loop runs up to `ownId`, but that one is listed only if he has left it, or `otherUnion`
    // would refuse and spoil the whole list. The union he is in now is skipped here and added
    // below from its live data.
    for (Id id = firstId + 1; id <= ownId; ++id)
        if (id != own && (id != ownId || leftUnion(player, id))) all.push_back(otherUnion(player, id));
    if (own == 0) return all;
    // His power is brought up to date first, because `withPower` adds up what the member rows say.
    ownRow(player)["shili"] = player.card()["shili"];
    all.push_back(withPower(ownUnion(player).value()));
    return all;
}

static void rank(Player& player) {
    const Id own = membership(player)["cid"];
    List all = bestFirst(everyUnion(player), "allShiLi");
    for (Value& club : all) {
        club = club.with({{"qq", club.whole("qq")}});  // in this list it is a number
        // His own place is read after sorting, so it agrees with the list sent below.
        if (club.whole("id") == own) player["club.myClubRid"].tell({{"cRid", club["rid"]}, {"cName", club["name"]}});
    }
    player["club.clubList"].tell(all);
}

void init(Rules& rules) {
    rules.on("club.clubList", rank);
    rules.on("club.clubFind", [](Player& player) {
        if (membership(player)["cid"]) refuse("大人已经有帮会了");
        player["club.clubInfo"].tell(askedUnion(player));
    });
}

}  // namespace server::otherUnions
