// The looks of the residence: two come with ranks, the others with events. One is lent for a time, some bring a gift
// each week.
#include "server/rules/home.h"
#include "conf/homeSkin.h"

namespace server::home {

constexpr Id timed = 3, newYears = 4;
constexpr const char* timedLabel = "userChangJingTime";
// Only these four residences bring a weekly gift. In their rows get is 0 while it waits and 1 once
// it is taken.
constexpr struct { Id skin, item; } gifts[] = {{5, 127}, {6, 186}, {7, 128}, {8, 126}};

static Spot skins(const Player& player) { return player["user.changjing.list"]; }

// A row alone is not enough: when the loan runs out its row stays, and cd.num becomes 1.
static bool isOpen(const Spot& skin) { return skin && skin["cd.num"] != 1; }

// Whole numbers round down: 1000 becomes 1050, but 19 stays 19.
Id withHarvest(const Player& player, Id amount) {
    return isOpen(skins(player).row(newYears)) ? amount * 105 / 100 : amount;
}
Id withStudy(const Player& player, Id amount) { return isOpen(skins(player).row(timed)) ? amount * 110 / 100 : amount; }

/// They begin on Mondays; the first day of 1970 was a Thursday.
static Id weekOf(const Player& player) { return (daysBetween(0, player.today()) + 3) / 7; }

static void moveIn(Player& player) {
    const Spot skin = skins(player).row(player.arg("id"));
    if (!isOpen(skin)) refuse("大人还没有这处府邸");
    player["user.changjing.set"] = player.arg("id");
}

static void claimGifts(Player& player) {
    for (const auto& [id, item] : gifts) {
        const Spot skin = skins(player).row(id);
        if (!skin || skin["get"]) continue;
        skin["get"] = 1;
        player.grant(item, 1);
        player.notes("home.claimedIn") = weekOf(player);
    }
    skins(player).send();  // also when he has missed the first answer
}

static void renewGifts(Player& player) {
    // One week number serves all four gifts. Day 3 of 1970, a Sunday, falls in week 0 and day 4, a
    // Monday, in week 1, so the first new day of a later week renews them.
    if (player.notes("home.claimedIn") == weekOf(player)) return;
    for (const auto& gift : gifts)
        if (const Spot skin = skins(player).row(gift.skin)) skin["get"] = 0;
}

static void lend(Player& player) { skins(player).row(timed)["cd"].start(4 * day, timedLabel); }

std::string nextOfEvents(Player& player) {
    // The order is the order of giving. The loan comes last and can come again, since isOpen is
    // false once it has run out; "" is returned only while it still runs.
    for (const Id id : {newYears, Id(5), Id(6), Id(7), Id(8), timed}) {
        if (isOpen(skins(player).row(id))) continue;
        const bool hasGift = std::ranges::count(gifts, id, [](const auto& gift) { return gift.skin; }) > 0;
        skins(player).row(id) = {{"id", id}, {"get", hasGift ? 0 : 1}};
        if (id == timed) lend(player);
        return conf().homeSkin[id].name;
    }
    return "";
}

static void unlock(Player& player, Id) {
    // Both ranks are checked at each promotion, so a leap over several levels misses none, and a
    // residence he has is not added twice.
    for (const auto& [skin, rank] : {std::pair<Id, Id>(1, 5), {2, 9}})
        if (player.user()["level"] >= rank && !skins(player).row(skin)) skins(player).append({{"id", skin}});
}

void init(Rules& rules) {
    rules.on("user.setuback", moveIn);
    rules.on("user.get_cj", claimGifts);
    rules.hear("user.shengguan", unlock);
    rules.onNewDay(renewGifts);
    rules.onTime(timedLabel, [](Player& player, const Spot& countdown) {
        countdown["num"] = 1;
        // He may not go on living in what he no longer has.
        if (player["user.changjing.set"] == timed) player["user.changjing.set"] = 0;
    });
    rules.veteran(lend);
}

}  // namespace server::home
