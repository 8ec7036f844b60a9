/*
 * Gives a gift for each of seven days on which the player comes. `nextDay` moves the count of
 * reached days on, `claim` hands out the gift of a reached day and records in which form, and
 * `giftsOf` reads that record, so that the page later shows what he really got. The state lies in
 * his notes under `sevenDays`, and gifts still unclaimed when the event is over are sent on.
 */
#include "server/rules/activity.h"

namespace server::sevenDays {

static constexpr Id event = 287, lastDay = 7;

static Spot reached(Player& player) { return player.notes("sevenDays.reached"); }
static Spot isClaimed(Player& player, Id number) { return player.notes("sevenDays.day" + toText(number)); }
// The record of a day is 0 until he claims, so either value means claimed. `withGreeting` also
// stands for days that have no person among their gifts.
constexpr Id withPerson = 1, withGreeting = 2;  // how

/// Who lived with him already when he claimed has sent a greeting.
static Items giftsOf(Player& player, Id number) {
    // `number` must be from 1 to 7, since it picks the row unchecked; the callers keep to reached
    // days or to `lastDay`.
    Items gifts[] = {{{gold, 100}, {silver, 50000}, {food, 50000}},
                     {{.id = 18, .kind = reward::wife}, {91, 2}, {93, 2}},
                     {{61, 2}, {62, 2}, {63, 2}, {64, 2}, {65, 5}},
                     {{71, 3}, {72, 3}, {73, 3}},
                     {{76, 5}, {77, 3}, {78, 1}},
                     {{196, 1}, {111, 2}, {121, 5}, {122, 5}},
                     {{.id = 45, .kind = reward::servant}, {gold, 500}}};
    // Once he has claimed, the record decides and not who is at home: otherwise the wife whom he
    // got on day 2 would turn into a greeting on the page.
    const Id claimed = isClaimed(player, number);
    for (Item& gift : gifts[number - 1]) {
        const bool isPerson = gift.kind != reward::item;
        if (isPerson && (claimed == withGreeting || (claimed == 0 && player.hasAtHome(gift))))
            gift = greetingFrom(gift);
    }
    return gifts[number - 1];
}

static void showNews(Player& player) {
    bool waits = false;
    for (Id number = 1; number <= reached(player); ++number) waits = waits || !isClaimed(player, number);
    activity::setNews(player, event, waits);
}

static void tell(Player& player) {
    List levels, gifts;
    for (Id number = 1; number <= lastDay; ++number) {
        levels.push_back(
            {{"day", number}, {"type", prizeState(number <= reached(player), bool(isClaimed(player, number)))}});
        gifts.push_back({{"id", toText(number)}, {"items", giftsOf(player, number).value()}});
    }
    player["sevenSign.cfg"].tell({{"level", levels}, {"rwd", gifts}});
}

static void claim(Player& player) {
    const Id number = player.arg("id");
    if (number < 1 || number > reached(player)) refuse("还没到这一天");
    if (!isClaimed(player, number)) {
        const Items gifts = giftsOf(player, number);
        const auto isPerson = [](const Item& one) { return one.kind == reward::wife || one.kind == reward::servant; };
        // `giftsOf` has already swapped a person who lives with him for a greeting, so one still
        // in this list is one that he receives now.
        isClaimed(player, number) = std::ranges::any_of(gifts, isPerson) ? withPerson : withGreeting;
        player.grant(gifts);
    }
    showNews(player);
    tell(player);
}

static Spot hasMissedOne(Player& player) { return player.notes("sevenDays.hasMissedOne"); }

static void nextDay(Player& player) {
    const Id known = reached(player);
    // Neither the start of a round nor an absence after the seventh day counts as a gap.
    if (known > 0 && known < lastDay && daysAway(player) > 1) hasMissedOne(player) = 1;
    reached(player) = std::min<Id>(lastDay, known + 1);
    showNews(player);
}

/// Who has come on all seven days, whatever he has claimed. A later round has a day more than gifts.
static void thank(Player& player, Id) {
    if (reached(player) < lastDay || hasMissedOne(player)) return;
    activity::postRarity(player, "七日不辍", "大人连着七日都来，门房说不用再看日历了。", {{196, 1}});
}

void init(Rules& rules) {
    rules.activity({.id = event, .type = 21, .isForNewcomers = true});
    rules.hear("ended.287", thank);
    rules.hear("over.287", [](Player& player, Id) {
        for (Id number = 1; number <= reached(player); ++number)
            if (!isClaimed(player, number)) activity::sendOn(player, giftsOf(player, number));
    });
    rules.hear("anew.287", [](Player& player, Id) { player.notes("sevenDays").remove(); });  // its first day follows
    rules.on("huodong.hd287Info", tell);
    rules.on("huodong.hd287Get", claim);
    rules.newcomer(nextDay);
    rules.onNewDay(nextDay);
    rules.veteran([](Player& player) {
        // He finds days 1 and 2 claimed and day 3 waiting.
        reached(player) = 3;
        for (const Id number : {1, 2}) isClaimed(player, number) = withPerson;
    });
}

}  // namespace server::sevenDays
