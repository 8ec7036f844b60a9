// Exile: a hundred days on the road, or gold for each that is left.
#include "conf/hero.h"
#include "server/rules/servant.h"

namespace server::exile {

/// Who is away does not count for the player's power.
static void setAway(Player& player, const Spot& servant, bool isAway) {
    servant["banish"] = isAway ? 1 : 0;
    // All four attributes move by the same sign, so calls for a servant must alternate between
    // away and home, or he would count twice.
    for (const std::string e : {".e1", ".e2", ".e3", ".e4"})
        player["user.ep" + e] += (isAway ? -1 : 1) * servant["aep" + e];
}

// Refusals come before the first change, so they leave the power and the carriage as they were.
// seconds is free, since a veteran's journey is already partly over.
static void send(Player& player, Id number, Id id, Id seconds) {
    const Spot seat = player["banish.list"].row(number);
    if (number < 1 || number > player["banish.base.desk"]) refuse("还没有这辆马车");
    if (seat["hid"]) refuse("这辆马车已经有人了");
    if (player["school.list"].find("hid", id)) refuse("该门客正在书院读书");
    setAway(player, servant::servantOf(player, id), true);
    seat["hid"] = id;
    seat["cd"].start(seconds, "banish");
}

/// Who stays to the end comes home with what he has seen.
static void tellOfJourney(Player& player, Id servant) {
    constexpr Id notesOfFights = 66;
    const Id days = player["banish.days.day"];
    player.post("游学归来",
                "马车还没停稳，" + conf().hero[servant].name + "就跳下来了，说路上的事要讲三天三夜。见闻都记在这里。",
                {{servant, 100 * days, reward::bookExperience}, {notesOfFights, 5 * days}});
}

static void recall(Player& player) {
    constexpr Id goldADay = 100;
    const Spot seat = player["banish.list"].row(player.arg("did"));
    if (!seat["hid"]) refuse("这辆马车是空的");
    // A day begun counts whole: 2 days and 5 hours left make 3, or 300 gold, and 0 means that the
    // journey is over.
    const Id days = (seat["cd"].left() + day - 1) / day;
    if (days > 0 && player.arg("type") == 0) refuse("游学还没有期满");
    player.pay(gold, days * goldADay);
    setAway(player, player["hero.heroList"].row(seat["hid"]), false);
    if (days == 0) tellOfJourney(player, seat["hid"]);
    // Cleared last, because the lines above still read hid from the seat.
    seat.update({{"hid", 0}, {"cd", {{"next", 0}}}});
}

static void addSeat(Player& player) {
    const Spot seats = player["banish.base.desk"], prices = player["banish.deskCashList"];
    // The price goes by the seats he has, and the last one holds from then on: with 5 prices, 2
    // seats take index 2, and 7 take index 4.
    player.pay(gold, prices.at(std::min<Id>(seats, prices.size() - 1))["cash"]);
    seats += 1;
}

void init(Rules& rules) {
    rules.on("fapei.info", [](Player& player) { player["banish"].send(); });
    rules.on("fapei.banish", [](Player& player) {
        send(player, player.arg("did"), player.arg("hid"), player["banish.days.day"] * day);
    });
    rules.on("fapei.recall", recall);
    rules.on("fapei.addDesk", addSeat);
    rules.veteran([](Player& player) { send(player, 1, 19, 2 * day + 5 * hour); });
}

}  // namespace server::exile
