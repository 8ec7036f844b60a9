/*
 * Pure calculations for the screen parts: times and dates, bar lengths, claim states, headings of
 * ranking tiers, the choice of a fighter, counts and prices. Results depend on the arguments and,
 * for texts, on the language tables and formatting helpers. The one thing changed is the position
 * that cycle() is handed by reference.
 */
#include "gameui/parts/rules.h"
#include <algorithm>
#include <cmath>
#include <tuple>
#include "sornmvc/format.h"
#include "sornmvc/numbers.h"
#include "sornmvc/text.h"

// ---- times

std::int64_t secondsLeft(std::int64_t end, std::int64_t now, int extra) {
    // The extra second keeps the count above 0 until the end has passed: with end 100 and extra 1,
    // second 95 gives 6, second 100 gives 1 and second 101 gives 0.
    return std::max<std::int64_t>(0, end - now + extra);
}

PickedEnd pickEnd(std::int64_t now, std::int64_t dayEnd, const std::optional<EventWindow>& window) {
    constexpr std::int64_t day = 86400;
    if (!window) return {dayEnd};
    // Also true once the display has ended, so the result is then a second in the past.
    if (window->displayEnd - now < day) return {window->displayEnd, true};
    return {std::min(dayEnd, window->end)};
}

/// Month, day and hour of both. What lasts for minutes tells them.
static std::pair<std::string, std::string> toTheHour(std::int64_t start, std::int64_t end) {
    const std::string from = timeFormatMDH(start), to = timeFormatMDH(end);
    if (from != to) return {from, to};
    // Takes five characters from position 11, the hours and minutes; substr throws if the stamp is
    // shorter than that.
    const auto clock = [](std::int64_t second) { return timeStamp(second).substr(11, 5); };
    return {timeFormatMD(start) + " " + clock(start), clock(end)};
}

std::string dateRange(std::int64_t start, std::int64_t end, DateForm form) {
    if (start == 0) return lang("activity.notBegun");  // the server has told no dates yet
    const auto [from, to] = toTheHour(start, end);
    if (form == DateForm::hours) return from + "-" + to;
    return (form == DateForm::days ? timeFormatMD(start) : timeFormatCN(start)) + "-" +
           (form == DateForm::years ? timeFormatCN(end) : timeFormatMD(end));
}

std::string datesIn(std::string_view key, std::int64_t start, std::int64_t end) {
    if (start == 0) return lang("activity.datetips", lang("activity.notBegun"));
    const auto [from, to] = toTheHour(start, end);
    return lang(key, from, to);
}

// ---- bars

double percent(double part, double whole, double whenZero) { return whole == 0 ? whenZero : part * 100 / whole; }

// The knots have to come in rising order of need. With knots 10 → 20% and 30 → 60%, a value of 20
// gives 20 + 40 * 10 / 20 = 40.
double barPercent(std::span<const Knot> knots, double value) {
    value = std::max(0.0, value);
    Knot from;
    for (const Knot& to : knots) {
        // A value equal to the need moves on to this knot. So from.need <= value < to.need holds
        // in the division below, and two knots with one need never divide by zero.
        if (value < to.need)
            return from.percent + (to.percent - from.percent) * (value - from.need) / (to.need - from.need);
        from = to;
    }
    // Exactly at the last need its own percent counts, above it 100. Without knots, 0 gives 0 and
    // anything more gives 100.
    return value > from.need ? 100 : from.percent;
}

// ---- rewards

Claim claimState(Id id, Id lastClaimed, std::int64_t need, std::int64_t progress) {
    // With step 2 claimed last, a reached step 3 is ready and a reached step 4 is later. The order
    // of the checks matters: a claimed step stays claimed even if the progress is now too low.
    if (id <= lastClaimed) return Claim::claimed;
    if (progress < need) return Claim::locked;
    return id == lastClaimed + 1 ? Claim::ready : Claim::later;
}

Claim reportedClaim(Id isGet) {
    if (isGet == 1) return Claim::ready;
    return isGet == 2 ? Claim::claimed : Claim::locked;
}

// Locked, later and over share the middle rank, so a stable sort keeps their order among
// themselves.
int claimOrder(Claim state) { return state == Claim::ready ? 0 : state == Claim::claimed ? 2 : 1; }

TierHeading tierTitle(TierTitle title, Id first, Id last, Id badges) {
    const auto places = [](const std::string& which) { return TierHeading{.text = lang("crossyamen.rank", which)}; };
    const std::string numeral = getChineseNum(first);
    switch (title) {
        case TierTitle::badge:
            // The last place decides, so a tier from 3 to 5 gets no badge, and its empty heading
            // leads to the two numbers.
            return {.badge = last <= badges ? last : 0};
        case TierTitle::words:
            return first <= badges ? places(numeral) : TierHeading();
        case TierTitle::numerals:
            if (first != last) return {.text = places(toText(first)).text + "~" + places(toText(last)).text};
            return places(numeral.empty() ? toText(first) : numeral);
        case TierTitle::plain:
            return places(first == last ? toText(first) : toText(first) + "~" + toText(last));
    }
    return {};
}

// ---- servants against a boss

static bool isAble(const Fighter& fighter) { return fighter.state.h != 0; }

Id firstAble(std::span<const Fighter> fighters, double) {
    const auto found = std::ranges::find_if(fighters, isAble);
    return found == fighters.end() ? 0 : found->id;
}

Id weakestKiller(std::span<const Fighter> fighters, double hpLeft) {
    const auto best = std::ranges::min_element(fighters, {}, [hpLeft](const Fighter& one) {
        const bool kills = static_cast<double>(one.power) > hpLeft;
        // Compared from left to right: able before spent, killers before the rest, then the
        // smallest power among killers but the largest among the others, then the lower id. Powers
        // 80, 120 and 150 give 120 against 100 left, and 150 against 200.
        return std::tuple(!isAble(one), !kills, kills ? one.power : -one.power, one.id);
    });
    return best != fighters.end() && isAble(*best) ? best->id : 0;
}

// For 101 and 10 percent the bonus is (1010 + 99) / 100 = 11, which makes 112.
std::int64_t withBonus(std::int64_t power, int percent) { return power + (product(power, percent) + 99) / 100; }

FightButton fightButton(const FightState& state) {
    if (state.h != 0) return FightButton::choose;
    return state.f <= 1 ? FightButton::revive : FightButton::none;
}

double hpPercent(double left, double full) {
    if (full <= 0) return 0;
    const double hundredths = std::clamp(left, 0.0, full) * 10000 / full;
    // Counted in hundredths of a percent: 3 of 100000 is 0.3, raised to 1 and shown as 0.01, while
    // 99999 of 100000 is cut to 99.99, so only full health shows 100.
    return (hundredths < 50 ? std::ceil(hundredths) : std::floor(hundredths)) / 100;
}

// ---- counts and prices

std::optional<std::int64_t> useCount(std::int64_t owned, std::int64_t askFrom, std::int64_t most) {
    constexpr std::int64_t atOnce = 100;
    if (owned < askFrom) return std::nullopt;
    // However many are owned or allowed, one question covers at most 100.
    return std::min({owned, most, atOnce});
}

std::int64_t recallPrice(std::int64_t secondsLeft, std::int64_t aDay) {
    constexpr std::int64_t day = 86400;
    // A begun day counts whole: 86401 seconds are two days, and no time left costs nothing.
    return product((std::max<std::int64_t>(0, secondsLeft) + day - 1) / day, aDay);
}

std::string cycle(const Texts& lines, std::size_t& position) {
    if (lines.empty()) return {};
    // After the last of three lines the position is 4 and goes back to 1 here at the next call. A
    // starting 0 also means the first line.
    if (position < 1 || position > lines.size()) position = 1;
    return lines[position++ - 1];
}
