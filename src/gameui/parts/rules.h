// The rules behind the screen parts: no nodes, no state. Features use them, too, for red dots and texts.
#pragma once
#include <algorithm>
#include <optional>
#include <span>
#include "sornmvc/keys.h"

// Times, in seconds since 1970

std::int64_t secondsLeft(std::int64_t end, std::int64_t now, int extra = 1);  // never below 0

struct EventWindow {
    std::int64_t end = 0, displayEnd = 0;  // of play; of showing the results
};
struct PickedEnd {
    std::int64_t second = 0;
    bool isDisplay = false;  // which has a text of its own
};
/// What a festival's line counts to: in its last day the end of the display, else that of the day or of the event.
PickedEnd pickEnd(std::int64_t now, std::int64_t dayEnd, const std::optional<EventWindow>& window);

enum class DateForm { years, firstYear, hours, days };  // the year on both sides · on the first · 月日时 · 月日
std::string dateRange(std::int64_t start, std::int64_t end, DateForm form);  // in the device's time zone
/// A text with a place for each date: "活动时间:%s-%s". As long as the server has told none, the event has not begun.
std::string datesIn(std::string_view key, std::int64_t start, std::int64_t end);

// Bars

double percent(double part, double whole, double whenZero = 0);

struct Knot {
    double need = 0, percent = 0;
};
/// Straight from knot to knot, beginning at 0; past the last one 100. Of two knots with one need the later counts.
double barPercent(std::span<const Knot> knots, double value);

// Rewards

enum class Claim { locked, later, ready, claimed, over };  // `later`: reached, but an earlier step comes first
/// Of steps that pay one after the other, counted from 1.
Claim claimState(Id id, Id lastClaimed, std::int64_t need, std::int64_t progress);
Claim reportedClaim(Id isGet);  // as most records of the server say it: 1 ready, 2 claimed, else locked
bool isAnyReady(const auto& records) {
    return std::ranges::any_of(records, [](const auto& one) { return reportedClaim(one.isGet) == Claim::ready; });
}
int claimOrder(Claim state);  // of a list: what is ready, what is open, what is claimed

enum class TierTitle { badge, numerals, words, plain };  // a medal · 第一名, 第4名~第10名 · 第二名 · 第1名, 第4~10名
/// With neither a badge nor a text, the first and the last place stand as two numbers.
struct TierHeading {
    Id badge = 0;
    std::string text{};
    friend bool operator==(const TierHeading&, const TierHeading&) = default;
};
TierHeading tierTitle(TierTitle title, Id first, Id last, Id badges = 3);

// Servants against a boss

struct FightState {
    Id id = 0, h = 1, f = 0;  // without a record he is fresh; h 0: spent; f up to 1: he can be revived
};
struct Fighter {
    Id id = 0;
    std::int64_t power = 0;
    FightState state{};
};
// Who goes next; 0: nobody
Id firstAble(std::span<const Fighter> fighters, double hpLeft);
Id weakestKiller(std::span<const Fighter> fighters, double hpLeft);  // stronger than what is left, else the strongest

std::int64_t withBonus(std::int64_t power, int percent);  // rounded up
enum class FightButton { choose, revive, none };
FightButton fightButton(const FightState& state);
double hpPercent(double left, double full);  // cut to two decimals; below 0.5 raised, so that only the dead have 0

// Counts and prices

/// Up to how many of an item the player is asked to use; none: one at once, without a question.
std::optional<std::int64_t> useCount(std::int64_t owned, std::int64_t askFrom, std::int64_t most);
std::int64_t recallPrice(std::int64_t secondsLeft, std::int64_t aDay);  // for each day that has begun

/// The line at this position, from 1, which moves on; past the end it begins anew. Without lines: empty.
std::string cycle(const Texts& lines, std::size_t& position);
