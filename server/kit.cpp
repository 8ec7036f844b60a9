/*
 * Helpers that the rules share: checks that end a request by refusing, sums over items, day
 * arithmetic and ranking. Of those that look at the player's state only spend changes it. Days are
 * told by their midnights in seconds, and dateOf and daysAway rest on the rounding in daysBetween.
 */
#include "server/kit.h"
#include <chrono>
#include "conf/row_up_to.h"
#include "conf/vip.h"
#include "engine/folders.h"

namespace server {

const Conf& conf() {
    static const Conf tables(engine::Files({engine::packagedFolder() / "res"}, {}));
    return tables;
}

const row::Vip& vipOf(const Player& player) { return rowUpTo(conf().vip, player.user()["vip"]); }

std::string typed(const Player& player, std::string_view field, const std::string& lack) {
    const std::string text = player.text(field);
    // Byte by byte: those of the wide blank make up no other character.
    if (text.find_first_not_of(" \t\n\v\f\r　") == text.npos) refuse(lack);
    return text;
}

Id totalOf(const Spot& attributes) { return attributes["e1"] + attributes["e2"] + attributes["e3"] + attributes["e4"]; }

Items sumUp(const Items& items) {
    Items sums;
    for (const Item& item : items) {
        const auto isSame = [&](const Item& sum) { return sum.id == item.id && sum.kind == item.kind; };
        if (const auto same = std::ranges::find_if(sums, isSame); same != sums.end()) same->count += item.count;
        else sums.push_back(item);
    }
    return sums;
}

void spend(const Spot& points, Id price, const std::string& lack) {
    if (points < price) refuse(lack);
    points.take(price);
}

void refuseForYesterday(const Player& player) {
    constexpr Id untilSeen = 5;  // seconds
    if (std::abs(player.now() - player.notes("dayBegan")) < untilSeen) refuse("新的一天刚刚开始，请大人再看一眼");
}

// Half a day is added so that a day of 23 hours still counts as one: (82800 + 43200) / 86400 is 1.
Id daysBetween(Id midnight, Id later) { return (later - midnight + day / 2) / day; }

Date dateOf(Id midnight) {
    using namespace std::chrono;
    const year_month_day date{sys_days(days(daysBetween(0, midnight)))};
    // December 2024 is 24300 and January 2025 is 24301, so months can be compared across the end
    // of a year.
    return {12 * static_cast<int>(date.year()) + static_cast<unsigned>(date.month()),
            static_cast<unsigned>(date.day())};
}

// While the rules for a new day run, the notes still hold the last one; afterwards the difference
// is 0, and 1 comes back.
Id daysAway(const Player& player) { return std::max<Id>(1, daysBetween(player.notes("day"), player.today())); }

Id prizeState(bool isReached, bool isClaimed) { return isClaimed ? 2 : Id(isReached); }

List bestFirst(List rows, const char* score) {
    // Equal scores keep their order but get different places.
    std::ranges::stable_sort(rows, std::greater(), [score](const Value& row) { return row.whole(score); });
    for (Id place = 0; Value & row : rows) row = row.with({{"rid", ++place}});
    return rows;
}

}  // namespace server
