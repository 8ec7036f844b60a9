/*
 * Sends wives away to numbered seats for a term and brings them home again. Both sides of a stay
 * are stored, `banish` on the wife and `wid` on the seat, so `send` and `recall` have to change
 * them together.
 */
#include "server/kit.h"

namespace server::nun {

constexpr Id term = 100 * day, goldADay = 10, fewestAtHome = 15, listedSeats = 10;

// Seat 3 costs 300; from seat 10 on the price stays at 1000.
static Id priceOf(Id seat) { return 100 * std::min(seat, listedSeats); }

static void enter(Player& player) {
    List prices;
    for (Id seat = 1; seat <= listedSeats; ++seat) prices.push_back({{"id", seat}, {"cash", priceOf(seat)}});
    player["wife.deskCashList"].tell(prices);
    player["wife.banishList"].send();
}

static void buySeat(Player& player) {
    const Spot seats = player["wife.banishDesk.desk"];
    // He pays for the seat about to be added: with 3 seats that is the fourth, for 400.
    player.pay(gold, priceOf(seats + 1));
    seats += 1;
}

static void send(Player& player) {
    const Id number = player.arg("did");
    const Spot wives = player["wife.wifeList"], wife = wives.row(player.arg("wid"));
    const Spot seat = player["wife.banishList"].row(number);
    if (number < 1 || number > player["wife.banishDesk.desk"] || seat["wid"]) refuse("这个席位不能用");
    if (!wife || wife["banish"]) refuse("府上没有这位佳人");
    // She is still at home herself when they are counted, so with 16 she may go and with 15 she
    // may not.
    if (std::ranges::count_if(wives.rows(), [](const Spot& one) { return !one["banish"]; }) <= fewestAtHome)
        refuse("佳人多于15位才能斋戒");
    wife["banish"] = 1;
    seat["wid"] = wife["id"];
    seat["cd"].start(term, "banish");
}

static void recall(Player& player) {
    const Spot seat = player["wife.banishList"].row(player.arg("did"));
    if (!seat["wid"]) refuse("这个席位空着");
    if (const Id left = seat["cd"].left()) {
        if (player.arg("type") != 1) refuse("斋戒尚未期满");
        // A day begun counts in full: a day and a half left costs 2 * 10 gold.
        player.pay(gold, (left + day - 1) / day * goldADay);
    }
    // She is freed before `wid` is cleared, since that field leads to her row.
    player["wife.wifeList"].row(seat["wid"])["banish"] = 0;
    seat["wid"] = 0;
    seat["cd.next"] = 0;
}

void init(Rules& rules) {
    rules.on("wife.calmyuan", enter);
    rules.on("wife.banishDesk", buySeat);
    rules.on("wife.banish", send);
    rules.on("wife.recall", recall);
    rules.veteran([](Player& player) { player["wife.banishDesk.desk"] = 3; });
}

}  // namespace server::nun
